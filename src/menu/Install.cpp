/*
 * Connects the look, save, core and model hooks to the menu's popups and sounds. Calls through
 * these hooks reach the functions assigned here, so installMenu() has to run before they are
 * needed.
 */
#include "menu/Install.h"

#include "core/CoreHooks.h"
#include "core/look/Setup.h"
#include "engine/device/Device.h"
#include "menu/AudioScript.h"
#include "menu/SaveNotices.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/ModelHooks.h"
#include "save/SaveHooks.h"

namespace {

void showRestartPopup(const std::string& message) {
  // An overlay that was made since would cover its button for good.
  if (const auto open = World::find("SaveErrorPopup")) return open->moveToLast();
  // The name is what the search above finds on the next call, which keeps the popup single. It is
  // set only if a popup was made.
  if (const auto popup = TojiruPopupScript::create(message, "アプリ終了", device::quit))
    popup->setName("SaveErrorPopup");
}

}  // namespace

void installMenu() {
  // This hook takes the name of a sound itself, whereas coreHooks.sound takes the name of a call
  // and looks it up in a table.
  look::playEffect = [](const std::string& effect) { AudioScript::startSE(effect); };
  saveHooks.notice = SaveNotices::add;
  saveHooks.restartPopup = showRestartPopup;
  coreHooks.popup = [](const std::string& message, const std::string& button, CoreHooks::Action closed) {
    return TojiruPopupScript::create(message, button, std::move(closed));
  };
  coreHooks.lockedPopup = TojiruPopupScript::createHideTojiru;
  coreHooks.updatePopup = TojiruPopupScript::createUpdatePopup;
  coreHooks.sound = AudioScript::sound;
  coreHooks.music = AudioScript::music;
  modelHooks.question = [](const std::string& message, std::function<void()> yes) {
    YesNoPopupScript::create(message, std::move(yes));
  };
}
