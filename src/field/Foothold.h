#pragma once

#include "engine/Engine.h"
#include "engine/physics/Convex.h"

class FieldControl;

/// Where the player last stood safely, not in the air or on the way into a pit. Whoever closes the game on a field
/// comes back there. Every player has one.
class Foothold : public Component {
public:
  /// Saves that place as if he left the field for the menus; does nothing elsewhere.
  static void save();
  /// Called where something opens a way that is shut again at the next visit: his foothold stays on this side of it.
  static void keep();
  /// Called where a foe goes until the next visit, when it would start its battle again at once.
  static void avoid(const Box& foe);

  /// Through a door within the field. Maps let him out behind it, whatever is shut again.
  void warpPosition() { isKept_ = false; }

  /// Once he is at his place.
  void begin();
  void tick() override;
  static void describe(Description& d) { d.operation("warpPosition", &Foothold::warpPosition); }

private:
  struct Place {
    Vec3 position;
    int direct = 0;
  };
  Place now() const;
  bool isSafe() const;

  Ref<FieldControl> player_;
  Place place_, last_;
  int safeTicks_ = 0;
  bool isKept_ = false;
  std::vector<Box> avoided_;
};
