#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"

/// The ground on which a battle stands: a view whose horizon lies behind the opponent.
class BattleGround : public Image {
public:
  void draw(Painter& painter) override;
  static void describe(Description& d) { Image::describe(d); }
};

/// Places both figures on the ground, whatever the height of the screen, and trembles when somebody is hit.
class BattleStageScript : public OrvithMonoBehaviour {
public:
  /// A view of assets/art/scenery.txt for the next battles; empty: one where the opponent feels at home.
  static inline std::string scenery;
  /// How far the horizon and the feet stand above the lower edge, in parts of the height.
  static constexpr float horizon = 0.6f, enemyFeet = 0.5f, mikataFeet = 0.04f;

  /// Holds all that trembles.
  Ref<GameObject> view;

  void shake(float distance) { shake_ = distance; }
  void started() override;
  void late() override;

private:
  void arrange();
  float shake_ = 0;
  int frame_ = 0;
};

/// The shadow of whoever stands there.
class BattleShadow : public Drawable {
public:
  void draw(Painter& painter) override;
};
