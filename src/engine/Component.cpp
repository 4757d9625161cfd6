/*
 * Switches components on and off, queues their removal, calls their operations by name and keeps
 * the registry of types. Waking and resting are left to GameObject, and removals wait in a list of
 * WorldState. Operations come from the type's description, which is built on first use and then
 * kept.
 */
#include <cxxabi.h>

#include "engine/GameObject.h"
#include "engine/Guard.h"
#include "engine/WorldState.h"

namespace engine {

GameObject& Component::object() const { return *object_; }

void Component::setEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  // On an inactive object, or during building, only the flag changes; `GameObject::wake` reads it
  // later.
  if (!object_ || !object_->isActiveInTree() || WorldState::get().building) return;
  enabled ? GameObject::wake(*this) : GameObject::rest(*this);
}

void Component::remove() {
  if (removed_) return;
  // Lookups such as `GameObject::get` skip the component from here on, though its object still
  // owns it.
  removed_ = true;
  WorldState::get().removed.push_back(this);
}

bool Component::call(std::string_view operation, const Argument& argument) {
  const auto& operations = type_->description().operations;
  const auto found = operations.find(operation);
  if (found == operations.end()) return false;
  guarded(*this, found->first.c_str(), [&] { found->second(*this, argument); });
  return true;
}

// References and types

void raiseMissing(const char* type, bool empty) {
  int status = 0;
  const std::unique_ptr<char, void (*)(void*)> plain(abi::__cxa_demangle(type, nullptr, nullptr, &status), std::free);
  throw MissingReference(fmt::format("{} {}", status == 0 ? plain.get() : type, empty ? "was never set" : "is gone"));
}

namespace detail {

const GameObject* objectOf(const GameObject* object) { return object; }
const GameObject* objectOf(const Component* component) { return &component->object(); }

std::string plainName(const std::type_info& type) {
  int status = 0;
  const std::unique_ptr<char, void (*)(void*)> plain(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                     std::free);
  const std::string name = status == 0 ? plain.get() : type.name();
  // "engine::Camera" becomes "Camera"; a name without a colon stays whole.
  const auto colon = name.rfind(':');
  return colon == std::string::npos ? name : name.substr(colon + 1);
}

}  // namespace detail

const Description& ComponentType::description() const {
  if (!built) {
    built = std::make_unique<Description>();
    describe(*built);
  }
  return *built;
}

namespace {
std::map<std::string, const ComponentType*, std::less<>>& registeredTypes() {
  // Built on the first call, because `Register` objects in other source files may run before this
  // file's own statics exist.
  static std::map<std::string, const ComponentType*, std::less<>> types;
  return types;
}
}  // namespace

void Components::add(const ComponentType& type) {
  // `emplace` keeps an entry that is already there, so adding the same type twice passes and only
  // a different type under a taken name throws.
  if (registeredTypes().emplace(type.name, &type).first->second != &type)
    throw std::logic_error("two components are named " + type.name);
}

const ComponentType* Components::find(std::string_view name) {
  const auto found = registeredTypes().find(name);
  return found == registeredTypes().end() ? nullptr : found->second;
}

std::vector<const ComponentType*> Components::all() {
  std::vector<const ComponentType*> result;
  for (const auto& [name, type] : registeredTypes()) result.push_back(type);
  return result;
}

}  // namespace engine
