/*
 * Runs the life of map enemies from noticing the player to leaving a drop. The eye trigger sets
 * `playerFound`, alerts the scripts that walk or pursue, and can lift an invulnerability; the
 * attack component reads that flag before it fires on its timers. A hit that gets through
 * contactEnter lowers `hp`, and updateHp leads to death(), which makes the effects and the drop
 * while the object still exists and destroys it last. Effects and drops are hung below shared
 * boxes of the world, so that they do not depend on the enemy.
 */
#include "field/objects/FieldEnemyScript.h"

#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "engine/Json.h"
#include "engine/physics/Contact.h"
#include "field/Direction.h"
#include "field/FieldCharaAnimeScript.h"
#include "field/FieldControl.h"
#include "field/FieldPause.h"
#include "field/objects/FieldDamageScript.h"
#include "field/objects/FieldDropBase.h"
#include "field/objects/ObjectParts.h"
#include "menu/AudioScript.h"

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(FieldEnemyAttackScript::PrefabInfo, Prefab, CreateStartBuf,
                                                CreateTimeSpan, MoveSpd, CreatePositionBuf, Damage, IsPlayerFoundAttack,
                                                team, createBeamBox)

namespace {

const Register<FieldEnemyScript> enemyScript;
const Register<FieldEnemyEyeScript> eyeScript;
const Register<FieldEnemyFootScript> footScript;
const Register<FieldEnemyAttackScript> attackScript;

constexpr float knockBackForce = 10000;
constexpr const char* burnMaterial = "PixelBurnEffect/EnemyDeathBurn";

// Each pixel goes when "_Start" falls below its own random value, and has the glow's colour just before.
const bool burnDefined = [] {
  materials::define(burnMaterial, {{"_Start", {1, 0, 0, 0}}, {"_GlowColor", {0, 0, 0, 1}}}, R"(
    float left = _Start.r - fract(sin(dot(floor(place), vec2(12.9898, 78.233))) * 437.585);
    if (left < 0.0) return vec4(0.0);
    return left < 0.25 ? vec4(_GlowColor.rgb, 1.0) * color.a : color;)");
  return true;
}();

/// Burns the picture of its object away; the last fifth goes slowly.
class Burns : public Component {
public:
  void frame() override {
    // From 1 down to 0.2 takes about 20 frames at 0.04, and the rest about 20 more at 0.01. The
    // steps count frames, not seconds.
    left_ -= left_ <= 0.2f ? 0.01f : 0.04f;
    get<SpriteRenderer>()->setValue("_Start", left_);
    if (left_ <= 0) object().destroy();
  }

private:
  float left_ = 1;
};

void moveUnder(GameObject& object, std::string_view boxName) {
  if (const auto box = World::find(boxName)) object.setParent(box, true);
}

}  // namespace

void burnAway(const SpriteRenderer& image, Color color) {
  const auto remains = GameObject::make("BurningImage", World::find("BeamBox"));
  remains->setWorldPosition(image.object().worldPosition());
  // World values are copied because the remains have a different parent from the picture they
  // replace.
  remains->setScale(image.object().worldScale());
  const auto copy = remains->add<SpriteRenderer>();
  copy->sprite = image.sprite;
  copy->size = image.size;
  copy->order = image.order;
  copy->stands = image.stands;
  copy->color = color;
  copy->material = burnMaterial;
  remains->add<Burns>();
}

void FieldEnemyScript::created() {
  objectParts::dampTopDownBody(object());
  // One of these words anywhere in the object's name is enough to choose burning; other enemies
  // keep the effect they have.
  for (const char* word : {"覗き", "アヒャ", "オワタ", "タナシン"})
    if (object().name().find(word) != std::string::npos) deathEffectType = DeathEffectType::Burn;
}

void FieldEnemyScript::started() {
  if (!r2d) r2d = get<Body>();
  if (!image) image = object().getBelow<SpriteRenderer>();
  // The blink and the death effects go back to this colour, so it has to be read before the first
  // hit hides the picture.
  if (image) basicColor = image->color;
}

void FieldEnemyScript::contactEnter(const Contact& contact) {
  if (muteki || !contact.trigger) return;
  if (const auto beam = contact.get<FieldProjectile>()) {
    // A melt beam kills an ice body by itself, and would not hear of the contact once it is destroyed.
    if (isIceBody && (beam->isIceBeam || beam->isMeltBeam)) return;
    // This comes before the team check, so a projectile is used up even if its hit then does not
    // count.
    if (!beam->notSyoutotsuDestroy) beam->object().destroy();
  }
  const auto hit = FieldHit::of(contact);
  if (!hit || hit->team() == FieldDamageScript::TEAM_ENEMY) return;
  damaging = true;
  damageAnimCnt = 0;
  hp -= hit->damage;
  if (hit->source) hit->source->DamagedCnt();
  updateHp();
  AudioScript::startSE_Attack8();
  knockBack(hit->from);
}

void FieldEnemyScript::knockBack(Vec2 position) {
  if (!knockBackable || !r2d) return;
  objectParts::pushAway(*r2d, object().worldPosition().xy(), position, knockBackForce);
  // The push is a burst of speed; this ends it after `knockBackSec`.
  after(this, knockBackSec, [this] { r2d->velocity = {}; });
}

void FieldEnemyScript::frame() {
  if (!damaging || CommonStatus::fieldStop) return;
  damaging = damageAnimCnt < CommonFunc::castTime(60);
  // Even counts hide the picture and odd ones show it. Once the count reaches the limit,
  // `damaging` is already false, so the last pass restores the full colour. While the field is
  // stopped the count stands still.
  const bool isHidden = damaging && damageAnimCnt++ % 2 == 0;
  if (image) image->color = isHidden ? basicColor.withAlpha(0) : basicColor;
}

void FieldEnemyScript::updateHp() {
  if (hp < 1) death();
}

void FieldEnemyScript::death() {
  // Sets the mark and tests its old value in one step, so a second call cannot drop or play
  // anything twice.
  if (std::exchange(deathed, true)) return;
  if (!deathPrefabPath.empty()) createDeathEffect();
  drop();
  if (deathAudio == DEATH_AUDIO_BAKUHATSU) AudioScript::startSE_Bakuhatsu1();
  if (deathEffectType == DeathEffectType::Burn && image) burnAway(*image, basicColor);
  object().destroy();
}

void FieldEnemyScript::createDeathEffect() {
  const auto effect = CommonFunc::createPrefab(object(), deathPrefabPath);
  if (!effect) return;
  // Taken off the enemy, whose object death() destroys moments later.
  moveUnder(*effect, "BeamBox");
  if (!deathPrefabColorExtend) return;
  for (const auto& renderer : effect->getAllBelow<SpriteRenderer>()) renderer->color = basicColor;
}

void FieldEnemyScript::drop() {
  const FieldDropBase* table = FieldDropBase::find(FieldDropClassName);
  // An unknown class name is no error: it gives no table, and nothing drops.
  const std::string path = table ? table->draw() : "";
  if (path.empty()) return;
  const auto pickUp = CommonFunc::createPrefab(path);
  pickUp->setWorldPosition(object().worldPosition());
  CommonFunc::createPrefab(pickUp, "DropItem/Common/宝箱底");
  moveUnder(*pickUp, "NPCBox");
}

void FieldEnemyScript::describe(Description& d) {
  d.field("hp", &FieldEnemyScript::hp);
  d.field("knockBackable", &FieldEnemyScript::knockBackable);
  d.field("muteki", &FieldEnemyScript::muteki);
  d.field("isIceBody", &FieldEnemyScript::isIceBody);
  d.field("knockBackSec", &FieldEnemyScript::knockBackSec);
  d.field("deathPrefabPath", &FieldEnemyScript::deathPrefabPath);
  d.field("deathAudio", &FieldEnemyScript::deathAudio);
  d.field("deathPrefabColorExtend", &FieldEnemyScript::deathPrefabColorExtend);
  d.field("deathEffectType", &FieldEnemyScript::deathEffectType);
  d.field("FieldDropClassName", &FieldEnemyScript::FieldDropClassName);
}

void FieldEnemyEyeScript::created() {
  if (!fcas) fcas = object().getUpwards<FieldCharaAnimeScript>();
  if (!moveToScript) moveToScript = object().getUpwards<FieldPursuer>();
  if (foundEnableEnemyScript) foundEnableEnemyScript->muteki = true;
}

bool FieldEnemyEyeScript::isHazard() const {
  // An eye counts as a hazard if its enemy can pursue, walks at a speed above 0, or has an attack
  // component among the eye's parents.
  return moveToScript || (fcas && fcas->walkSpd > 0) || object().getUpwards<FieldEnemyAttackScript>();
}

// Runs on entering and on leaving the trigger, so a player who came in while the field was stopped
// can still be noticed on the way out.
void FieldEnemyEyeScript::look(const Contact& contact) {
  if (CommonStatus::fieldStop) return;
  GameObject& other = contact.object();
  const auto control = other.get<FieldControl>();
  const bool isPlayer = control && control->checkControlable();
  // Only the walking script heeds the lure. The pursuer below reacts to a player who can be
  // controlled and to nothing else.
  if (fcas && (isPlayer || other.name() == "フォアグラ_実体")) {
    fcas->playerFound(other);
    found();
  }
  if (moveToScript && isPlayer) {
    moveToScript->MoveToPlay(other);
    found();
  }
}

void FieldEnemyEyeScript::found() {
  playerFound = true;
  objectParts::show(foundActiveObj, true);
  objectParts::show(foundHiddenObj, false);
  if (foundEnableEnemyScript) foundEnableEnemyScript->muteki = false;
}

void FieldEnemyEyeScript::describe(Description& d) {
  d.field("foundActiveObj", &FieldEnemyEyeScript::foundActiveObj);
  d.field("foundHiddenObj", &FieldEnemyEyeScript::foundHiddenObj);
  d.field("foundEnableEnemyScript", &FieldEnemyEyeScript::foundEnableEnemyScript);
}

void FieldEnemyFootScript::contactStay(const Contact& contact) {
  if (!objectParts::isCliff(contact)) return;
  // Destroys the object directly instead of calling death(), so a fall leaves no drop and no death
  // effect.
  object().getUpwards<FieldEnemyScript>()->object().destroy();
  AudioScript::startSE_Syoumetsu2();
}

void FieldEnemyAttackScript::started() {
  fcas = object().getUpwards<FieldCharaAnimeScript>();
  fes = object().getUpwards<FieldEnemyScript>();
  if (fes) feys = fes->object().getBelow<FieldEnemyEyeScript>();
  // Each entry has its own timer: it waits CreateStartBuf once and then repeats every
  // CreateTimeSpan. The lambdas hold copies of `info`, so they do not depend on the vector later.
  for (const PrefabInfo& info : prefabInfos)
    after(this, info.CreateStartBuf, [this, info] { every(this, info.CreateTimeSpan, [this, info] { fire(info); }); });
}

void FieldEnemyAttackScript::fire(const PrefabInfo& info) {
  // A shot that falls due while one of these holds is skipped, not saved up; the timer goes on.
  if (!fieldRuns() || !isRunning() || (fes && fes->deathed)) return;
  if (info.IsPlayerFoundAttack && !(feys && feys->playerFound)) return;
  const auto shot = CommonFunc::createPrefab(object(), info.Prefab);
  if (!shot) return;
  if (info.createBeamBox) moveUnder(*shot, "BeamBox");
  const auto beam = shot->get<FieldProjectile>();
  // Without a FieldProjectile the prefab keeps its own place, and its damage values are left
  // alone.
  if (!beam) return;
  const Vec2 way = direction::vector(fcas ? fcas->direct : direction::down);
  if (way.x != 0) beam->spdX = way.x * info.MoveSpd.x;
  if (way.y != 0) beam->spdY = way.y * info.MoveSpd.y;
  shot->setWorldPosition(shot->worldPosition() + way * info.CreatePositionBuf);
  if (const auto damage = shot->get<FieldDamageScript>()) {
    damage->damageValue = info.Damage;
    damage->team = info.team;
  }
}

void FieldEnemyAttackScript::describe(Description& d) { d.field("prefabInfos", &FieldEnemyAttackScript::prefabInfos); }
