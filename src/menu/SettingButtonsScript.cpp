/*
 * Holds the settings' switches as a table of plain functions and turns the two pages. A tap runs
 * an entry's `push`, which changes the state and applies it, after which the caller asks `shown`
 * for the new words. The way of walking is kept here as well, in a static and in the save. The
 * current page is static too, so the screen opens again on the page that was left.
 */
#include "menu/SettingButtonsScript.h"

#include "core/CommonFunc.h"
#include "core/status/Settings.h"
#include "engine/draw/Canvas.h"
#include "menu/AudioScript.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "save/SaveManager.h"

namespace Status = CommonStatus;

void SettingButtonsScript::loadMoveSettingType() {
  const Vec2 window = canvas::windowSize();
  // Only the default depends on the window; a stored choice wins. The limit is 0.85 * 9 / 16,
  // about 0.478: a window of 1080 x 2400 (0.45) starts with the cross, one of 1080 x 1920 (0.5625)
  // with the stick.
  const bool isTall = window.x / window.y < 0.85f * 9 / 16;
  moveSettingType = SaveManager::secureLoadInt(
      "moveSettingType", isTall ? MOVE_SETTING_TYPE_JUJI_RIGHT : MOVE_SETTING_TYPE_STICK_RIGHT, SG_SETTING);
}

void SettingButtonsScript::saveMoveSettingType(int type) {
  // The static changes along with the save, so code that reads it sees the choice without loading
  // again.
  moveSettingType = type;
  SaveManager::secureSave("moveSettingType", type, SG_SETTING);
  SaveManager::saveExec(SG_SETTING);
}

namespace {

std::string moveText() {
  // The order must match the MOVE_SETTING_TYPE constants, which serve as the index. A stored
  // number outside 0 to 4 gives an empty label.
  static constexpr const char* texts[] = {"スワイプ（非推奨）", "十字キー（右側）", "十字キー（左側）",
                                          "スティック（右側）", "スティック（左側）"};
  const int type = SettingButtonsScript::moveSettingType;
  return type >= 0 && type < int(std::size(texts)) ? texts[type] : "";
}

/// The cycle skips swipe mode.
void pushMoveSettingButton() {
  const int type = SettingButtonsScript::moveSettingType;
  if (type < 0 || type > SettingButtonsScript::MOVE_SETTING_TYPE_STICK_LEFT) return;
  // Taps go 1, 2, 3, 4 and back to 1. Swipe, 0, moves on to 1 and can't be reached again by
  // tapping. Unknown numbers were turned away above and stay as they are.
  SettingButtonsScript::saveMoveSettingType(type == SettingButtonsScript::MOVE_SETTING_TYPE_STICK_LEFT ? 1 : type + 1);
}

void pushWeatherModeButton() {
  Status::setWeatherMode(!Status::getWeatherMode());
  // Takes no argument, so it has to follow the setter. The other pairs below keep the same order.
  Status::applyWeatherMode();
}

// The flag is reversed: true means that the light effects are off, and the label then reads "OFF".
void pushGrowOffModeButton() {
  Status::setGrowOffMode(!Status::getGrowOffMode());
  Status::applyGrowOffMode();
}

void pushGameOverModeButton() {
  using Mode = Status::GameOverMode;
  Status::setGameOverMode(Status::getGameOverMode() == Mode::Normal ? Mode::Fast : Mode::Normal);
  Status::applyGameOverMode();
}

void pushTouchAnimeModeButton() {
  Status::setTouchAnimeMode(Status::getTouchAnimeMode() == Status::TOUCH_ANIME_MODE_NONE
                                ? Status::TOUCH_ANIME_MODE_NOMAL
                                : Status::TOUCH_ANIME_MODE_NONE);
  Status::applyTouchAnimeMode();
}

// True leaves sleeping to the system; false is labelled as never sleeping.
void pushSleepModeButton() {
  Status::setSleepMode(!Status::getSleepMode());
  Status::applySleepMode();
}

void pushStatusBarModeButton() {
  Status::setStatusBarMode(!Status::getStatusBarMode());
  Status::applyStatusBarMode();
}

void pushNaviBarModeButton() {
  Status::setNaviBarMode(!Status::getNaviBarMode());
  Status::applyNaviBarMode();
}

std::string shownOrHidden(bool isShown) { return isShown ? "表示" : "非表示"; }

std::string gameOverText() {
  return Status::getGameOverMode() == Status::GameOverMode::Fast ? "メッセージなし" : "メッセージあり";
}

std::string touchAnimeText() { return shownOrHidden(Status::getTouchAnimeMode() == Status::TOUCH_ANIME_MODE_NOMAL); }

}  // namespace

const std::vector<SettingButtonsScript::Switch>& SettingButtonsScript::switches() {
  // Built on the first call and kept, so the returned reference stays valid. The first text also
  // forms the names of the row's objects. The lambdas must capture nothing, or they wouldn't
  // convert to function pointers.
  static const std::vector<Switch> all = {
      {"WeatherMode", "天候", [] { return shownOrHidden(Status::getWeatherMode()); }, pushWeatherModeButton, 1},
      {"GrowOffMode", "光の演出", [] { return std::string(Status::getGrowOffMode() ? "OFF" : "ON"); },
       pushGrowOffModeButton, 1},
      {"GameOverMode", "ゲームオーバー", gameOverText, pushGameOverModeButton, 1},
      {"TouchAnimeMode", "タッチのきらめき", touchAnimeText, pushTouchAnimeModeButton, 1},
      {"MoveSetting", "歩きかた", moveText, pushMoveSettingButton, 2},
      {"SleepMode", "画面のスリープ", [] { return std::string(Status::getSleepMode() ? "システム準拠" : "しない"); },
       pushSleepModeButton, 2},
      {"StatusBarMode", "ステータスバー", [] { return shownOrHidden(Status::getStatusBarMode()); },
       pushStatusBarModeButton, 2, true},
      {"NaviBarMode", "ナビゲーションバー", [] { return shownOrHidden(Status::getNaviBarMode()); },
       pushNaviBarModeButton, 2, true},
  };
  return all;
}

void SettingButtonsScript::started() { pageing(); }

void SettingButtonsScript::pushRightButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_karuiSelect1();
  // Wraps around: with two pages, right from 2 leads to 1, and left from 1 leads to 2.
  pageNum = pageNum == maxPageNum ? 1 : pageNum + 1;
  pageing();
}

void SettingButtonsScript::pushLeftButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_karuiSelect1();
  pageNum = pageNum == 1 ? maxPageNum : pageNum - 1;
  pageing();
}

void SettingButtonsScript::pageing() {
  titleText->text = pageNum == 2 ? "設定２" : "設定１";
  // Exactly one page is active; a number other than 2 counts as the first.
  page1->setActive(pageNum != 2);
  page2->setActive(pageNum == 2);
  pageText->text = fmt::format("{} / {}", pageNum, maxPageNum);
}

static void resetBundle() {
  SaveManager::secureSave("bundleCacheReset", true, SG_SUB_DATA);
  SaveManager::secureSave("bgmBundleVer", 0, SG_SUB_DATA);
  // One write stores both values, before the popup asks for the restart that the new download
  // needs.
  SaveManager::saveExec(SG_SUB_DATA);
  TojiruPopupScript::createHideTojiru("処置が終わりました\n再起動を行ってください（ ・∀・）");
}

void SettingButtonsScript::pushChacheDeleteButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  YesNoPopupScript::create(
      "初回ダウンロードファイルをもう一度ダウンロードしなおします。\n"
      "再起動後に再びダウンロードが走るので、本当に必要な場合のみ行ってください。",
      [] {
        // The second question opens from the answer to the first, so nothing is reset until both
        // are confirmed.
        YesNoPopupScript::create("アプリの再起動が必要になります。本当によろしいですか（ ・∀・）？", resetBundle);
      });
}
