#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Picture.h"

/// Figures made of characters, in the proportional font that such art is written for.
namespace art {

/// A piece of text at its place; x and y count pixels of the 16-pixel font, whose lines are 16 high.
struct Run {
  float x = 0, y = 0;
  std::string text;
  bool mirrored = false;  // flipped horizontally, glyphs included
  bool over = false;      // hides what lies behind its line
};

/// The characters of a UTF-8 text, one by one.
std::vector<std::string> lettersOf(const std::string& text);
/// In pixels of the 16-pixel font.
float textWidth(std::string_view text);

/// Dark lines over a light body that fills the outline, with a thin rim, on clear ground. Tint it as you like.
engine::Sheet drawFigure(const std::vector<Run>& runs);
/// One run for each line, from its first letter on.
std::vector<Run> runsOf(std::string_view text);

/// Plain text in one colour, for labels of tools and for pictures that hold a word.
engine::Picture drawWords(std::string_view text, int pixelHeight, engine::Pixel color);

}  // namespace art
