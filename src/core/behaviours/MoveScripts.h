#pragma once

#include <vector>

#include "core/OrvithMonoBehaviour.h"

// Times are in frames and speeds per frame, both at 60 frames a second, unless noted.

/// Moves in a straight line between two points: local ones in the interface, world ones elsewhere.
class MoveStartScript : public OrvithMonoBehaviour {
public:
  bool isFixedUpdate = false;
  int startBufTime = 0, startBufTimeCnt = 0;
  float startX = 0, endX = 0, startY = 0, endY = 0;
  /// Right takes precedence over left, up over down.
  bool right = false, left = false, up = false, down = false;
  float spdX = 0, spdY = 0;
  bool endFlg = false, inited = false;

  /// Restarts. It scales the time and the speeds at each call, so set them again first.
  void init();
  float getX() const { return position().x; }
  float getY() const { return position().y; }
  float getZ() const { return position().z; }
  void setPosition(float x, float y, float z);
  void updateExec();

  void created() override;
  void started() override;
  void tick() override;
  void frame() override;
  static void describe(Description& d);

private:
  Vec3 position() const;
  /// True at the end, which stops both axes.
  bool step(float& at, float end, float speed, bool grows);
  bool isInInterface_ = false;
};

/// Several concurrent moves. Times here are unscaled frames.
class MoveScript : public Component {
public:
  struct Move {
    int frameTimeStartBuf = 0, frameTimeStartBufCnt = 0, frameTime = 0, frameTimeCnt = 0;
    Vec3 MoveValue;
    bool isMoving = false, isDone = false;
  };
  Ref<GameObject> moveTarget;
  std::vector<Move> MoveList;
  bool endDestroy = false;
  Ref<GameObject> destroyTarget;

  void created() override;
  void frame() override;
  static void describe(Description& d);

private:
  void advance(Move& move);
  void end();
  bool isEnded_ = false;
};
void to_json(json& j, const MoveScript::Move& move);
void from_json(const json& j, MoveScript::Move& move);

/// Drifts and jumps back to its start, for ever.
class LoopMoveScript : public OrvithMonoBehaviour {
public:
  float moveXSpd = 0, moveYSpd = 0, moveXVal = 0, moveYVal = 0, movedXVal = 0, movedYVal = 0;
  float x = 0, y = 0, z = 0;
  bool stopFlg = false;

  void stop() { stopFlg = true; }
  void play() { stopFlg = false; }
  void updateMyPosition() { object().setWorldPosition({x, y, z}); }

  void started() override;
  void frame() override;
  static void describe(Description& d);
};

/// Rises for a time, then falls out of the world.
class PopJumpScript : public OrvithMonoBehaviour {
public:
  int popUpTime = 0, popUpCnt = 0;
  float popY = 0, popX = 0, popZ = 0;
  int popCnt = 0;
  bool up = false, down = false;

  void started() override;
  void frame() override;
  static void describe(Description& d);

private:
  void move(Vec3 way);
};

/// Follows another object, except on locked axes.
class PositionTargetScript : public OrvithMonoBehaviour {
public:
  float x = 0, y = 0, z = 0;
  Ref<GameObject> target;
  bool xLock = false, yLock = false, zLock = false;

  void updatePosition();
  void started() override;
  void frame() override { updatePosition(); }
  static void describe(Description& d);
};
