/*
 * Runs a creature's passive skill from the rules of its catalogue row. `fill` copies the row,
 * `initPassiveStatus` clears the state of the last use, and the named hooks each give a starting
 * value to the rules of one `Hook`. `run` passes that value through the matching rules in row
 * order and returns the result. Hooks for events start with 0 and ignore the result; hooks for a
 * yes or no start with the answer that stands when no rule changes it.
 */
#include "model/PassiveSkillBase.h"

#include "model/CharaBase.h"
#include "model/ModelHooks.h"

// The cast assigns only the `PassiveSkillData` part; the texts and the rules are copied one by
// one.
void PassiveSkillBase::fill(const PassiveSkillRow& row) {
  static_cast<PassiveSkillData&>(*this) = row.data;
  className = row.className;
  nameVal = row.name;
  setsumeiVal = row.setsumei;
  rules_ = row.rules;
}

// Keeps a plain pointer to `me`, which must outlive its use in `itemEffectView`. The custom step
// comes last, so that the resets don't wipe what it sets.
void PassiveSkillBase::initPassiveStatus(CharaBase& me) {
  owner = &me;
  customStrList.clear();
  customIntList.clear();
  plusSkillPower = 0;
  plusSkillPar = 0;
  plusHidamage = 0;
  customCnt = 0;
  initPassiveStatusCustom(me);
}

// The effect is lost while its own holder has the ailment `AIL_HUIN`.
bool PassiveSkillBase::getHuin(const CharaBase& me) const { return huin && me.ail != AIL_HUIN; }

// Three things stop a passive: the target's working `huin`, the ailment `AIL_HUIN` on `me`, and
// the target's `kiaiFlg`.
bool PassiveSkillBase::passiveCheck(const CharaBase& me, const CharaBase& target) {
  return !target.passiveSkill->getHuin(target) && me.ail != AIL_HUIN && !target.kiaiFlg;
}

// True means that the passive may act. The items are asked before the skill, so a protecting item
// shows its message even if the skill alone would have given false.
bool PassiveSkillBase::shieldBreakCheck(CharaBase&, CharaBase& target, SkillBase& skill) {
  for (const auto& item : target.items)
    if (item->shieldBreak) {
      item->viewItemEffectSuccessMessage(target);
      return false;
    }
  return !skill.shieldBreak;
}

// Shows at most one pop-up until the flag is cleared elsewhere. A passive without a name shows
// none and leaves the flag alone.
void PassiveSkillBase::viewPassiveSuccessMessage(CharaBase& chara) {
  if (viewedPassiveSuccessMessage) return;
  const Name shown = name();
  if (shown.empty()) return;
  battle::popup(chara, "Battle/PassiveMessage", shown, className);
  viewedPassiveSuccessMessage = true;
}

// Each rule gets the value that the one before it returned: if one doubles 100 and the next adds
// 10, the result is 210. Without a matching rule the value comes back unchanged.
int64_t PassiveSkillBase::run(Hook hook, int64_t value, CharaBase& me, CharaBase& target, SkillBase* skill) {
  Act act{me, target, skill ? *skill : battle::noSkill()};
  bool asked = false;
  for (const Rule& rule : rules_) {
    if (rule.hook != hook) continue;
    // The checks are made at the first rule that isn't `always`, and once passed they aren't
    // repeated in this call. If they fail, the call ends there: changes by earlier `always` rules
    // are kept, and later rules don't run. The order of the rules in a row therefore matters.
    if (!asked && !rule.always) {
      if (!passiveCheck(me, target)) return value;
      if (rule.shielded && !shieldBreakCheck(me, target, act.skill)) return value;
      asked = true;
    }
    // With `times` 2 the rule acts at counts 0 and 1 and is refused from 2 on. Only a rule with a
    // limit whose condition holds is counted. The counter belongs to the passive, so its limited
    // rules share it, and `initPassiveStatus` resets it.
    if (!rule.when(act) || (rule.times && customCnt++ >= rule.times)) continue;
    // Set before the change, so that the rule can still decide for itself whether the message is
    // shown.
    act.silent = rule.quiet;
    value = rule.change(act, value);
    if (!act.silent) viewPassiveSuccessMessage(me);
  }
  return value;
}

// The default hooks, which run the row's rules.

bool PassiveSkillBase::myIrekaeBlock(CharaBase& me, CharaBase& target) {
  return ruled(Hook::MyIrekaeBlock, false, me, target);
}
bool PassiveSkillBase::targetIrekaeBlock(CharaBase& me, CharaBase& target) {
  return ruled(Hook::TargetIrekaeBlock, false, me, target);
}
bool PassiveSkillBase::getSensei(CharaBase& me, CharaBase& target) { return ruled(Hook::Sensei, false, me, target); }

// In the rules for the team and the foes the roles are turned round: the affected creature is
// passed as `me` and the holder as `target`. The checks in `run` therefore test the ailment of the
// affected creature, and the message appears over it.
void PassiveSkillBase::battleStartApply(CharaBase& me, const CharaList& member, const CharaList& enemyMember) {
  ruled(Hook::StartMe, 0, me, me);
  if (rules_.has(Hook::StartTeam))
    for (const auto& one : member) run(Hook::StartTeam, 0, *one, me, nullptr);
  if (rules_.has(Hook::StartFoes))
    for (const auto& one : enemyMember) run(Hook::StartFoes, 0, *one, me, nullptr);
  // An empty enemy side has no first creature to pass.
  if (!enemyMember.empty()) ruled(Hook::StartFirstFoe, 0, *enemyMember[0], me);
}

// The 0 only fills the place of a value: these rules work through what they do to the creatures
// and the skill.
void PassiveSkillBase::hitBeforeCustom(CharaBase& me, CharaBase& target, SkillBase& skill) {
  ruled(Hook::BeforeHit, 0, me, target, &skill);
}
void PassiveSkillBase::hiHitBeforeCustom(CharaBase& me, CharaBase& target, SkillBase& skill) {
  ruled(Hook::HiBeforeHit, 0, me, target, &skill);
}
void PassiveSkillBase::hitAfterCustom(CharaBase& me, CharaBase& target, SkillBase& skill) {
  ruled(Hook::AfterHit, 0, me, target, &skill);
}
void PassiveSkillBase::hiHitAfterCustom(CharaBase& me, CharaBase& target, SkillBase& skill) {
  ruled(Hook::HiAfterHit, 0, me, target, &skill);
}
void PassiveSkillBase::skillExecAfterCustom(CharaBase& me, CharaBase& target, SkillBase& skill) {
  ruled(Hook::AfterExec, 0, me, target, &skill);
}

// From here to `hiDamageMirror` the number given is the starting value, and what the rules make of
// it is returned.
int64_t PassiveSkillBase::attackValueCustom(int64_t value, CharaBase& me, CharaBase& target, SkillBase& skill) {
  return ruled(Hook::Attack, value, me, target, &skill);
}
int64_t PassiveSkillBase::targetDefValueCustom(int64_t value, CharaBase& me, CharaBase& target, SkillBase& skill) {
  return ruled(Hook::Defence, value, me, target, &skill);
}
int64_t PassiveSkillBase::skillPowerCustom(int64_t power, CharaBase& me, CharaBase& target, SkillBase& skill) {
  return ruled(Hook::Power, power, me, target, &skill);
}
int64_t PassiveSkillBase::hiPowerCustomBefore(int64_t power, CharaBase& me, CharaBase& target, SkillBase& skill) {
  return ruled(Hook::HiPower, power, me, target, &skill);
}
int64_t PassiveSkillBase::kyusyoDamageCustom(int64_t damage, CharaBase& me, CharaBase& target, SkillBase& skill) {
  return ruled(Hook::KyusyoDamage, damage, me, target, &skill);
}
int64_t PassiveSkillBase::hidamageCustom(int64_t damage, CharaBase& me, CharaBase& target, SkillBase& skill) {
  return ruled(Hook::HiDamage, damage, me, target, &skill);
}
int64_t PassiveSkillBase::lastDamageCustom(int64_t damage, CharaBase& me, CharaBase& target, SkillBase& skill) {
  return ruled(Hook::LastDamage, damage, me, target, &skill);
}
int64_t PassiveSkillBase::hiDamageMirror(int64_t damage, CharaBase& me, CharaBase& target, SkillBase& skill) {
  return ruled(Hook::HiMirror, damage, me, target, &skill);
}
// Has no opponent, so `me` stands in for the target and the checks in `run` look at the holder
// twice.
int PassiveSkillBase::itemMaxCostCustom(CharaBase& me, int maxCost) { return int(ruled(Hook::Cost, maxCost, me, me)); }

// Hit values are whole numbers at this point.
float PassiveSkillBase::hitParCustomAfter(float par, CharaBase& me, CharaBase& target, SkillBase& skill) {
  // Converted only when there is a rule for it; otherwise `par` is returned without passing
  // through an integer, which would cut off a fraction.
  return rules_.has(Hook::Hit) ? float(run(Hook::Hit, int64_t(par), me, target, &skill)) : par;
}
float PassiveSkillBase::hiHitParCustom(float par, CharaBase& me, CharaBase& target, SkillBase& skill) {
  return rules_.has(Hook::HiHit) ? float(run(Hook::HiHit, int64_t(par), me, target, &skill)) : par;
}

bool PassiveSkillBase::hiPaintCustom(CharaBase& me, CharaBase& target, SkillBase& skill) {
  // Starts with true, as do the yes or no hooks below, so the answer is yes unless a rule returns
  // 0.
  return ruled(Hook::HiPaint, true, me, target, &skill);
}
bool PassiveSkillBase::hiEffectCustom(CharaBase& me, CharaBase& target, SkillBase& skill) {
  return ruled(Hook::HiEffect, true, me, target, &skill);
}
bool PassiveSkillBase::hiIchigekiCustom(CharaBase& me, CharaBase& target, SkillBase& skill) {
  return ruled(Hook::HiIchigeki, true, me, target, &skill);
}
bool PassiveSkillBase::hiFluctCustom(CharaBase& me, CharaBase& target, SkillBase& skill) {
  return ruled(Hook::HiFluct, true, me, target, &skill);
}
bool PassiveSkillBase::hiWeather(CharaBase& me, CharaBase& target, SkillBase& skill) {
  return ruled(Hook::HiWeather, true, me, target, &skill);
}
// There is no owner before `initPassiveStatus`, and the answer is then true.
bool PassiveSkillBase::itemEffectView() { return owner ? ruled(Hook::ItemView, true, *owner, *owner) : true; }
void PassiveSkillBase::itemUseCustom(CharaBase& me, ItemBase&) { ruled(Hook::ItemUse, 0, me, me); }
// The number passed by reference is left unchanged here; only the yes or no comes from the rules.
bool PassiveSkillBase::hiKyusyuCustom(CharaBase& me, CharaBase& target, SkillBase& skill, int64_t&) {
  return ruled(Hook::HiKyusyu, true, me, target, &skill);
}
