#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <string>

namespace service {

struct HttpRequest {
  std::string path;  // decoded, without the query
  std::string authorization;
  std::string body;  // of a post
  bool isPost = false;
};

struct HttpReply {
  int status = 200;
  std::string body{};
  std::string type = "text/plain; charset=utf-8";
};

/// Serves plain GET and POST, one request a connection, from construction to destruction, within limits that hold
/// whatever a client sends. Each connection has its own thread, so a slow one delays nobody else.
class HttpServer {
public:
  /// Called on many threads at once.
  using Answer = std::function<HttpReply(const HttpRequest&)>;

  /// Takes a free port for 0, and throws when the port is taken. `deadline` is for the whole request and its reply.
  HttpServer(const std::string& address, int port, std::chrono::milliseconds deadline, Answer answer);
  /// Ends the connections that are open, at once.
  ~HttpServer();

  int port() const;

private:
  struct Daemon;
  std::unique_ptr<Daemon> daemon_;
};

}  // namespace service
