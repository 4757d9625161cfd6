#pragma once

#include <functional>

#include "engine/Engine.h"

class FieldControl;

/// What the field asks of the layers above it, which fill this at the start.
struct FieldHooks {
  /// The player's body meets a solid object. True where that is an NPC whose event has taken over.
  std::function<bool(FieldControl& player, GameObject& other)> bumpNpc = [](auto&, auto&) { return false; };
  /// The player's body overlaps a trigger while `battleAyeMoveFlg` is set: the NPC that saw him may have arrived.
  std::function<void(FieldControl& player, GameObject& other)> npcArrives = [](auto&, auto&) {};
  /// Runs the event of a fall from a cliff; the player is already hidden.
  std::function<void(FieldControl& player)> cliffDeath = [](auto&) {};

  /// Is this a projectile that breaks stage blocks?
  std::function<bool(GameObject& object)> breaksBlocks = [](auto&) { return false; };
};
inline FieldHooks fieldHooks;
