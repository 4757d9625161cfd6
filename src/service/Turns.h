#pragma once

#include <condition_variable>
#include <cstdint>
#include <map>
#include <mutex>

namespace service {

/// The database serves one request after the other. Addresses take turns there, so that one with many requests holds up
/// nobody but itself. A `Turn` does all of it:
class Turns {
  struct Waiting {
    uint32_t address;
    std::condition_variable called{};
  };
  using Queue = std::map<std::pair<uint64_t, uint64_t>, Waiting>;  // by round, then by arrival

public:
  using Place = Queue::iterator;
  Place queueUp(uint32_t address);
  void wait(Place place);
  void pass();

private:
  std::mutex mutex_;
  Queue queue_;
  uint64_t round_ = 0, arrivals_ = 0;
  bool isTaken_ = false;
};

struct Turn {
  Turn(Turns& turns, uint32_t address) : turns(turns) { turns.wait(turns.queueUp(address)); }
  ~Turn() { turns.pass(); }
  Turn(const Turn&) = delete;
  Turns& turns;
};

}  // namespace service
