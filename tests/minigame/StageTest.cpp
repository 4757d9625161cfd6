/*
 * Plays the shooter stages to their end and checks what follows a victory: the bonus count, the
 * ranking, the title and the choice of the next stage. ShotStage runs once per stage with a seeded
 * random generator, either flown by a pilot or left alone. ShotClear skips the flight: it kills
 * one enemy that holds the goal, works through the popup and reads the ranking back with a request
 * of its own.
 */
#include "core/CommonFunc.h"
#include "drive/play/ShooterPilot.h"
#include "engine/Json.h"
#include "engine/Numbers.h"
#include "menu/AudioScript.h"
#include "minigame/ShooterTest.h"
#include "minigame/TaviShotClearPopupScript.h"
#include "minigame/TaviShotSelectPopupScript.h"
#include "online/RequestBase.h"

namespace {

struct Destination {
  const char *stage, *next;
};
// googletest finds this by argument-dependent lookup and prints the stage's name for a parameter,
// not its raw bytes.
void PrintTo(const Destination& destination, std::ostream* out) { *out << destination.stage; }

class ShotStage : public MenuTest, public testing::WithParamInterface<Destination> {};

TEST_P(ShotStage, CanBeClearedWithKeysInTwoToFourMinutes) {
  random::seed(1);
  open(GetParam().stage);
  ShooterPilot pilot(driver, true);
  // The flight is split at the boss, with the faults checked after each leg, so a failure shows
  // which half caused it.
  pilot.fly("BossWave", 200);
  EXPECT_EQ(faults(), "");
  pilot.fly("OKButton", 100);
  EXPECT_EQ(faults(), "");
  const auto clear = World::any<TaviShotClearPopupScript>();
  // The clock counts down from 20000, so the difference is the number of frames spent. At 60
  // frames a second, two minutes are 7200 frames and four are 14400, which leaves between 5600 and
  // 12800 on the clock.
  EXPECT_GE(20000 - clear->time, 2 * 3600);
  EXPECT_LE(20000 - clear->time, 4 * 3600);
  EXPECT_EQ(clear->msgs->nextSceneName, GetParam().next);
}

TEST_P(ShotStage, IsLostByAShipThatNeverMoves) {
  random::seed(1);
  open(GetParam().stage);
  driver.untilObject("GameOverPopup", 20000);
  driver.frames(1800);  // the stage goes on behind the popup without errors
}

INSTANTIATE_TEST_SUITE_P(, ShotStage,
                         testing::Values(Destination{"TaviShotStage00000", "Field00022"},
                                         Destination{"TaviShotStage00001", "Field00023"},
                                         Destination{"TaviShotStage00002", "Field00038"},
                                         Destination{"TaviShotStage10000", "Ending02_1"}));

class ShotClear : public ShooterTest {
protected:
  // The flag is static and would outlive a test that stops between setting and clearing it, making
  // the requests of later tests fail.
  ~ShotClear() override { RequestBase::failsAll = false; }

  /// Destroys an enemy that holds the goal, and waits for the popup's button.
  void clear(const std::function<void(TaviShotGoalScript&)>& setUp = [](auto&) {}) {
    const auto goal = GameObject::make("Goal")->add<TaviShotGoalScript>();
    goal->stage = 77;
    goal->nextSceneName = "MainMenu";
    setUp(*goal);
    const auto boss = addEnemy({4, 40}, 1);
    boss->goalScript = goal;
    // Marking the enemy as dead directly means that no shot has to reach it.
    boss->deathFlg = true;
    driver.untilObject("OKButton", 100);
    driver.frames(20);
  }

  // The reply arrives while frames run, so the loop turns frames until `rows` is filled or
  // patience ends. An empty ranking is an empty array and not null, so it ends the wait too;
  // without a reply the result stays null and equals no expected array.
  json ranking(int dateShift = 0) {
    json rows;
    const auto request = CommonFunc::createRequest("Shot/SelectShotScoreData_v2.php", "shotRead");
    request->setData("date_shift", std::to_string(dateShift));
    request->setData("stage", "77");
    request->successAction = [&](const std::string& reply) { rows = json::parse(reply); };
    request->post();
    for (int i = 0; i < GameDriver::patience && rows.is_null(); i++) driver.frames(1);
    return rows;
  }
};

TEST_F(ShotClear, CountsTheBonusesAndPostsThemAfterAFailure) {
  ship->currentHp = 3;
  ship->power = 2;
  ship->bomb = 1;
  ship->score = 4500;
  ship->time = 12001;
  clear();
  EXPECT_EQ(texts("LifeBounusText"), "Life Bounus 100pt x 3 = 300pt");
  // The 4500 points scored and 300 for life leave 13100 of the 17900 for power, bomb and time.
  EXPECT_EQ(texts("TotalScoreText"), "Total Score 17900pt");
  EXPECT_EQ(AudioScript::currentBGM(), "TaviShotGoalBGM");
  driver.frames(440);
  EXPECT_EQ(AudioScript::currentBGM(), "TaviShotResultBGM");
  EXPECT_EQ(texts("TimeText"), "TIME 12000");

  // Failure is switched on before the press and off again before the message is acknowledged, so
  // the first post fails and the repeated one succeeds. The single row found afterwards shows that
  // the score was stored once.
  RequestBase::failsAll = true;
  driver.press("OKButton");
  driver.untilText("再接続");
  RequestBase::failsAll = false;
  acknowledge("通信に失敗しました(´・ω・｀)\n電波の良いところで遊んでね");
  driver.untilScene("MainMenu");
  const json rows = ranking();
  ASSERT_EQ(rows.size(), 1u);
  for (const auto& [key, value] : {std::pair{"score", 17900}, {"hp", 3}, {"power", 2}, {"bomb", 1}, {"time", 12000}})
    EXPECT_EQ(rows[0][key], value) << key;
  EXPECT_EQ(ranking(-1), json::array());
}

TEST_F(ShotClear, RankingKeepsTheBestRunOfTheDay) {
  // The order matters: 9 after 5 must replace the row, and 7 after 9 must leave it. There is one
  // row after each run.
  for (const auto& [hp, best] : {std::pair{5, 5}, {9, 9}, {7, 9}}) {
    open(stage);
    TaviShotPlayerScript::find()->currentHp = hp;
    clear();
    driver.press("OKButton");
    driver.untilScene("MainMenu");
    const json rows = ranking();
    ASSERT_EQ(rows.size(), 1u);
    EXPECT_EQ(rows[0]["hp"], best);
  }
}

TEST_F(ShotClear, PostsNothingAndGoesOnWhenTheShipDiedToo) {
  // The ship is lost before the enemy dies, yet the clear popup must still open and lead on to the
  // next scene.
  ship->jibaku();
  clear();
  EXPECT_FALSE(World::find("GameOverPopup"));
  driver.press("OKButton");
  driver.untilScene("MainMenu");
  EXPECT_EQ(ranking(), json::array());
}

TEST_F(ShotClear, GrantsItsTitleOnlyWithEnoughHp) {
  // 49 and 50 lie on either side of titleHp, so the limit itself still earns the title.
  for (const int hp : {49, 50}) {
    open(stage);
    TaviShotPlayerScript::find()->currentHp = hp;
    clear([](TaviShotGoalScript& goal) {
      goal.titleClassName = "Syougou00503";
      goal.titleHp = 50;
    });
    EXPECT_EQ(driver.status().find("Syougou00503") != std::string::npos, hp == 50);
  }
}

using ShotSelect = MenuTest;

TEST_F(ShotSelect, OffersTheCardsThatAreNotHiddenAndThatTheOreAllows) {
  // The ore adds up from case to case: 0, 4, 5, 11 and 11 have been given. The second card is thus
  // missing at 4 and offered at 5, and the third is missing at 5 and offered at 11.
  const struct {
    int moreOre;
    std::vector<std::string> hidden;
    const char* offered;
  } cases[] = {{0, {"TaviShotSS00001", "TaviShotSS00002"}, "モララ研究所"},
               {4, {"TaviShotSS00000"}, ""},
               {1, {"TaviShotSS00000"}, "ムーン"},
               {6, {"TaviShotSS00000"}, "ムーン マーズ"},
               {0, {}, "モララ研究所 ムーン マーズ"}};
  for (const auto& c : cases) {
    if (c.moreOre > 0) give("Item00006", c.moreOre);
    const auto popup =
        Templates::create("FieldTaviShot/TaviShotSelectPopup", World::find("Boad"))->get<TaviShotSelectPopupScript>();
    for (const auto& name : c.hidden) popup->addHideSSFileNames(name);
    driver.frames(20);
    std::vector<std::string> titles;
    for (const auto& card : popup->taviShotSelectSSs) titles.push_back(card->get<TaviShotSelectSSScript>()->titleName);
    EXPECT_EQ(text::join(titles, " "), c.offered);
    EXPECT_EQ(faults(), "");
    // The popup is removed, and frames run, before the next case creates another on the same
    // board.
    popup->object().destroy();
    driver.frames(20);
  }
}

}  // namespace
