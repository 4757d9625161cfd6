/*
 * Keeps the builders of scenes and templates by name and turns them into objects. Requests to
 * load, add or unload a scene are only queued; applyChanges() carries them out together, first
 * unloading, then loading, then adding, by means of clear() and build(). Templates, by contrast,
 * are built at once by createFrom(). Both kinds look among the defined builders first and then ask
 * their sources in the order they were added. They share one State, whose first scene stays and
 * holds the surviving objects.
 */
#include "engine/Scenes.h"

#include <map>

#include "engine/Log.h"
#include "engine/Replacements.h"
#include "engine/Resources.h"
#include "engine/World.h"

namespace engine {
namespace {

struct State {
  std::map<std::string, SceneBuilder> builders;
  std::vector<std::function<SceneBuilder(const std::string&)>> sources;
  std::vector<std::unique_ptr<Scene>> scenes;  // the first holds the surviving objects
  Scene* building = nullptr;
  std::string active;
  long changes = 0;
  std::optional<std::string> toLoad;
  std::vector<std::string> toAdd, toUnload;
  std::map<std::string, Templates::Builder, std::less<>> templates;
  std::vector<std::function<Templates::Builder(const std::string&)>> templateSources;
  std::map<std::string, Ref<GameObject>> examples;
  Ref<GameObject> shelf;  // inactive, holds the examples
  // What stood in the place of a replacement; empty where nothing did.
  std::map<std::string, SceneBuilder> replacedScenes;
  std::map<std::string, Templates::Builder> replacedTemplates;
};

State& state() {
  // Made at first use and never destroyed, so that static DefineScene and DefineTemplate objects
  // can register during start-up, whatever the order of initialization.
  static State& s = *[] {
    auto* made = new State;
    made->scenes.push_back(std::make_unique<Scene>());
    return made;
  }();
  return s;
}

// Empty when neither a definition nor a source knows the name. What a source returns isn't stored,
// so it is asked again at the next lookup.
SceneBuilder builderOf(const std::string& name) {
  const auto found = state().builders.find(name);
  if (found != state().builders.end()) return found->second;
  for (const auto& source : state().sources)
    if (auto builder = source(name)) return builder;
  return {};
}

template <class Builders, class Builder>
void replace(Builders& builders, std::map<std::string, Builder>& replaced, const std::string& name, Builder builder) {
  // Makes an empty entry where the name was free; putBack() later takes that empty builder as the
  // sign to erase the name.
  Builder& place = builders[name];
  // try_emplace keeps the first value: if A is replaced by B and then by C, A stays recorded and
  // comes back in the end.
  replaced.try_emplace(name, std::exchange(place, std::move(builder)));
}

template <class Builders, class Builder>
void putBack(Builders& builders, std::map<std::string, Builder>& replaced) {
  for (auto& [name, before] : std::exchange(replaced, {}))
    if (before)
      builders[name] = std::move(before);
    else
      builders.erase(name);
}

std::vector<std::string> keysOf(const auto& map) {
  std::vector<std::string> keys;
  for (const auto& entry : map) keys.push_back(entry.first);
  return keys;
}

}  // namespace

std::vector<std::string> definedScenes() { return keysOf(state().builders); }
std::vector<std::string> definedTemplates() { return keysOf(state().templates); }

Signal<const std::string&> Scenes::onLoaded, Scenes::onUnloaded;

void Scenes::define(std::string name, SceneBuilder builder) {
  if (!state().builders.emplace(name, std::move(builder)).second)
    throw std::logic_error("two scenes are named " + name);
}
void replaceScene(const std::string& name, SceneBuilder builder) {
  replace(state().builders, state().replacedScenes, name, std::move(builder));
}
void Scenes::addSource(std::function<SceneBuilder(const std::string&)> source) {
  state().sources.push_back(std::move(source));
}
bool Scenes::exists(const std::string& name) { return bool(builderOf(name)); }

void Scenes::load(const std::string& name) {
  if (!exists(name)) {
    log::error("there is no scene {}", name);
    return;
  }
  state().toLoad = name;
}

void Scenes::add(const std::string& name) {
  if (exists(name))
    state().toAdd.push_back(name);
  else
    log::error("there is no scene {} to add", name);
}

void Scenes::unload(const std::string& name) { state().toUnload.push_back(name); }

const std::string& Scenes::active() { return state().active; }

std::vector<std::string> Scenes::loaded() {
  std::vector<std::string> names;
  // Starts at 1, since the surviving scene at 0 isn't a loaded one.
  for (size_t i = 1; i < state().scenes.size(); i++) names.push_back(state().scenes[i]->name);
  return names;
}

const std::vector<std::unique_ptr<Scene>>& Scenes::all() { return state().scenes; }

long Scenes::changes() { return state().changes; }

Scene& Scenes::surviving() { return *state().scenes.front(); }

// The scene being built goes before the first one after the surviving scene, so the builder of an
// added scene gets its own scene and not the main one.
Scene& Scenes::current() {
  State& s = state();
  if (s.building) return *s.building;
  if (s.scenes.size() == 1) s.scenes.push_back(std::make_unique<Scene>());  // an unnamed one, before the first load
  return *s.scenes[1];
}

// Gives up after ten rounds, so that handlers which create objects without end can't hang the
// game; what is left then stays in the scene.
void Scenes::clear(Scene& scene) {
  state().changes++;
  // Also destroys objects that `destroyed` handlers create.
  for (int round = 0; round < 10 && !scene.roots.empty(); round++) {
    for (size_t i = 0; i < scene.roots.size(); i++) scene.roots[i]->destroy();
    World::destroyDying();
  }
}

/// As before the first load.
void Scenes::reset() {
  // Definitions, sources and replacements stay. The queues are emptied last, so that requests made
  // while the objects are destroyed are dropped as well.
  State& s = state();
  onLoaded.clear();
  onUnloaded.clear();
  for (const auto& scene : s.scenes) clear(*scene);
  s.scenes.resize(1);
  s.active.clear();
  s.toLoad.reset();
  s.toAdd.clear();
  s.toUnload.clear();
}

void Scenes::build(const std::string& name, const SceneBuilder& builder) {
  State& s = state();
  s.changes++;
  s.scenes.push_back(std::make_unique<Scene>());
  s.building = s.scenes.back().get();
  s.building->name = name;
  {
    World::Building building;
    guarded("scene " + name, "build", builder);
    s.building = nullptr;
  }
  // Listeners run when the scene is built, but before World::startNew().
  onLoaded.fire(name);
  World::startNew();
}

void Scenes::applyChanges() {
  State& s = state();
  // The queue is emptied before the work, so an unload requested by a handler here waits for the
  // next call. A load or add requested here still runs in this one, since those queues are read
  // later.
  for (const std::string& name : std::exchange(s.toUnload, {})) {
    for (size_t i = 1; i < s.scenes.size(); i++) {
      if (s.scenes[i]->name != name) continue;
      clear(*s.scenes[i]);
      s.scenes.erase(s.scenes.begin() + long(i));
      onUnloaded.fire(name);
      // Of several scenes with one name, a single request removes the first.
      break;
    }
  }
  if (const auto name = std::exchange(s.toLoad, {})) {
    const SceneBuilder builder = builderOf(*name);
    while (s.scenes.size() > 1) {
      // Copied, since the scene that holds the name is gone when the signal fires.
      const std::string old = s.scenes[1]->name;
      clear(*s.scenes[1]);
      s.scenes.erase(s.scenes.begin() + 1);
      onUnloaded.fire(old);
    }
    // Set before the build, so that the builder already sees the new name; the onUnloaded
    // listeners above still saw the old one.
    s.active = *name;
    build(*name, builder);
  }
  // Runs after the load, so loading a and adding b in the same frame leaves both, in whichever
  // order they were requested.
  for (const std::string& name : std::exchange(s.toAdd, {})) build(name, builderOf(name));
}

// Templates

void Templates::define(std::string path, Builder builder) {
  if (!state().templates.emplace(resources::plain(path), std::move(builder)).second)
    throw std::logic_error("two templates are named " + path);
}
void replaceTemplate(const std::string& path, Templates::Builder builder) {
  replace(state().templates, state().replacedTemplates, resources::plain(path), std::move(builder));
}
void endReplacements() {
  putBack(state().builders, state().replacedScenes);
  putBack(state().templates, state().replacedTemplates);
}
void Templates::addSource(std::function<Builder(const std::string&)> source) {
  state().templateSources.push_back(std::move(source));
}

namespace {

const std::pair<const std::string, Templates::Builder>* templateOf(std::string_view path) {
  auto& templates = state().templates;
  if (const auto found = templates.find(path); found != templates.end()) return &*found;
  const std::string plain = resources::plain(path);
  if (const auto found = templates.find(plain); found != templates.end()) return &*found;
  // The builder is stored under the composed path, so the source isn't asked again. The returned
  // pointer stays good while other templates are added, because map nodes don't move.
  for (const auto& source : state().templateSources)
    if (auto builder = source(plain)) return &*templates.emplace(plain, std::move(builder)).first;
  return nullptr;
}

Ref<GameObject> createFrom(std::string_view path, const Ref<GameObject>& parent, const Vec3* position,
                           const Vec3* scale) {
  const auto* found = templateOf(path);
  if (!found) {
    log::error("there is no template {}", path);
    return {};
  }
  World::Building building;
  // The name is the part after the last slash: ui/button gives button. Without a slash rfind
  // returns npos, and npos + 1 is 0, so the whole path is taken.
  const auto root = GameObject::make(found->first.substr(found->first.rfind('/') + 1), parent);
  guarded("template " + found->first, "build", [&] { found->second(*root); });
  // Position and scale come after the builder, so that they override what it set.
  if (position) root->setWorldPosition(*position);
  if (scale) root->setScale(*scale);
  return root;
}

// createFrom() takes a null parent to mean the root of the scene, so a parent that is missing by
// mistake is stopped here.
Ref<GameObject> createBelow(std::string_view path, const Ref<GameObject>& parent, const Vec3* position,
                            const Vec3* scale) {
  if (parent) return createFrom(path, parent, position, scale);
  log::error("there is no parent for template {}", path);
  return {};
}

}  // namespace

bool Templates::exists(std::string_view path) { return templateOf(path); }

Ref<GameObject> Templates::create(std::string_view path) { return createFrom(path, {}, nullptr, nullptr); }
Ref<GameObject> Templates::create(std::string_view path, const Ref<GameObject>& parent) {
  return createBelow(path, parent, nullptr, nullptr);
}
Ref<GameObject> Templates::create(std::string_view path, const Ref<GameObject>& parent, Vec3 worldPosition) {
  return createBelow(path, parent, &worldPosition, nullptr);
}
Ref<GameObject> Templates::create(std::string_view path, const Ref<GameObject>& parent, Vec3 worldPosition,
                                  Vec3 scale) {
  return createBelow(path, parent, &worldPosition, &scale);
}

Ref<GameObject> Templates::example(std::string_view path) {
  State& s = state();
  if (!s.shelf) {
    s.shelf = GameObject::make("examples");
    s.shelf->setActive(false);
    s.shelf->surviveScenes();
  }
  // There is one example for each composed path. For an unknown template it stays null, and the
  // next call tries and logs again.
  Ref<GameObject>& known = s.examples[resources::plain(path)];
  if (!known) known = create(path, s.shelf);
  return known;
}

}  // namespace engine
