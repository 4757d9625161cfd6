#include "core/art/Items.h"

#include "core/art/Choice.h"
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
      if (!(in >> what >> gives) || what == "#") continue;
      const std::vector<std::string> words{std::istream_iterator<std::string>(in), {}};
      if (what == "shape")
        result.shapes.push_back({gives, words});
      else if (what == "main")
        result.mains.push_back({gives, words});
      else if (what == "trim")
        result.trims.push_back({gives, words});
      else if (what == "folder")
        result.byFolder[gives] = words;
      else if (what == "colours")
        (result.colors = words).push_back(gives);
      else
        engine::log::error("item-list.txt:{}: can't read \"{}\"", number, line);
    }
    return result;
  }();
  return read;
}

/// The longest word that the name holds decides.
const std::string* ruled(const std::vector<Rule>& rules, const std::string& name) {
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

}  // namespace

Drawing drawItem(const std::string& folder, const std::string& name) {
  static const std::vector<std::string> anything{"box", "gem", "candy"};
  const Catalogue& all = catalogue();
  const PixelBook& book = bookAt(*engine::resources::file("art", "ItemShapes"));
  Choice choice(name);
  const auto usual = all.byFolder.find(folder);
  const std::string& usualShape = choice.of(usual == all.byFolder.end() ? anything : usual->second);
  const std::string& usualMain = choice.of(all.colors);
  const std::string& usualTrim = choice.of(all.colors);
  const std::string* shape = ruled(all.shapes, name);
  const std::string* main = ruled(all.mains, name);
  const std::string* trim = ruled(all.trims, name);

  Drawing icon = book.drawing(shape ? *shape : usualShape);
  static const std::vector<std::string> gleams{"twinkle", "glint", "drops", "spark"};
  const std::string& gleam = choice.of(gleams);
  const int x = int(choice.below(11)), y = int(choice.below(11));
  if (choice.percent(45)) icon.put(book.drawing(gleam), x, y);
  return icon.painted("ABCDEFG=" + tones(main ? *main : usualMain) + tones(trim ? *trim : usualTrim).substr(0, 3));
}

}  // namespace art
