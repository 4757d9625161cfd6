/*
 * Lets one request at a time through, lowest round first and then by arrival, with a condition
 * variable for each place in line.
 */
#include "service/Turns.h"

namespace service {

/// An address has one turn in each round, also when it comes back only after its turn.
Turns::Place Turns::queueUp(uint32_t address) {
  const std::lock_guard lock(mutex_);
  std::erase_if(nextRounds_, [&](const auto& entry) { return entry.second <= round_; });
  uint64_t& round = nextRounds_.try_emplace(address, round_).first->second;
  if (round - round_ >= longestLine) throw Refused("too many requests of one address");
  // If A queues three times from round 0, it gets 0, 1 and 2; B, coming next, gets 0 and precedes
  // A's second.
  return queue_.try_emplace({round++, arrivals_++}).first;
}

void Turns::wait(Place place) {
  std::unique_lock lock(mutex_);
  place->second.wait(lock, [&] { return hasEnded_ || (!isTaken_ && place == queue_.begin()); });
  round_ = place->first.first;
  // Comes before the throw, so a refused waiter leaves no place behind.
  queue_.erase(place);
  if (hasEnded_) throw Refused("the service ends");
  isTaken_ = true;
}

void Turns::pass() {
  const std::lock_guard lock(mutex_);
  isTaken_ = false;
  if (!queue_.empty()) queue_.begin()->second.notify_one();
}

void Turns::end() {
  const std::lock_guard lock(mutex_);
  hasEnded_ = true;
  for (auto& [place, called] : queue_) called.notify_one();
}

}  // namespace service
