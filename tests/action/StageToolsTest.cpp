/*
 * Checks what the equipped items do when the attack or jump key is pressed: which objects they
 * create, how long these last and how they move the player and the things around him. A test
 * enters a long hall with one item equipped, presses the key through use() or the driver, and
 * looks the created objects up by name. References are kept across frames and tested as booleans,
 * because they turn false once their object is destroyed. Rods, needles and magnets are tried on
 * boxes and blocks that the test places itself.
 */
#include "action/ActionTest.h"
#include "action/blocks/ActionFieldUnitScript.h"
#include "action/tools/ToolParts.h"
#include "core/behaviours/ScreenEffects.h"
#include "drive/LoggedErrors.h"
#include "field/objects/FieldHeartsScript.h"

namespace {

class StageTools : public ActionTest {
protected:
  /// He stands at x = 2.5, on ground of height 1.
  void enterHall(const std::string& item, size_t width = 40) {
    // Twelve open rows above the floor leave room for jumps and for objects in the air. The item
    // is equipped after the map has been entered.
    Rows rows(12, std::string(width, '.'));
    rows.back()[2] = '@';
    rows.push_back(std::string(width, '#'));
    enter(rows);
    equip(item);
  }
  /// One press of the attack key, and the rest of the cool-down.
  void use(int frames = 12) {
    // The press lasts one frame, so use(n) advances n + 1 frames in all.
    driver.key("x", 1);
    driver.frames(frames);
  }
  static size_t count(const std::string& name) { return World::findAll(name).size(); }
  static Ref<GameObject> placeMetal(const std::string& name, Vec2 where) {
    return place("CustomMap/Cell/" + name, where);
  }
  // Tells whether the grey effect is on by looking at the post effect of the player's own camera.
  static bool isMonochrome() { return player().mapCamera->get<PostEffect>()->isEnabled(); }
};

TEST_F(StageTools, EachToolMakesItsObjectAndOnlySomeWorkInWater) {
  const struct {
    const char *item, *key, *object;
    bool worksInWater;
  } cases[] = {{"Item00019", "x", "フリーズロッド", false},
               {"Item00020", "x", "タビーキャノン", false},
               {"Item00022", "x", "鉄の剣_実体", false},
               {"Item00023", "x", "ウィップ_実体", false},
               {"Item00024", "x", "冥界のブーメラン_実体", false},
               {"Item00026", "z", "絶望_実体", true},
               {"Item00028", "z", "バリアー_実体", true},
               {"Item00029", "x", "リバウンドバブル", false},
               {"Item00031", "z", "フォアグラ_実体", false},
               {"Item00032", "x", "メルトロッド", false},
               {"Item00039", "x", "ハンマー_実体", false},
               {"Item00043", "x", "データ演出", false},
               {"Item00044", "x", "スタティックロッド", false},
               {"Item00045", "x", "ディメンションロッド", false},
               {"Item00046", "x", "マグネロッド_実体", true},
               {"Item00047", "x", "プラズマロッド_実体", false},
               {"Item20001", "x", "オワタ砲", false},
               {"Item20002", "x", "みかん箱_実体", false},
               {"Item20004", "x", "ファイアボール_実体", false}};
  // Each tool runs twice in a fresh hall, first in water and then in air. Outside water exactly
  // one object must appear; in water it may appear only for the tools marked true.
  for (const auto& one : cases)
    for (const bool inWater : {true, false}) {
      SCOPED_TRACE(one.object);
      enterHall(one.item, 12);
      // Water is simulated by one entry in the list of touched waters, so the hall needs no water
      // blocks.
      if (inWater) player().inWarterCnt.push_back(player().rig);
      driver.keyDown(one.key);
      driver.frames(2);
      EXPECT_EQ(count(one.object), !inWater || one.worksInWater ? 1u : 0u);
      // Without the release the key would still be down when the next hall is entered, and the
      // next keyDown would be no new press.
      driver.keyUp(one.key);
    }
}

TEST_F(StageTools, HeldShotsRepeatAtTheirRateAndOneShotToolsActOnce) {
  const struct {
    const char *item, *object;
    size_t made;
  } cases[] = {{"Item00020", "タビーキャノン", 4}, {"Item20001", "オワタ砲", 8}, {"Item20002", "みかん箱_実体", 1}};
  for (const auto& one : cases) {
    enterHall(one.item);
    // One unbroken press of 38 frames: the first two tools keep firing at their own rates, while
    // the box tool answers the press once.
    driver.key("x", 38);
    EXPECT_EQ(count(one.object), one.made) << one.object;
  }
}

TEST_F(StageTools, AnItemWithoutAnActionIsAnErrorButAnEmptySlotIsNot) {
  // This item stands for the empty slot, so the first use() must pass without a logged error.
  enterHall("Item00037");
  use();
  FieldMenuItems::selectItemYellow = ItemBase::create("Item00025", 1);
  // The expectation is set up after the harmless use() and covers just the second one, where the
  // message has to appear.
  const ExpectedError error("攻撃処理が作られていません");
  use();
}

TEST_F(StageTools, KeepsOnlyTheNewestBoxesAndNeedles) {
  for (const auto& [item, object, most] :
       {std::tuple("Item20002", "みかん箱_実体", 8u), std::tuple("Item00047", "プラズマロッド_実体", 4u)}) {
    enterHall(item, 12);
    // A kinematic body does not fall, so he stays at the height he is given and each new object is
    // made half a cell above the previous one.
    player().rig->type = BodyType::Kinematic;
    use();
    const auto first = World::find(object);
    // The first object has to survive until the limit is exceeded. For boxes that means nine uses
    // in all, of which the newest eight remain.
    for (unsigned i = 0; i < most; i++) {
      EXPECT_TRUE(first);
      player().object().setWorldPosition(position() + Vec2{0, 0.5f});
      use();
    }
    EXPECT_FALSE(first);
    EXPECT_EQ(count(object), most);
  }
}

TEST_F(StageTools, DashFliesLevelForTwentyTicks) {
  enterHall("Item00042");
  // The dash starts in mid-air, where a loss of height would show at once.
  driver.key("z", 8);
  driver.keyDown("x");
  driver.frames(3);
  const Vec2 start = position();
  driver.frames(10);
  // Ten frames cover 3 cells, or 0.3 a frame, so twenty ticks give the 6 cells checked further
  // down.
  EXPECT_NEAR(position().x - start.x, 3, 0.01f);
  EXPECT_NEAR(position().y, start.y, 0.01f);
  driver.frames(40);
  EXPECT_NEAR(position().x, 2.5f + 6, 0.35f);
  // His position is 1.4 when he stands on ground of height 1. The attack key is still held, so
  // this also shows that holding it starts no second dash.
  EXPECT_NEAR(position().y, 1.4f, 0.05f);
}

TEST_F(StageTools, SlideIsSafeAndGivesTheBodyBack) {
  enterHall("Item20003");
  // The thorns lie in the path between his start at 2.5 and the 11 he has to pass, so an
  // unprotected run would cost hearts.
  place("Field/Thorns", Vec2{6.5f, 1.5f});
  driver.key("x", 20);
  driver.frames(2);
  EXPECT_GT(position().x, 11);
  EXPECT_EQ(player().fhs->hp, player().fhs->maxHp);
  // Once the slide is over, the invulnerability must have ended too, and the jump below shows that
  // he can move normally again.
  EXPECT_FALSE(player().fhs->IsMuteki);
  EXPECT_NEAR(position().y, 1.4f, 0.05f);
  driver.key("z", 6);
  EXPECT_GT(position().y, 3);
}

TEST_F(StageTools, AngelBootsSlowTheFallWhileHeld) {
  enterHall("Item00041");
  driver.keyDown("z");
  // After 50 frames an ordinary jump would have ended on the ground; with the key held he is still
  // above 3.
  driver.frames(50);
  EXPECT_GT(position().y, 3);
  driver.keyUp("z");
  driver.frames(15);
  EXPECT_NEAR(position().y, 1.4f, 0.05f);
  driver.frames(150);
  EXPECT_EQ(count("エンジェルブーツ"), 0u);
}

TEST_F(StageTools, BoomerangSwapsPlacesAndEnds) {
  enterHall("Item00024");
  use(15);
  const float there = tools::entity(tools::boomerang)->worldPosition().x;
  use(1);
  // The second press puts him where the boomerang was. The tolerance allows for the movement
  // during the two frames that use(1) takes.
  EXPECT_NEAR(position().x, there, 0.35f);
  EXPECT_TRUE(isMonochrome());
  driver.frames(8);
  EXPECT_FALSE(tools::entity(tools::boomerang));
  EXPECT_FALSE(isMonochrome());
  // Control has to return to its usual target, or input would go on moving something other than
  // the player.
  EXPECT_EQ(player().transTarget, player().controlTarget);
}

TEST_F(StageTools, FireballBouncesOnUntilAWall) {
  enterHall("Item20004", 16);
  use(22);
  ASSERT_TRUE(tools::entity("ファイアボール"));
  EXPECT_GT(tools::entity("ファイアボール")->worldPosition().x, 11);
  float turn = 0;
  // The angle is read before each frame, so after the loop it holds the last value the fireball
  // had before it vanished. The limit of 16 keeps the loop finite if it never does.
  for (int left = 16; left > 0 && tools::entity("ファイアボール"); left--) {
    turn = tools::entity("ファイアボール")->angle();
    driver.frames(1);
  }
  EXPECT_FALSE(tools::entity("ファイアボール"));
  EXPECT_NEAR(World::findAll("ファイアボール演出").back()->angle(), turn, 30);
}

TEST_F(StageTools, AFrozenBubbleCarriesHimAndAMeltedOneLiftsHim) {
  for (const auto& [rod, rises] : {std::pair("フリーズロッド", false), std::pair("メルトロッド", true)}) {
    enterHall("Item00029");
    use(8);
    const auto bubble = World::find("リバウンドバブル");
    // The rod is spawned right on the bubble, which saves aiming and equipping a second item.
    tools::spawn(rod, bubble->worldPosition());
    driver.frames(3);
    player().object().setWorldPosition(bubble->worldPosition() + Vec2{0, 0.8f});
    driver.frames(30);
    EXPECT_NEAR(position().y - bubble->worldPosition().y, 0.75f, 0.1f) << rod;
    // Both rods leave a bubble that carries him about 0.75 above its centre, but only the melted
    // one may bring him above 3.
    EXPECT_EQ(position().y > 3, rises) << rod;
  }
}

TEST_F(StageTools, ANeedleInAWallHurtsUnlessHeWearsRubberBoots) {
  for (const bool wearsBoots : {false, true}) {
    enterHall("Item00047", 8);
    // The boots must not displace the rod from its slot, because the next use() still has to fire
    // the needle.
    if (wearsBoots) equip("Item00048");
    use();
    const auto needle = tools::entity("プラズマロッド");
    // He is dropped from one cell above and comes to rest half a cell over the needle, so he
    // touches it in both runs.
    player().object().setWorldPosition(needle->worldPosition() + Vec2{0, 1});
    driver.frames(15);
    EXPECT_NEAR(position().y - needle->worldPosition().y, 0.5f, 0.05f);
    EXPECT_EQ(player().fhs->hp == player().fhs->maxHp, wearsBoots);
  }
}

TEST_F(StageTools, ASecondHandballReplacesTheFirst) {
  enterHall("Item00043");
  use(14);
  const auto first = tools::entity("宇宙手鞠");
  ASSERT_TRUE(first);
  use(14);
  EXPECT_FALSE(first);
  EXPECT_EQ(count("宇宙手鞠_実体"), 1u);
}

TEST_F(StageTools, AStoppedBoxStaysStoppedWhereTheDimensionRodPutsIt) {
  enterHall("Item00044");
  const auto box = placeMetal("Metal/鉄箱", {6, 3.5f});
  use(30);
  const Vec2 stopped = box->worldPosition().xy();
  // The box was placed in the air at 3.5; still being above 3 after 31 frames means that it no
  // longer falls.
  EXPECT_GT(stopped.y, 3);

  equip("Item00045");
  use();
  // The first use of this rod takes the box out of the hall to a place far to the right.
  EXPECT_GT(box->worldPosition().x, 1000);
  const float before = position().x;
  driver.key("right", 30);
  use(30);
  // The box returns shifted by the distance he has walked in between. If he went 5 cells, a box
  // stopped at x = 6 comes back at x = 11, at its old height.
  const Vec2 moved = stopped + Vec2{position().x - before, 0};
  EXPECT_LT((box->worldPosition().xy() - moved).length(), 0.01f);

  equip("Item00044");
  use(40);
  EXPECT_NEAR(box->worldPosition().x, moved.x, 0.01f);
  // A second hit of the first rod releases the box, and it drops onto the floor, where its centre
  // rests at 1.5.
  EXPECT_NEAR(box->worldPosition().y, 1.5f, 0.05f);
  EXPECT_EQ(count("スタティックロッド") + count("ディメンションロッド"), 0u);
}

TEST_F(StageTools, RodsLeaveUnitsThatAreMarkedAsGround) {
  enterHall("Item00045");
  const auto box = placeMetal("Metal/鉄箱", {6, 1.5f});
  // The mark is set on this one box after it was placed, so the same rod that moves boxes
  // elsewhere must now leave it at x = 6.
  box->get<ActionFieldUnitScript>()->Dimationable = ActionFieldUnitScript::DimationableType::Ground;
  use();
  EXPECT_NEAR(box->worldPosition().x, 6, 0.01f);
}

TEST_F(StageTools, MagnetMovesLooseBodiesByPoleAndThePlayerAtFixedOnes) {
  using Magnetism = ActionFieldUnitScript::MagnebleType;
  // The first press gives the N pole.
  const struct {
    Magnetism magnetism;
    bool isFixed;
    int boxMoves, playerMoves;
  } cases[] = {{Magnetism::N, false, 1, 0},        {Magnetism::S, false, -1, 0},  {Magnetism::Iron, false, -1, 0},
               {Magnetism::Aluminum, false, 0, 0}, {Magnetism::Iron, true, 0, 1}, {Magnetism::N, true, 0, -1}};
  // Reduces a distance to -1, 0 or 1 and treats anything up to 0.2 as no movement. The box stands
  // to his right, so 1 means pushed away for the box but drawn closer for the player.
  const auto way = [](float distance) { return int(distance > 0.2f) - int(distance < -0.2f); };
  for (const auto& one : cases) {
    SCOPED_TRACE(int(one.magnetism));
    enterHall("Item00046", 12);
    // The loose box moves itself, while the fixed block stays and moves the player instead: iron
    // draws him in and an equal pole drives him off.
    const auto box = placeMetal(one.isFixed ? "Metal/鉄ブロック" : "Metal/鉄箱", {6.5f, 1.5f});
    box->get<ActionFieldUnitScript>()->Magneble = one.magnetism;
    driver.key("x", 6);
    EXPECT_EQ(way(box->worldPosition().x - 6.5f), one.boxMoves);
    EXPECT_EQ(way(position().x - 2.5f), one.playerMoves);
  }
}

TEST_F(StageTools, MagnetPadLiftsItsOwnPole) {
  enterHall("Item00037", 12);
  placeMetal("Electric/マグネパッドS", {6.5f, 1.5f});
  const auto box = placeMetal("Metal/鉄箱", {6.5f, 2.6f});
  box->get<ActionFieldUnitScript>()->Magneble = ActionFieldUnitScript::MagnebleType::S;
  // Equal poles repel, so the box has to rise from 2.6 to above 5 instead of settling on the pad.
  driver.frames(12);
  EXPECT_GT(box->worldPosition().y, 5);
}

}  // namespace
