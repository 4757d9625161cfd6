// Launchers, beam traps, and what they fire: shots, bombs, curling stones and whirlwinds.
#include "action/blocks/FieldObjStatusScript.h"
#include "action/gimmicks/ActionFieldHassyadaiScript.h"
#include "action/gimmicks/ContactScripts.h"
#include "action/gimmicks/FieldBeamScript.h"
#include "action/gimmicks/GimmickParts.h"
#include "action/gimmicks/Hazards.h"
#include "menu/AudioScript.h"

using namespace gimmickParts;

namespace {

using Shot = ActionFieldHassyadaiScript::HassyaInfo;

// The row must be the name of a cell template, written as "category/resource name", since it
// becomes the end of the template path.
Shot thrown(const std::string& row) { return {.HassyaPrefab = "CustomMap/Cell/" + row, .HasRigid = true}; }
Shot slid(const std::string& row) { return {.HassyaPrefab = "CustomMap/Cell/" + row, .IsKick = true}; }

/// In the order of the option's choices, which stages store by index.
std::vector<Shot> shotKinds() {
  // Index 0 has no template path, and index 1 is the iron ball that the launcher starts with. New
  // kinds belong at the end: one put in between would shift the stored choices behind it.
  return {{},
          {.HassyaPrefab = "ActionField/鉄球", .IsTekkyu = true},
          thrown("Obj/ボム"),
          {.HassyaPrefab = "CustomMap/Cell/Obj/ボム", .HasRigid = true, .IsBombChaka = true},
          thrown("Obj/ジャンプ台"),
          slid("Obj/カーリンググリーン"),
          slid("Obj/カーリングレッド"),
          slid("Obj/カーリングミッドナイト"),
          slid("Obj/カーリングサンライト"),
          thrown("Switch/ムーンスイッチ"),
          thrown("Switch/インパクトブロック"),
          thrown("Metal/鉄箱"),
          thrown("Water/木箱"),
          thrown("Electric/マグネブロックN_落下"),
          thrown("Electric/マグネブロックS_落下"),
          thrown("Electric/ナチュラルマグネブロックN_落下"),
          thrown("Electric/ナチュラルマグネブロックS_落下"),
          thrown("Planet/アンチディメンションブロック"),
          thrown("Water/とげうき"),
          thrown("Water/ほしうき"),
          thrown("Water/スポンジ"),
          thrown("Desert/砂漠ブロックD_落下"),
          thrown("Item/父者キノコ"),
          thrown("Enemy/ぽ"),
          thrown("Enemy/MORAL-B84"),
          thrown("Enemy/てぃむぽっぽ"),
          thrown("Enemy/またんき"),
          thrown("Enemy/ジサクジエン"),
          thrown("Enemy/マジックソーダ"),
          thrown("Enemy/メルトゲル"),
          thrown("Enemy/メタルオイル"),
          {.HassyaPrefab = "ActionField/トルネード", .HasRigid = true},
          {.HassyaPrefab = "ActionField/ハイトルネード", .HasRigid = true}};
}

const DefineCell launcher("Trap/発射台", [](GameObject& root) {
  const auto script = root.add<ActionFieldHassyadaiScript>();
  // The barrel and both outlets hang on the shaft, so turning the shaft takes them along while the
  // base stays upright.
  script->AngleShaft = child(root, "AngleShaft");
  draw(*script->AngleShaft, "Action/Gimmicks/cannon", figureOrder + 1);
  draw(*child(root, "Base"), "Action/Gimmicks/cannon-base", figureOrder + 2);
  script->LeftOut = child(*script->AngleShaft, "LeftOut", {-1.1f, 0});
  script->RightOut = child(*script->AngleShaft, "RightOut", {1.1f, 0});
  box(root, {1, 1});
  markSolid(root);

  // The search circle sits on its own child, apart from the solid box of the root, so that
  // sensePlayer() marks the trigger and markSolid() the block.
  const auto search = child(root, "Search");
  script->SearchTrigger = circle(*search, 6);
  script->SearchTrigger->trigger = true;
  script->Unit = sensePlayer(*search);
  script->outEffectPrefab = "ActionField/MuzzleSmoke";
  script->trashEffectPrefab = "FieldEffect/Smoke";
  script->hassyaInfos = shotKinds();
  script->hassyaPrefabIndex = 1;
  script->HassyaTimeSpan = 100;
  script->Power = 4;
  script->DoujiKosu = 3;
  script->SeizonJikan = 500;
});

const DefineTemplate muzzleSmoke("ActionField/MuzzleSmoke", [](GameObject& root) {
  objectParts::playOnce(root, "smoke", 1);
  // Returning false ends the callback after its first run, so the sound plays once for each puff.
  eachFrame(root, [] {
    AudioScript::startSE_Taru();
    return false;
  });
});

/// Flies through walls.
const DefineTemplate ironBall("ActionField/鉄球", [](GameObject& root) {
  draw(root, "Action/Gimmicks/iron-ball", figureOrder);
  circle(root, 0.3f)->trigger = true;
  hurts(root, 1);
});

/// Drifts to a halt, and lifts what is inside.
Templates::Builder whirlwind(float lift, Color color) {
  // Captures by value, because the builder runs long after whirlwind() has returned.
  return [=](GameObject& root) {
    draw(*child(root, "Image", {0, 0.5f}), "Action/Gimmicks/tornado", beforeFigures, 2)->color = color;
    const auto body = fallingBody(root);
    // The frozen height keeps it from falling under gravity, and the drag uses up the sideways
    // speed it was launched with.
    body->freezeY = true;
    body->drag = 2;
    // Reaches from 0.45 below the middle to 1.55 above it, so it also catches what is well above
    // its own cell.
    box(root, {1.2f, 2}, {0, 0.55f})->trigger = true;
    root.add<FieldObjStatusScript>()->_MoveTrigger = {.isMoveTrigger = true, .moveVelocity = lift};
  };
}

const DefineTemplate tornado("ActionField/トルネード", whirlwind(90, {1, 1, 1, 0.85f}));
const DefineTemplate highTornado("ActionField/ハイトルネード", whirlwind(260, {0.7f, 1.1f, 0.8f, 0.9f}));

const DefineCell fallingSand("Desert/砂漠ブロックD_落下", [](GameObject& root) {
  draw(root, "CustomMap/Image/砂漠ブロックD_落下");
  fallingBody(root, 5);
  box(root, {0.96f, 0.98f});
  markSolid(root);
  markLoose(root);
});

// Bombs.

const DefineCell bomb("Obj/ボム", [](GameObject& root) {
  const auto script = root.add<ActionFieldBombScript>();
  // The look is a child, so bombOn() can destroy it and put the burning one in its place while
  // body and fuse stay on the root.
  script->bombAnimeObj = draw(*child(root, "Image"), "Action/Gimmicks/bomb")->object();
  script->bombOnPrefab = "ActionField/LitBomb";
  script->bakuhatsuPrefab = "ActionField/Explosion";
  fallingBody(root);
  // Radius and offset add up to 0.5, which puts the lowest point on the bottom edge of the cell.
  circle(root, 0.4f)->offset = {0, -0.1f};
  markSolid(root);
  markLoose(root);
});

const DefineCell threeBombs("Obj/ボム3点セット", [](GameObject& root) {
  // Two below and one on top. With a radius of 0.4 the lower circles are 0.02 apart, and the upper
  // one is about 0.81 from each of them, so none overlap at the start. Overlapping bodies would
  // push each other away.
  for (const Vec2 place : {Vec2{-0.41f, 0}, Vec2{0.41f, 0}, Vec2{0, 0.7f}}) {
    const auto one = Templates::create("CustomMap/Cell/Obj/ボム", root);
    one->setPosition(place);
    one->get<Body>()->drag = 5;
  }
});

// Only a picture: bombOn() creates it as a child of the bomb, which keeps its own body and shape.
const DefineTemplate litBomb("ActionField/LitBomb",
                             [](GameObject& root) { draw(root, "Action/Gimmicks/lit-bomb", behindFigures, 4); });

/// The blast counts as a projectile, so that it lights other bombs.
const DefineTemplate explosion("ActionField/Explosion", [](GameObject& root) {
  objectParts::playOnce(root, "blast", 4);
  const auto blast = child(root, "Blast");
  circle(*blast, 1.6f)->trigger = true;
  // The damage must be above zero and on the same object as the FieldBeamScript, as
  // ActionFieldBombScript::contactEnter() asks for both.
  hurts(*blast, 3, FieldDamageScript::TEAM_NONE);
  punches(*blast, 200)->meltLv = 200;
  const auto beam = blast->add<FieldBeamScript>();
  beam->stop = beam->nonDestory = beam->throughWall = beam->notSyoutotsuDestroy = true;
  beam->destroyTime = 5;
});

// Curling stones.

struct Stone {
  // One row of the stone table. The speed is the one after a kick, and it also sets how far the
  // attack area reaches.
  const char* name;
  float speed;
  bool turnsAtLedges;
  int damage, punchLv;
  int meltLv = 0, parallelLv = 100;
};

// The levels of 1000 sit in different fields: the third stone has it as parallelLv, with a 0
// written out for meltLv to get there, and the fourth has it as meltLv, which is what water blocks
// ask for.
constexpr Stone stones[] = {
    {"カーリンググリーン", 0.25f, false, 3, 100},
    {"カーリングレッド", 0.25f, true, 3, 100},
    {"カーリングミッドナイト", 0.4f, false, 10, 200, 0, redSignLv},
    {"カーリングサンライト", 0.1f, false, 10, 200, evaporationLv},
};

// A stone starts at rest and harmless. A kick from either side gives the mover its speed and
// switches the attack area on.
void buildStone(GameObject& root, const Stone& kind) {
  draw(root, std::string("CustomMap/Image/") + kind.name, figureOrder);
  fallingBody(root, 5);
  const auto outline = box(root, {0.85f, 0.6f}, {0, -0.2f});
  // Friction would brake the stone against the floor as it slides.
  outline->friction = 0;
  markSolid(root);
  markLoose(root);
  // Speed 0 keeps it in place until one of the kick areas below sets kickedMoveSpd on this mover.
  const auto mover = patrols(*outline, 0, kind.turnsAtLedges);

  // Longer than the stone, so that it strikes before the wall sensors turn it back.
  const auto attack = area(root, "Attack", {1.05f + 2 * kind.speed, 0.4f}, outline->offset);
  // The area juts out by 0.1 plus one speed step on each side of the outline. At 0.25 it is 1.55
  // wide against 0.85, so 0.35 a side; at 0.4 it is 1.85 wide, so 0.5 a side.
  hurts(*attack, kind.damage, FieldDamageScript::TEAM_MIKATA);
  const auto punch = punches(*attack, kind.punchLv);
  punch->meltLv = kind.meltLv;
  punch->parallelLv = kind.parallelLv;
  // Off until a kick turns it on through kickedActiveObjs; otherwise a resting stone would strike
  // whatever comes near.
  attack->setActive(false);

  // Each kick area covers 0.4 to 0.6 from the middle. The outline ends at 0.425, so most of the
  // area lies outside the stone, where a kicker can reach it.
  for (const bool isRight : {false, true}) {
    const auto side = area(root, isRight ? "RightKick" : "LeftKick", {0.2f, 0.3f}, {isRight ? 0.5f : -0.5f, -0.25f});
    const auto kick = side->add<ActionFieldKickScript>();
    kick->ftmgs = mover;
    kick->fromRightKick = isRight;
    kick->fromLeftKick = !isRight;
    kick->kickedMoveSpd = kind.speed;
    kick->kickedActiveObjs = {attack};
  }
}

// The constant exists only to run the loop during static initialisation. The builders keep
// references to the rows, which is sound because the table lives as long as the program.
const bool stonesDefined = [] {
  for (const Stone& kind : stones)
    defineCell(std::string("Obj/") + kind.name, [&kind](GameObject& root) { buildStone(root, kind); });
  return true;
}();

// Beam traps.

Ref<FieldBeamScript> buildTrapShot(GameObject& root, const std::string& picture) {
  // What both shots share. The projectile component is returned so that a caller can add its own
  // flags.
  draw(root, "Action/Gimmicks/" + picture, beforeFigures, 3);
  circle(root, 0.2f)->trigger = true;
  hurts(root, 1)->damagedDestroyCnt = 1;
  const auto beam = root.add<FieldBeamScript>();
  beam->isActionFieldBeam = true;
  return beam;
}

const DefineTemplate fire("FieldTrap/またんきファイア", [](GameObject& root) { buildTrapShot(root, "fire"); });
const DefineTemplate iceShot("FieldTrap/IceShot",
                             [](GameObject& root) { buildTrapShot(root, "ice-shot")->isIceBeam = true; });

/// Fires to the left unless the map says otherwise. It has no solid shape, so it can sit in a wall.
const DefineTemplate beamTrap("FieldTrap/BeamTrap", [](GameObject& root) {
  draw(root, "Action/Gimmicks/turret");
  // The trigger is the trap's range, 7 units in every direction, and not a shape that blocks
  // anything.
  circle(root, 7)->trigger = true;
  const auto trap = root.add<FieldBeamTrapScript>();
  trap->beamPrefabPath = "FieldTrap/IceShot";
  trap->beamCreateSpanTime = 90;
  // The outlet and the speed both point left. To fire to the right, both signs have to change, or
  // the shot would start behind the trap and cross it.
  trap->beamStartPositionBuf = {-0.75f, 0};
  trap->beamSpdX = -0.08f;
  trap->beamDestroyTime = 180;
  trap->damageValue = 1;
  trap->trapSE = FieldBeamTrapScript::TrapSEType::ICE;
});

}  // namespace
