#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>

#include "core/art/Art.h"
#include "engine/Resources.h"
#include "engine/map/MapChecker.h"
#include "engine/map/MapTypes.h"

TEST(Maps, HaveNothingToComplainAbout) {
  std::string all;
  for (const std::string& line : engine::maps::complaints(engine::maps::all())) all += line + "\n";
  EXPECT_EQ(all, "");
}

// WRITE_TYPES=1 ./test -R TheEditorKnowsEveryComponent writes the list anew.
TEST(Maps, TheEditorKnowsEveryComponent) {
  const auto file = engine::resources::root() / "maps" / "types.json";
  const std::string types = engine::maps::types();
  if (std::getenv("WRITE_TYPES")) {
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << types;
  }
  EXPECT_TRUE(engine::resources::read(file) == types) << file << " is stale: write it anew with\n"
                                                      << "  WRITE_TYPES=1 ./test -R TheEditorKnowsEveryComponent";
}

TEST(Maps, TilesetsCallTheirTilesAsTheSheetsDo) {
  const auto folder = engine::resources::root() / "maps" / "tiles";
  for (const auto& file : std::filesystem::directory_iterator(folder)) {
    const auto tileset = nlohmann::json::parse(engine::resources::read(file));
    const auto names = art::frameNames("Tiles/" + file.path().stem().string());
    EXPECT_EQ(tileset.at("tilecount"), names.size()) << file;
    for (const auto& tile : tileset.at("tiles")) {
      const std::string& name = names.at(tile.at("id"));
      EXPECT_EQ(tile.value("type", name), name) << file << ": new tiles belong at the end of a sheet";
    }
  }
}
