// Games that end while the service's reply is missing. The next start finishes what was begun, once.
#include "core/status/Possessions.h"
#include "core/status/Settings.h"
#include "core/status/Story.h"
#include "events/tower/CrisFloorMainScript.h"
#include "events/tower/KeihinKoukanPopupScript.h"
#include "menu/ScreenKit.h"
#include "start/SharedServiceTest.h"

namespace {

class Interrupted : public SharedServiceTest {
protected:
  // An item that has been used up may be gone from the box, so a missing one counts as 0.
  static int64_t count(const char* className) {
    const auto item = CommonStatus::itemBox->fiindItemForClassName(className);
    return item ? item->num : 0;
  }
};

TEST_F(Interrupted, APrizeIsPaidAndHandedOverOnce) {
  const ExpectedError unreadable("no purchase: [{");
  CristalStatus& tower = CommonStatus::_CristalStatus;
  const auto enterLobby = [&] {
    // Forgets the local tower data, so what is checked afterwards must have been loaded from the
    // service again.
    tower = {};
    Scenes::load("Field00048");
  };
  play();
  CommonStatus::setAndSaveFieldOnlineFlg(false);  // the proxy has no rooms
  tower.IsDataLoaded = true;
  tower.GiveBp = 2000;
  CrisFloorMainScript::UpdateCrisUserData("receipt", 0, 0, [] { CrisFloorMainScript::LoadCrisMyData([] {}); });
  game->frames(10);
  int prizes = 0;
  // The purchase fails in three ways: the request is lost, the reply is lost, or the reply's text
  // is unusable. The player must end up with the same prizes and points each time.
  for (const auto& [loss, says] :
       {std::pair(Proxy::Loss::Request, "更新に失敗しました"), std::pair(Proxy::Loss::Reply, "更新に失敗しました"),
        std::pair(Proxy::Loss::Text, "Code:BCI")}) {
    screens::openPopup("Keihin/KeihinKoukanPopup")->get<KeihinKoukanPopupScript>()->KeihinShopType = 1;
    game->frames(20);
    game->press("BPButton");
    for (int i = 0; i < 2; i++) game->press("PlusButton");
    proxy.block("BuyCrisItem", loss);
    game->press("BuyButton");
    game->press("YesNoPopupYesButton");
    game->untilText(says, 60);
    // Closing the popup sends the purchase again. The refusal keeps it from being settled in this
    // session, so it is still open at the next start.
    proxy.block("BuyCrisItem", Proxy::Loss::Refusal);
    game->press("TojiruPopupButton");
    acknowledge("断られて");
    EXPECT_EQ(count("Item00060"), prizes);
    prizes += 3;

    play();
    proxy.unblock("BuyCrisItem");
    enterLobby();
    acknowledge("中断されていた景品交換で\n食べごたえキノコを入手しました！");
    EXPECT_EQ(count("Item00060"), prizes);
    // Each round buys 3 at 120 points, so the 2000 shrink to 1640, 1280 and 920. A purchase that
    // was charged twice would show here.
    EXPECT_EQ(tower.Bp, 2000 - 120 * prizes);
    Scenes::load("Sonota");
    game->frames(2);
  }
  // One more visit with nothing open must load the data and hand over nothing.
  enterLobby();
  game->frames(30);
  EXPECT_TRUE(tower.IsDataLoaded);
  EXPECT_FALSE(World::find("TojiruPopup"));
}

TEST_F(Interrupted, ACraftGivesItsProductForItsMaterials) {
  play();
  for (const auto& [className, num] : {std::pair("Item10005", 3), std::pair("Item10102", 1), std::pair("Item10101", 1)})
    CommonStatus::itemBox->addItem(*ItemBase::create(className, num));
  // The copy now holds the materials, so the restart below also shows that the merge does not
  // bring them back.
  finish(ServerCopy::saveUserDataForNCMB);
  const int64_t drinks = count("Item00050");
  Scenes::load("ItemGousei");
  game->frames(30);
  game->press("RecipeButton");
  game->press("GouseiButton");
  proxy.block("InsertUserDataNoIshi");
  game->press("YesNoPopupYesButton");
  game->untilText("もう一度通信します。", 60);

  play();
  EXPECT_EQ(count("Item10005"), 0);
  proxy.unblock("InsertUserDataNoIshi");
  Scenes::load("ItemGousei");
  acknowledge("が完成した！");
  EXPECT_EQ(std::tuple(count("Item10005"), count("Item00050")), std::tuple(0, drinks + 10));
}

TEST_F(Interrupted, ASpentCartridgeDoesNotComeBackFromTheCopy) {
  play();
  CommonStatus::itemBox->addItem(*ItemBase::create("Item10201", 2));
  finish(ServerCopy::saveUserDataForNCMB);
  CommonStatus::itemBox->fiindItemForClassName("Item10201")->syouhiDec(1);
  // The copy still says 2, but the start must keep the 1 that is left after use.
  play();
  EXPECT_EQ(count("Item10201"), 1);
}

}  // namespace
