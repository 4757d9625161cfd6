/*
 * Gives the menu screens their common frame, popups and checks. The screen builders join a header
 * to the bottom bar, so that the back button takes the same path as the bar. The checks tell the
 * player or the log what is wrong and return false, so a caller only has to stop.
 */
#include "menu/ScreenKit.h"

#include "core/CommonFunc.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/device/Device.h"
#include "menu/BottomButtonsScript.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBase.h"
#include "model/ItemBox.h"
#include "save/SaveManager.h"

namespace screens {

void onTap(const Ref<Button>& button, std::function<void()> action) {
  button->setListener([action = std::move(action)] {
    if (CommonFunc::singleTouchCheck()) action();
  });
}

look::Screen subMenu(const std::string& title, const std::string& scenery, const std::string& parentScene) {
  const auto screen = look::screen({.title = title, .scenery = scenery, .hasBack = true, .hasBottomBar = true});
  const auto bar = BottomButtonsScript::build(screen, parentScene);
  buttonOf(*screen.board, "Header/BackButton")->calls(bar, "push", parentScene);
  return screen;
}

look::Screen sharedSubMenu(const std::string& title, const std::string& scenery, const std::string& usualParent) {
  // Kept for the way back from a screen that was opened from here.
  static std::map<std::string, std::string> openers;
  // The usual parent is stored only on the first visit. Later visits find the remembered opener,
  // which changes only when the bar names a new one; with none named, the back button leads where
  // it did before.
  std::string& opener = openers.try_emplace(title, usualParent).first->second;
  if (!BottomButtonsScript::opener().empty()) opener = BottomButtonsScript::opener();
  return subMenu(title, scenery, opener);
}

Ref<GameObject> openPopup(std::string_view path) { return CommonFunc::createPrefab(World::find("Boad"), path); }

void cover(GameObject& root) {
  const auto anchor = root.add<Anchor>();
  // Zero distance on all four sides stretches the object to the edges of its parent.
  anchor->left = anchor->right = anchor->top = anchor->bottom = 0;
  anchor->arrange();
  root.add<TouchTarget>();
}

Ref<Button> backButton(look::Parent parent, const std::string& name, look::Area area, const std::string& words) {
  const auto button = look::button(parent, name, area, words, look::Skin::Quiet);
  button->takesBackKey = true;
  return button;
}

bool checkSaveData() {
  if (SaveManager::checkSaveData()) return true;
  TojiruPopupScript::create("セーブデータが読み込めませんでした(;´Д｀)\nアプリの再起動をお願いします", "アプリ終了",
                            device::quit);
  return false;
}

void afterSaveCheck(Component& owner, std::function<void()> action) {
  CommonFunc::syorityuCreate();
  // The test waits for the next frame so that the overlay can appear first. The overlay goes
  // before the test, so it is gone whether the action runs or the failure popup opens.
  nextFrame(owner, [action = std::move(action)] {
    CommonFunc::syorityuDestory();
    if (checkSaveData()) action();
  });
}

bool checkCharaBox() {
  if (!CommonStatus::charaBox) log::error("キャラが読み込まれていません。Initシーンから始めてください。");
  return bool(CommonStatus::charaBox);
}

// The first obstacle decides the message: for a creature of somebody else the player reads about
// ownership, even during a battle. Floor 0 of the tower doesn't block.
bool checkChangeable(const CharaBase& chara) {
  if (!chara.isMine)
    TojiruPopupScript::create("あなたのタビロンではないためこのボタンを使えません");
  else if (CommonStatus::battleFlg)
    TojiruPopupScript::create("バトル中は変更できません(;´Д｀)");
  else if (CommonStatus::_CristalStatus.Floor >= 1)
    TojiruPopupScript::create("クリスタルタワー進行中は変更できません(´・ω・)");
  else
    return true;
  return false;
}

std::shared_ptr<ItemBase> heldItem(const CharaBase& chara, int mochimonoType) {
  for (const auto& item : chara.items)
    if (item->mochimonoType == mochimonoType) return item;
  return nullptr;
}

std::vector<std::shared_ptr<ItemBase>> listedItems(const std::function<bool(const ItemBase&)>& keeps) {
  std::vector<std::shared_ptr<ItemBase>> items;
  if (!CommonStatus::itemBox) return items;
  for (const auto& item : CommonStatus::itemBox->items)
    if (item->num > 0 && !item->listInvisible && keeps(*item)) items.push_back(item);
  // Lower `rare` values come first: (1, "B"), (0, "Z"), (1, "A") become Z, A, B. The views point
  // into the items, which the pointers in the list keep alive. Items equal in both have no fixed
  // order.
  std::ranges::sort(items, {},
                    [](const auto& item) { return std::pair(item->rare, std::string_view(item->className)); });
  return items;
}

}  // namespace screens
