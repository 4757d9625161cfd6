/*
 * Keeps the player's creatures, regenerates them by elapsed time and sets up the sides of a
 * battle. Loading builds `charas` from a saved text of class names, then applies the `restored`
 * copies and empties those. That text and `charas` are separate records of ownership: adding and
 * updating ask the text first and then look for the object. Battles work on shared lists, so a
 * change to a list or creature shows through the other pointers too. Recovery comes in variants
 * that save and variants that leave saving to the caller.
 */
#include "model/CharaBox.h"

#include <climits>

#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/ItemBox.h"
#include "model/ModelHooks.h"
#include "model/RealTime.h"
#include "model/Restored.h"
#include "save/CollectFunc.h"
#include "save/SaveDataBase.h"
#include "save/SaveManager.h"

namespace {

constexpr const char* KEY = "charaClassNames";
constexpr const char* FIRST_CHARAS = "Chara00001,Chara00002,Chara00007";

void saveNames(const std::string& names) {
  SaveManager::secureSave(KEY, names, SG_CHARABOX);
  SaveManager::saveExec(SG_CHARABOX);
}

std::string ownedNames() { return SaveManager::secureLoadString(KEY, FIRST_CHARAS, SG_CHARABOX); }

// Compares whole names after the split; a plain text search would also find "Chara00001" inside a
// longer name.
bool holds(const std::string& names, Name className) {
  const auto all = text::split(names, ',');
  return std::find(all.begin(), all.end(), className) != all.end();
}

// The list must hold no nulls, unlike the lists of a battle.
std::shared_ptr<CharaBase> find(const CharaList& list, Name className) {
  for (const auto& chara : list)
    if (chara->className == className) return chara;
  return nullptr;
}

/// Also the stats: some moves shift them between creatures, and some abilities switch items off.
void endBattleState(const CharaList& list) {
  for (const auto& chara : list)
    if (chara) chara->enhNoHp();
}

// Changes the list in place, and so for each pointer that shares it. [A, null, B] becomes A at 0
// and B at 1.
void compact(CharaList& list) {
  std::erase(list, nullptr);
  for (size_t i = 0; i < list.size(); i++) list[i]->memberIndex = int(i);
}

/// The server's copy only ever raises what is stored here.
void restoreValues(CharaBase& chara) {
  const auto raise = [&](const std::map<std::string, int64_t>& values, int64_t& value) {
    const auto found = values.find(chara.className);
    if (found == values.end() || found->second <= value) return;
    value = found->second;
    chara.save();
  };
  raise(restored.dbCharaLvDic, chara.lv);
  raise(restored.dbCharaHoseiDic, chara.hosei);
}

void restoreMoves(CharaBase& chara) {
  for (int place = 0; place < 4; place++) {
    // Places are keyed by class and index, as in "Chara00001_2" for the third.
    const auto found = restored.dbCharaRepSkillDic.find(chara.className + "_" + std::to_string(place));
    if (found == restored.dbCharaRepSkillDic.end()) continue;
    auto& move = chara.repSkills[size_t(place)];
    // Nothing to do when the place already agrees with the copy, be it the same move or both
    // empty. An empty name against a taught move goes on and clears the place.
    if (move ? move->className == found->second : found->second.empty()) continue;
    if (found->second.empty()) {
      move = nullptr;
    } else {
      auto taught = SkillBase::create(found->second);
      // A name that can't be created ends the restore: this place and the later ones keep their
      // moves, earlier ones stay restored.
      if (!taught) return;
      taught->isRepSkill = true;
      move = std::move(taught);
    }
    chara.save();
  }
}

}  // namespace

CharaBox::CharaBox() {
  // Static, so these outlive a box; loading a new one starts them at zero, while an Empty box
  // leaves them alone.
  togijoKyokaBai = togijoScoreBai = 0;
  loadCharaData();
  initComplete = true;
}

void CharaBox::loadCharaData() {
  loadCharaDataForPref();
  loadFavData();
}

void CharaBox::loadCharaDataForPref() {
  loading = true;
  charas.clear();
  std::string names = SaveManager::secureLoadString(KEY, SG_CHARABOX);
  // Compares the lengths of the texts, not the numbers of creatures. `names` is assigned before
  // the save starts, so loading goes on with the copy even if guarded stops a failing save.
  if (const auto& copy = restored.dbCharaClassNames; copy && copy->size() > 1 && names.size() < copy->size())
    guarded("creature list", "restore", [&] { saveNames(names = *copy); });
  if (names.empty()) saveNames(names = FIRST_CHARAS);
  for (const auto& className : text::split(names, ',')) {
    const auto chara = CharaBase::create(className);
    // A name that yields no creature is skipped here but stays in the saved text. addCharaData
    // then finds the name without an object and shows its message.
    if (!chara) continue;
    chara->isMine = true;
    SaveManager::secureLoadForCharaData(*chara);
    guarded(className, "restore", [&] { restoreValues(*chara); });
    guarded(className, "restore of moves", [&] { restoreMoves(*chara); });
    charas.push_back(chara);
  }
  // Used up: a later load in the same run would otherwise put the old copies over newer moves.
  restored.dbCharaClassNames.reset();
  restored.dbCharaLvDic.clear();
  restored.dbCharaHoseiDic.clear();
  restored.dbCharaRepSkillDic.clear();
  loading = false;
}

void CharaBox::loadFavData() {
  const auto favourites = CollectFunc::getList("FavCharaData", SG_FAV_CHARA_DATA);
  // Numbers follow the order of `charas`, not of the favourites: with A, B, C owned and C, A as
  // favourites, A gets 1 and C gets 2.
  int number = 1;
  for (const auto& chara : charas)
    if (std::find(favourites.begin(), favourites.end(), chara->className) != favourites.end())
      chara->favIndex = number++;
}

void CharaBox::addCharaData(const std::shared_ptr<CharaBase>& chara) {
  chara->isMine = true;
  if (holds(ownedNames(), chara->className)) {
    if (const auto owned = find(charas, chara->className)) {
      owned->hoseiUp();
      chara->hosei = owned->hosei;
      return;
    }
    screen::message("キャラ追加エラー00001");
  }
  addNew(chara);
}

void CharaBox::addNew(const std::shared_ptr<CharaBase>& chara) {
  // A creature that is listed without a record would be at level 1.
  chara->save();
  // The name may be listed already when addCharaData found no object for it; checking again keeps
  // it from being listed twice.
  if (!holds(ownedNames(), chara->className)) saveNames(ownedNames() + "," + chara->className);
  charas.push_back(chara);
}

void CharaBox::updateCharaData(const std::shared_ptr<CharaBase>& chara) {
  if (holds(ownedNames(), chara->className)) {
    // Saves the owned object, not the one passed in, so changes must have been made on the owned
    // one. A listed name without an object is only reported and not added, unlike in addCharaData.
    if (const auto owned = find(charas, chara->className))
      owned->save();
    else
      screen::message("キャラ追加エラー00001");
    return;
  }
  addNew(chara);
}

void CharaBox::updateHpData() {
  if (CommonStatus::charaUpdateLockFlg) return;
  RealTime clock("lastTime");
  const int64_t minutes = clock.minutes();
  // Returning before the restart lets short spans add up until a minute is full.
  if (minutes < 1) return;
  SaveDataBase::SaveTogether([&] {
    for (const auto& chara : charas)
      if (chara->hp < chara->maxHp) {
        // Three points a minute: 90 of 100 after 5 minutes would be 105 and stops at 100.
        chara->hp = std::min(chara->hp + 3 * minutes, chara->maxHp);
        chara->save();
      }
    clock.restart();
  });
}

void CharaBox::updatePPData() {
  if (CommonStatus::charaUpdateLockFlg) return;
  RealTime clock("lastTime_ForPP");
  const int64_t minutes = clock.minutes();
  if (minutes < 10) return;
  // Whole tens only: 25 minutes give 2.
  const int gain = numbers::toInt(double(minutes / 10));
  SaveDataBase::SaveTogether([&] {
    for (const auto& chara : charas) {
      for (const auto& move : chara->skills) move->regainPp(gain);
      for (const auto& move : chara->repSkills)
        if (move) move->regainPp(gain);
      chara->save();
    }
    clock.restart();
  });
}

// The sides of a battle

void CharaBox::optimumBoukenMember() { compact(*boukenMember); }
void CharaBox::optimumBattleMember() { compact(*battleMember); }

void CharaBox::applyBattleDataForBouken() {
  applyBattleDataForTesting(CommonStatus::onlineFlg ? onlineMember : boukenMember, boukenEnemys);
}

void CharaBox::applyBattleDataForTesting(const List& mikatas, const List& enemys) {
  // Takes over the pointers, so compacting battleMember also closes the gaps in the party it came
  // from. The enemies aren't compacted here.
  battleMember = mikatas;
  battleEnemys = enemys;
  optimumBattleMember();
}

void CharaBox::initStatusBoukenMember() { endBattleState(*boukenMember); }
void CharaBox::initStatusOnlineMember() { endBattleState(*onlineMember); }
void CharaBox::enhNoHpToCharas() {
  // Attaches items that were loaded before the creatures to their holders.
  if (CommonStatus::itemBox) CommonStatus::itemBox->loadOwner();
  for (const auto& chara : charas) chara->enhNoHp();
}

int CharaBox::getSeizonBattleMember() const {
  return int(std::count_if(battleMember->begin(), battleMember->end(), isStanding));
}

void CharaBox::zenmetsu(const CharaList& list) {
  for (const auto& chara : list)
    if (chara) {
      chara->hp = 1;
      chara->save();
    }
}

void CharaBox::saveBattleMemberAndMochimono() {
  SaveDataBase::SaveTogether([this] {
    for (const auto& chara : *battleMember) {
      if (!chara || !chara->isMine) continue;
      chara->save();
      // The moves of disabled items stay usable.
      for (const auto* held : {&chara->items, &chara->disabledItems})
        for (const auto& item : *held)
          if (item->isMine) item->saveItemSkillPP();
    }
  });
}

// Totals

namespace {

template <class T, class F>
T sumOf(const CharaList& list, F value) {
  T result = 0;
  for (const auto& chara : list)
    if (chara) result += value(*chara);
  return result;
}

// `start` is also the answer for an empty list: 0 for the party, 1 for the enemies.
int64_t highest(const CharaList& list, int64_t start) {
  for (const auto& chara : list)
    if (chara) start = std::max(start, chara->lv);
  return start;
}

// Strength 5000 at level 20 scores 5980; for equal strength, a lower level is worth more.
int64_t scoreOf(const CharaBase& chara) { return chara.getStrength() + 1000 - chara.lv; }

}  // namespace

int64_t CharaBox::getBoukenMemberStrength() const {
  return sumOf<int64_t>(*boukenMember, [](const CharaBase& c) { return c.getStrength(); });
}
int CharaBox::getBoukenMemberCost() const {
  return sumOf<int>(*boukenMember, [](const CharaBase& c) { return c.getCost(); });
}
int CharaBox::getBoukenMemberItemsCost() const {
  return sumOf<int>(*boukenMember, [](const CharaBase& c) { return c.getItemsCost(); });
}
int64_t CharaBox::getBoukenMemberMaxLv() const { return highest(*boukenMember, 0); }
int64_t CharaBox::getBoukenEnemysMaxLv() const { return highest(*boukenEnemys, 1); }
int64_t CharaBox::getTogijoLoseScore() const { return -sumOf<int64_t>(*boukenMember, scoreOf); }
int64_t CharaBox::getTogijoWinScore() const {
  const int64_t score = sumOf<int64_t>(*boukenEnemys, scoreOf);
  return score + numbers::percentOf(float(score), float(togijoScoreBai));
}

std::string CharaBox::getEnoguStr() const {
  for (const auto& chara : *boukenMember)
    if (chara)
      for (const auto& item : chara->items)
        if (item->isEnogu) return "絵の具マン";
  return "";
}

// Full recovery

void CharaBox::hpZenkaihukuNoSave(const CharaList& targetCharas) {
  for (const auto& chara : targetCharas)
    if (chara) chara->hp = chara->maxHp;
}
void CharaBox::ppZenkaihukuNoSave(const CharaList& targetCharas) {
  for (const auto& chara : targetCharas)
    if (chara)
      for (const auto& move : chara->skills) move->pp = move->getEnhedPPMax();
}
void CharaBox::zenkaihukuNoSave(const CharaList& targetCharas) {
  hpZenkaihukuNoSave(targetCharas);
  ppZenkaihukuNoSave(targetCharas);
}
void CharaBox::hpZenkaihukuAndSave(const CharaList& targetCharas) {
  for (const auto& chara : targetCharas)
    if (chara && chara->hp != chara->maxHp) {
      chara->hp = chara->maxHp;
      chara->save();
    }
}
void CharaBox::ppZenkaihukuAndSave(const CharaList& targetCharas) {
  for (const auto& chara : targetCharas) {
    if (!chara) continue;
    for (const auto& move : chara->skills) move->regainPp(INT_MAX);
    for (const auto& move : chara->repSkills)
      if (move) move->regainPp(INT_MAX);
    chara->save();
  }
}
void CharaBox::zenkaihukuAndSave(const CharaList& targetCharas) {
  // A creature short of HP is saved in both passes; SaveTogether spans the two.
  SaveDataBase::SaveTogether([&] {
    hpZenkaihukuAndSave(targetCharas);
    ppZenkaihukuAndSave(targetCharas);
  });
}
void CharaBox::zenkaihukuMochimonoPP(const CharaList& targetCharas) {
  for (const auto& chara : targetCharas)
    if (chara)
      for (const auto& item : chara->items)
        if (item->addSkill && item->addSkill->regainPp(INT_MAX)) item->saveItemSkillPP();
}
