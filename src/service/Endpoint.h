#pragma once

#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/Clock.h"
#include "service/RequestForm.h"
#include "service/Tables.h"

namespace service {

/// Thrown by a request that can't be right. The sender gets a failure.
struct BadRequest : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// Thrown by a request that the sender may not make. `reply` tells the client why; see online/Refusal.h.
struct Refusal : BadRequest {
  explicit Refusal(const std::string& why, std::string_view reply = "") : BadRequest(why), reply(reply) {}
  std::string reply;
};

/// One request, inside a transaction of its own. Its fields are as long as its endpoint allows; see RequestForm.h.
struct Call {
  Database& db;
  RequestForm::Fields fields;
  std::string device;    // who signed it
  std::string player;    // "player_id"; empty unless it is the device's own
  engine::DateTime now;  // in Japan
  json parsed{};         // by the endpoint's `parse`

  /// Empty when it is missing.
  std::string text(const std::string& field) const;
  int64_t number(const std::string& field) const;
  /// A number that is not negative. A larger one than clients can read, which is a 32-bit number, becomes that.
  int64_t count(const std::string& field) const;
  /// The rows from "start_row" up to, but not including, "end_row"; at most 1,000.
  struct Window {
    int64_t limit, offset;
  };
  Window window() const;
  /// For columns that are named like their fields.
  Database::Row take(std::initializer_list<const char*> names) const;
};

/// A plain word or a list of rows.
class Answer {
public:
  Answer(const char* word) : word_(word) {}
  Answer(std::string text) : word_(std::move(text)) {}
  using Print = std::string (*)(const json& rows);
  /// Printing many rows takes a while: it is left for after the transaction.
  Answer(json rows, Print print = printJson) : rows_(std::move(rows)), print_(print) {}
  std::string text() const { return print_ ? print_(rows_) : word_; }
  /// Empty for rows.
  const std::string& word() const { return word_; }

private:
  static std::string printJson(const json& rows);
  std::string word_;
  json rows_;
  Print print_ = nullptr;
};

enum class Sender {
  Player,             // the device that owns "player_id"; see Players.h
  PlayerEvenIfMoved,  // for what the start-up reads before it says that the player has moved
  Anyone,
};

struct Endpoint {
  std::string path;  // below the service's path
  std::string code;  // name of its access code in the settings
  Answer (*answer)(Call&);
  Sender sender = Sender::Player;
  RequestForm::LongFields longFields{};
  /// Runs before the transaction, so that nobody waits for it.
  void (*parse)(Call&) = nullptr;
};

/// The endpoints of a topic, registered from a static object beside their functions:
///
///   static const Endpoints user{
///       {"User/SelectUserData.php", "userRead", [](Call& call) -> Answer {
///          return call.db.rows("SELECT * FROM user_data WHERE player_id = ?", call.player);
///        }},
///   };
struct Endpoints {
  Endpoints(std::initializer_list<Endpoint> list);
  static const Endpoint* find(const std::string& path);
  /// Throws, and says what to do, where an endpoint's access code is none of these.
  static void checkCodes(const std::multimap<std::string, std::string>& codes);
};

/// A file that everyone may fetch, by its whole path on the host.
struct Download {
  Download(std::string path, std::string (*content)());
  /// Empty when there is no such file.
  static std::optional<std::string> get(const std::string& path);
};

/// A statement that hands a topic's rows from the old player (?1) to the new one (?2) in a device transfer.
struct Transfer {
  explicit Transfer(const char* sql);
  static void run(Database& db, const std::string& oldPlayer, const std::string& newPlayer);
};

}  // namespace service
