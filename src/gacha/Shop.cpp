/*
 * Builds the shop scene, with a list of products that can be bought for stones. The list's script
 * waits one frame, checks the save data and then creates one row for each product named in the
 * catalogue. Each row gets its product from the list and fills in its own texts and button when it
 * starts. A purchase runs from the button through a question to buyMethod, which checks the limit
 * and leaves the rest to the item box. Products that are not sold for stones appear too, but their
 * button only opens a notice.
 */
#include "catalogue/shop/Shop.h"

#include "catalogue/Catalogue.h"
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Possessions.h"
#include "core/status/Version.h"
#include "menu/AudioScript.h"
#include "menu/IshiScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/ItemBox.h"
#include "online/CheckVersionScript.h"

// The scene "Shop".

namespace {

class ShopRecordScript : public OrvithMonoBehaviour {
public:
  std::shared_ptr<ShopItemBase> shopItem;

  void started() override {
    // The list must hand over the product before the row starts; all other methods use it without
    // a check.
    if (!shopItem) throw std::logic_error("no product is chosen");
    updateRecord();
  }

  void buyButtonPush() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Submit1();
    // Nothing is bought here. The question calls back into this row when it is confirmed, so the
    // row must still exist then.
    if (isForStones())
      YesNoPopupScript::create(std::string(shopItem->name) + "を購入します\nよろしいですか？", [this] { buyMethod(); });
    else
      TojiruPopupScript::create(
          "有料の商品は販売していません( ´∀｀)\nムーンストーンは、毎日の\nログインボーナスなどでもらえます");
  }

private:
  bool isForStones() const { return shopItem->buyType == ShopItemBase::BUY_TYPE_ISHI; }

  void updateRecord() {
    object().child("Slot/ItemImage")->get<Image>()->sprite = sprites::get(shopItem->item->getImagePath());
    screens::textOf(object(), "ItemText")->text = shopItem->name;
    screens::textOf(object(), "SetsumeiText")->text = shopItem->setsumei;
    const auto button = object().child("BuyButton");
    // The icon belongs to a price in stones, so it is hidden for other products.
    button->child("IshiImage")->setActive(isForStones());
    const auto price = screens::textOf(*button, "IshiNumText");
    if (isForStones()) {
      price->text = fmt::format("x{}", shopItem->buyIshiNum);
      return;
    }
    price->text = "非売品";
    price->color = palette::mist;
    // Without the icon the price takes the middle of the button and nearly its full width, 170 of
    // 190 units.
    price->object().setPosition({0, 0});
    price->object().setSize({170, 60});
    button->get<look::Plate>()->skin = look::Skin::Quiet;
    // Moves the name down from 40 to the middle of the row.
    object().child("ItemText")->setPosition({-30, 0});
  }

  void buyMethod() {
    // The item box must be tested first, because buyCheck uses it. Without one, the confirmed
    // purchase ends here without a message.
    if (CommonStatus::itemBox && buyCheck()) CommonStatus::itemBox->loadIshiNumForShopTypeIshi(shopItem);
  }

  bool buyCheck() const {
    const auto owned = CommonStatus::itemBox->fiindItemForClassName(shopItem->item->className);
    // An item that is not owned yet passes, and a maxNum of -1 means no limit. With a maxNum of 5,
    // owning 4 passes and owning 5 opens the popup.
    if (!owned || owned->maxNum == -1 || owned->num < owned->maxNum) return true;
    TojiruPopupScript::create("最大数に達しているため\nこれ以上の購入はできません");
    return false;
  }
};

class ShopListScript : public OrvithMonoBehaviour {
public:
  void started() override {
    CommonFunc::syorityuCreate();
    nextFrame(this, [this] {
      // Runs before the check of the save data, so that what syorityuCreate began is ended even
      // when no list follows.
      CommonFunc::syorityuDestory();
      if (screens::checkSaveData()) updateList();
    });
  }

  void pushKoukokuRoomButton() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Select1();
    SceneChanger::goSceneAsBackable("KoukokuRoom");
  }

  void pushTokuteiSyouhinButton() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Select1();
    screens::openPopup("Sonota/TokuteiSyouhinPopup");
  }

private:
  void updateList() {
    // Clears old rows first, so a repeated update does not double them and a disabled shop shows
    // an empty list.
    CommonFunc::DestroyChildren(&object());
    if (CommonStatus::shopDisable) {
      TojiruPopupScript::create("ショップは緊急停止中となります。申し訳ございません(´・ω・｀)");
      return;
    }
    // The rows appear in the order of the catalogue's row.
    for (const Name product : catalogue::findRow<ShopRow>("Shop00001")->shopItems) {
      const auto row = CommonFunc::createPrefab(&object(), "Shop/ShopListRecord");
      // This has to happen before the row's started, which throws without a product.
      row->get<ShopRecordScript>()->shopItem = catalogue::findRow<ShopItemRow>(product)->make();
    }
  }
};

// The script finds these children by name, and the image by the path Slot/ItemImage, so a new name
// must be changed in updateRecord too. The layout is that of a product for stones; updateRecord
// rearranges it for the others.
const DefineTemplate record("Shop/ShopListRecord", [](GameObject& root) {
  look::asPlate(root, {840, 150});
  look::picture(look::plate(root, "Slot", {-345, 0, 120, 120}, look::Skin::Field), "ItemImage", {0, 0, 80, 80}, "");
  look::text(root, "ItemText", {-30, 40, 470, 50}, "", look::Type::Heading);
  look::text(root, "SetsumeiText", {-30, -24, 470, 80}, "", look::Type::Small);
  const auto buy = look::plate(root, "BuyButton", {310, 0, 190, 110}, look::Skin::Primary);
  look::icon(buy, "IshiImage", {-50, 0}, "moon-stone");
  look::text(buy, "IshiNumText", {28, 0, 100, 60}, "", look::Type::Heading, Align::Center);
  // Adds the row's script to the root, where updateList looks for it to set the product.
  buy->object().add<Button>()->listen(root.add<ShopRecordScript>().get(), &ShopRecordScript::buyButtonPush);
});

const DefineScene scene("Shop", [] {
  const auto screen = screens::sharedSubMenu("ショップ", "night", "ItemMenu");
  screen.canvas->add<CheckVersionScript>()->appVerCheck = true;
  IshiScript::build(screen);

  const auto [head, middle, foot] = look::strips(screen.body, {200, 0, 100});
  const auto counter = look::plate(head, "Counter", {0, 0, 860, 200}, look::Skin::Window);
  look::picture(counter, "Keeper", {-290, 0, 230, 180}, "AA/モナー");
  look::text(counter, "Greeting", {120, 0, 560, 130}, "いらっしゃいモナ！\n旅に役立つ品がそろってるモナ。");
  // Both buttons at the foot report to this script, so the list is built before them.
  const auto script = look::list(middle, "ShopList")->add<ShopListScript>().get();
  look::button(foot, "KoukokuRoomButton", {-218, 0, 424, 100}, "やすらぎの部屋", look::Skin::Normal, "play")
      ->listen(script, &ShopListScript::pushKoukokuRoomButton);
  look::button(foot, "TokuteiSyouhinButton", {218, 0, 424, 100}, "特定商取引法の表記", look::Skin::Quiet)
      ->listen(script, &ShopListScript::pushTokuteiSyouhinButton);
});

}  // namespace
