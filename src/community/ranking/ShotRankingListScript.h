#pragma once

#include "community/ranking/RankingRows.h"
#include "core/OrvithMonoBehaviour.h"

/// A player's best run of a shooter stage on one day.
struct ShotScoreData {
  std::string device_id, platform, app_ver, kani_player_id, player_name;
  int score = 0, hp = 0, power = 0, bomb = 0, time = 0, stage = 0;
  std::string create_dt, update_dt, display_date;
  FIELDS(device_id, platform, app_ver, kani_player_id, player_name, score, hp, power, bomb, time, stage, create_dt,
         update_dt, display_date)
};

/// The scene "ShotRanking": one stage's scores of one day.
class ShotRankingListScript : public OrvithMonoBehaviour {
public:
  enum { SORT_TYPE_SCORE, SORT_TYPE_TIME, SORT_TYPE_LIFE, SORT_TYPE_POWER, SORT_TYPE_BOMB };
  static inline int stage = 1;

  Ref<RankingRows> list;
  Ref<Text> titleText, setumeiText, dateText;
  Ref<GameObject> sortTypeButtons;

  void pushPrev() { shiftDate(-1); }
  void pushNext() { shiftDate(1); }
  /// Chooses the column that is shown; order and ranks stay those of the score.
  void pushSortTypeButton(int value);
  void pushModoru();

  void started() override;

private:
  void selectMasterData();
  void updateList();
  void selectTaisenScoreData();
  void selectTaisenScoreDataSuccess(const std::vector<ShotScoreData>& scores);
  void shiftDate(int days);

  BanList banList;
  int dateShift = 0, sortType = SORT_TYPE_SCORE;
};
