/*
 * Relays datagrams between a game and the rooms through a socket of its own. A background thread
 * takes each packet in, drops it by chance or queues it with the time when it is due, and sends it
 * on once that time has come. The delay applies in each direction, so 150 ms add 300 ms to a round
 * trip.
 */
#pragma once

#include <arpa/inet.h>
#include <poll.h>
#include <unistd.h>

#include <chrono>
#include <deque>
#include <random>
#include <stdexcept>
#include <string>
#include <thread>

/// Stands between one game and the rooms on this machine. It delays every packet, in each direction, and loses some.
class BadLine {
public:
  BadLine(int roomsPort, std::chrono::milliseconds delay, double loss)
      : delay_(delay), loses_(loss), rooms_(local(roomsPort)), socket_(socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0)) {
    // Port 0 lets the system pick a free port, and getsockname then tells which one it was.
    sockaddr_in own = local(0);
    socklen_t size = sizeof own;
    if (bind(socket_, asAddress(own), size) != 0 || getsockname(socket_, asAddress(own), &size) != 0)
      throw std::runtime_error("no port is free");
    address = "127.0.0.1:" + std::to_string(ntohs(own.sin_port));
    thread_ = std::jthread([this](const std::stop_token& stop) {
      while (!stop.stop_requested()) relay();
      close(socket_);
    });
  }

  /// What the game connects to.
  std::string address;

private:
  using Clock = std::chrono::steady_clock;
  struct Packet {
    Clock::time_point due;
    sockaddr_in to;
    std::string bytes;
  };

  static sockaddr_in local(int port) { return {AF_INET, htons(uint16_t(port)), {htonl(INADDR_LOOPBACK)}, {}}; }
  static sockaddr* asAddress(sockaddr_in& address) { return reinterpret_cast<sockaddr*>(&address); }

  void relay() {
    pollfd input{socket_, POLLIN, 0};
    // Waits for 1 ms at most, so that queued packets leave on time and a request to stop is
    // noticed even when nothing arrives.
    if (poll(&input, 1, 1) > 0) receive();
    // The delay is the same for each packet, so the queue is in order of due time and looking at
    // its front is enough.
    for (; !underway_.empty() && underway_.front().due <= Clock::now(); underway_.pop_front()) {
      Packet& packet = underway_.front();
      sendto(socket_, packet.bytes.data(), packet.bytes.size(), 0, asAddress(packet.to), sizeof packet.to);
    }
  }

  void receive() {
    char bytes[4096];
    sockaddr_in from{};
    socklen_t size = sizeof from;
    const auto count = recvfrom(socket_, bytes, sizeof bytes, 0, asAddress(from), &size);
    if (count < 0 || loses_(random_)) return;
    // Whatever does not come from the port of the rooms is taken to be the game, whose address is
    // kept for the replies.
    const bool isFromGame = from.sin_port != rooms_.sin_port;
    if (isFromGame) game_ = from;
    underway_.push_back({Clock::now() + delay_, isFromGame ? rooms_ : game_, {bytes, size_t(count)}});
  }

  std::chrono::milliseconds delay_;
  std::bernoulli_distribution loses_;
  std::mt19937 random_{std::random_device()()};
  sockaddr_in rooms_, game_{};
  int socket_;
  std::deque<Packet> underway_;
  std::jthread thread_;  // last: it uses the others
};
