#include "screens/party/PartySlots.h"

#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "engine/Engine.h"
#include "model/CharaBox.h"
#include "save/SaveManager.h"

PartySlots PartySlots::adventure() { return PartySlots(CommonStatus::getMemberSaveKeyPrefix()); }

std::shared_ptr<CharaBase> PartySlots::findOwned(std::string_view className) {
  for (const auto& chara : CommonStatus::charaBox->charas)
    if (chara->className == className) return chara;
  return nullptr;
}

std::string PartySlots::describe(const CharaBase& chara) {
  return fmt::format("<color=yellow>{}</color>\nLv.{}\nHP {} / {}\nコスト {}", std::string_view(chara.name), chara.lv,
                     chara.hp, chara.maxHp, chara.getCost());
}

std::shared_ptr<CharaBase> PartySlots::load(int slot) const {
  return findOwned(SaveManager::secureLoadString(keyPrefix_ + std::to_string(slot), SG_MEMBER));
}

std::shared_ptr<CharaBase> PartySlots::loadRevived(int slot) const {
  const auto chara = load(slot);
  if (chara && chara->hp < 1) {
    chara->hp = 1;
    chara->saveHp();
  }
  return chara;
}

void PartySlots::store(int slot, const std::shared_ptr<CharaBase>& chara) const {
  SaveManager::secureSave(keyPrefix_ + std::to_string(slot), chara ? std::string(chara->className) : "", SG_MEMBER);
}

void PartySlots::save(int slot, const std::shared_ptr<CharaBase>& chara) const {
  store(slot, chara);
  SaveManager::saveExec(SG_MEMBER);
}

void PartySlots::swap(int first, int second) const {
  const auto moved = load(first);
  store(first, load(second));
  save(second, moved);
}
