// The player's life cycle, his tick, and the moves that he makes by himself.
#include "field/FieldControl.h"

#include "core/CommonFunc.h"
#include "core/behaviours/SpriteAnimeScript.h"
#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "core/status/Position.h"
#include "core/status/Story.h"
#include "engine/physics/Collider.h"
#include "field/FieldCameraArea.h"
#include "field/FieldCameraScript.h"
#include "field/FieldPlayerFootAtariScript.h"
#include "field/FieldTransitions.h"
#include "field/Foothold.h"
#include "field/tiles/TileScripts.h"
#include "menu/AudioScript.h"

static const Register<FieldControl> registered;

Ref<FieldControl> FieldControl::find() {
  // Found by name, so a player object must be called "Player"; null without one.
  const auto player = World::find("Player");
  return player ? player->get<FieldControl>() : nullptr;
}

void FieldControl::awakeExec() {
  initJujiKey();
  mapCamera = World::find("MapCamera");
  myBox = object().parent();
  controlTarget = transTarget = object();
  fpfas = object().getBelow<FieldPlayerFootAtariScript>();
  // Nothing else slows a body without gravity and friction, so the drag ends a push quickly
  // instead of letting him glide.
  if (const auto body = get<Body>(); body && body->gravityScale == 0) body->drag = 60;
  if (!spriteRenderer) {
    const auto image = object().child("PlayerImage");
    // By name first, since other renderers may lie below him.
    spriteRenderer = image ? image->get<SpriteRenderer>() : object().getBelow<SpriteRenderer>();
  }
  object().add<Foothold>();
  sas = spriteRenderer->object().add<SpriteAnimeScript>();
  sas->isOutsideCameraActive = true;
  // Outside Bouken the story chooses his chip. This has to come before startExec, which loads the
  // sheet for it.
  if (CommonStatus::getStoryMode() != CommonStatus::StoryMode::Bouken)
    playerChip = CommonStatus::story->playerCharaChipType;
  // All zero means unset and leaves him where the map put him. A saved place may still replace
  // this in initPosition.
  if (const Vec3 start{defX, defY, defZ}; start != Vec3()) object().setWorldPosition(start);
}

void FieldControl::startExec() {
  setSprites(GetPlayerChipPath(playerChip));
  applyPoligonColider(playerChip);
  CommonFunc::createPrefab(World::find("Boad"), "FieldChange/FieldStartAnime");
  ayeAtari = object().child("AyeAtari");
  playerFootAtari = object().child("PlayerFootAtari");
  if (mapCamera) fieldCamera = mapCamera->get<FieldCameraScript>();

  const float speed = playerChip == PlayerChipType::TESTCHIP ? 0.2f : CommonFunc::castSpd(0.06f);
  baseSpdX = baseSpdY = reverseControl ? -speed : speed;
  // Only a 3D field moves him along z, at the speed of y.
  baseSpdZ = control3d ? baseSpdY : 0;
  // Copies the base speeds, so it comes after them.
  initTransTarget();

  initPosition();
  encountFlg = false;
  setSlip(false);  // the last field may have been left during a slide
  placeEye();
  stand();
  get<Foothold>()->begin();
}

void FieldControl::destroyed() {
  // An event that waits for its battle ends with its field.
  CommonStatus::eventEndAct = nullptr;
  AudioScript::stopSE_Magne_S();
  AudioScript::stopSE_Magne_N();
}

void FieldControl::updateExec() {
  forgetLiftedTouch();
  if (awaitedTicks_ > 0) awaitedTicks_--;
  if (CommonStatus::fieldStop) return;
  // controlable still holds the last tick's answer here. It is cleared next and has to be earned
  // again in this tick.
  if (controlable && !walking) hasRested_ = true;
  controlable = false;
  FieldChangeAnimeScript::fieldChangeAnimeEndFlg = false;
  if (isFieldTransition()) return stand();
  if (CommonStatus::battleFlg) return;
  // False on the first tick that gets this far, true from the second on.
  if (!colliderStarted_) colliderStarted_ = colliderStartBufTimeCnt_++ > 0;
  if (battleAyeMoveFlg) return;

  // The event goes on only once the battle's own object is gone.
  if (battleReturnFlg && !World::find("BattleBox")) {
    battleReturnFlg = false;
    // A copy, since the event replaces it.
    if (const auto next = CommonStatus::eventEndAct) next();
  }
  // Skips one tick per count: from 0 to a waitTime of 30 he waits 30 ticks. The count must not
  // start above waitTime, or the two would not meet.
  if (waitTimeCnt != waitTime) {
    waitTimeCnt++;
    return;
  }
  // Before the check of stop, so an event that halts him in the air still lets him land. A battle
  // or fieldStop does hold the jump.
  if (jumpStep() || FieldPlayerFootAtariScript::encountAnimeFlg) return;

  if (stop) {
    hasRested_ = false;
    // Of the queued walks, only those of an event go on while he is stopped.
    if (eventingAutoWalk && autoWalkFlg) autoWalkStep();
    return;
  }
  // Saves the place before this tick's move. The eye follows after it, as the move may have turned
  // him.
  setNowPosition();
  if (!fieldControlCtrlMoveDisable) autoWalkFlg ? autoWalkStep() : callControl();
  placeEye();
}

bool FieldControl::checkControlable() const {
  return !stop && !controlStop && !slip && !battleAyeMoveFlg && !CommonStatus::battleFlg && !CommonStatus::fieldStop;
}

void FieldControl::setSlip(bool b) {
  constexpr const char* blockerName = "MenuNoClickClearColor";
  slip = b;
  const auto blocker = World::find(blockerName);
  if (slip) {
    // Looked up by name first, so repeated calls don't stack blockers. The name must match the end
    // of the template's.
    if (!blocker) CommonFunc::createPrefab(World::find("Boad"), "FieldCommon/MenuNoClickClearColor");
    return;
  }
  IceTileScript::slipFlg = IceTileScript::moving = false;
  if (blocker) blocker->destroy();
}

// His place

void FieldControl::initPosition() {
  // Runs after the authored start was set in awakeExec, so a place that is accepted here wins.
  if (CommonStatus::loadMapPosition(Scenes::active(), defX, defY, defZ)) {
    const Vec3 saved{CommonStatus::playerX, CommonStatus::playerY, CommonStatus::playerZ};
    // A map that has been redrawn since may end before that place. Then he begins at its start.
    if (!World::any<FieldCameraArea>() || FieldCameraArea::at(saved.xy())) controlTarget->setWorldPosition(saved);
  }
  // Leaving during the entry transition must not save the place of the field before.
  setNowPosition();
}

void FieldControl::setNowPosition() {
  const Vec3 at = controlTarget->worldPosition();
  // The foot has a body of its own, so it is put back onto him.
  if (playerFootAtari) playerFootAtari->setPosition({});
  CommonStatus::playerX = at.x;
  CommonStatus::playerY = at.y;
  CommonStatus::playerZ = at.z;
}

void FieldControl::warpPosition() {
  // A touch begun at the old place must not steer him on from the new one.
  endTouch();
  controlTarget->setWorldPosition({CommonStatus::playerX, CommonStatus::playerY, CommonStatus::playerZ});
}

void FieldControl::placeEye() {
  const int direct = CommonStatus::playerDirect;
  if (!ayeAtari || !direction::isValid(direct)) return;
  ayeAtari->setPosition(direction::vector(direct) * 0.5f);
  // A narrow strip along his view. With the 1 by 1 box of "FieldBase", facing right covers 0 to 1
  // ahead of his middle and is 0.1 high.
  ayeAtari->setScale(direction::isHorizontal(direct) ? Vec3{1, 0.1f, 1} : Vec3{0.1f, 1, 1});
}

void FieldControl::setTransTarget(const Ref<GameObject>& g) {
  transTarget = g;
  transBeamCheck = true;
}

void FieldControl::setTransTargetSpd(float x, float y, float z) {
  spdX = x;
  spdY = y;
  spdZ = z;
}

// Gives the controls back to him after another object was steered, with his own speeds.
void FieldControl::initTransTarget() {
  transTarget = controlTarget;
  setTransTargetSpd(baseSpdX, baseSpdY, baseSpdZ);
}

// Queued walks

void FieldControl::addAutoWalk(int direct, int walkTime) {
  // One flag serves the whole queue, so the walk added last decides whether all of them run during
  // an event.
  eventingAutoWalk = false;
  queueWalk(direct, walkTime);
}

void FieldControl::addAutoWalkInEvent(int direct, int walkTime) {
  eventingAutoWalk = true;
  queueWalk(direct, walkTime);
}

void FieldControl::queueWalk(int direct, int walkTime) {
  autoWalkFlg = true;
  // Converted to ticks once, here; autoWalkStep counts them one by one.
  autoWalks_.push_back({direct, CommonFunc::castTime(walkTime)});
}

void FieldControl::autoWalkStep() {
  // Needs a walk in the queue, which queueWalk ensures by setting autoWalkFlg together with the
  // entry.
  AutoWalk& walk = autoWalks_.at(0);
  if (walk.timeCnt < walk.time) {
    CommonStatus::playerDirect = walk.direct;
    // An invalid direction makes a pause: its time passes, but he doesn't walk.
    if (direction::isValid(walk.direct)) walkByGesture(walk.direct);
    walk.timeCnt++;
  } else if (autoWalks_.size() > 1) {
    // Takes a tick of its own, so there is one idle tick between two walks.
    autoWalks_.pop_front();
  } else {
    // The finished walk stays, so the next one starts a tick after it is queued.
    releaseTap();
    autoWalkFlg = false;
  }
}

// Ledges

void FieldControl::jump() {
  jumpFlg = true;
  encountFlg = walking = false;
  // As a trigger his shape is not stopped by the ledge. jumpStep makes it solid again on landing.
  if (const auto shape = get<PolygonCollider>()) shape->trigger = true;
  // At 60 frames a second, 40 steps of 0.02 carry him 0.8.
  jumpStep_ = direction::vector(CommonStatus::playerDirect) * CommonFunc::castSpd(0.02f);
  jumpTime_ = CommonFunc::castTime(40);
  jumpTimeCnt_ = 0;
  if (!direction::isValid(CommonStatus::playerDirect)) return;
  // The four jump pictures must follow mapJump0 in the order of the directions, as those for
  // standing and walking follow theirs.
  AnimExec(ChipActType(int(ChipActType::mapJump0) + CommonStatus::playerDirect));
  hop();
}

/// True while he is in the air.
bool FieldControl::jumpStep() {
  if (!jumpFlg) return false;
  if (jumpTimeCnt_++ < jumpTime_) {
    encountFlg = false;
    controlTarget->setWorldPosition(controlTarget->worldPosition() + Vec3(jumpStep_));
    return true;
  }
  // The landing tick returns false, so updateExec goes on to his normal controls at once.
  jumpFlg = false;
  if (const auto shape = get<PolygonCollider>()) shape->trigger = false;
  endTouch();
  return false;
}

void FieldControl::hop() {
  // A second hop would take a height in mid-air for the ground and leave his picture raised.
  if (hop_.isRunning()) return;
  constexpr int rising = 10;
  const Vec3 ground = spriteRenderer->object().position();
  hop_ = eachFrame(this, [this, ground, frame = 0]() mutable {
    frame++;
    // Only the picture rises, his body stays on its path: 0.025 on frame 1, 0.25 on frame 10 and 0
    // again on frame 20.
    spriteRenderer->object().setPosition(ground + Vec3{0, 0.025f * float(rising - std::abs(rising - frame))});
    return frame < 2 * rising;
  });
}

// The chip

void FieldControl::setSprites(const std::string& path) {
  sprites = CommonFunc::getSprites(path);
  // Otherwise AnimExec would keep the old sheet's pictures while the act stays the same.
  activeChipActType = ChipActType::none;
}

void FieldControl::applyPoligonColider(PlayerChipType chipType) {
  const auto shape = get<PolygonCollider>();
  // Every other chip keeps the shape that its template gave it.
  if (!shape || chipType != PlayerChipType::YOUKANMAN) return;
  shape->points = {{0.2448332f, 0.2758506f},   {-0.005064249f, 0.3364277f}, {-0.2491479f, 0.255414f},
                   {-0.2465429f, -0.2266244f}, {-0.1265193f, -0.3452606f},  {0.1617017f, -0.3452606f},
                   {0.2452188f, -0.2031368f}};
}

void FieldControl::AnimExec(ChipActType act) {
  // The animator would otherwise draw its own frames over the override.
  sas->IsStop = bool(overrideSprite);
  if (overrideSprite) {
    spriteRenderer->sprite = overrideSprite;
    return;
  }
  // Only a new act starts from its first picture. Walking asks for the same act again and again,
  // and a restart each time would freeze it there.
  if (act != activeChipActType) {
    const CharaChipData& data = ccb.chipData.at(act);
    activeChipActType = act;
    sas->sprites.clear();
    for (const int index : data.spriteIndexes) sas->sprites.push_back(sprites.at(size_t(index)));
    sas->spriteIndex = sas->changeTimeCnt = 0;
    sas->changeTime = data.speed;
  }
  spriteRenderer->sprite = sas->sprites.at(size_t(sas->spriteIndex));
}

void FieldControl::SetOverrideSprite(const std::string& path, int index) {
  // Shows at the next AnimExec, which then ignores the act.
  overrideSprite = CommonFunc::getSprite(path, index);
}

void FieldControl::charaStand(int direct) {
  // A jump keeps its own picture until he lands, and an event's pause may have left an invalid
  // direction.
  if (jumpFlg || !direction::isValid(direct)) return;
  walking = false;
  CommonStatus::playerDirect = direct;
  AnimExec(ChipActType(int(ChipActType::stand0) + direct));
}

void FieldControl::stand() { charaStand(CommonStatus::playerDirect); }

void FieldControl::charaWalk(int direct) {
  walking = true;
  CommonStatus::playerDirect = direct;
  // Unlike charaStand this doesn't check the direction, so callers must pass a valid one.
  AnimExec(ChipActType(int(ChipActType::walk0) + direct));
}

void FieldControl::describe(Description& d) {
  ControlBase::describe(d);
  d.field("defX", &FieldControl::defX);
  d.field("defY", &FieldControl::defY);
  d.field("defZ", &FieldControl::defZ);
  d.field("playerChip", &FieldControl::playerChip);
  d.field("control3d", &FieldControl::control3d);
  d.field("reverseControl", &FieldControl::reverseControl);
  d.field("useEditorKey", &FieldControl::useEditorKey);
  d.field("joyAnimBuf", &FieldControl::joyAnimBuf);
  d.operation("warpPosition", &FieldControl::warpPosition);
  d.operation("battleReturn", &FieldControl::battleReturn);
  d.operation("initJujiKey", &FieldControl::initJujiKey);
}
