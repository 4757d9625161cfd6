#include "engine/physics/Space.h"

#include <algorithm>
#include <cmath>

#include "engine/Time.h"
#include "engine/World.h"
#include "engine/physics/Physics.h"

namespace engine {
namespace {

constexpr int velocityRounds = 8;
// Many, since most things are moved by writing their position, which may lie inside a wall.
constexpr int positionRounds = 16;

// A user stage can hold hundreds of large screws or loose blocks in each other's way, whose contacts would stop the
// game. Past this many it is a crowd until few are left, and not everything meets everything there. The service's own
// stages stay below 20.
constexpr int manyContacts = 2000, fewContacts = 200;

Shape& shapeOf(const b2Fixture* fixture) {
  return *reinterpret_cast<Shape*>(const_cast<b2Fixture*>(fixture)->GetUserData().pointer);
}

Convex placed(const b2Fixture& fixture) {
  const b2Transform& place = fixture.GetBody()->GetTransform();
  if (fixture.GetType() == b2Shape::e_circle) {
    const auto& circle = static_cast<const b2CircleShape&>(*fixture.GetShape());
    return Convex::circle(fromBox2d(b2Mul(place, circle.m_p)), circle.m_radius);
  }
  const auto& polygon = static_cast<const b2PolygonShape&>(*fixture.GetShape());
  Convex result;
  result.count = polygon.m_count;
  for (int i = 0; i < polygon.m_count; i++) result.points[size_t(i)] = fromBox2d(b2Mul(place, polygon.m_vertices[i]));
  return result;
}

const bool registered = [] {
  World::at(Phase::Physics, [] { Space::get().step(Physics::isStill ? 0 : Time::delta()); });
  return true;
}();

bool isDynamic(const Mover* mover) { return mover && mover->body.type == BodyType::Dynamic; }

void count(Mover* one, Mover* other) {
  if (isDynamic(one)) (isDynamic(other) ? one->neighbours : one->footholds)++;
  if (isDynamic(other)) (isDynamic(one) ? other->neighbours : other->footholds)++;
}

bool meetsAll(const Mover* mover) { return mover && mover->body.meetsAll; }

/// What only turns, or stands, meets nothing but loose things there, and of those each meets only so many.
bool meetInACrowd(const Mover* one, const Mover* other) {
  constexpr int mostFootholds = 20, mostNeighbours = 12;
  if (meetsAll(one) || meetsAll(other)) return true;
  const auto isLoose = [](const Mover* m) { return m && m->isLoose(); };
  if (!isLoose(one)) std::swap(one, other);
  if (!isLoose(one)) return false;
  if (!isDynamic(other)) return one->footholds < mostFootholds;
  return one->neighbours < mostNeighbours || other->neighbours < mostNeighbours;
}

uint32_t apart[32] = {};  // bit b of apart[a]: layers a and b don't touch

}  // namespace

void Physics::setCollide(int a, int b, bool collide) {
  const auto set = [&](int from, int to) {
    if (collide)
      apart[from & 31] &= ~(1u << (to & 31));
    else
      apart[from & 31] |= 1u << (to & 31);
  };
  set(a, b);
  set(b, a);
}

bool Physics::collide(int a, int b) { return !(apart[a & 31] >> (b & 31) & 1); }

std::vector<Convex> Physics::obstacles(const Box& area, const GameObject& mover) {
  return Space::get().obstacles(area, mover);
}

// Never destroyed: objects held by statics may end after everything else.
Space& Space::get() {
  static Space& space = *new Space;
  return space;
}

Space::Space() {
  world_.SetAllowSleeping(false);
  world_.SetContactListener(this);
  world_.SetContactFilter(this);
  const b2BodyDef def;
  ground_ = world_.CreateBody(&def);
}

// Who is there

void Space::add(Body& body) {
  movers_.push_back(std::make_unique<Mover>(body, world_));
  body.mover_ = movers_.back().get();
  carriers_.emplace(&body.object(), body.mover_);
  const auto refit = [](const GameObject& object, const auto& self) -> void {
    for (const auto& component : object.components())
      if (const auto* collider = dynamic_cast<Collider*>(component.get()); collider && collider->shape_)
        collider->shape_->stale = true;
    for (const auto& child : object.rawChildren()) self(*child, self);
  };
  refit(body.object(), refit);
}

void Space::remove(Body& body) {
  if (!body.mover_) return;
  for (Hung& hung : hinges_)
    if (hung.own == body.mover_ || hung.other == body.mover_) hung = {hung.hinge};
  const auto known = carriers_.find(&body.object());
  if (known != carriers_.end() && known->second == body.mover_) carriers_.erase(known);
  body.mover_->end();
  body.mover_ = nullptr;
}

void Space::add(Collider& collider) {
  shapes_.push_back(std::make_unique<Shape>(collider));
  if (shapes_.back()->tiles) layers_.push_back(shapes_.back().get()), layersChanged_ = true;
}

void Space::remove(Collider& collider) {
  Shape* shape = std::exchange(collider.shape_, nullptr);
  if (!shape) return;
  if (shape->tiles) std::erase(layers_, shape), layersChanged_ = true;
  shape->release();
  overlaps_.take(*shape);
  shape->collider = nullptr;
}

void Space::add(Hinge& hinge) { hinges_.push_back({&hinge}); }

void Space::remove(Hinge& hinge) {
  std::erase_if(hinges_, [&](const Hung& hung) {
    if (hung.hinge == &hinge && hung.joint) world_.DestroyJoint(hung.joint);
    return hung.hinge == &hinge;
  });
}

Mover* Space::carrierOf(const GameObject& object) {
  const auto& carriers = get().carriers_;
  if (carriers.empty()) return nullptr;
  for (const GameObject* o = &object; o; o = o->parent())
    if (const auto found = carriers.find(o); found != carriers.end()) return found->second;
  return nullptr;
}

// The step

void Space::step(float seconds) {
  std::erase_if(movers_, [](const auto& mover) { return !mover->inner; });
  if (shapes_.empty() && movers_.empty()) return touches.deliver();
  for (const auto& mover : movers_) mover->place();
  for (const auto& shape : shapes_)
    if (shape->collider && shape->fit(world_, &carrierOf) && shape->tiles) layersChanged_ = true;
  isCrowd_ = isCrowd_ && world_.GetContactCount() >= fewContacts;
  for (const auto& mover : movers_) {
    freeStuck(*mover);
    mover->load(seconds, isCrowd_);
  }
  if (isCrowd_) countContacts();
  fitHinges();
  // Its time grows with the square of the contacts. What only turns, such as a screw in the ground, adds none past
  // `manyContacts`, and elsewhere in the stage whoever lands needs it.
  world_.SetContinuousPhysics(world_.GetContactCount() < manyContacts * 5 / 4);
  // Those that need the same number of steps go together, so that nobody's way depends on how fast others are.
  for (const int turn : Mover::turns) {
    if (turn > 1 && std::ranges::none_of(movers_, [&](const auto& mover) { return mover->steps == turn; })) continue;
    for (const auto& mover : movers_) mover->begin(turn, seconds);
    for (int i = 0; i < turn; i++) {
      world_.Step(seconds, velocityRounds, positionRounds);
      for (const auto& mover : movers_)
        if (isCrowd_ && mover->isLoose()) freePressed(*mover, mover->ownWay(seconds));
      moveObjects(turn == 1);
    }
  }
  if (touches.step > 0) touches.step++, findOverlaps(true);
  std::erase_if(shapes_, [](const auto& shape) { return !shape->collider; });
  touches.deliver();
}

void Space::countContacts() {
  for (const b2Contact* contact = world_.GetContactList(); contact; contact = contact->GetNext())
    count(shapeOf(contact->GetFixtureA()).mover, shapeOf(contact->GetFixtureB()).mover);
}

/// A crowd can press a body through the floor in a single step. It then goes its own way through the crowd instead.
void Space::freePressed(Mover& mover, Vec2 ownWay) {
  if (!mover.inner->GetFixtureList()) return;  // triggers pass through the ground
  const GameObject& object = mover.body.object();
  const Vec2 start = mover.start();
  if (!isGroundBetween(start, fromBox2d(mover.inner->GetWorldCenter()), object)) return;
  ownWay.y = std::max(ownWay.y, 0.0f);
  mover.goInstead(isGroundBetween(start, start + ownWay, object) ? Vec2() : ownWay);
}

/// Does it stand in that object's way, from all sides?
bool Space::isGround(const b2Fixture& fixture, const GameObject& mover) const {
  const GameObject* object = shapeOf(&fixture).object;
  return fixture.GetBody()->GetType() != b2_dynamicBody && !platforms.contains(object) &&
         Physics::collide(object->layer, mover.layer);
}

bool Space::isGroundBetween(Vec2 from, Vec2 to, const GameObject& mover) {
  const float way = (to - from).length();
  if (way == 0) return false;   // also where the square of a tiny difference is
  constexpr float back = 0.1f;  // also finds the side on which it begins
  from = from - (to - from) / way * back;
  struct Ray : b2RayCastCallback {
    std::function<bool(const b2Fixture&)> isHit;
    bool found = false;
    float ReportFixture(b2Fixture* f, const b2Vec2&, const b2Vec2&, float) override {
      return (found = isHit(*f)) ? 0 : -1;
    }
  } ray;
  ray.isHit = [&](const b2Fixture& f) { return isGround(f, mover); };
  world_.RayCast(&ray, toBox2d(from), toBox2d(to));
  return ray.found;
}

/// Box2D resolves shallow overlaps, but can't free a body that is deep inside solid tiles.
void Space::freeStuck(Mover& mover) {
  if (mover.body.type != BodyType::Dynamic || !mover.body.simulated) return;
  if (std::all_of(mover.shapes.begin(), mover.shapes.end(), [](const Shape* s) { return s->trigger; })) return;
  GameObject& object = mover.body.object();
  for (const Shape* layer : layers_)
    if (Physics::collide(object.layer, layer->object->layer))
      if (const auto free = layer->tiles->wayOut(object.worldPosition().xy()))
        object.setWorldPosition({*free, object.worldPosition().z}), mover.place();
}

void Space::fitHinges() {
  for (Hung& hung : hinges_) {
    Mover* own = carrierOf(hung.hinge->object());
    Mover* other = hung.hinge->connected ? hung.hinge->connected->mover_ : nullptr;
    if (own == hung.own && other == hung.other && hung.anchor == hung.hinge->anchor) continue;
    if (hung.joint) world_.DestroyJoint(hung.joint);
    hung = {hung.hinge, nullptr, own, other, hung.hinge->anchor};
    if (!own || own == other || (hung.hinge->connected && !other)) continue;
    b2RevoluteJointDef def;
    def.Initialize(other ? other->inner : ground_, own->inner,
                   toBox2d(hung.hinge->object().world().point(hung.anchor).xy()));
    hung.joint = world_.CreateJoint(&def);
  }
}

/// The slow ones go first. The fast ones then touch what they pass, part by part.
void Space::moveObjects(bool isFirstTurn) {
  std::vector<std::pair<int, Mover*>> moved;
  for (const auto& mover : movers_)
    if (mover->takeBack()) moved.emplace_back(mover->depth(), mover.get());
  std::stable_sort(moved.begin(), moved.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
  if (isFirstTurn) {
    for (const auto& [depth, mover] : moved)
      if (mover->parts == 1) mover->movePart();
    findOverlaps(true);
  }
  const auto isUnderWay = [](const auto& one) { return one.second->parts > 0; };
  while (std::ranges::any_of(moved, isUnderWay)) {
    for (const auto& [depth, mover] : moved)
      if (mover->parts > 0) mover->movePart();
    touches.step++;
    findOverlaps(false);
  }
}

/// While the fast ones are on their way only what moved can touch something new.
void Space::findOverlaps(bool ofAll) {
  const bool layersChanged = std::exchange(layersChanged_, false);
  for (const auto& shape : shapes_) {
    if (!shape->collider || shape->tiles) continue;
    if (ofAll && !shape->listened && listens(*shape->object)) {
      shape->listened = true;
      overlaps_.take(*shape);  // its pairs are found anew
    }
    const bool changed = shape->see() || shape->proxy < 0;
    if (changed && !ofAll) shape->narrowToWay();
    if (!shape->isOn()) {
      overlaps_.take(*shape);
      shape->under.clear();
      continue;
    }
    if (changed) overlaps_.put(*shape);
    if (changed || layersChanged) findTiles(*shape);
    if (changed || ofAll)
      for (const TileTouch& tile : shape->under) touches.add(*shape, tile);
  }
  overlaps_.update([&](Shape& a, Shape& b) {
    if (ofAll || a.moved || b.moved) touches.add(a, b);
  });
}

void Space::findTiles(Shape& shape) {
  shape.under.clear();
  if (shape.box.empty()) return;
  for (Shape* layer : layers_)
    if ((shape.trigger || layer->trigger) && Physics::collide(shape.object->layer, layer->object->layer))
      layer->tiles->find(shape.parts, shape.box, -shape.least, shape.under);
}

std::vector<Convex> Space::obstacles(const Box& area, const GameObject& mover) {
  constexpr float heavy = 1000;
  struct Query : b2QueryCallback {
    std::vector<b2Fixture*> found;
    bool ReportFixture(b2Fixture* f) override {
      found.push_back(f);
      return true;
    }
  } query;
  world_.QueryAABB(&query, {toBox2d(area.low), toBox2d(area.high)});
  std::vector<Convex> result;
  for (const b2Fixture* fixture : query.found) {
    const GameObject* object = shapeOf(fixture).object;
    const b2Body& body = *fixture->GetBody();
    if (body.GetType() == b2_dynamicBody && body.GetMass() < heavy) continue;
    if (object != &mover && !platforms.contains(object) && Physics::collide(object->layer, mover.layer))
      result.push_back(placed(*fixture));
  }
  return result;
}

// What Box2D asks

bool Space::ShouldCollide(b2Fixture* a, b2Fixture* b) {
  const Shape &first = shapeOf(a), &second = shapeOf(b);
  if (!Physics::collide(first.object->layer, second.object->layer)) return false;
  if (!isCrowd_ && world_.GetContactCount() < manyContacts) return true;
  isCrowd_ = true;
  if (!meetInACrowd(first.mover, second.mover)) return false;
  count(first.mover, second.mover);
  return true;
}

void Space::PreSolve(b2Contact* contact, const b2Manifold*) {
  b2Fixture *a = contact->GetFixtureA(), *b = contact->GetFixtureB();
  Shape &first = shapeOf(a), &second = shapeOf(b);
  if (passes(first, second) || passes(second, first)) {
    contact->SetEnabled(false);
    return;
  }
  if (first.tiles || second.tiles) {
    const Convex place = placed(first.tiles ? *b : *a);
    std::vector<TileTouch> found;
    // Box2D keeps a small gap between solids.
    (first.tiles ? first : second).tiles->find({place}, place.bounds(), 0.03f, found);
    for (const TileTouch& tile : found) touches.add(first.tiles ? second : first, tile);
  } else {
    touches.add(first, second);
  }
  // Looking for seams takes most of the time in a crowd.
  const bool mayCatch = isCrowd_ && !meetsAll(first.mover) && !meetsAll(second.mover);
  if (!mayCatch && isSeam(*contact)) contact->SetEnabled(false);
}

/// Is the other one not on the platform? The boxes are those of the last step; what is new has none yet.
bool Space::passes(const Shape& platform, const Shape& other) const {
  if (platforms.empty() || !platforms.contains(platform.object) || other.tiles) return false;
  const auto box = [](const Shape& shape) { return shape.box.empty() ? shape.collider->bounds() : shape.box; };
  return !Physics::holds(box(platform), box(other));
}

/// Things that slide along a row of solids must not catch where two of them meet: true when the contact pushes out of a
/// side that another solid covers.
bool Space::isSeam(b2Contact& contact) {
  const auto stands = [](b2Fixture* f) { return f->GetBody()->GetType() != b2_dynamicBody; };
  b2Fixture *solid = contact.GetFixtureA(), *walker = contact.GetFixtureB();
  const bool swapped = !stands(solid);
  if (swapped) std::swap(solid, walker);
  if (!stands(solid) || stands(walker) || solid->GetType() != b2Shape::e_polygon) return false;

  b2WorldManifold manifold;
  contact.GetWorldManifold(&manifold);
  const Vec2 out = fromBox2d(manifold.normal) * (swapped ? -1.0f : 1.0f);
  const Convex shape = placed(*solid);
  const auto covered = [&](Vec2 point, float reach) {
    for (int i = 0; i < shape.count; i++) {
      const Vec2 normal = shape.normal(i), from = shape.points[size_t(i)];
      if (normal.x * out.x + normal.y * out.y < 0.01f) continue;
      const float length = (shape.next(i) - from).length(), inset = std::min(0.05f, length / 2);
      const Vec2 along = (shape.next(i) - from) / length, way = point - from;
      const Vec2 nearest = from + along * std::clamp(way.x * along.x + way.y * along.y, inset, length - inset);
      if ((nearest - point).length() < reach && isSolid(nearest + normal * 0.03f, solid, walker)) return true;
    }
    return false;
  };
  const int count = contact.GetManifold()->pointCount;
  for (int i = 0; i < count; i++)
    if (!covered(fromBox2d(manifold.points[i]), std::abs(manifold.separations[i]) + 0.1f)) return false;
  // What is stuck inside is pushed out any way.
  return count > 0 && !isSolid(placed(*walker).bounds().centre(), nullptr, walker);
}

bool Space::isSolid(Vec2 point, b2Fixture* but, b2Fixture* forWhom) {
  struct Query : b2QueryCallback {
    b2Vec2 point;
    std::function<bool(b2Fixture*)> counts;
    bool found = false;
    bool ReportFixture(b2Fixture* f) override { return !(found = counts(f) && f->TestPoint(point)); }
  } query;
  query.point = toBox2d(point);
  query.counts = [&](b2Fixture* f) {
    return f != but && f->GetBody() != forWhom->GetBody() && isGround(*f, *shapeOf(forWhom).object);
  };
  world_.QueryAABB(&query, {query.point, query.point});
  return query.found;
}

}  // namespace engine
