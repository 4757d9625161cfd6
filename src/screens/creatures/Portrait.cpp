/*
 * Draws a creature in three layers: the habitat card behind, the picture on a holder at foot
 * level, and signs in front. Building leaves the layers empty, and showing a creature first clears
 * whatever the previous one left there. The variant with health adds its sign and bar after the
 * plain one has run, because that clears the front layer too.
 */
#include "screens/creatures/Portrait.h"

#include "battle/BattleMotions.h"
#include "core/CommonFunc.h"

Ref<Portrait> Portrait::build(look::Parent parent, look::Area area, const std::string& holderName) {
  constexpr float footLevel = -0.37f;  // where the card draws the shadow
  const auto portrait = look::group(parent, "Habitat", area)->add<Portrait>();
  portrait->back_ = portrait->object();
  portrait->holder = look::group(parent, holderName, {area.x, area.y + area.height * footLevel, 0, 0});
  portrait->front_ = look::group(parent, "Signs", area);
  portrait->barArea = {0, 6 - area.height / 2, area.width, 20};
  return portrait;
}

void Portrait::clear() {
  for (const auto& part : {back_, holder, front_}) CommonFunc::DestroyChildren(part);
}

Ref<GameObject> Portrait::show(const CharaBase& chara, float scale) {
  clear();
  const Vec2 size = back_->size();
  look::creatureCard(back_, "Card", {0, 0, size.x, size.y}, "", chara.ele);
  const auto image = Templates::create(chara.getImagePath(), holder);
  if (!image) return {};
  battle::standOnFeet(*image, chara.getImageEle());
  // Drawings have a clear margin of about this part of their height above and below.
  constexpr float margin = 0.07f;
  const float height = image->size().y;
  // The tightest limit wins: a picture 500 high in a frame 300 high gets at most 270 / 500 = 0.54.
  scale = std::min({scale, size.y * 0.9f / height, size.x / image->size().x});
  image->setScale({scale, scale, scale});
  // Lifts the centre so that the drawn feet, not the clear margin, meet the holder's origin: 0.43
  // * 270 = 116 for a shown height of 270.
  image->setPosition({0, height * scale * (0.5f - margin)});
  return image;
}

void Portrait::showWithHealth(const CharaBase& chara, float scale) {
  show(chara, scale);
  const Vec2 half = front_->size() / 2;
  look::icon(front_, "Element", {-half.x + 24, half.y - 24}, fmt::format("element{}", chara.ele));
  look::bar(front_, "HpGauge", barArea, look::Gauge::Hp, CommonFunc::getValueForBar(chara.hp, chara.maxHp));
}
