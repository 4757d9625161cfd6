/*
 * Draws the outline of a region of cells, one cell at a time. paint looks up a stencil for the
 * cell's neighbourhood and builds it at first use; stencil asks covers which pixels belong to the
 * region, then lays the coloured lines along the border. Stencils hold letters and not finished
 * pixels, so one stencil serves any texture and any ground beneath it. The noise repeats with the
 * same period as the stencils, which lets them join without a seam.
 */
#include "core/map/EdgeShape.h"

#include "core/art/Drawing.h"
#include "core/map/Area.h"

namespace textmap {
namespace {

// An outline repeats after this many cells, so that few stencils serve a whole map.
constexpr int period = 3, periodPixels = period * tileSize;
// The 3 by 3 cells decide the outline up to half a cell around the middle one.
constexpr int margin = tileSize / 2, padded = tileSize + 2 * margin;

float unitNoise(int x, int y, int seed) { return float(hashOf(x, y, seed) % 1024) / 512 - 1; }
// The slope is zero at both ends, so that neighbouring stretches of noise meet without a kink.
float smooth(float t) { return t * t * (3 - 2 * t); }
float mix(float a, float b, float t) { return a + (b - a) * t; }

struct Noise {
  float wobble, grain;  // from -1 to 1
};

const Noise& noiseAt(int px, int py) {
  static const auto table = [] {
    // The step must divide the 48 pixels of a period: the 8 knots then wrap around, and the right
    // end of the table fits its left.
    constexpr int step = 6, knots = periodPixels / step;
    std::vector<Noise> all;
    for (int y = 0; y < periodPixels; y++)
      for (int x = 0; x < periodPixels; x++) {
        const auto knot = [&](int i, int j) { return unitNoise((x / step + i) % knots, (y / step + j) % knots, 1); };
        const float u = smooth(float(x % step) / step), v = smooth(float(y % step) / step);
        all.push_back({mix(mix(knot(0, 0), knot(1, 0), u), mix(knot(0, 1), knot(1, 1), u), v), unitNoise(x, y / 2, 2)});
      }
    return all;
  }();
  // Pixels of the margin can be negative in the first cell; -8 becomes (-8 + 48) % 48 = 40.
  return table[size_t((py + periodPixels) % periodPixels * periodPixels + (px + periodPixels) % periodPixels)];
}

bool has(Neighbourhood cells, int column, int row) { return cells >> (row * 3 + column) & 1; }

}  // namespace

uint32_t hashOf(int x, int y, int seed) {
  // Unsigned arithmetic wraps around by definition, also for negative coordinates, which keeps the
  // result the same everywhere.
  uint32_t hash = uint32_t(x) * 0x9e3779b1u + uint32_t(y) * 0x85ebca77u + uint32_t(seed) * 0xc2b2ae3du;
  hash = (hash ^ hash >> 15) * 0x2c1b3c6du;
  hash = (hash ^ hash >> 12) * 0x297a2d39u;
  return hash ^ hash >> 15;
}

EdgeShape::EdgeShape(const Item& edge)
    : square_(edge.flag("square")),
      inset_(edge.number("inset", 0)),
      wobble_(edge.number("wobble", 0)),
      grain_(edge.number("grain", 0)) {
  // The limit keeps the outline within reach of the neighbourhood. In covers, 6 pixels shift the
  // threshold by 6 * 1.15 / 16 = 0.43, so it stays between 0.07 and 0.93: a full neighbourhood is
  // covered whole and an empty one not at all.
  if (std::abs(inset_) + std::abs(wobble_) + std::abs(grain_) > 6)
    throw MapError(edge.at, "inset, wobble and grain may add up to 6 pixels");
  // stencil looks up sides_ by Direction, so these names must stand in the order of its values.
  constexpr const char* names[] = {"top", "right", "bottom", "left"};
  for (size_t side = 0; side < 4; side++) {
    const Value* lines = edge.find(names[side]) ? edge.find(names[side]) : edge.find("all");
    if (!lines) continue;
    const std::string& text = lines->text;
    const size_t bar = text.find('|');
    // Without a bar, find returns npos, which is above the margin and so ends up here too.
    if (bar > margin || text.size() - bar - 1 > margin)
      throw MapError(lines->at, "expected up to 8 colours outside, then |, then up to 8 inside");
    // The outside is turned round so that index 0 lies next to the outline: "ab|cd" gives "ba"
    // outside and "cd" inside.
    sides_[side] = {{text.rend() - long(bar), text.rend()}, text.substr(bar + 1)};
    for (const char letter : sides_[side].outside + sides_[side].inside)
      if (!std::islower(uint8_t(letter)) && !std::isdigit(uint8_t(letter)) && (letter < 'A' || letter > 'F'))
        throw MapError(lines->at, std::string("no colour has the letter ") + letter);
  }
}

/// The pixel is counted from the top left of the middle cell.
bool EdgeShape::covers(Neighbourhood cells, int px, int py, int x, int y) const {
  if (square_) {
    // Adding a cell first keeps the division from rounding negative pixels towards zero. With an
    // inset of 2, pixel 1 asks for cell (1 - 2 + 16) / 16 = 0, so it is covered only if the left
    // neighbour belongs to the region too.
    const auto cellOf = [](int pixel) { return (pixel + tileSize) / tileSize; };
    const int inset = int(inset_);
    const int left = cellOf(px - inset), right = cellOf(px + inset), top = cellOf(py - inset), low = cellOf(py + inset);
    return has(cells, left, top) && has(cells, right, top) && has(cells, left, low) && has(cells, right, low);
  }
  // Interpolates between the middles of four cells; the outline is where the result is one half.
  const int column = (px + margin) / tileSize, row = (py + margin) / tileSize;
  const auto weight = [](int pixel) {
    const float t = (float((pixel + margin) % tileSize) + 0.5f) / tileSize;
    return mix(t, smooth(t), 0.3f);
  };
  const auto along = [&](int r) { return mix(has(cells, column, r), has(cells, column + 1, r), weight(px)); };
  const Noise& noise = noiseAt(x * tileSize + px, y * tileSize + py);
  // The slope of `weight` halfway between two cells is 0.7 + 0.3 * 1.5 = 1.15 per cell. This turns
  // pixels into a shift of the threshold that moves a straight side by about as many pixels.
  constexpr float perPixel = 1.15f / tileSize;
  return mix(along(row), along(row + 1), weight(py)) >
         0.5f + (inset_ + wobble_ * noise.wobble + grain_ * noise.grain) * perPixel;
}

TilePixels EdgeShape::stencil(Neighbourhood cells, int x, int y) const {
  // Half a cell more on each side, because a line of up to 8 colours looks up to 8 pixels away
  // from a pixel of the cell.
  bool covered[padded][padded];
  for (int row = 0; row < padded; row++)
    for (int column = 0; column < padded; column++)
      covered[row][column] = covers(cells, column - margin, row - margin, x, y);
  const auto letterAt = [&](int column, int row) {
    const bool inside = covered[row][column];
    char letter = inside ? 'A' : 'B';
    size_t nearest = margin;
    for (const Direction side : {Up, Down, Left, Right}) {
      const std::string& lines = inside ? sides_[side].inside : sides_[side].outside;
      for (size_t line = 0; line < std::min(nearest, lines.size()); line++) {
        // An inside pixel looks towards the side for the outline, an outside pixel looks back from
        // it. The nearest line wins, and at equal distance the side that comes first in the list
        // above.
        const int distance = int(line + 1) * (inside ? 1 : -1);
        const int toRow = row + steps[side].y * distance, toColumn = column + steps[side].x * distance;
        // In an inward corner of a square region, the pixels straight above and beside are covered
        // and just the diagonal one is missing. Without this case the top or bottom line would
        // have a gap there.
        const bool turnsCorner = square_ && inside && steps[side].y &&
                                 !(covered[toRow][column - distance] && covered[toRow][column + distance]) &&
                                 covered[row][column - distance] && covered[row][column + distance];
        if (covered[toRow][toColumn] == inside && !turnsCorner) continue;
        letter = lines[line];
        nearest = line;
      }
    }
    return letter;
  };
  TilePixels result;
  for (size_t i = 0; i < result.size(); i++)
    result[i] = letterAt(margin + int(i) % tileSize, margin + int(i) / tileSize);
  return result;
}

void EdgeShape::paint(TilePixels& tile, const TilePixels& texture, Neighbourhood cells, int x, int y) {
  if (cells == everyCell) tile = texture;
  if (cells == everyCell || cells == 0) return;
  // Square outlines take no noise, so one stencil for each neighbourhood is enough; the others
  // differ by place within the period.
  x = square_ ? 0 : x % period;
  y = square_ ? 0 : y % period;
  const auto [entry, isNew] = stencils_.try_emplace((cells * period + unsigned(x)) * period + unsigned(y));
  if (isNew) entry->second = stencil(cells, x, y);
  for (size_t i = 0; i < tile.size(); i++) {
    const char letter = entry->second[i];
    if (letter < 'A' || letter > 'F') {
      tile[i] = letter;
      continue;
    }
    // Odd letters from A on (B, D, F) start from what is there, the others from the texture. D - A
    // = 3, so D darkens the pixel beneath.
    const char from = (letter - 'A') % 2 ? tile[i] : texture[i];
    tile[i] = letter <= 'B' ? from : letter <= 'D' ? art::darker(from) : art::lighter(from);
  }
}

}  // namespace textmap
