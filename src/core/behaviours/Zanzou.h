#pragma once

#include <optional>

#include "engine/Engine.h"
#include "engine/draw/Renderer.h"

namespace CommonFunc {

/// Leaves a picture where the sprite is now, which fades by `alphaSpd` a tick and is then gone; earlier when the unit
/// is switched off. It waits while the field stands still.
void Zanzou(SpriteRenderer& spriteRenderer, float startAlpha, std::optional<float> overrideColor_r,
            std::optional<float> overrideColor_g, std::optional<float> overrideColor_b, const Ref<GameObject>& unitObj,
            float alphaSpd);

}  // namespace CommonFunc
