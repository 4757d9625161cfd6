#include "screens/creatures/Portrait.h"

#include "core/CommonFunc.h"

Ref<Portrait> Portrait::build(look::Parent parent, look::Area area, const std::string& holderName) {
  constexpr float footLevel = -0.39f;  // where the card draws the shadow
  const auto portrait = look::group(parent, "Habitat", area)->add<Portrait>();
  portrait->back_ = portrait->object();
  portrait->holder = look::group(parent, holderName, {area.x, area.y + area.height * footLevel, 0, 0});
  portrait->front_ = look::group(parent, "Signs", area);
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
  const Vec2 pixels = image->get<Image>()->sprite.pixels();
  const float height = look::creatureSide * std::min(pixels.y / pixels.x, 1.0f);
  // The tallest figures would reach over the frame.
  scale = std::min(scale, size.y * 0.85f / height);
  image->setScale({scale, scale, scale});
  image->setPosition({0, height * scale / 2});
  return image;
}

void Portrait::showWithHealth(const CharaBase& chara, float scale) {
  show(chara, scale);
  const Vec2 half = front_->size() / 2;
  look::icon(front_, "Element", {-half.x + 24, half.y - 24}, fmt::format("element{}", chara.ele));
  look::bar(front_, "HpGauge", {0, -half.y + 6, half.x * 2, 20}, look::Gauge::Hp,
            CommonFunc::getValueForBar(chara.hp, chara.maxHp));
}
