/*
 * The game runs against a small local HTTP server in place of the service, so a test decides what
 * each request gets and can read what was sent. A test queues replies for an endpoint, presses
 * buttons or calls the stage, closes the messages that follow and then inspects the stored forms.
 * Replies are used up in order, and an endpoint with none left answers "[]". The server works on
 * its own thread, so its queues and forms are touched only under a mutex. Many tests queue a
 * failure before a success to show that closing the message sends the request again.
 */
#include <httplib.h>

#include <deque>
#include <mutex>
#include <thread>

#include "drive/LoggedErrors.h"
#include "editor/StageTest.h"
#include "engine/Json.h"
#include "engine/device/Settings.h"

namespace {

/// Stands in for the service: it gives the queued replies of an endpoint, else "[]", and keeps the forms.
class ScriptedService {
public:
  using Fields = std::map<std::string, std::string>;

  // The real address is read before it is overwritten, as the destructor has to put it back. The
  // constructor returns only when the server runs, so the first request of a test finds it
  // listening.
  ScriptedService() : realAddress_(Settings::text("service.address")) {
    // A played stage joins a room. The rooms stay the real service's, or the driver would wait for them in vain.
    Settings::set("service.rooms", realAddress_.substr(realAddress_.find("://") + 3));
    // A connection closes after one request, so an idle one does not keep a server thread busy
    // while the destructor waits for the join.
    server_.set_keep_alive_max_count(1);
    server_.set_keep_alive_timeout(1);
    // The endpoint is the file name before ".php", whatever path comes before it. The handler runs
    // on a server thread, hence the lock.
    server_.Post(R"(.*/(\w+)\.php)", [this](const httplib::Request& request, httplib::Response& response) {
      std::lock_guard lock(mutex_);
      forms_[request.matches[1]].emplace_back(request.params.begin(), request.params.end());
      // An endpoint that was never scripted gets an empty queue here and therefore the reply "[]".
      auto& replies = replies_[request.matches[1]];
      response.body = replies.empty() ? "[]" : replies.front();
      if (!replies.empty()) replies.pop_front();
    });
    // The system picks a free port. Binding comes before the thread starts, so the port is known
    // when the address is set.
    Settings::set("service.address", "http://127.0.0.1:" + std::to_string(server_.bind_to_any_port("127.0.0.1")));
    thread_ = std::thread([this] { server_.listen_after_bind(); });
    while (!server_.is_running()) std::this_thread::yield();
  }
  // The settings go back first, so new requests no longer come here. Stopping the server ends the
  // loop in the thread, and only then can the join return.
  ~ScriptedService() {
    Settings::set("service.address", realAddress_);
    Settings::set("service.rooms", "");
    server_.stop();
    thread_.join();
  }

  // Replaces what is left of an earlier queue and does not add to it.
  void reply(const std::string& endpoint, std::deque<std::string> replies) {
    std::lock_guard lock(mutex_);
    replies_[endpoint] = std::move(replies);
  }
  // Gives a copy made under the lock, so a test can read it while the server stores further forms.
  // It is empty if nothing was sent.
  std::vector<Fields> forms(const std::string& endpoint) {
    std::lock_guard lock(mutex_);
    return forms_[endpoint];
  }

private:
  std::string realAddress_;
  std::mutex mutex_;
  std::map<std::string, std::deque<std::string>> replies_;
  std::map<std::string, std::vector<Fields>> forms_;
  httplib::Server server_;
  std::thread thread_;
};

class StageRequestsTest : public StageTest {
protected:
  // The scripted service takes over only after the start-up and the first frames of the scene, so
  // requests sent before that are not among its forms.
  StageRequestsTest() {
    passStartUp(driver);
    Scenes::load("Hosyu");
    driver.frames(30);
    service.emplace();
  }

  // The service answers with an array of rows, so the single record is wrapped in one.
  static std::string replyOf(const StageData& record) {
    nlohmann::json row;
    forEachField(record, [&](std::string_view key, const auto& field) { row[std::string(key)] = field; });
    return nlohmann::json::array({row}).dump();
  }
  // Plays a stage to its goal by walking right and nothing else, so the rows must let a plain walk
  // get there.
  void clear(const Rows& rows) {
    play(rows);
    driver.keyDown("right");
    driver.untilObject("FieldCustomGoalPopup", 200);
    driver.keyUp("right");
  }
  /// Waits for a message and closes it.
  void answer(const std::string& message, const std::string& button = "TojiruPopupButton") {
    driver.untilText(message, 30);
    driver.press(button);
  }

  // Optional, since the driver of the base class has to start the game first. As a member of the
  // derived class it is also destroyed before the driver.
  std::optional<ScriptedService> service;
  // Whether the reply "error" is logged is not the point here.
  const ExpectedError refused{"error"};
};

TEST_F(StageRequestsTest, SavingSendsTheRecordAndReportsTheReply) {
  edit({"S.G", "#.."}, "life 2 5\nkind 4");
  // One reply for each message below, in the same order. An unknown word and a reply that is no
  // plain answer give the same message.
  service->reply("SaveStageData_v2", {"success", "many", "what", "<html>"});
  for (const char* message :
       {"保存しました", "これ以上ステージを作る", "保存できませんでした", "保存できませんでした"}) {
    stage().SaveStageData();
    answer(message);
  }
  auto form = service->forms("SaveStageData_v2").at(0);
  const ScriptedService::Fields expected = {{"stage_id", "TestStage"},
                                            {"id_data", "1/S/G"},
                                            {"pos_data", "0,0/0,1/2,1"},
                                            {"detail_data", "0//"},
                                            {"life_num", "2"},
                                            {"life_max_num", "5"},
                                            {"camera_distance", "-15"},
                                            {"stage_version", "400"},
                                            {"kind", "4"},
                                            {"stage_bg_type", "6"},
                                            {"thumbnail_pos_data", "0,-1/0,0/2,0"}};
  for (const auto& [key, value] : expected) EXPECT_EQ(form[key], value) << key;
}

TEST_F(StageRequestsTest, PlayingAgainSendsTheScoreFirst) {
  clear({"o...", "....", "SooG", "####"});
  // Read now, because the stage has started anew by the time the form is compared.
  const std::string time = std::to_string(Stage::TimeNum);
  service->reply("SaveStageScore", {"<html>", "success"});
  driver.press("GoalRetryButton");
  // The first reply fails, and closing the message sends the score again. The second form is
  // therefore the one that succeeded, and it must still hold the time of the finished run.
  answer("通信に失敗しました");
  driver.frames(10);
  EXPECT_EQ(service->forms("SaveStageScore").at(1)["clear_time"], time);
  EXPECT_FALSE(World::find("FieldCustomGoalPopup"));
  EXPECT_EQ(stage().mode(), CustomMapMode::Play);
  EXPECT_EQ(Stage::CoinNum, 0);
}

TEST_F(StageRequestsTest, AnIncompleteStageIsNotSaved) {
  // In turn: no object at all, no start and no goal. Each is refused before a request is made, as
  // the check after the loop shows.
  const std::pair<const char*, const char*> cases[] = {
      {".", "オブジェクトを配置してください"}, {"#G", "スタート地点を作成"}, {"S#", "ゴール地点を作成"}};
  for (const auto& [row, message] : cases) {
    edit({row});
    stage().SaveStageData();
    answer(message);
  }
  EXPECT_TRUE(service->forms("SaveStageData_v2").empty());
}

TEST_F(StageRequestsTest, ACopyThatLoadsAtTheFourthTryIsStillACopy) {
  // Three different failures, each answered with yes to try again, and then the stage itself.
  service->reply("LoadStageData_v2", {"error", "[]", "<html>", replyOf(record({"S.G"}))});
  stageEntry::copy("TestStage");
  for (int i = 0; i < 3; i++) answer("ステージを取得できませんでした", "YesNoPopupYesButton");
  driver.untilGone("NowLoading", 30);
  EXPECT_EQ(service->forms("LoadStageData_v2").at(3)["stage_id"], "TestStage");
  // The request named "TestStage", but the copy has an id of its own with 20 characters.
  EXPECT_EQ(detail().StageID.size(), 20u);
  EXPECT_EQ(detail().CustomCellList.size(), 2u);
}

TEST_F(StageRequestsTest, AStageThatIsGoneCanBeLeft) {
  Stage::IsToukouPlay = true;
  // No reply is queued, so the service answers "[]", which counts as a stage that does not exist.
  stageEntry::play("Deleted");
  answer("ステージを取得できませんでした", "YesNoPopupNoButton");
  driver.untilScene("StageMakeTop", 10);
  EXPECT_FALSE(Stage::IsToukouPlay);
}

TEST_F(StageRequestsTest, ABrokenStageIsNotOpened) {
  StageData broken = record({"S.G"});
  // One position for two objects makes the record unreadable, and the message names the section at
  // fault.
  broken.pos_data = "0,0";
  service->reply("LoadStageData_v2", {replyOf(broken)});
  stageEntry::play("TestStage");
  answer("原因：セルデータ");
  driver.untilScene("StageMakeTop", 10);
}

TEST_F(StageRequestsTest, TheRewardsMenuOpensTheSampleStageInTheEditor) {
  service->reply("LoadStageData_v2", {replyOf(record({"S.G"}))});
  driver.press("CustomStageButton");
  driver.frames(10);
  EXPECT_EQ(service->forms("LoadStageData_v2").at(0)["stage_id"], "Test002");
  EXPECT_EQ(stage().mode(), CustomMapMode::Edit);
  EXPECT_FALSE(World::find("NowLoading"));
}

TEST_F(StageRequestsTest, AScoreIsSentUntilTheServiceAnswers) {
  // The walk collects the two coins on the ground and misses the one at the top, hence coin 2 of
  // max_coin 3 in the form.
  clear({"o...", "....", "SooG", "####"});
  // The first two replies lead to another try. With "none" the sending ends and the scene changes,
  // so the third form is the last.
  service->reply("SaveStageScore", {"<html>", "what", "none"});
  driver.press("OKButton");
  for (const char* message : {"通信に失敗しました", "登録に失敗しました", "スコアが登録できません"}) answer(message);
  driver.untilScene("StageMakeTop", 10);
  auto form = service->forms("SaveStageScore").at(2);
  const ScriptedService::Fields expected = {{"stage_id", "TestStage"},
                                            {"clear_time", std::to_string(Stage::TimeNum)},
                                            {"hp", "3"},
                                            {"max_hp", "10"},
                                            {"coin", "2"},
                                            {"max_coin", "3"},
                                            {"score_season", "266"}};
  for (const auto& [key, value] : expected) EXPECT_EQ(form[key], value) << key;
}

TEST_F(StageRequestsTest, ARatingIsSentUntilItIsStored) {
  clear({"S.G", "###"});
  // The rating changes only when a reply stores it: the second press on good sends nothing, bad is
  // sent twice because its first try fails, and the last press on bad sends nothing again. That
  // leaves "gbb".
  service->reply("UpdateStageHyouka", {"inserted", "<html>", "updated"});
  driver.press("GoodButton");
  answer("評価しました");
  driver.press("GoodButton");
  driver.press("BadButton");
  answer("通信に失敗しました");
  driver.press("BadButton");
  answer("評価しました");
  driver.press("BadButton");
  driver.frames(2);
  std::string sent;
  for (auto& form : service->forms("UpdateStageHyouka")) sent += form["goodbad"];
  EXPECT_EQ(sent, "gbb");
}

TEST_F(StageRequestsTest, PublishingNeedsEveryCoin) {
  // Must be set before the stage opens, as it makes the run one for publishing, which has no retry
  // or give-up button.
  Stage::IsToukouPlay = true;
  clear({"o..", "...", "S.G", "###"});
  EXPECT_FALSE(World::find("RetryGiveupButton") || World::find("GoalRetryButton"));
  driver.press("OKButton");
  answer("コインをすべて取る必要があります");
  EXPECT_TRUE(service->forms("ToukouStageData").empty());
  EXPECT_FALSE(Stage::IsToukouPlay);

  // The refusal above ended the publishing run, so the flag has to be set again. This time the
  // coin lies on the way.
  Stage::IsToukouPlay = true;
  clear({"SoG", "###"});
  // The question is asked once. After the failed try, closing the message is enough to send the
  // stage again.
  service->reply("ToukouStageData", {"<html>", "success"});
  driver.press("OKButton");
  answer("投稿します。よろしいですか？", "YesNoPopupYesButton");
  answer("通信に失敗しました");
  answer("投稿しました");
  driver.untilScene("StageMakeTop", 10);
  EXPECT_EQ(service->forms("ResuCreate_v2").at(0)["sure_id"], "TestStage");
}

}  // namespace
