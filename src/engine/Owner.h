#pragma once

#include <string>

#include "engine/Ref.h"

namespace engine {

class Component;
class GameObject;

/// The lifetime that something is bound to: an object's, a component's or the process's.
class Owner {
public:
  Owner(GameObject* object);
  Owner(GameObject& object) : Owner(&object) {}
  template <class T>
  Owner(const Ref<T>& part) : Owner(part.get()) {}
  Owner(Component* component);
  Owner(Component& component) : Owner(&component) {}
  static Owner process() { return Owner(); }

  bool isGone() const { return bound_ && !living_; }
  /// True while the object is inactive.
  bool isPaused() const;
  std::string name() const;

private:
  Owner() = default;
  Ref<Living> living_;
  Ref<GameObject> object_;
  bool bound_ = false;
};

}  // namespace engine
