/*
 * Buys in the shop with the fixture's 100 stones and checks the price, the limit, the notice for
 * money products and the closed shop.
 */
#include "gacha/GachaTest.h"

#include "core/status/Version.h"

namespace {

class ShopTest : public GachaTest {
protected:
  // The flag is static and would otherwise close the shop for later tests.
  ~ShopTest() override { CommonStatus::shopDisable = false; }

  /// Counted from 1.
  void pressBuy(size_t product) {
    World::findAll("BuyButton").at(product - 1)->get<Button>()->click();
    driver.frames(1);
  }
  void buy(size_t product) {
    pressBuy(product);
    driver.press("YesNoPopupYesButton");
    driver.frames(10);
  }
};

// Product 11 costs 10 stones, so two purchases leave 90 and then 80. The third is refused at the
// limit of two, and the server's count must still be 80.
TEST_F(ShopTest, SellsForStonesUpToTheMaximum) {
  open("Shop");
  ASSERT_GT(World::findAll("ShopListRecord").size(), 11u);
  for (const char* left : {"x90", "x80"}) {
    buy(11);
    acknowledge("購入が完了しました");
    EXPECT_EQ(texts("IshiNum"), left);
  }
  buy(11);
  acknowledge("最大数に達しているため\nこれ以上の購入はできません");
  EXPECT_EQ(owned("Item00002"), 2);
  EXPECT_EQ(serverStones(), 80);
}

TEST_F(ShopTest, AProductPricedInMoneyOnlyShowsANotice) {
  open("Shop");
  const int64_t had = winnings();
  pressBuy(1);
  driver.untilText("有料の商品は販売していません", 1);
  EXPECT_FALSE(World::find("YesNoPopup"));
  EXPECT_EQ(serverStones(), 100);
  EXPECT_EQ(winnings(), had);
}

TEST_F(ShopTest, IsEmptyWhenTheServiceHasClosedIt) {
  CommonStatus::shopDisable = true;
  open("Shop");
  acknowledge("ショップは緊急停止中となります。申し訳ございません(´・ω・｀)");
  EXPECT_FALSE(World::find("ShopListRecord"));
  driver.press("KoukokuRoomButton");
  driver.untilScene("KoukokuRoom", 5);
}

}  // namespace
