// Colour switches, press switches and key gates.
#include "action/ActionFieldPlayerScript.h"
#include "action/ActionStage.h"
#include "action/Probes.h"
#include "action/blocks/Electric.h"
#include "action/blocks/FieldObjStatusScript.h"
#include "action/gimmicks/FieldBeamScript.h"
#include "engine/draw/Animator.h"
#include "engine/draw/Text.h"
#include "field/FieldCameraScript.h"
#include "field/objects/FieldTrapSwitchScript.h"
#include "field/objects/ObjectParts.h"
#include "field/objects/SmallObjects.h"
#include "menu/AudioScript.h"

namespace {

using Colour = SwitchBlock::SwichBlockColor;

// The pointer leads to a static that all blocks of the colour share, so a write through it changes
// them all. Colours without a state give null, which callers must test.
bool* stateOf(Colour colour) {
  switch (colour) {
    case Colour::Blue:
      return &SwitchBlock::IsSwitchOn_Blue;
    case Colour::Red:
      return &SwitchBlock::IsSwitchOn_Red;
    case Colour::Yellow:
      return &SwitchBlock::IsSwitchOn_Yellow;
    case Colour::Electro:
      return &SwitchBlock::IsSwitchOn_Electro;
    case Colour::HiElectro:
      return &SwitchBlock::IsSwitchOn_HiElectro;
    case Colour::EnergizationOrb:
      return &SwitchBlock::IsSwitchOn_EnergizationOrb_Yellow;
    default:
      return nullptr;
  }
}

void showState(const Ref<GameObject>& on, const Ref<GameObject>& off, bool isOn) {
  objectParts::show(on, isOn);
  objectParts::show(off, !isOn);
}

// The first match wins, so the order decides the level of a thing with several of these parts.
// Feet count as 50 and press switches up to that level. No value means that the thing cannot press
// at all.
std::optional<int> impactOf(const GameObject& other) {
  constexpr int feetLv = 50;
  if (const auto block = other.get<FieldTrapSwitchPushScript>()) return block->switchPanchLv;
  if (const auto loose = other.get<FieldObjAtariScript>()) return loose->switchImpactLv;
  if (const auto punch = other.get<ActionFieldBlockPunchScript>()) return punch->switchPanchLv;
  if (other.get<ActionFieldGroundAtariScript>()) return feetLv;
  return {};
}

/// The scene's countdown display; made at the first press where the scene has none.
Ref<GameObject> countdownDisplay() {
  if (const auto display = World::find("PressSwitchTime")) return display;
  const auto board = World::find("PlayingBoad");
  return Templates::create("ActionField/PressSwitchTime", board ? board : World::find("Boad"));
}

void showCountdown() {
  if (const auto label = World::find("PressSwitchTimeText"))
    label->get<Text>()->text = std::to_string(PressSwitchBlock::switchNokoriTime);
}

// Both values must hold, so clearing either one from outside, as switches::reset does, ends the
// countdown in the next tick.
bool isCountingDown() { return PressSwitchBlock::switchNokoriTime >= 1 && PressSwitchBlock::IsPressSwitchOn_Blue; }

void startCountdown(GameObject& display) {
  // A time of 2 drops to 1 and goes on; the next tick shows 0 and ends in the same pass. Ending
  // clears the shared flag, which is what releases the pressed switches and the blocks that follow
  // them.
  eachTick(display, [&display] {
    if (isCountingDown()) {
      PressSwitchBlock::switchNokoriTime--;
      showCountdown();
    }
    if (isCountingDown()) return true;
    PressSwitchBlock::switchNokoriTime = 0;
    PressSwitchBlock::IsPressSwitchOn_Blue = false;
    display.get<Animator>()->play("PressSwitchTimeHideAnim");
    return false;
  });
}

int* keysOf(KeyBlock::KeyBlockColor colour) {
  switch (colour) {
    case KeyBlock::KeyBlockColor::Red:
      return &ActionStage::RedKeyNum;
    case KeyBlock::KeyBlockColor::Blue:
      return &ActionStage::BlueKeyNum;
    case KeyBlock::KeyBlockColor::Yellow:
      return &ActionStage::YellowKeyNum;
    default:
      return nullptr;
  }
}

}  // namespace

// Colour switch

void SwitchBlock::OnTrigger(GameObject& block, GameObject& other) {
  if (!isSwichOnOffBlock) return;
  const auto punch = other.get<ActionFieldBlockPunchScript>();
  // A beam-only switch asks just whether the thing is a beam; levels play no part.
  const bool pushes = isBeamOnly ? bool(other.get<FieldBeamScript>()) : punch && punch->switchPanchLv >= swichLv;
  if (pushes) PushSwichOnOffBlock(block);
}

// An orb can only be turned on, while the other colours flip. Electro and HiElectro exclude each
// other: a push on either clears the other, even when the push turns its own state off.
void SwitchBlock::PushSwichOnOffBlock(GameObject& block) {
  bool* isOn = stateOf(swichBlockColor);
  if (!isOn) return;
  *isOn = swichBlockColor == Colour::EnergizationOrb || !*isOn;
  if (swichBlockColor == Colour::Electro) IsSwitchOn_HiElectro = false;
  if (swichBlockColor == Colour::HiElectro) IsSwitchOn_Electro = false;
  // This comparison depends on the order of the enum: colours from Electro upwards get one sound
  // and no knock.
  if (swichBlockColor >= Colour::Electro) return AudioScript::startSE_Select1();
  *isOn ? AudioScript::startSE_Button1() : AudioScript::startSE_Button2();
  FieldObjStatusScript::BlockKnockAnimPlay(block);
}

void SwitchBlock::RefleshSwichBlock() const {
  if (const bool* isOn = stateOf(swichBlockColor)) showState(SwitchOnParent, SwitchOffParent, *isOn);
}

// Press switch

void PressSwitchBlock::OnTrigger(GameObject& block, GameObject& other) {
  if (!isPressBlock) return;
  if (const auto level = impactOf(other)) PushSwichOnOffBlock(block, *level);
}

void PressSwitchBlock::OnTriggerStay(GameObject& block, GameObject& other) {
  const auto shock = isElectroPressBlock ? other.getBelow<ActionFieldElectricShockScript>() : nullptr;
  // Current presses with 9999 instead of a level of its own, so it passes any switchLv up to that.
  if (shock && shock->tyudenTime > 0) PushSwichOnOffBlock(block, 9999);
}

void PressSwitchBlock::PushSwichOnOffBlock(GameObject& block, int switchInpactLv) {
  // IsPressSwitchOn_Instance keeps a held switch from firing again. The countdown path clears it
  // at the end; the impact path does not, so an impact block fires once.
  if (switchInpactLv < switchLv || IsPressSwitchOn_Instance || swichBlockColor == PressSwitchBlockColor::None) return;
  IsPressSwitchOn_Instance = true;
  RefleshSwichBlock();
  if (swichBlockColor == PressSwitchBlockColor::Impact)
    fireImpact(block);
  else
    addToCountdown(block);
}

void PressSwitchBlock::fireImpact(GameObject& block) {
  AudioScript::startSE_Sindou();
  // The button may be a child of the block, so topObj names the object whose collider and body are
  // switched off. The prefabs become its children and move with it.
  const auto top = block.get<FieldObjStatusScript>()->topObj;
  if (const auto collider = top->get<Collider>()) collider->setEnabled(false);
  if (const auto body = top->get<Body>()) body->simulated = false;
  for (const std::string& prefab : PressedCreatePrefabs) Templates::create(prefab, top);
  if (const auto player = FieldControl::find(); player && player->fieldCamera) player->fieldCamera->Shake(0.4f, 10);
}

void PressSwitchBlock::addToCountdown(GameObject& block) {
  const auto display = countdownDisplay();
  IsPressSwitchOn_Blue = true;
  AudioScript::startSE_PuonDenshion();
  display->get<Animator>()->play("PressSwitchTimeAnim");
  // Only a press with no time left starts a stream; a second stream would count down twice as
  // fast. The stream must first run after the time is set below, or it would end at once.
  if (switchNokoriTime < 1) startCountdown(*display);
  // Presses add up: with 3 left and a switchOnTime of 10, the display shows 13.
  switchNokoriTime = std::max(switchNokoriTime, 0) + switchOnTime;
  showCountdown();
  // Each pressed switch waits for the shared countdown, so all of them spring back when it ends,
  // whichever was pressed last.
  eachTick(block, [this, &block] {
    if (isCountingDown()) return true;
    IsPressSwitchOn_Instance = false;
    RefleshSwichBlock();
    FieldObjStatusScript::BlockKnockAnimPlay(block);
    return false;
  });
}

// A press switch shows its own state and a following block the shared one. A second switch
// therefore still looks unpressed during a countdown, and can be pressed to add time.
void PressSwitchBlock::RefleshSwichBlock() const {
  if (isPressBlock)
    showState(SwitchOnParent, SwitchOffParent, IsPressSwitchOn_Instance);
  else if (swichBlockColor == PressSwitchBlockColor::Blue)
    showState(SwitchOnParent, SwitchOffParent, IsPressSwitchOn_Blue);
}

// Key gate

void KeyBlock::OnTrigger(GameObject& other) {
  // isOpen is tested before the keys are touched, so further contacts do not spend another key.
  if (!isKeyBlock || isOpen || !other.get<ActionFieldPlayerScript>()) return;
  int* keys = keysOf(keyBlockColor);
  if (!keys || *keys < 1) return;
  --*keys;
  open();
}

void KeyBlock::open() {
  isOpen = true;
  if (KeyOpenCollider) KeyOpenCollider->setEnabled(false);
  // Hiding the closed child also takes away a solid box that is attached to it, which clears the
  // way.
  showState(KeyOpenParent, KeyCloseParent, true);
  AudioScript::startSE_OpenDoor();
}
