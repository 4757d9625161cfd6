/*
 * Plays battles by pressing their buttons and checks damage, timing, switching, endings, saving
 * and popups. A JSON description of both parties opens a battle, fight() chooses a move, and the
 * tests then wait for an object, a text or a scene with a limit of frames. FieldBattle starts its
 * battle on top of a loaded field and checks that the same field comes back. Much of the state is
 * static, in CommonStatus and modelHooks, so it has to be put back between tests.
 */
#include <gtest/gtest.h>

#include "battle/BattleEnemyScript.h"
#include "battle/BattleHooks.h"
#include "battle/BattleMikataScript.h"
#include "battle/BattlePopups.h"
#include "battle/BattleStart.h"
#include "core/CommonFunc.h"
#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "core/status/Possessions.h"
#include "drive/BattleFile.h"
#include "drive/Duel.h"
#include "drive/GameDriver.h"
#include "drive/LoggedErrors.h"
#include "engine/Replacements.h"
#include "engine/device/DataFolder.h"
#include "model/BattlePopup.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "model/ModelHooks.h"
#include "online/ZukanFunc.h"
#include "save/SaveManager.h"

using nlohmann::json;

namespace {

/// A battle in the whole game. All moves hit with full force and nothing is critical, unless a test says otherwise.
class Battle : public testing::Test {
protected:
  Battle() : driver_({.firstScene = emptyExits()}) {
    CommonStatus::eventEndAct = nullptr;
    togijoWin = false;
  }
  // The hook and the flags are global; a roll that throws would otherwise go on throwing in the
  // next test.
  ~Battle() override {
    modelHooks.roll = nullptr;
    CommonStatus::battleFlg = CommonStatus::battleYaseiNigerarenai = CommonStatus::onlineFlg = false;
    CommonStatus::battleMode = CommonStatus::BATTLE_MODE_TAISEN;
  }

  static json parties(std::vector<json> me, std::vector<json> target, json more = json::object()) {
    json all = {{"seed", 1},
                {"rolls", {{"skillRandomPar", 1}, {"skillDamageRandomPar", 100}, {"skillKusyoRandomPar", 100}}},
                {"me", std::move(me)},
                {"target", std::move(target)}};
    // Replaces whole keys at the top level. A test that passes "rolls" therefore has to give all
    // the rolls it wants fixed, not just the one that differs.
    all.update(more);
    return all;
  }
  void open(const json& description) {
    openBattle(driver_, description);
    driver_.frames(12);
  }
  void fight(const std::string& move = "Waza0") {
    driver_.press("TatakauButton");
    driver_.press(move);
  }
  /// Until the command menu is back.
  void endTurn() { driver_.untilObject("TatakauButton", 2000); }

  /// Empty stand-ins for the scenes that battles lead to; the first one's name.
  static std::string emptyExits() {
    for (const char* name : {"Rest", "TogijoResult", "TogijoTesting", "Bouken"})
      replaceScene(name, [] { GameObject::make("Canvas"); });
    return "Rest";
  }
  // Looked up anew at each call, so don't keep the reference beyond the end of a battle.
  static BattleMikataScript& mikata() { return *World::any<BattleMikataScript>(); }
  static BattleEnemyScript& enemy() { return *World::any<BattleEnemyScript>(); }

  GameDriver driver_;
};

// Slow and harmless, so that the player's side acts first.
const json tabby = {{"chara", "Chara00001"}, {"lv", 30}}, giko = {{"chara", "Chara00007"}, {"lv", 10}};

TEST_F(Battle, ShowsTheNumbersOfADuel) {
  for (const char* weather :
       {R"({"kind": 0, "turns": 0})", R"({"kind": 1, "turns": 9})", R"({"kind": 9, "turns": 9})"}) {
    const json description = parties({tabby}, {giko}, {{"weather", json::parse(weather)}});
    open(description);
    // The second move, counted from zero as in the button name Waza1, so that the duel below uses
    // the same one.
    const std::string move(mikata().chara->getBattleSkills().at(1)->className);
    fight("Waza1");
    driver_.untilObject("DamageText", 100);
    // Works out the same turn from the same description, seed and rolls included, so the shown
    // damage and the remaining hp must agree exactly.
    Duel duel(description);
    const auto told = duel.act({{"side", "me"}, {"skill", move}});
    EXPECT_EQ(told["damage"].dump(), driver_.text("DamageText")) << weather;
    EXPECT_EQ(told["target"]["hp"], enemy().chara->hp) << weather;
  }
}

TEST_F(Battle, RunsStepsInTheFramesOfTheirLimits) {
  open(parties({tabby}, {giko}));
  driver_.press("TatakauButton");
  driver_.press("Waza0");  // the second frame of the press is the first of the turn
  // Gives 1000 if the condition never holds, which then fails the comparison with the expected
  // count.
  const auto framesUntil = [&](const std::function<bool()>& holds) {
    int frames = 0;
    while (!holds() && frames < 1000) driver_.frames(1), frames++;
    return frames;
  };
  const int64_t full = enemy().chara->hp;
  // Half of 40 and of 32, one frame more for the first; the second begins in the frame in which that ends.
  EXPECT_EQ(20 + 16, framesUntil([&] { return enemy().chara->hp < full; }));
  // The hp falls first and the bar follows, so its value is taken while it still shows the old hp.
  const float before = enemy().hpSlider->value();
  EXPECT_EQ(5, framesUntil([&] { return enemy().hpSlider->value() < before; }));
}

TEST_F(Battle, OnlyFourMovesAndOnlyThoseWithUses) {
  open(parties({{{"chara", "Chara00005"}, {"lv", 90}}}, {giko}));
  const auto moves = mikata().chara->getBattleSkills();
  // The list points to the creature's own moves, so this changes what the battle sees.
  moves.at(0)->pp = 0;
  fight();
  driver_.untilObject("PPBusoku", 2);
  EXPECT_TRUE(World::find("WazaMenu"));
  driver_.press("WazaBackButton");
  // Only the first four are emptied. Should the creature know a fifth, its uses must not keep the
  // fallback move from being chosen, which happens here without opening a move by hand.
  for (size_t i = 0; i < std::min<size_t>(moves.size(), 4); i++) moves[i]->pp = 0;
  driver_.press("TatakauButton");
  driver_.untilText("わるあがき", 30);
}

TEST_F(Battle, ADoubleClickOnFightChoosesNoMoveButQuickClicksDo) {
  open(parties({tabby}, {giko}));
  const Vec2 left{-250, World::find("TatakauButton")->worldPosition().y};
  for (int click = 0; click < 2; click++) driver_.touch(left);
  driver_.frames(10);
  EXPECT_TRUE(World::find("WazaMenu"));
  driver_.press("WazaBackButton");
  driver_.touch(left);
  // Mirrors the point from (-250, y) to (250, y). This touch comes as quickly as the second one
  // above, but in another place, so it does choose a move.
  driver_.touch(left * Vec2{-1, 1});
  driver_.frames(10);
  EXPECT_FALSE(World::find("WazaMenu"));
}

TEST_F(Battle, SwitchingCostsTheTurnAndReplacingDoesNot) {
  open(parties({tabby, {{"chara", "Chara00010"}, {"lv", 9}, {"hp", 1}}, {{"chara", "Chara00005"}, {"lv", 20}}},
               {{{"chara", "Chara00007"}, {"lv", 30}}}));
  driver_.press("IrekaeButton");
  // These buttons count from one: this is the second creature, whose single hp makes it fall to
  // the enemy's move in the same turn.
  driver_.press("IrekaeCharaButton", 2);
  EXPECT_FALSE(World::find("Menu"));
  driver_.untilText("ズコーは　たおれた！", 300);
  driver_.untilObject("IrekaeCharaButton", 300);
  // A fallen creature has to be replaced, so there is no way back from this choice.
  EXPECT_FALSE(World::find("IrekaeBackButton"));
  driver_.press("IrekaeCharaButton", 3);
  driver_.frames(60);
  EXPECT_TRUE(World::find("Menu"));
  // Full hp after 60 frames shows that the enemy got no move for the replacement.
  EXPECT_EQ(mikata().chara->maxHp, mikata().chara->hp);
}

TEST_F(Battle, OneOfTwoAlikeCanReplaceTheOther) {
  open(parties({tabby, tabby}, {giko}));
  driver_.press("IrekaeButton");
  driver_.press("IrekaeCharaButton", 2);
  driver_.frames(10);
  // Compares the creatures themselves, since their class and level are the same.
  EXPECT_EQ(mikata().chara, CommonStatus::charaBox->battleMember->at(1));
}

TEST_F(Battle, AMoveThatSwitchesShowsTheNextCreatureWithItsName) {
  json runner = tabby;
  runner["repSkills"] = json::array({"Skill00895"});
  open(parties({runner, {{"chara", "Chara00005"}, {"lv", 30}}}, {{{"chara", "Chara00007"}, {"lv", 40}}}));
  fight();
  driver_.untilText("テレホマン", 600);
  // Made only for its sprite. By now mikata() has the creature that came in, so a picture left
  // over from the runner would differ.
  const auto expected = Templates::create(mikata().chara->getImagePath(), World::find("Boad"));
  EXPECT_EQ(expected->get<Image>()->sprite.name(), World::find("CharaImage")->get<Image>()->sprite.name());
}

// One way for a battle to end. "wins" is what togijoWin has to be afterwards, which is true for a
// won arena battle but not for a won test; "trapped" forbids escape from a wild battle, yet giving
// up must still end it.
struct Ending {
  const char* name;
  int mode;
  const char* how;  // "win", "lose", "give up", "error" or "beaten" before it begins
  const char* scene;
  bool wins = false, trapped = false;
};

TEST_F(Battle, EndsInTheSceneOfItsMode) {
  // The thrown error gets logged, and this marks it as expected.
  const ExpectedError expected("a damaged packet");
  using enum CommonStatus::BattleMode;
  const Ending endings[] = {{"arena won", BATTLE_MODE_TAISEN, "win", "TogijoResult", true},
                            {"arena lost", BATTLE_MODE_TAISEN, "lose", "TogijoResult"},
                            {"arena given up", BATTLE_MODE_TAISEN, "give up", "TogijoResult"},
                            {"arena broken", BATTLE_MODE_TAISEN, "error", "TogijoResult"},
                            {"arena entered beaten", BATTLE_MODE_TAISEN, "beaten", "TogijoResult"},
                            {"test won", BATTLE_MODE_TESTING, "win", "TogijoTesting"},
                            {"test stopped", BATTLE_MODE_TESTING, "give up", "TogijoTesting"},
                            {"wild lost", BATTLE_MODE_YASEI, "lose", "Bouken"},
                            {"no way out", BATTLE_MODE_YASEI, "give up", "Bouken", false, true},
                            {"event lost", BATTLE_MODE_FIELD_EVENT, "lose", "Bouken"},
                            {"tower lost", BATTLE_MODE_CRISTAL, "lose", "Field00048"}};
  for (const Ending& ending : endings) {
    SCOPED_TRACE(ending.name);
    const std::string how = ending.how;
    CommonStatus::battleYaseiNigerarenai = ending.trapped;
    // None of these endings is a victory in an event, so the event must not go on in any of them.
    CommonStatus::eventEndAct = [] { ADD_FAILURE() << "the event goes on"; };
    togijoWin = false;
    json me = tabby, target = giko;
    // One hp lets the first hit decide. To lose, the player gets the single hp and the enemy level
    // 90, so that it outlives the first hit and strikes back.
    if (how == "win") target["hp"] = 1;
    if (how == "lose") me["hp"] = 1, target["lv"] = 90;
    if (how == "beaten") me["hp"] = 0;
    open(parties({me}, {target}, {{"mode", ending.mode}}));
    if (how == "give up") {
      driver_.press("GiveupButton");
      // "beaten" presses nothing at all: with no hp left at the start, the battle has to end by
      // itself.
      driver_.press("GiveupYesButton");
    } else if (how != "beaten") {
      if (how == "error")
        modelHooks.roll = [](Roll, bool) -> std::optional<int> { throw std::out_of_range("a damaged packet"); };
      fight();
    }
    driver_.untilScene(ending.scene, 1200);
    EXPECT_EQ(ending.wins, togijoWin);
    EXPECT_FALSE(CommonStatus::battleFlg);
    if (how == "error") {
      EXPECT_EQ("a damaged packet", CommonStatus::getLastBattleErrorLog());
    }
    CommonStatus::eventEndAct = nullptr;
  }
}

// Registers the scene while the program starts, so that tests can load it by name.
const DefineScene emptyField("EmptyField", [] { Templates::create("FieldBase"); });

/// A battle over a field.
class FieldBattle : public Battle {
protected:
  // Opens a battle first only to fill the parties, then leaves it for the field and starts the
  // real one with the enemies left in charaBox. The canvas and the camera are remembered before
  // that start, because the battle hides them and expectBack() wants the very same objects again.
  void enter(CommonStatus::BattleMode mode, json me, json target, json more = json::object()) {
    openBattle(driver_, parties({std::move(me)}, {std::move(target)}, std::move(more)));
    // Has to be off before the field loads, since no battle is running there yet.
    CommonStatus::battleFlg = false;
    Scenes::load("EmptyField");
    driver_.frames(24);
    canvas_ = World::find("Canvas"), camera_ = World::find("MapCamera");
    battle::start({.mode = mode, .enemies = *CommonStatus::charaBox->battleEnemys});
    driver_.untilObject("BattleBox", 40);
    driver_.untilGone("Curtain", 30);
    driver_.frames(12);
    EXPECT_FALSE(canvas_->isActive());
    EXPECT_FALSE(camera_->isActive());
  }
  // Compares by identity: a field that was built anew would have objects of the same names and
  // still fail.
  void expectBack() {
    driver_.untilGone("BattleBox", 2000);
    EXPECT_TRUE(World::find("Canvas") == canvas_);
    EXPECT_TRUE(World::find("Boad"));
    EXPECT_TRUE(World::find("MapCamera") == camera_);
    EXPECT_FALSE(World::find("EncountMask"));
    EXPECT_FALSE(CommonStatus::battleFlg);
  }
  Ref<GameObject> canvas_, camera_;
};

TEST_F(FieldBattle, ReturnsToTheWorldAsItWas) {
  for (const auto& [mode, question] : {std::pair(CommonStatus::BATTLE_MODE_YASEI, "戦闘から逃げますか？"),
                                       std::pair(CommonStatus::BATTLE_MODE_ONLINE_TAISEN, "対戦をやめますか？")}) {
    enter(mode, tabby, giko);
    driver_.press("GiveupButton");
    driver_.untilText(question, 2);
    driver_.press("GiveupYesButton");
    expectBack();
  }
}

TEST_F(FieldBattle, GoesOnWithTheEventOnceAfterAVictory) {
  int calls = 0;
  json strong = tabby;
  strong["lv"] = 99;
  enter(CommonStatus::BATTLE_MODE_FIELD_EVENT, strong, giko);
  CommonStatus::eventEndAct = [&] { calls++; };
  fight();
  expectBack();
  // Leaves time for a second call, which would make the count 2.
  driver_.frames(5);
  EXPECT_EQ(1, calls);
  // The callback refers to the local counter, so it must not outlive this function.
  CommonStatus::eventEndAct = nullptr;
}

TEST_F(FieldBattle, AnErrorLeadsBackToTheFieldWithoutTheEvent) {
  const ExpectedError expected("a damaged packet");
  enter(CommonStatus::BATTLE_MODE_FIELD_EVENT, tabby, giko);
  CommonStatus::eventEndAct = [] { ADD_FAILURE() << "the event goes on"; };
  modelHooks.roll = [](Roll, bool) -> std::optional<int> { throw std::out_of_range("a damaged packet"); };
  fight();
  expectBack();
  driver_.frames(5);
  EXPECT_EQ(Scenes::active(), "EmptyField");
  // The test doesn't clear the callback itself; the failed battle has to have dropped it.
  EXPECT_FALSE(CommonStatus::eventEndAct);
}

TEST_F(FieldBattle, SavesEachGainBeforeShowingIt) {
  enter(CommonStatus::BATTLE_MODE_YASEI, tabby, giko, {{"bag", {{"Item00050", 1}}}});
  const auto winner = mikata().chara, loser = enemy().chara;
  winner->isMine = true;
  // One point short of the next level, so that any gain raises it from 30 to 31.
  winner->exp = winner->nextExp - 1;
  loser->hp = 1;
  // A certain drop, from a list that holds just this one item.
  loser->dropItemPar = 100;
  loser->itemDrop = {};
  loser->itemDrop.addItem(*ItemBase::create("Item00062", 1), 1);
  // After each wait only the files are left, as after a kill.
  fight();
  driver_.untilText("経験値", 600);
  // Drops what is held in memory, so that the next load shows what really reached the files.
  SaveManager::forgetStores();
  const auto saved = CharaBase::create(winner->className);
  saved->isMine = true;
  SaveManager::secureLoadForCharaData(*saved);
  EXPECT_EQ(31, saved->lv);
  // The file already has level 31 while the creature on the screen still has 30, which proves that
  // saving comes first.
  EXPECT_EQ(30, winner->lv);

  driver_.untilText("ドロップした", 600);
  EXPECT_EQ(31, winner->lv);
  SaveManager::forgetStores();
  CommonStatus::itemBox->loadItems();
  EXPECT_TRUE(CommonStatus::itemBox->ExistsItem("Item00062"));

  expectBack();
  SaveManager::forgetStores();
  EXPECT_TRUE(ZukanFunc::exists(*loser, ZukanFunc::KEY_COLLECTED_CHARAS));
}

TEST_F(FieldBattle, PlaysToItsEndWhenNothingCanBeSaved) {
  const ExpectedError expected("SDCard");
  enter(CommonStatus::BATTLE_MODE_YASEI, tabby, giko);
  const auto winner = mikata().chara;
  winner->isMine = true;
  winner->save();  // only a store that is already open notices that its folder moves
  enemy().chara->hp = 1;
  enemy().chara->dropItemPar = 0;
  fight();
  const auto folder = DataFolder::path();
  // From here on the battle saves into a folder that was never set up. The old folder is put back
  // before the checks below.
  DataFolder::use(folder / "moved");
  EXPECT_NO_THROW(expectBack());
  DataFolder::use(folder);
  // The gain still counts in memory, though it couldn't be written.
  EXPECT_EQ(200, winner->exp);
  // Makes sure that saving really failed; otherwise the test would prove nothing.
  EXPECT_GT(expected.count(), 0);
}

TEST_F(Battle, HasAParentForTheTransferOverlay) {
  open(parties({tabby}, {giko}));
  CommonFunc::tusintyuCreate();
  EXPECT_TRUE(World::find("Tusintyu"));
}

TEST_F(Battle, PopupsDontOverlapAndExpire) {
  open(parties({tabby}, {giko}));
  CharaBase& chara = *enemy().chara;
  // The two kinds alternate and share the space. Each text is a number of its own, from 0 to 13,
  // so the set below can count which popups were seen.
  for (int i = 0; i < 14; i++)
    createBattlePopup(chara, i % 2 ? Name("Battle/Fluct") : Name("Battle/PassiveMessage"), std::to_string(i), {});
  std::set<std::string> seen;
  for (int frame = 0; frame < 240; frame++) {
    driver_.frames(1);
    // Takes only popups near full size; those that are still growing or shrinking may overlap.
    std::vector<Ref<BattlePopupScript>> shown;
    for (const auto& popup : World::all<BattlePopupScript>())
      if (popup->object().scale().x > 0.9f) shown.push_back(popup);
    for (size_t i = 0; i < shown.size(); i++) {
      seen.insert(shown[i]->object().getBelow<Text>()->text);
      // Compares each pair once. Two popups in the same frame need more than 40 units between
      // their heights.
      for (size_t j = 0; j < i; j++)
        EXPECT_GT(std::abs(shown[i]->object().position().y - shown[j]->object().position().y), 40) << frame;
    }
  }
  EXPECT_EQ(14u, seen.size());
  EXPECT_TRUE(World::all<BattlePopupScript>().empty());
}

}  // namespace
