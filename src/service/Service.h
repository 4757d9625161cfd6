#pragma once

#include <chrono>
#include <filesystem>
#include <map>
#include <memory>
#include <string>

#include "service/Database.h"
#include "service/RoomServer.h"

namespace service {

/// The game's web service, its backend tables and its real-time rooms, from construction to destruction. Requests are
/// posts below `path` over HTTP; the rooms have the same port over UDP.
class Service {
public:
  struct Options {
    std::string address = "127.0.0.1";
    int port = 0;  // 0: a free one
    std::string path = "/tavilon/release/service/";
    std::filesystem::path data;                     // the database
    std::multimap<std::string, std::string> codes;  // access codes by name; an endpoint takes each that it has
    std::string home;                               // the device that embeds this service, if any
    std::chrono::milliseconds deadline{30'000};     // for a request's headers, and for each pause in its body
    std::chrono::milliseconds longest{100'000};     // for a whole request and its reply; the game waits no longer
  };
  /// Raises an error when the port is taken or the database can't be written. A damaged one is rebuilt: see Recovery.h.
  explicit Service(Options options);
  ~Service();

  int port() const { return port_; }
  /// For the setting "service.address".
  std::string url() const;

  /// The one inside the game: in the data folder, for this device only, and the settings name it. Nothing where the
  /// settings name another service.
  static std::unique_ptr<Service> embed();

private:
  struct Http;
  void listen();

  Options options_;
  Database db_;
  Database roomsDb_;  // only read, and only by the rooms' thread, which so never waits for a request
  int port_ = 0;
  std::unique_ptr<Http> http_;
  std::unique_ptr<RoomServer> rooms_;
};

}  // namespace service
