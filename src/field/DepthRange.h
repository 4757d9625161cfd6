#pragma once

#include "engine/Engine.h"

/// The colliders of its object and of the children count only while the player's z is within the range. The physics
/// know nothing of z.
class FieldDepthRangeScript : public Component {
public:
  float from = 0, to = 0;

  void created() override { enableColliders(false); }
  void tick() override;
  static void describe(Description& d);

private:
  void enableColliders(bool isOn);

  Ref<GameObject> player_;
};
