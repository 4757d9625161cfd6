#pragma once

#include <string>

/// All stored event flags as one text, which backups carry.
namespace EventFunc {

/// Lists every flag that is stored, on or off.
std::string loadAllEventKeys();
/// Stores the listed flags as on and leaves all others. Traps, other stories and event stories are never restored.
void writeAllEventKeys(const std::string& allEventKeys);

}  // namespace EventFunc
