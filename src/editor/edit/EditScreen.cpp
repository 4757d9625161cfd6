/*
 * Builds the stage editor's screen and keeps it in step with the editor's state. `build` creates
 * the editor, the range tool and the markers, then the bar, the view buttons and the panel, and at
 * last connects the signals. Buttons mostly pass their action to the editor, the range tool or the
 * stage. Their signals come back to `showCursor`, `placeCamera` or `refresh`, which update the
 * display. The panel's lower part switches between three boards, for putting objects, for a range
 * and for moving a grabbed object.
 */
#include "editor/edit/EditScreen.h"

#include "action/music/ActionFieldPlayLineScript.h"
#include "core/CommonFunc.h"
#include "core/status/Settings.h"
#include "editor/edit/CellPalette.h"
#include "editor/edit/FocusList.h"
#include "editor/edit/SettingsPopups.h"
#include "engine/draw/Camera.h"
#include "engine/draw/CameraMargins.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Pointers.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/YesNoPopupScript.h"

namespace {

using look::Skin;
using look::Type;
using screens::onTap;

// Both heights are also used for the camera's margins and for centring the cursor, so bands and
// camera change together.
constexpr float barHeight = 170, panelHeight = 680;
// In the panel. The right thumb's main button is always at the same place.
constexpr float infoY = 255, stripY = 125, padY = -130;
// Shared by the three boards, which take turns in the panel. The main button covers x from 200 to
// 420 and y from -300 to -40.
constexpr look::Area mainButton{310, padY - 40, 220, 260}, secondButton{90, padY - 90, 180, 160};
constexpr float repeatSeconds = 0.04f;

constexpr Color previewIdle = Color::rgb(0x3e7abf, 221 / 255.0f), previewPlaying = Color::rgb(0xff0000, 221 / 255.0f);

struct RangeStep {
  const char *name, *setsumei, *decideLabel;
  unsigned decideColor, cancelColor;
};

// Off has no entry, and `at` would throw for it. `refresh` asks for a step only while a range mode
// is on.
const RangeStep& stepOf(RangeSelectMode mode) {
  using enum RangeSelectMode;
  static const std::map<RangeSelectMode, RangeStep> steps = {
      {SelectBegin, {"範囲選択モード", "範囲選択する開始点を選んでください", "範囲選択", 0x479de5, 0x519ba1}},
      {Selecting, {"範囲選択中", "範囲選択する終了点を選んでください", "範囲決定", 0x0b38ff, 0x0b876f}},
      {ActionSelect, {"アクション選択中", "移動・コピー・削除から選んでください", "一括移動", 0x4a8b5e, 0x0baf91}},
      {Actioning_Move, {"一括移動中", "移動先にカーソルを合わせてください", "ここに\n移動", 0x4a8b5e, 0x0baf91}},
      {Actioning_Copy, {"範囲コピー中", "コピー先にカーソルを合わせてください", "ここに\nコピー", 0x4a8b5e, 0x0baf91}}};
  return steps.at(mode);
}

// Replaces the colour as well as the words: a call without a colour sets the plate to a default
// `Color`, whatever it had before.
void restyle(Button& button, const std::string& label, Color color = {}) {
  button.object().getBelow<Text>()->text = label;
  button.get<look::Plate>()->color = color;
}

/// A button with its words at the bottom, below a picture.
Ref<Button> captionedButton(look::Parent parent, const std::string& name, look::Area area, const std::string& words,
                            Skin skin, const std::string& picture = "") {
  const auto button = look::button(parent, name, area, words, skin);
  // From a height of 140 the button gets larger words and a picture 1.5 times the size. The main
  // button, at 260, is large; the tool bar's, at 106, are not.
  const bool isLarge = area.height >= 140;
  const auto label = button->object().getBelow<Text>();
  label->size = isLarge ? 32 : 22;
  label->object().setSize({area.width - 16, label->size + 8});
  label->object().setPosition({0, -area.height / 2 + (isLarge ? 42 : 28)});
  const float side = 16 * look::pixel * (isLarge ? 1.5f : 1);
  if (!picture.empty()) look::picture(button, "Icon", {0, isLarge ? 24.0f : 19.0f, side, side}, picture);
  return button;
}

/// A band of the full width at the top or the bottom of the screen.
Ref<GameObject> band(look::Parent parent, const std::string& name, float top, float bottom, float height) {
  const auto band = look::anchored(parent, name, 0, top, 0, bottom);
  band->setSize({canvas::width, height});
  band->get<Anchor>()->arrange();
  return band;
}

/// The ground of a band, with a window's edge towards the stage. A plate of this size would take software drawing
/// several milliseconds.
class BandGround : public Drawable {
public:
  bool isBelowStage = false;

  void draw(Painter& painter) override {
    const look::Tones& tones = look::tones(Skin::Window);
    const look::PixelGrid grid(painter, object());
    Rect rest = grid.snap(Rect::around({}, object().size()));
    painter.material("Untextured", {});
    painter.gradient(rest, tones.top, tones.bottom);
    const float unit = grid.whole(look::pixel);
    // Each pass cuts one line off the edge towards the stage: `rest` shrinks by a unit, and `row`
    // is the strip between its old and new edge. The colours thus run from the outside in.
    for (const Color line : {tones.line, tones.edge, tones.gap, tones.inner}) {
      Rect row = rest;
      if (isBelowStage)
        row.bottom = rest.top -= unit;
      else
        row.top = rest.bottom += unit;
      painter.fill(row, line);
    }
    painter.material("", {});
  }
};

/// It swallows the touches between the buttons.
void addGround(GameObject& band, bool isBelowStage) {
  band.add<BandGround>()->isBelowStage = isBelowStage;
  band.add<TouchTarget>();
}

// One function serves for the first tap and for the repeats. `delay` is the time until the press
// counts as long, and after that the step comes every 0.04 seconds, or 25 times a second.
void repeatWhileHeld(Button& button, float delay, const std::function<void()>& step) {
  CommonFunc::RegistNagaoshiAsEnter(
      button, {.TapAct = step, .LongTapAct = step, .LongTapTime = delay, .LongTapActTimeSpan = repeatSeconds});
}

/// Lets keys stand in for a finger on its object's button, since a mouse can't hold two buttons at once.
class HeldByKey : public Component {
public:
  std::vector<std::string> keys;

  void frame() override {
    // A hold begins with a fresh press and lasts while one of the keys is down. A key that was
    // already down when the button appeared doesn't start it.
    const bool isDown = std::ranges::any_of(keys, isHeld_ ? Input::isDown : Input::isPressed);
    const auto button = get<Button>();
    // The button must be the one that a touch at its own middle would reach. Under a popup the
    // keys therefore do nothing, and a hold that is going on ends.
    const bool holds = isDown && Pointers::targetAt(object().worldPosition().xy()).get() == button.get();
    // Only a change goes on from here, so a held key doesn't send the events again in every frame.
    if (holds == std::exchange(isHeld_, holds)) return;
    if (holds) {
      // Enter comes with the press and exit with the release, as for a finger. The shift button
      // listens to enter and exit alone.
      button->entered({});
      button->pressed({});
    } else {
      button->exited({});
      button->released({});
    }
  }
  // A hidden button forgets its hold; when it is shown again, the key has to be pressed anew.
  void deactivated() override { isHeld_ = false; }

private:
  bool isHeld_ = false;
};

void holdByKeys(Button& button, std::vector<std::string> keys) {
  button.object().add<HeldByKey>()->keys = std::move(keys);
}

/// For a button that acts, and sounds, when the finger comes down.
void silence(Button& button) { button.get<look::Plate>()->isSilent = true; }

}  // namespace

void EditScreen::initEditUI(FieldCustomMainScript& stage) {
  const auto root = look::anchored(stage.board->child("PlayingBoad"), "EditUI", 0, 0, 0, 0);
  root->add<EditScreen>()->build(stage);
}

// The order matters: the range tool takes an editor that has begun, and the markers and widgets
// must exist before the first `showCursor` and `refresh`, which write to them.
void EditScreen::build(FieldCustomMainScript& stage) {
  editor_ = object().add<StageEditor>();
  editor_->begin(stage);
  range_ = object().add<RangeTool>();
  range_->begin(*editor_);
  createGrid(stage.object());
  cursor_ = createCursor(stage.object());
  grabMarker_ = createRangeMarker(stage.object(), palette::orchid);
  // The margins tell the camera how much of the screen the bar and the panel cover.
  const auto margins = stage.PlayingCamera->getBelow<Camera>()->object().add<CameraMargins>();
  margins->top = barHeight;
  margins->bottom = panelHeight;

  addToolBar();
  addViewButtons();
  const auto panel = band(*this, "Panel", Anchor::loose, 0, panelHeight);
  addGround(*panel, true);
  addInfo(panel);
  addCursorButtons(panel);
  addPutButtons(panel);
  addRangeButtons(panel);
  addRePositionButtons(panel);

  // A cursor move updates the marker, the text and the camera, while a zoom needs the camera
  // alone. What is picked, grabbed or in range mode decides which boards and words are shown,
  // hence the full refresh.
  editor_->onCursorMoved.listen(this, [this] { showCursor(); });
  editor_->onZoomed.listen(this, [this] { placeCamera(); });
  for (Signal<>* change : {&editor_->onPicked, &editor_->onGrabChanged, &range_->onModeChanged})
    change->listen(this, [this] { refresh(); });
  // The signals report changes, so the starting state is shown by hand.
  showCursor();
  refresh();
}

// Above the stage

void EditScreen::addToolBar() {
  FieldCustomMainScript& stage = editor_->stage();
  const auto bar = band(*this, "ToolBar", 0, Anchor::loose, barHeight);
  addGround(*bar, false);
  float left = -440;
  const auto add = [&](const char* name, float width, const char* words, const char* picture, Skin skin) {
    // `exchange` moves `left` past the new button and its gap of 8, and returns the old edge. The
    // first button, 110 wide, is centred at -385, and the next begins at -322. The six buttons end
    // at 440, opposite the start at -440.
    const float x = std::exchange(left, left + width + 8) + width / 2;
    return captionedButton(bar, name, {x, 26, width, 106}, words, skin, picture);
  };

  const auto exitButton = add("ExitButton", 110, "終了", "Icon/arrow-left", Skin::Quiet);
  // The back key counts as this button, so it leads to the same question before changes are
  // dropped.
  exitButton->takesBackKey = true;
  onTap(exitButton, [] {
    YesNoPopupScript::create("終了しますか？( ´∀｀)\n<color=yellow>※保存をしていない場合、変更は破棄されます</color>",
                             FieldCustomMainScript::goStageMakeList);
  });
  onTap(add("EditorSettingButton", 140, "エディタ", "Icon/gear", Skin::Normal),
        [&stage] { openEditorSettingPopup(stage.board); });
  onTap(add("StageSettingButton", 140, "ステージ", "Icon/map", Skin::Normal),
        [&stage] { openStageSettingPopup(stage); });
  onTap(add("SaveButton", 130, "保存", "CustomMap/Editor/save", Skin::Normal), [&stage] {
    // Whether the stage can be saved is checked before the question is asked, so the popup appears
    // only if it can.
    if (stage.isSaveable())
      YesNoPopupScript::create("変更を保存しますか？（ ・∀・）", [&stage] { stage.SaveStageData(); });
  });
  onTap(add("StartButton", 160, "はじめから", "Icon/flag", Skin::Primary), [&stage] {
    // The start from the beginning is tied to the same condition as saving. The test play from the
    // cursor, below, doesn't check it.
    if (!stage.isSaveable()) return;
    AudioScript::startSE_Select1();
    stage.CleanReload(CustomMapMode::TestPlay);
  });
  onTap(add("TestPlayButton", 160, "ここから", "Icon/play", Skin::Primary), [&stage] {
    AudioScript::startSE_Select1();
    stage.CleanReload(CustomMapMode::TestPlayCursorPos);
  });

  positionText = look::text(bar, "PositionText", {-220, -48, 420, 36}, "", Type::Small);
  const auto costText = look::text(bar, "CostText", {220, -48, 420, 36}, "", Type::Small, Align::Right);
  // Shared by the signal and the first call below, which fills the text before any change is
  // reported. The text turns peach as soon as the cost reaches the maximum, not only above it.
  const auto refreshCostText = [&stage, costText] {
    const CustomMapDetail& detail = stage.detail();
    costText->text = fmt::format("容量：{}/{}", detail.totalCost, detail.totalCostMax);
    costText->color = detail.totalCost >= detail.totalCostMax ? palette::peach : palette::cloud;
  };
  stage.onCostChanged.listen(this, refreshCostText);
  refreshCostText();
}

void EditScreen::addViewButtons() {
  const auto upper = band(*this, "Upper", barHeight + 10, Anchor::loose, 96);
  focusList_ = look::group(upper, "FocusList", {-437, 0, 0, 0});
  focusList_->add<FocusList>()->begin(*editor_);

  const auto lower = band(*this, "Lower", Anchor::loose, panelHeight + 10, 100);
  // With no delay the zoom repeats straight away, whereas the cursor keys wait so that a short tap
  // moves them once.
  repeatWhileHeld(*look::padButton(lower, "KakudaiButton", {390, 106}, "plus", 100), 0,
                  [this] { editor_->cameraZoom(1); });
  repeatWhileHeld(*look::padButton(lower, "SyukusyouButton", {390, 0}, "minus", 100), 0,
                  [this] { editor_->cameraZoom(-1); });

  previewButton = look::button(lower, "PreviewButton", {200, 0, 250, 96}, "プレビュー");
  previewButton->get<look::Plate>()->color = previewIdle;
  previewButton->onDown.listen(this, [this] { togglePreview(); });
  silence(*previewButton);
}

// The panel

void EditScreen::addInfo(const Ref<GameObject>& panel) {
  cellNameText = look::text(panel, "CellNameText", {-80, infoY + 42, 700, 44}, "", Type::Heading);
  cellNameText->size = 34;
  cellNameText->color = palette::butter;
  cellSetsumeiText = look::text(panel, "CellSetsumeiText", {-70, infoY - 22, 720, 76}, "", Type::Small);
  cellSetsumeiText->size = 26;
  cellSetsumeiText->rise = Rise::Top;
}

void EditScreen::addCursorButtons(const Ref<GameObject>& panel) {
  const auto keys = look::crossKeys(panel, {-245, padY});
  const std::tuple<Ref<Button>, const char*, Vec2> directions[] = {{keys.up, "up", {0, 1}},
                                                                   {keys.right, "right", {1, 0}},
                                                                   {keys.down, "down", {0, -1}},
                                                                   {keys.left, "left", {-1, 0}}};
  for (const auto& [button, key, direction] : directions) {
    // The wait of 0.15 seconds separates a single step from a run of them.
    repeatWhileHeld(*button, 0.15f, [this, direction] { editor_->cursorMove(direction); });
    holdByKeys(*button, {key});
  }

  const auto shiftButton = captionedButton(panel, "ShiftButton", {90, padY + 60, 180, 120}, "高速移動", Skin::Normal);
  const auto shiftText = look::text(shiftButton, "ShiftText", {0, 20, 150, 50}, "1", Type::Number, Align::Center);
  // Keeps the editor's value and the number on the button the same. The listeners hold copies of
  // this function, since the local one ends with the method.
  const auto setShiftValue = [this, shiftText](int cells) {
    editor_->shiftValue = cells;
    shiftText->text = std::to_string(cells);
  };
  // The setting is read when the button is entered, so a value changed in the settings counts from
  // the next press. Leaving the button goes back to single cells.
  shiftButton->onEnter.listen(this, [setShiftValue] { setShiftValue(CommonStatus::EditorMoveValue); });
  shiftButton->onExit.listen(this, [setShiftValue] { setShiftValue(1); });
  silence(*shiftButton);
  holdByKeys(*shiftButton, {"left shift", "right shift"});

  rangeButton = look::button(panel, "RangeButton", {310, padY + 138, 220, 84}, "範囲");
  rangeButton->object().child("Text")->setPosition({28, look::pixel});
  look::icon(rangeButton, "Icon", {-42, look::pixel}, "")->sprite = sprites::get("CustomMap/Editor/range");
  onTap(rangeButton, [this] { range_->toggle(); });
}

void EditScreen::addPutButtons(const Ref<GameObject>& panel) {
  putBoard_ = look::group(panel, "PutBoad", {});
  look::group(putBoard_, "Palette", {0, stripY, 870, 110})->add<CellPalette>()->InitScroll(*editor_);
  tileSettingButton = look::button(putBoard_, "TileSettingButton", {365, infoY + 2, 140, 110}, "詳細");
  tileSettingButton->listen(this, &EditScreen::pushTileSettingButton);

  using enum StageEditor::EditButtonType;
  const auto redButton = captionedButton(putBoard_, "RedButton", mainButton, "置く", Skin::Danger);
  const auto tray = look::plate(redButton, "Tray", {0, 30, 150, 150}, Skin::Card);
  look::group(tray, "Ground", {0, 0, 136, 136})->add<Image>()->color = palette::white.withAlpha(0.3f);
  // Kept in a member, because `refresh` puts the picked object's picture here.
  RedButtonItemImage = CellPalette::addIcon(tray, {}, 32 * look::pixel);
  const auto yellowButton =
      captionedButton(putBoard_, "YellowButton", secondButton, "消す", Skin::Normal, "CustomMap/Editor/eraser");
  yellowButton->get<look::Plate>()->color = palette::gold;
  holdByKeys(*redButton, {"z", "space"});
  holdByKeys(*yellowButton, {"x"});
  // Putting and erasing differ only in the type they pass. A tap and a long press go to separate
  // methods of the editor.
  for (const auto& [button, type] : {std::pair(redButton, Red), std::pair(yellowButton, Yellow)}) {
    silence(*button);
    CommonFunc::RegistNagaoshiAsEnter(*button, {.TapAct = [this, type] { editor_->pushPutButton(type); },
                                                .LongTapAct = [this, type] { editor_->pushNagaoshiPutButton(type); }});
  }
}

void EditScreen::addRangeButtons(const Ref<GameObject>& panel) {
  rangeSelectBoad = look::group(panel, "RangeSelectBoad", {});
  // The words stay empty here: `refreshRangeButtons` sets words and colours for the current step.
  rangeSelectDecideButton = look::button(rangeSelectBoad, "RangeSelectDecideButton", mainButton, "");
  rangeSelectCancelButton = look::button(rangeSelectBoad, "RangeSelectCancelButton", secondButton, "");
  rangeSelectCopyButton =
      look::button(rangeSelectBoad, "RangeSelectCopyButton", {220, stripY, 400, 110}, "コピー", Skin::Primary, "plus");
  rangeSelectDeleteButton =
      look::button(rangeSelectBoad, "RangeSelectDeleteButton", {-220, stripY, 400, 110}, "削除", Skin::Danger, "trash");
  rangeSelectCancelButton->takesBackKey = true;
  onTap(rangeSelectDecideButton, [this] { range_->decide(); });
  onTap(rangeSelectCancelButton, [this] { range_->cancel(); });
  onTap(rangeSelectCopyButton, [this] { range_->beginCopy(); });
  onTap(rangeSelectDeleteButton, [this] { range_->askDelete(); });
}

void EditScreen::addRePositionButtons(const Ref<GameObject>& panel) {
  rePositionBoad = look::group(panel, "RePositionBoad", {});
  onTap(look::button(rePositionBoad, "RePositionDecideButton", mainButton, "ここに\n移動", Skin::Primary), [this] {
    // False means that the object wasn't put down here; the sound is the only answer, and this
    // screen does nothing else about it.
    if (!editor_->rePositionDecide()) AudioScript::startSE_Kobosu1();
  });
  const auto cancel = look::button(rePositionBoad, "RePositionCancelButton", secondButton, "キャンセル", Skin::Quiet);
  cancel->takesBackKey = true;
  onTap(cancel, [this] {
    editor_->rePositionEnd();
    AudioScript::startSE_Modoru1();
  });
}

// Showing the state

void EditScreen::placeCamera() {
  // The cursor belongs in the middle of what the bar and the panel leave free.
  const auto& camera = editor_->stage().PlayingCamera;
  const float z = StageEditor::editCameraZoomZ;
  // At distance -z the camera sees 2 * -z * tan(fov / 2) cells from bottom to top; divided by the
  // canvas height, that is cells per unit. For z = -20 and a field of view of 60 degrees about 23
  // cells are seen.
  const float cellsPerUnit = -2 * z * std::tan(radians(camera->getBelow<Camera>()->fov / 2)) / canvas::minHeight;
  // The panel is 510 units higher than the bar, so the free part's middle lies 255 units above the
  // screen's. The camera goes down by as much, in cells, which lifts the cursor there.
  camera->setPosition({editor_->cursor() - Vec2{0, (panelHeight - barHeight) / 2 * cellsPerUnit}, z});
}

void EditScreen::showCursor() {
  const Vec2 at = editor_->cursor();
  cursor_->cover(at, at);
  positionText->text = fmt::format("位置：({},{})", int(at.x), int(at.y));
  placeCamera();
}

void EditScreen::setCellNameText(const std::string& name, const std::string& setsumei) {
  cellNameText->text = name;
  cellSetsumeiText->text = setsumei;
}

// Derives the whole display from the editor and the range tool, and keeps no state of its own. It
// can therefore be called after any change, in any order.
void EditScreen::refresh() {
  const CellItem& picked = *editor_->RedButtonCellItem();
  const auto& grabbed = editor_->grabingCell();
  // Putting is what remains when neither a range nor a grabbed object is there. The list at the
  // top of the stage goes with the putting board.
  const bool isRange = range_->rangeSelectMode() != RangeSelectMode::Off, isPutting = !isRange && !grabbed;
  putBoard_->setActive(isPutting);
  focusList_->setActive(isPutting);
  rangeSelectBoad->setActive(isRange);
  rePositionBoad->setActive(bool(grabbed));
  grabMarker_->object().setActive(bool(grabbed));
  // Locked during a move, so that a tap can't start a range while an object is grabbed.
  rangeButton->interactable = !grabbed;
  rangeButton->get<look::Plate>()->isChosen = isRange;

  CellPalette::showIcon(*RedButtonItemImage, picked);
  RedButtonItemImage->object().setScale(picked.iconScale);
  // For the object with the id "C" the button isn't for details: `pushTileSettingButton` sends the
  // cursor to the next coin instead, so it is shown even if `Syousai` is false.
  const bool selectingCoinItem = picked.dataID == "C";
  tileSettingButton->object().setActive(picked.Syousai || selectingCoinItem);
  restyle(*tileSettingButton, selectingCoinItem ? "配確" : "詳細");
  previewButton->object().setActive(picked.scrollItemType == ScrollItemType::Sound);

  // The range comes first, as its steps explain themselves in the same two texts that otherwise
  // name the object.
  if (isRange) {
    refreshRangeButtons();
  } else if (grabbed) {
    grabMarker_->cover(grabbed->Position.xy(), grabbed->Position.xy());
    setCellNameText(grabbed->cellItem->prerabName + "(移動中)", grabbed->cellItem->setsumei);
  } else {
    setCellNameText(picked.prerabName, picked.setsumei);
  }
}

void EditScreen::refreshRangeButtons() {
  const RangeStep& step = stepOf(range_->rangeSelectMode());
  setCellNameText(step.name, step.setsumei);
  restyle(*rangeSelectDecideButton, step.decideLabel, Color::rgb(step.decideColor));
  restyle(*rangeSelectCancelButton, "キャンセル", Color::rgb(step.cancelColor));
  // Copying and deleting need a finished range, so these two show only while an action is being
  // chosen.
  for (const auto& button : {rangeSelectCopyButton, rangeSelectDeleteButton})
    button->object().setActive(range_->rangeSelectMode() == RangeSelectMode::ActionSelect);
}

// The buttons that follow the picked object

void EditScreen::pushTileSettingButton() {
  const auto& picked = editor_->RedButtonCellItem();
  if (picked->dataID == "C") return findNextCoin();
  openTileSettingPopup(*editor_, picked, nullptr);
}

void EditScreen::findNextCoin() {
  // A copy of the list, so that dropping the other cells here leaves the stage as it is.
  auto coins = editor_->detail().CustomCellList;
  std::erase_if(coins, [](const auto& cell) { return cell->cellItem->coinNum <= 0; });
  if (coins.empty()) return;
  // The index is raised before use, so repeated taps go round the coins. With 3 coins, 2 becomes 3
  // and then 0. The same test catches an index left from a time with more coins.
  if (++seachingPuttedCoinIndex >= coins.size()) seachingPuttedCoinIndex = 0;
  editor_->setCursorPos(coins[seachingPuttedCoinIndex]->Position.xy());
  AudioScript::startSE_karuiSelect2();
}

void EditScreen::togglePreview() {
  if (previewLine_) {
    // The member is emptied as the line is deleted, so the next tap starts a new preview.
    std::exchange(previewLine_, {})->Delete();
    return restyle(*previewButton, "プレビュー", previewIdle);
  }
  restyle(*previewButton, "再生中…", previewPlaying);
  // The line starts a set number of cells beside the cursor, to the right if the setting is
  // positive.
  const Vec2 from = editor_->cursor() + Vec2{float(CommonStatus::EditorPreviewValue), 0};
  previewLine_ =
      editor_->stage().createCell("CustomMap/Cell/Sound/再生線", from)->getBelow<ActionFieldPlayLineScript>();
  previewLine_->AutoPlay = previewLine_->IsPreview = true;
  previewLine_->Tempo = float(CommonStatus::EditorPreviewTempo);
}
