/*
 * Converts between UTF-8 and code points with utf8proc, one character at a time.
 */
#include "engine/draw/Utf16.h"

#include <utf8proc.h>

namespace engine::utf16 {

std::u32string characters(std::string_view text) {
  std::u32string result;
  // A character takes at least one byte, so this is room enough.
  result.reserve(text.size());
  const auto* at = reinterpret_cast<const utf8proc_uint8_t*>(text.data());
  auto left = utf8proc_ssize_t(text.size());
  while (left > 0) {
    utf8proc_int32_t c = -1;
    auto read = utf8proc_iterate(at, left, &c);
    // Skips a single byte after an error, so the loop moves on and can pick up the next whole
    // character.
    if (read <= 0) read = 1, c = 0xfffd;
    result.push_back(char32_t(c));
    at += read;
    left -= read;
  }
  return result;
}

std::string text(std::u32string_view characters) {
  std::string result;
  for (const char32_t c : characters) {
    utf8proc_uint8_t bytes[4];
    result.append(reinterpret_cast<char*>(bytes), size_t(utf8proc_encode_char(utf8proc_int32_t(c), bytes)));
  }
  return result;
}

}  // namespace engine::utf16
