#pragma once

#include <optional>

#include "field/NextVisit.h"

class FieldControl;

/// Where the player last stood so that he can also begin there at the next visit. Whoever closes the game on a field
/// comes back there. Every player has one.
class Foothold : public Component {
public:
  /// Saves that place as if he left the field for the menus; does nothing elsewhere.
  static void save();
  /// Called where something opens a way that is shut again at the next visit: his foothold stays on this side of it.
  static void keep();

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
  Vec3 entrance() const;
  void leaveBadPlace();
  bool isSafe() const;

  Ref<FieldControl> player_;
  std::optional<NextVisit> nextVisit_;
  Place place_, last_;
  int safeTicks_ = 0;
  bool isKept_ = false;
};
