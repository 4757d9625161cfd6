#pragma once

#include "engine/Engine.h"
#include "engine/draw/Renderer.h"
#include "engine/physics/Collider.h"

/// What the templates of field objects are put together from. An object's position is the middle of its cell.
namespace objectParts {

/// A child whose picture stands on the lower edge of the cell and is sorted with the figures. A picture of several
/// frames is animated.
Ref<SpriteRenderer> standing(GameObject& parent, const std::string& name, const std::string& picture,
                             float framesPerSecond = 3);
/// A child whose picture lies on the ground, below all figures.
Ref<SpriteRenderer> lying(GameObject& parent, const std::string& name, const std::string& picture,
                          float framesPerSecond = 3);

Ref<BoxCollider> solidBox(GameObject& object, Vec2 size);
Ref<BoxCollider> triggerBox(GameObject& object, Vec2 size);
/// A dynamic body that neither falls nor turns.
Ref<Body> topDownBody(GameObject& object, float mass);
/// Makes the object's body, or else its parent's, stop at once when nothing pushes it. Falling bodies are left alone.
void dampTopDownBody(GameObject& object);

/// Pushes a body away from a source by `strength` for each unit of distance, up to one unit on each axis.
void pushAway(Body& body, Vec2 position, Vec2 source, float strength);
/// The frames of "Effect/NAME", once; then the object goes.
void playOnce(GameObject& object, const std::string& effect, float size);

/// Does nothing for an empty reference.
void show(const Ref<GameObject>& object, bool shown);
/// For what an earlier visit has taken away. Only destroyed, it would still push whoever begins there in the first
/// tick.
void leaveOut(GameObject& object);
bool isCliff(const Contact& contact);
bool ownsItem(const std::string& itemClassName);

}  // namespace objectParts
