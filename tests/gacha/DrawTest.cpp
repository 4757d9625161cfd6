/*
 * Draws characters and items against a test service and checks that stones, boxes and server rows
 * agree, even when a request is lost or the game ends midway. A draw is paid for, delivered into
 * the boxes and then shown in a scene of its own from the static lists lotCharas and lotItems.
 * gacha::Draw can be saved as a record, and opening the page with one left over finishes or
 * reports that draw.
 */
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "drive/LoggedErrors.h"
#include "engine/Numbers.h"
#include "engine/device/Settings.h"
#include "gacha/GachaLotScript.h"
#include "gacha/GachaScript.h"
#include "gacha/GachaTest.h"
#include "save/SaveGroups.h"
#include "start/Proxy.h"

namespace {

TEST_F(GachaTest, EachDrawIsPaidShownAndUploaded) {
  // The four draws cost 5, 45, 5 and 45, together the 100 stones that the log must show as used.
  const struct {
    int page;
    const char *button, *scene;
    int cost, results;
  } cases[] = {{0, "Gacha1Button", "GachaLot", 5, 1},
               {1, "Gacha10RenButton", "GachaLot10Ren", 45, 10},
               {itemPage, "Gacha1Button", "GachaLotForItem", 5, 1},
               {itemPage, "Gacha10RenButton", "GachaLot10RenForItem", 45, 10}};
  for (const auto& [page, button, scene, cost, results] : cases) {
    SCOPED_TRACE(scene);
    openPage(page);
    const int64_t had = winnings(), left = stones() - cost;
    draw(button);
    driver.untilScene(scene, 30);
    EXPECT_EQ(winnings(), had + results);
    driver.untilObject("ModoruButton");
    driver.frames(70);
    EXPECT_EQ(faults(), "");
    EXPECT_EQ(World::findAll("Card").size(), results == 10 ? 10u : 0u);
    driver.press("ModoruButton");
    driver.untilScene("Gacha", 30);
    driver.frames(2);
    EXPECT_EQ(texts("IshiNum"), fmt::format("x{}", left));
    const auto row = serviceRows("SELECT * FROM user_data")[0];
    EXPECT_EQ(row["ishi_num"], left);
    EXPECT_EQ(text::split(row["chara_class_names"].get<std::string>(), ',').size(),
              CommonStatus::charaBox->charas.size());
  }
  // The tenth result of a draw of ten has a rarity of at least 5. Both lists still hold such a
  // draw because ten comes after one for either kind.
  EXPECT_GE(GachaLotScript::lotCharas[9]->rare, 5);
  EXPECT_GE(GachaLotForItemScript::lotItems[9]->rare, 5);
  EXPECT_EQ(serviceRows("SELECT sum(use_ishi_num) AS used FROM ishi_log")[0]["used"], 100);
}

TEST_F(GachaTest, NothingIsDrawnUnpaid) {
  openPage(0);
  const int64_t had = winnings();
  driver.press("Gacha1Button");
  driver.press("YesNoPopupNoButton");
  // Setting the outcome by hand must not bring about the draw just declined in the popup.
  GachaScript::dbSuccess = true;
  GachaScript::gachaPass = "guessed";
  driver.frames(10);

  // Takes 60 of the 100 stones, so the 40 left fall short of the 45 for ten.
  CommonStatus::itemBox->loadIshiNumForGacha(60, "", GachaScript::paid);  // without a scene that draws
  Scenes::load("Sonota");
  driver.frames(20);
  openPage(0);
  draw("Gacha10RenButton");
  driver.untilText("ムーンストーンが不足しています", 30);
  open("MainMenu");
  driver.frames(20);
  EXPECT_EQ(winnings(), had);
  EXPECT_EQ(serverStones(), 40);
}

TEST_F(GachaTest, HammeringPaysOnce) {
  openPage(0);
  const int64_t had = winnings();
  driver.press("Gacha1Button");
  driver.frames(10);
  // Both places are noted beforehand, since the popup's button may be gone after a touch while the
  // tapping goes on.
  const Vec2 yes = World::find("YesNoPopupYesButton")->worldPosition().xy();
  const Vec2 again = World::find("Gacha1Button")->worldPosition().xy();
  for (int i = 0; i < 20 && Scenes::active() == "Gacha"; i++) driver.touch(i % 2 ? again : yes, 1);
  driver.untilScene("GachaLot", 1);
  EXPECT_EQ(winnings(), had + 1);
  EXPECT_EQ(serverStones(), 95);
}

TEST_F(GachaTest, ALostRequestOrReplyIsRetriedAndPaidOnce) {
  const ExpectedError expected("status 500");
  Proxy proxy(Settings::text("service.address"));
  Settings::set("service.address", proxy.url());
  // The call fails twice: closing the message first retries while the endpoint is still blocked,
  // then again once it is free. With a lost reply the service may already have acted, and the
  // retry must not pay again.
  const auto failOnce = [&](const char* endpoint, Proxy::Loss loss, const char* says, auto begin) {
    SCOPED_TRACE(says);
    proxy.block(endpoint, loss);
    begin();
    driver.untilText(says, 60);
    driver.press("TojiruPopupButton");
    driver.untilText(says, 60);
    proxy.unblock(endpoint);
    driver.press("TojiruPopupButton");
  };
  // leavingSays is set where the same endpoint is also tried on leaving the result, and null where
  // that part is skipped.
  const struct {
    const char *endpoint, *says, *leavingSays;
  } steps[] = {{"Insert_UserLog", "通信エラーです(´・ω・｀)", nullptr},
               {"Backend/Find", "LINFG-1", "SAG-1"},
               {"Backend/Save", "SIDFG-2", "SAG-2"},
               {"InsertUserData_v2", "もう一度通信します。", "もう一度通信します。"},
               {"UpdateIshiData", "通信に失敗しました(´・ω・｀)", nullptr}};
  const int64_t had = winnings();
  int draws = 0;
  for (const auto loss : {Proxy::Loss::Request, Proxy::Loss::Reply})
    for (const auto& [endpoint, says, leavingSays] : steps) {
      openPage(0);
      failOnce(endpoint, loss, says, [&] { draw("Gacha1Button"); });
      driver.untilScene("GachaLot", 60);
      draws++;
      ASSERT_EQ(winnings(), had + draws);
      // Two kinds of loss and five steps make ten draws, which end at 50 stones.
      ASSERT_EQ(serverStones(), 100 - 5 * draws);
      if (!leavingSays) continue;
      driver.untilObject("ModoruButton");
      failOnce(endpoint, loss, leavingSays, [&] { driver.press("ModoruButton"); });
      driver.untilScene("Gacha", 60);
    }
}

TEST_F(GachaTest, ADrawThatEndedWhileAddingIsFinishedWithoutRepeatingAResult) {
  // Read before the first Chara00044 goes into the box, as if the game had ended right after
  // adding it. The numbers in the record tell the copies apart: the first is found present, the
  // second and Chara00048 are added, 3 in all.
  const int64_t had = winnings();
  CommonStatus::charaBox->addCharaData(CharaBase::create("Chara00044"));
  gacha::Draw{
      .gachaNum = 10, .isBeingAdded = true, .results = {{"Chara00044", 1}, {"Chara00044", 2}, {"Chara00048", 1}}}
      .save();
  openPage(0);
  driver.untilText("結果が届きました", 30);
  EXPECT_EQ(winnings(), had + 3);
  EXPECT_FALSE(gacha::Draw::load());
}

// Without results in the record there is no telling what was added, so nothing more is. The draw
// is reported with its price, 45 for ten, and the record goes away.
TEST_F(GachaTest, ADrawThatEndedWhileAddingUnknownResultsGoesToTheErrorLog) {
  const ExpectedError expected("the results of a draw were not stored");
  const int64_t had = winnings();
  gacha::Draw{.gachaNum = 10, .receipt = "receipt", .isBeingAdded = true}.save();
  openPage(0);
  acknowledge("エラーが発生しました(´・ω・｀)\nエラーログを製作者に送信します");
  driver.untilText("エラーログを送信しました。", 30);
  const auto rows = serviceRows("SELECT * FROM error_log");
  ASSERT_EQ(rows.size(), 1u);
  EXPECT_EQ(rows[0]["player_id"], CommonStatus::getId());
  EXPECT_EQ(rows[0]["value_1"], "45");
  EXPECT_EQ(winnings(), had);
  EXPECT_FALSE(gacha::Draw::load());
}

TEST_F(GachaTest, AResultThatCantBeSavedReleasesTheLockAndComesWithTheNextStart) {
  const ExpectedError unwritable("save file");
  openPage(0);
  // A folder in a file's place can't be written.
  for (const auto& group : save::groups()) {
    // Other groups stay writable, because the record of the draw must still be saved and found
    // again below.
    if (!save::isChara(group.number) && !save::isItem(group.number)) continue;
    const auto file = DataFolder::path() / (std::string("Orvith.Tavilon.Release") + group.file);
    std::filesystem::remove(file);
    std::filesystem::create_directory(file);
  }
  for (const auto type : {gacha::GACHA_TYPE_CHARA, gacha::GACHA_TYPE_ITEM}) {
    EXPECT_FALSE((gacha::Draw{.kind = {type}}.deliver()));
    // A failed delivery must free both locks too, while its record stays behind, marked as being
    // added.
    EXPECT_FALSE(CommonStatus::charaUpdateLockFlg || CommonStatus::itemUpdateLockFlg);
    EXPECT_TRUE(gacha::Draw::load().value().isBeingAdded);
  }
}

// Tries seeds until a draw of ten holds some equipment twice, and fails if none of the 200 does.
// The copy it meets is the earlier one in the list, whose hosei must be above 0 as well.
TEST_F(GachaTest, AClassDrawnTwiceShowsTwiceAsOwned) {
  for (int seed = 0; seed < 200; seed++) {
    engine::random::seed(seed);
    // The extra parentheses keep the macro from splitting the initialiser at its comma.
    ASSERT_TRUE((gacha::Draw{.kind = {gacha::GACHA_TYPE_ITEM}, .gachaNum = 10}.deliver()));
    const auto& items = GachaLotForItemScript::lotItems;
    for (const auto& item : items) {
      const auto isSame = [&](const auto& other) { return other->className == item->className; };
      if (item->itemType != ITEM_TYPE_MOCHIMONO || std::ranges::count_if(items, isSame) < 2) continue;
      EXPECT_GT(item->hosei, 0);
      return;
    }
  }
  FAIL() << "no equipment came twice";
}

TEST_F(GachaTest, TheRevealKeepsItsTimeUnlessItIsSkipped) {
  GachaLotScript::lotCharas = {CharaBase::create("Chara00044")};
  Scenes::load("GachaLot");
  driver.untilScene("GachaLot");
  driver.frames(148);
  EXPECT_FALSE(World::find("Syutyusen") || World::find("CharaNameText"));
  driver.frames(3);
  EXPECT_TRUE(World::find("Syutyusen"));
  // Joining the three texts also proves the last one empty: seven stars, the mark for new and
  // nothing after it.
  EXPECT_EQ(texts("CharaRareText") + texts("CharaNewText") + texts("CharaHoseiSetsumeiText"), "★★★★★★★NEW！");
  EXPECT_FALSE(World::find("ModoruButton"));
  driver.untilObject("ModoruButton", 51);

  // A character that is not new gets the hosei text instead of the mark. Each touch skips one
  // wait, first to that text, then to the button.
  GachaLotScript::lotCharas = {CharaBase::create("Chara00001", 1, 2)};
  open("GachaLot");
  driver.touch({});
  driver.untilText("補正値がプラスされました", 2);
  EXPECT_FALSE(World::find("CharaNewText"));
  driver.touch({});
  driver.untilObject("ModoruButton", 2);
}

TEST_F(GachaTest, TenResultsComeOnAFixedRhythm) {
  GachaLotScript::charaGachaType = gacha::CharaGachaType::Kamikourin;
  GachaLotScript::lotCharas.assign(10, CharaBase::create("Chara00001"));
  Scenes::load("GachaLot10Ren");
  driver.untilScene("GachaLot10Ren");
  // Counting starts once the scene is active. The frame numbers are exact, so a change in the
  // timing of the steps shows up here.
  const long start = Time::frame();
  driver.untilObject("10RenBox");
  EXPECT_EQ(Time::frame() - start, 101);
  driver.untilObject("ModoruButton");
  EXPECT_EQ(Time::frame() - start, 785);
  EXPECT_TRUE(World::find("10RenLastBox"));
}

TEST_F(GachaTest, PagesWrapAndLeaveOutTheHiddenOnes) {
  GachaSelectButtontScript::HideGachaNames = {"KamikourinGacha"};
  openPage(3);
  EXPECT_EQ(texts("GachaTitle"), "転校生ガチャ");
  driver.press("LeftButton");
  EXPECT_EQ(texts("GachaTitle"), "アイテムガチャ");
  driver.press("LeftButton");
  open("Gacha");
  EXPECT_EQ(texts("GachaTitle"), "ニューフェースガチャ");
  driver.press("SyousaiButton");
  driver.untilText("★7　", 3);
  EXPECT_LT(World::findAll("RecordText").size(), 30u);

  // With these four hidden no page is left, hence neither a draw button nor an arrow.
  GachaSelectButtontScript::HideGachaNames = {"TenkouseiGacha", "KamikourinGacha", "NewFacePickupGacha", "ItemGacha"};
  open("Gacha");
  EXPECT_FALSE(World::find("Gacha1Button") || World::find("RightButton"));
}

}  // namespace
