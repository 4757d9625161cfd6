#pragma once

#include "engine/Math.h"

namespace engine {
class Body;
}

/// For ground that pushes whoever touches it: belts, quicksand, ice. Each block of it asks for itself, and only the
/// first that pushes a body that way in a tick may, so that no seam doubles the push.
bool mayPush(const engine::Body& body, engine::Vec2 way);
