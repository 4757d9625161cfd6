// Lets people who draw look at their pictures.
#include <cstdio>
#include <filesystem>
#include <nlohmann/json.hpp>

#include "core/art/Art.h"
#include "core/art/ContactSheet.h"
#include "core/art/PixelBook.h"
#include "engine/Resources.h"
#include "engine/map/MapTypes.h"

namespace fs = std::filesystem;

namespace {

constexpr const char* usage =
    "tavilon-art look FILE.png NAME...    pictures side by side; \"Icon/\" is all of Icon.txt, \"AA/\" all creatures "
    "drawn\n"
    "tavilon-art tiles NAME FILE.png      a sheet such as Tiles/Meadow, and its tiles by number\n"
    "tavilon-art sheets                   all sheets and the list of components, for the map editor\n";

/// A name that ends with "/" stands for all that are written in files.
std::vector<std::string> expanded(const std::string& name) {
  if (!name.ends_with('/')) return {name};
  std::vector<std::string> names;
  const std::string folder = name.substr(0, name.size() - 1);
  if (name == "AA/") {
    for (const std::string& file : engine::resources::names("art"))
      if (file.starts_with("creatures/")) names.push_back("AA/" + file.substr(file.find('/') + 1));
  } else {
    for (const std::string& frame : art::frameNames(folder))
      if (names.empty() || names.back() != name + frame) names.push_back(name + frame);
  }
  return names;
}

bool look(const std::vector<std::string>& words) {
  std::vector<std::string> names;
  for (size_t i = 1; i < words.size(); ++i)
    for (std::string& name : expanded(words[i])) names.push_back(std::move(name));
  return art::writeContactSheet(names, words.at(0));
}

bool tiles(const std::vector<std::string>& words) {
  const auto sheet = engine::pictures::load(words.at(0));
  if (!sheet) throw std::runtime_error("no such sheet");
  const std::vector<std::string> names = art::frameNames(words[0]);
  for (size_t i = 0; i < names.size(); ++i) fmt::print("{:5} {}\n", i, names[i]);
  return art::writePng(sheet->picture, words.at(1));
}

bool sheets() {
  const fs::path folder = engine::resources::root() / "maps/tiles";
  bool allWritten = true;
  for (const auto& tileset : fs::directory_iterator(folder)) {
    const auto image = nlohmann::json::parse(engine::resources::read(tileset)).at("image").get<std::string>();
    const fs::path file = (folder / image).lexically_normal();
    const auto sheet = engine::pictures::load("Tiles/" + tileset.path().stem().string());
    fs::create_directories(file.parent_path());
    allWritten &= sheet && art::writePng(sheet->picture, file);
  }
  std::ofstream types(folder.parent_path() / "types.json");
  return allWritten && (types << engine::maps::types()).flush();
}

}  // namespace

int main(int count, char** arguments) {
  const std::vector<std::string> words(arguments + std::min(count, 2), arguments + count);
  const std::string what = count > 1 ? arguments[1] : "";
  try {
    registerArt();
    if (what == "look" && words.size() > 1) return !look(words);
    if (what == "tiles" && words.size() == 2) return !tiles(words);
    if (what == "sheets" && words.empty()) return !sheets();
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
  std::fputs(usage, stderr);
  return 1;
}
