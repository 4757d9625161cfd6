// The side-view player's body: walking, jumping and swimming.
#include "action/ActionFieldPlayerScript.h"

#include "action/Probes.h"
#include "action/blocks/ActionFieldUnitScript.h"
#include "action/menu/ActionFieldShortcutButtonsScript.h"
#include "action/menu/FieldMenuPopupScript.h"
#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "core/status/Gravity.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"
#include "field/FieldPlayerFootAtariScript.h"
#include "field/FieldTransitions.h"
#include "menu/AudioScript.h"
#include "model/ItemBase.h"

namespace {

const Register<ActionFieldPlayerScript> registered;

constexpr float topSpeedInAir = 15.5f, topSpeedInWater = 5;
constexpr float jumpTicks = 4;
constexpr float soleHalfWidth = 0.2f;

// The defaulted comparison goes member by member, so `height` must stay first for the higher
// support to win.
struct Support {
  float height;
  bool isSlope;  // counts where both meet, whatever the order of the shapes
  auto operator<=>(const Support&) const = default;
};

/// The highest upper side of `shapes` under a sole at `x`, between two heights.
std::optional<Support> supportAt(const std::vector<Convex>& shapes, float x, float low, float high) {
  // A normal with y 0.6 belongs to a side of about 53 degrees, the steepest that carries him. From
  // 0.999 up, about 2.6 degrees or less, a side counts as level.
  constexpr float steepest = 0.6f, flat = 0.999f;  // of a side's normal, its y
  std::optional<Support> best;
  for (const Convex& shape : shapes)
    for (int i = 0; shape.count > 2 && i < shape.count; i++) {
      if (shape.normal(i).y < steepest) continue;
      // Corners run counter-clockwise, so an upper side goes from right to left.
      const Vec2 right = shape.points[size_t(i)], left = shape.next(i);
      // The part of the side that lies under the sole. Without an overlap `from` exceeds `to`.
      const float from = std::max(left.x, x - soleHalfWidth), to = std::min(right.x, x + soleHalfWidth);
      if (from > to) continue;
      // Never divides by zero: a side that passed the test for steepness has some width.
      const float rise = (right.y - left.y) / (right.x - left.x);
      // Takes the uphill end of the overlap, where the sole touches first. For a side from (0, 0)
      // to (2, 1) and x = 1, `rise` is 0.5 and `to` is 1.2, so the height is 0.6.
      const Support found{left.y + rise * ((rise > 0 ? to : from) - left.x), shape.normal(i).y < flat};
      if (found.height >= low && found.height <= high && (!best || found > *best)) best = found;
    }
  return best;
}

/// Where level ground turns into a downward slope, physics holds a body up for one step too long.
void settle(const Collider& body) {
  constexpr float restingGap = 0.015f, deepest = 0.3f;
  GameObject& object = body.object();
  // `feet` lies one resting gap below the body, so the move leaves him that gap above the ground.
  // With the body's low side at 1.0, `feet` is 0.985; ground at 0.9 is below 0.97, so he moves by
  // -0.085 and ends at 0.915.
  const float x = object.worldPosition().x, feet = body.bounds().low.y - restingGap;
  const auto shapes = Physics::obstacles({{x - 1, feet - 1}, {x + 1, feet + 1}}, object);
  if (const auto below = supportAt(shapes, x, feet - deepest, feet + deepest);
      below && below->height < feet - restingGap)
    object.setWorldPosition(object.worldPosition() + Vec2{0, below->height - feet});
}

}  // namespace

Ref<ActionFieldPlayerScript> ActionFieldPlayerScript::find() {
  const auto player = World::find("Player");
  return player ? player->get<ActionFieldPlayerScript>() : nullptr;
}

void ActionFieldPlayerScript::created() {
  awakeExec();
  rig = playerObj->get<Body>();
  guarded(*this, "bindButtons", [this] { bindButtons(); });
  const auto addArm = [this](const std::string& name) {
    return CommonFunc::createPrefab(object(), "ActionFieldPlayer/" + name)->get<ActionFieldArmScript>();
  };
  leftArm = addArm("LeftArm");
  rightArm = addArm("RightArm");
  leftArm_step = addArm("LeftArm_Step");
  rightArm_step = addArm("RightArm_Step");
}

void ActionFieldPlayerScript::started() {
  applyTransSpdByChara(playerChip);
  fieldControlCtrlMoveDisable = true;
  directRight = CommonStatus::playerDirect == direction::right;
  // Side view knows two directions, so whatever isn't right becomes left and is written back for
  // other readers.
  CommonStatus::playerDirect = directRight ? direction::right : direction::left;
  startExec();
  resetGravity();
  // Whoever used it to leave a dead end must be able to jump again.
  if (auto& jumpItem = FieldMenuPopupScript::selectItemRed; jumpItem && jumpItem->className == "Item00026")
    jumpItem.reset();
  afsbs = ActionFieldShortcutButtonsScript::create();
  // The back reference is set before updateButtonImage makes the shortcut buttons refresh.
  if (afsbs) afsbs->afps = this;
  updateButtonImage();
}

void ActionFieldPlayerScript::deactivated() {
  AudioScript::stopSE_Magne_S();
  AudioScript::stopSE_Magne_N();
}

void ActionFieldPlayerScript::applyTransSpdByChara(PlayerChipType chipType) {
  transSpd = chipType == PlayerChipType::OWATA ? 7 : chipType == PlayerChipType::GIKO ? 6 : 5;
}

// More than a question: the first call after a battle, once "BattleBox" is gone, also runs the
// event that was waiting for its end.
bool ActionFieldPlayerScript::checkSousaDekiruka() {
  if (isFieldTransition() || !checkControlable() || inTaru || bombarding()) return false;
  if (battleReturnFlg && !World::find("BattleBox")) {
    // Cleared before the event runs, so a check made from within the event doesn't start it again.
    battleReturnFlg = false;
    // A copy, since the event replaces it.
    if (const auto next = CommonStatus::eventEndAct) next();
  }
  return !stop && !FieldPlayerFootAtariScript::encountAnimeFlg;
}

bool ActionFieldPlayerScript::inWater() const {
  return std::ranges::any_of(inWarterCnt, [](const auto& water) { return bool(water); });
}

bool ActionFieldPlayerScript::isFacingWall() const {
  if (directRight) return rightArm->IsTouchingWall() || rightArm_step->IsTouchingWall();
  return leftArm->IsTouchingWall() || leftArm_step->IsTouchingWall();
}

std::vector<Ref<FieldTrapMoveGroundScript>>& ActionFieldPlayerScript::onGrounds() const {
  return groundAtari->get<ActionFieldGroundAtariScript>()->onGrounds;
}

// Reads the water list as it is now, so call it after `inWarterCnt` or the gravity has changed.
void ActionFieldPlayerScript::resetGravity() { rig->gravityScale = CommonStatus::getGravityScale(inWater()); }

void ActionFieldPlayerScript::nomalJump() {
  // One jump until a landing or water sets the count back to 0.
  if (jumpCnt != 0) return;
  jumpForceDecCnt = 0;
  jumpCnt = 1;
  jumpForceValue = jumpForce;
  jumping = true;
  if (!inWater()) AudioScript::startSE_JumpyouPurun();
}

void ActionFieldPlayerScript::jumpStatusReset() {
  // A count of 0 marks a jump that decayJump has not counted yet. Clearing it below also makes
  // further ground contacts do nothing until the next decayJump.
  if (jumpForceDecCnt <= 0) return;
  jumpForceDecCnt = 0;
  jumpCnt = 0;
  jumping = false;
}

void ActionFieldPlayerScript::frame() {
  // Only just after a slope and while he isn't rising; elsewhere he would be pulled down at the
  // start of a fall.
  if (wasOnSlope_ && !isForceVelocityChanging && rig->velocity.y <= 0) settle(*playerAtari);
  if (!checkSousaDekiruka())
    allRelease();
  else if (attackBufTimeCnt < attackBufTime)
    attackBufTimeCnt++;
  updateAnim();
}

void ActionFieldPlayerScript::tick() {
  // Before the test for a stopped field, so that key releases are noticed during a stop too.
  readKeys();
  if (CommonStatus::fieldStop) return;
  updateExec();
  // Before decayJump and the velocity, so a jump that starts here already moves him in this tick.
  useSlots();
  // In water he can push off again without landing.
  if (inWater()) jumpCnt = 0;
  decayJump();

  const float topSpeed = inWater() ? topSpeedInWater : topSpeedInAir;
  Vec2 velocity{walkSpeed(), std::clamp(rig->velocity.y + jumpForceValue, -topSpeed, topSpeed)};
  // walkSpeed has run by now, so the pushes of this tick are used up even when its result is
  // dropped. obeyMagnets stands first because it must empty its orders even while another writer
  // holds the velocity.
  if (obeyMagnets() || isForceVelocityChanging) return;
  velocity.y = followSlope(velocity);
  rig->velocity = velocity;
}

void ActionFieldPlayerScript::feelPush(GameObject& block, float force) {
  pusher_ = block;
  // Turns a force into the speed it adds in one step: a force of 50 on a mass of 1 over 0.02 s
  // gives 1. Several blocks add up, but only the last is remembered as the pusher.
  push_ += force * Time::delta() / rig->mass;
}

/// Where a block pushes harder than he walks, he would step in and be thrown out for ever. So the last place before his
/// direction flips becomes a limit (`course_.left` or `right`) that he doesn't cross while the same keys are held.
float ActionFieldPlayerScript::walkSpeed() {
  // A wall stops his own walking but not the pushes. The exchange empties `push_`, so each push
  // counts for one step.
  const float walk = walking && isFacingWall() ? 0 : transX, push = std::exchange(push_, 0.0f), speed = walk + push;
  const float x = object().worldPosition().x, seconds = Time::delta();
  const bool isOnGround = !jumping && (std::abs(rig->velocity.y) < 0.5f || wasOnSlope_);
  // Equal limits mean that he is pinned to one place. Only a push stronger than all since the
  // course began frees him while the keys stay the same.
  const bool isHeld = course_.left == course_.right, isPushedHarder = isHeld && std::abs(push) > course_.strongest;
  const auto [low, high] = std::minmax({course_.x, course_.next});  // less than the whole step where a wall stops him
  // A place outside the last step means that something else moved him, so the old limits no longer
  // apply.
  const bool goesOn = transX == course_.keys && x > low - 0.01f && x < high + 0.01f && !isPushedHarder;
  if (!isOnGround || !goesOn || !pusher_ || !pusher_->isActiveInTree() || seconds == 0)
    course_ = {.keys = transX, .x = x};

  // For example, he walks right at 5 from x = 2.0 to 2.1, where a push of -8 makes his speed -3.
  // The sign has flipped, so 2.0, where the last step began, becomes the right limit.
  if (speed * course_.speed < 0) (speed < 0 ? course_.right : course_.left) = course_.x;
  // Slows him so that the step ends at the limit: 0.05 before it, with steps of 0.02 s, at most
  // 2.5 remains.
  const float kept = speed > 0 ? std::min(speed, std::max(0.0f, (course_.right - x) / seconds))
                               : std::max(speed, std::min(0.0f, (course_.left - x) / seconds));
  // A belt may touch him there only now.
  if (kept == 0 && speed != 0) course_.left = course_.right = x;
  // Standing still is not recorded, so a flip is measured against the last real movement.
  if (kept != 0) course_.speed = kept, course_.x = x;
  course_.strongest = std::max(course_.strongest, std::abs(push));
  course_.next = x + kept * seconds;
  // The push is added by the physics, so it is taken off here to make the sum equal `kept`.
  return kept == speed ? walk : kept - push;
}

void ActionFieldPlayerScript::decayJump() {
  // Each tick takes away more. With the land values 15.5 and 4, the ticks add 11.5, then 5.5, then
  // 0; with the water values 5.5 and 0, they add 5.5, 3.5 and 0.
  if (jumping) jumpForceValue -= jumpForceDecValue + 2 * jumpForceDecCnt;
  if (jumpForceDecCnt < jumpTicks) jumpForceDecCnt++;
  jumpForceValue = jumpForceDecCnt >= jumpTicks ? 0 : std::clamp(jumpForceValue, 0.0f, jumpForce);
}

bool ActionFieldPlayerScript::obeyMagnets() {
  if (nextVelocityForces_Magne.empty()) return false;
  // Of several orders, the one whose block lies farthest back against his facing wins. Facing
  // left, blocks at 3 and 8 give -3 and -8, so the one at 8 counts. The others are dropped.
  const auto order = std::ranges::min(nextVelocityForces_Magne, {},
                                      [this](const NextVelocityMagne& one) { return one.magneBlockPos.x * facing(); });
  rig->velocity = order.nextVelocity;
  rig->addForce(order.addForceValue);
  nextVelocityForces_Magne.clear();
  return true;
}

/// The vertical speed that keeps his feet on a slope. The body has no friction, so by itself it would slide down while
/// he stands, hop downhill and fly off the top.
float ActionFieldPlayerScript::followSlope(Vec2 velocity) {
  constexpr float contactGap = 0.06f;
  // Cleared first, so that every early return below leaves him off the slope.
  const bool wasOnSlope = std::exchange(wasOnSlope_, false);
  // The steepest side that carries him rises 1.33 for each unit forward, so 1.4 times the step
  // finds the ground ahead both uphill and downhill.
  const float step = velocity.x * Time::delta(), reach = std::abs(step) * 1.4f + contactGap;
  // Walking up the steepest side at 5 gives a rise of 6.7. Above 7 something else threw him, and
  // he must not be held to the ground.
  const bool isLaunched = velocity.y > transSpd * 1.4f;
  if (jumping || isLaunched || rig->gravityScale <= 0 || Time::delta() == 0) return velocity.y;

  const float x = object().worldPosition().x, feet = playerAtari->bounds().low.y;
  const auto shapes = Physics::obstacles({{x - 1, feet - 1}, {x + 1, feet + 1}}, object());
  const auto here = supportAt(shapes, x, feet - contactGap, feet + contactGap);
  const auto next = supportAt(shapes, x + step, feet - reach, feet + reach);
  // Level ground is left to the physics, except in the step after a slope, when the leftover
  // vertical speed has to go.
  if (!here || !next || !(here->isSlope || next->isSlope || wasOnSlope)) return velocity.y;
  wasOnSlope_ = here->isSlope || next->isSlope;
  // The climb to the next support, plus what gravity takes away during the step. From height 1.0
  // to 1.05 in 0.02 s the climb is 2.5.
  return (next->height - here->height) / Time::delta() + Physics::gravity * rig->gravityScale * Time::delta();
}

void ActionFieldPlayerScript::updateAnim() {
  using enum ChipActType;
  const auto show = [this](ChipActType right, ChipActType left) { AnimExec(directRight ? right : left); };
  if (inWater() && std::abs(rig->velocity.y) > 0.001f)
    show(swim1, swim3);
  else if (IsFall() && !wasOnSlope_)
    show(fall1, fall3);
  else if (jumping || dashing)
    show(jump1, jump3);
  else if (walking)
    show(walk1, walk3);
  else
    show(stand1, stand3);
}

void ActionFieldPlayerScript::stopWalk() {
  walking = false;
  updateAnim();
}

void ActionFieldPlayerScript::contactEnter(const Contact& contact) {
  if (const auto unit = contact.get<ActionFieldUnitScript>()) unit->IsEnterPlayer = true;
  FieldControl::contactEnter(contact);
}

void ActionFieldPlayerScript::contactExit(const Contact& contact) {
  if (const auto unit = contact.get<ActionFieldUnitScript>()) unit->IsEnterPlayer = false;
}
