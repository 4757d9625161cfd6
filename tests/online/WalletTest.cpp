/*
 * Plays purchases and draws with stones against a service that runs in the test, and checks that
 * stones and items agree wherever a step is cut off. The fixture catches the game's popups: their
 * texts go to messages, and what closing one would do waits in retry until a test calls it.
 * Answers come as the World is stepped, so a test picks the moment of a cut by counting frames.
 * enter() stands for a new start, with a new ItemBox that reads the count from the service.
 */
#include <gtest/gtest.h>

#include "Unhooked.h"
#include "catalogue/Catalogue.h"
#include "catalogue/shop/Shop.h"
#include "core/CoreHooks.h"
#include "core/status/Player.h"
#include "drive/LoggedErrors.h"
#include "engine/net/Latency.h"
#include "model/ItemBox.h"
#include "model/ModelHooks.h"
#include "save/SaveManager.h"
#include "service/Home.h"

namespace {

/// A player whose stones lie on the service that the game starts.
class WalletTest : public testing::Test {
protected:
  void SetUp() override {
    // The callback is kept and not run, so the popup counts as open until the test calls retry. A
    // later popup replaces it.
    modelHooks.message = [this](const std::string& text, const std::string&, std::function<void()> closed) {
      messages.push_back(text);
      retry = std::move(closed);
    };
    coreHooks.popup = [](const std::string& text, const std::string& button, CoreHooks::Action closed) {
      modelHooks.message(text, button, std::move(closed));
      return Ref<GameObject>();
    };
    GameObject::make("Boad");
    CommonStatus::saveId("0123456789abcdef");
    enter();
  }
  void TearDown() override {
    // The box goes first, while the hooks it may call still stand. After that the hooks, which
    // hold this fixture's address, are put back.
    box.reset();
    modelHooks = before;
    CommonStatus::playerId.clear();
  }
  /// As at the start of the game.
  void enter() {
    box = std::make_unique<ItemBox>();
    box->loadIshiNum();
    wait();
  }
  /// Each request is answered in the frame after it.
  void wait() {
    for (int i = 0; i < 8; i++) World::step();
  }

  const Unhooked<CoreHooks> core_{coreHooks};
  const ModelHooks before = modelHooks;
  Home home;
  std::unique_ptr<ItemBox> box;
  std::vector<std::string> messages;
  std::function<void()> retry;
  bool paid = false;
};

TEST_F(WalletTest, StonesAreCountedOnTheServer) {
  EXPECT_TRUE(box->loadedIshiNum);
  EXPECT_FALSE(box->loading);
  EXPECT_EQ(box->getIshiNum(), 15);
  box->loadIshiNumForShopTypeKakin(3);
  wait();
  EXPECT_EQ(box->getIshiNum(), 18);
  box->loadIshiNumForGacha(5, "", [this] { paid = true; });
  wait();
  EXPECT_TRUE(paid);
  paid = false;
  // 15 + 3 - 5 leaves 13 stones, so a draw of 14 is refused and its callback doesn't run.
  box->loadIshiNumForGacha(14, "", [this] { paid = true; });
  wait();
  EXPECT_FALSE(paid);
  EXPECT_EQ(messages, (std::vector<std::string>{"ムーンストーンが3個増えました", "ムーンストーンが不足しています"}));
  enter();
  EXPECT_EQ(box->getIshiNum(), 13);
}

TEST_F(WalletTest, BuysWhatIsPricedInStones) {
  const ExpectedError expected("isn't sold for stones");
  const auto product = [](const char* name) { return catalogue::findRow<ShopItemRow>(name)->make(); };
  box->loadIshiNumForShopTypeIshi(product("ShopItem00050_20"));
  wait();
  EXPECT_EQ(box->getIshiNum(), 14);
  EXPECT_EQ(box->fiindItemForClassName("Item00050")->num, 23);
  box->loadIshiNumForShopTypeIshi(product("ShopItem00001_3"));
  wait();
  EXPECT_EQ(box->getIshiNum(), 14);
}

TEST_F(WalletTest, APurchaseCutOffAtAnyFrameLeavesTheStonesOrTheItem) {
  int unpaid = 0, finishedLater = 0;
  for (int frames = 0; frames < 8; frames++) {
    const auto cider = [&] { return box->fiindItemForClassName("Item00050")->num; };
    // Taken anew each round, as what earlier rounds bought stays.
    const int64_t stones = box->getIshiNum(), had = cider();
    box->loadIshiNumForShopTypeIshi(catalogue::findRow<ShopItemRow>("ShopItem00050_20")->make());
    for (int i = 0; i < frames; i++) World::step();
    const bool wasHandedOver = cider() > had;
    // Cuts the purchase off: the steps that follow run without a box, and the forgotten stores
    // make enter() read what was saved.
    box.reset();
    wait();
    SaveManager::forgetStores();
    messages.clear();
    enter();
    const int64_t paid = stones - box->getIshiNum();
    // Paid but not yet handed over at the cut: then the new start hands the 20 over and tells it
    // in one message.
    const bool isFinishedNow = paid == 1 && !wasHandedOver;
    EXPECT_EQ(cider() - had, 20 * paid) << "after " << frames << " frames";
    EXPECT_EQ(messages.size(), isFinishedNow ? 1u : 0u) << "after " << frames << " frames";
    unpaid += paid == 0;
    finishedLater += isFinishedNow;
  }
  // Without both kinds of cut among the eight rounds, the checks above would prove nothing about
  // them.
  EXPECT_GT(unpaid, 0);
  EXPECT_GT(finishedLater, 0);
}

TEST_F(WalletTest, TheNextPurchaseFinishesOneWhoseReplyWasLost) {
  const auto cider = [&] { return box->fiindItemForClassName("Item00050")->num; };
  const auto buy = [&] {
    box->loadIshiNumForShopTypeIshi(catalogue::findRow<ShopItemRow>("ShopItem00050_20")->make());
  };
  const int64_t had = cider();
  const ExpectedError lost("SIDFSTI-2: no reply in time");
  setLatency([request = 0]() mutable { return ++request == 3 ? 1000 : 0; });  // two reads, and the payment
  buy();
  for (int frame = 0; frame < 110 * Time::fps() && messages.empty(); frame++) World::step();
  setLatency({});
  box->loadIshiNumForGacha(5, "a draw in between");
  wait();
  // Three presses of buy pay twice: the first of these two finishes the lost purchase, which
  // brings the item to 20 more, and the second is a new one.
  for (const int total : {20, 40}) {
    buy();
    wait();
    EXPECT_EQ(cider() - had, total);
  }
  EXPECT_EQ(box->getIshiNum(), 15 - 2 - 5);
  ASSERT_EQ(messages.size(), 3u);
  EXPECT_EQ(messages[1], "中断されていた購入で\nストロベリーサイダーを入手しました！");
}

TEST_F(WalletTest, APaidPurchaseThatAnOlderGameNotedIsFinishedOnce) {
  box->loadIshiNumForGacha(1, "paid");  // in the column that it shared with the draws
  wait();
  const auto ciderAfterStartWith = [&](const char* note) {
    SaveManager::secureSave("PendingPurchase", note, SG_SUB_DATA);
    enter();
    EXPECT_EQ(SaveManager::secureLoadString("PendingPurchase", SG_SUB_DATA), "");
    return box->fiindItemForClassName("Item00050")->num;
  };
  // The note names the receipt, the item and the count to end with. No payment was made under
  // "unpaid", so 3 stay; "paid" sets 23, and reading the note again still gives 23 and not 43.
  EXPECT_EQ(ciderAfterStartWith("unpaid,Item00050,23,1"), 3);
  EXPECT_EQ(ciderAfterStartWith("paid,Item00050,23,1"), 23);
  EXPECT_EQ(ciderAfterStartWith("paid,Item00050,23,1"), 23);  // killed before the note was cleared
  EXPECT_EQ(messages, std::vector<std::string>{"中断されていた購入で\nストロベリーサイダーを入手しました！"});
}

TEST_F(WalletTest, ADrawWhoseReplyWasLostIsSubtractedWhenItIsFoundPaid) {
  const ExpectedError lost("SIDFG-2: no reply in time");
  setLatency([request = 0]() mutable { return ++request == 3 ? 1000 : 0; });  // two reads, and the payment
  box->loadIshiNumForGacha(5, "receipt");
  for (int frame = 0; frame < 110 * Time::fps() && messages.empty(); frame++) World::step();
  setLatency({});
  // The draw got no answer, so its receipt is looked up. Once it is found paid, its 5 stones are
  // taken from the 15.
  box->checkGachaReceipt("receipt", [this](bool isPaid) { paid = isPaid; });
  wait();
  EXPECT_TRUE(paid);
  EXPECT_EQ(box->getIshiNum(), 10);
}

TEST_F(WalletTest, APaidPurchaseIsHandedOverThoughTheServiceRefusesTheCopy) {
  CommonStatus::sureRyoku = -1;
  box->loadIshiNumForShopTypeIshi(catalogue::findRow<ShopItemRow>("ShopItem00050_20")->make());
  wait();
  EXPECT_EQ(box->fiindItemForClassName("Item00050")->num, 3);
  ASSERT_TRUE(retry);
  // Emptied before the call, so that a popup opened during it can set retry anew.
  std::exchange(retry, {})();
  wait();
  CommonStatus::sureRyoku = 0;
  EXPECT_EQ(box->fiindItemForClassName("Item00050")->num, 23);
  EXPECT_EQ(box->getIshiNum(), 14);
}

TEST_F(WalletTest, TheOverlayStandsDuringTheStoneLog) {
  const std::string address = Settings::text("service.address");
  Settings::set("service.address", "http://127.0.0.1:1");
  ItemBox::SaveServerIshiData(0, 1, 0);
  EXPECT_TRUE(World::find("Syorityu"));
  wait();
  EXPECT_FALSE(World::find("Syorityu"));
  Settings::set("service.address", address);
  // The address is back by now, and a retry that is still empty at the end shows that the second
  // try opened no popup.
  std::exchange(retry, {})();
  EXPECT_TRUE(World::find("Syorityu"));
  wait();
  EXPECT_FALSE(World::find("Syorityu"));
  EXPECT_FALSE(retry);
}

TEST_F(WalletTest, WithoutAConnectionTheStepIsRepeated) {
  const ExpectedError expected("LINFSTK-1");
  const std::string address = Settings::text("service.address");
  Settings::set("service.address", "http://127.0.0.1:1");
  box->loadIshiNumForShopTypeKakin(5);
  wait();
  EXPECT_EQ(box->getIshiNum(), 15);
  EXPECT_FALSE(box->loading);
  ASSERT_EQ(messages.size(), 1u);
  EXPECT_TRUE(messages[0].ends_with("LINFSTK-1"));
  Settings::set("service.address", address);
  retry();
  wait();
  EXPECT_EQ(box->getIshiNum(), 20);
}

}  // namespace
