#include "service/HttpServer.h"

#include <microhttpd.h>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>

#include "engine/Log.h"

namespace service {
namespace {

using Clock = std::chrono::steady_clock;

constexpr size_t largestHeaders = 32 << 10, largestBody = 16 << 20;
constexpr size_t smallBody = 64 << 10;  // always has room
constexpr size_t mostBytesHeld = 64 << 20;
constexpr unsigned mostConnections = 512, mostConnectionsOfOneAddress = 128;

/// A socket that listens, or -1. The rooms know only IPv4.
int listenAt(const std::string& address, int port) {
  addrinfo hints{};
  hints.ai_family = AF_INET;
  hints.ai_socktype = SOCK_STREAM;
  addrinfo* found = nullptr;
  if (getaddrinfo(address.c_str(), std::to_string(port).c_str(), &hints, &found) != 0) return -1;
  const int on = 1, listening = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
  setsockopt(listening, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  const bool isBound = bind(listening, found->ai_addr, found->ai_addrlen) == 0 && listen(listening, SOMAXCONN) == 0;
  freeaddrinfo(found);
  if (isBound) return listening;
  close(listening);
  return -1;
}

}  // namespace

struct HttpServer::Daemon {
  Daemon(int listening, std::chrono::milliseconds deadline, Answer answer)
      : deadline(deadline),
        answer(std::move(answer)),
        watch([this](const std::stop_token& stop) { endLateConnections(stop); }) {
    daemon = MHD_start_daemon(MHD_USE_THREAD_PER_CONNECTION | MHD_USE_INTERNAL_POLLING_THREAD | MHD_USE_POLL, 0,
                              nullptr, nullptr, onRequest, this,                                //
                              MHD_OPTION_LISTEN_SOCKET, listening,                              //
                              MHD_OPTION_CONNECTION_LIMIT, mostConnections,                     //
                              MHD_OPTION_PER_IP_CONNECTION_LIMIT, mostConnectionsOfOneAddress,  //
                              MHD_OPTION_CONNECTION_MEMORY_LIMIT, largestHeaders,               //
                              MHD_OPTION_NOTIFY_CONNECTION, onConnection, this,                 //
                              MHD_OPTION_NOTIFY_COMPLETED, onCompleted, this, MHD_OPTION_END);
    if (!daemon) throw std::runtime_error("the web service can't start");
  }
  ~Daemon() { MHD_stop_daemon(daemon); }

  /// The library's own time limit starts again with every byte.
  void endLateConnections(const std::stop_token& stop) {
    std::unique_lock lock(mutex);
    while (!stopping.wait_for(lock, stop, deadline / 10, [&] { return stop.stop_requested(); }))
      for (const auto& [socket, end] : ends)
        if (Clock::now() >= end) shutdown(socket, SHUT_RDWR);
  }

  static void onConnection(void* self, MHD_Connection* connection, void**, MHD_ConnectionNotificationCode what) {
    Daemon& daemon = *static_cast<Daemon*>(self);
    const int socket = MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd;
    const std::lock_guard lock(daemon.mutex);
    if (what == MHD_CONNECTION_NOTIFY_CLOSED)
      daemon.ends.erase(socket);
    else
      daemon.ends[socket] = Clock::now() + daemon.deadline;
  }

  /// Called with the headers, with each part of the body, and at its end.
  static MHD_Result onRequest(void* self, MHD_Connection* connection, const char* path, const char* method, const char*,
                              const char* data, size_t* size, void** context) {
    Daemon& daemon = *static_cast<Daemon*>(self);
    try {
      if (!*context) {
        const auto header = [&](const char* name) {
          return MHD_lookup_connection_value(connection, MHD_HEADER_KIND, name);
        };
        const bool isPost = method == std::string_view("POST");
        // A compressed body lets a few bytes ask for much memory.
        if ((!isPost && method != std::string_view("GET")) || header("Content-Encoding"))
          return send(connection, {.status = 400});
        const char* const authorization = header("Authorization");
        *context = new HttpRequest{path, authorization ? authorization : "", "", isPost};
        return MHD_YES;
      }
      HttpRequest& request = *static_cast<HttpRequest*>(*context);
      if (*size == 0) return send(connection, daemon.answer(request));
      const size_t whole = request.body.size() + *size;
      if (whole > largestBody || (whole > smallBody && daemon.bytesHeld > mostBytesHeld)) return MHD_NO;
      request.body.append(data, *size);
      daemon.bytesHeld += std::exchange(*size, 0);
      return MHD_YES;
    } catch (const std::exception& error) {
      engine::log::error("{} failed: {}", path, error.what());
      return MHD_NO;
    }
  }

  static void onCompleted(void* self, MHD_Connection*, void** context, MHD_RequestTerminationCode) {
    const std::unique_ptr<HttpRequest> request(static_cast<HttpRequest*>(*context));
    if (request) static_cast<Daemon*>(self)->bytesHeld -= request->body.size();
    *context = nullptr;
  }

  static MHD_Result send(MHD_Connection* connection, HttpReply reply) {
    auto body = std::make_unique<std::string>(std::move(reply.body));
    const std::unique_ptr<MHD_Response, decltype(&MHD_destroy_response)> response(
        MHD_create_response_from_buffer_with_free_callback_cls(
            body->size(), body->data(), [](void* sent) { delete static_cast<std::string*>(sent); }, body.get()),
        MHD_destroy_response);
    if (!response) return MHD_NO;
    body.release();
    MHD_add_response_header(response.get(), "Content-Type", reply.type.c_str());
    MHD_add_response_header(response.get(), "Connection", "close");
    return MHD_queue_response(connection, unsigned(reply.status), response.get());
  }

  const std::chrono::milliseconds deadline;
  const Answer answer;
  std::atomic<size_t> bytesHeld = 0;  // of all requests in progress
  std::mutex mutex;
  std::condition_variable_any stopping;
  std::map<int, Clock::time_point> ends;  // by socket
  MHD_Daemon* daemon = nullptr;
  std::jthread watch;
};

HttpServer::HttpServer(const std::string& address, int port, std::chrono::milliseconds deadline, Answer answer) {
  const int listening = listenAt(address, port);
  if (listening < 0) throw std::runtime_error(fmt::format("port {} of {} is not free", port, address));
  daemon_ = std::make_unique<Daemon>(listening, deadline, std::move(answer));
}

HttpServer::~HttpServer() = default;

int HttpServer::port() const { return MHD_get_daemon_info(daemon_->daemon, MHD_DAEMON_INFO_BIND_PORT)->port; }

}  // namespace service
