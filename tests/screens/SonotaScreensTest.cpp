/*
 * Checks a screen that sends a short text to the service and one that opens a link. The first test
 * follows a text from the input field to the row in the service's database. The second changes the
 * white list while the link popup stays open.
 */
#include "core/status/Counters.h"
#include "core/status/Player.h"
#include "core/status/Version.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Settings.h"
#include "screens/MenuTest.h"
#include "service/Database.h"

namespace {

using Goikenbako = MenuTest;
using Kisyuhen = MenuTest;

TEST_F(Goikenbako, StoresSixTextsADay) {
  open("Goikenbako");
  driver.press("SendButton");
  acknowledge("何か書いてから送ってね( ´∀｀)");

  // Five are already counted for today, so the text below is the sixth and last.
  CommonStatus::saveGoikenbakoCnt(5);
  driver.type("InputField", "たのしい");
  const std::string address = Settings::text("service.address");
  Settings::set("service.address", "http://127.0.0.1:1");
  driver.press("SendButton");
  driver.press("YesNoPopupYesButton");
  driver.frames(2);
  acknowledge("送れませんでした(´・ω・｀)\n電波の良いところで、もう一度送ってね");
  Settings::set("service.address", address);
  // The failed try kept the text and did not use up the sixth place, so it can be sent without
  // typing again.
  driver.press("SendButton");
  driver.press("YesNoPopupYesButton");
  driver.frames(2);
  acknowledge("送りました！！(*´Д`*)");
  driver.untilScene("Sonota", 10);
  const auto stored = service::Database(DataFolder::path() / "service.db")
                          .rows("SELECT owner, columns ->> 'Naiyou' AS text FROM backend WHERE name = 'Goikenbako'");
  ASSERT_EQ(stored.size(), 1u);
  EXPECT_EQ(stored[0]["owner"], CommonStatus::getId());
  EXPECT_EQ(stored[0]["text"], "たのしい");

  open("Goikenbako");
  // Nothing is typed now, yet the answer is about the day's limit and not about an empty text.
  driver.press("SendButton");
  acknowledge("今日はいっぱい送ったから、また明日に送ってね( ´∀｀)");
}

TEST_F(Kisyuhen, OpensOnlyLinksOfTheWhiteList) {
  open("Kisyuhen");
  driver.press("SakusyaHukkyuButton");
  EXPECT_FALSE(World::find("LinkText"));  // the address that the game ships with is a stand-in
  driver.press("CloseButton");

  const std::string standIn = Settings::text("community.address");
  Settings::set("community.address", "https://friends.test");
  CommonStatus::urlWhiteList = {"https://friends.test/"};
  driver.press("SakusyaHukkyuButton");
  Settings::set("community.address", standIn);
  driver.press("LinkText");
  EXPECT_EQ(texts("YesNoPopupText"), "以下のURLを開こうとしています。よろしいですか？\nhttps://friends.test/");
  driver.press("YesNoPopupNoButton");

  // Differs from the link in the scheme alone, which is enough for a refusal. The list is
  // consulted at the press, not when the popup opens.
  CommonStatus::urlWhiteList = {"http://friends.test/"};
  driver.press("LinkText");
  acknowledge("許可されていないURLなので開けませんでした");
}

}  // namespace
