/*
 * Builds the scene "MainMenu" and registers two popups with texts to read. The scene's builder
 * makes the screen, the title view and the bottom bar, then adds the head, the places, the foot
 * and the tutorial. The bar has to come before addHead() and addPlaces(), because their buttons
 * pass scene names to its "push". The popups are templates found by name, and both get their
 * window and close button from document().
 */
#include "core/look/Look.h"
#include "core/look/Motion.h"
#include "core/status/Version.h"
#include "engine/ui/Layout.h"
#include "menu/BottomButtonsScript.h"
#include "menu/ShellScripts.h"
#include "menu/TitleView.h"
#include "menu/TutorialBaseScript.h"
#include "online/NewsScript.h"
#include "online/PresentScript.h"
#include "screens/MainMenuMainScript.h"

// How the scene "MainMenu" looks.

namespace {

void addHead(look::Parent parent, const Ref<BottomButtonsScript>& bar) {
  const auto bonus = look::iconButton(parent, "BonusButton", {-380, -70}, "calendar");
  // The method is given as a string, so renaming it in the script means changing it here too.
  bonus->calls(bonus->object().add<MainMenuBonusButtonScript>(), "push");
  const auto news = look::iconButton(parent, "NewsButton", {-270, -70}, "bell");
  news->calls(news->object().add<WhatNewButtonScript>(), "push");
  look::iconButton(parent, "SettingButton", {270, -70}, "gear")->calls(bar, "push", std::string("Setting"));
  const auto end = look::iconButton(parent, "GameEndButton", {380, -70}, "cross", look::Skin::Quiet);
  end->calls(end->object().add<GameEndButtonScript>(), "click");
  end->takesBackKey = true;
  // Everything below is for debug mode; a button for all players belongs above this line.
  if (!CommonStatus::debugMode) return;
  const auto debug = look::iconButton(parent, "DebugButton", {0, -70}, "question", look::Skin::Danger);
  debug->calls(debug->object().add<MainMenuDebugButtonScript>(), "push");
}

/// The destinations that don't fit on the bottom bar.
void addPlaces(look::Parent parent, const Ref<BottomButtonsScript>& bar) {
  static constexpr struct {
    const char *sceneName, *icon, *words;
  } places[] = {{"Gacha", "moon-stone", "ガチャ"},      {"Zukan", "search", "図鑑"},
                {"StageMakeTop", "pencil", "ステージ"}, {"Shop", "coin", "ショップ"},
                {"Hosyu", "gift", "ごほうび"},          {"RankingMain", "trophy", "ランキング"}};
  const auto grid = look::anchored(parent, "Places", 10, 0, 10, Anchor::loose);
  // Two rows of 120 with a gap of 10 make 250, and three columns of 274 with gaps of 9 make 840. A
  // seventh place would start a third row and need a height of 380.
  grid->setSize({grid->size().x, 250});
  const auto cells = grid->add<Grid>();
  cells->cell = {274, 120};
  cells->spacing = {9, 10};
  cells->columns = 3;
  for (const auto& [sceneName, icon, words] : places)
    look::button(grid, sceneName + std::string("Place"), {0, 0, 274, 120}, words, look::Skin::Normal, icon)
        ->calls(bar, "push", std::string(sceneName));
  // Comes after the loop, when all the buttons are in the grid.
  cells->arrange();
}

void addFoot(look::Parent parent, const Ref<MainMenuMainScript>& script) {
  const auto foot = look::anchored(parent, "Foot", 10, Anchor::loose, 10, 0);
  foot->setSize({foot->size().x, 200});
  foot->get<Anchor>()->arrange();
  // With centres at -212 and 212 and a width of 416, the two buttons leave a gap of 8 and span
  // 840, as wide as the grid of places.
  look::button(foot, "PrivacyPolicyButton", {-212, 50, 416, 96}, "プライバシーポリシー", look::Skin::Quiet)
      ->calls(script, "pushPrivacyPolicyButton");
  look::button(foot, "TokuteiSyouhinButton", {212, 50, 416, 96}, "特定商取引法の表記", look::Skin::Quiet)
      ->calls(script, "pushTokuteiSyouhinButton");
  look::text(foot, "VersionText", {300, -50, 220, 40}, "", look::Type::Small, Align::Right)
      ->object()
      .add<MainMenuVersionTextScript>();
}

void addTutorial(const look::Screen& screen) {
  const auto tutorial = look::anchored(screen.board, "BottomMenuTutorial", 0, Anchor::loose, 0, 0);
  const auto step = look::group(tutorial, "Step", {});
  look::balloon(step, "Hint", {-226, 154}, "まずは冒険に出よう！");
  step->add<look::Bobs>();
  const auto script = tutorial->add<BottomMenuTutorialScript>();
  script->tutorialSaveKey = "tutorial_bouken1";
  script->tutorialGameObjs = {step};
}

const DefineScene scene("MainMenu", [] {
  const auto screen = look::screen({.hasBottomBar = true});
  // The screen comes with a "Scenery" of its own, which makes way for the title view on the same
  // canvas.
  screen.canvas->child("Scenery")->destroy();
  TitleView::build(screen.canvas);
  const auto script = screen.canvas->add<MainMenuMainScript>();
  screen.canvas->add<PresentScript>();
  const auto bar = BottomButtonsScript::build(screen, "MainMenu");

  addHead(look::anchored(screen.board, "Head", 0, 0, 0, Anchor::loose), bar);
  const auto panels = look::anchored(screen.body, "Panels", 0, Anchor::loose, 0, 0);
  panels->setSize({panels->size().x, 460});
  panels->get<Anchor>()->arrange();
  // They come with the bar.
  if (bar->get<look::Slides>()) panels->add<look::Slides>()->from = {0, -700};
  addPlaces(panels, bar);
  addFoot(panels, script);
  addTutorial(screen);
  // Both are created whenever the scene is built. Nothing here checks whether a draw or an
  // exchange was really interrupted.
  for (const char* unfinished : {"Gacha/InterruptedDraw", "Cris/InterruptedExchange"})
    Templates::create(unfinished, screen.canvas);
});

// What one should read

void document(GameObject& root, float height, const char* title, const char* words) {
  const auto window = look::popup(root, "DocumentWindow", {0, 0, 840, height}, title);
  // Capturing root by reference works because the button lies inside it and goes with it when it
  // is destroyed.
  look::closeButton(window)->listen([&root] { root.destroy(); });
  // Side margins of 50 leave 740 of the window's 840, enough for the paragraph's 720.
  const auto rows = look::list(look::anchored(window, "DocumentArea", 50, 90, 50, 50), "DocumentList");
  look::paragraph(rows, "DocumentText", {0, 0, 720, 60}, words);
}

const DefineTemplate privacyPolicy("Sonota/PrivacyPolicyPopup", [](GameObject& root) {
  // The text says which data is used and that the server runs on this device unless the setting is
  // changed. Whoever changes either must change these words too.
  document(root, 1240, "プライバシーポリシー",
           "タビロンは、遊ぶために必要な情報だけをあつかいます。\n\n"
           "<color=yellow>【あつかう情報】</color>\n"
           "・端末とプレイヤーを見分けるID\n"
           "・プレイヤーの名前とプロフィール\n"
           "・なかま、アイテム、冒険のようす\n"
           "・掲示板などに、ご自分で書きこんだ内容\n\n"
           "<color=yellow>【つかいみち】</color>\n"
           "・セーブデータの復旧と、機種変更のため\n"
           "・ランキングや交流で、みんなと遊ぶため\n"
           "・不正な利用をふせぐため\n\n"
           "<color=yellow>【置き場所】</color>\n"
           "情報は、設定されたサーバーに保存されます。設定を変えていなければ、サーバーはこの端末の中で動き、"
           "情報が外に送られることはありません。\n\n"
           "<color=yellow>【ほかの人に見えるもの】</color>\n"
           "プレイヤーの名前、短いID、プロフィール、書きこみ、ランキングの記録は、同じサーバーで遊ぶ人に見えます。\n\n"
           "<color=yellow>【削除】</color>\n"
           "アプリのデータを消すと、端末の中のセーブデータはすべてなくなります。");
});

const DefineTemplate commerce("Sonota/TokuteiSyouhinPopup", [](GameObject& root) {
  // The text states that nothing is sold for real money, so it has to change before anything is.
  document(root, 640, "特定商取引法の表記",
           "<color=yellow>【販売している商品】</color>\n"
           "現在、有料の商品は販売していません。\nムーンストーンやアイテムは、すべて遊んで手に入れるものです。\n\n"
           "<color=yellow>【ゲーム内のお店】</color>\n"
           "ゲームの中のお店では、ゲームの中で手に入れたものだけがお代になります。"
           "本物のお金がかかることはありません( ´∀｀)");
});

}  // namespace
