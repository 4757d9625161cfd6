#include <gtest/gtest.h>
#include <netinet/in.h>
#include <unistd.h>

#include "Unhooked.h"
#include "core/CommonFunc.h"
#include "core/CoreHooks.h"
#include "core/status/Koukoku.h"
#include "core/status/Player.h"
#include "core/status/Settings.h"
#include "core/status/Version.h"
#include "drive/LoggedErrors.h"
#include "online/CheckVersionScript.h"
#include "online/DateFunc.h"
#include "online/JsonHelper.h"
#include "online/NewsScript.h"
#include "online/RequestBase.h"
#include "online/VersionRule.h"
#include "save/SaveManager.h"
#include "service/Endpoint.h"
#include "service/Home.h"

namespace {

/// The embedded service with a player, and what popups the game showed.
class RequestTest : public testing::Test {
protected:
  const Unhooked<CoreHooks> core_{coreHooks};

  RequestTest() {
    CommonStatus::playerId = "AbCdEfGhIjKlMnOp";
    coreHooks.popup = [this](const std::string& message, const std::string& button, CoreHooks::Action closed) {
      shown += message.substr(0, message.find('\n')) + "[" + button + "] ";
      press = closed;
      return Ref<GameObject>();
    };
    coreHooks.updatePopup = [this](const std::string&) { shown += "update "; };
    coreHooks.lockedPopup = [this](const std::string&) { shown += "locked "; };
    GameObject::make("Boad");
  }
  ~RequestTest() override {
    World::reset();
    CommonStatus::playerId.clear();
    Clock::release();
  }
  /// What the callbacks were told.
  std::string ask(const std::string& url, const std::string& code, const Form& fields = {}) {
    std::string told;
    const auto request = CommonFunc::createRequest(url, code);
    for (const auto& [key, value] : fields) request->setData(key, value);
    request->successAction = [&](const std::string& body) { told += "ok " + body; };
    request->errorAction = [&](const Http::Error& error) { told += "error " + error.text; };
    request->post();
    World::step();
    EXPECT_FALSE(request);
    return told;
  }
  void stopService() { home.service.reset(); }
  void startService() {
    Settings::set("service.address", "");
    home.service = service::Service::embed();
  }
  Home home;
  std::string shown;
  CoreHooks::Action press;
};

TEST_F(RequestTest, CarriesTheCommonFieldsInTheirOrder) {
  const auto request = CommonFunc::createRequest("User/SelectUserData.php", "userRead");
  std::string keys;
  for (const auto& [key, value] : request->dic) keys += key + " ";
  EXPECT_EQ(keys, "device_id platform app_ver player_id player_name create_dt app_code ");
  EXPECT_THROW(request->setData("app_code", "other"), std::exception);
  EXPECT_EQ(request->getData("app_code"), Settings::accessCode("userRead"));
  request->repData("platform", "x");
  EXPECT_EQ(request->getData("platform") + request->getData("none"), "x");
  EXPECT_EQ(request->url, home.service->url() + "/tavilon/release/service/User/SelectUserData.php");
}

TEST_F(RequestTest, FailsCleanlyAndWorksAgainOnceTheServiceIsBack) {
  const auto read = [&] { return ask("Common/Admin/SelectAdminData.php", "adminRead").substr(0, 5); };
  EXPECT_EQ(read(), "ok [{");
  stopService();
  EXPECT_EQ(read(), "error");
  startService();
  EXPECT_EQ(read(), "ok [{");
}

TEST_F(RequestTest, ABodyOfErrorAndABrokenReplyAreFailures) {
  std::string told;
  const auto post = [&](const char* text) {
    const auto request = CommonFunc::createRequest("Mute/CreateMuteData.php", "muteUpload");
    request->successAction = [&told, text](const std::string&) {
      told += "read ";
      JsonHelper::ListFromJson<MuteDataTable>(text);
    };
    request->errorAction = [&](const Http::Error&) { told += "error "; };
    request->post();
    World::step();
  };
  post("[]");
  post("no list");
  EXPECT_EQ(told, "read read error ");
  static const service::Endpoints words{{"Test/Word", "date",
                                         [](service::Call& call) -> service::Answer { return call.text("word"); },
                                         service::Sender::Anyone}};
  EXPECT_EQ(ask("Test/Word", "date", {{"word", "error"}}), "error ");
  EXPECT_EQ(ask("Test/Word", "date", {{"word", "Error"}}), "ok Error");
  // A network's login page, or less.
  for (const char* body : {"<html>login</html>", "\r\n <html>login</html>", "", "\n", "succ"})
    EXPECT_EQ(ask("Test/Word", "date", {{"word", body}}).substr(0, 6), "error ") << body;
}

/// Takes connections and never answers.
struct Silence {
  Silence() {
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof place;
    bind(id, reinterpret_cast<sockaddr*>(&place), size);
    listen(id, 8);
    getsockname(id, reinterpret_cast<sockaddr*>(&place), &size);
    url = fmt::format("http://127.0.0.1:{}/", ntohs(place.sin_port));
  }
  ~Silence() { close(id); }
  int id = socket(AF_INET, SOCK_STREAM, 0);
  std::string url;
};

TEST_F(RequestTest, ALateReplyFailsAndAnUnloadedSceneGetsNoCallback) {
  Http::setPatience(0);
  const Silence silence;
  std::string told;
  for (const bool late : {true, false}) {
    const auto request = CommonFunc::createRequest(silence.url, "date");
    request->timeoutsec = 0.5;
    request->errorAction = [&, late](const Http::Error& error) { told += (late ? "late: " : "gone: ") + error.text; };
    request->post();
    if (!late) request->object().destroy();
  }
  for (int i = 0; i < 14; i++) World::step();
  EXPECT_EQ(told, "");
  for (int i = 0; i < 4; i++) World::step();
  EXPECT_EQ(told, "late: no reply in time");
}

TEST_F(RequestTest, TheOrderOfTheVersionRecordsMatters) {
  const ExpectedError expected("is no number: x");
  const std::string yes = R"({"record_key":"android_version","value_3":"4.05"})",
                    no = R"({"record_key":"android_version","value_1":"4.04"})",
                    more = R"({"record_key":"android_version_2","value_10":"4.05"})",
                    newer = R"({"record_key":"android_last_bundle_code","value_1":"406"})",
                    broken = R"({"record_key":"android_last_bundle_code","value_1":"x"})",
                    closed = R"({"record_key":"android_maintenance_bundle_code","value_1":"405"})";
  const struct {
    std::string records, shown;
    bool newRelease;
  } cases[] = {
      {yes, "ok ", false},
      {no + "," + more, "ok ", false},
      {more + "," + no, "update ", false},
      {broken + "," + newer + "," + yes, "ok ", true},
      {yes + "," + closed, "ok locked ", false},
      {"", "update ", false},
  };
  for (const auto& c : cases) {
    shown.clear();
    CommonStatus::appUpdateCheck("[" + c.records + "]", [&] { shown += "ok "; });
    EXPECT_EQ(shown, c.shown) << c.records;
    EXPECT_EQ(CommonStatus::newReleaseExists, c.newRelease);
    EXPECT_EQ(CommonStatus::isMaintenance, c.shown.ends_with("locked "));
  }
  CommonStatus::isMaintenance = false;
}

TEST_F(RequestTest, AScreenChecksTheVersionAsItOpens) {
  CommonStatus::fieldOnlineFlg = true;
  const auto open = [] {
    const auto screen = GameObject::make("screen")->add<CheckVersionScript>();
    screen->appVerCheck = screen->bundleCodeCheck = true;
    for (int i = 0; i < 2; i++) World::step();  // start and reply
  };
  open();
  EXPECT_EQ(shown, "");
  CommonStatus::appVer_Android = "4.04";
  CommonStatus::bundleCode = 404;
  open();
  EXPECT_EQ(std::exchange(shown, ""), "update 最新版がリリースされています。[] ");
  CommonStatus::appVer_Android = "4.10";  // newer than the service
  CommonStatus::bundleCode = 410;
  open();
  EXPECT_EQ(std::exchange(shown, ""), "locked ");
  CommonStatus::appVer_Android = "4.05";
  CommonStatus::bundleCode = 405;
  stopService();
  open();
  EXPECT_EQ(std::exchange(shown, ""), "【通信エラー】[] ");
  startService();
  press();
  World::step();
  EXPECT_EQ(shown, "");
  EXPECT_FALSE(CommonStatus::newReleaseExists);
}

TEST_F(RequestTest, TheNewsComeFromTheService) {
  const auto button = GameObject::make("button")->add<WhatNewButtonScript>();
  const auto read = [&] {
    button->push();
    for (int i = 0; i < 2; i++) World::step();
    EXPECT_FALSE(World::find("Syorityu"));
    const std::string text = World::find("NewsText")->get<Text>()->text;
    World::find("News")->destroy();
    World::step();
    return text.substr(0, text.find('\n'));
  };
  EXPECT_EQ(read(), "タビロンへようこそ( ´∀｀)");
  stopService();
  EXPECT_EQ(read(), "読み込み失敗");
}

// The server's clock

class DateFuncTest : public RequestTest {
protected:
  DateFuncTest() {
    Clock::set(DateTime(2026, 1, 31, 12, 0, 0));
    DateFunc::Now = {};
    DateFunc::nowTimeLoadComplete = false;
  }
  static Ref<DateFunc> makeClock() { return GameObject::make("DateFuncScript")->add<DateFunc>(); }
  void say(const std::string& notice) {
    home.service.reset();
    service::Database db(DataFolder::path() / "service.db");
    db.transaction([&] { db.run("INSERT INTO admin(record_key, value_1) VALUES('date_maintenance', ?)", notice); });
    startService();
  }
};

TEST_F(DateFuncTest, TheTimeChangesOnlyWithAFetch) {
  const auto clock = makeClock();
  EXPECT_TRUE(World::find("getTimeSyorityu"));
  World::step();
  EXPECT_FALSE(World::find("getTimeSyorityu"));
  EXPECT_EQ(DateFunc::Now.text(), "2026/01/31 12:00:00");
  EXPECT_EQ(DateFunc::getTodayStr() + DateFunc::getYesterdayStr(), "2026/01/312026/01/30");
  Clock::set(DateTime(2026, 2, 1));
  for (int i = 0; i < 30; i++) World::step();
  EXPECT_EQ(DateFunc::getTodayStr_MMdd(), "01/31");
  int updated = 0;
  DateFunc::updateDateForStatic([&] { updated++; });
  World::step();
  EXPECT_EQ(updated, 1);
  EXPECT_EQ(DateFunc::getTodayStr_MMdd(), "02/01");
  for (int i = 0; i < 60 * 30; i++) World::step();
  EXPECT_EQ(DateFunc::Now.minute(), 1);  // by itself, once a minute
  EXPECT_EQ(shown, "");
}

TEST_F(DateFuncTest, AFailedFetchCanBeRepeated) {
  stopService();
  makeClock();
  World::step();
  EXPECT_FALSE(DateFunc::nowTimeLoadComplete);
  EXPECT_EQ(shown, "時刻が取得できませんでした。[再通信] ");
  startService();
  press();
  World::step();
  EXPECT_TRUE(DateFunc::nowTimeLoadComplete);
}

TEST_F(DateFuncTest, AFailedActionOffersARetryUnlessItsSaveFailed) {
  const ExpectedError expected("broken");
  const auto clock = makeClock();
  World::step();
  clock->getTime([] { throw SaveException("disk full"); });
  World::step();
  EXPECT_EQ(shown, "");
  clock->getTime([] { throw std::runtime_error("broken"); });
  World::step();
  EXPECT_EQ(shown, "時刻が取得できませんでした。[再通信] ");
}

TEST_F(DateFuncTest, UnderMaintenanceTheGameCanOnlyBeClosed) {
  say("お休み中です:x");
  makeClock();
  World::step();
  EXPECT_FALSE(DateFunc::nowTimeLoadComplete);
  EXPECT_EQ(shown, "お休み中です[アプリ終了] ");
}

TEST_F(DateFuncTest, MaintenanceIsToldWithinAMinute) {
  makeClock();
  World::step();
  say("お休み中です");
  for (int i = 0; i < 61 * Time::fps(); i++) World::step();
  EXPECT_EQ(shown, "お休み中です[アプリ終了] ");
}

TEST_F(DateFuncTest, ThreadsOfThisDeviceGrowWithTheMinutes) {
  const auto count = [] { return SaveManager::secureLoadInt("keijibanData1_resuCount", -1, SG_TIME_MEMORY); };
  SaveManager::secureSave("keijibanData1_title", "スレ", SG_TIME_MEMORY);
  DateFunc::Now = DateTime(2026, 1, 31, 12, 0, 0);
  DateFunc::updateKeijibanDataForStatic();
  EXPECT_EQ(count(), 0);
  SaveManager::secureSave("keijibanData1_resuCount", 995, SG_TIME_MEMORY);
  DateFunc::Now = DateFunc::Now.plusSeconds(59);
  DateFunc::updateKeijibanDataForStatic();
  EXPECT_EQ(count(), 995);
  DateFunc::Now = DateFunc::Now.plusDays(1000);
  DateFunc::updateKeijibanDataForStatic();
  EXPECT_EQ(count(), 1000);
}

TEST_F(DateFuncTest, RewardedVideosHaveAPause) {
  const DateTime now(2026, 1, 31, 12, 0, 0);
  DateFunc::Now = now;
  EXPECT_TRUE(CommonStatus::koukokuTimeCheck());
  const std::pair<int, bool> cases[] = {{-60 * 60, false}, {3 * 60 + 59, false}, {5 * 60, true}, {-48 * 60 * 60, true}};
  for (const auto& [seconds, may] : cases) {
    DateFunc::Now = now.plusSeconds(seconds);
    EXPECT_EQ(CommonStatus::koukokuTimeCheck(), may) << seconds;
    EXPECT_EQ(std::exchange(shown, {}), may ? "" : "広告を再使用するには[] ") << seconds;
  }
  SaveManager::secureSave("koukokuLastTime", "31.1.2026 12:00", SG_TIME_MEMORY);
  EXPECT_TRUE(CommonStatus::koukokuTimeCheck());
}

}  // namespace
