// The content as a whole: all of it has a place and a picture, and every place can be reached.
#include <gtest/gtest.h>

#include <regex>
#include <set>

#include "catalogue/Catalogue.h"
#include "catalogue/encounters/Encounters.h"
#include "drive/GameDriver.h"
#include "drive/WorldJson.h"
#include "engine/Json.h"
#include "events/FieldEvents.h"

namespace {

using Names = std::set<std::string>;

TEST(World, EveryEventAndEncounterTableIsPlaced) {
  const GameDriver driver;
  Names unplaced;
  const std::regex numbered("FieldEvent[0-9]+");  // one with a suffix follows another
  for (const std::string& name : FieldEvents::classNames())
    if (std::regex_match(name, numbered)) unplaced.insert(name);
  for (const Name name : catalogue::classNames<EncountRow>()) unplaced.emplace(name);
  for (const auto& scene : worldJson())
    for (const char* list : {"events", "tables"})
      for (const std::string name : scene[list]) unplaced.erase(name);

  // These events are started by other events or by the ending; the table's creature lives in another one.
  EXPECT_EQ(unplaced,
            (Names{"FieldEvent00061", "FieldEvent00359", "FieldEvent00360", "FieldEvent00368", "FieldEncount00000"}));
}

TEST(World, DoorsLeadFromHomeToEveryField) {
  const GameDriver driver;
  std::map<std::string, Names> doors;
  for (const auto& scene : worldJson()) doors[scene["scene"]] = scene["doors"].get<Names>();
  // Beside home: where menus, events and the shooter put the player.
  std::vector<std::string> open{"Field00003",   "Field10002", "Field00023", "Field00038", "Field00042d_u",
                                "Field00049_u", "Field00046", "Field20001", "Field20002", "Field20003"};
  while (!open.empty()) {
    const auto reached = doors.extract(open.back());
    open.pop_back();
    if (reached) open.insert(open.end(), reached.mapped().begin(), reached.mapped().end());
  }
  // The tower's floors have warps instead.
  for (const auto& [scene, _] : doors) EXPECT_TRUE(scene.starts_with("Cris")) << scene;
}

}  // namespace
