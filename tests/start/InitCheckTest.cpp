/*
 * Checks how the start of the game settles the local save against the two copies that the service
 * keeps, the row in user_data and the record in backend. The fixture's constructor plays, makes
 * progress and uploads it, so a test begins with the save and both copies in agreement, and id and
 * uploaded are what a restore has to give back. A test then changes the save, the copies or the
 * connection and starts again, through play() where the start should run through by itself and
 * through launch() where a popup is to be awaited. The comparison of progress() before and after
 * decides.
 */
#include "menu/TojiruPopupScript.h"
#include "start/SharedServiceTest.h"

#include "core/ServerCopyOutdated.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"

namespace {

constexpr const char* offer = "端末のセーブデータが見つかりませんでした";
constexpr const char* restoreError = "データ復旧エラー";

class InitCheck : public SharedServiceTest {
protected:
  InitCheck() {
    play();
    makeProgress();
    // Set before the upload, because a restore is expected to bring the name back from the copy.
    CommonStatus::setPlayerName("しぃ");
    finish(ServerCopy::saveUserDataForNCMB);
    id = CommonStatus::getId();
    uploaded = progress();
  }
  // Dates the copies by hand, each in its own clock: the row's runs nine hours ahead, so 18:00:00
  // in the row is the same moment as 09:00:00 in the record. The time of the last upload is
  // overwritten too, so a test that needs one must save it after this call.
  void stampCopies(const std::string& row, const std::string& record) {
    lastUpload.save("");
    sql("UPDATE user_data SET update_dt = '" + row + "'");
    sql("UPDATE backend SET updated = '" + record + "'");
  }
  // The box must not be empty. In this fixture it is the fourth creature, uploaded at level 12, so
  // the last number in chara_lvs and CharaLvs belongs to it.
  static CharaBase& newest() { return *CommonStatus::charaBox->charas.back(); }
  void startFresh() {
    deleteDataFolder();
    launch();
    answer(offer, "YesNoPopupNoButton");
    answer("以前のデータは消えます");
    untilLoaded();
  }

  std::string id, uploaded;
};

TEST_F(InitCheck, BothCopiesHoldTheListsAndTheWalletsStones) {
  const auto row = sql("SELECT * FROM user_data").at(0);
  const auto record = service::json::parse(
      sql("SELECT columns FROM backend WHERE name = 'UserData'").at(0)["columns"].get<std::string>());
  // The lists run in parallel: the fourth entry of each belongs to Chara00031, which has level 12,
  // bonus 2 and Skill00480 in the third of its four slots.
  EXPECT_EQ(row["chara_class_names"], "Chara00001,Chara00002,Chara00007,Chara00031");
  EXPECT_EQ(row["chara_lvs"], "1,1,1,12");
  EXPECT_EQ(row["chara_hoseis"], "0,0,0,2");
  EXPECT_EQ(row["chara_rep_skills"], "///,///,///,//Skill00480/");
  EXPECT_EQ(row["item_nums"], "12,1,20");
  EXPECT_EQ(row["item_hoseis"], "0,1,0");
  EXPECT_EQ(row["ishi_num"], 15);
  EXPECT_EQ(row["sure_ryoku"], 40);
  EXPECT_EQ(record["ItemNums"], "12,1,20");
  EXPECT_EQ(record["SyougouClassNames"], "Syougou00001");

  ServerCopy::sendUserLog("GachaLot");
  game->frames(2);
  const auto entry = sql("SELECT * FROM user_log WHERE method = 'GachaLot'").at(0);
  // Four creatures plus their bonuses 0, 0, 0 and 2 make 6.
  EXPECT_EQ(entry["total_charas_num_with_hosei"], "6");
  EXPECT_EQ(entry["total_items_num_with_hosei"], "37");
}

TEST_F(InitCheck, AnAutomaticUploadRunsOnceAfterAFlag) {
  std::string steps;
  for (int i = 0; i < 2; i++) {
    // Nothing changes between the two calls, so the second has nothing left to upload and must
    // report through the other callback.
    ServerCopy::AutoSaveUserDataNoIshiToDerevDB([&] { steps += "uploaded "; }, [&] { steps += "skipped"; });
    game->frames(2);
  }
  EXPECT_EQ(steps, "uploaded skipped");
}

TEST_F(InitCheck, AFailedUploadIsRepeatedByItsButton) {
  // One upload passes all three endpoints, so blocking each in turn halts it at a different point.
  for (const auto& [endpoint, says] : {std::pair("Backend/Find", "SUDFN-1"), std::pair("Backend/Save", "SUDFN-2"),
                                       std::pair("InsertUserData_v2", "もう一度通信します。")}) {
    int done = 0;
    proxy.block(endpoint);
    ServerCopy::saveUserDataForNCMB([&] { done++; });
    game->untilText(says, 60);
    // The callback has to wait for the repeated attempt, and then run once, not once per attempt.
    EXPECT_EQ(done, 0);
    proxy.unblock(endpoint);
    acknowledge(says);
    game->frames(6);
    EXPECT_EQ(done, 1) << endpoint;
  }
}

TEST_F(InitCheck, ADeletedDataFolderIsRestoredAlsoWhenEveryStepFailsOnce) {
  deleteDataFolder();
  launch();
  // Two refusals in a row lead back to the offer, and the copies must still be there for the
  // restore below.
  answer(offer, "YesNoPopupNoButton");
  answer("以前のデータは消えます", "YesNoPopupNoButton");
  // Listed in the order in which the restore reaches them, because the loop below waits for each
  // message in turn.
  const std::pair<const char*, const char*> steps[] = {{"Insert_RestoreLog", "サーバ問い合わせに失敗しました"},
                                                       {"Backend/Find", "電波の良いところで再実行してください"},
                                                       {"SelectUserData", "もう一度通信します。"}};
  for (const auto& step : steps) proxy.block(step.first);
  answer(offer);
  for (const auto& [endpoint, says] : steps) {
    game->untilText(says, 60);
    proxy.unblock(endpoint);
    acknowledge(says);
  }
  untilLoaded();
  EXPECT_EQ(progress(), uploaded);
  EXPECT_EQ(CommonStatus::getId(), id);
  EXPECT_EQ(CommonStatus::getPlayerName(), "しぃ");
  EXPECT_EQ(CommonStatus::itemBox->getIshiNum(), 15);
}

TEST_F(InitCheck, TheRestoreTakesTheUserRowWhenItIsNewer) {
  CommonStatus::itemBox->addItem(*ItemBase::create("Item00050", 5));
  finish(ServerCopy::saveUserDataNoIshiToRezodeDB);
  const std::string later = progress();
  // The row now holds five more items than the record, and the old date on the record makes the
  // row the newer copy.
  sql("UPDATE backend SET updated = '2020/01/01 00:00:00'");
  deleteDataFolder();
  launch();
  answer(offer);
  untilLoaded();
  EXPECT_EQ(progress(), later);
}

TEST_F(InitCheck, AnInterruptedRestoreIsOfferedAgain) {
  const ExpectedError expected("interrupted");
  deleteDataFolder();
  // The folder is deleted only once, so the second and third rounds start from what the
  // interruption before them left. Each must still show the offer and not load half a save.
  for (const int record : {1, 6, 8}) {
    launch();
    game->untilText(offer, 300);
    interruptAtRecord(record);
    answer(offer);
    game->untilText(restoreError, 60);
  }
  launch();
  answer(offer);
  untilLoaded();
  EXPECT_EQ(progress(), uploaded);
}

TEST_F(InitCheck, TheNewerCopyRaisesTheSaveAndNeverLowersIt) {
  // The record is dated 09:00:00, which is 18:00:00 in the row's clock. A tie goes to the record
  // and gives 20, one second more goes to the row and gives 30. A date that cannot be read loses
  // to the record, and a local level of 50 stays above both copies.
  const struct {
    const char* rowDate;
    int local, expected;
  } cases[] = {{"2020/01/01 18:00:00", 12, 20},
               {"2020/01/01 18:00:01", 12, 30},
               {"soon", 12, 20},
               {"2020/01/01 18:00:01", 50, 50}};
  sql("UPDATE user_data SET chara_lvs = '1,1,1,30'");
  setColumn("UserData", "CharaLvs", "'1,1,1,20'");
  for (const auto& [rowDate, local, expected] : cases) {
    newest().lv = local;
    newest().save();
    stampCopies(rowDate, "2020/01/01 09:00:00");
    play();
    EXPECT_EQ(newest().lv, expected) << rowDate;
  }
}

TEST_F(InitCheck, LostListsAreMergedBackAndAForcedCopyLowersCounts) {
  SaveManager::clearEventSaveData();
  for (const int group : {SG_CHARABOX, SG_ITEM, SG_COLLECT, SG_WARP_GATE_DATA, SG_SYOUGOU_DATA}) {
    SaveManager::clearSaveData(group);
    SaveManager::saveExec(group);
  }
  play();
  EXPECT_EQ(progress(), uploaded);

  CommonStatus::itemBox->addItem(*ItemBase::create("Item00050", 5));
  // The force flag is set on the record, so the record has to be the newer copy. Without force, a
  // higher local count would stay.
  stampCopies("2020/01/01 00:00:00", "2021/01/01 00:00:00");
  setColumn("UserData", "ForceRestore", "json('true')");
  play();
  EXPECT_EQ(progress(), uploaded);
}

TEST_F(InitCheck, AResetWhoseUploadFailedIsNotUndoneByTheOldCopy) {
  for (const char* className : {"Item00053", "Item00064"}) {
    CommonStatus::itemBox->addItem(*ItemBase::create(className, 1));
    finish(ServerCopy::saveUserDataForNCMB);
    const std::string before = progress();
    const auto item = CommonStatus::itemBox->fiindItemForClassName(className);
    proxy.block("Backend/Find");
    item->use(item->syouhiType == SYOUHI_TYPE_CHARA_USE ? &newest() : nullptr, {});
    game->press("YesNoPopupYesButton");
    game->untilText("SUDFN-1", 60);
    const std::string reset = progress();
    // The item must really have changed the progress, otherwise the comparison after the restart
    // would prove nothing.
    ASSERT_NE(reset, before);
    proxy.unblock("Backend/Find");
    play();
    EXPECT_EQ(progress(), reset) << className;
  }

  // After the next upload the copy counts again.
  finish(ServerCopy::saveUserDataForNCMB);
  // The title list is overwritten locally, so Syougou00001 can only return from the copy.
  CollectFunc::writeAll("", "syougouClassNames", SG_SYOUGOU_DATA);
  play();
  EXPECT_EQ(CollectFunc::getAllStr("syougouClassNames", SG_SYOUGOU_DATA), "Syougou00001");
}

TEST_F(InitCheck, ABadCopyIsNeitherMergedNorRestored) {
  stampCopies("2020/01/01 00:00:00", "2021/01/01 00:00:00");
  // Differs from the 40 that was uploaded, so that taking over even the sound columns of a faulty
  // record would differ from the save.
  setColumn("UserData", "SureRyoku", "99");
  const std::string good = sql("SELECT columns FROM backend WHERE name = 'UserData'").at(0)["columns"];
  // Each entry spoils one column of a record that is otherwise valid, for example with three
  // levels for four creatures, a level of 101 or a count that is a word.
  const std::pair<const char*, const char*> faults[] = {
      {"CharaClassNames", "'Chara00001,Chara00002,Chara00007,Chara99999x'"},
      {"CharaLvs", "'9,9,9'"},
      {"CharaLvs", "'9,9,9,101'"},
      {"CharaRepSkills", "'///,///,///,Skill99999///'"},
      {"ItemNums", "'5,1,many'"},
      {"ItemHoseis", "'0,-1,0'"},
      {"EventFlg", "'eventGroups=6,FieldEvent00002'"}};
  for (const auto& [column, value] : faults) {
    sql("UPDATE backend SET columns = '" + good + "'");
    setColumn("UserData", column, value);
    play();
    EXPECT_EQ(progress(), uploaded) << value;
  }
  // The record still has the last fault. The restore must stop with an error, although the older
  // row is there as well.
  deleteDataFolder();
  launch();
  answer(offer);
  game->untilText(restoreError, 60);
  // A refused copy must leave nothing half written, neither an id nor creatures.
  EXPECT_EQ(CommonStatus::getId(), "");
  EXPECT_EQ(CollectFunc::getAllStr("charaClassNames", SG_CHARABOX), "");
  sql("UPDATE backend SET columns = '" + good + "'");
  acknowledge(restoreError);
  answer(offer);
  untilLoaded();
  EXPECT_EQ(CommonStatus::getId(), id);
}

TEST_F(InitCheck, AFreshStartDeletesOnlyTheSecondNewestPlayer) {
  startFresh();
  const std::string second = CommonStatus::getId();
  EXPECT_NE(second, id);
  EXPECT_EQ(CommonStatus::charaBox->charas.size(), 3u);
  // The first player's row outlives the first fresh start and goes with the second, when he is the
  // second newest. The player given up last keeps his record.
  EXPECT_EQ(sql("SELECT 1 FROM user_data").size(), 1u);
  startFresh();
  EXPECT_EQ(sql("SELECT owner FROM backend WHERE name = 'UserData' ORDER BY id"),
            service::json({{{"owner", second}}, {{"owner", CommonStatus::getId()}}}));
  EXPECT_TRUE(sql("SELECT 1 FROM user_data").empty());
}

TEST_F(InitCheck, AFolderWithoutItsKeySaysWhatIsMissing) {
  game.reset();
  std::filesystem::remove(folder.root / "old" / "device");
  launch();
  game->untilText("このデータの鍵が見つかりません", 300);
  EXPECT_EQ(game->text("TojiruPopupButton"), "アプリ終了");
}

TEST_F(InitCheck, APlayerWhoMovesAwayWhileHePlaysIsTold) {
  sql("INSERT INTO moved_players VALUES('" + id + "')");
  for (const auto& upload : {ServerCopy::saveUserDataForNCMB, ServerCopy::saveUserDataNoIshiToRezodeDB}) {
    upload({});
    game->untilText("別の端末へ引っ越しました", 60);
    EXPECT_EQ(game->text("TojiruPopupButton"), "アプリ終了");
    // Removed without pressing its button, which would end the game before the second kind of
    // upload is tried.
    World::find("TojiruPopup")->destroy();
    game->frames(1);
  }
}

TEST_F(InitCheck, ALimitOnTheOlderCopyStopsTheGameToo) {
  stampCopies("2020/01/01 00:00:00", "2021/01/01 00:00:00");
  // The flag is on the row, which is the older copy here, and still has to keep the start in the
  // Init scene.
  sql("UPDATE user_data SET restored_flg = 1");
  launch();
  game->untilText("別端末にバックアップを行った場合", 300);
  game->frames(30);
  EXPECT_EQ(Scenes::active(), "Init");
}

TEST_F(InitCheck, TheTitleAfterAResetBringsNothingBack) {
  play();
  CommonStatus::eventCodeFlgAllClear();
  const std::string reset = progress();
  ASSERT_NE(reset, uploaded);
  // Leads back through the title within the running game, where play() would start a new one.
  TojiruPopupScript::createDBError("");
  game->press("DBErrorPopupButton");
  untilLoaded();
  EXPECT_EQ(progress(), reset);
}

TEST_F(InitCheck, ACopyFromAClockThatWasAheadIsTheOlderOne) {
  sql("UPDATE user_data SET chara_lvs = '1,1,1,30'");
  setColumn("UserData", "CharaLvs", "'1,1,1,20'");
  // A date in the future counts as older than one that has passed, whichever copy bears it. If
  // both lie in the future they are compared as usual: 18:00:01 in the row beats 09:00:00 in the
  // record, and 18:00:00 is a tie that the record wins.
  const std::tuple<const char*, const char*, int> cases[] = {{"2020/01/01 18:00:01", "2999/01/01 00:00:00", 30},
                                                             {"2999/01/01 00:00:00", "2020/01/01 09:00:00", 20},
                                                             {"2999/01/01 18:00:01", "2999/01/01 09:00:00", 30},
                                                             {"2999/01/01 18:00:00", "2999/01/01 09:00:00", 20}};
  for (const auto& [row, record, expected] : cases) {
    newest().lv = 12;
    newest().save();
    stampCopies(row, record);
    play();
    EXPECT_EQ(newest().lv, expected) << row;
  }
}

TEST_F(InitCheck, ACopyOfAnotherServiceIsNotMergedWhenItIsOlderThanTheLastUpload) {
  stampCopies("2020/01/01 00:00:00", "2020/01/01 00:00:00");
  sql("UPDATE user_data SET sure_ryoku = 99");
  setColumn("UserData", "SureRyoku", "99");
  // Saved after stampCopies, which overwrites it. Both copies are a day older than this and carry
  // 99, so merging either would show.
  lastUpload.save("2020/01/02 00:00:00");
  play();
  EXPECT_EQ(progress(), uploaded);
}

TEST_F(InitCheck, APlayerIsAskedForHisProfileOnlyWhereItIsMissing) {
  CommonStatus::setProfile("やあ");
  for (const bool isThere : {false, true}) {
    if (isThere) sql("INSERT INTO profile SELECT '" + id + "', 'たびと', 'やあ', icon_id, '' FROM icon LIMIT 1");
    // Starts from the opposite of the expected value, so the start has to change the flag in both
    // rounds.
    CommonStatus::setTimelineSettingFlg(!isThere);
    play();
    EXPECT_EQ(CommonStatus::getTimelineSettingFlg(), isThere);
  }
}

TEST_F(InitCheck, AMovedFolderIsReportedOnceAndASaveUnknownToTheServiceGoesOn) {
  const auto cartridges = [] { return CommonStatus::itemBox->fiindItemForClassName("Item10201")->num; };
  CommonStatus::itemBox->addItem(*ItemBase::create("Item10201", 1));
  finish(ServerCopy::saveUserDataForNCMB);
  CommonStatus::itemBox->addItem(*ItemBase::create("Item10201", 2));
  game.reset();
  std::filesystem::rename(folder.root / "old", folder.root / "moved");
  launch("moved");
  acknowledge("端末のアプリ保存場所の設定が変わっており");
  untilLoaded();
  // One was uploaded and two were added afterwards. After the move the copy's count replaces the
  // local 3; at the next start from the same folder the local 3 stays.
  EXPECT_EQ(cartridges(), 1);
  CommonStatus::itemBox->addItem(*ItemBase::create("Item10201", 2));
  play("moved");
  EXPECT_EQ(cartridges(), 3);
  uploaded = progress();

  sql("DELETE FROM backend");
  sql("DELETE FROM user_data");
  play("moved");
  EXPECT_EQ(progress(), uploaded);
}

}  // namespace
