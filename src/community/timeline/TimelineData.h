#pragma once

#include <string>

#include "engine/net/Fields.h"

/// A post. A reply has both `to_` ids, a direct message only the player's, an ordinary post neither.
struct TimelineData {
  std::string timeline_id, device_id, platform, app_ver, kani_player_id, player_name, message;
  int love_cnt = 0, my_love_flg = 0;
  std::string create_dt, update_dt, icon_id, icon_path;
  int sprite_index = 0;
  std::string to_timeline_id, to_kani_player_id, to_player_name, to_message;
  FIELDS(timeline_id, device_id, platform, app_ver, kani_player_id, player_name, message, love_cnt, my_love_flg,
         create_dt, update_dt, icon_id, icon_path, sprite_index, to_timeline_id, to_kani_player_id, to_player_name,
         to_message)
};

/// The player's own profile.
struct TimelineUserData {
  std::string kani_player_id, icon_id, icon_name, icon_path;
  int sprite_index = 0;
  std::string icon_type, profile, player_name;
  FIELDS(kani_player_id, icon_id, icon_name, icon_path, sprite_index, icon_type, profile, player_name)
};

/// A profile icon. One of the type "Item" needs the item of its name.
struct IconData {
  std::string icon_id, icon_name, icon_path;
  int sprite_index = 0;
  std::string icon_type;
  FIELDS(icon_id, icon_name, icon_path, sprite_index, icon_type)
};
