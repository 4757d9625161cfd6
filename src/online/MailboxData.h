#pragma once

#include <string>

#include "engine/net/Fields.h"

/// A mail: a present ("chara", "item") or a message ("send", "received").
struct MailboxData {
  std::string device_id, platform, app_ver, kani_player_id, player_name;
  std::string mail_type, mail_title, mail_naiyou, housyu_class_name;
  int housyu_num = 0;
  std::string create_dt, update_dt, give_date, from_kani_player_id, from_player_name;
  FIELDS(device_id, platform, app_ver, kani_player_id, player_name, mail_type, mail_title, mail_naiyou,
         housyu_class_name, housyu_num, create_dt, update_dt, give_date, from_kani_player_id, from_player_name)
};

/// The service's record of a day's login bonus.
struct PresentedLogboData {
  std::string device_id, platform, app_ver, kani_player_id, player_name, give_date;
  FIELDS(device_id, platform, app_ver, kani_player_id, player_name, give_date)
};

inline constexpr const char* MAIL_FAILURE_MESSAGE = "通信に失敗しました(´・ω・`)";
