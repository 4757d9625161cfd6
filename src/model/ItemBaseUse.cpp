/*
 * Carries out what happens to an item outside a move: using it up, putting it on, taking it off
 * and describing it. use chooses by itemType and syouhi by syouhiType, and useExec then checks,
 * heals, saves and counts down. Equipping changes two sides, the item's owner and the creature's
 * item list, and each side is saved after its own change.
 */
#include "core/ServerCopyOutdated.h"
#include "model/CharaBase.h"
#include "model/ModelHooks.h"
#include "save/SaveManager.h"

// Using, consuming and equipping items.

bool ItemBase::use(CharaBase* chara, const std::function<void()>& endAct) {
  switch (itemType) {
    case ITEM_TYPE_NONE:
      screen::message(popupSetsumei);
      return false;
    case ITEM_TYPE_SYOUHI:
      syouhi(chara, endAct);
      return true;
    case ITEM_TYPE_ROM:
      screen::message(getRomSetsumeiText());
      return false;
    default:
      return false;
  }
}

void ItemBase::syouhi(CharaBase* chara, const std::function<void()>& endAct) {
  switch (syouhiType) {
    case SYOUHI_TYPE_KAIHUKU:
      // use answers true for a consumable whatever useExec returns, so only endAct tells the
      // caller that the healing took place.
      useExec(chara, endAct);
      break;
    case SYOUHI_TYPE_DAMAGE:
      screen::message(popupSetsumei);
      break;
    case SYOUHI_TYPE_EX:
    case SYOUHI_TYPE_CHARA_USE:
      if (chara)
        exUse(*chara, endAct);
      else
        exUse(endAct);
      break;
  }
}

// endAct goes along with the final message only, so it runs on success alone. Most refusals show
// their reason without it, while an empty stock or another item type ends silently.
bool ItemBase::useExec(CharaBase* target, const std::function<void()>& endAct) {
  if (!target) {
    noUseMessage();
    return false;
  }
  if (num <= 0 || itemType != ITEM_TYPE_SYOUHI) return false;
  if (hpMaxUseCheck && target->hp >= target->maxHp) {
    screen::message(target->name + "はHPが満タンです");
    return false;
  }
  if (ailNoneUseCheck && target->ail == AIL_NONE) {
    screen::message(target->name + "は健康です");
    return false;
  }
  if (skill) skill->ailRecover(*target);
  // Healing stops at the maximum: 80 + 50 with a maxHp of 100 gives 100.
  target->hp = std::min(target->hp + power, target->maxHp);
  if (ppKaihukuValue > 0) {
    for (const auto& move : target->getAllSkills()) move->addPp(ppKaihukuValue);
    // The PP of a move that an item adds are in that item's record.
    for (const auto& held : target->items) held->saveItemSkillPP();
  }
  target->saveHp();
  // The check of num above guarantees at least one item here, so the count can't fall below 0.
  syouhiDec(1);
  battle::sound("Zenkaihuku");
  screen::message(target->name + "は回復した！", endAct);
  return true;
}

void ItemBase::noUseMessage() {
  // The first match wins, so an item that removes moves gets its own hint even if it can also be
  // used in battle.
  screen::message(wazaBreakOK ? "ようす画面の技一覧で使用できます\n<color=yellow>ROM FULL</color>を押すと\n"
                                "技を剥がす選択肢が出るよ（ ・∀・）"
                  : yousuUseOK && battleUseOK ? "ようす画面かバトル中に使用できます"
                  : yousuUseOK                ? "ようす画面で使用できます"
                  : battleUseOK               ? "バトル中に使用できます"
                                              : "ここでは使えないようだ…");
}

void ItemBase::syouhiDec(int64_t decNum) {
  // The merge at the next start raises these to the server's count.
  if (itemType == ITEM_TYPE_ROM || itemType == ITEM_TYPE_MATERIAL) serverCopyOutdated.save(true);
  // Nothing stops the count at 0, so callers must keep decNum within num. saveNum has to follow
  // the change, since it saves the item as it stands.
  num -= decNum;
  saveNum();
}

void ItemBase::saveNum() { SaveManager::secureSaveForItemData(*this); }

void ItemBase::saveItemSkillPP() {
  if (addSkill) saveNum();
}

void ItemBase::useInBattleOption(CharaBase& chara) { chara.passiveSkill->itemUseCustom(chara, *this); }

void ItemBase::updateItemList() {
  if (modelHooks.refreshItemList) modelHooks.refreshItemList();
}

void ItemBase::saveOwner(CharaBase& chara) {
  // The owner is set before the item is saved, and the list grows before the creature is updated
  // and saved. An earlier holder isn't looked for, so the item must be taken off there first.
  owner = chara.weak_from_this();
  saveNum();
  chara.items.push_back(shared_from_this());
  chara.enhNoHp();
  chara.save();
}

void ItemBase::deleteOwnerAndSave(CharaBase& chara) {
  // This pointer keeps the item alive while it leaves the list, and it's the value that erase
  // looks for.
  const auto self = shared_from_this();
  owner.reset();
  saveNum();
  std::erase(chara.items, self);
  chara.enhNoHp();
  chara.save();
}

void ItemBase::replaceOwnerAndSave(CharaBase& chara, ItemBase& beforeItem) {
  // The old item goes first, so the creature's list doesn't hold both at once.
  beforeItem.deleteOwnerAndSave(chara);
  saveOwner(chara);
}

void ItemBase::loadOwner() { SaveManager::secureLoadForItemData(*this); }

std::string ItemBase::getHoseiText() const {
  const std::string text = " (+" + std::to_string(hosei) + ") ";
  // Grey marks the items whose level getHoseiStatus ignores.
  return isEventItem || isDisableHosei ? "<color=grey>" + text + "</color>" : text;
}

std::string ItemBase::getListSetsumei() const {
  std::string result;
  const auto add = [&](int64_t given, const char* label, int64_t shown, const char* end) {
    // The plain value decides whether a stat is listed, but the refined one is printed: incStr 10
    // refined by 20 shows 30, and incStr 0 shows nothing.
    if (given != 0) result += label + std::to_string(shown) + end;
  };
  if (itemType == ITEM_TYPE_MOCHIMONO) result = "コスト" + std::to_string(cost) + " ";
  add(incHp, "HP", enhHp, " ");
  add(incStr, "力", enhStr, " ");
  add(incDef, "防御", enhDef, " ");
  add(incSpd, "速さ", enhSpd, " ");
  add(incMgc, "魔力", enhMgc, " ");
  add(incMdf, "魔防", enhMdf, " ");
  add(incSkillPar, "命中", incSkillPar, " ");
  add(charaCost, "キャラコスト", charaCost, " ");
  add(parHp, "HP", parHp, "% ");
  add(parStr, "力", parStr, "% ");
  add(parDef, "防御", parDef, "% ");
  add(parSpd, "速さ", parSpd, "% ");
  add(parMgc, "魔力", parMgc, "% ");
  add(parMdf, "魔防", parMdf, "% ");
  add(parSkillPar, "命中", parSkillPar, "% ");
  add(kyusyoPar, "クリティカル", kyusyoPar, "% ");
  return result;
}

std::string ItemBase::getRomSetsumeiText() const { return repSkill ? repSkill->getWazaRecordSetsumeiStr() : ""; }

std::string ItemBase::getRomGaiyouText() const {
  if (!repSkill) return "";
  return repSkill->name + "　コスト" + std::to_string(repSkill->repSkillCost) + "　x" + std::to_string(num);
}
