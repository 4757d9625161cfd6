#pragma once

#include "engine/Engine.h"

/// The base class of scene scripts.
class OrvithMonoBehaviour : public Component {
public:
  void starting() override { OrvithStart(); }
  /// Runs before each script's `started`.
  void OrvithStart() {}
};
