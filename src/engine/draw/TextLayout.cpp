/*
 * Turns a text, a style and a box into placed glyphs and lines. The constructor reads the text
 * into glyphs with advances, cuts these into lines stacked downwards from 0, and then moves the
 * lines into the box and gives the glyphs their pens; each step needs the results of the one
 * before. Even an empty text has one line, on which the queries rely. TextCache keeps one layout,
 * builds it anew after a change and then colours the matches of its marks.
 */
#include "engine/draw/TextLayout.h"

#include <algorithm>
#include <regex>
#include <span>

#include "engine/Strings.h"
#include "engine/draw/Markup.h"
#include "engine/draw/Utf16.h"

namespace engine {
namespace {

constexpr std::u32string_view notFirst =
    U"、。，．・：；？！゛゜ヽヾゝゞ々ー）〕］｝〉》」』】°％ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ…‥〜～,.!?:;)]"
    U"}%"
    U"｡､｣･ｰﾞﾟｧｨｩｪｫｬｭｮｯ’”";
constexpr std::u32string_view notLast = U"（〔［｛〈《「『【([{｢￥$‘“";

bool isIn(std::u32string_view set, char32_t c) { return set.find(c) != set.npos; }
/// Divides Japanese phrases.
constexpr char32_t wideSpace = 0x3000;
/// Spaces end a line, and hang over it if need be; none begins the next.
bool isSpace(char32_t c) { return c == ' ' || c == '\t' || c == wideSpace; }
bool isInWord(char32_t c) { return c > ' ' && c < 0x2000; }

// The order of the rules counts. A plain space allows a break even before a character of notFirst,
// while a wide space still has to pass the sets below. At the end only the inside of a word is
// refused, so "漢a" may be divided and "ab" may not.
bool mayBreak(char32_t before, char32_t after) {
  if (isSpace(after) || text::isJoined(after)) return false;
  if (isSpace(before) && before != wideSpace) return true;
  if (isIn(notFirst, after) || isIn(notLast, before)) return false;
  if (before == after && isIn(U"―—─", after)) return false;
  return !(isInWord(before) && isInWord(after));
}

/// The end of an emoticon such as "( ´∀｀)" that starts here; the same position if there is none.
template <class Glyphs>
size_t endOfFace(const Glyphs& glyphs, size_t from) {
  constexpr size_t longest = 12;
  if (!isIn(U"(（", glyphs[from].character)) return from;
  bool hasFeatures = false;
  for (size_t i = from + 1; i < glyphs.size() && i < from + longest; i++) {
    const char32_t c = glyphs[i].character;
    if (isIn(U")）", c)) return hasFeatures ? i : from;
    // Brackets without such a character are ordinary text and can be divided.
    hasFeatures = hasFeatures || isIn(U"´｀∀ωДд＾^", c);
  }
  return from;
}

/// Where a line had better end: after a wide space; also after punctuation; also between words; also within compounds,
/// such as 受け取る.
enum class Boundary { Phrase, Clause, Word, Part };

bool isHiragana(char32_t c) { return c >= U'ぁ' && c <= U'ゖ'; }

bool isKatakana(char32_t c) { return c >= U'ァ' && c <= U'ー'; }

bool isKanji(char32_t c) { return (c >= U'一' && c <= U'鿿') || c == U'々'; }

/// Words are guessed: one ends where its hiragana do.
template <class Glyphs>
bool isBoundary(Boundary boundary, const Glyphs& glyphs, size_t at) {
  // Needs 0 < at < glyphs.size(). Each kind of boundary also accepts those of the coarser kinds
  // before it.
  const char32_t before = glyphs[at - 1].character, after = glyphs[at].character;
  if (before == wideSpace) return true;
  if (boundary == Boundary::Phrase) return false;
  if (isIn(U"。、！？", before)) return true;
  if (boundary == Boundary::Clause) return false;
  if (isIn(U"おご", before)) return false;  // honorific prefixes
  const bool isAlone = at + 1 == glyphs.size() || !isKatakana(glyphs[at + 1].character);
  if (isIn(U"ネヨゾ", after) && isAlone) return false;  // the end of a sentence, as in 行くヨ
  // In 受け取る the position before 取 has kanji, け, kanji around it: it is refused as a Word and
  // accepted as a Part.
  if (boundary == Boundary::Word && at > 1 && isKanji(glyphs[at - 2].character) && isKanji(after) &&
      isIn(U"いきぎしちびみりえけげせねべめれ", before))
    return false;
  return isSpace(before) || before == U'を' || (isHiragana(before) && !isHiragana(after));
}

/// So few characters look lost on a line of their own.
constexpr size_t strayLength = 2;

/// The positions at which the lines after the first begin, in a text without line feeds. Boundaries within the last
/// `tail` characters are passed over, and those that leave most of a line empty.
template <class Glyphs>
std::vector<size_t> breaksOf(const Glyphs& glyphs, float limit, Boundary boundary, size_t tail = 0) {
  std::vector<size_t> breaks;
  if (limit <= 0) return breaks;
  size_t start = 0, lastChance = 0, preferred = 0, face = 0;
  float x = 0;
  for (size_t i = 0; i < glyphs.size(); i++) {
    const auto& glyph = glyphs[i];
    // `face` is the index of the closing bracket, so no break falls inside an emoticon, but one
    // may stand before or behind it.
    if (i > start && i > face && mayBreak(glyphs[i - 1].character, glyph.character)) {
      lastChance = i;
      // A boundary counts once the line is more than 30% full: with a limit of 100, behind a width
      // of 30.
      if (x > limit * 0.3f && glyphs.size() - i > tail && isBoundary(boundary, glyphs, i)) preferred = i;
    }
    if (i >= face) face = endOfFace(glyphs, i);
    // A small tolerance, so that a text fits into its own preferred width.
    if (i > start && x + glyph.advance > limit + 0.01f && !isSpace(glyph.character)) {
      // First choice is the boundary, then the last allowed break, then a cut right here.
      // Positions not behind `start` are left from earlier lines and don't count.
      start = preferred > start ? preferred : lastChance > start ? lastChance : i;
      breaks.push_back(start);
      x = 0;
      // The glyphs between the break and this one have moved to the new line, so its width starts
      // with theirs.
      for (size_t k = start; k < i; k++) x += glyphs[k].advance;
      // If they leave no room for this glyph, it begins yet another line.
      if (start < i && x + glyph.advance > limit) {
        start = i;
        breaks.push_back(start);
        x = 0;
      }
    }
    x += glyph.advance;
  }
  return breaks;
}

// One element for each character, so that positions in a match are indices of glyphs.
std::wstring wide(std::u32string_view text) { return std::wstring(text.begin(), text.end()); }

/// Patterns come from the code, so there are few; compiling one takes longer than searching with it.
const std::wregex& compiled(const std::string& pattern) {
  // References into a std::map stay valid when more patterns are added.
  static std::map<std::string, std::wregex> all;
  const auto known = all.find(pattern);
  return known != all.end() ? known->second : all.emplace(pattern, wide(utf16::characters(pattern))).first->second;
}

/// Height of a line, and of its middle over the baseline, in parts of the size.
float lineHeight(Font font) { return font == Font::Art ? 1.125f : 1.3f; }
constexpr float middle = 0.37f;

}  // namespace

TextLayout::TextLayout(std::string_view text, const TextStyle& style, Vec2 box) : style_(style) {
  read(text);
  // A limit of 0 turns wrapping off, which a box without a width does too.
  breakLines(style.wraps ? box.x : 0);
  place(box);
}

void TextLayout::read(std::string_view text) {
  std::vector<markup::Run> runs;
  if (style_.tags && text.find('<') != text.npos)
    runs = markup::parse(text);
  else
    runs = {{utf16::characters(text), {}, {}, false}};
  for (const markup::Run& run : runs) {
    Glyph glyph;
    glyph.font = run.bold && style_.font == Font::Reading ? Font::Bold : style_.font;
    glyph.size = run.size.value_or(style_.size);
    // The text's own alpha also scales that of coloured runs, so that they fade along with it.
    glyph.color = run.color ? run.color->withAlpha(run.color->a * style_.color.a) : style_.color;
    for (const char32_t c : run.text) {
      glyph.character = c;
      glyph.unit = units_;
      // Control and joined characters have no advance, except for a tab with twice the size. They
      // still become glyphs, so that units and indices go on counting them.
      const bool drawn = c >= ' ' && !text::isJoined(c);
      glyph.advance = drawn ? fonts::shape(glyph.font, c).advance * glyph.size : c == '\t' ? 2 * glyph.size : 0;
      glyphs_.push_back(glyph);
      units_ += utf16::unitsOf(c);
    }
  }
}

void TextLayout::breakLines(float limit) {
  for (size_t start = 0; start <= glyphs_.size();) {
    size_t end = start;
    while (end < glyphs_.size() && glyphs_[end].character != '\n') end++;
    const auto paragraph = std::span(glyphs_).subspan(start, end - start);
    std::vector<size_t> breaks = breaksOf(paragraph, limit, Boundary::Phrase);
    // Words, or better clauses, stay whole if that takes no more lines.
    const auto keepWhole = [&](size_t tail) {
      // Goes from fine to coarse, and each success replaces the one before, so the coarsest
      // boundary that needs no more lines wins. isClean is needed because breaksOf falls back on
      // other breaks where it finds no boundary.
      for (const Boundary boundary : {Boundary::Part, Boundary::Word, Boundary::Clause}) {
        const auto better = breaksOf(paragraph, limit, boundary, tail);
        const auto isClean = [&](size_t at) { return isBoundary(boundary, paragraph, at); };
        if (better.size() <= breaks.size() && std::ranges::all_of(better, isClean)) breaks = better;
      }
    };
    if (style_.keepsWords && !breaks.empty()) {
      keepWhole(0);
      // A last line of a character or two can be a whole word. It had better take the word before it along.
      if (paragraph.size() - breaks.back() <= strayLength) keepWhole(strayLength);
    }
    size_t first = start;
    for (const size_t at : breaks) addLine(std::exchange(first, start + at), start + at);
    addLine(first, end);
    start = end + 1;
  }
}

void TextLayout::addLine(size_t first, size_t end) {
  Line line{first, end};
  // An empty line has no glyph to measure. It takes the size of the line feed before it, or the
  // style's if it is the first.
  float size = first < end || first == 0 ? 0 : glyphs_[first - 1].size;
  size_t read = end;
  // Spaces at a wrapped end don't count in the width, or they would push centred and right-aligned
  // lines to the left.
  const bool isWrapped = end < glyphs_.size() && glyphs_[end].character != '\n';
  while (isWrapped && read > first && isSpace(glyphs_[read - 1].character)) read--;
  for (size_t i = first; i < end; i++) {
    size = std::max(size, glyphs_[i].size);
    if (i < read) line.width += glyphs_[i].advance;
  }
  if (size == 0) size = style_.size;
  line.height = size * lineHeight(style_.font) * style_.lineSpacing;
  line.top = -height_;
  // At size 30 with a factor of 1.3 and a spacing of 1 the line is 39 high. Its middle lies 19.5
  // below the top, and the baseline another 11.1 below that.
  line.baseline = line.top - line.height / 2 - size * middle;
  width_ = std::max(width_, line.width);
  height_ += line.height;
  lines_.push_back(line);
}

void TextLayout::place(Vec2 box) {
  // Indexed by the values of Align and Rise, so their order matters here.
  const float part[] = {0, 0.5f, 1};
  // The room left over is shared out: a height of 40 in a box of 100, in the middle, has its top
  // at 50 - 60 * 0.5 = 20.
  const float top = box.y / 2 - (box.y - height_) * part[int(style_.rise)];
  const float along = part[int(style_.align)];
  const float left = -box.x / 2 + (box.x - width_) * along;
  area_ = {left, top - height_, left + width_, top};
  for (Line& line : lines_) {
    line.top += top;
    line.baseline += top;
    // Every line is aligned by its own width, while the area above follows the widest.
    float x = -box.x / 2 + (box.x - line.width) * along;
    for (size_t i = line.first; i < line.end; i++) {
      glyphs_[i].pen = {x, line.baseline};
      x += glyphs_[i].advance;
    }
    // The line break stands behind the line's last character.
    if (line.end < glyphs_.size() && glyphs_[line.end].character == '\n') glyphs_[line.end].pen = {x, line.baseline};
  }
}

std::string TextLayout::plain() const {
  std::u32string all;
  for (const Glyph& glyph : glyphs_) all.push_back(glyph.character);
  return utf16::text(all);
}

Rect TextLayout::placeOf(int unit) const {
  const auto after =
      std::partition_point(glyphs_.begin(), glyphs_.end(), [&](const Glyph& g) { return g.unit <= unit; });
  // Takes the last glyph that begins at or before the unit, so the second unit of a pair leads to
  // its whole character. Units below 0 lead to the first glyph.
  const size_t index = unit >= units_ ? glyphs_.size() : size_t(std::max<long>(after - glyphs_.begin() - 1, 0));
  // A line feed belongs to the line that it ends. The search leaves out the last line, which is
  // the answer if no other fits.
  const auto line = std::find_if(lines_.begin(), lines_.end() - 1, [&](const Line& l) {
    return index < l.end || (index == l.end && index < glyphs_.size() && glyphs_[index].character == '\n');
  });
  const float bottom = line->top - line->height;
  if (index < glyphs_.size()) {
    const Glyph& glyph = glyphs_[index];
    return {glyph.pen.x, bottom, glyph.pen.x + glyph.advance, line->top};
  }
  // Behind the last glyph. An empty last line has no glyph to go by, so the alignment decides.
  float x = area_.left;
  if (line->first < line->end)
    x = glyphs_[line->end - 1].pen.x + glyphs_[line->end - 1].advance;
  else if (style_.align == Align::Center)
    x = (area_.left + area_.right) / 2;
  else if (style_.align == Align::Right)
    x = area_.right;
  return {x, bottom, x, line->top};
}

int TextLayout::unitAt(Vec2 point) const {
  // Points above the text go to the first line, those below it to the last.
  const auto line =
      std::find_if(lines_.begin(), lines_.end() - 1, [&](const Line& l) { return point.y >= l.top - l.height; });
  for (size_t i = line->first; i < line->end; i++)
    if (point.x < glyphs_[i].pen.x + glyphs_[i].advance / 2) return glyphs_[i].unit;
  if (line->end == glyphs_.size()) return units_;
  // The unit behind a wrapped line is the first of the next one and would put the caret there, so
  // the caret stays before the last glyph of this line.
  const bool isWrapped = glyphs_[line->end].character != '\n' && line->end > line->first;
  return glyphs_[isWrapped ? line->end - 1 : line->end].unit;
}

std::vector<TextLayout::Match> TextLayout::find(const std::string& pattern) const {
  std::u32string characters;
  for (const Glyph& glyph : glyphs_) characters.push_back(glyph.character);
  const std::wstring all = wide(characters);
  const std::wregex& expression = compiled(pattern);
  std::vector<Match> matches;
  for (std::wsregex_iterator i(all.begin(), all.end(), expression), end; i != end; ++i) {
    // An empty match can stand behind the last glyph, where there is no unit to read.
    if (i->length() == 0) continue;
    const auto first = size_t(i->position()), last = first + size_t(i->length());
    Match match{utf16::text(characters.substr(first, last - first)), {}, glyphs_[first].unit};
    for (const Line& line : lines_) {
      // A match from 3 to 8 over lines that meet at 5 gets two places, 3 to 5 and 5 to 8.
      const size_t from = std::max(first, line.first), to = std::min(last, line.end);
      if (from >= to) continue;
      match.places.push_back(
          {glyphs_[from].pen.x, line.top - line.height, glyphs_[to - 1].pen.x + glyphs_[to - 1].advance, line.top});
    }
    matches.push_back(std::move(match));
  }
  return matches;
}

const TextLayout& TextCache::of(const std::string& text, const TextStyle& style, Vec2 box,
                                const std::vector<Mark>& marks) {
  // New marks need a new layout too, since marking overwrites the colours of the glyphs.
  if (!layout_ || text != text_ || style != layout_->style() || box != box_ || marks != marks_) {
    // emplace destroys the old layout, and with it what others still refer to in its glyphs and
    // lines. The scale of the last drawing is carried over.
    const float drawnScale = layout_ ? layout_->drawnScale_ : 0;
    layout_.emplace(text, style, box);
    layout_->drawnScale_ = drawnScale;
    text_ = text;
    box_ = box;
    marks_ = marks;
    mark();
  }
  return *layout_;
}

void TextCache::mark() {
  marked_.clear();
  std::set<int> taken;
  for (size_t i = 0; i < marks_.size(); i++)
    for (auto& match : layout_->find(marks_[i].pattern)) {
      const int end = match.unit + text::length(match.text);
      // A match that overlaps coloured units is dropped as a whole: with 2 to 4 taken, one that
      // begins at 4 gets neither a colour nor an entry.
      if (const auto next = taken.lower_bound(match.unit); next != taken.end() && *next < end) continue;
      for (auto& glyph : layout_->glyphs_)
        if (glyph.unit >= match.unit && glyph.unit < end) glyph.color = marks_[i].color, taken.insert(glyph.unit);
      marked_.push_back({i, std::move(match)});
    }
}

}  // namespace engine
