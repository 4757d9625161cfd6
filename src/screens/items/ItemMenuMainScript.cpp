/*
 * Leads from the item menu to the shop, the item list and crafting, and gives a reward for
 * sharing. The three entries go through the bottom bar, which changes the scene. The balloon
 * beside the share button serves as the sign that the reward is still open: it decides whether a
 * push is followed by a wait, and it is hidden once the item is owned.
 */
#include "core/CommonFunc.h"
#include "core/status/Possessions.h"
#include "core/status/Version.h"
#include "menu/BottomButtonsScript.h"
#include "menu/HubMenu.h"
#include "menu/TojiruPopupScript.h"
#include "model/ItemBox.h"
#include "online/TweetFuncScript.h"

namespace {

constexpr const char* shareReward = "Item01222";

/// The scene "ItemMenu": the way to the shop, the item list and crafting, and the share button with its one reward.
class ItemMenuMainScript : public OrvithMonoBehaviour {
public:
  Ref<BottomButtonsScript> bar;
  /// Points at the share button until the reward is owned.
  Ref<GameObject> hukidashiObj;

  void pushShopButton() { bar->push("Shop"); }
  void pushItemButton() { bar->push("Item"); }
  void pushItemGouseiButton() { bar->push("ItemGousei"); }

  void pushTweetButton() {
    if (!CommonFunc::singleTouchCheck()) return;
    // Finds the share script by the button's name, so the name here and in the scene must agree.
    World::find("TweetButton")
        ->get<TweetFuncScript>()
        ->Share("「タビロン」をプレイ中！", CommonStatus::getAppUrl(), 1, true);
    // Read once and captured, so that the cover is removed exactly when it was created, even if
    // the balloon changes in between.
    const bool waits = hukidashiObj->isActive();
    if (waits) CommonFunc::syorityuCreate();
    // Waits 2 while the balloon is shown and 0 otherwise; the grant is tried in both cases.
    after(this, waits ? 2 : 0, [this, waits] {
      if (waits) CommonFunc::syorityuDestory();
      grantReward();
    });
  }

  void started() override {
    hukidashiObj = World::find("Hukidashi");
    // Without an item box the balloon stays, as the reward can't be ruled out.
    if (CommonStatus::itemBox && CommonStatus::itemBox->ExistsItem(shareReward)) hukidashiObj->setActive(false);
  }

private:
  void grantReward() {
    // Checks again at the time of granting, because several pushes may be waiting and the item
    // must be added just once.
    if (!CommonStatus::itemBox || CommonStatus::itemBox->ExistsItem(shareReward)) return;
    const auto item = ItemBase::create(shareReward, 1);
    CommonStatus::itemBox->addItem(*item);
    TojiruPopupScript::create(item->name + "を手に入れた！");
    hukidashiObj->setActive(false);
  }
};

const DefineScene scene("ItemMenu", [] {
  const auto screen = look::screen({.title = "アイテム", .scenery = "forest", .hasBottomBar = true});
  const auto script = screen.canvas->add<ItemMenuMainScript>().get();
  script->bar = BottomButtonsScript::build(screen, "ItemMenu");
  const auto [main, foot] = look::strips(screen.body, {0, 170});

  HubMenu menu(main, {"AA/しぃ", "旅のしたくはできた？", ELE_NONE}, HubMenu::heightOf(3));
  menu.add("ItemButton", {"Icon/bag", "アイテム一覧", "持っているものを使う・装備する"})
      ->listen(script, &ItemMenuMainScript::pushItemButton);
  menu.add("ItemGouseiButton", {"Icon/sword", "アイテム合成", "集めた材料から武器や薬をつくる"})
      ->listen(script, &ItemMenuMainScript::pushItemGouseiButton);
  menu.add("ShopButton", {"Icon/coin", "ショップ", "ムーンストーンでお買いもの"})
      ->listen(script, &ItemMenuMainScript::pushShopButton);

  const auto share =
      look::button(foot, "TweetButton", {0, -32, 520, 100}, "みんなにシェア", look::Skin::Normal, "speech");
  share->object().add<TweetFuncScript>();
  share->listen(script, &ItemMenuMainScript::pushTweetButton);
  // The start looks this object up by name and uses it unchecked, so it has to exist.
  look::balloon(foot, "Hukidashi", {0, 10}, "シェアすると武器がもらえるよ！");
});

}  // namespace
