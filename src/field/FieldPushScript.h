#pragma once

#include "core/OrvithMonoBehaviour.h"

/// A block that slides once, in one direction, when the player walks into it from behind.
class FieldPushScript : public OrvithMonoBehaviour {
public:
  int pushDirect = 0;
  float pushMoveSpd = 0.04f;  // per frame at 60 a second
  float moveValue = 1, movedValue = 0;
  /// It has arrived, for good.
  bool freeze = false;

  bool pushCheck(const GameObject& pusher) const;
  void exec(const GameObject& pusher);

  void started() override;
  void frame() override;
  static void describe(Description& d);

private:
  bool isSliding_ = false;
};
