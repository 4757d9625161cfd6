#pragma once

#include <vector>

#include "engine/physics/Convex.h"

namespace engine {

class GameObject;

/// The rules of the physical world. It runs by itself, once a frame between the tick and the frame handlers.
class Physics {
public:
  static constexpr float gravity = 9.81f;
  /// While it is set, no body moves by itself: speeds wait, and forces are lost. What scripts move still touches
  /// things.
  static inline bool isStill = false;
  /// Whether things of these two layers (see GameObject::layer, 0 to 31) touch each other at all. All do at first.
  static void setCollide(int layerA, int layerB, bool collide);
  static bool collide(int layerA, int layerB);
  /// The solid shapes near an area that would stop `mover` and that it can't push, as of the last step.
  static std::vector<Convex> obstacles(const Box& area, const GameObject& mover);
  /// Is the body on that one-way platform? It passes through any other.
  static bool holds(const Box& platform, const Box& body) { return body.low.y >= platform.high.y - 0.1f; }
};

}  // namespace engine
