/*
 * Tests the blocks of the practice maps: what they release, when they break or melt, and how they
 * carry, push or throw the player. Most tests enter the "Blocks" or "Moving" map, find a block by
 * its name, act on it with a jump or an attack and read its state or the player's position some
 * frames later. Positions are taken from the blocks themselves, so many checks do not depend on
 * where the map puts them. Several tests compare with a start value taken after a few frames of
 * settling.
 */
#include "action/blocks/ActionFieldTriggerCounter.h"
#include "action/blocks/BlockTest.h"
#include "action/blocks/Movers.h"
#include "action/gimmicks/ActionFieldEnemyScript.h"
#include "action/tools/ToolParts.h"
#include "core/CommonFunc.h"
#include "core/status/Field.h"

namespace {

using Blocks = BlockTest;

TEST_F(Blocks, ItemBlockReleasesAsOftenAsItIsSetToAndComesToRest) {
  enter("Blocks");
  const Vec2 home = placeOf("三回");
  const ItemBlock& item = block("三回")._ItemBlock;
  // A strength of 99 is too weak to release anything, so the first jump still has to bring the
  // first coin.
  punch(home, 99);
  for (const int coins : {1, 2, 3, 3}) {
    jumpUnder("三回");
    EXPECT_EQ(ActionStage::CoinNum, coins);
    // The empty sprite must appear with the third coin, not with the fourth knock, which then adds
    // no coin.
    EXPECT_EQ(item.blockSpriteRenderer->sprite == item.emptySprite, coins == 3);
  }
  EXPECT_NEAR(placeOf("三回").y, home.y, 0.001f);
}

TEST_F(Blocks, KnockRunsOnceAndWaitsWhileTheFieldIsStopped) {
  enter("Blocks");
  GameObject& struck = *World::find("三回");
  const float home = struck.position().y;
  FieldObjStatusScript::BlockKnockAnimPlay(struck);
  // The second call comes while the first knock is running and must change nothing.
  FieldObjStatusScript::BlockKnockAnimPlay(struck);
  driver.frames(5);
  CommonStatus::fieldStop = true;
  driver.frames(5);
  // Five frames of 0.05 make 0.25. The five frames of the stopped field must not add to it.
  EXPECT_NEAR(struck.position().y, home + 0.25f, 0.001f);
  CommonStatus::fieldStop = false;
  driver.frames(6);
  // Eleven running frames are enough to end the first knock, so this call starts a new one, which
  // is at 0.05 after one frame.
  FieldObjStatusScript::BlockKnockAnimPlay(struck);
  driver.frames(1);
  EXPECT_NEAR(struck.position().y, home + 0.05f, 0.001f);
}

TEST_F(Blocks, HiddenItemBlockIsFoundOnlyByARisingHead) {
  enter("Blocks");
  const Vec2 at = placeOf("隠し");
  // An attack that is strong enough for other blocks must not uncover this one.
  punch(at);
  moveTo(at + Vec2{0, 1.5f}, 30);
  // He was dropped from above and has fallen through, which also puts him below the block for the
  // jump that follows.
  EXPECT_LT(position().y, at.y - 1);
  EXPECT_FALSE(World::find("鉄の剣"));
  jump();
  EXPECT_TRUE(World::find("鉄の剣"));
  moveTo(at + Vec2{0, 1.5f}, 30);
  // Once found, the block is solid and holds him when he is dropped on it again.
  EXPECT_GT(position().y, at.y);
}

TEST_F(Blocks, EveryContentOfTheItemBlockExists) {
  enter("Blocks");
  const auto& contents = block("三回")._ItemBlock.itemPrefabs;
  // With an empty list the loop below would check nothing and still pass.
  ASSERT_FALSE(contents.empty());
  for (const std::string& path : contents) EXPECT_TRUE(Templates::exists(path)) << path;
}

TEST_F(Blocks, TurnBlockLetsThePlayerThroughWhileItSpins) {
  enter("Blocks");
  const Vec2 at = placeOf("くるりんブロック");
  moveTo(at + Vec2{0, 1}, 10);
  // The punch hits the lower part of the block while he stands on top, so he falls as soon as it
  // begins to spin.
  punch(at - Vec2{0, 0.4f});
  driver.frames(20);
  EXPECT_LT(position().y, at.y - 1);
  driver.frames(80);
  moveTo(at + Vec2{0, 1}, 20);
  EXPECT_GT(position().y, at.y);
}

TEST_F(Blocks, ParallelBlockLoopsOrStopsAtItsLastObject) {
  enter("Blocks");
  ParallelBlock& parallel = block("ParallelBlock")._ParallelBlock;
  const auto shownAfterPunch = [&] {
    punch(placeOf("ParallelBlock"));
    std::string shown;
    // Joins the endings of all active faces, so two visible at once would give "12" and fail, as
    // would none. The first five characters of the name are cut off.
    for (const auto& face : parallel.paralellObjList) shown += face->isActive() ? face->name().substr(5) : "";
    return shown;
  };
  for (const char* face : {"2", "3", "1"}) EXPECT_EQ(shownAfterPunch(), face);
  // The loop has ended on face 1 again, so the same two steps lead to 3, where the next punch must
  // now change nothing.
  parallel.isParallelLoop = false;
  for (const char* face : {"2", "3", "3"}) EXPECT_EQ(shownAfterPunch(), face);
}

TEST_F(Blocks, BreakOrMeltByTheStrengthOfTheAttack) {
  enter("Blocks");
  struct Case {
    const char *cell, *attacker;
    int level, framesToGo;  // 0: it stays
  };
  // The limit is 100: one less does nothing, exactly 100 takes two frames and more takes one. The
  // last cell ignores even 999 from a plain attack but yields to 100 from an attacker with the
  // sword's name.
  const Case cases[] = {{"Special/ひび割れブロック", "Attack", 99, 0},
                        {"Special/ひび割れブロック", "Attack", 100, 2},
                        {"Special/ひび割れブロック", "Attack", 101, 1},
                        {"Snow/氷モララブロック", "Attack", 99, 0},
                        {"Snow/氷モララブロック", "Attack", 100, 2},
                        {"Snow/氷モララブロック", "Attack", 101, 1},
                        {"Special/ツタ", "Attack", 999, 0},
                        {"Special/ツタ", "鉄の剣_実体", 100, 1}};
  Vec2 at{3, 18};
  for (const Case& one : cases) {
    // The attacks are not removed, so every case gets its own place two cells further on.
    at.x += 2;
    const auto target = place(one.cell, at);
    attack(at, one.level, one.attacker);
    int frames = 0;
    for (; target && frames < 5; frames++) driver.frames(1);
    // A target that is still there after five frames counts as 0, which is how the table writes
    // "it stays".
    EXPECT_EQ(target ? 0 : frames, one.framesToGo) << one.cell << " " << one.level;
  }
}

TEST_F(Blocks, HeadBreaksACrackedBlockOnceAndHurtsWhoStandsOnIt) {
  enter("Blocks");
  const auto enemy = place("Enemy/マジックソーダ", placeOf("ひび割れブロック") + Vec2{0, 1});
  moveTo(placeOf("ひび割れブロック") - Vec2{0, 2});
  driver.hold("JumpButton", 4);
  driver.frames(4);
  // One block of this name has to remain on the map and one set of fragments has to appear, so the
  // head must not break a second block or break the same one twice.
  EXPECT_EQ(World::findAll("ひび割れブロック").size(), 1u);
  EXPECT_EQ(World::findAll("Fragments").size(), 1u);
  EXPECT_EQ(enemy->get<ActionFieldEnemyScript>()->hp, 0);
  driver.untilGone("Fragments", 30);
}

TEST_F(Blocks, IceSlidesThePlayerTheWayHeFaces) {
  enter("Blocks");
  const Vec2 top = placeOf("氷モララブロック") + Vec2{0, 1};
  // No key is pressed, so the direction he faces is all that decides where the ice takes him.
  player().directRight = true;
  moveTo(top, 8);
  EXPECT_GT(position().x, top.x + 0.5f);
}

TEST_F(Blocks, ClimbBlockGivesANewJump) {
  enter("Blocks");
  const auto wall = World::findAll("クライムブロック");
  moveTo(wall.back()->worldPosition().xy() - Vec2{1, 0});
  const float ground = position().y;
  float highest = ground;
  for (int i = 0; i < 4; i++) {
    // Each round presses jump again, leans against the wall and then lets go of it for a frame.
    // More than 5 cells is beyond a single jump, which stays below 4.6.
    driver.hold("JumpButton", 3);
    driver.key("right", 6);
    highest = std::max(highest, position().y);
    driver.key("left", 1);
  }
  EXPECT_GT(highest, ground + 5);
}

TEST_F(Blocks, NoteBlockSoundsAndReturnsToItsPlace) {
  enter("Blocks");
  const auto note = World::find("NoteBlock");
  const Vec3 home = note->position();
  moveTo(placeOf("NoteBlock") + Vec2{0, 1.2f}, 6);
  EXPECT_TRUE(block("NoteBlock")._OnpuBlock.IsPlaying);
  // Takes him off the block without running a frame, so that the given velocity alone moves it.
  moveTo({2.5f, 8.5f}, 0);
  note->get<Body>()->velocity = {3, 3};
  driver.frames(3);
  EXPECT_NE(note->position(), home);
  driver.frames(200);
  // The comparison is exact: the block has to be put back on its place and not merely come near
  // it, and its body must be gone by then.
  EXPECT_EQ(note->position(), home);
  EXPECT_FALSE(note->get<Body>());
}

TEST_F(Blocks, BeltsAndForceAreasPushThePlayer) {
  enter("Moving");
  for (const auto& [name, way] : {std::pair{"矢印ブロック_右", 1.0f}, {"矢印ブロック_左", -1.0f}}) {
    // Starts on the third belt of that name, one cell above its centre. Multiplying by the
    // direction below makes a push to the left count as positive too.
    const Vec2 start = World::findAll(name).at(2)->worldPosition().xy() + Vec2{0, 1};
    moveTo(start, 12);
    EXPECT_GT((position().x - start.x) * way, 0.5f) << name;
  }
  const Vec2 bottom = World::findAll("フォースブロック_上").back()->worldPosition().xy();
  moveTo(bottom, 15);
  EXPECT_GT(position().y, bottom.y + 4);
}

TEST_F(Blocks, ASeamOfTwoBeltsPushesOnce) {
  enter("Moving");
  const auto belts = World::findAll("矢印ブロック_右");
  // Half a cell from the centre he stands on two belts at once. If both pushed him, he would go
  // about twice as far in the two measured frames.
  const Vec2 middle = belts.at(2)->worldPosition().xy(), seam = middle + Vec2{0.5f, 0};
  float way[2];
  for (int i = 0; const Vec2 start : {middle, seam}) {
    moveTo(start + Vec2{0, 1}, 6);
    const float from = position().x;
    driver.frames(2);
    way[i++] = position().x - from;
  }
  EXPECT_NEAR(way[0], way[1], 0.01f);
}

TEST_F(Blocks, HeWalksAgainstTheForceOfManyBlocks) {
  enter("Moving");
  for (const float x : {18.5f, 19.5f, 20.5f, 21.5f})
    place("Move/フォースブロック_左", {x, position().y})->get<FieldObjStatusScript>()->_MoveTrigger.moveVelocity = 100;
  moveTo({17.5f, position().y});
  driver.key("right", 70);
  EXPECT_GT(position().x, 20);
}

TEST_F(Blocks, HeStandsStillWhereAStrongerPushBegins) {
  enter("Moving");
  for (const float x : {19.5f, 20.5f}) place("Move/フォースブロック_左", {x, position().y});
  moveTo({17.5f, position().y});
  driver.keyDown("right");
  driver.frames(60);
  const float edge = position().x;
  // The first block begins at x = 19, so he stops just in front of it with the key held.
  EXPECT_NEAR(edge, 18.73f, 0.2f);
  for (int i = 0; i < 60; i++) {
    driver.frames(1);
    // Checked in each frame, because jumping back and forth at the edge could look like standing
    // still if only the end were compared.
    ASSERT_NEAR(position().x, edge, 0.01f) << i;
  }
  for (const auto& block : World::findAll("フォースブロック_左"))
    if (block->worldPosition().x > 19) block->destroy();
  driver.frames(20);
  driver.keyUp("right");
  EXPECT_GT(position().x, edge + 2);
}

TEST_F(Blocks, JumpPadThrowsHigherThanAJump) {
  enter("Moving");
  const Vec2 pad = placeOf("ジャンプ台");
  // No frame runs here, so the loop sees the whole flight from the fall onto the pad. Heights
  // count from the pad itself.
  moveTo(pad + Vec2{0, 1.5f}, 0);
  float highest = 0;
  for (int i = 0; i < 40; i++) {
    driver.frames(1);
    highest = std::max(highest, position().y - pad.y);
  }
  EXPECT_GT(highest, 7);
  EXPECT_LT(highest, 12);
}

TEST_F(Blocks, SwingingPlatformsCarryThePlayer) {
  enter("Moving");
  for (const char* name : {"新型移動台", "新型移動台_木"}) {
    // The script moves a separate target object, so the offset is measured against that and not
    // against the block that holds the script.
    const auto platform = World::find(name)->get<ActionFieldSinMoveScript>()->PositionTarget;
    moveTo(platform->worldPosition().xy() + Vec2{0, 0.8f}, 10);
    const Vec2 offset = position() - platform->worldPosition().xy();
    for (int i = 0; i < 130; i++) {
      driver.frames(1);
      ASSERT_LT((position() - platform->worldPosition().xy() - offset).length(), 0.1f) << name << " " << i;
    }
  }
}

TEST_F(Blocks, SpongeSwellsInWaterAndKeepsItsSizeWithBubbles) {
  enter("Moving");
  SpongeBlock& sponge = block("スポンジ")._SpongeBlock;
  const auto size = [&] { return sponge.spongeObj->scale().x; };
  const auto shot = tools::spawn("フリーズロッド", placeOf("スポンジ"));
  driver.frames(3);
  ASSERT_TRUE(shot);
  // A dry sponge must not freeze, and the shot has to survive touching it. It is removed by hand
  // so that it cannot act on the wet sponge later.
  EXPECT_FALSE(World::find("氷柱"));
  shot->destroy();
  sponge.waterIn();
  driver.frames(120);
  // Called right before the check, so the size of 3 must not jump in the same moment.
  sponge.addMelt();
  EXPECT_NEAR(size(), 3, 0.03f);
  sponge.waterOut();
  driver.frames(50);
  sponge.addBubble();
  driver.frames(50);
  EXPECT_NEAR(size(), 2.2f, 0.03f);
  // The level is 0, so the name alone has to turn the wet sponge into an icicle. The rod is used
  // up by it.
  attack(placeOf("スポンジ"), 0, "フリーズロッド");
  driver.frames(2);
  EXPECT_TRUE(World::find("氷柱"));
  EXPECT_FALSE(World::find("フリーズロッド"));
}

TEST_F(Blocks, CounterHoldsThePlayerWhileHeIsInside) {
  enter("Moving");
  const auto area = GameObject::make("Sensor");
  area->setPosition(position());
  objectParts::triggerBox(*area, {1, 4});
  const auto counter = area->add<ActionFieldTriggerCounter>();
  counter->IsPlayerSensor = counter->IsAnyCollisionObjSensor = true;
  driver.frames(2);
  EXPECT_EQ(counter->PlayerList.size(), 1u);
  // Two entries: the player and the ground. After he has left, the ground alone stays in the list.
  EXPECT_EQ(counter->AnyCollisionObjList.size(), 2u);  // and the ground, however many tiles
  moveTo(position() + Vec2{10, 3});
  EXPECT_TRUE(counter->PlayerList.empty());
  EXPECT_EQ(counter->AnyCollisionObjList.size(), 1u);
}

TEST_F(Blocks, TemplatesHaveTheChildrenThatTheEditorWritesTo) {
  enter("Blocks");
  const std::pair<const char*, const char*> cases[] = {{"Special/アイテムブロック", "Collider"},
                                                       {"Obj/ジャンプ台", "Top"},
                                                       {"Metal/アルミ棒", "Body"},
                                                       {"Metal/アルミ線_回転", "Body"},
                                                       {"Metal/通電スイッチ", "Body/NobParent/NobRotate/NobImage"},
                                                       {"Metal/通電スイッチ", "StaticWireParent/WireRotate/Wire"},
                                                       {"Metal/通電スイッチ", "WireParent/WireRotate/Wire"},
                                                       {"Metal/送風機", "Body/ON/フォース"},
                                                       {"Enemy/プロペラブーン", "Body/ON/フォース"}};
  // The paths lead through nested children, so renaming any link in a template makes the lookup
  // fail here.
  for (const auto& [cell, child] : cases) EXPECT_TRUE(place(cell, {10, 20})->child(child)) << cell << " " << child;
}

TEST_F(Blocks, CopyOfABlockHasItsOwnParts) {
  enter("Blocks");
  const auto copy = CommonFunc::createGameObject(World::find("三回"));
  const ItemBlock& item = copy->get<FieldObjStatusScript>()->_ItemBlock;
  EXPECT_EQ(item.panchableCntMax, 3);
  // The copy must refer to its own renderer. If it kept the one of the source, knocking the copy
  // empty would change the picture of the other block.
  EXPECT_EQ(item.blockSpriteRenderer, copy->get<SpriteRenderer>());
}

}  // namespace
