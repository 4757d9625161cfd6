/*
 * Blocks touches for a time, runs text editing from a button, and scrolls an opened dropdown to
 * its choice. One noClick() creates the blocking plate, the other arms a static countdown, and
 * frame() ends both through yesClick(). The keyboard button opens on a press or click, notes the
 * back key as events arrive, and settles in late() whether the edit goes on, ends or is undone.
 */
#include "core/behaviours/InputScripts.h"

#include <algorithm>

#include "core/CommonFunc.h"
#include "engine/App.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Layout.h"

static const Register<WaitTimeScript> waitTime;
static const Register<InputFieldKeyboardButton> inputFieldKeyboardButton;
static const Register<DropdownScrollTemplate> dropdownScrollTemplate;

static const DefineTemplate noClickPlate("Common/NoClick", [](GameObject& root) {
  root.add<TouchTarget>();
  const auto edges = root.add<Anchor>();
  edges->left = edges->right = edges->top = edges->bottom = 0;
});

void WaitTimeScript::noClick() {
  const auto plate = CommonFunc::createPrefab(World::find("Boad"), "Common/NoClick");
  if (!plate) return;
  // yesClick() finds the plate by this name, so the two strings must match.
  plate->setName("NoClick");
  Layout::arrangeBelow(*plate);
}

void WaitTimeScript::noClick(int time) {
  destoryTime = CommonFunc::castTime(time);
  destoryTimeCnt = 0;
}

void WaitTimeScript::yesClick() {
  const auto plate = World::find("NoClick");
  if (!plate) return;
  plate->destroy();
  destoryTimeCnt = -1;
}

// The count is static and outlives an instance, so a new one disarms whatever was left running.
void WaitTimeScript::started() { destoryTimeCnt = -1; }

void WaitTimeScript::frame() {
  if (destoryTimeCnt == -1) return;
  // With destoryTime at 2, two frames raise the count from 0 to 2 and the third removes the plate.
  if (destoryTimeCnt >= destoryTime) return yesClick();
  destoryTimeCnt++;
}

Ref<InputField> InputFieldKeyboardButton::inputField() {
  if (!inputField_) inputField_ = object().getUpwards<InputField>();
  return inputField_;
}

void InputFieldKeyboardButton::created() {
  Button::created();
  App::onEvent.listen(this, [this](const SDL_Event& event) {
    const bool isBack =
        event.type == SDL_KEYDOWN && (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK);
    if (isOpen_ && isBack) wasCanceled_ = true;
  });
}

void InputFieldKeyboardButton::CreateKeyboard() {
  const auto field = inputField();
  // A press and its click both come here; isOpen_ keeps the second call from overwriting
  // originalText_ with edited text.
  if (isOpen_ || !interactable || !field || !field->label) return;
  originalText_ = field->text();
  field->focus();
  isOpen_ = field->isFocused();
}

void InputFieldKeyboardButton::DestroyKeyboard() {
  const auto field = inputField();
  if (!field || !field->label || !field->interactable) return;
  // The old text goes back before the clear() below empties it.
  if (std::exchange(wasCanceled_, false)) field->setText(originalText_);
  if (!std::exchange(isOpen_, false)) return;
  field->leave();
  originalText_.clear();
}

void InputFieldKeyboardButton::late() {
  if (!isOpen_) return;
  const auto field = inputField();
  if (field && field->isFocused())
    wasCanceled_ = false;  // the key was for the input method
  else
    DestroyKeyboard();
}

void DropdownScrollTemplate::started() {
  const auto dropdown = object().getUpwards<Dropdown>();
  if (!dropdown) return;
  const auto height = [this](const char* path) { return object().child(path)->size().y; };
  const float hidden = height("Viewport/Content") - height("Viewport");
  const float above = height("Viewport/Content/Item") * float(dropdown->value());
  // Position 1 is the top. With 240 hidden and 40 per item, option 3 gives 1 - 120 / 240 = 0.5,
  // while option 9 is clamped to 0. A list that fits stays at 1, which also avoids dividing by
  // zero.
  sr->setPosition(hidden > 0 ? 1 - std::clamp(above / hidden, 0.0f, 1.0f) : 1);
}
