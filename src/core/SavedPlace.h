#pragma once

#include <string>

/// `CommonStatus::saveLastFieldName` and `saveMapPosition` in one write, so that a crash can't leave the new field with
/// the place in the old one.
void saveFieldAndPlace(const std::string& fieldName);
/// The same for the active scene, if that is a field.
void savePlaceOnField();
/// Has he come to the active field from another one, rather than from a save?
bool cameFromField();
