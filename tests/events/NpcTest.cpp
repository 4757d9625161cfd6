/*
 * Checks the things in a field that start events by themselves or hand something out: characters
 * that watch a strip of floor, wanderers, chests, triggers and ready-made events. Each fixture
 * draws a small map, places the object on a lettered tile and then lets the player walk. Distances
 * are in tiles, and at() gives the place of a letter. Many tests enter or reload the field twice,
 * since flags and items are kept while objects are made anew.
 */
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "engine/Numbers.h"
#include "engine/physics/Collider.h"
#include "events/EventTest.h"
#include "field/FieldTakarabakoScript.h"
#include "field/FieldTriggerEventScript.h"
#include "field/objects/FieldHeartsScript.h"
#include "online/ZukanFunc.h"

namespace {

class Sight : public EventTest {
protected:
  /// The box lies across the player's way to the right; the character stands three tiles above it.
  void enterWatched(const std::string& box, const std::string& className) {
    enter({"#######",  //
           "#..a..#",  //
           "#.....#",  //
           "#.....#",  //
           "#@.s..#",  //
           "#######"},
          [=, this] {
            npc = place("Field/Npc", 'a', "NPCBox")->get<FieldNpcScript>();
            npc->chipFilePath = "CharaChip/ギコチップ";
            npc->eventClassName = className;
            // The box becomes a child of the character, which ties the strip of floor to the one
            // who watches it.
            place(box, 's')->setParent(npc->object(), true);
          });
  }
};

TEST_F(Sight, TrainerWalksUpAndOnceBeatenLetsThePlayerPass) {
  enterWatched("Field/BattleAye", "FieldEvent00037");
  bump();
  const Vec2 seenAt = position();
  EXPECT_TRUE(World::find("FindMark") && World::find("MenuNoClick"));
  driver.untilObject("FieldMessage", 90);
  driver.frames(10);
  // The player must stay where he was seen while the trainer comes to him. The trainer ends next
  // to him, within 1.2 tiles, with a solid collider.
  EXPECT_LT((position() - seenAt).length(), 0.08f);
  EXPECT_LT((npc->object().worldPosition().xy() - seenAt).length(), 1.2f);
  EXPECT_FALSE(npc->get<BoxCollider>()->trigger);
  read();
  decideBattle(true);
  read();

  enterWatched("Field/BattleAye", "FieldEvent00037");
  bump(40);
  // More than a tile beyond the box with control still free means he crossed it without being
  // stopped.
  EXPECT_GT(position().x, at('s').x + 1);
  EXPECT_TRUE(isFree());
}

TEST_F(Sight, WaitsUntilARunningBattleIsOver) {
  enterWatched("Field/BattleAye", "FieldEvent00037");
  CommonStatus::battleFlg = true;
  // Puts the player straight into the box. When the flag is cleared he hasn't moved, so the
  // trainer must notice someone who is already inside and not only someone who enters.
  player().object().setWorldPosition(at('s'));
  driver.frames(10);
  EXPECT_FALSE(npc->battleAyeWalking);
  CommonStatus::battleFlg = false;
  driver.untilObject("FieldMessage", 90);
}

TEST_F(Sight, ACurrentCarriesNobodyPastHimBehindTheMenu) {
  tile('>', "ギミックマップ", "CharaMoveTileScript", {{"moveDirect", direction::right}, {"moveSpd", 0.04f}});
  for (const auto& [box, event] :
       {std::pair{"Field/BattleAye", "FieldEvent00037"}, {"Field/EventAye", "FieldEvent00060"}}) {
    SCOPED_TRACE(box);
    enter({"###########", "#....a....#", "#.........#", "#@>>>>>>>>#", "###########"}, [&] {
      npc = place("Field/Npc", 'a', "NPCBox")->get<FieldNpcScript>();
      npc->eventClassName = event;
      place(box, {5.5f, 1.5f})->setParent(npc->object(), true);
    });
    walk(direction::right, 8);
    // Opened while the player stands on the moving floor. If it carried him on behind the menu, he
    // would be past the box by the time the menu closes, and the message awaited below would never
    // come.
    driver.press("MemberButton");
    driver.frames(120);
    EXPECT_FALSE(World::find("MenuNoClick") || window());
    driver.press("TojiruButton");
    driver.untilObject("FieldMessage", 90);
  }
}

TEST_F(Sight, DoesNothingWithoutAnEvent) {
  for (const char* box : {"Field/BattleAye", "Field/EventAye"}) {
    enterWatched(box, "");
    bump(40);
    EXPECT_GT(position().x, at('s').x + 1) << box;
  }
}

TEST_F(Sight, GuardWalksThePlayerBackUntilHeHasThePass) {
  const auto approach = [&] {
    // One frame at a time, so that the position read afterwards is where the guard stopped him.
    for (int i = 0; i < 30 && !window(); i++) walk(direction::left, 1);
  };
  enterWatched("Field/EventAye", "FieldEvent00060");
  player().object().setWorldPosition(at('s') + Vec2{2, 0});
  // Twice, because being walked back 0.6 tiles must leave the player free to try again and be
  // stopped again.
  for (int i = 0; i < 2; i++) {
    approach();
    const float stoppedAt = position().x;
    EXPECT_EQ(read().size(), 4u);
    driver.frames(15);
    EXPECT_NEAR(position().x, stoppedAt + 0.6f, 0.01f);
  }
  giveItem(driver, "Item00005", 1);
  enterWatched("Field/EventAye", "FieldEvent00060");
  // The player starts left of the box this time, so talk() reaches it by walking right. The two
  // walks that follow cross it in both directions without another stop.
  EXPECT_EQ(talk().back(), "確認しました！どうぞお通り下さい！！");
  bump(40);
  walk(direction::left, 40);
  EXPECT_LT(position().x, at('s').x - 1);
  EXPECT_TRUE(isFree());
}

using Wanderer = EventTest;

TEST_F(Wanderer, StaysNearHomeOutOfWallsAndDoesNotShoveThePlayer) {
  enter({"##########",  //
         "#.@a.....#",  //
         "##########"},
        [&] { npc = place("Field/Wanderer", 'a', "NPCBox")->get<FieldNpcScript>(); });
  random::seed(1);  // some random walks never get a whole step from home
  Box visited;
  for (int i = 0; i < 600; i++) {
    driver.frames(10);
    visited.add(npc->object().worldPosition().xy(), 0);
  }
  // The character starts at 'a' and may go two tiles from there; the extra 0.01 allows for
  // rounding. The lower bound proves that he moved at all.
  EXPECT_GT(visited.high.x, at('a').x + 0.9f);
  EXPECT_LE(visited.high.x, at('a').x + 2.01f);
  // The corridor is one tile high, so almost no vertical movement is possible without entering a
  // wall.
  EXPECT_LE(visited.high.y - visited.low.y, 0.2f);
  EXPECT_LT((position() - at('@')).length(), 0.1f);
}

TEST_F(Wanderer, KeepsOutOfTheOnlyWay) {
  enter({"#########",  //
         "#....####",  //
         "#..ab..@#",  //
         "#....####",  //
         "#########"},
        [&] { npc = place("Field/Wanderer", 'a', "NPCBox")->get<FieldNpcScript>(); });
  random::seed(1);
  Box visited;
  for (int i = 0; i < 4000; i++) {
    driver.frames(10);
    const Vec2 now = npc->object().worldPosition().xy();
    visited.add(now, 0);
    // 'b' is the only way between the room and the player. Coming within 0.4 tiles of its middle
    // even once in 40,000 frames fails the test.
    ASSERT_GT((now - at('b')).length(), 0.4f);
  }
  // Without these bounds a character that never moved would pass.
  EXPECT_GT(visited.size().x, 1.5f);
  EXPECT_GT(visited.size().y, 1.5f);
}

class Chest : public EventTest {
protected:
  void enterWithChest(std::function<void(FieldTakarabakoScript&)> author) {
    enter(room, [this, author] {
      chest = place("Field/Chest", 'a')->get<FieldTakarabakoScript>();
      chest->itemClassName = "Item00501";
      chest->takaraFlgName = "FieldChestTest";
      // Runs after the defaults, so a test can replace the item or the flag name.
      author(*chest);
    });
  }
  // Compares the picture shown with the chest's own open one, so this tests what the player sees
  // and not the saved flag.
  bool looksOpen() const { return chest->object().getBelow<SpriteRenderer>()->sprite == chest->opendSprite; }
  Ref<FieldTakarabakoScript> chest;
};

TEST_F(Chest, StaysOpenAfterReload) {
  enterWithChest([](auto& chest) { chest.itemNum = 3; });
  EXPECT_FALSE(looksOpen());
  EXPECT_EQ(talk(), Texts{"雪玉　を3個　手に入れた！"});
  EXPECT_TRUE(looksOpen() && isOn("FieldChestTest", 600010));
  reload();
  EXPECT_TRUE(looksOpen());
  EXPECT_EQ(talk(), Texts());
  EXPECT_EQ(count("Item00501"), 3);
}

TEST_F(Chest, WithoutFlagIsFullOnEveryVisit) {
  for (const int visit : {1, 2}) {
    enterWithChest([](auto& chest) { chest.takaraFlgName = ""; });
    EXPECT_EQ(talk(), Texts{"雪玉　を手に入れた！"});
    // Items are kept between visits, so one more each time gives 1 and then 2, the same as the
    // visit number.
    EXPECT_EQ(count("Item00501"), visit);
  }
}

TEST_F(Chest, VanishingOneStaysUntilItIsTaken) {
  enterWithChest([](auto& chest) { chest.endDeleteFlg = true; });
  EXPECT_EQ(talk().size(), 1u);
  EXPECT_FALSE(chest);
  reload();
  EXPECT_FALSE(chest);
}

TEST_F(Chest, OneOfAKindFollowsTheItemNotTheFlag) {
  enterWithChest([](auto& chest) { chest.isOnlyOne = true; });
  talk();
  reload();
  EXPECT_TRUE(looksOpen());
  // The chest has been opened, yet losing its item shuts it again on the next load.
  CommonStatus::itemBox->deleteItem("Item00501");
  reload();
  EXPECT_FALSE(looksOpen());
}

TEST_F(Chest, HeartCountsAtOnce) {
  enterWithChest([](auto& chest) { chest.itemClassName = "Item00033"; });
  const int before = player().fhs->maxHp;
  talk();
  EXPECT_GT(player().fhs->maxHp, before);
  // The heart also fills hp to the new maximum, not just to the old one.
  EXPECT_EQ(player().fhs->hp, player().fhs->maxHp);
}

using Trigger = EventTest;

TEST_F(Trigger, GrantsItsTitleAndNamesEachPlaceOnce) {
  using Type = FieldTriggerEventScript::EventType;
  enter({"#@.a.b.c.t.#"}, [&] {
    // 'a' and 'b' share a name, so of three places only two are announced: one for 'a' and one for
    // 'c'.
    for (const auto& [letter, name] : {std::pair{'a', "森"}, {'b', "森"}, {'c', "海"}, {'t', ""}}) {
      const auto trigger = place("Field/Trigger", letter)->get<FieldTriggerEventScript>();
      trigger->eventType = letter == 't' ? Type::Syougou : Type::MapName;
      trigger->FreeValue = name;
      trigger->syougouClassName = "Syougou00001";
    }
  });
  // Ends between 'c' and 't', so the title must still be missing. The 20 frames further down then
  // carry the player over 't'.
  walk(direction::right, 52);
  EXPECT_EQ(World::findAll("MapNameNotification").size(), 2u);
  EXPECT_FALSE(hasTitle("Syougou00001"));
  walk(direction::right, 20);
  EXPECT_TRUE(hasTitle("Syougou00001"));
}

using ReadyMade = EventTest;

TEST_F(ReadyMade, CollectibleIsTakenOnceAndNotOfferedToItsOwner) {
  enterWith("CollectEvent", "Item01077");
  EXPECT_EQ(talk(), Texts{"ギコシューズを拾った！"});
  EXPECT_EQ(count("Item01077"), 1);
  CommonStatus::itemBox->deleteItem("Item01077");
  reload();
  // The item is gone but the character stays away, so here the flag decides and not possession.
  EXPECT_FALSE(npc);

  enterWith("CollectEvent", "Item01078");
  giveItem(driver, "Item01078", 1);
  talk();
  // The item was given after the field was built. The talk neither takes the character away nor
  // sets the flag; only the reload removes him.
  EXPECT_TRUE(npc && !isOn("Item01078", 600008));
  reload();
  EXPECT_FALSE(npc);
}

TEST_F(ReadyMade, InformantAdvisesOnTheFirstFlagThatIsOff) {
  enterWith("FieldEventHelper00001");
  // The advice stays the same because an earlier flag, that of FieldEvent00055, is still off. Once
  // that is set as well, the advice skips both and moves on.
  setFlag(driver, "FieldEvent00060", 600001);
  reload();
  EXPECT_EQ(talk().at(1), "まず何をすればいいかって？");
  setFlag(driver, "FieldEvent00055", 600001);
  reload();
  EXPECT_EQ(talk().at(1), "海水浴場の北西（↑←）にある「しぃタワー」に挑んでみるといい");
}

TEST_F(ReadyMade, DexRewardNeedsEnoughSpeciesAndIsGivenOnce) {
  // The list holds the number of species needed and then the reward. One species is too few, two
  // are enough.
  enterWith("FieldEventZukanHosyuOnly", "", {"2", "Item01077"});
  ZukanFunc::writeAll("Chara00001", "CollectedCharas");
  EXPECT_EQ(talk().back(), "足りないみたいだね…");
  ZukanFunc::writeAll("Chara00001,Chara00002", "CollectedCharas");
  EXPECT_EQ(talk().at(3), "ギコシューズ をもらった！");
  EXPECT_EQ(talk().back(), "既にイイモノは持ってるようだね");
  EXPECT_EQ(count("Item01077"), 1);

  const ExpectedError bad("needs a number");
  enterWith("FieldEventZukanHosyuOnly", "", {"many", "Item01077"});
  // With a number that can't be read the talk stops after its greeting, and the error is logged
  // once.
  EXPECT_EQ(talk(), Texts{"ぼくは討伐マニアさ！"});
  EXPECT_EQ(bad.count(), 1);
}

}  // namespace
