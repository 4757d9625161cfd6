#pragma once

#include "core/OrvithMonoBehaviour.h"

/// A popup over a creature; it takes a free slot and removes itself.
class BattlePopupScript : public OrvithMonoBehaviour {
public:
  /// Numbers have rows of their own above the words.
  bool isNumber = false;
  float seconds = 1.1f;
  int place = -1;

  void created() override;
  void frame() override;
  static void describe(Description& d);

private:
  Vec2 home() const;
  float time_ = 0;
};
