#pragma once

#include "engine/map/TileLayer.h"
#include "engine/physics/Collider.h"

namespace engine {

/// What a contact handler learns. Enter comes in the first tick of an overlap, stay in each further one, exit in the
/// first without; in one tick all exits come first. Exits also come when the other side was switched off or is being
/// destroyed.
struct Contact {
  Ref<Collider> other;  // on the touched object itself, not on the body that carries it
  Ref<Collider> own;
  bool trigger = false;          // either collider is a trigger
  Vec2 velocity, otherVelocity;  // of the bodies, from before the step pushed them apart

  // Where either side is a tile layer.
  Ref<TileLayer> layer;
  int tile = 0;
  Cell cell;

  GameObject& object() const { return other->object(); }
  /// A component of the touched object.
  template <class T>
  Ref<T> get() const {
    return other->object().get<T>();
  }
  /// A behaviour of the touched tile.
  template <class T>
  Ref<T> behaviour() const {
    return layer ? layer->behaviour<T>(tile) : Ref<T>();
  }
};

}  // namespace engine
