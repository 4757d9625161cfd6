#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Component.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Rect.h"

namespace engine {

enum class Align { Left, Center, Right };
enum class Rise { Top, Middle, Bottom };

struct TextStyle {
  Font font = Font::Reading;
  float size = 30;
  Color color;
  Align align = Align::Left;
  Rise rise = Rise::Top;
  float lineSpacing = 1;
  bool wraps = true;
  /// Words aren't cut at the end of a line if that takes no more lines. What follows can then change the lines before.
  bool keepsWords = true;
  /// <color=#RRGGBB>, <color=red>, <size=30>, <b>, each with its end; nested. What is not a whole tag is text.
  bool tags = true;
  float outline = 0;
  Color outlineColor = Color::rgb(0);
  Vec2 shadow;
  Color shadowColor = Color::rgb(0, 0.5f);
  bool operator==(const TextStyle&) const = default;

  /// The authored fields of a component that is a style too.
  template <class C>
  static void describe(Description& d);
};

/// A text set in lines inside a box; the origin is the middle of the box, y up. Without a width nothing is wrapped, and
/// the text stands at, around or before the origin.
///
/// Characters are counted in UTF-16 units of the text as it is read, without its tags.
class TextLayout {
public:
  TextLayout(std::string_view text, const TextStyle& style, Vec2 box = {});

  struct Glyph {
    char32_t character = 0;
    int unit = 0;
    Font font = Font::Reading;
    float size = 0;
    Color color;
    Vec2 pen;  // on the baseline
    float advance = 0;
  };
  struct Line {
    size_t first = 0, end = 0;
    float width = 0, top = 0, height = 0, baseline = 0;
  };
  const std::vector<Glyph>& glyphs() const { return glyphs_; }
  const std::vector<Line>& lines() const { return lines_; }
  const TextStyle& style() const { return style_; }

  float width() const { return width_; }
  float height() const { return height_; }
  Rect area() const { return area_; }
  int units() const { return units_; }
  /// The text as it is read.
  std::string plain() const;

  /// The place of the character that the unit belongs to; the end of the text has one without width.
  Rect placeOf(int unit) const;
  /// The unit before which a caret at this point stands.
  int unitAt(Vec2 point) const;

  struct Match {
    std::string text;
    std::vector<Rect> places;  // one for each line
    int unit = 0;              // its first
  };
  std::vector<Match> find(const std::string& pattern) const;

private:
  friend class Painter;
  friend class TextCache;
  void read(std::string_view text);
  void breakLines(float limit);
  void addLine(size_t first, size_t end);
  void place(Vec2 box);

  TextStyle style_;
  std::vector<Glyph> glyphs_;
  std::vector<Line> lines_;
  float width_ = 0, height_ = 0;
  Rect area_;
  int units_ = 0;
  mutable float drawnScale_ = 0;  // of the last drawing
};

/// Lays a text out again only when something has changed.
class TextCache {
public:
  /// Shows every match of a pattern in a colour; the first mark that matches a place has it.
  struct Mark {
    std::string pattern;
    Color color;
    bool operator==(const Mark&) const = default;
  };
  struct Marked {
    size_t mark;
    TextLayout::Match match;
  };
  const TextLayout& of(const std::string& text, const TextStyle& style, Vec2 box, const std::vector<Mark>& marks = {});
  const std::vector<Marked>& marked() const { return marked_; }

private:
  void mark();
  std::vector<Mark> marks_;
  std::vector<Marked> marked_;
  std::string text_;
  Vec2 box_;
  std::optional<TextLayout> layout_;
};

template <class C>
void TextStyle::describe(Description& d) {
  const auto field = [&]<class F>(const char* name, F TextStyle::* member) {
    d.field<C>(name, static_cast<F C::*>(member));
  };
  field("font", &TextStyle::font);
  field("size", &TextStyle::size);
  field("color", &TextStyle::color);
  field("align", &TextStyle::align);
  field("rise", &TextStyle::rise);
  field("lineSpacing", &TextStyle::lineSpacing);
  field("wraps", &TextStyle::wraps);
  field("keepsWords", &TextStyle::keepsWords);
  field("tags", &TextStyle::tags);
  field("outline", &TextStyle::outline);
  field("outlineColor", &TextStyle::outlineColor);
  field("shadow", &TextStyle::shadow);
  field("shadowColor", &TextStyle::shadowColor);
}

}  // namespace engine
