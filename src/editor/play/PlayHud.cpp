/*
 * Builds what the player sees over a running stage, and the countdown in front of it. The counters
 * pull their numbers from static fields of the main script, so gameplay code changes a number and
 * never has to tell the HUD. The buttons work the other way: a tap calls a reload on the stage or
 * `Giveup` on the run. Their handlers hold the stage and the run by reference, so both must
 * outlive the HUD. `countDown` queues timed steps on its own board and hands control back through
 * `start`.
 */
#include "editor/play/PlayHud.h"

#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "editor/play/StagePlay.h"
#include "engine/Strings.h"
#include "menu/AudioScript.h"

namespace {

using Stage = FieldCustomMainScript;
using look::Skin;
using look::Type;

/// In a test play: one button that ends it, in place of the bar with "エディット" and "リスタート".
bool isShortcutButtonShow = false;

/// The keys of one colour that the player holds; hidden while there are none.
class FieldCustomItemNumScript : public Component {
public:
  // Must be set before the first `frame`, which reads through it without a check.
  const int* count = nullptr;
  Ref<GameObject> topObj;
  Ref<Text> text;

  void frame() override {
    // `exchange` stores the new number and returns the old one, so the plate and text are touched
    // only on a change. Going from 0 to 1 key shows the plate with "x1"; going back to 0 hides it.
    if (std::exchange(viewingNum, *count) == *count) return;
    topObj->setActive(viewingNum > 0);
    text->text = fmt::format("x{}", viewingNum);
  }

private:
  int viewingNum = 0;
};

void addKeyCounter(GameObject& hud, const std::string& name, float x, const std::string& keyName, const int& count) {
  const auto counter = look::group(hud, name, {x, -210, 150, 70})->add<FieldCustomItemNumScript>();
  // The address is kept, so `count` must refer to something that outlives the HUD, as the static
  // key numbers do. A temporary would leave the pointer dangling.
  counter->count = &count;
  counter->topObj = look::plate(counter, "Top", {0, 0, 150, 70}, Skin::Plain)->object();
  // Sprite and colour come from the key's own cell template, so the counter looks like the key in
  // the stage.
  const auto key = Templates::example("CustomMap/Cell/Key/" + keyName)->getBelow<SpriteRenderer>();
  const auto image = look::group(counter->topObj, "Image", {-38, 0, 54, 54})->add<look::PixelImage>();
  image->sprite = key->sprite;
  image->color = key->color;
  counter->text = look::text(counter->topObj, "Text", {32, 0, 76, 56}, "", Type::Number);
  // `viewingNum` starts at 0, so `frame` sees no change while no key is held and would leave the
  // plate showing. It has to be hidden here.
  counter->topObj->setActive(false);
}

void addCounters(GameObject& hud) {
  const auto plate = look::plate(hud, "Counters", {280, 115, 310, 110}, Skin::Plain);
  look::icon(plate, "Clock", {-122, 25}, "clock");
  look::icon(plate, "Coin", {-122, -25}, "coin");
  const auto time = look::text(plate, "TimeText", {28, 25, 230, 48}, "", Type::Number);
  const auto coin = look::text(plate, "CoinText", {28, -25, 230, 48}, "", Type::Number);
  const auto update = [time, coin] {
    time->text = fmt::format("Time {}", Stage::TimeNum);
    coin->text = fmt::format("Coin {} / {}", Stage::CoinNum, Stage::CoinMaxNum);
  };
  // Fills both texts at once; otherwise they would stay empty until the first `eachFrame` call.
  update();
  eachFrame(plate, update);
  addKeyCounter(hud, "RedKeyNum", -360, "カギ赤", Stage::RedKeyNum);
  addKeyCounter(hud, "BlueKeyNum", -200, "カギ青", Stage::BlueKeyNum);
  addKeyCounter(hud, "YellowKeyNum", -40, "カギ黄", Stage::YellowKeyNum);
}

/// Each of these buttons ends the run, so it takes one tap only.
void bindOnce(const Ref<Button>& button, std::function<void()> action) {
  button->listen([button, action = std::move(action)] {
    // Locked before the action runs, so a second tap during a reload can't start another one.
    // Nothing here unlocks it again.
    button->interactable = false;
    AudioScript::startSE_Select1();
    action();
  });
}

constexpr float buttonY = -120;

void addTestPlayButtons(GameObject& hud, Stage& stage) {
  const auto backToEditor = [&stage] { stage.CleanReload(CustomMapMode::Edit); };
  const auto bar = look::group(hud, "PlayingBottomButtons", {-245, buttonY, 390, 96});
  bindOnce(look::button(bar, "EditButton", {-100, 0, 190, 96}, "エディット", Skin::Primary), backToEditor);
  bindOnce(look::button(bar, "RestartButton", {100, 0, 190, 96}, "リスタート"), [&stage] { stage.RestartReload(); });
  const auto end = look::button(hud, "TestPlayEndButton", {-345, buttonY, 190, 96}, "テスト終了", Skin::Primary);
  bindOnce(end, backToEditor);

  // Exactly one of the two is active: the single end button or the bar. The flag lies outside the
  // HUD, so the choice still holds when a restart builds a new HUD, and the call below applies it.
  const auto resfreshBottomButton = [bar, end] {
    end->object().setActive(isShortcutButtonShow);
    bar->setActive(!isShortcutButtonShow);
  };
  resfreshBottomButton();
  look::iconButton(hud, "ShortcutSwtichButton", {10, buttonY}, "menu", Skin::Quiet)->listen([resfreshBottomButton] {
    isShortcutButtonShow = !isShortcutButtonShow;
    resfreshBottomButton();
    AudioScript::startSE_karuiSelect1();
  });
}

/// A stranger's text, without tags and of a length that can be shown.
std::string shown(const std::string& words) { return CommonFunc::clearWordForName(text::first(words, 60)); }

}  // namespace

void playHud::build(FieldCustomMainScript& stage, StagePlay& play) {
  // The bar of equipment runs between the counters and the buttons.
  const auto hud = look::anchored(stage.board->child("PlayingBoad"), "PlayHud", 0, 0, 0, Anchor::loose);
  hud->setSize({hud->size().x, 370});
  addCounters(*hud);
  bindOnce(look::button(hud, "GiveupButton", {352, buttonY, 176, 96}, "ギブアップ", Skin::Quiet),
           [&play] { play.Giveup(); });
  // A run played for publishing gets no quick retry, in line with the game over popup.
  if (!Stage::IsToukouPlay)
    bindOnce(look::button(hud, "RetryGiveupButton", {166, buttonY, 176, 96}, "リトライ", Skin::Quiet),
             [&stage] { stage.SkipCountDownReload(); });
  if (stage.detail().isTestPlay()) addTestPlayButtons(*hud, stage);
}

void playHud::countDown(FieldCustomMainScript& stage, std::function<void()> start) {
  const auto board = look::anchored(stage.board, "CountDownNoTouchBoad", 0, 0, 0, 0);
  const auto ground = look::anchored(board, "CountDownNoTouchBG", 0, 0, 0, 0);
  ground->add<Image>()->color = palette::ink.withAlpha(0.45f);
  ground->add<TouchTarget>();
  const auto card = look::window(ground, "Card", {0, 290, 820, 230});
  look::text(card, "CountDownTitleText", {0, 40, 740, 80}, shown(stage.detail().StageName), Type::Title, Align::Center);
  look::text(card, "CountDownSetsumeiText", {0, -45, 740, 60}, shown(stage.detail().StageSetsumei), Type::Body,
             Align::Center);
  // The text hangs on the board and not on `ground`, so "GO!" can stay visible after `ground` and
  // its touch target are switched off.
  const auto count = look::text(board, "CountDownText", {0, 70, 520, 90}, "Now Loading...", Type::Title, Align::Center);
  count->object().setScale({1.5f, 1.5f, 1});

  // With a beat of 0.5 s, "Now Loading..." stands until 0.5 s, then "Ready... 3", "2" and "1"
  // appear at 0.5, 1.0 and 1.5 s. The run starts at 2.0 s, and the board with "GO!" goes at 3.0 s.
  constexpr double beat = 0.5;
  for (int n = 0; n < 3; n++)
    after(board, beat * (n + 1), [count, n] { count->text = fmt::format("Ready... {}", 3 - n); });
  after(board, 4 * beat, [ground, count, start = std::move(start)] {
    start();
    ground->setActive(false);
    count->text = "GO!";
    count->object().setScale({3, 3, 1});
    count->object().setPosition({0, 220});
  });
  after(board, 4 * beat + 1, [board] { board->setActive(false); });
}
