#pragma once

#include <string>

#include "service/Database.h"

/// Who may write as which player. A request bears the signature of the device that sends it. The device that first
/// sends with a player's id owns that player from then on, and no other may send with it. The fields of a request, its
/// access code too, prove nothing: everyone who has the game knows them.
///
/// A signature counts once, but it doesn't keep a request secret: a service on an open network belongs behind https.
namespace service::players {

/// The part of a player's id that others see.
std::string publicId(const std::string& player);
/// Nothing for a public id that no player has.
std::optional<std::string> fullId(Database& db, const std::string& publicId);

/// Does the device own the player? It does from now on if nobody had the id, nor its public part.
bool claim(Database& db, const std::string& player, const std::string& device);
bool owns(Database& db, const std::string& player, const std::string& device);
/// False when the public id is another device's player, or one who has moved.
bool mayShow(Database& db, const std::string& publicId, const std::string& device);

/// After a device transfer the old player can read that he has moved, and nothing else. There is no way back.
void markMoved(Database& db, const std::string& player);
bool hasMoved(Database& db, const std::string& player);

/// For a service that is part of the game: the device that has the file owns the players of the one that had it before,
/// so that a data folder can be moved to another machine.
void moveHome(Database& db, const std::string& device);

}  // namespace service::players
