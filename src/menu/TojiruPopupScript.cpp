/*
 * Defines four one-button message popups and what their buttons do. A template binds its button by
 * name to an operation of the script; the create functions go through `createPopup`, which places
 * the template, fills in the message and adjusts the dimming. The error and retry popups also set
 * `CommonStatus::dataBaseError`, which their buttons clear again.
 */
#include "menu/TojiruPopupScript.h"
#include "menu/OutsidePage.h"

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/look/Look.h"
#include "core/status/Possessions.h"
#include "core/status/Version.h"
#include "save/SaveManager.h"

namespace {

/// "Popup/NAME" with the children NAME + "BG", "Text" and "Button".
struct PopupTemplate {
  PopupTemplate(const std::string& name, const char* label, const char* operation) {
    Templates::define("Popup/" + name, [=](GameObject& root) {
      const auto script = root.add<TojiruPopupScript>();
      const std::string button = name + "Button";
      // Only the update popup stays open after its button is tapped.
      const bool closes = operation != std::string("pushUpdate");
      const auto window = look::dialog(root, name, {{button, label, look::Skin::Primary, closes}});
      // Looked up by name, so each operation given here must also be registered in `describe`.
      window->object().child(button)->get<Button>()->calls(script, operation);
    });
  }
};
const PopupTemplate closable("TojiruPopup", "とじる", "push");
const PopupTemplate dbError("DBErrorPopup", "タイトルへ", "pushForDBError");
const PopupTemplate retry("RetryPopup", "再通信", "pushRetry");
const PopupTemplate update("UpdatePopup", "更新", "pushUpdate");

}  // namespace

Ref<GameObject> createPopup(const std::string& name, const std::string& message) {
  const auto popup = CommonFunc::createPrefab(World::find("Boad"), "Popup/" + name);
  // Callers get the empty reference and must check it before they touch a child.
  if (!popup) return popup;
  popup->child(name + "BG/" + name + "Text")->get<Text>()->text = message;
  // Each further one dims less, or a stack of messages would black the screen out.
  const float open = std::max(float(World::findAll(name + "BG").size()), 1.0f);
  // Two popups of one name divide the new one's alpha by 4, three by 9. The minimum of 1 above
  // rules out a division by zero.
  popup->child("PopupGround")->get<Image>()->color.a /= open * open;
  return popup;
}

Ref<GameObject> TojiruPopupScript::create(const std::string& message, Action tojiruAction) {
  return create(message, "", std::move(tojiruAction));
}

Ref<GameObject> TojiruPopupScript::create(const std::string& message, const std::string& tojiruButtonName,
                                          Action tojiruAction) {
  const auto popup = createPopup("TojiruPopup", message);
  if (!popup) return popup;
  const auto button = popup->child("TojiruPopupBG/TojiruPopupButton")->get<Button>();
  // An empty name keeps the template's label.
  if (!tojiruButtonName.empty()) button->object().getBelow<Text>()->text = tojiruButtonName;
  // Added to the template's own `push`, which still closes the popup; the action needn't do so.
  if (tojiruAction)
    button->listen([tojiruAction] {
      if (CommonFunc::singleTouchCheck()) tojiruAction();
    });
  return popup;
}

void TojiruPopupScript::createHideTojiru(const std::string& message) {
  // With the button inactive the player has no way to close it.
  if (const auto popup = createPopup("TojiruPopup", message))
    popup->child("TojiruPopupBG/TojiruPopupButton")->setActive(false);
}

Ref<GameObject> TojiruPopupScript::createDBError(const std::string& message) {
  const char* note = CommonStatus::debugMode ? "\n※デバッグモードのためタイトルには戻りません" : "";
  const auto popup = createPopup("DBErrorPopup", message + note);
  // Set only if the popup exists, because its button is what clears the flag; otherwise the flag
  // would stay set.
  CommonStatus::dataBaseError = bool(popup);
  // Runs even when no popup could be made.
  dbErrorRecov();
  return popup;
}

void TojiruPopupScript::createRetry(const std::string& message) {
  CommonStatus::dataBaseError = bool(createPopup("RetryPopup", message));
}

void TojiruPopupScript::createUpdatePopup(const std::string& message) { createPopup("UpdatePopup", message); }

void TojiruPopupScript::dbErrorRecov() {
  SaveManager::secureSave("ButsugiriTaisenLoseScore", 0, SG_COMMON);
  // Writes the group out now instead of leaving the zeroed score to a later save.
  SaveManager::saveExec(SG_COMMON);
}

void TojiruPopupScript::push() {
  if (CommonFunc::singleTouchCheck()) object().destroy();
}

void TojiruPopupScript::pushForDBError() {
  if (!CommonFunc::singleTouchCheck()) return;
  CommonStatus::dataBaseError = false;
  object().destroy();
  // In debug mode the popup just closes, and the scene and the loaded boxes stay, as the note in
  // the message says.
  if (CommonStatus::debugMode) return;
  // Both boxes are dropped before the change to "Init", so that the old data isn't carried into
  // the reload.
  CommonStatus::charaBox.reset();
  CommonStatus::itemBox.reset();
  SceneChanger::goScene("Init");
}

void TojiruPopupScript::pushRetry() {
  if (!CommonFunc::singleTouchCheck()) return;
  // Only clears the flag and closes; it doesn't itself repeat any request.
  CommonStatus::dataBaseError = false;
  object().destroy();
}

void TojiruPopupScript::pushUpdate() {
  // Doesn't destroy the popup, so the player still finds it on return.
  if (CommonFunc::singleTouchCheck()) openOutsidePage(CommonStatus::getAppUrl());
}

void TojiruPopupScript::describe(Description& d) {
  d.operation("push", &TojiruPopupScript::push);
  d.operation("pushForDBError", &TojiruPopupScript::pushForDBError);
  d.operation("pushRetry", &TojiruPopupScript::pushRetry);
  d.operation("pushUpdate", &TojiruPopupScript::pushUpdate);
}
