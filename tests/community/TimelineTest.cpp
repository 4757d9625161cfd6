/*
 * Plays through the timeline screen by its buttons and input fields and checks popup texts, list
 * contents and the stored player state. The fixture opens the screen for each test, join() saves a
 * profile, and confirm() carries an action through its yes/no question to the acknowledged result.
 * Failures are provoked from outside, by changing the service address, deleting rows in the
 * service's database or answering through a proxy.
 */
#include "core/status/Player.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Settings.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "screens/MenuTest.h"
#include "service/Database.h"
#include "start/Proxy.h"

namespace {

class Timeline : public MenuTest {
protected:
  Timeline() {
    open("Timeline");
    driver.frames(20);
  }

  void saveProfile(const std::string& name) {
    driver.type("PlayerNameInput", name);
    driver.type("ProfileInput", "よろしく");
    driver.press("HozonButton");
    driver.untilObject("TojiruPopupText", 10);
  }
  void join() {
    driver.press("TimelineSettingButton");
    saveProfile("たびびと");
    acknowledge("保存しました( ´∀｀)");
  }
  // `index` picks among buttons of the same name, counted from 1. Waiting for
  // FriendPopupListUpdate to go lets a refresh of the list end first, so callers can count records
  // right after the call.
  void confirm(const std::string& button, const std::string& result, int index = 1) {
    driver.press(button, index);
    driver.press("YesNoPopupYesButton");
    driver.untilObject("TojiruPopupText", 10);
    driver.untilGone("FriendPopupListUpdate", 10);
    acknowledge(result);
    driver.frames(20);
  }
  static std::string typed(const std::string& field) { return World::find(field)->get<InputField>()->text(); }
};

TEST_F(Timeline, PostingNeedsAProfileWhichIsSavedOnlyWhenTheServiceTakesIt) {
  driver.press("TweetButton");
  acknowledge("先に設定を行ってください（ ・∀・）");
  driver.press("IconSelectButton");
  driver.frames(10);
  EXPECT_NE(driver.tree("List").find("？？？"), std::string::npos);
  // The choice is only pending: after the refused name the stored id is still "10000", and the new
  // icon's path appears once a save succeeds.
  driver.press("IconHenkouButton", 2);
  saveProfile("ギコ");
  acknowledge("名前が既に使われています\n別の名前にしてね(´・ω・｀)");
  EXPECT_FALSE(CommonStatus::getTimelineSettingFlg());
  EXPECT_EQ(CommonStatus::getIconId(), "10000");

  // An ASCII and an ideographic space together count as an empty name. In the next try blanks go
  // from the middle as well as from the ends, which leaves "ギコ二世".
  saveProfile(" 　");
  acknowledge("名前が空欄です(´・ω・｀)");
  saveProfile(" ギコ 二世 　");
  acknowledge("保存しました( ´∀｀)");
  EXPECT_EQ(CommonStatus::getPlayerName(), "ギコ二世");
  EXPECT_EQ(CommonStatus::getIconPath(), "CharaChip/ギコチップ");
  driver.press("TweetButton");
  EXPECT_TRUE(World::find("TweetPopup"));
}

TEST_F(Timeline, APostSurvivesACancelAndAFailureAndShowsFiveLines) {
  join();
  driver.press("TweetButton");
  World::find("TweetInput")->get<InputField>()->setText("1\n\n3\n4\n5\n\n7");
  driver.press("TweetCancelButton");
  driver.press("TweetButton");
  EXPECT_EQ(typed("TweetInput"), "1\n\n3\n4\n5\n\n7");

  // Kept because the second send must reach the service again. That send uses the text which the
  // failed one left in the popup; nothing is typed anew.
  const std::string address = Settings::text("service.address");
  Settings::set("service.address", "http://127.0.0.1:1");
  confirm("TweetSendButton", "通信に失敗しました");
  Settings::set("service.address", address);
  confirm("TweetSendButton", "つぶやきました( ´∀｀)");
  EXPECT_TRUE(texts("TweetText").starts_with("1\n\n3\n4\n5|")) << texts("TweetText");
  EXPECT_EQ(faults(), "");

  confirm("TweetDeleteButton", "削除しました( ´∀｀)");
  EXPECT_FALSE(World::find("TweetDeleteButton"));
  driver.press("TweetButton");
  EXPECT_EQ(typed("TweetInput"), "");
}

TEST_F(Timeline, TagsInTheNameOfAPlayerWithoutAProfileAreNotRead) {
  // Set directly, without join(), because a reply can be sent without a profile. The ASCII angle
  // brackets come out as full-width ones, which don't form a tag.
  CommonStatus::setPlayerName("<size=999>巨人");
  driver.press("TweetReplyButton");
  driver.type("TweetInput", "やあ");
  confirm("TweetSendButton", "つぶやきました( ´∀｀)");
  EXPECT_TRUE(texts("UserNameText").starts_with("＜size=999＞巨人|")) << texts("UserNameText");
}

TEST_F(Timeline, ADraftOfAReplyComesBackOnlyForItsAddressee) {
  driver.press("TweetReplyButton", 1);
  driver.type("TweetInput", "タビーへ");
  driver.press("TweetCancelButton");
  driver.press("TweetReplyButton", 1);
  EXPECT_EQ(typed("TweetInput"), "タビーへ");
  driver.press("TweetCancelButton");
  driver.press("TweetReplyButton", 2);
  EXPECT_EQ(typed("TweetInput"), "");
}

TEST_F(Timeline, AMessageHasOneTo250Units) {
  join();
  driver.press("TweetButton");
  driver.press("TweetSendButton");
  acknowledge("内容を入力してね（＾ν＾）");
  const auto input = World::find("TweetInput")->get<InputField>();
  // 𠮷 takes two UTF-16 units, so this is 249 + 2 = 251 and refused, while 248 + 2 = 250 passes
  // below. Counting characters would give 250 here and let it through.
  input->setText(fmt::format("{:a<249}𠮷", ""));
  driver.press("TweetSendButton");
  acknowledge("250文字以内にしてね（＾ν＾）");
  input->setText(fmt::format("{:a<248}𠮷", ""));
  confirm("TweetSendButton", "つぶやきました( ´∀｀)");
}

TEST_F(Timeline, ALikeKeepsTheScrollPositionAndCantBeRepeatedAtOnce) {
  const auto scroll = World::find("TweetListScroll")->get<ScrollView>();
  scroll->setOffset(60);
  const int likes = std::stoi(driver.text("TweetGoodButton"));
  driver.press("TweetGoodButton");
  driver.frames(4);
  EXPECT_EQ(std::stoi(driver.text("TweetGoodButton")), likes + 1);
  EXPECT_EQ(scroll->offset(), 60);
  driver.press("TweetGoodButton");
  acknowledge("少し時間をおいてください（ ・∀・）");
}

TEST_F(Timeline, ApprovingARequestAddsTheFriendAndHisPosts) {
  join();
  EXPECT_EQ(texts("UserNameText").find("しょぼーん"), std::string::npos);
  driver.press("TimelineFriendButton");
  driver.press("FriendSyouninButton");
  driver.frames(10);
  // Three friends stand in the list behind.
  driver.press("FriendSyousaiButton", 4);
  EXPECT_EQ(faults(), "");
  confirm("SyouninButton", "フレンドリストに追加されました！");
  EXPECT_FALSE(World::find("TimelineFriendSyousaiPopup"));
  EXPECT_EQ(World::findAll("FriendRecord").size(), 4u);
  EXPECT_EQ(World::findAll("FriendSyouninRecord").size(), 1u);
  EXPECT_NE(texts("UserNameText").find("しょぼーん"), std::string::npos);
}

TEST_F(Timeline, ARequestThatIsGoneMeanwhileIsToldAndLeavesTheList) {
  join();
  driver.press("TimelineFriendButton");
  driver.press("FriendSyouninButton");
  driver.frames(10);
  driver.press("FriendSyousaiButton", 4);
  // The popup is already open when the rows go, so the screen still offers a request that the
  // service no longer has. All requests are deleted, hence the 0 records at the end.
  service::Database(DataFolder::path() / "service.db").run("DELETE FROM friend_request");
  confirm("KyakkaButton", "承認の却下に失敗しました(´・ω・｀)\nその間に何かが変わったみたい");
  EXPECT_FALSE(World::find("TimelineFriendSyousaiPopup"));
  EXPECT_EQ(World::findAll("FriendSyouninRecord").size(), 0u);
}

TEST_F(Timeline, AnotherWordThanSuccessLeavesAPostAloneAndRefusesAFriend) {
  join();
  // Takes the real address before the setting is pointed at the proxy itself. With "ok" as the
  // answer, a like changes nothing and opens no popup, while turning down a friend reports a
  // failure.
  Proxy proxy(Settings::text("service.address"));
  Settings::set("service.address", proxy.url());
  for (const char* endpoint : {"CreateTimelineData", "CreateFriendSinseiData"}) proxy.answer(endpoint, "ok");
  const std::string likes = driver.text("TweetGoodButton");
  driver.press("TweetGoodButton");
  driver.frames(4);
  EXPECT_EQ(driver.text("TweetGoodButton"), likes);
  EXPECT_EQ(texts("TojiruPopupText"), "");
  driver.press("TimelineFriendButton");
  driver.press("FriendSyouninButton");
  driver.frames(10);
  driver.press("FriendSyousaiButton", 4);
  confirm("KyakkaButton", "承認の却下に失敗しました(´・ω・｀)");
  EXPECT_FALSE(World::find("TimelineFriendSyousaiPopup"));
}

}  // namespace
