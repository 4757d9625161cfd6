/*
 * Moves an object towards one of two goals on each tick that the field runs: the lure while it
 * lies within `range`, otherwise the position stored at start. Both trips go through walkTo, whose
 * result tells when the lure is reached. Two timers then decide when the lure is destroyed and
 * when the way back begins.
 */
#include "field/objects/FieldDoorkeeperScript.h"

#include "field/FieldControl.h"
#include "field/FieldPause.h"
#include "field/objects/ObjectParts.h"

static const Register<FieldDoorkeeperScript> registered;

namespace {

// In cells a second.
constexpr float hungrySpeed = 2.6f, fedSpeed = 1.5f;
constexpr float mealSeconds = 2.5f, napSeconds = 4, reach = 0.8f;

}  // namespace

void FieldDoorkeeperScript::started() { post_ = object().worldPosition().xy(); }

void FieldDoorkeeperScript::tick() {
  const auto player = FieldControl::find();
  if (!fieldRuns() || (player && player->stop)) return;
  const auto lure = World::find("フォアグラ_実体");
  const bool isLured = lure && (lure->worldPosition() - object().worldPosition()).xy().length() <= range;
  objectParts::show(object().child("Heart"), isLured);
  if (!isLured) {
    // A lure that leaves the range costs the whole meal so far.
    eatenSeconds_ = 0;
    dozeSeconds_ -= Time::delta();
    if (dozeSeconds_ <= 0) walkTo(post_, fedSpeed, 0.01f);
    return;
  }
  if (!walkTo(lure->worldPosition().xy(), hungrySpeed, reach)) return;
  dozeSeconds_ = napSeconds;
  eatenSeconds_ += Time::delta();
  if (eatenSeconds_ >= mealSeconds) lure->destroy();
}

bool FieldDoorkeeperScript::walkTo(Vec2 place, float speed, float gap) {
  const Vec2 way = place - object().worldPosition().xy();
  const float distance = way.length();
  if (distance <= gap) return true;
  // The step is capped at the distance, so it cannot overshoot; the check above keeps the divisor
  // above zero.
  object().setWorldPosition(object().worldPosition() + way * (std::min(speed * Time::delta(), distance) / distance));
  return false;
}

void FieldDoorkeeperScript::describe(Description& d) { d.field("range", &FieldDoorkeeperScript::range); }
