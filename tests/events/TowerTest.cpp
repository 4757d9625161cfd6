/*
 * Plays runs through a tower: talking to the reception, winning or losing battles on its floors,
 * reporting points to a service, and spending them on prizes. The fixture replaces the lobby and
 * two floors with small scenes, and its helpers jump between them, decide battles and tap through
 * talk. Points not yet reported sit in GiveBp; moving to another floor or losing reports them,
 * after which they count in Bp. `tower` refers to the global status, so the tests read and change
 * the very state that the scripts use.
 */
#include "core/SceneChanger.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/device/Settings.h"
#include "events/EventTest.h"
#include "events/tower/CrisFloorMainScript.h"
#include "field/FieldEncountScript.h"
#include "field/FieldPlayerFootAtariScript.h"
#include "menu/ScreenKit.h"

namespace {

/// A lobby with one event, and two floors.
class Tower : public EventTest {
protected:
  // The floors are wired by hand, since their scripts reach the encounter and the warp's two
  // objects through fields. "Open" and "Shut" both exist from the start, so the tests rely on
  // World::find passing over whichever is switched off.
  Tower() {
    defineLobby("FieldEvent00371");
    for (const int floor : {1, 2})
      define(fmt::format("Cris{:05}", floor), room, [floor] {
        const auto script = GameObject::make("Floor")->add<CrisFloorMainScript>();
        script->floorNum = floor;
        script->fieldEncount = GameObject::make("Foes")->add<FieldEncountScript>();
        script->fieldEncount->encountClassName = "FieldEncount00146";
        const auto warp = GameObject::make("Warp")->add<CrisNextWarpScript>();
        warp->onObject = GameObject::make("Open");
        warp->offObject = GameObject::make("Shut");
      });
    enterWith("FieldEventDummy");
    enterLobby();
  }

  void defineLobby(const std::string& event) {
    define("Field00048", room, [this, event] {
      place("Field/Npc", 'a', "NPCBox")->get<FieldNpcScript>()->eventClassName = event;
      GameObject::make("Lobby")->add(*Components::find("CrisLobyMainScript"));
    });
  }
  // `at` reads the rows of the field loaded last and throws without them, so some field must have
  // been entered before the first call.
  void enterLobby() { enterField(driver, "Field00048", at('@')); }
  // Jumps straight to the floor without using its warp, so the number of wins doesn't matter. The
  // fixed 60 frames also leave time for the report that the floor sends on entry.
  void climbTo(int floor) {
    SceneChanger::goScene(fmt::format("Cris{:05}", floor));
    driver.frames(60);
  }
  void meetFoe(bool isWon) {
    player().fpfas->encountExec("FieldEncount00146", false);
    decideBattle(isWon);
    driver.frames(30);
  }
  // Gives up silently after 60 taps; the press or expectation that follows has to notice that the
  // object never came.
  void tapUntil(const std::string& object) {
    for (int taps = 0; taps < 60 && !World::find(object); taps++) driver.touch({0, -700});
  }
  /// As if the game had been started anew.
  void quitAndReturn() {
    // Wiping the status in memory means that whatever a resumed run shows must have been restored
    // from elsewhere.
    tower = {};
    SceneChanger::goScene("Field00048");
    driver.untilObject("YesNoPopupYesButton", 60);
  }

  CristalStatus& tower = CommonStatus::_CristalStatus;
};

TEST_F(Tower, TheReceptionAsksAgainAfterTheRulesAndHealsOnEntry) {
  CharaBase& first = *CommonStatus::charaBox->boukenMember->at(0);
  // One hit point makes healing visible: hearing the rules must leave it at 1, and only the choice
  // to enter fills it up.
  first.hp = 1;
  bump();
  tapUntil("SelectEventButton2");
  EXPECT_FALSE(World::find("SelectEventButton4"));
  driver.press("SelectEventButton2");
  tapUntil("SelectEventButton2");
  EXPECT_EQ(driver.text("SelectEventButton2"), "もう一回説明して…");
  EXPECT_EQ(first.hp, 1);
  driver.press("SelectEventButton1");
  EXPECT_EQ(first.hp, first.maxHp);
  tapUntil("CrisBoad");
  EXPECT_EQ(Scenes::active(), "Cris00001");
}

// The banked 25 is three wins on floor 1 at 5 points each plus one on floor 2 worth 10. The warp
// opens only with the third win, which is why the loop checks that it is still closed before each
// battle.
TEST_F(Tower, PointsAreBankedOnTheNextFloorAndWhenTheRunEnds) {
  climbTo(1);
  for (int wins = 0; wins < 3; wins++) {
    EXPECT_FALSE(World::find("Open"));
    meetFoe(true);
  }
  EXPECT_TRUE(World::find("Open"));
  climbTo(2);
  EXPECT_EQ(tower.GiveBp, 0);
  meetFoe(true);
  EXPECT_EQ(driver.text("WinCountText"), "2階の討伐数：1\n累計討伐数：4");
  meetFoe(false);
  driver.untilText("25BP", 60);
  driver.frames(10);
  EXPECT_EQ(Scenes::active(), "Field00048");
  EXPECT_EQ(std::tuple(tower.Bp, tower.MaxFoor, tower.MaxWinCnt, tower.Floor), std::tuple(25, 2, 4, 0));
  EXPECT_FALSE(CommonStatus::_RestoreCristalStatus);
}

TEST_F(Tower, ARetriedReportBanksThePointsWonSinceItFailed) {
  climbTo(1);
  meetFoe(true);
  const std::string address = Settings::text("service.address");
  // Points the service at a local port where no server is expected, so that the report fails; the
  // old address is put back before the retry.
  Settings::set("service.address", "http://127.0.0.1:1");
  climbTo(2);
  driver.untilText("更新に失敗しました", 30);
  Settings::set("service.address", address);
  // This win comes while the failure message is still open. Closing the message sends the report
  // again, and it must carry the current sum, 5 + 10 = 15, rather than the 5 of the first attempt.
  meetFoe(true);
  driver.press("TojiruPopupButton");
  driver.untilText("15BP獲得！", 30);
  // Reading the data back from the service shows that the points were banked there and not merely
  // displayed.
  CrisFloorMainScript::LoadCrisMyData([] {});
  driver.frames(10);
  EXPECT_EQ(std::tuple(tower.Bp, tower.GiveBp, tower.Floor), std::tuple(15, 0, 2));
}

TEST_F(Tower, ARefusedReportEndsTheRun) {
  climbTo(1);
  // A negative amount makes the service turn the report down. Unlike a failed connection, closing
  // this message leads out of the tower instead of trying again.
  tower.GiveBp = -1;
  climbTo(2);
  driver.untilText("断られて", 30);
  driver.press("TojiruPopupButton");
  driver.untilScene("Field00003", 60);
  EXPECT_TRUE(screens::checkChangeable(*CommonStatus::charaBox->charas.front()));
}

// The wound of 7 is there when floor 2 is entered, and then healed in memory, so finding 7 again
// proves that it came from the stored run. Removing a member must block the return; putting the
// same one back must allow it, with the same foes drawn.
TEST_F(Tower, AnInterruptedRunResumesWithItsFoesAndWoundsOnlyForTheSameParty) {
  CharaList& party = *CommonStatus::charaBox->boukenMember;
  climbTo(1);
  meetFoe(true);
  party[0]->hp = 7;
  climbTo(2);
  const auto foes = tower.EncountIndeies;
  party[0]->hp = party[0]->maxHp;

  const auto last = party.back();
  party.pop_back();
  quitAndReturn();
  driver.press("YesNoPopupYesButton");
  driver.untilText("メンバーの内容が異なるため", 10);
  driver.press("YesNoPopupNoButton");
  driver.untilScene("Bouken", 10);

  party.push_back(last);
  quitAndReturn();
  driver.press("YesNoPopupYesButton");
  driver.untilScene("Cris00002", 120);
  driver.frames(30);
  EXPECT_EQ(tower.EncountIndeies, foes);
  EXPECT_EQ(std::tuple(party[0]->hp, tower.Bp, tower.TotalGiveBp, tower.WinCount), std::tuple(7, 5, 5, 1));
}

TEST_F(Tower, APrizeIsPaidOnceEvenIfThePaymentFailsAtFirst) {
  tower.GiveBp = 400;
  // The load is nested in the callback because it has to ask for the data after the update has
  // been answered.
  CrisFloorMainScript::UpdateCrisUserData("receipt", 0, 0, [] { CrisFloorMainScript::LoadCrisMyData([] {}); });
  driver.frames(10);
  defineLobby("FieldEvent00376");
  enterLobby();
  bump();
  tapUntil("KeihinKoukanPopup");
  driver.frames(20);
  driver.press("BPButton");
  driver.press("MinusButton");
  EXPECT_EQ(driver.text("BuyButton"), "BP不足");
  // Three pieces cost 360 of the 400 points, 120 each, which leaves the 40 that are checked below.
  for (int i = 0; i < 3; i++) driver.press("PlusButton");

  const std::string address = Settings::text("service.address");
  Settings::set("service.address", "http://127.0.0.1:1");
  driver.press("BuyButton");
  driver.press("YesNoPopupYesButton");
  driver.untilText("更新に失敗しました", 30);
  // Nothing may be handed over while the payment is unconfirmed. Closing the message repeats the
  // payment, and a count of exactly 3 shows that the goods came once.
  EXPECT_EQ(count("Item00060"), 0);
  Settings::set("service.address", address);
  driver.press("TojiruPopupButton");
  driver.untilText("を入手しました！", 30);
  driver.press("TojiruPopupButton");
  EXPECT_EQ(count("Item00060"), 3);
  EXPECT_EQ(driver.text("MyBPText"), "40 BP");
  driver.press("CloseButton");
  EXPECT_EQ(read(), Texts{"ご利用ありがとうございました"});
  EXPECT_TRUE(isFree());
}

}  // namespace
