/*
 * Settles a finished arena match and shows its result. The scene definition builds the widgets and
 * hands their references to the script, whose created() then fills the bonus lines and sums them
 * in `detailScore`. From started() on, the steps depend on each other: read the day's score,
 * compute the correction, send it, and only then reveal the result box. Leaving ends the
 * strengthening bought for this match, whether the settlement succeeded or was given up.
 */
#include "battle/BattleHooks.h"
#include "battle/BattleMarks.h"
#include "core/CommonFunc.h"
#include "core/look/Motion.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "core/status/Version.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "model/CharaBox.h"
#include "online/TweetFuncScript.h"
#include "versus/arena/ScoreLines.h"
#include "versus/arena/TogijoKit.h"

namespace {

// Called twice, once to size the details window and once to fill it. Both calls must see the same
// counters and party, or the text no longer fits the height.
std::vector<togijo::ScoreLine> bonusLines() {
  const CharaBox& box = *CommonStatus::charaBox;
  return togijoWin ? togijo::winBonus(togijoCnt, *box.battleMember)
                   : togijo::loseBonus(togijoCnt, *box.battleMember, box.getTogijoLoseScore());
}

/// The scene "TogijoResult": settles the match that the battle has left in `togijoWin` and `togijoCnt`.
class TogijoResultMainScript : public OrvithMonoBehaviour {
public:
  Ref<GameObject> resultBox, togijoResultScorePoup;
  Ref<Text> resultScoreText, scoreLabelText, scoreValueText;
  Ref<TweetFuncScript> tweet;

  void pushSyousaiButton() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Select1();
    togijoResultScorePoup->setActive(true);
  }
  void pushSyousaiCloseButton() {
    AudioScript::startSE_Modoru1();
    togijoResultScorePoup->setActive(false);
  }

  // The button lies in `resultBox`, which appears only after the settlement, so `score` already
  // holds the day's new total.
  void pushTweetButton() {
    if (!CommonFunc::singleTouchCheck()) return;
    tweet->Share(fmt::format("{}\n{} VS {} 戦\n今日のスコア{} pt\n#タビロン\n",
                             togijoWin ? "対戦で勝利した！" : "対戦で負けてしまった！", CommonStatus::getPlayerName(),
                             BattleEnemyPlayerNameScript::enemyPlayerName, score),
                 CommonStatus::getAppUrl(), 1, false);
  }

  void modoru() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Modoru1();
    leave();
  }

  // Uses the references that the scene definition assigns after adding the script, so it must not
  // run before the definition is through. The bonus has to be summed here, because the settlement
  // begun in started() needs `detailScore`.
  void created() override {
    applyScoreDetailText();
    for (const auto& member : *CommonStatus::charaBox->battleMember) member->enhNoHp();
    resultBox->setActive(false);
    togijoResultScorePoup->setActive(false);
  }

  void started() override { selectMyScoreData(); }

private:
  void addScoreText(const std::string& label, int64_t value) {
    scoreLabelText->text += label + "\n";
    // A value of 0 is left blank, as for the dashed separator, but its line break is still
    // written. Without it the values below would slip up beside the wrong labels.
    scoreValueText->text += (value == 0 ? "" : std::to_string(value)) + "\n";
  }

  void applyScoreDetailText() {
    for (const auto& [label, points] : bonusLines()) {
      addScoreText(label, points);
      detailScore += points;
    }
  }

  // The way out for the back button and for both requests when they are given up. Clearing the two
  // values here keeps the strengthening from reaching into another match.
  static void leave() {
    CharaBox::togijoKyokaBai = 0;
    CharaBox::togijoScoreBai = 0;
    SceneChanger::goScene("Bouken");
  }

  static std::string failure(const std::string& code) {
    return "エラーコード：" + code + "\n通信に失敗しました(´・ω・`)\nリトライします";
  }

  void selectMyScoreData() {
    ServiceCall{.path = "Togijo/SelectTogijoMyScoreData.php",
                .accessCode = "togijoMyScore",
                .message = failure("SMSDE1"),
                .giveUp = leave}
        .read<TogijoScoreData>([this](const std::vector<TogijoScoreData>& rows) {
          // No row means that the day's score is taken as 0; of several rows the last one counts.
          beforeScore = rows.empty() ? 0 : rows.back().score;
          updateTogijoScoreData_before();
        });
  }

  /// `beforeScore` holds the defeat that was booked before the battle, so the correction takes one out again. It is the
  /// defeat as it counts now: a level gained in the match changes the day's score.
  void updateTogijoScoreData_before() {
    const CharaBox& box = *CommonStatus::charaBox;
    const int64_t defeat = box.getTogijoLoseScore();
    // Example for a day at 300 with a defeat of -50, booked down to 250. A win of 200 with 100
    // bonus gives a gain of 300, a correction of 300 - (-50) = 350 and a score of 600, which is
    // 300 + 300. A defeat with 10 bonus gives a gain of -40, a correction of 10 and a score of
    // 260.
    const int64_t base = togijoWin ? box.getTogijoWinScore() : defeat, gain = base + detailScore;
    plusScore = gain - defeat;
    score = beforeScore + plusScore;
    // A win gets a plus sign in front; a negative gain brings its own minus sign.
    resultScoreText->text = fmt::format("{}{} pt\n\n\n今日のスコア {} pt", togijoWin ? "+ " : "  ", gain, score);
    // These four calls are the summary below the bonus lines. addDetails() reserves room for
    // exactly that many, so its `summaryLines` has to follow a change here.
    addScoreText("ベーススコア", base);
    addScoreText("----------------------------------------", 0);
    addScoreText("Total", gain);
    addScoreText("Today", score);
    updateTogijoScoreData();
  }

  void updateTogijoScoreData() {
    // The correction goes out together with the score it was computed from. Only now does the
    // match count as a win or a loss, with exactly one of the two being 1.
    ServiceCall call = togijo::partyCall("UpdateTogijoScoreData.php", "togijoSettle", {},
                                         {{"plusScore", std::to_string(plusScore)},
                                          {"updateBeforeScore", std::to_string(beforeScore)},
                                          {"plusWin", togijoWin ? "1" : "0"},
                                          {"plusLose", togijoWin ? "0" : "1"}});
    call.message = failure("UTSDE1");
    // Replaces the `stay` that partyCall() sets. The back button is still hidden with the result
    // box at this point, so staying would leave the player without a way out.
    call.giveUp = leave;
    // A double request counts as settled: it is logged and goes on like a success, so that the
    // score is not added again. Any other reply yields an empty action, which does not reveal the
    // result.
    call.send([this](const std::string& res) -> ServiceCall::Action {
      // The first request has arrived, though its reply has not.
      if (res == "double request error")
        log::error("arena score: {}", res);
      else if (res != "success")
        return {};
      return [this] { updateAllSuccess(); };
    });
  }

  // The single place that shows the result box, and with it the score, the share button and the
  // way back.
  void updateAllSuccess() {
    if (togijoWin)
      AudioScript::startBGM_Win();
    else
      AudioScript::startBGM_Lose1();
    resultBox->setActive(true);
  }

  int64_t detailScore = 0, beforeScore = 0, plusScore = 0, score = 0;
};

using Script = TogijoResultMainScript;

// Both banners are built and only the one that fits the outcome is active, so the caller has to
// pass opposite values for `isShown`.
void addOutcome(look::Parent parent, const char* name, const char* words, Color color, const char* icon, bool isShown) {
  const auto banner = look::group(parent, name, {0, 0, 860, 200});
  const auto text = look::text(banner, "Text", {0, 0, 520, 180}, words, look::Type::Title, Align::Center);
  text->size = 130;
  text->color = color;
  for (const float x : {-320.0f, 320.0f}) look::icon(banner, "Sign", {x, 0}, icon, 2);
  banner->add<look::Appears>();
  banner->setActive(isShown);
}

void addResultBox(look::Parent parent, Script& script) {
  script.resultBox = look::anchored(parent, "ResultBox", 0, 0, 0, 0);
  script.resultBox->add<look::Appears>();
  const auto [top, foot] = look::strips(script.resultBox, {0, 120});
  const auto window = look::window(top, "ScoreWindow", {0, -10, 860, top->size().y - 20}, "スコア");
  script.resultScoreText =
      look::text(window, "ResultScoreText", {0, -10, 780, 270}, "", look::Type::Number, Align::Center);
  script.resultScoreText->size = 52;
  script.resultScoreText->color = togijoWin ? palette::butter : palette::cloud;
  look::button(window, "SyousaiButton", {0, -10, 300, 90}, "内訳を見る")->listen(&script, &Script::pushSyousaiButton);

  const auto share = look::button(foot, "TweetButton", {-270, 0, 320, 120}, "シェア", look::Skin::Normal, "speech");
  script.tweet = share->object().add<TweetFuncScript>();
  share->listen(&script, &Script::pushTweetButton);
  const auto back = look::button(foot, "ModoruButton", {170, 0, 520, 120}, "もどる", look::Skin::Primary);
  // Lets the back key do the same as this button, which runs through modoru() and so clears the
  // strengthening.
  back->takesBackKey = true;
  back->listen(&script, &Script::modoru);
}

void addDetails(look::Parent board, Script& script) {
  constexpr size_t summaryLines = 4;
  // With 3 bonus lines this is 52 * (3 + 4 + 1) = 416, and the window around it is 80 higher.
  const float height = 52 * float(bonusLines().size() + summaryLines + 1);  // the last line ends with a break too
  script.togijoResultScorePoup = look::group(board, "TogijoResultScorePopup", {});
  const auto window =
      look::popup(script.togijoResultScorePoup, "ScoreDetailWindow", {0, 0, 840, height + 80}, "スコアの内訳");
  // The lines of the two columns stay side by side only while neither wraps or shrinks.
  const auto column = [&](const char* name, float x, float width, Align align) {
    const auto text = look::text(window, name, {x, -30, width, height}, "", look::Type::Art, align);
    // The component is removed so that a long label can't make one column smaller than the other.
    text->get<look::Shrinks>()->remove();
    text->size = 34;
    text->lineSpacing = 1.35f;
    text->wraps = false;
    text->rise = Rise::Top;
    return text;
  };
  // Both columns share y, height, size and spacing, and differ only in x, width and alignment. The
  // labels' column reaches under the values, so a long label can run towards them.
  script.scoreLabelText = column("ScoreLabelText", 0, 740, Align::Left);
  script.scoreValueText = column("ScoreValueText", 270, 200, Align::Right);
  script.scoreValueText->color = palette::butter;
  look::closeButton(window)->listen(&script, &Script::pushSyousaiCloseButton);
}

// `togijoWin`, `togijoCnt` and both parties must be set before this scene is opened, as they are
// read while it is built. The details are attached to the board and not to a strip, since they
// form a popup over the whole screen.
const DefineScene scene("TogijoResult", [] {
  const auto screen = look::screen({.scenery = "arena"});
  Script& script = *screen.canvas->add<Script>();
  const auto [outcome, enemies, party, result] = look::strips(screen.body, {0, 270, 270, 570});
  addOutcome(outcome, "Win", "WIN!", palette::butter, "trophy", togijoWin);
  addOutcome(outcome, "Lose", "LOSE…", palette::mist, "flag", !togijoWin);
  const CharaBox& box = *CommonStatus::charaBox;
  togijo::showParty(enemies, "VS " + BattleEnemyPlayerNameScript::enemyPlayerName, *box.boukenEnemys);
  togijo::showParty(party, CommonStatus::getPlayerName(), *box.battleMember);
  addResultBox(result, script);
  addDetails(screen.board, script);
});

}  // namespace
