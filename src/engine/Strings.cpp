/*
 * Works on UTF-8 text character by character, while lengths and positions are counted in UTF-16
 * units. bytesAt() sizes the next character from its lead byte, and the functions that count, cut
 * or filter step through the text with it; utf8proc's properties decide most of what is blank or
 * hidden. Outside isUtf8(), broken bytes aren't refused: they count as neither blank nor hidden.
 */
#include "engine/Strings.h"

#include <utf8proc.h>

#include <algorithm>
#include <optional>

namespace engine::text {
namespace {

/// Bytes of the character that begins here.
size_t bytesAt(std::string_view text, size_t at) {
  // A stray continuation byte counts as one, and a character cut off at the end as the bytes that
  // are left, so loops over a text move on and stay inside it. The offset must lie before the end.
  const unsigned char lead = static_cast<unsigned char>(text[at]);
  const size_t size = lead < 0xC0 ? 1 : lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : 4;
  return std::min(size, text.size() - at);
}

/// The byte offset after `units` UTF-16 units; inside a surrogate pair it rounds down, or up with `past`.
size_t byteOf(std::string_view text, int units, bool past) {
  size_t at = 0;
  while (at < text.size() && units > 0) {
    const size_t size = bytesAt(text, at);
    // A character of four bytes lies above U+FFFF and takes a surrogate pair. For an a and an
    // emoji with 2 units, one unit is left at the emoji: the result is 1, or 5 with `past`.
    const int width = size == 4 ? 2 : 1;
    if (width > units && !past) break;
    units -= width;
    at += size;
  }
  return at;
}

/// The character that these bytes are; nothing when they are none.
std::optional<utf8proc_int32_t> decoded(std::string_view bytes) {
  utf8proc_int32_t character = 0;
  const auto size =
      utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(bytes.data()), ssize_t(bytes.size()), &character);
  return size == ssize_t(bytes.size()) ? std::optional(character) : std::nullopt;
}

/// Takes up room at most, and shows nothing.
bool isBlank(std::string_view bytes) {
  // Unicode files the empty braille pattern under symbols, so the categories below miss it.
  constexpr utf8proc_int32_t emptyBraille = 0x2800;
  const auto character = decoded(bytes);
  if (!character) return false;
  const auto* const property = utf8proc_get_property(*character);
  const auto category = property->category;
  return category == UTF8PROC_CATEGORY_ZS || category == UTF8PROC_CATEGORY_ZL || category == UTF8PROC_CATEGORY_ZP ||
         category == UTF8PROC_CATEGORY_CC || property->ignorable || character == emptyBraille;
}

// Unlike isBlank(), this leaves spaces alone and includes joined marks: an e followed by U+0301
// loses the mark, while a composed é stays.
bool isHidden(std::string_view bytes) {
  const auto character = decoded(bytes);
  if (!character) return false;
  const auto* const property = utf8proc_get_property(*character);
  const auto category = property->category;
  return category == UTF8PROC_CATEGORY_CC || category == UTF8PROC_CATEGORY_CF || category == UTF8PROC_CATEGORY_ZL ||
         category == UTF8PROC_CATEGORY_ZP || property->ignorable || isJoined(char32_t(*character));
}

}  // namespace

std::vector<std::string> split(std::string_view text, char separator) {
  std::vector<std::string> parts;
  for (size_t from = 0;;) {
    const size_t to = text.find(separator, from);
    parts.emplace_back(text.substr(from, to - from));
    if (to == std::string_view::npos) return parts;
    from = to + 1;
  }
}

std::string join(const std::vector<std::string>& parts, std::string_view separator) {
  std::string all;
  for (size_t i = 0; i < parts.size(); i++) {
    if (i) all += separator;
    all += parts[i];
  }
  return all;
}

std::string trimmed(std::string_view text) {
  while (!text.empty() && isBlank(text.substr(0, bytesAt(text, 0)))) text.remove_prefix(bytesAt(text, 0));
  while (!text.empty()) {
    // Steps back over continuation bytes to the lead byte, so the full-width space E3 80 80 is
    // taken off as a whole.
    size_t last = text.size() - 1;
    while (last > 0 && (text[last] & 0xC0) == 0x80) last--;
    if (!isBlank(text.substr(last))) break;
    text = text.substr(0, last);
  }
  return std::string(text);
}

std::string oneLine(std::string_view text) {
  std::string result;
  for (size_t at = 0, size = 0; at < text.size(); at += size) {
    size = bytesAt(text, at);
    if (const auto character = text.substr(at, size); !isHidden(character)) result += character;
  }
  return result;
}

bool isJoined(char32_t c) {
  return c == 0x3099 || c == 0x309a || c == 0x200b || c == 0x200d || (c >= 0xfe00 && c <= 0xfe0f) ||
         (c >= 0x300 && c < 0x370) ||
         // The skins, keys and flags of emoji.
         (c >= 0x1f3fb && c <= 0x1f3ff) || c == 0x20e3 || (c >= 0xe0020 && c <= 0xe007f);
}

std::string lowerCase(std::string_view text) {
  std::string result(text);
  for (char& c : result)
    if (c >= 'A' && c <= 'Z') c = char(c - 'A' + 'a');
  return result;
}

std::string replaced(std::string_view text, std::string_view what, std::string_view with) {
  std::string result;
  for (size_t from = 0;;) {
    // An empty `what` would be found again and again without moving on, so it replaces nothing.
    const size_t at = what.empty() ? std::string_view::npos : text.find(what, from);
    result += text.substr(from, at - from);
    if (at == std::string_view::npos) return result;
    result += with;
    // Goes on behind the match and doesn't search the inserted text: replacing aa with b turns aaa
    // into ba.
    from = at + what.size();
  }
}

bool isUtf8(std::string_view text) {
  while (!text.empty()) {
    utf8proc_int32_t character = 0;
    const auto bytes =
        utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()), ssize_t(text.size()), &character);
    if (bytes <= 0) return false;
    text.remove_prefix(size_t(bytes));
  }
  return true;
}

int length(std::string_view text) {
  int units = 0;
  for (size_t at = 0; at < text.size();) {
    const size_t size = bytesAt(text, at);
    units += size == 4 ? 2 : 1;
    at += size;
  }
  return units;
}

std::string first(std::string_view text, int units) { return std::string(text.substr(0, byteOf(text, units, false))); }

// Rounds up where first() rounds down, so a character split by the same unit is in neither result.
std::string from(std::string_view text, int unit) { return std::string(text.substr(byteOf(text, unit, true))); }

}  // namespace engine::text
