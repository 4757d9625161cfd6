#pragma once

#include "core/OrvithMonoBehaviour.h"

/// A popup over a creature; it takes a free slot, stays on the screen and removes itself.
class BattlePopupScript : public OrvithMonoBehaviour {
public:
  /// Numbers have rows of their own above the words.
  bool isNumber = false;
  /// Cards stand beside the creature, however many words are over it.
  bool isCard = false;
  float seconds = 1.1f;
  int place = -1;  // less than 0: it waits for one

  void created() override;
  void frame() override;
  static void describe(Description& d);

private:
  void takePlace();
  Vec2 home() const;
  Vec2 slot() const;
  float time_ = 0;
};
