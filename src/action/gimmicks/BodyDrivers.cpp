/*
 * Drives physics bodies tick by tick: pushes one at an interval, keeps one spinning, caps the
 * speed of one and flies a needle that can stick in a wall. The pushing, spinning and flying wait
 * while CommonStatus::fieldStop is set, and their counters wait with them; the speed cap and the
 * choice of a picture by speed go on. Scripts on the same body work on one velocity, so each sees
 * what the others have left of it.
 */
#include "action/gimmicks/BodyDrivers.h"

#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "engine/physics/Contact.h"

static const Register<AddForceTimeSpanScript> registeredForce;
static const Register<AddRotateForceScript> registeredRotate;
static const Register<VelocityLimiter> registeredLimiter;
static const Register<ActionFieldSyurikenScript> registeredSyuriken;

void AddForceTimeSpanScript::created() {
  if (!rb2) rb2 = get<Body>();
  // Converted before started and tick compare it.
  addForceTime = float(CommonFunc::castTime(addForceTime));
}

void AddForceTimeSpanScript::started() {
  if (addForceTime > 0) return;
  rb2->addForce(addForceValue);
  remove();
}

void AddForceTimeSpanScript::tick() {
  if (!CommonStatus::fieldStop && addForceTime > 0) {
    // With a converted interval of 40, ticks_ reads 0 to 39 without a push and 40 on the 41st
    // tick. The increment below follows the reset, so the count goes on from 1 and later pushes
    // come exactly 40 ticks apart.
    if (addForceTime <= float(ticks_)) {
      ticks_ = 0;
      rb2->addForce(addForceValue);
    }
    ticks_++;
  }
  if (!targetSpriteRenderer) return;
  // The solver leaves a resting body a trace of speed.
  const float speed = rb2->velocity.y;
  const auto& pictures = std::abs(speed) < 0.01f ? StopSprite : speed > 0 ? UpSprite : DownSprite;
  // An empty list leaves the last picture in place.
  if (!pictures.empty()) targetSpriteRenderer->sprite = pictures.front();
}

void AddForceTimeSpanScript::describe(Description& d) {
  d.field("rb2", &AddForceTimeSpanScript::rb2);
  d.field("addForceTime", &AddForceTimeSpanScript::addForceTime);
  d.field("addForceValue", &AddForceTimeSpanScript::addForceValue);
  d.field("targetSpriteRenderer", &AddForceTimeSpanScript::targetSpriteRenderer);
  d.field("StopSprite", &AddForceTimeSpanScript::StopSprite);
  d.field("UpSprite", &AddForceTimeSpanScript::UpSprite);
  d.field("DownSprite", &AddForceTimeSpanScript::DownSprite);
}

void AddRotateForceScript::started() {
  // The engine puts the centre of mass of a pinned body at its origin.
  if (CenterOfMassStartZero) Target->freezeX = Target->freezeY = true;
}

void AddRotateForceScript::tick() {
  // The stop is tested first, so the count stands still during it. With a TimeSpan of 3 the count
  // reads 0, 1, 2 and 3 on ticks that return, and the fifth tick sets the speed.
  if (CommonStatus::fieldStop || (TimeSpan > 0 && timeSpanCnt++ <= TimeSpan)) return;
  timeSpanCnt = 0;
  if (RotateVelocity != 0) Target->angularVelocity = RotateVelocity;
}

void AddRotateForceScript::describe(Description& d) {
  d.field("Target", &AddRotateForceScript::Target);
  d.field("TimeSpan", &AddRotateForceScript::TimeSpan);
  d.field("RotateVelocity", &AddRotateForceScript::RotateVelocity);
  d.field("CenterOfMassStartZero", &AddRotateForceScript::CenterOfMassStartZero);
}

void VelocityLimiter::tick() {
  if (!r2d) return;
  // Each axis is capped alone: {20, -20} becomes {15.5, -15.5}, so a diagonal speed can still
  // reach about 21.9.
  const auto capped = [](float speed, float limit) { return std::max(-limit, std::min(speed, limit)); };
  r2d->velocity = {capped(r2d->velocity.x, MaxVelocity.x), capped(r2d->velocity.y, MaxVelocity.y)};
}

// Kept so that a needle that comes loose gets its own team back.
void ActionFieldSyurikenScript::started() { defaultDamageTeam = damageScript->team; }

void ActionFieldSyurikenScript::tick() {
  if (CommonStatus::fieldStop) return;
  // A LifeTime of 300 counts up for 300 ticks and destroys on the next.
  if (lifeTimeCnt < LifeTime)
    lifeTimeCnt++;
  else
    object().destroy();
  // Measures what the solver has left of the velocity given in the last tick, so it has to come
  // before SyurikenForce is written again below.
  const bool isStuck = std::abs(MoveTarget->velocity.x) < 5;
  // The exchange stores the new state and yields the old one, so team and pictures change only
  // when the needle sticks or comes loose.
  if (std::exchange(isSasatta, isStuck) != isStuck) {
    damageScript->team = isStuck ? FieldDamageScript::TEAM_ELECTRIC : defaultDamageTeam;
    showStuck();
  }
  MoveTarget->velocity = SyurikenForce;
}

void ActionFieldSyurikenScript::showStuck() const {
  if (sasattenaiImage) sasattenaiImage->setEnabled(!isSasatta);
  if (sasattaImage) sasattaImage->setEnabled(isSasatta);
}

void ActionFieldSyurikenScript::contactEnter(const Contact& contact) {
  if (!contact.get<ActionFieldSyurikenScript>()) return;
  // Both at once: the other is told of no contact once it is dying.
  contact.object().destroy();
  object().destroy();
}

void ActionFieldSyurikenScript::describe(Description& d) {
  d.field("damageScript", &ActionFieldSyurikenScript::damageScript);
  d.field("MoveTarget", &ActionFieldSyurikenScript::MoveTarget);
  d.field("SyurikenForce", &ActionFieldSyurikenScript::SyurikenForce);
  d.field("sasattenaiImage", &ActionFieldSyurikenScript::sasattenaiImage);
  d.field("sasattaImage", &ActionFieldSyurikenScript::sasattaImage);
  d.field("LifeTime", &ActionFieldSyurikenScript::LifeTime);
}
