/*
 * The tests work the stage editor with fingers, keys and mouse events, or put objects directly,
 * and read the result back as one line of data ids per row of cells. They cover which objects may
 * share a cell, what a held button does as the cursor moves, the limits on objects and capacity,
 * repositioning, and the way into a test play and back. Waiting a number of frames is part of many
 * checks, because a held button could repeat in that time. The last test goes through the whole
 * object list and looks for faults in the layout.
 */
#include <SDL.h>

#include "EditTest.h"
#include "action/music/ActionFieldPlayLineScript.h"
#include "core/status/Possessions.h"
#include "drive/Check.h"
#include "engine/draw/Canvas.h"
#include "model/ItemBase.h"
#include "model/ItemBox.h"

namespace {

class Editing : public EditTest {};

TEST_F(Editing, ObjectsShareACellByTheirLayers) {
  // The block and the coin are tried in both orders, as neither may cover the other. The note even
  // shares a cell with its own kind.
  const struct {
    const char *first, *second;
    bool shares;
  } cases[] = {{"1", "1", false},  {"1", "C", false}, {"C", "1", false},     {"1", "BGO1", true},
               {"n0", "n0", true}, {"W", "1", true},  {"BGO1", "MJ", false}, {"C", "W", true}};
  edit({"S"});
  // Every case gets a fresh cell, beginning beside the S at (0,0).
  float x = 1;
  for (const auto& [first, second, shares] : cases) {
    ASSERT_TRUE(put(first, x, 0));
    EXPECT_EQ(put(second, x++, 0), shares) << first << " " << second;
  }
  // A cell that is taken refuses silently. Messages are kept for the limits.
  EXPECT_EQ(takeMessage(), "");
}

TEST_F(Editing, HeldButtonsActOnceInEachCellThatTheCursorEnters) {
  edit({".....S"});
  editor().setRedButton("n0");  // notes would pile up
  driver.fingerDown("RedButton");
  // Ten frames pass in each cell, yet each gets one note. Three moves visit four cells, from 0 to
  // 3.
  for (int step = 0; step < 3; step++) {
    driver.frames(10);
    driver.press("RightButton");
  }
  driver.fingerUp("RedButton");
  EXPECT_EQ(line(5), "n0 n0 n0 n0 .");

  // Cell 2 now holds two objects. The held yellow button clears cell 3, and after the move it
  // takes only the note from cell 2, so the block stays.
  put("1", 2, 0);
  driver.fingerDown("YellowButton");
  driver.press("LeftButton");
  driver.frames(10);
  driver.fingerUp("YellowButton");
  EXPECT_EQ(line(5), "n0 n0 1 . .");
  EXPECT_EQ(driver.text("CostText"), "容量：12/5000");
}

TEST_F(Editing, KeysHoldTheButtonsUnlessAPopupCoversThem) {
  edit({".....S"});
  // Holding z fills cells 0, 1 and 2. The step back and the x then empty cell 1, which leaves "1 .
  // 1".
  driver.keyDown("z");
  for (int step = 0; step < 2; step++) {
    driver.frames(10);
    driver.key("right");
  }
  driver.frames(10);
  driver.keyUp("z");
  driver.key("left");
  driver.key("x");
  EXPECT_EQ(line(5), "1 . 1 . .");

  driver.key("escape");  // asks whether to leave
  // The cursor is on the empty cell 1, so a put that got past the popup would show in the line.
  driver.key("z");
  EXPECT_EQ(line(5), "1 . 1 . .");
}

TEST_F(Editing, AHoveringMousePressesNothing) {
  edit({".S"});
  // Sends a real SDL event at the middle of a named object and lets it work for ten frames.
  const auto mouse = [this](Uint32 type, const char* over) {
    const Vec2 point = canvas::toScreen(World::find(over)->worldPosition().xy());
    SDL_Event event{};
    event.type = type;
    if (type == SDL_MOUSEBUTTONDOWN || type == SDL_MOUSEBUTTONUP) event.button.button = SDL_BUTTON_LEFT;
    // Motion and button events keep their position at the same offset.
    event.motion.x = int(point.x);
    // Window positions count from the top, while the canvas counts from the bottom, so y is turned
    // round.
    event.motion.y = int(canvas::windowSize().y - point.y);
    SDL_PushEvent(&event);
    driver.frames(10);
  };
  for (const char* button : {"RedButton", "RightButton", "KakudaiButton", "ShiftButton"})
    mouse(SDL_MOUSEMOTION, button);
  EXPECT_EQ(line(1), ".");
  EXPECT_EQ(editor().cursor(), Vec2());
  EXPECT_EQ(editor().shiftValue, 1);
  EXPECT_EQ(StageEditor::editCameraZoomZ, -30);

  // The same spot answers to a click, which shows that the moves above did reach the button.
  mouse(SDL_MOUSEBUTTONDOWN, "RedButton");
  mouse(SDL_MOUSEBUTTONUP, "RedButton");
  EXPECT_EQ(line(1), "1");
}

TEST_F(Editing, TheCursorRepeatsShiftsAndStaysInItsBounds) {
  edit({"S"});
  // A short press moves one cell. Held for a second, the button repeats and passes more than ten.
  driver.hold("RightButton", 4);
  EXPECT_EQ(driver.text("PositionText"), "位置：(1,0)");
  driver.hold("DownButton", Time::fps());
  EXPECT_LT(editor().cursor().y, -10);

  // The first shifted step goes from 980 to 990. The second would end at 1000, outside the bounds,
  // and is dropped rather than shortened. Single steps then reach the border at 998.
  moveTo(980, 0);
  driver.fingerDown("ShiftButton");
  driver.press("RightButton");
  driver.press("RightButton");
  EXPECT_EQ(driver.text("ShiftText"), "10");
  EXPECT_EQ(editor().cursor().x, 990);
  driver.fingerUp("ShiftButton");
  driver.hold("RightButton", 90);
  EXPECT_EQ(editor().cursor().x, 998);
}

TEST_F(Editing, LimitsRefuseAPutAndSayWhy) {
  edit({"S"});
  for (int i = 0; i < 10; i++) ASSERT_TRUE(put("W3", float(i), 1));
  EXPECT_FALSE(put("W3", 10, 1));
  EXPECT_EQ(takeMessage(), "このオブジェクトは10まで置けるよ（ ・∀・）");

  // Two kinds take turns because they count towards one common limit of 50.
  for (int i = 0; i < 50; i++) ASSERT_TRUE(put(i % 2 ? "E1" : "J1", float(i), 5));
  EXPECT_FALSE(put("E1", 50, 5));
  EXPECT_TRUE(takeMessage().starts_with("敵や爆弾等"));

  for (int i = 0; i < 64; i++) ASSERT_TRUE(put(i % 2 ? "n0" : "o", 0, 9));
  EXPECT_FALSE(put("n1", 0, 9));
  EXPECT_EQ(takeMessage(), "同じ場所に重ねられるのは64個までだよ（ ・∀・）");
  EXPECT_TRUE(put("n1", 1, 9));
  // A reposition onto the full cell is refused like a put, so it must be ended by hand before the
  // next step.
  editor().rePositionCell(editor().cellsAt({1, 9}).at(0));
  moveTo(0, 9);
  EXPECT_FALSE(editor().rePositionDecide());
  EXPECT_TRUE(takeMessage().starts_with("同じ場所に"));
  editor().rePositionEnd();
  // A stored cell may hold more, and a range moves it whole.
  EXPECT_TRUE(editor().moveCell(*editor().cellsAt({1, 9}).at(0), {0, 9}));

  // A stage has one start, so putting a second moves the first.
  EXPECT_TRUE(put("S", 1, 0));
  EXPECT_EQ(line(2), ". S");
  // Leaves room for exactly one more block. The start that is refused afterwards must stay where
  // it was, so a failed put may not remove the old one first.
  detail().totalCostMax = detail().totalCost + 1;
  EXPECT_TRUE(put("1", 2, 0));
  EXPECT_FALSE(put("S", 3, 0));
  EXPECT_TRUE(takeMessage().starts_with("容量を超えました"));
  EXPECT_EQ(line(4), ". S 1 .");

  // Five rows of 50 reach the limit of 250 for this group. A plain block is outside the group and
  // still fits.
  edit(Rows(5, std::string(50, 'a')), "a AN1");
  EXPECT_FALSE(put("19b", 0, 30));
  EXPECT_EQ(takeMessage(), "落ちたり押されたりするオブジェは計250個まで置けるよ（ ・∀・）");
  EXPECT_TRUE(put("1", 0, 30));

  edit(Rows(2, std::string(50, 'r')), "r M61");
  EXPECT_FALSE(put("M63", 0, 30));
  EXPECT_EQ(takeMessage(), "回転するオブジェは計100個まで置けるよ（ ・∀・）");
}

TEST_F(Editing, ATestPlayReturnsToTheSamePlaceAndObject) {
  edit({"S...G", "#####"});
  moveTo(2, 1);
  editor().setRedButton("C");
  // Long enough to zoom in to the nearest distance, -5.
  driver.hold("KakudaiButton", 120);
  const Vec3 camera = stage().PlayingCamera->position();
  EXPECT_EQ(camera.z, -5);
  // Three of these raise the capacity from 5000 to 5300, which the cost text shows after the
  // return.
  CommonStatus::itemBox->addItem(*ItemBase::create("Item16001", 3));

  driver.press("TestPlayButton");
  untilRunning();
  // The test play begins at the cursor and not at the start in cell 0.
  EXPECT_NEAR(position().x, 2, 0.1);
  driver.press("EditButton");
  driver.untilObject("EditUI", 10);
  driver.frames(5);
  EXPECT_EQ(stage().PlayingCamera->position(), camera);
  EXPECT_EQ(driver.text("CellNameText"), "モララコイン");
  EXPECT_EQ(driver.text("CostText"), "容量：7/5300");
}

TEST_F(Editing, TheListShowsTheFirstFiveObjectsOfTheCell) {
  edit({".S"});
  // Six objects for a list of five rows, so the cloud is out of sight at first. Deleting one note
  // moves it up into the last row.
  for (const char* id : {"C", "n0", "n0", "n0", "n0", "BGO1"}) put(id, 0, 0);
  driver.frames(1);
  EXPECT_EQ(World::findAll("FocusRecord").size(), 5);
  EXPECT_FALSE(World::find("TileReSettingButton")->get<Button>()->interactable);
  EXPECT_EQ(interfaceFaults(), std::vector<std::string>());

  driver.press("TileReDeleteButton", 2);
  EXPECT_EQ(line(1), "C+n0+n0+n0+BGO1");
  EXPECT_EQ(World::findAll("TileReSettingButton").back()->getBelow<Text>()->text, "背景雲");
}

TEST_F(Editing, RepositioningKeepsTheSettingsAndTheCost) {
  edit({"ro."}, "r 1 色=ダンジョンレッド");
  // The palette now holds another setting than the placed block. The block must keep its own "1"
  // after the move.
  findCellItem("1")->Syousai->LoadAction("0");
  // With no capacity left, the move works only if it is not charged as a new object.
  detail().totalCostMax = detail().totalCost;
  driver.press("TileRePositionButton");
  EXPECT_EQ(driver.text("CellNameText"), "ダンジョンブロック(移動中)");
  // The first target holds a coin, so the block stays where it was and the move goes on. The next
  // cell is free.
  for (const char* after : {"1 C .", ". C 1"}) {
    driver.press("RightButton");
    driver.press("RePositionDecideButton");
    EXPECT_EQ(line(3), after);
  }
  EXPECT_EQ(detail().findCell("1")->ClonedSyousai->SaveAction(), "1");
  EXPECT_EQ(detail().totalCost, 2);
  EXPECT_TRUE(World::find("RedButton"));
}

TEST_F(Editing, TheCoinFinderGoesRoundFromTheSecondCoin) {
  edit({"o.o.o"});
  driver.press("ChangeScollItemTypeButton");
  driver.press("GroupCoin");
  driver.press("Cell モララコイン");
  EXPECT_EQ(driver.text("TileSettingButton"), "配確");
  // The cursor already stands on the first coin at 0, so the search begins with the one at 2, and
  // after the last it starts over.
  for (const float x : {2.0f, 4.0f, 0.0f, 2.0f}) {
    driver.press("TileSettingButton");
    EXPECT_EQ(editor().cursor().x, x);
  }
}

TEST_F(Editing, ThePreviewPlaysTheNotesFromBeforeTheCursor) {
  edit({"s.n"}, "s SENH\nn n0");
  EXPECT_FALSE(World::find("PreviewButton"));
  // The warning appears the first time the sound group is opened and not again.
  for (const bool warns : {true, false}) {
    driver.press("ChangeScollItemTypeButton");
    driver.press("GroupSound");
    EXPECT_EQ(takeMessage().starts_with("【使用上の注意】"), warns);
  }
  driver.press("Cell ノート_ピアノ");
  driver.press("PreviewButton");
  EXPECT_EQ(driver.text("PreviewButton"), "再生中…");
  EXPECT_EQ(World::any<ActionFieldPlayLineScript>()->object().worldPosition().x, -16);

  // A note is lit while it sounds; 18 cells take a little over two seconds at tempo 120.
  const auto note = spawned("n0").getBelow<ActionFieldOnpuScript>();
  const Color silent = note->sprite->color;
  // Counts frames until the colour changes and compares seconds, so the frame rate does not
  // matter. The cap of 300 keeps a note that never lights from hanging the test.
  int frames = 0;
  for (; frames < 300 && note->sprite->color == silent; frames++) driver.frames(1);
  EXPECT_NEAR(double(frames) / Time::fps(), 2.2, 0.4);

  // The same button stops the preview, and the playing line has to be gone at once.
  driver.press("PreviewButton");
  EXPECT_FALSE(World::any<ActionFieldPlayLineScript>());
  EXPECT_EQ(driver.text("PreviewButton"), "プレビュー");
}

TEST_F(Editing, EveryObjectFitsTheScreenAndItsSettingsTheirPopup) {
  edit({".S"});
  std::set<int> seenSets;
  for (const auto& row : CellItemList()) {
    editor().setRedButton(row->dataID);
    driver.frames(1);
    EXPECT_EQ(interfaceFaults(), std::vector<std::string>()) << row->prerabName;
    // Several objects share a set of settings, so each set is opened once. insert reports false
    // for a number that was seen before, and the check for no settings must come first.
    if (!row->Syousai || !seenSets.insert(row->Syousai->number).second) continue;
    driver.press("TileSettingButton");
    driver.frames(8);
    EXPECT_EQ(interfaceFaults(), std::vector<std::string>()) << row->prerabName;
    driver.press("OKButton");
  }
}

}  // namespace
