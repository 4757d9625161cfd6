#pragma once

#include "action/blocks/ActionFieldUnitScript.h"
#include "action/blocks/FieldObjStatusScript.h"

/// What the templates of stage blocks are put together from. An object's position is the middle of its cell.
namespace blockParts {

/// Drawing orders; figures stand above order 0.
constexpr int behind = -2, level = 0, overlay = 1, effectOrder = 50;

/// Defines "CustomMap/Cell/" + `path`.
void defineCell(const std::string& path, Templates::Builder builder);

/// The picture that the stage editor shows for an object.
inline std::string icon(const std::string& name) { return "CustomMap/Image/" + name; }
inline std::string art(const std::string& name) { return "Action/Blocks/" + name; }

/// On the object itself. A picture of several frames is animated while it is in view; `changeTime` is in frames at 60
/// a second.
Ref<SpriteRenderer> picture(GameObject& object, const std::string& name, int order = level, int changeTime = 6);
/// The same on a new child.
Ref<SpriteRenderer> childPicture(GameObject& parent, const std::string& child, const std::string& name,
                                 int order = level);
/// Gives a root without a picture one that is never drawn, for the editor to take as its icon.
void paletteIcon(GameObject& root);
/// The object's block component, or a new one.
FieldObjStatusScript& status(GameObject& object);
/// The object's unit, or a new one. Its animations stop with it.
ActionFieldUnitScript& unit(GameObject& object);
/// A box that is ground and wall to figures, and stops beams.
Ref<BoxCollider> solid(GameObject& object, Vec2 size = {1, 1});
/// A picture on a solid cell.
FieldObjStatusScript& block(GameObject& object, const std::string& name);
/// An upright body under the gravity of stages. Call it before `solid`.
Ref<Body> falling(GameObject& object, float mass = 1);
/// A child with a trigger that hurts.
GameObject& hazard(GameObject& parent, const std::string& child, Vec2 size, int damage, int team);
/// Lets the player ride on the top of a moving object.
void carryRiders(GameObject& object, Vec2 size);
/// The same for whoever touches the object's own collider.
void carryRiders(GameObject& ground);

}  // namespace blockParts
