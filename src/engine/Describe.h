#pragma once

#include <functional>
#include <map>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/Math.h"
#include "engine/Ref.h"

namespace engine {

class Component;
class GameObject;

using json = nlohmann::json;

/// What a button or an animation event hands to an operation: nothing, a number or a text.
using Argument = std::variant<std::monostate, double, std::string>;

void to_json(json& j, Vec2 v);
void from_json(const json& j, Vec2& v);
void to_json(json& j, Vec3 v);
void from_json(const json& j, Vec3& v);
/// "#AARRGGBB" as the map editor writes it, or [r, g, b, a] when a channel is above 1.
void to_json(json& j, Color c);
void from_json(const json& j, Color& c);

/// Finds the object that an authored reference means.
using ObjectById = std::function<Ref<GameObject>(const json& id)>;
/// From each object of a copied tree to its copy.
using CopyMap = std::map<const GameObject*, GameObject*>;

/// One authored field of a component.
struct Field {
  std::string name;
  std::string type;  // "bool", "int", "float", "string", "color", "object" or "json"; none: only copied
  std::function<void(const Component&, json&)> read;  // leaves references null
  std::function<void(Component&, const json&, const ObjectById&)> write;
  std::function<void(const Component& from, Component& to, const CopyMap&)> copy;
};

/// The one place in which a component says what can be authored and what can be called by name:
///
///   static void describe(Description& d) {
///     d.field("direct", &FieldNpcScript::direct);
///     d.operation("close", &FieldNpcScript::close);
///   }
///
/// A class that adds to its base calls the base's `describe` first.
class Description {
public:
  template <class C, class F>
  void field(std::string name, F C::* member);
  template <class C>
  void operation(std::string name, void (C::*call)()) {
    operations[std::move(name)] = [call](Component& c, const Argument&) { (static_cast<C&>(c).*call)(); };
  }
  template <class C, class A>
  void operation(std::string name, void (C::*call)(A)) {
    operations[std::move(name)] = [call](Component& c, const Argument& argument) {
      if constexpr (std::is_arithmetic_v<std::decay_t<A>>)
        (static_cast<C&>(c).*call)(static_cast<std::decay_t<A>>(std::get<double>(argument)));
      else
        (static_cast<C&>(c).*call)(std::get<std::string>(argument));
    };
  }

  std::vector<Field> fields;
  std::map<std::string, std::function<void(Component&, const Argument&)>, std::less<>> operations;
};

/// Types whose JSON is a text.
template <class F>
inline constexpr bool isText = std::is_same_v<F, std::string>;

namespace detail {

/// Keeps the JSON library out of this header. Json.cpp instantiates it for numbers, texts, vectors, colours and lists
/// of them; a component with a field of any other type includes "engine/Json.h".
template <class F>
struct JsonCodec {
  static void encode(const F& value, json& out);
  static void decode(const json& in, F& value);
};
std::vector<Ref<GameObject>> objectsByIds(const json& ids, const ObjectById& find);

template <class F>
struct RefTarget : std::false_type {};
template <class T>
struct RefTarget<Ref<T>> : std::true_type {
  using type = T;
};
template <class F>
struct RefList : std::false_type {};
template <class T>
struct RefList<std::vector<Ref<T>>> : std::true_type {
  using type = T;
};

const GameObject* objectOf(const GameObject* object);
const GameObject* objectOf(const Component* component);

/// The object itself, or its component of the field's type.
template <class T>
Ref<T> partOf(const Ref<GameObject>& object);

template <class T>
Ref<T> copied(const Ref<T>& from, const CopyMap& map);

template <class F>
const char* fieldType() {
  if constexpr (std::is_same_v<F, bool>)
    return "bool";
  else if constexpr (std::is_integral_v<F> || std::is_enum_v<F>)
    return "int";
  else if constexpr (std::is_floating_point_v<F>)
    return "float";
  else if constexpr (isText<F>)
    return "string";
  else if constexpr (std::is_same_v<F, Color>)
    return "color";
  else if constexpr (RefTarget<F>::value)
    return "object";
  else
    return "json";
}

}  // namespace detail

}  // namespace engine
