/*
 * Shows a message in a scene of its own, with a button that quits the app; the text travels
 * through a variable of this file, as the scene's function takes no arguments.
 */
#include "start/StartFailure.h"

#include "core/look/Look.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"

namespace {

std::string reason;

const DefineScene scene("StartFailure", [] {
  const auto popup = GameObject::make("StartFailurePopup", look::screen({}).board);
  const auto window = look::dialog(*popup, "StartFailure", {{"QuitButton", "アプリ終了", look::Skin::Primary, true}});
  window->object().child("StartFailureText")->get<Text>()->text = reason;
  const auto quit = window->object().child("QuitButton");
  quit->get<look::Plate>()->isSilent = true;  // the volume is a saved value
  quit->get<Button>()->listen(device::quit);
});

}  // namespace

void showStartFailure(const std::string& message) {
  // Must be set before the load, since building the scene reads it.
  reason = message;
  Scenes::load("StartFailure");
}
