/*
 * Moves a player from one device to another by a backup and its password, and checks that it
 * happens once, completely and for the right device. The fixture plays the "old" device, gives it
 * progress, uploads it and makes a backup; the tests then start other devices on the same service
 * and enter the password. What arrives is compared with the progress noted before the backup. Some
 * tests use the screens, others post to the endpoints directly to see what the service itself
 * refuses.
 */
#include "core/CommonFunc.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "engine/Resources.h"
#include "engine/device/Device.h"
#include "online/BackendRecord.h"
#include "online/RequestBase.h"
#include "start/SharedServiceTest.h"

namespace {

constexpr const char* restored = "データを復元しました";
constexpr const char* limited = "別端末にバックアップを行った場合";
constexpr const char* notFound = "サーバにデータが見つかりませんでした";
constexpr const char* noConnection = "電波の良いところで再実行してください";

class Transfer : public SharedServiceTest {
protected:
  Transfer() {
    play();
    makeProgress();
    finish(ServerCopy::saveUserDataForNCMB);
    oldId = CommonStatus::getId();
    // Noted after the progress was made and before any other device starts, as progress() reads
    // the state of whichever game is running.
    backedUp = progress();
    password = backUp();
  }
  void openScreen() {
    Scenes::load("Kisyuhen");
    game->frames(6);
  }
  std::string backUp() {
    openScreen();
    game->press("DataHozonButton");
    answer("以下のデータがサーバに保存されます");
    game->untilObject("PasswordText", 60);
    return game->text("PasswordText");
  }
  void enter(const std::string& typed) {
    openScreen();
    game->press("DataHukugenButton");
    answer("パスワードを入力してデータを復元します");
    game->type("InputField", typed);
    game->press("HukugenPopupSubmitButton");
    answer("復元を実行します");
  }
  /// The reply, or "refused".
  std::string post(const std::string& endpoint, const std::string& code, const Form& form) {
    std::string reply;
    const auto request = CommonFunc::createRequest(endpoint, code);
    for (const auto& [key, value] : form) request->setData(key, value);
    request->successAction = [&](const std::string& body) { reply = body; };
    request->errorAction = [&](const Http::Error&) { reply = "refused"; };
    request->post();
    // The actions write into a local of this call, so the reply has to come within these frames.
    // Without one the result is an empty string.
    game->frames(2);
    return reply;
  }
  std::string saveColumns(const std::string& table, const std::string& columns, const std::string& id = "0") {
    return post("Backend/Save", "backend", {{"table", table}, {"id", id}, {"columns", columns}});
  }
  std::string oldRecord() {
    return sql("SELECT id FROM backend WHERE name = 'UserData' AND owner = '" + oldId + "'").at(0)["id"].dump();
  }
  void expectTransferred(const std::string& device = "new") {
    // Starts the device again first, so the comparison sees what was saved and not what the
    // restore left in memory.
    play(device);
    EXPECT_EQ(progress(), backedUp);
    EXPECT_EQ(CommonStatus::itemBox->getIshiNum(), 0);
  }

  std::string oldId, backedUp, password;
};

TEST_F(Transfer, MovesThePlayerOnceAndShutsOutTheOldDevice) {
  game->press("CopyButton");
  EXPECT_EQ(device::clipboard(), password);
  // Mutes are kept by the service, so this one must turn up on the new device although it isn't
  // part of progress().
  post("Mute/CreateMuteData.php", "muteUpload", {{"mute_player_ids", "AbCdEfG"}});

  play("new");
  const std::string newId = CommonStatus::getId();
  enter(password);
  game->untilText(restored, 60);
  expectTransferred();
  // The progress moves but the id doesn't: the new device keeps its own.
  EXPECT_EQ(CommonStatus::getId(), newId);
  EXPECT_EQ(CollectFunc::getAllStr("MutePlayerId", SG_MUTE_DATA), "AbCdEfG");

  play("third");
  enter(password);
  game->untilText("既に復元されているため使用できません", 60);
  EXPECT_EQ(post("Kisyuhen/ClaimBackup.php", "transfer", {{"password", password}}), "used");

  // Not play(), which would wait in vain for the player to load: the old device is held at the
  // popup in Init.
  launch();
  game->untilText(limited, 300);
  game->frames(30);
  EXPECT_EQ(Scenes::active(), "Init");
  // Goes past the screens: the old device may neither upload, change or delete its record, nor
  // make another backup.
  EXPECT_EQ(post("User/InsertUserDataNoIshi.php", "userUpload", {{"sure_ryoku", "3"}}), "refused");
  EXPECT_EQ(saveColumns("UserData", R"({"IshiNum": 5})", oldRecord()), "refused");
  EXPECT_EQ(post("Backend/Delete", "backend", {{"table", "UserData"}, {"id", oldRecord()}}), "refused");
  EXPECT_EQ(saveColumns("BackupData", R"({"Password": "aaaaaaaaaaaaaaaa", "PlayerID": ")" + oldId + "\"}"), "refused");

  // The device keeps its key when the data is lost, so the service still knows it and offers a
  // recovery. Accepting that must not get round the limit.
  deleteDataFolder();
  launch();
  answer("データを復旧しますか？");
  game->untilText(limited, 300);
}

TEST_F(Transfer, TheMailboxMovesAndNoPresentIsGrantedAgain) {
  // Asks for the grants as a menu would and returns the mails that the player then has.
  const auto collectGrants = [&] {
    post("Mailbox/InsertLogboAndInsertPresentedLogbo.php", "logboGrant", {});
    return service::json::parse(post("Mailbox/SelectMyMailbox_v2.php", "mailRead", {}));
  };
  collectGrants();
  sql("UPDATE mailbox SET receipt = 'taken' WHERE grant_key = 'welcome'");
  sql("INSERT INTO mailbox(player_id, mail_type, mail_title) VALUES('" + oldId + "', 'received', 'てがみ')");
  play("new");
  // The new device collects its own grants before the restore, so both players have a login bonus.
  // Only one may remain, and the welcome mail taken on the old device must not come back.
  collectGrants();
  enter(password);
  game->untilText(restored, 300);
  play("new");
  const auto mails = collectGrants();
  ASSERT_EQ(mails.size(), 2u);
  EXPECT_EQ(mails[0]["mail_title"], "てがみ");
  EXPECT_EQ(mails[1]["mail_title"], "ログインボーナス");
}

TEST_F(Transfer, ThePasswordIsNowhereOnTheServiceAndANewBackupReplacesIt) {
  const std::string second = backUp();
  EXPECT_EQ(sql("SELECT 1 FROM backend WHERE name = 'BackupData'").size(), 1u);
  // Searches the raw bytes of the files directly in the root, where the service's database lies.
  // The folders of the devices are not entered.
  for (const auto& file : std::filesystem::directory_iterator(folder.root)) {
    if (!file.is_regular_file()) continue;
    EXPECT_EQ(resources::read(file.path()).find(second), std::string::npos) << file.path();
  }
  play("new");
  enter(password);
  acknowledge(notFound);
  enter(second);
  game->untilText(restored, 60);
}

TEST_F(Transfer, TheServiceRefusesWhatTheSenderMayNotSet) {
  for (const char* columns : {R"({"Limit": false})", R"({"ForceRestore": true})", R"({"IshiNum": -1})"})
    EXPECT_EQ(saveColumns("UserData", columns, oldRecord()), "refused") << columns;
  // The same record takes an allowed value and replies with its id, which shows that the refusals
  // above were due to the columns and not to the sender.
  EXPECT_EQ(saveColumns("UserData", R"({"IshiNum": 0})", oldRecord()), oldRecord());
  EXPECT_EQ(post("User/InsertUserData_v2.php", "userUpload", {{"sure_ryoku", "3"}, {"ishi_num", "-1"}}), "refused");
  EXPECT_EQ(post("Shop/UpdateIshiData.php", "ishiLog",
                 {{"buy_kakin_ishi_num", "0"}, {"add_free_ishi_num", "0"}, {"use_ishi_num", "-1"}}),
            "refused");
  // The game running here is still the old device, so even the right password gives it no backup
  // to claim.
  EXPECT_EQ(post("Kisyuhen/ClaimBackup.php", "transfer", {{"password", password}}), "none");

  play("new");
  EXPECT_EQ(post("Kisyuhen/KisyuhenAnyData_v3.php", "transfer",
                 {{"old_player_id", oldId}, {"new_player_id", CommonStatus::getId()}}),
            "refused");
}

TEST_F(Transfer, TenWrongPasswordsLockTheDeviceForAnHour) {
  play("new");
  for (int i = 0; i < 10; i++) EXPECT_EQ(post("Kisyuhen/FindBackup.php", "transfer", {{"password", "guess"}}), "[]");
  // The eleventh try has the right password and is turned away all the same, so the lock doesn't
  // depend on what is typed.
  EXPECT_EQ(post("Kisyuhen/ClaimBackup.php", "transfer", {{"password", password}}), "limit");
  enter(password);
  acknowledge("1時間ほど待って");
  // Dates the guesses back instead of waiting for an hour.
  sql("UPDATE backup_guesses SET create_dt = '2020/01/01 00:00:00'");
  enter(password);
  game->untilText(restored, 60);
}

TEST_F(Transfer, IsRefusedOnUsedDataForTheOwnBackupAndForABannedPlayer) {
  // The fixture has given this device progress, and a restore is meant for fresh data only.
  openScreen();
  game->press("DataHukugenButton");
  answer("パスワードを入力してデータを復元します");
  acknowledge("まっさらなデータで行ってください");

  play("new");
  // The backup is made and entered on the same device, which differs from the case above in that
  // its data is still fresh.
  enter(backUp());
  acknowledge("これを同じ端末に復元する場合は");
  sql("INSERT INTO ban(kani_player_id, type) VALUES('" + CommonStatus::getKaniId() + "', 'light')");
  openScreen();
  game->press("DataHozonButton");
  answer("以下のデータがサーバに保存されます");
  game->untilText("アプリの使用が制限されています。", 60);
}

TEST_F(Transfer, ABadBackupChangesNeitherDevice) {
  play("new");
  const std::string fresh = progress();
  // Each text spoils one column of the stored backup. The restore must fail before it writes
  // anything, which the restart below proves for the new device.
  for (const char* value : {"'1,2'", "'1,2,x'", "'1,2,-3'"}) {
    setColumn("BackupData", "ItemHoseis", value);
    enter(password);
    acknowledge("データ復旧エラー");
  }
  play("new");
  EXPECT_EQ(progress(), fresh);
  // Gets as far as the loaded player only if the failed tries have not shut the old device out.
  play();
}

TEST_F(Transfer, EachStepGoesOnWhenTheServiceIsBack) {
  play("new");
  proxy.block("FindBackup");
  enter(password);
  acknowledge(noConnection);
  proxy.unblock("FindBackup");
  // Listed in the order in which the restore meets them, as each popup must be answered before the
  // next step is tried.
  const std::pair<const char*, const char*> steps[] = {{"ClaimBackup", noConnection},
                                                       {"Backend/Find", noConnection},
                                                       {"Backend/Save", noConnection},
                                                       {"InsertUserData_v2", "もう一度通信します。"},
                                                       {"KisyuhenAnyData", "電波の良いところで遊んでね"}};
  // With the reply lost the service has already done the step, so every retry repeats it and must
  // come to the same result. The claim, above all, must not count as used by someone else.
  for (const auto& step : steps) proxy.block(step.first, Proxy::Loss::Reply);
  enter(password);
  for (const auto& [endpoint, says] : steps) {
    game->frames(6);
    proxy.unblock(endpoint);
    acknowledge(says);
  }
  game->untilText(restored, 60);
  expectTransferred();
}

TEST_F(Transfer, AnUnfinishedRestoreCanBeginAnewAndThenBelongsToTheLast) {
  play("second");
  // Stops the restore at its last step, when the second device has already claimed the backup but
  // not finished.
  proxy.block("KisyuhenAnyData");
  enter(password);
  game->untilText("電波の良いところで遊んでね", 60);
  proxy.unblock("KisyuhenAnyData");

  play("new");
  enter(password);
  game->untilText(restored, 60);
  expectTransferred();
  // The device that finished has taken the backup over, so the one that claimed it first is now
  // limited like an old device.
  launch("second");
  game->untilText(limited, 300);
}

TEST_F(Transfer, AnInterruptedRestoreIsFinishedAtTheNextStart) {
  const ExpectedError expected("interrupted");
  play("new");
  // Nine records are written and the tenth throws, which leaves the restore half done on the disk.
  interruptAtRecord(10);
  enter(password);
  game->untilText("データ復旧エラー", 60);

  // The next start resumes the restore by itself and is stopped once more, now at the upload. Only
  // the start after that may finish, without the password being entered again.
  proxy.block("InsertUserData_v2");
  launch("new");
  game->untilText("もう一度通信します。", 300);

  proxy.unblock("InsertUserData_v2");
  launch("new");
  game->untilText(restored, 300);
  expectTransferred();
}

}  // namespace
