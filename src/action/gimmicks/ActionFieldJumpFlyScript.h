#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Renderer.h"
#include "engine/physics/Body.h"

class ActionFieldTriggerCounter;
class FieldBeamTrapScript;

/// Waits for the player, jumps, fires its traps, glides down and rests. Times are ticks; each phase takes at least one.
class ActionFieldJumpFlyScript : public OrvithMonoBehaviour {
public:
  enum class Phase { Unknown = -1, Wait, Jumping, Droping, DroppedWait };

  Ref<Body> JumpTarget;
  int WaitTime = 0, JumpingTime = 0, DropedWaitTime = 0;
  float JumpForceValue = 0;
  /// Pushes downwards during a fast fall; a negative one brakes.
  float DropForceValue = 0;
  /// A phase runs once it has been entered, which waits while the field is stopped.
  Phase JumpPhase = Phase::Unknown, PreJumpPhase = Phase::Unknown;
  /// Finds the ground.
  Ref<ActionFieldTriggerCounter> TriggerCounter;
  /// Without one it jumps whether the player is there or not.
  Ref<ActionFieldTriggerCounter> PlayerSensor;
  std::vector<Ref<FieldBeamTrapScript>> jumpedBeamTrapList;
  Ref<SpriteRenderer> spriteRenderer;
  std::vector<Sprite> waitSpriteList, jumpSpriteList, dropSpriteList;
  /// Each picture stays one frame longer than this.
  int waitSpriteTimeSpan = 0, jumpSpriteTimeSpan = 0, dropSpriteTimeSpan = 0;

  void started() override;
  void tick() override;
  void frame() override;
  static void describe(Description& d);

private:
  void enterPhase();
  void runPhase();
  void show(const std::vector<Sprite>& pictures, int span);

  int ticks_ = 0, spriteFrames_ = 0;
  size_t spriteIndex = 0;
};
