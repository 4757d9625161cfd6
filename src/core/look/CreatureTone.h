#pragma once

#include "engine/Math.h"

namespace look {

/// The light tint that a creature's drawing gets by its element.
engine::Color creatureTone(int element);

}  // namespace look
