/*
 * Moves the characters of a field, lets them notice the player and starts their events. Each frame
 * a character either wanders by its timers or, once `sight` has run, walks up to the player. The
 * triggers below it wait in `contactStay` until the field is free, then call `sight` for a trainer
 * or `meet` directly for an event. Both ways share the player's `battleAyeMoveFlg`: `sight` raises
 * it, which keeps other things from beginning, and `meet` clears it before the event runs.
 */
#include "field/FieldNpcScript.h"

#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "engine/Numbers.h"
#include "engine/physics/Contact.h"
#include "field/Direction.h"
#include "field/FieldControl.h"
#include "field/FieldHooks.h"
#include "field/FieldPause.h"
#include "field/Walking.h"
#include "field/objects/ObjectParts.h"
#include "menu/AudioScript.h"

static const Register<FieldNpcScript> registered;
static const Register<FieldNpcBattleAyeScript> registeredBattleAye;
static const Register<FieldNpcEventAyeScript> registeredEventAye;

// Converted once, before any counting: the timers are compared for equality, so limits that
// changed midway could be missed.
void FieldNpcScript::created() {
  walkSpd = CommonFunc::castSpd(walkSpd);
  walkUpdateTime = CommonFunc::castTime(walkUpdateTime);
  walkingTime = CommonFunc::castTime(walkingTime);
}

void FieldNpcScript::started() {
  fieldControl = FieldControl::find();
  // The centre for `wanderRange`, taken before the first step.
  home_ = object().worldPosition().xy();
  if (const auto image = object().child("Image")) charaSpriteRenderer = image->get<SpriteRenderer>();
  if (!chipFilePath.empty()) sprites_ = CommonFunc::getSprites(chipFilePath);
  updateAnim();

  fieldEvent = fieldHooks.npcEvent(*this);
  if (!fieldEvent) return;
  if (fieldEvent->destory) objectParts::leaveOut(object());
  if (fieldEvent->replaceSprite && charaSpriteRenderer) charaSpriteRenderer->sprite = fieldEvent->replaceSprite;
}

void FieldNpcScript::frame() {
  if (!fieldRuns()) return;
  // Comes before the test of `stopFlg`, so a stopped character still walks up to the player.
  // Without the player's flag the approach rests.
  if (battleAyeWalking && fieldControl->battleAyeMoveFlg) return walkToPlayer();
  if (stopFlg) return;
  updateAnim();
  // During its event it stays on its place but goes on being drawn, so a changed `direct` still
  // shows.
  if (eventing) return;
  wander();
  turn();
}

void FieldNpcScript::updateAnim() {
  // Counts calls, not frames. While wandering, both `frame` and `step` call this, so a
  // `walkAnimeSpeed` of 10 changes the picture about every five frames; on the way to the player
  // only `step` does, and it takes ten.
  if (!walkAnime)
    walkAnimeIndex_ = chip::standingStep;
  else if (walkAnimeSpeed != 0 && ++walkAnimeCnt_ % walkAnimeSpeed == 0)
    walkAnimeIndex_ = (walkAnimeIndex_ + 1) % 4;
  const auto frame = size_t(chip::walkFrame(direct, walkAnimeIndex_));
  // Things without a sheet have no sprites here, so their own picture is left alone.
  if (charaSpriteRenderer && frame < sprites_.size()) chip::show(*charaSpriteRenderer, sprites_[frame]);
}

// Walking

void FieldNpcScript::wander() {
  if (walkUpdateTime != 0 && ++walkUpdateTimeCnt_ == walkUpdateTime) {
    walkUpdateTimeCnt_ = 0;
    if (random::range(0, 2) == 1 && walkingTime != 0) walking = true;
  }
  if (!walking) return;
  const Vec2 wanted = direction::vector(direct) * walkSpd;
  // A step that would be cut short ends the walk, so he does not slide along a wall. The small
  // tolerance absorbs rounding.
  const bool isBlocked = (allowedStep(object(), wanted) - wanted).length() > 0.001f;
  const bool wouldShove = !npcTouchToPlayer && hitsPlayer(walkSpd);
  // In a narrow way the player could only follow him, and box him in.
  const bool wouldBlock = !leavesWay(object(), wanted) && leavesWay(object(), {});
  // With a `walkingTime` of 30 the counter allows steps at 0 to 29, and the call that finds 30
  // ends the walk.
  if (walkingTimeCnt_ == walkingTime || isBlocked || wouldShove || wouldBlock || !staysInRange())
    walkEnd();
  else
    step(walkSpd);
}

bool FieldNpcScript::staysInRange() const {
  // Projects the distance from home onto the walking direction, so only steps outwards are
  // limited. With a range of 2 and a speed of 0.05, someone 1.97 to the right may not go right
  // (2.02) but may go left (-1.92).
  const Vec2 away = object().worldPosition().xy() - home_, way = direction::vector(direct);
  return wanderRange == 0 || away.x * way.x + away.y * way.y + walkSpd <= wanderRange;
}

void FieldNpcScript::turn() {
  if (randDirectUpdateTime == 0 || ++randDirectUpdateTimeCnt_ != randDirectUpdateTime) return;
  randDirectUpdateTimeCnt_ = 0;
  direct = random::range(0, 4);
}

// Moves without any test; callers have to check walls and the player beforehand.
void FieldNpcScript::step(float distance) {
  object().setWorldPosition(object().worldPosition() + Vec3(direction::vector(direct) * distance));
  walkAnime = true;
  updateAnim();
  walkingTimeCnt_++;
}

void FieldNpcScript::walkEnd() {
  walkingTimeCnt_ = 0;
  walkAnime = false;
  walking = false;
}

bool FieldNpcScript::hitsPlayer(float distance) const {
  const auto own = get<Collider>(), other = fieldControl ? fieldControl->get<Collider>() : nullptr;
  if (!own || !other) return false;
  const Box a = own->bounds(), b = other->bounds();
  const Vec2 shift = direction::vector(direct) * distance;
  // Strict comparisons: boxes that merely share an edge do not count as a hit.
  return a.low.x + shift.x < b.high.x && a.high.x + shift.x > b.low.x && a.low.y + shift.y < b.high.y &&
         a.high.y + shift.y > b.low.y;
}

// Meeting the player

void FieldNpcScript::directToPlayer() {
  direct = direction::toward(object().worldPosition().xy(), fieldControl->object().worldPosition().xy());
}

bool FieldNpcScript::isEventFlgOn() const {
  if (!fieldEvent || fieldEvent->flgCode.empty()) return false;
  // Loaded anew on each call, so a flag set during the visit counts at once.
  fieldEvent->loadEventFlg();
  return fieldEvent->isFlg;
}

void FieldNpcScript::sight() {
  fieldControl->battleAyeMoveFlg = true;
  fieldControl->endTouch();
  battleAyeWalking = true;
  findMarkTimeCnt_ = 0;
  // Ends the stroll before turning, so that `updateAnim` shows him standing and facing the player
  // under the mark.
  walkEnd();
  directToPlayer();
  updateAnim();
  // As a trigger he can approach without pushing anything. The former setting is kept for `meet`
  // to restore.
  if (const auto box = get<BoxCollider>()) beforeTrigger_ = std::exchange(box->trigger, true);
  menuNoClick::create();
  CommonFunc::createPrefab(object(), "FieldEvent/FindMark");
  AudioScript::startSE_Purun();
}

void FieldNpcScript::walkToPlayer() {
  directToPlayer();
  // Stands under the mark first: if the converted time is 32, calls 1 to 32 only turn him and call
  // 33 takes the first step.
  if (findMarkTimeCnt_++ < CommonFunc::castTime(32)) return;
  // Set from constants, so repeating the conversion each frame does not add up. The new values
  // stay after the meeting.
  walkSpd = CommonFunc::castSpd(0.075f);
  walkAnimeSpeed = CommonFunc::castTime(10);
  // The last steps are short: when it turns solid again, any overlap pushes the player, also into a wall.
  float distance = walkSpd;
  while (distance > 0.02f && hitsPlayer(distance)) distance /= 2;
  // Near the player, 0.075 is halved to 0.0375 and then to 0.01875, where the halving stops. That
  // last length is walked even if it overlaps, since he has to touch the player to meet him.
  step(distance);
}

// Needs a `fieldEvent`. It also serves meetings without a walk, so the collider is restored only
// if `sight` had changed it; otherwise `beforeTrigger_` holds no valid setting.
void FieldNpcScript::meet(FieldControl& player) {
  player.battleAyeMoveFlg = false;
  if (std::exchange(battleAyeWalking, false))
    if (const auto box = get<BoxCollider>()) box->trigger = beforeTrigger_;
  walkEnd();
  fieldControl = player;
  fieldEvent->fieldControl = player;
  player.charaStand(direction::toward(player.object().worldPosition().xy(), object().worldPosition().xy()));
  directToPlayer();
  // While an earlier event still has to go on after its battle, the two only turn to each other.
  if (!CommonStatus::eventEndAct) fieldEvent->exec(*this);
}

void FieldNpcScript::describe(Description& d) {
  d.field("chipFilePath", &FieldNpcScript::chipFilePath);
  d.field("eventClassName", &FieldNpcScript::eventClassName);
  d.field("eventClassCreateArg0", &FieldNpcScript::eventClassCreateArg0);
  d.field("eventClassCreateArgList", &FieldNpcScript::eventClassCreateArgList);
  d.field("simpleMessages", &FieldNpcScript::simpleMessages);
  d.field("simpleMessageChipPaths", &FieldNpcScript::simpleMessageChipPaths);
  d.field("simpleMessageChipIndexs", &FieldNpcScript::simpleMessageChipIndexs);
  d.field("battleEventData", &FieldNpcScript::battleEventData);
  d.field("npcTouchToPlayer", &FieldNpcScript::npcTouchToPlayer);
  d.field("direct", &FieldNpcScript::direct);
  d.field("walkSpd", &FieldNpcScript::walkSpd);
  d.field("walkUpdateTime", &FieldNpcScript::walkUpdateTime);
  d.field("walkingTime", &FieldNpcScript::walkingTime);
  d.field("randDirectUpdateTime", &FieldNpcScript::randDirectUpdateTime);
  d.field("walkAnimeSpeed", &FieldNpcScript::walkAnimeSpeed);
  d.field("wanderRange", &FieldNpcScript::wanderRange);
  d.field("beamStop", &FieldNpcScript::beamStop);
}

// Sight triggers

void FieldNpcAyeScript::started() {
  if (!fieldNpcScript) fieldNpcScript = object().getUpwards<FieldNpcScript>();
}

void FieldNpcAyeScript::contactEnter(const Contact& contact) {
  const auto player = contact.get<FieldControl>();
  if (!player) return;
  // A player who is being led to a trainer does not arm the triggers he crosses; he has to leave
  // and enter again.
  isWaiting_ = !player->battleAyeMoveFlg;
  contactStay(contact);
}

void FieldNpcAyeScript::contactStay(const Contact& contact) {
  const auto player = contact.get<FieldControl>();
  if (!isWaiting_ || !player || !fieldNpcScript || !fieldNpcScript->fieldEvent) return;
  // Once the event is no longer due, waiting ends until the next entry.
  isWaiting_ = isDue();
  if (!isWaiting_) return;
  // Holds the player and stays armed, so the next contact tick tries again.
  if (!fieldCanBegin()) return player->await();
  // Cleared before the call, so one entry gives one notice.
  isWaiting_ = false;
  notice(*player);
}

bool FieldNpcAyeScript::isDue() const { return !fieldNpcScript->isEventFlgOn(); }

bool FieldNpcBattleAyeScript::isDue() const { return !hasNoticed_ && FieldNpcAyeScript::isDue(); }

void FieldNpcBattleAyeScript::notice(FieldControl&) {
  hasNoticed_ = true;
  fieldNpcScript->sight();
}

void FieldNpcEventAyeScript::notice(FieldControl& player) { fieldNpcScript->meet(player); }

void menuNoClick::create() {
  if (!World::find("MenuNoClick")) CommonFunc::createPrefab(World::find("Boad"), "FieldCommon/MenuNoClick");
}

void menuNoClick::destroy() {
  if (const auto blocker = World::find("MenuNoClick")) blocker->destroy();
}
