#pragma once

#include "engine/Engine.h"

/// Base of the scripts of scenes.
class OrvithMonoBehaviour : public Component {
public:
  /// The first step of each script's start.
  void OrvithStart() {}
};
