#pragma once

#include <vector>

#include "core/art/Drawing.h"

namespace art {

/// Tiles in which one ground ends and another begins, for every set of neighbours.
///
/// The shape is 32 by 48: above, an island of 32 by 32 with all its edges; below on the left, a tile whose four corners
/// touch the outer ground. In it A is the inner ground and B the outer one, C and D are these darker, E and F lighter.
std::vector<Drawing> edgeTiles(const Drawing& inner, const Drawing& outer, const Drawing& shape);

/// Which tile has its own ground on these sides. Bits: 1 up, 2 right, 4 down, 8 left, 16 up right, 32 down right,
/// 64 down left, 128 up left. 0 is the lone tile, 46 the one without an edge.
int edgeTileFor(unsigned neighbours);

}  // namespace art
