/*
 * Checks that a listener gets formatted texts of different levels in order until it calls the
 * function that listen() gave it; the deliberate errors are announced as ExpectedError.
 */
#include "engine/Log.h"

#include <gtest/gtest.h>

#include "drive/LoggedErrors.h"

TEST(Log, ListenersSeeEveryLevelUntilTheyEnd) {
  const ExpectedError expected[] = {ExpectedError("lost map"), ExpectedError("unheard")};
  std::vector<std::string> seen;
  auto end = engine::log::listen([&](engine::log::Level, const std::string& text) { seen.push_back(text); });
  engine::log::info("ready {}", 1);
  engine::log::error("lost {}", "map");
  end();
  engine::log::error("unheard");
  EXPECT_EQ(seen, (std::vector<std::string>{"ready 1", "lost map"}));
}
