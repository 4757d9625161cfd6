#include "online/ServiceCall.h"

#include "drive/LoggedErrors.h"
#include "engine/device/Settings.h"
#include "online/CommonRecords.h"
#include "screens/MenuTest.h"

namespace {

using ServiceCallTest = MenuTest;

TEST_F(ServiceCallTest, AFailureNamesItsCodeAndTheButtonSendsTheFormAgain) {
  open("Sonota");
  const std::string address = Settings::text("service.address");
  Settings::set("service.address", "http://127.0.0.1:1");
  int done = 0;
  const ServiceCall call{.path = "Mute/CreateMuteData.php",
                         .accessCode = "muteUpload",
                         .form = {{"mute_player_ids", "x"}},
                         .errorCode = "MUTE-1"};
  call.write([&] { done++; });
  EXPECT_TRUE(World::find("Syorityu"));
  driver.untilGone("Syorityu", 10);
  EXPECT_EQ(done, 0);
  EXPECT_EQ(driver.text("TojiruPopupButton"), "再通信");
  Settings::set("service.address", address);
  acknowledge("【通信エラー】\n電波の良いところでゲームを行ってください。\nエラーコード：MUTE-1");
  driver.untilGone("Syorityu", 10);
  EXPECT_EQ(done, 1);

  std::string stored;
  ServiceCall{.path = "Mute/SelectMuteData.php", .accessCode = "muteRead"}.read<MuteDataTable>(
      [&](const auto& rows) { stored = rows.at(0).mute_player_ids.value(); });
  driver.untilGone("Syorityu", 10);
  EXPECT_EQ(stored, "x");
}

TEST_F(ServiceCallTest, ARefusedRequestIsNotOfferedAgainAndLeadsBack) {
  open("Sonota");
  // Without a receipt the service refuses it.
  ServiceCall call{.path = "Mailbox/DeleteMyMailbox_v2.php", .accessCode = "mailDelete", .errorCode = "MAIL-1"};
  int givenUp = 0;
  call.giveUp = [&] { givenUp++; };
  const std::string says =
      "サーバーに断られてしまいました(´・ω・｀)\nくり返すときは、サーバーの管理人に伝えてね\nエラーコード：MAIL-1";
  for (const char* button : {"戻る", "メニューへ"}) {
    call.write([] { ADD_FAILURE(); });
    driver.untilGone("Syorityu", 10);
    EXPECT_EQ(driver.text("TojiruPopupButton"), button);
    acknowledge(says);
    EXPECT_EQ(givenUp, 1);
    call.giveUp = {};
  }
  driver.untilScene("MainMenu", 10);
}

TEST_F(ServiceCallTest, AnErrorIsOfferedAgainBesideAWayBack) {
  open("Sonota");
  int givenUp = 0;
  const ServiceCall call{.path = "Member/DeleteMemberData.php",
                         .accessCode = "memberDelete",
                         .form = {{"member_id", "deleted"}},
                         .giveUp = [&] { givenUp++; }};
  call.write([] { ADD_FAILURE(); });
  for (const char* button : {"YesNoPopupYesButton", "YesNoPopupNoButton"}) {
    driver.untilGone("Syorityu", 10);
    EXPECT_EQ(givenUp, 0);
    EXPECT_EQ(texts("YesNoPopupText"), "【通信エラー】\n電波の良いところでゲームを行ってください。");
    driver.press(button);
  }
  EXPECT_EQ(givenUp, 1);
}

TEST_F(ServiceCallTest, AnotherWordAndAnUnreadableListAreFailuresWithTheirOwnMessages) {
  open("Sonota");
  int givenUp = 0;
  // This endpoint answers with a date.
  const ServiceCall call{.path = "Common/Date/GetNowDateWithMaintenance.php",
                         .accessCode = "date",
                         .message = "refused",
                         .brokenReplyMessage = "broken",
                         .onFailure = ServiceCall::OnFailure::Report,
                         .giveUp = [&] { givenUp++; }};
  call.write([] { ADD_FAILURE(); });
  driver.untilGone("Syorityu", 10);
  acknowledge("refused");
  const ExpectedError expected("GetNowDateWithMaintenance");
  call.read<MuteDataTable>([](const auto&) { ADD_FAILURE(); });
  driver.untilGone("Syorityu", 10);
  acknowledge("broken");
  EXPECT_EQ(givenUp, 2);
  EXPECT_FALSE(World::find("Syorityu"));
}

}  // namespace
