/*
 * Lets enemies take damage, flash, be pushed back and die, and animates walking figures from their
 * movement. Contacts with damage sources or tiles lead to one hit routine, which lowers hp, may
 * start the death and pushes the body. The frame method then runs the flash and ends the push.
 * Death happens once: it leaves drops, frees carried blocks and then hides, drops or burns the
 * enemy. The walking figure is independent of this: it compares its position with that of the
 * previous frame to choose a direction and a step. Both stand still while the field is stopped.
 */
#include "action/gimmicks/ActionFieldEnemyScript.h"

#include "action/gimmicks/GimmickParts.h"
#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "core/status/Gravity.h"
#include "engine/physics/Contact.h"
#include "field/CharaChip.h"
#include "field/Direction.h"
#include "field/FieldCameraScript.h"
#include "field/objects/FieldEnemyScript.h"
#include "field/objects/SmallObjects.h"
#include "field/tiles/TileScripts.h"
#include "menu/AudioScript.h"

namespace {

const Register<ActionFieldEnemyScript> registeredEnemy;
const Register<ActionFieldCharaAnimScript> registeredAnim;

constexpr int droppingOutLayer = 15, dropOutTicks = 100;
/// Frames for which a figure goes on walking on the spot.
constexpr int isWalkBufferTime = 8;

}  // namespace

void ActionFieldEnemyScript::started() {
  if (!image) image = object().getBelow<SpriteRenderer>();
  // The flash overwrites the colour and restores it from this copy, so it must be taken before the
  // first hit.
  if (image) basicColor = image->color;
  damageAnimCntMax = CommonFunc::castTime(60);
  knockBackAnimTime = CommonFunc::castTime(4);
}

void ActionFieldEnemyScript::contactEnter(const Contact& contact) {
  if (CommonStatus::fieldStop || deathed) return;
  damageEnter(contact.object());
  // Tiles go straight to takeHit, so muteki and the other tests of damageEnter do not apply to
  // them. The push comes from the middle of the touched cell.
  if (const auto tile = contact.behaviour<DamageTileScript>(); tile && contact.trigger)
    takeHit(tile->damageValue, contact.layer->middle(contact.cell).xy());
}

void ActionFieldEnemyScript::damageEnter(GameObject& other) {
  const auto source = other.get<FieldDamageScript>();
  // muteki holds only against damage below the remaining hp: with 30 hp a hit of 20 is ignored,
  // but one of 30 lands and kills.
  if (!source || Stawaring || (muteki && source->damageValue < hp)) return;
  if (!source->DamageCheck() || source->team == FieldDamageScript::TEAM_ENEMY) return;
  // The source counts this hit only after every test has passed, so refused hits do not use it up.
  source->DamagedCnt();
  takeHit(source->damageValue, other.worldPosition().xy());
}

void ActionFieldEnemyScript::takeHit(int damage, Vec2 from) {
  damaging = true;
  // A new hit during a flash starts the count again, and with it the time until the push ends.
  damageAnimCnt = 0;
  hp -= damage;
  // This can run the whole death before the push below, so a figure that drops out also receives
  // the push of the last hit.
  updateHp();
  AudioScript::startSE_Attack8();
  knockBack(from);
}

Ref<Body> ActionFieldEnemyScript::pushedBody() const {
  if (!knockBackable) return {};
  return nockbackTarget ? nockbackTarget : get<Body>();
}

void ActionFieldEnemyScript::knockBack(Vec2 point) {
  // The large factor and the clamp make the force almost independent of distance. An offset of
  // 0.05 or more on an axis gives the full 500, 0.01 gives 100, and 0 gives none, so a diagonal
  // hit pushes with 500 on both axes.
  const Vec2 away = (object().worldPosition().xy() - point) * 10000;
  if (const auto body = pushedBody())
    body->addForce({std::clamp(away.x, -500.0f, 500.0f), std::clamp(away.y, -500.0f, 500.0f)});
}

void ActionFieldEnemyScript::knockBackEnd() {
  if (const auto body = pushedBody()) body->velocity = {};
}

void ActionFieldEnemyScript::frame() {
  if (!damaging || !image || CommonStatus::fieldStop) return;
  // The colour is restored first in each frame, and even counts then replace it. That gives the
  // blinking, and leaves the right colour when the flash ends.
  image->color = basicColor;
  if (deathed || damageAnimCnt >= damageAnimCntMax) {
    damaging = false;
    damageAnimCnt = 0;
    return;
  }
  if (damageAnimCnt % 2 == 0) image->color = useNoAlphaShader ? Color() : basicColor.withAlpha(0);
  if (++damageAnimCnt == knockBackAnimTime) knockBackEnd();
}

void ActionFieldEnemyScript::updateHp() {
  if (hp < 1) death();
}

void ActionFieldEnemyScript::death() {
  if (std::exchange(deathed, true)) return;
  // Riders must leave the moving grounds while these still exist, since the death below may hide
  // or destroy them.
  for (const auto& ground : object().getAllBelow<FieldTrapMoveGroundScript>()) ground->PlayerExitGround();
  if (const auto cellBox = World::find("CellBox"))
    for (const std::string& path : {dropPrefab, deathEffectPrefab})
      if (!path.empty()) Templates::create(path, cellBox, object().worldPosition());
  // The blocks have to change parent before the switch below, or they would be hidden, stripped or
  // destroyed together with the enemy.
  releaseBlocks();
  switch (deathMotionType) {
    case DeathMotionType::None:
      return object().setActive(false);
    case DeathMotionType::Dropout:
      return dropOut();
    case DeathMotionType::DarkBurn:
      if (image) burnAway(*image, basicColor);
      return object().destroy();
  }
}

void ActionFieldEnemyScript::releaseBlocks() {
  const auto cellBox = World::find("CellBox");
  for (size_t i = 0; i < blockObjs.size(); i++) {
    // Blocks that are already gone are skipped, but keep their index. The mass and rotation lists
    // are read by the same index, so they need an entry for each block that remains.
    if (!blockObjs[i]) continue;
    GameObject& block = *blockObjs[i];
    const auto body = block.get<Body>() ? block.get<Body>() : block.add<Body>();
    body->mass = blockTransMass.at(i);
    body->drag = 3;
    body->angularDrag = 1;
    body->gravityScale = CommonStatus::getGravityScale();
    body->freezeRotation = blockTransFreezeRotation.at(i);
    if (!block.get<FieldObjAtariScript>()) block.add<FieldObjAtariScript>();
    block.get<FieldObjAtariScript>()->obj = block;
    block.add<ActionFieldUnitScript>();
    block.setParent(cellBox ? cellBox : Ref(block.parent()->parent()), true);
  }
}

void ActionFieldEnemyScript::dropOut() {
  for (const auto& component : object().getAllBelow<Component>()) {
    Component* part = component.get();
    // This script stays because it runs the tick below, and picture and body stay so that the
    // figure can be seen falling. Colliders go, so nothing stops the fall.
    if (part != this && !dynamic_cast<SpriteRenderer*>(part) && !dynamic_cast<Body*>(part)) part->remove();
  }
  object().layer = droppingOutLayer;
  if (const auto body = object().getBelow<Body>()) {
    body->type = BodyType::Dynamic;
    body->freezeX = body->freezeY = body->freezeRotation = false;
    body->gravityScale = CommonStatus::getGravityScale();
    // Multiplying by the mass gives light and heavy figures the same upward jump.
    body->addForce({0, body->mass * 300});
  }
  object().setParent({}, true);
  eachTick(this, [this, ticks = 0]() mutable {
    if (CommonStatus::fieldStop) return true;
    // The figure turns by 10 degrees a tick and is hidden in tick 101, after 1010 degrees. Stopped
    // ticks neither turn nor count.
    object().setAngle(object().angle() - 10);
    if (++ticks > dropOutTicks) object().setActive(false);
    return ticks <= dropOutTicks;
  });
}

void ActionFieldEnemyScript::describe(Description& d) {
  d.field("hp", &ActionFieldEnemyScript::hp);
  d.field("knockBackable", &ActionFieldEnemyScript::knockBackable);
  d.field("muteki", &FieldEnemyBase::muteki);
  d.field("image", &ActionFieldEnemyScript::image);
  d.field("useNoAlphaShader", &ActionFieldEnemyScript::useNoAlphaShader);
  d.field("dropPrefab", &ActionFieldEnemyScript::dropPrefab);
  d.field("deathEffectPrefab", &ActionFieldEnemyScript::deathEffectPrefab);
  d.field("deathMotionType", &ActionFieldEnemyScript::deathMotionType);
  d.field("isKickable", &ActionFieldEnemyScript::isKickable);
  d.field("nockbackTarget", &ActionFieldEnemyScript::nockbackTarget);
  d.field("blockObjs", &ActionFieldEnemyScript::blockObjs);
  d.field("blockTransMass", &ActionFieldEnemyScript::blockTransMass);
  d.field("blockTransFreezeRotation", &ActionFieldEnemyScript::blockTransFreezeRotation);
}

void ActionFieldCharaAnimScript::created() {
  // Drawing and stepping depend on inCamera, so an object without a renderer of its own gets a
  // sensor for it.
  if (!get<Renderer>()) object().add<ViewSensor>();
}

void ActionFieldCharaAnimScript::started() {
  if (CommonStatus::actionModeFlg) direct = direction::right;
  if (!charaSpriteRenderer) charaSpriteRenderer = object().getBelow<SpriteRenderer>();
  // Zero stands for the default of 10. The result is used as a divisor in animate and must not
  // become 0.
  walkAnimeSpeed = CommonFunc::castTime(walkAnimeSpeed == 0 ? 10 : walkAnimeSpeed);
  if (!chipFilePath.empty()) sprites = CommonFunc::getSprites(chipFilePath);
  beforePosition = object().worldPosition().xy();
  animate();
}

void ActionFieldCharaAnimScript::frame() {
  // Movement outside the view is not tracked. On return, the whole distance since the last visible
  // frame counts as one step.
  if (CommonStatus::fieldStop || !inCamera) return;
  checkMovement();
  animate();
}

void ActionFieldCharaAnimScript::checkMovement() {
  const Vec2 position = object().worldPosition().xy();
  if (position != beforePosition) {
    walkAnime = true;
    isWalkBufferTimeCnt = 0;
    turn(position - beforePosition);
  } else if (isWalkBufferTimeCnt <= isWalkBufferTime) {
    // Counts 0 to 8 pass, so the legs go on for nine still frames and stop in the tenth. This
    // bridges short gaps between steps.
    isWalkBufferTimeCnt++;
  } else {
    walkAnime = false;
  }
  beforePosition = position;
}

// In side view only the horizontal part matters. On a map a diagonal step keeps the old direction,
// and in both views a step no longer than beforePositionBuffer does not turn the figure.
void ActionFieldCharaAnimScript::turn(Vec2 step) {
  const bool isSideView = CommonStatus::actionModeFlg;
  if ((isSideView || step.y == 0) && std::abs(step.x) > beforePositionBuffer)
    direct = step.x > 0 ? direction::right : direction::left;
  else if (!isSideView && step.x == 0 && std::abs(step.y) > beforePositionBuffer)
    direct = step.y > 0 ? direction::up : direction::down;
}

void ActionFieldCharaAnimScript::animate() {
  if (!inCamera || sprites.empty()) return;
  if (!walkAnime)
    walkAnimeIndex = chip::standingStep;
  else if (++walkAnimeCnt % walkAnimeSpeed == 0)
    walkAnimeIndex = (walkAnimeIndex + 1) % 4;
  charaSpriteRenderer->sprite = sprites.at(size_t(chip::walkFrame(direct, walkAnimeIndex)));
}

void ActionFieldCharaAnimScript::describe(Description& d) {
  d.field("chipFilePath", &ActionFieldCharaAnimScript::chipFilePath);
  d.field("beforePositionBuffer", &ActionFieldCharaAnimScript::beforePositionBuffer);
  d.field("charaSpriteRenderer", &ActionFieldCharaAnimScript::charaSpriteRenderer);
  d.field("walkAnimeSpeed", &ActionFieldCharaAnimScript::walkAnimeSpeed);
  d.field("direct", &ActionFieldCharaAnimScript::direct);
}
