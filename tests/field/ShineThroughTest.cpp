/*
 * Places the player around trees and smoke and checks whether the "Shine" object has a sprite,
 * which it gets when most of him is hidden. The map must be supplied before the field is entered;
 * after that he is moved directly, and one frame brings the sprite up to date.
 */
#include "engine/map/MapFile.h"
#include "field/FieldTest.h"

namespace {

TEST(ShineThrough, OnlyWhatHidesMostOfHim) {
  const SuppliedMap map{"Field90004", R"(legend field
origin 0 0
. grass
S start
o oak
T woods
grid
..........
..........
..........
..o...TTT.
..........
S.........
)"};
  const struct {
    const char* what;
    // The oak is centred on (2.5, 2.5) and a larger y is further back: 3.6 is behind it, 1.6 in
    // front.
    Vec2 place;
    bool shines;
  } cases[] = {{"behind a tree", {2.5f, 3.6f}, true},
               {"beside it", {1.2f, 3.6f}, false},
               {"before it", {2.5f, 1.6f}, false},
               {"under the crowns of a forest", {7.5f, 3.6f}, true},
               {"before a forest", {7.5f, 1.6f}, false}};
  GameDriver driver;
  enterField(driver, "Field90004", {0.5f, 0.5f});
  const auto shine = World::find("Shine")->get<SpriteRenderer>();
  for (const auto& [what, place, shines] : cases) {
    FieldControl::find()->object().setWorldPosition(place);
    driver.frames(1);
    EXPECT_EQ(bool(shine->sprite), shines) << what;
  }
}

TEST(ShineThrough, NotBehindSmoke) {
  const SuppliedMap map{"Field90004", R"(legend field
origin 0 0
. grass
S start
s smoke
grid
......
......
......
..s...
S.....
)"};
  GameDriver driver;
  enterField(driver, "Field90004", {0.5f, 0.5f});
  const auto shine = World::find("Shine")->get<SpriteRenderer>();
  FieldControl::find()->object().setWorldPosition({3, 2.6f});
  for (int frame = 0; frame < 120; frame++) {
    // Looks at the sprite after each of the 120 frames, so even a brief flash fails and names its
    // frame.
    driver.frames(1);
    ASSERT_FALSE(shine->sprite) << frame;
  }
}

}  // namespace
