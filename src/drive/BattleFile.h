#pragma once

#include <nlohmann/json.hpp>
#include <string>

class GameDriver;

/// Opens the scene "Battle" with the parties, the weather and the rolls of a duel; see Duel.h. Its "bag" may name items
/// and how many of them the player has.
void openBattle(GameDriver& driver, const nlohmann::json& description);
void openBattleFile(GameDriver& driver, const std::string& file);
