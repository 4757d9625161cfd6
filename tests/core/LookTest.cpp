/*
 * Builds pieces of the interface on the emptied board of the Gallery scene, lets the game run some
 * frames and measures the outcome. Layout and text sizes settle while frames run, so a test has to
 * step the driver between a change and its check. Faults come from the same search for overlaps,
 * tiny buttons and overflowing parts, joined into one text that is empty when nothing was found.
 * Sounds are caught by replacing look::playEffect for the length of a test.
 */
#include "core/look/Look.h"

#include <gtest/gtest.h>

#include "core/look/Setup.h"
#include "drive/Check.h"
#include "drive/GameDriver.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Screen.h"
#include "engine/sound/Recipe.h"
#include "engine/sound/Sound.h"

namespace {

class LookTest : public testing::Test {
protected:
  // One frame lets the scene come up before its board is searched for and cleared. The old sound
  // function is kept for TearDown.
  void SetUp() override {
    driver.frames(1);
    board = World::find("Boad");
    for (const auto& part : board->children()) part->destroy();
    playEffect = std::exchange(look::playEffect, [this](const std::string& effect) { sounds.push_back(effect); });
  }
  // The replacement writes into this fixture, so it must not stay in place once the test is over.
  void TearDown() override { look::playEffect = playEffect; }
  std::string faults() {
    // Twenty frames give the layout time to settle before it is judged.
    driver.frames(20);
    std::string all;
    for (const auto& fault : interfaceFaults()) all += fault + "\n";
    return all;
  }
  GameDriver driver{{.firstScene = "Gallery"}};
  Ref<GameObject> board;
  std::vector<std::string> sounds;
  std::function<void(const std::string&)> playEffect;
};

// The message has one short line at first, then nine and then eighteen long sentences more. The
// window may grow and the letters may shrink down to 17, but the text must stay clear of the
// button below it and the window must still fit the canvas.
TEST_F(LookTest, ADialogFitsItsWords) {
  std::string words = "短い";
  float before = 0;
  for (int i = 0; i < 3; i++) {
    const auto root = look::group(board, "Popup", {});
    const auto window =
        look::dialog(root, "Message", {{"Yes", "はい"}, {"No", "いいえ"}, {"Open", "プライバシーポリシーを読む"}});
    window->object().child("MessageText")->get<Text>()->text = words;
    EXPECT_EQ(faults(), "") << words;
    const Rect text = Rect::around(window->object().child("MessageText")->position().xy(),
                                   window->object().child("MessageText")->size());
    // y points upwards, so the lower edge of the text has to lie more than 55 above the place of
    // the button.
    EXPECT_GT(text.bottom, window->object().child("Open")->position().y + 55);
    EXPECT_GE(window->object().size().y, before);
    before = window->object().size().y;
    const float size = window->object().child("MessageText")->get<Text>()->size;
    // Ten more frames must not change the size again, or the text would be seen to flicker.
    driver.frames(10);
    EXPECT_EQ(window->object().child("MessageText")->get<Text>()->size, size) << "it keeps still";
    EXPECT_GE(size, 17);
    driver.press("No");
    root->destroy();
    for (int k = 0; k < 9; k++) words += "\n本アプリを使用するには、お読みいただき同意していただく必要がございます。";
  }
  EXPECT_LE(before, canvas::size().y);
}

TEST_F(LookTest, EveryCreatureIsATemplate) {
  const auto creature = Templates::create("AA/だれも知らない", board);
  EXPECT_TRUE(creature->get<Image>()->sprite);
  // The part after the slash becomes the name of the object; the part before it has to match as
  // well, as the last check shows.
  EXPECT_EQ(creature->name(), "だれも知らない");
  EXPECT_FALSE(Templates::exists("BB/だれも知らない"));
}

// The size has to go down for a long name and back up for a short one. A size that a script sets
// itself is no longer adjusted to the usual one.
TEST_F(LookTest, TextShrinksToFit) {
  const auto name = look::text(board, "Name", {0, 300, 300, 50}, "しぃ", look::Type::Heading);
  const float usual = name->size;
  driver.frames(1);
  EXPECT_EQ(name->size, usual);
  name->text = "とてもながい名前のタビロンさま";
  EXPECT_EQ(faults(), "");
  EXPECT_LT(name->size, usual);
  name->text = "しぃ";
  driver.frames(1);
  EXPECT_EQ(name->size, usual);
  name->size = 20;
  driver.frames(1);
  EXPECT_EQ(name->size, 20) << "a script's own size holds";
}

TEST_F(LookTest, SceneryCoversWindowsOfAnySize) {
  // A magenta layer lies behind the scenery, so any place the scenery leaves open shows in a
  // colour that is easy to tell.
  look::anchored(board, "Behind", 0, 0, 0, 0)->add<Image>()->color = {1, 0, 1, 1};
  const auto scenery = look::scenery(board, "menu", 0);
  // Draws a frame and reads the first and the last pixel, two opposite corners, where a gap would
  // show.
  const auto corners = [&] {
    driver.frames(1);
    EXPECT_TRUE(App::draw());
    const Picture seen = screen::read();
    return std::pair(seen.at(0, 0), seen.at(seen.width - 1, seen.height - 1));
  };
  const Pixel bare{255, 0, 255, 255};
  // The height is rounded down: 364 gives 647 and 545 gives 968, so the proportions are not quite
  // 16 to 9, whereas 540 and 729 divide evenly.
  for (const int width : {364, 540, 545, 729}) {
    App::resize(width, width * 16 / 9);
    const auto [first, last] = corners();
    EXPECT_TRUE(first != bare && last != bare) << width;
  }
  scenery->object().destroy();
  // The counter-check: without the scenery both corners are magenta, so the test is able to see a
  // gap.
  EXPECT_EQ(corners(), std::pair(bare, bare));
  App::resize(540, 960);
}

TEST_F(LookTest, FaultsAreFound) {
  // A and B are 300 wide and 250 apart, so they share a strip of 50.
  look::button(board, "A", {0, 0, 300, 100}, "あ");
  look::button(board, "B", {250, 0, 300, 100}, "い");
  look::button(board, "Tiny", {0, 300, 40, 40}, "う");
  look::text(board, "Outside", {400, 500, 300, 50}, "はみだしている文字です");
  const std::string found = faults();
  for (const char* expected : {"A overlaps", "Tiny is only 40 by 40", "leaves the canvas"})
    EXPECT_NE(found.find(expected), std::string::npos) << expected << " in:\n" << found;
}

TEST_F(LookTest, ATapSoundsUnlessItsListenerDoes) {
  look::button(board, "Plain", {0, 300, 300, 100}, "あ");
  // This listener plays a sound of its own past look::playEffect. The button then adds none, or
  // its skin would put the sound of "Decide" into the list twice.
  look::button(board, "Own", {0, 100, 300, 100}, "い", look::Skin::Primary)->listen([] {
    sound::Effects::play("決定音2");
  });
  look::button(board, "Silent", {0, -100, 300, 100}, "う")->get<look::Plate>()->isSilent = true;
  look::button(board, "Decide", {0, -300, 300, 100}, "え", look::Skin::Primary);
  look::button(board, "Back", {0, -500, 300, 100}, "お", look::Skin::Quiet)->takesBackKey = true;
  for (const char* name : {"Plain", "Own", "Silent", "Decide", "Back"}) driver.press(name);
  // Five presses leave three sounds: one for the plain button, one for the primary and one for the
  // quiet.
  EXPECT_EQ(sounds, (std::vector<std::string>{"軽い選択音２", "決定音1", "エラー音1"}));
  // A name without a recipe could not be played, so each one is looked up.
  for (const auto& effect : sounds) EXPECT_TRUE(sound::recipe(effect)) << effect;
}

TEST_F(LookTest, ScriptsColourButtonsWithinThePalette) {
  const auto chosen = look::tones(look::Skin::Chosen);
  // Two different shades of cyan lead to the same tones, those of a chosen button.
  EXPECT_EQ(look::tinted({0.5f, 1, 1}), chosen);
  EXPECT_EQ(look::tinted({0, 1, 1}), chosen);
  // A set drops equal values. Five entries mean that no two of the colours below end up with the
  // same red in their upper tone.
  std::set<float> tones;
  for (const Color c : {Color{0.5f, 0.5f, 0.5f}, Color{0.1f, 1, 0.3f}, Color{0.86f, 0.43f, 0.08f},
                        Color{0.47f, 0.2f, 0.2f}, Color{0.43f, 0.63f, 0.95f}})
    tones.insert(look::tinted(c).top.r);
  EXPECT_EQ(tones.size(), 5u) << "each can be told from the others";
}

}  // namespace
