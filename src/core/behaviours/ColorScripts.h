#pragma once

#include <array>
#include <vector>

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Text.h"

// Times are frames at 60 a second.

/// Blinks; hidden first.
class TenmetsuScript : public OrvithMonoBehaviour {
public:
  Ref<Image> image;
  Ref<Text> text;
  int tenmetsuTime = 0, tenmetsuTimeCnt = 0;
  Color baseColor;
  bool visibleNow = false;

  void started() override;
  void frame() override;
  static void describe(Description& d);
};

/// Fades its object's text, image or sprite, in or out.
class AlphaMinusScript : public OrvithMonoBehaviour {
public:
  static constexpr int MODE_INVISIBLE = 0, MODE_VISIBLE = 1;
  static constexpr int TARGET_TYPE_TEXT = 0, TARGET_TYPE_IMAGE = 1, TARGET_TYPE_SPRITE = 2;

  int mode = MODE_INVISIBLE, targetType = TARGET_TYPE_TEXT;
  float alpha = 0, alphaSpd = 0;
  /// Where fading in ends; 0: at 1.
  float endAlpha = 0;
  int startBuffer = 0, startBufferCnt = 0;
  bool startBufferInvisible = false;
  bool roop = false, endDestroy = false, endFlg = false;
  float r = 0, g = 0, b = 0;
  float roopInitAlpha = 0;

  /// Changes only the alpha.
  void setColor(float a);
  void started() override;
  void frame() override;
  static void describe(Description& d);

private:
  Color* target() const;
  void end(float last);
};

/// Shows one colour after the other.
class SpriteRendererColorChangeScript : public Component {
public:
  Ref<SpriteRenderer> colorChangeSr;
  /// Red, green, blue and alpha up to 255.
  std::vector<std::array<float, 4>> colors;
  int colorsIndex = 0;
  int colorChangeFrameSpan = 1, colorChangeFrameSpanCnt = 0;

  void frame() override;
  static void describe(Description& d);
};

/// Picks a random colour for its object or a whole group. Upper bounds are exclusive.
class RandomColorScript : public OrvithMonoBehaviour {
public:
  int minR = 0, maxR = 255, minG = 0, maxG = 255, minB = 0, maxB = 255, minA = 255, maxA = 255;
  int r = 0, g = 0, b = 0, a = 0;
  std::vector<Ref<GameObject>> groupObjects;
  Ref<SpriteRenderer> sr;

  void applyColor(const Ref<GameObject>& target);
  void created() override;
  static void describe(Description& d);
};
