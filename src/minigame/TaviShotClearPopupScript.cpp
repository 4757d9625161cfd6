/*
 * Ends a cleared stage: shows the result, posts it and leads on to the next place. The goal's
 * exec() opens the popup and hands itself over as msgs, from which started() and goNextField()
 * later read. started() copies the ship's state and fills in the lines, while the reveal routine
 * uncovers them in turn. OK then posts the score, and goNextField() follows on success or when the
 * player gives up after an error.
 */
#include "minigame/TaviShotClearPopupScript.h"

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Position.h"
#include "engine/physics/Collider.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "minigame/TaviShotPlayerScript.h"
#include "online/FailedRequest.h"
#include "online/RequestBase.h"

namespace {

/// Lets the boss's explosion be seen, then shows the lines one by one.
Routine reveal(Ref<GameObject> panel, std::vector<Ref<Text>> lines) {
  // 0 shown units hide a line and -1 shows it whole, so the texts can be filled in while still
  // unseen.
  for (const auto& line : lines) line->shownUnits = 0;
  co_await frames(70);
  panel->setActive(true);
  for (const auto& line : lines) {
    co_await frames(14);
    line->shownUnits = -1;
    // Lines left empty make no sound; without a surviving ship, only the total line has text.
    if (!line->text.empty()) AudioScript::startSE_CoinyouPikoponPiano();
  }
}

const DefineTemplate popup("TaviShot/Popup/ClearPopup", [](GameObject& root) {
  screens::cover(root);
  const auto script = root.add<TaviShotClearPopupScript>();
  const auto panel = GameObject::make("Panel", root);
  const auto window = look::popup(panel, "ClearWindow", {0, 0, 840, 920});
  script->titleText =
      look::text(window, "TitleText", {0, 360, 560, 100}, "Stage Clear !", look::Type::Title, Align::Center);
  script->titleText->color = palette::butter;
  for (const float x : {-320.f, 320.f}) look::icon(window, "Trophy", {x, 360}, "trophy", 1.5f);

  std::vector<Ref<Text>> lines;
  const auto line = [&](const char* name, const char* icon) {
    // The row's height follows from the lines made so far: the first is at 245, the second at 155
    // and the fifth at -115.
    const auto row = look::plate(window, "Line", {0, 245 - 90 * float(lines.size()), 760, 80});
    look::icon(row, "Icon", {-330, 0}, icon);
    return lines.emplace_back(look::text(row, name, {35, 0, 640, 60}, ""));
  };
  script->lifeBounusText = line("LifeBounusText", "heart");
  script->powerBounusText = line("PowerBounusText", "sword");
  script->bombBounusText = line("BombBounusText", "star");
  script->timeBounusText = line("TimeBounusText", "clock");
  script->baseScoreText = line("BaseScoreText", "coin");
  script->totalScoreText =
      look::text(window, "TotalScoreText", {0, -225, 740, 90}, "", look::Type::Title, Align::Center);
  script->totalScoreText->color = palette::gold;
  lines.push_back(script->totalScoreText);
  look::button(window, "OKButton", {0, -360, 420, 110}, "OK", look::Skin::Primary)
      ->listen(script.get(), &TaviShotClearPopupScript::pushOKButton);
  // Only the panel is hidden. The root stays active, so its script and the reveal routine can run;
  // the routine shows the panel after 70 frames, and the sixth and last line after 70 + 6 * 14 =
  // 154.
  panel->setActive(false);
  run(script, reveal(panel, lines));
});

}  // namespace

void TaviShotGoalScript::exec() {
  // The ship may already be gone when the last enemy dies.
  if (const auto ship = World::find("Player")) ship->get<Collider>()->trigger = true;
  AudioScript::startBGM_TaviShotGoal();
  // started() reads msgs, so it has to be set before that runs.
  screens::openPopup("TaviShot/Popup/ClearPopup")->get<TaviShotClearPopupScript>()->msgs = this;
}

void TaviShotClearPopupScript::started() {
  msps = TaviShotPlayerScript::find();
  // Boss and ship died together: the game-over popup gives way to this one, and hasResult_ stays
  // false, so nothing is posted.
  if (!msps) {
    if (const auto gameOver = World::find("GameOverPopup")) gameOver->destroy();
    totalScoreText->text = "相打ち…（記録なし）";
    return;
  }
  hasResult_ = true;
  // Frames before the result music takes over from the goal's. Without a ship this stays 0, and
  // the result music starts in the first frame.
  resultBgmStartBufferTime = 440;
  msps->timeStopFlg = true;
  stage = msgs->stage;
  // The values are copied, so the lines shown, the score posted and any later retry agree,
  // whatever becomes of the ship.
  hp = msps->currentHp;
  power = msps->power;
  bomb = msps->bomb;
  time = msps->time;

  lifeBounus = hp * 100;
  powerBounus = power * 300;
  bombBounus = bomb * 500;
  timeBounus = time;
  baseScore = msps->score;
  // For example, 3 HP, power 2, 1 bomb, time 40 and a score of 1000 give 300 + 600 + 500 + 40 +
  // 1000 = 2440.
  totalScore = lifeBounus + powerBounus + bombBounus + timeBounus + baseScore;

  lifeBounusText->text = fmt::format("Life Bounus 100pt x {} = {}pt", hp, lifeBounus);
  powerBounusText->text = fmt::format("Power Bounus 300pt x {} = {}pt", power, powerBounus);
  bombBounusText->text = fmt::format("Bomb Bounus 500pt x {} = {}pt", bomb, bombBounus);
  timeBounusText->text = fmt::format("Time Bounus 1pt x {} = {}pt", time, timeBounus);
  baseScoreText->text = fmt::format("Score {}pt", baseScore);
  totalScoreText->text = fmt::format("Total Score {}pt", totalScore);
  // The limit is inclusive: with a titleHp of 3, a clear with exactly 3 HP earns the title.
  if (!msgs->titleClassName.empty() && hp >= msgs->titleHp) CommonFunc::GetSyoutou(msgs->titleClassName);
}

void TaviShotClearPopupScript::frame() {
  if (resultBgmStartBufferTimeCnt < resultBgmStartBufferTime)
    resultBgmStartBufferTimeCnt++;
  else
    AudioScript::startBGM_TaviShotResult();
}

void TaviShotClearPopupScript::pushOKButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  // Without a result, OK skips the upload and leads straight on.
  if (hasResult_)
    createShotScoreData();
  else
    goNextField();
}

void TaviShotClearPopupScript::createShotScoreData() {
  // Both outcomes of the request call endLoad(), and a retry comes through here again, so the
  // calls stay paired.
  startLoad();
  const auto request = CommonFunc::createRequest("Shot/CreateShotScoreData.php", "shotUpload");
  const std::pair<const char*, int> fields[] = {{"stage", stage}, {"score", totalScore}, {"hp", hp},
                                                {"power", power}, {"bomb", bomb},        {"time", time}};
  for (const auto& [name, value] : fields) request->setData(name, std::to_string(value));
  request->successAction = [self = hold(this)](const std::string& res) { self->createShotScoreDataSuccess(res); };
  request->errorAction = [self = hold(this)](const Http::Error& error) { self->createShotScoreDataError(error); };
  request->post();
}

// The content of the reply is not used; any success leads on.
void TaviShotClearPopupScript::createShotScoreDataSuccess(const std::string&) {
  goNextField();
  endLoad();
}

void TaviShotClearPopupScript::createShotScoreDataError(const Http::Error& error) {
  endLoad();
  // The player can post the same values again or go on without having the score recorded.
  failedRequest::offerRetry(
      error, "通信に失敗しました(´・ω・｀)\n電波の良いところで遊んでね",
      [self = hold(this)] { self->createShotScoreData(); }, "再接続", [self = hold(this)] { self->goNextField(); });
}

void TaviShotClearPopupScript::goNextField() {
  // He has landed at that field's start; the stage itself is no place to come back to.
  if (msgs->nextSceneName.starts_with("Field")) CommonStatus::saveLastFieldName(msgs->nextSceneName);
  if (!msgs->noSave) return SceneChanger::nextField(msgs->nextSceneName, msgs->nextX, msgs->nextY, msgs->direct);
  // With noSave the scene stays loaded, so the popup has to remove itself after the warp.
  SceneChanger::warpSameField(msgs->nextX, msgs->nextY, msgs->direct);
  object().destroy();
}

void TaviShotClearPopupScript::startLoad() { CommonFunc::syorityuCreate(); }
void TaviShotClearPopupScript::endLoad() { CommonFunc::syorityuDestory(); }
