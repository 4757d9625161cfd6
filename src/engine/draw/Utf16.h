#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Lengths and cuts of texts in UTF-16 units, as the game counts them. Texts are UTF-8.
namespace engine::utf16 {

/// Broken bytes read as U+FFFD.
std::u32string characters(std::string_view text);
std::string text(std::u32string_view characters);

constexpr int unitsOf(char32_t c) { return c > 0xffff ? 2 : 1; }
int length(std::string_view text);
/// `count` units from the unit `from` on; what lies outside is left out, and so is a character cut in half.
std::string cut(std::string_view text, int from, int count = 1 << 30);

}  // namespace engine::utf16
