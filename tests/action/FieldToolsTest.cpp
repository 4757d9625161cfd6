/*
 * Tests the items as tools in the top-down field: what they remove, whom they hit, how the
 * boomerang is steered and how long the barrier lasts. `enterCorridor` builds a fresh map with one
 * thing ahead of the player and puts the item into its slot. The tests then press keys or buttons,
 * let a number of frames pass and check positions, life or whether an object still exists.
 */
#include "action/ActionTest.h"
#include "action/tools/ToolParts.h"
#include "drive/Check.h"
#include "field/objects/FieldEnemyScript.h"
#include "field/objects/FieldHeartsScript.h"
#include "menu/SettingButtonsScript.h"

namespace {

using Slots = FieldMenuPopupScript;

/// A top-down corridor in which the player stands at (1.5, 1.5), facing right.
class FieldTools : public ActionTest {
protected:
  /// `ahead` stands `distance` cells in front of him.
  void enterCorridor(const std::string& item, const std::string& ahead = "grass", size_t distance = 3) {
    std::string row = ".@..........";
    // The player is at index 1, so a distance of 3 puts the thing at index 4, with its middle at x
    // = 4.5. The row has 12 cells, so the distance may be 1 to 10; 0 would overwrite the player's
    // start.
    row[1 + distance] = 'a';
    field_.reset();
    field_.emplace("FieldToolsTest", "legend field\ntools\n. grass\n@ start\na " + ahead + "\n\ngrid\n............\n" +
                                         row + "\n............\n");
    enterField(driver, "FieldToolsTest", {1.5f, 1.5f});
    walker().charaStandRight();
    const auto made = ItemBase::create(item, 1);
    // `equip` fills the side-view slot, so the top-down one is set directly. Likewise `at` and
    // `place` with a letter do not know this map, since only `enter` records its rows.
    Slots::slot(Slots::SousaTypeField, made->actionItemType) = made;
    driver.frames(10);
  }
  static FieldControl& walker() { return *FieldControl::find(); }

private:
  std::optional<SuppliedMap> field_;
};

// In the switch cases the target is not the switch but the bars in the same cell, which `OnObj`
// links to it; `goes` then tells whether the item worked the switch.
TEST_F(FieldTools, ToolsRemoveWhatYieldsToThem) {
  const std::string bars = " + object Field/Bars name=target";
  const struct {
    const char* item;
    std::string ahead;
    size_t distance;
    bool goes;
  } cases[] = {
      {"Item00032", "object Field/IceBlock name=target", 3, true},
      {"Item00020", "object Field/IceBlock name=target", 3, false},
      {"Item00020", "object Field/Switch FieldTrapBasicSwitchScript{OnObj=@target}" + bars, 3, true},
      {"Item00037", "object Field/Switch FieldTrapBasicSwitchScript{OnObj=@target}" + bars, 3, true},
      {"Item00022", "object Field/Switch FieldTrapBasicSwitchScript{OnObj=@target}" + bars, 1, false},
      {"Item00039", "object Field/Switch FieldTrapBasicSwitchScript{OnObj=@target judgePuhch=true}" + bars, 1, true},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.item + (" " + one.ahead));
    enterCorridor(one.item, one.ahead, one.distance);
    // Without this a target that was never made would pass the cases that expect it to go.
    ASSERT_TRUE(World::find("target"));
    driver.press("AttackButton");
    driver.frames(25);
    EXPECT_EQ(!World::find("target"), one.goes);
  }
}

TEST_F(FieldTools, AMeltShotKillsAnIceBodyWhateverItsLife) {
  enterCorridor("Item00032");
  const auto enemy = Templates::create("Field/Enemy/シャーベットソーダ", World::find("OBJBox"), Vec2{3, 1.4f});
  enemy->get<FieldEnemyScript>()->hp = 50;
  driver.key("x", 10);
  // The reference turns false once the enemy is destroyed, so a single use has to do away with all
  // 50 points.
  EXPECT_FALSE(enemy);
}

TEST_F(FieldTools, WeaponsReachTheWayHeFaces) {
  for (int direct = 0; direct < 4; direct++) {
    enterCorridor("Item00023");
    const auto enemy = Templates::create("Field/Enemy/覗き花", World::find("OBJBox"),
                                         Vec2{1.5f, 1.5f} + direction::vector(direct) * 2.5f);
    const auto script = enemy->get<FieldEnemyScript>();
    // Life and `muteki` are set after the enemy has run for one frame. Ending at exactly 4 of 5
    // means one hit of one point, neither a miss nor a double hit.
    driver.frames(1);
    script->hp = 5;
    script->muteki = false;
    walker().charaStand(direct);
    driver.key("x");
    EXPECT_EQ(script->hp, 4) << direct;
  }
}

TEST_F(FieldTools, SteersTheBoomerangAndSwapsAcrossWater) {
  // Water in the next cell keeps him from walking, so he can only get to the other side by the
  // swap.
  enterCorridor("Item00024", "water", 1);
  driver.key("x", 1);
  // While the boomerang is out, the arrow key moves it and not the player. It must stand still
  // once the key is up, as `stopped` is also where the second "x" has to put him. After that the
  // arrow key moves him again.
  driver.key("right", 10);
  const Vec2 stopped = tools::entity(tools::boomerang)->worldPosition().xy();
  driver.frames(5);
  EXPECT_EQ(tools::entity(tools::boomerang)->worldPosition().xy(), stopped);
  EXPECT_NEAR(walker().object().worldPosition().x, 1.5f, 0.01f);
  driver.key("x", 10);
  EXPECT_NEAR(walker().object().worldPosition().x, stopped.x, 0.01f);
  driver.key("right", 5);
  EXPECT_GT(walker().object().worldPosition().x, stopped.x + 0.5f);
}

TEST_F(FieldTools, ThePadKeepsClearOfTheButtonsAndOffersNoZoom) {
  using Setting = SettingButtonsScript;
  enterCorridor("Item00020");
  const int before = std::exchange(Setting::moveSettingType, Setting::MOVE_SETTING_TYPE_JUJI_RIGHT);
  enterCorridor("Item00020");
  // The setting is static, so it is put back before the checks; the second entry has already built
  // the buttons with it.
  Setting::moveSettingType = before;
  EXPECT_TRUE(World::find("UpButton"));
  EXPECT_FALSE(World::find("KakudaiButton"));
  EXPECT_EQ(interfaceFaults(), std::vector<std::string>());
}

TEST_F(FieldTools, BarrierProtectsOnlyWhileItLasts) {
  enterCorridor("Item00028");
  driver.press("JumpButton");
  // The thorns lie on the player, who does not move, so only the barrier keeps his life full at 10
  // frames. By 25 frames it has ended, and exactly one point is gone.
  Templates::create("Field/Thorns", World::find("OBJBox"), Vec2{1.5f, 1.5f});
  driver.frames(10);
  EXPECT_EQ(walker().fhs->hp, walker().fhs->maxHp);
  driver.frames(15);
  EXPECT_EQ(walker().fhs->hp, walker().fhs->maxHp - 1);
}

}  // namespace
