#pragma once

#include <functional>
#include <string>
#include <vector>

/// The players whose posts this player doesn't want to read, by the beginning of their public ids.
namespace MuteList {

std::vector<std::string> ids();
void add(const std::string& id);
void remove(const std::string& id);

// The copy on the web service. The action runs when the list is transferred, or when the player goes on without that.
void SaveServerMuteData(std::function<void()> successAction);
void RestoreServerMuteData(std::function<void()> successAction);

}  // namespace MuteList
