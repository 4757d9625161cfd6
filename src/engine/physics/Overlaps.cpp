/*
 * Keeps a broad phase of its own with one box for each shape, and a list of pairs in which at
 * least one is a trigger. put() and take() keep the boxes current; update() then lets the broad
 * phase report new pairs to AddPair(), drops those that have parted and calls back for those that
 * touch. known_ and counts_ must change together with pairs_.
 */
#include "engine/physics/Overlaps.h"

#include <algorithm>
#include <limits>

#include "engine/physics/Physics.h"

namespace engine {
namespace {

// A user stage can pile up thousands of large triggers, whose millions of pairs would stop the game. So many there are
// of each rank; those of what moves cost more.
constexpr std::array<size_t, 3> mostPairs = {30'000, 20'000, std::numeric_limits<size_t>::max()};

/// Probes have bodies of their own, one step below the body that they serve.
Shape::Rank rankOf(const Shape& shape) {
  if (!shape.mover) return Shape::Standing;
  const auto rank = [](const Body& body) {
    return body.type != BodyType::Dynamic ? Shape::Standing : body.meetsAll ? Shape::MeetsAll : Shape::Carried;
  };
  const auto served = shape.object->parent() ? shape.object->parent()->get<Body>() : nullptr;
  return std::max(rank(shape.mover->body), served ? rank(*served) : Shape::Standing);
}

// The stricter of both limits counts: at 0.005 and 0.25 a gap of -0.1 is no overlap.
bool overlap(const Shape& a, const Shape& b) {
  for (const Convex& p : a.parts)
    for (const Convex& q : b.parts)
      if (gap(p, q) < -std::max(a.least, b.least)) return true;
  return false;
}

bool isThere(const Shape& shape, unsigned long serial) { return shape.proxy >= 0 && shape.serial == serial; }

// The same for both orders: 7 and 3 give 3 in the upper half and 7 in the lower.
uint64_t key(unsigned long a, unsigned long b) { return uint64_t(std::min(a, b)) << 32 | std::max(a, b); }

}  // namespace

void Overlaps::put(Shape& shape) {
  // A new serial stands for a new shape, so the old proxy goes and pairs are found anew.
  if (shape.box.empty() || shape.proxySerial != shape.serial) take(shape);
  if (shape.box.empty()) return;
  shape.proxySerial = shape.serial;
  const b2AABB box{toBox2d(shape.box.low), toBox2d(shape.box.high)};
  if (shape.proxy >= 0) return space_.MoveProxy(shape.proxy, box, {0, 0});
  shape.rank = rankOf(shape);
  shape.proxy = space_.CreateProxy(box, &shape);
}

void Overlaps::take(Shape& shape) {
  if (shape.proxy >= 0) space_.DestroyProxy(std::exchange(shape.proxy, -1));
}

void Overlaps::AddPair(void* first, void* second) {
  auto *a = static_cast<Shape*>(first), *b = static_cast<Shape*>(second);
  if ((!a->trigger && !b->trigger) || a->object == b->object || (!a->listened && !b->listened)) return;
  const auto rank = std::max(a->rank, b->rank);
  // The limit is checked before the insert, so a refused pair isn't remembered and may come in
  // when it is reported again.
  if (counts_[rank] >= mostPairs[rank] || !known_.insert(key(a->serial, b->serial)).second) return;
  pairs_.push_back({a, b, a->serial, b->serial, rank});
  counts_[rank]++;
}

void Overlaps::update(const std::function<void(Shape&, Shape&)>& call) {
  space_.UpdatePairs(this);
  std::erase_if(pairs_, [&](Pair& pair) {
    Shape &a = *pair.a, &b = *pair.b;
    // Only shapes that are there have proxies to test.
    if (!isThere(a, pair.serialA) || !isThere(b, pair.serialB) || !space_.TestOverlap(a.proxy, b.proxy)) {
      known_.erase(key(pair.serialA, pair.serialB));
      counts_[pair.rank]--;
      return true;
    }
    if (pair.fresh || a.moved || b.moved) pair.touching = overlap(a, b);
    pair.fresh = false;
    if (pair.touching && Physics::collide(a.object->layer, b.object->layer)) call(a, b);
    return false;
  });
}

}  // namespace engine
