/*
 * Loses requests or replies at single steps of the login bonus, the mailbox and the fragments'
 * exchange, and checks that each grant arrives exactly once. The tests block an endpoint at the
 * proxy, open a menu scene, answer the error popups and then compare three places: the popups on
 * the screen, the player's state in the game and the rows in the service's database. A lost
 * request never reaches the service, while a lost reply leaves its work done and the game unaware
 * of it, so a retry then repeats a finished step. Several tests start the game anew instead of
 * retrying.
 */
#include "core/status/Counters.h"
#include "core/status/Possessions.h"
#include "core/status/Version.h"
#include "engine/ui/Button.h"
#include "online/PresentScript.h"
#include "start/SharedServiceTest.h"

namespace {

using Loss = Proxy::Loss;

/// The login bonus, the mailbox and the fragments' stone when requests or replies get lost.
class Present : public SharedServiceTest {
protected:
  Present() { play(); }

  void open(const std::string& scene) {
    Scenes::load(scene);
    game->frames(15);
  }
  /// Fails twice, then lets the retry through.
  void retryAfter(const std::string& endpoint) {
    acknowledge("通信");
    // The first press retries while the endpoint is still blocked. Waiting for the popup of that
    // second failure keeps the unblocking from overtaking the retry.
    game->untilObject("TojiruPopupButton", 30);
    proxy.unblock(endpoint);
    acknowledge("通信");
    game->frames(15);
  }
  size_t bonuses() { return sql("SELECT 1 FROM mailbox WHERE mail_title = 'ログインボーナス'").size(); }
  int64_t stonesOnServer() {
    return sql("SELECT columns ->> 'IshiNum' n FROM backend WHERE name = 'UserData'")[0]["n"];
  }
};

TEST_F(Present, TheBonusIsGrantedOnceWhicheverStepFails) {
  for (const char* endpoint : {"SelectPresentedLogbo", "InsertLogbo", "InsertUserDataNoIshi", "SelectAdminData"})
    for (const Loss loss : {Loss::Request, Loss::Reply}) {
      SCOPED_TRACE(endpoint);
      // Each round begins as on a new day: no bonus mail, a last date long past and a reward count
      // of 9, whose fall to 0 shows that the daily reset has run.
      sql("DELETE FROM mailbox");
      SaveManager::secureSave("lastDate_Present", "2020/01/01", SG_TIME_MEMORY);
      CommonStatus::saveRewardCnt(9);
      PresentScript::presentCheck = true;
      proxy.block(endpoint, loss);
      open("Hosyu");
      retryAfter(endpoint);
      EXPECT_FALSE(World::find("TojiruPopupButton") || World::find("BusyOverlay"));
      EXPECT_EQ(bonuses(), 1u);
      EXPECT_EQ(CommonStatus::getRewardCnt(), 0);
    }
  // One start is logged for each round: 4 endpoints with 2 kinds of loss make 8, however often a
  // step was repeated.
  EXPECT_EQ(sql("SELECT 1 FROM user_log WHERE method = 'MainMenuStart'").size(), 8u);
}

TEST_F(Present, TheDailyResetFollowsAGrantWhoseReplyNeverCame) {
  CommonStatus::saveRewardCnt(9);
  // The service has granted the bonus when the game reports the failure. The game is then started
  // anew without a retry, and the next visit must still reset the count without adding a second
  // mail.
  proxy.block("InsertLogbo", Loss::Reply);
  open("Hosyu");
  game->untilText("通信に失敗しました", 30);
  proxy.unblock("InsertLogbo");
  play();
  open("Hosyu");
  EXPECT_EQ(CommonStatus::getRewardCnt(), 0);
  EXPECT_EQ(bonuses(), 1u);
}

TEST_F(Present, ALostDateIsTakenFromTheGrantWithoutADailyReset) {
  open("Hosyu");
  // With the date emptied after the day's bonus was granted, the game can learn only from the
  // service that nothing is due. The count of 9 must therefore survive.
  SaveManager::secureSave("lastDate_Present", "", SG_TIME_MEMORY);
  CommonStatus::saveRewardCnt(9);
  open("Hosyu");
  EXPECT_EQ(SaveManager::secureLoadString("lastDate_Present", SG_TIME_MEMORY), "") << "checked twice in a minute";
  // The visit just before came too soon for another check and left the date empty. After these
  // 1800 frames the next visit fills it in.
  game->frames(60 * 30);
  open("Hosyu");
  EXPECT_NE(SaveManager::secureLoadString("lastDate_Present", SG_TIME_MEMORY), "");
  EXPECT_EQ(CommonStatus::getRewardCnt(), 9);
  EXPECT_EQ(bonuses(), 1u);
}

TEST_F(Present, TheGrantEndsWithTheVersionAndMaintenanceCheck) {
  // The version is static and would reach later tests in the same process, so the old value is
  // kept here and put back at the end, as is the maintenance flag.
  const std::string version = std::exchange(CommonStatus::appVer_Android, "4.04");
  sql("UPDATE admin SET value_1 = '9999' WHERE record_key IN ('android_maintenance_bundle_code', 'android_version')");
  open("Hosyu");
  game->untilText("アプリの最新版があります", 1);
  game->untilText("タビロンはメンテナンス中です", 1);
  CommonStatus::isMaintenance = false;
  CommonStatus::appVer_Android = version;
}

TEST_F(Present, ABadNumberInTheVersionCheckGetsItsErrorPopup) {
  sql("UPDATE admin SET value_1 = 'x' WHERE record_key = 'android_maintenance_bundle_code'");
  const ExpectedError error("is no number");
  open("Hosyu");
  game->untilText("AUC-1", 30);
}

TEST_F(Present, AMenuUploadsTheServerCopyWhenItIsDue) {
  open("Hosyu");
  // Adds Chara00031 after the first menu was opened, so a row that names it shows that the second
  // menu has uploaded the newer state.
  makeProgress();
  open("Bouken");
  EXPECT_EQ(sql("SELECT 1 FROM user_data WHERE chara_class_names LIKE '%Chara00031%'").size(), 1u);
}

TEST_F(Present, StonesArriveOnceWhicheverStepFails) {
  int stones = CommonStatus::itemBox->getIshiNum();
  open("Hosyu");
  game->press("MailBoxButton");  // brings the welcome mail
  game->untilObject("GetButton", 30);
  for (const char* endpoint : {"DeleteMyMailbox", "Backend/Find", "Backend/Save", "InsertUserData_v2"})
    for (const Loss loss : {Loss::Request, Loss::Reply}) {
      SCOPED_TRACE(endpoint);
      // Two equal mails: a repeated deletion must not take the second.
      sql("UPDATE mailbox SET receipt = 'taken' WHERE receipt IS NULL");
      // The join with two values gives every player except the seed two equal rows. Taking one
      // must add 6 stones and leave exactly one open.
      sql(R"(INSERT INTO mailbox(player_id, mail_type, mail_title, housyu_class_name, housyu_num)
             SELECT player_id, 'item', '石', 'Item00001', 6 FROM players, (VALUES (1), (2)) WHERE device <> 'seed')");
      open("Hosyu");
      game->press("MailBoxButton");
      game->untilObject("GetButton", 30);
      proxy.block(endpoint, loss);
      std::optional<ExpectedError> logged;
      // The error is expected only for the two Backend endpoints. For the others no such
      // expectation exists.
      if (std::string_view(endpoint).starts_with("Backend")) logged.emplace("FSTK-");
      game->press("GetButton");
      retryAfter(endpoint);
      acknowledge("ムーンストーンが6個増えました");
      stones += 6;
      EXPECT_EQ(CommonStatus::itemBox->getIshiNum(), stones);
      EXPECT_EQ(stonesOnServer(), stones);
      EXPECT_EQ(sql("SELECT 1 FROM mailbox WHERE mail_title = '石' AND receipt IS NULL").size(), 1u);
    }
}

TEST_F(Present, APresentWhoseRetryIsRefusedArrivesWithTheNextStart) {
  open("Hosyu");
  game->press("MailBoxButton");
  game->untilObject("GetButton", 30);
  const int stones = CommonStatus::itemBox->getIshiNum();
  const int64_t given =
      sql("SELECT housyu_num n FROM mailbox WHERE housyu_class_name = 'Item00001' "
          "ORDER BY id DESC")[0]["n"];
  // The service carries out the deletion and only its reply is lost, so the mail is already gone
  // although the game hasn't added the stones.
  proxy.block("DeleteMyMailbox", Loss::Reply);
  game->press("GetButton");
  game->untilText("通信に失敗しました", 30);
  // Blocking the same text again replaces the kind of loss, so the retry now meets a 403 instead
  // of a 500.
  proxy.block("DeleteMyMailbox", Loss::Refusal);
  game->press("TojiruPopupButton");
  acknowledge("断られて");

  proxy.unblock("DeleteMyMailbox");
  play();
  // The present that was cut off is taken up by the next menu, without another press of the mail's
  // button.
  PresentScript::resumesPresent = true;
  open("Bouken");
  acknowledge(fmt::format("ムーンストーンが{}個増えました", given));
  EXPECT_EQ(CommonStatus::itemBox->getIshiNum(), stones + given);
  open("Hosyu");
  EXPECT_EQ(stonesOnServer(), stones + given);
}

TEST_F(Present, TheBonusArrivesOnceWhenTheServiceIsKilledAtAnyFrame) {
  // The game must talk to the service itself here, as a kill is to break the connection. The
  // constructor has already started a game through the proxy, hence the second start.
  address = program.url;
  play();
  open("Hosyu");
  game->press("MailBoxButton");  // brings the welcome mail
  game->untilObject("GetButton", 30);
  const ExpectedError walletError("FSTK-");
  const auto killAfter = [&](int frames) {
    game->frames(frames);
    program.end(SIGKILL);
    game->frames(20);
    program = Program(folder.root, address.substr(address.rfind(':') + 1));
    // Popups can lie over each other under the same name. Their number is used as the index to
    // press the topmost, and the frames after it let the retry bring a new popup or none.
    while (const size_t open = World::findAll("TojiruPopupButton").size()) {
      game->press("TojiruPopupButton", int(open));
      game->frames(20);
    }
  };
  int stones = CommonStatus::itemBox->getIshiNum();
  for (int frame = 0; frame < 8; frame++) {
    SCOPED_TRACE(frame);
    // The welcome mail stays open in every round. It is the single GetButton that must be left at
    // the end, after the bonus was taken.
    sql("DELETE FROM mailbox WHERE grant_key != 'welcome'");
    SaveManager::secureSave("lastDate_Present", "", SG_TIME_MEMORY);
    PresentScript::presentCheck = true;
    Scenes::load("Hosyu");
    killAfter(frame);
    game->press("MailBoxButton");
    game->untilText("ムーンストーン　x5", 30);
    // Clicks the button itself, so the frames that killAfter counts begin right at the click.
    World::find("GetButton")->get<Button>()->click();
    killAfter(frame);
    stones += 5;
    EXPECT_EQ(CommonStatus::itemBox->getIshiNum(), stones);
    EXPECT_EQ(stonesOnServer(), stones);
    EXPECT_EQ(World::findAll("GetButton").size(), 1u);
  }
}

TEST_F(Present, AListThatFailsLeavesAnEmptyMailboxThatCloses) {
  open("Hosyu");
  proxy.block("SelectMyMailbox");
  game->press("MailBoxButton");
  acknowledge("通信に失敗しました(´・ω・`)");
  // A failed list leaves no button for taking everything, so the driver has nothing to press and
  // throws, but the window must still close.
  EXPECT_THROW(game->press("IkkatsuButton"), DriveError);
  game->press("TojiruButton");
  EXPECT_FALSE(World::find("MailBoxWindow"));
}

TEST_F(Present, FragmentsAreTakenOnlyWithTheirStoneAlsoAcrossARestart) {
  const auto fragments = [] { return CommonStatus::itemBox->fiindItemForClassName("Item00003")->num; };
  int stones = CommonStatus::itemBox->getIshiNum();
  for (const Loss loss : {Loss::Request, Loss::Reply}) {
    // Four fragments are given here and the room brings one more, which makes the 5 that are
    // exchanged for one stone.
    CommonStatus::itemBox->addItem(*ItemBase::create("Item00003", 4));
    SaveManager::secureSave("koukokuLastTime", "", SG_TIME_MEMORY);
    open("KoukokuRoom");
    proxy.block("Backend/Save", loss);
    {
      const ExpectedError error("SIDFSTK-2");
      game->press("MoonStoneKoukokuButton");
      game->untilText("SIDFSTK-2", 200);
    }
    // As long as the save of the stone is unconfirmed the fragments stay. With a lost reply the
    // server has the stone already, yet after the restart it must count one more only, not two.
    EXPECT_EQ(fragments(), 5);
    proxy.unblock("Backend/Save");
    play();
    open("KoukokuRoom");
    EXPECT_EQ(fragments(), 0);
    EXPECT_EQ(stonesOnServer(), ++stones);
  }
}

}  // namespace
