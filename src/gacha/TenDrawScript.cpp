/*
 * Opens the drawn prizes one box after another and puts a card in the tray for each. shown_ ties
 * the parts together: it counts the boxes built, so the box on screen belongs to prize and slot
 * shown_ - 1. createHappyou() brings a box and reveal() opens it, and frame(), tap() and skipAll()
 * are three ways to get there. Bringing the last box sets finishFlg, which stops further boxes and
 * swaps the skip button for the menus.
 */
#include "gacha/TenDrawScript.h"

#include "core/CommonFunc.h"
#include "core/look/Motion.h"
#include "core/look/NeedsReading.h"
#include "gacha/GachaLotModoruButtonScript.h"
#include "menu/ScreenKit.h"

namespace {

using gacha::Prize;

constexpr const char* headline = "10連ガチャを引いたよ！";
constexpr Vec2 cardSize{164, 156};

/// Its edge has the colour of the rarity.
class RarityCard : public Drawable {
public:
  int rare = 1;
  void draw(Painter& painter) override {
    const Rect area = Rect::around({}, object().size());
    const Color color = gacha::rarityColor(rare);
    // The gradient covers all but a rim two look::pixel wide, from inset 1 to inset 3, where the
    // rarity colour shows.
    painter.fill(area.inset(look::pixel), color);
    painter.gradient(area.inset(3 * look::pixel), Color::mix(color, palette::ink, 0.7f),
                     Color::mix(color, palette::ink, 0.25f));
  }
};

void fillCard(const Ref<GameObject>& slot, const Prize& prize) {
  const auto card = look::group(slot, "Card", {0, 0, cardSize.x, cardSize.y});
  card->add<RarityCard>()->rare = prize.rare;
  card->add<look::Appears>();
  const auto place = look::group(card, "Place", {0, 10});
  if (prize.isItem)
    look::picture(place, "Image", {0, 0, 108, 108}, prize.imagePath);
  else
    gacha::creaturePicture(place, prize.imagePath, prize.element, 128);
  const auto label = [&](const char* name, look::Area area, const std::string& words, Align align, Color color) {
    const auto text = look::text(card, name, area, words, look::Type::Small, align);
    text->color = color;
    text->outline = 4;
  };
  // Rarity and mark share one area below the picture and stay apart by their alignment, left and
  // right.
  label("CardRare", {0, -52, 136, 36}, fmt::format("★{}", prize.rare), Align::Left, palette::butter);
  if (prize.mark == Prize::Mark::New) label("CardMark", {0, -52, 136, 36}, "NEW", Align::Right, palette::white);
  if (prize.mark == Prize::Mark::Owned) label("CardMark", {0, -52, 136, 36}, "補正+", Align::Right, palette::ice);
}

}  // namespace

void TenDrawScript::build(const look::Screen& screen, gacha::Results results, Timing timing) {
  timing_ = timing;
  const auto [top, middle, foot] = look::strips(screen.body, {100, 0, 110});
  bottomMenu = look::group(foot, "BottomMenu", {});
  bottomMenu->add<look::NeedsReading>();
  GachaLotModoruButtonScript::build(bottomMenu, {0, 0, 540, 110});
  // bottomMenu is hidden later, in buildButtons(), so it stays on screen when there is no stage.
  if (!buildStage(screen, std::move(results), 290)) return setEnabled(false);
  buildTray(middle);
  buildButtons(top, foot);
}

void TenDrawScript::frame() {
  if (shown_ == 0) {
    // Until the first box the stage builds up for the highest rarity of the whole draw;
    // createHappyou() then plays it for the prize at hand.
    const int best = std::ranges::max(prizes_, {}, &Prize::rare).rare;
    stage_->play(float(frames_) / float(framesToNextBox()), best);
  }
  // The interval must outlast secondsToReveal, because createHappyou() replaces an unopened box
  // without filling its card.
  if (!finishFlg && frames_++ >= framesToNextBox()) createHappyou();
  if (!box_ || box_->isRevealed()) return;
  boxSeconds_ += Time::delta();
  box_->approach(boxSeconds_ / timing_.secondsToReveal);
  if (boxSeconds_ >= timing_.secondsToReveal) reveal();
}

void TenDrawScript::buildTray(const Ref<GameObject>& parent) {
  const auto tray = look::anchored(parent, "Tray", 0, Anchor::loose, 0, 0);
  tray->setSize({tray->size().x, 2 * cardSize.y + 10});
  tray->get<Anchor>()->arrange();
  for (size_t i = 0; i < prizes_.size(); i++) {
    // Five to a row, centred: slot 7 has column 2 and row 1, so x is 0 and y is (0.5 - 1) * 166 =
    // -83.
    const look::Area area{(float(i % 5) - 2) * (cardSize.x + 10), (0.5f - float(i / 5)) * (cardSize.y + 10), cardSize.x,
                          cardSize.y};
    const auto slot = look::plate(tray, "Slot", area, look::Skin::Field);
    gacha::prop(slot, "Empty", {}, "sparkle")->color = i == 9 ? palette::gold : palette::dusk;
    slots_.push_back(&slot->object());
  }
}

void TenDrawScript::buildButtons(const Ref<GameObject>& top, const Ref<GameObject>& foot) {
  topButtons = look::group(top, "TopButtons", {});
  screens::onTap(look::button(topButtons, "ListButton", {-290, 0, 280, 100}, "一覧", look::Skin::Normal, "menu"),
                 [this] { openList(); });
  shareButton(topButtons, {290, 0, 280, 100}, headline);
  const auto skip = look::button(foot, "SkipButton", {270, 0, 320, 100}, "スキップ", look::Skin::Quiet, "play");
  screens::onTap(skip, [this] { skipAll(); });
  skipButton_ = &skip->object();
  topButtons->setActive(false);
  bottomMenu->setActive(false);
}

int TenDrawScript::framesToNextBox() const {
  return CommonFunc::castTime(timing_.interval) + (shown_ == 0 ? CommonFunc::castTime(timing_.wait) : 0);
}

void TenDrawScript::tap() {
  if (box_ && !box_->isRevealed())
    reveal();
  else if (!finishFlg)
    createHappyou();
}

void TenDrawScript::skipAll() {
  // createHappyou() would drop an unopened box, so its card is filled first. The loop then stops
  // one short of the end, leaving the last prize to get a real box.
  if (box_ && !box_->isRevealed()) fillCard(slots_[shown_ - 1], prizes_[shown_ - 1]);
  for (; shown_ + 1 < prizes_.size(); shown_++) fillCard(slots_[shown_], prizes_[shown_]);
  createHappyou();
  reveal();
}

void TenDrawScript::createHappyou() {
  // shown_ goes up here, so the test for finishFlg already counts this box. at() throws when no
  // prize is left.
  const Prize& prize = prizes_.at(shown_++);
  finishFlg = shown_ == prizes_.size();
  frames_ = 0;
  boxSeconds_ = 0;
  stage_->play(1, prize.rare);
  if (box_) box_->object().setActive(false);
  box_ = PrizeBox::build(boxes_, finishFlg ? "10RenLastBox" : "10RenBox", prize);
  // The sign hangs on box_, so this has to follow the build.
  if (finishFlg) finishExec();
}

void TenDrawScript::reveal() {
  const Prize& prize = prizes_[shown_ - 1];
  box_->reveal();
  gacha::playResultSound(prize.rare);
  fillCard(slots_[shown_ - 1], prize);
}

void TenDrawScript::finishExec() {
  const auto sign = look::plate(box_, "LastSign", {0, 330, 420, 76}, look::Skin::Sign);
  sign->object().add<look::Appears>();
  look::text(sign, "Text", {0, 0, 380, 60}, "★5以上 確定！", look::Type::Heading, Align::Center);
  // Hidden because skipAll() would now ask createHappyou() for a prize past the end.
  skipButton_->setActive(false);
  topButtons->setActive(true);
  bottomMenu->setActive(true);
}

void TenDrawScript::openList() const {
  const std::string list = kind_.isItem() ? "GachaItemList" : "GachaCharaList";
  const auto popup = look::group(World::find("Boad"), list + "Popup", {});
  const auto window = look::popup(popup, "Frame", {0, 0, 780, 860}, "10連ガチャの結果");
  screens::onTap(look::closeButton(window), [popup] { popup->destroy(); });
  std::string lines;
  for (const Prize& prize : prizes_) lines += fmt::format("★{} {}\n", prize.rare, prize.name);
  look::text(window, list + "Text", {0, 36, 660, 640}, lines)->lineSpacing = 1.35f;
  shareButton(window, {0, -330, 400, 100}, headline);
}
