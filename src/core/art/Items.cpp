/*
 * Draws an item's icon from its folder and name. Keyword rules from a text file are asked first
 * for shape, main colour and trim; where none matches, a generator seeded by the name chooses. The
 * shape keeps placeholder letters through the highlights and the gleam, and only the last step
 * paints them in real colours. The same name must meet the same sequence of random draws to keep
 * its look.
 */
#include "core/art/Items.h"

#include "core/art/NameSeededRandom.h"
#include "core/art/PixelBook.h"
#include "core/art/Tones.h"
#include "engine/Log.h"
#include "engine/Resources.h"

namespace art {
namespace {

struct Rule {
  std::string gives;
  std::vector<std::string> words;
};

struct Catalogue {
  std::vector<Rule> shapes, mains, trims;                    // by words in the name
  std::map<std::string, std::vector<std::string>> byFolder;  // shapes to choose from
  std::vector<std::string> colors;
};

const Catalogue& catalogue() {
  static const Catalogue read = [] {
    Catalogue result;
    const auto file = engine::resources::file("art", "item-list");
    std::istringstream lines(file ? engine::resources::read(*file) : "");
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
      ++number;
      std::istringstream in(line);
      std::string what, gives;
      // Blank lines and lines of a single word are skipped without a message.
      if (!(in >> what >> gives) || what == "#") continue;
      const std::vector<std::string> words{std::istream_iterator<std::string>(in), {}};
      // Shape, main and trim lines add up, but a repeated folder line or a second colours line
      // replaces the earlier one. On a colours line the word read into gives is a colour too, so
      // it is appended to the list.
      if (what == "shape")
        result.shapes.push_back({gives, words});
      else if (what == "main")
        result.mains.push_back({gives, words});
      else if (what == "trim")
        result.trims.push_back({gives, words});
      else if (what == "folder")
        result.byFolder["Item/" + gives + "/"] = words;
      else if (what == "colours")
        (result.colors = words).push_back(gives);
      else
        engine::log::error("item-list.txt:{}: can't read \"{}\"", number, line);
    }
    return result;
  }();
  return read;
}

/// The longest keyword in the name decides.
const std::string* ruled(const std::vector<Rule>& rules, const std::string& name) {
  // Stays null when no keyword matches. Otherwise it points into the static catalogue, so it
  // remains valid. On equal length the earlier rule wins, because only a longer word replaces it.
  const std::string* best = nullptr;
  size_t length = 0;
  for (const Rule& rule : rules)
    for (const std::string& word : rule.words)
      if (word.size() > length && name.find(word) != name.npos) {
        best = &rule.gives;
        length = word.size();
      }
  return best;
}

/// The next lighter tone, also for placeholder letters.
char lit(char letter) {
  // Both run from dark to light and stop at their last letter: C becomes B, B becomes A, and A
  // stays A. D is in neither, so it falls through to lighter, which leaves it unchanged.
  constexpr std::string_view roles = "CBA", others = "GFE";
  for (const std::string_view ramp : {roles, others})
    if (const size_t at = ramp.find(letter); at != ramp.npos) return ramp[std::min<size_t>(at + 1, 2)];
  return lighter(letter);
}

/// Adds a few highlights, placed differently on each item.
void polish(Drawing& icon, NameSeededRandom& random) {
  std::vector<size_t> inner;
  for (int y = 1; y + 1 < icon.height; ++y)
    for (int x = 1; x + 1 < icon.width; ++x) {
      const std::string_view edge = ".D0";
      const bool open = edge.find(icon.at(x, y)) == edge.npos && lit(icon.at(x, y)) != icon.at(x, y);
      // Clear pixels above or to the left rule a pixel out, which keeps highlights off the upper
      // and left rim.
      if (open && icon.at(x, y - 1) != '.' && icon.at(x - 1, y) != '.') inner.push_back(size_t(y * icon.width + x));
    }
  // The same pixel may be picked twice and then rises two tones, as from C to A.
  for (int i = 0; i < 3 && !inner.empty(); ++i) {
    char& cell = icon.cells[random.of(inner)];
    cell = lit(cell);
  }
}

}  // namespace

Drawing drawItem(const std::string& folder, const std::string& name) {
  static const std::vector<std::string> anything{"box", "gem", "candy"}, gleams{"twinkle", "twinkle-small"};
  const Catalogue& all = catalogue();
  const PixelBook& shapes = book("ItemShapes");
  NameSeededRandom random(name);
  const auto usual = all.byFolder.find(folder);
  // These three draws happen even if a rule overrides them below, so a new keyword rule doesn't
  // shift the random numbers that later steps receive.
  const std::string& usualShape = random.of(usual == all.byFolder.end() ? anything : usual->second);
  const std::string& usualMain = random.of(all.colors);
  const std::string& usualTrim = random.of(all.colors);
  const std::string* shape = ruled(all.shapes, name);
  const std::string* main = ruled(all.mains, name);
  const std::string* trim = ruled(all.trims, name);

  Drawing icon = shapes.drawing(shape ? *shape : usualShape);
  polish(icon, random);
  // About one icon in four gets a gleam. It goes on after the polish, so it is not itself
  // highlighted, and before the painting, so placeholder letters in it are coloured too.
  if (random.percent(25)) {
    const int y = int(random.below(6)), x = int(random.below(12));
    icon.put(shapes.drawing(random.of(gleams)), x, y);
  }
  // The main tones fill A to D and the first three trim tones E to G. Together they must be seven
  // letters, or painted throws.
  std::string colors = tones(main ? *main : usualMain) + tones(trim ? *trim : usualTrim).substr(0, 3);
  if (colors[3] == '1' && random.percent(50)) colors[3] = '0';
  return icon.painted("ABCDEFG=" + colors);
}

}  // namespace art
