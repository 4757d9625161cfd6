#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

namespace engine::markup {

/// A run of characters with what its tags say.
struct Run {
  std::u32string text;
  std::optional<Color> color;
  std::optional<float> size;
  bool bold = false;
};

/// Tags that are unknown, unfinished or crossed stay in the text.
std::vector<Run> parse(std::string_view text);
/// "#RRGGBB", "#RRGGBBAA" or a name.
std::optional<Color> color(std::string_view text);
/// What the game sees under the name of a colour, such as a red that can be read on its windows.
void nameColor(const std::string& name, Color color);

}  // namespace engine::markup
