// Water, and what belongs in it: bubbles, ice pillars, level switches, screws and floats.
#include "action/blocks/FieldObjStatusScript.h"
#include "action/gimmicks/ActionFieldWaterScript.h"
#include "action/gimmicks/BodyDrivers.h"
#include "action/gimmicks/GimmickParts.h"
#include "field/objects/FieldTrapBasicSwitchScript.h"

using namespace gimmickParts;

namespace {

constexpr Color waterBlue = Color::rgb(0x5d96f4, 133 / 255.0f);

Ref<SpriteRenderer> drawWater(GameObject& object) {
  const auto picture = draw(object, "Action/Gimmicks/water", waterOrder);
  picture->color = waterBlue;
  return picture;
}

const DefineCell waterBlock("Water/水ブロック", [](GameObject& root) {
  drawWater(root);
  objectParts::triggerBox(root, {1, 1});
  root.add<ActionFieldWaterScript>()->notUseSuiihendouSE = true;
  IceBlock& melting = root.add<FieldObjStatusScript>()->_IceBlock;
  melting.isIceBlock = melting.isNonSlip = true;
  // Punches reach this through their meltLv. The bomb's 200 is far too low; the sunlight stone has
  // the full 1000.
  melting.meltLv = evaporationLv;
  melting.meltEffectPrefab = "FieldEffect/Smoke";
});

/// Keeps the ripples of a water surface across the view. They are tiles, too many to draw all along a stage.
class Crest : public Component {
public:
  void late() override {
    // The water picture is a sibling, so the search starts from the common parent.
    const auto water = object().parent()->getBelow<Water_R>();
    // Until the water has found its camera and a width there is nothing to follow, and the
    // division below needs a width above zero.
    if (!water->MainCamera || water->TempWaterWidth <= 0) return;
    const float viewWidth = water->object().worldScale().x / water->TempWaterWidth;
    const auto picture = get<SpriteRenderer>();
    // An even whole number, at least 2 units wider than the view. A view of 17.8 gives 2 *
    // ceil(9.9) = 20.
    picture->size.x = 2 * std::ceil(viewWidth / 2 + 1);
    // Follows the order of the water, so the crest stays in front if that order changes.
    picture->order = water->SpriteRef->order + 1;
    Vec3 position = object().worldPosition();
    // Whole steps, together with the even width, keep both ends on whole coordinates, so the
    // ripples do not glide along with the camera. Rounding shifts the strip by up to 0.5, which
    // the spare unit on each side covers.
    position.x = std::round(water->MainCamera->object().worldPosition().x);
    object().setWorldPosition(position);
  }
};

/// All below its own height is water.
const DefineCell surface("Water/水面", [](GameObject& root) {
  // The middle lies half the height below the object, which puts the top edge exactly at the
  // object's own height.
  constexpr Vec2 size{4000, 1000}, middle{0, -size.y / 2};
  box(root, size, middle)->trigger = true;
  root.add<ActionFieldWaterScript>();
  const auto image = child(root, "Image", middle);
  // The scale carries the size of the water; Crest reads it back to work out the width of the
  // view.
  image->setScale({size.x, size.y, 1});
  drawWater(*image)->material = "Untextured";
  image->add<Water_R>();
  const auto crest = draw(*child(root, "Crest"), "Action/Gimmicks/crest", waterOrder + 1);
  // Starts as a single tile. Crest widens it later and leaves the height as it is.
  crest->size = crest->sprite.size();
  crest->fill = Fill::Tiled;
  crest->color.a = 0.85f;
  crest->object().add<Crest>();
});

/// The water is a child, so that the projectile component on the root meets no walls.
const DefineTemplate bubble("FieldTrap/シャボン玉", [](GameObject& root) {
  draw(root, "Action/Gimmicks/bubble", waterOrder, 12)->color.a = 0.6f;
  const auto inside = child(root, "Water");
  circle(*inside, 0.5f)->trigger = true;
  inside->add<ActionFieldWaterScript>()->notUseSuiihendouSE = true;
});

const DefineCell bubbleMaker("Water/シャボン生成ブロック", [](GameObject& root) {
  draw(root, "CustomMap/Image/シャボン生成ブロック");
  // On a child: whatever touched a collider of the root would be in water.
  const auto block = child(root, "Block");
  box(*block, {1, 1});
  markSolid(*block);
  const auto water = root.add<ActionFieldWaterScript>();
  water->isBubbleCreator = water->notUseSuiihendouSE = true;
  water->bubblePrefab = "FieldTrap/シャボン玉";
  water->bubbleCreateTime = 100;
  water->bubbleDestroyTime = 200;
  water->bubbleSize = {2, 2};
  water->bubbleMoveSpd = {0, 0.1f};
  // Half a unit above the middle, which is the top edge of the block.
  water->bubbleCreatePosition = {0, 0.5f};
  water->bubbleColor = {1, 1, 1, 200 / 255.0f};
  water->bubbleOrder = waterOrder;
});

/// So heavy that the player doesn't sink it.
const DefineTemplate icePillar("ActionField/氷柱", [](GameObject& root) {
  draw(root, "Action/Gimmicks/ice-pillar");
  const auto body = fallingBody(root, 2000);
  // Without gravity and with its sideways movement frozen, the pillar stays at its height until
  // something moves it up or down.
  body->gravityScale = 0;
  body->freezeX = true;
  // The top of the box is at 0.1 + 0.4 = 0.5, level with the top of the cell.
  box(root, {0.95f, 0.8f}, {0, 0.1f});
  markSolid(root);
});

/// The fixed one is passed through; the loose one is a block to step on.
Templates::Builder levelSwitch(bool isLoose) {
  return [=](GameObject& root) {
    const auto script = root.add<FieldTrapWaterSwitchScript>();
    const std::string picture = isLoose ? "Action/Gimmicks/water-stand" : "Action/Gimmicks/water-switch";
    script->offImageObj = draw(*child(root, "OffImage"), picture)->object();
    script->onImageObj = draw(*child(root, "OnImage"), picture + "-on")->object();
    script->judgeBody = script->judgeBeam = script->judgePuhch = true;
    script->upSpd = script->downSpd = 0.05f;
    box(root, {0.9f, 0.65f}, {0, -0.17f})->trigger = !isLoose;
    // The fixed switch ends here, without a body or the solid mark, so that it stays in place and
    // lets things through.
    if (!isLoose) return;
    fallingBody(root, 5);
    markSolid(root);
  };
}

const DefineCell fixedSwitch("Water/水位スイッチ", levelSwitch(false));
const DefineCell looseSwitch("Water/水位スイッチ台", levelSwitch(true));

Templates::Builder screw(std::vector<Vec2> blades) {
  return [=](GameObject& root) {
    const auto rotor = child(root, "Rotor");
    // The picture is found by the name of the root, so the row name and the image name must match.
    draw(*rotor, "CustomMap/Image/" + root.name());
    // Each blade is one unit long and starts at the middle: for up, the box is centred on (0, 0.5)
    // and reaches from 0 to 1. The test on x decides which side is the long one.
    for (const Vec2 blade : blades) box(*rotor, blade.x == 0 ? Vec2{0.35f, 1} : Vec2{1, 0.35f}, blade / 2);
    const auto spin = rotor->add<AddRotateForceScript>();
    spin->Target = pinnedBody(*rotor);
    // The rotor stays where it is but has to turn under the forces on its blades.
    spin->Target->freezeRotation = false;
    spin->Target->mass = 10;
    spin->Target->angularDrag = 0.5f;
    markSolid(*rotor);
  };
}

constexpr Vec2 up{0, 1}, right{1, 0}, down{0, -1}, left{-1, 0};
const DefineCell fullScrew("Water/スクリュー", screw({up, right, down, left}));
const DefineCell halfScrew("Water/ハーフスクリュー", screw({right, left}));
const DefineCell tScrew("Water/Tスクリュー", screw({right, down, left}));
const DefineCell lScrew("Water/Lスクリュー", screw({right, down}));

// Adds all that floats share except the solid shape, which each caller puts on the root
// afterwards.
void buildFloat(GameObject& root) {
  draw(root, "CustomMap/Image/" + root.name());
  fallingBody(root, 6);
  markSolid(root);
  markLoose(root);
  // Water counts only dynamic bodies with a marker.
  const auto sensor = child(root, "Sensor");
  // A tiny trigger at the centre, so the float counts as under water only once the water has
  // reached its middle.
  circle(*sensor, 0.02f)->trigger = true;
  pinnedBody(*sensor);
  const auto script = root.add<ActionFieldUkiScript>();
  // Reads back the marker of the root, so the calls above that add it must come first. The sensor
  // gets a marker of its own, which keeps the two water checks apart.
  script->gravityScaleChangeAfjs = root.get<ActionFieldJumpableScript>();
  script->inWaterSencorAfjs = sensor->add<ActionFieldJumpableScript>();
  script->upperInWatergravityScale = 2;
  script->upperTime = 15;
}

const DefineCell starFloat("Water/ほしうき", [](GameObject& root) {
  buildFloat(root);
  circle(root, 0.44f);
});

const DefineCell spikedFloat("Water/とげうき", [](GameObject& root) {
  buildFloat(root);
  circle(root, 0.42f);
  hurts(root, 1);
});

const DefineCell crate("Water/木箱", [](GameObject& root) {
  buildFloat(root);
  box(root, {0.94f, 0.94f});
});

}  // namespace
