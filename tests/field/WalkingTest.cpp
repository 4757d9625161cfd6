/*
 * Checks how the player moves under keys, stick, swipe, pad and queued walks, and how walls,
 * popups and events hold him. enterHall gives open floor and a control setting, wayOf measures the
 * shift from start to end of an input, and the expected values rest on a full step of 0.12 tiles a
 * frame.
 */
#include "FieldTest.h"
#include "core/CoreHooks.h"
#include "core/SceneChanger.h"
#include "core/status/Field.h"
#include "core/status/Position.h"
#include "field/FieldCameraScript.h"
#include "menu/SettingButtonsScript.h"

namespace {

using namespace direction;
using Setting = SettingButtonsScript;

class Walking : public FieldTest {
protected:
  // The player starts in the middle with ten tiles on each side, enough room for the walks here.
  // The setting is static, and the reload starts the field under it.
  void enterHall(int setting = Setting::MOVE_SETTING_TYPE_STICK_RIGHT) {
    Rows rows(21, std::string(21, '.'));
    rows[10][10] = '@';
    enter(rows);
    Setting::moveSettingType = setting;
    reload();
  }
  template <class F>
  Vec2 wayOf(F input) {
    const Vec2 before = position();
    input();
    return position() - before;
  }
};

TEST_F(Walking, ArrowKeysWorkUnderEverySetting) {
  for (int setting = 0; setting <= Setting::MOVE_SETTING_TYPE_STICK_LEFT; setting++) {
    enterHall(setting);
    for (const int direct : {up, right, down, left}) {
      const Vec2 way = wayOf([&] { walk(direct, 10); });
      EXPECT_NEAR((way - vector(direct) * 1.2f).length(), 0, 0.001f) << setting << " " << direct;
      EXPECT_EQ(CommonStatus::playerDirect, direct);
      // The cast works because the standing acts are numbered like the directions; left, for one,
      // is stand3.
      EXPECT_EQ(player().activeChipActType, ChipActType(direct)) << "he stands again";
    }
  }
}

TEST_F(Walking, PopupHoldsTheKeysToo) {
  enterHall();
  coreHooks.popup("まって", "", {});
  driver.frames(2);
  EXPECT_EQ(wayOf([&] { walk(up, 10); }), Vec2());
}

TEST_F(Walking, StickHasADeadZoneAndSlowerDiagonals) {
  enterHall();
  // The order matters: 0.45 lies inside the dead zone, so the third case neither moves nor turns
  // the player, and he still faces left from the second. On the diagonal each axis gets 0.09.
  const struct {
    Vec2 stick, step;
    int facing;
  } cases[] = {{{0, 1}, {0, 0.12f}, up}, {{-0.7f, -0.7f}, {-0.09f, -0.09f}, left}, {{0.45f, 0}, {}, left}};
  for (const auto& one : cases) {
    EXPECT_NEAR((wayOf([&] { driver.stick(one.stick, 10); }) - one.step * 10).length(), 0, 0.001f);
    EXPECT_EQ(CommonStatus::playerDirect, one.facing);
  }
  EXPECT_EQ(wayOf([&] { driver.drag({0, 0}, {0, 400}, 20); }), Vec2()) << "a swipe beside the stick";
}

TEST_F(Walking, LongSwipeWalksAndShortOneTurns) {
  enterHall(Setting::MOVE_SETTING_TYPE_SWIPE);
  EXPECT_GT(wayOf([&] { driver.drag({0, 0}, {0, 400}, 20); }).y, 1.5f);
  EXPECT_EQ(wayOf([&] { driver.drag({0, 0}, {40, 0}, 6); }), Vec2());
  EXPECT_EQ(CommonStatus::playerDirect, right);
}

TEST_F(Walking, SwipeThatEndsDuringAnEventNeitherGoesOnNorSwallowsTheNext) {
  enterHall(Setting::MOVE_SETTING_TYPE_SWIPE);
  // The event begins halfway through the drag, so the finger lifts while the player is stopped.
  // endTouch must clear the swipe even then, or he would walk on once stop ends.
  afterFrames(&player(), 10, [] { player().stop = true; });
  driver.drag({0, 0}, {400, 0}, 20);
  player().endTouch();
  driver.frames(1);
  player().stop = false;
  EXPECT_EQ(wayOf([&] { driver.frames(10); }), Vec2());
  EXPECT_LT(wayOf([&] { driver.drag({0, 0}, {-400, 0}, 20); }).x, -1.5f);
}

TEST_F(Walking, PadWalksZoomsAndStandsOnItsSide) {
  for (const int setting : {Setting::MOVE_SETTING_TYPE_JUJI_RIGHT, Setting::MOVE_SETTING_TYPE_JUJI_LEFT}) {
    enterHall(setting);
    EXPECT_EQ(World::find("UpButton")->worldPosition().x > 0, setting == Setting::MOVE_SETTING_TYPE_JUJI_RIGHT);
    EXPECT_NEAR(wayOf([&] { driver.hold("UpButton", 10); }).y, 1.2f, 0.001f);
    EXPECT_NEAR(wayOf([&] { driver.hold("LeftButton", 10); }).x, -1.2f, 0.001f);
    EXPECT_FALSE(player().walking);
    driver.hold("SyukusyouButton", 30);
    EXPECT_NEAR(player().fieldCamera->cameraZoom, -5.2f, 0.001f);
    driver.hold("KakudaiButton", 60);
    EXPECT_NEAR(player().fieldCamera->cameraZoom, 2.6f, 0.001f);
  }
}

TEST_F(Walking, EventEndsThePressOfThePad) {
  // The button stays held throughout. Were the press to survive the event, about 27 frames of
  // walking would give some 3.2 tiles instead of the 0.6 from before it.
  enterHall(Setting::MOVE_SETTING_TYPE_JUJI_RIGHT);
  afterFrames(&player(), 5, [] { player().stop = true; });
  afterFrames(&player(), 8, [] { player().stop = false; });
  EXPECT_LT(wayOf([&] { driver.hold("UpButton", 30); }).y, 0.7f);
}

TEST_F(Walking, MirroredControlsWalkTheOtherWay) {
  enter({".......", "...@...", "......."}, [] { player().reverseControl = true; });
  EXPECT_NEAR(wayOf([&] { walk(right, 10); }).x, -1.2f, 0.001f);
}

TEST_F(Walking, RestsAgainstAWallWithoutSinkingOrTrembling) {
  enter({"#####", "#...#", "#.@.#", "#...#", "#####"});
  for (const int direct : {up, right, down, left}) {
    walk(direct, 30);
    const Vec2 resting = position();
    const Running watch = eachFrame(&player(), [&] { EXPECT_EQ(position(), resting) << direct; });
    walk(direct, 10);
    // The lambda refers to resting and direct, which end with this round of the loop, so it must
    // be ended first. The copy is needed because watch is const.
    Running(watch).end();
    const Box body = player().get<Collider>()->bounds();
    EXPECT_TRUE(body.low.x > 1 && body.low.y > 1 && body.high.x < 4 && body.high.y < 4) << direct;
  }
}

TEST_F(Walking, SlidesAlongAWallAcrossItsSeams) {
  // Tiles of different shapes are not merged into one piece.
  tile('=', "物マップ", "", {}, {{0, 0}, {1, 0.5f}});
  enter({"##=#==#=##=#=#######=#", "@....................."});
  // These frames bring him up against the wall, so that only sliding is measured below: 200 frames
  // at 0.09 make 18, and a catch on a seam would fall short.
  driver.stick({0.7f, 0.7f}, 10);
  const Vec2 way = wayOf([&] { driver.stick({0.7f, 0.7f}, 200); });
  EXPECT_NEAR(way.x, 18, 0.01f);
  EXPECT_NEAR(way.y, 0, 0.001f);
}

TEST_F(Walking, SlipsRoundACornerIntoAGapOfOneTile) {
  // offset shifts the start sideways from the gap. Up to 0.6 the player is led round the corner; a
  // whole tile off, he faces plain wall. The top row begins at height 4.
  const struct {
    float offset;
    bool passes;
  } cases[] = {{0, true}, {0.3f, true}, {-0.6f, true}, {0.6f, true}, {1, false}};
  for (const auto& one : cases) {
    enter({".......", "###.###", "###.###", ".......", "...@..."});
    player().object().setWorldPosition(at('@') + Vec2{one.offset, 0});
    walk(up, 40);
    EXPECT_EQ(position().y > 4, one.passes) << one.offset;
  }
}

TEST_F(Walking, QueuedWalksRunOneAfterTheOther) {
  enterHall();
  player().addAutoWalk(up, 20);
  player().addAutoWalk(right, 10);
  // A queued length of 20 makes 1.2 tiles, so the two walks need 10 and 5 of the 17 frames.
  EXPECT_NEAR((wayOf([&] { driver.frames(17); }) - Vec2{0.6f, 1.2f}).length(), 0, 0.001f);
  EXPECT_FALSE(player().autoWalkFlg);
  EXPECT_EQ(player().activeChipActType, ChipActType::stand1);
}

TEST_F(Walking, WalkQueuedDuringAnEventOnlyTurns) {
  enterHall();
  player().stop = true;
  player().addAutoWalkInEvent(left, 20);
  EXPECT_EQ(wayOf([&] { driver.frames(15); }), Vec2());
  EXPECT_EQ(player().activeChipActType, ChipActType::stand3);
}

TEST_F(Walking, OverrideSpriteHidesEveryActUntilItIsDeleted) {
  enterHall();
  player().SetOverrideSprite("CharaChip/しぃチップ", 13);
  walk(right, 12);
  EXPECT_EQ(player().spriteRenderer->sprite, player().overrideSprite);
  player().DeleteOverrideSprite();
  driver.frames(1);
  EXPECT_EQ(player().spriteRenderer->sprite, player().sprites.at(4));
}

TEST_F(Walking, EveryPlayerChipHasAllItsFrames) {
  for (int type = -1; type <= 23; type++) EXPECT_EQ(sprites::all(chip::path(PlayerChipType(type))).size(), 21u) << type;
}

TEST_F(Walking, SavedSceneThatIsNoFieldGivesTheStartOfTheGame) {
  enterHall();
  for (const char* name : {"Field99999", "../../settings", "MainMenu"}) {
    // The place saved with the wrong name, 1 and 2, is dropped along with it, and the start's own
    // place is used.
    CommonStatus::setFieldAndMapPotision(name, 1, 2, 0);
    EXPECT_EQ(SceneChanger::savedField(), "Field00003");
    EXPECT_EQ(CommonStatus::loadMapPositionVector("Field00003", 0, 0, 0), Vec3(466.5f, 9.5f, 0));
  }
}

}  // namespace
