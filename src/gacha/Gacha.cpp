/*
 * Builds the scene in which the player picks a gacha and draws from it. One hidden page is made
 * for each row of `pages`, with a banner, a details button and two draw buttons, and handed to the
 * select script, which reports back through `pageShown`. A draw button passes its page's kind and
 * count to the single GachaScript, which runs the payment and the draw. Each banner also holds a
 * Showcase that cycles through the pool entries picked by `featured`, so what is advertised comes
 * from the same pool that the kind draws from.
 */
#include "core/CommonFunc.h"
#include "core/look/Motion.h"
#include "gacha/GachaScript.h"
#include "gacha/GachaSelectButtontScript.h"
#include "gacha/GachaStage.h"
#include "gacha/GachaSyousaiButtonScript.h"
#include "gacha/PrizeBox.h"
#include "menu/BottomButtonsScript.h"
#include "menu/IshiScript.h"
#include "menu/ScreenKit.h"
#include "model/CharaBase.h"
#include "model/ItemBase.h"
#include "online/CheckVersionScript.h"

// How the scene "Gacha" looks.

namespace {

using namespace gacha;

struct Page {
  /// The service hides a page by this name.
  const char* name;
  const char *title, *slogan;
  Kind kind;
};
// The pages reach the select script in this order. The item page leaves `charaGachaType` at its
// default, which `Kind::pool` doesn't look at for items.
constexpr Page pages[] = {
    {"TenkouseiGacha", "転校生ガチャ", "あたらしい なかまが やってくる！", {GACHA_TYPE_CHARA, CharaGachaType::Nomal}},
    {"KamikourinGacha",
     "神降臨ガチャ",
     "★6と★7は えりすぐりの神々だけ！",
     {GACHA_TYPE_CHARA, CharaGachaType::Kamikourin}},
    {"NewFacePickupGacha",
     "ニューフェースガチャ",
     "12体の新顔が 出やすい！",
     {GACHA_TYPE_CHARA, CharaGachaType::NewFacePickup}},
    {"ItemGacha", "アイテムガチャ", "武器や防具、わざのROMが手に入る！", {GACHA_TYPE_ITEM}},
};

/// The rarest entries, or those that the pool holds several times.
std::vector<const Entry*> featured(const Pool& pool) {
  // Both lists point into the pool, so it has to outlive them; the pools behind `Kind::pool` are
  // static and do.
  std::vector<const Entry*> rarest, repeated;
  for (size_t i = 0; i < pool.size(); i++) {
    // Pools are sorted with the rarest first, so entry 0 has the highest rarity there is.
    if (pool[i].rare == pool[0].rare) rarest.push_back(&pool[i]);
    // Copies of a class share rarity and name and therefore sort together, so a look at the last
    // listed entry is enough to list each once. Ten copies in a row give one entry: the second
    // copy adds it, and the third to tenth find it listed.
    const bool isListed = !repeated.empty() && repeated.back()->className == pool[i].className;
    if (i > 0 && pool[i].className == pool[i - 1].className && !isListed) repeated.push_back(&pool[i]);
  }
  // One repeated class is enough to drop the rarest from the showcase. The new-face pool takes
  // this way, since its 12 new faces stand in it ten times each.
  return repeated.empty() ? rarest : repeated;
}

/// Shows the featured entries of a page in turn.
class Showcase : public Component {
public:
  static void build(look::Parent parent, Kind kind) {
    const auto showcase = look::group(parent, "Showcase", {})->add<Showcase>();
    showcase->isItem_ = kind.isItem();
    showcase->entries_ = featured(kind.pool());
    // An item floats beside the machine.
    const Vec2 at = kind.isItem() ? Vec2{270, -110} : Vec2{0, -20};
    showcase->halo_ = halo(showcase, at, kind.isItem() ? 280 : 560, 7);
    showcase->halo_->strength = 0.7f;
    showcase->place_ = look::group(showcase, "Featured", {at.x, at.y});
    // The holders of all entries are children of `place_`, so the bobbing carries on unbroken when
    // one replaces another.
    showcase->place_->add<look::Bobs>()->seconds = 2;
    const auto band = look::plate(showcase, "FeaturedPlate", {0, -300, 560, 70}, look::Skin::Window);
    showcase->name_ = look::text(band, "FeaturedText", {0, 0, 510, 50}, "", look::Type::Heading, Align::Center);
  }

  // Runs whenever the page comes into view, so the player sees a fresh entry at once instead of
  // the rest of an old interval. Without `name_` the build isn't finished and there is nothing to
  // fill yet.
  void activated() override {
    if (name_) showNext();
  }
  // An entry stays for 2.5 seconds. In the last of them, the first frame with less than 1 second
  // left prepares the successor, and `coming_` keeps later frames from making it again.
  void frame() override {
    left_ -= Time::delta();
    if (left_ <= 0)
      showNext();
    else if (left_ < 1 && !coming_)
      makeNext();
  }

private:
  // `next_` only grows and the remainder wraps it: with 12 entries, 12 leads back to entry 0. The
  // list must not be empty.
  const Entry& next() const { return *entries_[next_ % entries_.size()]; }

  /// Ahead, since drawing a creature and making its texture is too much for one frame.
  void makeNext() {
    coming_ = look::group(place_, "Holder", {});
    // Inactive until `showNext` swaps it in, so it isn't seen beside the entry that is still on
    // show.
    coming_->setActive(false);
    coming_->add<look::Appears>();
    if (isItem_) {
      look::picture(coming_, "Image", {0, 0, 200, 200}, ItemBase::create(next().className, 1)->getImagePath());
    } else {
      const auto chara = CharaBase::create(next().className);
      creaturePicture(coming_, chara->getImagePath(), chara->ele, 470);
    }
  }

  void showNext() {
    left_ = 2.5f;
    // Nothing is prepared on the first showing, or when the page is activated with more than a
    // second left, so the picture is then made on the spot.
    if (!coming_) makeNext();
    // Name, rarity and halo are read before `next_` moves on. `makeNext` used the same index, so
    // they belong to the picture that appears now.
    name_->text = fmt::format("<color=yellow>★{}</color> {}", next().rare, next().name);
    halo_->rare = next().rare;
    if (shown_) shown_->destroy();
    // The exchange also empties `coming_`, which lets `frame` prepare the following entry.
    shown_ = std::exchange(coming_, {});
    shown_->setActive(true);
    next_++;
  }

  bool isItem_ = false;
  std::vector<const Entry*> entries_;
  size_t next_ = 0;
  float left_ = 0;
  Ref<Halo> halo_;
  Ref<GameObject> place_, shown_, coming_;
  Ref<Text> name_;
};

// Stage and showcase go into the clipped view, 8 units inside the parent. The frame and the sign
// are children of the parent itself, so the clipping doesn't cut them.
void addBanner(const Ref<GameObject>& parent, const Page& page) {
  const auto view = look::anchored(parent, "Banner", 8, 8, 8, 8);
  view->add<ClipsDrawing>();
  const auto center = look::group(view, "Center", {0, -40});
  GachaStage::build(center, {}, page.kind)->showOpen();
  Showcase::build(center, page.kind);
  const Vec2 size = parent->size();
  look::plate(parent, "Edge", {0, 0, size.x, size.y}, look::Skin::Frame);

  const auto sign = look::plate(parent, "Sign", {0, size.y / 2 - 104, 740, 160}, look::Skin::Window);
  look::text(sign, "GachaTitle", {0, 28, 680, 76}, page.title, look::Type::Title, Align::Center);
  look::text(sign, "Slogan", {0, -38, 680, 46}, page.slogan, look::Type::Body, Align::Center);
}

// `gachaNum` is meant to be 1 or 10: anything but 10 gets the look, place and label of the single
// draw.
Ref<Button> drawButton(look::Parent parent, const Ref<GachaScript>& script, Kind kind, int gachaNum) {
  const bool isTen = gachaNum == 10;
  const auto plate =
      look::plate(parent, isTen ? "Gacha10RenButton" : "Gacha1Button", {isTen ? 218.0f : -218, -8, 424, 160},
                  isTen ? look::Skin::Primary : look::Skin::Normal);
  look::text(plate, "Text", {0, 30, 380, 60}, isTen ? "10連ガチャ" : "1回ガチャ", look::Type::Heading, Align::Center);
  look::icon(plate, "Stone", {-44, -30}, "moon-stone");
  // The price comes from `Draw::cost`, which GachaScript also charges, so label and payment can't
  // drift apart: 5 stones for one draw, 45 for ten.
  look::text(plate, "Cost", {50, -30, 120, 56}, fmt::format("x{}", Draw{.gachaNum = gachaNum}.cost()),
             look::Type::Heading);
  const auto button = plate->object().add<Button>();
  // Captures copies, because the tap comes long after this function has returned.
  button->listen([=] { script->pushGacha(kind, gachaNum); });
  return button;
}

Ref<GameObject> addPage(look::Parent parent, const Ref<GachaScript>& script, const Page& page) {
  const auto root = look::anchored(parent, page.name, 0, 0, 0, 0);
  // Hidden from the start, so that the pages, which all fill the same body, don't show on top of
  // each other.
  root->setActive(false);
  const auto [banner, middle, foot] = look::strips(root, {0, 100, 176});
  addBanner(banner, page);
  const auto details = look::button(middle, "SyousaiButton", {300, 0, 260, 100}, "詳細", look::Skin::Quiet, "search");
  const auto detailsScript = details->object().add<GachaSyousaiButtonScript>();
  detailsScript->kind = page.kind;
  details->listen(detailsScript.get(), &GachaSyousaiButtonScript::push);
  drawButton(foot, script, page.kind, 1);
  // The badge promises one result of ★5 or more. That rests on the lot `Tenth`, whose bands give
  // no rarity below 5, so the text and `tenthBands` have to change together.
  const auto badge = look::plate(drawButton(foot, script, page.kind, 10), "Badge", {0, 80, 300, 44}, look::Skin::Badge);
  look::text(badge, "Text", {0, 0, 280, 36}, "★5以上 1つ確定", look::Type::Small, Align::Center)->color =
      palette::white;
  return root;
}

const DefineScene scene("Gacha", [] {
  const auto screen = look::screen({.title = "ガチャ", .scenery = "night", .hasBack = true, .hasBottomBar = true});
  const auto bar = BottomButtonsScript::build(screen, "Gacha");
  screens::buttonOf(*screen.board, "Header/BackButton")->calls(bar, "push", std::string("MainMenu"));
  screen.canvas->add<CheckVersionScript>()->appVerCheck = true;
  IshiScript::build(screen);
  // The script has an object of its own outside the pages, so hiding a page doesn't touch a draw
  // that is under way.
  const auto script = GameObject::make("Script")->add<GachaScript>();
  Templates::create("Gacha/InterruptedDraw", screen.canvas);

  const auto select = screen.canvas->add<GachaSelectButtontScript>();
  for (const Page& page : pages) select->gachaSelectList.push_back(addPage(screen.body, script, page));
  // Cut to the same strips as in `addPage`, which puts the pager in the row of the page's details
  // button.
  const auto middle = look::strips(screen.body, {0, 100, 176})[1];
  const auto pager = look::pager(middle, {-150, 0}, 560);
  pager.left->listen(select.get(), &GachaSelectButtontScript::leftButtonPush);
  pager.right->listen(select.get(), &GachaSelectButtontScript::rightButtonPush);
  const auto closed = look::emptyHint(screen.body, "ただいまガチャはお休み中です");
  // With a count of 0 the pager's row goes and the hint takes over. The hint is switched through
  // its parent, so whatever surrounds the text vanishes with it.
  select->pageShown = [=](int page, int count) {
    pager.text->text = fmt::format("{} / {}", page, count);
    middle->setActive(count > 0);
    closed->object().parent()->setActive(count == 0);
  };
});

}  // namespace
