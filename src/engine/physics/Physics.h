#pragma once

namespace engine {

/// The rules of the physical world. It runs by itself, once a frame between the tick and the frame handlers.
class Physics {
public:
  static constexpr float gravity = 9.81f;
  /// Whether things of these two layers (see GameObject::layer, 0 to 31) touch each other at all. All do at first.
  static void setCollide(int layerA, int layerB, bool collide);
  static bool collide(int layerA, int layerB);
};

}  // namespace engine
