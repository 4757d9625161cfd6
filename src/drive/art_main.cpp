// Lets people who draw look at their pictures and maps.
#include <cstdio>
#include <filesystem>
#include <nlohmann/json.hpp>

#include "core/art/Art.h"
#include "core/art/ContactSheet.h"
#include "core/art/PixelBook.h"
#include "core/map/TiledExport.h"
#include "drive/GameDriver.h"
#include "drive/LoggedErrors.h"
#include "drive/MapPicture.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/map/MapChecker.h"
#include "engine/map/MapTypes.h"

namespace fs = std::filesystem;

namespace {

constexpr const char* usage =
    "tavilon-art look FILE.png NAME...    pictures side by side; \"Icon/\" is all of Icon.txt, \"AA/\" all creatures "
    "drawn\n"
    "tavilon-art map SCENE FILE.png [--marks] [--scale N] [--area NAME] [--crop COLUMN ROW WIDTH HEIGHT]\n"
    "                                     the whole scene with its objects\n"
    "tavilon-art check [SCENE...]         everything that is wrong with these maps, or with all\n"
    "tavilon-art tmj SCENE                replaces a text map by one for the Tiled editor\n"
    "tavilon-art sheets                   the pictures and the list of components for that editor\n";

using Words = std::vector<std::string>;

/// A name that ends with "/" stands for all that are written in files.
std::vector<std::string> expanded(const std::string& name) {
  if (!name.ends_with('/')) return {name};
  std::vector<std::string> names;
  // The lookup wants the name without its slash, while the results keep it as a prefix: "Icon/"
  // asks for the frames of "Icon" and gives "Icon/" plus each frame.
  const std::string folder = name.substr(0, name.size() - 1);
  if (name == "AA/") {
    // Swaps the folder for the prefix, so "creatures/Foo" becomes "AA/Foo".
    for (const std::string& file : engine::resources::names("art"))
      if (file.starts_with("creatures/")) names.push_back("AA/" + file.substr(file.find('/') + 1));
  } else {
    // Compares with the last name only, so a frame that is listed several times in a row is shown
    // once.
    for (const std::string& frame : art::frameNames(folder))
      if (names.empty() || names.back() != name + frame) names.push_back(name + frame);
  }
  return names;
}

bool look(const std::vector<std::string>& words) {
  std::vector<std::string> names;
  // Word 0 is the picture to write, so the names start at 1.
  for (size_t i = 1; i < words.size(); ++i)
    for (std::string& name : expanded(words[i])) names.push_back(std::move(name));
  return art::writeContactSheet(names, words.at(0));
}

// Accepts 1 to 1000. Anything else throws, which main prints before it exits with 1.
int wholeNumber(const std::string& word) {
  const auto number = numbers::readInt(word);
  if (!number || *number < 1 || *number > 1000) throw std::runtime_error("expected a number from 1 up, not " + word);
  return *number;
}

MapPictureOptions pictureOptions(const Words& words) {
  MapPictureOptions options;
  for (size_t i = 2; i < words.size(); i++) {
    const std::string& option = words[i];
    // Moves the index of the loop itself, so a value is used up here and never read as an option.
    const auto next = [&] {
      return ++i < words.size() ? words[i] : throw std::runtime_error(option + " needs a value");
    };
    if (option == "--marks") {
      options.marks = true;
    } else if (option == "--scale") {
      // Larger scales are capped, not refused: 20 draws at 8.
      options.scale = std::min(wholeNumber(next()), 8);
    } else if (option == "--area") {
      options.area = next();
    } else if (option == "--crop") {
      // Braces evaluate from left to right, so the four words are taken in order. Column and row
      // count from 1 on the command line and from 0 here: "3 5 10 8" gives the edges 2, 4, 12 and
      // 12.
      const float cells[] = {float(wholeNumber(next()) - 1), float(wholeNumber(next()) - 1), float(wholeNumber(next())),
                             float(wholeNumber(next()))};
      options.crop = Rect{cells[0], cells[1], cells[0] + cells[2], cells[1] + cells[3]};
    } else {
      throw std::runtime_error("unknown option " + option);
    }
  }
  return options;
}

bool drawMap(const Words& words) {
  // Parsed before the game starts, so that a mistyped option fails at once.
  const MapPictureOptions options = pictureOptions(words);
  // Problems of the map are only reported; the picture is drawn all the same.
  for (const std::string& problem : MapFile::read(words[0]).problems) fmt::print(stderr, "{}\n", problem);
  // The drawing below takes no scene, but whatever this driver has loaded, so the driver must live
  // until the picture is written.
  GameDriver driver({.firstScene = words[0]});
  driver.frames(3);
  return art::writePng(drawLoadedMap(options), words[1]);
}

bool check(const Words& scenes) {
  // Drops errors from before, so that the result below counts only those that starting the game
  // and checking the maps bring up.
  takeUnexpectedErrors();
  const GameDriver driver;  // its layers tell the checker which names exist
  const auto complaints = maps::complaints(scenes.empty() ? maps::all() : scenes);
  for (const std::string& line : complaints) fmt::print("{}\n", line);
  return complaints.empty() && takeUnexpectedErrors().empty();  // the log has told these
}

bool write(const fs::path& file, const std::string& text) {
  fs::create_directories(file.parent_path());
  // Flushes before the state is tested, so that text which can't reach the disk counts as a
  // failure too.
  return bool((std::ofstream(file) << text).flush());
}

bool sheets() {
  const fs::path folder = resources::root() / "maps";
  bool allWritten = true;
  for (const std::string& name : maps::all()) {
    const auto text = mapText(name + ".tmj");
    if (!text) continue;
    for (const json& tileset : json::parse(*text).value("tilesets", json::array())) {
      const auto sheet = pictures::load(tileset.at("name"));
      // The image path is relative to the maps folder. Normalising resolves its dots without
      // asking the disk: "maps/../art/a.png" becomes "art/a.png".
      const fs::path file = (folder / tileset.at("image").get<std::string>()).lexically_normal();
      fs::create_directories(file.parent_path());
      // A missing or unwritten sheet is remembered, but the loop goes on with the others. Only the
      // list of types is held back then.
      allWritten &= sheet && art::writePng(sheet->picture, file);
    }
  }
  return allWritten && write(folder / "types.json", maps::types());
}

bool convert(const std::string& scene) {
  if (!mapText(scene + ".map")) throw std::runtime_error("there is no text map " + scene);
  const fs::path source = *resources::file("maps", scene);
  const auto files = textmap::exportToTiled(MapFile::read(scene), "Maps/" + scene);
  if (!write(resources::root() / "art/Maps" / (scene + ".txt"), files.tiles)) return false;
  if (!write(fs::path(source).replace_extension(".tmj"), files.map)) return false;
  // The text map goes last, once both new files are written, so a failure before this leaves it in
  // place. The refresh comes before sheets() looks the maps up again.
  fs::remove(source);
  resources::refresh();
  return sheets();
}

}  // namespace

int main(int count, char** arguments) {
  // The minimum keeps the range valid when no command is given; the list is then empty.
  const std::vector<std::string> words(arguments + std::min(count, 2), arguments + count);
  const std::string what = count > 1 ? arguments[1] : "";
  try {
    // The commands return true for success, which the negation turns into exit code 0. A wrong
    // number of words falls through to the usage text.
    if (what == "map" && words.size() > 1) return !drawMap(words);
    if (what == "check") return !check(words);
    // Only for the commands that run without a GameDriver; the two above start one.
    registerArt();
    if (what == "look" && words.size() > 1) return !look(words);
    if (what == "tmj" && words.size() == 1) return !convert(words[0]);
    if (what == "sheets" && words.empty()) return !sheets();
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
  std::fputs(usage, stderr);
  return 1;
}
