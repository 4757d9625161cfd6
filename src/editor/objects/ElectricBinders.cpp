/*
 * Copies the settings of magnets, bars, wire switches and fans from an option set into a spawned
 * object. The binders read options by position, so their indexes must follow the order of the
 * matching sets in OptionSets.cpp.
 */
#include "action/blocks/Electric.h"
#include "action/blocks/FieldObjStatusScript.h"
#include "action/gimmicks/BodyDrivers.h"
#include "action/tools/ActionFieldMagneScript.h"
#include "editor/objects/BinderParts.h"

namespace binders {
namespace {

/// The wire begins at its pivot.
void layOutWire(GameObject& arm, float length) {
  // The wire's centre goes half its length along, which keeps one end on the pivot; at length 0 it
  // is switched off.
  const auto wire = arm.child("WireRotate/Wire");
  setWidth(arm, length);
  wire->setPosition({length / 2, 0});
  wire->setActive(length > 0);
}

}  // namespace

void magnetPad(Set set, GameObject& cell, Stage) { cell.getBelow<ActionFieldMagneScript>()->force = real(set, 0); }

void magnetWallPad(Set set, GameObject& cell, Stage stage) {
  using Side = ActionFieldMagneScript::MagneDirectType;
  magnetPad(set, cell, stage);
  const auto magnet = cell.getBelow<ActionFieldMagneScript>();
  // The option's values, 4 and 2, are cast straight to the enum, so both must keep the same
  // numbers.
  magnet->MagneDirect = Side(set.value(1));
  magnet->object().setAngle(magnet->MagneDirect == Side::Left ? 90 : -90);
}

void magnetStep(Set set, GameObject& cell, Stage) { setWidth(cell, real(set, 0)); }

void bar(Set set, GameObject& cell, Stage stage) {
  setWidth(cell, real(set, 0));
  cell.child("Body")->setAngle(real(set, 1));
  moveBy(*cell.child("Body"), halfCells(set, 2));
  markCell(cell, cell.worldPosition(), stage);
}

void rotatingBar(Set set, GameObject& cell, Stage) {
  setWidth(cell, real(set, 0));
  cell.child("Body")->setAngle(real(set, 1));
  const auto motor = cell.getBelow<AddRotateForceScript>();
  motor->RotateVelocity = real(set, 2);
  motor->Target->mass = real(set, 3);
  // The speeds on offer are 0 or more, so the direction is an option of its own.
  if (set.value(4) == 1) motor->RotateVelocity *= -1;
  moveBy(*cell.child("Body"), halfCells(set, 5));
}

void wireSwitch(Set set, GameObject& cell, Stage) {
  layOutWire(*cell.child("StaticWireParent"), real(set, 0));
  cell.child("StaticWireParent/WireRotate")->setAngle(real(set, 1));
  layOutWire(*cell.child("WireParent"), real(set, 2));
  std::vector<float> angles;
  // Left-out angles are dropped: 135, 45, -1, -1, -1 gives two entries, so a start choice of 2
  // falls back to index 0 below.
  for (int option = 4; option <= 8; option++)
    if (set.value(option) != -1) angles.push_back(real(set, option));
  const auto knob = cell.getBelow<ActionFieldTsudenSwitchScript>();
  // The first angle stands in for one that was left out.
  knob->AngleIndex = set.value(3) < int(angles.size()) ? set.value(3) : 0;
  knob->Angles = std::move(angles);
}

void fan(Set set, GameObject& cell, Stage) {
  const auto wind = cell.child("Body/ON/フォース");
  const float length = real(set, 0);
  // At length 10 the centre is at 5.5, so the wind reaches from 0.5 to 10.5.
  wind->setPosition({length / 2 + 0.5f, 0});
  wind->get<BoxCollider>()->size = wind->get<SpriteRenderer>()->size = {length, 2};
  MoveTrigger& push = wind->get<FieldObjStatusScript>()->_MoveTrigger;
  push.moveVelocity = real(set, 1);
  const bool blowsLeft = set.value(2) == 1;
  push.moveDirect = blowsLeft ? BlockDirect::Left : BlockDirect::Right;
  if (blowsLeft) cell.setScale({-1, 1, 1});
}

}  // namespace binders
