#pragma once

#include "engine/Engine.h"

/// The parts of the template "FieldBase", for bases with another player.
namespace fieldBase {

/// Everything but the player, who goes under the returned "PlayerBox".
Ref<GameObject> build(GameObject& root);
/// A trigger below the player with a body of its own, so that its contacts are not the player's.
Ref<GameObject> addTrigger(GameObject& player, const std::string& name, Vec2 size, Vec2 offset = {});

}  // namespace fieldBase
