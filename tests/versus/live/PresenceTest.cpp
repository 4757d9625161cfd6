// Several games against one service.
#include "versus/live/LiveTest.h"

namespace {

// The games run on in their own processes, so a change made in one is awaited in another with
// `shows`, which asks again for up to 20 seconds.
class Presence : public LiveTest {
protected:
  static constexpr const char *lounge = "Field10001 21.5 26.5", *besideInLounge = "Field10001 21.5 29.5";
  // Judges one output without waiting, so the state must have settled before that output was
  // taken.
  static testing::AssertionResult lacks(const std::string& output, const std::string& text) {
    if (output.find(text) == std::string::npos) return testing::AssertionSuccess();
    return testing::AssertionFailure() << text << " is in:\n" << output;
  }
};

TEST_F(Presence, PlayersSeeEachOtherWalkChangeAndLeave) {
  RemoteGame &giko = start("ギコ"), &shi = start("しぃ");
  enter(giko, lounge);
  enter(shi, besideInLounge);
  EXPECT_TRUE(giko.shows("room", "Field10001AnotherStory00000 players=2 hidden"));
  EXPECT_TRUE(giko.shows("text PhotonBoad", "しぃ Lv.1"));
  EXPECT_TRUE(shi.shows("text PhotonBoad", "ギコ Lv.1"));

  shi.run("key left 12");
  shi.run("press ChangeCharaButton");
  const std::string own = shi.run("room");
  // Cuts from the name up to " facing": "しぃ at=20.5,29.5 facing=3" would give "しぃ at=20.5,29.5".
  // Without the name, `substr` throws.
  const std::string place =
      own.substr(own.find("しぃ at="), own.find(" facing", own.find("しぃ at=")) - own.find("しぃ at="));
  // Shows that the key moved her from x 21.5; otherwise the next check could pass on her starting
  // place.
  EXPECT_TRUE(lacks(place, "21.5,"));
  EXPECT_TRUE(giko.shows("room", place + " facing=3 CharaChip/しぃチップ shown"));

  shi.run("walk Field10001b");
  EXPECT_TRUE(shi.shows("room", "Field10001bAnotherStory00000 players=1 shown"));
  EXPECT_TRUE(giko.shows("room", "players=1"));
  // The count can drop before the text is gone, and `lacks` does not retry, hence two more frames.
  giko.run("frames 2");
  EXPECT_TRUE(lacks(giko.run("text PhotonBoad"), "しぃ"));
}

TEST_F(Presence, ALineReachesBothLogsOnceAndShowsAsABubble) {
  RemoteGame &giko = start("ギコ"), &shi = start("しぃ");
  enter(giko, lounge);
  enter(shi, besideInLounge);
  for (RemoteGame* game : {&giko, &shi}) {
    game->run("press LogButton");
    game->run("frames 20");
  }
  // The angle brackets must arrive as full-width ones, in the bubble and in the log.
  giko.run("type LogInputField <b>乙");
  giko.run("press LogSendButton");
  for (RemoteGame* game : {&giko, &shi}) {
    EXPECT_TRUE(game->shows("text PhotonBoad", "＜b＞乙"));
    EXPECT_TRUE(game->shows("text LogText", "乙"));
    // Compares the whole log, so a line that arrived twice fails here.
    EXPECT_EQ(game->run("text LogText"), "ギコ：＜b＞乙\n");
  }
  shi.run("check");
}

TEST_F(Presence, TheAdventureScreenCountsThoseInTheMeetingHouse) {
  RemoteGame &giko = start("ギコ"), &shi = start("しぃ"), &visitor = start("モララー");
  enter(giko, lounge);
  enter(shi, "Field00003 466.5 9.5");
  visitor.run("scene Bouken");
  EXPECT_TRUE(visitor.shows("text ChatRoomButton", "交流部屋(1人)"));
  enter(shi, "Field10001 21.5 29.5");
  // The two players are now in different scenes, Field10001 and Field10001b, and still count
  // together as 2; Field00003 did not count.
  shi.run("walk Field10001b");
  EXPECT_TRUE(visitor.shows("text ChatRoomButton", "交流部屋(2人)"));
  // No new list comes for a second visit.
  visitor.run("scene MainMenu");
  visitor.run("scene Bouken");
  EXPECT_TRUE(visitor.shows("text ChatRoomButton", "交流部屋(2人)"));
}

TEST_F(Presence, ThePlayersOwnPictureReturnsWhenTheServiceStops) {
  RemoteGame &giko = start("ギコ"), &shi = start("しぃ");
  enter(giko, lounge);
  enter(shi, besideInLounge);
  ASSERT_TRUE(giko.shows("room", "players=2 hidden"));
  // SIGTERM, unlike the default SIGKILL, lets the service act before it ends.
  stopService(SIGTERM);
  ASSERT_TRUE(giko.shows("room", "no room"));
  giko.run("frames 2");
  EXPECT_EQ(giko.run("room"), "no room shown\n");
  // `run` throws if the command fails, so this line is itself a check that walking works without a
  // room.
  giko.run("walk 21.5 29.5");
}

TEST_F(Presence, AKilledGameThatStartsAgainDoesNotMeetItself) {
  RemoteGame& before = start("ギコ");
  enter(before, lounge);
  before.kill();
  // The same name reuses the folder and so the device, while the service may not yet have noticed
  // that the first game is gone.
  RemoteGame& after = start("ギコ");
  enter(after, lounge);
  EXPECT_TRUE(lacks(after.run("room"), "\nother "));
}

}  // namespace
