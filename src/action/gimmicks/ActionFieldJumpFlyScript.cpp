/*
 * Runs a cycle of waiting, jumping, dropping and resting on `JumpTarget`. `runPhase` names the
 * next phase in `JumpPhase`, and `tick` enters it once the field runs and, before a wait, once the
 * sensor holds a player; `PreJumpPhase` tells which phase was entered last. `enterPhase` must come
 * before a phase's first run, as it resets the tick count. `frame` only reads the phase to choose
 * the pictures.
 */
#include "action/gimmicks/ActionFieldJumpFlyScript.h"

#include "action/blocks/ActionFieldTriggerCounter.h"
#include "action/gimmicks/FieldBeamScript.h"
#include "core/status/Field.h"

static const Register<ActionFieldJumpFlyScript> registered;

void ActionFieldJumpFlyScript::started() { JumpPhase = Phase::Wait; }

void ActionFieldJumpFlyScript::tick() {
  // Matters only until the wait is entered: a player who leaves during it doesn't stop the jump.
  const bool awaitsPlayer = JumpPhase == Phase::Wait && PlayerSensor && PlayerSensor->PlayerList.empty();
  if (JumpPhase != PreJumpPhase && !CommonStatus::fieldStop && !awaitsPlayer) enterPhase();
  if (JumpPhase == PreJumpPhase) runPhase();
}

void ActionFieldJumpFlyScript::enterPhase() {
  PreJumpPhase = JumpPhase;
  ticks_ = 0;
  if (JumpPhase != Phase::Droping) return;
  for (const auto& trap : jumpedBeamTrapList)
    if (trap) guarded(*trap, "createBeam", [&] { trap->createBeam(); });
}

void ActionFieldJumpFlyScript::runPhase() {
  ticks_++;
  switch (JumpPhase) {
    case Phase::Wait:
      if (ticks_ >= WaitTime) JumpPhase = Phase::Jumping;
      break;
    case Phase::Jumping:
      // Pushes before the time is checked, so a `JumpingTime` of 3 gives three pushes and 0 still
      // gives one.
      JumpTarget->addForce({0, JumpForceValue});
      if (ticks_ >= JumpingTime) JumpPhase = Phase::Droping;
      break;
    case Phase::Droping:
      if (!TriggerCounter->AnyCollisionObjList.empty()) {
        JumpPhase = Phase::DroppedWait;
        // Entered here and not by the next `tick`, so a stopped field doesn't hold up the landing.
        enterPhase();
      } else if (JumpTarget->velocity.y < -2.5f) {
        // With a value of -20 this adds 20 upwards, but only while the fall is faster than 2.5.
        JumpTarget->addForce({0, -DropForceValue});
      }
      break;
    case Phase::DroppedWait:
      if (ticks_ >= DropedWaitTime) JumpPhase = Phase::Wait;
      break;
    case Phase::Unknown:
      break;
  }
}

void ActionFieldJumpFlyScript::frame() {
  if (CommonStatus::fieldStop) return;
  if (JumpPhase == Phase::Jumping)
    show(jumpSpriteList, jumpSpriteTimeSpan);
  else if (JumpPhase == Phase::Droping)
    show(dropSpriteList, dropSpriteTimeSpan);
  else
    show(waitSpriteList, waitSpriteTimeSpan);
}

void ActionFieldJumpFlyScript::show(const std::vector<Sprite>& pictures, int span) {
  if (!spriteRenderer || pictures.empty()) return;
  // The three lists share the index, which isn't reset when the phase changes: a 3 carried into a
  // list of two starts over at 0.
  if (spriteIndex >= pictures.size()) spriteIndex = 0;
  spriteRenderer->sprite = pictures[spriteIndex];
  if (spriteFrames_++ < span) return;
  spriteFrames_ = 0;
  spriteIndex++;
}

void ActionFieldJumpFlyScript::describe(Description& d) {
  d.field("JumpTarget", &ActionFieldJumpFlyScript::JumpTarget);
  d.field("WaitTime", &ActionFieldJumpFlyScript::WaitTime);
  d.field("JumpingTime", &ActionFieldJumpFlyScript::JumpingTime);
  d.field("DropedWaitTime", &ActionFieldJumpFlyScript::DropedWaitTime);
  d.field("JumpForceValue", &ActionFieldJumpFlyScript::JumpForceValue);
  d.field("DropForceValue", &ActionFieldJumpFlyScript::DropForceValue);
  d.field("TriggerCounter", &ActionFieldJumpFlyScript::TriggerCounter);
  d.field("PlayerSensor", &ActionFieldJumpFlyScript::PlayerSensor);
  d.field("jumpedBeamTrapList", &ActionFieldJumpFlyScript::jumpedBeamTrapList);
  d.field("spriteRenderer", &ActionFieldJumpFlyScript::spriteRenderer);
  d.field("waitSpriteList", &ActionFieldJumpFlyScript::waitSpriteList);
  d.field("jumpSpriteList", &ActionFieldJumpFlyScript::jumpSpriteList);
  d.field("dropSpriteList", &ActionFieldJumpFlyScript::dropSpriteList);
  d.field("waitSpriteTimeSpan", &ActionFieldJumpFlyScript::waitSpriteTimeSpan);
  d.field("jumpSpriteTimeSpan", &ActionFieldJumpFlyScript::jumpSpriteTimeSpan);
  d.field("dropSpriteTimeSpan", &ActionFieldJumpFlyScript::dropSpriteTimeSpan);
}
