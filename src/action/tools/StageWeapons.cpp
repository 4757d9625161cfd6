// The equipment that is swung or thrown in side view.
#include "action/tools/StageTools.h"
#include "action/tools/ToolParts.h"
#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "engine/Numbers.h"
#include "menu/AudioScript.h"

namespace stageTools {
namespace {

/// The player's scale, mirrored when he faces left.
Vec3 facingScale(const Player& player) {
  const Vec3 scale = player.object().worldScale();
  return {scale.x * player.facing(), scale.y, scale.z};
}

Ref<GameObject> spawnEntity(const std::string& tool, Vec3 place, Vec3 scale) {
  const auto object = tools::spawn(tool, place, scale);
  // The entity name lets later calls find the object through tools::entity().
  if (object) object->setName(tools::entityName(tool));
  return object;
}

void swing(Player& player, const std::string& tool, float reach) {
  // While the weapon exists the call ends before the cool-down is touched. The order matters,
  // since takeDryCoolDown resets the count when it succeeds.
  if (tools::entity(tool) || !takeDryCoolDown(player)) return;
  // The weapon hangs below the player and moves with him, so both its offset and its width are
  // mirrored here.
  const auto weapon = tools::attach(tool, player.object(), {reach * player.facing(), 0});
  weapon->setScale({weapon->scale().x * player.facing(), weapon->scale().y, 1});
  AudioScript::startSE_Hyu1();
}

void toss(GameObject& object, Vec2 force, float torque, float facing) {
  const auto body = object.get<Body>();
  body->addForce({force.x * facing, force.y});
  // The torque is mirrored with the force, so a throw to the left spins the opposite way.
  body->addTorque(torque * facing);
}

/// `scale` is mirrored for a star that flies to the left.
void flyStar(Vec3 hammerPlace, Vec3 scale) {
  // Direction and size are both recovered from the mirrored scale, which must not be 0. For -2 the
  // size is 2 and the facing -1, and the star starts 1.5 to the left of the hammer and 0.5 below
  // it.
  const float size = std::abs(scale.x), facing = scale.x / size;
  const auto star = spawnEntity("ハンマースター", hammerPlace + Vec3{0.75f * facing, -0.25f, 0} * size, scale);
  if (!star) return;
  const auto tone = [] { return random::range(100, 200); };
  star->getBelow<SpriteRenderer>()->color = CommonFunc::getFloatColorFor255(tone(), tone(), tone(), 150);
  eachTick(star, [star, size, facing, ticks = 0]() mutable {
    if (CommonStatus::fieldStop) return;
    star->setWorldPosition(star->worldPosition() + Vec3{0.08f * facing, 0.06f, 0} * size);
    star->setAngle(star->angle() + 16 * facing);
    // Ten running ticks carry the star 0.8 forward and 0.6 up, times its size, before it is
    // destroyed.
    if (++ticks == 10) star->destroy();
  });
}

void releaseHandball(Player& player, Vec3 place) {
  // Only one ball exists at a time; the old one goes when the new one is released, not when the
  // button is pressed.
  if (const auto old = tools::entity("宇宙手鞠")) old->destroy();
  const auto ball = spawnEntity("宇宙手鞠", place, player.object().worldScale());
  if (!ball) return;
  toss(*ball, {1000, -1000}, 80, player.facing());
  // Its material doubles the tint, so it starts as a flash.
  eachTick(ball, [picture = ball->getBelow<SpriteRenderer>(), ticks = 0]() mutable {
    // Grey falls by 7 a tick, from 248 at tick 1 to 157 at tick 14, then settles at 127 on tick
    // 15, where the updates stop.
    const int grey = ++ticks < 15 ? 255 - 7 * ticks : 127;
    picture->color = CommonFunc::getFloatColorFor255(grey, grey, grey);
    return ticks < 15;
  });
}

}  // namespace

void testunoken(Player& player) { swing(player, "鉄の剣", 0.5f); }

void wip(Player& player) { swing(player, "ウィップ", 1.5f); }

void shield(Player& player) {
  // This uses the plain cool-down, so unlike the swung weapons it also works in water.
  if (!tools::entity("バリアー") && takeCoolDown(player, player.attackBufTime))
    tools::attach("バリアー", player.object());
}

void zetsubou(Player& player) {
  // Neither water nor the cool-down matters here; the existing object is the only limit.
  if (!tools::entity("絶望")) tools::attach("絶望", player.object());
}

void hammer(Player& player) {
  if (tools::entity("ハンマー") || !takeDryCoolDown(player)) return;
  // Place and scale are fixed at the blow, so the star flies from there even if he moves or turns
  // before it appears.
  const Vec3 place = ahead(player, 0.5f), scale = facingScale(player);
  const auto head = spawnEntity("ハンマー", place, scale);
  if (!head) return;
  AudioScript::startSE_Sindou();
  eachTick(player, [place, scale, ticks = 0]() mutable {
    // Ticks of a stopped field aren't counted; the star leaves in the third running one.
    if (CommonStatus::fieldStop || ++ticks < 3) return true;
    flyStar(place, scale);
    return false;
  });
}

void mikanBako(Player& player) {
  if (!takeDryCoolDown(player)) return;
  auto& boxes = player.mikanbakoList;
  // Without this, boxes already gone would count towards the limit and a live one would be
  // destroyed too early.
  std::erase_if(boxes, [](const auto& box) { return !box || box->isDying(); });
  // The oldest box makes room before the new one is created. The limit must be at least 1, as an
  // empty list has no front.
  if (int(boxes.size()) >= player.mikanbakoCntMax) boxes.front()->destroy();
  const auto box = spawnEntity("みかん箱", ahead(player, 0, 0.75f), player.object().worldScale());
  if (!box) return;
  boxes.push_back(box);
  toss(*box, {300, 1200}, 30, player.facing());
  AudioScript::startSE_Hyu1();
}

void fireball(Player& player) {
  static constexpr float speed = 12, topVerticalSpeed = 10;
  if (!takeDryCoolDown(player)) return;
  const Vec3 place = ahead(player, 0.6f), scale = player.object().worldScale();
  // The flash doubles as the test for going on: without it no ball is thrown.
  if (!tools::spawn("ファイアボール演出", place, scale)) return;
  const auto ball = spawnEntity("ファイアボール", place, scale);
  toss(*ball, {speed, -240}, 150, player.facing());
  AudioScript::startSE_MeltRod3();
  eachTick(ball, [ball, body = ball->get<Body>(), facing = player.facing(), isThrown = false]() mutable {
    // The first call comes before the force has acted.
    if (!std::exchange(isThrown, true)) return;
    // Walls leave a rounding error of the speed.
    if (body->velocity.x * facing > 0.01f) {
      // Horizontal speed is set back to 12 each tick, while the vertical speed keeps its bounce
      // but is held between -10 and 10.
      body->velocity = {speed * facing, std::clamp(body->velocity.y, -topVerticalSpeed, topVerticalSpeed)};
    } else {
      // Forward speed is gone, so the ball has met something: it leaves a burst with its own
      // rotation and ends.
      if (const auto burst = tools::leaveEffect("ActionField/ファイアボール演出", *ball))
        burst->setWorldRotation(ball->worldRotation());
      ball->destroy();
    }
  });
}

void utyuTemari(Player& player) {
  constexpr int appearingTicks = 10;
  // The flag is tested before the cool-down, so a press while a ball is still appearing costs
  // nothing.
  if (!player.canCreateUtyuTemari || !takeDryCoolDown(player)) return;
  const Vec3 place = ahead(player, 1.75f, 1.5f);
  const auto effect = tools::spawn("データ演出", place, player.object().worldScale());
  if (!effect) return;
  AudioScript::startSE_UtyuTemari();
  player.canCreateUtyuTemari = false;
  const auto picture = effect->getBelow<SpriteRenderer>();
  picture->color.a = 0;
  // The player drives the countdown, and the place is a copy, so the ball comes out where the
  // effect was shown even if he has walked on.
  eachTick(player, [&player, place, effect, picture, ticks = 0]() mutable {
    // Alpha goes from 0.1 on the first tick to 1 on the tenth, when the effect is replaced by the
    // ball.
    picture->color.a = float(++ticks) / appearingTicks;
    if (ticks < appearingTicks) return true;
    player.canCreateUtyuTemari = true;
    effect->destroy();
    releaseHandball(player, place);
    return false;
  });
}

}  // namespace stageTools
