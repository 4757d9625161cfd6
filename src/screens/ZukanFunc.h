#pragma once

#include <functional>
#include <string>

namespace ZukanFunc {

std::string getAllStr(const std::string& key, int saveGroup);
/// An empty text changes nothing.
void writeAll(const std::string& data, const std::string& key);

/// Fetches the list of muted players. The action runs when it is here, or when the player goes on without it.
void RestoreServerMuteData(std::function<void()> successAction);

}  // namespace ZukanFunc
