#pragma once

#include <memory>
#include <string>
#include <typeindex>

#include "engine/Describe.h"

namespace engine {

class Camera;
class GameObject;
struct Contact;

/// Which handlers a component type has, so that the others cost nothing.
enum Handler : unsigned {
  HandlesTick = 1,
  HandlesFrame = 2,
  HandlesLate = 4,
  HandlesContact = 8,
  HandlesView = 16,
};

struct ComponentType {
  std::string name;
  std::type_index index;
  unsigned handlers;
  std::shared_ptr<Component> (*make)();
  void (*describe)(Description&);
  /// Built on first use.
  const Description& description() const;
  mutable std::unique_ptr<Description> built = nullptr;
};

/// A script or part of a scene object. Handlers may throw: the error is logged with the object's name and the frame
/// goes on.
///
/// Order: created (inside the creating call; in a scene or template once the whole tree exists) - activated - started
/// (once, before the first tick or frame) - tick, frame, late - deactivated - destroyed.
class Component : public Living {
public:
  virtual void created() {}
  virtual void activated() {}
  virtual void starting() {}  // for base classes: just before `started`
  virtual void started() {}
  virtual void tick() {}   // before the physics step
  virtual void frame() {}  // after the physics step and its contacts
  virtual void late() {}
  virtual void deactivated() {}
  virtual void destroyed() {}

  /// Contacts of the colliders on this very object, delivered after the physics step.
  virtual void contactEnter(const Contact&) {}
  virtual void contactStay(const Contact&) {}
  virtual void contactExit(const Contact&) {}

  /// The object's picture enters or leaves the view of a camera.
  virtual void seen(Camera&) {}
  virtual void unseen(Camera&) {}

  GameObject& object() const;
  /// Shorthand for `object().get<T>()`.
  template <class T>
  Ref<T> get() const;

  bool isEnabled() const { return enabled_; }
  void setEnabled(bool enabled);
  /// Enabled, started, and its object active.
  bool isRunning() const { return running_; }
  /// Removes only this component, at the end of the frame.
  void remove();

  const ComponentType& type() const { return *type_; }
  /// Calls an operation of the description; false when there is none of that name.
  bool call(std::string_view operation, const Argument& argument = {});

  static void describe(Description&) {}

private:
  friend class GameObject;
  friend class World;
  Ref<GameObject> object_;
  const ComponentType* type_ = nullptr;
  bool enabled_ = true;
  bool created_ = false, activated_ = false, started_ = false, running_ = false, removed_ = false;
};

namespace detail {

/// True when T or a class between it and Component has a handler of its own.
template <class M>
constexpr bool overridden(M) {
  return !std::is_same_v<M, void (Component::*)()> && !std::is_same_v<M, void (Component::*)(const Contact&)> &&
         !std::is_same_v<M, void (Component::*)(Camera&)>;
}

template <class T>
constexpr unsigned handlersOf() {
  unsigned handlers = 0;
  if (overridden(&T::tick)) handlers |= HandlesTick;
  if (overridden(&T::frame)) handlers |= HandlesFrame;
  if (overridden(&T::late)) handlers |= HandlesLate;
  if (overridden(&T::contactEnter) || overridden(&T::contactStay) || overridden(&T::contactExit))
    handlers |= HandlesContact;
  if (overridden(&T::seen) || overridden(&T::unseen)) handlers |= HandlesView;
  return handlers;
}

std::string plainName(const std::type_info& type);

}  // namespace detail

template <class T>
const ComponentType& typeOf() {
  static const ComponentType type{detail::plainName(typeid(T)), typeid(T), detail::handlersOf<T>(),
                                  []() -> std::shared_ptr<Component> { return std::make_shared<T>(); }, &T::describe};
  return type;
}

/// The component types that maps can name. One line in the component's source file:
///   static const Register<FieldNpcScript> registered;
class Components {
public:
  static const ComponentType* find(std::string_view name);
  static std::vector<const ComponentType*> all();
  static void add(const ComponentType& type);
};

template <class T>
struct Register {
  Register() { Components::add(typeOf<T>()); }
};

}  // namespace engine
