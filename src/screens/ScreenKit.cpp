/*
 * Gives the screens guarded taps, popups on the scene's "Boad" object, back buttons and checks to
 * run before a screen goes on. Each check returns true when the screen may continue. On failure
 * two of them tell the player with a popup, while the one for the creature box only logs.
 */
#include "screens/ScreenKit.h"

#include "core/CommonFunc.h"
#include "core/CommonStatus.h"
#include "engine/device/Device.h"
#include "menu/TojiruPopupScript.h"
#include "save/SaveManager.h"

namespace screens {

void onTap(const Ref<Button>& button, std::function<void()> action) {
  // The touch check runs at each tap, just before the action, so the action needs none of its own.
  button->setListener([action = std::move(action)] {
    if (CommonFunc::singleTouchCheck()) action();
  });
}

Ref<GameObject> openPopup(std::string_view path) { return CommonFunc::createPrefab(World::find("Boad"), path); }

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

bool checkCharaBox() {
  if (!CommonStatus::charaBox) log::error("キャラが読み込まれていません。Initシーンから始めてください。");
  return bool(CommonStatus::charaBox);
}

bool checkScene(const std::string& sceneName) {
  if (Scenes::exists(sceneName)) return true;
  TojiruPopupScript::create("この先はただいま工事中です( ´∀｀)\nおにぎりでも食べてお待ちください");
  return false;
}

}  // namespace screens
