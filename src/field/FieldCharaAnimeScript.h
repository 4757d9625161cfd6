#pragma once

#include <string>
#include <vector>

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Renderer.h"

class FieldControl;

/// Animates a figure and walks it: at random, and after `playerFound` toward a target. Times are frames.
class FieldCharaAnimeScript : public OrvithMonoBehaviour {
public:
  std::string chipFilePath;  // empty: no animation
  Ref<GameObject> transObj;  // what is moved; its own object unless set
  int direct = 2;
  int walkAnimeSpeed = 0;
  /// Goes on after it has left the view.
  bool inCameraAfterUpdateContinue = false;

  // The chase.
  float walkSpd = 0;  // at 60 frames a second
  int findMarkTime = 0;
  int walkingTime = 0;  // 0: no limit
  // Wandering.
  float randomWalkSpd = 0;
  int randomWalkingTime = 0;  // of one leg; 0: it doesn't wander
  int randomWaitingTime = 0;
  std::vector<int> randomDirects;

  Ref<FieldControl> fieldControl;
  Ref<SpriteRenderer> charaSpriteRenderer;
  Ref<GameObject> toWalkObj;
  bool inCamera = false, updateEnabled = false, walkAnime = false, toPlayerWalkFlg = false;

  /// How far it may get from its place in the first seconds, in about three legs.
  float wanderRange() const { return 3 * randomWalkSpd * float(randomWalkingTime); }
  void playerFound(const Ref<GameObject>& target);
  void directTo(const Ref<GameObject>& g);

  void created() override;
  void started() override;
  void frame() override;
  void seen(Camera&) override { inCamera = updateEnabled = true; }
  void unseen(Camera&) override;
  static void describe(Description& d);

private:
  void trackMovement();
  void animate();
  void loadChip();
  void showFrame();
  void chase();
  void wander();
  void step(float speed);

  std::string beforeCharaChip_;
  std::vector<Sprite> sprites_;
  Vec2 beforePosition_;
  int stillFrames_ = 0, walkAnimeCnt_ = 0, walkAnimeIndex_ = 0;
  int findMarkTimeCnt_ = 0, walkingTimeCnt_ = 0, randomWalkingTimeCnt_ = 0, randomWaitingTimeCnt_ = 0;
};
