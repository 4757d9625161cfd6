#pragma once

#include <cstdint>
#include <string>

#include "engine/net/Fields.h"

/// A summary of the player's save, as the web service keeps it. A list is its entries joined by ","; the lists of
/// creatures line up entry by entry, and so do those of items.
struct UserDataTable {
  std::string device_id, platform, app_ver, player_id, player_name;
  int64_t ishi_num = 0, sure_ryoku = 0;
  std::string chara_class_names, chara_lvs, chara_hoseis;
  /// For each creature its four slots, joined by "/".
  std::string chara_rep_skills;
  std::string item_class_names, item_nums, item_hoseis;
  std::string zukan_found_charas, zukan_collected_charas, event_flg, found_warp_gate_ids;
  std::string limit_flg, data_path, syougou_class_names, create_dt;
  /// The last upload, in UTC+9.
  std::string update_dt;
  /// 1: the player has moved to another device.
  int restored_flg = 0;
  /// 1: these values replace the local ones at the start.
  int force_restore_flg = 0;
  FIELDS(device_id, platform, app_ver, player_id, player_name, ishi_num, sure_ryoku, chara_class_names, chara_lvs,
         chara_hoseis, chara_rep_skills, item_class_names, item_nums, item_hoseis, zukan_found_charas,
         zukan_collected_charas, event_flg, found_warp_gate_ids, limit_flg, data_path, syougou_class_names, create_dt,
         update_dt, restored_flg, force_restore_flg)
};
