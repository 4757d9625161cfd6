/*
 * Uses the player's tools on blocks and gimmicks in small hand-drawn maps and checks what is
 * removed, charged or hit. Each trial enters a new map, equips one item, presses "x" and lets some
 * frames pass before it looks at the target. References to targets turn empty when the object is
 * destroyed, which is how removal is seen.
 */
#include "action/ActionTest.h"
#include "action/blocks/BlockBehaviours.h"
#include "action/gimmicks/ActionFieldEnemyScript.h"
#include "action/gimmicks/Hazards.h"
#include "action/tools/ToolParts.h"
#include "field/objects/FieldTrapMoveGroundScript.h"

namespace {

using ToolsOnBlocks = ActionTest;

TEST_F(ToolsOnBlocks, OnlyTheRightToolRemovesABlock) {
  constexpr const char *cannon = "Item00020", *sword = "Item00022", *meltRod = "Item00032", *hammer = "Item00039";
  // Apart from the first, blocks appear in pairs, with a tool that must leave them and one that
  // must remove them. A block that any hit destroys would fail the first of its pair.
  const std::tuple<const char*, const char*, bool> cases[] = {{"Special/ひび割れブロック", cannon, true},
                                                              {"Special/ツタ", cannon, false},
                                                              {"Special/ツタ", sword, true},
                                                              {"Snow/氷モララブロック", sword, false},
                                                              {"Snow/氷モララブロック", meltRod, true},
                                                              {"Planet/ガラスブロック", sword, false},
                                                              {"Planet/ガラスブロック", hammer, true}};
  for (const auto& [cell, tool, removes] : cases) {
    enter({"......", "......", "......", ".@a...", "######"});
    const auto block = place(std::string("CustomMap/Cell/") + cell, 'a');
    equip(tool);
    driver.key("x", 2);
    driver.frames(40);
    EXPECT_EQ(!block, removes) << cell << " " << tool;
  }
}

TEST_F(ToolsOnBlocks, ANeedleSticksInABlockAndChargesIt) {
  enter({".......", ".@...a.", "#######"}, "a object CustomMap/Cell/Metal/通電オーブ");
  // The orb has to start switched on, or the false at the end would prove nothing.
  ASSERT_TRUE(SwitchBlock::IsSwitchOn_EnergizationOrb_Yellow);
  equip("Item00047");
  driver.key("x", 1);
  driver.frames(60);
  // The rod must still exist after 60 frames, so it stuck instead of vanishing on impact.
  EXPECT_TRUE(tools::entity("プラズマロッド"));
  EXPECT_FALSE(SwitchBlock::IsSwitchOn_EnergizationOrb_Yellow);
}

TEST_F(ToolsOnBlocks, AFireballRollsOverBlocksAndHitsAtEveryDistance) {
  const auto throwAt = [this](const std::string& cell, float distance) {
    enter({"............", "............", "............", ".@..........", "bbbbbbbbbbbb"},
          "b object CustomMap/Cell/Special/ひび割れブロック");
    const auto target = place("CustomMap/Cell/" + cell, at('@') + Vec2{distance, 0});
    // A walking target would change the distance under test. Targets without a mover, such as the
    // bomb, skip this.
    if (const auto mover = target->get<FieldTrapMoveGroundScript>()) mover->moveSpd = 0;
    equip("Item20004");
    driver.key("x", 1);
    driver.frames(30);
    return target;
  };
  // From 2 to 8.5 in half steps, 14 throws, so the rolling ball meets the target at different
  // points of its path. The same 8 left each time means that no distance gives a miss or an extra
  // hit.
  for (float distance = 2; distance < 9; distance += 0.5f)
    EXPECT_EQ(throwAt("Enemy/マジックソーダ", distance)->get<ActionFieldEnemyScript>()->hp, 8) << distance;
  EXPECT_EQ(throwAt("Obj/ボム", 4)->getBelow<ActionFieldBombScript>()->bombMode, ActionFieldBombScript::BOMB_MODE_ON);
}

}  // namespace
