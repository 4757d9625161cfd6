/*
 * Carries out the longer effects of the rule vocabulary: reading effective stats, changing stat
 * percentages by bit mask, and applying ailments, healing, counter damage and draining. The
 * functions in `detail` return the value they were given, so they act only through the creatures
 * in the Act and its `silent` flag.
 */
#include "catalogue/Rules.h"

#include "model/BattleFunc.h"

namespace rules {

int64_t valueOf(const CharaBase& chara, Buff which) {
  switch (which) {
    case STR:
      return chara.getStr();
    case DEF:
      return chara.getDef();
    case SPD:
      return chara.getSpd();
    case MGC:
      return chara.getMgc();
    case MDF:
      return chara.getMdf();
    default:
      return 0;
  }
}

void changeBuffs(CharaBase& chara, int64_t buffs, int64_t points, int64_t most) {
  // The order must follow the bits of Buff: index 0 is STR (1), index 6 is AVE (64).
  int64_t* const all[] = {&chara.strPar, &chara.defPar, &chara.spdPar, &chara.mgcPar,
                          &chara.mdfPar, &chara.hitPar, &chara.avePar};
  // The cap applies to the sum: 495 plus 15 with a `most` of 500 gives 500.
  for (int i = 0; i < int(std::size(all)); i++)
    if (buffs >> i & 1) *all[i] = std::min(*all[i] + points, most);
}

namespace detail {

int64_t inflict(Act& act, int64_t value, int64_t ail, int64_t) {
  // An ailment already present stays.
  if (act.target.ail == AIL_NONE)
    act.target.ail = int(ail);
  else
    act.silent = true;
  return value;
}

int64_t heal(Act& act, int64_t value, int64_t percent, int64_t) {
  act.me.hp += percentOf(act.me.maxHp, percent);
  if (act.me.hp > act.me.maxHp)
    act.me.hp = act.me.maxHp;
  else
    act.silent = true;
  return value;
}

int64_t strikeBack(Act& act, int64_t value, int64_t percent, int64_t) {
  act.target.hp -= percentOf(value, percent);
  act.target.hpHeadHpMaxAndLowHp1();
  return value;
}

int64_t drain(Act& act, int64_t value, int64_t, int64_t) {
  if (value > 0 && BattleFunc::checkKyusyu(act.me, act.target, act.skill, value))
    act.me.hp = std::min(act.me.hp + percentOf(value, 50), act.me.maxHp);
  return value;
}

}  // namespace detail
}  // namespace rules
