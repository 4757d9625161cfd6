#pragma once

#include "core/OrvithMonoBehaviour.h"

/// The "give up" command, which is called by what it means in this battle.
class BattleGiveupButtonScript : public OrvithMonoBehaviour {
public:
  void push();
  void created() override;
};

/// Asks whether that is meant.
class GiveupPopupButtonScript : public OrvithMonoBehaviour {
public:
  void yes();
  void no();
  void created() override;
};
