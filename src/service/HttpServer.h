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
  uint32_t address = 0;  // of the sender
};

struct HttpReply {
  int status = 200;
  std::string body{};
  std::string type = "text/plain; charset=utf-8";
};

/// Serves plain GET and POST, one request a connection, from construction to destruction, within limits that hold
/// whatever a client sends. Each connection has its own thread, so a slow one delays nobody else. When there are too
/// many, the oldest one that has not sent its request makes room.
class HttpServer {
public:
  struct Options {
    std::string address;
    int port = 0;                        // 0: a free one
    std::chrono::milliseconds deadline;  // for the headers, and for each pause in a body
    std::chrono::milliseconds longest;   // for the whole request and its reply
    /// How many bytes may be posted to a path; none: nothing is there.
    std::function<size_t(const std::string& path)> largestBody;
    /// Called on many threads at once.
    std::function<HttpReply(const HttpRequest&)> answer;
  };

  /// Throws when the port is taken.
  explicit HttpServer(Options options);
  /// Ends the connections that are open, at once.
  ~HttpServer();

  int port() const;

private:
  struct Daemon;
  std::unique_ptr<Daemon> daemon_;
};

}  // namespace service
