#pragma once

#include "community/friends/FriendData.h"
#include "core/look/Look.h"

/// The rows of the lists of players: an icon, and the name on a button.
namespace friendRows {

/// Adds a row from one of the four templates. Returns its button.
Ref<Button> add(const Ref<GameObject>& list, std::string_view rowTemplate, const FriendData& data,
                std::function<void()> pressed);
/// Colours a button for a pending or a rejected request.
void tintByStatus(GameObject& button, std::string_view sinseiStatus);

}  // namespace friendRows
