/*
 * Carries out what tiles do to those who touch them: moving them, letting them jump, breaking,
 * pushing on ice and leading elsewhere. The behaviours keep no record of who touches them, so the
 * caller hands in the target, body or cell and acts on the answer. For stage blocks the test for
 * breaking and the effect are separate calls, and the effects are templates registered here and
 * created under the map.
 */
#include "field/tiles/TileScripts.h"

#include "core/SceneChanger.h"
#include "core/behaviours/SpriteAnimeScript.h"
#include "core/status/Field.h"
#include "engine/physics/Body.h"
#include "field/FieldControl.h"
#include "field/Walking.h"
#include "field/objects/ActionParts.h"
#include "field/objects/GroundPush.h"
#include "field/objects/ObjectParts.h"
#include "menu/AudioScript.h"

static const Register<CharaMoveTileScript> registeredMove;
static const Register<CharaJumpMoveTileScript> registeredJump;
static const Register<BreakableTileScript> registeredBreakable;
static const Register<ActionFieldBreakableTileScript> registeredStageBlock;
static const Register<ActionFieldJumpableTileScript> registeredIcyBlock;
static const Register<DamageTileScript> registeredDamage;
static const Register<FieldEncountTileScript> registeredEncount;
static const Register<GoFieldTileScript> registeredGoField;
static const Register<GoSceneTileScript> registeredGoScene;
static const Register<StatusTileScript> registeredStatus;
static const Register<ShootDamageTileScript> registeredShootDamage;
static const Register<ChensoBreakableTileScript> registeredChenso;

namespace {

/// True too where no item is needed.
bool hasTool(const std::string& itemClassName) { return itemClassName.empty() || objectParts::ownsItem(itemClassName); }

void showEffect(GameObject& map, const char* path, Vec2 place) { Templates::create(path, map)->setPosition(place); }

void buildEffect(GameObject& root, const char* sheet, Vec2 offset) {
  const auto picture = GameObject::make("Image", root)->add<SpriteRenderer>();
  // The offset goes to the picture and not to the root, because showEffect sets the root's
  // position afterwards.
  picture->object().setPosition(offset);
  picture->sprite = sprites::get(sheet);
  picture->order = 50;
  const auto animation = picture->object().add<SpriteAnimeScript>();
  animation->sprites = sprites::all(sheet);
  animation->changeTime = 3;
  animation->isOutsideCameraActive = true;
  // The animation sits on the child, so the root is listed here to include the whole effect and
  // not just its picture.
  animation->endDestoryWithObj = {root};
}

const DefineTemplate breakEffect("CustomMap/Effect/BlockBreakEffect",
                                 [](GameObject& root) { buildEffect(root, "Effect/dust", {}); });
// It is placed at the corner of its cell.
const DefineTemplate meltEffect("CustomMap/Effect/BlockMeltEffect",
                                [](GameObject& root) { buildEffect(root, "Effect/water", {0.5f, 0.5f}); });

}  // namespace

void CharaMoveTileScript::moveTarget(GameObject& target) const {
  // One call at the default moveSpd of 0.04 moves the target by 0.06 units.
  Vec2 step = direction::vector(moveDirect) * (moveSpd * 1.5f);
  // Only the player's step is cut down to what is allowed. Other targets, such as cargo, are moved
  // by the full step.
  if (target.get<FieldControl>()) step = allowedStep(target, step);
  target.setWorldPosition(target.worldPosition() + Vec3(step));
}

void CharaMoveTileScript::describe(Description& d) {
  d.field("moveDirect", &CharaMoveTileScript::moveDirect);
  d.field("moveSpd", &CharaMoveTileScript::moveSpd);
}

bool CharaJumpMoveTileScript::moveJude() const { return CommonStatus::playerDirect == moveDirect; }

void CharaJumpMoveTileScript::start(GameObject& target) const {
  // A target without a FieldControl is ignored, and so is a player who faces another way than
  // moveDirect.
  if (const auto player = target.get<FieldControl>(); player && moveJude()) player->jump();
}

bool BreakableTileScript::breakJudge() const {
  // Comes before the sounds, so a missing item stays silent. Where no item is named, the answer is
  // true without a sound. Each call that succeeds can play again, so ask once for each break.
  if (!hasTool(breakItemClassName)) return false;
  if (breakItemClassName == "Item00008") AudioScript::startSE_Bakuhatsu1();
  if (breakItemClassName == "Item00013") AudioScript::startSE_Attack9();
  return true;
}

bool ActionFieldBreakableTileScript::breakJudge(GameObject& g) const {
  // A block-breaking projectile needs neither the right ptn nor the item.
  if (const auto beam = g.get<FieldProjectile>(); beam && beam->isBlockBreakable) return true;
  const std::string& name = g.name();
  // The parts are told apart by object name, so renaming one of these objects stops it from
  // breaking blocks. With PTN_FOOT, "GroundAtari" matches and "Player" doesn't. PTN_ALL matches
  // none of the three, which leaves only projectiles.
  const bool isRightPart = (ptn == PTN_BODY && name == "Player") || (ptn == PTN_HEAD && name == "HeadAtari") ||
                           (ptn == PTN_FOOT && name == "GroundAtari");
  return isRightPart && hasTool(breakItemClassName);
}

// Cell 3, 2 puts the dust at 3.5, 2.5, the middle of the cell, because its picture has no offset
// of its own.
void ActionFieldBreakableTileScript::BreakeEffect(Cell cell) const {
  if (breakEffectType == BreakEffectType::BreakBlock)
    showEffect(map(), "CustomMap/Effect/BlockBreakEffect", {float(cell.x) + 0.5f, float(cell.y) + 0.5f});
}

void ActionFieldBreakableTileScript::describe(Description& d) {
  d.field("breakItemClassName", &ActionFieldBreakableTileScript::breakItemClassName);
  d.field("ptn", &ActionFieldBreakableTileScript::ptn);
  d.field("breakEffectType", &ActionFieldBreakableTileScript::breakEffectType);
}

void ActionFieldJumpableTileScript::iceSlip(Body& player) const {
  // Without this, a value of 0 would let the cap below halt a player who moves the way he faces.
  if (iceSlipVelocity == 0) return;
  // Every direction other than right counts as left, up and down included.
  const float side = CommonStatus::playerDirect == direction::right ? 1 : -1;
  pushOnce(player, {side, 0}, {side * iceSlipVelocity, 0});
  // Facing left with a limit of 5, a speed of -8 gives 8 and is set to -5. The vertical speed is
  // cleared with it. Movement against the way he faces is not capped.
  if (side * player.velocity.x > iceSlipVelocity) player.velocity = {side * iceSlipVelocity, 0};
}

// The root goes to the corner, say 3, 2, and the picture's own offset brings it to 3.5, 2.5.
// Adding a half here as well would shift it twice.
void ActionFieldJumpableTileScript::BreakeEffect(Cell cell) const {
  if (breakEffectType == BreakEffectType::Ice)
    showEffect(map(), "CustomMap/Effect/BlockMeltEffect", {float(cell.x), float(cell.y)});
}

void ActionFieldJumpableTileScript::describe(Description& d) {
  d.field("iceSlipVelocity", &ActionFieldJumpableTileScript::iceSlipVelocity);
  d.field("dontDestroyIceBeam", &ActionFieldJumpableTileScript::dontDestroyIceBeam);
  d.field("boundType", &ActionFieldJumpableTileScript::boundType);
  d.field("breakEffectType", &ActionFieldJumpableTileScript::breakEffectType);
}

void FieldEncountTileScript::describe(Description& d) {
  d.field("encountClassName", &FieldEncountTileScript::encountClassName);
  d.field("encountPar", &FieldEncountTileScript::encountPar);
  d.field("encountParMax", &FieldEncountTileScript::encountParMax);
}

void GoFieldTileScript::goNextScene() const {
  // Otherwise a place in a missing field would be saved.
  if (Scenes::exists(nextSceneName)) SceneChanger::nextField(nextSceneName, nextX, nextY, direct);
}

void GoFieldTileScript::describe(Description& d) {
  d.field("nextSceneName", &GoFieldTileScript::nextSceneName);
  d.field("nextX", &GoFieldTileScript::nextX);
  d.field("nextY", &GoFieldTileScript::nextY);
  d.field("direct", &GoFieldTileScript::direct);
}

void GoSceneTileScript::goNextScene() const {
  backable ? SceneChanger::goSceneAsBackable(nextSceneName) : SceneChanger::goScene(nextSceneName);
}

void GoSceneTileScript::describe(Description& d) {
  d.field("nextSceneName", &GoSceneTileScript::nextSceneName);
  d.field("backable", &GoSceneTileScript::backable);
}

void StatusTileScript::describe(Description& d) {
  d.field("beamStop", &StatusTileScript::beamStop);
  d.field("cliff", &StatusTileScript::cliff);
  d.field("boundType", &StatusTileScript::boundType);
  d.field("isIceBlock", &StatusTileScript::isIceBlock);
}
