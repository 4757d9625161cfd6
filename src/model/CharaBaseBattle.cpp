/*
 * Covers a creature's state in battle: its effective stats, its ailments, the moves it can use and
 * the reset to a neutral start. The getters apply percentages and ailments on each call and leave
 * the stored stats alone, so a cure or a reset takes effect at once. enhForItems() does write to
 * the stored stats, so it has to follow a fresh computation, as in computeStats(); run twice, it
 * would add the items twice.
 */
#include "core/status/Possessions.h"
#include "engine/Engine.h"
#include "engine/Numbers.h"
#include "model/CharaBase.h"
#include "model/CharaBox.h"
#include "model/ModelHooks.h"

namespace {

// Works in two stages: 200 at 150 percent gives 300, and weakened 225.
int64_t inBattle(int64_t value, int64_t percent, bool weakened) {
  const int64_t result = numbers::percentOf(float(value), float(percent));
  return weakened ? numbers::percentOf(float(result), 75) : result;
}

const CharaList& side(bool mikata) {
  static const CharaList nobody;
  const auto& box = CommonStatus::charaBox;
  const auto& list = !box ? nullptr : mikata ? box->battleMember : box->battleEnemys;
  return list ? *list : nobody;
}

}  // namespace

int64_t CharaBase::getStr() const { return inBattle(str, strPar, ail == AIL_YAKEDO); }
int64_t CharaBase::getDef() const { return inBattle(def, defPar, ail == AIL_DOKU); }
int64_t CharaBase::getSpd() const { return inBattle(spd, spdPar, ail == AIL_MAHI); }
int64_t CharaBase::getMgc() const { return inBattle(mgc, mgcPar, ail == AIL_TOUSYOU); }
int64_t CharaBase::getMdf() const { return inBattle(mdf, mdfPar, ail == AIL_HUIN); }

void CharaBase::resetAllPar() { strPar = defPar = spdPar = mgcPar = mdfPar = hitPar = avePar = 100; }

// Changes to the percentages can pass these limits until this is called.
void CharaBase::parHead() {
  for (int64_t* par : {&strPar, &defPar, &spdPar, &mgcPar, &mdfPar}) *par = std::clamp<int64_t>(*par, 20, 500);
  hitPar = std::clamp(hitPar, hitParMin, hitParMax);
  avePar = std::clamp(avePar, aveParMin, aveParMax);
}

void CharaBase::statusHead() {
  hp = std::min(std::max<int64_t>(hp, 0), maxHp);
  for (int64_t* value : {&str, &def, &spd, &mgc, &mdf}) *value = std::max<int64_t>(*value, 0);
}

void CharaBase::hpHeadHpMaxAndLowHp1() { hp = std::min(std::max<int64_t>(hp, 1), maxHp); }

bool CharaBase::isAllPar100() const { return !isBuffed() && !isDebuffed(); }

bool CharaBase::isBuffed() const { return std::max({strPar, defPar, spdPar, mgcPar, mdfPar, hitPar, avePar}) > 100; }
bool CharaBase::isDebuffed() const { return std::min({strPar, defPar, spdPar, mgcPar, mdfPar, hitPar, avePar}) < 100; }

// False means that the ailment struck, not that the action is lost; BattleTurn::act() tells the
// two apart by the kind of ailment.
bool CharaBase::ailCheck() {
  const int r = battle::roll(Roll::charaAilCheckPar, *this);
  const auto suffer = [&](int64_t loss) {
    // Stops at 1, so an ailment can't fell a creature here: 5 HP less 8 leaves 1.
    hp = hp - loss <= 0 ? 1 : hp - loss;
    return false;
  };
  const auto cured = [&](Name message) {
    ail = AIL_NONE;
    battle::popup(*this, "Battle/Fluct", message);
    return true;
  };
  switch (ail) {
    case AIL_MAHI:
      // A roll up to 25 costs the action, 26 to 49 lets it act still ailing, and from 50 it is
      // cured.
      return r <= getMahiPar() ? false : r < 50 ? true : cured("麻痺回復");
    case AIL_DOKU:
    case AIL_YAKEDO:
    case AIL_TOUSYOU:
      return suffer(maxHp / 10);
    case AIL_KISEI:
      return suffer(maxHp / 8);
    case AIL_NOROI:
      return r > 50 ? true : suffer(maxHp / 4);
    case AIL_HAIJIN:
      return false;
    case AIL_TOJIKOME:
      return r <= 50 ? false : cured("閉込回復");
    case AIL_KONRAN:
      if (r <= 50) return suffer(numbers::percentOf(float(getStr() + getMgc()), 20));
      return r < 75 ? true : cured("混乱回復");
    default:
      return true;
  }
}

std::vector<std::shared_ptr<SkillBase>> CharaBase::getBattleSkills() const {
  std::vector<std::shared_ptr<SkillBase>> result;
  if (ail == AIL_SEKIKA) {
    // Created on each call, so PP spent on them isn't remembered. They replace learned, taught and
    // item moves alike.
    for (const char* stone : {"Skill00821", "Skill00822", "Skill00823", "Skill00824"})
      if (auto move = SkillBase::create(stone)) result.push_back(std::move(move));
    return result;
  }
  ownBattleSkills(result);
  return result;
}

void CharaBase::ownBattleSkills(std::vector<std::shared_ptr<SkillBase>>& result) const {
  result.assign(skills.begin(), skills.end());
  // Disabled items still lend their moves, so a move doesn't vanish when its item is taken away in
  // battle.
  for (const auto* held : {&items, &disabledItems})
    for (const auto& item : *held)
      if (item->addSkill) result.push_back(item->addSkill);
  // With two learned moves, no item moves and taught ones in slots 0 and 3, the first is
  // overwritten and the other is appended at index 2, not 3.
  for (size_t i = 0; i < 4; i++)
    if (repSkills[i]) {
      if (i < result.size())
        result[i] = repSkills[i];
      else
        result.push_back(repSkills[i]);
    }
}

void CharaBase::evaded(CharaBase& attacker) {
  // A petrified creature's moves are created anew each time and keep no state.
  if (ail == AIL_SEKIKA) return;
  // One buffer serves all calls, so execCustomKaihi() must not lead back here while the loop runs.
  // Clearing it afterwards lets go of the moves.
  static std::vector<std::shared_ptr<SkillBase>> moves;
  ownBattleSkills(moves);
  for (const auto& move : moves) move->execCustomKaihi(*this, attacker);
  moves.clear();
}

std::vector<std::shared_ptr<SkillBase>> CharaBase::getAllSkills() const {
  std::vector<std::shared_ptr<SkillBase>> result = skills;
  for (const auto& move : repSkills)
    if (move && move->className != "SkillDummy") result.push_back(move);
  for (const auto& item : items)
    if (item->addSkill) result.push_back(item->addSkill);
  return result;
}

void CharaBase::initStatus() {
  // A filled baseName marks a disguise. std::exchange empties it, so a second call leaves the
  // restored name alone.
  if (!baseName.empty()) {
    name = std::exchange(baseName, {});
    imagePathName = std::exchange(imagePathBaseName, {});
  }
  ele = baseEle;
  ail = AIL_NONE;
  handou = false;
  resetAllPar();
  beforeUseSkill = beforeHitSkill = beforeHiUseSkill = beforeHiHitSkill = nullptr;
  beforeHidamage = 0;
  beforeHidamagePhy = PHY_NONE;
  hidamgeCnt = 0;
  riraise = false;
  beforeSkillClassName = {};
  hensin1Cnt = hensin2Cnt = 0;
  kiaiFlg = mamoriFlg = false;
  for (const auto& item : items) item->initItemStatus();
  const auto reset = [](SkillBase& move) {
    move.initSkill();
    move.initSkillCustom();
  };
  for (const auto& move : skills) reset(*move);
  for (const auto& move : repSkills)
    if (move && move->className != "SkillDummy") reset(*move);
  for (const auto& item : items)
    if (item->addSkill) reset(*item->addSkill);
  // Runs after the resets, so they don't undo what the ability sets, and before parHead(), which
  // brings the percentages within their limits.
  passiveSkill->initPassiveStatus(*this);
  parHead();
}

void CharaBase::enhForItems() {
  items.insert(items.end(), disabledItems.begin(), disabledItems.end());
  disabledItems.clear();
  // Needs a fixed order, because flat and percent bonuses don't commute: 100 with +20 and then +10
  // percent gives 132, the other way round 130.
  std::stable_sort(items.begin(), items.end(), [](const auto& a, const auto& b) {
    return a->mochimonoType != b->mochimonoType ? a->mochimonoType > b->mochimonoType : a->className < b->className;
  });
  const auto raise = [](int64_t& value, int64_t flat, int64_t par) {
    value += flat;
    if (par != 0) value = numbers::percentOf(float(value), float(par + 100));
  };
  for (const auto& item : items) {
    raise(maxHp, item->enhHp, item->parHp);
    raise(str, item->enhStr, item->parStr);
    raise(def, item->enhDef, item->parDef);
    raise(spd, item->enhSpd, item->parSpd);
    raise(mgc, item->enhMgc, item->parMgc);
    raise(mdf, item->enhMdf, item->parMdf);
  }
}

const CharaList& CharaBase::getMyBattleMember() const { return side(mikataFlg); }
const CharaList& CharaBase::getTargetBattleMember() const { return side(!mikataFlg); }

int CharaBase::getKyusyoPar(const SkillBase& skill) const {
  // The sum isn't clamped: 10, 15 from the move and 5 from items give 30.
  int result = 10 + skill.kyusyoPar;
  for (const auto& item : items) result += item->kyusyoPar;
  return result;
}
