#pragma once

#include "core/look/Look.h"
#include "model/CharaBase.h"
#include "online/ServiceCall.h"

/// A player's arena score of one day.
struct TogijoScoreData {
  /// `player_id` is the public id.
  std::string device_id, platform, app_ver, player_id, player_name;
  int64_t strength = 0, max_lv = 0, score = 0, win_cnt = 0, lose_cnt = 0;
  std::string create_dt, update_dt, display_date;
  FIELDS(device_id, platform, app_ver, player_id, player_name, strength, max_lv, score, win_cnt, lose_cnt, create_dt,
         update_dt, display_date)
};

/// What the arena's screens share.
namespace togijo {

/// A request below "Togijo/" that is repeated until it succeeds or is refused. Its form has `before`, the strength and
/// the highest level of the adventure party, and `after`.
ServiceCall partyCall(const std::string& endpoint, const std::string& accessCode, engine::Form before = {},
                      const engine::Form& after = {});

/// A party's members side by side, with their HP and level, in a window that fills the parent.
void showParty(look::Parent parent, const std::string& caption, const CharaList& party);

}  // namespace togijo
