/*
 * Settles what a battle asks around its turns: which moves are on offer, who acts first, who may
 * be switched out and how both sides start. The answers are worked out from the creatures, their
 * items and their abilities on each call, with nothing cached here. battleInit() has to come
 * first, because it marks each creature's side and clears what an earlier battle left behind.
 */
#include "model/BattleFunc.h"

#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "core/status/Weather.h"
#include "model/CharaBox.h"
#include "model/ModelHooks.h"

namespace {

// Outweighs speed as long as two speeds differ by less than this; several of them add up or cancel
// out.
constexpr int64_t FIRST = 100000;

// An item gets its owner before its effect runs, and the ability comes last, so it meets whatever
// the creature's items have changed.
void applyStart(const CharaList& side, const CharaList& other) {
  for (const auto& chara : side) {
    for (const auto& item : chara->items) {
      item->owner = chara;
      item->battleStartApply(*chara);
    }
    chara->passiveSkill->battleStartApply(*chara, side, other);
  }
}

int64_t itemBonus(const CharaBase& chara) {
  int64_t result = 0;
  for (const auto& item : chara.items) result += (item->sensei - item->koukou) * FIRST;
  return result;
}

bool winsTies() { return !CommonStatus::onlineFlg || !modelHooks.firstOfEqual || modelHooks.firstOfEqual(); }

}  // namespace

std::vector<std::shared_ptr<SkillBase>> BattleFunc::menuMoves(const CharaBase& chara) {
  auto moves = chara.getBattleSkills();
  if (moves.size() > 4) moves.resize(4);
  return moves;
}

std::shared_ptr<SkillBase> BattleFunc::lastResort(const CharaBase& chara) {
  const auto hasPp = [](const auto& move) { return move->pp > 0; };
  return std::ranges::any_of(menuMoves(chara), hasPp) ? nullptr : SkillBase::create("Skill00000");
}

void BattleFunc::battleInit() {
  CommonStatus::resetWeather();
  const CharaList& mine = *CommonStatus::charaBox->battleMember;
  const CharaList& theirs = *CommonStatus::charaBox->battleEnemys;
  for (const CharaList* side : {&mine, &theirs})
    for (const auto& chara : *side) {
      chara->mikataFlg = side == &mine;
      // Both sides are reset before any start effect runs; otherwise the second reset would wipe
      // what the first side's effects did.
      chara->initStatus();
    }
  if (!winsTies()) {
    // The order matters, so both devices of a versus battle begin with the same player.
    applyStart(theirs, mine);
    return applyStart(mine, theirs);
  }
  applyStart(mine, theirs);
  if (!CommonStatus::onlineFlg && CommonStatus::battleMode == CommonStatus::BATTLE_MODE_TAISEN)
    for (const auto& chara : mine) {
      const int boost = CharaBox::togijoKyokaBai;
      // Not clamped here: with a boost of 3, a percentage of 100 becomes 106 for these two and 130
      // for the five below.
      for (int64_t* par : {&chara->hitPar, &chara->avePar}) *par += 2 * boost;
      for (int64_t* par : {&chara->strPar, &chara->defPar, &chara->spdPar, &chara->mgcPar, &chara->mdfPar})
        *par += 10 * boost;
    }
  applyStart(theirs, mine);
}

bool BattleFunc::checkSenkou(CharaBase& me, CharaBase& target, SkillBase* meSkill, SkillBase* targetSkill) {
  int64_t a = me.getSpd(), b = target.getSpd();
  // Example: speeds 80 and 120, and my move has getSenei(): 100080 beats 120. If the target's
  // getSakiyomi() answers true, the target gets the bonus instead, and 80 loses to 100120.
  if (meSkill && meSkill->getSenei()) (target.passiveSkill->getSakiyomi(target, me) ? b : a) += FIRST;
  if (targetSkill && targetSkill->getSenei()) (me.passiveSkill->getSakiyomi(me, target) ? a : b) += FIRST;
  if (meSkill && meSkill->koukou) a -= FIRST;
  if (targetSkill && targetSkill->koukou) b -= FIRST;
  a += itemBonus(me);
  b += itemBonus(target);
  if (me.passiveSkill->getSensei(me, target)) a += FIRST;
  if (target.passiveSkill->getSensei(target, me)) b += FIRST;
  if (a != b) return a > b;
  return winsTies();
}

bool BattleFunc::checkIrekae(CharaBase& active, CharaBase& enemy, const CharaBase& candidate) {
  const bool ignores = candidate.passiveSkill->myIrekaeIgnore;
  if (PassiveSkillBase::passiveCheck(active, enemy)) {
    // Asked before either block, so nigeashi gets away even where both would hold. A candidate's
    // myIrekaeIgnore overrides both as well.
    if (active.passiveSkill->nigeashi) return true;
    if (active.passiveSkill->myIrekaeBlock(active, enemy) && !ignores) return false;
  }
  if (!PassiveSkillBase::passiveCheck(enemy, active)) return true;
  return !enemy.passiveSkill->targetIrekaeBlock(enemy, active) || ignores;
}

bool BattleFunc::checkKyusyu(CharaBase& me, CharaBase& target, SkillBase& skill, int64_t& damage) {
  return target.passiveSkill->hiKyusyuCustom(target, me, skill, damage);
}
