/*
 * Applies a magnetic field to what touches it, anew for each contact that lasts. `contactStay`
 * passes the collider to `exec`, which picks the magnetic parts of the object; `magneForce` works
 * out sign and strength for each and pushes either the body or, through `movePlayer`, the player.
 */
#include "action/tools/ActionFieldMagneScript.h"

#include "action/ActionFieldPlayerScript.h"
#include "action/blocks/Electric.h"
#include "action/tools/ActionFieldStopScript.h"
#include "core/status/Field.h"
#include "engine/physics/Contact.h"

namespace {

const Register<ActionFieldMagneScript> registered;

using Magnetism = ActionFieldUnitScript::MagnebleType;

Magnetism magnetismOf(const GameObject& object) {
  // An object that is no unit counts as not magnetic.
  const auto unit = object.get<ActionFieldUnitScript>();
  return unit ? unit->Magneble : Magnetism::Normal;
}

}  // namespace

void ActionFieldMagneScript::contactStay(const Contact& contact) {
  if (!CommonStatus::fieldStop && (contact.trigger ? useTriggerStay : useCollisionStay)) exec(*contact.other);
}

void ActionFieldMagneScript::exec(const Collider& collider) {
  const auto electro = collider.get<ActionFieldElectroScript>();
  const bool isHighVoltage = electro && electro->isSwitchOn_HiElectro;
  // The comparison is true for a high-voltage block under `MagneRod` and for any other block under
  // `HiMagneRod`; both are left alone. A `Normal` field skips the test.
  if (_MagneType != MagneType::Normal && isHighVoltage != (_MagneType == MagneType::HiMagneRod)) return;
  // The touched object itself has to be magnetic, or its parts aren't looked at. Aluminium passes
  // here but not below: it isn't moved itself, though magnetic parts on it are.
  if (magnetismOf(collider.object()) == Magnetism::Normal) return;
  for (const auto& part : partsApartFromPlayer(collider.object())) {
    const Magnetism magnetism = magnetismOf(*part);
    if (part.get() == &object() || magnetism == Magnetism::Normal || magnetism == Magnetism::Aluminum) continue;
    if (const auto body = part->get<Body>()) magneForce(collider, *body);
  }
}

// Needs a body whose object is a magnetic unit, as `exec` ensures; `unit` is used without a test.
void ActionFieldMagneScript::magneForce(const Collider& collider, Body& body) {
  const auto unit = body.get<ActionFieldUnitScript>();
  // Iron is pulled by either pole. For an S field (1), an S unit gives 1 and is pushed, while an N
  // unit gives -1 and is pulled.
  const int sn = unit->Magneble == Magnetism::Iron ? -1 : unit->Magneble == Magnetism::N ? -magneSN : magneSN;
  float push = force * float(sn);
  if (const auto electro = body.get<ActionFieldElectroScript>()) {
    if (!electro->isSwitchOn_Electro && !electro->isSwitchOn_HiElectro) return;
    push *= electro->MangeRate;
  }
  const auto magnet = body.get<ActionFieldMagneScript>();
  // A force would have no effect on a body that is held, so the rod moves its player instead.
  const bool isFixed = body.isPinned() || unit->Status.IsTimeStopping;
  if (shotPlayer && (isFixed || isPlayerSuction || (magnet && magnet->isPlayerSuction)))
    movePlayer(collider, push);
  else if (MagneDirect != MagneDirectType::None)
    body.addForce(direction::vector(int(MagneDirect) - int(MagneDirectType::Up)) * push);
}

void ActionFieldMagneScript::movePlayer(const Collider& collider, float push) {
  const Vec2 player = shotPlayer->object().worldPosition().xy();
  const Box bounds = collider.bounds();
  const Vec2 nearest{std::clamp(player.x, bounds.low.x, bounds.high.x),
                     std::clamp(player.y, bounds.low.y, bounds.high.y)};
  // The player is within the block's width, so there is no side to push to.
  if (nearest.x == player.x) return;
  // Iron gives a negative push. With the block to the right of the player, -push is positive and
  // draws him towards it.
  shotPlayer->nextVelocityForces_Magne.push_back(
      {.nextVelocity = {}, .addForceValue = {nearest.x < player.x ? push : -push, 0}, .magneBlockPos = nearest});
}

void ActionFieldMagneScript::describe(Description& d) {
  d.field("useCollisionStay", &ActionFieldMagneScript::useCollisionStay);
  d.field("useTriggerStay", &ActionFieldMagneScript::useTriggerStay);
  d.field("magneSN", &ActionFieldMagneScript::magneSN);
  d.field("force", &ActionFieldMagneScript::force);
  d.field("MagneDirect", &ActionFieldMagneScript::MagneDirect);
  d.field("isPlayerSuction", &ActionFieldMagneScript::isPlayerSuction);
}
