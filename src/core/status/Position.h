#pragma once

#include <string>

#include "engine/Math.h"

class StoryBase;

/// The player's saved position, stored separately for each story mode.
namespace CommonStatus {

inline std::string lastFieldName;

std::string loadLastFieldName();
/// The last field of the main adventure.
std::string loadBoukenLastFieldName();
void saveLastFieldName(const std::string& fieldName);
void saveMapPosition(const std::string& fieldName);
/// Replaces the stored field and position.
void setFieldAndMapPotision(const std::string& fieldName, float x, float y, float z);
void setFieldAndMapPosition(const StoryBase& story);
/// Returns false and changes nothing when the stored position is in another field.
bool loadMapPosition(const std::string& fieldName, float defX, float defY, float defZ);
engine::Vec3 loadMapPositionVector(const std::string& fieldName, float defX, float defY, float defZ);
int loadMapDirect();
/// The checkpoint of a user stage.
void saveFieldCustomPosition(const std::string& fieldName);
engine::Vec3 loadFieldCustomTyukanPositionVector(const std::string& fieldName, float defX, float defY, float defZ);
void resetFieldAndMapPotision();
void resetFieldAndMapPotisionWhereUraStart();
void setDebugChatFieldAndMapPotision();
void setTutorialFieldAndMapPotision();
void setCrisTowerFieldAndMapPotision();

/// The saved field is in the back world or is the crystal tower's lobby.
bool checkUra();
bool checkCrisRoby();
void PlayMenuBGM();

}  // namespace CommonStatus
