// The enemies of the stage catalogue. Speeds, masses and forces are tuned for 30 ticks a second.
#include "action/blocks/ActionFieldTriggerCounter.h"
#include "action/blocks/Electric.h"
#include "action/gimmicks/ActionFieldEnemyScript.h"
#include "action/gimmicks/ActionFieldJumpFlyScript.h"
#include "action/gimmicks/BodyDrivers.h"
#include "action/gimmicks/FieldBeamScript.h"
#include "action/gimmicks/GimmickParts.h"
#include "action/gimmicks/Hazards.h"
#include "field/CharaChip.h"
#include "field/Direction.h"

using namespace gimmickParts;

namespace {

using Death = ActionFieldEnemyScript::DeathMotionType;

std::string art(const std::string& name) { return "Action/Enemies/" + name; }

/// The feet are on the lower edge of the cell, whatever the picture's height.
Ref<SpriteRenderer> addImage(GameObject& root, const Sprite& sprite) {
  // A sprite 1.5 high is centred at 0.25 and covers -0.5 to 1.
  const auto image = child(root, "Image", {0, sprite.size().y / 2 - 0.5f})->add<SpriteRenderer>();
  image->sprite = sprite;
  image->order = figureOrder;
  return image;
}

/// Body, solid box and hit points. The picture comes first.
Ref<ActionFieldEnemyScript> addEnemy(GameObject& root, int hp, int damage, float height = 0.8f) {
  fallingBody(root, 2);
  // At the default height the box is centred at -0.1 and covers -0.5 to 0.3. A greater height
  // grows it upwards only.
  box(root, {0.75f, height}, {0, height / 2 - 0.5f});
  markSolid(root);
  markLoose(root);
  // With a damage of 0 this step is left out, and touching the body does no harm.
  if (damage > 0) hurts(root, damage);
  const auto enemy = root.add<ActionFieldEnemyScript>();
  enemy->hp = hp;
  // This and the death motion are defaults, which some traits replace later.
  enemy->knockBackable = true;
  enemy->deathMotionType = Death::Dropout;
  return enemy;
}

/// Lets a moving ground carry those who stand on one of its children.
class RiderRelay : public Component {
public:
  void contactEnter(const Contact& contact) override {
    // The contact belongs to the child's collider, so it is handed up to the script that does the
    // carrying. Enter and exit are both passed on; without the exit the ground would go on
    // carrying someone who has stepped off.
    if (const auto ground = carrier()) ground->contactEnter(contact);
  }
  void contactExit(const Contact& contact) override {
    if (const auto ground = carrier()) ground->contactExit(contact);
  }

private:
  // Looked up anew for each contact; if no such script is found, the contact is dropped.
  Ref<FieldTrapMoveGroundScript> carrier() const { return object().getUpwards<FieldTrapMoveGroundScript>(); }
};

// What sets a walker apart.

void bursts(ActionFieldEnemyScript& enemy) {
  // Replaces the fall set by addEnemy: the body makes no motion of its own and smoke appears
  // instead.
  enemy.deathMotionType = Death::None;
  enemy.deathEffectPrefab = "FieldEffect/Smoke";
}

void holdsCoin(ActionFieldEnemyScript& enemy) {
  bursts(enemy);
  enemy.dropPrefab = "CustomMap/Cell/Coin/モララコイン_落下";
}

void carriesBlock(ActionFieldEnemyScript& enemy) {
  // Centred at 0.82 and 1 high, the block covers 0.32 to 1.32. It just clears the walker's own
  // box, which ends at 0.3 at the default height; a taller walker would reach into it.
  bursts(enemy);
  const auto block = child(enemy.object(), "Block", {0, 0.82f});
  draw(*block, "CustomMap/Image/ダンジョンブロック", figureOrder + 1);
  box(*block, {0.96f, 1});
  block->add<ActionFieldJumpableScript>();
  block->add<RiderRelay>();
  // Undoes what buildWalker has set just before, so that the walker counts as ground and can carry
  // riders, whose contacts the relay on the block hands up.
  enemy.get<FieldTrapMoveGroundScript>()->isNotGround = false;
  enemy.knockBackable = false;
  enemy.get<Body>()->mass = 5;
  // The three lists run in parallel: the first entry of each belongs to this block.
  enemy.blockObjs = {block};
  enemy.blockTransMass = {3};
  enemy.blockTransFreezeRotation = {true};
}

void conducts(ActionFieldEnemyScript& enemy) {
  bursts(enemy);
  enemy.get<ActionFieldUnitScript>()->Magneble = ActionFieldUnitScript::MagnebleType::Iron;
  // Wider than the body, so that it joins what stands on both sides of its cell.
  const auto current = area(enemy.object(), "Current", {1.2f, 1})->add<ActionFieldElectricShockScript>();
  current->ElectricShockType = ActionFieldElectricShockScript::ShockType::Energization;
  current->biribiriSr = draw(*child(enemy.object(), "Sparks"), "Effect/spark", figureOrder + 1, 2);
  current->biribiriSr->size = {1.4f, 1.4f};
  // The sparks start hidden; the shock script holds the renderer and can switch it on.
  current->biribiriSr->setEnabled(false);
}

void rampages(ActionFieldEnemyScript& enemy) {
  // Relies on a row with a damage above 0, since addEnemy calls hurts only then and the script is
  // used here without a test.
  enemy.get<FieldDamageScript>()->team = FieldDamageScript::TEAM_NONE;
  enemy.knockBackable = false;
  enemy.deathMotionType = Death::DarkBurn;
}

void shoves(ActionFieldEnemyScript& enemy) {
  // Heavy and not knocked back, so that it pushes loose things along. Its row has a damage of 0:
  // it shoves without hurting.
  enemy.get<Body>()->mass = 30;
  enemy.knockBackable = false;
  enemy.get<FieldTrapMoveGroundScript>()->isNotGround = false;
}

// Asked for by canKick in the contact scripts: with it the walker sets a kickable object moving by
// running into it.
void kicks(ActionFieldEnemyScript& enemy) { enemy.isKickable = true; }

struct Walker {
  const char* name;
  const char* picture;  // none: the walking sheet of its name
  int hp, damage;
  float speed;
  // Called last, when body, box and mover exist. Null leaves the walker as built.
  void (*trait)(ActionFieldEnemyScript&) = nullptr;
  float height = 0.8f;
};

// Rows may share a picture and differ by trait, as the two that use "soda" do. A row without a
// height gets 0.8, which is what the block of carriesBlock is placed for.
constexpr Walker walkers[] = {
    {"ぽ", nullptr, 5, 1, 0.05f, nullptr, 0.95f},
    {"MORAL-B84", "robot", 24, 1, 0.15f, rampages, 0.95f},
    {"ストップマン", nullptr, 32, 0, 0.11f, shoves, 1.15f},
    {"マジックソーダ", "soda", 10, 1, 0.04f, bursts},
    {"マジックソーダ_コイン入り", "soda-coin", 10, 1, 0.04f, holdsCoin},
    {"ブロックマジックソーダ", "soda", 10, 1, 0.04f, carriesBlock},
    {"メルトゲル", "gel", 20, 2, 0.03f, bursts},
    {"メルトゲル_コイン入り", "gel-coin", 20, 2, 0.03f, holdsCoin},
    {"ブロックメルトゲル", "gel", 20, 2, 0.03f, carriesBlock},
    {"メタルオイル", "oil", 15, 1, 0.04f, conducts},
    {"ジサクジエン", "jien", 3, 1, 0.07f, kicks},
};

void buildWalker(GameObject& root, const Walker& kind) {
  if (kind.picture) {
    const auto image = draw(*child(root, "Image"), art(kind.picture), figureOrder);
    // Same placing as in addImage, done after drawing because the height comes from the sprite.
    image->object().setPosition({0, image->sprite.size().y / 2 - 0.5f});
  } else {
    const auto figure = root.add<ActionFieldCharaAnimScript>();
    figure->chipFilePath = std::string("CharaChip/") + kind.name + "チップ";
    figure->direct = direction::right;
    // Half the walking speed, such as 0.025 for 0.05, so it follows the speed of each kind.
    figure->beforePositionBuffer = kind.speed / 2;
    // The first picture is the standing frame that faces right, in keeping with the direction set
    // above.
    addImage(root, sprites::get(figure->chipFilePath, chip::walkFrame(direction::right, chip::standingStep)));
  }
  // The order matters: addEnemy makes the box that patrols is given, patrols yields the mover, and
  // the traits change what both have set.
  const auto enemy = addEnemy(root, kind.hp, kind.damage, kind.height);
  patrols(*root.get<BoxCollider>(), kind.speed, true)->isNotGround = true;
  if (kind.trait) kind.trait(*enemy);
}

// Defines one cell per row while globals are initialised. The builders refer to the rows
// themselves, so the table has to keep static storage.
const bool walkersDefined = [] {
  for (const Walker& kind : walkers)
    defineCell(std::string("Enemy/") + kind.name, [&kind](GameObject& root) { buildWalker(root, kind); });
  return true;
}();

const DefineCell hopper("Enemy/てぃむぽっぽ", [](GameObject& root) {
  const auto image = addImage(root, sprites::get(art("hopper")));
  addEnemy(root, 7, 1);
  root.get<Body>()->drag = 0.5f;
  // rb2 is left unset, so the script takes the root's own body, which addEnemy has made.
  const auto hop = root.add<AddForceTimeSpanScript>();
  hop->addForceValue = {0, 700};
  hop->addForceTime = 80;
  hop->targetSpriteRenderer = image;
  // One picture per list is enough, as the script shows only the first.
  hop->StopSprite = {image->sprite};
  hop->UpSprite = {sprites::get(art("hopper-up"))};
  hop->DownSprite = {sprites::get(art("hopper-down"))};
});

Ref<FieldBeamTrapScript> addFireTrap(GameObject& root, float side) {
  // side is -1 or 1 and mirrors the trap: -1 gives a start at -0.7 and a speed of -0.06. Both
  // sides sink at the same -0.04.
  const auto trap = child(root, "BeamTrap")->add<FieldBeamTrapScript>();
  trap->beamPrefabPath = "FieldTrap/またんきファイア";
  trap->beamStartPositionBuf = {side * 0.7f, 0};
  trap->beamSpdX = side * 0.06f;
  trap->beamSpdY = -0.04f;
  trap->beamDestroyTime = 150;
  trap->damageValue = 1;
  return trap;
}

const DefineCell flyer("Enemy/またんき", [](GameObject& root) {
  const auto image = addImage(root, sprites::get(art("flyer")));
  addEnemy(root, 3, 1);
  const auto script = root.add<ActionFieldJumpFlyScript>();
  script->JumpTarget = root.get<Body>();
  // Replaces the mass set up by addEnemy; the two forces below act on this lighter body, so they
  // are tuned together.
  script->JumpTarget->mass = 1.25f;
  script->JumpTarget->drag = 0.5f;
  script->JumpingTime = 10;
  script->JumpForceValue = 80;
  script->DropForceValue = -100;
  script->DropedWaitTime = 30;
  script->jumpedBeamTrapList = {addFireTrap(root, -1), addFireTrap(root, 1)};

  script->spriteRenderer = image;
  script->waitSpriteList = sprites::all(art("flyer"));
  script->jumpSpriteList = sprites::all(art("flyer-jump"));
  script->dropSpriteList = sprites::all(art("flyer-glide"));
  script->waitSpriteTimeSpan = 10;
  script->dropSpriteTimeSpan = 3;

  // Covers -0.58 to -0.48 and so reaches 0.08 below the body's box. It also overlaps that box a
  // little, which is why the root is on the ignore list: otherwise the flyer would take itself for
  // ground.
  script->TriggerCounter = area(root, "Feet", {0.6f, 0.1f}, {0, -0.53f})->add<ActionFieldTriggerCounter>();
  script->TriggerCounter->IsAnyCollisionObjSensor = true;
  script->TriggerCounter->IgnoreList = {root};
  script->PlayerSensor = area(root, "PlayerSensor", {1, 1})->add<ActionFieldTriggerCounter>();
  script->PlayerSensor->IsPlayerSensor = true;
  // Stretches the unit area into a column 4 wide and 20 high around the flyer.
  script->PlayerSensor->object().setScale({4, 20, 1});
  // Covers 0.285 to 0.435, so it sticks out above the box, which ends at 0.3, and meets what is
  // over the head.
  punches(*area(root, "Head", {0.5f, 0.15f}, {0, 0.36f}), 100);
});

// Built without addEnemy, so it gets no hit points, knock-back or death motion from there.
const DefineCell crusher("Enemy/荒巻", [](GameObject& root) {
  const auto script = root.add<ActionFieldAramakiScript>();
  script->sr = draw(root, art("crusher"), figureOrder);
  script->waitSprite = script->sr->sprite;
  script->dropSprite = sprites::get(art("crusher-drop"));
  script->dropEndSprite = sprites::get(art("crusher-landed"));
  script->upSprite = sprites::get(art("crusher-up"));
  pinnedBody(root);
  box(root, {1.8f, 1.2f}, {0, -0.05f});
  markSolid(root);
  // Only the underside hurts: the top is a lift.
  const auto underside = area(root, "Underside", {1.7f, 0.3f}, {0, -0.62f});
  // The area covers -0.77 to -0.47 and sticks out 0.12 below the box, whose lower edge is at
  // -0.65. It is 0.05 narrower on each side, so that someone standing beside the crusher is not
  // hurt.
  hurts(*underside, 1);
  punches(*underside, 100);
  // The area hangs below the crusher from -0.7 down to -12.7 and is 0.3 wider on each side. It
  // reports to the script through aramaki, so that link has to be set.
  area(root, "Aye", {2.4f, 12}, {0, -6.7f})->add<ActionFieldAramakiAyeScript>()->aramaki = script;
});

}  // namespace
