/*
 * Checks where the field camera looks: bounded by areas, shifted by zones, held by markers,
 * shaken, and on screens of different heights. It also covers walking characters, because whether
 * they wander depends on being in view. Tests build an open field, move the player directly or by
 * key, run some frames, and compare the camera's position or the rectangle it sees on the ground
 * plane. Walkers reuses the same fixture and adds a character whose fields each test sets.
 */
#include "FieldTest.h"
#include "core/behaviours/ScreenEffects.h"
#include "engine/App.h"
#include "field/FieldCameraArea.h"
#include "field/FieldCameraScript.h"
#include "field/FieldCharaAnimeScript.h"

namespace {

using namespace direction;

class FieldCamera : public FieldTest {
protected:
  // The player starts in the middle of 61 by 61 free cells, at (30.5, 30.5), far enough from the
  // edges that only what `objects` adds can affect the view.
  void enterPlain(std::function<void()> objects = {}) {
    Rows rows(61, std::string(61, '.'));
    rows[30][30] = '@';
    enter(rows, std::move(objects));
  }
  static void addArea(Rect bounds) {
    place("Field/CameraArea", bounds.middle())->get<BoxCollider>()->size = bounds.size();
  }
  static FieldCameraScript& camera() { return *player().fieldCamera; }
  static Rect seen() { return camera().fieldCamera->view().seenAt(0); }
  void moveTo(Vec2 place) {
    player().object().setWorldPosition(place);
    driver.frames(1);
  }
};

// The islands share the edge x = 30, so a view that strays by a little would show the neighbour.
// The corners lie one tile inside, where the camera must shift furthest from the player yet still
// show him. The inset of 0.01 absorbs rounding.
TEST_F(FieldCamera, ShowsOnlyThePlayersIslandAtAnyZoomAndScreen) {
  const Rect islands[] = {{0, 0, 30, 24}, {30, 0, 61, 61}};
  enterPlain([&] { std::ranges::for_each(islands, addArea); });
  for (const int height : {960, 1170})
    for (const float zoom : {-5.2f, -3.0f, 2.6f})
      for (const Rect& island : islands)
        for (const Vec2 corner : {Vec2{island.left + 1, island.bottom + 1}, {island.right - 1, island.top - 1}}) {
          App::resize(540, height);
          camera().cameraZoom = zoom;
          moveTo(corner);
          const Rect view = seen().inset(0.01f);
          EXPECT_TRUE(island.contains({view.left, view.bottom}) && island.contains({view.right, view.top}))
              << height << " " << zoom << " " << corner.x;
          EXPECT_TRUE(view.contains(corner));
        }
}

TEST_F(FieldCamera, APlaceSavedOutsideAllIslandsGivesWayToTheStart) {
  // With a right edge of 20 the saved start at x = 30.5 lies outside the only area, so the player
  // goes to (defX, defY). With 61 it lies inside and is kept.
  for (const float right : {20.0f, 61.0f}) {
    enterPlain([&] {
      addArea({0, 0, right, 61});
      player().defX = player().defY = 5;
    });
    reload();
    EXPECT_EQ(position(), right > 30 ? at('@') : Vec2(5, 5));
  }
}

// At 540 pixels wide, a view of 11.25 tiles is 20 tiles high at 960 and about 24.4 at 1170. Both
// sides exceed the 8 by 6 room, so the camera can't be bounded by it and rests on its middle, (4,
// 3).
TEST_F(FieldCamera, KeepsItsWidthOnTallScreensAndCentresASmallRoom) {
  enterPlain([] { addArea({0, 0, 8, 6}); });
  for (const int height : {960, 1170}) {
    App::resize(540, height);
    moveTo(at('@'));
    EXPECT_NEAR(seen().width(), 11.25f, 0.01f);
    moveTo({1, 1});
    EXPECT_NEAR(seen().width(), 11.25f, 0.01f);
    EXPECT_EQ(camera().cameraPos.xy(), Vec2(4, 3));
  }
}

// A zoomValue z of 2 ends as -2 in ctrlPosBuf, and the early check finds it a quarter of the way
// there. The y of 1 is added to the player's 30, giving 31.
TEST_F(FieldCamera, ZoneEasesOutAndBack) {
  enterPlain([] {
    FieldCameraCtrlScript& zone = *place("Field/CameraZone", {20, 30})->get<FieldCameraCtrlScript>();
    zone.zoomValue = {0, 1, 2};
  });
  moveTo({20, 30});
  driver.frames(4);
  EXPECT_NEAR(camera().ctrlPosBuf.z, -0.5f, 0.001f);
  driver.frames(30);
  EXPECT_EQ(camera().ctrlPosBuf, Vec3(0, 1, -2));
  EXPECT_EQ(camera().cameraPos.y, 31);
  moveTo({30, 30});
  driver.frames(30);
  EXPECT_EQ(camera().ctrlPosBuf, Vec3());
}

TEST_F(FieldCamera, MarkerInViewHoldsItsSideOnly) {
  enterPlain([] {
    const auto marker = GameObject::make("Marker");
    marker->setPosition({38, 30});
    marker->add<FieldCameraStopper>()->isRightStopper = true;
  });
  // Forty frames of 0.12 tiles bring the player to x = 35.3, where a centred view 11.25 wide would
  // reach about 40.9. The marker stops it near 37.5; the tolerance covers one frame's step.
  // Walking back left must release the camera at once.
  walk(right, 40);
  EXPECT_NEAR(seen().right, 37.5f, 0.15f);
  walk(left, 50);
  EXPECT_EQ(camera().cameraPos.xy(), position());
}

// The shake also moves the camera on the axis that IsLockPosX keeps from following the player, so
// its offset has to be taken back there too.
TEST_F(FieldCamera, ShakeEndsWhereItBeganEvenOnALockedAxis) {
  enterPlain();
  camera().IsLockPosX = true;
  const Vec3 before = camera().cameraPos;
  camera().Shake(0.4f, 5);
  driver.frames(1);
  EXPECT_NE(camera().cameraPos, before);
  driver.frames(5);
  EXPECT_NEAR((camera().cameraPos - before).length(), 0, 0.0001f);
}

TEST_F(FieldCamera, TellsWhetherItsPostEffectIsOn) {
  enterPlain();
  const auto effect = camera().get<PostEffect>();
  for (const bool isOn : {true, false}) {
    effect->setEnabled(isOn);
    driver.frames(2);
    EXPECT_EQ(PostEffect::isOnInField, isOn);
  }
}

class Walkers : public FieldCamera {
protected:
  static Ref<FieldCharaAnimeScript> addWalker(Vec2 place) {
    // As in the fixture's `define`, this guard holds back the created handlers, so chipFilePath is
    // already set when they run.
    const World::Building building;
    const auto object = GameObject::make("Walker");
    object->setPosition(place);
    chip::addFigure(*object);
    const auto walker = object->add<FieldCharaAnimeScript>();
    walker->chipFilePath = "CharaChip/ギコチップ";
    return walker;
  }
};

TEST_F(Walkers, WanderOnlyInViewAndNotDuringEvents) {
  enterPlain();
  const auto near = addWalker({28, 30}), far = addWalker({5, 5});
  // The near walker takes one leg of 0.5 tiles in its first direction, up, and one in the only
  // direction it can draw, left: from (28, 30) to (27.5, 30.5). The stop then has to hold it for
  // 40 frames, longer than its waiting time of 9. The far one, out of view, never starts.
  for (const auto& walker : {near, far}) {
    walker->direct = up;
    walker->randomWalkSpd = 0.05f;
    walker->randomWalkingTime = walker->randomWaitingTime = 9;
    walker->randomDirects = {left};
  }
  driver.frames(35);
  player().stop = true;
  driver.frames(40);
  EXPECT_NEAR((near->object().position().xy() - Vec2{27.5f, 30.5f}).length(), 0, 0.001f);
  EXPECT_EQ(near->charaSpriteRenderer->sprite.index(), 10) << "it stands facing left";
  EXPECT_EQ(far->object().position().xy(), Vec2(5, 5));
}

TEST_F(Walkers, ChaseAfterAPauseAndForALimitedTime) {
  enterPlain();
  // It shares the player's row, so the chase runs along x alone. After the pause of 10 it makes 31
  // steps of 0.04, twice its walkSpd, and ends at 27.24. That is well short of the player at 30.5,
  // so the time limit stopped it, not contact.
  const auto walker = addWalker({26, 30.5f});
  walker->walkSpd = 0.02f;
  walker->findMarkTime = 10;
  walker->walkingTime = 30;
  walker->playerFound(player().object());
  driver.frames(10);
  EXPECT_EQ(walker->object().position().x, 26);
  driver.frames(60);
  EXPECT_NEAR(walker->object().position().x, 26 + 31 * 0.04f, 0.001f);
}

}  // namespace
