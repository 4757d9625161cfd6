/*
 * Connects the layers by filling two tables of functions: coreHooks gets answers from the item and
 * creature boxes, and modelHooks gets the popup maker and calls passed on to the core.
 */
#include "model/Install.h"

#include "core/CommonFunc.h"
#include "core/CoreHooks.h"
#include "core/status/Possessions.h"
#include "model/BattlePopup.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "model/ModelHooks.h"

namespace {

void deleteStoryItems() {
  if (!CommonStatus::itemBox) return;
  // The loop runs over a copy of the list, so it doesn't depend on what deleteItem does to the
  // box.
  for (const auto& item : std::vector(CommonStatus::itemBox->items))
    if (item->isEventResetable) CommonStatus::itemBox->deleteItem(item->className);
}

void regenerate() {
  const auto charas = CommonStatus::charaBox;
  const auto items = CommonStatus::itemBox;
  if (charas) {
    charas->updateHpData();
    charas->updatePPData();
  }
  if (items) items->updatePPData();
}

}  // namespace

void installModel() {
  coreHooks.item = [](const std::string& className) { return ItemBase::create(className, 1); };
  coreHooks.deleteStoryItems = deleteStoryItems;
  coreHooks.ownsItem = [](const std::string& className) {
    return CommonStatus::itemBox && CommonStatus::itemBox->ExistsItem(className);
  };
  coreHooks.regenerate = regenerate;

  modelHooks.popup = createBattlePopup;
  // The lambda looks up coreHooks.sound when it's called, so that hook may be filled after
  // installModel; music and message work likewise.
  modelHooks.sound = [](Name name) { coreHooks.sound(name); };
  modelHooks.music = [](Name name) { coreHooks.music(name); };
  modelHooks.message = [](const std::string& message, const std::string& button, std::function<void()> closed) {
    coreHooks.popup(message, button, std::move(closed));
  };
  modelHooks.title = [](Name className) { CommonFunc::GetSyoutou(className); };
}
