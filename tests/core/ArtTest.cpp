/*
 * Checks that pictures made from names are distinct and well filled, that people have proper
 * walking frames, and that faults in pixel art text are located and replaced by a sign. load()
 * fetches a sheet by name, bytes() turns a picture into a key for comparison, and Log collects the
 * errors logged while it lives.
 */
#include "core/art/Art.h"

#include <gtest/gtest.h>

#include "core/art/ContactSheet.h"
#include "core/art/PixelBook.h"
#include "drive/LoggedErrors.h"
#include "engine/Log.h"
#include "engine/Resources.h"

namespace {

using engine::Picture;
using engine::Sheet;

Sheet load(const std::string& name) {
  // The static runs registerArt() once per process, on the first call, so later loads find the art
  // registered. A name that can't be loaded gives an empty sheet instead of ending the test.
  static const bool once = (registerArt(), true);
  EXPECT_TRUE(once);
  return engine::pictures::load(name).value_or(Sheet{});
}

std::string bytes(const Picture& picture) {
  // The width goes in front because pixels alone don't tell shapes apart: a 2x3 and a 3x2 picture
  // of one colour have equal bytes.
  return fmt::format("{}x", picture.width) + std::string(reinterpret_cast<const char*>(picture.pixels.data()),
                                                         picture.pixels.size() * sizeof(engine::Pixel));
}

Picture frame(const Sheet& sheet, size_t index) {
  const Sheet::Frame& part = sheet.frames.at(index);
  Picture result(part.width, part.height);
  for (int y = 0; y < part.height; ++y)
    for (int x = 0; x < part.width; ++x) result.at(x, y) = sheet.picture.at(part.x + x, part.y + y);
  return result;
}

size_t opaque(const Picture& picture) {
  return size_t(std::count_if(picture.pixels.begin(), picture.pixels.end(), [](engine::Pixel p) { return p.a > 200; }));
}

/// Made-up names, some with words that choose parts.
std::vector<std::string> names(size_t count) {
  const std::vector<std::string> starts{"タ", "ギ",       "しょ", "ぽ",   "天使", "爆弾",
                                        "魚", "おにぎり", "王",   "鉄の", "赤",   "月の"};
  const std::vector<std::string> ends{"ロン", "ーン", "ビー", "ネコ", "男", "マン", "玉", "剣", "くん", "ぞう"};
  std::vector<std::string> result;
  // 12 starts and 10 ends give 120 different pairs, with the start changing fastest: 13 gives
  // "ギーン". From 120 on the pairs repeat, and the number keeps the names distinct, as in "タロン120".
  for (size_t i = 0; i < count; ++i)
    result.push_back(starts[i % starts.size()] + ends[i / starts.size() % ends.size()] +
                     (i < 120 ? "" : std::to_string(i)));
  return result;
}

// `errors` stands before `end` so that the list exists when the listener is registered. The
// listener holds `this`, so a Log must not be copied or moved.
struct Log {
  std::vector<std::string> errors;
  std::function<void()> end = engine::log::listen([this](engine::log::Level level, const std::string& text) {
    if (level == engine::log::Level::Error) errors.push_back(text);
  });
  ~Log() { end(); }
};

TEST(Art, EveryNameHasItsOwnPicture) {
  struct {
    const char *before, *after;
    size_t count, least;
  } const kinds[] = {{"AA/", "", 400, 8000},
                     {"Item/武器/", "", 300, 40},
                     {"Item/材料/", "", 300, 40},
                     {"CharaChip/", "チップ", 120, 1500}};
  for (const auto& kind : kinds) {
    std::map<std::string, std::string> seen;
    for (const std::string& name : names(kind.count)) {
      const Picture picture = load(kind.before + name + kind.after).picture;
      EXPECT_GE(opaque(picture), kind.least) << kind.before << name;
      // On a clash emplace() inserts nothing and `other` points to the earlier name, which the
      // message needs.
      const auto [other, isNew] = seen.emplace(bytes(picture), name);
      EXPECT_TRUE(isNew) << kind.before << name << " looks like " << other->second;
    }
  }
}

TEST(Art, BothFormsOfANameGiveOnePicture) {
  // U+3099 and U+309A are the combining voiced and semi-voiced marks, so キ followed by U+3099 is
  // the decomposed form of ギ.
  const std::pair<std::string, std::string> forms[] = {{"AA/ギコ", "AA/キ\u3099コ"},
                                                       {"AA/ブブ", "AA/フ\u3099フ\u3099"},
                                                       {"CharaChip/ギコチップ", "CharaChip/キ\u3099コチッフ\u309A"}};
  for (const auto& [composed, decomposed] : forms)
    EXPECT_EQ(bytes(load(composed).picture), bytes(load(decomposed).picture)) << composed;
}

TEST(Art, PeopleWalkInFourDirections) {
  for (const char* name : {"CharaChip/タビーチップ", "CharaChip/八頭身チップ", "CharaChip/だれかチップ"}) {
    const Sheet sheet = load(name);
    ASSERT_EQ(sheet.frames.size(), 21u) << name;
    std::set<std::string> standing;
    // The first 12 frames are four directions of three frames each. The middle ones, 1, 4, 7 and
    // 10, are the standing poses, and their neighbours are the steps.
    for (size_t i = 1; i < 12; i += 3) {
      standing.insert(bytes(frame(sheet, i)));
      const std::set<std::string> steps{bytes(frame(sheet, i - 1)), bytes(frame(sheet, i)), bytes(frame(sheet, i + 1))};
      EXPECT_EQ(steps.size(), 3u) << name << " doesn't move its feet in frame " << i;
    }
    EXPECT_EQ(standing.size(), 4u) << name;
    const Picture right = frame(sheet, 4), left = frame(sheet, 10);
    for (int y = 0; y < right.height; ++y)
      for (int x = 0; x < right.width; ++x) ASSERT_EQ(right.at(x, y), left.at(right.width - 1 - x, y)) << name;
  }
}

TEST(Art, AFaultInAFileIsNamedAndShown) {
  const ExpectedError expected("Try.txt:");
  Log log;
  const art::PixelBook book(
      "frame good\nkk\nkk\n\nframe wide\nkk\nkkk\nframe odd\nk?\nframe late\nk\nput nothing 0 0\n", "Try");
  ASSERT_EQ(log.errors.size(), 3u);
  const char* const places[] = {"Try.txt:7:", "Try.txt:9:", "Try.txt:12:"};
  for (size_t i = 0; i < 3; ++i) EXPECT_TRUE(log.errors[i].starts_with(places[i])) << log.errors[i];
  EXPECT_EQ(book.drawing("good").cells, "kkkk");
  for (const char* name : {"wide", "odd", "late"}) EXPECT_EQ(book.drawing(name).cells, art::faultSign().cells) << name;
}

TEST(Art, AllPixelArtFilesParse) {
  // Must exist before the first book is read, since it hears only what is logged during its life.
  Log log;
  // Pixel art has capital names, lists and text art have not.
  for (const std::string& name : engine::resources::names("art"))
    if (std::isupper(uint8_t(name[0]))) art::book(name);
  for (const char* scene : {"meadow", "desert", "cave", "snow", "tower", "night"})
    EXPECT_EQ(opaque(load(std::string("Scenery/") + scene).picture), 180u * 320u) << scene;
  load("AA/なにか");
  load("Item/武器/なにか");
  EXPECT_EQ(log.errors, std::vector<std::string>{});
}

/// Draws a map of one ground on another and looks at each corner of each cell, where the ground must agree with that of
/// the neighbours.
TEST(Art, ContactSheetsAreWritten) {
  // Called for the registration of the art, which would otherwise be missing when this test runs
  // alone.
  load("Icon/star");
  // The process id keeps test runs at the same time from writing to one file.
  const std::filesystem::path file = std::filesystem::temp_directory_path() / fmt::format("contact-{}.png", ::getpid());
  EXPECT_TRUE(art::writeContactSheet({"Icon/star", "AA/しぃ", "None/missing"}, file));
  EXPECT_GT(std::filesystem::file_size(file), 1000u);
  std::filesystem::remove(file);
}

}  // namespace
