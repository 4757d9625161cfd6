/*
 * Checks the order in which service::Turns lets requests through: addresses take turns however
 * many requests each has queued. Callers first queueUp for a place, then wait for it and pass when
 * done.
 */
#include "service/Turns.h"

#include <gtest/gtest.h>

#include <string>
#include <thread>
#include <vector>

TEST(Turns, ManyRequestsOfOneAddressHoldUpOnlyItself) {
  constexpr uint32_t greedy = 1, other = 2, third = 3;
  service::Turns turns;
  std::string order;
  // Holds the first turn, so nobody runs until everyone is in line.
  turns.wait(turns.queueUp(greedy));
  std::vector<std::pair<uint32_t, service::Turns::Place>> waiting;
  for (const uint32_t address : {greedy, greedy, greedy, greedy, other, other, third})
    waiting.emplace_back(address, turns.queueUp(address));
  {
    std::vector<std::jthread> requests;
    // The threads are joined at the end of the block, and order is touched only by whoever has the
    // turn, so it needs no lock.
    for (const auto& [address, place] : waiting)
      requests.emplace_back([&, address = address, place = place] {
        turns.wait(place);
        order += std::to_string(address);
        turns.pass();
      });
    turns.pass();
  }
  // Address 1 has already had a turn, so 2 and 3 go first; then 1 and 2 alternate until only 1 is
  // left.
  EXPECT_EQ(order, "2312111");
}

TEST(Turns, WhoeverComesBackStandsBehindThoseWhoWait) {
  constexpr uint32_t patient = 1, busy = 2;
  service::Turns turns;
  const auto first = turns.queueUp(patient), second = turns.queueUp(patient);
  const auto serve = [&](service::Turns::Place place) {
    turns.wait(place);
    turns.pass();
  };
  serve(first);
  serve(turns.queueUp(busy));
  // Patient's second request, queued long before, comes ahead of busy's return.
  EXPECT_LT(second->first, turns.queueUp(busy)->first);
}

TEST(Turns, ALongLineOfOneAddressLeavesRoomForOthers) {
  service::Turns turns;
  for (uint64_t i = 0; i < service::Turns::longestLine; i++) turns.queueUp(1);
  EXPECT_THROW(turns.queueUp(1), service::Turns::Refused);
  turns.queueUp(2);
}

TEST(Turns, NobodyWaitsBeyondTheEnd) {
  service::Turns turns;
  const service::Turn running(turns, 1);
  // The place is taken before the thread starts, so wait must throw whether it begins before or
  // after end().
  std::jthread waiting([&, place = turns.queueUp(2)] { EXPECT_THROW(turns.wait(place), service::Turns::Refused); });
  turns.end();
}
