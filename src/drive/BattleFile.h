#pragma once

#include <string>

class Kit;

/// Opens the scene "Battle" with the parties, the weather and the rolls of a duel; see Duel.h. Its "bag" may name items
/// and how many of them the player has.
void openBattle(Kit& kit, const std::string& file);
