// What a course is laid out with: footholds, platforms, pipes, barrels, warps and flags.
#include <numbers>

#include "action/blocks/FieldObjStatusScript.h"
#include "action/blocks/Movers.h"
#include "action/gimmicks/ActionFieldTaruScript.h"
#include "action/gimmicks/ContactScripts.h"
#include "action/gimmicks/Footholds.h"
#include "action/gimmicks/GimmickParts.h"
#include "field/Direction.h"

using namespace gimmickParts;

namespace {

std::string art(const std::string& name) { return "Action/Gimmicks/" + name; }

// Vanishing footholds.

void buildCrescent(GameObject& root) {
  // The picture is looked up by the root's own name, so the two crescent cells share this builder
  // and can still look different.
  const auto script = root.add<ActionFieldCrescentBlockScript>();
  script->spriteRendererList = {draw(root, "CustomMap/Image/" + root.name())};
  script->colList = {box(root, {1, 1})};
  script->HideTime = 100;
  markSolid(root);
}

const DefineCell crescent("Special/クレセントブロック", buildCrescent);
const DefineCell climbingCrescent("Special/クレセントクライムブロック", [](GameObject& root) {
  buildCrescent(root);
  root.add<FieldObjStatusScript>()->isWallJumpable = true;
});

// The lambda copies its arguments, since it may run long after this call has returned. The
// collider's size is given apart from the picture: the star's is smaller than a cell.
Templates::Builder timedFoothold(std::string picture, Vec2 size) {
  return [=](GameObject& root) {
    draw(root, picture);
    box(root, size);
    markSolid(root);
    root.add<ActionFieldKieruAshibaScript>();
  };
}

const DefineCell timedBlock("Special/スケスケブロック", timedFoothold(art("ghost-block"), {1, 1}));
const DefineCell star("Planet/星", timedFoothold(art("white-star"), {0.9f, 0.6f}));

// Platforms.

void addShuttle(GameObject& root) {
  // Kinematic, so that neither gravity nor the weight of a rider moves it and the mover alone
  // decides its path.
  root.add<Body>()->type = BodyType::Kinematic;
  markSolid(root);
  const auto mover = root.add<FieldTrapMoveGroundScript>();
  mover->moveSpd = 0.05f;
  mover->moveValue = 4;
  mover->moveDirect = {direction::right, direction::left};
}

Templates::Builder lift(std::string picture) {
  return [=](GameObject& root) {
    // Its top is level with that of a block beside it.
    const float width = draw(*child(root, "Image", {0, 0.1875f}), art(picture), behindFigures, 3)->sprite.size().x;
    // The width comes from the picture, which lets the short and the long lift share this builder.
    // A height of 0.4 around 0.3 covers 0.1 to 0.5, and 0.5 is the upper edge of the cell.
    box(root, {width, 0.4f}, {0, 0.3f});
    addShuttle(root);
  };
}

const DefineCell shortLift("Dai/移動台", lift("lift"));
const DefineCell longLift("Dai/長い移動台", lift("long-lift"));
const DefineCell bowl("Dai/茶碗移動台", [](GameObject& root) {
  // In front of the figures, so that a rider seems to stand inside: the floor of the outline is at
  // 0.05, its rim at 0.34.
  draw(root, art("bowl"), beforeFigures);
  // One collider, since a rider gets off as soon as he leaves any.
  root.add<PolygonCollider>()->points = {{-0.35f, -0.34f}, {0.35f, -0.34f}, {1, 0.2f},       {1, 0.34f},
                                         {0.85f, 0.34f},   {0.55f, 0.05f},  {-0.55f, 0.05f}, {-0.85f, 0.34f},
                                         {-1, 0.34f},      {-1, 0.2f}};
  addShuttle(root);
});

const DefineCell woodStep("Dai/ウッドステップ", [](GameObject& root) {
  constexpr Vec2 size{2, 0.375f};
  // The centre is half a plank below the upper edge of the cell: 0.5 - 0.1875 = 0.3125, so the
  // plank covers 0.125 to 0.5. Picture and collider share this offset through the child.
  const auto step = child(root, "Body", {0, 0.5f - size.y / 2});
  const auto picture = draw(*step, art("plank"));
  picture->size = size;
  picture->fill = Fill::Tiled;
  box(*step, size);
  step->add<OneWayPlatform>();
  markSolid(*step);
});

// Pipes.

struct Pipe {
  const char* name;
  float angle;  // of the side that has the mouth
  bool hasMouth = true;
};

// The two ends of a pipe differ by 180 degrees, such as 0 and 180 or 315 and 135. A shaft has the
// angle of the first end.
constexpr Pipe pipes[] = {
    {"縦パイプ_頭", 0},       {"縦パイプ_胴", 0, false},       {"縦パイプ_尻", 180},
    {"横パイプ_頭", 90},      {"横パイプ_胴", 90, false},      {"横パイプ_尻", 270},
    {"右斜めパイプ_頭", 315}, {"右斜めパイプ_胴", 315, false}, {"右斜めパイプ_尻", 135},
    {"左斜めパイプ_頭", 45},  {"左斜めパイプ_胴", 45, false},  {"左斜めパイプ_尻", 225},
};

/// Two walls with the picture in front of whoever is between them.
void buildPipe(GameObject& root, const Pipe& kind) {
  // A slanted piece runs along the diagonal of its cell and needs about 1.414 to reach both
  // corners. For 315 the remainder is 45, so it gets that length; 90 and 270 leave 0 and keep 1.
  const float length = int(kind.angle) % 90 == 0 ? 1 : std::numbers::sqrt2_v<float>;
  const auto piece = child(root, "RotateParent");
  piece->setAngle(kind.angle);
  const auto picture = draw(*piece, art(kind.hasMouth ? "pipe-mouth" : "pipe-shaft"), beforeFigures);
  picture->size = {2, length};
  // Keeps the light on the side on which the shaft has it.
  picture->flipX = kind.angle > 90 && kind.angle < 300;
  // The rule above flips 135, 180, 225 and 270. This one turns 90 on and 270 off, so the flipped
  // pieces are 90, 135, 180 and 225.
  if (int(kind.angle) % 180 == 90) picture->flipX = !picture->flipX;
  // Each wall is 0.2 wide around 0.7, so its inner face is at 0.6. That leaves a gap of 1.2, the
  // width of the plug below. Without friction nobody clings to the walls.
  for (const float side : {-1.0f, 1.0f}) box(*piece, {0.2f, length}, {side * 0.7f, 0})->friction = 0;
  piece->add<ActionFieldJumpableScript>();
  const auto plug = child(*piece, "詰め物");
  box(*plug, {1.2f, length});
  plug->add<ActionFieldJumpableScript>();
}

// The bool exists only so that the loop runs while globals are initialised. Each builder keeps a
// reference to its row, which works because the table lives as long as the program; rows of a
// local table would dangle.
const bool pipesDefined = [] {
  for (const Pipe& kind : pipes)
    defineCell(std::string("Pipe/") + kind.name, [&kind](GameObject& root) { buildPipe(root, kind); });
  return true;
}();

// Barrels.

Ref<ActionFieldTaruScript> buildBarrel(GameObject& root, const std::string& picture) {
  // Three levels: root, carrier and barrel. The mover sits on the carrier and has the barrel as
  // its target, and the barrel's script gets the mover, so both objects have to exist before they
  // are wired.
  const auto carrier = child(root, "SinMove");
  const auto barrel = child(*carrier, "Taru");
  const auto mover = carrier->add<ActionFieldSinMoveScript>();
  mover->KoutenParent = carrier;
  mover->PositionTarget = mover->RotationLockTarget = barrel;

  const auto script = barrel->add<ActionFieldTaruScript>();
  script->koutenScript = mover;
  script->RotateTarget = script->PositionTarget = barrel;
  // The orders form a stack: the barrel in front, the face one below it, the inside two below. The
  // face is seen only while it stays between the other two.
  script->TaruZenmenSpriteRenderer = draw(*barrel, art(picture), beforeFigures);
  draw(*child(*barrel, "Inside"), art("barrel-inside"), beforeFigures - 2);
  // Placed so that the face is behind the window.
  script->iriCharaSr = child(*barrel, "Chara", {0, -0.17f})->add<SpriteRenderer>();
  script->iriCharaSr->order = beforeFigures - 1;
  script->iriCharaSr->setEnabled(false);
  // Has to equal the name under which barrelBlast is defined below.
  script->bomardEffectPrefab = "ActionField/BarrelBlast";
  script->BombardForce = 25;
  // A trigger, so that a figure can get inside instead of bumping into it.
  circle(*barrel, 0.65f)->trigger = true;
  return script;
}

const DefineCell barrel("Taru/バレル", [](GameObject& root) {
  const auto script = buildBarrel(root, "barrel");
  script->IsAutoRotate = true;
  script->RotateSpeed = 6;
  script->RotateDirect = ActionFieldTaruScript::RotateDirectType::Right;
  // The same picture that buildBarrel has already drawn, so the barrel looks alike before and
  // after a change to this state.
  script->RotateDirectNoneSprite = sprites::get(art("barrel"));
  script->RotateDirectRightSprite = sprites::get(art("barrel-right"));
  script->RotateDirectLeftSprite = sprites::get(art("barrel-left"));
});

const DefineCell autoBarrel("Taru/オートバレル", [](GameObject& root) {
  const auto script = buildBarrel(root, "auto-barrel");
  script->RotateSpeed = 0;
  script->isAutoBombard = true;
  script->autoBombardMilliSecound = 100;
});

const DefineTemplate barrelBlast("ActionField/BarrelBlast",
                                 [](GameObject& root) { objectParts::playOnce(root, "blast", 0.75f); });

// Warps and flags.

Templates::Builder warp(std::string picture, Vec2 size, Vec2 offset) {
  return [=](GameObject& root) {
    const auto image = draw(root, art(picture), behindFigures, 5);
    image->material = metalMaterial;
    image->color = Color::rgb(0x808080);
    // Trigger box and IsTrigger belong together: the warp script ignores trigger contacts without
    // that flag, and IsCollider stays false here.
    box(root, size, offset)->trigger = true;
    const auto script = root.add<ActionFieldWarpScript>();
    script->IsTrigger = true;
    // Pads and holes start in the same group, so a pad can lead to a hole. Pairs that should stay
    // apart need different groups.
    script->WarpGroup = "1";
  };
}

// Covers only the lower half of the cell, from -0.5 to 0, where the hole's trigger is centred.
const DefineCell warpPad("Warp/ワープパッド", warp("warp-pad", {0.6f, 0.5f}, {0, -0.25f}));
const DefineCell warpHole("Warp/ワープホール", warp("warp-hole", {0.7f, 0.7f}, {}));

template <class Script>
Templates::Builder flag(std::string picture) {
  return [=](GameObject& root) {
    const auto image = draw(*child(root, "Image"), art(picture));
    // Known only once the picture is drawn, so the image is moved afterwards. A picture 2 high is
    // centred at 2 / 2 - 0.5 = 0.5 and covers -0.5 to 1.5, its foot on the lower edge of the cell.
    const float height = image->sprite.size().y;
    image->object().setPosition({0.1875f, height / 2 - 0.5f});  // the pole is left of the picture's middle
    // Centred on the cell and not on the shifted picture, so that touching the pole counts, at any
    // height of the flag.
    box(root, {0.6f, height}, {0, height / 2 - 0.5f})->trigger = true;
    root.add<Script>();
  };
}

const DefineCell checkpoint("Point/中間地点", flag<ActionFieldTyukanScript>("checkpoint"));
const DefineCell goal("Point/ゴールフラグ", flag<ActionFieldGoalScript>("goal"));

}  // namespace
