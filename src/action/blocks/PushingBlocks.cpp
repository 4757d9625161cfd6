// Conveyors, force areas and springs.
#include "action/ActionFieldPlayerScript.h"
#include "action/blocks/BlockBehaviours.h"
#include "field/objects/GroundPush.h"

namespace {

Vec2 unitOf(BlockDirect direct) {
  // Indexed by the enum's value: 0 is up, 1 right, 2 down and 3 left. Larger values wrap round, so
  // 5 means right.
  constexpr Vec2 units[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
  return units[size_t(direct) % std::size(units)];
}

/// Every block lets the player jump again, but only one pushes him.
void push(GameObject& block, Body& target, Vec2 way, Vec2 force) {
  const bool isFirst = pushOnce(target, way, force);
  const auto player = target.get<ActionFieldPlayerScript>();
  if (!player) return;
  if (isFirst) player->feelPush(block, force.x);
  player->jumpStatusReset();
}

}  // namespace

void MoveBlock::MoveTarget(GameObject& block, GameObject& other) const {
  const auto body = isMoveBlock ? other.get<Body>() : nullptr;
  if (!body) return;
  Vec2 way = unitOf(moveDirect);
  // At a velocity of 4 a belt to the right pushes with (4, -2); vertical belts keep their plain
  // direction.
  if (way.y == 0) way.y = -0.5f;  // keeps the body on the belt
  push(block, *body, way, way * moveVelocity);
}

void MoveTrigger::MoveTarget(GameObject& block, GameObject& other) const {
  const auto body = isMoveTrigger ? other.get<Body>() : nullptr;
  if (!body) return;
  const Vec2 force = unitOf(moveDirect) * moveVelocity;
  push(block, *body, force, force);
  if (moveSustain > 0) {
    // Pushes on for `moveSustain` ticks, so 3 gives three more pushes, each a tick apart. The body
    // may vanish meanwhile, hence the test before and after the push.
    eachTick(block, [this, body, left = moveSustain]() mutable {
      if (body) body->addForce(unitOf(moveDirect) * moveVelocity);
      return body && --left > 0;
    });
  }
}

void SpringBlock::Spring(GameObject& block, GameObject& other) const {
  const auto body = IsSpringBlock ? other.get<Body>() : nullptr;
  if (!body) return;
  // Compares the centres, so a body at a corner can be thrown by two sides at once.
  const Vec3 side = other.worldPosition() - block.worldPosition();
  if (TopBound && side.y > 0) boundTarget(*body, 0, boundForce);
  if (BottomBound && side.y < 0) boundTarget(*body, 0, -boundForce);
  if (RightBound && side.x > 0) boundTarget(*body, boundForce, 0);
  if (LeftBound && side.x < 0) boundTarget(*body, -boundForce, 0);
}

void SpringBlock::boundTarget(Body& target, float boundX, float boundY) const {
  constexpr int firstPush = 5;
  if (target.mass == 0) return;
  // Scaled by mass, so that heavy and light bodies gain the same speed.
  Vec2 force = Vec2{boundX, boundY} * target.mass;
  int run = flyTime + 10;
  // Anything but a player gets a third of the force and a shorter run: with a `flyTime` of 20,
  // `run` is 6 instead of 30.
  if (!target.get<FieldControl>()) {
    force = force / 3;
    run /= 5;
  }
  // Two ticks per sprite, whatever was computed above: four sprites give 8.
  if (!SpringSprites.empty()) run = 2 * int(SpringSprites.size());
  // With a copy of the settings: the throw goes on when the spring is destroyed.
  eachTick(target, [spring = *this, &target, force, run, t = 0]() mutable {
    const auto frame = size_t(t / 2);
    if (spring.SpringSprite && t % 2 == 0 && frame < spring.SpringSprites.size())
      spring.SpringSprite->sprite = spring.SpringSprites[frame];
    // The push starts at tick 5 and lasts `flyTime` + 1 ticks, for 20 from tick 5 to 25. The
    // stream lasts `run` + `flyTime` ticks.
    if (t >= firstPush && t <= firstPush + spring.flyTime) target.addForce(force);
    return ++t < run + spring.flyTime;
  });
}
