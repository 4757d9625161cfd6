// The equipment that moves the player himself.
#include "action/tools/StageTools.h"
#include "core/CommonFunc.h"
#include "core/behaviours/Zanzou.h"
#include "core/status/Field.h"
#include "field/objects/FieldHeartsScript.h"
#include "menu/AudioScript.h"

namespace stageTools {
namespace {

// Ticks are counted from 0 and braking adds 1 a tick from tick 40, so the last possible tick, 59,
// subtracts 20. A slide that starts at 15 reaches zero on tick 54.
constexpr int dashTicks = 20, slideTicks = 60, slideBrakesFrom = 40;
constexpr float slideBottom = -0.2f;

/// Owns the player's velocity while the attack button is held, for at most `ticks` ticks of the running field. `step`
/// is told the tick's number, is not called while a wall is ahead, and returns false to end early.
void driveBody(Player& player, int ticks, std::function<bool(int)> step, std::function<void()> end) {
  AudioScript::startSE_Hyu1();
  eachTick(player, [&player, ticks, step, end, tick = 0]() mutable {
    // A stopped field keeps the drive alive without using up its ticks.
    if (CommonStatus::fieldStop) return true;
    if (player.pushingAttackButton_nonOshipa && tick < ticks) {
      player.isForceVelocityChanging = true;
      if (tick % 2 == 0) CommonFunc::Zanzou(*player.spriteRenderer, 0.5f, {}, {}, 1, player.object(), 0.1f);
      // The tick is counted before the wall is tested, so holding the button against a wall still
      // runs the drive out.
      const int now = tick++;
      // When the step returns false, control falls through and the body is released in this same
      // tick.
      if (player.isFacingWall() || step(now)) return true;
    }
    // A barrel may have taken him over meanwhile.
    player.isForceVelocityChanging = player.bombarding();
    player.resetGravity();
    end();
    return false;
  });
}

void showSliding(Player& player) { player.SetOverrideSprite("CharaChip/ギコゲットチップ", player.directRight ? 1 : 0); }

// Both ends of the slide go through here so that the flags and the two hit areas change together.
// gikoDashing is also what gikoSyuzu tests before it starts.
void setSliding(Player& player, bool isSliding) {
  player.gikoDashing = player.fhs->IsMuteki = isSliding;
  player.footAtari->setEnabled(!isSliding);
  player.gikoDashAtari->object().setActive(isSliding);
}

}  // namespace

void slowfall(Player& player) {
  if (!player.jumping || !player.IsFall()) return;
  // Gravity pulls again after this, so the fall stays slow only while the call is repeated. The
  // effect is made on the first of these calls and kept in angelParticle.
  player.rig->velocity.y = -1;
  if (!player.angelParticle)
    player.angelParticle = CommonFunc::createPrefab(player.object(), "ActionField/エンジェルブーツ");
}

void endSlowFall(Player& player) {
  // Clearing the field first lets a new slow fall make its own effect while the old one waits out
  // its 5 seconds.
  const auto effect = std::exchange(player.angelParticle, nullptr);
  if (!effect) return;
  effect->child("Emitter")->setActive(false);
  after(effect, 5, [effect] { effect->destroy(); });
}

void moreDash(Player& player, float dashSpd) {
  if (std::exchange(player.dashing, true)) return;
  const auto step = [&player, dashSpd](int) {
    // Facing is read anew each tick, so turning round reverses the dash. The zero vertical speed
    // and zero gravity keep it level until driveBody resets the gravity.
    player.rig->velocity = {(player.transSpd + dashSpd) * player.facing(), 0};
    player.rig->gravityScale = 0;
    return true;
  };
  driveBody(player, dashTicks, step, [&player] { player.dashing = false; });
}

void gikoSyuzu(Player& player, float dashSpd) {
  // A second start would save the flattened outline as the standing one, and the end would then
  // restore the wrong shape.
  if (player.gikoDashing) return;
  setSliding(player, true);
  // The lowest outline point tells how far to lift him at the end: with a standing bottom of -0.5
  // that is -0.2 + 0.5 = 0.3, times his scale.
  const float standingBottom = std::ranges::min(player.playerAtari->points, {}, &Vec2::y).y;
  const auto outline = std::exchange(player.playerAtari->points,
                                     {{-0.2f, slideBottom}, {0.2f, slideBottom}, {0.2f, -0.1f}, {-0.2f, -0.1f}});
  const Vec2 groundOffset = std::exchange(player.groundAtari->offset, {0, -0.3f});
  const Vec2 headOffset = std::exchange(player.headAtari->offset, {0, -0.1f});
  showSliding(player);

  const auto step = [&player, dashSpd, friction = 0.0f](int tick) mutable {
    showSliding(player);
    // Friction grows only when the step is called, so ticks spent facing a wall add no braking.
    if (tick >= slideBrakesFrom) friction++;
    const float speed = player.transSpd + dashSpd - friction;
    if (speed > 0) player.rig->velocity.x = speed * player.facing();
    return speed > 0;
  };
  // The saved shapes are captured by copy because this runs many ticks after gikoSyuzu has
  // returned.
  driveBody(player, slideTicks, step, [=, &player] {
    setSliding(player, false);
    player.playerAtari->points = outline;
    player.groundAtari->offset = groundOffset;
    player.headAtari->offset = headOffset;
    player.DeleteOverrideSprite();
    // Or his feet would be in the ground.
    player.object().setWorldPosition(ahead(player, 0, slideBottom - standingBottom));
  });
}

}  // namespace stageTools
