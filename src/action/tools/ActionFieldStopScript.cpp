/*
 * Catches units that enter the area, holds them in place or far outside the stage, and lets them
 * go again. `contactEnter` leads to `exec`, which records positions and freezes bodies; `keep`
 * restores the positions on each tick, and `GravityRetrun` undoes it all. Two areas can hold one
 * unit at once, so flags, saved bodies and returned positions live in the unit's `Status`, where
 * both areas find them.
 */
#include "action/tools/ActionFieldStopScript.h"

#include "engine/physics/Contact.h"
#include "field/objects/FieldTrapMoveGroundScript.h"

namespace {

using Unit = ActionFieldUnitScript;

/// Where the dimension rod keeps what it has taken.
constexpr Vec2 outOfStage{10000, 10000};

bool canBeCaught(const Unit& unit) { return unit.Dimationable == Unit::DimationableType::Normal; }

void freeze(Unit& unit, const Ref<Body>& body) {
  auto& frozen = unit.Status.rigGravityDic;
  // A second area finds the body already frozen. Saving it again would record the frozen state as
  // the original one, and the body would stay stuck after release.
  if (!body || std::ranges::any_of(frozen, [&](const auto& known) { return known.first == body; })) return;
  frozen.push_back(
      {body, {{body->freezeX, body->freezeY}, body->freezeRotation, body->velocity, body->angularVelocity}});
  body->freezeX = body->freezeY = body->freezeRotation = true;
  body->velocity = {};
  body->angularVelocity = 0;
}

void unfreeze(Unit& unit) {
  // The list is emptied as it is read, so that the next freeze saves fresh values.
  for (const auto& [body, before] : std::exchange(unit.Status.rigGravityDic, {})) {
    if (!body) continue;
    body->freezeX = before.rc2d.freezeX;
    body->freezeY = before.rc2d.freezeY;
    body->freezeRotation = before.freezeRotation;
    body->velocity = before.velocity;
    body->angularVelocity = before.angularVelocity;
  }
}

}  // namespace

// The object itself comes first, before what is below it. The player is told by name, his children
// by the name of their parent.
std::vector<Ref<GameObject>> partsApartFromPlayer(GameObject& object) {
  auto parts = object.descendants();
  parts.insert(parts.begin(), object);
  std::erase_if(parts, [](const auto& part) {
    return !part->isActiveInTree() || part->name() == "Player" ||
           (part->parent() && part->parent()->name() == "Player");
  });
  return parts;
}

void ActionFieldStopScript::created() {
  // A stream runs after all tick handlers, so it undoes what the held objects' own scripts have done.
  eachTick(this, [this] {
    for (Hold& hold : disps)
      if (hold.unit) keep(hold);
  });
}

void ActionFieldStopScript::contactEnter(const Contact& contact) {
  if (!OnTriggerEnd) exec(contact.object());
}

bool& ActionFieldStopScript::flagOf(Unit& unit) const {
  return isDimension ? unit.Status.IsDimationing : unit.Status.IsTimeStopping;
}

bool ActionFieldStopScript::holds(const GameObject& g) const {
  return std::ranges::any_of(disps, [&](const Hold& hold) { return hold.unit && &hold.unit->object() == &g; });
}

bool ActionFieldStopScript::holdsParentOf(const GameObject& g) const {
  return g.parent() && (holds(*g.parent()) || holdsParentOf(*g.parent()));
}

void ActionFieldStopScript::exec(GameObject& g) {
  const auto unit = g.get<Unit>();
  // An object with several colliders can enter more than once. A second hold could record the
  // place outside the stage as the one to return to.
  if (!unit || !canBeCaught(*unit) || holds(g)) return;
  flagOf(*unit) = true;
  unit->StopMotion(true);
  Hold hold{unit, {}};
  for (const auto& part : partsApartFromPlayer(g)) {
    if (const auto own = part->get<Unit>(); own && !canBeCaught(*own)) continue;
    hold.entries.push_back({part, part->position()});
    // The bodies of all parts are saved with the caught unit, so one `unfreeze` brings them all
    // back.
    freeze(*unit, part->get<Body>());
    if (const auto ground = part->get<FieldTrapMoveGroundScript>()) {
      ground->IsTimeStop = true;
      if (isDimension) ground->PlayerExitGround();
    }
  }
  disps.push_back(std::move(hold));
}

void ActionFieldStopScript::keep(Hold& hold) const {
  Unit::UnitStatus& status = hold.unit->Status;
  // While a dimension area has the unit, this one leaves the positions alone; otherwise the two
  // would move it back and forth on each tick.
  if (!isDimension && status.IsDimationing) return;
  for (Entry& entry : hold.entries) {
    if (!entry.g) continue;
    // A dimension area that has let go may have put the parts elsewhere. Their new places become
    // the ones to hold, and the list is cleared below so that they are taken over just once.
    if (!isDimension)
      for (const auto& [returned, place] : status.LastDimentionLocalReturnV3Dic)
        if (returned == entry.g && place) entry.localPosition = *place;
    const Vec3 place = isDimension ? entry.localPosition + outOfStage : entry.localPosition;
    if (entry.g->position() != place) entry.g->setPosition(place);
  }
  if (!isDimension) status.LastDimentionLocalReturnV3Dic.clear();
}

void ActionFieldStopScript::release(const Hold& hold) const {
  Unit& unit = *hold.unit;
  flagOf(unit) = false;
  // Read after this area's own flag is cleared, so it tells whether the other area still holds the
  // unit.
  const bool isFree = !unit.Status.IsTimeStopping && !unit.Status.IsDimationing;
  for (const Entry& entry : hold.entries) {
    if (!entry.g) continue;
    // What the dimension rod still holds stays out of the stage.
    if (!unit.Status.IsDimationing) entry.g->setPosition(entry.localPosition);
    // A part moves along with its parent, so only the topmost held object gets the offset. With an
    // offset of 5, a parent at 3 goes to 8 and its child from 4 to 9; adding it to both would put
    // the child at 14.
    if (isDimension && !holdsParentOf(*entry.g)) {
      entry.g->setWorldPosition(entry.g->worldPosition() + DimentionReturnV3);
      if (unit.Status.IsTimeStopping)
        unit.Status.LastDimentionLocalReturnV3Dic.push_back({entry.g, entry.g->position()});
    }
    if (const auto ground = entry.g->get<FieldTrapMoveGroundScript>(); ground && isFree) ground->IsTimeStop = false;
  }
  // The bodies stay frozen for the other area, whose own release will free them.
  if (!isFree) return;
  unit.StopMotion(false);
  unfreeze(unit);
}

void ActionFieldStopScript::GravityRetrun() {
  for (const Hold& hold : disps)
    if (hold.unit) guarded(*this, "release", [&] { release(hold); });
  // Cleared only after the loop, because `release` looks through `disps` for held parents. A
  // further call, as from `destroyed`, then finds nothing to do.
  disps.clear();
}
