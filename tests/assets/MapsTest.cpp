#include <gtest/gtest.h>

#include "core/art/Art.h"
#include "engine/Json.h"
#include "engine/Resources.h"
#include "engine/map/MapChecker.h"

TEST(Maps, PassValidation) {
  std::string all;
  for (const std::string& line : engine::maps::complaints(engine::maps::all())) all += line + "\n";
  EXPECT_EQ(all, "");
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
