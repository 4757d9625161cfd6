#pragma once

#include <array>
#include <cstdint>
#include <unordered_map>

#include "core/map/MapSyntax.h"

namespace textmap {

inline constexpr int tileSize = 16;
using TilePixels = std::array<char, tileSize * tileSize>;

/// The same number for the same place, on every machine.
uint32_t hashOf(int x, int y, int seed = 0);

/// Which of the 3 by 3 cells around a cell belong to a region: one bit each, row by row from the top left.
using Neighbourhood = unsigned;
inline constexpr Neighbourhood everyCell = 511;

/// The outline of a region of cells: rounded or square, with lines of colour along each side.
class EdgeShape {
public:
  /// Square and without lines.
  EdgeShape() = default;
  explicit EdgeShape(const Item& edge);

  bool isSquare() const { return square_; }
  /// Paints the part of the region that lies in the cell (x, y) over what is there.
  void paint(TilePixels& tile, const TilePixels& texture, Neighbourhood cells, int x, int y);

private:
  struct Side {
    std::string outside, inside;  // both from the outline away
  };
  /// Colours, and A for the texture, B for what lies under it, C and D for these darker, E and F lighter.
  TilePixels stencil(Neighbourhood cells, int x, int y) const;
  bool covers(Neighbourhood cells, int px, int py, int x, int y) const;

  std::array<Side, 4> sides_;  // top, right, bottom, left
  bool square_ = true;
  float inset_ = 0, wobble_ = 0, grain_ = 0;
  std::unordered_map<unsigned, TilePixels> stencils_;
};

}  // namespace textmap
