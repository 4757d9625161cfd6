#pragma once

#include "engine/Math.h"

namespace look {

/// These take `ELE_NONE` and so on.
const char* elementName(int element);
engine::Color elementColor(int element);
/// What a move gives its button as image colour. The button is drawn in the colour of the element's sign.
engine::Color elementTint(int element);
/// The light tint that a creature's drawing gets by its element.
engine::Color creatureTone(int element);

}  // namespace look
