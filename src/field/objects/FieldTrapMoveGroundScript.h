#pragma once

#include "field/objects/ActionParts.h"

/// Moves a platform or hazard along a repeating list of directions, and with it the riders in its trigger.
///
/// Riders are shifted, not made children: destroying an object takes its children with it.
class FieldTrapMoveGroundScript : public OrvithMonoBehaviour {
public:
  enum class MovableType { Alway, InCameraStart, InCameraOnly };
  enum class MoveType { MoveValue, UseSensor, NoMove };
  /// In `moveDirect`: goes on as before.
  static constexpr int DIRECT_NONE = -1;

  /// With either of these nobody rides it.
  bool isMoveOnlyComponent = false, isNotGround = false;
  MovableType movableType = MovableType::Alway;
  MoveType moveType = MoveType::MoveValue;
  float moveSpd = 0;    // a tick, at any frame rate
  float moveValue = 0;  // the distance in each direction
  std::vector<int> moveDirect{0, 0};
  size_t moveDirectIndex = 0;
  Ref<FieldBlockSensor> wallRightSensor, wallLeftSensor, groundRightSensor, groundLeftSensor;
  bool IsTimeStop = false;
  /// The last step.
  Vec2 trans;

  void SetMoveType(MoveType type) { moveType = type; }
  /// Goes on from the last entry of `moveDirect` with that direction; false where there is none.
  bool headFor(int direct);
  void PlayerExitGround();
  void exitGround(const Ref<FieldRider>& rider);
  void exitGroundAllObj();
  /// Shifts the riders; for a ground that something else moves.
  void carry(Vec2 step) const;

  void created() override;
  void tick() override;
  void deactivated() override { exitGroundAllObj(); }
  void contactEnter(const Contact& contact) override;
  void contactExit(const Contact& contact) override;
  void seen(Camera&) override { inCamera = inCameraOned = true; }
  void unseen(Camera&) override { inCamera = false; }
  static void describe(Description& d);

private:
  bool isMovable() const;
  bool hasToTurn() const;

  bool inCamera = false, inCameraOned = false;
  float movedValue = 0;
  std::vector<Ref<FieldRider>> onObjList;
};
