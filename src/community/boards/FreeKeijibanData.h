#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/net/Fields.h"

/// A post: the head of a thread, which is number 1, or a reply.
struct FreeKeijibanData {
  std::string device_id, platform, app_ver, kani_player_id, player_name, sure_id;
  int resu_no = 0;
  /// How many posts the thread has.
  int kakikomi_num = 0;
  std::string title, naiyou;
  int keijiban_kind = 0, admin_flg = 0;
  std::string create_dt, update_dt;
  int fav_num = 0;
  FIELDS(device_id, platform, app_ver, kani_player_id, player_name, sure_id, resu_no, kakikomi_num, title, naiyou,
         keijiban_kind, admin_flg, create_dt, update_dt, fav_num)

  /// A post that can't be read is logged and keeps its place as an empty entry.
  using List = std::vector<std::optional<FreeKeijibanData>>;
  static List readList(const std::string& reply);
};

/// A player's mark on a favourite thread.
struct FreeKeijibanFavData {
  std::string device_id, platform, app_ver, kani_player_id, player_name, sure_id, create_dt, update_dt;
  FIELDS(device_id, platform, app_ver, kani_player_id, player_name, sure_id, create_dt, update_dt)
};
