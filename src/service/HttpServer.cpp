#include "service/HttpServer.h"

#include <poll.h>
#include <sys/eventfd.h>

#include <semaphore>

namespace service {
namespace {

using Clock = std::chrono::steady_clock;

constexpr size_t largestHeaders = 16 << 10, largestRequest = 16 << 20;
constexpr size_t smallRequest = 64 << 10;  // always has room
constexpr size_t mostBytesHeld = 64 << 20;
constexpr int mostConnections = 512, mostConnectionsOfOneAddress = 128;

class ThreadPerConnection : public httplib::TaskQueue {
public:
  void enqueue(std::function<void()> serve) override {
    free_->acquire();
    std::thread([free = free_, serve = std::move(serve)] {
      serve();
      free->release();
    }).detach();
  }
  void shutdown() override {
    for (int i = 0; i < mostConnections; i++) free_->acquire();
  }

private:
  std::shared_ptr<std::counting_semaphore<>> free_ = std::make_shared<std::counting_semaphore<>>(mostConnections);
};

std::string addressOf(socket_t socket) {
  sockaddr_storage peer{};
  socklen_t size = sizeof peer;
  char host[NI_MAXHOST] = "";
  if (getpeername(socket, reinterpret_cast<sockaddr*>(&peer), &size) == 0)
    getnameinfo(reinterpret_cast<sockaddr*>(&peer), size, host, sizeof host, nullptr, 0, NI_NUMERICHOST);
  return host;
}

/// A compressed body lets a few bytes ask for much memory.
bool isPlain(const httplib::Request& request) {
  return (request.method == "GET" || request.method == "POST") && !request.has_header("Content-Encoding") &&
         !request.is_multipart_form_data();
}

}  // namespace

class HttpServer::Connection : public httplib::Stream {
public:
  Connection(HttpServer& server, socket_t socket)
      : server_(server), socket_(socket), end_(Clock::now() + server.deadline_) {}
  ~Connection() override { server_.bytesHeld_ -= received_; }

  void headersEnded() { limit_ = largestRequest; }

  bool is_readable() const override { return !buffered_.empty() || waitFor(POLLIN); }
  bool is_writable() const override { return waitFor(POLLOUT); }

  ssize_t read(char* into, size_t size) override {
    if (buffered_.empty() && !fill()) return -1;
    const size_t count = buffered_.copy(into, size);
    buffered_.remove_prefix(count);
    return ssize_t(count);
  }
  ssize_t write(const char* from, size_t size) override {
    for (size_t sent = 0; sent < size;) {
      if (!waitFor(POLLOUT)) return -1;
      const ssize_t count = send(socket_, from + sent, size - sent, MSG_NOSIGNAL | MSG_DONTWAIT);
      if (count < 0 && errno != EAGAIN && errno != EINTR) return -1;
      sent += size_t(std::max<ssize_t>(count, 0));
    }
    return ssize_t(size);
  }
  void get_remote_ip_and_port(std::string&, int&) const override {}
  void get_local_ip_and_port(std::string&, int&) const override {}
  socket_t socket() const override { return socket_; }

private:
  bool waitFor(short event) const {
    const auto left = std::chrono::ceil<std::chrono::milliseconds>(end_ - Clock::now()).count();
    pollfd sources[] = {{socket_, event, 0}, {server_.stopEvent_, POLLIN, 0}};
    return left > 0 && poll(sources, 2, int(left)) > 0 && !sources[1].revents;
  }
  bool fill() {
    const bool hasRoom = received_ < limit_ && (received_ < smallRequest || server_.bytesHeld_ < mostBytesHeld);
    const ssize_t count = hasRoom && waitFor(POLLIN) ? recv(socket_, buffer_, sizeof buffer_, MSG_DONTWAIT) : -1;
    if (count <= 0) return false;
    received_ += size_t(count);
    server_.bytesHeld_ += size_t(count);
    buffered_ = {buffer_, size_t(count)};
    return true;
  }

  HttpServer& server_;
  socket_t socket_;
  Clock::time_point end_;
  size_t received_ = 0, limit_ = largestHeaders;
  char buffer_[8 << 10];
  std::string_view buffered_;
};

HttpServer::HttpServer(std::chrono::milliseconds deadline) : deadline_(deadline), stopEvent_(eventfd(0, EFD_CLOEXEC)) {
  new_task_queue = [] { return new ThreadPerConnection; };
  set_tcp_nodelay(true);
  set_payload_max_length(largestRequest);
  set_socket_options([](int socket) {
    const int on = 1;  // the default would let two services have one port
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  });
  set_pre_routing_handler([](const httplib::Request& request, httplib::Response& response) {
    if (isPlain(request)) return HandlerResponse::Unhandled;
    response.status = 400;
    return HandlerResponse::Handled;
  });
}

HttpServer::~HttpServer() { close(stopEvent_); }

int HttpServer::bind(const std::string& address, int port) {
  const int bound = port ? port : bind_to_any_port(address);
  if (port ? !bind_to_port(address, port) : bound < 0)
    throw std::runtime_error(fmt::format("port {} of {} is not free", port, address));
  ::listen(svr_sock_, SOMAXCONN);  // more than the library's few
  return bound;
}

void HttpServer::shutDown() {
  eventfd_write(stopEvent_, 1);
  stop();
}

bool HttpServer::process_and_close_socket(socket_t socket) {
  const std::string address = addressOf(socket);
  bool served = false;
  if (admit(address)) {
    Connection connection(*this, socket);
    bool closed = false;
    served = process_request(connection, true, closed, [&](httplib::Request& request) {
      connection.headersEnded();
      request.ranges.clear();  // always the whole file
      request.headers.erase("Accept-Encoding");
    });
    release(address);
  }
  ::shutdown(socket, SHUT_RDWR);
  close(socket);
  return served;
}

bool HttpServer::admit(const std::string& address) {
  const std::lock_guard lock(mutex_);
  int& count = connectionsByAddress_[address];
  if (count >= mostConnectionsOfOneAddress) return false;
  count++;
  return true;
}

void HttpServer::release(const std::string& address) {
  const std::lock_guard lock(mutex_);
  if (--connectionsByAddress_[address] == 0) connectionsByAddress_.erase(address);
}

}  // namespace service
