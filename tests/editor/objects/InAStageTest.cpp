#include "editor/StageRecord.h"
#include "editor/StageTest.h"

namespace {

using ObjectsInAStage = StageTest;

TEST_F(ObjectsInAStage, AllLoadPlayAndAreSavedAsTheyWere) {
  InitCellItemList(true);
  std::vector<std::string> ids, places, details;
  for (const auto& row : CellItemList()) {
    const auto set = row->Syousai ? row->Syousai->Clone() : nullptr;
    if (set)
      for (const auto& option : set->numOptions) option->SelectIndex = (option->SelectIndex + 1) % option->count();
    places.push_back(fmt::format("{},{}", ids.size() % 20 * 8, ids.size() / 20 * 8));
    ids.push_back(row->dataID);
    details.push_back(set ? set->SaveAction() : "");
  }
  StageData stored = record({"SG"});
  stored.id_data = text::join(ids, "/");
  stored.pos_data = text::join(places, "/");
  stored.detail_data = text::join(details, "/");

  for (const CustomMapMode mode : {CustomMapMode::Edit, CustomMapMode::Play}) {
    openStage(driver, stored, mode);
    if (mode == CustomMapMode::Play) untilRunning();
    driver.frames(20);
    const StageData saved = stageRecord::write(detail());
    EXPECT_EQ(saved.id_data, stored.id_data);
    EXPECT_EQ(saved.detail_data, stored.detail_data);
  }
}

TEST_F(ObjectsInAStage, ASignTalksAndLetsThePlayerGoOn) {
  play({"S.k..G", "######"}, "k K text=\"やあ[page]またね\"");
  driver.key("right", 30);
  driver.untilText("やあ");
  driver.press("MessageFrame");
  driver.untilText("またね");
  driver.frames(20);
  driver.press("MessageFrame");
  driver.frames(20);
  const float atSign = position().x;
  driver.key("left", 5);
  EXPECT_LT(position().x, atSign - 0.2f);
}

TEST_F(ObjectsInAStage, ACameraZoneZoomsOut) {
  play({"S.....z.....G", "#############"}, "z CZ 範囲X=5 ズーム距離=4");
  const auto distance = [] { return -World::find("MapCamera")->worldPosition().z; };
  const float before = distance();
  player().object().setWorldPosition({6, 1});
  driver.frames(60);
  EXPECT_NEAR(distance(), before + 4, 0.2);
}

}  // namespace
