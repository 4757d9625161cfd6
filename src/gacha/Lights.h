#pragma once

#include "core/look/Primitives.h"

namespace gacha {

/// Blue, green, gold, violet; the highest rarity runs through the rainbow.
Color rarityColor(int rare);

/// A glow with turning rays and sparkles, in the colour of a rarity.
class Halo : public Drawable {
public:
  int rare = 1;
  float radius = 500;
  /// From 0, dark, to 1.
  float strength = 1;
  /// The sparkles fly inwards, as before a reveal.
  bool gathers = false;

  void frame() override { time_ += Time::delta(); }
  void draw(Painter& painter) override;

private:
  float time_ = 0;
  Sprite disc_ = sprites::get("Gacha/disc"), sparkle_ = sprites::get("Gacha/sparkle");
};
Ref<Halo> halo(look::Parent parent, Vec2 at, float radius, int rare);

/// A white flash, and a ring of stars that flies apart; it removes itself.
void burst(look::Parent parent, int rare);

/// A picture of assets/art/Gacha.txt; `pixel` is the size of one of its pixels.
Ref<Image> prop(look::Parent parent, const std::string& name, Vec2 at, const std::string& picture, float pixel = 5);

/// How far `value` has come from `from` to `to`, between 0 and 1.
inline float progress(float value, float from, float to) {
  return std::clamp((value - from) / (to - from), 0.0f, 1.0f);
}

}  // namespace gacha
