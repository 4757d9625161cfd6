#pragma once

#include <deque>

#include "core/behaviours/ControlBase.h"
#include "field/CharaChip.h"
#include "field/Direction.h"

class FieldCameraScript;
class FieldHeartsScript;
class FieldPlayerFootAtariScript;
class SpriteAnimeScript;

/// The player on a field: the component of the object "Player". His facing is `CommonStatus::playerDirect`.
class FieldControl : public ControlBase {
public:
  static constexpr const char* JOYSTICK_NAME = "Joystick1";
  static constexpr float CAMERA_ZOOM_MAX = 2.5f, CAMERA_ZOOM_MIN = -5;

  /// That of "Player"; empty outside a field.
  static Ref<FieldControl> find();

  // Authored.
  float defX = 0, defY = 0, defZ = 0;  // where he starts when no place in this field is saved
  PlayerChipType playerChip = PlayerChipType::TAVI;
  bool control3d = false;       // up and down move along z
  bool reverseControl = false;  // mirrored
  bool useEditorKey = false;    // gestures work beside a joystick
  float joyAnimBuf = 0;         // how much further the stick must lean before he faces sideways

  // The objects that he works with.
  Ref<GameObject> mapCamera, myBox, ayeAtari, playerFootAtari, joystick;
  Ref<GameObject> controlTarget;
  Ref<GameObject> transTarget;  // what the input moves: usually `controlTarget`
  Ref<FieldCameraScript> fieldCamera;
  Ref<FieldPlayerFootAtariScript> fpfas;
  Ref<FieldHeartsScript> fhs;  // set by the hearts themselves

  // What keeps him from walking.
  bool stop = false;              // an event
  bool controlStop = false;       // a warp gate or the warp list
  bool slip = false;              // ice
  bool battleAyeMoveFlg = false;  // an NPC that saw him is walking up
  bool jumpFlg = false;
  int waitTime = 0, waitTimeCnt = 0;
  bool fieldControlCtrlMoveDisable = false;  // a subclass reads the input itself

  /// He has moved since the touch began; encounters are rolled only then.
  static inline bool encountFlg = false;
  bool walking = false;
  /// The last tick reached the input step.
  bool controlable = false;
  bool autoWalkFlg = false, eventingAutoWalk = false;
  bool battleReturnFlg = false;
  bool jujiKeyOn = false, pinchable = true;
  /// The next move of `transTarget` is its first.
  bool transBeamCheck = false;
  float spdX = 0, spdY = 0, spdZ = 0;  // per step
  float baseSpdX = 0, baseSpdY = 0, baseSpdZ = 0;
  float joyBuf = 0.5f, zoomSpd = 0.2f;

  /// True for the player of side-view stages.
  virtual bool isSideView() const { return false; }
  bool checkControlable() const;
  void setControlStop(bool b) { controlStop = b; }
  /// Called in each tick in which something waits for him here that can't begin yet: no current carries him on.
  void await() { awaitedTicks_ = 2; }
  bool isAwaited() const { return awaitedTicks_ > 0; }
  void setSlip(bool b);
  /// `CommonStatus::eventEndAct` runs in the first tick without the battle.
  void battleReturn() { battleReturnFlg = true; }
  /// To the place that `CommonStatus` holds.
  void warpPosition();
  /// The opposite: `CommonStatus` takes his place.
  void setNowPosition();
  /// Over a ledge, the way he faces.
  void jump();
  /// Builds the pad or joystick of the current setting.
  void initJujiKey();

  /// Queues a walk of `walkTime` ticks at 60 a second.
  void addAutoWalk(int direct, int walkTime);
  /// The same, but it also counts while an event holds him; he then only turns.
  void addAutoWalkInEvent(int direct, int walkTime);

  void setTransTarget(const Ref<GameObject>& g);
  void setTransTargetSpd(float x, float y, float z);
  void initTransTarget();

  // The chip.
  static std::string GetPlayerChipPath(PlayerChipType chipType) { return chip::path(chipType); }
  Ref<SpriteRenderer> spriteRenderer;
  Ref<SpriteAnimeScript> sas;
  std::vector<Sprite> sprites;
  ChipActType activeChipActType = ChipActType::none;
  CharaChipBase ccb;
  Sprite overrideSprite;

  void setSprites(const std::string& path);
  void applyPoligonColider(PlayerChipType chipType);
  void AnimExec(ChipActType act);
  /// Shown in place of every act.
  void SetOverrideSprite(const std::string& path, int index);
  void DeleteOverrideSprite() { overrideSprite = {}; }

  /// Faces that way, standing; ignored during a jump.
  void charaStand(int direct);
  void charaStandBack() { charaStand(direction::up); }
  void charaStandRight() { charaStand(direction::right); }
  void charaStandFront() { charaStand(direction::down); }
  void charaStandLeft() { charaStand(direction::left); }
  void stand();
  void charaWalk(int direct);

  // Gestures. The decoder negates y, so "down" is the finger that moves up.
  void relese() override;
  void flickStartDown() override { turnByGesture(direction::up); }
  void flickStartRight() override { turnByGesture(direction::right); }
  void flickStartUp() override { turnByGesture(direction::down); }
  void flickStartLeft() override { turnByGesture(direction::left); }
  void flickDown() override { walkByGesture(direction::up); }
  void flickRight() override { walkByGesture(direction::right); }
  void flickUp() override { walkByGesture(direction::down); }
  void flickLeft() override { walkByGesture(direction::left); }
  void pinchInX() override { zoomOut(); }
  void pinchInY() override { zoomOut(); }
  void pinchOutX() override { zoomIn(); }
  void pinchOutY() override { zoomIn(); }
  /// Also ignores the rest of the touch.
  void endTouch();

  void awakeExec();
  void startExec();
  void updateExec();

  void created() override { awakeExec(); }
  void started() override { startExec(); }
  void tick() override { updateExec(); }
  void destroyed() override;
  void contactEnter(const Contact& contact) override;
  void contactStay(const Contact& contact) override;
  static void describe(Description& d);

protected:
  bool takesContacts() const;

private:
  struct AutoWalk {
    int direct, time, timeCnt = 0;
  };

  void initPosition();
  void placeEye();
  void queueWalk(int direct, int walkTime);
  void autoWalkStep();
  bool jumpStep();
  void hop();

  void forgetLiftedTouch();
  void callControl();
  bool keyControl();
  void stickMove(Vec2 axes);
  bool takesGestures() const;
  void turnByGesture(int direct);
  void walkByGesture(int direct);
  void zoomIn();
  void zoomOut();
  void controlTargetTrancerate(Vec3 step);

  void bump(const Contact& contact);
  void bumpTile(const Contact& contact);
  bool isAhead(const Contact& contact) const;

  std::deque<AutoWalk> autoWalks_;
  Vec2 jumpStep_;  // fixed at the start, since an NPC may turn him in the air
  int jumpTime_ = 0, jumpTimeCnt_ = 0;
  Running hop_;
  int colliderStartBufTimeCnt_ = 0, awaitedTicks_ = 0;
  bool colliderStarted_ = false;
  bool walksByKeys_ = false;
  /// He has stood still since the last event, so that pushing on against its NPC is meant.
  bool hasRested_ = false;
};
