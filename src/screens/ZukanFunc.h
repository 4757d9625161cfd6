#pragma once

#include <functional>
#include <string>

class CharaBase;

namespace ZukanFunc {

std::string getAllStr(const std::string& key, int saveGroup);
/// Adds a creature to the list of those that were met ("FoundCharas") or beaten ("CollectedCharas"); false when it is
/// there already.
bool write(const CharaBase& chara, const std::string& key);
bool exists(const CharaBase& chara, const std::string& key);
/// An empty text changes nothing.
void writeAll(const std::string& data, const std::string& key);

/// Fetches the list of muted players. The action runs when it is here, or when the player goes on without it.
void RestoreServerMuteData(std::function<void()> successAction);

}  // namespace ZukanFunc
