/*
 * Drives the field part of the game through text commands and checks where the player ends up,
 * what was printed and what the party owns. A test builds a small map from letters, enters it at
 * the cell marked S and then sends commands such as walk, talk or fight to one Script. That Script
 * writes to a string stream, and a command that can't be carried out throws a DriveError whose
 * text the tests compare. Party, items and the battle flag are global, so the checks read them
 * directly from CommonStatus.
 */
#include <gtest/gtest.h>

#include <sstream>

#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "drive/Command.h"
#include "drive/WorldJson.h"
#include "engine/map/MapFile.h"
#include "field/FieldControl.h"
#include "menu/SettingButtonsScript.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"

namespace {

using Setting = SettingButtonsScript;

/// Scripts on a map whose lower left corner is at (0, 0).
class Play : public testing::Test {
protected:
  // The seed comes first, so that the rolls in the tests start from a fixed state. The party
  // starts with one member of level 20, who therefore stands at the front, before whoever a test
  // lets join.
  Play() {
    script.run("seed 1");
    script.run("join Chara00003 20");
  }
  // Both values are static and outlive the fixture. A test may end in the middle of a battle or
  // with another control chosen, and the next test would start with that.
  ~Play() override {
    CommonStatus::battleFlg = false;
    Setting::moveSettingType = Setting::MOVE_SETTING_TYPE_SWIPE;
  }

  /// "S" is the start; `rest` holds the grid and further letters.
  void enter(const std::string& rest) {
    // emplace destroys the map supplied before and then builds the new one, so a test can enter
    // the same field name several times with different grids. `rest` is joined directly to the
    // legend, so it may begin with more letters or with the grid.
    map.emplace("Field90021", "legend field\norigin 0 0\n. grass\n~ water\nS start\n" + rest);
    // The start is read back from the parsed map, so the tests needn't work out the coordinates of
    // S themselves.
    const Vec2 start = MapFile::read("Field90021").entrances.at(startIndex()).place;
    script.run(fmt::format("field Field90021 {} {}", start.x, start.y));
  }
  // Without an S the search gives the number of entrances, one past the last, and `at` in enter()
  // throws instead of starting somewhere else.
  static size_t startIndex() {
    const auto all = MapFile::read("Field90021").entrances;
    return size_t(std::ranges::find(all, "start", &MapEntrance::label) - all.begin());
  }

  /// Why the command fails; empty when it doesn't.
  std::string failure(const std::string& command) {
    // Only a DriveError becomes text. Another exception passes through and fails the test.
    try {
      script.run(command);
      return "";
    } catch (const DriveError& error) {
      return error.what();
    }
  }
  bool hasPrinted(const std::string& part) const { return out.str().find(part) != std::string::npos; }
  // An item that isn't in the box counts as 0, so amounts before and after can be compared without
  // a check for null.
  static int64_t owned(const char* item) {
    const auto found = CommonStatus::itemBox->fiindItemForClassName(item);
    return found ? found->num : 0;
  }

  // The order matters: `script` is built on `out` and must come after it. Members are destroyed in
  // reverse, so the script goes first and the map last.
  std::optional<SuppliedMap> map;
  std::ostringstream out;
  Script script{out};
};

TEST_F(Play, WalksRoundObstaclesWithEveryControl) {
  // The goal lies four columns right of S and two rows up, but water shuts off the direct way. He
  // has to go up through column 4, left along the top, down column 0, along the bottom and up
  // column 6. Entering anew for each control puts him back on S.
  for (const int control : {Setting::MOVE_SETTING_TYPE_SWIPE, Setting::MOVE_SETTING_TYPE_JUJI_LEFT,
                            Setting::MOVE_SETTING_TYPE_STICK_RIGHT}) {
    SCOPED_TRACE(control);
    Setting::saveMoveSettingType(control);
    enter(
        "grid\n"
        ".....~.\n"
        ".~~~.~.\n"
        ".~S..~.\n"
        ".~~~~~.\n"
        ".......\n");
    // x counts columns from the left and y counts rows from the bottom, with .5 for the middle of
    // a cell. In this grid of 7 by 5, 6.5 4.5 is the top right cell.
    EXPECT_EQ(failure("walk 6.5 4.5"), "");
    EXPECT_EQ(failure("near 6.5 4.5"), "");
  }
}

TEST_F(Play, CrossesEachKindOfGround) {
  // In several cases the straight line to the goal is the wrong way. With the stairs, the goal is
  // right below S, but the cliff between them can only be passed by the stair in column 3. In
  // "doors within the field" the water in column 4 leaves the two d cells as the only way, while
  // "past a door" needs the upper row, so that he doesn't step on the d in column 2.
  const struct {
    const char *what, *map, *goal;
  } cases[] = {
      {"a ledge", "v ledge-down\ngrid\n.S.\n...\nvvv\n...\n", "1.5 0.5"},
      {"a ledge to the side", "> ledge-right\ngrid\nS.>..\n", "4.5 0.5"},
      {"stairs", "= stairs\ngrid\nS....\n.....\n...=.\n.....\n\nheights cliff\n11111\n11111\n.....\n.....\n",
       "0.5 0.5"},
      {"ice, by way of a rock", "i ice\ngrid\n~~~.~~\nSiii~~\n~iiii~\n", "3.5 2.5"},
      {"a current, across", "c grass + current down\ngrid\n..ccc..\nS.ccc..\n..ccc..\n", "6.5 1.5"},
      {"round a strong current", "c grass + current left speed=0.1\ngrid\n.......\n.~~~~~.\nSccccc.\n", "6.5 0.5"},
      {"down a winding slide",
       "r grass + current right speed=0.1\nu grass + current up speed=0.1\ngrid\n~~~rrr..\n~~~u~~~~\nSrru~~~~\n",
       "7.5 2.5"},
      {"between pits", "o pit\ngrid\n.ooo...\nS..o.o.\n.o...o.\n", "6.5 0.5"},
      {"what he can break", "b breakable rock\ngrid\nS.b..\n", "4.5 0.5"},
      {"doors within the field", "d inner far\ngrid\nS..d~d...\n", "8.5 0.5"},
      {"past a door", "d inner far\ngrid\n.....~~~\nS.d..~.d\n", "4.5 0.5"},
      {"a mirrored field", "scene FieldControl{reverseControl=true}\ngrid\nS~.\n...\n", "2.5 1.5"},
      {"after a wanderer has left the gap",
       "w grass + wanderer ギコ say=やあ\ngrid\n...~....\n...~....\nS..w....\n...~....\n...~....\n", "7.5 2.5"},
      {"past a wanderer", "w wanderer ギコ say=\"やあ\"\ngrid\n.......\nS..w...\n", "6.5 0.5"},
  };
  for (const auto& [what, text, goal] : cases) {
    SCOPED_TRACE(what);
    enter(text);
    // walk must report no failure, and near then checks the place on its own, so a walk that gave
    // up silently would still be noticed.
    EXPECT_EQ(failure(std::string("walk ") + goal), "");
    EXPECT_EQ(failure(std::string("near ") + goal), "");
  }
}

TEST_F(Play, FailsWithThePlaceWhereTheWayEnds) {
  // The ledge can be jumped down but not climbed. S is below it in row 0 and the goal above it in
  // row 3, so the way ends in row 1, right under the ledge.
  enter("v ledge-down\ngrid\n...\nvvv\n...\n.S.\n");
  // rfind with position 0 matches only at the beginning, so this is a test for a prefix. The last
  // digits of the place are left open.
  EXPECT_EQ(failure("walk 1.5 3.5").rfind("no way leads to 1.5 3.5; the way ends at 1.50 1.", 0), 0u);
  EXPECT_EQ(failure("walk Nobody"), "there is no object, event, chest, gate or door Nobody in Field90021");

  // Here the map does offer a way, but the man in column 2 looks down on it and stops him. So the
  // message differs from the one for a missing way, and he ends in column 3, one cell before the
  // guarded one.
  enter("g npc ストップマン event=60 facing=down guard=1\ngrid\n~~g~~~~\n......S\n");
  EXPECT_EQ(failure("walk 0.5 0.5").rfind("he gets no nearer to 0.5 0.5; the way ends at 3.", 0), 0u);
}

TEST_F(Play, GoesThroughTheDoorOfASceneAndStepsOnAGate) {
  // `other` has to exist until the end of the test, because the doors lead back and forth between
  // the two fields.
  const SuppliedMap other("Field90022", "legend field\n. grass\nd door 90021\nG gate 1\ngrid\n.....\nd..G.\n.....\n");
  enter("d door 90022\ngrid\n....\nS..d\n....\n");
  script.run("walk Field90022");
  EXPECT_EQ(Scenes::active(), "Field90022");
  // The popup of the gate is still open when the next walk begins, as no command here closes it.
  // That walk has to get along with it.
  script.run("walk WarpGate00001");
  EXPECT_TRUE(World::find("WarpPopup"));
  script.run("walk Field90021");
  EXPECT_EQ(Scenes::active(), "Field90021");
  // This is the cell of the door itself. A door named by its place leads through just as one named
  // by its field does.
  script.run("walk 3.5 1.5");
  EXPECT_EQ(Scenes::active(), "Field90022");
}

TEST_F(Play, PushesABlockFromTheSideThatMovesIt) {
  // The block moves left, so it must be pushed from its right side, while S is on its left. He has
  // to go round by the upper row first.
  enter("b push-block left name=棚\ngrid\n.....\nS.b..\n");
  script.run("talk 棚");
  // The block needs some frames to slide before its place says anything. It starts in column 2, so
  // an x below 2 shows that it has left that column.
  script.run("frames 60");
  EXPECT_LT(World::find("棚")->worldPosition().x, 2);
}

TEST_F(Play, TalksByNameOrEventAndOpensChests) {
  enter(
      "a wanderer しぃ name=花屋 say=[\"いらっしゃい\" \"またね\"]\n"
      "k key 39\nl locked-door 40\nc chest 52 count=2\n"
      "grid\n.a...~~~\n.....l.c\nS..k.~~~\n");
  // walk only goes up to somebody and prints nothing. talk prints one line for each page, with the
  // name in front.
  script.run("walk 花屋");
  EXPECT_EQ(out.str(), "");
  script.run("talk 花屋");
  EXPECT_EQ(out.str(), "花屋: いらっしゃい\n花屋: またね\n");

  const int64_t before = owned("Item00052");
  // The chest is behind the locked door, so it can't be reached yet. The loop below keeps the
  // order that the map demands: the key, the door, then the chest.
  EXPECT_NE(failure("talk Item00052"), "");
  for (const char* command : {"talk FieldEvent00039", "talk FieldEvent00040", "talk Item00052"}) script.run(command);
  EXPECT_EQ(owned("Item00052"), before + 2);
  EXPECT_EQ(failure("talk Item00052"), "the chest Item00052 is open already");
}

TEST_F(Play, StopsATalkAtAScreenOverTheMessage) {
  enter("t npc しょぼーん event=376\ngrid\nS.t\n");
  // The talk ends without a failure although the conversation isn't over, because a window has
  // opened above the message. Once that is closed, talk without a name goes on with the rest.
  EXPECT_EQ(failure("talk FieldEvent00376"), "");
  EXPECT_TRUE(World::find("KeihinWindow"));
  EXPECT_EQ(failure("press CloseButton"), "");
  EXPECT_EQ(failure("talk"), "");
  EXPECT_TRUE(hasPrinted("ご利用ありがとうございました"));
}

TEST_F(Play, FightsWhateverMeetsHimOnTheWay) {
  enter(
      "t npc ギコ event=37 sight=2\n, tall-grass + encounters 1 rate=2\n"
      "grid\n~~t~~~~~~~~~~~~~~~~\n....,,,,,,,,,,,,,,.\nS...,,,,,,,,,,,,,,.\n");
  // Two kinds of battle lie on this way: the man in column 2, who sees two cells far, and the tall
  // grass from column 4 on. walk has to fight them and then go on to the goal.
  script.run("walk 18.5 0.5");
  EXPECT_TRUE(hasPrinted("オレの　さいたまが…"));
  const std::string printed = out.str();
  // The first and the last match differ only if the text occurs at least twice. Without a match
  // both are npos, and the check fails as well.
  EXPECT_NE(printed.find("won in"), printed.rfind("won in"));
  EXPECT_EQ(failure("near 18.5 0.5"), "");
}

TEST_F(Play, ReplacesTheFallenAndSaysWhenTheBattleIsLost) {
  for (const char* creature : {"Chara00003", "Chara00004", "Chara00031", "Chara00032", "Chara00029"})
    script.run(fmt::format("join {} 1", creature));
  script.run("join Chara00116 1");
  // The member of level 20 from the fixture is in the party too and might win alone, so each one
  // is brought down to 1 hp.
  for (const auto& member : *CommonStatus::charaBox->boukenMember) member->hp = 1;
  enter("t npc タビー event=55\ngrid\nS.t\n");
  EXPECT_EQ(failure("talk FieldEvent00055").rfind("the battle is lost after", 0), 0u);
}

TEST_F(Play, FightsABattleThatIsAlreadyRunning) {
  EXPECT_EQ(failure("fight").rfind("no battle is running", 0), 0u);
  enter("grid\nS,,,,,,,,,,,,,,,,,,\n\n, tall-grass + encounters 1 rate=2\n");
  // The key is held down instead of using walk, which would fight the battle itself. The battle
  // must still be running when fight is called.
  script.run("key right 120");
  EXPECT_EQ(failure("fight"), "");
  EXPECT_FALSE(CommonStatus::battleFlg);
}

TEST_F(Play, DrinksRatherThanFalls) {
  script.run("join Chara00003 9");
  script.run("give Item00052 5");
  enter("t npc ハァハァ event=54\ngrid\nS.t\n");
  CommonStatus::charaBox->boukenMember->front()->hp = 1;
  // Both items are added up, since the test leaves open which of the two he drinks.
  const int64_t before = owned("Item00050") + owned("Item00052");
  failure("talk FieldEvent00054");  // the rolls decide who wins
  EXPECT_LT(owned("Item00050") + owned("Item00052"), before);
}

TEST_F(Play, TrainsAndEquipsTheParty) {
  script.run("join Chara00004 1");
  enter("grid\nS..\n");
  script.run("train 3");
  // The number is the level to reach and not the levels to add: from level 1, train 3 ends at 3
  // and not at 4. The second member has index 1 here, but is number 2 in the equip command below.
  EXPECT_EQ(CommonStatus::charaBox->boukenMember->at(1)->lv, 3);

  // More weapons than the list shows at once.
  for (int number = 1001; number < 1040; number++) script.run(fmt::format("give Item0{} 1", number));
  for (const char* item : {"Item01008", "Item01223"}) {
    script.run(fmt::format("give {} 1", item));
    script.run(fmt::format("equip {} 2", item));
  }
  EXPECT_EQ(CommonStatus::charaBox->boukenMember->at(1)->items.size(), 2u);
  EXPECT_EQ(failure("equip Item00050"), "he has no equipment Item00050");
  // He can still walk after the equipping and after the refused item, so no menu has been left
  // open in his way.
  EXPECT_EQ(failure("walk 2.5 0.5"), "");
}

TEST_F(Play, TheWorldCatalogueListsWhatAMapPlaces) {
  const SuppliedMap other("Field90022", "legend field\n. grass\nd door 90021\ngrid\nd..\n");
  enter(
      "a npc しぃ event=1 hidden\nc chest 13\nG gate 1\nR rest-stand\nt title 3\n, tall-grass + encounters 28\n"
      "d door 90022\ni inner x\nb breakable rock item=8\n"
      "grid\n..R....\n.......\nacGt,b.\nS.i.i.d\n");
  nlohmann::ordered_json entry = sceneJson("Field90021");
  // The list of objects holds much more than this test wants to pin down, so one name is counted
  // in it and the list is removed before the comparison.
  EXPECT_EQ(std::ranges::count(entry["objects"], "しぃ"), 1);
  entry.erase("objects");
  // ordered_json keeps the order of insertion, so the order of the keys is part of the check. The
  // inner doors don't count as doors, nor the item of the breakable rock as a chest.
  // FieldEvent00103 is expected although no letter names that number.
  EXPECT_EQ(entry.dump(),
            R"({"scene":"Field90021","events":["FieldEvent00001","FieldEvent00103"],"tables":["FieldEncount00028"],)"
            R"("gates":["WarpGate00001"],"chests":["Item00013"],"titles":["Syougou00003"],"doors":["Field90022"]})");
}

}  // namespace
