/*
 * Slides the player over ice and ends the slide. The first touch fixes the direction, moveTarget
 * renews the speed for as long as he gets ahead, and stop tiles end the slide by direction or when
 * he hardly moves. The slide's flags and direction are static, so all ice shares one slide, while
 * each behaviour remembers its own last position.
 */
#include "core/status/Field.h"
#include "engine/physics/Body.h"
#include "field/FieldControl.h"
#include "field/tiles/TileScripts.h"

static const Register<IceTileScript> registeredIce;
static const Register<IceStopTileScript> registeredStop;

void IceTileScript::push(FieldControl& fc) {
  if (direction::isValid(slipDirect)) fc.get<Body>()->velocity = direction::vector(slipDirect) * Velocity;
}

void IceTileScript::touch(FieldControl& fc) {
  if (std::exchange(slipFlg, true)) return;
  if (moveSpd == 0) moveSpd = 0.1f;
  if (direction::isValid(CommonStatus::playerDirect)) slipDirect = CommonStatus::playerDirect;
  push(fc);
}

void IceTileScript::moveTarget(FieldControl& fc) {
  const Vec2 now = fc.object().worldPosition().xy();
  const auto isBlocked = [&] {
    const Vec2 moved = now - *before_;
    // With a moveSpd of 0.1 the limit is about 0.067, so a step of 0.05 counts as blocked. Only
    // the axis of the slide is compared.
    return std::abs(direction::isHorizontal(slipDirect) ? moved.x : moved.y) <= moveSpd / 1.5f;
  };
  if (!slipFlg || (before_ && isBlocked())) return fc.setSlip(false);
  moving = true;
  fc.setSlip(true);
  before_ = now;
  push(fc);
}

bool IceStopTileScript::stopsFacing() const {
  return std::ranges::count(stopPlayerDirects, CommonStatus::playerDirect) > 0;
}

void IceStopTileScript::touch(FieldControl& fc) {
  before_.reset();
  if (fc.slip && stopsFacing()) fc.setSlip(false);
}

void IceStopTileScript::enterApply(FieldControl& fc) {
  if (!fc.slip) return;
  const Vec2 now = fc.object().worldPosition().xy();
  const bool hasStopped = before_ && std::abs(now.x - before_->x) <= 0.08f && std::abs(now.y - before_->y) <= 0.08f;
  // Eleven calls may pass while he slides; the twelfth finds the count at 11 and ends the slide
  // even if he still moves.
  if (slipingCnt_ > 10 || hasStopped) {
    slipingCnt_ = 0;
    return fc.setSlip(false);
  }
  slipingCnt_++;
  before_ = now;
  if (!IceTileScript::moving && stopsFacing()) fc.setSlip(false);
}
