/*
 * Checks that a change whose reply got lost is done once when it is sent again, and that a change
 * made on purpose is done again. The endpoints below write to a log table in the service; a test
 * posts changes through ServicePost, steps the World so that a callback can run, and then reads
 * the log back through the same service. What is compared is the text of that log, so a doubled or
 * dropped change shows.
 */
#include "online/ServicePost.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include "engine/net/Latency.h"
#include "service/Endpoint.h"
#include "service/Home.h"

namespace {

/// A change that shows how often it was made: a line of a log.
const service::Tables tables("test-lines", "CREATE TABLE IF NOT EXISTS test_lines(id TEXT, text TEXT) STRICT");
const service::Endpoints endpoints{
    {"Test/Write", "date",
     [](service::Call& call) -> service::Answer {
       // Thrown before the insert, so a refused change leaves no line.
       if (call.text("text") == "refused") throw service::BadRequest("no");
       call.db.run("INSERT INTO test_lines VALUES(?, ?)", call.text("id"), call.text("text"));
       return "success";
     },
     service::Sender::Anyone},
    {"Test/Clear", "date",
     [](service::Call& call) -> service::Answer {
       call.db.run("DELETE FROM test_lines");
       return "success";
     },
     service::Sender::Anyone},
    {"Test/Select", "date",
     [](service::Call& call) -> service::Answer { return call.db.rows("SELECT * FROM test_lines"); },
     service::Sender::Anyone},
};

class ServicePostTest : public testing::Test {
protected:
  enum Line { Good, Lost };

  /// What the player reads about it.
  std::string post(const std::string& endpoint, Form form, Line line) {
    std::string told;
    // The number differs in each post, as the id in write() does, so a repeated change doesn't
    // have the same form as the first and has to be recognised by the rest.
    form.insert(form.begin(), {{"app_code", Settings::accessCode("date")}, {"create_dt", std::to_string(++posts_)}});
    // The delay stands just while this request is sent, far above the 0.1 given to ServicePost.
    // The change still reaches the service; its reply is what gets lost.
    if (line == Lost) setLatency([] { return 10.0; });
    ServicePost{Owner::process(), Settings::text("service.address") + Settings::text("service.path") + endpoint, form,
                0.1, "id"}
        .send([&](const std::string& reply) { told = reply; }, [&](const Http::Error&) { told = "failed"; });
    setLatency({});
    for (int i = 0; i < 5; i++) World::step();
    return told;
  }
  std::string write(const std::string& text, Line line = Good, const std::string& number = "") {
    Form form{{"id", "id" + std::to_string(posts_)}, {"text", text}};
    if (!number.empty()) form.emplace_back("request_number", number);
    return post("Test/Write", form, line);
  }
  std::string written() {
    std::string all;
    for (const auto& row : nlohmann::json::parse(post("Test/Select", {}, Good)))
      all += row["text"].get<std::string>() + " ";
    return all;
  }

  Home home;
  int posts_ = 0;
};

TEST_F(ServicePostTest, WhatIsSentAgainAfterALostReplyIsDoneOnce) {
  EXPECT_EQ(write("a", Lost), "failed");
  EXPECT_EQ(write("a", Lost), "failed");
  EXPECT_EQ(written(), "a ");  // looking it up in between changes nothing
  EXPECT_EQ(write("a"), "success");
  EXPECT_EQ(written(), "a ");
  EXPECT_EQ(write("a"), "success");  // on purpose
  EXPECT_EQ(written(), "a a ");
}

TEST_F(ServicePostTest, AnotherChangeInBetweenMakesItANewOne) {
  write("a", Lost);
  write("b");
  write("a");
  EXPECT_EQ(written(), "a b a ");
}

TEST_F(ServicePostTest, ALostChangeInBetweenMakesItANewOneToo) {
  write("a", Lost);
  // The clearing is done although its reply is lost. Were the second write taken for a repeat of
  // the first, the log would stay empty.
  post("Test/Clear", {}, Lost);
  EXPECT_EQ(write("a"), "success");
  EXPECT_EQ(written(), "a ");
}

TEST_F(ServicePostTest, OneWithItsOwnNumberStaysTheSameWhateverComesInBetween) {
  write("a", Lost, "1");
  write("b", Good, "2");
  write("a", Good, "1");
  EXPECT_EQ(written(), "a b ");
}

/// As the network library sends it again by itself, where a kept connection breaks before the answer.
TEST_F(ServicePostTest, CountsOnceWhereItArrivesTwiceWithOneSignature) {
  // Counts down per request: 2 to 1 for the first write, which passes once; 1 to 0 for the second,
  // which passes twice with one header and body; below 0 from then on, once again.
  int lost = 2;
  httplib::Server line;
  line.Post(".*", [&](const httplib::Request& request, httplib::Response& response) {
    const auto pass = [&] {
      return httplib::Client(home.service->url())
          .Post(request.path, {{"Authorization", request.get_header_value("Authorization")}}, request.body,
                "application/x-www-form-urlencoded");
    };
    if (--lost == 0) pass();
    const auto reply = pass();
    response.status = reply->status;
    response.body = reply->body;
  });
  Settings::set("service.address", fmt::format("http://127.0.0.1:{}", line.bind_to_any_port("127.0.0.1")));
  std::jthread serving([&] { line.listen_after_bind(); });
  EXPECT_EQ(write("a"), "success");
  EXPECT_EQ(write("b"), "success");
  EXPECT_EQ(written(), "a b ");
  // Ends the listening. The jthread joins when it goes out of scope and would wait forever
  // otherwise.
  line.stop();
}

TEST_F(ServicePostTest, ARefusalIsNoAnswerToRepeat) {
  EXPECT_EQ(write("refused"), "failed");
  EXPECT_EQ(write("refused"), "failed");
  EXPECT_EQ(written(), "");
}

}  // namespace
