#pragma once

#include <array>
#include <optional>
#include <string>

#include "engine/net/Fields.h"

// Small records of the web service that several features read.

/// A setting of the service: its key and up to ten values.
struct AdminData {
  std::string record_key, value_1, value_2, value_3, value_4, value_5, value_6, value_7, value_8, value_9, value_10,
      create_dt;
  FIELDS(record_key, value_1, value_2, value_3, value_4, value_5, value_6, value_7, value_8, value_9, value_10,
         create_dt)

  std::array<std::string_view, 10> values() const {
    return {value_1, value_2, value_3, value_4, value_5, value_6, value_7, value_8, value_9, value_10};
  }
};

/// A text that the service keeps for a screen.
struct MasterData {
  std::string id, kind, value;
  FIELDS(id, kind, value)
};

/// Addresses that begin like this may be opened from texts of other players.
struct UrlWhiteListData {
  std::string url;
  FIELDS(url)
};

/// "strong" locks the player out; any other type restricts.
struct BanData {
  std::string device_id, kani_player_id, type, create_dt;
  FIELDS(device_id, kani_player_id, type, create_dt)
};

struct BanBannerData {
  std::string ip_addr, device_id, create_dt;
  FIELDS(ip_addr, device_id, create_dt)
};

/// The players whose posts the player doesn't want to see, joined by ",".
struct MuteDataTable {
  /// Absent is not the empty list.
  std::optional<std::string> mute_player_ids;
  FIELDS(mute_player_ids)
};
