/*
 * Edits pictures held as one letter per pixel and turns letters into colours. The const methods
 * return a new Drawing, while grow, put and outline change the one they are called on. Tone
 * changes go through tables built at compile time from the ramps, and put uses them to lay a
 * shadow by darkening what is under it.
 */
#include "core/art/Drawing.h"

#include "core/look/Palette.h"

namespace art {
namespace {

/// From dark to light.
constexpr std::string_view ramps[] = {"0123457", "0uvw9x86", "0abcdh", "aefgh6", "1ijzkyl", "1mnop7", "1qrst7"};

// The first ramp with a neighbour in that direction wins: 'h' ends "0abcdh", so its lighter tone
// is '6' from "aefgh6". A letter without one, like '0' when darkened, stays itself.
constexpr char shifted(char letter, int step) {
  for (const std::string_view ramp : ramps) {
    const size_t at = ramp.find(letter);
    // A step of -1 wraps round as size_t: position 3 gives 2, but 0 gives the largest value and
    // fails the range test.
    if (at == ramp.npos || at + size_t(step) >= ramp.size()) continue;
    return ramp[at + size_t(step)];
  }
  return letter;
}

constexpr std::array<char, 256> tonesShifted(int step) {
  std::array<char, 256> tones{};
  for (size_t i = 0; i < tones.size(); ++i) tones[i] = shifted(char(i), step);
  return tones;
}
constexpr auto darkerTones = tonesShifted(-1), lighterTones = tonesShifted(1);

/// The row or column of the source for one of a picture that is stretched by repeating its middle.
int sliced(int at, int wanted, int source) {
  // With source 16 and wanted 40, end is 5: 0 to 4 stay, 35 to 39 become 11 to 15, and 12 becomes
  // 5 + 7 % 6 = 6.
  const int end = source / 3;
  if (at < end) return at;
  if (at >= wanted - end) return source - (wanted - at);
  return end + (at - end) % (source - 2 * end);
}

}  // namespace

void Drawing::grow(int wide, int high) {
  if (wide <= width && high <= height) return;
  Drawing larger(std::max(width, wide), std::max(height, high));
  larger.put(*this, 0, 0);
  *this = std::move(larger);
}

void Drawing::put(const Drawing& top, int x, int y) {
  for (int row = 0; row < top.height; ++row)
    for (int column = 0; column < top.width; ++column) {
      const char letter = top.at(column, row);
      if (letter == '.' || !contains(x + column, y + row)) continue;
      char& under = at(x + column, y + row);
      // Over a clear pixel '_' is kept as it is, so shadows survive the copy that grow makes.
      under = letter == '_' && under != '.' ? darker(under) : letter;
    }
}

void Drawing::outline(char letter) {
  // Neighbours are looked up in this copy; in the picture itself new line pixels would count as
  // drawn and the line would spread.
  const Drawing inside = *this;
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      if (inside.at(x, y) != '.') continue;
      for (const auto& [dx, dy] : {std::pair{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
        if (inside.contains(x + dx, y + dy) && inside.at(x + dx, y + dy) != '.') at(x, y) = letter;
    }
}

Drawing Drawing::mirrored() const {
  Drawing result = *this;
  for (int y = 0; y < height; ++y)
    std::reverse(result.cells.begin() + y * width, result.cells.begin() + (y + 1) * width);
  return result;
}

Drawing Drawing::turned() const {
  Drawing result(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) result.at(x, y) = at(x, height - 1 - y);
  return result;
}

Drawing Drawing::quartered() const {
  Drawing result(height, width);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) result.at(height - 1 - y, x) = at(x, y);
  return result;
}

Drawing Drawing::part(int left, int top, int wide, int high) const {
  Drawing result(wide, high);
  for (int y = 0; y < high; ++y)
    for (int x = 0; x < wide; ++x)
      if (contains(left + x, top + y)) result.at(x, y) = at(left + x, top + y);
  return result;
}

Drawing Drawing::resized(int wide, int high) const {
  // An empty source would make sliced take a remainder by zero.
  if (wide < 1 || high < 1 || cells.empty()) throw std::runtime_error("an impossible size");
  Drawing result(wide, high);
  for (int y = 0; y < high; ++y)
    for (int x = 0; x < wide; ++x) result.at(x, y) = at(sliced(x, wide, width), sliced(y, high, height));
  return result;
}

Drawing Drawing::painted(std::string_view change) const {
  const size_t is = change.find('=');
  if (is == change.npos || change.size() != 2 * is + 1)
    throw std::runtime_error("paint needs as many new letters as old ones");
  Drawing result = *this;
  // A cell is looked up once, among the old letters only, so "ab=ba" swaps the two.
  for (char& cell : result.cells)
    if (const size_t at = change.substr(0, is).find(cell); at != change.npos) cell = change[is + 1 + at];
  return result;
}

char darker(char letter) { return darkerTones[uint8_t(letter)]; }
char lighter(char letter) { return lighterTones[uint8_t(letter)]; }

engine::Pixel colorOf(char letter) {
  static const std::array<engine::Pixel, 256> colors = [] {
    std::array<engine::Pixel, 256> table{};
    for (const palette::Entry& entry : palette::entries)
      table[uint8_t(entry.letter)] = {uint8_t(entry.rgb >> 16), uint8_t(entry.rgb >> 8), uint8_t(entry.rgb), 255};
    table['_'] = table['0'];
    table['_'].a = 80;
    return table;
  }();
  const engine::Pixel color = colors[uint8_t(letter)];
  // Letters missing from the palette keep alpha 0 in the table, which marks them as unknown.
  if (!color.a && letter != '.') throw std::runtime_error(std::string("no colour has the letter ") + letter);
  return color;
}

}  // namespace art
