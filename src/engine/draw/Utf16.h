#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Decodes UTF-8 for text layout. `engine/Strings.h` counts and cuts whole texts.
namespace engine::utf16 {

/// Broken bytes read as U+FFFD.
std::u32string characters(std::string_view text);
std::string text(std::u32string_view characters);

constexpr int unitsOf(char32_t c) { return c > 0xffff ? 2 : 1; }

}  // namespace engine::utf16
