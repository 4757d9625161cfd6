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
/// Redefines a named colour, such as a red that is readable on dark windows.
void nameColor(const std::string& name, Color color);

}  // namespace engine::markup
