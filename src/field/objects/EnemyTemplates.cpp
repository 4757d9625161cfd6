// The kinds of field enemies, as "Field/Enemy/NAME", and their shots.
#include "core/CommonFunc.h"
#include "engine/physics/Contact.h"
#include "field/CharaChip.h"
#include "field/Direction.h"
#include "field/FieldCharaAnimeScript.h"
#include "field/FieldNpcScript.h"
#include "field/FieldPause.h"
#include "field/objects/FieldDamageScript.h"
#include "field/objects/FieldDoorkeeperScript.h"
#include "field/objects/FieldEnemyScript.h"
#include "field/objects/FieldTrapSwitchScript.h"
#include "field/objects/ObjectParts.h"
#include "field/tiles/TileScripts.h"

using namespace objectParts;

namespace {

/// Flies straight until something stops beams or its time is up.
class EnemyShot : public FieldProjectile {
public:
  void tick() override {
    // While the field is halted the shot hangs still and its time doesn't run down.
    if (!fieldRuns()) return;
    object().setWorldPosition(object().worldPosition() + Vec2{CommonFunc::castSpd(spdX), CommonFunc::castSpd(spdY)});
    secondsLeft_ -= Time::delta();
    if (secondsLeft_ <= 0) object().destroy();
  }
  void contactEnter(const Contact& contact) override {
    const auto tile = contact.behaviour<StatusTileScript>();
    const auto npc = contact.get<FieldNpcScript>();
    // Other contacts don't end it here; a hit that it deals does so through `damagedDestroyCnt`.
    if ((tile && tile->beamStop) || (npc && npc->beamStop)) object().destroy();
  }

private:
  float secondsLeft_ = 2;
};

// The builder runs after this function has returned, so it captures the name and scale by value.
// The scale applies to picture and trigger alike: 2 gives a box of 0.6.
Templates::Builder shot(std::string picture, float scale) {
  return [=](GameObject& root) {
    const auto image = standing(root, "Image", picture);
    image->object().setPosition({});
    image->size = image->sprite.size() * scale;
    root.add<Body>()->type = BodyType::Kinematic;
    triggerBox(root, Vec2{0.3f, 0.3f} * scale);
    root.add<EnemyShot>()->notSyoutotsuDestroy = true;
    // The first call of DamagedCnt() removes the shot. Its team is left at TEAM_NONE here, not set
    // to that of the enemies.
    root.add<FieldDamageScript>()->damagedDestroyCnt = 1;
  };
}

// shoots(), puffs() and the big sun name these four templates by plain strings, so a renamed one
// must be changed there too.
const DefineTemplate bullet("Field/Shot/Bullet", shot("FieldObjects/bullet", 1));
const DefineTemplate fireball("Field/Shot/Fireball", shot("FieldObjects/fireball", 2));
const DefineTemplate smoke("FieldEffect/Smoke", [](GameObject& root) { playOnce(root, "smoke", 1.5f); });
const DefineTemplate bigBlast("FieldEffect/BigBlast", [](GameObject& root) { playOnce(root, "blast", 4); });

constexpr Color backWorldTint{0.75f, 0.55f, 0.7f};

/// Puts an enemy together, one ability a call.
class Enemy {
public:
  // Gives what all enemies share: a trigger as large as `size`, damage on touch and hit points.
  // The builder holds the root by reference and is meant to live no longer than the template's
  // function; what it adds stays on the root.
  Enemy(GameObject& root, int hp, const char* dropClassName, float size = 0.8f) : root_(root), size_(size) {
    triggerBox(root, {size, size});
    root.add<FieldDamageScript>()->team = FieldDamageScript::TEAM_ENEMY;
    script = root.add<FieldEnemyScript>();
    script->hp = hp;
    script->FieldDropClassName = dropClassName;
  }

  Enemy& picture(const std::string& name) {
    standing(root_, "Image", "FieldObjects/" + name);
    return *this;
  }
  /// Dies in a puff of smoke; most others burn away.
  Enemy& puffs() {
    script->deathPrefabPath = "FieldEffect/Smoke";
    return *this;
  }
  /// A darkened person.
  Enemy& figure(const std::string& who) {
    chip::addFigure(root_)->color = backWorldTint;
    // figure("アヒャ") gives "CharaChip/アヒャチップ".
    walker().chipFilePath = "CharaChip/" + who + "チップ";
    return *this;
  }
  /// Is stopped by walls, knocked back by hits, and falls off cliffs.
  Enemy& feet() {
    topDownBody(root_, 4);
    script->knockBackable = true;
    // At the usual size of 0.8 the solid box is 0.56 wide, inside the trigger that hurts. The foot
    // below is only 0.2 wide, so the body can overhang ground that the foot doesn't touch yet.
    solidBox(*GameObject::make("Body", root_), Vec2{size_, size_} * 0.7f);
    const auto foot = GameObject::make("Foot", root_);
    triggerBox(*foot, {0.2f, 0.2f});
    foot->add<FieldEnemyFootScript>();
    return *this;
  }
  // Sets other fields of the walker than sees() does, so an enemy can have both, in either order.
  Enemy& wanders(float speed) {
    walker().randomWalkSpd = speed;
    walker().randomWalkingTime = 20;
    walker().randomWaitingTime = 25;
    walker().randomDirects = {direction::up, direction::right, direction::down, direction::left};
    return *this;
  }
  /// Turns to a player within `range` and follows him at `speed`.
  Enemy& sees(float range, float speed) {
    walker().walkSpd = speed;
    walker().findMarkTime = 12;
    // The eye needs an object of its own: FieldDamageScript makes the colliders of its object
    // hurt, so this circle on the root would deal damage at the full range of sight.
    const auto object = GameObject::make("Eye", root_);
    const auto circle = object->add<CircleCollider>();
    circle->trigger = true;
    circle->radius = range;
    eye_ = object->add<FieldEnemyEyeScript>();
    return *this;
  }
  /// Shows another picture once it has seen the player.
  Enemy& wakes(const std::string& name) {
    // Call it after picture(), which makes the "Image" to be hidden, and after sees(), which sets
    // the eye used here. The new picture starts inactive and the eye is given both to swap.
    script->image = standing(root_, "FoundImage", "FieldObjects/" + name);
    eye_->foundActiveObj = script->image->object();
    eye_->foundActiveObj->setActive(false);
    eye_->foundHiddenObj = root_.child("Image");
    eye_->foundEnableEnemyScript = script;
    return *this;
  }
  // Shots start half the enemy's size from its middle: 0.4 for the usual 0.8, and 1 for the big
  // sun.
  Enemy& shoots(const char* shotPath, float seconds, float speed) {
    root_.add<FieldEnemyAttackScript>()->prefabInfos = {{.Prefab = shotPath,
                                                         .CreateTimeSpan = seconds,
                                                         .MoveSpd = {speed, speed},
                                                         .CreatePositionBuf = Vec2{size_, size_} / 2}};
    return *this;
  }

  Ref<FieldEnemyScript> script;

private:
  // Adds the script on first use and finds it again later, so figure(), wanders() and sees() all
  // set up the same one.
  FieldCharaAnimeScript& walker() {
    const auto known = root_.get<FieldCharaAnimeScript>();
    return known ? *known : *root_.add<FieldCharaAnimeScript>();
  }

  GameObject& root_;
  float size_;
  // Empty until sees() has been called.
  Ref<FieldEnemyEyeScript> eye_;
};

const DefineTemplate flower("Field/Enemy/覗き花", [](GameObject& root) {
  Enemy(root, 2, "FieldDrop00001").picture("flower").sees(3, 0).wakes("staring-flower");
});
const DefineTemplate ahya("Field/Enemy/裏アヒャ", [](GameObject& root) {
  Enemy(root, 3, "FieldDrop00002").figure("アヒャ").feet().wanders(0.04f).sees(3.5f, 0.035f);
});
// With no wanders() and a following speed of 0, it relies on its bullets, one every 1.5 seconds.
const DefineTemplate owata("Field/Enemy/裏オワタ", [](GameObject& root) {
  Enemy(root, 1, "FieldDrop00003").figure("オワタ").feet().sees(5, 0).shoots("Field/Shot/Bullet", 1.5f, 0.08f);
});
const DefineTemplate soda("Field/Enemy/マジックソーダ", [](GameObject& root) {
  Enemy(root, 2, "FieldDrop00004").picture("soda").puffs().feet().wanders(0.04f);
});
const DefineTemplate gel("Field/Enemy/メルトジェル", [](GameObject& root) {
  Enemy(root, 3, "FieldDrop00005").picture("gel").puffs().feet().wanders(0.03f).sees(3, 0.02f);
});
/// Can't be hurt or shoved, and is heavy enough for a plate.
const DefineTemplate doorkeeper("Field/Enemy/門番ガニ", [](GameObject& root) {
  Enemy(root, 1, "").feet().script->muteki = true;
  standing(root, "Image", "Tiles/Relics/crab");
  standing(root, "Heart", "Tiles/Relics/heart")->object().setPosition({0, 1.2f});
  // feet() has to come earlier, as it sets up the body that is fetched here.
  root.get<Body>()->mass = 1000;
  root.add<FieldTrapSwitchPushScript>();
  root.add<FieldDoorkeeperScript>();
});
const DefineTemplate face("Field/Enemy/地面タナシン顔", [](GameObject& root) {
  Enemy(root, 3, "FieldDrop00006").picture("ground-face").sees(2, 0).wakes("staring-face");
});
const DefineTemplate sherbet("Field/Enemy/シャーベットソーダ", [](GameObject& root) {
  // `script` has to end the chain, because it yields the enemy's script and no longer the builder.
  Enemy(root, 3, "FieldDrop00007").picture("sherbet").puffs().feet().wanders(0.05f).script->isIceBody = true;
});
const DefineTemplate smallSun("Field/Enemy/幼生さいたま", [](GameObject& root) {
  Enemy(root, 2, "FieldDrop00008").picture("small-sun").puffs().feet().wanders(0.06f);
});
const DefineTemplate bigSun("Field/Enemy/ボスさいたま", [](GameObject& root) {
  // Kept in a variable because its script is changed further after the chain. It has no feet(), so
  // it gets neither a solid box nor a foot.
  Enemy sun(root, 20, "FieldDrop00009", 2);
  sun.picture("big-sun").sees(6, 0).shoots("Field/Shot/Fireball", 1.2f, 0.07f);
  root.child("Image")->setPosition({});
  // Takes the place of puffs(), which sets the same field.
  sun.script->deathPrefabPath = "FieldEffect/BigBlast";
  sun.script->deathAudio = FieldEnemyScript::DEATH_AUDIO_BAKUHATSU;
});
const DefineTemplate morala("Field/Enemy/裏モララー", [](GameObject& root) {
  // The one figure here that puffs away.
  Enemy(root, 5, "FieldDrop00010").figure("モララー").puffs().feet().wanders(0.03f).sees(4.5f, 0.04f);
});

}  // namespace
