#pragma once

#include "action/gimmicks/FieldBeamScript.h"

class FieldControl;

/// What the tools of side view and of the top-down field have in common. A tool's template is "ActionField/" + its
/// name.
namespace tools {

/// The name of a tool's object where only one may exist.
inline std::string entityName(const std::string& tool) { return tool + "_実体"; }
inline Ref<GameObject> entity(const std::string& tool) { return World::find(entityName(tool)); }

/// Creates a tool's template under "BeamBox"; nothing, and an error in the log, without one.
Ref<GameObject> spawn(const std::string& tool, Vec3 worldPosition, Vec3 scale = {1, 1, 1});
/// Creates a tool's entity below the player, `offset` from him in his own units.
Ref<GameObject> attach(const std::string& tool, GameObject& player, Vec2 offset = {});
/// Leaves an effect where an object ends, unless it ends with its scene.
Ref<GameObject> leaveEffect(const std::string& path, const GameObject& object);

/// Sets a new projectile off on the player's side. `speed` is a tick's at 60 frames per second.
Ref<FieldBeamScript> launch(GameObject& shot, Vec2 speed, int lifeTicks, int damage);
void makeIceShot(FieldBeamScript& beam);
void makeMeltShot(FieldBeamScript& beam);
void makeBubble(FieldBeamScript& beam);

inline const std::string boomerang = "冥界のブーメラン";
/// Hands the player's input to a boomerang for as long as it exists.
void steerBoomerang(FieldBeamScript& beam, FieldControl& player);
/// Puts the player at `place` and the boomerang where he was. Refused while the screen is monochrome.
bool swapWithBoomerang(FieldControl& player, GameObject& thrown, Vec3 place);

void setMonochrome(const FieldControl& player, bool isOn);

}  // namespace tools
