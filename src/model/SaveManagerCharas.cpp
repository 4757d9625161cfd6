/*
 * Writes an owned creature as `name:value` parts joined by commas, and reads them back. Saving
 * builds the text in recordOf, sets it under the class name in the creature's group, and then
 * saves that group. Loading hands the parts one by one to `apply`, so the names written by
 * recordOf have to agree with those tested in `apply` and setUses. The order of the parts matters
 * too: a taught move must be in its place before its PP can be set.
 */
#include "engine/Engine.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/CharaBase.h"
#include "save/SaveDataBase.h"
#include "save/SaveHooks.h"
#include "save/SaveManager.h"

// The records of owned creatures.

namespace {

// The range is tested before the cast: 3000000000 for an int throws here instead of turning into
// -1294967296. The loader catches the exception.
template <class T>
T number(const std::string& text) {
  const auto value = numbers::readLong(text);
  if (!value || *value < std::numeric_limits<T>::min() || *value > std::numeric_limits<T>::max())
    throw std::invalid_argument("not a number: " + text);
  return T(*value);
}

std::string recordOf(const CharaBase& chara) {
  std::string text = "playerId:" + saveHooks.playerId() + ",className:" + chara.className +
                     ",hosei:" + std::to_string(chara.hosei) + ",lv:" + std::to_string(chara.lv) +
                     ",exp:" + std::to_string(chara.exp) + ",hp:" + std::to_string(chara.hp);
  const auto uses = [&](const SkillBase& move) { text += "," + move.className + "_PP:" + std::to_string(move.pp); };
  for (const auto& move : chara.skills) uses(*move);
  // The index goes into the name, so empty places can be left out: moves in places 0 and 2 give
  // repSkills0 and repSkills2.
  for (size_t i = 0; i < chara.repSkills.size(); i++)
    if (chara.repSkills[i]) text += ",repSkills" + std::to_string(i) + ":" + chara.repSkills[i]->className;
  // A second loop, so that the places come before the PP that refer to them.
  for (const auto& move : chara.repSkills)
    if (move) uses(*move);
  return text;
}

// A name that fits no move is dropped without an error.
void setUses(CharaBase& chara, const std::string& name, const std::string& value) {
  const auto isMeant = [&](const SkillBase& move) { return move.className + "_PP" == name; };
  for (const auto& move : chara.skills)
    if (isMeant(*move)) move->pp = number<int>(value);
  for (const auto& move : chara.repSkills)
    if (move && isMeant(*move)) {
      // A damaged number for a taught move doesn't stop the reading.
      if (const auto uses = numbers::readInt(value))
        move->pp = *uses;
      else
        log::error("{} of {}: not a number: {}", name, std::string_view(chara.className), value);
    }
}

// A level above LV_MAX becomes LV_MAX, and an exp of -5 becomes 0. Only the digits 0 to 3 name a
// place; `repSkills4` ends in setUses, where it matches no move.
void apply(CharaBase& chara, const std::string& name, const std::string& value) {
  static const std::string rep = "repSkills";
  if (name == "playerId" || name == "className") return;
  if (name == "hosei")
    chara.hosei = number<int64_t>(value);
  else if (name == "lv")
    chara.lv = std::min<int64_t>(number<int64_t>(value), CharaBase::LV_MAX);
  else if (name == "exp")
    chara.exp = std::max<int64_t>(number<int64_t>(value), 0);
  else if (name == "hp")
    chara.hp = number<int64_t>(value);
  else if (name.size() == rep.size() + 1 && name.starts_with(rep) && name.back() >= '0' && name.back() <= '3')
    SaveManager::loadReplaceSkill(value, name.back() - '0', chara);
  else
    setUses(chara, name, value);
}

const std::string cantSave = "キャラデータのセーブに失敗しました";

}  // namespace

void SaveManager::secureSaveForCharaData(CharaBase& chara) {
  if (saveHooks.isOnlineBattle()) return log::info("オンライン対戦のためセーブしませんでした。");
  if (!chara.isMine) return log::info("所有物でないためセーブされませんでした。");
  secureSaveForCharaData(chara.className, recordOf(chara), chara);
  // The -1 is not used, since a creature that is given supplies its own group.
  saveExecForChara(&chara, -1);
}

void SaveManager::secureSaveForCharaData(const std::string& key, const std::string& value, CharaBase& chara) {
  if (save::isChara(chara.saveGroup) && save::findGroup(chara.saveGroup))
    setRecord(key, value, chara.saveGroup);
  else
    report(cantSave);
}

void SaveManager::saveExecForChara(CharaBase* chara, int group) {
  if (chara) group = chara->saveGroup;
  if (save::isChara(group) && save::findGroup(group))
    store(group).Save();
  else
    report(cantSave);
}

// Clear gets no class name: it acts on the store of the whole group, which other creatures may
// share.
void SaveManager::clearSaveDataForChara(CharaBase& chara) {
  if (save::isChara(chara.saveGroup) && save::findGroup(chara.saveGroup))
    store(chara.saveGroup).Clear();
  else
    report("キャラデータのクリアに失敗しました");
}

void SaveManager::secureLoadForCharaData(CharaBase& chara) {
  if (!chara.isMine) return log::info("所有物でないためロードされませんでした。");
  if (!save::isChara(chara.saveGroup) || !save::findGroup(chara.saveGroup))
    return report("キャラデータのセーブに失敗しました。制作者に報告をお願いします。キャラ名：" + chara.name);
  try {
    const std::string text = loadRecord(chara.className, chara.saveGroup);
    // With an empty record the creature keeps the values it has.
    if (text.empty()) return;
    for (const auto& part : text::split(text, ',')) {
      const auto [name, value] = splitPart(part);
      if (!value.empty()) apply(chara, name, value);
    }
  } catch (const SaveException&) {
    throw;  // the record may be sound; going on with defaults would overwrite it
  } catch (const std::exception& error) {
    // Parts before the bad one are already applied and stay so; those after it are not read.
    log::error("{}: {}", std::string_view(chara.className), error.what());
    report("キャラデータのロードに失敗しました。制作者に報告をお願いします。キャラ名：" + chara.name);
  }
}

void SaveManager::loadReplaceSkill(const std::string& loadValue, int index, CharaBase& chara) {
  if (index < 0 || index >= int(chara.repSkills.size())) return log::error("there is no place {} for moves", index);
  // With an unknown name the place keeps what it held.
  if (auto move = SkillBase::create(loadValue)) {
    move->isRepSkill = true;
    chara.repSkills[size_t(index)] = std::move(move);
  }
}
