/*
 * Copies the settings of water, platforms, barrels, launchers, spikes and warps into the scripts
 * of a spawned object. The binders read options by position, so their indexes follow the order of
 * the sets in OptionSets.cpp, and many whole-number settings are scaled here to what the scripts
 * take. Both barrels go through aimBarrel(). Swinging and orbiting objects go through
 * swayAndOrbit(), which sets the orbit distance that markOrbit() tests afterwards, so that order
 * must stay.
 */
#include <array>

#include "action/ActionFieldPlayerScript.h"
#include "action/blocks/ActionFieldTriggerCounter.h"
#include "action/blocks/Movers.h"
#include "action/gimmicks/ActionFieldHassyadaiScript.h"
#include "action/gimmicks/ActionFieldJumpFlyScript.h"
#include "action/gimmicks/ActionFieldTaruScript.h"
#include "action/gimmicks/ActionFieldWaterScript.h"
#include "action/gimmicks/BodyDrivers.h"
#include "action/gimmicks/ContactScripts.h"
#include "action/gimmicks/FieldBeamScript.h"
#include "action/gimmicks/GimmickParts.h"
#include "action/gimmicks/Hazards.h"
#include "editor/objects/BinderParts.h"
#include "field/objects/FieldTrapBasicSwitchScript.h"

namespace binders {
namespace {

// The entries stand in the order of `waterColors` in OptionSets.cpp. Alpha is written as 0 to 255,
// so choice 0 gets 133 / 255, about 0.52; a choice outside the 14 throws.
Color waterColor(int choice) {
  struct Water {
    unsigned rgb;
    float alpha;
  };
  constexpr std::array<Water, 14> waters = {{{0x5d96f4, 133},
                                             {0x5d96f4, 100},
                                             {0x5d96f4, 218},
                                             {0x84a6dd, 60},
                                             {0xcad6ea, 117},
                                             {0x2531b2, 90},
                                             {0xb22525, 90},
                                             {0x2f9f50, 90},
                                             {0x580a81, 120},
                                             {0x0000ff, 255},
                                             {0x00ff00, 255},
                                             {0xff0000, 255},
                                             {0x500050, 255},
                                             {0x000000, 255}}};
  return Color::rgb(waters.at(choice).rgb, waters.at(choice).alpha / 255);
}

// Side 0 is the front; the other choice goes behind, at -100.
int waterOrder(int side) { return side == 0 ? gimmickParts::waterOrder : -100; }

/// The seven options from `first` on. Speeds are divided by distances, so that a wider swing is no faster.
void swayAndOrbit(Set set, int first, ActionFieldSinMoveScript& mover) {
  const auto swingSpeed = [&](int distance) {
    // Distance 10 with speed 5 gives 5 * 0.1 / 10 = 0.05. Taking at least 1 avoids a division by
    // zero when the distance is 0.
    return real(set, distance + 1) * 0.1f / std::max(1.0f, real(set, distance));
  };
  mover.vertDist = real(set, first);
  mover.vertSpd = swingSpeed(first);
  mover.horiDist = real(set, first + 2);
  mover.horiSpd = swingSpeed(first + 2);
  const float radius = real(set, first + 4);
  // Without an orbit its fields keep the template's values, and the division by the radius below
  // isn't reached.
  if (radius == 0) return;
  mover.koutenDist = radius;
  mover.PositionTarget->setWorldPosition(mover.PositionTarget->worldPosition() + Vec3{0, radius});
  mover.KoutenParent->setAngle(real(set, first + 5));
  // Speed 10 on a radius of 5 gives 2.
  mover.koutenSpd = real(set, first + 6) / radius;
}

/// An orbiting object is nowhere near its cell.
void markOrbit(GameObject& cell, Stage stage) {
  if (cell.getBelow<ActionFieldSinMoveScript>()->koutenDist != 0) markCell(cell, cell.worldPosition(), stage);
}

// Options 1 to 10 mean the same for both kinds of barrel; option 0 is left to the caller.
void aimBarrel(Set set, GameObject& cell, Stage stage) {
  const auto script = cell.getBelow<ActionFieldTaruScript>();
  script->BombardForce = real(set, 1);
  script->BombardTime = set.value(2);
  script->RotateTarget->setAngle(-real(set, 3));
  swayAndOrbit(set, 4, *script->koutenScript);
  markOrbit(cell, stage);
}

}  // namespace

void water(Set set, GameObject& cell, Stage) {
  const auto picture = cell.getBelow<SpriteRenderer>();
  picture->color = waterColor(set.value(0));
  picture->order = waterOrder(set.value(1));
}

void bubbleMaker(Set set, GameObject& cell, Stage) {
  constexpr int soapWhite = 4;
  const auto script = cell.getBelow<ActionFieldWaterScript>();
  // Soap bubbles are plain white here, not the colour of the table's entry 4.
  script->bubbleColor = set.value(0) == soapWhite ? Color{1, 1, 1, 200 / 255.0f} : waterColor(set.value(0));
  script->bubbleOrder = waterOrder(set.value(1));
  // The initial choices 10, 10 and 20 give a time of 100, a rise of 0.1 and a size of 2.
  script->bubbleCreateTime = set.value(2) * 10;
  script->bubbleMoveSpd = {0, real(set, 3) * 0.01f};
  script->bubbleSize = Vec2{0.1f, 0.1f} * real(set, 4);
}

void waterSwitch(Set set, GameObject& cell, Stage) {
  const auto script = cell.getBelow<FieldTrapWaterSwitchScript>();
  // A choice of 500 becomes 0.05.
  script->upSpd = real(set, 0) * 0.0001f;
  script->downSpd = real(set, 1) * 0.0001f;
}

void screw(Set set, GameObject& cell, Stage stage) {
  const auto rotor = cell.getBelow<AddRotateForceScript>();
  scaleTo(rotor->object(), real(set, 0));
  rotor->RotateVelocity = real(set, 1);
  rotor->Target->mass = real(set, 2);
  if (set.value(3) == 1) rotor->RotateVelocity *= -1;
  shiftOffCell(cell, halfCells(set, 4), stage);
  // A world rotation, so the angles of its parents don't add to it.
  rotor->object().setWorldRotation(Quat::turn(real(set, 6)));
}

void launcher(Set set, GameObject& cell, Stage stage) {
  const auto script = cell.getBelow<ActionFieldHassyadaiScript>();
  script->AngleShaft->setAngle(real(set, 0));
  script->HassyaTimeSpan = set.value(1);
  script->Power = real(set, 2);
  script->DoujiKosu = set.value(3);
  script->SeizonJikan = set.value(4);
  // The option's position is cast to the enum, so the labels must keep the enum's order.
  script->_HassyaPtn = ActionFieldHassyadaiScript::HassyaPtn(set.value(5));
  script->SearchTrigger->radius = real(set, 6);
  script->hassyaPrefabIndex = set.value(7);
  // Without a player in the stage, the script's own reference stays as it was.
  if (stage.player) script->player = stage.player->get<ActionFieldPlayerScript>();
  paintMetal(*cell.getBelow<SpriteRenderer>(), set.value(8), set.value(9));
}

void barrel(Set set, GameObject& cell, Stage stage) {
  using enum ActionFieldTaruScript::RotateDirectType;
  const auto script = cell.getBelow<ActionFieldTaruScript>();
  const float spin = real(set, 0);
  // The sign of the choice is the direction: -3 gives speed 3 and Left, 0 gives None.
  script->RotateSpeed = std::abs(spin);
  script->RotateDirect = spin > 0 ? Right : spin < 0 ? Left : None;
  aimBarrel(set, cell, stage);
}

void autoBarrel(Set set, GameObject& cell, Stage stage) {
  cell.getBelow<ActionFieldTaruScript>()->autoBombardMilliSecound = set.value(0);
  aimBarrel(set, cell, stage);
}

void shuttlePlatform(Set set, GameObject& cell, Stage) {
  const auto mover = cell.getBelow<FieldTrapMoveGroundScript>();
  mover->moveValue = real(set, 0);
  mover->moveSpd = real(set, 1) * 0.01f;
  setCourse(*mover, set.value(2));
}

void swayingPlatform(Set set, GameObject& cell, Stage stage) {
  const auto mover = cell.getBelow<ActionFieldSinMoveScript>();
  setWidth(cell, real(set, 0));
  swayAndOrbit(set, 1, *mover);
  // swayAndOrbit() may have turned the orbit's parent; this levels the platform again, so it must
  // come after that call.
  mover->PositionTarget->setWorldRotation({});
  markOrbit(cell, stage);
}

void woodStep(Set set, GameObject& cell, Stage) { setWidth(cell, real(set, 0)); }

void lightningElemental(Set set, GameObject& cell, Stage stage) {
  const auto mover = cell.getBelow<ActionFieldSinMoveScript>();
  swayAndOrbit(set, 0, *mover);
  // The speeds of this set aren't negative, so the direction is a separate option.
  if (set.value(7) == 1) mover->koutenSpd *= -1;
  markOrbit(cell, stage);
}

void shootingSpike(Set set, GameObject& cell, Stage stage) {
  const auto spike = cell.getBelow<ActionFieldHassyaHariScript>();
  const auto range = spike->object().getBelow<SpriteRenderer>();
  layOutSearchBox(*spike->SearchCollider, range->object(), set.value(0), set.value(1));
  range->setEnabled(stage.isEdit);
  // Subtracted from the template's own angle, whereas the search box's angle is set outright.
  spike->HentekoAngle -= real(set, 2);
  spike->SearchCollider->object().setAngle(-real(set, 2));
  spike->HassyaSpd = real(set, 3) * 0.01f;
}

void walker(Set set, GameObject& cell, Stage) { setCourse(*cell.getBelow<FieldTrapMoveGroundScript>(), set.value(0)); }

void hopper(Set set, GameObject& cell, Stage) {
  const auto hop = cell.get<AddForceTimeSpanScript>();
  hop->addForceValue = {0, real(set, 0) * 100};
  // A stronger hop also has a longer time: strength 7 gives a force of 700 and a time of 80.
  hop->addForceTime = real(set, 0) * 10 + 10;
}

void hoverer(Set set, GameObject& cell, Stage) {
  const auto script = cell.getBelow<ActionFieldJumpFlyScript>();
  // Choice 0 still waits 1.
  script->WaitTime = std::max(1, set.value(0) * 5);
  script->JumpingTime = set.value(1);
  script->JumpForceValue = real(set, 2) * 10;
  script->DropForceValue = real(set, 3) * -10;
  script->DropedWaitTime = std::max(1, set.value(4) * 10);
  // The exchange empties the script's list before the traps are destroyed, so the script keeps no
  // references to them.
  if (set.value(5) == 0)
    for (const auto& trap : std::exchange(script->jumpedBeamTrapList, {})) trap->object().destroy();
  script->PlayerSensor->object().setScale({real(set, 6) * 2, real(set, 7) * 2, 1});
}

void warp(Set set, GameObject& cell, Stage) {
  constexpr std::array colors = {0x808080, 0x7e2323, 0x478156, 0x446dbd, 0x6c6f3c,
                                 0x36ae6e, 0x9d5ba1, 0x62db86, 0xdd8585, 0x000000};
  const int group = set.value(0);
  cell.getBelow<ActionFieldWarpScript>()->WarpGroup = std::to_string(group);
  // Groups count from 1 and colours from 0: group 10 takes the last of the ten, and a group beyond
  // them throws.
  for (const auto& picture : cell.getAllBelow<SpriteRenderer>()) picture->color = Color::rgb(colors.at(group - 1));
}

}  // namespace binders
