#pragma once

#include "model/CharaBase.h"

/// A title. `no` is the number in the class name.
struct SyougouRow {
  Name className;
  Name name = "称号未設定";
  Name setsumei = "説明未設定";
  Name koukaSetsumei = "効果説明未設定";
  /// The stat bonus that the title names for this creature.
  Name charaName = {};
  CharaStats plus = {};
  /// Shown with the player's name.
  bool display = true;

  void changeCharaStatus(CharaBase& chara) const;
};
