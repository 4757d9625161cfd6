/*
 * Carries a body's values into Box2D before a tick and brings the resulting movement back to its
 * object. A tick goes through place() and load(), then begin() for a number of steps, and after
 * each step takeBack() and one movePart() for each of the `parts`. Movement is measured from
 * centre_, origin_ and angle_, which begin() and the last part note. version_ tells whether the
 * object changed since both agreed, so that place() copies it only then.
 */
#include "engine/physics/Mover.h"

#include <algorithm>
#include <cmath>

#include "engine/Log.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Shape.h"

namespace engine {
namespace {

b2BodyType toBox2d(BodyType type) {
  return type == BodyType::Static ? b2_staticBody : type == BodyType::Kinematic ? b2_kinematicBody : b2_dynamicBody;
}

/// What isn't a number would spread to all that a body touches.
bool isNumber(Vec2 v) { return std::isfinite(v.x) && std::isfinite(v.y); }

// So heavy that nothing moves it; Box2D has no frozen axes.
constexpr float immovable = 1e8f;

}  // namespace

Mover::Mover(Body& b, b2World& w) : body(b), world(w) {
  b2BodyDef def;
  def.allowSleep = false;
  def.type = toBox2d(body.type);
  inner = world.CreateBody(&def);
}

// Shapes go first: release() destroys their fixtures through the body, which must still exist, and
// takes each off the list, which ends the loop. Box2D destroys joint_ with the body. Space::step()
// drops movers whose `inner` is null.
void Mover::end() {
  while (!shapes.empty()) shapes.back()->release();
  world.DestroyBody(inner);
  if (rail_) world.DestroyBody(rail_);
  inner = nullptr;
}

void Mover::place() {
  GameObject& object = body.object();
  if (placed_ && version_ == object.version()) return;
  if (!isNumber(object.worldPosition().xy())) {
    log::error("{} was put at a place that is not a number", object.name());
    const Vec2 last = fromBox2d(inner->GetPosition());
    object.setPosition(object.parent() ? object.parent()->world().inverse().point(last) : Vec3(last));
  }
  const float angle = radians(object.worldRotation().eulerAngles().z);
  inner->SetTransform(toBox2d(object.worldPosition().xy()), angle);
  placed_ = true;
  version_ = object.version();
}

void Mover::refuseNonNumbers() {
  if (isNumber(body.velocity) && isNumber(body.force_) && std::isfinite(body.angularVelocity + body.torque_)) return;
  log::error("{} was given a speed or force that is not a number", body.object().name());
  body.velocity = body.force_ = {};
  body.angularVelocity = body.torque_ = 0;
}

void Mover::load(float seconds, bool isCrowd) {
  footholds = neighbours = 0;
  refuseNonNumbers();
  const bool stuck = body.isPinned();
  const b2BodyType type = toBox2d(body.type);
  // Box2D computes the mass anew from the fixtures when the type or the fixed rotation changes,
  // which would undo loadMass().
  if (inner->GetType() != type) inner->SetType(type), massDue = true;
  if (inner->IsEnabled() != body.simulated) inner->SetEnabled(body.simulated);
  if (inner->IsFixedRotation() != body.freezeRotation) inner->SetFixedRotation(body.freezeRotation), massDue = true;
  if (massDue || mass_ != body.mass || stuck_ != stuck) loadMass(stuck);
  loadRail();
  if (body.freezeX) body.velocity.x = 0;
  if (body.freezeY) body.velocity.y = 0;
  before = body.velocity;
  const float weight = body.gravityScale * inner->GetMass() * -Physics::gravity;
  force_ = stuck || type != b2_dynamicBody ? Vec2() : Vec2{0, weight} + body.force_;
  torque_ = body.torque_;
  body.force_ = {};
  body.torque_ = 0;
  // Comes before countSteps(), which then has only the shortened way to cover.
  if (isCrowd && isLoose() && !body.meetsAll) slowDown(seconds);
  steps = countSteps(seconds);
}

float Mover::wayAhead(float seconds) const {
  // Bodies that aren't dynamic have no mass in Box2D. Their force is zero, and zero times an
  // infinite quotient would be NaN.
  const Vec2 gain = force_ == Vec2() ? Vec2() : force_ * (seconds / inner->GetMass());
  return (body.velocity + gain).length() * seconds / (1 + seconds * std::max(body.drag, 0.0f));
}

/// In a large crowd Box2D doesn't look what lies on a body's way.
void Mover::slowDown(float seconds) {
  constexpr float longest = 0.4f;  // slips through no floor
  // The way is proportional to speed and force, so both take the same share: a way of 2 gives 0.2.
  // A way of zero gives infinity and changes nothing.
  const float share = longest / wayAhead(seconds);
  if (share >= 1) return;
  body.velocity = body.velocity * share;
  force_ = force_ * share;
}

int Mover::countSteps(float seconds) const {
  constexpr float longest = 0.99f * b2_maxTranslation;  // Box2D moves none farther in a step
  if (!inner->IsEnabled() || inner->GetType() == b2_staticBody) return 1;
  const float way = wayAhead(seconds);
  // With Box2D's usual limit of 2 a step covers 1.98, so a way of 3 takes two steps and one of 5
  // takes four. Longer ways than 16 steps cover still get 16.
  const auto enough = std::ranges::find_if(turns, [&](int count) { return way <= longest * float(count); });
  return enough == turns.end() ? turns.back() : *enough;
}

void Mover::begin(int turn, float seconds) {
  const bool goes = steps == turn;
  turn_ = float(turn);
  restVelocity_ = goes ? Vec2() : body.velocity;
  restAngularVelocity_ = goes ? 0 : body.angularVelocity;
  inner->SetAwake(goes);  // a body that falls asleep loses its speed
  if (goes) {
    // Forces and drag act once a tick. Box2D forgets forces after a step, but not drag.
    const float drag = std::max(body.drag, 0.0f), angularDrag = std::max(body.angularDrag, 0.0f);
    // A way of 3 takes two steps at half the speed, each lasting the whole tick and covering 1.5.
    // Drag is worked into the factor, since damping would act in every step. takeBack() multiplies
    // the speed by the number again.
    const float part = turn == 1 ? 1 : 1 / (1 + seconds * drag) / turn_;
    const float angularPart = turn == 1 ? 1 : 1 / (1 + seconds * angularDrag) / turn_;
    inner->SetLinearDamping(turn == 1 ? drag : 0);
    inner->SetAngularDamping(turn == 1 ? angularDrag : 0);
    inner->SetLinearVelocity(toBox2d(body.velocity * part));
    inner->SetAngularVelocity(radians(body.angularVelocity) * angularPart);
    inner->ApplyForceToCenter(toBox2d(force_ * part), true);
    inner->ApplyTorque(torque_ * angularPart, true);
  }
  notePlace();
}

void Mover::notePlace() {
  centre_ = inner->GetWorldCenter();
  origin_ = inner->GetPosition();
  angle_ = inner->GetAngle();
}

void Mover::loadMass(bool stuck) {
  massDue = false;
  mass_ = body.mass;
  stuck_ = stuck;
  inner->ResetMassData();
  b2MassData data;
  inner->GetMassData(&data);
  const float mass = std::max(body.mass, 0.0001f);
  data.I = data.mass > 0 && data.I > 0 ? data.I * mass / data.mass : mass;
  data.mass = mass;
  if (stuck) {
    // Box2D gives the inertia about the body's origin. Without mass times squared distance it is
    // that about the centre of mass, which then moves to the origin, so a stuck body turns about
    // its origin.
    data.I = std::max(data.I - mass * b2Dot(data.center, data.center), 0.0001f);
    data.center.SetZero();
    data.mass = immovable;
  }
  inner->SetMassData(&data);
}

void Mover::loadRail() {
  const bool wanted = body.freezeX != body.freezeY && inner->GetType() == b2_dynamicBody;
  if (joint_ && (!wanted || railX_ != body.freezeX)) {
    world.DestroyJoint(joint_);
    joint_ = nullptr;
  }
  if (!wanted) return;
  if (!rail_) {
    const b2BodyDef def;
    rail_ = world.CreateBody(&def);
  }
  // The line goes through the body's present place; a rail left behind would pull back a body that
  // was moved from outside.
  rail_->SetTransform(inner->GetPosition(), 0);
  if (joint_) return;
  railX_ = body.freezeX;
  b2WheelJointDef def;
  def.bodyA = rail_;
  def.bodyB = inner;
  def.localAxisA = railX_ ? b2Vec2(0, 1) : b2Vec2(1, 0);
  joint_ = world.CreateJoint(&def);
}

void Mover::goInstead(Vec2 way) {
  // `way` is that of the centre of mass, but SetTransform() takes the origin, so the origin shifts
  // by the difference.
  const b2Vec2 off = centre_ + toBox2d(way) - inner->GetWorldCenter();
  inner->SetTransform(inner->GetPosition() + off, inner->GetAngle());
  inner->SetLinearVelocity({0, 0});
}

bool Mover::takeBack() {
  if (!inner->IsEnabled() || inner->GetType() == b2_staticBody) return false;
  body.velocity = restVelocity_ + fromBox2d(inner->GetLinearVelocity()) * turn_;
  body.angularVelocity = restAngularVelocity_ + degrees(inner->GetAngularVelocity()) * turn_;
  if (body.freezeX) body.velocity.x = 0;
  if (body.freezeY) body.velocity.y = 0;
  constexpr float longest = 1;
  // A way of 3.2 makes four parts of 0.8.
  parts = std::max(1, int(std::ceil((inner->GetWorldCenter() - centre_).Length() / longest)));
  return inner->GetWorldCenter() != centre_ || inner->GetAngle() != angle_;
}

int Mover::depth() const {
  int depth = 0;
  for (const GameObject* o = body.object().parent(); o; o = o->parent()) depth++;
  return depth;
}

void Mover::movePart() {
  // Applies the displacement, not the position, so that a parent that moved in the same step carries the object along
  // and unchanged coordinates stay exact.
  GameObject& object = body.object();
  // Each part is a share of what is left: a way of 3 goes as a third of 3, half of 2, then the
  // whole rest, so rounding leaves nothing over.
  const auto share = [this](auto whole) { return parts > 1 ? 1.0f / float(parts) * whole : whole; };
  const float turn = share(inner->GetAngle() - angle_);
  Vec2 way = fromBox2d(share(turn == 0 ? inner->GetWorldCenter() - centre_ : inner->GetPosition() - origin_));
  if (body.freezeX) way.x = 0;
  if (body.freezeY) way.y = 0;
  if (turn != 0) object.setWorldRotation(Quat::turn(degrees(turn)) * object.worldRotation());
  if (way != Vec2()) object.setWorldPosition(object.worldPosition() + Vec3(way));
  if (parts-- > 1) {
    centre_ += toBox2d(way);
    origin_ += toBox2d(way);
    angle_ += turn;
    return;
  }
  notePlace();
  version_ = object.version();
  // False where the object ended elsewhere than its Box2D body, as when a parent carried it along;
  // place() then copies its position before the next tick.
  placed_ = (fromBox2d(inner->GetPosition()) - object.worldPosition().xy()).length() < 1e-4f;
}

}  // namespace engine
