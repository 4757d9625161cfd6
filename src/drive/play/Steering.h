#pragma once

#include <optional>

#include "engine/Math.h"

/// Holds the field's control in one direction: the stick or the cross keys where one is on the screen, otherwise an
/// arrow key. It lets go when it ends.
class Steering {
public:
  Steering() = default;
  Steering(const Steering&) = delete;
  ~Steering() { release(); }

  /// The way he shall go, also on a mirrored field. It counts from the next frame on.
  void hold(int direct);
  void release();

private:
  std::optional<int> held_;
  std::optional<engine::Vec2> finger_;
};
