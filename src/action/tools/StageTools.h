#pragma once

#include "action/ActionFieldPlayerScript.h"

/// The actions of the side-view player's equipment. Each runs inside his tick, and does nothing where it is refused.
namespace stageTools {

using Player = ActionFieldPlayerScript;

/// Runs the action of an item class.
void use(Player& player, const std::string& itemClassName);

/// True, and the cool-down starts anew, when so many frames have passed since the last attack.
bool takeCoolDown(Player& player, int frames);
/// The same for what doesn't work in water.
bool takeDryCoolDown(Player& player);
/// A point in front of the player and above him, in units of his size.
Vec3 ahead(const Player& player, float forward, float up = 0);

// StageMoves.cpp
void slowfall(Player& player);
void endSlowFall(Player& player);
void moreDash(Player& player, float dashSpd);
void gikoSyuzu(Player& player, float dashSpd);

// StageShots.cpp
void taviHou(Player& player);
void owataHou(Player& player);
void syabon(Player& player);
void huloagura(Player& player);
void freezeRod(Player& player);
void meltRod(Player& player);
void magicBoomerang(Player& player);
void plasmaRod(Player& player);

// StageWeapons.cpp
void testunoken(Player& player);
void wip(Player& player);
void shield(Player& player);
void zetsubou(Player& player);
void hammer(Player& player);
void mikanBako(Player& player);
void fireball(Player& player);
void utyuTemari(Player& player);

// StageRods.cpp
void staticRod(Player& player);
void dimensionRod(Player& player);
void magneRod(Player& player);

}  // namespace stageTools
