/*
 * Builds the 47 tiles that join two grounds and finds the one for a set of neighbours. The list
 * from kinds holds the distinct sets in rising order; edgeTiles makes its tiles in that order and
 * edgeTileFor returns a position in it, so both must keep using the same list.
 */
#include "core/art/EdgeTiles.h"

namespace art {
namespace {

constexpr unsigned Up = 1, Right = 2, Down = 4, Left = 8;

/// A corner counts only where both sides beside it have the ground.
unsigned visible(unsigned neighbours) {
  // A corner bit alone, 16, becomes 0, while 19 (up, right and the corner between them) stays 19.
  unsigned result = neighbours & 15;
  if ((neighbours & (Up | Right)) == (Up | Right)) result |= neighbours & 16;
  if ((neighbours & (Down | Right)) == (Down | Right)) result |= neighbours & 32;
  if ((neighbours & (Down | Left)) == (Down | Left)) result |= neighbours & 64;
  if ((neighbours & (Up | Left)) == (Up | Left)) result |= neighbours & 128;
  return result;
}

const std::vector<unsigned>& kinds() {
  static const std::vector<unsigned> list = [] {
    std::vector<unsigned> found;
    for (unsigned neighbours = 0; neighbours < 256; ++neighbours)
      if (visible(neighbours) == neighbours) found.push_back(neighbours);
    return found;
  }();
  return list;
}

/// The quarter of the shape to use, in steps of 8 pixels.
std::pair<int, int> quarter(bool right, bool down, unsigned kind) {
  // For the lower quarters, above stands for the side below.
  const bool beside = kind & (right ? Right : Left), above = kind & (down ? Down : Up);
  const unsigned corner = right ? (down ? 32 : 16) : (down ? 64 : 128);
  // Both sides have the ground but the corner between them doesn't, so the quarter comes from the
  // tile under the island.
  if (beside && above && !(kind & corner)) return {right, 4 + down};
  // Columns 0 and 3 are the island's rim, 1 and 2 its inside. Even columns are left halves of
  // 16-pixel tiles and odd ones right halves, so a quarter keeps its place within the tile. Rows
  // work likewise.
  const int x = beside ? (right ? 1 : 2) : (right ? 3 : 0);
  const int y = above ? (down ? 1 : 2) : (down ? 3 : 0);
  return {x, y};
}

char ground(char letter, char inner, char outer) {
  switch (letter) {
    case 'A':
      return inner;
    case 'B':
      return outer;
    case 'C':
      return darker(inner);
    case 'D':
      return darker(outer);
    case 'E':
      return lighter(inner);
    case 'F':
      return lighter(outer);
    default:
      return letter;
  }
}

}  // namespace

std::vector<Drawing> edgeTiles(const Drawing& inner, const Drawing& outer, const Drawing& shape) {
  if (shape.width < 32 || shape.height < 48) throw std::runtime_error("the shape of edges needs 32 by 48 pixels");
  std::vector<Drawing> tiles;
  for (const unsigned kind : kinds()) {
    Drawing tile(16, 16);
    for (int y = 0; y < 16; ++y)
      for (int x = 0; x < 16; ++x) {
        const auto [column, row] = quarter(x >= 8, y >= 8, kind);
        tile.at(x, y) = ground(shape.at(column * 8 + x % 8, row * 8 + y % 8), inner.at(x, y), outer.at(x, y));
      }
    tiles.push_back(std::move(tile));
  }
  return tiles;
}

int edgeTileFor(unsigned neighbours) {
  // What visible returns is itself in the list, so the lower bound is an exact match.
  return int(std::lower_bound(kinds().begin(), kinds().end(), visible(neighbours)) - kinds().begin());
}

}  // namespace art
