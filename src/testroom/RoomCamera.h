#pragma once

#include "engine/Engine.h"

/// Follows the player and stays inside the map.
class RoomCamera : public Component {
public:
  static void build(GameObject& root);
  void late() override;

private:
  bool isThere_ = false;
};
