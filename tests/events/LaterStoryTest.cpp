/*
 * Plays events of the later story, where prizes, doors and scene changes depend on flags and on
 * what the player still owns. Most tests talk, win with decideBattle(), then delete an item or
 * reload and talk again to see whether the event gives, repeats or refuses. Scenes that events
 * lead to are replaced by stubs, except for the last test, which loads an ending scene itself.
 * Objects an event looks up by name are made along with the room.
 */
#include "core/SceneChanger.h"
#include "core/status/Position.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/Numbers.h"
#include "events/EventTest.h"
#include "model/CharaBase.h"

namespace {

class LaterStory : public EventTest {
protected:
  /// A bare scene for an event to lead to.
  static void stub(const std::string& scene) {
    replaceScene(scene, [] { GameObject::make("Canvas"); });
  }
  void enterWithObjects(const std::string& className, const Texts& names) {
    enter(room, [=, this] {
      npc = place("Field/Npc", 'a', "NPCBox")->get<FieldNpcScript>();
      npc->eventClassName = className;
      // Each name becomes an object under OBJBox with a child "Part". The child can be switched
      // off while its parent can still be found by name.
      for (const auto& name : names) GameObject::make("Part", GameObject::make(name, World::find("OBJBox")));
    });
  }
};

TEST_F(LaterStory, ARulersPrizeComesWithHisFlagOrWhereItWasLostWithTheNextTalk) {
  enterWith("FieldEvent00157");
  talk();
  decideBattle(true);
  // Flags are saved in groups of a hundred events: 600001 + (157 - 1) / 100 gives 600002. The flag
  // and the prize are both there before the lines about them are read.
  EXPECT_TRUE(isOn("FieldEvent00157", 600002));
  EXPECT_EQ(count("Item00008"), 1);
  EXPECT_EQ(read().at(1), "「掘削機」を手に入れた！！");

  CommonStatus::itemBox->deleteItem("Item00008");
  reload();
  // The first talk gives the lost item back, and the second must not add another, so the count
  // stays 1.
  for (int i = 0; i < 2; i++) talk();
  EXPECT_EQ(count("Item00008"), 1);
}

TEST_F(LaterStory, FoeLevelsFollowThePartyAndTheResetsAsEachEventSays) {
  const std::pair<const char*, Texts> cases[] = {
      {"FieldEvent00117", {"Chara00129 20", "Chara00129 20", "Chara00130 21"}},
      {"FieldEvent00268",
       {"Chara00144 50", "Chara00341 51", "Chara00254 55", "Chara00079 1", "Chara00008 56", "Chara00001 60"}},
      {"FieldEvent01003", {"Chara00375 52", "Chara00093 55"}},
  };
  enterWith("FieldEventDummy");
  CommonStatus::addEventResetCnt();
  for (const auto& [className, foes] : cases) {
    enterWith(className);
    // Set after entering and before the talk that leads to the battle, so the foes are made with a
    // first member at level 40.
    CommonStatus::charaBox->boukenMember->at(0)->lv = 40;
    talk();
    EXPECT_EQ(decideBattle(true), foes) << className;
    read();
  }
}

TEST_F(LaterStory, TheAncestorReplacesALostCannon) {
  enterWith("FieldEvent00268");
  talk();
  decideBattle(true);
  EXPECT_EQ(read().size(), 3u);
  EXPECT_EQ(talk(), Texts{"ここはワシの墓なんじゃよ"});
  // Having lost the item changes the very next talk, without a reload: two lines in place of one,
  // and the item is back.
  CommonStatus::itemBox->deleteItem("Item01124");
  EXPECT_EQ(talk().size(), 2u);
  EXPECT_EQ(count("Item01124"), 1);
}

TEST_F(LaterStory, AKingCountsAsBeatenOnlyWhenHisDoorOpens) {
  // The case without a door has to come first. It must leave the flag off, or the second round
  // would meet a king who is already beaten.
  for (const bool hasDoor : {false, true}) {
    enterWithObjects("FieldEvent00289", hasDoor ? Texts{"鉄扉2"} : Texts{});
    talk();
    decideBattle(true);
    EXPECT_EQ(read().back(), "奥の扉が開いた");
    EXPECT_EQ(isOn("FieldEvent00289", 600003), hasDoor);
    EXPECT_FALSE(World::find("鉄扉2"));
  }
}

TEST_F(LaterStory, TheBookshelvesOpenTheDoorAfterThreeHitsInARow) {
  std::vector<Ref<FieldNpcScript>> shelves;
  enter(room, [&] {
    GameObject::make("鉄扉1");
    for (int i = 0; i < 30; i++) {
      // The shelves stand far outside the room, two apart, so the player can't bump into them.
      // meet() is called directly instead.
      shelves.push_back(place("Field/Thing", Vec2{100, float(2 * i)})->get<FieldNpcScript>());
      shelves.back()->eventClassName = "FieldEvent00271";
    }
  });
  // A fixed seed makes the draws repeatable, so the run is known to include at least one reset
  // before the door opens.
  random::seed(3);
  int resets = 0;
  Texts lines;
  // Goes round the 30 shelves until the door is gone, with 2000 touches as the limit. lines is
  // declared outside so that it still holds the last touch's text afterwards.
  for (size_t touch = 0; touch < 2000 && World::find("鉄扉1"); touch++) {
    shelves[touch % shelves.size()]->meet(player());
    lines = read();
    resets += lines.back() == "しまった！スイッチが全て戻ってしまった！";
  }
  EXPECT_GT(resets, 0);
  EXPECT_EQ(lines.back(), "ドアの開く音がした！");
  EXPECT_TRUE(isOn("FieldEvent00274", 600003));
  // More shelves than the draw has numbers.
  for (const auto& shelf : shelves) {
    shelf->meet(player());
    EXPECT_NE(read().back(), "しかしなにもなかった！");
  }
}

TEST_F(LaterStory, TheSealedDoorLeadsToTheEndingOnlyAfterThePromise) {
  stub("Ending01");
  enterWith("FieldEvent00299");
  EXPECT_EQ(talk(), Texts{"禍々しい扉だ"});
  setFlag(driver, "FieldEvent00298", 600003);
  bump();
  // Taps by hand instead of using read(), and stops at the first empty line, from where the event
  // changes the scene by itself.
  for (int taps = 0; taps < 20 && window() && !line().empty(); taps++) driver.press("MessageFrame");
  driver.untilScene("Ending01", 120);
  EXPECT_TRUE(isOn("FieldEvent00299", 600003));
}

TEST_F(LaterStory, ARelicComesBackWhenItIsLostAndAToolIsNeverGivenTwice) {
  enterWith("FieldEvent00309");
  talk();
  reload();
  // The relic's character is missing while the player owns the relic. Deleting the item brings him
  // back, so possession decides and not the flag.
  EXPECT_FALSE(npc);
  CommonStatus::itemBox->deleteItem("Item00016");
  reload();
  EXPECT_TRUE(npc);

  enterWith("FieldEvent00319");
  giveItem(driver, "Item00019", 1);
  talk();
  EXPECT_EQ(count("Item00019"), 1);
}

TEST_F(LaterStory, FiveRelicsGrowTheBeanTreeForGood) {
  const auto treeStands = [] { return World::find("豆の木")->child("Part")->isActive(); };
  enterWithObjects("FieldEvent00358", {"豆の木", "渇きの水瓶"});
  // Four of the five relics: the talk runs its eight lines, but the tree must not stand yet.
  for (const char* relic : {"Item00016", "Item00021", "Item00030", "Item00034"}) giveItem(driver, relic, 1);
  EXPECT_EQ(talk().size(), 8u);
  EXPECT_FALSE(treeStands());

  giveItem(driver, "Item00035", 1);
  bump();
  // Taps go on through both fades.
  for (int taps = 0; taps < 300 && !isFree(); taps++) driver.touch({0, 0});
  EXPECT_TRUE(isFree() && treeStands() && isOn("FieldEvent00358", 600004));
  // The loaded field starts with a new tree object, so this shows that the growth is restored from
  // the save.
  reload();
  EXPECT_TRUE(treeStands());
  EXPECT_EQ(talk().size(), 1u);
}

TEST_F(LaterStory, ThePairedDoorLeadsToTheShooterWithoutItsPropsAndOffersASkipAfterAWin) {
  stub("TaviShotStage10000");
  const auto tapUntilShooter = [&] {
    // The number of taps isn't checked, only that the scene changes within 200 of them.
    for (int taps = 0; taps < 200 && Scenes::active() == scene; taps++) driver.touch({0, 0});
    EXPECT_EQ(Scenes::active(), "TaviShotStage10000");
  };
  enterWith("FieldEvent00365");
  EXPECT_EQ(talk().size(), 10u);
  EXPECT_EQ(decideBattle(true), (Texts{"Chara10101 99", "Chara10100 100"}));
  tapUntilShooter();

  // On this second visit the battle has been won, so a question comes up. The taps stop as soon as
  // its button exists and leave the answer to the press below.
  enterWith("FieldEvent00365");
  bump();
  for (int taps = 0; taps < 40 && !World::find("YesNoPopupYesButton"); taps++) driver.touch({0, -700});
  driver.press("YesNoPopupYesButton");
  EXPECT_EQ(line(), "（バトルをスキップしました）");
  tapUntilShooter();
}

TEST_F(LaterStory, TheGameIsFinishedAsSoonAsTheEndIsShown) {
  enterWith("FieldEventDummy");
  SceneChanger::goScene("Ending02_3");
  driver.frames(5);
  EXPECT_TRUE(hasTitle("Syougou00034"));
  EXPECT_EQ(CommonStatus::loadLastFieldName(), "Field00003");
}

}  // namespace
