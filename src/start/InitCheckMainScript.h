#pragma once

#include <cstdint>
#include <string>

#include "core/OrvithMonoBehaviour.h"

/// Goes on to "Init", which takes over what was found in the player's copy on the server.
class InitCheckMainScript : public OrvithMonoBehaviour {
public:
  static inline int64_t dbSureRyoku = 0;
  static inline std::string dbEventFlg, dbZukanFoundCharas, dbZukanCollectedCharas, dbFoundWarpGateIds,
      dbSyougouClassNames;
  /// The data was moved to another device.
  static inline bool isLimitUser = false;

  void started() override;
};
