/*
 * Checks when beams are fired, how they fly and end, and how waves and boss patterns follow one
 * another. The emitter, wave and boss scripts are put on bare objects and stepped frame by frame,
 * with the shots in the world counted or measured. Most expected numbers are frame counts, so an
 * extra update before a check changes the result. The boss tests call the methods with the text
 * arguments in which name and numbers are parted by slashes.
 */
#include "action/blocks/Electric.h"
#include "drive/LoggedErrors.h"
#include "minigame/ShooterTest.h"
#include "minigame/TaviShotBossPtnScript.h"

namespace {

using ShotBeam = ShooterTest;

TEST_F(ShotBeam, EmitterKeepsItsDelaySpanWindowAndPause) {
  const struct {
    int span, delay, window;
    bool loops;
    std::vector<int> shots;
  } cases[] = {{0, 0, 0, false, {7, 14, 21, 28}}, {2, 5, 10, false, {8, 11, 14}}, {2, 5, 7, true, {8, 11, 21, 24}}};
  // A span of 0 gives a shot every 7 frames. A span of 2 gives one every 3 frames, first at 5 + 3
  // = 8, and the window of 10 after the delay of 5 ends before a shot at 17. With a loop the
  // pattern starts again 13 frames later, at 21.
  for (const auto& c : cases) {
    const auto emitter = make("Gun", {4, 30})->add<TaviShotBeamBox>();
    emitter->beamResourcePath = "Orb";
    emitter->effectBox = GameObject::make("Shots");
    emitter->beamTimeSpan = c.span;
    emitter->beamStartTime = c.delay;
    emitter->beamEndTime = c.window;
    emitter->loop = c.loops;
    std::vector<int> shots;
    for (int frame = 1; frame <= 30; frame++) {
      driver.frames(1);
      // Fired orbs stay children of the box, so a count above the noted shots means a new one in
      // this frame.
      if (emitter->effectBox->children().size() > shots.size()) shots.push_back(frame);
    }
    EXPECT_EQ(shots, c.shots);
  }
}

TEST_F(ShotBeam, AimsOnceWhileAHomingOneFollows) {
  const auto aimed = addBeam("Aimed", shipPlace() + Vec2{5, 0}), homing = addBeam("Homing", shipPlace() + Vec2{0, 8});
  // The aimed beam takes its direction in this frame, before the ship moves. It must stay at
  // height 24 afterwards, while the homing one turns to the new place.
  driver.frames(1);
  ship->object().setPosition({4, 32});
  driver.frames(20);
  EXPECT_NEAR(aimed->object().position().y, 24, 0.01f);
  EXPECT_LT(aimed->object().position().x, 12);
  EXPECT_LT(homing->object().position().x, 9);
  // Without the ship the homing beam ends, but the aimed one needs no target any more.
  ship->jibaku();
  driver.frames(3);
  EXPECT_FALSE(homing);
  EXPECT_TRUE(aimed);
}

TEST_F(ShotBeam, EndsAtAWallOrWithItsLife) {
  const auto stopped = addBeam("Needle", {4, 42}), passing = addBeam("Needle", {6, 42});
  passing->throughWall = true;
  // With 0 the beam still lives 120 frames and is gone in the one after.
  passing->destroyTime = 0;
  driver.frames(120);
  EXPECT_FALSE(stopped);
  EXPECT_TRUE(passing);
  driver.frames(1);
  EXPECT_FALSE(passing);
}

TEST_F(ShotBeam, IsElectrifiedOnlyByAnEnergisingGimmick) {
  // Only kind 1 charges the beam: it then heads for the player, its picture gets the plasma name
  // and its colour changes from frame to frame.
  for (const int kind : {0, 1}) {
    const auto gimmick = make("Gimmick", {4, 35});
    shooter::addTrigger(*gimmick, 1.f);
    const auto shock = gimmick->add<ActionFieldElectricShockScript>();
    shock->ElectricShockType = ActionFieldElectricShockScript::ShockType(kind);
    shock->setEnabled(false);  // beams only read its kind
    const auto beam = addBeam("Orb", {4, 35});
    beam->hiElectricable = beam->electrickingStateToPlayer = true;
    const auto bubble = beam->object().child("Picture");
    bubble->setName("バブル");
    driver.frames(3);
    EXPECT_EQ(beam->isMoveToPlayer, kind == 1);
    EXPECT_EQ(bubble->name(), kind == 1 ? "プラズマバブル" : "バブル");
    const Color before = bubble->get<SpriteRenderer>()->color;
    driver.frames(1);
    EXPECT_EQ(bubble->get<SpriteRenderer>()->color != before, kind == 1);
    gimmick->destroy();
  }
}

class ShotWaves : public ShooterTest {
protected:
  Ref<TaviShotEnemyBoxScript> addWaves(std::initializer_list<int> times) {
    const auto box = GameObject::make("Box");
    for (const int time : times) GameObject::make("Wave", box)->add<TaviShotEnemyGroupScript>()->time = time;
    // Added last, so that the box has all its waves from its first frame.
    return box->add<TaviShotEnemyBoxScript>();
  }
};

TEST_F(ShotWaves, ComeAtTheirTimesWhileTheShipLives) {
  const auto box = addWaves({300, 0, 20, 5});
  // A wave's time is how long it lasts before the next one. The first holds for 300 frames, and
  // the second, with a time of 0, makes way after a single frame. The fourth would be due after 20
  // more, but the ship is dead.
  driver.frames(300);
  EXPECT_EQ(World::findAll("Wave").size(), 1u);
  driver.frames(1);
  EXPECT_EQ(World::findAll("Wave").size(), 2u);
  driver.frames(1);
  EXPECT_EQ(World::findAll("Wave").size(), 3u);
  ship->jibaku();
  driver.frames(60);
  EXPECT_EQ(World::findAll("Wave").size(), 3u);
}

TEST_F(ShotWaves, HandOverEarlyOnceEnemiesAndItemsAreGone) {
  const auto box = addWaves({1000, 1000});
  const auto wave = box->object().children()[0];
  wave->get<TaviShotEnemyGroupScript>()->deathNextSoon = true;
  const auto enemy = addEnemy({4, 40}, 1);
  enemy->object().setParent(wave);
  const auto item = Templates::create("TaviShot/Item/LifeItem", wave);
  enemy->deathFlg = true;
  // The dead enemy is gone by now, but the item left in the wave still holds the next one back.
  // The times of 1000 are far off, so only the early handover can raise the index.
  driver.frames(5);
  EXPECT_EQ(box->enemyGroupsIndex, 0u);
  item->destroy();
  driver.frames(1);
  EXPECT_EQ(box->enemyGroupsIndex, 1u);
}

class ShotBoss : public ShooterTest {
protected:
  ShotBoss() {
    boss = make("Boss", {10, 35})->add<TaviShotBossPtnScript>();
    boss->anic = boss->object().add<Animator>();
    for (const char* state : {"Ptn1", "Ptn2"}) boss->anic->add(state, Clip(1));
    const auto spawner = boss->shotPtns.emplace_back(GameObject::make("Gun")->add<TaviShotInstancePrefabScript>());
    spawner->prefab = "TaviShot/Beam/Orb";
    spawner->createPosition = boss->object();
  }
  static std::vector<int> angles() {
    std::vector<int> all;
    // Takes every orb in the world, so the results of earlier calls are included.
    for (const auto& shot : World::findAll("Orb")) all.push_back(int(std::lround(shot->angle())));
    return all;
  }
  Ref<TaviShotBossPtnScript> boss;
};

TEST_F(ShotBoss, NeverRepeatsAPatternUnlessItIsTheOnlyOne) {
  boss->beginPtn = 2;
  // Pattern 1 stands twice, so avoiding only the same index would still let it repeat. With two
  // different patterns the result must alternate.
  boss->ptns = {1, 1, 2};
  for (const char* state : {"Ptn2", "Ptn1", "Ptn2", "Ptn1"}) {
    boss->ChangePtn();
    EXPECT_EQ(boss->anic->state(), state);
  }
  boss->ptns = {1};
  // Lets the clip advance, so that a progress of 0 proves that the repeated pattern was started
  // anew.
  driver.frames(30);
  boss->ChangePtn();
  EXPECT_EQ(boss->anic->state(), "Ptn1");
  EXPECT_EQ(boss->anic->progress(), 0);
}

TEST_F(ShotBoss, FansComeAtOnceOrByTicks) {
  // After the gun's name come the first angle, the last one, the step and the ticks between shots.
  // 0 to 90 by 30 includes both ends and gives four shots.
  boss->RotationShot("Gun/0/90/30/0");
  EXPECT_EQ(angles(), (std::vector{0, 30, 60, 90}));
  boss->RotationShot("Gun/200/180/-20/5");
  // The fan runs downwards from 200 to 180, and after 9 frames only its first shot is out.
  driver.frames(9);
  EXPECT_EQ(angles().size(), 5u);
  driver.frames(20);
  EXPECT_EQ(angles(), (std::vector{0, 30, 60, 90, 200, 180}));
  // A step of 0 would never reach 90. The fan stops after 100 shots, which with the 6 before makes
  // 106.
  boss->RotationShot("Gun/0/90/0/0");
  EXPECT_EQ(angles().size(), 106u);
}

TEST_F(ShotBoss, PlacesShotsAndReportsMissingTargets) {
  {
    // The errors are expected only inside this block, so one logged by the calls after it fails
    // the test.
    const ExpectedError noShip("PlayerがfindTargetsにありません"), noPart("ArmがfindTargetsにありません");
    boss->PlayerPopsitionShot("Gun");
    boss->GameObjectActiveOn("Arm");
    EXPECT_TRUE(angles().empty());
  }
  boss->findTargets = {ship->object()};
  boss->PlayerPopsitionShot("Gun");
  EXPECT_EQ(boss->shotPtns[0]->createdPrefab->position().xy(), shipPlace());
  for (int i = 0; i < 20; i++) {
    boss->RandomPopsitionShotAllField("Gun");
    EXPECT_TRUE((Rect{3.5f, 25, 16.5f, 42}.contains(boss->shotPtns[0]->createdPrefab->position().xy())));
  }
  ship->jibaku();
  driver.frames(2);
  boss->PlayerPopsitionShot("Gun");  // no error: the ship is merely gone
}

}  // namespace
