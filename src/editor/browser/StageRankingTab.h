#pragma once

#include "core/look/Look.h"
#include "editor/StageData.h"

/// The ranking in a stage's detail popup.
class StageRankingTab : public Component {
public:
  enum class RankingSortType { CompleteTime, ClearTime, Coin, Life, CreateDate, UpdateDate };

  /// Fills `tab`, which is 800 units wide.
  static Ref<StageRankingTab> build(GameObject& tab, const std::string& stageId, std::function<void()> back);
  void rankingReflesh();

private:
  void show(const std::vector<StageScore>& scores);

  RankingSortType _RankingSortType = RankingSortType::CompleteTime;
  std::string stageId_;
  Ref<GameObject> sortButtons, rankingList;
  Ref<Text> emptyHint;
};
