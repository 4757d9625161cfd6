/*
 * Builds the two popups that end a run and decides where each button leads. `Rows` stacks the
 * parts and enlarges the window, so a popup can leave out rows without any layout work. What is
 * offered depends on the mode and on `IsToukouPlay`, which marks a run played to publish the
 * stage. The handlers keep a reference to the stage and leave through its `EndPlay` or one of its
 * reloads, in some cases after a score is saved or a question answered.
 */
#include "editor/play/ResultPopups.h"

#include "action/gimmicks/ContactScripts.h"
#include "community/boards/FreeKeijibanSureViewPopupScript.h"
#include "community/boards/KeijibanMenuMainScript.h"
#include "core/CommonFunc.h"
#include "editor/FieldCustomMainScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"

namespace {

using Stage = FieldCustomMainScript;
using look::Skin;
using look::Type;

constexpr float rowWidth = 660, buttonHeight = 110, gap = 20;

/// A popup whose rows are added from the top down; its window grows with them.
class Rows {
public:
  Rows(Stage& stage, const std::string& name, const std::string& title)
      : window_(look::popup(GameObject::make(name, stage.board), "Frame", {0, 0, rowWidth + 100, 100}, title)),
        column_(look::group(window_, "Rows", {0, -25, 0, 0})) {}

  const Ref<GameObject>& column() const { return column_; }
  // Reserves the next strip and returns it in the column's coordinates, where y falls from 0. A
  // first row of height 250 is centred at -125 and makes `used_` 270. A following button of 110 is
  // centred at -325, so it spans -270 to -380 and leaves the gap of 20. Each call enlarges the
  // window, so call it once per row and in the order shown.
  look::Area next(float height) {
    const look::Area area{0, -used_ - height / 2, rowWidth, height};
    const float added = height + gap;
    used_ += added;
    GameObject& window = window_->object();
    window.setSize(window.size() + Vec2{0, added});
    // The title and the rows keep their distance from the upper edge.
    for (const auto& part : window.children()) part->setPosition(part->position() + Vec3{0, added / 2, 0});
    return area;
  }
  // Also returns the button, so that a caller can set more on it, such as `takesBackKey`.
  Ref<Button> button(const std::string& name, const std::string& words, Skin skin, std::function<void()> action) {
    const auto button = look::button(column_, name, next(buttonHeight), words, skin);
    screens::onTap(button, std::move(action));
    return button;
  }

private:
  // Must stay declared before `column_`: members are initialised in this order, and the column is
  // created inside the window.
  Ref<look::Plate> window_;
  Ref<GameObject> column_;
  float used_ = 0;
};

/// Someone plays a stored stage for his own sake, not to test or to publish it.
bool isOrdinaryPlay(const Stage& stage) { return stage.mode() == CustomMapMode::Play && !Stage::IsToukouPlay; }

void openComments(const StageData& record) {
  KeijibanMenuMainScript::keijibanKind = KeijibanMenuMainScript::KEIJIBAN_KIND_CUSTOM_STAGE;
  FreeKeijibanSureViewPopupScript::open(record.stage_id, record.kani_player_id, record.stage_name);
}

// Colours both buttons from the one stored rating, so at most one is bright, and neither is before
// a rating. It finds them by name, so the names must match those in `addRating`.
void refleshGoodBadButtons(const GameObject& buttons) {
  using CommonFunc::getFloatColorFor255;
  const bool isGood = Stage::_GoodBad == Stage::GoodBad::Good, isBad = Stage::_GoodBad == Stage::GoodBad::Bad;
  buttons.child("GoodButton")->get<Image>()->color =
      isGood ? getFloatColorFor255(255, 120, 190) : getFloatColorFor255(189, 58, 132);
  buttons.child("BadButton")->get<Image>()->color =
      isBad ? getFloatColorFor255(125, 210, 240) : getFloatColorFor255(20, 122, 186);
}

void addRating(Rows& rows, Stage& stage) {
  look::text(rows.column(), "GoodBadLabel", rows.next(50), "このステージはどうだった？", Type::Body, Align::Center);
  const auto line = look::group(rows.column(), "Rating", rows.next(buttonHeight));
  const auto good = look::button(line, "GoodButton", {-170, 0, 320, buttonHeight}, "Good", Skin::Normal, "heart");
  const auto bad = look::button(line, "BadButton", {170, 0, 320, buttonHeight}, "Bad", Skin::Normal, "arrow-down");
  refleshGoodBadButtons(*line);
  // A tap changes no colour by itself. The buttons are redrawn in the callback of `SendGoodBad`,
  // from the rating stored by then.
  const auto rate = [&stage, &buttons = *line](bool isGood) {
    stage.SendGoodBad(isGood, [&buttons] { refleshGoodBadButtons(buttons); });
  };
  screens::onTap(good, [rate] { rate(true); });
  screens::onTap(bad, [rate] { rate(false); });
  rows.button("CommentButton", "コメント", Skin::Normal, [&stage] { openComments(*stage.detail().StageData); });
}

void askToPublish(Stage& stage) {
  // `publish` needs the popup, which exists only once `create` has returned. The shared holder is
  // captured empty and filled by the assignment below, before a tap can run the handler.
  const auto popup = std::make_shared<Ref<GameObject>>();
  const auto publish = [&stage, popup] {
    stage.requestToukou();
    (*popup)->destroy();
  };
  *popup = YesNoPopupScript::create("投稿します。よろしいですか？\nはい：投稿する\nいいえ：投稿せずに終わる", publish,
                                    [&stage] { stage.EndPlay(false); });
}

// Chooses how OK leaves the goal. Test plays end without a score, and ordinary plays end once the
// score is saved. A run for publishing must have no game over and every coin: 12 of 12 coins with
// `GameOverCnt` 0 leads to the question, while 11 of 12, or one game over, leads to the notice and
// then the end.
void confirmGoal(Stage& stage) {
  if (stage.mode() != CustomMapMode::Play)
    stage.EndPlay(false);
  else if (!Stage::IsToukouPlay)
    stage.saveScore([&stage] { stage.EndPlay(false); });
  else if (Stage::GameOverCnt == 0 && Stage::CoinNum == Stage::CoinMaxNum)
    askToPublish(stage);
  else
    TojiruPopupScript::create("投稿にはコインをすべて取る必要があります（ ・∀・）", [&stage] { stage.EndPlay(false); });
}

void restartFromBeginning(Stage& stage) {
  // Reloads in the current mode, so a test play stays a test play. The question is asked only if a
  // checkpoint would be lost.
  const auto restart = [&stage] { stage.CleanReload(stage.mode()); };
  if (!ActionFieldTyukanScript::IsTyukanSaved) return restart();
  YesNoPopupScript::create("取得した中間地点はリセットされます\nよろしいですか？(´Д｀)", restart);
}

}  // namespace

// Expects `hpScore` and `maxHpScore` to be set already, as `StagePlay::Goal` does before it calls
// this.
void resultPopups::showGoal(FieldCustomMainScript& stage) {
  Rows rows(stage, "FieldCustomGoalPopup", "ステージクリア！");
  const auto card = look::plate(rows.column(), "Result", rows.next(250));
  // A stage without coins counts as complete, since 0 >= 0 gives the trophy.
  look::icon(card, "Trophy", {-200, 0}, Stage::CoinNum >= Stage::CoinMaxNum ? "trophy" : "flag", 3);
  look::text(card, "GoalPopupText", {120, 0, 360, 210},
             fmt::format("Time {}\nCoin {} / {}\nLife {} / {}", Stage::TimeNum, Stage::CoinNum, Stage::CoinMaxNum,
                         stage.hpScore, stage.maxHpScore),
             Type::Title);
  if (isOrdinaryPlay(stage)) {
    addRating(rows, stage);
    rows.button("GoalRetryButton", "もう一度あそぶ", Skin::Normal,
                [&stage] { stage.saveScore([&stage] { stage.CleanReload(stage.mode()); }); });
  }
  rows.button("OKButton", "OK", Skin::Primary, [&stage] { confirmGoal(stage); })->takesBackKey = true;
}

void resultPopups::showGameOver(FieldCustomMainScript& stage) {
  Rows rows(stage, "FieldCustomGameOverPopup", "ゲームオーバー");
  // In a run for publishing both quick retries are missing, which leaves starting over or giving
  // up.
  if (!Stage::IsToukouPlay) {
    rows.button("SokuYarinaosuButton", "すぐやりなおす", Skin::Primary, [&stage] { stage.SkipCountDownReload(); });
    rows.button("YarinaosuButton", "やりなおす", Skin::Normal, [&stage] { stage.DeathReload(); });
  }
  rows.button("SaisyokaraButton", "さいしょから", Skin::Normal, [&stage] { restartFromBeginning(stage); });
  // `EndPlay` gets true here and false on the ways out of the goal. The back key does the same as
  // this button, so it can't dismiss the popup and leave a finished run on screen.
  rows.button("AkirameruButton", "あきらめる", Skin::Quiet, [&stage] { stage.EndPlay(true); })->takesBackKey = true;
  if (isOrdinaryPlay(stage)) addRating(rows, stage);
}
