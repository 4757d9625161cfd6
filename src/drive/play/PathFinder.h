#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "engine/physics/Convex.h"

class FieldControl;

inline float dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }

/// Where a walk leads; the nearest of all that is named here will do.
struct Destination {
  /// Places for the player, and how far from one he may stop.
  std::vector<Vec2> places;
  float tolerance = 0.2f;
  /// He stops in front of a solid one, and steps into a trigger.
  std::vector<Ref<GameObject>> objects;
  /// A scene that doors lead to.
  std::string scene;
};

/// The first part of a way: as far as the player steers himself. Where a ledge, ice or a door takes over, the rest is
/// planned anew from where he ends up. Points are places of the middle of his collider.
struct Path {
  enum class End {
    Arrives,  // at the last corner
    Faces,    // the same; a solid object of the destination is next in `direct`
    Enters,   // going on in `direct` leads through a door of the destination
    GoesOn,   // going on in `direct` starts a jump or a slide, or leads through a door within the field
  };
  /// The start, and the end of each straight stretch.
  std::vector<Vec2> corners;
  End end = End::Arrives;
  int direct = 0;
  /// The object that he faces.
  Ref<GameObject> object;
  bool startsOnIce = false;
  /// Of the whole way, in steps of a quarter tile.
  int length = 0;
};

struct PathSearch {
  std::optional<Path> path;
  /// Without a path: the player's place nearest to the destination that can be reached.
  Vec2 nearest;
};

/// Searches the field as it is now.
PathSearch findPath(FieldControl& player, const Destination& destination);
/// Does any door of the field lead there?
bool hasDoorTo(const std::string& scene);
