#pragma once

#include <string>

#include "engine/net/Fields.h"

/// Another player, as the asking player sees him.
struct FriendData {
  /// The values of `sinsei_status`; any other means no relation.
  static constexpr std::string_view requested = "sinsei", rejected = "kyakka", accepted = "kyoka";

  std::string friend_kani_player_id, icon_id, icon_name, icon_path;
  int sprite_index = 0;
  std::string icon_type, profile, player_name, sinsei_status;
  FIELDS(friend_kani_player_id, icon_id, icon_name, icon_path, sprite_index, icon_type, profile, player_name,
         sinsei_status)
};
