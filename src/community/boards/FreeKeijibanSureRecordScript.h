#pragma once

#include "community/BanList.h"
#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"

/// A row of a thread list, or of a stage list. Fill it right after its creation; it writes its line when it starts.
class FreeKeijibanSureRecordScript : public OrvithMonoBehaviour {
public:
  enum class RecordType { Keijiban, StageMake };
  /// Makes the root of a row template such a row.
  static void build(GameObject& root);

  RecordType _RecordType = RecordType::Keijiban;
  std::string sureId, title, naiyou, playerId, playerName, createDateTimeStr;
  int recordIndex = 0, kakikomiNum = 0, favNum = 0;
  bool adminFlg = false;
  BanList banList;

  /// What a stage row shows of the stage's record, which belongs to a higher layer.
  struct Stage {
    bool isCleared = false;
    int clear_user_num = 0, good_cnt = 0, bad_cnt = 0;
  };
  std::optional<Stage> _StageData;
  bool MyFavling = false, VersionLimit = false;
  /// Set by the stage list: opens the stage's detail popup for this row.
  std::function<void(FreeKeijibanSureRecordScript& row)> openStageDetail;

  std::string line() const;
  void pushButton();

  void started() override;

private:
  void showStageDetailPopup();

  Ref<Text> titleText, authorText;
  Ref<Image> kengen;
};
