#include "service/Turns.h"

#include <algorithm>

namespace service {

/// An address has one turn in each round.
Turns::Place Turns::queueUp(uint32_t address) {
  const std::lock_guard lock(mutex_);
  const auto before = std::ranges::count(queue_, address, [](const auto& entry) { return entry.second.address; });
  return queue_.try_emplace({round_ + uint64_t(before), arrivals_++}, address).first;
}

void Turns::wait(Place place) {
  std::unique_lock lock(mutex_);
  place->second.called.wait(lock, [&] { return !isTaken_ && place == queue_.begin(); });
  round_ = place->first.first;
  queue_.erase(place);
  isTaken_ = true;
}

void Turns::pass() {
  const std::lock_guard lock(mutex_);
  isTaken_ = false;
  if (!queue_.empty()) queue_.begin()->second.called.notify_one();
}

}  // namespace service
