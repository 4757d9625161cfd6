/*
 * Holds a player who touches it and shoots him out along the upward axis of `RotateTarget`.
 * `rotateExec` takes him in; then `hold` waits for a button, or a timer runs, until `bombard` sets
 * his velocity and `spin` watches the flight up to `endSpin`. `inPlayer` and the player's `inTaru`
 * mark the stay, his `bombardingTaru` the flight, and they keep him from being taken in twice. A
 * stay has to end with `letOut` and a flight with `endSpin`, or he remains switched off or under
 * the launch's control.
 */
#include "action/gimmicks/ActionFieldTaruScript.h"

#include "action/ActionFieldPlayerScript.h"
#include "action/blocks/Movers.h"
#include "action/gimmicks/ActionFieldWaterScript.h"
#include "action/gimmicks/GimmickParts.h"
#include "engine/physics/Contact.h"
#include "menu/AudioScript.h"

namespace {

const Register<ActionFieldTaruScript> registered;

/// A launch lasts while the player is faster than this on one axis.
constexpr float flightSpeed = 5;
/// What a tick on the ground leaves of a launch's speed. The player's own collider has no friction.
constexpr float skid = 0.8f;

}  // namespace

void ActionFieldTaruScript::started() {
  if (angle != 0) RotateTarget->setAngle(angle);
  // The carrier noted the angle that it keeps before the options turned the barrel.
  if (koutenScript) koutenScript->PositionTargetStartRotation = RotateTarget->rotation();
  if (isAutoBombard) return;
  // Indexed by `RotateDirectType`, so the order must match the enum's: `Left` is 2.
  const Sprite faces[] = {RotateDirectNoneSprite, RotateDirectRightSprite, RotateDirectLeftSprite};
  TaruZenmenSpriteRenderer->sprite = faces[std::clamp(int(RotateDirect), 0, 2)];
}

// Asks again while the contact lasts, so a player refused at first, for being enlarged for
// instance, is taken in once the reason has gone.
void ActionFieldTaruScript::contactStay(const Contact& contact) {
  if (const auto player = contact.get<ActionFieldPlayerScript>()) rotateExec(*player);
}

void ActionFieldTaruScript::rotateExec(ActionFieldPlayerScript& player) {
  const bool isEnlarged = player.object().scale().x > 1.1f;
  if (isEnlarged || inPlayer || player.bombardingTaru.get() == this || player.inTaru) return;
  // Ended here, so that the other barrel can't end this one's launch a tick later.
  if (auto* last = dynamic_cast<ActionFieldTaruScript*>(player.bombardingTaru.get())) last->endSpin(player);
  inPlayer = player.inTaru = true;
  player_ = player;
  player.object().setWorldPosition(PositionTarget->worldPosition());
  player.object().setActive(false);
  player.allRelease();
  releaseAny(player);
  iriCharaSr->sprite = player.spriteRenderer->sprite;
  iriCharaSr->setEnabled(true);
  if (RotateSpeed != 0 && koutenScript) koutenScript->RotationLockDisable = true;
  if (!isAutoBombard) return hold(player);
  // A value of 1500 waits 1.5 seconds. Without `hold`, this kind neither turns by itself nor
  // listens to the buttons.
  after(this, autoBombardMilliSecound / 1000.0, [this] {
    if (player_) bombard(*player_);
  });
}

void ActionFieldTaruScript::hold(ActionFieldPlayerScript& player) {
  holding_ = eachTick(this, [this] {
    if (!player_) return false;
    player_->object().setWorldPosition(PositionTarget->worldPosition());
    // A `RotateSpeed` of 8 and a `koutenSpd` of 2 turn it by 10 degrees a tick. To the right the
    // angle falls; `None` turns the same way as `Left`.
    const float speed = RotateSpeed + (RotateSpeed != 0 && koutenScript ? koutenScript->koutenSpd : 0);
    if (IsAutoRotate)
      RotateTarget->setAngle(RotateTarget->angle() + (RotateDirect == RotateDirectType::Right ? -speed : speed));
    player_->readKeys();  // he is switched off, and so is his own tick
    return true;
  });
  // Either button fires. The other one's handler is still waiting afterwards, and `inPlayer` makes
  // it do nothing while he is outside.
  for (const auto& button : {player.attackButton, player.jumpButton})
    if (button)
      button->onDown.once(this, [this] {
        if (inPlayer && player_) bombard(*player_);
      });
}

void ActionFieldTaruScript::letOut(ActionFieldPlayerScript& player) {
  holding_.end();
  inPlayer = player.inTaru = false;
  player.object().setActive(true);
}

void ActionFieldTaruScript::bombard(ActionFieldPlayerScript& player) {
  letOut(player);
  iriCharaSr->setEnabled(false);
  if (koutenScript) {
    koutenScript->RotationLockDisable = false;
    // The barrel may have turned since the carrier noted its angle, so the new one is handed over
    // as the one to keep.
    koutenScript->PositionTargetStartRotation = RotateTarget->worldRotation();
  }
  AudioScript::startSE_Taru();
  // An angle of 0 gives (0, 1) and 90 gives (-1, 0). A force of 50 then sets a velocity of (-50,
  // 0), whatever he had before.
  const Vec2 axis = (RotateTarget->worldRotation() * Vec3(0, 1)).xy();
  player.rig->velocity = axis * BombardForce;
  player.isForceVelocityChanging = true;
  player.bombardingTaru = this;
  releaseAny(player);
  spin(player);
  if (const auto blast = gimmickParts::spawn(bomardEffectPrefab, object().worldPosition() + axis))
    blast->setScale({2, 2, 2});
}

void ActionFieldTaruScript::spin(ActionFieldPlayerScript& player) {
  player_ = player;
  spinning_ = eachTick(this, [this, launch = player.rig->velocity, ticks = 0, wasLevel = false]() mutable {
    if (!player_) return;
    Vec2& velocity = player_->rig->velocity;
    // Water around the barrel stops him as he comes out; he would fall back in for ever.
    if (ticks <= 1 && player_->inWater()) velocity = launch;
    // Gravity has had no effect for a whole step: something carries him.
    const bool isLevel = ticks > 0 && std::abs(velocity.y) < 0.05f;
    // Needs two level ticks in a row, so a lone one at the top of an arc costs no speed. From 50,
    // eleven reductions to 0.8 leave about 4.3, which ends the flight.
    if (std::exchange(wasLevel, isLevel) && isLevel) velocity.x *= skid;
    // Each axis is tested alone: (4, 4) no longer counts as flying.
    const bool isFlying = std::abs(velocity.x) > flightSpeed || std::abs(velocity.y) > flightSpeed;
    if (ticks++ >= BombardTime || !isFlying) return endSpin(*player_);
    GameObject& figure = player_->object();
    figure.setAngle(figure.angle() + (RotateDirect == RotateDirectType::Right ? -30 : 30));
  });
}

void ActionFieldTaruScript::endSpin(ActionFieldPlayerScript& player) {
  spinning_.end();
  player.isForceVelocityChanging = false;
  player.bombardingTaru = nullptr;
  player.object().setAngle(0);
}

// A barrel that goes must not leave the player switched off or in flight.
void ActionFieldTaruScript::destroyed() {
  // `player_` stays set after a flight, so `inPlayer` and `bombardingTaru` decide what is left to
  // undo.
  if (!player_ || player_->object().isDying()) return;
  if (inPlayer) letOut(*player_);
  if (player_->bombardingTaru.get() == this) endSpin(*player_);
}

void ActionFieldTaruScript::releaseAny(ActionFieldPlayerScript& player) {
  for (const auto& ground : std::vector(player.onGrounds()))
    if (ground) ground->PlayerExitGround();
  // Walks a copy, since `waterOut` erases this water from the player's own list.
  for (const auto& volume : std::vector(player.inWarterCnt))
    if (auto* water = dynamic_cast<ActionFieldWaterScript*>(volume.get())) water->waterOut(player.object(), false);
}

void ActionFieldTaruScript::describe(Description& d) {
  d.field("RotateTarget", &ActionFieldTaruScript::RotateTarget);
  d.field("PositionTarget", &ActionFieldTaruScript::PositionTarget);
  d.field("angle", &ActionFieldTaruScript::angle);
  d.field("RotateSpeed", &ActionFieldTaruScript::RotateSpeed);
  d.field("BombardForce", &ActionFieldTaruScript::BombardForce);
  d.field("BombardTime", &ActionFieldTaruScript::BombardTime);
  d.field("iriCharaSr", &ActionFieldTaruScript::iriCharaSr);
  d.field("RotateDirect", &ActionFieldTaruScript::RotateDirect);
  d.field("TaruZenmenSpriteRenderer", &ActionFieldTaruScript::TaruZenmenSpriteRenderer);
  d.field("RotateDirectNoneSprite", &ActionFieldTaruScript::RotateDirectNoneSprite);
  d.field("RotateDirectRightSprite", &ActionFieldTaruScript::RotateDirectRightSprite);
  d.field("RotateDirectLeftSprite", &ActionFieldTaruScript::RotateDirectLeftSprite);
  d.field("isAutoBombard", &ActionFieldTaruScript::isAutoBombard);
  d.field("autoBombardMilliSecound", &ActionFieldTaruScript::autoBombardMilliSecound);
  d.field("IsAutoRotate", &ActionFieldTaruScript::IsAutoRotate);
  d.field("koutenScript", &ActionFieldTaruScript::koutenScript);
  d.field("bomardEffectPrefab", &ActionFieldTaruScript::bomardEffectPrefab);
}
