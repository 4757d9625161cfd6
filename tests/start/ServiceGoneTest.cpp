#include <gtest/gtest.h>
#include <httplib.h>

#include "core/CommonStatus.h"
#include "drive/GameDriver.h"
#include "drive/LoggedErrors.h"
#include "engine/device/Settings.h"
#include "engine/sound/Sound.h"
#include "menu/AudioScript.h"
#include "service/Service.h"

namespace {

/// A proxy in front of the service that fails chosen requests.
class Gate {
public:
  explicit Gate(const std::string& service) : service_(service) {
    server_.set_keep_alive_max_count(1);
    server_.Post(".*", [this](const auto& request, auto& response) {
      if (isBroken(request.path)) return void(response.status = 500);
      httplib::Client client(service_);
      const auto reply = client.Post(request.path, {{"Authorization", request.get_header_value("Authorization")}},
                                     request.body, "application/x-www-form-urlencoded");
      response.status = reply ? reply->status : 500;
      if (reply) response.body = reply->body;
    });
    port_ = server_.bind_to_any_port("127.0.0.1");
    thread_ = std::thread([this] { server_.listen_after_bind(); });
    while (!server_.is_running()) std::this_thread::yield();
  }
  ~Gate() {
    server_.stop();
    thread_.join();
  }
  std::string url() const { return "http://127.0.0.1:" + std::to_string(port_); }
  void heal(const std::string& endpoint) {
    std::lock_guard lock(mutex_);
    healed_.insert(endpoint);
  }

private:
  bool isBroken(const std::string& path) {
    std::lock_guard lock(mutex_);
    return std::none_of(healed_.begin(), healed_.end(), [&](const auto& part) { return path.find(part) != path.npos; });
  }
  std::string service_;
  std::mutex mutex_;
  std::set<std::string> healed_;
  httplib::Server server_;
  std::thread thread_;
  int port_ = 0;
};

TEST(ServiceGone, EachStepReportsTheFailureAndCanBeRetried) {
  const ExpectedError expected[] = {ExpectedError("status 500"), ExpectedError("no music bundle")};
  const auto database = std::filesystem::temp_directory_path() / ("gone-" + std::to_string(::getpid()) + ".db");
  std::filesystem::remove(database);
  GameDriver driver({.firstScene = "Gallery"});  // draws the access codes
  service::Service service(
      {.path = Settings::text("service.path"), .data = database, .codes = Settings::accessCodes(), .home = ""});
  Gate gate(service.url());
  Settings::set("service.address", gate.url());
  Scenes::load("RezodeInit");

  const struct {
    const char *endpoint, *says, *button;
    int which = 1;
  } steps[] = {
      {"SelectAdminData", "エラーコード：SUC-1", "TojiruPopupButton"},
      {"SelectUrlWhiteList", "エラーコード：SUC-1", "TojiruPopupButton"},
      {"SelectBanBanner", "電波の良いところで再度お試しください。", "TojiruPopupButton"},
      {"GetNowDate", "時刻が取得できませんでした。", "TojiruPopupButton"},
      {"YouFindBanList", "電波の良いところで再度お試しください。", "TojiruPopupButton", 2},  // over that of the stones
      {"SelectMuteData", "ミュートデータの取得に失敗しました", "YesNoPopupYesButton"},
      {"Backend", "エラーコード：", "TojiruPopupButton"},
  };
  for (const auto& [endpoint, says, button, which] : steps) {
    SCOPED_TRACE(endpoint);
    driver.untilText(says, 300);
    driver.press(button, which);
    driver.untilText(says, 300);  // still gone
    gate.heal(endpoint);
    driver.press(button, which);
  }
  // Without the bundle the music of the installation plays.
  driver.untilScene("AudioInit", 300);
  driver.press("YesNoPopupYesButton");
  driver.untilText("音楽のダウンロードに失敗しました…", 300);
  driver.press("TojiruPopupButton");
  driver.untilScene("MainMenu", 10);
  driver.frames(2);
  EXPECT_TRUE(engine::sound::Music::isPlaying());
  EXPECT_EQ(AudioScript::currentBGM(), "BossaTaviBGM");
  std::filesystem::remove(database);
}

}  // namespace
