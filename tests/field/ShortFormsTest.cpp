// The short forms of assets/maps/legends/field.legend, played with the real templates.
#include "engine/map/MapChecker.h"
#include "engine/map/MapFile.h"
#include "field/Direction.h"
#include "field/FieldTest.h"

namespace {

class ShortForms : public FieldTest {
protected:
  // The pin sets the start's cell to (466.5, 9.5), which fixes the rest of the grid: column 0 is
  // at x 463.5, the house door at (466.5, 10.5) and the exit to the other map at x 471.5. The
  // tests' coordinates follow from this, so moving a letter moves them too.
  const SuppliedMap village{"Field90001", R"(legend field
music 1
. grass
, tall-grass + encounters 1
area village
grid
.HHHHH...
.HHHHH.,,
.HHHHH.P.
.HHdHH..e
a..S....e
..c.s.t.g
..kpn.n.w
l........

H house
d inner home
e door 90002
l door 90003 later
S start + pin 466.5 9.5
a npc しぃ facing=right say=["こんにちは。" "またね。"]
c chest 13
s sign "看板"
t title 3
g npc ギコ event=34 facing=left sight=1
w wanderer ドクオ say="はぁ"
k key 39
p pickup 31
n place-name "村"
P push-block left

area home
grid
#####
#####
#B..#
#...#
##d##

# room-wall
. boards
B bed + look event=103
d doormat + inner home
)"};
  const SuppliedMap meadow{"Field90002", "legend field\n. grass\nw door 90001\ngrid\n....\nw...\nw...\n"};

  /// Into a door, and on until the player can walk again.
  void pass(int direct) {
    // The wait covers the transition, during which he can't walk.
    walk(direct, 8);
    driver.frames(100);
  }
};

TEST_F(ShortForms, PassTheChecker) {
  EXPECT_EQ(maps::complaints({"Field90001", "Field90002"}), std::vector<std::string>());
}

TEST_F(ShortForms, DoorsLeadThereAndBackWithoutBouncing) {
  enterField(driver, "Field90001", {466.5f, 9.5f});
  pass(direction::up);
  // The village ends at x 472, so anything beyond 480 lies in the separate area of the home.
  EXPECT_GT(position().x, 480) << "in the house";
  pass(direction::down);
  EXPECT_NEAR((position() - Vec2{466.5f, 9.5f}).length(), 0, 0.1f);

  enterField(driver, "Field90001", {470.5f, 9.5f});
  pass(direction::right);
  EXPECT_EQ(Scenes::active(), "Field90002");
  // He arrives beside the door back, so one walk to the left returns him.
  pass(direction::left);
  EXPECT_EQ(Scenes::active(), "Field90001");
  // The exit is two cells high, at y 9.5 and 10.5. He left at 9.5 but comes back beside its
  // middle, at 10.
  EXPECT_NEAR((position() - Vec2{470.5f, 10}).length(), 0, 0.1f);
}

TEST_F(ShortForms, PeopleAndClosedDoorsAnswer) {
  enterField(driver, "Field90001", {464.5f, 9.5f});
  walk(direction::left, 10);
  driver.untilText("こんにちは。", 120);
  enterField(driver, "Field90001", {464.5f, 6.5f});
  walk(direction::left, 10);
  driver.untilText("工事中です", 120);
}

}  // namespace
