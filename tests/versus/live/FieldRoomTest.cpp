// One game in its field's room, with peers that have no game behind them.
#include <gtest/gtest.h>

#include <list>
#include <thread>

#include "community/friends/TimelineFriendSinseiPopupScript.h"
#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "core/status/Player.h"
#include "core/status/Settings.h"
#include "core/status/Story.h"
#include "drive/LoggedErrors.h"
#include "drive/RoomPeer.h"
#include "drive/SetScene.h"
#include "engine/Strings.h"
#include "engine/device/DataFolder.h"
#include "engine/map/MapFile.h"
#include "engine/net/RoomClient.h"
#include "field/FieldControl.h"
#include "field/objects/FieldTrapBasicSwitchScript.h"
#include "online/RequestBase.h"
#include "service/Database.h"
#include "versus/duel/VersusBattle.h"
#include "versus/live/FieldCardPhotonChipScript.h"
#include "versus/live/FieldOnlineScript.h"
#include "versus/live/FieldPhotonKansenChipScript.h"
#include "versus/live/FieldPhotonManager.h"
#include "versus/live/FieldPhotonMessageLogScript.h"

namespace {

class FieldRoom : public testing::Test {
protected:
  static constexpr const char *lounge = "Field10001AnotherStory00000", *courts = "Field10001bAnotherStory00000";
  static constexpr Vec2 entrance{21, 26};

  // These are static and would carry a ban, a story or failing requests into the next test.
  ~FieldRoom() override {
    CommonStatus::setBanType(CommonStatus::BAN_TYPE_NONE);
    CommonStatus::setStoryMode(CommonStatus::StoryMode::Bouken);
    CommonStatus::releaseStory();
    CommonStatus::kansenFlg = RequestBase::failsAll = false;
  }

  void enterLounge() { enterField(driver, "Field10001", entrance); }
  void enterCourts() { enterField(driver, "Field10001b", {11.5f, 12.5f}); }
  /// Messages take real time, which frames outrun.
  bool until(const std::function<bool()>& holds) {
    // Gives up after 3000 frames, each followed by at least 1 ms of real time. The condition is
    // asked once more at the end, so a late success still counts.
    for (int i = 0; i < 3000 && !holds(); i++) {
      driver.frames(1);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return holds();
  }
  /// Until the game has all that the peer sent: its line comes behind that.
  void hear(RoomPeer& peer) {
    // The number makes each line unique, so an older one cannot end the wait too early. Tests that
    // look at the log must allow for this extra line at its end.
    const std::string line = fmt::format("line {}", ++lines_);
    peer.chat(line);
    ASSERT_TRUE(until([&] { return chat().logText->text.ends_with(line); }));
    driver.frames(10);
  }
  // Gives the first avatar that is not the player's own, or an empty reference. With several peers
  // in the room it is not certain whose it is.
  static Ref<FieldPhotonPlayerScript> other() {
    for (const auto& avatar : World::all<FieldPhotonPlayerScript>())
      if (!avatar->isMine) return avatar;
    return {};
  }
  static FieldPhotonMessageLogScript& chat() { return *FieldPhotonMessageLogScript::getFieldPhotonMessageLogScript(); }
  static service::Database database() { return service::Database(DataFolder::path() / "service.db"); }
  static bool isPlayerShown() { return FieldControl::find()->spriteRenderer->color.a > 0; }

  GameDriver driver;

private:
  int lines_ = 0;
};

TEST_F(FieldRoom, IsNamedAfterFieldStoryAndStage) {
  enterLounge();
  EXPECT_EQ(FieldPhotonManager::find()->roomName, lounge);

  // In a side story the room takes the story's class name, and the plate shows the character with
  // the player's name in brackets below.
  CommonStatus::setStoryMode(CommonStatus::StoryMode::AnotherStory);
  CommonStatus::story->className = "AnotherStory10101";
  CommonStatus::story->playerName = "ギコ";
  CommonStatus::story->playerSyougouName = "あばれんぼう";
  enterLounge();
  EXPECT_EQ(FieldPhotonManager::find()->roomName, "Field10001AnotherStory10101");
  EXPECT_EQ(FieldPhotonManager::find()->fpps->playerName, "\nギコ\n(" + CommonStatus::getPlayerName() + ")");
  EXPECT_EQ(FieldPhotonManager::find()->fpps->syougouName, "あばれんぼう");

  // Without a story the name falls back to the usual one, and the stage is appended to it: players
  // on different stages do not meet.
  CommonStatus::releaseStory();
  CommonStatus::setStoryMode(CommonStatus::StoryMode::FieldCustom);
  FieldPhotonManager::CustomMapStageId = "Stage1";
  enterLounge();
  EXPECT_EQ(FieldPhotonManager::find()->roomName, std::string(lounge) + "Stage1");
}

TEST_F(FieldRoom, NoneInTheTutorialOrWithTheSettingOff) {
  enterField(driver, "Field10002", {121, 110});
  EXPECT_FALSE(FieldPhotonManager::find());
  // With the setting off there is no room and no log, and the player's own picture has to stay
  // visible because no avatar replaces it.
  CommonStatus::setAndSaveFieldOnlineFlg(false);
  enterLounge();
  EXPECT_FALSE(FieldPhotonManager::find());
  EXPECT_FALSE(World::find("LogButton"));
  EXPECT_TRUE(isPlayerShown());
}

TEST_F(FieldRoom, ABanIsolatesOrKeepsOutButLeavesTheMenu) {
  enterLounge();
  const std::string id = CommonStatus::getKaniId();
  database().run("INSERT INTO ban(device_id, kani_player_id, type, create_dt) VALUES('', ?, 'normal', '')", id);
  enterLounge();
  EXPECT_EQ(FieldPhotonManager::find()->roomName, lounge) << "the list is asked once a minute";

  // Stands for the minute having passed, so the next entry asks for the list again. The player
  // then gets a room with his own id in its name, which others do not share.
  FieldOnlineScript::banCheck = true;
  enterLounge();
  EXPECT_EQ(FieldPhotonManager::find()->roomName, "Field10001_ban_" + id + "AnotherStory00000");

  database().run("UPDATE ban SET type = 'strong'");
  // Clears what the earlier check found, so that the result below can come only from the new one.
  CommonStatus::setBanType(CommonStatus::BAN_TYPE_NONE);
  FieldOnlineScript::banCheck = true;
  enterLounge();
  EXPECT_FALSE(FieldPhotonManager::find());
  driver.press("MemberButton");
}

TEST_F(FieldRoom, AFailedBanCheckStaysOfflineAndIsRepeated) {
  // The start-up has requests of its own and must be over before they are made to fail.
  passStartUp(driver);
  RequestBase::failsAll = true;
  enterLounge();
  driver.untilText("電波の良いところで再度お試しください。", 10);
  EXPECT_FALSE(FieldPhotonManager::find());
  EXPECT_TRUE(World::find("MemberButton"));
  // The flag stays set, so the next entry asks again instead of taking the failure for an answer.
  EXPECT_TRUE(FieldOnlineScript::banCheck);
}

TEST_F(FieldRoom, TheHundredAndFirstIsToldAndKeepsHisOwnPicture) {
  passStartUp(driver);
  std::list<RoomPeer> crowd;
  for (int i = 0; i < 100; i++) {
    crowd.emplace_back(lounge, fmt::format("peer{:03}", i), entrance);
    // Peers have no loop of their own, so everyone already in the room has to take in his messages
    // whenever another one joins.
    for (RoomPeer& peer : crowd) peer.receive();
  }
  enterLounge();
  driver.untilText("満室です", 10);
  // The game was not let in, so it has no avatars, not even one for the player. His own picture
  // must therefore not be hidden.
  EXPECT_TRUE(World::all<FieldPhotonPlayerScript>().empty());
  EXPECT_TRUE(isPlayerShown());
}

TEST_F(FieldRoom, OutsideTheLoungeThePlayersOwnPictureIsTheOneShown) {
  enterCourts();
  EXPECT_TRUE(isPlayerShown());
  // The avatar exists for the others but is transparent here, or the player would appear twice.
  EXPECT_EQ(FieldPhotonManager::find()->fpps->charaSpriteRenderer->color.a, 0);
  EXPECT_FALSE(World::find("ChangeCharaButton"));
}

TEST_F(FieldRoom, APeerCanShowNeitherAnothersIdNorAnUnknownSheet) {
  enterLounge();
  RoomPeer peer(lounge, "peer001", entrance);
  // The peer claims the id of the player himself. His avatar gets no picture, and he is not
  // offered as a friend nearby.
  peer.show({.playerId = CommonStatus::getKaniId()});
  hear(peer);
  EXPECT_FALSE(other()->charaSpriteRenderer->sprite);
  EXPECT_TRUE(TimelineFriendSinseiPopupScript::nearbyPlayers().empty());

  // The path leads out of the folder of sheets, so the default sheet is used. The tag in the name
  // appears as plain letters instead of changing the size.
  peer.show({.playerId = "peer001", .name = "<size=900>大", .chip = "../../settings"});
  hear(peer);
  EXPECT_EQ(other()->chipFilePath, "CharaChip/タビーチップ");
  EXPECT_TRUE(driver.text("PhotonBoad").find("<size=900>大 Lv.5") != std::string::npos);
  EXPECT_EQ(TimelineFriendSinseiPopupScript::nearbyPlayers(), std::vector<std::string>{"peer001"});
}

TEST_F(FieldRoom, APeersPlateHasOneLineOrTheTwoOfASideStory) {
  enterLounge();
  RoomPeer peer(lounge, "peer001", entrance);
  const std::string breaks(20, '\n');
  // A name that starts with a break is taken as the plate of a side story and gets exactly two
  // breaks: surplus ones are dropped and a missing one is added. Any other name loses its breaks
  // and tabs, so "a", 20 breaks and "b" become "ab".
  const std::pair<std::string, std::string> names[] = {{"a" + breaks + "b\t", "ab"},
                                                       {"\nギコ\n(しぃ)", "\nギコ\n(しぃ)"},
                                                       {"\nギコ\n(し" + breaks + "ぃ)", "\nギコ\n(しぃ)"},
                                                       {breaks, "\n\n"},
                                                       {"\nギコ", "\nギコ\n"}};
  for (const auto& [sent, shown] : names) {
    peer.show({.playerId = "peer001", .name = sent, .title = "か" + breaks + "け", .message = "や" + breaks + "あ"});
    hear(peer);
    EXPECT_EQ(other()->playerName, shown);
    EXPECT_EQ(other()->syougouName + other()->message, "かけやあ");
  }
}

TEST_F(FieldRoom, ACopyGlidesAndTurnsOnlyForStraightSteps) {
  enterLounge();
  RoomPeer peer(lounge, "peer001", entrance);
  peer.show({.playerId = "peer001"});
  hear(peer);
  // The diagonal step, the one of 0.05 and the upward one in side view all leave the direction as
  // it was. Each row starts from the direction that the row before it left, so their order
  // matters.
  const struct {
    Vec2 step;
    bool isSideView;
    int direct;
  } steps[] = {{{0.4f, 0}, false, direction::right},  {{0.4f, 0.4f}, false, direction::right},
               {{0, 0.05f}, false, direction::right}, {{0, 0.4f}, true, direction::right},
               {{0, 0.4f}, false, direction::up},     {{-0.4f, 0}, false, direction::left}};
  for (Vec2 place = entrance; const auto& [step, isSideView, direct] : steps) {
    CommonStatus::actionModeFlg = isSideView;
    const Vec2 from = place;
    peer.moveTo(place += step);
    ASSERT_TRUE(until([&] { return (other()->object().worldPosition().xy() - from).length() > 0.001f; }));
    // When the copy is first seen to move it has covered less than half of the step: it glides
    // there and does not jump.
    EXPECT_LT((other()->object().worldPosition().xy() - from).length(), step.length() / 2);
    EXPECT_EQ(other()->direct, direct);
    // The walk lasts ten frames from the first sign of movement. It still runs after nine and has
    // ended after one more.
    driver.frames(9);
    EXPECT_TRUE(other()->walkAnime);
    driver.frames(1);
    EXPECT_FALSE(other()->walkAnime);
  }
}

TEST_F(FieldRoom, TheLogKeepsNineLinesWithoutAPeersTags) {
  enterLounge();
  RoomPeer peer(lounge, "peer001", entrance);
  for (int i = 1; i <= 8; i++) peer.chat(fmt::format("peer001：{}", i));
  peer.chat("peer001：<size=900>\n大");
  hear(peer);
  const auto lines = text::split(chat().logText->text, '\n');
  ASSERT_EQ(lines.size(), 9u);
  EXPECT_EQ(lines[0], "peer001：2");
  EXPECT_EQ(lines[7], "peer001：＜size=900＞大");
}

TEST_F(FieldRoom, LongLinesOfTheLogStayReadable) {
  enterLounge();
  RoomPeer peer(lounge, "peer001", entrance);
  for (int i = 1; i <= 9; i++)
    peer.chat(fmt::format("peer001：{}{}", i, text::join(std::vector<std::string>(49, "長"), "")));
  hear(peer);
  driver.frames(2);
  // Nine lines of about 50 wide letters do not fit at a readable size. The letters may not shrink
  // below 22, and the newest of the long lines has to remain.
  EXPECT_GE(chat().logText->size, 22);
  EXPECT_NE(chat().logText->text.find("9長"), std::string::npos);
}

TEST_F(FieldRoom, APeerSpeaksNeitherAsAnotherNorAsTheSystem) {
  enterLounge();
  RoomPeer peer(lounge, "peer001", entrance);
  // A result that a peer reports about himself, in exactly this form, is the one system line that
  // passes unchanged here.
  const char* const ownResult = "<color=yellow>システム：peer001は勝利した(｀・ω・´)</color>";
  // Any other text gets the sender's name in front and its tags disarmed. This includes a result
  // about someone else and a system line about himself that is no result.
  const std::pair<const char*, const char*> cases[] = {
      {"peer001：やあ", "peer001：やあ"},
      {"しぃ：やあ", "peer001：しぃ：やあ"},
      {ownResult, ownResult},
      {"<color=yellow>システム：しぃは敗北した(´・ω・｀)</color>",
       "peer001：＜color=yellow＞システム：しぃは敗北した(´・ω・｀)＜/color＞"},
      {"<color=yellow>システム：peer001は管理人</color>",
       "peer001：＜color=yellow＞システム：peer001は管理人＜/color＞"}};
  for (const auto& [sent, shown] : cases) {
    peer.chat(sent);
    hear(peer);
    // The last message is the line from hear(), so the one under test comes before it.
    EXPECT_EQ(chat().inRoomChat->messages.end()[-2], shown);
  }
}

TEST_F(FieldRoom, APeerCanCreateNeitherTilesNorChatWindows) {
  enterLounge();
  RoomPeer peer(lounge, "peer001", entrance);
  // Counted before any further frame has run, so the peer's avatar has not yet arrived. It
  // accounts for the one object more at the end.
  const size_t before = World::all<NetworkObject>().size();
  const ExpectedError refused("is no template for rooms");
  for (const char* name : {"TaisenChip", "CardChip", "FieldPhotonMessageLog"})
    peer.create(std::string("FieldPhoton/") + name);
  hear(peer);
  EXPECT_EQ(refused.count(), 3);
  EXPECT_EQ(World::all<NetworkObject>().size(), before + 1) << "only his avatar";
}

TEST_F(FieldRoom, APeerCanNeitherMoveATileNorStandAtNoNumber) {
  enterCourts();
  const auto tile = World::find("red1");
  const Vec3 place = tile->worldPosition();
  // He joins at a place that is no number. If the game took it over as it is, it would spread to
  // whatever is worked out from his position.
  RoomPeer peer(courts, "peer001", {NAN, INFINITY});
  peer.show({.playerId = "peer001"});
  // Owning the tile lets him send for it, but a position from him must still have no effect.
  peer.takeOver(tile->get<NetworkObject>()->sceneId);
  hear(peer);
  peer.move(tile->get<NetworkObject>()->sceneId, {1, 1});
  hear(peer);
  EXPECT_EQ(tile->worldPosition(), place);
  EXPECT_TRUE(std::isfinite(other()->object().worldPosition().length()));
}

TEST_F(FieldRoom, ACardTileHoldsWhatItsOwnerWroteLast) {
  enterLounge();
  const auto card = World::any<FieldCardPhotonChipScript>();
  const int id = card->get<NetworkObject>()->sceneId;
  RoomPeer peer(lounge, "peer001", entrance);
  // Set on this side first, to show that the field's own value reaches the peer. The second half
  // goes the other way.
  card->playerId = "written";
  std::string heard;
  EXPECT_TRUE(until([&] {
    peer.receive();
    // Reads from a copy, since reading uses the values up. Until a state has arrived the entry is
    // empty, and hasMore() prevents reading from it.
    if (auto state = peer.states[id]; state.hasMore()) state.read(heard);
    return heard == "written";
  }));

  peer.takeOver(id);
  // The empty text has to arrive as well: it replaces the id and is not passed over as a missing
  // value.
  for (const std::string written : {"peer001", ""}) {
    ValueList state;
    state.write(written);
    peer.sendState(id, state);
    hear(peer);
    EXPECT_EQ(card->playerId, written);
  }
}

TEST_F(FieldRoom, ASentLineIsRecordedAndTheNextMustWait) {
  enterLounge();
  const float menuBefore = World::find("MemberButton")->worldPosition().y;
  driver.press("LogButton");
  driver.frames(20);
  // The open log pushes the menu down until it is clear of the send button. Closing the log at the
  // end must bring it back to the same height.
  EXPECT_LT(World::find("MemberButton")->worldPosition().y, World::find("LogSendButton")->worldPosition().y - 96);
  driver.press("LogSendButton");
  EXPECT_TRUE(chat().logSendButtonPushable) << "an empty line is not sent";

  driver.type("LogInputField", "こんにちは");
  driver.press("LogSendButton");
  // After 190 frames the button still refuses, and after 202 it works. The wait thus ends
  // somewhere in between.
  driver.frames(190);
  EXPECT_THROW(driver.press("LogSendButton"), DriveError);
  driver.frames(12);
  EXPECT_TRUE(chat().logSendButton->interactable);

  // A spectator has not lost, so this call must send nothing. Only the second result may appear,
  // both in the log and in the database.
  CommonStatus::kansenFlg = true;
  FieldPhotonMessageLogScript::battleLoseMessage();
  CommonStatus::kansenFlg = false;
  FieldPhotonMessageLogScript::battleWinMessage();
  const std::string name = CommonStatus::getPlayerName();
  const std::string result = "<color=yellow>システム：" + name + "は勝利した(｀・ω・´)</color>";
  EXPECT_TRUE(until([&] { return chat().logText->text == name + "：こんにちは\n" + result; })) << chat().logText->text;
  const json rows = database().rows("SELECT message FROM field_chat_log WHERE field_name = 'Field10001' ORDER BY id");
  EXPECT_EQ(rows, json::array({{{"message", "こんにちは"}}, {{"message", result}}}));

  driver.press("LogButton");
  driver.frames(20);
  EXPECT_EQ(World::find("MemberButton")->worldPosition().y, menuBefore);
}

TEST_F(FieldRoom, NothingCanBeSaidWithoutARoom) {
  enterLounge();
  driver.frames(2);
  EXPECT_TRUE(chat().logSendButton->interactable);
  // The field stays as it is and only the connection goes. The button has to follow the
  // connection, and entering the field again brings both back.
  RoomClient::game().disconnect();
  driver.frames(2);
  EXPECT_FALSE(chat().logSendButton->interactable);
  enterLounge();
  driver.frames(2);
  EXPECT_TRUE(chat().logSendButton->interactable);
}

TEST_F(FieldRoom, TheChipButtonGoesRoundAndTheMenuPutsTheChipBack) {
  enterLounge();
  const auto avatar = FieldPhotonManager::find()->fpps;
  std::set<std::string> seen;
  // There are 21 sheets in the round. The 22nd press shows the same one as the first press did,
  // and the set does not grow.
  for (int i = 0; i < 22; i++) {
    driver.press("ChangeCharaButton");
    seen.insert(avatar->chipFilePath);
  }
  EXPECT_EQ(seen.size(), 21u);
  EXPECT_EQ(avatar->chipFilePath, "CharaChip/しぃチップ");
  driver.press("MemberButton");
  driver.press("TojiruButton");
  EXPECT_EQ(avatar->chipFilePath, "CharaChip/タビーチップ");
}

TEST_F(FieldRoom, AnAvatarWorksOnlyTheSwitchesMeantForIt) {
  // A small field with two switches that differ in judgePhoton. The first is told to react to
  // avatars of others, the second has the default.
  const SuppliedMap map("FieldSwitches", R"(legend field
area room
grid
@...a.b

@ grass + start
. grass
a object Field/Switch name=shared FieldTrapBasicSwitchScript{judgePhoton=true}
b object Field/Switch name=own
)");
  enterField(driver, "FieldSwitches", {0.5f, 0.5f});
  for (const char* name : {"shared", "own"}) {
    const auto lever = World::find(name)->getBelow<FieldTrapBasicSwitchScript>();
    // Made anew for each switch, so that the peer stands on that one from the start. The one
    // before has left by then.
    RoomPeer peer("FieldSwitchesAnotherStory00000", "peer001", lever->object().worldPosition().xy());
    peer.show({.playerId = "peer001"});
    hear(peer);
    EXPECT_EQ(lever->getFlg(), lever->judgePhoton) << name;
  }
}

TEST_F(FieldRoom, ATileIsHeldByTheFirstOnItUntilHeGoes) {
  enterCourts();
  const auto tile = World::find("red1")->get<FieldPhotonTaisenChipScript>();
  const Vec2 place = tile->object().worldPosition().xy();
  // Optional, so that the peer can leave in the middle of the test.
  std::optional<RoomPeer> peer(std::in_place, courts, "peer001", place);
  peer->show({.playerId = "peer001"});
  hear(*peer);
  EXPECT_EQ(tile->playerId, "peer001");

  // Places the player directly and gives the tiles a few frames to notice who is on them.
  const auto standAt = [&](Vec2 where) {
    FieldControl::find()->object().setWorldPosition(where);
    driver.frames(4);
  };
  standAt(place);
  // The menu is hidden while the player stands on a tile, even on one that another holds. Stepping
  // off brings it back without changing the holder.
  EXPECT_FALSE(World::find("MemberButton"));
  standAt(place + Vec2{0, 1});
  EXPECT_TRUE(World::find("MemberButton"));
  EXPECT_EQ(tile->playerId, "peer001");

  // The peer leaves without giving up his claim. The tile has to free itself once his avatar is
  // gone.
  peer.reset();
  EXPECT_TRUE(until([&] { return tile->playerId == "empty"; }));
  standAt(place);
  EXPECT_EQ(tile->playerId, CommonStatus::getKaniId());
  EXPECT_TRUE(tile->charaClassNames.starts_with("Chara"));

  const auto seat = World::any<FieldPhotonKansenChipScript>();
  // Going straight from the tile to the spectator's seat releases the tile and takes the seat.
  standAt(seat->object().worldPosition().xy());
  EXPECT_EQ(tile->playerId, "empty");
  EXPECT_TRUE(seat->kansenMyFoot);
}

TEST_F(FieldRoom, NobodyHoldsATileFromAfar) {
  enterCourts();
  const auto tile = World::find("red1")->get<FieldPhotonTaisenChipScript>();
  const int id = tile->get<NetworkObject>()->sceneId;
  RoomPeer thief(courts, "peer001", {11.5f, 11.5f});
  thief.show({.playerId = "peer001"});
  thief.takeOver(id);
  // Sends a state as the tile's owner, in the order in which the tile reads it. The claimant is
  // free to choose, while the peer himself stands beside the tile.
  const auto claim = [&](const std::string& claimant) {
    ValueList state;
    state.write(30, 0, std::string(), claimant);
    PartyTexts{"Chara00001", "5", "0", "", "", "", "///"}.writeParty(state);
    state.write(true);  // his match has begun
    thief.sendState(id, state);
  };
  claim("peer001");
  hear(thief);
  EXPECT_FALSE(tile->isClaimed());
  FieldControl::find()->object().setWorldPosition(tile->object().worldPosition());
  driver.frames(4);
  // With the player on the tile, the peer claims it for himself, declares it empty and even names
  // the player. None of these may displace him.
  for (const std::string& claimant : {std::string("peer001"), std::string("empty"), CommonStatus::getKaniId()}) {
    claim(claimant);
    hear(thief);
    EXPECT_EQ(tile->playerId, CommonStatus::getKaniId());
  }
  EXPECT_TRUE(until([&] { return tile->isReady(); })) << "its owner confirms nobody";
}

/// The player stands on one tile of a pair, and a peer on the other.
class VersusTiles : public FieldRoom {
protected:
  void SetUp() override {
    enterCourts();
    FieldControl::find()->object().setWorldPosition(World::find("red1")->worldPosition());
    peer.emplace(courts, "peer001", tile().object().worldPosition().xy());
    peer->show({.playerId = "peer001"});
    // The peer becomes owner of the far tile and gets a battle controller, since a claim consists
    // of a state for each. Both ids are used by pretend().
    peer->takeOver(tileId());
    controller_ = peer->create("FieldPhoton/BattlePhotonCPU");
    // Tests begin only when the near tile is ready with the player on it, so that a match depends
    // on the peer alone.
    ASSERT_TRUE(until([&] { return tile().enemyChip->isReady(); }));
  }

  struct Claim {
    std::string id = "peer001", creatures = "Chara00001";
    /// His own, and the one that he answers. Older games have none.
    std::vector<std::string> keys = {};
    bool hasStarted = false, hasChosen = false;
  };
  // Sends the state of the controller first and then that of the tile, so that the tile's claim
  // finds the controller up to date. The values have no names on the way, so number and order must
  // match what the game reads. It returns when the game has heard both.
  void pretend(const Claim& claim) {
    ValueList ofTile, state;
    state.write(claim.id, claim.id, 0, 0, 0, claim.hasChosen, false, false, false, 0, 1, 0, 0);
    for (size_t kind = 0; kind < std::size(rollNames); kind++) state.write(90);  // too much for an element
    state.write(claim.hasStarted);
    // Without keys the state ends after hasStarted, as it does from an older game. Two empty keys
    // are something else: a newer game that is not ready.
    for (const std::string& key : claim.keys) state.write(key);
    peer->sendState(controller_, state);
    ofTile.write(30, 0, claim.id, claim.id);
    PartyTexts{claim.creatures, "5", "0", "", "", "", "///"}.writeParty(ofTile);
    ofTile.write(false);
    peer->sendState(tileId(), ofTile);
    hear(*peer);
  }
  // The peer is ready, which holds the player, and then walks off the tile before anything has
  // opened. Later claims in his name come from someone who is no longer there.
  void holdAndLeave() {
    pretend({.keys = {"key", ""}});
    EXPECT_TRUE(isHeld());
    peer->moveTo({11.5f, 10.5f});
    ASSERT_TRUE(until([] { return !tile().isClaimed(); }));
  }

  static FieldPhotonTaisenChipScript& tile() { return *World::find("red2")->get<FieldPhotonTaisenChipScript>(); }
  static int tileId() { return tile().get<NetworkObject>()->sceneId; }
  static BattlePhotonCPUScript& own() { return *BattlePhotonCPUScript::find(CommonStatus::getKaniId()); }
  // The player counts as held when the field does not accept his input.
  static bool isHeld() { return !FieldControl::find()->checkControlable(); }

  std::optional<RoomPeer> peer;

private:
  int64_t controller_ = 0;
};

TEST_F(VersusTiles, APeerStartsABattleOnlyInHisOwnNameAndWithRollsInRange) {
  RoomPeer bystander(courts, "peer002", {11.5f, 10.5f});
  bystander.show({.playerId = "peer002"});
  // The first name belongs to nobody in the room, the second to someone who stands elsewhere.
  // Neither may replace the peer on his tile or make the player's own controller ready.
  for (const char* another : {"absent1", "peer002"}) {
    pretend({.id = another, .keys = {"key", ""}});
    EXPECT_EQ(tile().playerId, "peer001");
    EXPECT_TRUE(own().readyKey.empty());
  }
  pretend({.creatures = "Chara00002", .keys = {"key", ""}});
  EXPECT_TRUE(own().readyKey.empty()) << "not the party that his avatar has";
  const std::string seven = text::join(std::vector<std::string>(7, "Chara00001"), ",");
  // His avatar now shows the same seven creatures, so the two parties agree and only their number
  // can be the reason to refuse.
  peer->show({.playerId = "peer001", .creatures = seven});
  pretend({.creatures = seven, .keys = {"key", ""}});
  EXPECT_TRUE(own().readyKey.empty()) << "more than a party can have";
  peer->show({.playerId = "peer001"});

  pretend({.keys = {"key", ""}});
  // His first claim made the player's controller ready with a key of its own. Answering with that
  // key opens the battle.
  pretend({.keys = {"key", own().readyKey}});
  ASSERT_TRUE(VersusBattle::current());
  const ExpectedError refused("a player's roll is out of range");
  // The rolls of 90 have been sent since the first claim, but they matter only once he has chosen.
  // The check strikes when the player's own choice completes the turn, and the battle closes with
  // one error.
  pretend({.keys = {"key", ""}, .hasStarted = true, .hasChosen = true});
  driver.untilObject("TatakauButton");
  driver.frames(30);
  driver.press("TatakauButton");
  driver.press("Waza0");
  driver.untilGone("BattleBox", 30);
  EXPECT_EQ(refused.count(), 1);
  EXPECT_FALSE(CommonStatus::onlineFlg);
}

TEST_F(VersusTiles, HoldThePlayerWhileTheMatchMayHaveOpenedThere) {
  pretend({.keys = {"", ""}});
  EXPECT_FALSE(isHeld()) << "nobody waits for who is behind a menu";
  // A key of his own says that he is ready. The player is bound to it and held, because the match
  // may already be open on the other side.
  pretend({.keys = {"key", ""}});
  EXPECT_EQ(own().boundTo, "key");
  EXPECT_TRUE(isHeld());
  pretend({.keys = {"key", "an earlier one"}});
  EXPECT_TRUE(isHeld());
  EXPECT_FALSE(VersusBattle::current()) << "he answers someone who has gone";
  // Withdrawing the key releases the player at once.
  pretend({.keys = {"", ""}});
  EXPECT_FALSE(isHeld());
  pretend({.keys = {"another key", ""}});
  EXPECT_EQ(own().boundTo, "another key");
  // Readiness without an answer holds the player for a limited time only. Being released does not
  // refuse the match: a proper answer afterwards still opens it.
  driver.frames(600);
  EXPECT_FALSE(isHeld()) << "he never begins";
  pretend({.keys = {"another key", own().readyKey}});
  EXPECT_TRUE(VersusBattle::current());
}

TEST_F(VersusTiles, FreeThePlayerWhenWhoAnsweredHimHasLeft) {
  holdAndLeave();
  // The answer names the right key but comes after he has left the tile. It may neither open a
  // battle nor hold the player for good.
  pretend({.keys = {"key", own().readyKey}});
  driver.frames(600);
  EXPECT_FALSE(isHeld());
  EXPECT_FALSE(VersusBattle::current());
}

TEST_F(VersusTiles, OpenNoMatchWithWhoHasLeft) {
  holdAndLeave();
  // Without keys this is the claim of an older game, whose start would open a match if he were
  // still on the tile.
  pretend({.hasStarted = true});
  EXPECT_FALSE(VersusBattle::current());
  EXPECT_FALSE(isHeld());
}

TEST_F(VersusTiles, OpenAMatchWithAnOlderGameOnceItHasStartedThere) {
  pretend({});
  // The player's side gets ready, but an older game cannot answer with a key. The player therefore
  // stays free, and the match opens only when the peer reports that it has started there.
  EXPECT_FALSE(own().readyKey.empty());
  EXPECT_FALSE(isHeld());
  EXPECT_FALSE(VersusBattle::current());
  pretend({.hasStarted = true});
  EXPECT_TRUE(VersusBattle::current());
}

}  // namespace
