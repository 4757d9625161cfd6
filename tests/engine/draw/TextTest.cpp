/*
 * Checks how text gets from a marked up string to placed characters: tags are split into runs,
 * strings are counted and cut by UTF-16 units, and a layout breaks lines and tells where each unit
 * stands. Most tests run a table through a small helper, written() for runs and wrapped() for
 * lines. Layouts are built directly from a string, a style and a box, so only the test of
 * preferred sizes needs objects in a world.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/Json.h"
#include "engine/Strings.h"
#include "engine/draw/Markup.h"
#include "engine/draw/Text.h"
#include "engine/draw/Utf16.h"

namespace {

/// Runs written as "text[what its tags say]".
std::string written(const std::string& text) {
  // The marks come in a fixed order, bold, size, colour, so bold text of size 30 is "[b30]"
  // however its tags are nested. Colours are written with alpha first: the tag #ff800080 becomes
  // #80ff8000.
  std::string result;
  for (const auto& run : markup::parse(text)) {
    result += utf16::text(run.text) + "[";
    if (run.bold) result += "b";
    if (run.size) result += fmt::format("{}", *run.size);
    if (run.color) result += json(*run.color).get<std::string>();
    result += "]";
  }
  return result;
}

// A tag counts if its value can be read and its partner closes it in the right order; otherwise it
// stays in the text as written. In "<b><color=red>い</b></color>" the bold pair is whole, so both
// colour tags remain as letters. Sizes are capped, here from 1000 to 100.
TEST(Markup, OnlyWholeTagsCount) {
  const std::pair<const char*, const char*> table[] = {
      {"あ<color=#ff8000>い</color>う", "あ[]い[#ffff8000]う[]"},
      {"<color=red>い</color>", "い[#ffff0000]"},
      {"<color=#ff800080>い</color>", "い[#80ff8000]"},
      {"<size=30>大<b>太</b></size>", "大[30]太[b30]"},
      {"<size=1000>大</size>", "大[100]"},
      {"<b>a<b>b</b>c</b>d", "a[b]b[b]c[b]d[]"},
      {"<color=red>い", "<color=red>い[]"},
      {"い</color>", "い</color>[]"},
      {"<color=nocolour>い</color>", "<color=nocolour>い</color>[]"},
      {"<b><color=red>い</b></color>", "<color=red>い[b]</color>[]"},
      {"<size=-1>い</size>", "<size=-1>い</size>[]"},
      {"1<2 <i>い</i> <", "1<2 <i>い</i> <[]"},
  };
  for (const auto& [text, expected] : table) EXPECT_EQ(written(text), expected) << text;
}

TEST(Utf16, CountsUnitsAndNeverCutsACharacterInHalf) {
  // The third character lies outside the basic plane and takes two units, which makes 1 + 1 + 2 +
  // 1 = 5. Position 3 falls into its middle: first() stops before it and from() starts after it,
  // so neither returns half a character. A count beyond the end gives the whole text.
  const std::string text = "aあ𠮷b";
  EXPECT_EQ(text::length(text), 5);
  const std::string starts[] = {"", "a", "aあ", "aあ", "aあ𠮷", "aあ𠮷b", "aあ𠮷b"};
  for (int i = 0; i < 7; i++) EXPECT_EQ(text::first(text, i), starts[i]) << i;
  EXPECT_EQ(text::from(text, 2), "𠮷b");
  EXPECT_EQ(text::from(text, 3), "b");
  // The literal is split because "b" would otherwise be read as another hex digit of \xe3. That
  // byte announces two more which don't follow, so it stands alone and doesn't swallow the "b".
  EXPECT_EQ(utf16::characters("\xff\xe3"
                              "b")
                .size(),
            3u)
      << "broken bytes are one character each";
}

TEST(Strings, WhiteSpaceOfEveryKindGoesAtBothEnds) {
  const std::pair<const char*, const char*> table[] = {
      {"　ギ　コ　", "ギ　コ"}, {"\r\n\t\u00a0ギコ\u2003\u200b", "ギコ"}, {"\u3164\u2800", ""}, {"", ""},
      {"ギコ👍", "ギコ👍"},     {"\xe3\x80 \xff", "\xe3\x80 \xff"}};
  for (const auto& [text, expected] : table) EXPECT_EQ(text::trimmed(text), expected) << text;
  // Unlike trimming, this also removes tabs, line ends, direction marks and zero-width characters
  // from within the text. The wide space between letters and the broken byte at the end stay.
  EXPECT_EQ(text::oneLine("ギ\t\r\n\u0085\u2028\u202e\u200bコ　！\xff"), "ギコ　！\xff");
}

/// The lines that a text makes in a box `width` characters wide.
std::vector<std::string> wrapped(const std::string& text, float width, bool wraps = true) {
  TextStyle style;
  // At size 10 a full-width character is 10 units wide, so the box holds `width` of them; Latin
  // letters are narrower.
  style.size = 10;
  style.wraps = wraps;
  const TextLayout layout(text, style, {width * 10, 0});
  std::vector<std::string> lines;
  for (const auto& line : layout.lines()) {
    std::u32string characters;
    // The range of a line excludes `end`. Spaces that hang over the edge belong to the line and so
    // appear in the result.
    for (size_t i = line.first; i < line.end; i++) characters.push_back(layout.glyphs()[i].character);
    lines.push_back(utf16::text(characters));
  }
  return lines;
}

TEST(TextLayout, BreaksLinesAsJapaneseDoes) {
  // The first row fills its lines to the brim; the following ones show what may not stand at a
  // line's edge. A full stop can't begin a line, so in "あいう。えお" the "う" moves down with it, and an
  // opening bracket can't end one.
  struct {
    const char* text;
    float width;
    std::vector<std::string> lines;
  } table[] = {
      {"あいうえお", 3, {"あいう", "えお"}},
      {"あいう。えお", 3, {"あい", "う。え", "お"}},
      {"あい「うえ」お", 3, {"あい", "「う", "え」お"}},
      {"きょっと", 2, {"きょ", "っと"}},  // nowhere better
      {"あ、、、", 2, {"あ、", "、、"}},
      {"あいHello", 4, {"あい", "Hello"}},
      {"aa bb", 2, {"aa ", "bb"}},
      {"あいう(´・ω・｀)", 7, {"あいう", "(´・ω・｀)"}},                   // a face stays whole
      {"あいうえ　おかき", 7, {"あいうえ　", "おかき"}},                   // a phrase stays whole
      {"家に水をやってほしいタビ", 11, {"家に水を", "やってほしいタビ"}},  // nobody ends alone
      {"見出し：はじまりの草原", 10, {"見出し：はじまりの", "草原"}},      // but a word stays whole
      {"あいうえ　　おか", 4, {"あいうえ　　", "おか"}},                   // spaces hang over the end
      {"あ　いうえおかきく", 7, {"あ　いうえおか", "きく"}},               // but not below a short line
      {"あ\n\nい", 3, {"あ", "", "い"}},
      {"", 3, {""}},
  };
  for (const auto& row : table) EXPECT_EQ(wrapped(row.text, row.width), row.lines) << row.text;
  // Without wrapping the width of the box has no say: five characters stay on one line in a box
  // for three.
  EXPECT_EQ(wrapped("あいうえお", 3, false).size(), 1u);
}

TEST(TextLayout, KeepsClausesAndWordsWholeIfThatTakesNoMoreLines) {
  // In the first row the clauses have 6 and 8 characters. Filling the first line up to 9 would
  // also take two lines, so breaking after the full stop costs nothing. In "あいう。えおかきくけこ" the
  // second clause has 7 and doesn't fit into 6, so the first line is filled instead.
  struct {
    const char* text;
    float width;
    std::vector<std::string> lines;
  } table[] = {
      {"同意します。よろしいですか？", 9, {"同意します。", "よろしいですか？"}},
      {"十件まで一括で受け取ります", 8, {"十件まで一括で", "受け取ります"}},
      {"十件まで一括で受け取ります", 10, {"十件まで一括で", "受け取ります"}},  // a compound verb is one word
      {"今日は受け取り済みです。", 10, {"今日は受け取り", "済みです。"}},      // but better there than within a word
      {"下のプレゼントです", 8, {"下のプレゼントで", "す"}},                   // the boundary comes too early
      {"あいう。えおかきくけこ", 6, {"あいう。えお", "かきくけこ"}},           // it would take a third line
      {"明日ここに書き込んでネ(*ﾟーﾟ)", 11, {"明日ここに", "書き込んでネ(*ﾟーﾟ)"}},
  };
  for (const auto& row : table) EXPECT_EQ(wrapped(row.text, row.width), row.lines) << row.text;
}

TEST(TextLayout, TellsWhereEachUnitStands) {
  TextStyle style;
  style.size = 10;
  const TextLayout layout("あ𠮷<b>い</b>\nうえ", style, {100, 100});
  EXPECT_EQ(layout.plain(), "あ𠮷い\nうえ");
  EXPECT_EQ(layout.units(), 7);
  EXPECT_NEAR(layout.width(), 40 - 10, 0.1f);
  // The box is centred on 0, so lines begin at -50. Units 1 and 2 share the place of one
  // character, unit 4 is the line break behind the third, and unit 7 is the end of the text.
  const float lefts[] = {-50, -40, -40, -30, -20, -50, -40, -30};
  for (int unit = 0; unit < 8; unit++) EXPECT_NEAR(layout.placeOf(unit).left, lefts[unit], 0.1f) << unit;
  // Unit 2 is left out: it has the same place as unit 1, so a point there can't lead back to it.
  for (const int unit : {0, 1, 3, 4, 5, 6, 7}) {
    const Rect place = layout.placeOf(unit);
    EXPECT_EQ(layout.unitAt({place.left + 1, place.middle().y}), unit);
  }
}

TEST(TextLayout, FindsPatternsLineByLine) {
  TextStyle style;
  style.size = 10;
  const TextLayout layout("見て https://a.b/c と[名前]", style, {60, 100});
  const auto links = layout.find("https?://[a-z./]+");
  ASSERT_EQ(links.size(), 1u);
  EXPECT_EQ(links[0].text, "https://a.b/c");
  EXPECT_FALSE(links[0].places.empty());
  // at() throws if nothing was found, which fails the test instead of reading past the end. The
  // range of kana and kanji needs a pattern that works on characters and not on bytes.
  EXPECT_EQ(layout.find("\\[[ぁ-龠]+\\]").at(0).text, "[名前]");
}

TEST(TextLayout, EveryKindOfCharacterHasAShape) {
  for (const char32_t c : std::u32string_view(U"あア漢ｱﾟＡ％ΩЖ┃→∀彡★♥█▓①Ⅳ㌧…―´д⌒👍🙏✨🥺"))
    for (const Font font : {Font::Reading, Font::Bold, Font::Art})
      EXPECT_NE(fonts::shape(font, c).face, 0) << utf16::text({&c, 1});
}

TEST(TextLayout, WhatOnlyChangesAnEmojiTakesNoPlace) {
  // A skin tone, the marks that make a key of a digit, and the tags behind a flag must add no
  // width to the sign before them.
  const std::pair<const char*, const char*> table[] = {
      {"👍🏽", "👍"}, {"1\ufe0f\u20e3", "1"}, {"🏴\U000e0067\U000e0062\U000e007f", "🏴"}};
  const auto widthOf = [](const char* text) { return TextLayout(text, TextStyle(), {500, 100}).width(); };
  for (const auto& [whole, shown] : table) EXPECT_EQ(widthOf(whole), widthOf(shown)) << whole;
}

TEST(Text, PrefersTheSizeThatShowsAllOfIt) {
  World::reset();
  auto text = GameObject::make("text")->add<Text>();
  text->text = "あいうえおかきくけこ";
  text->size = 20;
  EXPECT_NEAR(text->preferredWidth(), 200, 0.5f);
  const float oneLine = text->preferredHeight();
  text->object().setSize({text->preferredWidth(), 0});
  // A box exactly as wide as the text prefers must not wrap through rounding. At 100 units, half
  // of the preferred 200, five characters fit on a line and the height doubles.
  EXPECT_EQ(text->preferredHeight(), oneLine);
  text->object().setSize({100, 0});
  EXPECT_EQ(text->preferredHeight(), oneLine * 2);
  World::reset();
}

}  // namespace
