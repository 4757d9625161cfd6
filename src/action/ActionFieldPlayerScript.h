#pragma once

#include <array>
#include <limits>
#include <set>
#include <string>

#include "engine/physics/Collider.h"
#include "engine/ui/Button.h"
#include "field/FieldControl.h"

class ActionFieldArmScript;
class ActionFieldShortcutButtonsScript;
class ActionFieldStopScript;
class FieldTrapMoveGroundScript;

/// The player in side view: the template "ActionFieldPlayer/Player". Buttons only set flags; the tick acts on them.
///
/// One writer sets the body's velocity in a tick: a magnet order, else whoever holds `isForceVelocityChanging`, else
/// walking and jumping.
class ActionFieldPlayerScript : public FieldControl {
public:
  enum Push { PUSH_NONE, PUSH_UP, PUSH_RIGHT, PUSH_DOWN, PUSH_LEFT, PUSH_JUMP, PUSH_ATTACK, PUSH_CHANGE };
  struct NextVelocityMagne {
    Vec2 nextVelocity, addForceValue;
    Vec3 magneBlockPos;
  };
  static constexpr float landJumpForce = 15.5f, landJumpDecay = 4, waterJumpForce = 5.5f, waterJumpDecay = 0;

  /// That of "Player"; empty outside side view.
  static Ref<ActionFieldPlayerScript> find();

  Ref<GameObject> playerObj;
  Ref<Body> rig;
  Ref<PolygonCollider> playerAtari;
  Ref<BoxCollider> footAtari, groundAtari, headAtari, gikoDashAtari;
  Ref<ActionFieldArmScript> leftArm, rightArm, leftArm_step, rightArm_step;
  /// Keys send the same signals as a finger: `onEnter` and `onDown`, then `onUp` and `onExit`.
  Ref<Button> rightButton, leftButton, jumpButton, attackButton, changeButton;
  Ref<ActionFieldShortcutButtonsScript> afsbs;

  // Kept by barrels, water and magnets.
  bool inTaru = false;
  Ref<Component> bombardingTaru;
  std::vector<Ref<Component>> inWarterCnt;
  std::vector<NextVelocityMagne> nextVelocityForces_Magne;
  bool isForceVelocityChanging = false;

  float transSpd = 5, transX = 0;  // units a second
  bool directRight = false;
  bool jumping = false;
  int jumpCnt = 0;  // 1: the jump has been used
  float jumpForce = landJumpForce, jumpForceDecValue = landJumpDecay;
  float jumpForceValue = 0;   // the part of the impulse that is still to come
  float jumpForceDecCnt = 0;  // ticks since the jump or the landing, up to 4

  /// A use of the slot is pending. An item that acts once a press clears it.
  bool pushingJumpButton = false, pushingAttackButton = false;
  /// The button is physically held.
  bool pushingAttackButton_nonOshipa = false;
  bool openedChangeMenu = false;

  // The state of the equipment.
  int attackBufTime = 10, attackBufTimeCnt = 0;  // frames
  bool dashing = false, gikoDashing = false;
  Ref<GameObject> angelParticle;
  bool canCreateUtyuTemari = true;
  Ref<ActionFieldStopScript> staticStopScript, dimensionStopScript;
  bool staticRodRunning = false, dimensionRodRunning = false, magneRodRunning = false;
  Vec3 dimentionCreatePos, dimentionReturnPos;
  int magneSN = 1;
  std::vector<Ref<GameObject>> plazmaRodObjs, mikanbakoList;
  int mikanbakoCntMax = 8;

  bool isSideView() const override { return true; }
  /// Whether he may act now.
  bool checkSousaDekiruka();
  bool inWater() const;
  bool IsFall() const { return rig->velocity.y <= -1; }
  bool bombarding() const { return bool(bombardingTaru); }
  /// 1 facing right, -1 facing left.
  float facing() const { return directRight ? 1 : -1; }
  bool isFacingWall() const;
  /// The moving grounds that he stands on.
  std::vector<Ref<FieldTrapMoveGroundScript>>& onGrounds() const;

  void pushButton(int pushIndex);
  void buttonExec(int pushIndex);
  void releaseButton(int pushIndex);
  void allRelease();
  /// Part of his tick. Whoever switches him off and waits for a button calls it meanwhile.
  void readKeys();
  void RegistEvent(Button& button, int pushType);

  void applyTransSpdByChara(PlayerChipType chipType);
  void nomalJump();
  /// Landing. Does nothing in the tick in which a jump starts.
  void jumpStatusReset();
  /// Sets the gravity scale for land or water.
  void resetGravity();
  void updateAnim();
  void stopWalk();
  /// In each tick in which a belt or force area pushes him.
  void feelPush(GameObject& block, float force);

  void jumpExec();
  void attackExec();
  /// Runs the action of an item; see tools/StageTools.h.
  void buttonExec(const std::string& itemClassName);
  /// After any change of the slots.
  void updateButtonImage();
  void openChangeMenu();

  void created() override;
  void started() override;
  void tick() override;
  void frame() override;
  void deactivated() override;
  void contactEnter(const Contact& contact) override;
  void contactExit(const Contact& contact) override;

private:
  void bindButtons();
  void holdByKey(int pushIndex, const Ref<Button>& button, bool isHeld);
  void useSlots();
  float walkSpeed();
  void decayJump();
  bool obeyMagnets();
  float followSlope(Vec2 velocity);

  std::array<bool, PUSH_CHANGE> heldByKey_{};
  std::set<std::string> coveredKeys_;  // pressed under a cover and still down
  bool prefersRightKey_ = false;
  bool wasOnSlope_ = false;
  Ref<GameObject> pusher_;
  float push_ = 0;  // the speed that pushes add in the next step
  /// His way on the ground among pushes.
  struct Course {
    float keys = 0;          // his speed without walls and pushes
    float speed = 0, x = 0;  // of his last step, and where it began
    float next = 0;          // where it ends, unless something else moves him
    float strongest = 0;     // of the pushes
    float left = -std::numeric_limits<float>::infinity(), right = -left;  // he goes no farther
  } course_;
};
