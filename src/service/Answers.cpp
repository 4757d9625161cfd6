/*
 * Answers a repeated call from a table of earlier replies; otherwise runs the endpoint and stores
 * the reply if it qualifies.
 */
#include "service/Answers.h"

namespace service {
namespace {

constexpr int64_t daysKept = 7;
constexpr size_t longestNumber = 64, longestWord = 64;

const Tables tables("answers", R"sql(
  CREATE TABLE IF NOT EXISTS answers(
    device TEXT NOT NULL, number TEXT NOT NULL, reply TEXT NOT NULL, create_dt TEXT NOT NULL,
    PRIMARY KEY(device, number)) STRICT, WITHOUT ROWID;
  CREATE INDEX IF NOT EXISTS answers_age ON answers(create_dt);
)sql");

}  // namespace

Answer answerOnce(Call& call, const Endpoint& endpoint) {
  Database& db = call.db;
  const std::string number = call.text("request_number");
  // A missing or overlong number is not refused: the call runs, but its reply is not remembered.
  const bool isNumbered = !number.empty() && number.size() <= longestNumber;
  if (isNumbered)
    if (const auto first =
            db.value<std::string>("SELECT reply FROM answers WHERE device = ? AND number = ?", call.device, number))
      return *first;

  // Taken right before the endpoint runs, so a difference afterwards means that rows were written.
  const int before = db.changes();
  Answer answer = endpoint.answer(call);
  const std::string& reply = answer.word();
  const bool isWord = !reply.empty() && reply.size() <= longestWord && reply[0] != '[';
  if (isNumbered && isWord && db.changes() != before) {
    // Ages are compared as text, which needs dates whose text sorts by time.
    db.run("DELETE FROM answers WHERE create_dt < ?", call.now.plusDays(-daysKept).text());
    db.run("INSERT INTO answers VALUES(?, ?, ?, ?)", call.device, number, reply, call.now.text());
  }
  return answer;
}

}  // namespace service
