/*
 * Defines a yes/no popup and a consent popup with a third button, and the overloads of `create`
 * that fill them. Each overload places a template through `createPopup`, returns the empty
 * reference if that fails, and otherwise attaches the caller's actions with `wire`. The child
 * paths used there must match the button names in the templates.
 */
#include "menu/YesNoPopupScript.h"

#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "menu/TojiruPopupScript.h"

namespace {

using Action = YesNoPopupScript::Action;

const DefineTemplate question("Popup/YesNoPopup", [](GameObject& root) {
  root.add<YesNoPopupScript>();
  look::dialog(root, "YesNoPopup",
               {{"YesNoPopupYesButton", "はい", look::Skin::Primary},
                {"YesNoPopupNoButton", "いいえ", look::Skin::Quiet, true}});
});

// Carries no `YesNoPopupScript`, so "close" can't be called on its root; callers close it through
// the returned reference.
const DefineTemplate consent("Popup/DouiPopup", [](GameObject& root) {
  look::dialog(root, "DouiPopup",
               {{"DouiPopupYesButton", "同意する", look::Skin::Primary},
                {"DouiPopupNoButton", "同意しない", look::Skin::Quiet, true},
                {"DouiPopupHirakuButton", "開く"}});
});

void wire(const Ref<GameObject>& popup, const std::string& path, const std::string& label, Action action) {
  const auto button = popup->child(path)->get<Button>();
  // The label is replaced only if one is given; otherwise the template's stays.
  if (!label.empty()) button->object().getBelow<Text>()->text = label;
  // Adds a listener and keeps those already there, so a button can be wired twice. An empty action
  // makes a tap do nothing.
  button->listen([action = std::move(action)] {
    if (CommonFunc::singleTouchCheck() && action) action();
  });
}

}  // namespace

Ref<GameObject> YesNoPopupScript::create(const std::string& message, Action yesAct) {
  const auto popup = createPopup("YesNoPopup", message);
  if (!popup) return popup;
  // Holds its own reference to the popup, as it runs long after `create` has returned.
  const auto close = [popup] { popup->destroy(); };
  wire(popup, "YesNoPopupBG/YesNoPopupYesButton", "", std::move(yesAct));
  // The second listener on the yes button: it closes the popup even when `yesAct` is empty.
  wire(popup, "YesNoPopupBG/YesNoPopupYesButton", "", close);
  wire(popup, "YesNoPopupBG/YesNoPopupNoButton", "", close);
  return popup;
}

Ref<GameObject> YesNoPopupScript::create(const std::string& message, Action yesAct, Action noAct) {
  // Empty labels keep "はい" and "いいえ".
  return create(message, "", "", std::move(yesAct), std::move(noAct));
}

Ref<GameObject> YesNoPopupScript::create(const std::string& message, const std::string& yesButtonText,
                                         const std::string& noButtonText, Action yesAct, Action noAct) {
  const auto popup = createPopup("YesNoPopup", message);
  if (!popup) return popup;
  // No closing is attached here, so an action that should end the popup has to destroy it, for
  // example through the returned reference.
  wire(popup, "YesNoPopupBG/YesNoPopupYesButton", yesButtonText, std::move(yesAct));
  wire(popup, "YesNoPopupBG/YesNoPopupNoButton", noButtonText, std::move(noAct));
  return popup;
}

Ref<GameObject> YesNoPopupScript::create(const std::string& message, Action yesAct, Action noAct, Action hirakuAct,
                                         const std::string& hirakuButtonText) {
  const auto popup = createPopup("DouiPopup", message);
  if (!popup) return popup;
  wire(popup, "DouiPopupBG/DouiPopupYesButton", "", std::move(yesAct));
  wire(popup, "DouiPopupBG/DouiPopupNoButton", "", std::move(noAct));
  const auto open = popup->child("DouiPopupBG/DouiPopupHirakuButton")->get<Button>();
  // Unlike the labels in `wire`, this one is always replaced, so an empty text blanks the button.
  open->object().getBelow<Text>()->text = hirakuButtonText;
  // Attached without a close, so that the player can read what it opens and then still answer.
  open->listen(std::move(hirakuAct));
  return popup;
}
