#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"

/// The battle backdrop; its horizon lies behind the opponent.
class BattleGround : public Image {
public:
  void draw(Painter& painter) override;
  static void describe(Description& d) { Image::describe(d); }
};

/// Positions both figures for the screen's height, and shakes the view on a hit.
class BattleStageScript : public OrvithMonoBehaviour {
public:
  /// The backdrop of the next battles, from assets/art/scenery.txt; empty: chosen by the opponent's element.
  static inline std::string scenery;
  /// Heights of the horizon and the feet, as fractions of the view's height.
  static constexpr float horizon = 0.6f, enemyFeet = 0.5f, mikataFeet = 0.04f;

  /// The parent of everything that shakes.
  Ref<GameObject> view;

  void shake(float distance) { shake_ = distance; }
  void started() override;
  void late() override;

private:
  void arrange();
  float shake_ = 0;
  int frame_ = 0;
};

/// A creature's shadow.
class BattleShadow : public Drawable {
public:
  /// The board on which the figure enters, and the side whose child it is.
  Ref<GameObject> board, side;
  void draw(Painter& painter) override;
};
