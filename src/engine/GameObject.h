#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Component.h"

namespace engine {

class Scene;

/// A scene object: a name, a position in the tree, a transform and components. Lookups skip objects that are being
/// destroyed, except lookups below such an object: running code may still need the children of what it has just
/// destroyed.
class GameObject final : public Living {
public:
  /// At the root of the scene, or below `parent`.
  static Ref<GameObject> make(std::string name, const Ref<GameObject>& parent = {});
  /// A deep copy; references inside it point into the copy.
  Ref<GameObject> copy(const Ref<GameObject>& parent = {}) const;
  ~GameObject() override;

  const std::string& name() const { return name_; }
  void setName(std::string name);
  std::string tag;
  int layer = 0;

  /// Takes effect at the end of the frame; the running code may go on with the object until then.
  void destroy();
  bool isDying() const { return dying_; }
  /// Keeps a root object alive across scene changes.
  void surviveScenes();

  // The tree. These include inactive objects.
  GameObject* parent() const { return parent_; }
  void setParent(const Ref<GameObject>& parent, bool keepWorldPlace = false);
  std::vector<Ref<GameObject>> children() const;
  /// All below this one, depth first.
  std::vector<Ref<GameObject>> descendants() const;
  /// By name or by path ("Viewport/Content/Item"); empty when there is none.
  Ref<GameObject> child(std::string_view path) const;
  bool isBelow(const GameObject& other) const;
  int siblingIndex() const;
  void setSiblingIndex(int index);
  void moveToLast() { setSiblingIndex(1 << 30); }

  bool isActive() const { return activeSelf_; }
  bool isActiveInTree() const { return active_; }
  void setActive(bool active);

  // The transform, local.
  Vec3 position() const { return position_; }
  /// Stays where it is, with an error in the log, when the place is not a number.
  void setPosition(Vec3 position);
  Quat rotation() const { return rotation_; }
  void setRotation(Quat rotation) { rotation_ = rotation.normalized(), moved(); }
  /// The rotation about z in degrees, from 0 up to 360.
  float angle() const { return rotation_.eulerAngles().z; }
  void setAngle(float degrees) { setRotation(Quat::turn(degrees)); }
  Vec3 scale() const { return scale_; }
  void setScale(Vec3 scale) { scale_ = scale, moved(); }
  /// Width and height in the interface; what is drawn and touched there fills it, around the position.
  Vec2 size() const { return size_; }
  void setSize(Vec2 size) { size_ = size, moved(); }

  // The transform in the world.
  const Mat4& world() const;
  Vec3 worldPosition() const;
  void setWorldPosition(Vec3 position);
  Quat worldRotation() const;
  void setWorldRotation(Quat rotation);
  Vec3 worldScale() const;
  /// Increases whenever the world transform or the size may have changed.
  unsigned version() const { return version_; }

  // Components, in the order in which they were added.
  template <class T>
  Ref<T> add() {
    return static_cast<T*>(&add(typeOf<T>()));
  }
  Component& add(const ComponentType& type);
  /// Subclasses included; empty when there is none.
  template <class T>
  Ref<T> get() const {
    for (const auto& c : components_)
      if (auto* found = c->removed_ ? nullptr : dynamic_cast<T*>(c.get())) return found;
    return {};
  }
  template <class T>
  std::vector<Ref<T>> getAll() const {
    std::vector<Ref<T>> result;
    for (const auto& c : components_)
      if (auto* found = c->removed_ ? nullptr : dynamic_cast<T*>(c.get())) result.push_back(found);
    return result;
  }
  /// On this object or the nearest of its parents.
  template <class T>
  Ref<T> getUpwards() const {
    for (const GameObject* o = this; o; o = o->parent_)
      if (auto found = o->get<T>()) return found;
    return {};
  }
  /// On this object or below it, own first; inactive objects included.
  template <class T>
  Ref<T> getBelow() const {
    if (auto found = get<T>()) return found;
    for (const auto& child : children_)
      if (has(*child))
        if (auto found = child->getBelow<T>()) return found;
    return {};
  }
  template <class T>
  std::vector<Ref<T>> getAllBelow() const {
    auto result = getAll<T>();
    for (const auto& object : descendants())
      for (const auto& found : object->getAll<T>()) result.push_back(found);
    return result;
  }
  const std::vector<std::shared_ptr<Component>>& components() const { return components_; }

  // For the engine's own passes over the tree, without the cost of checked references; includes the dying.
  const std::vector<std::shared_ptr<GameObject>>& rawChildren() const { return children_; }
  Scene* scene() const { return scene_; }
  unsigned long id() const { return id_; }

private:
  friend class Component;
  friend class Scenes;
  friend class World;
  explicit GameObject(std::string name);
  std::vector<std::shared_ptr<GameObject>>& siblings() const;
  bool has(const GameObject& child) const { return !child.dying_ || dying_; }
  void moved();
  void refreshActive();
  void setScene(Scene* scene);
  void markDying();
  static void wake(Component& component);
  static void rest(Component& component);

  std::string name_;
  unsigned long id_;  // grows with creation
  GameObject* parent_ = nullptr;
  Scene* scene_ = nullptr;
  std::vector<std::shared_ptr<GameObject>> children_;
  std::vector<std::shared_ptr<Component>> components_;
  Vec3 position_, scale_{1, 1, 1};
  Quat rotation_;
  Vec2 size_;
  mutable Mat4 world_;
  mutable bool worldKnown_ = false;
  unsigned version_ = 0;
  bool activeSelf_ = true, active_ = false, dying_ = false;
};

template <class T>
Ref<T> Component::get() const {
  return object().get<T>();
}

// The parts of Describe.h that need the complete GameObject.

namespace detail {

template <class T>
Ref<T> partOf(const Ref<GameObject>& object) {
  if constexpr (std::is_same_v<T, GameObject>)
    return object;
  else
    return object ? object->template get<T>() : Ref<T>();
}

template <class T>
Ref<T> copied(const Ref<T>& from, const CopyMap& map) {
  if (!from) return {};
  const auto found = map.find(objectOf(from.get()));
  if (found == map.end()) return from;
  if constexpr (std::is_same_v<T, GameObject>) {
    return found->second;
  } else {
    // The same component of the copy, also where the object has several of the type.
    const auto all = from->object().template getAll<T>();
    const auto copies = found->second->template getAll<T>();
    for (size_t i = 0; i < all.size() && i < copies.size(); i++)
      if (all[i] == from) return copies[i];
    return {};
  }
}

}  // namespace detail

template <class C, class F>
void Description::field(std::string name, F C::* member) {
  using detail::RefList;
  using detail::RefTarget;
  Field field;
  field.name = std::move(name);
  field.type = detail::fieldType<F>();
  field.read = [member](const Component& c, [[maybe_unused]] json& out) {
    [[maybe_unused]] const F& source = static_cast<const C&>(c).*member;
    if constexpr (std::is_enum_v<F>)
      detail::JsonCodec<int>::encode(int(source), out);
    else if constexpr (!RefTarget<F>::value && !RefList<F>::value)
      detail::JsonCodec<F>::encode(source, out);
  };
  field.write = [member](Component& c, const json& value, const ObjectById& find) {
    F& target = static_cast<C&>(c).*member;
    if constexpr (RefTarget<F>::value) {
      target = detail::partOf<typename RefTarget<F>::type>(find(value));
    } else if constexpr (RefList<F>::value) {
      target.clear();
      for (const auto& object : detail::objectsByIds(value, find))
        target.push_back(detail::partOf<typename RefList<F>::type>(object));
    } else if constexpr (std::is_enum_v<F>) {
      int number = 0;
      detail::JsonCodec<int>::decode(value, number);
      target = F(number);
    } else {
      (void)find;
      detail::JsonCodec<F>::decode(value, target);
    }
  };
  field.copy = [member](const Component& from, Component& to, const CopyMap& map) {
    const F& source = static_cast<const C&>(from).*member;
    F& target = static_cast<C&>(to).*member;
    if constexpr (RefTarget<F>::value) {
      target = detail::copied(source, map);
    } else if constexpr (RefList<F>::value) {
      target.clear();
      for (const auto& one : source) target.push_back(detail::copied(one, map));
    } else {
      (void)map;
      target = source;
    }
  };
  // A class may describe again a field of its base, to replace it.
  for (Field& known : fields)
    if (known.name == field.name) {
      known = std::move(field);
      return;
    }
  fields.push_back(std::move(field));
}

}  // namespace engine
