/*
 * Builds two menu scenes that lead to the rankings. "RankingMain" offers three, and its shooting
 * entry goes on to "ShotRankingSelect", where a stage is chosen. That choice travels in the static
 * `ShotRankingListScript::stage`, since `goSceneAsBackable` is given only a scene name.
 */
#include "community/ranking/ShotRankingListScript.h"
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "menu/AudioScript.h"
#include "menu/HubMenu.h"
#include "menu/ScreenKit.h"
#include "model/Codes.h"

namespace {

class RankingMainMainScript : public OrvithMonoBehaviour {
public:
  void pushTaisenRankingButton() { open("TogijoRanking"); }
  void pushShotRankingSelectButton() { open("ShotRankingSelect"); }
  void pushZukanRankingButton() { open("ZukanRanking"); }

private:
  static void open(const std::string& sceneName) {
    // Checked first, so that a refused tap neither plays the sound nor starts a scene change.
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_karuiSelect2();
    SceneChanger::goSceneAsBackable(sceneName);
  }
};

const DefineScene menuScene("RankingMain", [] {
  using Script = RankingMainMainScript;
  const auto screen = screens::subMenu("ランキング", "hall", "MainMenu");
  const auto script = screen.canvas->add<Script>().get();
  // The 3 is the number of entries added below and has to change along with them.
  HubMenu menu(screen.body, {"AA/ギコ", "てっぺん目指すぞゴルァ！", ELE_FIRE}, HubMenu::heightOf(3));
  menu.add("TaisenRankingButton", {"Icon/sword", "闘技場ランキング", "その日のスコアで勝負。上位3人にごほうび"})
      ->listen(script, &Script::pushTaisenRankingButton);
  menu.add("ShotRankingSelectButton", {"Icon/star", "STGランキング", "シューティングのステージ別スコア"})
      ->listen(script, &Script::pushShotRankingSelectButton);
  menu.add("ZukanRankingButton", {"Icon/search", "図鑑ランキング", "倒したタビロンの種類の数"})
      ->listen(script, &Script::pushZukanRankingButton);
});

class ShotRankingSelectScript : public OrvithMonoBehaviour {
public:
  static void pushStageButton(int stage) {
    if (!CommonFunc::singleTouchCheck()) return;
    // Must be written before the scene change, so that the ranking opens with the chosen stage.
    ShotRankingListScript::stage = stage;
    SceneChanger::goSceneAsBackable("ShotRanking");
  }
};

const DefineScene stageScene("ShotRankingSelect", [] {
  // The order gives the stage numbers, counted from 1: the second entry becomes "Stage2Button", is
  // labelled "STAGE2" and passes 2. Inserting an entry renumbers those after it.
  static constexpr struct {
    const char *icon, *words;
  } stages[] = {{"Icon/moon-stone", "ムーンへの旅"},
                {"Icon/element1", "マーズへの旅"},
                {"Icon/home", "モララ研究所への帰り道"},
                {"Icon/element9", "最後の戦い"}};
  const auto screen = screens::subMenu("STGランキング", "space", "RankingMain");
  screen.canvas->add<ShotRankingSelectScript>();
  HubMenu menu(screen.body, {"AA/ブーン", "どのステージを見るお？", ELE_WIND}, HubMenu::heightOf(std::size(stages)));
  int stage = 0;
  for (const auto& [icon, words] : stages) {
    stage++;
    // `stage` is captured by value, as the counter moves on and is gone when a button is pressed.
    menu.add(fmt::format("Stage{}Button", stage), {icon, fmt::format("STAGE{}", stage), words})->listen([stage] {
      ShotRankingSelectScript::pushStageButton(stage);
    });
  }
});

}  // namespace
