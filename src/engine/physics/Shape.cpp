/*
 * Turns a collider into Box2D fixtures for the solid contacts and into parts in the world for the
 * overlap pass. fit() comes before the step: it reads the collider's values, attaches the shape to
 * its carrier and builds what differs. see() comes after movement and places the same parts by the
 * object's transform. Each remembers the object's version for itself, and fresh_ hands a change of
 * values from fit() on to see().
 */
#include "engine/physics/Shape.h"

#include <algorithm>

namespace engine {
namespace {
unsigned long nextSerial = 0;
}

bool listens(const GameObject& object) {
  for (const auto& component : object.components())
    if (component->type().handlers & HandlesContact) return true;
  return false;
}

// Affine

Affine Affine::of(const GameObject& object) {
  const float* m = object.world().m;
  return {{m[0], m[1]}, {m[4], m[5]}, {m[12], m[13]}};
}

Convex Affine::operator()(const Convex& shape) const {
  Convex result;
  result.count = shape.count;
  result.radius = shape.radius * std::max(x.length(), y.length());
  for (int i = 0; i < shape.count; i++) result.points[size_t(i)] = (*this)(shape.points[size_t(i)]);
  // A mirroring transform turns the direction of the corners around; reversed, they are
  // counter-clockwise again.
  if (x.x * y.y - x.y * y.x < 0) std::reverse(result.points.begin(), result.points.begin() + result.count);
  return result;
}

Affine Affine::inverse() const {
  const float area = x.x * y.y - x.y * y.x;
  if (area == 0) return {};
  Affine r{{y.y / area, -x.y / area}, {-y.x / area, x.x / area}, {}};
  // While the origin of r is still zero, r(origin) only turns and scales it.
  r.origin = -r(origin);
  return r;
}

Affine Affine::from(const b2Transform& body) const {
  const auto turned = [&](Vec2 v) { return fromBox2d(b2MulT(body.q, toBox2d(v))); };
  return {turned(x), turned(y), fromBox2d(b2MulT(body, toBox2d(origin)))};
}

bool Affine::isNear(const Affine& o) const {
  return (x - o.x).length() < 1e-3f && (y - o.y).length() < 1e-3f && (origin - o.origin).length() < 1e-3f;
}

// Shape

Shape::Shape(Collider& c)
    : collider(&c), object(&c.object()), tiles(dynamic_cast<TileCollider*>(&c)), serial(nextSerial++) {
  collider->shape_ = this;
}

Shape::~Shape() { release(); }

void Shape::release() {
  if (mover) {
    std::erase(mover->shapes, this);
    mover->massDue = true;
    // Other shapes may have fixtures on the mover's body, so only its own go; a body of its own
    // goes whole.
    for (const auto& [part, fixture] : fixtures_) inner_->DestroyFixture(fixture);
  } else if (inner_) {
    inner_->GetWorld()->DestroyBody(inner_);
  }
  fixtures_.clear();
  mover = nullptr;
  inner_ = nullptr;
  stale = true;
}

bool Shape::takeValues() {
  const Collider& c = *collider;
  const bool first = !std::exchange(known_, true);
  bool changed = collider->changed();
  if (changed || offset_ != c.offset || first) {
    own_ = collider->parts();
    for (Convex& part : own_)
      for (int i = 0; i < part.count; i++) part.points[size_t(i)] += c.offset;
    offset_ = c.offset;
    changed = true;
  }
  // With a new serial Overlaps treats it as another shape and drops its old pairs.
  if (trigger != c.trigger && !first) serial = nextSerial++, changed = true;
  if (friction_ != c.friction || bounce_ != c.bounce) {
    // build() keeps fixtures whose outline is equal, so those with the old friction or bounce have
    // to go here.
    for (const auto& [part, fixture] : std::exchange(fixtures_, {})) inner_->DestroyFixture(fixture);
    changed = true;
  }
  trigger = c.trigger;
  friction_ = c.friction;
  bounce_ = c.bounce;
  return changed;
}

bool Shape::fit(b2World& world, Mover* (*carrierOf)(const GameObject&)) {
  const bool changed = takeValues();
  if (changed) fresh_ = true;
  if (!changed && !stale && fitted_ == object->version()) return false;
  if (Mover* carrier = carrierOf(*object); stale || mover != carrier) {
    release();
    mover = carrier;
    if (mover) mover->shapes.push_back(this);
  }
  // Comes after release(), which sets it.
  stale = false;
  fitted_ = object->version();
  build(world);
  return true;
}

void Shape::build(b2World& world) {
  std::vector<Convex> wanted;
  if (!trigger) {
    stand(world);
    const Affine place = Affine::of(*object).from(inner_->GetTransform());
    // Rounding while a body moves must not rebuild its fixtures, so tiny differences are ignored.
    // They are measured from the place that was built, so slow drift adds up until it counts.
    if (fixtures_.empty() || !place.isNear(built_)) built_ = place;
    for (const Convex& part : own_)
      if (const Convex built = built_(part).cleaned(); built.count) wanted.push_back(built);
  }
  // Most of a tile layer stays when one tile goes: only what lies between the equal ends is built anew.
  const size_t most = std::min(wanted.size(), fixtures_.size());
  // Where the third of five parts goes, two are equal at the head and two at the tail, so one
  // fixture is destroyed and none is made. The tail ends at `most - head`, so that no part counts
  // twice.
  size_t head = 0, tail = 0;
  while (head < most && wanted[head] == fixtures_[head].first) head++;
  while (tail < most - head && wanted[wanted.size() - 1 - tail] == fixtures_[fixtures_.size() - 1 - tail].first) tail++;
  if (head + tail == wanted.size() && head + tail == fixtures_.size()) return;

  const auto from = fixtures_.begin() + long(head), to = fixtures_.end() - long(tail);
  for (auto i = from; i != to; i++) inner_->DestroyFixture(i->second);
  std::vector<std::pair<Convex, b2Fixture*>> made;
  for (size_t i = head; i < wanted.size() - tail; i++) made.emplace_back(wanted[i], make(wanted[i]));
  fixtures_.insert(fixtures_.erase(from, to), made.begin(), made.end());
  // Box2D has computed the mass from the fixtures meanwhile, so load() must set it again.
  if (mover) mover->massDue = true;
}

void Shape::stand(b2World& world) {
  if (mover) {
    inner_ = mover->inner;
    return;
  }
  if (!inner_) {
    const b2BodyDef def;
    inner_ = world.CreateBody(&def);
  }
  inner_->SetTransform(toBox2d(object->worldPosition().xy()), radians(object->worldRotation().eulerAngles().z));
}

b2Fixture* Shape::make(const Convex& part) {
  b2FixtureDef def;
  def.density = 1;
  // Box2D takes the root of the product of two frictions, which a negative one could make NaN.
  def.friction = std::max(friction_, 0.0f);
  def.restitution = std::max(bounce_, 0.0f);
  // Space finds the shape of a contact through this.
  def.userData.pointer = reinterpret_cast<uintptr_t>(this);
  b2CircleShape circle;
  b2PolygonShape polygon;
  if (part.count == 1) {
    circle.m_p = toBox2d(part.points[0]);
    circle.m_radius = part.radius;
    def.shape = &circle;
  } else {
    b2Vec2 points[Convex::most];
    std::transform(part.points.begin(), part.points.begin() + part.count, points, toBox2d);
    polygon.Set(points, part.count);
    def.shape = &polygon;
  }
  return inner_->CreateFixture(&def);
}

bool Shape::see() {
  moved = fresh_ || hasMoved();
  if (!moved) return false;
  fresh_ = false;
  seen_ = object->version();
  const Affine place = Affine::of(*object);
  parts.clear();
  box = {};
  for (const Convex& part : own_) {
    const Convex seen = place(part).cleaned();
    if (!seen.count) continue;
    parts.push_back(seen);
    const Box b = seen.bounds();
    box.add(b.low);
    box.add(b.high);
  }
  least = leastOverlap;
  lastMiddle_ = std::exchange(middle_, box.centre());
  return true;
}

void Shape::narrowToWay() {
  constexpr float halfWidth = 0.01f, leastOnTheWay = 0.25f;
  const Vec2 way = middle_ - lastMiddle_;
  if (parts.empty() || way.length() < halfWidth) return;
  const Vec2 side = Vec2{-way.y, way.x} / way.length() * halfWidth;
  // A strip 0.02 wide from the last middle to this one, with its corners counter-clockwise.
  parts = {{{lastMiddle_ - side, middle_ - side, middle_ + side, lastMiddle_ + side}, 4, 0}};
  box = parts[0].bounds();
  least = leastOnTheWay;
  // Makes the next see() restore the whole shape even if the object stays where it is.
  fresh_ = true;
}

}  // namespace engine
