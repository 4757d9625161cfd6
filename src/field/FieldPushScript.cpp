/*
 * Provides a block that slides a set distance in one fixed direction when pushed, and then stays
 * there for good. `exec` starts the slide if the pusher stands properly behind it; `frame` carries
 * it on without further pushing and finally sets `freeze`, after which both do nothing.
 */
#include "field/FieldPushScript.h"

#include "core/CommonFunc.h"
#include "engine/physics/Collider.h"
#include "field/CharaChip.h"
#include "field/Direction.h"
#include "field/Foothold.h"

static const Register<FieldPushScript> registered;

static const DefineTemplate block("Field/PushBlock", [](GameObject& root) {
  const auto picture = root.add<SpriteRenderer>();
  picture->sprite = sprites::get("Tiles/Works/push-block");
  picture->stands = true;
  root.add<Body>()->type = BodyType::Kinematic;
  root.add<BoxCollider>();
  root.add<FieldPushScript>();
});

void FieldPushScript::started() { pushMoveSpd = CommonFunc::castSpd(pushMoveSpd); }

bool FieldPushScript::pushCheck(const GameObject& pusher) const {
  // Splits the offset into a part along the push and a part across it. For a push along (1, 0) and
  // a block at (1, 0.3) from the pusher, `ahead` is 1 and `aside` is -0.3, so it moves; at (1,
  // 0.5) it would not.
  const Vec2 way = direction::vector(pushDirect), apart = (object().worldPosition() - pusher.worldPosition()).xy();
  const float ahead = apart.x * way.x + apart.y * way.y, aside = apart.x * way.y - apart.y * way.x;
  return ahead > 0 && std::abs(aside) < 0.45f;
}

void FieldPushScript::exec(const GameObject& pusher) {
  if (freeze || !pushCheck(pusher)) return;
  get<Collider>()->trigger = true;
  isSliding_ = true;
  Foothold::keep();
}

void FieldPushScript::frame() {
  if (freeze) return;
  // With a distance of 1 and a speed of 0.3, `movedValue` runs 0.3, 0.6, 0.9, 1, and the frame
  // after that makes the block solid again. A distance of 0 freezes it at once.
  if (movedValue >= moveValue) {
    if (const auto body = get<Body>()) body->type = BodyType::Static;
    get<Collider>()->trigger = false;
    freeze = true;
  } else if (isSliding_) {
    // The last step is shorter, so that it ends on its tile.
    const float before = std::exchange(movedValue, std::min(movedValue + pushMoveSpd, moveValue));
    object().setWorldPosition(object().worldPosition() + Vec3(direction::vector(pushDirect) * (movedValue - before)));
  }
}

void FieldPushScript::describe(Description& d) {
  d.field("pushDirect", &FieldPushScript::pushDirect);
  d.field("pushMoveSpd", &FieldPushScript::pushMoveSpd);
  d.field("moveValue", &FieldPushScript::moveValue);
}
