#pragma once

#include <string>
#include <vector>

#include "model/BattleFunc.h"
#include "model/CharaBase.h"

/// The bonus points of an arena match, in the order in which the result lists them.
namespace togijo {

struct ScoreLine {
  std::string label;
  int64_t points = 0;
};

std::vector<ScoreLine> winBonus(const TogijoCnt& counters, const CharaList& party);
/// `loseScore` is the party's defeat score, which is negative.
std::vector<ScoreLine> loseBonus(const TogijoCnt& counters, const CharaList& party, int64_t loseScore);

}  // namespace togijo
