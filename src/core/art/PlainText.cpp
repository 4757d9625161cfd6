/*
 * Turns runs of text placed at free positions into plain lines. Runs are sorted into rows by
 * height and put in the order given, so later letters displace earlier ones under them; typeset
 * then turns the distances between letters into spaces.
 */
#include "core/art/PlainText.h"

#include <cmath>
#include <map>

#include "engine/Strings.h"

namespace art {
namespace {

constexpr float lineHeight = 16;

struct Letter {
  float left, right;
  std::string text;
};

std::string mirrorImage(const std::string& letter) {
  static constexpr std::pair<std::string_view, std::string_view> pairs[] = {
      {"(", ")"}, {"（", "）"}, {"/", "\\"},  {"／", "＼"}, {"<", ">"}, {"＜", "＞"}, {"[", "]"},   {"{", "}"},
      {"⊂", "⊃"}, {"´", "｀"},  {"ヽ", "ノ"}, {"┌", "┐"},   {"└", "┘"}, {"├", "┤"},   {"〈", "〉"}, {"∈", "∋"}};
  for (const auto& [left, right] : pairs) {
    if (letter == left) return std::string(right);
    if (letter == right) return std::string(left);
  }
  return letter;
}

void put(std::vector<Letter>& line, const Run& run) {
  auto letters = lettersOf(run.text);
  // Reversing the order and swapping the signs go together: "(a" becomes "a)".
  if (run.mirrored) std::reverse(letters.begin(), letters.end());
  float x = run.x;
  for (const std::string& text : letters) {
    const Letter letter{x, x + textWidth(text), run.mirrored ? mirrorImage(text) : text};
    x = letter.right;
    const bool isSpace = text == " " || text == "　";
    // Spaces still move x on, but they wipe out what lies beneath only when the run has over set.
    if (isSpace && !run.over) continue;
    // A letter goes if its middle lies under the new one: one from 0 to 8 is removed by a letter
    // at 3 to 11, but not by one at 5 to 13.
    std::erase_if(line, [&](const Letter& other) {
      const float middle = (other.left + other.right) / 2;
      return middle >= letter.left && middle < letter.right;
    });
    if (!isSpace) line.push_back(letter);
  }
}

/// Pads with wide spaces, then a narrow one, up to each letter's place.
std::string typeset(std::vector<Letter> line, float left) {
  std::ranges::sort(line, {}, &Letter::left);
  const float wide = textWidth("　"), narrow = textWidth(" ");
  std::string result;
  float x = left;
  for (const Letter& letter : line) {
    // If a wide space took 16 and a narrow one 4, a gap of 22 would get one of each and end 2
    // short.
    for (; letter.left - x > wide - narrow / 2; x += wide) result += "　";
    for (; letter.left - x > narrow / 2; x += narrow) result += " ";
    result += letter.text;
    // Following the typed text, not the letter's own place, lets the next gap make up for that
    // rounding.
    x += textWidth(letter.text);
  }
  return result;
}

}  // namespace

std::string plainText(const std::vector<Run>& runs) {
  if (runs.empty()) return "";
  std::map<long, std::vector<Letter>> lines;
  for (const Run& run : runs) put(lines[std::lround(run.y / lineHeight)], run);
  // One margin for all rows keeps their indents relative to each other.
  const float left = std::ranges::min(runs, {}, &Run::x).x;
  std::vector<std::string> texts;
  // Rows without runs are created empty by lines[row], so vertical gaps become blank lines.
  for (long row = lines.begin()->first; row <= lines.rbegin()->first; row++) texts.push_back(typeset(lines[row], left));
  return engine::text::join(texts, "\n");
}

}  // namespace art
