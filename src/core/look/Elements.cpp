/*
 * Maps element numbers to the names and colours that the interface uses for them. The functions
 * are plain table lookups that accept any number, but each has its own fallback outside its table.
 * creatureTone() builds on elementColor() and softens the result for drawings.
 */
#include "core/look/Elements.h"

#include "core/look/Palette.h"

namespace look {

using engine::Color;

const char* elementName(int element) {
  static const char* const names[] = {"無", "火", "水", "木", "風",   "氷",        "雷",
                                      "地", "光", "闇", "獣", "伝説", "クリスタル"};
  return element >= 0 && element < 13 ? names[element] : "";
}

Color elementColor(int element) {
  using namespace palette;
  static const Color colors[] = {mist,   coral, sea, moss, lime, sky, gold, clay, butter, plum, Color::rgb(0x8a4a2b),
                                 violet, orchid};
  // An unknown element gets the colour of element 0.
  return colors[element >= 0 && element < 13 ? element : 0];
}

Color elementTint(int element) {
  static constexpr Color tints[] = {{0.74f, 0.74f, 0.74f}, {0.95f, 0.52f, 0.59f}, {0.81f, 0.77f, 0.97f},
                                    {0.04f, 0.68f, 0.17f}, {0.28f, 0.95f, 0.88f}, {0.61f, 0.65f, 0.78f},
                                    {0.87f, 0.94f, 0.28f}, {0.69f, 0.70f, 0.31f}, {0.85f, 0.87f, 0.63f},
                                    {0.71f, 0.31f, 0.74f}, {0.88f, 0.66f, 0.04f}, {0.43f, 0.27f, 0.83f}};
  // The table ends at element 11, so 12 gets the default colour like any unknown number.
  return element >= 0 && element < int(std::size(tints)) ? tints[element] : Color();
}

Color creatureTone(int element) {
  if (element == 0) return palette::white;
  const Color tone = Color::mix(palette::white, elementColor(element), 0.36f);
  // Scales the strongest channel up to 1 so that the tint doesn't darken the drawing: (0.8, 0.6,
  // 0.4) times 1.25 becomes (1, 0.75, 0.5).
  const float bright = 1 / std::max({tone.r, tone.g, tone.b});
  return {tone.r * bright, tone.g * bright, tone.b * bright, 1};
}

}  // namespace look
