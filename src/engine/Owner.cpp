/*
 * Binds an owner to an object or component through checked references, and names either for the
 * log.
 */
#include "engine/Owner.h"

#include "engine/GameObject.h"
#include "engine/Guard.h"

namespace engine {

std::string nameOf(const GameObject& object) { return object.name(); }

std::string nameOf(const Component& component) {
  return component.isDestroyed() ? "gone " + component.type().name
                                 : component.object().name() + "." + component.type().name;
}

// A null object still counts as bound, so the owner is gone at once, unlike the process.
Owner::Owner(GameObject* object) : living_(object), object_(object), bound_(true) {}

Owner::Owner(Component* component) : living_(component), bound_(true) {
  if (living_) object_ = component->object();
}

// The process and a gone object are not paused.
bool Owner::isPaused() const { return object_ && !object_->isActiveInTree(); }

std::string Owner::name() const {
  if (!bound_) return "process";
  return object_ ? object_->name() : "gone object";
}

}  // namespace engine
