/*
 * Runs a libmicrohttpd daemon with a thread for each connection and keeps its own record of every
 * open connection, by which it limits time, number and memory. onConnection adds and removes the
 * records, onRequest moves them through their stages, and a watching thread shuts down those that
 * are late. One mutex guards the records; it is not held while the answer is made, so slow answers
 * don't block each other.
 */
#include "service/HttpServer.h"

#include <microhttpd.h>
#include <netdb.h>
#include <sys/socket.h>

#include <condition_variable>
#include <map>
#include <mutex>
#include <set>
#include <thread>

#include "engine/Log.h"
#include "engine/Numbers.h"

namespace service {
namespace {

using Clock = std::chrono::steady_clock;

constexpr size_t largestHeaders = 32 << 10;
constexpr size_t smallBody = 64 << 10;  // always has room
constexpr size_t mostBytesHeld = 64 << 20;
constexpr unsigned mostConnections = 512;
constexpr unsigned mostClosing = 256;  // these made room, but their threads have not ended yet

/// The rooms know only IPv4.
sockaddr_in resolved(const std::string& address, int port) {
  addrinfo hints{};
  hints.ai_family = AF_INET;
  hints.ai_socktype = SOCK_STREAM;
  addrinfo* found = nullptr;
  if (getaddrinfo(address.c_str(), std::to_string(port).c_str(), &hints, &found) != 0)
    throw std::runtime_error(address + " is no address of this machine");
  // The hints allow only IPv4, so the first result can be read as a sockaddr_in.
  const sockaddr_in result = *reinterpret_cast<const sockaddr_in*>(found->ai_addr);
  freeaddrinfo(found);
  return result;
}

in_addr_t addressOf(MHD_Connection* connection) {
  const sockaddr* const from = MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CLIENT_ADDRESS)->client_addr;
  return reinterpret_cast<const sockaddr_in*>(from)->sin_addr.s_addr;
}

struct Connection {
  int socket;
  in_addr_t address;
  Clock::time_point start, lastHeard = start;
  // The order matters: makeRoom prefers the lowest stage among the connections of an address.
  enum Stage { Silent, Sending, Receiving, Served } stage = Silent;  // all but the last wait for the client
  bool isClosing = false;
  size_t bytesHeld = 0;
};

}  // namespace

struct HttpServer::Daemon {
  // The watching thread may run before the daemon has started. It then finds no connections, as it
  // touches nothing but the options and the guarded records.
  explicit Daemon(Options given)
      : options(std::move(given)), watch([this](const std::stop_token& stop) { endLateConnections(stop); }) {
    const sockaddr_in address = resolved(options.address, options.port);
    // The library admits 512 + 256 = 768 connections, so that a new one still gets in while those
    // shut down for it are ending.
    daemon = MHD_start_daemon(MHD_USE_THREAD_PER_CONNECTION | MHD_USE_INTERNAL_POLLING_THREAD | MHD_USE_POLL, 0,
                              nullptr, nullptr, onRequest, this,                           //
                              MHD_OPTION_SOCK_ADDR, &address,                              //
                              MHD_OPTION_CONNECTION_LIMIT, mostConnections + mostClosing,  //
                              MHD_OPTION_CONNECTION_MEMORY_LIMIT, largestHeaders,          //
                              MHD_OPTION_NOTIFY_CONNECTION, onConnection, this,            //
                              MHD_OPTION_NOTIFY_COMPLETED, onCompleted, this, MHD_OPTION_END);
    if (!daemon) throw std::runtime_error(fmt::format("port {} of {} is not free", options.port, options.address));
  }
  // Stopping the daemon still calls onConnection and onCompleted, so it has to happen here, while
  // the mutex and the records exist.
  ~Daemon() { MHD_stop_daemon(daemon); }

  /// The library's own time limit starts again with every byte.
  void endLateConnections(const std::stop_token& stop) {
    std::unique_lock lock(mutex);
    // Waiting releases the lock. With a deadline of 10 seconds this looks once a second, so a
    // connection can outlive its limit by about a tenth of the deadline. A stop request ends the
    // wait at once.
    while (!stopping.wait_for(lock, stop, options.deadline / 10, [&] { return stop.stop_requested(); }))
      for (auto& [id, connection] : connections)
        if (isLate(connection)) close(connection);
  }

  // While the service works or the client reads the reply, only the limit for the whole request
  // counts.
  bool isLate(const Connection& connection) const {
    const auto now = Clock::now();
    const bool isSending = connection.stage == Connection::Silent || connection.stage == Connection::Sending;
    return now >= connection.start + options.longest || (isSending && now >= connection.lastHeard + options.deadline);
  }

  // Only shuts the socket down: the descriptor stays the library's, whose thread notices the end
  // and cleans up. The record stays until onConnection hears of the close. The caller holds the
  // mutex.
  static void close(Connection& connection) {
    shutdown(connection.socket, SHUT_RDWR);
    connection.isClosing = true;
  }

  /// The address with the most connections loses the oldest of those that keep the service waiting, and one that has
  /// sent no headers first.
  void makeRoom() {
    std::map<in_addr_t, int> counts;
    std::vector<Connection*> waiting;
    for (auto& [id, connection] : connections) {
      if (connection.isClosing) continue;
      counts[connection.address]++;
      waiting.push_back(&connection);
    }
    if (waiting.size() < mostConnections) return;
    // Served connections count towards their address but are not ended, since there the client
    // waits for the service. If all are served, nobody is closed and the new connection comes on
    // top.
    std::erase_if(waiting, [](const Connection* connection) { return connection->stage == Connection::Served; });
    // The least tuple loses. With 300 connections from one address and 212 from another, -300
    // comes first; among those 300 a silent one goes before a sending one, and then the earliest
    // start decides.
    const auto worth = [&](const Connection* c) { return std::tuple(-counts[c->address], c->stage, c->start); };
    if (!waiting.empty()) close(**std::ranges::min_element(waiting, {}, worth));
  }

  static void onConnection(void* self, MHD_Connection* id, void**, MHD_ConnectionNotificationCode what) {
    Daemon& daemon = *static_cast<Daemon*>(self);
    const std::lock_guard lock(daemon.mutex);
    if (what == MHD_CONNECTION_NOTIFY_CLOSED) {
      daemon.connections.erase(id);
      return;
    }
    // Before the new connection is recorded, so that it can't be the one that makes room for
    // itself.
    daemon.makeRoom();
    const int socket = MHD_get_connection_info(id, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd;
    daemon.connections.insert({id, {socket, addressOf(id), Clock::now()}});
  }

  void enter(MHD_Connection* id, Connection::Stage stage) {
    const std::lock_guard lock(mutex);
    connections.at(id).stage = stage;
    connections.at(id).lastHeard = Clock::now();
  }

  /// For bodies and replies, which stay until the client has sent or read them. Each address has its share of the
  /// memory, so nobody's keep out those of others.
  bool hold(MHD_Connection* id, size_t bytes) {
    // An address shares with every other one that has a connection holding more than 64 KiB. With
    // four such addresses, its own included, each may hold 64 / 4 = 16 MiB. A connection whose own
    // total stays within 64 KiB is let through regardless. Nothing is given back singly: the bytes
    // count until the connection's record is erased.
    const std::lock_guard lock(mutex);
    Connection& own = connections.at(id);
    std::set<in_addr_t> addresses{own.address};
    size_t ofAddress = bytes;
    for (const auto& [other, connection] : connections) {
      if (connection.bytesHeld > smallBody) addresses.insert(connection.address);
      if (connection.address == own.address) ofAddress += connection.bytesHeld;
    }
    if (own.bytesHeld + bytes > smallBody && ofAddress > mostBytesHeld / addresses.size()) return false;
    own.bytesHeld += bytes;
    return true;
  }

  /// Called with the headers, with each part of the body, and at its end.
  static MHD_Result onRequest(void* self, MHD_Connection* connection, const char* path, const char* method, const char*,
                              const char* data, size_t* size, void** context) {
    Daemon& daemon = *static_cast<Daemon*>(self);
    try {
      // The context is null only at the first call for a request, when just the headers are there.
      // Setting it marks them as accepted.
      if (!*context) {
        const auto header = [&](const char* name) {
          const char* const value = MHD_lookup_connection_value(connection, MHD_HEADER_KIND, name);
          return std::string(value ? value : "");
        };
        const bool isPost = method == std::string_view("POST");
        const size_t largest = isPost ? daemon.options.largestBody(path) : 0;
        // A compressed body lets a few bytes ask for much memory.
        const bool isPlain = (isPost || method == std::string_view("GET")) && header("Content-Encoding").empty();
        const bool isMissing = isPost && largest == 0;
        // For a GET the largest size is 0, so one that announces a body is refused too. The
        // announced length is only an early check; the parts are counted again as they arrive.
        const bool isTooLarge = engine::numbers::readLong(header("Content-Length")).value_or(0) > int64_t(largest);
        if (!isPlain || isMissing || isTooLarge) {
          engine::log::info("{} refused before its body", path);
          return send(connection, {.status = !isPlain ? 400 : isMissing ? 404 : 413});
        }
        daemon.enter(connection, Connection::Sending);
        *context = new HttpRequest{path, header("Authorization"), "", isPost, addressOf(connection)};
        return MHD_YES;
      }
      HttpRequest& request = *static_cast<HttpRequest*>(*context);
      // A size of 0 means that the body is complete; a GET without a body gets here at its second
      // call.
      if (*size == 0) {
        daemon.enter(connection, Connection::Served);
        HttpReply reply = daemon.options.answer(request);
        // The stage changes before the reply is queued, so the time spent on the answer is not
        // taken for a pause of the client.
        daemon.enter(connection, Connection::Receiving);
        if (!daemon.hold(connection, reply.body.size())) return MHD_NO;
        return send(connection, std::move(reply));
      }
      daemon.enter(connection, Connection::Sending);
      // MHD_NO ends the connection without a reply.
      if (request.body.size() + *size > daemon.options.largestBody(path) || !daemon.hold(connection, *size))
        return MHD_NO;
      // Setting the size to 0 tells the library that the whole part was taken; otherwise it would
      // offer the rest again.
      request.body.append(data, std::exchange(*size, 0));
      return MHD_YES;
    } catch (const std::exception& error) {
      engine::log::error("{} failed: {}", path, error.what());
      return MHD_NO;
    }
  }

  // Also called for requests that ended early or were refused, whose context can be null; deleting
  // null does nothing.
  static void onCompleted(void*, MHD_Connection*, void** context, MHD_RequestTerminationCode) {
    delete static_cast<HttpRequest*>(std::exchange(*context, nullptr));
  }

  static MHD_Result send(MHD_Connection* connection, HttpReply reply) {
    // The text has to outlive this call, as the library sends it later without copying. Once the
    // response exists, its callback owns the text, hence the release; before that, the unique_ptr
    // frees it. Queueing takes a reference of its own, so dropping ours here doesn't end the
    // response.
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

  const Options options;
  std::mutex mutex;
  std::condition_variable_any stopping;
  std::map<const MHD_Connection*, Connection> connections;
  MHD_Daemon* daemon = nullptr;
  // Last, so that it starts when all other members exist and is stopped and joined before they go,
  // also when the constructor throws.
  std::jthread watch;
};

HttpServer::HttpServer(Options options) : daemon_(std::make_unique<Daemon>(std::move(options))) {}

HttpServer::~HttpServer() = default;

// Asks the daemon, because with port 0 the system has chosen the number.
int HttpServer::port() const { return MHD_get_daemon_info(daemon_->daemon, MHD_DAEMON_INFO_BIND_PORT)->port; }

}  // namespace service
