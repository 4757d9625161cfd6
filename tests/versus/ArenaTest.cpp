/*
 * Plays matches of the arena through its menus against the service's database on this machine, and
 * compares the texts on the screen with the rows that are stored. The fixture gives the player a
 * party and opens the arena. A test then starts a match and, in place of fighting it out, sets the
 * outcome and the counters and loads the result scene. Since the score is booked as a loss when
 * the match starts and settled when the result opens, tests read the stored row at both points.
 * Other tests cover the bonus rules, the seeded parties, the ranking, the registration of parties
 * and test battles.
 */
#include "battle/BattleHooks.h"
#include "battle/BattleMarks.h"
#include "core/status/Battle.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "core/status/Version.h"
#include "core/status/Weather.h"
#include "drive/LoggedErrors.h"
#include "engine/device/DataFolder.h"
#include "engine/ui/Dropdown.h"
#include "online/RequestBase.h"
#include "screens/MenuTest.h"
#include "screens/party/PartySlots.h"
#include "service/Database.h"
#include "service/Seeds.h"
#include "versus/arena/ScoreLines.h"
#include "versus/members/MemberTaisenPopupScript.h"

namespace {

using nlohmann::json;

class Arena : public MenuTest {
protected:
  // The two slots of the adventure must be filled before the scenes open, because the matches are
  // fought with that party. Each slot gets one of the first two creatures in the box.
  Arena() {
    for (int slot = 0; slot < 2; slot++) PartySlots::adventure().save(slot, box().charas.at(size_t(slot)));
    open("Bouken");
    open("Togijo");
  }
  // These are static and outlive the test. A failing test that left failsAll set would otherwise
  // break the requests of whichever test runs next.
  ~Arena() override {
    RequestBase::failsAll = false;
    MemberTaisenPopupScript::mikataData.reset();
    MemberTaisenPopupScript::enemyData.reset();
  }

  static CharaBox& box() { return *CommonStatus::charaBox; }
  // Opens the database anew for each call, beside the service that uses the same file. Tests also
  // pass statements that change rows, and then ignore the result.
  static json sql(const std::string& statement) {
    return service::Database(DataFolder::path() / "service.db").rows(statement);
  }
  // Gives score, wins and losses as one text, such as "5022 1 0". It throws if no row exists, so
  // it can be used only once a match has been booked.
  static std::string stored() {
    return sql("SELECT score || ' ' || win_cnt || ' ' || lose_cnt AS text FROM togijo_score").at(0)["text"];
  }
  void startMatch() {
    driver.press("TatakaiButton");
    driver.untilScene("Battle", 30);
  }
  /// Leaves the battle as it would end.
  void endMatch(bool isWon, TogijoCnt counters) {
    // The battle gets two frames before it is cut short. Outcome and counters have to be in place
    // before the result scene loads, since the settlement is worked out from them.
    driver.frames(2);
    CommonStatus::battleFlg = false;
    togijoWin = isWon;
    togijoCnt = counters;
    Scenes::load("TogijoResult");
  }
  void confirm(const std::string& button, int index = 1) {
    driver.press(button, index);
    driver.press("YesNoPopupYesButton");
    driver.frames(4);
  }
  void choose(const std::string& dropdown, int value) {
    // Sets the value directly, without opening the list, and leaves a few frames for the screen to
    // take it up.
    World::find(dropdown)->get<Dropdown>()->setValue(value);
    driver.frames(4);
  }
  static CharaList partyOf(const std::vector<int>& numbers) {
    CharaList party;
    for (const int number : numbers) party.push_back(CharaBase::create(fmt::format("Chara{:05}", number)));
    return party;
  }
  // Joins the points in the order of the lines, so a comparison also notices a line too many or in
  // the wrong place. No lines give an empty text.
  static std::string pointsOf(const std::vector<togijo::ScoreLine>& lines) {
    std::vector<std::string> points;
    for (const auto& line : lines) points.push_back(std::to_string(line.points));
    return text::join(points, " ");
  }
};

TEST_F(Arena, BonusLinesFollowTheCountersAndTheParty) {
  // Items, damage dealt, damage taken, attacks, fainted members.
  constexpr TogijoCnt nothing{3, 0, 0, 20, 3};
  // The counters of neighbouring rows differ by one in places, such as 99 and 100 damage or 9 and
  // 10 attacks, so that a limit between them cannot shift unnoticed. In the last two rows five
  // creatures of a kind bring nothing, while a sixth brings two lines.
  const struct {
    TogijoCnt counters;
    std::vector<int> party;
    const char* points;
  } wins[] = {
      {nothing, {10}, ""},
      {{0, 99, 0, 9, 0}, {10}, "100 1000 2000 100"},
      {{5, 100, 0, 10, 1}, {10}, "3000 500 1000 500"},
      {{10, 10'000'000, 0, 19, 2}, {10}, "5000 100 1000 5000"},
      {nothing, {1, 2, 3}, "50 50"},
      {nothing, {3, 4}, "20 20 20 20 20"},
      {nothing, {28, 28, 28, 28, 28}, ""},
      {nothing, {28, 28, 28, 28, 28, 28}, "200 1000"},
  };
  for (const auto& win : wins) EXPECT_EQ(pointsOf(togijo::winBonus(win.counters, partyOf(win.party))), win.points);
  // The second line is a tenth of the lost score without its sign, rounded down: 12345 gives 1234.
  // The party of two in the next check does not get it.
  EXPECT_EQ(pointsOf(togijo::loseBonus(nothing, partyOf({1, 2, 3}), -12345)), "10 1234");
  EXPECT_EQ(pointsOf(togijo::loseBonus(nothing, partyOf({1, 2}), -12345)), "10");
}

TEST_F(Arena, AMatchIsBookedAsLostAndAWinTakesThatBack) {
  // Two members and one opponent of strength 75 and level 1: 1,074 points each.
  sql("DELETE FROM togijo_party WHERE player_name <> 'オワタ' OR strength > 75");
  // Has to be set before the match starts, because the check below reads defPar from members that
  // the battle has already built.
  CharaBox::togijoKyokaBai = 10;
  startMatch();
  driver.untilObject("TatakauButton", 300);
  EXPECT_EQ(box().battleMember->front()->defPar, 200);
  EXPECT_EQ(BattleEnemyPlayerNameScript::enemyPlayerName, "オワタ");
  // Two members at 1,074 points are booked as -2148 at once. Neither a win nor a loss is counted
  // yet, so leaving the game here would still cost the points.
  EXPECT_EQ(stored(), "-2148 0 0");
  CharaBox::togijoScoreBai = 200;
  endMatch(true, {0, 40, 0, 12, 1});
  driver.untilObject("ResultBox", 30);
  // The day's score equals the gain, 5022, and not -2148 + 5022 = 2874: the settlement has taken
  // the booking back.
  EXPECT_EQ(texts("ResultScoreText"), "+ 5022 pt\n\n\n今日のスコア 5022 pt");
  EXPECT_EQ(stored(), "5022 1 0");
  driver.press("SyousaiButton");
  // The six bonus lines add up to 1800. The opponent's 1,074 points, raised by 200 percent, are
  // 3222, and together they make 5022.
  EXPECT_EQ(texts("ScoreValueText"), "100\n500\n1000\n100\n50\n50\n3222\n\n5022\n5022\n");
  driver.press("CloseButton");
  driver.press("ModoruButton");
  driver.untilScene("Bouken", 10);
  // The raised rate holds for one match and is used up by the settlement.
  EXPECT_EQ(CharaBox::togijoScoreBai, 0);

  open("Togijo");
  startMatch();
  endMatch(false, {});
  driver.untilObject("ResultBox", 30);
  // The loss of 2148 is softened by a bonus of 10, which gives -2138. The day's score falls from
  // 5022 to 2884.
  EXPECT_EQ(texts("ResultScoreText"), "  -2138 pt\n\n\n今日のスコア 2884 pt");
  EXPECT_EQ(stored(), "2884 1 1");
}

TEST_F(Arena, ALevelGainedInTheMatchChangesTheDaysScore) {
  startMatch();
  const int64_t booked = box().getTogijoLoseScore();
  // The loss score depends on the levels of the party, so it is no longer the amount that was
  // booked when the match started.
  box().boukenMember->front()->lv++;
  endMatch(true, {});
  driver.untilObject("ResultBox", 30);
  // The settlement takes back the loss score as it is now, not as it was booked. If -2148 was
  // booked and the level makes it -2200, the day's score ends 52 above the gain that the screen
  // shows.
  const int64_t score = std::stoll(stored()), change = booked - box().getTogijoLoseScore();
  EXPECT_NE(change, 0);
  EXPECT_EQ(texts("ResultScoreText"), fmt::format("+ {} pt\n\n\n今日のスコア {} pt", score - change, score));
}

TEST_F(Arena, AFailedSearchIsRepeatedWithoutAnUploadOrABooking) {
  // With every party belonging to the player himself, the search finds no opponent.
  sql("UPDATE togijo_party SET player_id = '" + CommonStatus::playerId + "'");
  {
    const ExpectedError noParty("the reply holds no party");
    driver.press("TatakaiButton");
    driver.untilObject("TojiruPopupText", 30);
  }
  EXPECT_TRUE(sql("SELECT * FROM togijo_score").empty());
  // An uploaded party has its player's id as party_id. The row from the first attempt has to go
  // before the next statement changes player_id, or this condition would no longer find it.
  // Whatever row turns up after the repeat would then be a second upload.
  sql("DELETE FROM togijo_party WHERE party_id = player_id");
  sql("UPDATE togijo_party SET player_id = 'somebody'");
  // Closing the message repeats the search without another press of the button.
  acknowledge("通信に失敗しました(´・ω・`)");
  driver.untilScene("Battle", 30);
  EXPECT_TRUE(sql("SELECT * FROM togijo_party WHERE party_id = player_id").empty());
}

TEST_F(Arena, NoMatchStartsUnderMaintenance) {
  sql("UPDATE admin SET value_1 = '999999' WHERE record_key = 'android_maintenance_bundle_code'");
  driver.press("TatakaiButton");
  driver.frames(30);
  EXPECT_EQ(Scenes::active(), "Togijo");
  // The flag is static and would keep later tests from starting a match.
  CommonStatus::isMaintenance = false;
}

TEST_F(Arena, ASettlementWhoseReplyWasLostCountsOnce) {
  startMatch();
  const int64_t booked = box().getTogijoLoseScore();
  endMatch(false, {});
  // The reply to the settlement is lost, though the service has applied it.
  while (stored().ends_with("0 0") && !RequestBase::failsAll) {
    driver.frames(1);
    for (const auto& request : World::all<RequestBase>())
      if (!request->getData("updateBeforeScore").empty()) RequestBase::failsAll = true;
  }
  driver.untilObject("TojiruPopupText", 30);
  RequestBase::failsAll = false;
  acknowledge("エラーコード：UTSDE1\n通信に失敗しました(´・ω・`)\nリトライします");
  driver.untilObject("ResultBox", 30);
  // The bonus of 10 and the loss are there once, although the settlement was sent twice.
  EXPECT_EQ(stored(), fmt::format("{} 0 1", booked + 10));
}

TEST_F(Arena, TheSeededPartiesAreLegalAndCoverEveryStrength) {
  // Puts the party into the box, because cost and strength are worked out from boukenMember.
  // Turning it back into text must also give the same belongings.
  const auto build = [](const json& row) {
    PartyString party{row["chara_class_names"],
                      row["chara_lvs"],
                      row["chara_hoseis"],
                      row["chara_rep_skills"],
                      row["chara_mochimonos"],
                      row["item_class_names"],
                      row["item_hoseis"],
                      "",
                      ""};
    box().boukenMember = std::make_shared<CharaList>(CharaBox::createUnmineMember(party));
    EXPECT_LE(box().getBoukenMemberCost(), CommonStatus::getBoukenMemberCostMax()) << row;
    EXPECT_EQ(CharaBox::partyString(*box().boukenMember).chara_mochimonos, party.chara_mochimonos);
  };
  for (const json& row : sql("SELECT * FROM member")) build(row);
  EXPECT_EQ(sql("SELECT DISTINCT player_id FROM member WHERE koukai_type = 2").size(),
            service::seeds::players().size());

  // Each party may be at most 1.3 times as strong as the one before it, so the weakest may have
  // 97.5 at most. A player of whatever strength in between then finds an opponent near his own.
  double weaker = 75;  // one creature of level 1
  for (const json& row : sql("SELECT * FROM togijo_party ORDER BY strength")) {
    build(row);
    const double strength = row["strength"];
    EXPECT_NEAR(double(box().getBoukenMemberStrength()), strength, strength * 0.02) << row;
    EXPECT_LE(strength, weaker * 1.3) << row;
    weaker = strength;
  }
  // Shows that the chain reached the top. With an empty table the loop would check nothing, and
  // weaker would still be 75.
  EXPECT_GT(weaker, 13000);  // six of level 100
}

TEST_F(Arena, TheRankingHidesTheBannedAndRetriesAfterAFailure) {
  sql("INSERT INTO ban(kani_player_id, type) VALUES('giko---', 'board')");
  RequestBase::failsAll = true;
  driver.press("RankingButton");
  driver.untilObject("TojiruPopupText", 30);
  // Requests must work again before the message is closed, since closing it asks for the ranking
  // once more.
  RequestBase::failsAll = false;
  acknowledge("【通信エラー】\n電波の良いところでゲームを行ってください\nエラーコード：SBL-1");
  driver.untilText("シャキーン", 30);
  EXPECT_EQ(texts("PlayerNameText").find("ギコ"), std::string::npos);
}

TEST_F(Arena, TheRegistrationKeepsItsDraftUntilItSucceeds) {
  open("TogijoTesting");
  driver.press("TourokuButton");
  driver.press("MemberTourokuButton");
  acknowledge("メンバーが１体もいません（ ・∀・）");
  // The name and the choice are entered, then the window is closed and the scene opened anew.
  // Neither is entered again below, so the registered row proves that the draft was kept.
  driver.type("MemberNameInput", "下書き");
  choose("KoukaiDropdown", 1);
  driver.press("MemberTourokuTojiruButton");

  PartySlots("Testing_0_").save(3, box().charas.front());
  open("TogijoTesting");
  driver.press("TourokuButton");
  RequestBase::failsAll = true;
  confirm("MemberTourokuButton");
  RequestBase::failsAll = false;
  // Closing the message sends the registration again, this time with success.
  acknowledge("通信に失敗しました(´・ω・｀)");
  driver.untilGone("Syorityu", 10);
  acknowledge("登録が完了しました！（ ・∀・）");
  EXPECT_EQ(sql("SELECT koukai_type, data_type, member_setsumei FROM member WHERE member_name = '下書き'"),
            json::parse(R"([{"koukai_type": 1, "data_type": 0, "member_setsumei": "説明なし"}])"));
  driver.press("TourokuButton");
  driver.press("MemberTourokuButton");
  // After a success the draft is empty, so the same button now asks for a name.
  acknowledge("メンバー名を入力してください（ ・∀・）");
}

TEST_F(Arena, ATestBattleTakesItsOptionsAndLeavesTheScoreAlone) {
  // Gives the player a registered party of his own, so that his list has something to choose.
  sql("UPDATE member SET player_id = '" + CommonStatus::playerId + "' WHERE member_name = '人生'");
  open("TogijoTesting");
  driver.press("TaisenButton");
  driver.press("MemberTatakauButton");
  acknowledge("味方メンバーと相手メンバーを指定してください");
  driver.press("MikataMemberSelectButton");
  driver.untilText("人生\nLv.1 (全)", 10);
  confirm("SelectButton", 7);
  driver.press("MemberTatakauButton");
  acknowledge("相手メンバーを指定してください");
  driver.press("EnemyMemberSelectButton");
  driver.press("WorldSelectButton");
  driver.untilText("はじめての3人組", 10);
  confirm("SelectButton", 7);

  // The values are positions in the lists, not the settings themselves: position 4 stands for a
  // hit rate of 10000, position 6 for level 50 and position 0 for random damage switched on.
  choose("WeatherDropdown", CommonStatus::WEATHER_SAND);
  choose("DamageRandomDropdown", 0);
  choose("HitDropdown", 4);
  choose("LevelDropdown", 6);
  driver.press("MemberTatakauButton");
  driver.untilScene("Battle", 30);
  driver.untilText("対戦相手 ＞＞タビー\nはじめての3人組\n残り 3体", 120);
  EXPECT_EQ(CommonStatus::weather, CommonStatus::WEATHER_SAND);
  EXPECT_EQ(CommonStatus::testingHitBairitsu, 10000);
  EXPECT_TRUE(CommonStatus::testingDamageRandom);
  EXPECT_EQ(box().battleMember->front()->lv, 50);
  EXPECT_EQ(box().battleEnemys->back()->lv, 50);
  EXPECT_TRUE(sql("SELECT * FROM togijo_score").empty());
}

}  // namespace
