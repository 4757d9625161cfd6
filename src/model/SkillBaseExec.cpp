/*
 * Runs a damage move from start to finish: exec prepares flags and hooks, rollHit decides
 * meityuFlg, damage takes the hit points, and closing hooks and the move history follow. damage
 * chains baseDamage, getApplyEleDamage and critical, then lets items and passive skills adjust the
 * result, so a hook's place in the chain decides which value it sees. kiaiFlg and mamoriFlg carry
 * state from one move to a later one. The ailment steps effect and effectForMe aren't called from
 * exec.
 */
#include "core/status/Battle.h"
#include "core/status/Weather.h"
#include "engine/Numbers.h"
#include "model/Affinity.h"
#include "model/BattleFunc.h"
#include "model/CharaBase.h"
#include "model/ModelHooks.h"
#include "model/SkillBase.h"

// A damage-type move from its use to the last hook.

namespace {

template <class A, class B>
int64_t parApply(A value, B percent) {
  return numbers::percentOf(float(value), float(percent));
}

/// Saturates; only forged levels reach the limit.
int64_t times(int64_t a, int64_t b) {
  int64_t result;
  return __builtin_mul_overflow(a, b, &result) ? ((a < 0) == (b < 0) ? INT64_MAX : INT64_MIN) : result;
}

void remember(std::shared_ptr<SkillBase>& place, SkillBase& move) {
  if (place.get() != &move) place = move.shared_from_this();
}

}  // namespace

bool SkillBase::exec(CharaBase& me, CharaBase& target) {
  // The user's old guard ends here, ahead of the hooks, so a guard that execBeforeCustom raises
  // survives. The target's guard is still needed by damage and falls after it.
  me.mamoriFlg = false;
  execBeforeCustom(me, target);
  // critical sets this flag but doesn't clear it, so a critical hit of the previous use would
  // otherwise linger.
  kyusyoFlg = false;
  CommonStatus::luckFinishSkillBounus = luckFinishSkillBounus;
  me.parHead();
  target.parHead();
  for (const auto& item : me.items) item->initItemForSkillExec(me, target, *this);
  for (const auto& item : target.items) item->initItemForSkillExec(target, me, *this);
  me.passiveSkill->initPassiveStatusForSkillExec();
  target.passiveSkill->initPassiveStatusForSkillExec();
  me.passiveSkill->hitBeforeCustom(me, target, *this);
  target.passiveSkill->hiHitBeforeCustom(target, me, *this);

  pp = std::max(pp - 1, 0);
  meityuFlg = rollHit(me, target);
  if (!meityuFlg) target.evaded(me);
  // Rain fails the move after the roll, so this failure doesn't call evaded, though the miss popup
  // is the same.
  if (isBakuhatsu && CommonStatus::getWeather() == CommonStatus::WEATHER_RAIN) meityuFlg = false;

  if (meityuFlg) {
    execCustomHitOnly(me, target);
    for (const auto& item : me.items) item->execCustomHitOnly(*this, me, target);
    if (power != 0) damage(me, target);
    if (handou) me.handou = true;
    if (fluctPar >= battle::roll(Roll::skillFluctRandomPar, me)) fluctApply(me, target);
    for (const auto& item : me.items) item->execCustomHitAfterOnly(*this, me, target);
  } else {
    battle::sound("Kobosu1");
    battle::popup(target, "Battle/Miss");
  }
  // Fixed before the later hooks can change meityuFlg or power. It tells that damage was run, not
  // that hit points were lost: a guard may have made the value 0.
  const bool hurts = meityuFlg && power != 0;
  if (meityuFlg) execCustomHitAfter(me, target);

  // Used up on a miss too. It has to last until baseDamage has doubled the power with it.
  me.kiaiFlg = false;
  target.mamoriFlg = false;
  if (meityuFlg) {
    me.passiveSkill->hitAfterCustom(me, target, *this);
    target.passiveSkill->hiHitAfterCustom(target, me, *this);
  }
  execAfterCustom(me, target);
  me.passiveSkill->skillExecAfterCustom(me, target, *this);

  me.beforeSkillClassName = className;
  useCntInSentou++;
  target.parHead();
  me.parHead();
  target.statusHead();
  me.statusHead();
  remember(me.beforeUseSkill, *this);
  remember(target.beforeHiUseSkill, *this);
  if (meityuFlg) {
    remember(me.beforeHitSkill, *this);
    remember(target.beforeHiHitSkill, *this);
  }
  return hurts;
}

bool SkillBase::rollHit(CharaBase& me, CharaBase& target) {
  const int rolled = battle::roll(Roll::skillRandomPar, me);
  float value = customHitValue(float(skillPar + me.passiveSkill->plusSkillPar), me, target);
  for (const auto& item : me.items) value = item->skillParCustomApply(value, *this, me, target);
  const int64_t aimed = parApply(value, me.hitPar);
  // avePar 100 is neutral. With aimed 90, avePar 120 adds -20 percent of 90 and gives 72, while
  // avePar 80 gives 108.
  value = float(aimed + parApply(aimed, 100 - target.avePar));
  value = target.passiveSkill->hiHitParCustom(value, target, me, *this);
  value = me.passiveSkill->hitParCustomAfter(value, me, target, *this);
  if (CommonStatus::getWeather() == CommonStatus::WEATHER_NOUMU) {
    // A wind move ends this weather and keeps its full value, whether it then hits or misses; for
    // other elements 90 drops to 72.
    if (ele == ELE_WIND)
      CommonStatus::resetWeather();
    else
      value = float(parApply(value, 80));
  }
  if (CommonStatus::battleMode == CommonStatus::BATTLE_MODE_TESTING)
    value = float(parApply(value, CommonStatus::testingHitBairitsu));
  return float(rolled) <= value;
}

int64_t SkillBase::baseDamage(CharaBase& me, CharaBase& target) {
  int64_t strength = skillPowerCustom(power, me, target);
  if (me.kiaiFlg) strength = parApply(strength, 200);
  int64_t attack = getAttackValue(me, target), defence = getDefValue(me, target);
  for (const auto& item : me.items) {
    attack = item->attackValueCustomApply(attack, *this, me, target);
    defence = item->targetDefValueCustomApply(defence, *this, me, target);
    strength = item->skillPowerCustomApply(strength, *this, me, target);
  }
  attack = me.passiveSkill->attackValueCustom(attack, me, target, *this);
  // At least 1, after the last hook that can change it, because it is the divisor below.
  defence = std::max<int64_t>(me.passiveSkill->targetDefValueCustom(defence, me, target, *this), 1);
  strength = target.passiveSkill->hiPowerCustomBefore(strength, target, me, *this);
  strength = me.passiveSkill->skillPowerCustom(strength + me.passiveSkill->plusSkillPower, me, target, *this);
  if (me.ele == ele) strength = parApply(strength, 125);
  // Multiplies before dividing, so less is lost to whole-number division. Level 50 gives 30; with
  // strength 80, attack 120 and defence 100 that is 288000 / 100 / 50 = 57.
  return times(times(me.lv * 2 / 5 + 10, strength), attack) / defence / 50;
}

int64_t SkillBase::critical(int64_t value, CharaBase& me, CharaBase& target) {
  const int rolled = battle::roll(Roll::skillKusyoRandomPar, me);
  int chance = me.getKyusyoPar(*this);
  for (const auto& item : target.items) chance = item->hiKyusyoCustomApply(target, me, chance, *this);
  if (rolled >= chance) return value;
  kyusyoFlg = true;
  battle::popup(target, "Battle/Kyusyo");
  value = parApply(value, 150);
  for (const auto& item : me.items) value = item->kyusyoDamageCustom(value, me, target, *this);
  return me.passiveSkill->kyusyoDamageCustom(value, me, target, *this);
}

void SkillBase::damage(CharaBase& me, CharaBase& target) {
  me.parHead();
  target.parHead();
  int64_t value = baseDamage(me, target);
  // A test battle skips the random spread unless testingDamageRandom or onlineFlg asks for it.
  const bool spread = CommonStatus::onlineFlg || CommonStatus::testingDamageRandom ||
                      CommonStatus::battleMode != CommonStatus::BATTLE_MODE_TESTING;
  if (spread) value = parApply(value, battle::roll(Roll::skillDamageRandomPar, me));
  for (const auto& item : me.items) value = item->damageCustomApply(value, *this, me, target);
  if (target.ail == AIL_SEKIKA) value = parApply(value, 50);
  value = getApplyEleDamage(value, me, target);
  // The floor of 1 applies here and not at the end: later hooks, the mirror and the guard can
  // still bring the value to 0.
  value = std::max<int64_t>(critical(value, me, target), 1);
  for (const auto& item : me.items)
    if (target.passiveSkill->hiPaintCustom(target, me, *this)) item->paintCustomApply(me, target);

  // A mirror move drops the value computed so far and returns the last damage its user took,
  // provided that was of the kind damageMirrorPhy. exchange empties the stored damage, so one hit
  // isn't returned twice: 40 at 200 percent gives 80, and the next try starts from 0.
  if (damageMirror) {
    if (me.beforeHidamagePhy != damageMirrorPhy) return;
    value = parApply(std::exchange(me.beforeHidamage, 0), damageMirrorPar);
    value = target.passiveSkill->hiDamageMirror(value, target, me, *this);
  }
  for (const auto& item : target.items) value = item->hiLastDamageValueCustomApply(value, *this, target, me);
  value += target.passiveSkill->plusHidamage;
  value = me.passiveSkill->lastDamageCustom(value, me, target, *this);
  for (const auto& item : me.items) value = item->addKoteiDamageCustomApply(value, *this, me, target);
  value = target.passiveSkill->hidamageCustom(value, target, me, *this);
  value = lastDamageCustomApply(value, me, target);
  if (ichigeki) {
    if (target.passiveSkill->hiIchigekiCustom(target, me, *this))
      value = target.hp;
    else
      battle::popup(target, "Battle/Fluct", "即死耐性");
  }
  // Comes after ichigeki, so a guard stops that as well.
  if (target.mamoriFlg) value = 0;

  // The popup and the counters take the value before hiTasukiCustom; the hit points and
  // beforeHidamage take the value after it.
  battle::popupNumber(target, "Battle/Damage", value);
  (me.mikataFlg ? togijoCnt.mikataDamageCnt : togijoCnt.mikataHiDamageCnt) += value;
  for (const auto& item : target.items) value = item->hiTasukiCustom(value, *this, target, me);
  target.beforeHidamage = value;
  target.hidamgeCnt++;
  target.beforeHidamagePhy = phy;
  target.hp -= value;
  for (const auto& item : target.items)
    if (!item->portionUsedFlg) item->portionCustom(target, me, *this);
  // Checked after portionCustom, so an item that lifts hp back above 0 there leaves the revival
  // unused.
  if (target.getReraise() && target.hp < 1) {
    target.hp = parApply(target.maxHp, 50);
    target.setRaise(false);
  }
  target.hp = std::min(std::max<int64_t>(target.hp, 0), target.maxHp);
  for (const auto& item : me.items) item->damageAfterCustomApply(*this, me, target);
}

int64_t SkillBase::getApplyEleDamage(int64_t beforeDamage, CharaBase& me, CharaBase& target) {
  // Later choices override earlier ones: the move's element, that of the first weapon if it has
  // one, the random one, then the hooks of the user's items and of the target's.
  int attackEle = ele;
  for (const auto& item : me.items)
    if (item->mochimonoType == MOCHIMONOTYPE_BUKI) {
      if (item->ele != ELE_NOTHING) attackEle = item->ele;
      break;
    }
  if (eleIsRandom) attackEle = battle::roll(Roll::skillEleRandomPar, me);
  for (const auto& item : me.items) attackEle = item->attackEleCustom(me, target, *this, attackEle);
  for (const auto& item : target.items) attackEle = item->hiAttackEleCustom(target, me, *this, attackEle);
  float percent = float(affinity::ofElements(attackEle, target.ele));
  if (target.passiveSkill->getZokuseiMukou(target, me)) percent = 100;

  int64_t value = beforeDamage;
  for (const auto& item : me.items)
    if (item->isTokkou(target.ele)) {
      item->viewItemEffectSuccessMessage(me);
      value = parApply(value, 200);
    }
  for (const auto& item : target.items) {
    value = item->hiEleDamageValueCustomApply(value, *this, target, me);
    percent = item->hiBairitsuCustomApply(percent, *this, target, me);
  }
  value = parApply(value, percent);
  value = hiDamageValueCustomApply(value, me, target);
  // Compared with the incoming damage, so a doubling by isTokkou and an affinity of 50 percent
  // cancel out and show nothing. The weather is applied later and doesn't count.
  if (value > beforeDamage) battle::popup(target, "Battle/BigDamage");
  if (value < beforeDamage) battle::popup(target, "Battle/SmallDamage");
  battle::sound("Attack3");
  const int weather = affinity::ofWeather(CommonStatus::getWeather(), attackEle);
  return target.passiveSkill->hiWeather(target, me, *this) ? parApply(value, weather) : value;
}
