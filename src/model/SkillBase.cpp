/*
 * Sets up a move from its catalogue row and supplies the default hooks. `fill` has to come first,
 * as it brings the PP and the rules. A hook hands its value to `ruled`, which returns it unchanged
 * unless the row has a rule there; hooks for mere events pass 0 and drop the result.
 */
#include "model/SkillBase.h"

#include "core/status/Version.h"
#include "engine/Engine.h"
#include "model/CharaBase.h"
#include "model/ModelHooks.h"

void SkillBase::fill(const SkillRow& row) {
  // Copies just the inherited row fields, in one go. It has to come before `pp` is taken from
  // ppMax.
  static_cast<SkillData&>(*this) = row.data;
  className = row.className;
  name = row.name;
  if (!iphoneName.empty() && CommonStatus::platform == CommonStatus::PLATFORM_IPHONE) name = iphoneName;
  pp = ppMax;
  rules_ = row.rules;
  made();
}

void SkillBase::initSkill() {
  useCntInSentou = 0;
  ichijiSensei = false;
  ichijiPlusPower = 0;
}

// The exchange stands first, so a one-time first strike is used up even when `sensei` is set.
bool SkillBase::getSenei() { return std::exchange(ichijiSensei, false) || sensei; }

// 40 with an enhPP of 20 gives 50, not 60; the 64-bit sum can't overflow.
int SkillBase::getEnhedPPMax() const { return int(std::min<int64_t>(int64_t(ppMax) + enhPP, 50)); }

int64_t SkillBase::run(Hook hook, int64_t value, CharaBase& me, CharaBase& target) {
  Act act{me, target, *this};
  // Each rule gets the value that the one before it left: 100 plus 10, then doubled, gives 220,
  // but 210 in the other order.
  for (const Rule& rule : rules_)
    if (rule.hook == hook && rule.when(act)) value = rule.change(act, value);
  return value;
}

// The default hooks, which run the row's rules.

void SkillBase::execBeforeCustom(CharaBase& me, CharaBase& target) { ruled(Hook::BeforeHit, 0, me, target); }
void SkillBase::execCustomHitOnly(CharaBase& me, CharaBase& target) { ruled(Hook::OnHit, 0, me, target); }
void SkillBase::execCustomHitAfter(CharaBase& me, CharaBase& target) { ruled(Hook::AfterHit, 0, me, target); }
void SkillBase::execAfterCustom(CharaBase& me, CharaBase& target) { ruled(Hook::AfterExec, 0, me, target); }
void SkillBase::recoverBeforeCustom(CharaBase& me, CharaBase& target) { ruled(Hook::Recover, 0, me, target); }

float SkillBase::customHitValue(float skillRandJude, CharaBase& me, CharaBase& target) {
  // Without a rule the float is returned uncut; with one, 79.5 enters as 79.
  return rules_.has(Hook::Hit) ? float(run(Hook::Hit, int64_t(skillRandJude), me, target)) : skillRandJude;
}
int64_t SkillBase::skillPowerCustom(int64_t skillPower, CharaBase& me, CharaBase& target) {
  return ruled(Hook::Power, skillPower, me, target);
}
int64_t SkillBase::getAttackValue(CharaBase& me, CharaBase& target) {
  // A move of neither kind starts from 0.
  const int64_t value = phy == PHY_BUTSURI ? me.getStr() : phy == PHY_TOKUSYU ? me.getMgc() : 0;
  return ruled(Hook::Attack, value, me, target);
}
int64_t SkillBase::getDefValue(CharaBase& me, CharaBase& target) {
  const int64_t value = phy == PHY_BUTSURI ? target.getDef() : phy == PHY_TOKUSYU ? target.getMdf() : 0;
  return ruled(Hook::Defence, value, me, target);
}
int64_t SkillBase::hiDamageValueCustomApply(int64_t beforeDamage, CharaBase& me, CharaBase& target) {
  return ruled(Hook::EleDamage, beforeDamage, me, target);
}
int64_t SkillBase::lastDamageCustomApply(int64_t lastDamage, CharaBase& me, CharaBase& target) {
  return ruled(Hook::LastDamage, lastDamage, me, target);
}
