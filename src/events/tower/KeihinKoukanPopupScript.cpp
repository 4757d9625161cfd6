/*
 * Sells items for battle points through two popups. The list shows the prizes of one seller, and a
 * tap on a price opens the quantity popup for that prize. There the purchase is checked and
 * confirmed, then paid through PrizeExchange, after which the points are lowered, the game is
 * saved and BuyedAct redraws the balance in the list. Both popups read the same balance, the one
 * in the shared tower status. The templates build the layouts and connect the buttons to the
 * scripts.
 */
#include "events/tower/KeihinKoukanPopupScript.h"

#include "core/CommonFunc.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "events/UtilityEvents.h"
#include "events/tower/PrizeExchange.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/ItemBox.h"
#include "online/ServerCopy.h"

using screens::buttonOf;
using screens::textOf;

namespace {

using KeihinItem = KeihinKoukanPopupScript::KeihinItem;
int& points = CommonStatus::_CristalStatus.Bp;

// Each row holds seller, item, price and the most that may be owned; without the last it is 999.
// So Item00511 costs 200 and may be owned 999 times, while Item16003 costs 3000 and may be owned
// once. The tap callbacks keep references to these rows, so the table has to outlive the popups.
constexpr KeihinItem prizes[] = {
    {0, "Item10277", 800},       // S-RAM
    {0, "Item00511", 200},       // テトロドキシン
    {0, "Item16003", 3000, 1},   // ミュージックプレイヤー
    {0, "Item00049", 5600, 1},   // ニトロボム
    {0, "Item01245", 10000, 1},  // 終末の書
    {1, "Item00060", 120},       // 食べごたえキノコ
    {1, "Item00068", 180},       // プレミアムモララチョコ
    {1, "Item00062", 350},       // 世界樹の葉
    {1, "Item00061", 1200},      // エネルギータンク
    {1, "Item00504", 1500},      // 超神水
    {1, "Item00070", 150},       // サンドイッチ
    {2, "Item01251", 120, 1},    // 赤えのぐ
    {2, "Item01252", 120, 1},    // 青えのぐ
    {2, "Item01253", 120, 1},    // 緑えのぐ
    {2, "Item01254", 120, 1},    // 黄えのぐ
    {2, "Item01255", 120, 1},    // みずいろえのぐ
    {3, "Item01256", 120, 1},    // ちゃいろえのぐ
    {3, "Item01257", 120, 1},    // 黒えのぐ
    {3, "Item01258", 120, 1},    // 白えのぐ
    {3, "Item01259", 250, 1},    // 神秘のえのぐ
    {3, "Item01260", 250, 1},    // 伝説のえのぐ
};

/// "Keihin/BuyNumPopup": how many of a prize. The points are paid at the service before the items are added.
class BuyNumPopupScript : public OrvithMonoBehaviour {
public:
  // The template "Keihin/BuyNumPopup" sets these references, and Init writes through them without
  // a check, so the script works only on an object built from it.
  Ref<Image> itemImage;
  Ref<Text> itemNameText, syojiNumText, itemSetsumeiText, buyNumText, syojiBPText;
  Ref<Button> buyButton;
  // Called without a check for being empty, so the opener has to set it before a purchase can end.
  std::function<void()> BuyedAct;

  // Has to run before the other methods, which use item_ and the prize's price and limit.
  void Init(const KeihinItem& prize) {
    keihinItem_ = prize;
    item_ = newItem(prize.itemClassName, 1);
    itemImage->sprite = CommonFunc::getSprite(item_->getImagePath());
    itemNameText->text = item_->name;
    itemSetsumeiText->text = item_->itemType == ITEM_TYPE_MOCHIMONO ? item_->getListSetsumei()
                             : item_->itemType == ITEM_TYPE_ROM     ? item_->getRomSetsumeiText()
                                                                    : std::string(item_->setsumei);
    refresh();
  }

  /// Wraps between 1 and 99.
  void count(int step) {
    // One down from 1 gives (0 - 1 + 99) % 99 + 1 = 99, and one up from 99 gives (98 + 1 + 99) %
    // 99 + 1 = 1. The added 99 keeps the left side of % from being negative.
    buyNum_ = (buyNum_ - 1 + step + 99) % 99 + 1;
    refresh();
  }

  void buy() {
    if (points < price())
      TojiruPopupScript::create("BPがたりません(´・ω・｀)");
    else if (owned() + buyNum_ >= keihinItem_.MaxSyojiNum && owned() > 0)
      TojiruPopupScript::create("このアイテムはこれ以上所持できません");
    else
      YesNoPopupScript::create(item_->name + "を交換しますか？", [self = Ref(this)] {
        // The popup may be gone by the time the question is answered; then nothing is paid.
        if (self) self->pay();
      });
  }

  void close() { object().destroy(); }

private:
  int price() const { return keihinItem_.Bp * buyNum_; }
  // An item that isn't in the box counts as 0.
  int64_t owned() const {
    const auto item = CommonStatus::itemBox->fiindItemForClassName(item_->className);
    return item ? item->num : 0;
  }

  // Redraws what depends on the count, the stock or the points, and sets whether the buy button
  // can be pressed.
  void refresh() {
    const int left = points - price();
    syojiNumText->text = fmt::format("{} → {}", owned(), owned() + buyNum_);
    buyNumText->text = std::to_string(buyNum_);
    syojiBPText->text = left < 0 ? fmt::format("所持BP {} → <color=red>{}</color>", points, left)
                                 : fmt::format("所持BP {} → {}", points, left);
    // The first obstacle that applies becomes the button's label. With a limit of 1, owning 1
    // gives "品切れ", and owning none but asking for 2 gives "品不足". With 500 points, three at 200
    // leave -100 and give "BP不足".
    const char* obstacle = keihinItem_.MaxSyojiNum <= owned()            ? "品切れ"
                           : keihinItem_.MaxSyojiNum < owned() + buyNum_ ? "品不足"
                           : left < 0                                    ? "BP不足"
                                                                         : nullptr;
    buyButton->interactable = !obstacle;
    textOf(buyButton->object(), "Text")->text = obstacle ? obstacle : "交換ッ！";
  }

  void pay() {
    // The points are compared again because they may have changed while the question was open.
    if (points < price()) {
      TojiruPopupScript::create("もってるBPが足りないよ～");
      return;
    }
    // One exchange can be pending at a time, so an older one is finished in place of this one. The
    // number chosen here is then not bought and nothing is subtracted here; the popup closes, and
    // the player can choose again.
    if (PrizeExchange::isPending())
      PrizeExchange::resume([self = Ref(this)] {
        self->BuyedAct();
        self->close();
      });
    else
      PrizeExchange::start(keihinItem_.itemClassName, buyNum_, price(), [self = Ref(this)] { self->paid(); });
  }

  void paid() {
    // The service has booked the payment and the prize is in the box by now. The shown balance
    // follows here, before the save and before BuyedAct redraws it.
    points -= price();
    ServerCopy::AutoSaveUserDataNoIshiToDerevDB([self = Ref(this)] {
      self->BuyedAct();
      TojiruPopupScript::create(self->item_->name + "を入手しました！");
      self->close();
    });
  }

  KeihinItem keihinItem_{};
  std::shared_ptr<ItemBase> item_;
  // From 1 to 99, kept there by count.
  int buyNum_ = 1;
};

const DefineTemplate shop("Keihin/KeihinKoukanPopup", [](GameObject& root) {
  const auto script = root.add<KeihinKoukanPopupScript>();
  const auto window = look::popup(root, "KeihinWindow", {0, 120, 860, 1160}, "景品交換所");
  const auto purse = look::plate(window, "Purse", {0, 450, 420, 90}, look::Skin::Field);
  look::icon(purse, "Icon", {-160, 0}, "coin");
  script->myBPText = look::text(purse, "MyBPText", {30, 0, 300, 70}, "", look::Type::Number, Align::Right);
  script->keihinList = look::list(look::anchored(window, "ListArea", 30, 195, 30, 25), "KeihinList", {}, 8);
  screens::onTap(look::closeButton(window), [script] { script->close(); });
});

// One row of the list. KeihinKoukanPopupScript::started finds the children by these names and
// fills in the empty texts and the picture, so a renamed child has to be renamed there too.
const DefineTemplate record("Keihin/KeihinRecord", [](GameObject& root) {
  look::asPlate(root, {800, 170});
  look::picture(root, "KeihinImage", {-335, 0, 100, 100}, "");
  look::text(root, "Label", {-55, 52, 430, 50}, "", look::Type::Heading)->wraps = false;
  look::text(root, "SetsumeiText", {-55, -24, 430, 100}, "", look::Type::Small);
  look::button(root, "BPButton", {280, 0, 220, 110}, "", look::Skin::Primary);
});

const DefineTemplate quantity("Keihin/BuyNumPopup", [](GameObject& root) {
  using look::Type;
  const auto script = root.add<BuyNumPopupScript>();
  const auto window = look::popup(root, "BuyNumWindow", {0, 100, 800, 860});
  script->itemImage = look::picture(window, "ItemImage", {-270, 310, 150, 150}, "");
  script->itemNameText = look::text(window, "ItemNameText", {90, 345, 520, 60}, "", Type::Heading);
  look::text(window, "SyojiLabel", {-105, 275, 130, 50}, "所持数", Type::Small);
  script->syojiNumText = look::text(window, "SyojiNumText", {150, 275, 400, 50}, "");
  const auto card = look::plate(window, "SetsumeiCard", {0, 110, 700, 210});
  script->itemSetsumeiText = look::text(card, "ItemSetsumeiText", {0, 0, 650, 180}, "");
  screens::onTap(look::iconButton(window, "MinusButton", {-170, -80}, "minus"), [script] { script->count(-1); });
  screens::onTap(look::iconButton(window, "PlusButton", {170, -80}, "plus"), [script] { script->count(1); });
  script->buyNumText = look::text(window, "BuyNumText", {0, -80, 200, 90}, "", Type::Number, Align::Center);
  script->syojiBPText = look::text(window, "SyojiBPText", {0, -190, 700, 60}, "", Type::Heading, Align::Center);
  // Its label stays empty until refresh writes either the call to buy or the obstacle.
  script->buyButton = look::button(window, "BuyButton", {-180, -325, 340, 110}, "", look::Skin::Primary);
  screens::onTap(script->buyButton, [script] { script->buy(); });
  screens::onTap(screens::backButton(window, "CancelButton", {180, -325, 340, 110}, "やめる"),
                 [script] { script->close(); });
});

}  // namespace

// Builds the rows once, so KeihinShopType has to be set before this runs; a later change doesn't
// alter the list.
void KeihinKoukanPopupScript::started() {
  bpTextRefresh();
  for (const KeihinItem& prize : prizes) {
    if (prize.shopType != KeihinShopType) continue;
    // Made just to read its name, picture and description; it never enters the item box.
    const auto item = newItem(prize.itemClassName, 1);
    const auto row = CommonFunc::createPrefab(keihinList, "Keihin/KeihinRecord");
    row->child("KeihinImage")->get<Image>()->sprite = CommonFunc::getSprite(item->getImagePath());
    textOf(*row, "Label")->text = item->name;
    textOf(*row, "SetsumeiText")->text = item->setsumei;
    textOf(*row, "BPButton/Text")->text = fmt::format("{} BP", prize.Bp);
    // prize refers to an entry of the static table, not to a loop copy, so the reference is still
    // valid when the button is tapped later.
    screens::onTap(buttonOf(*row, "BPButton"), [self = Ref(this), &prize] {
      const auto popup = screens::openPopup("Keihin/BuyNumPopup")->get<BuyNumPopupScript>();
      popup->BuyedAct = [self] { self->bpTextRefresh(); };
      popup->Init(prize);
    });
  }
}

void KeihinKoukanPopupScript::bpTextRefresh() { myBPText->text = fmt::format("{} BP", points); }

void KeihinKoukanPopupScript::close() {
  AudioScript::startSE_Modoru1();
  object().destroy();
  // Optional, unlike BuyedAct of the quantity popup.
  if (closeedAct) closeedAct();
}
