/*
 * Pushes the player diagonally against different walls of the test room and checks that he glides
 * along them at an even pace, without sinking in or being thrown back.
 */
#include <gtest/gtest.h>

#include "drive/GameDriver.h"
#include "drive/SetScene.h"
#include "field/FieldControl.h"

namespace {

TEST(TestRoom, WalkGoesOnSmoothlyAlongAllKindsOfWalls) {
  struct {
    const char* what;
    Vec2 from, way;
    int frames;
  } const walks[] = {{"the foot of the cliff", {18.5f, 28.4f}, {0.7f, 0.7f}, 45},
                     {"the front of the house", {22.4f, 22.3f}, {0.7f, 0.7f}, 18},
                     {"the low wall", {6.5f, 26.3f}, {0.7f, 0.7f}, 25},
                     {"the fence", {25.3f, 17.2f}, {0.7f, -0.7f}, 35},
                     {"the ledge", {36.5f, 21.8f}, {0.7f, 0.7f}, 30},
                     {"the edge of the plateau", {20, 31.6f}, {0.7f, -0.7f}, 45}};
  GameDriver driver;
  enterField(driver, "TestRoom", walks[0].from);
  const auto player = FieldControl::find();
  const auto place = [&] { return player->object().worldPosition(); };
  for (const auto& walk : walks) {
    player->object().setWorldPosition(walk.from);
    // The first eight frames bring him up against the wall, and measuring starts after that.
    driver.stick(walk.way, 8);
    driver.frames(1);
    const Vec3 start = place();
    driver.stick(walk.way, walk.frames);
    driver.frames(1);
    const float whole = player->spdX * 0.75f * float(walk.frames);
    EXPECT_NEAR(place().x - start.x, whole, 0.02f) << walk.what;
    EXPECT_NEAR(place().y, start.y, 0.02f) << walk.what << " gives way";
  }
}

}  // namespace
