/*
 * Tests the shooter's actors, ship and stage through real collisions and frames. Enemies, damage
 * carriers and wall tiles are placed by hand at chosen points, some frames run, and then hit
 * points, texts and surviving objects are compared. The ship starts at (10, 24), on which the
 * expected positions rest. Many expectations are exact to the frame, so a change in the order of
 * updates can shift them.
 */
#include "engine/map/TileCollider.h"
#include "menu/AudioScript.h"
#include "minigame/ShootWallTileScript.h"
#include "minigame/ShooterTest.h"
#include "minigame/TaviShotCamera.h"
#include "minigame/TaviShotControl.h"
#include "minigame/TaviShotMainScript.h"

namespace {

using ShotActor = ShooterTest;
using ShotShip = ShooterTest;

TEST_F(ShotActor, IsHurtOnlyByTheOtherTeamAndDiesWithItsPoints) {
  const auto enemy = addEnemy({10, 35}, 0);
  enemy->point = 250;
  // Both carriers are to vanish once they have done damage. Only the one of team 1 does, so the
  // one of the enemy's own team stays.
  const auto friendly = addCarrier({10, 35}, 2, 5), weak = addCarrier({10, 35}, 1, 0);
  friendly->damageAfterDelete = weak->damageAfterDelete = true;
  driver.frames(2);
  EXPECT_EQ(enemy->currentHp, 9);
  EXPECT_TRUE(friendly);
  EXPECT_FALSE(weak);
  EXPECT_EQ(enemy->childSpriteRenderers.at(0)->color.r, 0.8f);
  // The tint of a hit goes on changing from frame to frame, from 0.8 to 0.5.
  driver.frames(1);
  EXPECT_EQ(enemy->childSpriteRenderers.at(0)->color.r, 0.5f);

  // The enemy has 9 points left, so this hit is exactly enough.
  addCarrier({10, 35}, 1, 9);
  driver.frames(2);
  EXPECT_FALSE(enemy);
  EXPECT_TRUE(World::find("爆発"));
  EXPECT_EQ(texts("ScoreText"), "SCORE 250");
}

TEST_F(ShotActor, TakesOnceDamageOnce) {
  const auto first = addEnemy({5, 35}, 10), second = addEnemy({15, 35}, 10);
  const auto carrier = addCarrier({}, 1, 3);
  carrier->onceDamage = true;
  // The third stop returns to the first enemy, which must not be hurt again: both end at 10 - 3 =
  // 7.
  for (const float x : {5, 15, 5}) {
    carrier->object().setPosition({x, 35});
    driver.frames(2);
  }
  EXPECT_EQ(first->currentHp, 7);
  EXPECT_EQ(second->currentHp, 7);
}

TEST_F(ShotActor, ChangesTheSceneThreeSecondsAfterItsDeathUnlessTheStageWasLeft) {
  for (const bool leaves : {false, true}) {
    open(stage);
    const auto enemy = addEnemy({3, 35}, 1);
    enemy->deathedNextSceneName = "MainMenu";
    enemy->deathFlg = true;
    // Three seconds are 180 frames at 60 a second: at 170 the stage is still there, at 190 the
    // next scene. Opening the stage again in between must cancel the change.
    driver.frames(170);
    EXPECT_EQ(Scenes::active(), stage);
    if (leaves) open(stage);
    driver.frames(20);
    EXPECT_EQ(Scenes::active(), leaves ? stage : "MainMenu");
  }
}

TEST_F(ShotActor, BossBarFollowsTheHpAndSurvivesAMaximumOfZero) {
  const auto bar = World::find("BossHPBar");
  // Half of 10 points gives half of the 650 wide bar. With a maximum of 0 there is no ratio to
  // take, and the bar stays full.
  for (const auto& [hp, width] : {std::pair{10, 325.f}, {0, 650.f}}) {
    const auto boss = addEnemy({10, 35}, 0);
    boss->hp = boss->maxHp = hp;
    boss->bossHpBar = bar->get<Image>();
    addCarrier({10, 35}, 1, 5)->damageAfterDelete = true;
    driver.frames(2);
    EXPECT_EQ(bar->size().x, width);
    // The left edge stays at -325 while the bar shrinks, so its middle has to move with the width.
    EXPECT_EQ(bar->position().x - width / 2, -325);
    boss->deathFlg = true;
    driver.frames(1);
    EXPECT_FALSE(bar->get<Image>()->isEnabled());
  }
}

/// One enemy tile that holds power, with its middle at `place`.
Ref<TileLayer> addTile(Vec2 place, bool isBreakable) {
  const auto kind = std::make_shared<TileKind>();
  kind->shapes = {Convex::box({0, 0}, {1, 1})};
  kind->behaviours = {
      {"wall", "ShootWallTileScript",
       json{{"teamType", 2}, {"isBreakble", isBreakable}, {"damage", 4}, {"point", 30}, {"dropItem", 2}}}};
  const auto map = GameObject::make("Map");
  // The tile covers the unit square from the map's origin, so half a unit is taken off to put its
  // middle at the place.
  map->setPosition(place - Vec2{0.5f, 0.5f});
  // Index 0 stands for no tile, so a broken tile reads as 0 and the wall is kind 1.
  map->add<TileMap>()->kinds = {nullptr, kind};
  const auto layer = GameObject::make("Tiles", map)->add<TileLayer>();
  layer->fill({}, 1, 1, {1});
  layer->object().add<TileCollider>();
  return layer;
}

TEST_F(ShotActor, WallTilesBreakByTeamAndKindOfContact) {
  // A trigger of the other team breaks even a tile that is not breakable, and an item drops. A
  // solid touch breaks only a breakable tile and drops nothing. The tile's own team never breaks
  // it.
  const struct {
    int team;
    bool isTrigger, isBreakable, breaks, drops;
  } cases[] = {{1, true, false, true, true},
               {1, false, true, true, false},
               {1, false, false, false, false},
               {2, true, true, false, false}};
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    ship->score = 0;
    const auto tiles = addTile({10, 35}, c.isBreakable);
    // Two at once must not break the tile twice.
    for (const float side : {-0.7f, 0.7f}) {
      const auto carrier = addCarrier({10 + side, 35}, c.team, 1);
      carrier->get<Collider>()->trigger = c.isTrigger;
      // Without gravity the carriers stay beside the tile, one on each side.
      carrier->object().add<Body>()->gravityScale = 0;
    }
    driver.frames(3);
    EXPECT_EQ(tiles->at({}) == 0, c.breaks);
    // The tile's 30 points must come once, although two carriers touch it.
    EXPECT_EQ(ship->score, c.breaks ? 30 : 0);
    const auto drops = World::findAll("PowerItem");
    ASSERT_EQ(drops.size(), c.drops ? 1u : 0u);
    if (c.drops) {
      EXPECT_EQ(drops[0]->worldPosition(), Vec3(10, 35));
    }
    // Tiles and carriers are removed and a frame is run, so that the next case does not collide
    // with them.
    tiles->map().object().destroy();
    for (const auto& carrier : World::findAll("Carrier")) carrier->destroy();
    driver.frames(1);
  }
}

TEST_F(ShotShip, IsHurtAndStoppedByAWall) {
  addTile(shipPlace() + Vec2{2, 0}, true);
  driver.key("right", 30);
  EXPECT_EQ(ship->currentHp, 16);
  // The tile begins at x 11.5, so the ship may come only just past that edge.
  EXPECT_LT(shipPlace().x, 11.6f);
}

TEST_F(ShotShip, FollowsKeysAndFingerAtItsSpeedAndStaysOnTheScreen) {
  driver.key("up", 10);
  EXPECT_NEAR(shipPlace().y, 24 + 1.65f, 0.01f);
  driver.drag({0, 0}, {-100, -100}, 11);
  EXPECT_NEAR(shipPlace().x, 10 - 2.25f, 0.01f);
  // A diagonal drag moves each axis by the same 2.25.
  EXPECT_NEAR(shipPlace().y, 24 + 1.65f - 2.25f, 0.01f);

  for (int i = 0; i < 30; i++) driver.press("SpeedPlusButton");
  EXPECT_EQ(texts("SpeedText"), "40");
  // The speed is the shown number divided by 1000. The 45 presses below are more than the 39 steps
  // from 40 down to 1, where it stops.
  EXPECT_NEAR(ship->control->spd, 0.04f, 1e-5f);
  driver.key("right", 60);
  EXPECT_NEAR(shipPlace().x, shooter::airspace.right, 0.01f);
  for (int i = 0; i < 45; i++) driver.press("SpeedMinusButton");
  EXPECT_EQ(texts("SpeedText"), "1");
}

TEST_F(ShotShip, PicksUpItemsBeyondItsStartingAmounts) {
  for (const char* item : {"Life", "Power", "Bomb", "Score"})
    Templates::create(fmt::format("TaviShot/Item/{}Item", item), World::find("EffectBox"), shipPlace());
  driver.frames(3);
  EXPECT_EQ(texts("HPText"), std::string(23, 'I'));
  EXPECT_EQ(texts("PowerText"), "POWER ●●");
  EXPECT_EQ(texts("BombText"), "BOMB ★★★★");
  EXPECT_EQ(texts("ScoreText"), "SCORE 100");
  // Two marks of power match index 1 of the powers.
  EXPECT_TRUE(ship->powers[1]->isActive());
  EXPECT_FALSE(ship->powers[2]->isActive());
  EXPECT_FALSE(World::find("LifeItem"));
}

TEST_F(ShotShip, BombsComeOneAtATimeAndClearTheScreen) {
  ship->bomb = 2;
  const auto enemy = addEnemy({16, 42}, 100);
  const auto shot = addBeam("BigOrb", {4, 30});
  driver.press("BombButton");
  // Pressed while the first bomb is still at work, so it must not spend the second.
  driver.key("space");
  EXPECT_EQ(ship->bomb, 1);
  driver.untilGone("Bomb", 60);
  // One bomb takes 80 of the 100 points and removes the enemy's shot.
  EXPECT_EQ(enemy->currentHp, 20);
  EXPECT_FALSE(shot);
  driver.key("space");
  driver.untilGone("Bomb", 60);
  driver.key("space");
  EXPECT_FALSE(World::find("Bomb"));
  EXPECT_EQ(ship->bomb, 0);
}

TEST_F(ShotShip, FliesOnWhenTheTimeIsOver) {
  ship->time = 2;
  driver.frames(5);
  EXPECT_EQ(texts("TimeText"), "TIME 0");
  EXPECT_TRUE(ship);
}

using ShotScene = ShooterTest;

TEST_F(ShotScene, ShakeEndsWhereItBegan) {
  const auto camera = World::find("MapCamera");
  GameObject::make("Shaker")->add<TaviShotCameraShakerScript>()->ShakeWithOption("0.3/20");
  driver.frames(20);
  EXPECT_NE(camera->position(), Vec3());
  driver.frames(2);
  // An exact comparison: the camera must be put back, not left with a small remainder of the
  // shake.
  EXPECT_EQ(camera->position(), Vec3());
}

TEST_F(ShotScene, TimeScaleFollowsTheRateAndEndsWithTheStage) {
  Time::setScale(0);
  driver.frames(2);
  // A stopped game must not spoil the measured rate, which later sets the scale: 30 frames a
  // second give 30 / 60 = 0.5.
  EXPECT_NEAR(World::any<TaviShotTimeScaleManager>()->fps, 60, 0.01f);
  Time::setScale(1);
  Time::setFps(30);
  driver.frames(3);
  EXPECT_NEAR(Time::scale(), 0.5f, 1e-4f);
  open("MainMenu");
  // The scale is global, so leaving the stage has to restore it.
  EXPECT_EQ(Time::scale(), 1);
}

TEST_F(ShotScene, MusicFollowsTheIndex) {
  const auto main = World::any<TaviShotMainScript>();
  const std::pair<int, const char*> cases[] = {
      {27, "UgsultBGM"}, {0, "UgsultBGM"}, {28, "MainMenuBGM"}, {8, "TaviShot1BGM"}, {-1, "MainMenuBGM"}};
  // The cases share one script, so each begins with the track of the one before.
  for (const auto& [index, track] : cases) {
    main->changeBGM(index);
    EXPECT_EQ(AudioScript::currentBGM(), track) << index;
  }
}

}  // namespace
