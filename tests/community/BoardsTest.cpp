/*
 * Drives the community screens the way a player does, by pressing buttons, typing and tapping
 * links, and checks both what is shown and what ends up in the database. Helpers write threads and
 * posts straight into the service's tables; a test fills these first and then opens the screen
 * that loads them. Further tests cover stage comments, practice threads, two rankings, and
 * requests that fail or get an unusual answer.
 */
#include "community/boards/FreeKeijibanSureRecordScript.h"
#include "community/boards/FreeKeijibanSureViewPopupScript.h"
#include "community/boards/KeijibanMenuMainScript.h"
#include "community/boards/PracticeThread.h"
#include "core/status/Counters.h"
#include "core/status/Player.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Device.h"
#include "engine/device/Settings.h"
#include "menu/ScreenKit.h"
#include "online/DateFunc.h"
#include "online/RequestBase.h"
#include "save/SaveManager.h"
#include "screens/MenuTest.h"
#include "service/Database.h"
#include "start/Proxy.h"

namespace {

const std::string offline = "【通信エラー】\n電波の良いところでゲームを行ってください\nエラーコード：";

/// The boards are empty, and the player may write.
class Boards : public MenuTest {
protected:
  Boards() {
    db.script("DELETE FROM thread; DELETE FROM thread_post");
    CommonStatus::saveSureRyoku(30);
    SaveManager::secureSave("checkedKeijibanRule", true, SG_SETTING);
    KeijibanMenuMainScript::keijibanKind = 0;
  }
  // The flag is static, so it would still be set for later tests if one ended while requests were
  // failing.
  ~Boards() override { RequestBase::failsAll = false; }

  /// Its "sure_id" is its title.
  void addThread(const std::string& title, int posts = 1, const std::string& by = "OtherAA",
                 const std::string& name = "だれか") {
    // lifted is minus the number of threads already there: 0, -1, -2 and so on, which keeps the
    // list in the order of adding. The aggregate yields one row even from an empty table, so the
    // first thread is inserted too.
    db.run("INSERT INTO thread(keijiban_kind, sure_id, title, lifted) SELECT ?2, ?1, ?1, -count(*) FROM thread", title,
           int64_t(KeijibanMenuMainScript::keijibanKind));
    for (int i = 0; i < posts; i++) addPost(title, "レス", by, name);
  }
  void addPost(const std::string& title, const std::string& text, const std::string& by,
               const std::string& name = "だれか") {
    // Raised first because the insert below reads the count as the new post's number: a thread
    // with 1 post goes to 2, and the post becomes number 2.
    db.run("UPDATE thread SET kakikomi_num = kakikomi_num + 1 WHERE title = ?", title);
    db.run(
        "INSERT INTO thread_post SELECT id, kakikomi_num, ?, ?, '', '4.05', ?, '2026/01/31 12:00:00', 0 FROM thread "
        "WHERE title = ?",
        by, name, text, title);
  }
  void press(const std::string& name, int index = 1) {
    driver.press(name, index);
    driver.frames(8);
  }
  void openThread() {
    open("FreeKeijiban");
    press("FreeKeijibanSureRecord");
  }
  void reply(const std::string& text) {
    press("ResuCreateButton");
    driver.type("NaiyouInput", text);
    press("SakuseiButton");
    press("YesNoPopupYesButton");
  }
  static std::vector<std::string> rows() {
    std::vector<std::string> lines;
    for (const auto& row : World::findAll("FreeKeijibanSureRecord"))
      lines.push_back(row->get<FreeKeijibanSureRecordScript>()->line());
    return lines;
  }
  // Places count from 0 while post numbers start at 1, so post(0) is >>1.
  static Ref<Text> post(size_t place) {
    return screens::textOf(*World::find("ResuList")->children().at(place), "ResuText");
  }
  void tapLink(size_t place, const std::string& link) {
    const auto label = post(place);
    // Finds the marked link whose text matches exactly and touches the middle of the first place
    // it covers, turned from label to world coordinates. A link that isn't there fails the test
    // without ending it.
    for (const auto& [mark, match] : label->marked())
      if (match.text == link) {
        driver.touch(label->object().world().point(match.places.front().middle()).xy());
        return driver.frames(8);
      }
    ADD_FAILURE() << "no link " << link;
  }
  std::string lastPost() { return *db.value<std::string>("SELECT naiyou FROM thread_post ORDER BY rowid DESC"); }

  service::Database db{DataFolder::path() / "service.db"};
};

using Lines = std::vector<std::string>;

TEST_F(Boards, TheListLeavesGapsForBannedPlayersImpostorsAndBrokenRows) {
  // Dropped threads still use up a number, so the two that remain are 2 and 4. The player's own
  // thread stays visible to them although they are banned. Threads 3 and 4 bear the same writer's
  // name, and admin_flg decides which one is shown.
  addThread("追放", 1, "BannedA");
  addThread("自分", 1, CommonStatus::getKaniId());
  addThread("にせもの", 1, "OtherAA", "ORVITH");
  addThread("本物", 1, "AdminAA", "ORVITH");
  addThread("こわれた", 1, "BrokenA");
  db.run("INSERT INTO ban(kani_player_id) VALUES('BannedA'), (?)", CommonStatus::getKaniId());
  db.run("UPDATE thread_post SET admin_flg = 1 WHERE kani_player_id = 'AdminAA'");
  db.run("UPDATE thread_post SET create_dt = 'きのう' WHERE kani_player_id = 'BrokenA'");
  open("FreeKeijiban");
  EXPECT_EQ(rows(), (Lines{"2: 自分 (1)", "4: 本物 (1)"}));
  EXPECT_EQ(World::findAll("Kengen").size(), 1u);
}

TEST_F(Boards, TheListHasPagesOfAHundredAndASearchStartsOnTheFirst) {
  // One more than fits on a page, so the second page holds a single row, numbered on from the
  // first. The search is typed there and must go back to page one, where numbering starts at 1
  // again.
  for (int i = 1; i <= 101; i++) addThread(fmt::format("スレ{}", i));
  open("FreeKeijiban");
  EXPECT_EQ(rows().size(), 100u);
  press("RightButton");
  EXPECT_EQ(rows(), Lines{"101: スレ101 (1)"});
  EXPECT_FALSE(World::find("RightButton")->get<Button>()->interactable);
  driver.type("SearchInput", "スレ77");
  driver.frames(8);
  EXPECT_EQ(rows(), Lines{"1: スレ77 (1)"});
}

TEST_F(Boards, NewThreadsNeedPowerAndAreLimitedByTheDay) {
  open("FreeKeijiban");
  CommonStatus::saveSureRyoku(29);
  press("SuretateButton");
  acknowledge(
      "スレを立てるにはスレ力が30以上必要です（荒らし対策。未到達の間は掲示板の雰囲気をよく掴んでおきましょう）");
  CommonStatus::saveSureRyoku(30);
  // With 1 saved here, one thread can be started and the next press is refused.
  CommonStatus::saveFreeKeijibanSureCnt(1);
  press("SuretateButton");
  press("SakuseiButton");
  acknowledge("タイトルを入れてね");
  // Angle brackets come out full width in the list, so the title isn't taken for markup.
  driver.type("TitleInput", "<b>");
  driver.type("NaiyouInput", "本文");
  press("CloseButton");
  press("SuretateButton");  // the draft is back
  press("SakuseiButton");
  press("YesNoPopupYesButton");
  acknowledge("スレを立てました");
  EXPECT_EQ(rows(), Lines{"1: ＜b＞ (1)"});
  press("SuretateButton");
  acknowledge("一日のスレ立て回数を超えました");
}

TEST_F(Boards, TheLastPageStartsAHundredPostsBeforeTheEnd) {
  addThread("長い", 250);
  openThread();
  // The last page holds the last 100 posts, 151-250, and isn't aligned with the others. Going back
  // from it subtracts 100, which gives 51-150, and then stops at 1 instead of -49.
  for (const auto& [button, page] : {std::pair{"NextPageButton", "101-200 / 250"},
                                     {"MaxRightButton", "151-250 / 250"},
                                     {"PrevPageButton", "51-150 / 250"},
                                     {"PrevPageButton", "1-100 / 250"}}) {
    press(button);
    EXPECT_EQ(texts("ResuPageText"), page);
  }
}

TEST_F(Boards, AThreadOfAThousandTakesOneMoreReply) {
  // A thread with 1000 posts still accepts a reply and one with 1001 doesn't, so 1001 is the
  // highest number reached.
  addThread("長い", 1000);
  openThread();
  reply("<1001>");
  EXPECT_EQ(lastPost(), "＜1001＞");
  EXPECT_EQ(rows(), Lines{"1: 長い (1001)"});
  press("ResuCreateButton");
  acknowledge("このスレッドは１０００を超えました。\nもう書けないので、新しいスレッドを立ててくださいです。。。");
}

TEST_F(Boards, OnlyTheAuthorWritesMoreThanThreeTimesInARow) {
  // Set before addThread(), which stores the kind with the thread.
  KeijibanMenuMainScript::keijibanKind = KeijibanMenuMainScript::KEIJIBAN_KIND_SOUSAKU;
  addThread("スレ");
  for (const std::string& by : {CommonStatus::getKaniId(), std::string("BannedA"), CommonStatus::getKaniId()})
    addPost("スレ", "レス", by);
  db.run("INSERT INTO ban(kani_player_id) VALUES('BannedA')");
  openThread();
  // This makes the player's posts numbers 2, 4 and 5. The banned post 3 between them doesn't break
  // the run, so a fourth is refused.
  reply("<三つめ>");
  EXPECT_EQ(lastPost(), "<三つめ>") << "the creative board has no filter";
  press("ResuCreateButton");
  acknowledge("同じスレへの連投は3回までです。\n別の人が書き込むまで待ってくださいです。。。");
  press("TojiruButton");
  // Post 1 decides who the author is; the thread is opened again so that the change is loaded.
  db.run("UPDATE thread_post SET kani_player_id = ? WHERE resu_no = 1", CommonStatus::getKaniId());
  openThread();
  reply("四つめ");
  EXPECT_EQ(lastPost(), "四つめ");
}

TEST_F(Boards, LinksCopyMuteAndAskBeforeOpening) {
  addThread("スレ");
  // The words at the start keep the copy link off this post. The bracketed part is typed by the
  // writer: it looks like a mute link but names a post that doesn't exist.
  addPost("スレ", "コピー禁止 【>>77をミュートする】", "abc");
  addPost("スレ", "https://community.example/a\nhttps://evil.example/a", "ThirdAA");
  std::string lines = "1\n2\n3\n4\n5\n6";
  // The message shows the first six lines and an ellipsis, while the clipboard gets all 100.
  for (int line = 7; line <= 100; line++) lines += fmt::format("\n{}", line);
  addPost("スレ", lines, "ManyAA");
  openThread();
  tapLink(0, "【>>1をクリップボードにコピー】");
  acknowledge(">>1のレスをコピーしました↓\n\nレス");
  EXPECT_EQ(device::clipboard(), "レス");
  EXPECT_EQ(post(1)->text.find("クリップボード"), std::string::npos);
  tapLink(3, "【>>4をクリップボードにコピー】");
  acknowledge(">>4のレスをコピーしました↓\n\n1\n2\n3\n4\n5\n6…");
  EXPECT_EQ(device::clipboard(), lines);

  tapLink(1, "【>>77をミュートする】");  // no such post
  tapLink(1, "【>>2をミュートする】");   // too short an id
  EXPECT_FALSE(World::find("YesNoPopup"));

  tapLink(2, "https://evil.example/a");
  acknowledge("許可されていないURLなので開けませんでした");
  tapLink(2, "https://community.example/a");
  EXPECT_EQ(texts("YesNoPopupText"), "以下のURLを開こうとしています。よろしいですか？\nhttps://community.example/a");
  press("YesNoPopupNoButton");

  tapLink(0, "【>>1をミュートする】");
  press("YesNoPopupYesButton");
  acknowledge("OtherXXXXXXをミュートしました");
  EXPECT_EQ(post(0)->text.find("レス"), std::string::npos);
  // The first five letters of the id are stored, and the message fills up the rest with X.
  EXPECT_EQ(db.value<std::string>("SELECT mute_player_ids FROM mute"), "Other");
  tapLink(0, "【>>1のミュートを解除】");
  press("YesNoPopupYesButton");
  acknowledge("OtherXXXXXXのミュートを解除しました");
  EXPECT_TRUE(post(0)->text.ends_with("レス"));
}

TEST_F(Boards, FailuresAreReportedAndLoseNoText) {
  addThread("スレ");
  openThread();
  RequestBase::failsAll = true;
  reply("消えないで");
  acknowledge("レスの書き込みに失敗しました");
  RequestBase::failsAll = false;
  // Nothing is typed again: the window stayed open with its text after the failure.
  press("SakuseiButton");
  press("YesNoPopupYesButton");
  EXPECT_EQ(lastPost(), "消えないで");

  RequestBase::failsAll = true;
  press("FavButton");
  // The thread stays on screen under the message and closes once that is acknowledged.
  EXPECT_TRUE(World::find("FreeKeijibanSureViewPopup"));
  acknowledge(offline + "UFE-1");
  EXPECT_FALSE(World::find("FreeKeijibanSureViewPopup"));
  press("FavModeButton");
  acknowledge(offline + "SBLS-1");
  EXPECT_TRUE(rows().empty());
}

TEST_F(Boards, AStageGetsItsCommentsWithTheFirstReplyAndKeepsItsOwnFavourites) {
  open("KeijibanMenu");
  db.run(R"sql(
      INSERT INTO stage(stage_id, kani_stage_id, player_id, player_name, stage_name, kind, create_dt, update_dt, toukou_flg)
      VALUES('stage1', 'stage1', 'OtherAAAAAAAAAAA', '作者', 'トゲの道', 0, '', '', 1))sql");
  KeijibanMenuMainScript::keijibanKind = KeijibanMenuMainScript::KEIJIBAN_KIND_CUSTOM_STAGE;
  FreeKeijibanSureViewPopupScript::open("stage1", "OtherAA", "トゲの道");
  driver.frames(20);
  reply("むずかしい");
  // One reply makes two posts, because the first reply to a stage also brings an opening post.
  EXPECT_EQ(texts("ResuPageText"), "1-2 / 2");
  press("FavButton");
  EXPECT_EQ(db.value<std::string>("SELECT stage_id FROM stage_fav WHERE player_id = ?", CommonStatus::playerId),
            "stage1");
}

TEST_F(Boards, AStageRowShowsOnlyItsOwnMarksAndRefusesANewerStage) {
  open("KeijibanMenu");
  const auto row = screens::openPopup("FreeKeijiban/FreeKeijibanSureRecord")->get<FreeKeijibanSureRecordScript>();
  row->_RecordType = FreeKeijibanSureRecordScript::RecordType::StageMake;
  row->recordIndex = 4;
  // The title imitates the cleared mark. line() drops it along with the other brackets and takes
  // the real mark from isCleared; the text left is cut after 13 characters here. The points are 1
  // - 3 = -2.
  row->title = "【Clear!】【激ムズ】とてもとても長いトゲの道";
  row->favNum = 2;
  row->_StageData = {.isCleared = true, .clear_user_num = 7, .good_cnt = 1, .bad_cnt = 3};
  EXPECT_EQ(row->line(), "4: 【Clear!】激ムズとてもとても長いトゲ... ★2 【7】 -2点");
  int opened = 0;
  row->openStageDetail = [&](auto&) { opened++; };
  press("FreeKeijibanSureRecord");
  row->VersionLimit = true;
  press("FreeKeijibanSureRecord");
  EXPECT_EQ(opened, 1);
  acknowledge("アプリのバージョンが古いため、このステージは遊べません。\nタビロンをアップデートしてください。");
}

TEST_F(Boards, TheTerminalCopiesTheArtThatItShows) {
  open("KeijibanMenu");
  screens::openPopup("FreeKeijiban/KeijibanHomePopup");
  driver.frames(20);
  // Read before the other buttons are pressed, so the copy must still match after coming back. The
  // check for empty below keeps two empty strings from passing.
  const std::string art = texts("AAText");
  press("Board4Button", 2);
  EXPECT_EQ(texts("MessageText"), "製作者に承認された決議は、次のアプデで反映されます");
  press("ModoruButton");
  press("CopyButton");
  EXPECT_FALSE(art.empty());
  EXPECT_EQ(device::clipboard(), art);
}

TEST_F(Boards, APracticeThreadIsFedByAnAdvertAndCollectedForOnePower) {
  give("Item00002", 2);
  open("KeijibanMenu");
  press("SureikuButton");
  EXPECT_EQ(World::findAll("CreateButton").size(), 3u);
  press("CreateButton");
  EXPECT_EQ(texts("ResuCount"), "1 レス");
  // 700 + 400 would be 1100, but the count stops at 1000. Collecting then raises the power from 30
  // to 31.
  PracticeThread{0}.setResuCount(700);
  press("KoukokuButton");
  driver.untilText("レス数が400上昇した！", 400);
  press("TojiruPopupButton");
  EXPECT_EQ(texts("ResuCount"), "1000 レス");
  press("KaisyuButton");
  EXPECT_EQ(texts("SureRyoku"), "スレ力： 31");
  EXPECT_EQ(CommonStatus::getSureRyoku(), 31);
  EXPECT_EQ(World::findAll("CreateButton").size(), 3u);
}

TEST_F(Boards, RanksAreDenseAndFollowTheScoreInEveryColumn) {
  // A and B tie at rank 1 and C follows as 2, since ranks leave no gaps and the banned score
  // between them takes none. The sort button changes the column shown but not the order: the times
  // 5, 9, 7 still follow the scores.
  db.run(R"sql(
      INSERT INTO shot_score SELECT column1, column1, '', '', column1, 1, ?, column2, 1, 1, 1, column3, '', column1
      FROM (VALUES ('A', 90000, 5), ('B', 90000, 9), ('Banned', 88000, 1), ('C', 85000, 7)))sql",
         DateFunc::getTodayStr());
  db.run("INSERT INTO ban(kani_player_id) VALUES('Banned')");
  open("ShotRanking");
  press("SortTypeButton", 2);
  EXPECT_EQ(texts("ScoreHeaderText"), "TIME");
  EXPECT_TRUE(texts("RankText").starts_with("1|1|2|3|")) << texts("RankText");
  EXPECT_TRUE(texts("ScoreText").starts_with("5|9|7|")) << texts("ScoreText");
  EXPECT_EQ(texts("DateText"), DateFunc::getTodayStr());
  press("NextButton");
  EXPECT_EQ(texts("RankText"), "");
  EXPECT_EQ(texts("DateText"), DateFunc::Now.plusDays(1).text("yyyy/MM/dd"));
}

TEST_F(Boards, TheDexRankingStartsOverAfterAFailure) {
  RequestBase::failsAll = true;
  open("ZukanRanking");
  // Cleared before the message is acknowledged, since the ranking is loaded again after that.
  RequestBase::failsAll = false;
  acknowledge("通信に失敗しました\n電波の良いところで遊んでね");
  driver.frames(8);
  EXPECT_TRUE(texts("RankText").starts_with("1|2|3|3|4|"));
}

TEST_F(Boards, AnyWordWillDoForAReplyAFavouriteAndTheDex) {
  addThread("スレ");
  // Takes the service's address before set() replaces it with the proxy's own. The four endpoints
  // then answer with a bare word, which must count as success.
  Proxy proxy(Settings::text("service.address"));
  Settings::set("service.address", proxy.url());
  for (const char* endpoint : {"ResuCreate_v2", "UpdateKakikomiNum", "UpdateFav", "CreateZukanData"})
    proxy.answer(endpoint, "ok");
  openThread();
  reply("やあ");
  EXPECT_FALSE(World::find("FreeKeijibanResuCreatePopup"));
  press("FavButton");
  EXPECT_EQ(texts("TojiruPopupText"), "");
  open("ZukanRanking");
  driver.frames(8);
  EXPECT_TRUE(texts("RankText").starts_with("1|2|"));
}

}  // namespace
