#include "engine/World.h"

#include <algorithm>
#include <map>
#include <set>
#include <unordered_map>

#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/Time.h"
#include "engine/Timing.h"

namespace engine {
namespace {

struct NameHash {
  using is_transparent = void;
  size_t operator()(std::string_view s) const { return std::hash<std::string_view>()(s); }
};

struct State {
  std::unordered_map<std::string, std::vector<GameObject*>, NameHash, std::equal_to<>> byName;  // in creation order
  std::map<const ComponentType*, std::vector<Component*>> byType;
  std::vector<Component*> tickers, framers, laters;
  std::vector<Ref<Component>> fresh;  // their activated or started handler is due
  std::vector<Ref<GameObject>> built;
  int building = 0;
  std::vector<std::shared_ptr<GameObject>> dying;
  std::vector<Ref<Component>> removed;
  std::vector<std::function<void()>> work[4];
  unsigned long nextId = 0;
  size_t count = 0;
};

// Never destroyed: objects held by statics may end after everything else.
State& state() {
  static State& s = *new State;
  return s;
}

}  // namespace

// Components

GameObject& Component::object() const { return *object_; }

void Component::setEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  if (!object_ || !object_->isActiveInTree() || state().building) return;
  enabled ? GameObject::wake(*this) : GameObject::rest(*this);
}

void Component::remove() {
  if (removed_) return;
  removed_ = true;
  state().removed.push_back(this);
}

bool Component::call(std::string_view operation, const Argument& argument) {
  const auto& operations = type_->description().operations;
  const auto found = operations.find(operation);
  if (found == operations.end()) return false;
  guarded(*this, found->first.c_str(), [&] { found->second(*this, argument); });
  return true;
}

// Object lifecycle

GameObject::GameObject(std::string name) : name_(std::move(name)), id_(state().nextId++) { state().count++; }

GameObject::~GameObject() { state().count--; }

Ref<GameObject> GameObject::make(std::string name, const Ref<GameObject>& parent) {
  State& s = state();
  std::shared_ptr<GameObject> object(new GameObject(std::move(name)));
  object->parent_ = parent.get();
  object->scene_ = parent ? parent->scene_ : &Scenes::current();
  object->active_ = !parent || parent->active_;
  if (parent && parent->dying_) object->dying_ = true;
  s.byName[object->name_].push_back(object.get());
  object->siblings().push_back(object);
  if (s.building) s.built.push_back(object);
  return object;
}

Component& GameObject::add(const ComponentType& type) {
  State& s = state();
  auto component = type.make();
  component->object_ = this;
  component->type_ = &type;
  components_.push_back(component);
  s.byType[&type].push_back(component.get());
  if (active_ && !s.building) wake(*component);
  return *component;
}

/// The object has become active, or the component enabled.
void GameObject::wake(Component& component) {
  if (!component.created_) {
    component.created_ = true;
    guarded(component, "created", [&] { component.created(); });
  }
  if (!component.enabled_ || !component.object_ || !component.object_->active_) return;
  if (!component.started_) {
    state().fresh.push_back(component);
  } else if (!component.activated_) {
    component.activated_ = component.running_ = true;
    guarded(component, "activated", [&] { component.activated(); });
  }
}

void GameObject::rest(Component& component) {
  component.running_ = false;
  if (!component.activated_) return;
  component.activated_ = false;
  guarded(component, "deactivated", [&] { component.deactivated(); });
}

void World::startNew() {
  State& s = state();
  for (int round = 0; !s.fresh.empty(); round++) {
    if (round == 100) {
      log::error("objects keep creating objects in their started handlers; the rest waits for the next frame");
      return;
    }
    const auto now = std::move(s.fresh);
    s.fresh.clear();
    const auto due = [](const Ref<Component>& c) {
      return c && !c->removed_ && c->enabled_ && c->object_ && c->object_->active_ && !c->object_->dying_;
    };
    for (const auto& c : now)
      if (due(c) && !c->activated_) {
        c->activated_ = true;
        guarded(*c, "activated", [&] { c->activated(); });
      }
    for (const auto& c : now)
      if (due(c) && c->activated_ && !c->started_) {
        c->started_ = c->running_ = true;
        if (c->type_->handlers & HandlesTick) s.tickers.push_back(c.get());
        if (c->type_->handlers & HandlesFrame) s.framers.push_back(c.get());
        if (c->type_->handlers & HandlesLate) s.laters.push_back(c.get());
        guarded(*c, "started", [&] { c->started(); });
      }
  }
}

World::Building::Building() { state().building++; }

World::Building::~Building() {
  State& s = state();
  if (s.building > 1) {
    s.building--;
    return;
  }
  s.building = 0;
  const auto built = std::move(s.built);
  s.built.clear();
  for (const auto& object : built) {
    if (!object || !object->active_) continue;
    for (size_t i = 0; i < object->components_.size(); i++) {
      const auto component = object->components_[i];
      if (!component->created_) GameObject::wake(*component);
    }
  }
}

void GameObject::markDying() {
  dying_ = true;
  for (const auto& child : children_) child->markDying();
}

void GameObject::destroy() {
  if (dying_ || isDestroyed()) return;
  markDying();
  state().dying.push_back(std::static_pointer_cast<GameObject>(shared_from_this()));
}

void World::destroyDying() {
  State& s = state();
  if (s.dying.empty() && s.removed.empty()) return;
  std::vector<std::shared_ptr<GameObject>> roots, gone;
  std::vector<std::shared_ptr<Component>> parts;
  std::set<const ComponentType*> types;

  const auto end = [&](const std::shared_ptr<Component>& component) {
    if (component->isDestroyed()) return;
    GameObject::rest(*component);
    if (component->created_) guarded(*component, "destroyed", [&] { component->destroyed(); });
    types.insert(component->type_);
    parts.push_back(component);
  };
  const std::function<void(const std::shared_ptr<GameObject>&)> collect = [&](const auto& object) {
    for (size_t i = 0; i < object->components_.size(); i++) end(std::shared_ptr(object->components_[i]));
    gone.push_back(object);
    for (size_t i = 0; i < object->children_.size(); i++) collect(std::shared_ptr(object->children_[i]));
  };
  // Handlers may destroy more.
  while (!s.dying.empty() || !s.removed.empty()) {
    const auto removed = std::exchange(s.removed, {});
    for (const auto& component : removed)
      if (component && component->object_ && !component->object_->dying_) end(hold(component.get()));
    const auto dying = std::exchange(s.dying, {});
    for (const auto& object : dying) {
      if (object->isDestroyed()) continue;
      roots.push_back(object);
      collect(object);
    }
  }

  std::set<std::vector<std::shared_ptr<GameObject>>*> lists;
  for (const auto& root : roots) lists.insert(&root->siblings());
  std::set<GameObject*> owners;
  for (const auto& part : parts)
    if (part->object_ && !part->object_->dying_) owners.insert(part->object_.get());

  std::set<std::string_view> names;
  for (const auto& object : gone) {
    object->endLife();
    names.insert(object->name_);
  }
  for (const auto& part : parts) part->endLife();

  const auto dead = [](const auto* one) { return one->isDestroyed(); };
  for (auto* list : {&s.tickers, &s.framers, &s.laters}) std::erase_if(*list, dead);
  for (const auto* type : types) std::erase_if(s.byType[type], dead);
  for (const auto name : names) {
    const auto found = s.byName.find(name);
    if (found == s.byName.end()) continue;
    std::erase_if(found->second, dead);
    if (found->second.empty()) s.byName.erase(found);
  }
  for (auto* list : lists) std::erase_if(*list, [](const auto& object) { return object->isDestroyed(); });
  for (auto* owner : owners) std::erase_if(owner->components_, [](const auto& part) { return part->isDestroyed(); });
}

void GameObject::surviveScenes() {
  if (parent_) {
    log::error("{} has a parent and can't survive its scene", name_);
    return;
  }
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
  const bool active = activeSelf_ && (!parent_ || parent_->active_);
  if (active == active_) return;
  active_ = active;
  if (!state().building)
    for (size_t i = 0; i < components_.size() && active_ == active; i++) {
      const auto component = components_[i];
      active ? wake(*component) : rest(*component);
    }
  for (size_t i = 0; i < children_.size(); i++) std::shared_ptr(children_[i])->refreshActive();
}

// Names

void GameObject::setName(std::string name) {
  if (name == name_) return;
  State& s = state();
  const auto old = s.byName.find(name_);
  std::erase(old->second, this);
  if (old->second.empty()) s.byName.erase(old);
  name_ = std::move(name);
  auto& list = s.byName[name_];
  list.insert(std::upper_bound(list.begin(), list.end(), this, [](auto* a, auto* b) { return a->id_ < b->id_; }), this);
}

Ref<GameObject> World::find(std::string_view name) {
  const auto& names = state().byName;
  const auto found = names.find(name);
  if (found == names.end()) return {};
  for (GameObject* object : found->second)
    if (object->active_ && !object->dying_) return object;
  return {};
}

std::vector<Ref<GameObject>> World::findAll(std::string_view name) {
  std::vector<Ref<GameObject>> all;
  if (const auto found = state().byName.find(name); found != state().byName.end())
    for (GameObject* object : found->second)
      if (object->active_ && !object->dying_) all.push_back(object);
  return all;
}

std::vector<Ref<GameObject>> World::withTag(std::string_view tag) {
  std::vector<GameObject*> found;
  for (const auto& [name, objects] : state().byName)
    for (GameObject* object : objects)
      if (object->tag == tag && object->active_ && !object->dying_) found.push_back(object);
  std::sort(found.begin(), found.end(), [](auto* a, auto* b) { return a->id_ < b->id_; });
  return {found.begin(), found.end()};
}

void World::visit(const std::function<void(Component&)>& call, bool (*isA)(const Component&)) {
  std::vector<Component*> found;
  for (const auto& [type, components] : state().byType) {
    if (components.empty() || !isA(*components.front())) continue;
    for (Component* c : components)
      if (!c->removed_ && c->object_->active_ && !c->object_->dying_) found.push_back(c);
  }
  std::stable_sort(found.begin(), found.end(), [](auto* a, auto* b) { return a->object_->id_ < b->object_->id_; });
  for (Component* c : found) call(*c);
}

size_t World::count() { return state().count; }

// The frame

void World::at(Phase phase, std::function<void()> work) { state().work[int(phase)].push_back(std::move(work)); }

void World::handOut(std::vector<Component*>& list, void (Component::*handler)(), const char* name) {
  const size_t count = list.size();
  for (size_t i = 0; i < count; i++)
    if (Component* c = list[i]; c->running_) guarded(*c, name, [&] { (c->*handler)(); });
}

void World::step() {
  State& s = state();
  const auto work = [&](Phase phase) {
    for (const auto& one : s.work[int(phase)]) guarded(std::string("engine"), "step", one);
  };
  Time::next();
  work(Phase::Input);
  work(Phase::Replies);
  startNew();
  handOut(s.tickers, &Component::tick, "tick");
  detail::runTicks();
  work(Phase::Physics);
  startNew();
  handOut(s.framers, &Component::frame, "frame");
  detail::runFrames();
  startNew();
  handOut(s.laters, &Component::late, "late");
  destroyDying();
  work(Phase::Draw);
  Scenes::applyChanges();
}

void World::reset() {
  detail::endAll();
  Scenes::reset();
  state().fresh.clear();
}

}  // namespace engine
