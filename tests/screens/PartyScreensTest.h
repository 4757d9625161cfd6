#pragma once

#include "catalogue/Catalogue.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "save/SaveManager.h"
#include "screens/MenuTest.h"
#include "screens/creatures/BoukenSelectCharaListScript.h"
#include "screens/creatures/TemochiCharaListScript.h"
#include "screens/party/PartySlots.h"
#include "screens/status/YousuCharaImageScript.h"

/// A player past the tutorial. He owns タビー (1), しぃ (2) and ギコ (7), three ciders and an iron sword.
class PartyScreensTest : public MenuTest {
protected:
  explicit PartyScreensTest(const GameDriver::Options& options = {}) : MenuTest(options) {
    SaveManager::secureSave("tutorial_bouken1", true, SG_SUB_DATA);
  }
  ~PartyScreensTest() override {
    CommonStatus::battleFlg = false;
    CommonStatus::_CristalStatus.Floor = 0;
    CommonStatus::IsZenkuri.reset();
    TemochiCharaListScript::sortType = BoukenSelectCharaListScript::sortType = CharaListBase::SORT_TYPE_LV;
    TemochiCharaListScript::pages = BoukenSelectCharaListScript::pages = {};
  }

  /// The owned creature of that number; it joins the box when it is not there.
  static std::shared_ptr<CharaBase> chara(int number) {
    const std::string className = fmt::format("Chara{:05}", number);
    if (!PartySlots::findOwned(className)) CommonStatus::charaBox->addCharaData(CharaBase::create(className));
    return PartySlots::findOwned(className);
  }
  /// Fills the slots of the current group; 0 is an empty one.
  static void setSlots(const std::vector<int>& numbers) {
    for (size_t slot = 0; slot < PartySlots::count; slot++)
      PartySlots::adventure().save(int(slot), slot < numbers.size() && numbers[slot] ? chara(numbers[slot]) : nullptr);
  }
  static std::vector<int> numbers(const CharaList& charas) {
    std::vector<int> all;
    for (const auto& one : charas) all.push_back(one ? one->zukanNo : 0);
    return all;
  }
  /// As the next start of the game would read them.
  static std::vector<int> savedSlots() {
    SaveManager::forgetStores();
    CharaList slots;
    for (int slot = 0; slot < PartySlots::count; slot++) slots.push_back(PartySlots::adventure().load(slot));
    return numbers(slots);
  }
  static std::shared_ptr<CharaBase> saved(const CharaBase& chara) {
    const auto copy = CharaBase::create(chara.className);
    copy->isMine = true;
    SaveManager::secureLoadForCharaData(*copy);
    return copy;
  }
  /// What the first object of that name shows, without its tags.
  static std::string plain(const std::string& name) { return World::find(name)->getBelow<Text>()->layout().plain(); }

  Ref<YousuCharaImageScript> openStatus(const std::shared_ptr<CharaBase>& shown, const CharaList& list = {}) {
    open("Temochi");
    const auto screen = YousuCharaImageScript::open(shown, list);
    driver.frames(2);
    return screen;
  }
};
