/*
 * Keeps the tree of scene objects, and with it their lifetimes, names, active states, transforms
 * and copies. A parent's child list, or the scene's root list, owns each object; parents and the
 * name index are bare pointers, so changes to the tree must keep these in step. A change of
 * activity runs down the tree and reaches components through `wake` and `rest`, which call their
 * handlers. World matrices are computed on demand and marked stale by `moved`. While WorldState is
 * building, handlers are held back.
 */
#include "engine/GameObject.h"

#include <algorithm>
#include <cmath>

#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/WorldState.h"

namespace engine {

// Life

GameObject::GameObject(std::string name) : name_(std::move(name)), id_(WorldState::get().nextId++) {
  WorldState::get().count++;
}

GameObject::~GameObject() { WorldState::get().count--; }

Ref<GameObject> GameObject::make(std::string name, const Ref<GameObject>& parent) {
  WorldState& s = WorldState::get();
  std::shared_ptr<GameObject> object(new GameObject(std::move(name)));
  object->parent_ = parent.get();
  // The scene must be set before `siblings` is called, since a root object finds its list through
  // it.
  object->scene_ = parent ? parent->scene_ : &Scenes::current();
  object->active_ = !parent || parent->active_;
  // A child made below a dying parent shares its fate, yet that parent's own lookups still find
  // it.
  if (parent && parent->dying_) object->dying_ = true;
  // Ids grow with creation, so appending keeps each name's list sorted by id; `setName` relies on
  // that order.
  s.byName[object->name_].push_back(object.get());
  object->siblings().push_back(object);
  if (s.building) s.built.push_back(object);
  return object;
}

Component& GameObject::add(const ComponentType& type) {
  WorldState& s = WorldState::get();
  auto component = type.make();
  component->object_ = this;
  component->type_ = &type;
  components_.push_back(component);
  s.byType[&type].push_back(component.get());
  // On an inactive object or during building the component just waits, without even `created`.
  if (active_ && !s.building) wake(*component);
  return *component;
}

/// The object has become active, or the component enabled.
void GameObject::wake(Component& component) {
  if (!component.created_) {
    component.created_ = true;
    guarded(component, "created", [&] { component.created(); });
  }
  // Checked after `created`, because that handler may itself have disabled the component or
  // deactivated the object.
  if (!component.enabled_ || !component.object_ || !component.object_->active_) return;
  if (!component.started_) {
    // The first activation is not done here: an unstarted component only joins the `fresh` list.
    // Later ones run at once.
    WorldState::get().fresh.push_back(component);
  } else if (!component.activated_) {
    component.activated_ = component.running_ = true;
    guarded(component, "activated", [&] { component.activated(); });
  }
}

void GameObject::rest(Component& component) {
  component.running_ = false;
  // A component that was created but never activated gets no `deactivated` call. The flags are
  // cleared before the handler runs, so a nested `rest` does not call it twice.
  if (!component.activated_) return;
  component.activated_ = false;
  guarded(component, "deactivated", [&] { component.deactivated(); });
}

void GameObject::markDying() {
  dying_ = true;
  for (const auto& child : children_) child->markDying();
}

void GameObject::destroy() {
  if (dying_ || isDestroyed()) return;
  markDying();
  // Only the top of the destroyed tree is queued; everything below is merely marked, and a later
  // `destroy` on it returns early.
  WorldState::get().dying.push_back(std::static_pointer_cast<GameObject>(shared_from_this()));
}

void GameObject::surviveScenes() {
  if (parent_) {
    log::error("{} has a parent and can't survive its scene", name_);
    return;
  }
  // This list must be fetched before `setScene`, after which `siblings` would name the new scene's
  // roots. `self` keeps the object alive while no list owns it.
  auto& from = siblings();
  const auto self = std::static_pointer_cast<GameObject>(shared_from_this());
  std::erase(from, self);
  setScene(&Scenes::surviving());
  siblings().push_back(self);
}

void GameObject::setScene(Scene* scene) {
  scene_ = scene;
  for (const auto& child : children_) child->setScene(scene);
}

void GameObject::setActive(bool active) {
  if (activeSelf_ == active) return;
  activeSelf_ = active;
  refreshActive();
}

void GameObject::refreshActive() {
  // An object is active only if its own switch and its parent's state both say so: switched on
  // below an inactive parent, it stays inactive.
  const bool active = activeSelf_ && (!parent_ || parent_->active_);
  if (active == active_) return;
  active_ = active;
  if (!WorldState::get().building)
    for (size_t i = 0; i < components_.size() && active_ == active; i++) {
      const auto component = components_[i];
      active ? wake(*component) : rest(*component);
    }
  for (size_t i = 0; i < children_.size(); i++) std::shared_ptr(children_[i])->refreshActive();
}

void GameObject::setName(std::string name) {
  if (name == name_) return;
  WorldState& s = WorldState::get();
  const auto old = s.byName.find(name_);
  std::erase(old->second, this);
  if (old->second.empty()) s.byName.erase(old);
  name_ = std::move(name);
  auto& list = s.byName[name_];
  // Keeps the list in order of creation: an object with id 5 goes between ids 3 and 8.
  list.insert(std::upper_bound(list.begin(), list.end(), this, [](auto* a, auto* b) { return a->id_ < b->id_; }), this);
}

// The tree

std::vector<std::shared_ptr<GameObject>>& GameObject::siblings() const {
  return parent_ ? parent_->children_ : scene_->roots;
}

void GameObject::setParent(const Ref<GameObject>& parent, bool keepWorldPlace) {
  GameObject* target = parent.get();
  if (target == parent_) return;
  // A cycle would make the walks up through the parents endless.
  if (target && (target == this || target->isBelow(*this))) {
    log::error("{} can't be put below itself", name_);
    return;
  }
  // The world values have to be read before the parent changes, and the object has to leave its
  // old list while `siblings` still leads there.
  const Vec3 position = worldPosition(), scale = worldScale();
  const Quat rotation = worldRotation();
  const auto self = std::static_pointer_cast<GameObject>(shared_from_this());
  std::erase(siblings(), self);
  parent_ = target;
  setScene(target ? target->scene_ : &Scenes::current());
  siblings().push_back(self);
  if (keepWorldPlace) {
    const Vec3 outer = parent_ ? parent_->worldScale() : Vec3{1, 1, 1};
    // Turns a world scale into a local one: 6 below a parent scaled by 2 becomes 3. Where the
    // parent's scale is 0, the world value is kept instead of dividing by zero.
    const auto part = [](float all, float by) { return by == 0 ? all : all / by; };
    scale_ = {part(scale.x, outer.x), part(scale.y, outer.y), part(scale.z, outer.z)};
    setWorldRotation(rotation);
    setWorldPosition(position);
  }
  moved();
  refreshActive();
}

std::vector<Ref<GameObject>> GameObject::children() const {
  std::vector<Ref<GameObject>> result;
  result.reserve(children_.size());
  for (const auto& child : children_)
    if (has(*child)) result.push_back(child);
  return result;
}

std::vector<Ref<GameObject>> GameObject::descendants() const {
  std::vector<Ref<GameObject>> result;
  const auto collect = [&](const GameObject& object, const auto& self) -> void {
    for (const auto& child : object.children_) {
      if (!object.has(*child)) continue;
      result.push_back(child);
      self(*child, self);
    }
  };
  collect(*this, collect);
  return result;
}

Ref<GameObject> GameObject::child(std::string_view path) const {
  const auto slash = path.find('/');
  const auto first = path.substr(0, slash);
  for (const auto& child : children_) {
    if (!has(*child) || child->name_ != first) continue;
    if (slash == std::string_view::npos) return child;
    // With several children of the same name, a branch that lacks the rest of the path does not
    // end the search; the next one is tried.
    if (auto found = child->child(path.substr(slash + 1))) return found;
  }
  return {};
}

bool GameObject::isBelow(const GameObject& other) const {
  for (const GameObject* o = parent_; o; o = o->parent_)
    if (o == &other) return true;
  return false;
}

int GameObject::siblingIndex() const {
  const auto& all = siblings();
  // Counts dying siblings too, so the index can be higher than the position in `children`.
  return int(std::find_if(all.begin(), all.end(), [&](const auto& o) { return o.get() == this; }) - all.begin());
}

void GameObject::setSiblingIndex(int index) {
  auto& all = siblings();
  const int from = siblingIndex(), to = std::clamp(index, 0, int(all.size()) - 1);
  // Moving a in [a, b, c, d] from 0 to 2 gives [b, c, a, d]; the others keep their order. The
  // clamp lets `moveToLast` pass a huge index.
  if (from < to) std::rotate(all.begin() + from, all.begin() + from + 1, all.begin() + to + 1);
  if (from > to) std::rotate(all.begin() + to, all.begin() + from, all.begin() + from + 1);
}

// The transform

void GameObject::setPosition(Vec3 position) {
  // Refuses infinities as well as NaN, before they can spread to the matrices of everything below.
  if (!std::isfinite(position.x) || !std::isfinite(position.y) || !std::isfinite(position.z)) {
    log::error("{} was put at a place that is not a number", name_);
    return;
  }
  position_ = position;
  moved();
}

void GameObject::moved() {
  version_++;
  // Holds because `world` brings the parent up to date first: a known matrix implies known ones
  // all the way up, so below a stale object nothing is known.
  if (!worldKnown_) return;  // then the descendants are already dirty
  worldKnown_ = false;
  for (const auto& child : children_) child->moved();
}

const Mat4& GameObject::world() const {
  if (!worldKnown_) {
    world_ = Mat4::place(position_, rotation_, scale_);
    if (parent_) world_ = parent_->world() * world_;
    worldKnown_ = true;
  }
  return world_;
}

Vec3 GameObject::worldPosition() const {
  const Mat4& w = world();
  return {w.m[12], w.m[13], w.m[14]};
}

void GameObject::setWorldPosition(Vec3 position) {
  setPosition(parent_ ? parent_->world().inverse().point(position) : position);
}

// Composed from the rotations alone, since the world matrix has scale mixed into it.
Quat GameObject::worldRotation() const { return parent_ ? parent_->worldRotation() * rotation_ : rotation_; }

void GameObject::setWorldRotation(Quat rotation) {
  setRotation(parent_ ? parent_->worldRotation().inverse() * rotation : rotation);
}

Vec3 GameObject::worldScale() const { return parent_ ? parent_->worldScale() * scale_ : scale_; }

// Copies

Ref<GameObject> GameObject::copy(const Ref<GameObject>& parent) const {
  World::Building building;
  CopyMap map;
  // The first pass builds the whole tree and fills `map`; fields follow in a second, because a
  // reference may point to an object that is copied later. References to objects outside the tree
  // keep their target.
  const auto shape = [&](const GameObject& from, const Ref<GameObject>& below, const auto& self) -> Ref<GameObject> {
    const auto to = make(from.name_, below);
    map[&from] = to.get();
    to->tag = from.tag;
    to->layer = from.layer;
    to->size_ = from.size_;
    to->position_ = from.position_;
    to->rotation_ = from.rotation_;
    to->scale_ = from.scale_;
    for (const auto& component : from.components_)
      if (!component->removed_) to->add(*component->type_).enabled_ = component->enabled_;
    for (const auto& child : from.children_)
      if (from.has(*child)) self(*child, to, self);
    to->setActive(from.activeSelf_);
    return to;
  };
  const auto root = shape(*this, parent, shape);
  for (const auto& [from, to] : map) {
    size_t next = 0;
    for (const auto& component : from->components_) {
      if (component->removed_) continue;
      // `next` counts only the components that were copied. If the second of three was removed,
      // the third pairs with index 1 of the copy.
      Component& copy = *to->components_[next++];
      for (const Field& field : component->type_->description().fields) field.copy(*component, copy, map);
    }
  }
  return root;
}

}  // namespace engine
