/*
 * Reads the source files under src as text and fails where a quoted include leads to a folder
 * higher up in the list. The first part of a path names its folder, for the including file as for
 * the header. The path is relative, so the test has to run in the directory that holds src.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>
#include <string>
#include <vector>

namespace fs = std::filesystem;

namespace {

// From the bottom up: each folder includes only those before it.
// clang-format off
const std::vector<std::string> layers{
    "engine",
    "save",
    "core",
    "model",
    "catalogue",
    "menu",
    "online",
    "battle",
    "minigame",
    "screens",
    "community",
    "gacha",
    "field",
    "action",
    "versus",
    "events",
    "editor",
    "start",
    "service",
    "game",
    "debug",
    "gallery",
    "drive",
};
// clang-format on

auto placeOf(const std::string& folder) { return std::ranges::find(layers, folder); }

// The service's program links only the engine's utilities. Beyond them it reads these, which are headers only.
const std::set<std::string> plainRecords{"core/Version.h", "menu/AudioNames.h", "online/Refusal.h",
                                         "online/RequestSignature.h"};

// Compares positions in the list: "core" (2) may include "save" (1) but not "menu" (5). A header
// whose folder isn't listed gets the end position and is refused.
bool mayInclude(const std::string& folder, const std::string& header) {
  const std::string other = header.substr(0, header.find('/'));
  if (folder == "service") return other == "service" || other == "engine" || plainRecords.contains(header);
  return placeOf(other) <= placeOf(folder);
}

}  // namespace

TEST(Layers, FilesIncludeOnlyTheirOwnFolderAndLowerOnes) {
  const std::regex include(R"re(^\s*#include "([^"]+)")re");
  int seen = 0;
  for (const auto& entry : fs::recursive_directory_iterator("src")) {
    const auto path = fs::relative(entry.path(), "src");
    if (!entry.is_regular_file() || path.parent_path().empty()) continue;
    const std::string folder = path.begin()->string();
    // An unlisted folder would stand at the end of the list, and so could include everything.
    ASSERT_TRUE(placeOf(folder) != layers.end()) << "src/" << folder << " has no place in the list of layers";
    std::ifstream file(entry.path());
    std::smatch match;
    for (std::string line; std::getline(file, line);) {
      if (!std::regex_search(line, match, include)) continue;
      ++seen;
      EXPECT_TRUE(mayInclude(folder, match[1])) << path << " reaches up to " << match[1];
    }
  }
  // Without this, a pattern that no longer matches would let the test pass unnoticed.
  EXPECT_GT(seen, 100);
}
