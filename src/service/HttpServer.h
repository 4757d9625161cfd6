#pragma once

#include <httplib.h>

#include <atomic>
#include <map>
#include <mutex>

namespace service {

/// The library's server with limits that hold whatever a client sends. It takes plain GET and POST, one request a
/// connection. Each connection has its own thread, so a slow one delays nobody else, and a deadline for the whole
/// exchange.
class HttpServer : public httplib::Server {
public:
  explicit HttpServer(std::chrono::milliseconds deadline);
  ~HttpServer() override;

  /// Also ends the connections that are open, at once.
  void shutDown();
  /// Binds the port, or a free one for 0, and returns it. Throws when it is taken.
  int bind(const std::string& address, int port);

private:
  class Connection;
  bool process_and_close_socket(socket_t socket) override;
  bool admit(const std::string& address);
  void release(const std::string& address);

  std::chrono::milliseconds deadline_;
  int stopEvent_;
  std::atomic<size_t> bytesHeld_ = 0;  // of all requests in progress
  std::mutex mutex_;
  std::map<std::string, int> connectionsByAddress_;
};

}  // namespace service
