#pragma once

#include "community/BanList.h"
#include "core/look/Look.h"

/// The table of a ranking screen: a line of headers above a scrolling list of "Ranking/Record".
class RankingRows : public Component {
public:
  struct Entry {
    std::string kaniPlayerId, playerName;
    /// Equal values share a rank, and the next one follows without a gap.
    int64_t rankedBy = 0;
    std::string scoreText;
  };

  /// In a window that fills the parent. The component is on "List", the parent of the rows.
  static Ref<RankingRows> build(look::Parent parent, const std::string& scoreHeader, const std::string& emptyWords);
  /// "PrevButton", "DateText" and "NextButton".
  static look::Pager dayPager(look::Parent parent);
  /// Shows the service's master text of that kind, without an overlay and without a retry.
  static void loadExplanation(const Ref<Text>& label, const std::string& kind);

  void clear();
  /// In the given order, without the banned.
  void show(const std::vector<Entry>& entries, const BanList& banList);

  Ref<Text> scoreHeaderText;

private:
  Ref<GameObject> emptyHint_;
};
