#include "engine/Guard.h"

#include <set>

#include "engine/GameObject.h"
#include "engine/Log.h"
#include "engine/Owner.h"

namespace engine {

void reportError(const std::string& who, const char* where) {
  std::string what = "unknown error";
  try {
    throw;
  } catch (const std::exception& error) {
    what = error.what();
  } catch (...) {
  }
  static std::set<std::string> told;
  std::string line = fmt::format("{} in {}: {}", who, where, what);
  if (told.size() > 10000) told.clear();
  if (told.insert(line).second) log::write(log::Level::Error, line);
}

std::string nameOf(const GameObject& object) { return object.name(); }

std::string nameOf(const Component& component) {
  return component.isDestroyed() ? "gone " + component.type().name
                                 : component.object().name() + "." + component.type().name;
}

Owner::Owner(GameObject* object) : living_(object), object_(object), bound_(true) {}

Owner::Owner(Component* component) : living_(component), bound_(true) {
  if (living_) object_ = component->object();
}

bool Owner::isPaused() const { return object_ && !object_->isActiveInTree(); }

std::string Owner::name() const {
  if (!bound_) return "process";
  return object_ ? object_->name() : "gone object";
}

}  // namespace engine
