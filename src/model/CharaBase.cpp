/*
 * Builds a creature from its catalogue row and looks after its growth, experience, cost and texts.
 * A change of level or bonus recomputes the stats from base and growth values instead of adding to
 * the old ones, by way of computeStats(); enh() then refills HP, and enhNoHp() only clamps it.
 * Since that path runs initStatus(), it also ends ailments and resets battle percentages, even
 * when a level is gained in mid-battle.
 */
#include "model/CharaBase.h"

#include <cmath>
#include <tuple>

#include "core/status/Battle.h"
#include "core/status/Story.h"
#include "core/status/Version.h"
#include "engine/Numbers.h"
#include "model/CodeNames.h"
#include "model/SaveGroupOf.h"
#include "save/SaveManager.h"

namespace {

auto valuesOf(const CharaStats& stats) {
  return std::tie(stats.hp, stats.str, stats.def, stats.spd, stats.mgc, stats.mdf);
}

}  // namespace

void CharaBase::fill(const CharaRow& row, int64_t level, int64_t bonus) {
  const CharaData& data = row.data;
  className = row.className;
  name = row.name;
  if (!data.iphoneName.empty() && CommonStatus::platform == CommonStatus::PLATFORM_IPHONE) name = data.iphoneName;
  zukanNo = numberOf(className);
  saveGroup = saveGroupOf(row);
  rare = data.rare;
  cost = data.cost;
  lv = level;
  hosei = bonus;
  std::tie(baseHp, baseStr, baseDef, baseSpd, baseMgc, baseMdf) = valuesOf(data.base);
  std::tie(incHp, incStr, incDef, incSpd, incMgc, incMdf) = valuesOf(data.inc);
  ele = data.ele;
  skills.reserve(data.skills.size());
  for (const Name& move : data.skills)
    if (auto made = SkillBase::create(move)) skills.push_back(std::move(made));
  passiveSkill = PassiveSkillBase::create(data.passiveSkill);
  // initStatus() uses the ability without testing it, so one must exist before enh() below.
  if (!passiveSkill) passiveSkill = std::make_unique<PassiveSkillBase>();
  dropItemPar = data.dropItemPar;
  itemDrop = ItemDrop(data.itemDrop);
  race = data.race;
  isTabemono = data.isTabemono;
  isYaseiDoubutsu = data.isYaseiDoubutsu;
  enemyExpPar = data.enemyExpPar;
  imagePathName = data.imagePathName;
  hensin1CntMax = data.hensin1CntMax;
  hensin1AAName = data.hensin1AAName;
  hensin2CntMax = data.hensin2CntMax;
  hensin2AAName = data.hensin2AAName;
  // Copying an initializer_list doesn't copy its elements, so the row's array has to outlive this
  // creature.
  customImages_ = data.customImages;
  enh();
}

// Values

int64_t CharaBase::getLvStatus(int64_t baseNum, int64_t incNum, int64_t enhNum, int64_t hoseiNum) {
  const float grown = float(incNum) * float(enhNum);
  const float own = float(baseNum) + grown;
  return numbers::toLong(own + float(hoseiNum));
}

int64_t CharaBase::getHoseiStatus() const {
  const int64_t level = getHoseiEnhValue();
  // Grows with the square root: bonus 5 at rarity 3 gives sqrt(25) * 3 = 15, while bonus 20 gives
  // only 30.
  return level == 0 ? 0 : numbers::toLong(std::sqrt(double(level) * 5.0) * rare);
}

void CharaBase::computeStats() {
  const int64_t levels = lv - 1, more = getHoseiStatus();
  maxHp = getLvStatus(baseHp, incHp, levels, more);
  str = getLvStatus(baseStr, incStr, levels, more);
  def = getLvStatus(baseDef, incDef, levels, more);
  spd = getLvStatus(baseSpd, incSpd, levels, more);
  mgc = getLvStatus(baseMgc, incMgc, levels, more);
  mdf = getLvStatus(baseMdf, incMdf, levels, more);
  // The order counts: items raise the fresh values, and initStatus() comes last so that it also
  // resets the disabled items which enhForItems() has put back.
  ppEnh();
  enhForItems();
  initStatus();
}

void CharaBase::enh() {
  // initStatus() sets ele back to baseEle, so this must come first, and ele has to be the
  // creature's own at the time.
  baseEle = ele;
  computeStats();
  hp = maxHp;
  nextExp = getNextExp();
}

void CharaBase::enhNoHp() {
  enhNoHpAndHpNonLimit();
  hp = maxHp < hp ? maxHp : std::max<int64_t>(hp, 0);
}

void CharaBase::enhNoHpAndHpNonLimit() {
  computeStats();
  nextExp = getNextExp();
}

void CharaBase::ppEnh() {
  for (const auto& move : skills) {
    // The integer division comes first: ppMax 12 and bonus 3 give 2 * 3 = 6. Current PP is only
    // cut to the new maximum, not refilled.
    move->enhPP = numbers::toInt(double(move->ppMax / 5) * double(getHoseiEnhValue()));
    move->pp = std::min(move->pp, move->getEnhedPPMax());
  }
}

int64_t CharaBase::getNextExp() const { return lv * lv * 10; }

bool CharaBase::addExp(int64_t addValue) {
  if (lv >= LV_MAX) return false;
  exp += addValue;
  if (exp < nextExp) return false;
  // Experience beyond the threshold is lost: at level 5, which needs 250, a gain of 400 leads to
  // level 6 with exp 0.
  levelUp();
  return true;
}

void CharaBase::levelUp() { levelTo(lv + 1); }

void CharaBase::levelTo(int64_t afterLv) {
  exp = 0;
  lv = afterLv;
  enhNoHp();
}

void CharaBase::hoseiUp() {
  hosei++;
  enhNoHp();
  save();
}

int64_t CharaBase::getEnemyExp() const {
  if (CommonStatus::getStoryMode() != CommonStatus::StoryMode::Bouken ||
      CommonStatus::battleMode == CommonStatus::BATTLE_MODE_TESTING)
    return 0;
  // A fifth of what the creature itself would need: at level 10 that is 200 of 1000, and
  // enemyExpPar 150 makes it 300 outside BATTLE_MODE_TAISEN.
  const int64_t own = numbers::percentOf(float(getNextExp()), 20);
  return CommonStatus::battleMode == CommonStatus::BATTLE_MODE_TAISEN
             ? own
             : numbers::percentOf(float(own), float(enemyExpPar));
}

float CharaBase::getDisplayLoveExpForBar() const {
  const int64_t whole = getNextExp();
  return whole == 0 ? 0 : float(exp * 100 / whole) / 100.0f;
}

int CharaBase::getCost() const {
  int result = cost;
  for (const auto& item : items) result += item->charaCost;
  return result;
}

void CharaBase::save() { SaveManager::secureSaveForCharaData(*this); }

// Texts

Name CharaBase::getCustomImageName() const {
  // The outer loop runs over the pictures, so the row's order decides and not that of the items.
  for (const ItemPicture& picture : customImages_)
    for (const auto& item : items)
      if (item->className == picture.itemClassName) return picture.imageName;
  return {};
}

std::string CharaBase::getImagePath() const {
  if (const Name custom = getCustomImageName(); !custom.empty()) return imagePath + custom;
  // Asked before the first form, whose condition may hold at the same time.
  if (hensin2Cnt >= hensin2CntMax && !hensin2AAName.empty()) return imagePath + hensin2AAName;
  if (hensin1Cnt >= hensin1CntMax && !hensin1AAName.empty()) return imagePath + hensin1AAName;
  return imagePath + (imagePathName.empty() ? name : imagePathName);
}

Name CharaBase::getEleStr() const { return nameOfCode(eleNames, ele); }
Name CharaBase::getAilText() const { return nameOfCode(ailNames, ail); }

std::string CharaBase::getRecordStatusText() const {
  std::string bonus = hosei >= 1 ? " (+" + std::to_string(hosei) + ")" : "";
  if (isDisableHosei) bonus = "<color=grey>" + bonus + "</color>";
  const Name ailment = getAilText();
  return name + " Lv." + std::to_string(lv) + bonus + (ailment.empty() ? "" : " " + ailment) + (riraise ? " Re:" : "");
}
