/*
 * The stage screens run against a service database that a test fills directly, so authors, votes,
 * scores and dates are under its control. A test adds stages, opens a screen, works its buttons
 * and compares the visible rows and buttons as short strings. Each fixture starts with an empty
 * stage table, so row numbers and counts depend on that test alone. Filters, the story mode and
 * the failure switch are static and outlive a scene, which is why the destructor resets them. Most
 * helpers let some frames pass after an input, so that replies and popups are there when the next
 * line looks.
 */
#include "community/boards/FreeKeijibanSureRecordScript.h"
#include "core/status/Player.h"
#include "core/status/Story.h"
#include "editor/FieldCustomMainScript.h"
#include "editor/StageEntry.h"
#include "editor/StageSource.h"
#include "editor/browser/StageHomeScreens.h"
#include "editor/browser/StageMakeListMainScript.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Device.h"
#include "online/RequestBase.h"
#include "save/SaveManager.h"
#include "screens/MenuTest.h"
#include "service/Seeds.h"
#include "service/Stages.h"

namespace {

using List = StageMakeListMainScript;
using Stage = FieldCustomMainScript;
namespace stages = service::stages;

/// Without the seeded stages.
class Browser : public MenuTest {
protected:
  // The base class and the database member are ready before this body runs, so the table can be
  // emptied here.
  Browser() { db.script("DELETE FROM stage"); }
  ~Browser() override {
    RequestBase::failsAll = false;
    Stage::endReset();
    StageMakeMenuMainScript::CurrentStageKind = StageKind::All;
    List::favNumInputValue = 5;
    CommonStatus::setStoryMode(CommonStatus::StoryMode::Bouken);
  }

  static stages::Author me() { return {CommonStatus::playerId, "わたし"}; }
  static stages::Author character(const char* key) {
    return {service::seeds::player(key).id, service::seeds::player(key).name};
  }
  // Fills the name up with zeros to the 20 characters of a stage id. The name must not be longer
  // than that, as the unsigned subtraction would wrap around.
  static std::string idOf(const std::string& name) { return name + std::string(20 - name.size(), '0'); }

  // Saves a small valid stage under the given author. The save leaves it a draft, and publishing
  // is a second step.
  void addStage(const std::string& name, const stages::Author& author, bool isPublished = true,
                std::map<std::string, std::string> fields = {}) {
    const StageData small = compileStage("id Small\ngrid\nS..G\n####");
    // emplace keeps a key that is already there, so the fields of the caller win over those of the
    // small stage. The id and the name are assigned afterwards and win over both.
    forEachField(small,
                 [&](std::string_view key, const auto& value) { fields.emplace(key, fmt::format("{}", value)); });
    fields["stage_id"] = idOf(name);
    fields["stage_name"] = name;
    ASSERT_TRUE(stages::save(db, author, fields, Clock::utc()));
    if (isPublished) stages::publish(db, idOf(name), Clock::utc());
  }
  void press(const std::string& name, int index = 1) {
    driver.press(name, index);
    driver.frames(12);
  }
  void go(const std::string& button, const std::string& scene) {
    driver.press(button);
    driver.untilScene(scene);
    driver.frames(20);
  }
  void openList(const char* button) {
    open("StageMakeTop");
    driver.frames(20);
    go(button, "StageMakeList");
  }
  void openOwnStage() {
    openList("CustomStageButton");
    press("StageMakeListRecord");
  }
  void type(const std::string& field, const std::string& words) {
    driver.type(field, words);
    driver.frames(6);
  }
  // Sets the value directly, without opening the list on the screen.
  void choose(const std::string& dropdown, int index) {
    World::find(dropdown)->get<Dropdown>()->setValue(index);
    driver.frames(12);
  }
  /// "1:name 2:name"
  static std::string rows() {
    // The number is the one the card carries and not its place among the children, so a gap shows
    // when a row was left out.
    std::vector<std::string> all;
    for (const auto& card : World::find("StageList")->children()) {
      const auto row = card->get<FreeKeijibanSureRecordScript>();
      all.push_back(fmt::format("{}:{}", row->recordIndex, row->title));
    }
    return text::join(all, " ");
  }
  // The names come out in the order they were asked for, whatever their order on the screen.
  static std::string shown(std::initializer_list<const char*> names) {
    std::vector<std::string> found;
    for (const char* name : names)
      if (World::find(name)) found.push_back(name);
    return text::join(found, " ");
  }
  // Tells which actions the open stage allows. That depends on whose stage it is and whether it is
  // published.
  static std::string offers() {
    return shown({"PlayButton", "EditButton", "CopyButton", "DeleteButton", "ToukouButton", "StageFavButton",
                  "RankingButton", "CommentButton", "KindDropdown", "StageIDText"});
  }
  void untilStage() {
    driver.untilScene("FieldCustom");
    driver.frames(10);
  }

  service::Database db{DataFolder::path() / "service.db"};
};

TEST_F(Browser, PagesByFiftyAndOnlyASearchGoesBackToTheFirstPage) {
  // 51 stages, one more than a page holds. The newest comes first, so s60 to s11 fill page one and
  // s10 is alone on page two.
  for (int i = 10; i <= 60; i++) addStage(fmt::format("s{}", i), character("giko"));
  openList("MinnanoStageButton");
  EXPECT_TRUE(rows().starts_with("1:s60 ") && rows().ends_with(" 50:s11")) << rows();
  EXPECT_EQ(faults(), "");
  press("RightButton");
  EXPECT_EQ(rows(), "51:s10");
  EXPECT_FALSE(World::find("RightButton")->get<Button>()->interactable);
  // A new date filter stays on page two. The search has to return to page one, since its single
  // hit would not be seen from page two.
  choose("DateDropDown", 0);
  EXPECT_EQ(rows(), "51:s10");
  choose("DateDropDown", 1);
  type("SearchInputField", "s33");
  EXPECT_EQ(rows(), "1:s33");
  // The search words survive a reload of the list, but going through the main menu clears them.
  open("StageMakeList");
  EXPECT_EQ(rows(), "1:s33") << "as after a stage";
  open("MainMenu");
  EXPECT_EQ(List::searchInputFieldValue_Minna, "");
}

TEST_F(Browser, TheGenreMenuIsRememberedAndNarrowsTheList) {
  addStage("easy", character("giko"), true, {{"kind", "1"}});
  addStage("hard", character("shii"), true, {{"kind", "2"}});
  // Set in the table directly: 4 favourites lie between the smallest limit that the field accepts,
  // 3, and its initial value, 5.
  db.script("UPDATE stage SET fav_num = 4, good_cnt = 20 WHERE stage_name = 'easy'");
  open("StageMakeTop");
  EXPECT_EQ(rows(), "1:hard 2:easy");
  EXPECT_EQ(faults(), "");
  go("StageHomeChangeButton", "StageMakeMenu");
  // The default given here is 1, so a missing entry could not be mistaken for the stored 0.
  EXPECT_EQ(SaveManager::secureLoadInt("StageHomeType", 1, SG_SETTING), 0);
  EXPECT_EQ(faults(), "");

  go("Kind2Button", "StageMakeList");
  EXPECT_EQ(rows(), "1:hard");
  press("StageMakeListRecord");
  // Makes "hard" a favourite, which the list behind Kind100Button then shows. The other stage is
  // not in it.
  press("StageFavButton");
  press("CloseButton");
  go("BackButton", "StageMakeMenu");
  go("Kind100Button", "StageMakeList");
  EXPECT_EQ(rows(), "1:hard");
  EXPECT_EQ(shown({"FavModeButton", "DateDropDown", "OrderDropDown"}), "OrderDropDown");

  go("BackButton", "StageMakeMenu");
  go("Kind101Button", "StageMakeList");
  // The limit begins at 5 favourites and "easy" has 4, so nothing is listed until the limit is
  // lowered to 4. The 2 in between is refused.
  EXPECT_EQ(rows(), "");
  type("MoreFavNumInputField", "2");
  acknowledge("重くなるので3以上の値を入力してください（ ・∀・）");
  type("MoreFavNumInputField", "4");
  EXPECT_EQ(rows(), "1:easy");
  EXPECT_EQ(faults(), "");
}

TEST_F(Browser, AStrangersStageShowsItsRankingCommentsAndAuthorAndIsPlayed) {
  addStage("cave", character("giko"));
  addStage("other", character("shii"));
  // The other stage is newer, but lifting this one puts it first, so the first record opens it.
  stages::lift(db, idOf("cave"));
  stages::openComments(db, idOf("cave"), Clock::utc());
  // The two runs are chosen so that the order tells the rankings apart: the complete run with 900
  // leads the first ranking, the faster but incomplete one with 500 leads the ranking by time.
  stages::addScore(db, idOf("cave"), character("shii"), {900, 3, 5, true}, Clock::utc());
  stages::addScore(db, idOf("cave"), character("boon"), {500, 1, 0, false}, Clock::utc());
  stages::rate(db, idOf("cave"), me().id, false, Clock::utc());
  open("StageMakeTop");
  press("StageMakeListRecord");
  EXPECT_EQ(offers(), "PlayButton StageFavButton RankingButton CommentButton");
  // The vote stored for this player above is fetched together with the stage.
  EXPECT_EQ(Stage::_GoodBad, Stage::GoodBad::Bad);
  EXPECT_EQ(faults(), "");

  press("RankingButton");
  EXPECT_EQ(texts("CompleteTimeText"), "900|未コンプ");
  press("ClearTimeButton");
  EXPECT_EQ(texts("PlayerNameText"), "ブーン|しぃ");
  EXPECT_EQ(faults(), "");
  press("RankingModoruButton");
  press("CommentButton");
  driver.untilText("1がステージを投稿しました");
  World::find("FreeKeijibanSureViewPopup")->destroy();
  driver.frames(12);

  press("ProfileButton");
  go("StageFindButton", "StageMakeList");
  // The search by author leaves out the stage of the other character.
  EXPECT_EQ(rows(), "1:cave");
  EXPECT_EQ(texts("SetsumeiText"), "ギコさんのステージですヽ|・∀・|ノ");
  press("StageMakeListRecord");
  press("PlayButton");
  untilStage();
  EXPECT_EQ(Stage::find()->detail().StageName, "cave");
  EXPECT_EQ(Stage::find()->detail()._CustomMapMode, CustomMapMode::Play);
  Stage::goStageMakeList();
  driver.untilScene("StageMakeList");
}

TEST_F(Browser, PublishingNeedsThreadPowerAndAClearAndWritesTheHeadPost) {
  addStage("draft", me(), false);
  openOwnStage();
  // A draft can be edited and deleted but not played from here, and it has no ranking or comments
  // yet.
  EXPECT_EQ(offers(), "EditButton CopyButton DeleteButton ToukouButton StageFavButton StageIDText");
  EXPECT_EQ(faults(), "");
  press("StageIDCopyButton");
  // The id shown and copied is the first ten characters of the full one.
  EXPECT_EQ(device::clipboard(), "draft00000");
  acknowledge("ステージIDをクリップボードにコピーしました！");
  // One below the limit of 10, and then exactly on it.
  CommonStatus::saveSureRyoku(9);
  press("ToukouButton");
  acknowledge("投稿するにはスレ力が10以上必要です（ ・∀・）\n掲示板>スレ育からスレ力を上げていってね");
  CommonStatus::saveSureRyoku(10);
  press("ToukouButton");
  RequestBase::failsAll = true;
  press("YesNoPopupYesButton");
  // Switched off before the message is closed, because closing it tries again and this time the
  // stage opens.
  RequestBase::failsAll = false;
  acknowledge("通信に失敗しました(´・ω・｀)\n電波の良いところで遊んでね");
  untilStage();
  // Lets the countdown pass. The goal is three cells to the right, so holding the key is enough to
  // clear the stage.
  driver.frames(150);
  driver.key("right", 90);
  press("OKButton");
  press("YesNoPopupYesButton");
  acknowledge("投稿しました( ´∀｀)");
  driver.untilScene("StageMakeList");
  driver.frames(12);
  EXPECT_EQ(texts("TagText"), "投稿済み");
  EXPECT_EQ(World::find("StageMakeListRecord")->get<FreeKeijibanSureRecordScript>()->line(), "1: draft (1) 0点");
}

TEST_F(Browser, EveryScreenEndsARunThatWasLeftMidway) {
  for (const char* scene : {"StageMakeTop", "StageMakeMenu", "StageMakeList"}) {
    // Set anew for each screen, as the one before has already ended the run.
    Stage::IsToukouPlay = true;
    CommonStatus::setStoryMode(CommonStatus::StoryMode::FieldCustom);
    open(scene);
    EXPECT_FALSE(Stage::IsToukouPlay) << scene;
    EXPECT_EQ(CommonStatus::getStoryMode(), CommonStatus::StoryMode::Bouken) << scene;
  }
}

TEST_F(Browser, APublishedStageGetsItsGenreIsWithdrawnAndDeleted) {
  addStage("mine", me());
  openOwnStage();
  // A published stage offers neither editing nor deleting. It has to be withdrawn first, and the
  // test follows that order.
  EXPECT_EQ(offers(), "PlayButton CopyButton ToukouButton RankingButton CommentButton KindDropdown StageIDText");
  EXPECT_EQ(faults(), "");
  choose("KindDropdown", 6);
  press("YesNoPopupYesButton");
  acknowledge("ジャンルを登録しました！");
  press("StageMakeListRecord");
  EXPECT_EQ(texts("KindText"), "ジャンル：音楽");

  // Withdrawing asks twice, and so does deleting.
  for (const char* button : {"ToukouButton", "YesNoPopupYesButton", "YesNoPopupYesButton"}) press(button);
  acknowledge("投稿を取り消しました（ ・∀・）");
  driver.frames(12);
  for (const char* button : {"StageMakeListRecord", "DeleteButton", "YesNoPopupYesButton", "YesNoPopupYesButton"})
    press(button);
  acknowledge("ステージを削除しました(,,ﾟДﾟ)");
  driver.frames(12);
  EXPECT_EQ(rows(), "");
  // An empty list could also come from a filter, so the table itself is counted.
  EXPECT_EQ(db.value<int64_t>("SELECT count(*) FROM stage"), 0);
}

TEST_F(Browser, ANewStageNeedsAFreeSlotAndMayCopyAPublishedOne) {
  addStage("model", character("giko"));
  // Twenty drafts of the player use up the limit. The model belongs to someone else and does not
  // count.
  for (int i = 10; i < 30; i++) addStage(fmt::format("s{}", i), me(), false);
  const std::string full =
      "ステージ作成数は20が限界です\nショップで増量アイテムを買うか、ステージを消してから作ってね\n";
  openOwnStage();
  press("CopyButton");
  acknowledge(full);
  press("CloseButton");
  press("NewStageButton");
  acknowledge(full);

  // The item raises the limit. The list is opened again after that, and a new stage is now
  // allowed.
  give("Item16002", 1);
  openList("CustomStageButton");
  press("NewStageButton");
  EXPECT_EQ(faults(), "");
  // The first id has nine characters and is too short. The second has ten but fits no stage.
  for (const auto& [typed, message] : {std::pair{"model0000", "作成元となるステージIDを10文字以上で入力してください"},
                                       std::pair{"model00001", "ステージが見つかりませんでした(´・ω・｀)"}}) {
    type("StageIDInput", typed);
    press("StageIDSinkiButton");
    acknowledge(message);
  }
  // The first ten characters of the id are enough to find the stage.
  type("StageIDInput", "model00000");
  press("StageIDSinkiButton");
  untilStage();
  EXPECT_EQ(Stage::find()->detail().StageName, "model");
  // The copy takes over the name and gets its own id, so saving it does not touch the model.
  EXPECT_NE(Stage::find()->detail().StageID, idOf("model"));
}

TEST_F(Browser, BrokenRowsAndThumbnailsAreLeftOutAndAFailedListIsReported) {
  addStage("odd", character("giko"), true,
           {{"thumbnail_id_data", "S,nothing,1,1,1,1"},
            {"thumbnail_pos_data", "0,0/1,0/x,1/2000000000,0/3"},
            {"stage_bg_type", "-7"}});
  addStage("undated", character("giko"));
  // A date that cannot be read drops the whole row. This stage is the newer one and would be
  // number 1, so the remaining row keeps the number 2.
  db.script("UPDATE stage SET create_dt = '?' WHERE stage_name = 'undated'");
  openList("MinnanoStageButton");
  EXPECT_EQ(rows(), "2:odd");
  press("StageMakeListRecord");
  EXPECT_EQ(World::findAll("ThumbnailCell").size(), 2u);
  press("CloseButton");
  RequestBase::failsAll = true;
  press("ReloadButton");
  acknowledge("【通信エラー】\n電波の良いところでゲームを行ってください\nエラーコード：SSLE-1");
  // Joined so that one comparison checks both: no rows are left, and the busy sign is gone.
  EXPECT_EQ(rows() + shown({"Syorityu"}), "");
}

}  // namespace
