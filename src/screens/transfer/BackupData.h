#pragma once

#include <optional>

#include "engine/net/Fields.h"
#include "online/SaveContents.h"

/// The columns of the backend table "BackupData" that a restore reads. The lists are those of UserDataTable.
struct BackupData {
  std::string PlayerID;
  int64_t SureRyoku = 0;
  std::string CharaClassNames, CharaLvs, CharaHoseis, CharaRepSkills, ItemClassNames;
  /// The bonus of held equipment, the count of every other item.
  std::string ItemHoseis;
  std::string ZukanFoundCharas, ZukanCollectedCharas, EventFlg, FoundWarpGateIds, SyougouClassNames;
  bool UsedFlg = false;
  FIELDS(PlayerID, SureRyoku, CharaClassNames, CharaLvs, CharaHoseis, CharaRepSkills, ItemClassNames, ItemHoseis,
         ZukanFoundCharas, ZukanCollectedCharas, EventFlg, FoundWarpGateIds, SyougouClassNames, UsedFlg)

  /// Of the player as he is now.
  static BackupData current();
  /// Nothing where the lists can't be restored.
  std::optional<SaveContents> contents() const;
};
