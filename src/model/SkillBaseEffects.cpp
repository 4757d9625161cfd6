/*
 * Applies what a move does besides damage: stat changes, ailments and cures, healing and swapping
 * the fighter. Stat changes and cures are driven by tables of member pointers, so one loop serves
 * a whole family of settings. The move's flag meityuFlg gates fluctApply and effect and must be
 * settled before either runs; recover sets it itself, since it reaches fluctApply without a hit
 * roll. Passive skills and items of the target can refuse, and a refused change or ailment shows a
 * popup.
 */
#include "core/CommonFunc.h"
#include "core/status/Battle.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "model/BattleSide.h"
#include "model/CharaBase.h"
#include "model/ModelHooks.h"
#include "model/SkillBase.h"

// A move's side effects: stat changes, ailments, healing, switching.

namespace {

void fluctPopup(CharaBase& over, Name message) { battle::popup(over, "Battle/Fluct", message); }

// One row ties a creature's stat to the move's settings for the user and the target. A stat
// without a row in flucts is passed over by fluctApply.
struct Fluct {
  int64_t CharaBase::* par;
  int64_t SkillBase::* my;
  int64_t SkillBase::* target;
  Name label;
};
constexpr Fluct flucts[] = {
    {&CharaBase::strPar, &SkillBase::fluctMyStr, &SkillBase::fluctTargetStr, "ちから"},
    {&CharaBase::defPar, &SkillBase::fluctMyDef, &SkillBase::fluctTargetDef, "ぼうぎょ"},
    {&CharaBase::spdPar, &SkillBase::fluctMySpd, &SkillBase::fluctTargetSpd, "はやさ"},
    {&CharaBase::mgcPar, &SkillBase::fluctMyMgc, &SkillBase::fluctTargetMgc, "まりょく"},
    {&CharaBase::mdfPar, &SkillBase::fluctMyMdf, &SkillBase::fluctTargetMdf, "まほうぼうぎょ"},
    {&CharaBase::hitPar, &SkillBase::fluctMyHit, &SkillBase::fluctTargetHit, "命中"},
    {&CharaBase::avePar, &SkillBase::fluctMyAve, &SkillBase::fluctTargetAve, "回避"},
};

void change(CharaBase& chara, const Fluct& fluct, int64_t points) {
  chara.*fluct.par += points;
  if (modelHooks.popup) modelHooks.popup(chara, "Battle/Fluct", fluct.label + std::to_string(points) + "%", {});
}

void resetChanges(CharaBase& chara) {
  chara.resetAllPar();
  fluctPopup(chara, "補助効果消去");
}

struct Cure {
  bool SkillBase::* flag;
  Ail ail;
  Name message;
};
constexpr Cure cures[] = {
    {&SkillBase::recoverDoku, AIL_DOKU, "毒回復"},       {&SkillBase::recoverKisei, AIL_KISEI, "寄生回復"},
    {&SkillBase::recoverSekika, AIL_SEKIKA, "石化回復"}, {&SkillBase::recoverMahi, AIL_MAHI, "麻痺回復"},
    {&SkillBase::recoverNoroi, AIL_NOROI, "除霊"},       {&SkillBase::recoverHuin, AIL_HUIN, "封印解除"},
    {&SkillBase::recoverYakedo, AIL_YAKEDO, "火傷回復"}, {&SkillBase::recoverTosyo, AIL_TOUSYOU, "凍傷回復"},
    {&SkillBase::recoverHaijin, AIL_HAIJIN, "廃人回復"}, {&SkillBase::recoverTojikome, AIL_TOJIKOME, "閉込開放"},
    {&SkillBase::recoverKonran, AIL_KONRAN, "混乱回復"},
};

/// What is said after the creature's name.
constexpr Name inflicted[] = {"",
                              " は　まひした！！",
                              " は　どくをあびた！！",
                              " に　何かが寄生した！！",
                              " は　石化した！！",
                              " は　呪われてしまった！！",
                              " は　封印を受けた！！",
                              " は　火傷した！！",
                              " は　凍傷になった！！",
                              " は　廃人となった！！",
                              " は　閉じ込められた！！",
                              " は　混乱した！！"};

// The ailment's code is the index into inflicted, so that table's order must follow the AIL_
// numbers; 0 or a code past the end gives an empty text.
std::string inflictedText(const CharaBase& chara, int ail) {
  return ail > 0 && ail < int(std::size(inflicted)) ? chara.name + inflicted[ail] : std::string();
}

}  // namespace

// Asked anew for every non-zero target setting, raises included, so a move that touches three
// stats can show this popup three times.
bool SkillBase::checkTargetHiFluctPassive(CharaBase& me, CharaBase& target) {
  if (target.passiveSkill->hiFluctCustom(target, me, *this)) return true;
  fluctPopup(target, "補助効果耐性");
  return false;
}

void SkillBase::fluctApply(CharaBase& me, CharaBase& target) {
  if (!meityuFlg) return;
  customFluct(me, target);
  // The resets come before the table's changes, so a move that does both leaves its own new
  // changes standing.
  if (targetFluctReset) resetChanges(target);
  if (meFluctReset) resetChanges(me);
  for (const Fluct& fluct : flucts)
    if (this->*fluct.target != 0 && checkTargetHiFluctPassive(me, target)) change(target, fluct, this->*fluct.target);
  for (const Fluct& fluct : flucts)
    if (this->*fluct.my != 0) change(me, fluct, this->*fluct.my);
  target.parHead();
  me.parHead();
  fluctApplyEndExec(me, target);
}

bool SkillBase::effect(CharaBase& me, CharaBase& target) {
  if (!meityuFlg || effectType == EFFECT_TYPE_NONE || target.ail != AIL_NONE) return false;
  // The two hooks answer in opposite senses: an item returns true to resist, the passive skill
  // returns true to let the ailment through.
  const auto resisted = [&] {
    for (const auto& item : target.items)
      if (item->hiEffectTaseiJudgeCustomApply(*this, target, me)) return true;
    return !target.passiveSkill->hiEffectCustom(target, me, *this);
  };
  if (resisted()) {
    fluctPopup(target, "状態異常耐性");
    return false;
  }
  if (effectPar < battle::roll(Roll::skillAilRandomPar, me)) return false;
  target.ail = effectType;
  // These two are written without a blank after the name.
  effectMsg = effectType == EFFECT_TYPE_TOJIKOME ? target.name + "は　閉じ込められた！！"
              : effectType == EFFECT_TYPE_KONRAN ? target.name + "は　混乱した！！"
                                                 : inflictedText(target, effectType);
  return true;
}

bool SkillBase::effectForMe(CharaBase& me, CharaBase&) {
  if (effectTypeForMe == EFFECT_TYPE_NONE || me.ail != AIL_NONE) return false;
  if (effectParForMe < battle::roll(Roll::skillAilMeRandomPar, me)) return false;
  me.ail = effectTypeForMe;
  effectMsgForMe = inflictedText(me, effectTypeForMe);
  return true;
}

void SkillBase::ailRecover(CharaBase& chara) {
  for (const Cure& cure : cures)
    if (this->*cure.flag && chara.ail == cure.ail) {
      chara.ail = AIL_NONE;
      fluctPopup(chara, cure.message);
    }
  // A matching single cure has already set AIL_NONE, so a move with both kinds of flag shows one
  // popup.
  if (recoverAllAil && chara.ail != AIL_NONE) {
    chara.ail = AIL_NONE;
    fluctPopup(chara, "状態異常回復");
  }
}

void SkillBase::recover(CharaBase& me, CharaBase& target) {
  recoverBeforeCustom(me, target);
  for (const auto& item : target.items)
    if (item->recoverLimitCustom(target, me, *this)) {
      // Leaves before pp is spent and before anything is healed.
      meityuFlg = false;
      return;
    }
  // fluctApply returns at once without this flag, and no hit roll sets it on this path.
  meityuFlg = true;
  fluctApply(me, target);
  pp--;
  ailRecover(me);
  // power is a percentage of maxHp or a plain amount: with maxHp 300 and power 50, that is 150 or
  // 50. The user is healed, not target.
  const int64_t healed = kaihukuIsMaxHpWariai ? numbers::percentOf(float(me.maxHp), float(power)) : power;
  me.hp = std::min(me.hp + healed, me.maxHp);
  if (ppKaihukuValue >= 1)
    for (const auto& move : me.getAllSkills()) move->addPp(ppKaihukuValue);
}

void SkillBase::tonbogaeri(BattleSide& side, CharaBase& me, CharaBase&) {
  CharaList others;
  for (const auto& member : me.getMyBattleMember())
    if (member->hp >= 1 && member.get() != &me) others.push_back(member);
  if (others.empty()) return;
  const int rolled = CommonStatus::getSkillCustomRandomPar(me);
  // With three others step is 33: rolls up to 33 pick the first, up to 66 the second, up to 99 the
  // third. A roll of 100 falls into a fourth bucket, which the check after the loop turns back to
  // the first.
  const int step = 100 / int(others.size());
  size_t index = 0;
  for (int i = 0; i < 5; i++)
    if (rolled <= step * (i + 1)) {
      index = size_t(i);
      break;
    }
  if (index >= others.size()) index = 0;
  side.chara = others[index];
  side.initChara();
}

int SkillBase::getSkillTime() const { return CommonFunc::castTime(skillTime); }
