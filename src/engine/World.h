#pragma once

#include <string>
#include <vector>

#include "engine/GameObject.h"

namespace engine {

enum class Phase { Input, Replies, Physics, Draw };

/// All scene objects, and the frame that moves them. Main thread only.
class World {
public:
  /// The first created of the active objects of that name, in all loaded scenes.
  static Ref<GameObject> find(std::string_view name);
  /// All of them, in creation order.
  static std::vector<Ref<GameObject>> findAll(std::string_view name);
  static std::vector<Ref<GameObject>> withTag(std::string_view tag);

  /// Any or all running components of a type, subclasses included.
  template <class T>
  static Ref<T> any() {
    Ref<T> result;
    visit(
        [&](Component& c) {
          if (!result)
            if (auto* found = dynamic_cast<T*>(&c)) result = found;
        },
        &isA<T>);
    return result;
  }
  template <class T>
  static std::vector<Ref<T>> all() {
    std::vector<Ref<T>> result;
    visit([&](Component& c) { result.push_back(static_cast<T*>(&c)); }, &isA<T>);
    return result;
  }

  /// One frame: input, replies, starts, ticks, physics and contacts, frames with streams, timers and routines, late
  /// handlers, destruction, drawing, scene changes.
  static void step();
  /// Appends an engine subsystem's work to a phase.
  static void at(Phase phase, std::function<void()> work);

  /// Runs the activated and started handlers that are due.
  static void startNew();
  /// How many objects there are, also inactive ones.
  static size_t count();
  /// Ends every object, the surviving ones too, and every stream, timer and routine. Definitions stay.
  static void reset();

  /// While one exists, `created` handlers are deferred, so that they see the finished tree and its values.
  class Building {
  public:
    Building();
    ~Building();
    Building(const Building&) = delete;
  };

private:
  friend class Component;
  friend class GameObject;
  friend class Scenes;
  template <class T>
  static bool isA(const Component& c) {
    return dynamic_cast<const T*>(&c) != nullptr;
  }
  static void visit(const std::function<void(Component&)>& call, bool (*isA)(const Component&));
  static void handOut(std::vector<Component*>& list, void (Component::*handler)(), const char* name);
  static void destroyDying();
};

}  // namespace engine
