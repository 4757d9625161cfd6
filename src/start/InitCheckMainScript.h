#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "core/OrvithMonoBehaviour.h"
#include "online/BackendRecord.h"
#include "online/UserDataTable.h"

/// Looks for the player's server copy and leaves it for "Init" to merge, here and in `restored`. Where the save is gone
/// it offers to rebuild it from the copy.
class InitCheckMainScript : public OrvithMonoBehaviour {
public:
  static inline int64_t dbSureRyoku = 0;
  static inline std::string dbEventFlg, dbZukanFoundCharas, dbZukanCollectedCharas, dbFoundWarpGateIds,
      dbSyougouClassNames;
  /// The data was moved to another device.
  static inline bool isLimitUser = false;

  void started() override;
  /// For "Init", which the player can enter again later: what he has changed since must not be merged back.
  static void forgetCopy();

private:
  using Records = std::vector<BackendRecord>;
  using UserRow = std::optional<UserDataTable>;

  void findDevice();
  void findPlayer();
  void findPlayerRecord(const UserRow& row);
  void offerRestore();
  void confirmFreshStart();
  void sendRestoreLog();
  void restore();
  void rebuild(const BackendRecord& record, const UserRow& row);
  void refuseRestore();
  void finish();

  bool deviceHasRecords_ = false;
  Ref<GameObject> beforePopup;
};
