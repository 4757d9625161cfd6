/*
 * Hits switches, orbs, gates and wires in two stages and checks which blocks turn solid and which
 * counters or angles change. Tests enter "Switches" or "Electric" first and then act through the
 * player or through attacks placed on an object. Several steps build on the state left by the one
 * before, so their order matters. `isSolid` reads the result from the activity of a block's
 * "Block" child.
 */
#include "action/blocks/BlockTest.h"
#include "action/blocks/Electric.h"

namespace {

class Switches : public BlockTest {
protected:
  static bool isSolid(const std::string& name) { return World::find(name)->child("Block")->isActive(); }
};

TEST_F(Switches, HeadFlipsTheBlocksOfOneColourUntilTheNextField) {
  enter("Switches");
  EXPECT_FALSE(isSolid("スイッチブロック青"));
  jumpUnder("ONOFFブロック青");
  EXPECT_TRUE(isSolid("スイッチブロック青"));
  EXPECT_FALSE(isSolid("スイッチブロック青_裏"));
  EXPECT_FALSE(isSolid("スイッチブロック赤"));
  // A punch leaves the colour as the head set it; entering the stage again is what resets it.
  punch(placeOf("ONOFFブロック青"), 99);
  EXPECT_TRUE(isSolid("スイッチブロック青"));
  enter("Switches");
  EXPECT_FALSE(isSolid("スイッチブロック青"));
}

TEST_F(Switches, MoonSwitchesAddToOneCountdown) {
  enter("Switches");
  const auto buttons = World::findAll("ムーンスイッチ");
  moveTo(buttons[0]->worldPosition().xy() + Vec2{0, 0.8f}, 0);
  driver.untilObject("PressSwitchTimeText", 20);
  EXPECT_EQ(driver.text("PressSwitchTimeText"), "300");
  driver.frames(100);
  EXPECT_TRUE(isSolid("ムーンブロック"));
  punch(buttons[0]->worldPosition().xy());
  punch(buttons[1]->worldPosition().xy());
  // About 100 of the 300 frames are gone and the second switch adds 100, as its lone punch at the
  // end shows with 99. The first switch, hit again, adds nothing; the frames of the punches make
  // up the rest.
  EXPECT_EQ(driver.text("PressSwitchTimeText"), "296");
  // 295 of the 296 remaining frames pass, so the block is checked just before the end and again
  // just after it.
  moveTo({2.5f, 8.5f}, 295);
  EXPECT_TRUE(isSolid("ムーンブロック"));
  driver.frames(3);
  EXPECT_FALSE(isSolid("ムーンブロック"));
  punch(buttons[1]->worldPosition().xy());
  EXPECT_EQ(driver.text("PressSwitchTimeText"), "99");
}

TEST_F(Switches, ImpactBlockBreaksWhatIsAroundIt) {
  enter("Switches");
  const Vec2 top = placeOf("インパクトブロック") + Vec2{0, 0.5f};
  punch(top, 49);
  EXPECT_FALSE(World::find("ImpactWave"));
  // The punch on the top edge raised no wave; here the player himself comes down on the block.
  moveTo(top + Vec2{0, 0.6f}, 30);
  EXPECT_FALSE(World::find("ひび割れブロック"));
}

TEST_F(Switches, GateTakesOneKeyOfItsColour) {
  enter("Switches");
  const Vec2 gate = placeOf("カギアナ赤");
  ActionStage::BlueKeyNum = 1;
  moveTo(gate - Vec2{1.2f, 0}, 0);
  // With a blue key but no red one the player pushes against the gate and stays in front of it.
  ActionStage::RedKeyNum = 0;
  driver.key("right", 10);
  EXPECT_LT(position().x, gate.x - 0.5f);

  ActionStage::RedKeyNum = 1;
  moveTo(placeOf("カギ赤"));
  EXPECT_EQ(ActionStage::RedKeyNum, 2);
  // A second, smaller trigger on the gate gives the player two contacts with it. Passing must
  // still cost one key, 2 to 1.
  objectParts::triggerBox(*World::find("カギアナ赤"), {0.2f, 0.2f});
  driver.key("right", 28);
  EXPECT_GT(position().x, gate.x);
  EXPECT_EQ(ActionStage::RedKeyNum, 1);
}

TEST_F(Switches, ElectroLevelsExcludeEachOther) {
  enter("Electric");
  const auto electro = World::find("エレクトロブロック")->get<ActionFieldElectroScript>();
  const auto magnet = World::find("マグネブロックS")->get<ActionFieldElectroScript>();
  // Each step starts from the last: normal on, high voltage replaces it, normal replaces that, and
  // normal once more switches off.
  const std::tuple<const char*, Ref<GameObject>, float> steps[] = {
      {"エレクトロスイッチ", electro->ElectroObj, 1},
      {"高電圧エレクトロスイッチ", electro->HiElectroObj, 2},
      {"エレクトロスイッチ", electro->ElectroObj, 1},
      {"エレクトロスイッチ", electro->OffElectroObj, 0}};
  for (const auto& [name, shown, rate] : steps) {
    punch(placeOf(name));
    // Exactly one look may be active, so a leftover from the previous level fails here.
    for (const auto& look : electro->object().children()) EXPECT_EQ(look->isActive(), look == shown) << name;
    EXPECT_EQ(magnet->MangeRate, rate);
  }
}

TEST_F(Switches, WireSwitchLeadsCurrentToTheOrbAndTurnsBackToZero) {
  enter("Electric");
  driver.frames(20);
  const auto knob = World::find("NobImage")->get<ActionFieldTsudenSwitchScript>();
  EXPECT_FALSE(isSolid("通電ブロック"));
  // The attack stays on the knob during the 60 frames, yet must turn it by one step only, to 90.
  const auto lasting = attack(placeOf("NobImage"), 100);
  driver.frames(60);
  EXPECT_NEAR(knob->wireRotate->angle(), 90, 0.01f);
  EXPECT_TRUE(isSolid("通電ブロック"));
  EXPECT_FALSE(isSolid("通電ブロック_裏"));

  // The old attack has to be gone for the punch to count as a new hit, which turns the knob back
  // to 0.
  lasting->destroy();
  driver.frames(2);
  punch(placeOf("NobImage"));
  driver.frames(30);
  EXPECT_FALSE(knob->switchRefleshing);
  EXPECT_NEAR(knob->wireRotate->angle(), 0, 0.01f);
  EXPECT_FALSE(isSolid("通電ブロック"));
}

TEST_F(Switches, WireWithoutItsStartAngleWaitsForAPunch) {
  enter("Electric");
  const auto knob = place("Metal/通電スイッチ", {20, 18})->getBelow<ActionFieldTsudenSwitchScript>();
  // Index 2 stands at 90 and the next at 135, so the knob turns to its own index first and moves
  // on only when hit.
  knob->AngleIndex = 2;
  driver.frames(20);
  EXPECT_NEAR(knob->wireRotate->angle(), 90, 0.01f);
  punch({20, 18});
  driver.frames(10);
  EXPECT_NEAR(knob->wireRotate->angle(), 135, 0.01f);
}

TEST_F(Switches, ChargeRunsAlongBarsAndDiesWithoutItsSource) {
  enter("Electric");
  const auto source = place("Metal/放電ブロック", {14.5f, 18});
  Ref<ActionFieldElectricShockScript> last;
  // Three bars in a row, of which `last` is the farthest. Its charge has to come through the other
  // two, and without the source the bars must not keep each other charged.
  for (const float x : {16.0f, 18.0f, 20.0f})
    last = place("Metal/アルミ棒", {x, 18})->getBelow<ActionFieldElectricShockScript>();
  driver.frames(8);
  EXPECT_TRUE(last->damageScript->DamageCheck());
  source->destroy();
  driver.frames(20);
  EXPECT_FALSE(last->damageScript->DamageCheck());
}

}  // namespace
