#pragma once

#include <condition_variable>
#include <cstdint>
#include <map>
#include <mutex>
#include <stdexcept>

namespace service {

/// The database serves one request after the other. Addresses take turns there, so that one with many requests holds up
/// nobody but itself. A `Turn` does all of it:
class Turns {
  using Queue = std::map<std::pair<uint64_t, uint64_t>, std::condition_variable>;  // by round, then by arrival

public:
  /// Of one address. Those in line keep their connections, of which others need some, too.
  static constexpr uint64_t longestLine = 100;
  struct Refused : std::runtime_error {
    using std::runtime_error::runtime_error;
  };
  using Place = Queue::iterator;
  /// Raises Refused where the line is too long.
  Place queueUp(uint32_t address);
  /// Raises Refused after the end.
  void wait(Place place);
  void pass();
  /// Whoever waits would hold up the end of the service.
  void end();

private:
  std::mutex mutex_;
  Queue queue_;
  std::map<uint32_t, uint64_t> nextRounds_;  // by address
  uint64_t round_ = 0, arrivals_ = 0;
  bool isTaken_ = false, hasEnded_ = false;
};

struct Turn {
  Turn(Turns& turns, uint32_t address) : turns(turns) { turns.wait(turns.queueUp(address)); }
  ~Turn() { turns.pass(); }
  Turn(const Turn&) = delete;
  Turns& turns;
};

}  // namespace service
