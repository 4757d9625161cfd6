/*
 * Answers questions about battle odds and limits: custom rolls go through battle::roll under their
 * own Roll kinds, and the limits come from the creature's passive skill or the shared luck bonus.
 */
#include "core/status/Battle.h"
#include "engine/Numbers.h"
#include "model/CharaBase.h"
#include "model/ModelHooks.h"

int CommonStatus::getSkillCustomRandomPar(const CharaBase& me) { return battle::roll(Roll::skillCustomRandomPar, me); }
int CommonStatus::getItemCustomRandomPar(const CharaBase& me) { return battle::roll(Roll::itemCustomRandomPar, me); }
int CommonStatus::getPassiveSkillCustomRandomPar(const CharaBase& me) {
  return battle::roll(Roll::passiveSkillCustomRandomPar, me);
}
int CommonStatus::getHiPassiveSkillCustomRandomPar(const CharaBase& me) {
  return battle::roll(Roll::hiPassiveSkillCustomRandomPar, me);
}

// The passive skill may change the base of 50; it must not be null.
int CommonStatus::getItemCostMax(CharaBase& me) { return me.passiveSkill->itemMaxCostCustom(me, 50); }
int CommonStatus::getDropParBounus() { return int(numbers::percentOf(100, float(luckFinishSkillBounus))); }
