/*
 * Runs a figure of the field: its walking pictures, its wandering and its chase of a target. Each
 * frame first compares its place with the last one, which sets walking or standing, then animates
 * it if it is in view, and last moves it by chase or wander. Both move it through step, so
 * trackMovement notices that movement a frame later. Nothing runs until a camera has first seen
 * the figure.
 */
#include "field/FieldCharaAnimeScript.h"

#include "core/CommonFunc.h"
#include "engine/Numbers.h"
#include "field/FieldCameraScript.h"
#include "field/FieldControl.h"
#include "field/FieldPause.h"
#include "field/Walking.h"

static const Register<FieldCharaAnimeScript> registered;

void FieldCharaAnimeScript::created() {
  // Brings the seen and unseen calls even if the figure's picture is on another object; without
  // them updateEnabled would stay false.
  object().add<ViewSensor>();
  fieldControl = FieldControl::find();
  if (!transObj) transObj = object();
}

void FieldCharaAnimeScript::started() {
  // Also keeps zero out of the modulo in animate.
  if (walkAnimeSpeed <= 0) walkAnimeSpeed = CommonFunc::castTime(10);
  // Converted in place, so this may run only once.
  walkSpd = CommonFunc::castSpd(walkSpd);
  charaSpriteRenderer = object().getBelow<SpriteRenderer>();
  // Otherwise the first frame would take the way from the origin for a push.
  beforePosition_ = object().worldPosition().xy();
  loadChip();
  showFrame();
}

void FieldCharaAnimeScript::unseen(Camera&) {
  inCamera = false;
  // A chase goes on out of view; a wanderer freezes until it is seen again.
  if (!toPlayerWalkFlg && !inCameraAfterUpdateContinue) updateEnabled = false;
}

void FieldCharaAnimeScript::frame() {
  if (!fieldRuns() || !updateEnabled) return;
  trackMovement();
  if (inCamera) animate();
  loadChip();
  // An event or the warp list holds everybody.
  if (fieldControl && (fieldControl->stop || fieldControl->controlStop)) return;
  toPlayerWalkFlg ? chase() : wander();
}

/// Whatever moved it: it walks meanwhile, and a push turns it.
void FieldCharaAnimeScript::trackMovement() {
  constexpr float push = 0.1f;
  constexpr int framesToStand = 8;
  const Vec2 now = object().worldPosition().xy();
  const Vec2 moved = now - std::exchange(beforePosition_, now);
  if (moved == Vec2()) {
    // Short halts keep the walk going: the count rises to 9, and the tenth still frame in a row
    // ends it.
    if (stillFrames_ > framesToStand)
      walkAnime = false;
    else
      stillFrames_++;
    return;
  }
  walkAnime = true;
  stillFrames_ = 0;
  // Only more than 0.1 in one frame counts as a push, so a slower walk keeps the direction it was
  // given.
  if (std::abs(moved.x) > push) direct = moved.x > 0 && moved.y == 0 ? direction::right : direction::left;
  if (std::abs(moved.y) > push) direct = moved.y > 0 && moved.x == 0 ? direction::up : direction::down;
}

void FieldCharaAnimeScript::animate() {
  if (!walkAnime)
    walkAnimeIndex_ = chip::standingStep;
  else if (++walkAnimeCnt_ % walkAnimeSpeed == 0)
    walkAnimeIndex_ = (walkAnimeIndex_ + 1) % 4;
  showFrame();
}

void FieldCharaAnimeScript::loadChip() {
  // Called each frame, so a path that is changed later takes effect, but the sheet is fetched only
  // once for each change.
  if (chipFilePath.empty() || chipFilePath == beforeCharaChip_) return;
  beforeCharaChip_ = chipFilePath;
  sprites_ = CommonFunc::getSprites(chipFilePath);
}

void FieldCharaAnimeScript::showFrame() {
  if (chipFilePath.empty() || sprites_.empty() || !charaSpriteRenderer) return;
  // A sheet of one picture shows that from every side.
  charaSpriteRenderer->sprite = sprites_[size_t(chip::walkFrame(direct, walkAnimeIndex_)) % sprites_.size()];
}

void FieldCharaAnimeScript::playerFound(const Ref<GameObject>& target) {
  toPlayerWalkFlg = true;
  toWalkObj = target;
}

void FieldCharaAnimeScript::directTo(const Ref<GameObject>& g) {
  if (g)
    direct = direction::toward(object().worldPosition().xy(), g->worldPosition().xy());
  else
    toPlayerWalkFlg = false;
}

void FieldCharaAnimeScript::chase() {
  // Before the wait, so it faces its target while it still stands. This may also end the chase,
  // hence the second look at the flag below.
  directTo(toWalkObj);
  if (findMarkTimeCnt_ < findMarkTime) {
    findMarkTimeCnt_++;
    return;
  }
  // With a walkingTime of 60 it takes 61 steps, then stands and goes on turning toward its target.
  if (!toPlayerWalkFlg || (walkingTime != 0 && walkingTimeCnt_ > walkingTime)) return;
  step(walkSpd);
  walkingTimeCnt_++;
}

void FieldCharaAnimeScript::wander() {
  if (randomWalkingTime == 0) return;
  // Times of 60 and 30 make a round of 92 frames: 61 to walk, 30 to wait and one to choose the
  // next direction.
  if (randomWalkingTimeCnt_ <= randomWalkingTime) {
    // It falls only when it is pushed or gives chase.
    constexpr float margin = 0.6f;
    // The count runs on at a pit, so the leg ends there and a new direction can follow.
    if (!isPit(transObj->worldPosition().xy() + direction::vector(direct) * margin)) step(randomWalkSpd);
    randomWalkingTimeCnt_++;
  } else if (randomWaitingTimeCnt_ < randomWaitingTime) {
    randomWaitingTimeCnt_++;
  } else {
    randomWalkingTimeCnt_ = randomWaitingTimeCnt_ = 0;
    // Without a list it keeps its direction.
    if (!randomDirects.empty()) direct = randomDirects[size_t(random::range(0, int(randomDirects.size())))];
  }
}

void FieldCharaAnimeScript::step(float speed) {
  transObj->setWorldPosition(transObj->worldPosition() + Vec3(direction::vector(direct) * speed));
  walkAnime = true;
}

void FieldCharaAnimeScript::describe(Description& d) {
  d.field("chipFilePath", &FieldCharaAnimeScript::chipFilePath);
  d.field("transObj", &FieldCharaAnimeScript::transObj);
  d.field("direct", &FieldCharaAnimeScript::direct);
  d.field("walkAnimeSpeed", &FieldCharaAnimeScript::walkAnimeSpeed);
  d.field("inCameraAfterUpdateContinue", &FieldCharaAnimeScript::inCameraAfterUpdateContinue);
  d.field("walkSpd", &FieldCharaAnimeScript::walkSpd);
  d.field("findMarkTime", &FieldCharaAnimeScript::findMarkTime);
  d.field("walkingTime", &FieldCharaAnimeScript::walkingTime);
  d.field("randomWalkSpd", &FieldCharaAnimeScript::randomWalkSpd);
  d.field("randomWalkingTime", &FieldCharaAnimeScript::randomWalkingTime);
  d.field("randomWaitingTime", &FieldCharaAnimeScript::randomWaitingTime);
  d.field("randomDirects", &FieldCharaAnimeScript::randomDirects);
}
