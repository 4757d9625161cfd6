/*
 * Plays stages drawn as rows of letters and checks the course of a game: countdown, clock, goal,
 * game over, retry, leaving and the change between editor and test play. The helpers of StageTest
 * open a stage, and a driver presses keys and buttons and lets frames pass. The results are read
 * from the texts on the screen and from static counters of the stage. Since time is counted in
 * frames, the tests can expect exact or nearly exact numbers.
 */
#include "core/art/Scenery.h"
#include "core/status/Field.h"
#include "editor/Backdrop.h"
#include "editor/StageTest.h"
#include "engine/sound/Sound.h"
#include "field/objects/FieldHeartsScript.h"
#include "model/ItemBase.h"

namespace {

class StagePlayTest : public StageTest {
protected:
  /// Walks right until the popup appears.
  void walkInto(const std::string& popup) {
    // The key is held across frames and let go only when the popup is there, so he won't walk on
    // by himself after a retry. 400 frames are the limit.
    driver.keyDown("right");
    driver.untilObject(popup, 400);
    driver.keyUp("right");
  }
  // For buttons that start the stage anew. It returns only when the countdown is over, so the test
  // can steer at once.
  void pressAndRun(const std::string& button) {
    driver.press(button);
    untilRunning();
  }
  static Vec2 camera() { return stage().PlayingCamera->worldPosition().xy(); }
};

TEST_F(StagePlayTest, NothingMovesDuringTheCountdown) {
  openStage(driver, record({"S..G", "....", "####"}, "name はじめ<b>て"), CustomMapMode::Play);
  EXPECT_EQ(driver.text("CountDownTitleText"), "はじめ＜b＞て");
  std::vector<std::string> texts;
  // One text is noted for each frame, and clock and place must not change meanwhile. The limit of
  // 80 ends the loop if GO! never comes. The last pass lets no frame go by, so the count of time
  // below starts exactly at GO!.
  while (texts.empty() || texts.back() != "GO!") {
    ASSERT_LT(texts.size(), 80u);
    ASSERT_EQ(Stage::TimeNum, 0);
    ASSERT_EQ(position(), Vec2(0, 2));
    texts.push_back(driver.text("CountDownText"));
    if (texts.back() != "GO!") driver.frames(1);
  }
  EXPECT_NEAR(double(texts.size()), 60, 3);
  // Equal neighbours are merged, so about 60 texts shrink to the five different ones in their
  // order.
  texts.erase(std::unique(texts.begin(), texts.end()), texts.end());
  EXPECT_EQ(texts, (Rows{"Now Loading...", "Ready... 3", "Ready... 2", "Ready... 1", "GO!"}));

  driver.frames(40);
  // The clock counts one per frame from GO! on. In that time he has fallen from row 2 onto the
  // floor in row 0, where he stands at about 1.
  EXPECT_EQ(driver.text("TimeText"), "Time 40");
  EXPECT_NEAR(position().y, 1, 0.15f);
  EXPECT_FALSE(World::find("CountDownNoTouchBoad"));
}

TEST_F(StagePlayTest, TheGoalStopsTheClockAndShowsTheResult) {
  // The 6 coins of the stage are 3 in the drawing and 3 in block a, which can be hit three times.
  // Block b holds something else and doesn't count. Walking along the floor he gets the two that
  // lie there, hence 2 / 6.
  play({"..ab..o", ".......", ".......", "S.oo..G", "#######"},
       "life 4 6\na IB 中身=コイン 叩ける回数=3回\nb IB 中身=カーリンググリーン 叩ける回数=2回");
  walkInto("FieldCustomGoalPopup");
  const int time = Stage::TimeNum;
  EXPECT_FALSE(sound::Music::isPlaying());  // but the fanfare
  driver.frames(70);
  EXPECT_EQ(sound::Music::name(), "WinBGM");
  EXPECT_EQ(Stage::TimeNum, time);
  EXPECT_EQ(driver.text("GoalPopupText"), fmt::format("Time {}\nCoin 2 / 6\nLife 4 / 6", time));

  driver.press("GoalRetryButton");
  // The attempt to register the score comes first and fails, and closing its message then starts
  // the retry.
  driver.untilText("スコアが登録できません");  // the stage isn't published
  pressAndRun("TojiruPopupButton");
  EXPECT_EQ(driver.text("CoinText"), "Coin 0 / 6");
  EXPECT_LT(Stage::TimeNum, 3);
}

TEST_F(StagePlayTest, WhatHasFallenOutIsSwitchedOff) {
  // Under a there is a gap, under b there is floor. a falls out of the stage and must be switched
  // off, but not after 15 frames already, while b and the player stay.
  play({"S.a.b", "##..#"}, "a C2\nb C2");
  const Ref<GameObject> fallen = spawned("C2"), other = detail().CustomCellList.back()->CellObj;
  driver.frames(15);
  EXPECT_TRUE(fallen->isActive());
  driver.frames(60);
  EXPECT_FALSE(fallen->isActive());
  EXPECT_TRUE(other->isActive());
  EXPECT_TRUE(player().object().isActive());
}

TEST_F(StagePlayTest, ARetryResumesAtTheCheckpointWithAPenalty) {
  // The checkpoint is in column 3 and the pit begins in column 5, so walking right passes the one
  // and ends in the other.
  play({"S..t......G", "#####.....#"}, "t T");
  walkInto("FieldCustomGameOverPopup");
  const int time = Stage::TimeNum;
  EXPECT_EQ(Stage::GameOverCnt, 1);

  driver.press("SokuYarinaosuButton");
  driver.frames(2);
  EXPECT_FALSE(CommonStatus::fieldStop) << "no countdown";
  EXPECT_NEAR(position().x, 3, 1);
  // The clock isn't reset at the checkpoint but goes on with 1000 added. The tolerance covers the
  // frames that pass meanwhile.
  EXPECT_NEAR(Stage::TimeNum, time + 1000, 5);

  untilRunning();
  walkInto("FieldCustomGameOverPopup");
  EXPECT_EQ(Stage::GameOverCnt, 2);
  // Starting from the beginning asks for confirmation and, unlike the retry above, resets the
  // place, the clock and the number of game overs.
  driver.press("SaisyokaraButton");
  pressAndRun("YesNoPopupYesButton");
  EXPECT_NEAR(position().x, 0, 0.01f);
  EXPECT_LT(Stage::TimeNum, 3);
  EXPECT_EQ(Stage::GameOverCnt, 0);
}

TEST_F(StagePlayTest, GivingUpLeadsThroughTheLastWordsToTheGameOver) {
  play({"S.G", "###"});
  driver.press("GiveupButton");
  // Each tap leads on through the last words. Their number isn't fixed here; 40 taps are merely
  // the limit.
  for (int taps = 0; taps < 40 && !World::find("FieldCustomGameOverPopup"); taps++) {
    driver.touch({0, -700});
    driver.frames(8);
  }
  pressAndRun("YarinaosuButton");
  EXPECT_EQ(stage().fieldHeartsScript->hp, 3);
  // Giving up counts as a game over, and the retry keeps that count while the hearts are full
  // again.
  EXPECT_EQ(Stage::GameOverCnt, 1);
}

TEST_F(StagePlayTest, LeavingReturnsToTheScreenThatOpenedTheStage) {
  using Home = stageHome::StageHomeType;
  const struct {
    bool makeListIn;
    Home home;
    const char* scene;
  } cases[] = {{true, Home::Menu, "StageMakeList"},
               {false, Home::Menu, "StageMakeMenu"},
               {false, Home::NewFavList, "StageMakeTop"}};
  for (const auto& [makeListIn, home, scene] : cases) {
    play({"S.G"});
    // Both values are set after play(), because they are needed only when he leaves. In the first
    // two cases the home is the same, and makeListIn alone decides between the list and the menu.
    stageHome::makeListIn = makeListIn;
    stageHome::_StageHomeType = home;
    // The stage has no floor, so he falls by himself, and the button to give up appears.
    driver.untilObject("AkirameruButton", 200);
    driver.press("AkirameruButton");
    driver.press("YesNoPopupYesButton");
    driver.untilScene(scene, 10);
    EXPECT_FALSE(CommonStatus::actionModeFlg);
  }
}

TEST_F(StagePlayTest, ThePlayerGetsTheStagesCharacterAndEquipment) {
  // In these cases equipment 1 and 3 bring the jump item 38, and 2 and 3 the attack item 37. With
  // 0 and 1 the attack item is another one for each of the two characters.
  const struct {
    const char *settings, *attack, *jump;
  } cases[] = {{"character 3\nequipment 0", "Item20003", "Item00027"},
               {"character 1\nequipment 1", "Item00020", "Item00038"},
               {"equipment 2", "Item00037", "Item00027"},
               {"equipment 3", "Item00037", "Item00038"}};
  for (const auto& [settings, attack, jump] : cases) {
    play({"S.G", "###"}, settings);
    EXPECT_EQ(FieldMenuItems::selectItemYellow->className, attack) << settings;
    EXPECT_EQ(FieldMenuItems::selectItemRed->className, jump) << settings;
  }
}

TEST_F(StagePlayTest, TheCameraStaysInsideAStageThatIsLargeEnough) {
  // The single thing far away at 30, 20 makes the stage large in both directions, so the camera is
  // held at 5, 5 although he is near 0. At 30, 0 the stage is wide but not high, and the camera
  // follows him vertically.
  play({"S.G", "###"}, "at 30 20 1");
  EXPECT_EQ(camera(), Vec2(5, 5));
  play({"S.G", "###"}, "at 30 0 1");
  EXPECT_EQ(camera(), Vec2(5, position().y));
}

TEST_F(StagePlayTest, KeysAreCountedAndForgottenAtARetry) {
  play({"S.kk....G", "#########"}, "k KG_R");
  // Without a key the text is empty and not x0.
  EXPECT_EQ(driver.text("RedKeyNum"), "");
  driver.key("right", 25);
  EXPECT_EQ(driver.text("RedKeyNum"), "x2");
  pressAndRun("RetryGiveupButton");
  EXPECT_EQ(driver.text("RedKeyNum"), "");
}

TEST_F(StagePlayTest, ATestPlayLeavesTheEditedStageAsItWas) {
  edit({"S.o.#e.G", "########"}, "e E1");
  const int cost = detail().totalCost;
  driver.frames(30);
  // In the editor the things are placed but stand still: after 30 frames the enemy is still where
  // it was drawn, and there is no player.
  EXPECT_TRUE(CommonStatus::fieldStop);
  EXPECT_FALSE(World::find("Player"));
  EXPECT_EQ(spawned("E1").position(), Vec3(5, 1, 0));

  // The test play begins at the cursor and not at S. The coin is in the same column two rows
  // below, so he falls onto it and collects it without a key.
  detail().CursolPos = {2, 3};
  stage().CleanReload(CustomMapMode::TestPlayCursorPos);
  driver.frames(2);
  EXPECT_FALSE(CommonStatus::fieldStop);
  EXPECT_NEAR(position().x, 2, 0.01f);
  driver.frames(20);
  EXPECT_EQ(Stage::CoinNum, 1);

  driver.press("EditButton");
  driver.frames(2);
  EXPECT_EQ(stage().mode(), CustomMapMode::Edit);
  // The coin was collected and the enemy may have moved, so the editor has to show the stage as it
  // was drawn, with the same cost and cursor.
  EXPECT_EQ(detail().totalCost, cost);
  EXPECT_EQ(detail().CursolPos, Vec2(2, 3));
  EXPECT_EQ(spawned("C").position(), Vec3(2, 1, 0));
  EXPECT_EQ(spawned("E1").position(), Vec3(5, 1, 0));
}

TEST_F(StagePlayTest, TheGoalOfATestPlayLeadsToTheEditor) {
  play({"S.G", "###"}, "", CustomMapMode::TestPlay);
  walkInto("FieldCustomGoalPopup");
  // It is only a test play, so the popup has no button to praise the stage, and OK leads back to
  // the editor.
  EXPECT_FALSE(World::find("GoodButton"));
  driver.press("OKButton");
  driver.frames(2);
  EXPECT_EQ(stage().mode(), CustomMapMode::Edit);
}

TEST_F(StagePlayTest, ANewStageCanBeSaved) {
  editNew();
  EXPECT_EQ(detail().CustomCellList.size(), 20u);
  EXPECT_EQ(detail().StageID.size(), 20u);
  EXPECT_TRUE(stage().isSaveable());
}

TEST_F(StagePlayTest, EveryBackgroundIsDrawnAndAnUnknownOneIsNone) {
  edit({"S.G"});
  // The types from 0 to 24 must be drawn and 25 must give none. As that comes last, it also shows
  // that the backdrop before it is taken away.
  for (int type = 0; type <= 25; type++) {
    stage().updateBG(BGType(type));
    driver.frames(2);
    EXPECT_EQ(World::all<Backdrop>().empty(), type == 25) << type;
    for (const auto& backdrop : World::all<Backdrop>())
      for (const auto& layer : backdrop->layers) EXPECT_TRUE(art::hasScenery(layer.strip)) << layer.strip;
  }
}

TEST_F(StagePlayTest, AStartWithoutAStageIsReportedInTheList) {
  passStartUp(driver);
  // The scene is loaded directly, with no stage chosen. It must report this and go back to the
  // list by itself.
  Scenes::load("FieldCustom");
  driver.untilText("マップ読み込みに失敗しました", 30);
  EXPECT_EQ(Scenes::active(), "StageMakeList");
}

}  // namespace
