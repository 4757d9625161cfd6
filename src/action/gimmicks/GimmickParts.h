#pragma once

#include "action/Probes.h"
#include "action/blocks/BlockParts.h"
#include "field/objects/FieldDamageScript.h"
#include "field/objects/FieldTrapMoveGroundScript.h"
#include "field/objects/ObjectParts.h"

/// What the gimmicks and their templates are put together from. An object's position is the middle of its cell.
namespace gimmickParts {

/// Doubles the tint, so that mid grey leaves a picture as it is, and lets its brightest pixels gleam.
inline constexpr const char* metalMaterial = "Material/SpritesCustomMaterial";
/// Drawing orders. The player has 10.
inline constexpr int behindFigures = 2, figureOrder = 8, beforeFigures = 20, waterOrder = 500;

/// Punch levels that only the special curling stones reach: one dries water blocks up, one turns signs red.
inline constexpr int evaporationLv = 1000, redSignLv = 1000;

using blockParts::defineCell;
/// Defines the template of a catalogue row from a static object; `row` is "category/resource name".
struct DefineCell {
  DefineCell(const std::string& row, Templates::Builder builder) { defineCell(row, std::move(builder)); }
};

/// Shows a picture on the object itself, in front of blocks.
inline Ref<SpriteRenderer> draw(GameObject& object, const std::string& picture, int order = behindFigures,
                                int changeTime = 7) {
  return blockParts::picture(object, picture, order, changeTime);
}
Ref<GameObject> child(GameObject& parent, const std::string& name, Vec2 position = {});
Ref<BoxCollider> box(GameObject& object, Vec2 size, Vec2 offset = {});
Ref<CircleCollider> circle(GameObject& object, float radius);
/// A child with a trigger box.
Ref<GameObject> area(GameObject& parent, const std::string& name, Vec2 size, Vec2 position = {});

/// Makes the object a wall for the player, walkers and shots, and a unit for the rods.
Ref<ActionFieldUnitScript> markSolid(GameObject& object);
/// Makes a trigger know whether the player is inside. The rods leave it alone.
Ref<ActionFieldUnitScript> sensePlayer(GameObject& trigger);
/// An upright body under the gravity of the stage.
Ref<Body> fallingBody(GameObject& object, float mass = 1);
/// A body that collides like a falling one, but moves only where it is put.
Ref<Body> pinnedBody(GameObject& object);
Ref<FieldDamageScript> hurts(GameObject& object, int damage, int team = FieldDamageScript::TEAM_ENEMY);
Ref<ActionFieldBlockPunchScript> punches(GameObject& object, int level);
/// Lets a loose object go through warps and press switches.
void markLoose(GameObject& object);
/// Lets the object walk to and fro between walls. `outline` is its solid box.
Ref<FieldTrapMoveGroundScript> patrols(BoxCollider& outline, float speed, bool turnsAtLedges);

/// Creates a template under "BeamBox", or at the scene's root without one. Nothing for an empty path.
Ref<GameObject> spawn(const std::string& path, Vec3 worldPosition);
/// The direction at that angle, counter-clockwise, from `v`.
Vec2 turned(Vec2 v, float degrees);

}  // namespace gimmickParts
