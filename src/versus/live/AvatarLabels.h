#pragma once

#include <optional>
#include <string>

#include "engine/Engine.h"

/// The name plates and speech bubbles of avatars. Each stands on its object's position.
namespace avatarLabels {

/// "PhotonBoad", made at the first call in a scene. It is found also while a battle hides it.
Ref<GameObject> board();
/// The point of that board above a figure's head; nothing when the figure is out of view.
std::optional<Vec2> placeOver(const GameObject& figure);

/// After the texts of a "FieldPhoton/PhotonPlayerName" have changed. Its size then has its height.
void arrangePlate(GameObject& plate, bool isMine);
void fillBubble(GameObject& bubble, const std::string& words);

}  // namespace avatarLabels
