#pragma once

#include <cstdint>

class CharaBase;
class SkillBase;

/// What concerns both sides of a battle at once.
namespace BattleFunc {

/// Prepares both sides of the creature box.
void battleInit();
/// True when `me`, the player's creature, acts first. A side that has chosen no move has none here.
bool checkSenkou(CharaBase& me, CharaBase& target, SkillBase* meSkill, SkillBase* targetSkill);
/// May `active` leave for `candidate`? Replacing a fallen creature is always allowed and not asked.
bool checkIrekae(CharaBase& active, CharaBase& enemy, const CharaBase& candidate);
/// May `me` take HP from `target`? The target's ability may change the damage.
bool checkKyusyu(CharaBase& me, CharaBase& target, SkillBase& skill, int64_t& damage);

}  // namespace BattleFunc

/// The arena's counters of one battle; the result screen shows and resets them.
struct TogijoCnt {
  int64_t itemUseCnt = 0, mikataDamageCnt = 0, mikataHiDamageCnt = 0, battleTurnCnt = 0, mikataDeathCnt = 0;
};
inline TogijoCnt togijoCnt;
