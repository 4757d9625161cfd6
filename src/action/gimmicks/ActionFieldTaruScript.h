#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Renderer.h"

class ActionFieldPlayerScript;
class ActionFieldSinMoveScript;

/// A barrel cannon: takes the player in, turns, and fires him along its axis.
class ActionFieldTaruScript : public OrvithMonoBehaviour {
public:
  enum class RotateDirectType { None, Right, Left };

  /// The part that turns, and the place where the player is held.
  Ref<GameObject> RotateTarget, PositionTarget;
  /// For maps: the angle at the start, in degrees counter-clockwise from straight up.
  float angle = 0;
  float RotateSpeed = 8;  // degrees a tick
  float BombardForce = 50;
  /// Ticks for which a launch controls the player, at most.
  int BombardTime = 100;
  /// Shows the player inside.
  Ref<SpriteRenderer> iriCharaSr;
  RotateDirectType RotateDirect = RotateDirectType::None;
  Ref<SpriteRenderer> TaruZenmenSpriteRenderer;
  Sprite RotateDirectNoneSprite, RotateDirectRightSprite, RotateDirectLeftSprite;
  /// Fires after the delay instead of at a button.
  bool isAutoBombard = false;
  int autoBombardMilliSecound = 0;
  bool IsAutoRotate = false;
  bool inPlayer = false;
  /// The carrier that swings and revolves the barrel.
  Ref<ActionFieldSinMoveScript> koutenScript;
  std::string bomardEffectPrefab;  // a template's path

  void rotateExec(ActionFieldPlayerScript& player);
  void bombard(ActionFieldPlayerScript& player);
  /// Takes the player off every moving ground and out of every water.
  static void releaseAny(ActionFieldPlayerScript& player);

  void started() override;
  void destroyed() override;
  void contactEnter(const Contact& contact) override { contactStay(contact); }
  void contactStay(const Contact& contact) override;
  static void describe(Description& d);

private:
  void hold(ActionFieldPlayerScript& player);
  void letOut(ActionFieldPlayerScript& player);
  void spin(ActionFieldPlayerScript& player);
  void endSpin(ActionFieldPlayerScript& player);

  /// Who is inside or in flight.
  Ref<ActionFieldPlayerScript> player_;
  Running holding_, spinning_;
};
