/*
 * Builds the stage browser's two home screens, one with a ready list of stages and one with a grid
 * of genres, and lets the player swap between them. Both lead to the "StageMakeList" screen and
 * steer it through statics: the mode, kind, page and favourites filter are written first, and the
 * list screen reads them when it is built.
 */
#include "editor/browser/StageHomeScreens.h"

#include "community/boards/Boards.h"
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Position.h"
#include "editor/StageEntry.h"
#include "editor/browser/StageBrowser.h"
#include "editor/browser/StageMakeListMainScript.h"
#include "menu/AudioScript.h"
#include "menu/BottomButtonsScript.h"
#include "menu/HubMenu.h"
#include "menu/ScreenKit.h"
#include "model/Codes.h"
#include "save/SaveManager.h"

namespace {

using List = StageMakeListMainScript;

// The mode has to be set before the push, because the list screen picks its layout and request
// from it.
void openList(List::StageMakeMode mode) {
  List::_StageMakeMode = mode;
  World::find("BottomButtons")->get<BottomButtonsScript>()->push("StageMakeList");
}

void pushMinnanoStage() { openList(List::StageMakeMode::Minna); }
void pushCustomStage() { openList(List::StageMakeMode::Jibun); }

void addListButtons(look::Parent parent) {
  screens::onTap(look::button(parent, "MinnanoStageButton", {-218, 0, 424, 130}, "みんなのステージ",
                              look::Skin::Primary, "people"),
                 pushMinnanoStage);
  screens::onTap(
      look::button(parent, "CustomStageButton", {218, 0, 424, 130}, "じぶんのステージ", look::Skin::Primary, "pencil"),
      pushCustomStage);
}

void addHomeChangeButton(look::Parent parent, look::Area area, const std::string& words) {
  screens::onTap(look::button(parent, "StageHomeChangeButton", area, words, look::Skin::Quiet, "menu"),
                 StageMakeTopMainScript::StageHomeChange);
}

/// The home screen's list of stages.
class StageMakeListScript : public OrvithMonoBehaviour {
public:
  // Leaves the other page settings at their defaults, so the rows have no limit of their own and
  // show genres.
  void started() override {
    get<stageBrowser::StageRows>()->load(
        {stageBrowser::kindField(), {"mode", "M"}, {"sort_type", std::to_string(sortType)}, {"scene", "Top"}},
        {.emptyWords = "まだステージがないよ\n一番乗りで投稿しよう！"});
  }

private:
  int sortType = 0;
};

const DefineScene top("StageMakeTop", [] {
  StageMakeTopMainScript::StaticReset();
  stageBrowser::enter(false);
  const auto screen = screens::subMenu("ステージ", "night", "MainMenu");
  screen.board->add<StageMakeTopMainScript>();
  const auto [buttons, rest] = look::strips(screen.body, {130, 0});
  addListButtons(buttons);
  const auto [head, rows] = look::strips(boards::tallWindow(rest), {96, 0});
  look::icon(head, "Icon", {-380, 0}, "bell");
  look::text(head, "HeadingText", {-140, 0, 400, 60}, "話題のステージ", look::Type::Heading);
  addHomeChangeButton(head, {245, 0, 340, 96}, "ジャンル表示");
  // The script goes on the same object as the rows, since it looks them up there when it starts.
  stageBrowser::StageRows::build(rows)->object().add<StageMakeListScript>();
});

const DefineScene menu("StageMakeMenu", [] {
  // The page and the favourites filter start afresh here, while the search words are kept for the
  // next list.
  StageMakeMenuMainScript::CurrentStageKind = StageKind::All;
  List::sureSkipNum = 0;
  List::favMode = false;
  stageBrowser::enter(false);
  const auto screen = screens::subMenu("ステージ", "night", "MainMenu");
  screen.board->add<StageMakeMenuMainScript>();
  // Six rows of 96 and five gaps of 10 make 626, which must agree with the cell and spacing below.
  // Two columns give twelve cells, one of them for the change button, so a twelfth kind would need
  // a seventh row.
  constexpr float gridHeight = 6 * 96 + 5 * 10;
  const auto [host, buttons, genres] = look::strips(screen.body, {0, 130, gridHeight});
  HubMenu::addHost(host, {"AA/タビー", "どのステージで遊ぶタビ？", ELE_PLANT});
  addListButtons(buttons);

  const auto grid = genres->add<Grid>();
  grid->columns = 2;
  grid->spacing = {12, 10};
  grid->cell = {424, 96};
  const look::Area cell{0, 0, grid->cell.x, grid->cell.y};
  for (const stageBrowser::Kind& kind : stageBrowser::kinds()) {
    const auto button = look::button(genres, fmt::format("Kind{}Button", int(kind.kind)), cell, kind.title,
                                     look::Skin::Normal, kind.icon);
    // The kind is copied, as the loop's reference is out of scope by the time of the tap. It is
    // set before the push, because the list takes its title and filters from it.
    screens::onTap(button, [kind] {
      StageMakeMenuMainScript::CurrentStageKind = kind.kind;
      pushMinnanoStage();
    });
  }
  addHomeChangeButton(genres, cell, "リスト表示");
  grid->arrange();
});

/// A home screen can follow a stage, whose music and looping sounds would go on.
void leaveStageSounds() {
  CommonStatus::PlayMenuBGM();
  AudioScript::stopAnySE();
}

}  // namespace

// For these three kinds the list screen builds no date dropdown.
bool StageMakeMenuMainScript::DateSearchble() {
  return CurrentStageKind != StageKind::MyFav && CurrentStageKind != StageKind::Ninki &&
         CurrentStageKind != StageKind::SaikinNinki;
}

void StageMakeMenuMainScript::started() { leaveStageSounds(); }

// The sort orders, the date range and the two thresholds stay as the player set them.
void StageMakeTopMainScript::StaticReset() {
  List::_StageMakeMode = List::StageMakeMode::Minna;
  List::forgetSearchedPlayer();
  List::searchInputFieldValue_Minna.clear();
  List::searchInputFieldValue_My.clear();
  List::sureSkipNum = 0;
  List::favMode = false;
}

// Goes by the stored type, not by the current scene: Menu becomes NewFavList and opens
// "StageMakeTop", and any other value becomes Menu and opens "StageMakeMenu". The type changes
// before the save, which reads it.
void StageMakeTopMainScript::StageHomeChange() {
  using stageHome::StageHomeType;
  const bool wasMenu = stageHome::_StageHomeType == StageHomeType::Menu;
  stageHome::_StageHomeType = wasMenu ? StageHomeType::NewFavList : StageHomeType::Menu;
  SaveManager::secureSave("StageHomeType", int(stageHome::_StageHomeType), SG_SETTING);
  SaveManager::saveExec(SG_SETTING);
  SceneChanger::goScene(wasMenu ? "StageMakeTop" : "StageMakeMenu");
}

void StageMakeTopMainScript::started() {
  CommonFunc::cleanMemory();
  leaveStageSounds();
}
