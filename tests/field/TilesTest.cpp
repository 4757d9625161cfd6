/*
 * Plays the field's tiles, blocks and doors with a real player and checks where he ends up. A test
 * defines its tiles by letter, enters a field drawn with them, then walks or waits a number of
 * frames. Cells are one unit wide and the last row lies at y 0 to 1, so the expected positions can
 * be read off the drawings; he stops 0.3 before a wall. Doors also involve the save and the change
 * of scene, and have a fixture of their own.
 */
#include <sys/inotify.h>
#include <unistd.h>

#include "FieldTest.h"
#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "core/status/Position.h"
#include "drive/InputEvents.h"
#include "drive/LoggedErrors.h"
#include "engine/device/DataFolder.h"
#include "field/FieldFactory.h"
#include "field/FieldPlayerFootAtariScript.h"
#include "field/FieldPushScript.h"
#include "field/FieldTransitions.h"
#include "field/GoFieldScript.h"
#include "field/tiles/TileScripts.h"

namespace {

using namespace direction;
constexpr const char *solid = "物マップ", *gimmicks = "ギミックマップ";

using Tiles = FieldTest;

TEST_F(Tiles, LedgeIsJumpedOnceInItsDirectionAndIsAWallFromBelow) {
  // The shape begins 0.25 above the bottom of its cell. The ledge is in the row from 2 to 3, so
  // from below he is stopped before 2.25.
  tile('v', solid, "CharaJumpMoveTileScript", {{"moveDirect", down}}, {{0, 0.25f}, {1, 0.45f}});
  enter({"#@..#", "#vvv#", "#...#", "#...#"});
  // Puts him right at the upper edge, where walking sideways touches the ledge without facing it.
  player().object().setWorldPosition({1.5f, 2.82f});
  walk(right, 8);
  EXPECT_FALSE(player().jumpFlg) << "along its edge";
  const float before = position().y;
  walk(down, 2);
  EXPECT_TRUE(player().jumpFlg);
  driver.frames(40);
  // The jump is 0.8 long, from about 2.82 to 2.02, which lands him clear below the ledge.
  EXPECT_NEAR(before - position().y, 0.8f, 0.02f);
  walk(up, 20);
  EXPECT_LT(position().y, 2.25f);
}

TEST_F(Tiles, LedgeIsJumpedByAPlayerWhoHasNotPausedSinceAnEvent) {
  tile('v', solid, "CharaJumpMoveTileScript", {{"moveDirect", down}}, {{0, 0.25f}, {1, 0.45f}});
  enter({"#@..#", "#vvv#", "#...#", "#...#"});
  player().object().setWorldPosition({1.5f, 2.815f});
  player().stop = true;
  driver.frames(3);
  player().stop = false;
  // The key goes down with no idle frame after the stop is lifted; a ledge that waited for him to
  // pause first would not be jumped.
  inputEvents::key("down", true);
  driver.frames(3);
  inputEvents::key("down", false);
  EXPECT_TRUE(player().jumpFlg);
}

TEST_F(Tiles, IceCarriesThePlayerToAWallOrToItsEnd) {
  tile('~', gimmicks, "IceTileScript");
  enter({"#######", "@~~~~~#", "#####~#", "#####~#", "#####.#", "#####.#", "#####.#"});
  walk(right, 6);
  EXPECT_TRUE(player().slip);
  EXPECT_TRUE(World::find("MenuNoClickClearColor"));
  // Steering against the slide has no effect: he goes on to 5.7, up against the wall at 6.
  walk(left, 5);
  driver.frames(40);
  EXPECT_NEAR(position().x, 5.7f, 0.02f);
  EXPECT_FALSE(player().slip);
  walk(down, 2);
  driver.frames(40);
  // The ice in this column ends at y 3, and he comes to rest just beyond it.
  EXPECT_NEAR(position().y, 2.7f, 0.4f);
  EXPECT_TRUE(player().checkControlable());
  EXPECT_FALSE(World::find("MenuNoClickClearColor"));
}

TEST_F(Tiles, StopTileEndsASlideInItsDirectionAtTheFirstTouchAndAnyOtherLater) {
  tile('~', gimmicks, "IceTileScript");
  tile('s', gimmicks, "IceStopTileScript");
  for (const int listed : {right, up}) {
    tile('S', solid, "IceStopTileScript", {{"stopPlayerDirects", {listed}}});
    enter({"@~~sS"});
    // On the stop tile in column 3 and close to the solid one in column 4, so both can act on him.
    player().object().setWorldPosition({3.6f, 0.5f});
    driver.frames(1);
    // He hasn't come over the ice, so facing, slip and velocity are set by hand to make up a slide
    // to the right.
    player().charaStandRight();
    player().setSlip(true);
    player().get<Body>()->velocity = {IceTileScript::Velocity, 0};
    driver.frames(1);
    // Listed for his direction, the tile ends the slide in this frame. Listed for up, it lets him
    // slide on a little, and he stops within the next five.
    EXPECT_EQ(player().slip, listed != right);
    driver.frames(5);
    EXPECT_FALSE(player().slip);
  }
}

TEST_F(Tiles, ConveyorCarriesEvenWhileAMenuIsOpen) {
  tile('>', gimmicks, "CharaMoveTileScript", {{"moveDirect", right}, {"moveSpd", 0.04f}});
  enter({"@>>>>>>."});
  walk(right, 6);
  CommonStatus::fieldStop = true;
  const float before = position().x;
  driver.frames(10);
  // 0.06 a frame, although the field is stopped.
  EXPECT_NEAR(position().x - before, 0.6f, 0.001f);
}

TEST_F(Tiles, AtTheEndOfACurrentADoorOrACliffWaitsForTheMenu) {
  tile('>', gimmicks, "CharaMoveTileScript", {{"moveDirect", right}, {"moveSpd", 0.04f}});
  tile('x', gimmicks, "StatusTileScript", {{"cliff", true}});
  for (const bool isDoor : {true, false}) {
    enter({isDoor ? "@>>>d>>>." : "@>>>x...."}, [&] {
      if (!isDoor) return;
      GoFieldScript& door = *place("Field/Door", 'd')->get<GoFieldScript>();
      door.nextSceneName = scene;
      door.nextX = 8.5f;
      door.nextY = 0.5f;
    });
    walk(right, 8);
    driver.press("MemberButton");
    // Long enough for the current to carry him about seven cells. He is still near 4.2, so the
    // door or cliff in column 4 has caught him, but nothing has started while the menu is open.
    driver.frames(120);
    EXPECT_FALSE(isFieldTransition() || World::find("FieldMessage"));
    EXPECT_NEAR(position().x, 4.2f, 0.5f);
    driver.press("TojiruButton");
    driver.untilObject(isDoor ? "fieldChangeAnime" : "FieldMessage", 10);
  }
}

TEST_F(Tiles, RockBreaksOnlyWithItsTool) {
  tile('R', solid, "BreakableTileScript", {{"breakItemClassName", "Item00008"}});
  enter({"#####", "@.R..", "#####"});
  walk(right, 30);
  EXPECT_LT(position().x, 2);
  giveItem(driver, "Item00008", 1);
  walk(right, 20);
  EXPECT_GT(position().x, 3);
}

TEST_F(Tiles, StageBlockBreaksOnlyByItsPart) {
  tile('A', solid, "ActionFieldBreakableTileScript", {{"ptn", 0}});
  tile('B', solid, "ActionFieldBreakableTileScript", {{"ptn", 1}, {"breakEffectType", 1}});
  enter({"######", "@.B.A.", "######"});
  walk(right, 12);
  EXPECT_TRUE(World::find("BlockBreakEffect"));
  walk(right, 60);
  // The block in column 2 has given way, and the one in column 4, with the other ptn, holds him at
  // 3.7.
  EXPECT_NEAR(position().x, 3.7f, 0.02f);
  EXPECT_FALSE(World::find("BlockBreakEffect"));
}

TEST_F(Tiles, CliffKillsEvenDuringABattle) {
  tile('O', gimmicks, "StatusTileScript", {{"cliff", true}});
  enter({"@.O"});
  CommonStatus::battleFlg = true;
  player().object().setWorldPosition(at('O'));
  // The flag of a battle doesn't protect him from the fall, which hides his sprite too.
  driver.frames(3);
  EXPECT_TRUE(player().fpfas->cllifed);
  EXPECT_FALSE(player().spriteRenderer->isEnabled());
}

TEST_F(Tiles, SceneTileSavesThePlaceAndActsOnlyWhenFaced) {
  replaceScene("TestScreen", [] {});
  tile('S', solid, "GoSceneTileScript", {{"nextSceneName", "TestScreen"}, {"backable", true}});
  enter({"##S##", "@...."});
  walk(up, 10);
  // Takes him along the wall to below the tile, touching it while he faces right.
  walk(right, 17);
  EXPECT_EQ(Scenes::active(), scene) << "along its side";
  const Vec2 place = position();
  walk(up, 3);
  EXPECT_EQ(Scenes::active(), "TestScreen");
  EXPECT_EQ(CommonStatus::backSceneName, scene);
  reload();
  // The return is to where he stood before the scene changed, not to the start of the field.
  EXPECT_NEAR((position() - place).length(), 0, 0.01f);
}

TEST_F(Tiles, PushBlockSlidesItsDistanceOnceAndOnlyFromBehind) {
  Ref<GameObject> block;
  enter({"........", ".@.a....", "........"}, [&] {
    // Kept from inside the set-up, as the block doesn't exist until enter() runs it.
    block = place("Field/PushBlock", 'a');
    block->get<FieldPushScript>()->pushDirect = right;
    block->get<FieldPushScript>()->moveValue = 2;
  });
  player().object().setWorldPosition(at('a') + Vec2{0, 1.2f});
  // From above, at right angles to pushDirect, the block must not move at all.
  walk(down, 10);
  EXPECT_EQ(block->worldPosition().xy(), at('a'));
  player().object().setWorldPosition(at('@'));
  walk(right, 12);
  driver.frames(40);
  // A second push against the block, now at 5.5: it has used up its two cells and stands like a
  // wall, so he can't get past 4.8.
  walk(right, 40);
  EXPECT_NEAR(block->worldPosition().x, at('a').x + 2, 0.001f);
  EXPECT_LT(position().x, at('a').x + 1.3f);
}

TEST_F(Tiles, FactoryBoxesComeInRhythmAndGoAtTheRemover) {
  tile('>', gimmicks, "CharaMoveTileScript", {{"moveDirect", right}, {"moveSpd", 0.04f}});
  for (const bool loops : {true, false}) {
    enter({">>>>>>>>", "........", "@......."});
    place("Field/BoxSpawner", '>')->get<FieldFactoryCreateBoxScript>()->loop = loops;
    place("Field/BoxRemover", {6.5f, 2.5f});
    const auto boxesAfter = [&](int frames) {
      driver.frames(frames);
      return World::findAll("FactoryBox").size();
    };
    // The first box comes in frame 32 and the next 61 frames later, in frame 93. By frame 133 the
    // first has reached the remover, so a looping spawner has one box left and the other none.
    EXPECT_EQ(boxesAfter(31), 0u);
    EXPECT_EQ(boxesAfter(1), 1u);
    EXPECT_EQ(boxesAfter(60), 1u);
    EXPECT_EQ(boxesAfter(1), loops ? 2u : 1u);
    EXPECT_EQ(boxesAfter(40), loops ? 1u : 0u);
  }
}

class Doors : public FieldTest {
protected:
  /// One step to the right of the player.
  void enterBeside(std::function<void(GoFieldScript&)> setUp) {
    // The target must exist before the door is tried, since a door to a missing scene is a wall.
    define("FieldNext", {"....", "...."});
    enter({"#########", "@d......."}, [this, setUp] {
      GoFieldScript& door = *place("Field/Door", 'd')->get<GoFieldScript>();
      door.nextSceneName = "FieldNext";
      door.nextX = 3.5f;
      door.nextY = 0.5f;
      door.direct = left;
      // Runs last, so that a test can override any of the values above.
      setUp(door);
    });
  }
  void walkThrough() {
    walk(right, 6);
    driver.frames(40);
  }
  static std::filesystem::path placeFile() {
    return DataFolder::path() / "Orvith.Tavilon.Release_SgLevelPosition.json";
  }
};

TEST_F(Doors, LeadsToItsPlaceAndSavesIt) {
  enterBeside([](auto&) {});
  walkThrough();
  EXPECT_EQ(Scenes::active(), "FieldNext");
  EXPECT_EQ(position(), Vec2(3.5f, 0.5f));
  EXPECT_EQ(CommonStatus::playerDirect, left);
  EXPECT_EQ(CommonStatus::loadLastFieldName(), "FieldNext");
  EXPECT_TRUE(player().controlable);
}

TEST_F(Doors, SavesFieldAndPlaceInOneWrite) {
  enterBeside([](auto&) {});
  // Watching starts after the field is entered, so that the saves of entering aren't counted.
  // Non-blocking, because a read without events would otherwise wait forever; it then returns -1
  // and the count stays 0.
  const int watcher = inotify_init1(IN_NONBLOCK);
  // With the source of each rename, or the system would merge equal events.
  inotify_add_watch(watcher, placeFile().parent_path().c_str(), IN_MOVE);
  walkThrough();
  // The buffer is read as inotify_event records below and needs their alignment.
  alignas(inotify_event) char events[4096];
  const ssize_t length = read(watcher, events, sizeof events);
  close(watcher);
  int writes = 0;
  for (ssize_t at = 0; at < length;) {
    const auto* event = reinterpret_cast<const inotify_event*>(events + at);
    writes += placeFile().filename() == event->name;
    // Records vary in length: a fixed header, then event->len bytes of name.
    at += ssize_t(sizeof *event + event->len);
  }
  EXPECT_EQ(writes, 1);
}

TEST_F(Doors, ThatCantSaveAsksForARestartInPlaceOfADarkScreen) {
  const ExpectedError expected("Is a directory");
  enterBeside([](auto&) {});
  std::filesystem::remove(placeFile());
  // A directory under the file's name makes the write fail even for a user with full rights.
  std::filesystem::create_directory(placeFile());
  walkThrough();
  EXPECT_EQ(Scenes::active(), scene);
  EXPECT_EQ(World::find("Boad")->children().back()->name(), "SaveErrorPopup");
  std::filesystem::remove(placeFile());  // the game's end saves there too
}

TEST_F(Doors, InsideAFieldWarpsWithoutLoadingOrSaving) {
  enterBeside([](auto& door) { door.noSave = true; });
  const auto before = FieldControl::find();
  walkThrough();
  // The reference would be false if the field had been loaded again.
  EXPECT_TRUE(before);
  EXPECT_EQ(position(), Vec2(3.5f, 0.5f));
  EXPECT_TRUE(player().controlable);
  // The saved place is still the start, although he now stands at 3.5.
  EXPECT_EQ(CommonStatus::loadMapPositionVector(scene, 0, 0, 0).xy(), at('@'));
}

TEST_F(Doors, CanLeadBackToTheSavedPlace) {
  enterBeside([](auto& door) { door.nextPositionIsSavePoint = true; });
  walkThrough();
  // The saved field and place win over the FieldNext that the door names.
  EXPECT_EQ(Scenes::active(), scene);
  EXPECT_EQ(position(), at('@'));
}

TEST_F(Doors, ToAMissingSceneIsAWall) {
  enterBeside([](auto& door) { door.nextSceneName = "Field99999"; });
  walkThrough();
  EXPECT_LT(position().x, 1);
  EXPECT_EQ(CommonStatus::loadLastFieldName(), scene);
}

TEST_F(Doors, TransitionThatIsCutShortFreezesNoLaterField) {
  enterBeside([](auto&) {});
  walk(right, 6);
  // Makes sure that the reload cuts into a running transition. The flag is static and would
  // outlast the field, leaving the next player unable to move.
  ASSERT_TRUE(FieldChangeAnimeScript::fieldChangeAnimeFlg);
  reload();
  EXPECT_TRUE(player().controlable);
}

TEST_F(Doors, TileLeadsOnWithoutATransition) {
  tile('D', "イベントマップ", "GoFieldTileScript", {{"nextSceneName", "FieldNext"}, {"nextX", 1.5f}, {"nextY", 0.5f}});
  define("FieldNext", {"...."});
  enter({"@D"});
  walk(right, 5);
  // Checked straight after five frames of walking, with none of the wait that walkThrough() allows
  // for a transition.
  EXPECT_EQ(Scenes::active(), "FieldNext");
  EXPECT_EQ(position(), Vec2(1.5f, 0.5f));
}

}  // namespace
