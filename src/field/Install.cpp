/*
 * Connects the field to the core, battle and status code, which call it through hooks, and
 * registers checks for the names that maps contain. The hooks look up the field's objects at each
 * call rather than keep them, so they can be set once and still find whichever field is loaded.
 */
#include "field/Install.h"

#include "battle/BattleHooks.h"
#include "catalogue/Catalogue.h"
#include "catalogue/encounters/Encounters.h"
#include "core/CoreHooks.h"
#include "core/status/Weather.h"
#include "engine/Picture.h"
#include "engine/map/MapChecker.h"
#include "field/FieldControl.h"
#include "field/FieldMainScript.h"
#include "field/FieldPlayerFootAtariScript.h"
#include "field/FieldTransitions.h"
#include "field/menu/WorldMap.h"
#include "field/objects/FieldDropBase.h"

namespace {

/// Where the game itself puts the player.
const struct {
  // Each row goes to the map checker as it stands, so an arrival that is added or moved needs only
  // its row changed.
  const char* scene;
  Vec2 place;
} arrivals[] = {
    {"Field00003", {466.5f, 9.5f}}, {"Field00042d_u", {247.55f, 260}}, {"Field10001", {21, 26}},
    {"Field10002", {121, 110}},     {"Field00048", {134.5f, 12}},      {"Field00044", {126, 30}},
    {"Field00046", {126, 30}},      {"Field00004", {47, 88.75f}},      {"Field20001", {24, 46}},
    {"Field20002", {24, 46}},       {"Field20003", {24, 46}},
};

void installChecks() {
  // Each check looks the name up where it is defined; a result that converts to false marks it as
  // unknown.
  maps::checkNames("encountClassName", [](const std::string& name) { return catalogue::findRow<EncountRow>(name); });
  maps::checkNames("breakItemClassName", [](const std::string& name) { return catalogue::findRow<ItemRow>(name); });
  // Maps give the name without its folder.
  maps::checkNames("scenery", [](const std::string& name) { return bool(pictures::load("Scenery/" + name)); });
  for (const char* field : {"filePath", "deathPrefabPath", "openEffectPrefab"})
    maps::checkNames(field, [](const std::string& path) { return Templates::exists(path); });
  maps::checkNames("FieldDropClassName", [](const std::string& name) { return FieldDropBase::find(name); });
  for (const auto& arrival : arrivals) maps::checkArrival(arrival.scene, arrival.place);
}

}  // namespace

void installField() {
  coreHooks.isFieldAnimating = isFieldTransition;
  CommonStatus::obsWeather = [] {
    const auto main = FieldMainScript::find();
    // No value tells the caller that there is no field to take the weather from.
    return main ? std::optional(main->ObsWeather) : std::nullopt;
  };
  battleHooks.updateBGM = [] {
    if (const auto main = FieldMainScript::find()) main->updateBGM();
  };
  battleHooks.coverField = [] {
    FieldControl::encountFlg = false;
    World::any<FieldPlayerFootAtariScript>()->encountMaskCreate();
  };
  battleHooks.battleReturn = [] {
    // Does nothing when there is no player on a field.
    if (const auto player = FieldControl::find()) player->battleReturn();
  };
  worldMap::registerPicture();
  installChecks();
}
