/*
 * Holds the colours twice: as a table searchable by letter or name, and as named constants for
 * direct use in drawing code. The constants cover a part of the table and repeat its values by
 * hand, with nothing to tie the two together. A changed colour must therefore be changed in both
 * places, or pixel art and interface drift apart.
 */
#pragma once

#include "engine/Math.h"

/// The one palette of the game: pixel art, text art and interface draw with these colours only. In the text sources of
/// pixel art each colour is its letter; "." is clear.
namespace palette {

// Ties the letter of a pixel art source to its colour. Letters must stay unique and must not be
// ".", which stands for clear.
struct Entry {
  char letter;
  const char* name;
  unsigned rgb;
};

// Not sorted by letter: "8" and "9" come last, so an index cannot be computed from a letter;
// search for it instead.
inline constexpr Entry entries[] = {
    {'0', "ink", 0x1b1a2e},    {'1', "night", 0x2a2b4a},  {'2', "dusk", 0x3f4470},   {'3', "slate", 0x5e6a9a},
    {'4', "mist", 0x8e9cc4},   {'5', "cloud", 0xc3cfe6},  {'6', "paper", 0xf4f1e4},  {'7', "white", 0xffffff},
    {'a', "wine", 0x5a1f3d},   {'b', "blood", 0x9c2f4b},  {'c', "coral", 0xd9534f},  {'d', "peach", 0xf58a6b},
    {'e', "rust", 0x8a4a2b},   {'f', "amber", 0xc77a3a},  {'g', "gold", 0xf0b354},   {'h', "butter", 0xffe08a},
    {'i', "pine", 0x1f4a45},   {'j', "moss", 0x2f7a56},   {'k', "leaf", 0x62b05a},   {'l', "lime", 0xb4dc6e},
    {'m', "deep", 0x1d4d7a},   {'n', "sea", 0x2f86b8},    {'o', "sky", 0x5cc1dc},    {'p', "ice", 0xb5ecee},
    {'q', "plum", 0x4c2a6b},   {'r', "violet", 0x8446a0}, {'s', "orchid", 0xc678c9}, {'t', "blossom", 0xf4b6d4},
    {'u', "umber", 0x3d2a33},  {'v', "bark", 0x6b4a45},   {'w', "clay", 0xa07a5c},   {'x', "sand", 0xd6b58a},
    {'y', "meadow", 0x84c65c}, {'z', "fern", 0x479658},   {'8', "dune", 0xe9d2a4},   {'9', "earth", 0xbc9770},
};

// Colours such as wine, rust, pine and umber are in the table only; add a constant here, with the
// table's value, when code needs one.
inline constexpr engine::Color ink = engine::Color::rgb(0x1b1a2e), night = engine::Color::rgb(0x2a2b4a),
                               dusk = engine::Color::rgb(0x3f4470), slate = engine::Color::rgb(0x5e6a9a),
                               mist = engine::Color::rgb(0x8e9cc4), cloud = engine::Color::rgb(0xc3cfe6),
                               paper = engine::Color::rgb(0xf4f1e4), white = engine::Color::rgb(0xffffff),
                               blood = engine::Color::rgb(0x9c2f4b), coral = engine::Color::rgb(0xd9534f),
                               peach = engine::Color::rgb(0xf58a6b), amber = engine::Color::rgb(0xc77a3a),
                               gold = engine::Color::rgb(0xf0b354), butter = engine::Color::rgb(0xffe08a),
                               moss = engine::Color::rgb(0x2f7a56), leaf = engine::Color::rgb(0x62b05a),
                               lime = engine::Color::rgb(0xb4dc6e), deep = engine::Color::rgb(0x1d4d7a),
                               sea = engine::Color::rgb(0x2f86b8), sky = engine::Color::rgb(0x5cc1dc),
                               ice = engine::Color::rgb(0xb5ecee), plum = engine::Color::rgb(0x4c2a6b),
                               violet = engine::Color::rgb(0x8446a0), orchid = engine::Color::rgb(0xc678c9),
                               blossom = engine::Color::rgb(0xf4b6d4), clay = engine::Color::rgb(0xa07a5c),
                               sand = engine::Color::rgb(0xd6b58a);

}  // namespace palette
