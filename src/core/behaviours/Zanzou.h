#pragma once

#include <optional>

#include "engine/Engine.h"
#include "engine/draw/Renderer.h"

namespace CommonFunc {

/// Leaves an after-image of the sprite that fades by `alphaSpd` a tick. It ends early when the unit is deactivated, and
/// pauses while the field is stopped.
void Zanzou(SpriteRenderer& spriteRenderer, float startAlpha, std::optional<float> overrideColor_r,
            std::optional<float> overrideColor_g, std::optional<float> overrideColor_b, const Ref<GameObject>& unitObj,
            float alphaSpd);

}  // namespace CommonFunc
