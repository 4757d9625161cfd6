/*
 * Checks how battles begin on a field, from grass tiles, areas, visible symbols and a tower's
 * drawn list, and how the field returns afterwards. Most tests lay out one lane, walk a counted
 * number of frames at 0.12 tiles each, and look at CommonStatus::battleFlg. Rolls begin only after
 * sixty walked ticks, so the lengths of the walks are chosen to fall just short of that or beyond
 * it. Where the battle itself matters, runAway plays it through to the field again.
 */
#include "FieldTest.h"
#include "battle/BattleStage.h"
#include "battle/BattleStart.h"
#include "catalogue/encounters/Encounters.h"
#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "core/status/Weather.h"
#include "drive/LoggedErrors.h"
#include "field/FieldCameraArea.h"
#include "field/FieldEncountScript.h"
#include "field/FieldMainScript.h"
#include "field/FieldPlayerFootAtariScript.h"
#include "field/Foothold.h"
#include "menu/AudioScript.h"
#include "model/CharaBox.h"
#include "model/ItemBase.h"

namespace {

using namespace direction;

class Encounters : public FieldTest {
protected:
  /// A long lane of grass; the player is in it after five frames.
  void enterGrass(int par, int parMax, std::function<void()> objects = {}) {
    tile(',', "エンカウントマップ", "FieldEncountTileScript",
         {{"encountClassName", "FieldEncount00001"}, {"encountPar", par}, {"encountParMax", parMax}});
    enter({"@" + std::string(40, ',')}, std::move(objects));
  }
  void enterWithSymbol(const std::string& table) {
    enter({"@.s."}, [this, table] {
      // Runs again at each load, so `symbol` refers to the newly placed one after a reload.
      symbol = place("Field/EncountSymbol", 's');
      symbol->getBelow<FieldEncountScript>()->encountClassName = table;
    });
  }
  // The curtain covers both the way in and the way out, and a button can be pressed only when it
  // has gone. Ends with the field in view again.
  void runAway() {
    driver.untilObject("BattleBox", 30);
    driver.untilGone("Curtain", 30);
    driver.frames(12);
    driver.press("GiveupButton");
    driver.press("GiveupYesButton");
    driver.untilGone("BattleBox", 600);
    driver.untilGone("Curtain", 30);
  }
  static FieldPlayerFootAtariScript& foot() { return *player().fpfas; }
  Ref<GameObject> symbol;
};

TEST_F(Encounters, GrassOpensABattleOnThePlacesGroundAndTheFieldComesBack) {
  // Music, scenery and weather are set to values that can be recognised, so the battle must have
  // taken them from this field.
  enterGrass(100, 100, [] {
    FieldMainScript::find()->bgmIndex = 2;
    FieldMainScript::find()->scenery = "cave";
    FieldMainScript::find()->weather = CommonStatus::WEATHER_SAND;
  });
  EXPECT_EQ(AudioScript::currentBGM(), "SabakuBGM");
  walk(right, 60);
  driver.frames(100);
  EXPECT_FALSE(CommonStatus::battleFlg) << "neither the first sixty ticks nor standing count";
  walk(right, 10);
  EXPECT_EQ(CommonStatus::battleMode, CommonStatus::BATTLE_MODE_YASEI);
  EXPECT_EQ(AudioScript::currentBGM(), "TaisenBGM");
  const Vec2 place = position();
  driver.untilObject("BattleBox", 30);
  driver.frames(2);
  EXPECT_EQ(World::any<BattleGround>()->sprite.name(), "Scenery/cave");
  EXPECT_EQ(CommonStatus::getWeather(), CommonStatus::WEATHER_SAND);
  runAway();
  EXPECT_EQ(AudioScript::currentBGM(), "SabakuBGM");
  EXPECT_EQ(position(), place);
  // Fifty frames move the player exactly 6 tiles, so he has control again. They also stay below
  // sixty ticks, which shows that the count starts anew after a battle although each roll here
  // would hit.
  walk(right, 50);
  EXPECT_NEAR(position().x - place.x, 6, 0.01f);
  EXPECT_FALSE(CommonStatus::battleFlg);
}

TEST_F(Encounters, NothingIsRolledBehindTheMenuWhileAKeyIsHeld) {
  enterGrass(100, 100);
  // The key stays down for the whole test. The menu must stop the walk in spite of it, and closing
  // the menu must let the same key carry on until the battle comes.
  driver.keyDown("right");
  driver.frames(30);
  driver.press("MemberButton");
  EXPECT_FALSE(player().walking);
  driver.frames(100);
  EXPECT_FALSE(CommonStatus::battleFlg);
  driver.press("TojiruButton");
  driver.untilObject("BattleBox", 120);
}

// The player enters the current at about x = 1.5 and the foe waits at 5.5. In 120 frames even one
// step of 0.04 per frame would add 4.8 tiles and take him beyond it. So the meeting must still lie
// ahead when the menu closes.
TEST_F(Encounters, ACurrentCarriesNobodyPastAFoeBehindTheMenu) {
  tile('>', "ギミックマップ", "CharaMoveTileScript", {{"moveDirect", right}, {"moveSpd", 0.04f}});
  enter({"@>>>>>>>>>>"}, [] {
    const auto foe = place("Field/EncountSymbol", Vec2{5.5f, 0.5f});
    foe->getBelow<FieldEncountScript>()->encountClassName = "FieldEncount00001";
  });
  walk(right, 8);
  driver.press("MemberButton");
  driver.frames(120);
  EXPECT_FALSE(CommonStatus::battleFlg);
  driver.press("TojiruButton");
  driver.untilObject("BattleBox", 60);
}

TEST_F(Encounters, TheMaskClosesWhatHoldsTheField) {
  // A rate of 0 keeps the grass out of it, so the battle started by hand is the only one. The open
  // menu holds the field at that moment, and the battle must release that hold, or the player
  // could not move afterwards.
  enterGrass(0, 100);
  driver.press("MemberButton");
  // As an opponent in the room does.
  battle::start({.mode = CommonStatus::BATTLE_MODE_YASEI, .enemies = {CharaBase::create("Chara00001")}});
  driver.untilObject("BattleBox", 60);
  EXPECT_FALSE(CommonStatus::fieldStop);
  runAway();
  EXPECT_FALSE(World::find("BoukenSubMenuPopup"));
  EXPECT_TRUE(player().checkControlable());
}

TEST_F(Encounters, RollFollowsItsRatesAndThePartysBonuses) {
  const struct {
    int par, parMax, abilityBonus, itemBonus;
    bool hits;
  } cases[] = {{0, 100, 0, 0, false}, {1, 2, 0, 0, true},    {1, 1, 0, 0, true},
               {5, 0, 0, 0, false},   {0, 100, 99, 0, true}, {1, 2, 0, 1 << 30, false}};
  for (const auto& one : cases) {
    enterGrass(one.par, one.parMax);
    CharaBase& member = *CommonStatus::charaBox->boukenMember->at(0);
    member.passiveSkill->encountPlusPar = one.abilityBonus;
    member.items = {ItemBase::create("Item01001", 1)};
    member.items[0]->encountPlusMax = one.itemBonus;
    // The bonuses are given to a member of the running game, so the field is entered once more to
    // walk with them from the start.
    reload();
    walk(right, 70);
    EXPECT_EQ(CommonStatus::battleFlg, one.hits) << one.par << " of " << one.parMax;
  }
}

TEST_F(Encounters, AreaCanForbidRunningAway) {
  // The area is 20 wide around x = 10 and so covers 0 to 20, including the start. The 65 frames
  // thus count as walked inside it from the first.
  enter({"@" + std::string(20, '.')}, [] {
    const auto area = place("Field/EncountArea", {10, 0.5f});
    area->get<BoxCollider>()->size = {20, 1};
    FieldEncountScript& script = *area->get<FieldEncountScript>();
    script.encountClassName = "FieldEncount00001";
    script.encountPar = script.encountParMax = 2;
    script.nigerarenai = true;
  });
  walk(right, 65);
  EXPECT_TRUE(CommonStatus::battleFlg);
  EXPECT_TRUE(CommonStatus::battleYaseiNigerarenai);
}

TEST_F(Encounters, AreaReplacesTheTilesThatItCovers) {
  enterGrass(100, 100, [] {
    const auto area = place("Field/EncountArea", {7, 0.5f});
    area->get<BoxCollider>()->size = {14, 1};
    area->get<FieldEncountScript>()->encountParMax = 100;
  });
  // The area reaches from 0 to 14. After 105 frames the player is at 13.1, long past sixty ticks,
  // yet the sure hit of the grass beneath hasn't counted. Another 15 frames take him to 14.9,
  // where the bare grass applies.
  walk(right, 105);
  EXPECT_FALSE(CommonStatus::battleFlg);
  walk(right, 15);
  EXPECT_TRUE(CommonStatus::battleFlg);
}

TEST_F(Encounters, SymbolStartsItsBattleAtATouchAndGoes) {
  enterWithSymbol("FieldEncount00001");
  walk(right, 14);
  runAway();
  EXPECT_FALSE(symbol);

  // It is back at the next visit. Whoever closes the game where it stood doesn't begin with its battle.
  walk(right, 5);
  // Stores the present place, on top of the symbol, so the reload starts there and not at the
  // entrance.
  Foothold::save();
  reload();
  driver.frames(30);
  EXPECT_TRUE(symbol);
  EXPECT_FALSE(CommonStatus::battleFlg);
}

TEST_F(Encounters, SymbolOfAnUnknownTableStays) {
  // Must exist before the field is entered, so that it is in force whenever the message is logged.
  const ExpectedError error("there is no encounter table");
  enterWithSymbol("FieldEncount99999");
  walk(right, 14);
  driver.frames(40);
  EXPECT_FALSE(CommonStatus::battleFlg);
  EXPECT_TRUE(symbol);
}

TEST_F(Encounters, TowerFloorServesItsPreDrawnFoesUntilItIsEmpty) {
  define("CrisTest", {"..."});
  enterField(driver, "CrisTest", {1.5f, 0.5f});
  const auto table = FieldEncountBase::create("FieldEncount00146");
  CommonStatus::_CristalStatus.Floor = 1;
  // The indices point into the encounter table and are served in this order. The repeated 3 shows
  // that one foe may come twice in a row.
  CommonStatus::_CristalStatus.EncountIndeies = {5, 0, 3, 3, 1, 2};
  for (const int index : CommonStatus::_CristalStatus.EncountIndeies) {
    // Only the first name counts.
    foot().encountExec(foot().FieldEncount ? "FieldEncount00001" : "FieldEncount00146", false);
    EXPECT_EQ(CommonStatus::charaBox->boukenEnemys->at(0)->className,
              table->encountCharas.at(size_t(index)).charaClassName);
    EXPECT_EQ(CommonStatus::battleMode, CommonStatus::BATTLE_MODE_CRISTAL);
    // No battle is played here. Clearing both flags by hand lets the next call start one.
    CommonStatus::battleFlg = FieldPlayerFootAtariScript::encountAnimeFlg = false;
  }
  foot().encountExec("FieldEncount00146", false);
  EXPECT_FALSE(CommonStatus::battleFlg);
  driver.untilText("フロアの敵はもういないようだ", 10);
  // The status is global and the fixture's destructor doesn't reset it, so later tests would find
  // themselves on a tower floor.
  CommonStatus::_CristalStatus = {};
}

}  // namespace
