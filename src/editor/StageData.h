#pragma once

#include <string>

#include "engine/net/Fields.h"

/// A stage's genre (0 to 6), or one of the browser's special lists.
enum class StageKind {
  Undefined = -1,
  NoneKind,
  Normal,
  Hard,
  Story,
  Dot,
  Neta,
  Ongaku,
  MyFav = 100,
  Ninki,
  SaikinNinki,
  All = 1000,
};

/// A user stage as the web service stores and sends it. StageRecord.h reads and writes its object strings.
struct StageData {
  std::string stage_id;
  /// One element for each placed object, joined by "/": its data id, "x,y", and its options.
  std::string id_data, pos_data, detail_data;
  std::string stage_name, stage_setsumei, stage_chara_type, stage_soubi_type;
  int life_num = 0, life_max_num = 0;
  std::string stage_bg_type, stage_bgm_type, camera_distance;
  /// The objects around the start: data ids joined by ",", and "dx,dy" joined by "/".
  std::string thumbnail_id_data, thumbnail_pos_data;
  int stage_version = 0;

  // These and the rest, except `kind`, come only from the service.
  std::string kani_stage_id, kani_player_id, player_name;
  int comment_num = 0, fav_num = 0, my_fav_num = 0;
  std::string create_date;
  int resu_num = 0, clear_user_num = 0;
  int complete_user_time = 0;
  std::string complete_user_time_player_name;
  int clear_user_time = 0;
  std::string clear_user_time_player_name;
  int complete_my_time = 0, clear_my_time = 0;  // 0: none
  int toukou_flg = 0;                           // 1: published
  std::string my_goodbad;                       // "g", "b" or none
  int good_cnt = 0, bad_cnt = 0;
  int kind = 0;  // a StageKind

  FIELDS(stage_id, id_data, pos_data, detail_data, stage_name, stage_setsumei, stage_chara_type, stage_soubi_type,
         life_num, life_max_num, stage_bg_type, stage_bgm_type, camera_distance, thumbnail_id_data, thumbnail_pos_data,
         stage_version, kani_stage_id, kani_player_id, player_name, comment_num, fav_num, my_fav_num, create_date,
         resu_num, clear_user_num, complete_user_time, complete_user_time_player_name, clear_user_time,
         clear_user_time_player_name, complete_my_time, clear_my_time, toukou_flg, my_goodbad, good_cnt, bad_cnt, kind)
};

/// One row of a stage's ranking. Times are physics ticks.
struct StageScore {
  std::string stage_id, kani_player_id, player_name;
  int complete_time = 0;  // -1: never cleared with all coins
  int clear_time = 0, coin = 0, hp = 0;

  FIELDS(stage_id, kani_player_id, player_name, complete_time, clear_time, coin, hp)
};
