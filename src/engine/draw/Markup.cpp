/*
 * Splits text with tags for bold, colour and size into runs of one style each. A first pass finds
 * the tags and pairs closing ones with opening ones; a second walks the pairs with a stack of
 * styles and cuts out the text between them. A tag without a partner is left in the text. Colours
 * come from a table of names, filled at its first use, or from hexadecimal digits.
 */
#include "engine/draw/Markup.h"

#include <algorithm>
#include <cstdint>
#include <map>

#include "engine/Numbers.h"
#include "engine/draw/Utf16.h"

namespace engine::markup {
namespace {

/// Other players write tags too, and each large letter takes a large picture.
constexpr float largestSize = 100;

struct Tag {
  size_t start, end;  // its characters
  std::string name, value;
  bool closes;
  size_t partner = 0;  // of a whole pair, in the list of tags; itself where it is only text
};

// Returns nothing unless the tag is valid by itself, so a plain "a < b" stays text. For a tag
// size=20 whose opening bracket is at 0, the closing one is at 8, and the tag's end is 9.
std::optional<Tag> tagAt(std::u32string_view text, size_t start) {
  const size_t end = text.find(U'>', start);
  if (end == text.npos || end - start > 40) return {};
  std::string inside = utf16::text(text.substr(start + 1, end - start - 1));
  Tag tag{start, end + 1, "", "", inside.starts_with('/')};
  if (tag.closes) inside.erase(0, 1);
  const auto equals = inside.find('=');
  tag.name = inside.substr(0, equals);
  if (equals != std::string::npos) tag.value = inside.substr(equals + 1);
  // A lone quote is both front and back, so the length is checked too.
  if (tag.value.size() > 1 && tag.value.front() == '"' && tag.value.back() == '"')
    tag.value = tag.value.substr(1, tag.value.size() - 2);
  if (tag.name != "b" && tag.name != "color" && tag.name != "size") return {};
  if (tag.closes || tag.name == "b") return equals == std::string::npos ? std::optional(tag) : std::nullopt;
  if (tag.name == "color" && !color(tag.value)) return {};
  const auto size = numbers::readFloat(tag.value);
  if (tag.name == "size" && !(size && *size > 0 && *size <= 1000)) return {};
  return tag;
}

/// All tags that may be whole, each with its partner.
std::vector<Tag> tagsOf(std::u32string_view text) {
  std::vector<Tag> tags;
  // Indices of the opening tags that still wait for an end, the innermost last.
  std::vector<size_t> open;
  for (size_t at = text.find(U'<'); at != text.npos; at = text.find(U'<', at + 1)) {
    auto tag = tagAt(text, at);
    if (!tag) continue;
    const size_t index = tags.size();
    tag->partner = index;
    tags.push_back(*tag);
    if (!tag->closes) {
      open.push_back(index);
      continue;
    }
    const auto start = std::find_if(open.rbegin(), open.rend(), [&](size_t i) { return tags[i].name == tag->name; });
    if (start == open.rend()) continue;
    tags[index].partner = *start;
    tags[*start].partner = index;
    // If b is opened, then size, and b is closed first, size leaves the list as well; its closing
    // tag finds no partner, and both size tags stay text. The remaining pairs are therefore
    // properly nested, which the stack in parse relies on.
    open.erase(start.base() - 1, open.end());  // what was opened since has no end of its own inside
  }
  return tags;
}

}  // namespace

std::vector<Run> parse(std::string_view source) {
  const std::u32string text = utf16::characters(source);
  const auto tags = tagsOf(text);
  std::vector<Run> runs;
  // The plain style stays at the bottom, since a paired closing tag pops only what its opening tag
  // pushed.
  std::vector<Run> styles(1);
  size_t done = 0;
  const auto textUpTo = [&](size_t end) {
    if (end == done) return;
    runs.push_back(styles.back());
    runs.back().text = text.substr(done, end - done);
  };
  for (size_t i = 0; i < tags.size(); i++) {
    const Tag& tag = tags[i];
    if (tag.partner == i) continue;
    textUpTo(tag.start);
    done = tag.end;
    if (tag.closes) {
      styles.pop_back();
      continue;
    }
    // A nested tag starts from the style around it and changes one property.
    styles.push_back(styles.back());
    if (tag.name == "b")
      styles.back().bold = true;
    else if (tag.name == "size")
      styles.back().size = std::min(*numbers::readFloat(tag.value), largestSize);
    else
      styles.back().color = color(tag.value);
  }
  textUpTo(text.size());
  return runs;
}

namespace {

// The usual colours are filled in before the table is first handed out, so one set by nameColor
// replaces them and isn't overwritten later.
std::map<std::string, Color, std::less<>>& names() {
  static std::map<std::string, Color, std::less<>> all;
  if (!all.empty()) return all;
  static constexpr std::pair<const char*, unsigned> usual[] = {
      {"black", 0x000000},  {"white", 0xffffff},   {"red", 0xff0000},       {"green", 0x008000}, {"blue", 0x0000ff},
      {"yellow", 0xffff00}, {"orange", 0xffa500},  {"cyan", 0x00ffff},      {"aqua", 0x00ffff},  {"magenta", 0xff00ff},
      {"purple", 0x800080}, {"lime", 0x00ff00},    {"grey", 0x808080},      {"gray", 0x808080},  {"silver", 0xc0c0c0},
      {"brown", 0xa52a2a},  {"navy", 0x000080},    {"darkblue", 0x0000a0},  {"teal", 0x008080},  {"olive", 0x808000},
      {"maroon", 0x800000}, {"fuchsia", 0xff00ff}, {"lightblue", 0xadd8e6},
  };
  for (const auto& [name, rgb] : usual) all.emplace(name, Color::rgb(rgb));
  return all;
}

}  // namespace

void nameColor(const std::string& name, Color color) { names()[name] = color; }

std::optional<Color> color(std::string_view text) {
  const auto named = names().find(text);
  if (named != names().end()) return named->second;
  if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return {};
  if (text.find_first_not_of("0123456789abcdefABCDEF", 1) != text.npos) return {};
  // Eight digits just fit 32 bits. For #ff000080 the shift leaves ff0000, and the low byte gives
  // an alpha of 128 / 255, about 0.5.
  const auto value = uint32_t(std::stoul(std::string(text.substr(1)), nullptr, 16));
  return text.size() == 7 ? Color::rgb(value) : Color::rgb(value >> 8, float(value & 255) / 255);
}

}  // namespace engine::markup
