#pragma once

#include "core/look/Look.h"
#include "menu/TutorialBaseScript.h"

/// Guides a new player through choosing the first member, training it and starting.
class BoukenTutorialScript : public TutorialBaseScript {
public:
  /// Creates "TutorialScript" above the screen's board and its popups.
  static Ref<BoukenTutorialScript> build(const look::Screen& screen);

  void tutorialIndexCustomUpdate() override;
};
