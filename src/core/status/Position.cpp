/*
 * Saves and restores where the player stands. storePlace writes playerX, playerY, playerZ and
 * playerDirect to the save group, and loadMapPosition fills them back. GetSgLevelPosition is asked
 * for the group on each call, so the story mode has to be right before a place is saved or loaded.
 * Two field names are kept: lastFieldName is the field he was last in, and FieldName is the one
 * the stored coordinates belong to.
 */
#include "core/status/Position.h"

#include "core/CoreHooks.h"
#include "core/SavedPlace.h"
#include "core/StoryBase.h"
#include "core/status/Field.h"
#include "save/SaveManager.h"

namespace {

constexpr const char* firstField = "Field00003";

/// Key prefixes of a stored position: the last one, and the checkpoint of a user stage.
constexpr const char *last = "", *checkpoint = "C_";

// Leaves saveExec to the callers, so that two places can share one call.
void storePlace(const std::string& prefix, const std::string& fieldName, int group) {
  SaveManager::secureSave(prefix + "PlayerX", CommonStatus::playerX, group);
  SaveManager::secureSave(prefix + "PlayerY", CommonStatus::playerY, group);
  SaveManager::secureSave(prefix + "PlayerZ", CommonStatus::playerZ, group);
  SaveManager::secureSave(prefix + "Direct", CommonStatus::playerDirect, group);
  SaveManager::secureSave(prefix + "FieldName", fieldName, group);
}

// Each coordinate falls back to its own default. The stored FieldName isn't compared here;
// loadMapPosition does that before it calls.
Vec3 storedPlace(const std::string& prefix, float defX, float defY, float defZ) {
  const int group = SaveManager::GetSgLevelPosition();
  return {SaveManager::secureLoadFloat(prefix + "PlayerX", defX, group),
          SaveManager::secureLoadFloat(prefix + "PlayerY", defY, group),
          SaveManager::secureLoadFloat(prefix + "PlayerZ", defZ, group)};
}

void moveTo(const std::string& fieldName, Vec3 position, int direct) {
  // Clearing has to come first, as it would also wipe what was just written; the new field and
  // place are then stored into the emptied group.
  SaveManager::clearSaveData(SaveManager::GetSgLevelPosition());
  CommonStatus::playerX = position.x;
  CommonStatus::playerY = position.y;
  CommonStatus::playerZ = position.z;
  CommonStatus::playerDirect = direct;
  saveFieldAndPlace(fieldName);
}

}  // namespace

void saveFieldAndPlace(const std::string& fieldName) {
  // saveMapPosition ends with saveExec on the same group, which covers this value too.
  SaveManager::secureSave("lastFieldName", fieldName, SaveManager::GetSgLevelPosition());
  CommonStatus::saveMapPosition(fieldName);
}

std::string CommonStatus::loadLastFieldName() {
  return lastFieldName = SaveManager::secureLoadString("lastFieldName", firstField, SaveManager::GetSgLevelPosition());
}

std::string CommonStatus::loadBoukenLastFieldName() {
  // Reads SG_LEVEL_POSITION whatever story mode is set, and overwrites lastFieldName in memory as
  // well.
  return lastFieldName = SaveManager::secureLoadString("lastFieldName", firstField, SG_LEVEL_POSITION);
}

void CommonStatus::saveLastFieldName(const std::string& fieldName) {
  const int group = SaveManager::GetSgLevelPosition();
  // FieldName stays as it was, so loadMapPosition refuses the old coordinates for a new field
  // until a position is saved there.
  SaveManager::secureSave("lastFieldName", fieldName, group);
  SaveManager::saveExec(group);
}

void CommonStatus::saveMapPosition(const std::string& fieldName) {
  const int group = SaveManager::GetSgLevelPosition();
  storePlace(last, fieldName, group);
  SaveManager::saveExec(group);
}

void CommonStatus::setFieldAndMapPotision(const std::string& fieldName, float x, float y, float z) {
  moveTo(fieldName, {x, y, z}, DIRECT_DOWN);
}

void CommonStatus::setFieldAndMapPosition(const StoryBase& story) {
  setFieldAndMapPotision(story.startFieldName, story.startPosX, story.startPosY, story.startPosZ);
  const int group = SaveManager::GetSgLevelPosition();
  // Has to follow the move, which clears the group and would take the story name with it.
  SaveManager::secureSave("lastStoryName", story.className, group);
  SaveManager::saveExec(group);
}

bool CommonStatus::loadMapPosition(const std::string& fieldName, float defX, float defY, float defZ) {
  if (SaveManager::secureLoadString("FieldName", SaveManager::GetSgLevelPosition()) != fieldName) return false;
  const Vec3 place = storedPlace(last, defX, defY, defZ);
  playerX = place.x;
  playerY = place.y;
  playerZ = place.z;
  playerDirect = loadMapDirect();
  return true;
}

Vec3 CommonStatus::loadMapPositionVector(const std::string&, float defX, float defY, float defZ) {
  return storedPlace(last, defX, defY, defZ);
}

int CommonStatus::loadMapDirect() {
  return SaveManager::secureLoadInt("Direct", DIRECT_DOWN, SaveManager::GetSgLevelPosition());
}

void CommonStatus::saveFieldCustomPosition(const std::string& fieldName) {
  const int group = SaveManager::GetSgLevelPosition();
  storePlace(checkpoint, fieldName, group);
  // The last place is set to the checkpoint too, so both readers return the same spot.
  storePlace(last, fieldName, group);
  SaveManager::saveExec(group);
}

Vec3 CommonStatus::loadFieldCustomTyukanPositionVector(const std::string&, float defX, float defY, float defZ) {
  return storedPlace(checkpoint, defX, defY, defZ);
}

void CommonStatus::resetFieldAndMapPotision() { moveTo(firstField, {466.5f, 9.5f}, DIRECT_DOWN); }
void CommonStatus::resetFieldAndMapPotisionWhereUraStart() { moveTo("Field00042d_u", {247.55f, 260}, DIRECT_DOWN); }
void CommonStatus::setDebugChatFieldAndMapPotision() { moveTo("Field10001", {21, 26}, DIRECT_DOWN); }
void CommonStatus::setTutorialFieldAndMapPotision() { moveTo("Field10002", {121, 110}, DIRECT_DOWN); }
void CommonStatus::setCrisTowerFieldAndMapPotision() { moveTo("Field00048", {134.5f, 12}, DIRECT_UP); }

// Matches _u anywhere in the name, so Field00042d_u counts. The load also replaces lastFieldName
// in memory.
bool CommonStatus::checkUra() { return loadBoukenLastFieldName().find("_u") != std::string::npos; }
bool CommonStatus::checkCrisRoby() { return loadBoukenLastFieldName() == "Field00048"; }
// Field00042d_u gives AlianBeta; Field00048 and Field00003 give Alian.
void CommonStatus::PlayMenuBGM() { coreHooks.music(!checkCrisRoby() && checkUra() ? "AlianBeta" : "Alian"); }
