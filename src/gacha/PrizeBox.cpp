/*
 * Shows one drawn creature or item, from its hidden arrival to its reveal. A Prize copies what the
 * display needs from the record, and build turns it into a halo, a figure and a hidden panel of
 * texts. The caller first moves the arrival along with approach and then calls reveal once; from
 * that moment approach does nothing and frame animates the box by the time since the reveal. Only
 * items have item_, so the methods use it to tell a capsule from a silhouette.
 */
#include "gacha/PrizeBox.h"

#include "battle/BattleMotions.h"
#include "core/look/Motion.h"
#include "engine/Numbers.h"
#include "menu/AudioScript.h"
#include "model/CharaBase.h"
#include "model/ItemBase.h"

namespace gacha {

Prize::Prize(const CharaBase& chara)
    : isItem(false),
      name(chara.name),
      imagePath(chara.getImagePath()),
      rare(int(chara.rare)),
      mark(chara.hosei == 0 ? Mark::New : Mark::Owned),
      element(chara.ele) {}

Prize::Prize(const ItemBase& item)
    : isItem(true),
      name(item.name),
      imagePath(item.getImagePath()),
      rare(int(item.rare)),
      mark(item.hosei == 0 ? Mark::New : Mark::Owned),
      ballColor{engine::random::range(0.0f, 1.0f), engine::random::range(0.0f, 1.0f), engine::random::range(0.0f, 1.0f),
                1} {
  // Other types get no mark, so buildTexts adds neither the badge nor the text for owned prizes.
  if (item.itemType != ITEM_TYPE_MOCHIMONO) mark = Mark::None;
}

Ref<GameObject> creaturePicture(look::Parent parent, const std::string& imagePath, int element, float side) {
  const auto image = Templates::create(imagePath, parent.object);
  battle::standOnFeet(*image, element);
  const Vec2 own = image->size();
  // Fits the longer side but enlarges by 1.4 at most. With a side of 540, a picture of 600 by 900
  // shrinks to 360 by 540, while one of 200 by 300 stops at 280 by 420.
  image->setSize(own * std::min(side / std::max(own.x, own.y), 1.4f));
  image->setPosition({});
  return image;
}

// Uses the same steps as rarityColor, with 5 and above sharing one sound.
void playResultSound(int rare) {
  if (rare <= 2)
    AudioScript::startSE_gachaResult1();
  else if (rare <= 4)
    AudioScript::startSE_gachaResult2();
  else
    AudioScript::startSE_gachaResult3();
}

}  // namespace gacha

using namespace gacha;

namespace {

// The middle of each half lies 90 units from the middle of the capsule.
constexpr float capsulePixel = 10, capsuleHalf = 9 * capsulePixel;

struct TextNames {
  const char *group, *rare, *name, *hoseiSetsumei, *isNew, *noun;
};
constexpr TextNames charaTexts{"GachaHappyouTexts",      "CharaRareText", "CharaNameText",
                               "CharaHoseiSetsumeiText", "CharaNewText",  "キャラクター"};
constexpr TextNames itemTexts{"ResultText", "rareText", "nameText", "hoseiSetsumeiText", "newText", "アイテム"};

}  // namespace

Ref<PrizeBox> PrizeBox::build(look::Parent parent, const std::string& name, const Prize& prize) {
  const auto box = look::group(parent, name, {})->add<PrizeBox>();
  box->rare_ = prize.rare;
  // Holds all but the texts and the burst, so that approach can hide the whole arrival at once.
  box->center_ = look::group(box, prize.isItem ? "Result" : "Tenkousei", {});
  box->halo_ = halo(box->center_, {}, 800, prize.rare);
  box->figure_ = look::group(box->center_, "ResultAnime", {});
  // Colours the whole figure, which makes a silhouette of a creature until the reveal.
  box->shadow_ = box->figure_->add<Tint>();
  if (prize.isItem)
    box->buildCapsule(prize);
  else
    creaturePicture(box->figure_, prize.imagePath, prize.element, 540);
  box->buildTexts(prize);
  // At 0 the centre is switched off, so nothing shows until the caller passes a higher point.
  box->approach(0);
  return box;
}

void PrizeBox::buildCapsule(const Prize& prize) {
  const auto half = [&](const char* name, const char* picture, float y) {
    const auto image = prop(figure_, name, {0, y}, picture, capsulePixel);
    image->color = prize.ballColor;
    return Ref(&image->object());
  };
  ballBottom_ = half("ResultBallBottom", "capsule-bottom", -capsuleHalf);
  ballTop_ = half("ResultBallTop", "capsule-top", capsuleHalf);
  const auto image = look::group(figure_, "ResultItem", {0, 0, 320, 320})->add<Image>();
  image->sprite = sprites::get(prize.imagePath);
  image->keepsAspect = true;
  item_ = &image->object();
  item_->setActive(false);
}

void PrizeBox::buildTexts(const Prize& prize) {
  const TextNames& names = prize.isItem ? itemTexts : charaTexts;
  const bool isOwned = prize.mark == Prize::Mark::Owned;
  // An owned prize needs 80 units more for its explanation. Since top also goes into the position,
  // the panel's upper edge stays at -290 for both heights.
  const float height = isOwned ? 270 : 190, top = height / 2;
  texts_ = &look::plate(*this, names.group, {0, -290 - top, 780, height}, look::Skin::Window)->object();
  texts_->setActive(false);
  texts_->add<look::Appears>();

  std::string stars;
  for (int i = 0; i < prize.rare; i++) stars += "★";
  stars_ = look::text(texts_, names.rare, {0, top - 56, 700, 70}, stars, look::Type::Title, Align::Center);
  stars_->color = palette::gold;
  look::text(texts_, names.name, {0, top - 128, 700, 76}, prize.name, look::Type::Title, Align::Center)->color =
      palette::white;
  if (isOwned)
    look::text(texts_, names.hoseiSetsumei, {0, top - 206, 700, 80},
               fmt::format("既に所有している{}のため\n補正値がプラスされました", names.noun), look::Type::Small,
               Align::Center);
  if (prize.mark != Prize::Mark::New) return;
  const auto badge = look::plate(texts_, "NewBadge", {-280, top + 6, 200, 76}, look::Skin::Badge);
  badge->object().add<look::Bobs>();
  look::text(badge, names.isNew, {6, 0, 180, 60}, "NEW！", look::Type::Heading, Align::Center);
}

void PrizeBox::approach(float part) {
  // After the reveal, scale and position belong to frame.
  if (isRevealed_) return;
  center_->setActive(part > 0);
  // A creature grows from 0.5 to 0.8 of its size, and its dark tint reaches full alpha at 0.4.
  if (!item_) {
    const float scale = 0.5f + 0.3f * part;
    figure_->setScale({scale, scale, 1});
    shadow_->color = Color{0.05f, 0.05f, 0.1f, progress(part, 0, 0.4f)};
    halo_->strength = 0.6f * part;
    return;
  }
  // The capsule jumps up from the floor, then shakes harder and harder.
  const float risen = progress(part, 0, 0.25f), strain = progress(part, 0.3f, 1);
  const float scale = 0.25f + 0.75f * risen + 0.1f * strain;
  figure_->setScale({scale, scale, 1});
  // The arc carries the capsule past its resting place: when risen is 0.75 it is about 31 units
  // above, and then it settles at 0.
  figure_->setPosition({0, -330 * (1 - risen) + 160 * std::sin(risen * radians(180))});
  // Squaring the strain makes the swings follow each other faster towards the end.
  figure_->setAngle(16 * strain * std::sin(strain * strain * 30));
  ballTop_->setPosition({0, capsuleHalf + 24 * strain * strain});
  halo_->gathers = true;
  halo_->strength = 0.2f + 0.5f * strain;
}

void PrizeBox::reveal() {
  if (isRevealed_) return;
  // Brings a skipped arrival to its end, above all by switching the centre on. It must come before
  // the flag, which turns approach off.
  approach(1);
  isRevealed_ = true;
  halo_->strength = 1;
  halo_->gathers = false;
  shadow_->color = {};
  figure_->setAngle(0);
  if (item_) item_->setActive(true);
  // Goes between the halo and the figure, the first two children of the centre.
  Templates::create("Common/Syutyusen/Syutyusen", center_)->setSiblingIndex(1);
  stars_->shownUnits = 0;
  texts_->setActive(true);
  burst(*this, rare_);
}

void PrizeBox::frame() {
  if (!isRevealed_) return;
  sinceReveal_ += Time::delta();
  // Starts at 1.3, dips to about 0.93 after 0.2 seconds and settles at 1.
  const float scale = 1 + 0.3f * std::exp(-sinceReveal_ * 7) * std::cos(sinceReveal_ * 16);
  figure_->setScale({scale, scale, 1});
  figure_->setPosition({0, 10 * std::sin(sinceReveal_ * 2.5f)});
  // One more star every 0.09 seconds, so five stars take about 0.36 seconds.
  stars_->shownUnits = 1 + int(sinceReveal_ / 0.09f);
  if (!item_) return;
  // The halves fly apart in half a second and slow down: after 0.25 seconds they have covered 0.75
  // of the way.
  const float left = 1 - progress(sinceReveal_, 0, 0.5f), apart = 1 - left * left;
  ballTop_->setPosition({-270 * apart, capsuleHalf + 170 * apart});
  ballBottom_->setPosition({270 * apart, -capsuleHalf - 90 * apart});
  for (const auto& half : {ballTop_, ballBottom_}) {
    half->setAngle(40 * apart);
    half->setScale({1 - 0.4f * apart, 1 - 0.4f * apart, 1});
  }
}
