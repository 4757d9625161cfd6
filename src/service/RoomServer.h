#pragma once

#include <functional>
#include <memory>
#include <string>
#include <thread>

#include "engine/net/RoomMessages.h"

namespace service {

/// The real-time room server: relays each client's messages to the others in its room. Only an object's owner can
/// change it. Runs in its own thread.
class RoomServer {
public:
  struct Options {
    std::string address = "127.0.0.1";
    int port = 0;
    int limit = 100;       // players in a room
    double patience = 10;  // seconds of silence after which a player is dropped
    /// May the device enter with these properties? Asked in the server's thread.
    std::function<bool(const std::string& device, const engine::rooms::Properties&)> mayEnter;
    int limitOfAddress = 30;  // connections
    /// Seconds from the connection to the login, since the line may fail meanwhile. In a crowd a third of it.
    double loginTime = 15;
    /// Bytes that are kept for a player who doesn't fetch them: two seconds of what one address may send at most.
    size_t mostWaiting = 2 << 20;
    std::multimap<std::string, std::string> codes = engine::Settings::accessCodes();  // by name
  };
  /// Throws when the port is taken.
  explicit RoomServer(Options options);
  ~RoomServer();

private:
  struct Work;
  std::unique_ptr<Work> work_;
  std::thread thread_;
};

}  // namespace service
