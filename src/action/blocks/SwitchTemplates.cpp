// Switches, the blocks that follow them, and key gates.
#include "action/Probes.h"
#include "action/blocks/BlockParts.h"
#include "core/look/Look.h"
#include "core/status/Field.h"
#include "engine/draw/Animator.h"
#include "engine/physics/Contact.h"
#include "field/objects/FieldDamageScript.h"
#include "field/objects/ObjectParts.h"

using namespace blockParts;

namespace {

using Colour = SwitchBlock::SwichBlockColor;
using Press = PressSwitchBlock::PressSwitchBlockColor;

/// The children for on and off; `Switch` is a `SwitchBlock` or a `PressSwitchBlock`.
template <class Switch>
void setLooks(Switch& part, GameObject& on, GameObject& off) {
  // The part keeps both children and later shows one of them. Hiding the "on" child here makes
  // each template begin in the off state.
  part.SwitchOnParent = on;
  part.SwitchOffParent = off;
  on.setActive(false);
}

// "blue" leads to the pictures "blue-off" and "blue-on". OFF is made before ON so that it is the
// first picture under the root.
template <class Switch>
void addLooks(Switch& part, GameObject& root, const std::string& frames) {
  GameObject& off = childPicture(root, "OFF", art(frames + "-off"))->object();
  setLooks(part, childPicture(root, "ON", art(frames + "-on"))->object(), off);
}

/// A block in one state and its outline in the other. Returns the block.
template <class Switch>
GameObject& addFollower(Switch& part, GameObject& root, const std::string& name, bool solidWhenOn) {
  // Both helpers only build and return a child. They are called below in an order that depends on
  // the name.
  const auto addBlock = [&] { return Ref(block(*GameObject::make("Block", root), icon(name)).object()); };
  const auto addOutline = [&] {
    GameObject& outline = childPicture(root, "Outline", icon(name + "_裏"), behind)->object();
    // The ghost is the block's own picture at a quarter of its opacity, one step further behind
    // than the outline.
    childPicture(outline, "Ghost", icon(name), behind - 1)->color.a = 0.25f;
    return Ref(outline);
  };
  // The first picture is the editor's icon.
  const bool isReverse = root.name().ends_with("_裏");
  // The two declarators run from left to right, so the child made first depends on the ending of
  // the name. The next line sorts them back into solid and outline, whatever the order was.
  const auto first = isReverse ? addOutline() : addBlock(), second = isReverse ? addBlock() : addOutline();
  GameObject &solidOne = isReverse ? *second : *first, &outline = isReverse ? *first : *second;
  // solidWhenOn decides which child stands for "on". Since setLooks hides that one, a block that
  // is solid when on begins as an outline.
  solidWhenOn ? setLooks(part, solidOne, outline) : setLooks(part, outline, solidOne);
  return solidOne;
}

void defineOnOff(const std::string& path, const std::string& frames, Colour colour) {
  // The builder copies its values because it can run long after this function has returned.
  defineCell(path, [=](GameObject& root) {
    solid(root);
    SwitchBlock& part = status(root)._SwitchBlock;
    part.isSwichOnOffBlock = true;
    part.swichBlockColor = colour;
    addLooks(part, root, frames);
  });
}

void defineFollowers(const std::string& category, const std::string& name, Colour colour) {
  // A plain blue block is solid when its state is on, and its "_裏" twin when it is off. For the
  // orb the comparison below swaps the two.
  for (const bool isReverse : {false, true})
    defineCell(category + name + (isReverse ? "_裏" : ""), [=](GameObject& root) {
      SwitchBlock& part = status(root)._SwitchBlock;
      part.isSwichHiddenBlock = true;
      part.swichBlockColor = colour;
      // The orb's state is on while the orb is dark.
      addFollower(part, root, name, isReverse == (colour == Colour::EnergizationOrb));
    });
}

void defineMoonBlocks(const std::string& name, bool hurts) {
  for (const bool isReverse : {false, true})
    defineCell("Switch/" + name + (isReverse ? "_裏" : ""), [=](GameObject& root) {
      PressSwitchBlock& part = status(root)._PressSwitchBlock;
      part.isHiddenBlock = true;
      part.swichBlockColor = Press::Blue;
      GameObject& solidOne = addFollower(part, root, name, !isReverse);
      // The hazard is attached to the solid child, so it disappears with the block when the
      // outline is shown.
      if (hurts) hazard(solidOne, "Damage", {1.2f, 1.2f}, 1, FieldDamageScript::TEAM_NONE);
    });
}

void buildMoonSwitch(GameObject& root) {
  falling(root, 5);
  // The plate fills heights -0.5 to -0.2, and the trigger on the next line -0.2 to 0.3. Whatever
  // rests on the plate is therefore inside the trigger, which is also narrower than the plate so
  // that a touch from the side does not press it.
  solid(root, {0.9f, 0.3f})->offset.y = -0.35f;
  objectParts::triggerBox(root, {0.7f, 0.5f})->offset.y = 0.05f;
  PressSwitchBlock& part = status(root)._PressSwitchBlock;
  part.isPressBlock = true;
  part.swichBlockColor = Press::Blue;
  addLooks(part, root, "moon");
}

/// Lets current that reaches any side of a block press its switch.
class Terminal : public Component {
public:
  // The builder of the impact block must set this, as contactStay uses it without a test.
  Ref<FieldObjStatusScript> button;

  void contactStay(const Contact& contact) override {
    if (!CommonStatus::fieldStop) button->_PressSwitchBlock.OnTriggerStay(button->object(), contact.object());
  }
};

void buildImpactBlock(GameObject& root) {
  falling(root, 5);
  // The solid part ends at height 0.25. The trigger of the button spans 0.1 to 0.5 and so sticks
  // out above it, where feet and falling things reach it.
  solid(root, {0.96f, 0.75f})->offset.y = -0.125f;
  GameObject& button = *GameObject::make("Switch", root);
  objectParts::triggerBox(button, {0.7f, 0.4f})->offset.y = 0.3f;
  // The status sits on the button, not on the block. Without topObj, fireImpact could not find the
  // collider and body on the root.
  status(button).topObj = root;
  PressSwitchBlock& part = status(button)._PressSwitchBlock;
  part.isPressBlock = part.isElectroPressBlock = true;
  part.swichBlockColor = Press::Impact;
  part.PressedCreatePrefabs = {"CustomMap/Effect/ImpactWave"};
  addLooks(part, root, "impact");
  // This box covers all sides of the block. It is a separate child so that contact with a side is
  // handled as current only, and does not count as a press by weight or punch.
  GameObject& terminal = *GameObject::make("Terminal", root);
  objectParts::triggerBox(terminal, {0.96f, 0.96f});
  terminal.add<Terminal>()->button = status(button);
}

/// A ring that grows, and strikes every block and enemy that it reaches.
void buildImpactWave(GameObject& root) {
  constexpr float seconds = 0.4f, diameter = 12;
  const auto ring = picture(root, art("wave"), effectOrder);
  ring->size = {1, 1};
  root.add<Body>()->type = BodyType::Kinematic;  // the body above it is switched off
  root.add<CircleCollider>()->trigger = true;
  const auto punch = root.add<ActionFieldBlockPunchScript>();
  // These levels meet blocks and switches of level 100 or less. The break level of 200 exceeds
  // that of weaker blocks, which are then destroyed at once instead of a frame later.
  punch->switchPanchLv = punch->itemPanchLv = punch->parallelLv = 100;
  punch->breakPanchLv = 200;
  const auto damage = root.add<FieldDamageScript>();
  damage->damageValue = 10;
  damage->team = FieldDamageScript::TEAM_MIKATA;
  eachTick(root, [&root, ring, part = 0.0f]() mutable {
    // The clamp makes the last value exactly 1, which the test below relies on to destroy the
    // ring.
    part = std::min(part + Time::delta() / seconds, 1.0f);
    // The root makes the area grow evenly, so the ring is fast at first. After 0.1 of 0.4 seconds
    // part is 0.25 and the diameter 6 of 12, while the opacity is still about 0.94. Picture and
    // collider both grow with the root.
    root.setScale(Vec3{diameter, diameter, 1} * std::sqrt(part));
    ring->color.a = 1 - part * part;
    if (part == 1) root.destroy();
  });
}

/// A plate that pops up at the top of the screen.
void buildCountdown(GameObject& root) {
  const auto plate = GameObject::make("Plate", root);
  look::asPlate(*plate, {240, 96});
  plate->setPosition({0, 480});
  look::picture(*plate, "Icon", {-68, 0, 64, 64}, art("moon-off"));
  // showCountdown finds this label by its name, and the two clips below are played by theirs, so
  // these strings must match those in the switch code.
  look::text(*plate, "PressSwitchTimeText", {36, 0, 140, 64}, "", look::Type::Heading);
  const Vec3 none{0, 0, 1}, whole{1, 1, 1};
  const auto animator = root.add<Animator>();
  // The plate overshoots to 1.15 after 0.12 seconds and settles at 1; a new press during a
  // countdown plays this again.
  animator->add("PressSwitchTimeAnim",
                Clip(0.2f).scale("Plate", {{0, none}, {0.12f, {1.15f, 1.15f, 1}}, {0.2f, whole}}));
  animator->add("PressSwitchTimeHideAnim", Clip(0.2f).scale("Plate", {{0, whole}, {0.2f, none}}));
}

void defineGate(const std::string& colourName, const std::string& frames, KeyBlock::KeyBlockColor colour) {
  defineCell("Key/カギアナ" + colourName, [=](GameObject& root) {
    KeyBlock& gate = status(root)._KeyBlock;
    gate.isKeyBlock = true;
    gate.keyBlockColor = colour;
    gate.KeyCloseParent = childPicture(root, "Close", icon(root.name()))->object();
    gate.KeyOpenParent = childPicture(root, "Open", art("gate-" + frames), behind)->object();
    gate.KeyOpenParent->setActive(false);
    // The player's wall probes stop him short of the solid box, which is therefore a child that goes when it opens.
    solid(*gate.KeyCloseParent);
    // The trigger reaches 0.7 to each side of the middle, further out than the solid box, so a
    // player who is held off by that box can still open the gate. It sits on the root and must be
    // switched off separately.
    gate.KeyOpenCollider = objectParts::triggerBox(root, {1.4f, 1.2f});
  });
}

// Initialising this constant runs the function once as the program loads, and that registers the
// templates; the value itself carries nothing.
const bool defined = [] {
  struct Tint {
    std::string name, frames;
    Colour colour;
    KeyBlock::KeyBlockColor key;
  };
  // Each colour gets a switch, two followers and a gate. The frame name selects the pictures,
  // while the Japanese name becomes part of the template's path.
  for (const Tint& tint : {Tint{"青", "blue", Colour::Blue, KeyBlock::KeyBlockColor::Blue},
                           Tint{"赤", "red", Colour::Red, KeyBlock::KeyBlockColor::Red},
                           Tint{"黄", "yellow", Colour::Yellow, KeyBlock::KeyBlockColor::Yellow}}) {
    defineOnOff("Switch/ONOFFブロック" + tint.name, tint.frames, tint.colour);
    defineFollowers("Switch/", "スイッチブロック" + tint.name, tint.colour);
    defineGate(tint.name, tint.frames, tint.key);
  }
  defineOnOff("Electric/エレクトロスイッチ", "electro", Colour::Electro);
  defineOnOff("Electric/高電圧エレクトロスイッチ", "high", Colour::HiElectro);
  defineFollowers("Metal/", "通電ブロック", Colour::EnergizationOrb);
  defineMoonBlocks("ムーンブロック", false);
  defineMoonBlocks("ブラッドムーンブロック", true);
  defineCell("Switch/ムーンスイッチ", buildMoonSwitch);
  defineCell("Switch/インパクトブロック", buildImpactBlock);
  Templates::define("CustomMap/Effect/ImpactWave", buildImpactWave);
  Templates::define("ActionField/PressSwitchTime", buildCountdown);
  return true;
}();

}  // namespace
