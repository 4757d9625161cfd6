/*
 * Runs a tower floor: it draws the foes to be met, counts the wins and opens the ways onward. On
 * arrival, `created` fills the encounter list and `started` puts up the counter, then reports a
 * floor higher than the one in `tower`. Each `WinUpdate` goes through `UpdateText`, which rewrites
 * the counter and lets the warps test the new count. `EndTower` settles the run from the totals in
 * `tower`, which outlive the single floor.
 */
#include "events/tower/CrisFloorMainScript.h"

#include "catalogue/encounters/Encounters.h"
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/look/Look.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "field/FieldEncountScript.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"

namespace {

CristalStatus& tower = CommonStatus::_CristalStatus;

const Register<CrisFloorMainScript> registeredFloor;
const Register<CrisNextWarpScript> registeredWarp;

const DefineTemplate counter("Cris/CrisBoad", [](GameObject& root) {
  look::asPlate(root, {340, 110}, look::Skin::Window);
  const auto corner = root.add<Anchor>();
  corner->right = 20;
  corner->top = 135;
  look::text(root, "WinCountText", {0, 0, 290, 80}, "");
});

}  // namespace

void CrisNextWarpScript::created() {
  onObject->setActive(false);
  offObject->setActive(true);
}

void CrisNextWarpScript::CheckWinCount(int winNumInFloor) {
  // With 3 needed, a count of 2 changes nothing and 3 opens the way. Nothing here closes it again.
  if (winNumInFloor < nextKindNumOption) return;
  onObject->setActive(true);
  offObject->setActive(false);
}

void CrisNextWarpScript::describe(Description& d) {
  d.field("offObject", &CrisNextWarpScript::offObject);
  d.field("onObject", &CrisNextWarpScript::onObject);
  d.field("nextKindNumOption", &CrisNextWarpScript::nextKindNumOption);
}

int CrisFloorMainScript::GetFloorNum() { return running_ ? running_->floorNum : 1; }

void CrisFloorMainScript::WinUpdate() {
  if (!running_) return;
  // `tower.WinCount` isn't raised here, so the total on the counter is whatever it holds at this
  // call.
  running_->WinNumInFloor++;
  running_->UpdateText();
}

void CrisFloorMainScript::created() {
  running_ = this;
  if (!fieldEncount) log::error("fieldEncountが設定されていません");
  tower.WinCountInFloor = 0;
  // The exchange clears the mark, so a restored list is kept for one floor and the next draws
  // anew.
  if (std::exchange(tower.nextRestoreEncountData, false)) return;
  tower.EncountIndeies.clear();
  if (const auto table = fieldEncount ? FieldEncountBase::create(fieldEncount->encountClassName) : nullptr)
    for (int i = 0; i < table->encountLimit; i++) tower.EncountIndeies.push_back(table->drawIndex());
}

void CrisFloorMainScript::started() {
  winCountText_ = CommonFunc::createPrefab(World::find("Boad"), "Cris/CrisBoad")->getBelow<Text>();
  UpdateText();
  // Floor 1 is never reported. With `tower.Floor` at 2, entering floor 2 again reports nothing,
  // but floor 3 does.
  if (floorNum <= std::max(tower.Floor, 1)) {
    tower.Floor = floorNum;
    return;
  }
  // The floor number is captured by value, so the answer doesn't need this object. `tower.Floor`
  // rises only when it comes.
  UpdateCrisUserData(newReceipt(), floorNum, WinNumInFloor, [floor = floorNum] {
    tower.Floor = floor;
    CommonFunc::ViewTyukanNotification(fmt::format("{}BP獲得！", tower.GiveBp));
  });
}

void CrisFloorMainScript::UpdateText() {
  winCountText_->text = fmt::format("{}階の討伐数：{}\n累計討伐数：{}", floorNum, WinNumInFloor, tower.WinCount);
  for (const auto& warp : World::all<CrisNextWarpScript>()) warp->CheckWinCount(WinNumInFloor);
}

void CrisFloorMainScript::describe(Description& d) {
  d.field("fieldEncount", &CrisFloorMainScript::fieldEncount);
  d.field("floorNum", &CrisFloorMainScript::floorNum);
}

void EndTower() {
  SceneChanger::goScene("Field00048", [] {
    CharaBox::zenkaihukuAndSave(*CommonStatus::charaBox->boukenMember);
    CrisFloorMainScript::UpdateCrisUserData(CrisFloorMainScript::newReceipt(), 0, 0, [] {
      TojiruPopupScript::create(fmt::format("<color=yellow>{}体</color>討伐！\n累計<color=yellow>{}BP</color>獲得！",
                                            tower.WinCount, tower.TotalGiveBp));
      // The popup's text is built from these totals, so the reset has to come after it.
      tower.ResetCount();
      CrisFloorMainScript::LoadCrisMyData([] {});
    });
  });
}
