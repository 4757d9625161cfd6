#include "core/status/Counters.h"
#include "core/status/Player.h"
#include "core/status/Version.h"
#include "online/BackendRecord.h"
#include "screens/MenuTest.h"

namespace {

using Goikenbako = MenuTest;
using Kisyuhen = MenuTest;

TEST_F(Goikenbako, StoresSixTextsADay) {
  open("Goikenbako");
  driver.press("SendButton");
  acknowledge("何か書いてから送ってね( ´∀｀)");

  CommonStatus::saveGoikenbakoCnt(5);
  driver.type("InputField", "たのしい");
  driver.press("SendButton");
  driver.press("YesNoPopupYesButton");
  driver.frames(2);
  acknowledge("送りました！！(*´Д`*)");
  driver.untilScene("Sonota", 10);
  std::vector<BackendRecord> stored;
  BackendRecord::find(Owner::process(), {.table = "Goikenbako", .column = "Naiyou", .value = "たのしい"},
                      [&](const auto& records) { stored = records; }, {});
  driver.frames(2);
  ASSERT_EQ(stored.size(), 1u);
  EXPECT_EQ(stored[0].get<std::string>("PlayerID"), CommonStatus::getId());

  open("Goikenbako");
  driver.press("SendButton");
  acknowledge("今日はいっぱい送ったから、また明日に送ってね( ´∀｀)");
}

TEST_F(Kisyuhen, OpensOnlyLinksOfTheWhiteList) {
  open("Kisyuhen");
  driver.press("SakusyaHukkyuButton");
  driver.press("LinkText");
  EXPECT_EQ(texts("YesNoPopupText"), "以下のURLを開こうとしています。よろしいですか？\nhttps://community.example/");
  driver.press("YesNoPopupNoButton");

  CommonStatus::urlWhiteList = {"http://community.example/"};
  driver.press("LinkText");
  acknowledge("許可されていないURLなので開けませんでした");
}

}  // namespace
