#pragma once

#include "engine/Math.h"

namespace engine {
class Body;
}

/// For blocks that push whoever touches them: belts, quicksand, ice, force areas. Each block asks for itself, and only
/// the first that pushes a body that way in a tick does, so that no seam doubles the push. False for the others.
bool pushOnce(engine::Body& body, engine::Vec2 way, engine::Vec2 force);
