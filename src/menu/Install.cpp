#include "menu/Install.h"

#include "core/CoreHooks.h"
#include "core/look/Setup.h"
#include "engine/device/Device.h"
#include "menu/AudioScript.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/ModelHooks.h"
#include "save/SaveHooks.h"

namespace {

/// One popup of a name at a time.
void showNamed(const std::string& name, const std::string& message, const std::string& button,
               const CoreHooks::Action& closed) {
  if (!name.empty() && World::find(name)) return;
  const auto popup = coreHooks.popup(message, button, closed);
  if (popup && !name.empty()) popup->setName(name);
}

}  // namespace

void installMenu() {
  look::playEffect = [](const std::string& effect) { AudioScript::startSE(effect); };
  saveHooks.popup = [](const std::string& message, const std::string& name) { showNamed(name, message, "", {}); };
  saveHooks.restartPopup = [](const std::string& message) {
    showNamed("SaveErrorPopup", message, "アプリ終了", device::quit);
  };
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
  modelHooks.dbError = TojiruPopupScript::createDBError;
}
