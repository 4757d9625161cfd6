/*
 * Drives the frame and keeps the shared lists of WorldState in line with the lives of objects and
 * components. A new component waits in `fresh` until startNew runs its first handlers and files it
 * in the lists that handOut goes through. Destruction is deferred as well: dying objects and
 * removed components queue up, and destroyDying ends them once the frame's handlers are through.
 * The lists hold plain pointers, so a destroyed component must leave them there, and lookups skip
 * whatever is inactive or dying until then.
 */
#include "engine/World.h"

#include <algorithm>
#include <set>

#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/Time.h"
#include "engine/Timing.h"
#include "engine/WorldState.h"

namespace engine {

WorldState& WorldState::get() {
  static WorldState& state = *new WorldState;
  return state;
}

// Life

void World::startNew() {
  WorldState& s = WorldState::get();
  for (int round = 0; !s.fresh.empty(); round++) {
    if (round == 100) {
      log::error("objects keep creating objects in their started handlers; the rest waits for the next frame");
      return;
    }
    // Handlers may add to `fresh`, so each round works on a batch of its own and newcomers wait
    // for the next round.
    const auto now = std::move(s.fresh);
    s.fresh.clear();
    const auto due = [](const Ref<Component>& c) {
      return c && !c->removed_ && c->enabled_ && c->object_ && c->object_->active_ && !c->object_->dying_;
    };
    // The whole batch is activated before the first of it is started. `due` is asked again in the
    // second pass, because a handler may have disabled or destroyed a component in between.
    for (const auto& c : now)
      if (due(c) && !c->activated_) {
        c->activated_ = true;
        guarded(*c, "activated", [&] { c->activated(); });
      }
    for (const auto& c : now)
      if (due(c) && c->activated_ && !c->started_) {
        // The flags are set before the handler runs, so a component that is twice in the batch is
        // still started and listed once.
        c->started_ = c->running_ = true;
        if (c->type_->handlers & HandlesTick) s.tickers.push_back(c.get());
        if (c->type_->handlers & HandlesFrame) s.framers.push_back(c.get());
        if (c->type_->handlers & HandlesLate) s.laters.push_back(c.get());
        guarded(*c, "started", [&] { c->starting(), c->started(); });
      }
  }
}

World::Building::Building() { WorldState::get().building++; }

World::Building::~Building() {
  WorldState& s = WorldState::get();
  // Buildings nest, and only the last to end wakes the objects: with two alive, the count just
  // drops from 2 to 1 here.
  if (s.building > 1) {
    s.building--;
    return;
  }
  // The count is 0 and the list taken out before any handler runs, so a Building inside a
  // `created` handler starts a list of its own.
  s.building = 0;
  const auto built = std::move(s.built);
  s.built.clear();
  for (const auto& object : built) {
    if (!object || !object->active_) continue;
    // By index, as a handler that adds a component to this object may move the vector's storage.
    for (size_t i = 0; i < object->components_.size(); i++) {
      const auto component = object->components_[i];
      if (!component->created_) GameObject::wake(*component);
    }
  }
}

// Works in three stages: handlers run, a parent's components before those of its children; then
// the lives end; last, the lists are swept.
void World::destroyDying() {
  WorldState& s = WorldState::get();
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
    // The copied pointers keep each part alive even if its handler changes the vector it came
    // from.
    for (size_t i = 0; i < object->components_.size(); i++) end(std::shared_ptr(object->components_[i]));
    gone.push_back(object);
    for (size_t i = 0; i < object->children_.size(); i++) collect(std::shared_ptr(object->children_[i]));
  };
  // Handlers may destroy more.
  while (!s.dying.empty() || !s.removed.empty()) {
    const auto removed = std::exchange(s.removed, {});
    // Components of a dying object are passed over, since `collect` goes through that object as a
    // whole.
    for (const auto& component : removed)
      if (component && component->object_ && !component->object_->dying_) end(hold(component.get()));
    const auto dying = std::exchange(s.dying, {});
    for (const auto& object : dying) {
      if (object->isDestroyed()) continue;
      roots.push_back(object);
      collect(object);
    }
  }

  // Only roots need their sibling list swept; deeper objects hang on parents that go too. Ten
  // dying siblings share one list, hence a set.
  std::set<std::vector<std::shared_ptr<GameObject>>*> lists;
  for (const auto& root : roots) lists.insert(&root->siblings());
  std::set<GameObject*> owners;
  for (const auto& part : parts)
    if (part->object_ && !part->object_->dying_) owners.insert(part->object_.get());

  // The views point into the objects' names, and `gone` keeps those objects alive until the
  // function returns.
  std::set<std::string_view> names;
  for (const auto& object : gone) {
    object->endLife();
    names.insert(object->name_);
  }
  for (const auto& part : parts) part->endLife();

  const auto dead = [](const auto* one) { return one->isDestroyed(); };
  // Every sweep asks isDestroyed, so all endLife calls must come before this line.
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

// Lookup

Ref<GameObject> World::find(std::string_view name) {
  const auto& names = WorldState::get().byName;
  const auto found = names.find(name);
  if (found == names.end()) return {};
  for (GameObject* object : found->second)
    if (object->active_ && !object->dying_) return object;
  return {};
}

std::vector<Ref<GameObject>> World::findAll(std::string_view name) {
  std::vector<Ref<GameObject>> all;
  if (const auto found = WorldState::get().byName.find(name); found != WorldState::get().byName.end())
    for (GameObject* object : found->second)
      if (object->active_ && !object->dying_) all.push_back(object);
  return all;
}

// Tags have no index, so this walks through all names. The map has no useful order, and sorting by
// id makes the result predictable.
std::vector<Ref<GameObject>> World::withTag(std::string_view tag) {
  std::vector<GameObject*> found;
  for (const auto& [name, objects] : WorldState::get().byName)
    for (GameObject* object : objects)
      if (object->tag == tag && object->active_ && !object->dying_) found.push_back(object);
  std::sort(found.begin(), found.end(), [](auto* a, auto* b) { return a->id_ < b->id_; });
  return {found.begin(), found.end()};
}

void World::visit(const std::function<void(Component&)>& call, bool (*isA)(const Component&)) {
  std::vector<Component*> found;
  for (const auto& [type, components] : WorldState::get().byType) {
    // Each list holds components of one exact type, so its first element answers for all of them.
    if (components.empty() || !isA(*components.front())) continue;
    for (Component* c : components)
      if (!c->removed_ && c->object_->active_ && !c->object_->dying_) found.push_back(c);
  }
  std::stable_sort(found.begin(), found.end(), [](auto* a, auto* b) { return a->object_->id_ < b->object_->id_; });
  // The calls start after the search, so they may create components without disturbing the loops
  // above.
  for (Component* c : found) call(*c);
}

size_t World::count() { return WorldState::get().count; }

// The frame

void World::at(Phase phase, std::function<void()> work) {
  WorldState::get().work[int(phase)].push_back(std::move(work));
}

void World::handOut(std::vector<Component*>& list, void (Component::*handler)(), const char* name) {
  // The count is fixed first: what a handler starts during this pass gets its turn in the next
  // one. Indexing stays valid when the list grows.
  const size_t count = list.size();
  for (size_t i = 0; i < count; i++)
    if (Component* c = list[i]; c->running_) guarded(*c, name, [&] { (c->*handler)(); });
}

void World::step() {
  WorldState& s = WorldState::get();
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
  // A component made in a tick handler starts here. It gets its first `frame` and `late` in this
  // same frame, but its first `tick` in the next.
  startNew();
  handOut(s.framers, &Component::frame, "frame");
  detail::runFrames();
  startNew();
  handOut(s.laters, &Component::late, "late");
  // After the last handOut, so no handler loop loses elements under way, and before drawing, so
  // that the dead are gone by then.
  destroyDying();
  work(Phase::Draw);
  Scenes::applyChanges();
}

void World::reset() {
  detail::endAll();
  Scenes::reset();
  // Starts that are still due are dropped, so nothing queued before the reset reaches the next
  // frame.
  WorldState::get().fresh.clear();
}

}  // namespace engine
