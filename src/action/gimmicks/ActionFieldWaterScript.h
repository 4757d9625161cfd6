#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"

class ActionFieldJumpableScript;
class ActionFieldPlayerScript;

/// A body of water in a stage: the player swims in it, and bodies get lighter. It can also give off bubbles.
class ActionFieldWaterScript : public OrvithMonoBehaviour {
public:
  bool movingDown = false, movingUp = false;  // in the last tick
  bool isBubbleCreator = false;
  /// A bubble comes every so many ticks, plus two; 0: never.
  int bubbleCreateTime = 0, bubbleCreateTimeCnt = 0;
  Vec2 bubbleSize{1, 1};
  int bubbleDestroyTime = 0;
  Vec2 bubbleMoveSpd, bubbleCreatePosition;
  /// Colour and order apply only to a `bubblePrefab`, which is a template's path.
  Color bubbleColor;
  int bubbleOrder = 0;
  std::string bubblePrefab;
  /// No sound while the level moves.
  bool notUseSuiihendouSE = false;
  /// The player and the jumpable bodies inside.
  std::vector<Ref<GameObject>> inWarterObjList;
  /// Ticks after creation in which nothing splashes.
  int muteSeTime = 10, muteSeTimeCnt = 0;
  bool suiihendouSEFlg = false;

  void waterIn(GameObject& g);
  void waterOut(GameObject& g, bool ondestory);
  /// Turns a shot of the freeze rod into an ice pillar.
  static void createIce(GameObject& g);
  void createBubble();
  void suiihendouSE();

  void started() override;
  void tick() override;
  void destroyed() override;
  void contactEnter(const Contact& contact) override;
  void contactExit(const Contact& contact) override;
  static void describe(Description& d);

private:
  void splash() const;
  Vec3 beforePosition;
};

/// Bobs at the surface of water by ramping its gravity up and down.
class ActionFieldUkiScript : public OrvithMonoBehaviour {
public:
  /// While the sensor is under water too, the float rises.
  Ref<ActionFieldJumpableScript> inWaterSencorAfjs, gravityScaleChangeAfjs;
  float upperInWatergravityScale = 0;
  float upperTime = 100;  // ticks until the full gravity
  float waterInCnt = 0, waterOutCnt = 0;

  void created() override;
  void tick() override;
  static void describe(Description& d);
};

/// Tells the water's material how much of the view the water covers.
class Water_R : public OrvithMonoBehaviour {
public:
  Ref<SpriteRenderer> SpriteRef;
  Ref<Camera> MainCamera;
  float TempWaterHeight = 0, TempWaterWidth = 0;

  void started() override;
  void frame() override;
  static void describe(Description& d) { d.field("MainCamera", &Water_R::MainCamera); }
};
