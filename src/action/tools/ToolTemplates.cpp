// What the tools create: shots, weapons, thrown things, the rods' areas and their effects. And the magnet pads.
#include "action/blocks/Electric.h"
#include "action/gimmicks/BodyDrivers.h"
#include "action/gimmicks/GimmickParts.h"
#include "action/tools/ActionFieldMagneScript.h"
#include "action/tools/ActionFieldStopScript.h"
#include "action/tools/ToolParts.h"
#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "engine/Numbers.h"
#include "engine/physics/Contact.h"
#include "field/FieldControl.h"
#include "field/objects/FieldHeartsScript.h"
#include "menu/AudioScript.h"

namespace {

using namespace gimmickParts;
using Team = FieldDamageScript::Team;

/// What ordinary blocks ask of an attack, and what hard ones do.
constexpr int normalLevel = 100, hardLevel = 200;
constexpr float rodRadius = 2.5f;

// Registers a builder while static objects are set up, so the constants below exist only for what
// their constructors do. The prefix is added here; a name handed on as a full template path must
// carry it itself, as in shot().
struct DefineTool {
  DefineTool(const std::string& name, Templates::Builder builder) {
    Templates::define("ActionField/" + name, std::move(builder));
  }
};

/// A picture of assets/art/Action/Tools.txt. Each of its frames stays for `frameTicks` at 30 ticks a second.
Ref<SpriteRenderer> show(GameObject& object, const std::string& name, int frameTicks = 2, int order = beforeFigures) {
  const auto picture = object.add<SpriteRenderer>();
  picture->sprite = sprites::get("Action/Tools/" + name);
  picture->order = order;
  // A picture with a single frame gets no SpriteAnimeScript, so showOnce(), which looks for one,
  // needs a picture of at least two.
  if (auto frames = sprites::all("Action/Tools/" + name); frames.size() > 1) {
    const auto animation = object.add<SpriteAnimeScript>();
    animation->sprites = std::move(frames);
    animation->changeTime = 2 * (frameTicks - 1);
    animation->isOutsideCameraActive = true;
  }
  return picture;
}

/// The object goes after so many ticks of the running field, at 30 a second.
void lasts(GameObject& object, int ticks) {
  // The count lives in the lambda, so each object has its own. The decrement stands behind the
  // test of `fieldStop`, so a stopped field uses up no time. 20 ticks go into castTime() as 40.
  eachTick(object, [&object, left = CommonFunc::castTime(2 * ticks)]() mutable {
    if (!CommonStatus::fieldStop && --left <= 0) object.destroy();
  });
}

/// Shows a picture's frames once, and then the object goes.
Ref<SpriteRenderer> showOnce(GameObject& object, const std::string& name, int frameTicks = 2) {
  const auto picture = show(object, name, frameTicks);
  const auto animation = object.get<SpriteAnimeScript>();
  animation->NonLoop = true;
  // The life is the length of the animation: five frames of 4 ticks last 20. Nothing else here
  // removes the object.
  lasts(object, int(animation->sprites.size()) * frameTicks);
  return picture;
}

// Makes a tool act on figures through hurts() and on blocks through the levels of the punch
// script. A `breakLevel` of 0 lies below what ordinary blocks ask, so such a tool still works
// switches and items but breaks nothing. The script is returned for callers that change single
// levels.
Ref<ActionFieldBlockPunchScript> strikes(GameObject& object, int damage, int breakLevel = normalLevel) {
  hurts(object, damage, Team::TEAM_MIKATA);
  const auto punch = object.add<ActionFieldBlockPunchScript>();
  punch->switchPanchLv = punch->itemPanchLv = punch->parallelLv = normalLevel;
  punch->breakPanchLv = breakLevel;
  return punch;
}

/// Gives a sound to a tool whose action plays none.
class StartSound : public Component {
public:
  // Must be set by the template that adds the component, as started() calls it untested.
  void (*play)() = nullptr;
  void started() override { play(); }
};

// Shots

Ref<FieldBeamScript> shot(GameObject& root, const std::string& picture, float radius, const std::string& trail = "") {
  show(root, picture);
  const auto body = root.add<Body>();
  // Without gravity or rotation the shot keeps its course, and as a trigger it passes through what
  // it meets, so reactions to a hit come from scripts and not from physics.
  body->gravityScale = 0;
  body->freezeRotation = true;
  circle(root, radius)->trigger = true;
  const auto beam = root.add<FieldBeamScript>();
  if (!trail.empty()) beam->createEffectPrefab = beam->createActionFieldEffectPrefab = "ActionField/" + trail;
  beam->createEffectTime = 1;
  return beam;
}

/// A projectile with a solid body: walls stop it by physics, and no hit ends it.
Ref<FieldBeamScript> solidShot(GameObject& root) {
  // Adds the beam script alone: body, shape and picture are the caller's part.
  const auto beam = root.add<FieldBeamScript>();
  // Blocks that stop beams ignore `nonDestory`.
  beam->nonDestory = beam->throughWall = true;
  return beam;
}

// `picture` is captured by value because the builder runs after this call has returned. The order
// is one lower than that of show(), which puts the trail behind its shot.
auto trail(std::string picture) {
  return [picture](GameObject& root) { showOnce(root, picture)->order = beforeFigures - 1; };
}

const DefineTool iceTrail("氷の軌跡", trail("frost"));
const DefineTool fireTrail("炎の軌跡", trail("ember"));
const DefineTool darkTrail("冥界の軌跡", trail("wisp"));

const DefineTool cannon("タビーキャノン", [](GameObject& root) {
  shot(root, "cannon", 0.2f);
  root.add<StartSound>()->play = AudioScript::startSE_Beam2;
  strikes(root, 1);
});

const DefineTool rapidShot("オワタ砲", [](GameObject& root) {
  shot(root, "pellet", 0.2f);
  strikes(root, 1);
});

const DefineTool bubble("リバウンドバブル", [](GameObject& root) {
  shot(root, "bubble", 0.34f)->isBubbleBeam = true;
  // Melted, it must lift the player.
  root.get<Body>()->mass = 6;
  strikes(root, 0, 0);
  root.add<ActionFieldUnitScript>();
});

const DefineTool iceShot("フリーズロッド", [](GameObject& root) {
  shot(root, "snowflake", 0.22f, "氷の軌跡")->isIceBeam = true;
  // There is no punch script, so the shot has no levels for blocks, and with a damage of 0 its
  // effect rests on `isIceBeam`.
  hurts(root, 0, Team::TEAM_MIKATA);
});

const DefineTool meltShot("メルトロッド", [](GameObject& root) {
  shot(root, "flame", 0.2f, "炎の軌跡")->isMeltBeam = true;
  // Blocks are to melt and not to break: the break level is 0, and the melt level is raised on the
  // script that strikes() returns.
  strikes(root, 1, 0)->meltLv = normalLevel;
});

const DefineTool meltBlast("メルトロッド爆発", [](GameObject& root) { objectParts::playOnce(root, "blast", 1.6f); });

const DefineTool boomerang(tools::boomerang, [](GameObject& root) {
  shot(root, "boomerang", 0.25f, "冥界の軌跡")->cameraLockOnControlAfter = true;
  strikes(root, 1, 0);
});

const DefineTool lure("フォアグラ", [](GameObject& root) {
  show(root, "lure", 8, 0)->stands = true;
  fallingBody(root)->drag = 6;
  circle(root, 0.2f);
  solidShot(root);
});

const DefineTool needle("プラズマロッド", [](GameObject& root) {
  const auto script = root.add<ActionFieldSyurikenScript>();
  script->sasattenaiImage = show(*child(root, "Flying"), "needle");
  script->sasattaImage = show(*child(root, "Stuck"), "needle-stuck");
  script->MoveTarget = root.add<Body>();
  script->MoveTarget->gravityScale = 0;
  // With no gravity and with Y and rotation frozen, it can only move sideways.
  script->MoveTarget->freezeY = script->MoveTarget->freezeRotation = true;
  box(root, {0.9f, 0.2f});
  solidShot(root)->isPlazmaBeam = true;
  strikes(root, 1, 0);
  // Looked up after strikes(), which has put the damage script on the root; earlier there would be
  // none to find.
  script->damageScript = root.get<FieldDamageScript>();
  root.add<ActionFieldElectricShockScript>();
  markSolid(root);
});

// Weapons

const DefineTool sword("鉄の剣", [](GameObject& root) {
  showOnce(root, "sword");
  objectParts::triggerBox(root, {1.2f, 0.75f})->offset = {0.25f, 0};
  strikes(root, 2);
});

const DefineTool whip("ウィップ", [](GameObject& root) {
  // The root is stretched, so the sizes of its parts are divided by the scale: the box is 0.7 by
  // 0.12 here and 2.8 by 0.6 in the world. A part added later needs the same division.
  constexpr Vec2 scale{4, 5};
  root.setScale({scale.x, scale.y, 1});
  const auto picture = showOnce(root, "whip");
  picture->size = {picture->sprite.size().x / scale.x, picture->sprite.size().y / scale.y};
  objectParts::triggerBox(root, {2.8f / scale.x, 0.6f / scale.y});
  strikes(root, 1);
});

const DefineTool hammer("ハンマー", [](GameObject& root) {
  showOnce(root, "hammer");
  // Reaches the block under the cell ahead.
  objectParts::triggerBox(root, {0.8f, 1.2f})->offset = {0.35f, -0.1f};
  // Only the break level rises to that of hard blocks; switches and items still get `normalLevel`.
  strikes(root, 3, hardLevel);
});

const DefineTool hammerStar("ハンマースター", [](GameObject& root) { show(root, "star")->material = metalMaterial; });

/// Keeps all harm from the player, and swallows the shots of enemies.
class Barrier : public Component {
public:
  // Switching off in destroyed() ends the protection with the object, whether its time ran out or
  // something removed it early.
  void started() override { protect(true); }
  void destroyed() override { protect(false); }
  void contactEnter(const Contact& contact) override {
    const auto source = contact.get<FieldDamageScript>();
    // Both a damage script of another team and a FieldProjectile are needed, so the player's own
    // shots stay, and so do enemies that hurt by touch.
    if (source && source->team != Team::TEAM_MIKATA && contact.get<FieldProjectile>()) contact.object().destroy();
  }

private:
  static void protect(bool isProtected) {
    if (const auto player = FieldControl::find(); player && player->fhs) player->fhs->IsMuteki = isProtected;
  }
};

const DefineTool barrier("バリアー", [](GameObject& root) {
  show(*child(root, "Image", {0, 0.15f}), "barrier")->color.a = 0.85f;
  circle(root, 0.9f)->trigger = true;
  root.add<Barrier>();
  root.add<StartSound>()->play = AudioScript::startSE_GuiinUp2;
  lasts(root, 20);
});

const DefineTool despair("絶望", [](GameObject& root) {
  objectParts::playOnce(root, "dark", 2);
  root.add<StartSound>()->play = AudioScript::startSE_Syoumetsu2;
  objectParts::triggerBox(root, {0.3f, 0.3f});
  hurts(root, 1, Team::TEAM_ENEMY);
});

// Thrown things

const DefineTool carton("みかん箱", [](GameObject& root) {
  show(root, "carton", 1, figureOrder);
  const auto body = fallingBody(root, 3);
  body->freezeRotation = false;
  body->drag = 0;
  box(root, {0.75f, 0.75f})->friction = 0.8f;
  markSolid(root);
  markLoose(root);
  const auto damage = hurts(root, 2, Team::TEAM_MIKATA);
  damage->isMovingOnlyDamage = true;
  damage->movingR2d = body;
  damage->movingDamageRange = {2, 2};
});

const DefineTool fireball("ファイアボール", [](GameObject& root) {
  show(root, "fireball", 1);
  const auto body = fallingBody(root, 0.5f);
  // No drag, no friction and a full bounce take no speed away, so it keeps hopping until something
  // ends it.
  body->drag = 0;
  // Its hops must stay lower than an enemy.
  body->gravityScale *= 3;
  const auto shape = circle(root, 0.2f);
  shape->friction = 0;
  shape->bounce = 1;
  // Only projectiles light bombs.
  solidShot(root)->destroyTime = 3000;
  // It must not work the blocks that it rolls on.
  const auto punch = strikes(root, 2, 0);
  // Of the levels that strikes() has set, only the one for switches stays at 100; melting is
  // added, and breaking, items and `parallelLv` are 0.
  punch->meltLv = normalLevel;
  punch->itemPanchLv = punch->parallelLv = 0;
  root.get<FieldDamageScript>()->damagedDestroyCnt = 1;
});

const DefineTool fireballPuff("ファイアボール演出", [](GameObject& root) { objectParts::playOnce(root, "fire", 1); });

/// Leaves an effect however its object ends.
class MeltsAway : public Component {
public:
  void destroyed() override { tools::leaveEffect("CustomMap/Effect/BlockMeltEffect", object()); }
};

const DefineTool handball("宇宙手鞠", [](GameObject& root) {
  show(root, "handball", 1, figureOrder)->material = metalMaterial;
  const auto body = root.add<Body>();
  body->mass = 4;
  // Without gravity and friction and with a full bounce it keeps drifting; only its spin is
  // slowed. It goes after 300 ticks, ten seconds of the running field, and MeltsAway then leaves
  // the effect.
  body->gravityScale = 0;
  body->angularDrag = 1;
  const auto shape = circle(root, 0.45f);
  shape->friction = 0;
  shape->bounce = 1;
  strikes(root, 1);
  markSolid(root);
  markLoose(root);
  root.add<MeltsAway>();
  lasts(root, 300);
});

const DefineTool handballAppearing("データ演出", [](GameObject& root) { show(root, "data"); });

const DefineTool wings("エンジェルブーツ", [](GameObject& root) {
  root.add<StartSound>()->play = AudioScript::startSE_Hyuu2;
  const auto emitter = child(root, "Emitter", {0, -0.1f});
  show(*emitter, "wings", 3, figureOrder);
  // A stopped field returns before `ticks` is counted. Otherwise a feather comes at the counts 0,
  // 3, 6 and so on, so the first one at once. Feathers remove themselves through showOnce().
  eachTick(emitter, [emitter, ticks = 0]() mutable {
    if (CommonStatus::fieldStop || ticks++ % 3 != 0) return;
    tools::spawn("羽根", emitter->worldPosition() + Vec2{random::range(-0.6f, 0.6f), random::range(-0.4f, 0.1f)});
  });
});

const DefineTool feather("羽根", [](GameObject& root) { showOnce(root, "glint", 4); });

// Rods

auto stopArea(std::string picture, bool isDimension) {
  return [=](GameObject& root) {
    show(root, picture, 3);
    circle(root, rodRadius)->trigger = true;
    root.add<ActionFieldStopScript>()->isDimension = isDimension;
  };
}

const DefineTool staticArea("スタティックロッド", stopArea("clock", false));
const DefineTool dimensionArea("ディメンションロッド", stopArea("portal", true));

/// Arcs of a pole's colour that run along +x from the object.
Ref<GameObject> addWaves(GameObject& parent, const std::string& name, const std::string& pole, float length,
                         float alpha) {
  // The strip starts 0.4 from the parent: a length of 4 has its centre at 2.4 and runs from 0.4 to
  // 4.4.
  const auto waves = child(parent, name, {length / 2 + 0.4f, 0});
  const auto picture = show(*waves, "waves-" + pole, 2, behindFigures);
  picture->size = {length, 1};
  picture->fill = Fill::Tiled;
  picture->color.a = alpha;
  return waves;
}

auto rodMagnet(float reach, float force, float alpha) {
  return [=](GameObject& root) {
    // The field begins at the object: a reach of 4.5 puts the centre 2.25 ahead. The arcs, 0.5
    // shorter, end at 4.4 and so stay inside it.
    objectParts::triggerBox(root, {reach, 0.6f})->offset = {reach / 2, 0};
    root.add<ActionFieldMagneScript>()->force = force;
    for (const std::string pole : {"S", "N"})
      addWaves(root, pole + "_Image", pole, reach - 0.5f, alpha)->setActive(false);
  };
}

const DefineTool magnet("マグネロッド", rodMagnet(4.5f, 200, 0.9f));
const DefineTool strongMagnet("マグネロッドHi", rodMagnet(8.5f, 200, 0.18f));

/// The child "Magne" has the field and the picture, and points up until it is turned.
auto magnetPad(std::string pole, bool isOnWall) {
  return [=](GameObject& root) {
    using Direction = ActionFieldMagneScript::MagneDirectType;
    constexpr float reach = 4;
    // A wall pad gets no falling body and stays where it is placed.
    if (isOnWall)
      blockParts::paletteIcon(root);
    else
      fallingBody(root, 5);
    box(root, {0.98f, 0.98f});
    markSolid(root);
    const auto field = child(root, "Magne");
    show(*field, "pad-" + pole, 1, blockParts::level);
    // Starts at the pad's upper edge: a centre of 2.5 and a height of 4 cover 0.5 to 4.5.
    objectParts::triggerBox(*field, {0.9f, reach})->offset = {0, reach / 2 + 0.5f};
    const auto script = field->add<ActionFieldMagneScript>();
    script->magneSN = pole == "S" ? 1 : -1;
    script->force = 500;
    // Has to agree with the turn at the end: up, turned by 90 degrees, is left.
    script->MagneDirect = isOnWall ? Direction::Left : Direction::Up;
    const auto shaft = child(*field, "Shaft");
    // addWaves() runs along +x while the field points up, so the shaft turns the arcs. The field's
    // own turn for walls comes on top of that and carries trigger, picture and arcs together.
    shaft->setAngle(90);
    addWaves(*shaft, "Waves", pole, reach, 0.4f);
    if (isOnWall) field->setAngle(90);
  };
}

const DefineCell padS("Electric/マグネパッドS", magnetPad("S", false));
const DefineCell padN("Electric/マグネパッドN", magnetPad("N", false));
const DefineCell wallPadS("Electric/マグネウォールパッドS", magnetPad("S", true));
const DefineCell wallPadN("Electric/マグネウォールパッドN", magnetPad("N", true));

}  // namespace
