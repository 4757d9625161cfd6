/*
 * Tests the popup in which an owned creature learns moves from cartridges within a cost limit.
 * openBattle() supplies the creature and the bag; the fixture then leaves the battle and creates
 * the popup in a bare scene, and teach() goes through the whole choice of one cartridge. The tests
 * compare the shown cost, the creature's moves and the counts in the bag.
 */
#include "screens/status/WazaPopupScript.h"

#include <gtest/gtest.h>

#include "core/look/Look.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "drive/BattleFile.h"
#include "drive/GameDriver.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"

using nlohmann::json;

namespace {

const DefineScene board("MoveListRoom", [] { look::screen({}); });

/// The move list of an owned creature with two moves, and a few cartridges.
class WazaPopup : public testing::Test {
protected:
  WazaPopup() : driver_({.firstScene = "MoveListRoom"}) {
    openBattle(driver_,
               {{"me", {{{"chara", "Chara00001"}, {"lv", 5}}}},
                {"target", {{{"chara", "Chara00007"}}}},
                {"bag", {{"Item01085", 1}, {"Item01089", 1}, {"Item01086", 2}, {"Item01088", 1}, {"Item10277", 1}}}});
    // The popup refuses changes while this flag is set, as the last test shows.
    CommonStatus::battleFlg = false;
    Scenes::load("MoveListRoom");
    driver_.frames(10);
    chara_ = CommonStatus::charaBox->battleMember->front();
    chara_->isMine = true;
    // The creature is set before the next frame runs, so the popup has it by then.
    Templates::create("Yousu/WazaPopup", World::find("Boad"))->get<WazaPopupScript>()->chara = chara_;
    driver_.frames(12);
  }
  void teach(int place, int choice = 1) {
    // Places count from 0 like the moves, the driver's buttons from 1.
    driver_.press("RomButton", place + 1);
    driver_.press("RomSelectButton", choice);
    driver_.press("YesNoPopupYesButton");
    driver_.untilGone("RomSelectPopup", 5);
  }
  static int64_t count(const char* item) { return CommonStatus::itemBox->fiindItemForClassName(item)->num; }

  GameDriver driver_;
  std::shared_ptr<CharaBase> chara_;
};

TEST_F(WazaPopup, TeachesWithinTheCostLimit) {
  EXPECT_EQ("ROMコスト　0/50", driver_.text("CostText"));
  teach(0);  // 15
  teach(3);  // 35
  // 15 + 35 = 50: the limit itself may be reached, but after that a further cartridge does not
  // fit, so its button is disabled.
  driver_.untilText("ROMコスト　50/50", 2);
  EXPECT_EQ("アイススマッシュ", chara_->getBattleSkills().at(0)->name);
  EXPECT_EQ(0, count("Item01085"));

  driver_.press("RomButton", 2);
  driver_.untilText("コスト", 2);
  EXPECT_FALSE(World::find("RomSelectButton")->get<Button>()->interactable);
  EXPECT_EQ(2, count("Item01086"));
}

TEST_F(WazaPopup, StripsAMoveForOneSRam) {
  const auto learned = chara_->skills.at(0);
  teach(0);
  driver_.press("RomButton", 1);
  driver_.untilText("ROMコスト 15/50→0/50", 2);
  driver_.press("SRAMButton");
  driver_.press("YesNoPopupYesButton");
  driver_.untilText("S-ROM「アイススマッシュ」を手に入れた！", 5);
  // The move known before the cartridge is back; the cartridge returns to the bag and the one
  // Item10277 is spent.
  EXPECT_EQ(learned, chara_->getBattleSkills().at(0));
  EXPECT_EQ(1, count("Item01085"));
  EXPECT_EQ(0, count("Item10277"));
}

TEST_F(WazaPopup, CountsNoCostForACreatureOfSomebodyElse) {
  teach(0);
  chara_->isMine = false;
  World::any<WazaPopupScript>()->updateList();
  EXPECT_EQ("ROMコスト　0/50", driver_.text("CostText"));
}

TEST_F(WazaPopup, OnlyRefusesDuringABattle) {
  CommonStatus::battleFlg = true;
  driver_.press("RomButton", 1);
  driver_.untilText("バトル中は変更できません", 2);
  EXPECT_FALSE(World::find("RomSelectPopup"));
  CommonStatus::battleFlg = false;
}

}  // namespace
