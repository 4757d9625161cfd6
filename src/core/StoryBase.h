#pragma once

#include <string>

enum class PlayerChipType;

/// A playable story. The default value is the main adventure; the others are in events/sidestory.
class StoryBase {
public:
  virtual ~StoryBase() = default;

  std::string className = "AnotherStory00000";
  /// The title that marks it as achieved.
  std::string syougouClassName;
  /// What others see of the player in this story; empty: the usual ones.
  std::string playerSyougouName, playerName;
  std::string name = "ストーリー名未設定", setsumei = "説明未設定", setsumei2 = "説明2未設定";
  std::string startFieldName = "Field00003";
  float startPosX = 466.5f, startPosY = 9.5f, startPosZ = 0;
  PlayerChipType playerCharaChipType{1};  // タビー
  /// The HP and PP of its lent party are kept for a later "continue".
  bool useMemberSave = false;
  /// The difficulty, up to 5; 0: not rated.
  int nanido = 0;
  /// "yyyy/MM/dd"; it opens after that midnight. Empty: always open.
  std::string startDate;
};
