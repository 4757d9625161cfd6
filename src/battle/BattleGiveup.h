#pragma once

#include "core/OrvithMonoBehaviour.h"

/// The "give up" command; its label depends on the battle mode.
class BattleGiveupButtonScript : public OrvithMonoBehaviour {
public:
  void push();
  void created() override;
};

/// The confirmation popup.
class GiveupPopupButtonScript : public OrvithMonoBehaviour {
public:
  void yes();
  void no();
  void created() override;
};
