/*
 * Checks the field's enemies: what hurts them, how they see, chase and shoot the player, what
 * stops them, and what they drop. Tests enter a small walled map, place an enemy at the letter
 * "a", and then either put a damaging beam beside it or let frames pass. Results are read from hit
 * points, positions and whether a Ref still holds its object. The last test needs no field and
 * only measures the odds of one drop table.
 */
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "engine/Numbers.h"
#include "field/FieldTest.h"
#include "field/objects/FieldDamageScript.h"
#include "field/objects/FieldDropBase.h"
#include "field/objects/FieldEnemyScript.h"
#include "field/objects/FieldHeartsScript.h"
#include "model/ItemBox.h"

namespace {

class Enemies : public FieldTest {
protected:
  const Rows hall{"##################", "#................#", "#@..........a....#", "#................#",
                  "##################"};

  Ref<FieldEnemyScript> enemy(const std::string& name) {
    return place("Field/Enemy/" + name, 'a', "NPCBox")->get<FieldEnemyScript>();
  }
  /// As a tool would shoot it, at the enemy's left side.
  static Ref<FieldProjectile> beamAt(const FieldEnemyScript& target, int damage) {
    const auto beam = GameObject::make("Beam");
    beam->setPosition(target.object().worldPosition() - Vec3{0.6f, 0});
    beam->add<BoxCollider>()->trigger = true;
    const auto source = beam->add<FieldDamageScript>();
    source->damageValue = damage;
    source->team = FieldDamageScript::TEAM_MIKATA;
    return beam->add<FieldProjectile>();
  }
};

TEST_F(Enemies, HitsCountUnlessSomethingProtects) {
  using Set = std::function<void(FieldEnemyScript&, FieldProjectile&)>;
  // The enemy starts with 3 hit points and the beam takes 1, so 2 means hit and 3 means protected.
  // The fate of the beam is separate: it may pass through after a hit, or vanish without doing
  // harm.
  const struct {
    const char* name;
    Set set;
    int hp;
    bool beamStays, knockedBack;
  } cases[] = {
      {"plain", [](auto&, auto&) {}, 2, false, true},
      {"piercing", [](auto&, auto& beam) { beam.notSyoutotsuDestroy = true; }, 2, true, true},
      {"steady", [](auto& foe, auto&) { foe.knockBackable = false; }, 2, false, false},
      {"ice on ice", [](auto&, auto& beam) { beam.isIceBeam = true; }, 3, true, false},
      {"invulnerable", [](auto& foe, auto&) { foe.muteki = true; }, 3, true, false},
      {"an enemy's shot",
       [](auto&, FieldProjectile& beam) { beam.get<FieldDamageScript>()->team = FieldDamageScript::TEAM_ENEMY; }, 3,
       false, false},
  };
  for (const auto& c : cases) {
    enter(hall);
    const auto foe = enemy("シャーベットソーダ");
    driver.frames(1);
    const auto beam = beamAt(*foe, 1);
    c.set(*foe, *beam);
    driver.frames(5);
    EXPECT_EQ(foe->hp, c.hp) << c.name;
    EXPECT_EQ(bool(beam), c.beamStays) << c.name;
    EXPECT_EQ(foe->object().worldPosition().x > at('a').x + 0.5f, c.knockedBack) << c.name;
  }
}

TEST_F(Enemies, TheBossDropsTheGloveOnceAndThePlayerPicksItUp) {
  enter(hall);
  const auto boss = enemy("ボスさいたま");
  driver.frames(1);
  // Two deadly beams overlap the boss before a frame has run, so both can strike in the same one.
  // The drop must still appear a single time.
  beamAt(*boss, 99);
  beamAt(*boss, 99);
  driver.frames(2);
  EXPECT_FALSE(boss);
  EXPECT_EQ(World::findAll("宝箱_パワーブレスレット").size(), 1u);
  // 95 frames are 11.4 tiles, from x = 1.5 to 12.9, just across the boss's place at 12.5. The
  // chest's object name differs from the name of the item that the message shows.
  walk(direction::right, 95);
  driver.untilText("パワーグローブ", 60);
  EXPECT_TRUE(CommonStatus::itemBox->ExistsItem("Item00015"));
}

TEST_F(Enemies, AFlowerCanBeHurtOnlyAwakeAndBurnsAway) {
  enter(hall);
  const auto flower = enemy("覗き花");
  EXPECT_TRUE(flower->muteki);
  // Ends at x = 9.9, 2.6 tiles from the flower, which is near enough to wake it and end its
  // invulnerability.
  walk(direction::right, 70);
  EXPECT_TRUE(World::find("FoundImage"));
  beamAt(*flower, 2);
  driver.frames(3);
  EXPECT_FALSE(flower);
  EXPECT_TRUE(World::find("BurningImage"));
  driver.untilGone("BurningImage", 45);
}

TEST_F(Enemies, AGunnerFiresOnlyAfterSeeingThePlayerAndPillarsStopHisShots) {
  tile('|', "物マップ", "StatusTileScript", {{"beamStop", true}});
  enter({"############", "#..........#", "#@.....|..a#", "############"});
  enemy("裏オワタ");
  // untilObject throws when its frames run out, so the expected exception means that no bullet
  // appeared in 100 frames.
  EXPECT_THROW(driver.untilObject("Bullet", 100), DriveError);
  // Brings the player to about x = 6.8, directly before the pillar that spans 7 to 8. The gunner
  // at 10.5 sees him and fires, but the shots end at the pillar. Moved to its other side, at 8.5,
  // he is hit.
  walk(direction::right, 44);
  driver.untilObject("Bullet", 50);
  driver.frames(60);
  EXPECT_EQ(player().fhs->hp, 3);
  player().object().setWorldPosition(at('|') + Vec2{1, 0});
  driver.frames(55);
  EXPECT_EQ(player().fhs->hp, 2);
}

TEST_F(Enemies, AChaserHurtsOnContactOrFallsOffACliffOnItsWay) {
  // No meaning has been given to "x" yet, so it is free ground and the chaser gets through. The
  // tile defined below applies from the next `enter` on and turns the same map into one with a
  // cliff in the way.
  enter({"#######", "#.@.xa#", "#######"});
  enemy("裏モララー");
  driver.frames(60);
  EXPECT_EQ(player().fhs->hp, 2);

  tile('x', "ギミックマップ", "StatusTileScript", {{"cliff", true}});
  enter({"#######", "#.@.xa#", "#######"});
  enemy("裏モララー");
  driver.untilGone("裏モララー", 60);
  EXPECT_EQ(player().fhs->hp, 3);
}

TEST_F(Enemies, WanderersKeepOutOfPits) {
  tile('x', "ギミックマップ", "StatusTileScript", {{"cliff", true}});
  // The pits leave the enemy a pocket of two by two cells, and the player stands in a room of his
  // own, so no chase interferes. Its wandering is random, hence the long run of 3000 frames.
  enter({"######", "#xxxx#", "#x.ax#", "#x..x#", "#xxxx#", "######", "#@...#", "######"});
  const auto foe = enemy("シャーベットソーダ");
  driver.frames(3000);
  EXPECT_TRUE(foe);
}

TEST_F(Enemies, StandDuringABattle) {
  enter({"#######", "#.@...#", "#....a#", "#######"});
  const auto foe = enemy("裏モララー");
  driver.frames(5);
  const Vec3 place = foe->object().worldPosition();
  CommonStatus::battleFlg = true;
  driver.frames(100);
  EXPECT_EQ(foe->object().worldPosition(), place);
  CommonStatus::battleFlg = false;
  // The second half shows that the enemy had a reason to move, so its standing still was due to
  // the battle.
  driver.frames(60);
  EXPECT_NE(foe->object().worldPosition(), place);
}

TEST_F(Enemies, EveryDropTableHasItsEnemyAndItsPickUps) {
  enter(hall);
  // With an empty list the loop would pass without checking anything.
  ASSERT_FALSE(FieldDropBase::all().empty());
  for (const FieldDropBase& table : FieldDropBase::all()) {
    EXPECT_EQ(enemy(table.name)->FieldDropClassName, table.className);
    for (const auto& entry : table.entries) EXPECT_TRUE(place(entry.path, 'a')) << entry.path;
  }
  // Gives the placed enemies and pick-ups a moment to run, beyond merely being created.
  driver.frames(2);
}

TEST(Drops, ComeByTheirChanceAndWeight) {
  random::seed(1);
  std::map<std::string, int> drawn;
  // The expected counts add up to 10,100, one draw in ten, divided 80 : 20 : 1; that is why
  // 101,000 draws give round numbers. The margins are about three and a half standard deviations,
  // and the fixed seed keeps the result the same from run to run.
  for (int i = 0; i < 101000; i++) drawn[FieldDropBase::find("FieldDrop00005")->draw()]++;
  EXPECT_NEAR(drawn["DropItem/Common/宝箱_ブルーマテリアル"], 8000, 300);
  EXPECT_NEAR(drawn["DropItem/Common/宝箱_パープルマテリアル"], 2000, 150);
  EXPECT_NEAR(drawn["DropItem/Rare/宝箱_メルトジェル"], 100, 35);
}

}  // namespace
