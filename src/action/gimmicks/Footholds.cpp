/*
 * Makes footholds vanish and return, one kind on a fixed cycle and the other after a touch. The
 * first runs through four phases in `tick` and applies the resulting opacity to its pictures. The
 * second rests until `contactEnter` starts a repeating task, which calls `step` until the block is
 * fully back. Both stay solid while they fade out and are solid again as soon as they start to
 * fade in.
 */
#include "action/gimmicks/Footholds.h"

#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "engine/physics/Contact.h"

static const Register<ActionFieldKieruAshibaScript> registeredTimed;
static const Register<ActionFieldCrescentBlockScript> registeredCrescent;

void ActionFieldKieruAshibaScript::started() {
  // A tile map has its pictures and colliders in the objects below it; a single foothold uses just
  // its own.
  const bool isMap = bool(get<TileMap>());
  pictures_ = isMap ? object().getAllBelow<Renderer>() : object().getAll<Renderer>();
  colliders_ = isMap ? object().getAllBelow<Collider>() : object().getAll<Collider>();
  for (int* time : {&displayTime, &kieruTime, &hiddenTime, &deruTime}) *time = CommonFunc::castTime(*time);
  alphaSpd = CommonFunc::castSpd(alphaSpd);
  // Without `tick` the phases never advance, so the foothold stays as it is.
  if (displayTime == 0) setEnabled(false);
}

void ActionFieldKieruAshibaScript::countPhase(int length) {
  // The count is compared before it rises: with a length of 20, calls 1 to 21 stay in the phase
  // and the 22nd changes it.
  if (ticks_++ <= length) return;
  ticks_ = 0;
  phase = (phase + 1) % 4;
}

// A phase that ends hands over to the next one within the tick.
void ActionFieldKieruAshibaScript::tick() {
  if (phase == PHASE_DISPLAY) {
    alpha = 1;
    countPhase(displayTime);
  }
  if (phase == PHASE_KIERU) {
    alpha -= alphaSpd;
    countPhase(kieruTime);
  }
  if (phase == PHASE_HIDDEN) {
    alpha = 0;
    countPhase(hiddenTime);
  }
  if (phase == PHASE_DERU) {
    alpha += alphaSpd;
    countPhase(deruTime);
  }
  // The fades may overshoot by a few steps, as their length and `alphaSpd` are set separately.
  alpha = std::clamp(alpha, 0.0f, 1.0f);
  for (const auto& collider : colliders_) collider->setEnabled(phase != PHASE_HIDDEN);
  for (const auto& picture : pictures_) {
    picture->setEnabled(phase != PHASE_HIDDEN);
    // A picture without such a colour doesn't fade; it is only switched on and off.
    if (Color* color = picture->animatedColor()) color->a = alpha;
  }
}

void ActionFieldKieruAshibaScript::describe(Description& d) {
  d.field("displayTime", &ActionFieldKieruAshibaScript::displayTime);
  d.field("kieruTime", &ActionFieldKieruAshibaScript::kieruTime);
  d.field("hiddenTime", &ActionFieldKieruAshibaScript::hiddenTime);
  d.field("deruTime", &ActionFieldKieruAshibaScript::deruTime);
  // A template can start in another phase, which lets neighbouring footholds take turns.
  d.field("phase", &ActionFieldKieruAshibaScript::phase);
  d.field("alphaSpd", &ActionFieldKieruAshibaScript::alphaSpd);
}

void ActionFieldCrescentBlockScript::contactEnter(const Contact& contact) {
  // Accepting touches only in `View` keeps a second task from running beside the first and
  // doubling the speed.
  if (contact.trigger || CommonStatus::fieldStop || HidePhase != Phase::View) return;
  HidePhase = Phase::Hidding;
  eachTick(this, [this] {
    if (!CommonStatus::fieldStop) step();
    return HidePhase != Phase::View;
  });
}

void ActionFieldCrescentBlockScript::step() {
  if (HidePhase == Phase::Hidding) {
    if (fadeTo(0)) enter(Phase::Hide, false);
  } else if (HidePhase == Phase::Hide) {
    // With a `HideTime` of 3 the fourth step brings the block back. Stopped ticks don't count,
    // because `step` isn't called then.
    if (hideTimeCnt++ >= HideTime) enter(Phase::Viewing, true);
  } else if (fadeTo(1)) {
    HidePhase = Phase::View;
  }
}

// Expects 0 or 1. Clamping makes the opacity land exactly on that value, so the comparison can be
// exact. Without pictures it is true at once.
bool ActionFieldCrescentBlockScript::fadeTo(float opacity) {
  bool isThere = true;
  for (const auto& picture : spriteRendererList) {
    float& alpha = picture->color.a;
    alpha = std::clamp(alpha + (opacity == 0 ? -AlphaSpd : AlphaSpd), 0.0f, 1.0f);
    isThere = isThere && alpha == opacity;
  }
  return isThere;
}

void ActionFieldCrescentBlockScript::enter(Phase phase, bool isSolid) {
  HidePhase = phase;
  hideTimeCnt = 0;
  for (const auto& collider : colList) collider->setEnabled(isSolid);
}

void ActionFieldCrescentBlockScript::describe(Description& d) {
  d.field("HideTime", &ActionFieldCrescentBlockScript::HideTime);
  d.field("spriteRendererList", &ActionFieldCrescentBlockScript::spriteRendererList);
  d.field("colList", &ActionFieldCrescentBlockScript::colList);
  d.field("AlphaSpd", &ActionFieldCrescentBlockScript::AlphaSpd);
}
