#pragma once

#include "engine/Engine.h"

/// The base class of scene scripts.
class OrvithMonoBehaviour : public Component {
public:
  /// Called first by each script's `started`.
  void OrvithStart() {}
};
