/*
 * Walks the player through small fields, ends the visit and checks where he stands on the next
 * one. Most tests go through afterClosing(), which has Foothold save, reloads the field and reads
 * his new position; two of them write a place straight into CommonStatus instead, so that one
 * Foothold didn't choose can be tried. What is expected is a place to stand that is still good
 * once the field has been built anew, near where he was.
 */
#include "field/Foothold.h"

#include "core/FieldMenuItems.h"
#include "core/SceneChanger.h"
#include "core/status/Position.h"
#include "engine/map/MapFile.h"
#include "field/FieldTest.h"
#include "field/objects/FieldDamageScript.h"
#include "field/objects/FieldEnemyScript.h"
#include "field/objects/FieldHeartsScript.h"
#include "field/objects/FieldTrapBasicSwitchScript.h"
#include "model/ItemBase.h"

namespace {

class FootholdTest : public FieldTest {
protected:
  /// Where he stands when the game is closed now and started again.
  Vec2 afterClosing() {
    // The save has to come before the reload, since the position read afterwards is that of the
    // player in the reopened field.
    Foothold::save();
    reload();
    return position();
  }
};

TEST_F(FootholdTest, ClosingTheGameKeepsThePlaceWhereHeStoodLast) {
  tile('~', "ギミックマップ", "IceTileScript");
  enter({"#############", "#@....~~~~~~#", "#############"});
  walk(direction::right, 20);
  const Vec2 stood = position();
  // Makes sure that he has moved on from 1.5, or a return to the start would pass as well.
  EXPECT_GT(stood.x, 3);
  EXPECT_NEAR(afterClosing().x, stood.x, 0.2f);

  driver.keyDown("right");
  // Stops at the first frame of sliding, so that the game is closed while he is on the ice. The
  // ice begins at column 6, hence the expected 6: the last firm ground is just before it.
  for (int left = 60; left > 0 && !player().slip; left--) driver.frames(1);
  ASSERT_TRUE(player().slip);
  driver.keyUp("right");
  EXPECT_NEAR(afterClosing().x, 6, 0.4f);

  // While the field opens he hasn't stood anywhere else.
  SceneChanger::loadScene(scene);
  driver.frames(1);
  EXPECT_NEAR(afterClosing().x, 6, 0.4f);
}

TEST_F(FootholdTest, HeIsNotShutInBehindWhatIsClosedAgain) {
  // The inner lambda holds its own copy of the flag, because enter() runs it after this call has
  // returned.
  const auto build = [this](const std::string& flag) {
    return [this, flag] {
      const auto button = place("Field/Switch", 's')->get<FieldTrapBasicSwitchScript>();
      button->OnObj = place("Field/Bars", 'b');
      button->flgName = flag;
    };
  };
  const Rows rows{"###########", "#@..s..b..#", "###########"};
  // The switch is in column 4 and the bars in column 7. One case expects him back by the switch,
  // near 4; with the flag "FootholdTest" he stays beyond the bars, near 9.7, where the wall at 10
  // had stopped him.
  for (const auto& [flag, expected] : {std::pair("", 4.f), std::pair("FootholdTest", 9.7f)}) {
    enter(rows, build(flag));
    walk(direction::right, 80);
    // Proves that the bars did open; otherwise the first case could pass without his ever getting
    // behind them.
    ASSERT_GT(position().x, 9);
    EXPECT_NEAR(afterClosing().x, expected, 0.6f) << flag;
  }

  // The next floor of a tower is in the same field.
  enter({"###########", "#@..s..b..#", "###########", "#....u....#", "###########"}, build(""));
  walk(direction::right, 80);
  // This warp loads no field, so a place remembered on the upper floor (y 3.5) could linger. He
  // must come back on the lower one, at y 1.5.
  SceneChanger::warpSameField(at('u').x, at('u').y, direction::down);
  driver.frames(60);
  EXPECT_NEAR(afterClosing().y, at('u').y, 0.6f);
}

TEST_F(FootholdTest, HeComesBackInFrontOfWhatTheNextVisitMakesAnew) {
  constexpr const char* boots = "Item00048";
  tile('W', "物マップ", "BreakableTileScript");
  // `build` sets up the obstacle while the field is entered; `pass` then does what lets him walk
  // into it unhurt.
  const struct {
    const char* what;
    char letter;
    std::function<void()> build, pass;
  } cases[] = {
      {"a wall that he has removed", 'W', [] {}, [] {}},
      {"a switch", 's', [this] { place("Field/Switch", 's')->get<FieldTrapBasicSwitchScript>()->flgName = "Foothold"; },
       [] {}},
      {"a floor that only boots make harmless", 'f',
       [this] {
         const auto floor = GameObject::make("Floor");
         floor->setPosition(at('f'));
         floor->add<BoxCollider>()->trigger = true;
         floor->add<FieldDamageScript>()->team = FieldDamageScript::TEAM_ELECTRIC;
       },
       [] { FieldMenuItems::selectItemRed = ItemBase::create(boots, 1); }},
      {"a foe that he has beaten", 'e', [this] { place("Field/Enemy/裏オワタ", 'e', "NPCBox"); },
       [] { World::any<FieldEnemyScript>()->object().destroy(); }},
  };
  for (const auto& c : cases) {
    // The letter lands in column 11, so middle is 11.5. Coming back must put him below 11, clear
    // of the obstacle, yet above 2, which rules out the entrance at 1.5.
    enter({"##################", std::string("#@.........") + c.letter + ".....#", "##################"}, c.build);
    const float middle = at(c.letter).x;
    c.pass();
    while (position().x < middle - 0.1f) walk(direction::right, 1);
    const Vec2 back = afterClosing();
    // The boots come off before the wait, so that the 150 frames show that his place is harmless
    // without them.
    FieldMenuItems::selectItemRed.reset();
    EXPECT_LT(back.x, middle - 0.5f) << c.what;
    EXPECT_GT(back.x, 2) << c.what;
    driver.frames(150);
    EXPECT_NEAR(position().x, back.x, 0.1f) << c.what;
    EXPECT_EQ(player().fhs->hp, player().fhs->maxHp) << c.what;
  }
}

TEST_F(FootholdTest, ASaveWithABadPlaceBeginsAtTheEntrance) {
  // A hall that is walked along z, with a foe at its far end.
  const std::string hall = "Field00049d_u";
  enterField(driver, hall, {});
  const Vec3 entrance = player().object().worldPosition();
  // x and y are those of the entrance in both cases, so z alone decides: 20 is kept, while 33 is
  // given up for the entrance.
  for (const auto& [saved, expected] : {std::pair(20.f, 20.f), std::pair(33.f, entrance.z)}) {
    CommonStatus::setFieldAndMapPotision(hall, entrance.x, entrance.y, saved);
    reload();
    driver.frames(30);
    EXPECT_NEAR(player().object().worldPosition().z, expected, 0.1f);
    EXPECT_FALSE(CommonStatus::battleFlg);
  }
}

TEST_F(FootholdTest, FromTheSideHeComesBackToTheGroundThatHeLeft) {
  const SuppliedMap map(
      "Field90031", "legend side\norigin 0 0\ngrid\n" + [] {
        std::string rows;
        for (int i = 0; i < 12; i++) rows += "............\n";
        return rows + ".@..........\n####........\n####........\n############\n";
      }());
  enterField(driver, "Field90031", {1.5f, 3.5f});
  driver.frames(30);
  const Vec2 stood = position();
  driver.keyDown("right");
  // Lets go once he has dropped 0.3, so the save happens in mid-air. He is expected back at the
  // height of the ledge, near its rim at 4.
  for (int left = 90; left > 0 && position().y > stood.y - 0.3f; left--) driver.frames(1);
  driver.keyUp("right");
  ASSERT_GT(position().x, 4);
  const Vec2 back = afterClosing();
  EXPECT_NEAR(back.y, stood.y, 0.1f);
  EXPECT_NEAR(back.x, 4, 0.4f);

  // Nor does he begin where he was slipping off the rim.
  player().object().setWorldPosition(Vec2{4.22f, stood.y});
  driver.frames(3);
  afterClosing();
  driver.frames(60);
  EXPECT_NEAR(position().y, stood.y, 0.1f);

  // A rest stand saves the place also of whoever jumps at it.
  CommonStatus::setFieldAndMapPotision("Field90031", 3, stood.y + 1, 0);
  reload();
  // Height is left unchecked, as the saved place is one cell up in the air; what matters is that x
  // 3 is kept.
  EXPECT_NEAR(position().x, 3, 0.1f);
}

TEST_F(FootholdTest, BesideAConveyorHisPlaceIsClearOfWhatItCarries) {
  tile('>', "ギミックマップ", "CharaMoveTileScript");
  enter({"#####", "#>>>#", "#...#", "#.@.#", "#####"});
  // The belt's lower edge is at y 3 and he is put at 2.9, almost touching it. The result must be
  // below 2.7, so he is moved away from the belt.
  player().object().setWorldPosition(at('@') + Vec2{0, 1.4f});
  driver.frames(20);
  EXPECT_LT(afterClosing().y, at('@').y + 1.2f);
}

}  // namespace
