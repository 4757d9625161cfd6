#pragma once

#include <string>

#include "service/Endpoint.h"

/// Friendships between players, by their full ids. The table `friend(player_id, friend_id)` has a row for each
/// direction.
namespace service::friends {

bool areFriends(Database& db, const std::string& player, const std::string& other);
/// At a player's first visit: some of the game's characters become his friends, and some ask to be.
void welcome(Database& db, const std::string& player);

}  // namespace service::friends
