/*
 * Checks how a player's creatures and items are kept, saved, restored, healed and turned into
 * texts for a battle. The fixture gives each test an empty data folder, collects notices in
 * `messages` and supplies the time from `now`. Both boxes live in CommonStatus; restart() drops
 * them and builds them again from disk, which shows what was really saved. Some tests let the
 * playerId hook throw during a save to stand for a killed process, or fill `restored` before a
 * restart to stand for the server's copy.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include "Unhooked.h"
#include "core/status/Possessions.h"
#include "drive/LoggedErrors.h"
#include "engine/Engine.h"
#include "engine/Picture.h"
#include "engine/device/DataFolder.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "model/ModelHooks.h"
#include "model/Restored.h"
#include "save/SaveHooks.h"
#include "save/SaveManager.h"

namespace {

/// A player with a data folder of his own, on a clock that the tests turn.
class BoxTest : public testing::Test {
protected:
  const Unhooked<ModelHooks> model_{modelHooks};
  const Unhooked<SaveHooks> save_{saveHooks};

  void SetUp() override {
    // The process id keeps test processes that run side by side out of each other's folder.
    // Removing the folder first clears what an aborted run with the same id may have left.
    folder = std::filesystem::temp_directory_path() / ("tavilon-box-" + std::to_string(getpid()));
    std::filesystem::remove_all(folder);
    DataFolder::use(folder);
    modelHooks.now = [this] { return now; };
    modelHooks.message = [this](const std::string& text, const std::string&, auto) { messages.push_back(text); };
    saveHooks.playerId = [] { return std::string("0123456789abcdef"); };
    saveHooks.notice = [this](const std::string& text) { messages.push_back(text); };
    restored = {};
    // Comes last, because building the boxes already uses the folder, the hooks and `restored`.
    restart();
  }
  void TearDown() override {
    CommonStatus::charaBox = nullptr;
    CommonStatus::itemBox = nullptr;
    DataFolder::use({});
    std::filesystem::remove_all(folder);
    restored = {};
  }
  /// The process ends, and another begins with what is on the disk.
  void restart(bool itemsFirst = false) {
    // Both boxes and the cached stores must go, or the new boxes could read memory instead of the
    // disk. References taken from chara() or item() before this call dangle afterwards, so tests
    // fetch them again.
    CommonStatus::charaBox = nullptr;
    CommonStatus::itemBox = nullptr;
    SaveManager::forgetStores();
    const auto charas = [] { CommonStatus::charaBox = std::make_shared<CharaBox>(); };
    // Creatures and items refer to each other, so a test can ask for either loading order. The
    // call on the creatures at the end waits until both boxes exist.
    if (!itemsFirst) charas();
    CommonStatus::itemBox = std::make_shared<ItemBox>();
    if (itemsFirst) charas();
    CommonStatus::charaBox->enhNoHpToCharas();
  }
  CharaBase& chara(size_t index) { return *CommonStatus::charaBox->charas.at(index); }
  ItemBox& items() { return *CommonStatus::itemBox; }
  // Dereferences the result without a check, so use it just for items that the player has; tests
  // for absence call the box's own search.
  ItemBase& item(const char* name) { return *items().fiindItemForClassName(name); }

  std::filesystem::path folder;
  DateTime now{2026, 1, 31, 12};
  std::vector<std::string> messages;
};

TEST_F(BoxTest, ANewPlayerHasThreeCreaturesDrinksAndASword) {
  std::string names;
  for (const auto& one : CommonStatus::charaBox->charas) names += one->className + " ";
  EXPECT_EQ(names, "Chara00001 Chara00002 Chara00007 ");
  EXPECT_EQ(item("Item00050").num, 3);
  EXPECT_EQ(item("Item01008").num, 1);
  // The list is already in the store although no test code has saved anything.
  EXPECT_EQ(SaveManager::secureLoadString("items", SG_ITEM), "Item00050,Item01008");
  EXPECT_TRUE(messages.empty());
}

TEST_F(BoxTest, EverythingIsThereAfterARestart) {
  // Both rounds share one data folder, so the second builds on the first: the sword goes from
  // level 0 to 1 and then to 2, and the creature from level 20 to 21. In the second round the
  // sword is already equipped after loading, which is why equipping is conditional.
  for (const bool itemsFirst : {false, true}) {
    CharaBase& tavi = chara(0);
    items().addItem(*ItemBase::create("Item01008", 1));
    const int64_t level = item("Item01008").hosei;
    EXPECT_EQ(level, itemsFirst ? 2 : 1);
    if (tavi.items.empty()) tavi.soubiItem(nullptr, item("Item01008"));
    tavi.levelTo(20 + itemsFirst);
    tavi.repSkills[2] = SkillBase::create("Skill00480");
    tavi.repSkills[2]->pp = 7;
    tavi.skills[1]->pp = 4;
    tavi.hp = 30;
    tavi.save();
    item("Item01008").addSkill->pp = 5;
    // The PP of an item's move are saved by a call of their own, apart from the creature's record.
    item("Item01008").saveItemSkillPP();
    const int64_t str = tavi.str, maxHp = tavi.maxHp;

    restart(itemsFirst);
    CharaBase& again = chara(0);
    EXPECT_EQ(again.lv, 20 + itemsFirst);
    EXPECT_EQ(again.str, str);
    EXPECT_EQ(again.maxHp, maxHp);
    EXPECT_EQ(again.hp, 30);
    EXPECT_EQ(again.skills[1]->pp, 4);
    ASSERT_TRUE(again.repSkills[2]);
    EXPECT_EQ(again.repSkills[2]->pp, 7);
    EXPECT_TRUE(again.repSkills[2]->isRepSkill);
    ASSERT_EQ(again.items.size(), 1u);
    // Compares addresses: the creature must hold the very object that is in the item box,
    // whichever box was loaded first. With a copy, later changes to one would be missed by the
    // other.
    EXPECT_EQ(again.items[0].get(), &item("Item01008"));
    EXPECT_EQ(item("Item01008").owner.lock().get(), &again);
    EXPECT_EQ(item("Item01008").hosei, level);
    EXPECT_EQ(item("Item01008").addSkill->pp, 5);
  }
}

TEST_F(BoxTest, EquipmentMovesBetweenCreaturesWithinItsLimits) {
  ItemBase& sword = item("Item01008");
  CharaBase &a = chara(0), &b = chara(1);
  const int64_t str = a.str;
  EXPECT_TRUE(a.soubiItem(nullptr, sword));
  EXPECT_GT(a.str, str);
  // Equipping the sword on another creature takes it from the first, whose strength falls back to
  // the value noted before.
  EXPECT_TRUE(b.soubiItem(nullptr, sword));
  EXPECT_EQ(a.str, str);
  EXPECT_EQ(sword.owner.lock().get(), &b);
  b.allSoubiHazusu();
  EXPECT_FALSE(sword.owner.lock());

  items().addItem(*ItemBase::create("Item01220", 1));
  EXPECT_FALSE(a.soubiItem(nullptr, item("Item01220")));
  EXPECT_TRUE(b.soubiItem(nullptr, item("Item01220")));
  EXPECT_EQ(b.getImagePath(), "AA/しぃ_2nd");
  // At cost 31 the sword is refused beside the item already worn, but accepted when that item is
  // passed as the one to replace. The cost that is given up must therefore be deducted before the
  // limit is checked.
  sword.cost = 31;
  EXPECT_FALSE(b.soubiItem(nullptr, sword));
  EXPECT_TRUE(b.soubiItem(&item("Item01220"), sword));
  EXPECT_EQ(messages, (std::vector<std::string>{"このキャラクターは装備できないアイテムです",
                                                "コストオーバーのため、装備できません！"}));
}

TEST_F(BoxTest, MoreOfAKindRefinesOrCounts) {
  items().addItem(*ItemBase::create("Item00050", 5));
  EXPECT_EQ(item("Item00050").num, 8);
  const auto found = ItemBase::create("Item01008", 1);
  items().addItem(*found);
  // addItem also writes the level reached into the object passed in, so the caller can report it.
  EXPECT_EQ(found->hosei, 1);
  EXPECT_EQ(item("Item01008").enhStr, 17);
  // Deleting forgets the refinement: the next sword starts at level 0 again.
  items().deleteItem("Item01008");
  EXPECT_FALSE(items().ExistsItem("Item01008"));
  items().addItem(*ItemBase::create("Item01008", 1));
  EXPECT_EQ(item("Item01008").num, 1);
  EXPECT_EQ(item("Item01008").hosei, 0);

  // A new one keeps the level that it came with.
  const auto ring = ItemBase::create("Item01014", 1);
  ring->hosei = 3;
  items().addItem(*ring);
  EXPECT_EQ(item("Item01014").hosei, 3);
  EXPECT_GT(item("Item01014").enhDef, item("Item01014").incDef);

  // A second creature of a class that the player owns raises the first one's bonus and adds no
  // entry.
  CommonStatus::charaBox->addCharaData(CharaBase::create("Chara00001"));
  EXPECT_EQ(chara(0).hosei, 1);
  EXPECT_EQ(CommonStatus::charaBox->charas.size(), 3u);
}

TEST_F(BoxTest, ADrinkHealsAndSaysSo) {
  const auto drink = item("Item00050").shared_from_this();
  CharaBase& tavi = chara(0);
  // A refused use costs nothing. Of the three drinks, one is spent by the single successful use,
  // and two remain after all three attempts.
  EXPECT_FALSE(drink->useExec(&tavi, {}));
  tavi.hp = 1;
  EXPECT_TRUE(drink->useExec(&tavi, {}));
  EXPECT_EQ(tavi.hp, tavi.maxHp);
  EXPECT_EQ(drink->num, 2);
  EXPECT_FALSE(drink->useExec(nullptr, {}));
  EXPECT_EQ(messages, (std::vector<std::string>{"タビーはHPが満タンです", "タビーは回復した！",
                                                "ようす画面かバトル中に使用できます"}));
}

TEST_F(BoxTest, TimeHealsInWholeSteps) {
  auto& box = *CommonStatus::charaBox;
  CharaBase& tavi = chara(0);
  tavi.levelTo(100);
  // These first calls set the starting time from which the steps below are counted.
  box.updateHpData();
  box.updatePPData();
  items().updatePPData();
  // Turns the clock, resets the values to 1 and then updates, so each result is 1 plus what was
  // healed in that call.
  const auto pass = [&](int seconds) {
    now = now.plusSeconds(seconds);
    tavi.hp = 1;
    tavi.skills[0]->pp = 1;
    item("Item01008").addSkill->pp = 1;
    box.updateHpData();
    box.updatePPData();
    items().updatePPData();
    return std::tuple(tavi.hp, tavi.skills[0]->pp, item("Item01008").addSkill->pp);
  };
  EXPECT_EQ(pass(59), std::tuple(1, 1, 1));
  // The 59 seconds before were not lost: one more completes a minute, which gives this creature 3
  // HP.
  EXPECT_EQ(pass(1), std::tuple(4, 1, 1));
  // 125 minutes give 125 * 3 = 375 HP, and twelve whole steps of ten minutes give 12 PP.
  EXPECT_EQ(pass(125 * 60), std::tuple(376, 13, 13));
  CommonStatus::charaUpdateLockFlg = true;
  // The lock holds back the creatures but not the items, so just the item's move gains a point.
  EXPECT_EQ(pass(600), std::tuple(1, 1, 2));
  CommonStatus::charaUpdateLockFlg = false;
  // The locked time is paid once the lock is lifted: ten minutes give 30 HP and 1 PP without the
  // clock moving. The item had its share already.
  EXPECT_EQ(pass(0), std::tuple(31, 2, 1));

  // The clock was ahead until now.
  EXPECT_EQ(pass(-180 * 86400), std::tuple(1, 1, 1));
  // Turning the clock back healed nothing but moved the starting times back too. Otherwise healing
  // would stand still until the old time was reached again.
  EXPECT_EQ(pass(600), std::tuple(31, 2, 2));
}

TEST_F(BoxTest, AnInterruptedExchangeIsMadeOnceAndWhole) {
  const auto load = [] { return SaveManager::secureLoadString("owed", SG_ITEM); };
  const auto counts = [&] {
    return std::tuple(item("Item10001").num, item("Item00050").num, item("Item01008").hosei, load());
  };
  items().addItem(*ItemBase::create("Item10001", 5));
  // Rounds 1 to 3 break off at that call of the playerId hook, and round 4 runs through, so an
  // exchange makes exactly three such calls. The rounds build on each other: the material falls
  // from 5 to 1 and the drinks rise from 3 to 43.
  for (int interruptedAt = 1; interruptedAt <= 4; interruptedAt++) {
    const auto [material, drinks, level, note] = counts();
    const std::string next = std::to_string(interruptedAt);
    // The lambda keeps its own countdown. For 2, the first call leaves 1 and returns, and the
    // second reaches 0 and throws. Further calls throw as well, as a dead process saves nothing
    // more.
    saveHooks.playerId = [count = interruptedAt]() mutable {
      if (--count <= 0) throw std::runtime_error("killed");
      return std::string("0123456789abcdef");
    };
    const auto exchange = [&] {
      items().exchange({{"Item10001", -1}, {"Item00050", 10}, {"Item01008", 1}}, {"owed", next});
    };
    if (interruptedAt <= 3)
      EXPECT_THROW(exchange(), std::runtime_error);
    else
      exchange();
    saveHooks.playerId = [] { return std::string("0123456789abcdef"); };
    // The first start must complete what was broken off, even at the first call. The second must
    // not carry it out again.
    for (int starts = 0; starts < 2; starts++) {
      restart();
      EXPECT_EQ(counts(), std::tuple(material - 1, drinks + 10, level + 1, next)) << interruptedAt;
    }
  }
}

TEST_F(BoxTest, ACreatureIsListedOnlyOnceItsRecordExists) {
  // With every save failing, neither name may reach the lists on disk. A listed name without a
  // record would bring a creature or item into the next start that was never stored.
  saveHooks.playerId = []() -> std::string { throw std::runtime_error("killed"); };
  EXPECT_THROW(CommonStatus::charaBox->addCharaData(CharaBase::create("Chara00031", 60)), std::runtime_error);
  EXPECT_THROW(items().addItem(*ItemBase::create("Item10001", 5)), std::runtime_error);
  saveHooks.playerId = [] { return std::string("0123456789abcdef"); };
  restart();
  EXPECT_EQ(CommonStatus::charaBox->charas.size(), 3u);
  EXPECT_FALSE(items().fiindItemForClassName("Item10001"));
}

TEST_F(BoxTest, UnknownClassesAreSkippedAndKept) {
  // Both unknown names contain this text, so one expectation covers the creature and the item.
  const ExpectedError expected("99999");
  SaveManager::secureSave("charaClassNames", "Chara00002,Chara99999", SG_CHARABOX);
  SaveManager::saveExec(SG_CHARABOX);
  SaveManager::secureSave("items", "Item99999,Item00050", SG_ITEM);
  SaveManager::saveExec(SG_ITEM);
  restart();
  EXPECT_EQ(CommonStatus::charaBox->charas.size(), 1u);
  EXPECT_EQ(items().items.size(), 1u);
  CommonStatus::charaBox->addCharaData(CharaBase::create("Chara00001"));
  // The unknown name is still in its place after the list has been written again. Writing just the
  // loaded creatures would drop it for good.
  EXPECT_EQ(SaveManager::secureLoadString("charaClassNames", SG_CHARABOX), "Chara00002,Chara99999,Chara00001");
}

TEST_F(BoxTest, TheServersCopyRaisesWhatIsLower) {
  const ExpectedError expected[] = {ExpectedError("Chara00001x"), ExpectedError("Skill99999")};
  items().addItem(*ItemBase::create("Item10001", 9));
  // The copy is higher for both items, yet the drinks stay at 3 while the other item rises from 9
  // to 20.
  restored.dbItemNumDic = {{"Item00050", 99}, {"Item10001", 20}};
  restored.dbItemHoseiDic = {{"Item01008", 4}};
  restored.dbCharaClassNames = "Chara00001,Chara00002,Chara00007,Chara00001x";
  // Level 12 beats the stored 1 and is taken; level 0 is lower and ignored.
  restored.dbCharaLvDic = {{"Chara00001", 12}, {"Chara00002", 0}};
  // The key is the class name and the index of the slot. The skill that doesn't exist leaves slot
  // 2 empty.
  restored.dbCharaRepSkillDic = {{"Chara00007_1", "Skill00480"}, {"Chara00007_2", "Skill99999"}};
  restart();
  EXPECT_EQ(item("Item00050").num, 3);
  EXPECT_EQ(item("Item10001").num, 20);
  EXPECT_EQ(item("Item01008").hosei, 4);
  EXPECT_EQ(chara(0).lv, 12);
  EXPECT_EQ(chara(1).lv, 1);
  ASSERT_TRUE(chara(2).repSkills[1]);
  EXPECT_FALSE(chara(2).repSkills[2]);
  // With this flag the copy wins even where it is lower, so the drinks fall from 3 to 1.
  restored.forceRestore = true;
  restored.dbItemNumDic = {{"Item00050", 1}};
  restart();
  EXPECT_EQ(item("Item00050").num, 1);
}

TEST_F(BoxTest, DamagedRecordsKeepWhatCameBefore) {
  const ExpectedError expected[] = {ExpectedError("has no value: hosei"), ExpectedError("ロードに失敗しました")};
  // Writes the text as the raw record and loads it into a fresh creature, which must be marked as
  // the player's own first.
  const auto load = [&](const std::string& record) {
    SaveManager::setRecord("Chara00001", record, 10000);
    const auto tavi = CharaBase::create("Chara00001");
    tavi->isMine = true;
    SaveManager::secureLoadForCharaData(*tavi);
    return tavi;
  };
  // Values outside their range are limited and not rejected: level 250 becomes 100 and exp -5
  // becomes 0, without a notice to the player.
  EXPECT_EQ(load("playerId:,lv:250,exp:-5,hp:7")->lv, 100);
  EXPECT_EQ(load("playerId:,lv:250,exp:-5,hp:7")->exp, 0);
  EXPECT_TRUE(messages.empty());
  // Reading stops at the field without a value. The level before it is kept, while hp:7 after it
  // is not read, so hp stays at 21.
  const auto broken = load("playerId:x,lv:9,hosei,hp:7");
  EXPECT_EQ(broken->lv, 9);
  EXPECT_EQ(broken->hp, 21);
  EXPECT_EQ(messages.size(), 1u);
}

TEST_F(BoxTest, NothingIsSavedInAVersusBattleOrForUnownedCreatures) {
  saveHooks.isOnlineBattle = [] { return true; };
  chara(0).levelTo(9);
  chara(0).save();
  saveHooks.isOnlineBattle = [] { return false; };
  // This creature shares its class with the player's second one, so saving it would overwrite that
  // record with level 50.
  CharaBase::create("Chara00002", 50)->save();
  restart();
  EXPECT_EQ(chara(0).lv, 1);
  EXPECT_EQ(chara(1).lv, 1);
}

TEST_F(BoxTest, ADropThatCannotBeSavedIsNoDrop) {
  const ExpectedError expected("SDCard");
  const auto foe = CharaBase::create("Chara00031");
  // Makes the drop certain, so the second check can fail just because of the folder.
  foe->dropItemPar = 100;
  ASSERT_TRUE(foe->dropItemCheck());
  DataFolder::use(folder / "moved");
  EXPECT_FALSE(foe->dropItemCheck());
}

// The restored values must reach the objects in memory even though writing them fails. The boxes
// are loaded again directly, without a restart.
TEST_F(BoxTest, ARestoreThatCannotBeSavedStillLoadsEverything) {
  const ExpectedError expected("SDCard");
  restored.dbCharaLvDic["Chara00001"] = 30;
  restored.dbItemHoseiDic["Item01008"] = 3;
  DataFolder::use(folder / "moved");
  CommonStatus::charaBox->loadCharaData();
  items().loadItems();
  EXPECT_EQ(CommonStatus::charaBox->charas.size(), 3u);
  EXPECT_EQ(chara(0).lv, 30);
  EXPECT_EQ(item("Item01008").hosei, 3);
}

TEST_F(BoxTest, WhatABattleDidToStatsAndItemsEndsWithIt) {
  CharaBox& box = *CommonStatus::charaBox;
  box.boukenMember->push_back(box.charas.at(0));
  ASSERT_TRUE(chara(0).soubiItem(nullptr, item("Item01008")));
  const int64_t strength = chara(0).str;
  chara(0).str -= 3;
  chara(0).hp = 2;
  // Leaves the creature without active items, as a battle can. The reset must return them and the
  // lost strength, but keep the HP at 2, since damage outlasts a battle.
  std::swap(chara(0).items, chara(0).disabledItems);
  box.initStatusBoukenMember();
  EXPECT_EQ(chara(0).str, strength);
  EXPECT_EQ(chara(0).hp, 2);
  EXPECT_EQ(chara(0).items.size(), 1u);
}

TEST_F(BoxTest, ACreatureWithoutASecondPictureKeepsItsOwn) {
  const std::string own = chara(0).getImagePath();
  chara(0).hensin1Cnt = chara(0).hensin1CntMax;
  chara(0).hensin2Cnt = chara(0).hensin2CntMax;
  EXPECT_EQ(chara(0).getImagePath(), own);
  EXPECT_TRUE(pictures::load("AA/"));
}

TEST_F(BoxTest, ThePpOfAnItemsMoveAreSavedAfterABattleAndARecovery) {
  items().addItem(*ItemBase::create("Item01001", 1));
  items().addItem(*ItemBase::create("Item00062", 1));
  item("Item01001").saveOwner(chara(0));
  item("Item01001").addSkill->pp = 0;
  // The item is among the disabled ones when the battle is saved, and its used PP must be stored
  // all the same.
  chara(0).disabledItems = std::exchange(chara(0).items, {});
  *CommonStatus::charaBox->battleMember = CommonStatus::charaBox->charas;
  CommonStatus::charaBox->saveBattleMemberAndMochimono();
  restart();
  EXPECT_EQ(item("Item01001").addSkill->pp, 0);

  // No save follows the use, so the item itself must store the recovered PP.
  ASSERT_TRUE(item("Item00062").useExec(&chara(0), {}));
  restart();
  EXPECT_EQ(item("Item01001").addSkill->pp, 10);
}

// Commas separate creatures and slashes separate slots. The first creature has a skill in slot 1
// of four, giving "/Skill00480//"; the second has none, giving "///". An empty part still holds
// its place, as in "Item01008,".
TEST_F(BoxTest, APartyTravelsAsTexts) {
  const ExpectedError expected("not a number: x");
  const auto a = CharaBase::create("Chara00001", 35, 2), b = CharaBase::create("Chara00007", 20);
  a->items.push_back(ItemBase::create("Item01008", 1));
  a->items[0]->hosei = 1;
  a->repSkills[1] = SkillBase::create("Skill00480");
  a->hp = 12;
  a->skills[0]->pp = 3;
  b->skills[0]->pp = 4;
  const PartyString party = CharaBox::partyString({a, b});
  EXPECT_EQ(party.chara_class_names, "Chara00001,Chara00007");
  EXPECT_EQ(party.chara_rep_skills, "/Skill00480//,///");
  EXPECT_EQ(party.chara_mochimonos, "Item01008,");
  EXPECT_EQ(party.item_hoseis, "1");
  EXPECT_EQ(party.chara_pps, "3/16/30/30,4/15/20");

  // The second HP is not a number. It is logged, and that creature keeps its full HP while the
  // first gets its 12.
  const CharaBox::CreateMemberParam values{.chara_hps = "12,x", .chara_pps = party.chara_pps};
  const auto rebuilt = CharaBox::createUnmineMember(party, &values);
  ASSERT_EQ(rebuilt.size(), 2u);
  EXPECT_EQ(rebuilt[0]->lv, 35);
  EXPECT_EQ(rebuilt[0]->hp, 12);
  EXPECT_EQ(rebuilt[0]->skills[0]->pp, 3);
  EXPECT_EQ(rebuilt[0]->items[0]->hosei, 1);
  EXPECT_FALSE(rebuilt[0]->isMine);
  EXPECT_EQ(rebuilt[1]->hp, rebuilt[1]->maxHp);
  EXPECT_EQ(rebuilt[1]->skills[0]->pp, 4);
  const CharaBox::CreateMemberParam level{.overide_level = 50, .chara_hps = "", .chara_pps = ""};
  EXPECT_EQ(CharaBox::createUnmineMember(party, &level)[1]->lv, 50);
}

TEST_F(BoxTest, WhatCantBeRebuiltBecomesTheFirstCreature) {
  const ExpectedError expected[] = {ExpectedError("a creature of a party"), ExpectedError("there is no ")};
  const PartyString good{.chara_class_names = "Chara00007",
                         .chara_lvs = "5",
                         .chara_hoseis = "0",
                         .chara_rep_skills = "///",
                         .chara_mochimonos = "",
                         .item_class_names = "",
                         .item_hoseis = "",
                         .chara_hps = "",
                         .chara_pps = ""};
  // Each case spoils one field of an otherwise valid party. "Skill00480" without slashes names a
  // real skill but has the wrong number of slots.
  const std::pair<std::string PartyString::*, const char*> cases[] = {
      {&PartyString::chara_class_names, "Chara99999"},
      {&PartyString::chara_class_names, ""},
      {&PartyString::chara_lvs, "x"},
      {&PartyString::chara_rep_skills, "Skill00480"},
      {&PartyString::chara_rep_skills, "Skill99999///"}};
  for (const auto& [field, text] : cases) {
    PartyString party = good;
    party.*field = text;
    const auto rebuilt = CharaBox::createUnmineMember(party);
    ASSERT_EQ(rebuilt.size(), 1u);
    EXPECT_EQ(rebuilt[0]->className, "Chara00001") << text;
  }
  std::string player;
  const auto enemys = CharaBox::createEnemysForDBData(
      R"([{"player_name": "だれか", "chara_class_names": "Chara00007", "chara_lvs": 5, "chara_hoseis": "0",
           "chara_rep_skills": "///", "chara_mochimonos": "", "item_class_names": "", "item_hoseis": ""}])",
      player);
  EXPECT_EQ(player, "だれか");
  EXPECT_EQ(enemys.at(0)->lv, 5);
  // An empty answer has no creature to replace, so it throws instead.
  EXPECT_THROW(CharaBox::createEnemysForDBData("[]", player), std::runtime_error);
}

TEST_F(BoxTest, AnOpponentIsNoStrongerThanHisOwnerSays) {
  // `bonus` is used for the creature and for its sword alike. `stated` is the strength that the
  // owner claims.
  const auto opponent = [](int64_t stated, const char* level, const char* bonus) {
    std::string player;
    return CharaBox::createEnemysForDBData(
               fmt::format(
                   R"([{{"chara_class_names": "Chara00007", "chara_lvs": "{}", "chara_hoseis": "{}", "strength": {},
           "chara_rep_skills": "///", "chara_mochimonos": "Item01008", "item_class_names": "Item01008",
           "item_hoseis": "{}"}}])",
                   level, bonus, stated, bonus),
               player)
        .at(0);
  };
  // A claim this large sets no real limit, so this is the full strength at level 100. Claiming
  // exactly that must not weaken the creature.
  const int64_t honest = opponent(INT32_MAX, "100", "3")->getStrength();
  EXPECT_EQ(opponent(honest, "100", "3")->lv, 100);
  EXPECT_EQ(opponent(INT32_MAX, "1000000", "0")->lv, 100);
  // The larger bonus is close to the limit of a 64-bit integer, so adding to it or multiplying it
  // carelessly would overflow. Against a claim of 200, the result may exceed it by 50 at most.
  for (const char* bonus : {"0", "9000000000000000000"}) {
    const auto beginner = opponent(200, "100", bonus);
    EXPECT_LE(beginner->getStrength(), 250);
    EXPECT_EQ(beginner->hp, beginner->maxHp);
  }
}

TEST_F(BoxTest, BattlesUseThePartyItselfNotACopy) {
  auto& box = *CommonStatus::charaBox;
  *box.boukenMember = {nullptr, box.charas[1], nullptr, box.charas[0]};
  box.applyBattleDataForBouken();
  // The empty places are removed and the order is kept, so the creature from the last place gets
  // index 1.
  ASSERT_EQ(box.boukenMember->size(), 2u);
  EXPECT_EQ(box.charas[0]->memberIndex, 1);
  box.charas[1]->hp = 0;
  EXPECT_EQ(box.getSeizonBattleMember(), 1);
  box.zenmetsuByBattle();
  // The calls work on the party while the checks read the box, so they agree just if both hold the
  // same objects.
  EXPECT_EQ(box.charas[0]->hp, 1);
  CharaBox::zenkaihukuAndSave(*box.boukenMember);
  EXPECT_EQ(box.charas[0]->hp, box.charas[0]->maxHp);
  EXPECT_EQ(box.getTogijoLoseScore(), -(box.getBoukenMemberStrength() + 2 * 999));
}

}  // namespace
