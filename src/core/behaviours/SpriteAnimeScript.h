#pragma once

#include <vector>

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Text.h"

/// Shows pictures one after the other, counted in frames. Fields and stages drive it from code too.
class SpriteAnimeScript : public OrvithMonoBehaviour {
public:
  static constexpr int COMPONENT_TYPE_SPRITE_RENDERER = 0, COMPONENT_TYPE_IMAGE = 1;

  std::vector<Sprite> sprites;
  /// Each picture stays one frame longer than this.
  int changeTime = 0;
  int changeTimeCnt = 0, spriteIndex = 0;
  int componentType = COMPONENT_TYPE_SPRITE_RENDERER;
  Ref<SpriteRenderer> sr;
  Ref<Image> image;
  bool NonLoop = false, EndSpriteHide = false;
  // At the end of each pass.
  bool endDestroy = false;
  std::vector<Ref<GameObject>> endDestoryWithObj;
  /// Switched on and off with certain pictures.
  Ref<GameObject> afterActiveObj;
  std::vector<int> activeOnObjSpriteIndexes, activeOffObjSpriteIndexes;
  bool isUseFixedUpdate = false;
  /// Keeps animating off screen. In the interface it always does.
  bool isOutsideCameraActive = false;
  bool inCamera = false;
  bool spriteIndexEnded = false, IsStop = false;

  void updateSprite(int index);
  void EnableSprite(bool isEnable);
  void ResetSpriteIndex();
  void ResetAndStop() { IsStop = true, ResetSpriteIndex(); }
  void Play() { IsStop = false; }
  void update();

  void created() override;
  void started() override;
  void tick() override;
  void frame() override;
  void seen(Camera&) override { inCamera = ++cameras_ > 0; }
  void unseen(Camera&) override { inCamera = --cameras_ > 0; }
  void deactivated() override { cameras_ = 0, inCamera = false; }
  static void describe(Description& d);

private:
  void endPass();
  int cameras_ = 0;
};
