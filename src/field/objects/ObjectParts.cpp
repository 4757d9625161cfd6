/*
 * Builds the pieces that object templates share: picture children, colliders and bodies, with
 * small helpers for pushing, effects and removal. standing(), lying() and playOnce() go through
 * addPicture(), and triggerBox() is a solidBox() turned into a trigger. No state is kept between
 * calls.
 */
#include "field/objects/ObjectParts.h"

#include "core/status/Possessions.h"
#include "engine/draw/SpriteAnimation.h"
#include "engine/physics/Contact.h"
#include "field/tiles/TileScripts.h"
#include "model/ItemBox.h"

namespace objectParts {
namespace {

constexpr int groundOrder = -1, effectOrder = 50;

Ref<SpriteRenderer> addPicture(GameObject& parent, const std::string& name, const std::string& picture,
                               float framesPerSecond) {
  const auto child = GameObject::make(name, parent);
  const auto renderer = child->add<SpriteRenderer>();
  renderer->sprite = sprites::get(picture);
  // Only a picture with more than one frame gets a SpriteAnimation. playOnce() relies on finding
  // one, so its effects need at least two frames.
  if (auto frames = sprites::all(picture); frames.size() > 1) {
    const auto animation = child->add<SpriteAnimation>();
    animation->frames = std::move(frames);
    animation->framesPerSecond = framesPerSecond;
  }
  return renderer;
}

}  // namespace

Ref<SpriteRenderer> standing(GameObject& parent, const std::string& name, const std::string& picture,
                             float framesPerSecond) {
  const auto renderer = addPicture(parent, name, picture, framesPerSecond);
  renderer->stands = true;
  // Puts the lower edge at -0.5, the bottom of the cell: a picture 2 high sits at 0.5 and reaches
  // from -0.5 to 1.5.
  renderer->object().setPosition({0, renderer->sprite.size().y / 2 - 0.5f});
  return renderer;
}

Ref<SpriteRenderer> lying(GameObject& parent, const std::string& name, const std::string& picture,
                          float framesPerSecond) {
  const auto renderer = addPicture(parent, name, picture, framesPerSecond);
  renderer->order = groundOrder;
  return renderer;
}

Ref<BoxCollider> solidBox(GameObject& object, Vec2 size) {
  const auto box = object.add<BoxCollider>();
  box->size = size;
  box->friction = 0;
  return box;
}

Ref<BoxCollider> triggerBox(GameObject& object, Vec2 size) {
  const auto box = solidBox(object, size);
  box->trigger = true;
  return box;
}

Ref<Body> topDownBody(GameObject& object, float mass) {
  const auto body = object.add<Body>();
  body->mass = mass;
  body->gravityScale = 0;
  body->freezeRotation = true;
  return body;
}

// Call it once the body is set up: without a body, or with a gravityScale other than 0 at that
// moment, it does nothing.
void dampTopDownBody(GameObject& object) {
  auto body = object.get<Body>();
  if (!body && object.parent()) body = object.parent()->get<Body>();
  if (body && body->gravityScale == 0) body->drag = 60;
}

// Each axis is clamped by itself: an offset of (2, -0.5) with strength 10 gives the force (10,
// -5), and no offset gives none.
void pushAway(Body& body, Vec2 position, Vec2 source, float strength) {
  const Vec2 away = position - source;
  body.addForce(Vec2{std::clamp(away.x, -1.0f, 1.0f), std::clamp(away.y, -1.0f, 1.0f)} * strength);
}

void playOnce(GameObject& object, const std::string& effect, float size) {
  constexpr float framesPerSecond = 15;
  const auto renderer = addPicture(object, "Image", "Effect/" + effect, framesPerSecond);
  renderer->size = {size, size};
  renderer->order = effectOrder;
  const auto animation = renderer->get<SpriteAnimation>();
  animation->loops = false;
  // Six frames at 15 a second last 0.4 seconds; then the whole object is destroyed, not just the
  // picture.
  after(object, float(animation->frames.size()) / framesPerSecond, [&object] { object.destroy(); });
}

void show(const Ref<GameObject>& object, bool shown) {
  if (object) object->setActive(shown);
}

void leaveOut(GameObject& object) {
  object.setActive(false);
  object.destroy();
}

bool isCliff(const Contact& contact) {
  const auto status = contact.behaviour<StatusTileScript>();
  return status && status->cliff;
}

bool ownsItem(const std::string& itemClassName) {
  // Without an item box nothing counts as owned.
  return CommonStatus::itemBox && CommonStatus::itemBox->ExistsItem(itemClassName);
}

}  // namespace objectParts
