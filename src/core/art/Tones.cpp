#include "core/art/Tones.h"

#include "engine/Log.h"
#include "engine/Resources.h"

namespace art {

const std::string& tones(const std::string& color) {
  static const std::map<std::string, std::string> all = [] {
    std::map<std::string, std::string> read{{"white", "7541"}};
    const auto file = engine::resources::file("art", "colours");
    std::istringstream lines(file ? engine::resources::read(*file) : "");
    for (std::string line; std::getline(lines, line);) {
      std::istringstream in(line);
      std::string name, letters;
      if (!(in >> name >> letters) || name == "#") continue;
      if (letters.size() == 4)
        read[name] = letters;
      else
        engine::log::error("colours.txt: {} needs four letters", name);
    }
    return read;
  }();
  const auto found = all.find(color);
  return found == all.end() ? all.at("white") : found->second;
}

}  // namespace art
