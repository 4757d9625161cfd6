// The controls on the screen: the cross keys and the joystick.
#include "field/FieldKeyButtonsScript.h"

#include "core/look/Look.h"
#include "engine/draw/Canvas.h"
#include "field/FieldControl.h"
#include "menu/SettingButtonsScript.h"

namespace {

/// The controls' own zero, this far above the lower edge of the screen, or above the tutorial's menu bar.
Ref<GameObject> aboveBottom(GameObject& object, float height) {
  // Twice the height puts the middle, from which children are placed, at `height` above the lower
  // edge: 270 makes a box 540 high.
  object.setSize({canvas::width, 2 * height});
  const auto anchor = object.add<Anchor>();
  const auto menuBar = World::find("BottomButtons");
  anchor->bottom = menuBar ? menuBar->size().y : 0;
  anchor->arrange();
  return object;
}

void buildJoystick(GameObject& root, float x) {
  // Below the field's canvas and a battle's, so that their popups cover it.
  root.add<Canvas>()->order = -1;
  // The name matters: `FieldControl` looks the stick up by it, and takes no swipes while it finds
  // one.
  look::stick(aboveBottom(*GameObject::make("Holder", root), 270), FieldControl::JOYSTICK_NAME, {x, 0});
}

const DefineTemplate pad("FieldCommon/KeyButtons", FieldKeyButtonsScript::build);
const DefineTemplate rightStick("FieldCommon/JoystickRightCanvas", [](GameObject& root) { buildJoystick(root, 240); });
const DefineTemplate leftStick("FieldCommon/JoystickLeftCanvas", [](GameObject& root) { buildJoystick(root, -240); });

}  // namespace

void FieldKeyButtonsScript::build(GameObject& root) {
  aboveBottom(root, 540);
  const auto script = root.add<FieldKeyButtonsScript>();
  // `created` places both groups, so they must be set before it runs.
  script->jujiButtons = look::group(root, "JujiButtons", {});
  const look::CrossKeys keys = look::crossKeys(script->jujiButtons, {});
  script->bind(PUSHING_UP, keys.up);
  script->bind(PUSHING_RIGHT, keys.right);
  script->bind(PUSHING_DOWN, keys.down);
  script->bind(PUSHING_LEFT, keys.left);
  script->scaleButtons = look::group(root, "ScaleButtons", {});
  script->bind(PUSHING_KAKUDAI, look::padButton(script->scaleButtons, "KakudaiButton", {70, 300}, "plus", 100));
  script->bind(PUSHING_SYUKUSYOU, look::padButton(script->scaleButtons, "SyukusyouButton", {70, 180}, "minus", 100));
}

// `push` finds the buttons by their `Pushing` value, so each value from `PUSHING_UP` to
// `PUSHING_SYUKUSYOU` must be bound before the first push. Enter and exit are used instead of
// clicks, so a finger can slide from key to key.
void FieldKeyButtonsScript::bind(Pushing which, const Ref<Button>& button) {
  buttons_[which] = button;
  button->onEnter.listen(*this, [this, which] { push(which); });
  button->onExit.listen(*this, [this, which] { release(which); });
}

void FieldKeyButtonsScript::created() {
  using Setting = SettingButtonsScript;
  fc = FieldControl::find();
  const int type = Setting::moveSettingType;
  // The pad is of use only under its own two settings; under another one it removes itself.
  if (type != Setting::MOVE_SETTING_TYPE_JUJI_RIGHT && type != Setting::MOVE_SETTING_TYPE_JUJI_LEFT)
    return object().destroy();
  // The action buttons take the right side, and switch zooming off.
  const bool hasTools = bool(World::find("FieldButtons"));
  // The tools overrule the setting, as they do for the stick.
  const bool isRight = type == Setting::MOVE_SETTING_TYPE_JUJI_RIGHT && !hasTools;
  scaleButtons->setActive(!hasTools);
  jujiButtons->setPosition({isRight ? 200.0f : -200.0f, -280});
  scaleButtons->setPosition({isRight ? 250.0f : -390.0f, -200});
}

void FieldKeyButtonsScript::push(Pushing button) {
  // Indexed by the pushed button, this gives the one to lock: `PUSHING_UP` locks the down key.
  // `PUSHING_NON` stands for itself, which the loop below doesn't reach, so pushing it unlocks all
  // of them.
  constexpr Pushing opposites[] = {PUSHING_NON,   PUSHING_DOWN,      PUSHING_LEFT,   PUSHING_UP,
                                   PUSHING_RIGHT, PUSHING_SYUKUSYOU, PUSHING_KAKUDAI};
  pushing = button;
  for (int i = PUSHING_UP; i <= PUSHING_SYUKUSYOU; i++) buttons_[size_t(i)]->interactable = i != opposites[button];
}

void FieldKeyButtonsScript::release(Pushing button) {
  // When a finger slides to a neighbour, the new key may be entered before the old one is left.
  // The late exit must not end the new press.
  if (pushing != button) return;
  // The arrow keys follow each other in the order of the directions, so the difference is the
  // direction: up gives 0 and left gives 3. The zoom buttons come after them and turn nobody.
  if (button <= PUSHING_LEFT && fc->checkControlable()) fc->charaStand(button - PUSHING_UP);
  releaseCommon();
}

void FieldKeyButtonsScript::releaseCommon() {
  // Ends the tap in the decoder too, then unlocks the buttons through `PUSHING_NON`.
  fc->releaseTap();
  push(PUSHING_NON);
}

void FieldKeyButtonsScript::frame() {
  // Only a press is ended, or a queued walk would be shown standing.
  if (!fc->controlable && pushing != PUSHING_NON) releaseCommon();
  // Runs in each frame while a button is held, so holding makes one step or one zoom step a frame.
  // The vertical names are swapped because `flickDown` is the one that walks up.
  switch (pushing) {
    case PUSHING_UP:
      return fc->flickDown();
    case PUSHING_RIGHT:
      return fc->flickRight();
    case PUSHING_DOWN:
      return fc->flickUp();
    case PUSHING_LEFT:
      return fc->flickLeft();
    case PUSHING_KAKUDAI:
      return fc->pinchOutX();
    case PUSHING_SYUKUSYOU:
      return fc->pinchInX();
    case PUSHING_NON:
      return;
  }
}
