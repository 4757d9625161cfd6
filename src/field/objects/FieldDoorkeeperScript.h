#pragma once

#include "engine/Engine.h"

/// An enemy that keeps to its post and heeds nothing but the lure: it walks there, eats it, dozes and walks back.
class FieldDoorkeeperScript : public Component {
public:
  /// How near the lure must lie, in cells.
  float range = 5;

  void started() override;
  void tick() override;
  static void describe(Description& d);

private:
  /// True once it is within `gap` of the place.
  bool walkTo(Vec2 place, float speed, float gap);

  Vec2 post_;
  float eatenSeconds_ = 0, dozeSeconds_ = 0;
};
