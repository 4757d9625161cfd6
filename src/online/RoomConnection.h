#pragma once

#include <string>

/// The game's connection to the real-time rooms, which outlives scenes.
namespace roomConnection {

/// Connects unless the client is connected, or on its way. Returns its nickname.
std::string open();
/// Letters and digits. They are not drawn from the game's random numbers: a seed plays alike online and offline.
std::string randomKey(int length);

}  // namespace roomConnection
