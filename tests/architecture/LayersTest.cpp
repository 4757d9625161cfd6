#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>
#include <string>
#include <vector>

namespace fs = std::filesystem;

namespace {

// From the bottom up. Every folder of src/ is listed.
const std::vector<std::set<std::string>> layers{
    {"engine"},
    {"save"},
    {"core"},
    {"model"},
    {"catalogue", "menu"},
    {"online"},
    {"battle", "minigame"},
    {"community", "screens"},
    {"field", "gacha"},
    {"events", "action", "versus"},
    {"start", "editor", "gallery", "debug"},
    {"game"},
    {"drive"},
};

int layerOf(const std::string& folder) {
  for (size_t i = 0; i < layers.size(); i++)
    if (layers[i].contains(folder)) return int(i);
  return -1;
}

// The service is outside the layers: it uses the engine's utilities and plain records.
const std::set<std::string> serviceMayRead{"engine", "service"};
const std::set<std::string> plainRecords{"core/Version.h", "menu/AudioNames.h"};

bool allowed(const std::string& folder, const std::string& header) {
  const std::string other = header.substr(0, header.find('/'));
  if (folder == "service") return serviceMayRead.contains(other) || plainRecords.contains(header);
  if (other == "service") return folder == "game";
  return layerOf(other) >= 0 && layerOf(other) <= layerOf(folder);
}

}  // namespace

TEST(Layers, FilesIncludeOnlyTheirOwnLayerAndLowerOnes) {
  const std::regex include(R"re(^\s*#include "([^"]+)")re");
  int seen = 0;
  for (const auto& entry : fs::recursive_directory_iterator("src")) {
    const auto path = fs::relative(entry.path(), "src");
    if (!entry.is_regular_file() || path.parent_path().empty()) continue;
    const std::string folder = path.begin()->string();
    ASSERT_TRUE(folder == "service" || layerOf(folder) >= 0) << "src/" << folder << " has no layer";
    std::ifstream file(entry.path());
    std::smatch match;
    for (std::string line; std::getline(file, line);) {
      if (!std::regex_search(line, match, include)) continue;
      ++seen;
      EXPECT_TRUE(allowed(folder, match[1])) << path << " reaches up to " << match[1];
    }
  }
  EXPECT_GT(seen, 100);
}
