#pragma once

#include <string>

#include "engine/Engine.h"

class BattleBaseScript;
class SkillBase;

// Figure animations and move effects. Presentation only: nothing here changes the battle state.

namespace battle {

/// Adds the animator states of a side's figure.
void addMotions(GameObject& side, bool isMikata);
/// Adds the entrance animation to the figure's parent.
void addEntrance(GameObject& board);
/// Aligns a creature's picture with its feet at the parent's origin and tints it lightly by element.
void standOnFeet(GameObject& image, int element);

/// The attacker's animator state: ranged moves are cast in place, others lunge.
std::string motionOf(const SkillBase& move);
/// Slides the figure back after a lunge.
void settle(GameObject& side);
/// The figure sinks to the ground.
void fall(GameObject& side);

/// Shows the start of a move, such as its projectile.
void showCasting(BattleBaseScript& user);
void showHit(BattleBaseScript& target, const SkillBase& move);
/// Shows the effect of a move that deals no damage.
void showChange(BattleBaseScript& user, const SkillBase& move);
void showRecovery(BattleBaseScript& user);
void showLevelup(BattleBaseScript& side);

}  // namespace battle
