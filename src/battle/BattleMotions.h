#pragma once

#include "engine/Engine.h"

class BattleBaseScript;
class SkillBase;

// How the figures move and what one sees of moves. It shows what the rules have done and changes none of it.

namespace battle {

/// The states of a side's figure.
void addMotions(GameObject& side, bool isMikata);
/// The state in which a creature enters, on the board that it stands on.
void addEntrance(GameObject& board);
/// A creature's picture, as large as all are, with its feet at its parent's zero.
void standOnFeet(GameObject& image);

/// Glides back to its place from wherever a strike has led.
void settle(GameObject& side);
/// The figure sinks to the ground.
void fall(GameObject& side);

/// A move begins: what is thrown flies off.
void showCasting(BattleBaseScript& user);
void showHit(BattleBaseScript& target, const SkillBase& move);
void showRecovery(BattleBaseScript& user);
void showLevelup(BattleBaseScript& side);

}  // namespace battle
