#include <gtest/gtest.h>

#include "drive/GameDriver.h"
#include "engine/map/MapChecker.h"

TEST(Maps, PassValidation) {
  const GameDriver driver;  // its layers tell the checker which names exist
  std::string all;
  for (const std::string& line : engine::maps::complaints(engine::maps::all())) all += line + "\n";
  EXPECT_EQ(all, "");
}
