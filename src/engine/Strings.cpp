#include "engine/Strings.h"

#include <utf8proc.h>

#include <algorithm>
#include <cctype>

namespace engine::text {
namespace {

/// Bytes of the character that begins here.
size_t bytesAt(std::string_view text, size_t at) {
  const unsigned char lead = static_cast<unsigned char>(text[at]);
  const size_t size = lead < 0xC0 ? 1 : lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : 4;
  return std::min(size, text.size() - at);
}

/// The byte offset after `units` UTF-16 units; inside a surrogate pair it rounds down, or up with `past`.
size_t byteOf(std::string_view text, int units, bool past) {
  size_t at = 0;
  while (at < text.size() && units > 0) {
    const size_t size = bytesAt(text, at);
    const int width = size == 4 ? 2 : 1;
    if (width > units && !past) break;
    units -= width;
    at += size;
  }
  return at;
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
  const size_t from = text.find_first_not_of(" \t\r\n");
  if (from == std::string_view::npos) return {};
  return std::string(text.substr(from, text.find_last_not_of(" \t\r\n") - from + 1));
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
    const size_t at = what.empty() ? std::string_view::npos : text.find(what, from);
    result += text.substr(from, at - from);
    if (at == std::string_view::npos) return result;
    result += with;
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

std::string from(std::string_view text, int unit) { return std::string(text.substr(byteOf(text, unit, true))); }

}  // namespace engine::text
