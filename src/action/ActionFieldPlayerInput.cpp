// From buttons and keys to the side-view player's flags, and from these to his equipment.
#include "action/ActionFieldPlayerScript.h"
#include "action/menu/ActionButtons.h"
#include "action/menu/ActionFieldShortcutButtonsScript.h"
#include "action/menu/FieldMenuPopupScript.h"
#include "action/tools/StageTools.h"
#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "engine/ui/Input.h"
#include "engine/ui/Pointers.h"
#include "model/ItemBase.h"

namespace {

using Slots = FieldMenuPopupScript;

// A button set beforehand wins over the lookup by name. The result is null where neither exists,
// and the callers then bind nothing.
Ref<Button> findButton(const Ref<Button>& authored, const char* name) {
  if (authored) return authored;
  const auto object = World::find(name);
  return object ? object->get<Button>() : nullptr;
}

}  // namespace

void ActionFieldPlayerScript::bindButtons() {
  // `button` is a reference to the member, so the button found by name stays there for readKeys,
  // which fires its signals.
  const auto bind = [this](Ref<Button>& button, const char* name, Push push) {
    button = findButton(button, name);
    if (button) RegistEvent(*button, push);
  };
  bind(rightButton, "RightButton", PUSH_RIGHT);
  bind(leftButton, "LeftButton", PUSH_LEFT);
  bind(attackButton, "AttackButton", PUSH_ATTACK);
  bind(jumpButton, "JumpButton", PUSH_JUMP);
  changeButton = findButton(changeButton, "ChangeButton");
  // This one acts once a press and has no held state, so releaseButton has no case for it.
  if (changeButton) changeButton->listen(*this, [this] { pushButton(PUSH_CHANGE); });
}

void ActionFieldPlayerScript::RegistEvent(Button& button, int pushType) {
  button.onEnter.listen(*this, [this, pushType] { pushButton(pushType); });
  button.onExit.listen(*this, [this, pushType] { releaseButton(pushType); });
}

void ActionFieldPlayerScript::readKeys() {
  // Whatever keeps fingers from the middle of the field, such as a popup, holds the keys too.
  const bool isFree = !Pointers::targetAt({});
  const auto isDown = [isFree](const char* key) { return isFree && Input::isDown(key); };

  // The arrow keys are one thumb: of two that are held, the newer counts.
  if (Input::isPressed("left") || Input::isPressed("right")) prefersRightKey_ = Input::isPressed("right");
  // The arrow keys count as released while he may not act. Once he may, holdByKey sees a new
  // change to held, and he walks on without another press.
  const bool mayWalk = (isDown("left") || isDown("right")) && checkSousaDekiruka();
  const bool toRight = isDown("right") && (prefersRightKey_ || !isDown("left"));
  // Left is let go before right is pushed, because releasing either direction clears `walking` and
  // `transX`. In the other order a turn from left to right would stop him at once.
  if (!mayWalk || toRight) holdByKey(PUSH_LEFT, leftButton, false);
  holdByKey(PUSH_RIGHT, rightButton, mayWalk && toRight);
  holdByKey(PUSH_LEFT, leftButton, mayWalk && !toRight);

  // The key that closes a message must be released before it acts.
  for (const char* key : {"z", "space", "x"}) {
    if (!Input::isDown(key))
      coveredKeys_.erase(key);
    else if (!isFree)
      coveredKeys_.insert(key);
  }
  const auto acts = [&](const char* key) { return isDown(key) && !coveredKeys_.contains(key); };
  // Both keys share one held state, so going from one to the other without a gap sends no release.
  holdByKey(PUSH_JUMP, jumpButton, acts("z") || acts("space"));
  holdByKey(PUSH_ATTACK, attackButton, acts("x"));
  if (isFree && Input::isPressed("c")) pushButton(PUSH_CHANGE);
}

void ActionFieldPlayerScript::holdByKey(int pushIndex, const Ref<Button>& button, bool isHeld) {
  // The exchange comes first, so the state is kept even without a button, and signals go out only
  // when it changes. Holding a key for 100 ticks fires `onEnter` once.
  if (std::exchange(heldByKey_.at(size_t(pushIndex)), isHeld) == isHeld || !button) return;
  if (isHeld) {
    button->onEnter.fire();
    button->onDown.fire();
  } else {
    button->onUp.fire();
    button->onExit.fire();
  }
}

// Only pushes are checked. Releases pass at any time, so a finger lifted while he may not act
// leaves no flag behind.
void ActionFieldPlayerScript::pushButton(int pushIndex) {
  if (checkSousaDekiruka()) buttonExec(pushIndex);
}

void ActionFieldPlayerScript::buttonExec(int pushIndex) {
  switch (pushIndex) {
    case PUSH_RIGHT:
    case PUSH_LEFT:
      directRight = pushIndex == PUSH_RIGHT;
      CommonStatus::playerDirect = directRight ? direction::right : direction::left;
      walking = true;
      transX = transSpd * facing();
      break;
    case PUSH_JUMP:
      pushingJumpButton = true;
      break;
    case PUSH_ATTACK:
      // useSlots clears the first flag after one use unless the item repeats; the second stays
      // until the release.
      pushingAttackButton = pushingAttackButton_nonOshipa = true;
      break;
    case PUSH_CHANGE:
      openChangeMenu();
      break;
  }
}

void ActionFieldPlayerScript::releaseButton(int pushIndex) {
  switch (pushIndex) {
    case PUSH_RIGHT:
    case PUSH_LEFT:
      walking = false;
      transX = 0;
      break;
    case PUSH_JUMP:
      pushingJumpButton = false;
      // Dropping the rest of the impulse makes a short press a lower jump.
      jumpForceValue = 0;
      stageTools::endSlowFall(*this);
      break;
    case PUSH_ATTACK:
      pushingAttackButton = pushingAttackButton_nonOshipa = false;
      break;
  }
}

void ActionFieldPlayerScript::allRelease() {
  // The loop ends before PUSH_CHANGE; values without a case in releaseButton do nothing. frame()
  // calls this in every frame in which he may not act, so it must be harmless to repeat.
  for (int push = PUSH_NONE; push < PUSH_CHANGE; push++) releaseButton(push);
}

void ActionFieldPlayerScript::useSlots() {
  // An empty slot doesn't repeat, so a press on it is dropped instead of waiting for an item.
  const auto repeats = [](const Slots::Item& item) { return item && item->oshippanashi; };
  if (pushingJumpButton) {
    // The flag is settled before the item runs, so that whatever the item does to it is not
    // overwritten.
    pushingJumpButton = repeats(Slots::selectItemRed);
    jumpExec();
  }
  if (pushingAttackButton) {
    pushingAttackButton = repeats(Slots::selectItemYellow);
    attackExec();
  }
}

void ActionFieldPlayerScript::jumpExec() {
  // `item` is a copy, so it outlasts a change of the slot by the action itself.
  if (const auto item = Slots::selectItemRed) buttonExec(item->className);
}

void ActionFieldPlayerScript::attackExec() {
  if (const auto item = Slots::selectItemYellow) buttonExec(item->className);
}

void ActionFieldPlayerScript::buttonExec(const std::string& itemClassName) {
  if (!bombarding()) stageTools::use(*this, itemClassName);
}

void ActionFieldPlayerScript::updateButtonImage() {
  // Must come first, since both slots are dereferenced below and started() may just have emptied
  // the red one.
  Slots::initSelectItems(*this);
  ActionButtons::show(jumpButton, *Slots::selectItemRed);
  ActionButtons::show(attackButton, *Slots::selectItemYellow);
  if (!afsbs) afsbs = World::any<ActionFieldShortcutButtonsScript>();
  if (afsbs) afsbs->refreshAll();
}

void ActionFieldPlayerScript::openChangeMenu() {
  if (openedChangeMenu || !CommonFunc::singleTouchCheck()) return;
  // The flag takes the result of open(), so a menu that reports failure doesn't block the next
  // try. The callback clears it and shows the new choice.
  openedChangeMenu = Slots::open(*this, Slots::SousaTypeYokoAction, [this] {
    openedChangeMenu = false;
    updateButtonImage();
  });
}
