/*
 * Keeps the story's saved progress and the default items of the field's menu slots. Event flags go
 * through SaveManager, and saving one also calls PreparationAfterAutoSave, which sets
 * afterSave_AutoSaveUserData. Clearing the flags also empties the list of found warp gates.
 * IsZenkuri caches the answer of a search in the saved title list, so the check and the award both
 * write to it.
 */
#include "core/status/Story.h"

#include "core/CommonFunc.h"
#include "core/CoreHooks.h"
#include "core/FieldMenuItems.h"
#include "core/SavedValue.h"
#include "save/CollectFunc.h"

namespace {

constexpr SavedValue<int64_t> eventResetCnt{"eventResetCnt", 0, SG_COMMON};
constexpr const char* zenkuri = "Syougou00034";

// The reference lets an assignment through the const table change the menu's own pointer.
struct MenuSlot {
  std::shared_ptr<ItemBase>& item;
  const char* atStart;
};
const MenuSlot menuSlots[] = {
    {FieldMenuItems::selectItemRed, "Item00027"},       // jump
    {FieldMenuItems::selectItemYellow, "Item00020"},    // cannon
    {FieldMenuItems::selectItemRedField, "Item00028"},  // barrier
    {FieldMenuItems::selectItemYellowField, "Item00020"},
};

}  // namespace

void CommonStatus::saveEventFlg(const EventFlag& ev, bool flg) {
  SaveManager::secureSaveForEventData(ev, flg);
  PreparationAfterAutoSave();
}

void CommonStatus::loadEventCodeFlg(EventFlag& ev) { SaveManager::secureLoadForEventData(ev); }

void CommonStatus::eventCodeFlgAllClear() {
  SaveManager::clearEventSaveData();
  CollectFunc::writeAll("", "foundWarpGateIds", SG_WARP_GATE_DATA);
}

void CommonStatus::eventItemAllDelete() {
  coreHooks.deleteStoryItems();
  FieldMenuSelectItemResetForStory();
}

void CommonStatus::FieldMenuSelectItemResetForStory() {
  for (const MenuSlot& slot : menuSlots) slot.item = coreHooks.item(slot.atStart);
}

void CommonStatus::FieldMenuNullSelectItemResetForStory() {
  for (const MenuSlot& slot : menuSlots)
    if (!slot.item) slot.item = coreHooks.item(slot.atStart);
}

void CommonStatus::PreparationAfterAutoSave() {
  log::info("オートセーブの準備がされました");
  afterSave_AutoSaveUserData = true;
}

int64_t CommonStatus::getEventResetCnt() { return eventResetCnt.load(); }
void CommonStatus::saveEventRestCnt(int64_t value) { eventResetCnt.save(value); }

bool CommonStatus::ZenkraiCheck() {
  // IsZenkuri is empty until the first check or award; after that, no call reads the saved list
  // again.
  if (!IsZenkuri) {
    const auto titles = CollectFunc::getList("syougouClassNames", SG_SYOUGOU_DATA);
    IsZenkuri = std::find(titles.begin(), titles.end(), zenkuri) != titles.end();
  }
  return *IsZenkuri;
}

void CommonStatus::Zenkuri() {
  CommonFunc::GetSyoutou(zenkuri);
  // An earlier check may have cached false, which ZenkraiCheck would keep returning without this
  // line.
  IsZenkuri = true;
}

bool CommonStatus::isIchisanHome() {
  EventFlag lastTalk{.flgCode = ichisanHomeFlg, .saveGroup = ichisanHomeSaveGroup, .saveInfo = {}};
  loadEventCodeFlg(lastTalk);
  return lastTalk.isFlg;
}
