/*
 * Runs current, power levels and the knob that redirects a wire. Sources write a charge into the
 * conductors they touch, and conductors hand theirs on; each conductor's tick then counts the
 * charge down and updates damage, sparks and looks. One kind of conductor also writes a static
 * flag of `SwitchBlock`, and the power level script reads other flags there to choose a magnet
 * factor and a look. The knob steps through a list of angles and turns its wire a little each
 * tick.
 */
#include "action/blocks/Electric.h"

#include "action/Probes.h"
#include "action/blocks/BlockBehaviours.h"
#include "action/blocks/Switches.h"
#include "engine/Json.h"
#include "engine/physics/Contact.h"
#include "field/objects/ObjectParts.h"
#include "menu/AudioScript.h"

static const Register<ActionFieldElectricShockScript> registeredShock;
static const Register<ActionFieldElectroScript> registeredElectro;
static const Register<ActionFieldTsudenSwitchScript> registeredSwitch;

using objectParts::show;

// Current

void ActionFieldElectricShockScript::tick() {
  // Sources never run down, so they keep the state they were built with.
  if (ElectricShockType != ShockType::Energization) return;
  // Read before the countdown, and the first charged tick does not count. A single charge of 10
  // thus lasts 11 ticks: one that leaves it at 10, then ten that bring it to 0.
  const bool charged = tyudenTime >= 1;
  if (!charged)
    tyudenTime = 0;
  else if (!isTyudenTyokugo)
    tyudenTime--;
  isTyudenTyokugo = !charged;
  showCharge(charged);
}

void ActionFieldElectricShockScript::showCharge(bool charged) {
  // Stands before the early return, so the flag is written on every tick and not just when the
  // charge changes. It is inverted: a charged orb means off.
  if (EnergizationOrbType == OrbType::Yellow) SwitchBlock::IsSwitchOn_EnergizationOrb_Yellow = !charged;
  // `shownCharge_` starts empty and equals neither value, so the first tick always applies the
  // state.
  if (std::exchange(shownCharge_, charged) == charged) return;
  if (damageScript) damageScript->isDamageStop = !charged;
  if (biribiriSr) biribiriSr->setEnabled(charged);
  // Drops a pending switch to the off look, so a conductor charged again in time never flickers.
  // Damage and sparks have no such delay. With a `ToOffBuffer` of 10 the off look comes after 11
  // ticks.
  toOffBufferDispo.end();
  if (charged || ToOffBuffer == 0)
    showLook(charged);
  else
    toOffBufferDispo = afterTicks(this, ToOffBuffer + 1, [this] { showLook(false); });
}

void ActionFieldElectricShockScript::showLook(bool on) {
  show(onObject, on);
  show(offObject, !on);
}

void ActionFieldElectricShockScript::contactStay(const Contact& contact) {
  const bool isSource = ElectricShockType == ShockType::Electric;
  // A charge of 1 is not handed on. The receiver's charge is overwritten, not added to, and
  // sources are left alone.
  if (!isSource && tyudenTime < 2) return;
  for (const auto& other : contact.object().getAllBelow<ActionFieldElectricShockScript>())
    if (other->ElectricShockType == ShockType::Energization) other->tyudenTime = isSource ? tyudenTimeMax : tyudenTime;
}

void ActionFieldElectricShockScript::describe(Description& d) {
  using Shock = ActionFieldElectricShockScript;
  d.field("ElectricShockType", &Shock::ElectricShockType);
  d.field("damageScript", &Shock::damageScript);
  d.field("biribiriSr", &Shock::biribiriSr);
  d.field("onObject", &Shock::onObject);
  d.field("offObject", &Shock::offObject);
  d.field("tyudenTime", &Shock::tyudenTime);
  d.field("tyudenTimeMax", &Shock::tyudenTimeMax);
  d.field("ToOffBuffer", &Shock::ToOffBuffer);
  d.field("EnergizationOrbType", &Shock::EnergizationOrbType);
}

// Power level

void ActionFieldElectroScript::started() {
  switches::follow(this, [this] { applyLevel(); });
}

void ActionFieldElectroScript::applyLevel() {
  const bool high = SwitchBlock::IsSwitchOn_HiElectro, normal = SwitchBlock::IsSwitchOn_Electro;
  // Without `isInited` the first call with both switches off would match the default flags and
  // return before any look is set.
  if (isInited && high == isSwitchOn_HiElectro && normal == isSwitchOn_Electro) return;
  isInited = true;
  isSwitchOn_HiElectro = high;
  isSwitchOn_Electro = normal;
  const bool powered = high || normal;
  // The high level wins when both switches are on. The three objects below follow the same order,
  // so just one of them is chosen.
  MangeRate = high ? hiElectroMagneRate : normal ? electroMagneRate : offElectroMagneRate;
  const float grey = high ? 0.65f : normal ? 0.5f : 0.25f;
  if (spriteRenderer) spriteRenderer->color = {grey, grey, grey};
  if (spriteAnimeScript) powered ? spriteAnimeScript->Play() : spriteAnimeScript->ResetAndStop();
  show(OffElectroObj, !powered);
  show(ElectroObj, normal && !high);
  show(HiElectroObj, high);
}

// `MangeRate` and the two switch flags are not listed, as `applyLevel` derives them.
void ActionFieldElectroScript::describe(Description& d) {
  using Electro = ActionFieldElectroScript;
  d.field("spriteRenderer", &Electro::spriteRenderer);
  d.field("spriteAnimeScript", &Electro::spriteAnimeScript);
  d.field("hiElectroMagneRate", &Electro::hiElectroMagneRate);
  d.field("electroMagneRate", &Electro::electroMagneRate);
  d.field("offElectroMagneRate", &Electro::offElectroMagneRate);
  d.field("OffElectroObj", &Electro::OffElectroObj);
  d.field("ElectroObj", &Electro::ElectroObj);
  d.field("HiElectroObj", &Electro::HiElectroObj);
}

// Energising switch

void ActionFieldTsudenSwitchScript::started() {
  // An index outside the list leaves the wire as it was placed, and keeps `turn` from throwing at
  // `at`.
  if (AngleIndex >= 0 && AngleIndex < int(Angles.size())) reflesh();
}

void ActionFieldTsudenSwitchScript::exec(const Contact& contact) {
  const auto punch = contact.get<ActionFieldBlockPunchScript>();
  if (punch && punch->switchPanchLv > 99) switchChange(contact.object());
}

void ActionFieldTsudenSwitchScript::contactExit(const Contact& contact) {
  if (switchAttacker.get() == &contact.object()) switchAttacker = {};
}

void ActionFieldTsudenSwitchScript::switchChange(GameObject& g) {
  // An attacker that stays in contact must not advance the index, or wire and index would part.
  if (changedCnt >= 1 || switchRefleshing || switchAttacker || Angles.empty()) return;
  // Wraps to 0 past the end, and a negative index also ends at 0 or above: with two angles, 1
  // becomes 2 and then 0.
  if (++AngleIndex < 0 || AngleIndex >= int(Angles.size())) AngleIndex = 0;
  switchAttacker = g;
  reflesh();
  AudioScript::startSE_GM2SFX_Clock_3();
}

void ActionFieldTsudenSwitchScript::reflesh() {
  // `turn` moves along plain numbers and never across 0. From 360 to 45 it would take 32 ticks the
  // long way round, from 0 just 5.
  switchRefleshing = true;
  // A wire at 0 may read as just under 360.
  angle_ = std::fmod(std::round(wireRotate->angle()), 360.0f);
}

void ActionFieldTsudenSwitchScript::tick() {
  // Counts before `turn`, so the tick that ends a turn leaves the full buffer.
  if (changedCnt > 0) changedCnt--;
  if (switchRefleshing) turn();
}

void ActionFieldTsudenSwitchScript::turn() {
  const float target = Angles.at(size_t(AngleIndex));
  // Moves at most `changeSpeed` towards the target: 45 to 135 takes 9 ticks at 10. Within reach,
  // `clamp` returns the target itself, so the exact comparison below does succeed.
  angle_ = std::clamp(target, angle_ - changeSpeed, angle_ + changeSpeed);
  wireRotate->setAngle(angle_);
  if (nobRotate) nobRotate->setAngle(angle_);
  if (angle_ != target) return;
  switchRefleshing = false;
  changedCnt = changedBuffer;
}

void ActionFieldTsudenSwitchScript::describe(Description& d) {
  using Switch = ActionFieldTsudenSwitchScript;
  d.field("Angles", &Switch::Angles);
  d.field("AngleIndex", &Switch::AngleIndex);
  d.field("nobRotate", &Switch::nobRotate);
  d.field("wireRotate", &Switch::wireRotate);
  d.field("changedBuffer", &Switch::changedBuffer);
  d.field("changeSpeed", &Switch::changeSpeed);
}
