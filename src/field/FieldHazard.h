#pragma once

#include <vector>

#include "core/OrvithMonoBehaviour.h"
#include "engine/physics/Convex.h"

/// Whatever doesn't leave a player alone who merely stands there: it hurts or attacks him, begins a battle, or is set
/// off by his step. Nobody begins a field in its reach; see `NextVisit`.
class FieldHazard : public OrvithMonoBehaviour {
public:
  virtual bool isHazard() const { return true; }
  /// The areas in which it does so: those of its colliders, and as far round them as it wanders.
  virtual std::vector<Box> reach() const;
};
