// From fingers and keys to the player's steps.
#include "core/CommonFunc.h"
#include "engine/ui/Joystick.h"
#include "engine/ui/Pointers.h"
#include "field/FieldCameraScript.h"
#include "field/FieldControl.h"
#include "field/FieldHooks.h"
#include "field/Walking.h"
#include "menu/SettingButtonsScript.h"

void FieldControl::initJujiKey() {
  // Leaves `jujiKeyOn` and `joystick` as they are and builds no controls.
  if (isSideView()) return;
  using Setting = SettingButtonsScript;
  const int type = Setting::moveSettingType;
  if (type == Setting::MOVE_SETTING_TYPE_SWIPE) {
    jujiKeyOn = false;
  } else if (type == Setting::MOVE_SETTING_TYPE_JUJI_RIGHT || type == Setting::MOVE_SETTING_TYPE_JUJI_LEFT) {
    jujiKeyOn = true;
    // First, so that menus and popups are drawn over it.
    if (const auto pad = CommonFunc::createPrefab(World::find("Boad"), "FieldCommon/KeyButtons"))
      pad->setSiblingIndex(0);
  } else if (type == Setting::MOVE_SETTING_TYPE_STICK_RIGHT || type == Setting::MOVE_SETTING_TYPE_STICK_LEFT) {
    jujiKeyOn = false;
    // The object "FieldButtons" overrules the setting: while it exists, the stick goes to the
    // left.
    const bool isRight = type == Setting::MOVE_SETTING_TYPE_STICK_RIGHT && !World::find("FieldButtons");
    joystick = CommonFunc::createPrefab(isRight ? "FieldCommon/JoystickRightCanvas" : "FieldCommon/JoystickLeftCanvas");
  }
}

/// The decoder runs only while he can walk, so it misses a finger that lifts during an event or a battle.
void FieldControl::forgetLiftedTouch() {
  // Any finger still on the screen may belong to the running touch, so the state is cleared only
  // when there is none.
  if (!Input::touches().empty()) return;
  stopSceneReleseFlg = false;
  if (tapFlg) releaseTap();
}

void FieldControl::endTouch() {
  releaseTap();
  stopSceneRelese();
}

void FieldControl::relese() {
  encountFlg = false;
  stand();
}

void FieldControl::callControl() {
  controlable = true;
  // The order decides who steers: arrow keys first, then the cross pad, then a stick, and gestures
  // last. The pad calls the flick methods from its own `frame`, so the decoder must not run beside
  // it.
  if (keyControl() || jujiKeyOn) return;
  if (const auto stick = World::find(JOYSTICK_NAME)) return stickMove(stick->get<Joystick>()->value());
  // A finger on a button is no swipe.
  const auto& touches = Input::touches();
  // Asked only while no tap is running, so a swipe that began on the field goes on when it slides
  // over a button. Two fingers pass too, which pinching needs.
  if (!tapFlg && touches.size() == 1 && Pointers::isTaken(touches[0].id)) return;
  control();
}

/// The arrow keys work like a stick under every setting. True while they steer.
bool FieldControl::keyControl() {
  const auto axis = [](const char* less, const char* more) {
    // Opposite keys held together cancel out to 0.
    return float(Input::isDown(more)) - float(Input::isDown(less));
  };
  const Vec2 axes{axis("left", "right"), axis("down", "up")};
  // Whatever keeps fingers from the middle of the field, such as a popup, holds the keys too.
  const bool wasWalking = std::exchange(walksByKeys_, axes != Vec2() && !Pointers::targetAt({}));
  if (walksByKeys_)
    stickMove(axes);
  else if (wasWalking)
    relese();
  return walksByKeys_;
}

void FieldControl::stickMove(Vec2 axes) {
  // Turns the lean into -1, 0 or 1, so speed doesn't depend on how far the stick leans. With a
  // `joyBuf` of 0.5, 0.6 gives 1 and -0.4 gives 0.
  const auto sign = [this](float axis) { return float(axis > joyBuf) - float(axis < -joyBuf); };
  Vec2 step{sign(axes.x) * spdX, sign(axes.y) * (control3d ? spdZ : spdY)};
  if (!checkControlable() || step == Vec2()) return stand();
  // Facing sideways takes a stronger lean than moving sideways. With `joyBuf` 0.5 and `joyAnimBuf`
  // 0.2, a lean of (0.6, 0.8) moves him diagonally but shows him facing up; from above 0.7 he
  // faces right.
  if (std::abs(axes.x) > joyBuf + joyAnimBuf)
    charaWalk(axes.x > 0 ? direction::right : direction::left);
  else if (step.y != 0)
    charaWalk(axes.y > 0 ? direction::up : direction::down);
  // Keeps a diagonal about as fast as a straight walk: with equal speeds, 0.75 on both axes makes
  // a length of about 1.06 instead of 1.41.
  if (step.x != 0 && step.y != 0) step = step * 0.75f;
  controlTargetTrancerate(control3d ? Vec3{step.x, 0, step.y} : Vec3(step));
}

bool FieldControl::takesGestures() const {
  if (!checkControlable() || jumpFlg) return false;
  // `autoWalkFlg` lets the gesture methods through under every setting, even beside a stick or
  // held arrow keys.
  return autoWalkFlg || (!walksByKeys_ && (useEditorKey || !World::find(JOYSTICK_NAME)));
}

void FieldControl::turnByGesture(int direct) {
  if (takesGestures()) charaStand(reverseControl ? direction::opposite(direct) : direct);
}

void FieldControl::walkByGesture(int direct) {
  if (!takesGestures()) return;
  // `reverseControl` mirrors only the way he faces; the step below uses the direction as it came.
  charaWalk(reverseControl ? direction::opposite(direct) : direct);
  const Vec2 way = direction::vector(direct);
  controlTargetTrancerate(control3d ? Vec3{way.x * spdX, 0, way.y * spdZ} : Vec3{way.x * spdX, way.y * spdY, 0});
}

void FieldControl::controlTargetTrancerate(Vec3 step) {
  encountFlg = true;
  // Only the usual target has its step cut by `allowedStep`, and only in x and y. Anything else
  // that he steers takes the full step.
  if (transTarget == controlTarget) step = {allowedStep(*transTarget, step.xy()), step.z};
  transTarget->setWorldPosition(transTarget->worldPosition() + step);
  // Clears the flag as it reads it, so the hook runs once for each time it was set, after the
  // first step is done.
  if (std::exchange(transBeamCheck, false)) fieldHooks.startSteering(*this);
}

void FieldControl::zoomIn() {
  // The limit is tested before the step, so the last one may pass it by less than `zoomSpd`: with
  // 0.2, a zoom of 2.4 still becomes 2.6.
  if (pinchable && checkControlable() && fieldCamera->cameraZoom < CAMERA_ZOOM_MAX) fieldCamera->cameraZoom += zoomSpd;
}

void FieldControl::zoomOut() {
  if (pinchable && checkControlable() && fieldCamera->cameraZoom > CAMERA_ZOOM_MIN) fieldCamera->cameraZoom -= zoomSpd;
}
