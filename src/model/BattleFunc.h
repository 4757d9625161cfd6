#pragma once

#include <cstdint>
#include <memory>
#include <vector>

class CharaBase;
class SkillBase;

/// The rules that every turn of a battle asks; see model/BattleTurn.h.
namespace BattleFunc {

/// The moves behind the four buttons. One without PP can't be used.
std::vector<std::shared_ptr<SkillBase>> menuMoves(const CharaBase& chara);
/// What it does when none of those has PP; null while one has.
std::shared_ptr<SkillBase> lastResort(const CharaBase& chara);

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
