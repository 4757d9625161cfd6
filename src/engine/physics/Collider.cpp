/*
 * Turns authored shapes into convex parts in the space of their object and enters the colliders in
 * the shared Space while they are active. Each kind supplies its outline through `parts`, without
 * the offset; `bounds` adds that and applies the transform. Parts with corners run
 * counterclockwise, as the tests on convex shapes need.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/Space.h"

namespace engine {

static const Register<BoxCollider> registeredBox;
static const Register<CircleCollider> registeredCircle;
static const Register<PolygonCollider> registeredPolygon;
static const Register<EdgeCollider> registeredEdge;
static const Register<OneWayPlatform> registeredPlatform;

void Collider::activated() { Space::get().add(*this); }
void Collider::deactivated() { Space::get().remove(*this); }
void Collider::destroyed() { Space::get().touches.end(*this); }

// An up-to-date shape already knows its mover, which saves the search. While inactive or stale,
// the answer comes from the objects upwards instead.
Ref<Body> Collider::body() const {
  if (shape_ && !shape_->stale) return shape_->mover ? &shape_->mover->body : nullptr;
  return object().getUpwards<Body>();
}

// Works from the present transform and not from the shape, so an inactive collider has bounds too.
Box Collider::bounds() const {
  const Affine place = Affine::of(object());
  Box box;
  for (Convex part : parts()) {
    // Before the transform, so the offset turns and scales with the object.
    for (Vec2& point : part.points) point += offset;
    const Box b = place(part).bounds();
    box.add(b.low);
    box.add(b.high);
  }
  return box;
}

void Collider::describe(Description& d) {
  d.field("trigger", &Collider::trigger);
  d.field("offset", &Collider::offset);
  d.field("friction", &Collider::friction);
  d.field("bounce", &Collider::bounce);
}

void BoxCollider::describe(Description& d) {
  Collider::describe(d);
  d.field("size", &BoxCollider::size);
}

std::vector<Convex> BoxCollider::parts() const {
  // A negative size would swap the corners and turn the outline clockwise; -2 by 1 gives the same
  // half, (1, 0.5), as 2 by 1.
  const Vec2 half{std::abs(size.x) / 2, std::abs(size.y) / 2};
  return {Convex::box(-half, half)};
}

void CircleCollider::describe(Description& d) {
  Collider::describe(d);
  d.field("radius", &CircleCollider::radius);
}

std::vector<Convex> CircleCollider::parts() const { return {Convex::circle({}, radius)}; }

void PolygonCollider::describe(Description& d) {
  Collider::describe(d);
  d.field("points", &PolygonCollider::points);
}

std::vector<Convex> PolygonCollider::parts() const { return convexParts(points); }

void EdgeCollider::describe(Description& d) {
  Collider::describe(d);
  d.field("points", &EdgeCollider::points);
  d.field("thickness", &EdgeCollider::thickness);
}

std::vector<Convex> EdgeCollider::parts() const {
  std::vector<Convex> walls;
  for (size_t i = 1; i < points.size(); i++) {
    const Vec2 from = points[i - 1], way = points[i] - from;
    // Repeated points have no direction, and dividing by their length would fail.
    if (way.length() == 0) continue;
    // Half the thickness, at a right angle to the way. From (0, 0) to (2, 0) with thickness 0.1 it
    // is (0, 0.05), so the wall reaches from y = -0.05 to 0.05.
    const Vec2 half = Vec2{-way.y, way.x} / way.length() * (thickness / 2);
    walls.push_back({{from - half, from + way - half, from + way + half, from + half}, 4, 0});
  }
  return walls;
}

// Marks the object, not a single collider, so the mark covers every collider on it.
void OneWayPlatform::activated() { Space::get().platforms.insert(&object()); }
void OneWayPlatform::deactivated() { Space::get().platforms.erase(&object()); }

}  // namespace engine
