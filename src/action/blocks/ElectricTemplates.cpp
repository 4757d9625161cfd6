// Sources, conductors, electro blocks, magnetic things, fans, and what swings on sine curves.
#include "action/blocks/BlockParts.h"
#include "action/blocks/Electric.h"
#include "action/blocks/Movers.h"
#include "action/gimmicks/BodyDrivers.h"
#include "field/objects/ObjectParts.h"

using namespace blockParts;

namespace {

using Shock = ActionFieldElectricShockScript;
using Magnetism = ActionFieldUnitScript::MagnebleType;

/// The editor's default for bars, wires and platforms. It sets the width of every picture and box below the root.
constexpr float defaultWidth = 2;
// Shared by a bar's solid box, its conductor and its rider trigger, which keeps them in line.
constexpr float thickness = 0.375f;
/// How far current reaches beyond an object's own shape.
constexpr float reach = 0.1f;

// Repeats the sprite over the width at its own height, so the sprite must be set before.
void tile(SpriteRenderer& image, float width) {
  image.fill = Fill::Tiled;
  image.size = {width, image.sprite.size().y};
}

/// A child with the trigger, the damage and the sparks.
Shock& addCurrent(GameObject& parent, Vec2 size, Shock::ShockType type) {
  // Two shifted boxes in place of a wider one, so that the reach survives a new width.
  const Vec2 box{size.x, size.y + 2 * reach};
  GameObject& area = hazard(parent, "Current", box, 1, FieldDamageScript::TEAM_ELECTRIC);
  // Done while the area has a single box. At a width of 2 this one covers -1.1 to 0.9 and the
  // second -0.9 to 1.1, together 0.1 beyond each end.
  area.get<BoxCollider>()->offset.x = -reach;
  objectParts::triggerBox(area, box)->offset.x = reach;
  Shock& shock = *area.add<Shock>();
  shock.ElectricShockType = type;
  shock.damageScript = area.get<FieldDamageScript>();
  shock.biribiriSr = picture(area, art("sparks"), overlay, 2);
  tile(*shock.biribiriSr, size.x);
  // The starting state matters most for sources, because their tick returns at once and never sets
  // damage or sparks.
  const bool isSource = type == Shock::ShockType::Electric;
  shock.tyudenTime = isSource ? shock.tyudenTimeMax : 0;
  shock.damageScript->isDamageStop = !isSource;
  shock.biribiriSr->setEnabled(isSource);
  return shock;
}

void addSource(GameObject& parent) { addCurrent(parent, {1, 1}, Shock::ShockType::Electric); }
Shock& addConductor(GameObject& parent, Vec2 size) { return addCurrent(parent, size, Shock::ShockType::Energization); }

/// A conductor that drives a machine: it neither hurts nor sparks.
void addMotor(GameObject& parent, GameObject& on, GameObject& off, Shock::OrbType orb = Shock::OrbType::None) {
  Shock& shock = addConductor(parent, {1, 1});
  // Emptying the references makes `showCharge` skip both. They stay as `addCurrent` left them for
  // a conductor, with damage stopped and sparks disabled.
  shock.damageScript = {};
  shock.biribiriSr = {};
  shock.onObject = on;
  shock.offObject = off;
  // A machine keeps running briefly after the charge ends, which bridges short gaps. An orb
  // changes its look together with its switch flag.
  shock.ToOffBuffer = orb == Shock::OrbType::None ? 10 : 0;
  shock.EnergizationOrbType = orb;
  // Matches the uncharged state until the first tick; `off` is left active.
  on.setActive(false);
}

// A wire has a conductor but no solid box, so nothing stands on it. The conductor is 0.1 high
// before the reach is added.
GameObject& addWire(GameObject& parent, const std::string& name, float width) {
  const auto image = childPicture(parent, name, art("wire"), behind);
  tile(*image, width);
  addConductor(image->object(), {width, 0.1f});
  return image->object();
}

GameObject& addBar(GameObject& parent, const std::string& frames) {
  GameObject& body = *GameObject::make("Body", parent);
  tile(*childPicture(body, "Image", art(frames)), defaultWidth);
  solid(body, {defaultWidth, thickness});
  return body;
}

void buildConductingLine(GameObject& root, bool isWire, bool turns) {
  GameObject& body = isWire ? addWire(root, "Body", defaultWidth) : addBar(root, "bar-aluminium");
  // `addWire` has already given the wire its conductor; a bar still needs one.
  if (!isWire) addConductor(body, {defaultWidth, thickness});
  unit(body).Magneble = Magnetism::Aluminum;
  if (!turns) return;
  const auto rotor = body.add<Body>();
  // Without gravity the body stays in place and only the motor turns it. The variants that do not
  // turn return above and get no body here.
  rotor->gravityScale = 0;
  rotor->mass = 10;
  body.add<Hinge>();
  const auto motor = body.add<AddRotateForceScript>();
  motor->Target = rotor;
  motor->RotateVelocity = 50;
}

void defineConductors() {
  // Four cells: bar and wire, each fixed and turning.
  for (const bool isWire : {false, true})
    for (const bool turns : {false, true}) {
      const std::string name = std::string(isWire ? "アルミ線" : "アルミ棒") + (turns ? "_回転" : "");
      defineCell("Metal/" + name, [=](GameObject& root) { buildConductingLine(root, isWire, turns); });
    }

  defineCell("Metal/通電スイッチ", [](GameObject& root) {
    GameObject& body = *GameObject::make("Body", root);
    GameObject& pivot = *GameObject::make("NobRotate", GameObject::make("NobParent", body));
    GameObject& knob = childPicture(pivot, "NobImage", art("knob"))->object();
    knob.add<CircleCollider>();
    // Set by hand in place of `solid`, so the knob stops beams without becoming ground or getting
    // a unit.
    status(knob).beamStop = true;
    const auto addArm = [&](const char* name, float length, float angle) {
      const auto arm = GameObject::make("WireRotate", GameObject::make(name, root));
      arm->setAngle(angle);
      // Shifted by half its length, the wire has one end at the pivot: a length of 3 spans 0 to 3.
      // Turning the parent then swings the wire about that end.
      addWire(*arm, "Wire", length).setPosition({length / 2, 0});
      return arm;
    };
    // The result is dropped on purpose of the layout: this arm points left and never turns, while
    // the next is handed to the script. Both meet at the root's middle.
    addArm("StaticWireParent", 3, 180);
    const auto script = knob.add<ActionFieldTsudenSwitchScript>();
    script->wireRotate = addArm("WireParent", 2, 90);
    script->nobRotate = pivot;
    // Index 0 is the default, so at the start the wire goes from 90 to 135 in 5 ticks at the
    // default speed. Each accepted punch then swaps between the two angles.
    script->Angles = {135, 45};
  });
  defineCell("Metal/通電オーブ", [](GameObject& root) {
    GameObject& off = childPicture(root, "OFF", art("orb-off"))->object();
    solid(root);
    // The last argument makes this conductor write the yellow orb flag. Without it the orb would
    // only change its look.
    addMotor(root, childPicture(root, "ON", art("orb-on"))->object(), off, Shock::OrbType::Yellow);
  });
  defineCell("Metal/放電ブロック", [](GameObject& root) {
    block(root, icon(root.name()));
    addSource(root);
  });
  defineCell("Metal/放電器", [](GameObject& root) {
    picture(root, art("coil"));
    falling(root, 5);
    solid(root, {0.96f, 0.98f});
    addSource(root);
  });
}

/// Dark without power, and sparking at the high level.
void needPower(GameObject& object, float width) {
  const auto electro = object.add<ActionFieldElectroScript>();
  // Unpowered magnets have the factor 0 and the normal level 1, both by default; the high level
  // doubles that.
  electro->hiElectroMagneRate = 2;
  const auto addLook = [&](const char* name, const char* frames) {
    const auto image = childPicture(object, name, art(frames), overlay);
    tile(*image, width);
    // Takes its height from the collider, so the look fits a bar of 0.375 as well as a whole
    // block.
    image->size.y = object.get<BoxCollider>()->size.y;
    return image;
  };
  const auto shade = addLook("OFF", "shade");
  shade->color.a = 0.55f;
  electro->OffElectroObj = shade->object();
  electro->HiElectroObj = addLook("HiElectro", "sparks")->object();
  // Starts as without power: shade on, sparks off. No object is given for the normal level, where
  // the plain picture shows.
  electro->HiElectroObj->setActive(false);
}

void buildMagnetBlock(GameObject& root, Magnetism magnetism, bool falls) {
  picture(root, icon(root.name()));
  const auto body = falling(root, 2);
  if (!falls) {
    // Magnets pull the player towards a body that is frozen on both axes.
    body->type = BodyType::Static;
    body->freezeX = body->freezeY = true;
  }
  // Fixed blocks fill the cell and join without a gap. Falling ones are slightly smaller, to come
  // down between neighbours.
  solid(root, falls ? Vec2{0.96f, 0.98f} : Vec2{1, 1});
  unit(root).Magneble = magnetism;
}

/// Slides left and right.
GameObject& addMagnetStep(GameObject& root, const std::string& frames, Magnetism magnetism) {
  GameObject& step = addBar(root, frames);
  const auto body = falling(step, 5);
  // With the vertical axis frozen and gravity off, the step can only slide sideways, and the drag
  // brings it to rest. The gravity set by `falling` is overridden here.
  body->freezeY = true;
  body->gravityScale = 0;
  body->drag = 2;
  unit(step).Magneble = magnetism;
  unit(step).IsMagneStep = true;
  carryRiders(step, {defaultWidth, thickness});
  return step;
}

void defineMagnetic() {
  // Each pole has a natural and a powered kind, and each kind a fixed block, a falling block and a
  // step: twelve cells in all.
  for (const std::string pole : {"S", "N"})
    for (const bool isNatural : {false, true}) {
      const Magnetism magnetism = pole == "S" ? Magnetism::S : Magnetism::N;
      const std::string prefix = isNatural ? "Electric/ナチュラルマグネ" : "Electric/マグネ";
      for (const bool falls : {false, true})
        defineCell(prefix + "ブロック" + pole + (falls ? "_落下" : ""), [=](GameObject& root) {
          buildMagnetBlock(root, magnetism, falls);
          // Natural magnets get no power script, so the electro switches do not change them. The
          // call comes second because it reads the block's box.
          if (!isNatural) needPower(root, 1);
        });
      defineCell(prefix + "ステップ" + pole, [=](GameObject& root) {
        GameObject& step = addMagnetStep(root, (isNatural ? "bar-natural-" : "bar-") + pole, magnetism);
        if (!isNatural) needPower(step, defaultWidth);
      });
    }
  defineCell("Metal/鉄箱", [](GameObject& root) { buildMagnetBlock(root, Magnetism::Iron, true); });
  defineCell("Metal/鉄ブロック", [](GameObject& root) { buildMagnetBlock(root, Magnetism::Iron, false); });
  defineCell("Metal/鉄の台", [](GameObject& root) { addMagnetStep(root, "bar-iron", Magnetism::Iron); });

  defineCell("Electric/エレクトロブロック", [](GameObject& root) {
    const auto electro = root.add<ActionFieldElectroScript>();
    const auto addBlock = [&](const char* name, const std::string& pictureName) {
      const auto made = GameObject::make(name, root);
      block(*made, pictureName);
      // Both start hidden and are shown by the power level. Picture, collider and current hang on
      // the child, so they come and go together.
      made->setActive(false);
      return made;
    };
    electro->ElectroObj = addBlock("Electro", icon(root.name()));
    electro->HiElectroObj = addBlock("HiElectro", art("high-on"));
    // Only the child of the high level carries a source, so the block gives off current at that
    // level alone.
    addSource(*electro->HiElectroObj);
    // An outline without a collider: with no power, figures pass through the cell.
    electro->OffElectroObj = childPicture(root, "OFF", art("electro-outline"), behind)->object();
  });
}

/// The group "Body/ON" with the wind.
GameObject& addWind(GameObject& root) {
  constexpr Vec2 size{10, 2};
  // Everything that blows is below "ON", so switching that one object stops both the picture and
  // the push.
  GameObject& on = *GameObject::make("ON", GameObject::make("Body", root));
  const auto wind = picture(*GameObject::make("フォース", on), art("wind"), behind, 1);
  wind->color.a = 0.5f;
  tile(*wind, size.x);
  // The wind begins at the right edge of the cell: its centre is 5.5 and its length 10, so it
  // spans 0.5 to 10.5.
  wind->object().setPosition({size.x / 2 + 0.5f, 0});
  objectParts::triggerBox(wind->object(), size);
  status(wind->object())._MoveTrigger = {.isMoveTrigger = true, .moveDirect = BlockDirect::Right, .moveVelocity = 1000};
  return on;
}

void defineFans() {
  defineCell("Metal/送風機", [](GameObject& root) {
    GameObject& off = childPicture(root, "OFF", art("fan-off"))->object();
    solid(root);
    GameObject& on = addWind(root);
    picture(on, art("fan-on"), level, 1);
    // Hides "ON" until current arrives. When the charge ends, the wind goes on for the motor's
    // delay of 10 + 1 ticks.
    addMotor(root, on, off);
  });
  defineCell("Enemy/プロペラブーン", [](GameObject& root) {
    block(root, icon(root.name()));
    GameObject& on = addWind(root);
    picture(*GameObject::make("Propeller", on), art("propeller"), overlay, 1);
    // The path must match the names given in `addWind`. Calling `unit` once more also collects the
    // animations of the wind and the propeller, which did not exist when `block` called it.
    unit(root).StoppedOffObjs = {root.child("Body/ON/フォース")};
  });
}

/// Returns the part that swings and orbits.
GameObject& addSineMover(GameObject& root) {
  const auto mover = root.add<ActionFieldSinMoveScript>();
  mover->KoutenParent = GameObject::make("KoutenParent", root);
  // One object serves as both targets. It hangs below `KoutenParent`, which therefore has to be
  // made first.
  mover->RotationLockTarget = mover->PositionTarget = GameObject::make("PositionTarget", mover->KoutenParent);
  // Kinematic, so that forces and gravity do not move it and its position is left to the script.
  mover->PositionTarget->add<Body>()->type = BodyType::Kinematic;
  return *mover->PositionTarget;
}

GameObject& addSwingingPlatform(GameObject& root, const std::string& frames) {
  GameObject& platform = addBar(addSineMover(root), frames);
  // The bar hangs below the moving target, so its "Top" trigger travels along and passes each
  // shift on to the riders.
  carryRiders(platform, {defaultWidth, thickness});
  return platform;
}

void defineSwinging() {
  defineCell("Metal/ライトニングエレメンタル", [](GameObject& root) {
    GameObject& ball = addSineMover(root);
    childPicture(ball, "Image", icon(root.name()));
    // Attached to the moving part and not to the root, so the current travels with the ball.
    addSource(ball);
  });
  defineCell("Dai/新型移動台", [](GameObject& root) { addSwingingPlatform(root, "bar-glass"); });
  defineCell("Dai/新型移動台_金属", [](GameObject& root) {
    addConductor(addSwingingPlatform(root, "bar-aluminium"), {defaultWidth, thickness});
  });
  defineCell("Dai/新型移動台_木", [](GameObject& root) {
    GameObject& platform = addSwingingPlatform(root, "bar-wood");
    platform.add<OneWayPlatform>();
    // `addBar` made the platform solid, which set this to true, so it can only be cleared
    // afterwards. Beams then pass the wooden platform, unlike the glass and metal ones.
    status(platform).beamStop = false;
  });
}

// Runs the definitions during static initialisation; the value itself is not read here.
const bool defined = [] {
  defineConductors();
  defineMagnetic();
  defineFans();
  defineSwinging();
  return true;
}();

}  // namespace
