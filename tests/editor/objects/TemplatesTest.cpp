/*
 * Checks how terrain, signs and texts from the catalogue behave when the player or a shot meets
 * them in a hall. Objects are put at lettered cells, the driver runs frames or holds keys, and
 * then positions, hearts, pages or active children are compared. The player and the hall last
 * through a whole test, so loops over several objects destroy each one before the next takes its
 * cell.
 */
#include "editor/objects/ObjectTest.h"
#include "engine/Strings.h"
#include "field/FieldNpcScript.h"

namespace {

class StageTerrain : public ObjectTest {
protected:
  StageTerrain() { enter(hall); }

  /// Drops the player onto the cell 'c'; true when he stays up there.
  bool holdsPlayer() {
    // The drop starts 1.6 above the middle of the cell, and 40 frames are enough to land or to
    // fall through. Tests also use this just to get the player onto an object.
    putPlayer(at('c') + Vec2{0, 1.6f});
    driver.frames(40);
    return position().y > at('c').y;
  }
  std::vector<std::string> pages(const GameObject& sign, const char* face) const {
    return sign.child(face)->get<FieldNpcScript>()->simpleMessages;
  }
};

TEST_F(StageTerrain, HoldsThePlayerAsItsDescriptionSays) {
  for (const auto& [id, holds] : {std::pair{"1", true},
                                  {"21", true},
                                  {"41", true},
                                  {"14", false},
                                  {"15", false},
                                  {"S1", true},
                                  {"S2", true},
                                  {"S5", false},
                                  {"S8", false},
                                  {"S9", true},
                                  {"SA", true},
                                  {"SB", false},
                                  {"SD", false},
                                  {"MJ3", true},
                                  {"MJ", false},
                                  {"BGO3", false},
                                  {"S", false},
                                  {"CZ", false}}) {
    const auto object = put(id);
    EXPECT_EQ(holdsPlayer(), holds) << id;
    object->destroy();
  }
}

TEST_F(StageTerrain, OnlyStepsAreEnteredFromBelow) {
  struct Case {
    std::string id;
    Choices choices;
    bool isEntered;
  };
  for (const Case& c : {Case{"S9", {}, true}, Case{"S2", {}, false}, Case{"MJ3", {}, true},
                        Case{"MJ3", {{"判定特性", "ぶつかる"}}, false}}) {
    // Above the player's head but within reach of his jump.
    const Vec2 above = at('@') + Vec2{0, 1.2f};
    const auto object = spawn(c.id, settings(c.id, c.choices).get(), above);
    driver.key("z", 15);
    driver.frames(30);
    // Being higher than the object after the jump means that he came through it from below and
    // stayed on top.
    EXPECT_EQ(position().y > above.y, c.isEntered) << c.id;
    object->destroy();
    // Gives the player time to fall back to the floor, where the next jump has to start.
    driver.frames(30);
  }
}

TEST_F(StageTerrain, SlopesTurnABouncingShot) {
  // from is the side that the shot comes from, way the sign that its vertical speed must have
  // afterwards. For "10" it starts 1.5 to the left, flies right and must leave upwards.
  for (const auto& [id, from, way] :
       {std::tuple{"10", -1.0f, 1.0f}, {"11", -1.0f, -1.0f}, {"12", 1.0f, -1.0f}, {"13", 1.0f, 1.0f}}) {
    const auto slope = put(id);
    const auto shot = shoot(at('c') + Vec2{from * 1.5f, 0}, {-from * 0.2f, 0});
    shot->boundableCnt = 1;
    shot->isBubbleBeam = true;
    driver.frames(9);
    // The product is positive only if both signs agree; a shot that was not turned has 0 and
    // fails.
    EXPECT_GT(shot->spdY * way, 0) << id;
    slope->destroy();
    shot->object().destroy();
  }
}

TEST_F(StageTerrain, ASignSplitsItsTextIntoPagesAndFaces) {
  using Pages = std::vector<std::string>;
  const std::string blank = "なにも書かれていない";
  struct Case {
    std::string text;
    Pages front, back;
  };
  // Empty pages are dropped, and a face with none left shows the blank text. Text in {{}} belongs
  // to the back; without it both faces show the same. The front loses such parts only at the end
  // of the text: with 中 between them it keeps everything, braces included. Braces that are empty
  // or hold a line break count as plain text. Of 13 pages 11 remain.
  const Case cases[] = {{"", {blank}, {blank}},
                        {"[page][page]", {blank}, {blank}},
                        {"A[page][page]B", {"A", "B"}, {"A", "B"}},
                        {"{{赤}}", {blank}, {"赤"}},
                        {"前{{あ}}{{い}}", {"前"}, {"あい"}},
                        {"前{{あ}}中{{い}}", {"前{{あ}}中{{い}}"}, {"あい"}},
                        {"{{a\nb}}{{}}", {"{{a\nb}}{{}}"}, {"{{a\nb}}{{}}"}},
                        {text::join(Pages(13, "x"), "[page]"), Pages(11, "x"), Pages(11, "x")},
                        {"{{" + std::string(200000, 'x') + "}}", {blank}, {std::string(200000, 'x')}}};
  for (const Case& c : cases) {
    const auto sign = write("K", c.text);
    EXPECT_EQ(pages(*sign, "表看板"), c.front);
    EXPECT_EQ(pages(*sign, "裏看板"), c.back);
  }
}

TEST_F(StageTerrain, ASignIsReadByWalkingIntoIt) {
  write("K", "こんにちは{{赤い看板だ}}", 'a');
  driver.key("right", 30);
  driver.untilText("こんにちは");
}

TEST_F(StageTerrain, OnlyTheMidnightStoneTurnsASignRed) {
  for (const auto& [stone, turnsRed] : {std::pair{"O1", false}, {"O3", true}}) {
    putPlayer(at('@'));
    const auto sign = write("K", "", 'b'), kicked = put(stone, {}, 'a');
    driver.key("right", 12);
    putPlayer(at('c') + Vec2{-3, 1});
    driver.frames(20);
    // The back face is the one that {{}} fills; its being active is what counts as red here,
    // whatever its text.
    EXPECT_EQ(sign->child("裏看板")->isActive(), turnsRed) << stone;
    sign->destroy();
    kicked->destroy();
  }
}

TEST_F(StageTerrain, ThePlayerCanJumpOffASign) {
  write("K", "");
  // Also the step that brings the player onto the sign and to rest, so the height below is that of
  // standing.
  ASSERT_TRUE(holdsPlayer());
  const float standing = position().y;
  driver.key("z", 4);
  EXPECT_GT(position().y, standing + 0.3f);
}

TEST_F(StageTerrain, TextsShowAtMost3000CharactersWhateverTheirTags) {
  for (const char* id : {"MJ", "MJ2", "MJ3"}) {
    EXPECT_EQ(write(id, std::string(3500, 'x'))->getBelow<TextMesh>()->text.size(), 3000u);
    // Sizes that are huge, negative or no number, tags that are cut off or closed without being
    // opened, and bytes that are not UTF-8. Nothing is compared: they have to get through being
    // set and drawn.
    for (const char* broken : {"<size=1000>大<size=1e30><size=nan><size=-4>", "</b><color=#12<b>", "<color=>\xff\xc3"})
      write(id, broken);
  }
  driver.frames(2);
  const auto picture = std::filesystem::path(testing::TempDir()) / "stage-texts.png";
  driver.shot(picture);
  std::filesystem::remove(picture);
}

TEST_F(StageTerrain, ATextHurtsOnlyWithADamageAmount) {
  const int full = hearts().hp;
  put("MJ3", {{"判定特性", "とおりぬける"}}, '@');
  driver.frames(5);
  EXPECT_EQ(hearts().hp, full);
  // The first text stays in the same place, so the loss of exactly 2 is the work of the second
  // alone.
  put("MJ3", {{"判定特性", "とおりぬける"}, {"ダメージ量", "2"}}, '@');
  driver.frames(5);
  EXPECT_EQ(hearts().hp, full - 2);
}

TEST_F(StageTerrain, ASensingTextCarriesThePlayerOff) {
  const auto floor = put("MJ4")->child("Shaft/検知移動文字");
  driver.frames(10);
  // Ten frames without a player leave it in its cell, so the movement below is caused by his
  // landing.
  EXPECT_EQ(where(*floor), at('c'));
  ASSERT_TRUE(holdsPlayer());
  EXPECT_GT(where(*floor).x, at('c').x + 1.5f);
  // The player kept up with the text rather than being left behind where he landed.
  EXPECT_NEAR(position().x, where(*floor).x, 0.8);
}

}  // namespace
