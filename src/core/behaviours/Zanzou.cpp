/*
 * Leaves a fading copy of a sprite at its place in the world. Zanzou() builds a separate object
 * and hands it a component, which lowers the alpha each running tick and finally destroys the
 * object.
 */
#include "core/behaviours/Zanzou.h"

#include <algorithm>

#include "core/status/Field.h"

namespace {

class AfterImage : public Component {
public:
  Ref<SpriteRenderer> source;
  Ref<GameObject> unit;
  float alpha = 1, speed = 0;
  Color tint;

  void tick() override {
    // Comes before the pause check, so a copy whose source is gone disappears even while the field
    // is stopped.
    if (!source) return object().destroy();
    if (CommonStatus::fieldStop) return;
    if ((unit && !unit->isActiveInTree()) || alpha <= 0) return object().destroy();
    // A hidden source merely pauses the fading, whereas a hidden unit ends it above.
    if (!source->object().isActiveInTree()) return;
    // From alpha 1 at speed 0.25, four ticks reach 0 and the fifth removes the copy.
    alpha -= speed;
    get<SpriteRenderer>()->color = tint.withAlpha(alpha);
  }
};

}  // namespace

void CommonFunc::Zanzou(SpriteRenderer& spriteRenderer, float startAlpha, std::optional<float> overrideColor_r,
                        std::optional<float> overrideColor_g, std::optional<float> overrideColor_b,
                        const Ref<GameObject>& unitObj, float alphaSpd) {
  const auto copy = GameObject::make("Zanzou");
  copy->add<SpriteRenderer>()->sprite = spriteRenderer.sprite;
  copy->setWorldPosition(spriteRenderer.object().worldPosition());
  copy->setScale(spriteRenderer.object().worldScale());
  const auto image = copy->add<AfterImage>();
  // Must be set before the first tick, which destroys a copy without a source.
  image->source = spriteRenderer;
  image->unit = unitObj;
  image->alpha = std::min(1.0f, startAlpha);
  image->speed = alphaSpd;
  image->tint = {overrideColor_r.value_or(1), overrideColor_g.value_or(1), overrideColor_b.value_or(1)};
}
