/*
 * Plays the objects that react on a field, such as switches, plates, crates and moving ground, in
 * small rooms drawn as rows of characters. A test places objects at letters of the drawing, lets
 * the player or a beam touch them for some frames and checks what appeared, moved or vanished. The
 * callback given to enter runs again on reload, so the Refs it captures then point at the new
 * objects, while saved flags and static state carry over.
 */
#include "core/status/Field.h"
#include "core/status/Position.h"
#include "field/FieldTest.h"
#include "field/objects/FieldTrapBasicSwitchScript.h"
#include "field/objects/FieldTrapMoveGroundScript.h"
#include "field/objects/FieldTrapSwitchScript.h"
#include "field/objects/School.h"
#include "field/objects/SmallObjects.h"
#include "field/objects/TrapPieces.h"

namespace {

using Switch = FieldTrapBasicSwitchScript;

class Traps : public FieldTest {
protected:
  // Asks the save rather than the switch: the flag goes in with its code and group, and the load
  // fills in isFlg.
  static bool isSavedOn(const std::string& code) {
    EventFlag flag{.flgCode = code, .saveGroup = trapSaveGroup, .saveInfo = {}};
    SaveManager::secureLoadForEventData(flag);
    return flag.isFlg;
  }
  // Lays a weightless projectile on the tile instead of letting it fly. The frames before destroy
  // let the contact be noticed, those after it let the objects react to its going.
  void shootAt(char letter, bool isSolid = false) {
    const auto beam = GameObject::make("Beam");
    beam->setPosition(at(letter));
    beam->add<Body>()->gravityScale = 0;
    beam->add<BoxCollider>()->trigger = !isSolid;
    beam->add<FieldProjectile>();
    driver.frames(2);
    beam->destroy();
    driver.frames(2);
  }
};

// bridge is shown while the switch is on, bars while it is off. At 0.12 tiles a frame, 16 frames
// make 1.92 of the two tiles to the switch, so the player stops on it and toggles it once.
TEST_F(Traps, ASwitchTogglesItsObjectsAndIsRememberedByItsFlag) {
  Ref<GameObject> bridge, bars;
  enter({"#######", "#@.a..#", "#b...c#", "#######"}, [&] {
    const auto script = place("Field/Switch", 'a')->get<Switch>();
    script->targetObj = bridge = place("Field/Bars", 'b');
    script->OnObj = bars = place("Field/Bars", 'c');
    script->flgName = "TestSwitch";
  });
  EXPECT_TRUE(!bridge->isActive() && bars->isActive());
  walk(direction::right, 16);
  EXPECT_TRUE(bridge->isActive() && !bars->isActive());
  reload();
  EXPECT_TRUE(bridge->isActive() && World::find("OnImage"));
  shootAt('a');
  EXPECT_FALSE(bridge->isActive() || isSavedOn("TestSwitch"));
}

// The shared switchGroupObj makes the two exclusive: turning second on turns first off and clears
// its saved flag. With judgeBody off, first ignores the player crossing it but still answers to
// the beam.
TEST_F(Traps, OneSwitchOfAGroupIsOnAndBodiesCountOnlyWhereAskedFor) {
  Ref<Switch> first, second;
  enter({"########", "#@.a..b#", "########"}, [&] {
    first = place("Field/Switch", 'a')->get<Switch>();
    second = place("Field/Switch", 'b')->get<Switch>();
    first->switchGroupObj = second->switchGroupObj = World::find("OBJBox");
    first->flgName = "TestFirst";
    first->judgeBody = false;
  });
  walk(direction::right, 26);
  EXPECT_FALSE(first->getFlg());
  shootAt('a');
  EXPECT_TRUE(isSavedOn("TestFirst"));
  walk(direction::right, 16);
  EXPECT_TRUE(second->getFlg());
  EXPECT_FALSE(first->getFlg() || isSavedOn("TestFirst"));
}

// The letters end in a, a because a second hit on the switch that is already on must leave the
// water at its height.
TEST_F(Traps, WaterGoesToTheHeightOfTheLastSwitch) {
  Ref<GameObject> water;
  enter({"######", "#..b.#", "#....#", "#....#", "#@.a.#", "######"}, [&] {
    water = GameObject::make("水面");
    for (const char letter : {'a', 'b'})
      place("Field/WaterSwitch", letter)->get<Switch>()->switchGroupObj = World::find("OBJBox");
  });
  for (const char letter : {'b', 'a', 'a'}) {
    shootAt(letter);
    driver.frames(30);
    EXPECT_FLOAT_EQ(water->worldPosition().y, at(letter).y);
  }
}

// Each plate lists the other as its brother, and the reward needs both pressed. Once given it
// stays, even when pushing the crate on releases the first plate.
TEST_F(Traps, CratesOnAllPlatesGiveTheRewards) {
  Ref<GameObject> prize, bars, spare;
  Ref<FieldTrapSwitchScript> plate;
  enter({"########", "#@a.b..#", "#c..d.e#", "#f.....#", "########"}, [&] {
    place("Field/Crate", 'a');
    spare = place("Field/Crate", 'c');
    prize = place("Field/IceBlock", 'e');
    bars = place("Field/Bars", 'f');
    plate = place("Field/Plate", 'b')->get<FieldTrapSwitchScript>();
    const auto other = place("Field/Plate", 'd')->get<FieldTrapSwitchScript>();
    plate->brothersTrap = {other};
    other->brothersTrap = {plate};
    plate->housyuObjs = other->housyuObjs = {prize->add<FieldTrapHousyuScript>()};
    plate->housyuHideObjs = other->housyuHideObjs = {bars};
  });
  // Steps of 4 frames, under half a tile, stop the crate while it still lies on the plate; one
  // long walk could push it across.
  for (int steps = 0; steps < 20 && !plate->flg; steps++) walk(direction::right, 4);
  ASSERT_TRUE(plate->flg);
  EXPECT_FALSE(prize->isActive());
  spare->setWorldPosition(at('d'));
  driver.frames(2);
  EXPECT_TRUE(prize->isActive() && !bars->isActive());
  walk(direction::right, 40);
  EXPECT_FALSE(plate->flg);
  EXPECT_TRUE(prize->isActive());
}

TEST_F(Traps, AJarMovesOnlyWithTheGloveAndFallsOffACliff) {
  Ref<GameObject> jar;
  tile('x', "ギミックマップ", "StatusTileScript", {{"cliff", true}});
  enter({"#######", "#@a.x.#", "#######"}, [&] { jar = place("Field/Jar", 'a'); });
  walk(direction::right, 30);
  EXPECT_FLOAT_EQ(jar->worldPosition().x, at('a').x);
  giveItem(driver, "Item00015", 1);
  reload();
  // The loop ends as soon as the Ref turns false, which it does when the jar is destroyed.
  for (int steps = 0; steps < 30 && jar; steps++) walk(direction::right, 3);
  EXPECT_FALSE(jar);
}

// Without isSaveFileFlg the mark lives in the static saveDic and lasts as long as the process;
// with it the mark goes to the save file.
TEST_F(Traps, ADestroyedObjectStaysGoneForTheProcessOrForGood) {
  Ref<FieldTrapSaveDestroyScript> passing, lasting;
  enter({"#####", "#@ab#", "#####"}, [&] {
    passing = place("Field/IceBlock", 'a')->add<FieldTrapSaveDestroyScript>();
    passing->flgName = "TestPassing";
    lasting = place("Field/IceBlock", 'b')->add<FieldTrapSaveDestroyScript>();
    lasting->flgName = "TestLasting";
    lasting->isSaveFileFlg = true;
  });
  passing->SaveFlg(true);
  lasting->SaveFlg(false);
  reload();
  EXPECT_FALSE(passing || lasting);
  // Has the effect of a restart: passing comes back, lasting does not.
  FieldTrapSaveDestroyScript::saveDic.clear();
  reload();
  EXPECT_TRUE(passing && !lasting);

  // Nor does it push whoever begins where it stood.
  CommonStatus::setFieldAndMapPotision(scene, at('b').x, at('b').y, 0);
  reload();
  EXPECT_NEAR(position().x, at('b').x, 0.01f);
}

// The ground moves 0.05 a frame: 60 frames make 3 tiles, and the 30 after the pause take 1.5 back.
// Had the 20 frames of fieldStop counted too, the player would be at 0.5.
TEST_F(Traps, MovingGroundCarriesThePlayerThereAndBackAndLeavesHimWhenItGoes) {
  enter({"########", "#.@....#", "########"});
  const auto ground = place("Field/MovingGround", '@');
  driver.frames(60);
  EXPECT_NEAR(position().x, at('@').x + 3, 0.15f);
  CommonStatus::fieldStop = true;
  driver.frames(20);
  CommonStatus::fieldStop = false;
  driver.frames(30);
  EXPECT_NEAR(position().x, at('@').x + 1.5f, 0.2f);
  ground->destroy();
  driver.frames(20);
  EXPECT_NEAR(position().x, at('@').x + 1.5f, 0.25f);
}

TEST_F(Traps, MovingGroundFollowsItsSettings) {
  using Ground = FieldTrapMoveGroundScript;
  // Reports a wall at all times, so the ground turns round at once and goes left.
  struct Wall : FieldBlockSensor {
    bool IsTouchingWall() const override { return true; }
  };
  // ground and player are the expected shifts along x, positive to the right. A ground that moves
  // makes 1 tile in the 20 frames.
  const struct {
    const char* name;
    std::function<void(Ground&)> set;
    float ground, player;
  } cases[] = {
      {"no rider", [](Ground& g) { g.isNotGround = true; }, 1, 0},
      {"no direction goes on",
       [](Ground& g) {
         // The first leg is used up after 0.2, so 1 is reached only if DIRECT_NONE keeps the old
         // direction.
         g.moveDirect = {direction::right, Ground::DIRECT_NONE};
         g.moveValue = 0.2f;
       },
       1, 1},
      {"standing", [](Ground& g) { g.SetMoveType(Ground::MoveType::NoMove); }, 0, 0},
      {"turned by a sensor",
       [](Ground& g) {
         g.SetMoveType(Ground::MoveType::UseSensor);
         g.wallRightSensor = g.object().add<Wall>();
       },
       -1, -1},
      {"never seen",
       [](Ground& g) {
         g.movableType = Ground::MovableType::InCameraStart;
         g.object().setPosition(g.object().position() + Vec3{0, 90});
       },
       0, 0},
      {"seen", [](Ground& g) { g.movableType = Ground::MovableType::InCameraOnly; }, 1, 1},
  };
  for (const auto& c : cases) {
    enter({"#########", "#...@...#", "#########"});
    const auto ground = place("Field/MovingGround", '@');
    c.set(*ground->get<Ground>());
    driver.frames(20);
    EXPECT_NEAR(ground->worldPosition().x - at('@').x, c.ground, 0.15f) << c.name;
    EXPECT_NEAR(position().x - at('@').x, c.player, 0.15f) << c.name;
  }
}

// The first touch, without the item, settles the matter until the field is loaded again. The later
// 25 frames would carry the player 3 tiles, through the opening, if there were one.
TEST_F(Traps, OnlyTheFirstTouchOpensACrackOrIronDoor) {
  for (const auto& [path, item] : {std::pair{"Field/CrackedWall", "Item00049"}, {"Field/IronDoor", "Item00082"}}) {
    enter({"#######", "#.@a..#", "#######"}, [this, path = path] { place(path, 'a'); });
    walk(direction::right, 10);
    giveItem(driver, item, 1);
    walk(direction::left, 5);
    walk(direction::right, 25);
    EXPECT_LT(position().x, at('a').x) << path;
    reload();
    walk(direction::right, 25);
    EXPECT_GT(position().x, at('a').x) << path;
  }
}

TEST_F(Traps, BoxesRideConveyorsAndFallOffCliffs) {
  tile('>', "ギミックマップ", "CharaMoveTileScript", {{"moveDirect", direction::right}});
  tile('x', "ギミックマップ", "StatusTileScript", {{"cliff", true}});
  enter({"#######", "#>>>x.#", "#.....#", "#@....#", "#######"});
  const auto box = place("Field/FactoryBox", '>');
  driver.frames(20);
  EXPECT_GT(box->worldPosition().x, at('>').x + 1);
  driver.untilGone("FactoryBox", 60);
}

TEST_F(Traps, AnObjectIsGoneForTheOwnerOfItsItem) {
  enter({"####", "#@a#", "####"},
        [&] { place("Field/Bars", 'a')->add<FieldDestroyScript>()->itemClassName = "Item00015"; });
  EXPECT_TRUE(World::find("Bars"));
  giveItem(driver, "Item00015", 1);
  reload();
  EXPECT_FALSE(World::find("Bars"));
}

// A limit of 0 means no limit. Each walk covers 3.84 tiles and crosses the area once, so there are
// two chances to play.
TEST_F(Traps, ASoundAreaPlaysUpToItsLimit) {
  for (const auto& [limit, played] : {std::pair{1, 1}, {0, 2}}) {
    enter({"#######", "#@.a..#", "#######"});
    const auto area = place("Field/SoundArea", 'a')->get<FieldAudioAyeScript>();
    area->playCountMax = limit;
    walk(direction::right, 32);
    walk(direction::left, 32);
    EXPECT_EQ(area->playCount, played);
  }
}

TEST_F(Traps, ATapChangesTheBlackboardsText) {
  enter({"#######", "#..a..#", "#.....#", "#..@..#", "#######"}, [&] { place("Field/Blackboard", 'a'); });
  const auto board = World::any<SchoolKokubanScript>();
  for (int tap = 0; tap < 12; tap++) {
    const std::string before = board->kokubanTextObj->name();
    driver.press("KokubanButton");
    EXPECT_NE(board->kokubanTextObj->name(), before);
  }
  // Twelve changes leave a single text behind, so earlier ones don't pile up.
  EXPECT_EQ(board->object().getAllBelow<TextMesh>().size(), 1u);
}

// The long vowel mark becomes a bar, as vertical writing needs, and an empty line parts the
// heading from the name.
TEST(DutyBoard, WritesTheNameDownwards) {
  EXPECT_EQ(SchoolNittyokuTextScript::dutyText("タビー"), "日\n直\n\nタ\nビ\n｜");
}

// Coming from the side, the player passes below the post without setting it off; the walk up into
// it is what changes the scene.
TEST_F(Traps, ARestStandsPostSavesThePlaceAndOnlyWalkingIntoItCounts) {
  enter({"#########", "#...a...#", "#......@#", "#########"}, [&] { place("Field/RestStand", 'a'); });
  walk(direction::left, 8);
  walk(direction::up, 1);
  walk(direction::left, 9);
  ASSERT_EQ(Scenes::active(), scene);
  walk(direction::up, 8);
  driver.untilScene("KoukokuRoom", 5);
  EXPECT_EQ(CommonStatus::backSceneName, scene);
  reload();
  EXPECT_NEAR(position().x, at('a').x + 1, 0.3f);

  // So does the bench.
  walk(direction::left, 20);
  walk(direction::up, 8);
  ASSERT_TRUE(player().stop);
  reload();
  EXPECT_NEAR(position().x, at('a').x - 1.5f, 0.6f);
}

}  // namespace
