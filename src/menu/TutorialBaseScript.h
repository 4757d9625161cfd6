#pragma once

#include <string>
#include <vector>

#include "core/OrvithMonoBehaviour.h"
#include "engine/ui/Button.h"

/// Guides a new player through a screen, one step at a time. It removes itself when the tutorial is over.
class TutorialBaseScript : public OrvithMonoBehaviour {
public:
  /// The save key of the "finished" flag.
  std::string tutorialSaveKey;
  /// Switched off while it runs.
  std::vector<Ref<Button>> disableButtons;
  /// The steps in their order; empty entries don't count.
  std::vector<Ref<GameObject>> tutorialGameObjs;
  bool tutorialEndFlg = false;
  int tutorialIndex = 0, beforeTutorialIndex = 0;

  void init();
  bool checkTutorialEnd() const { return tutorialEndFlg; }
  void updateTutorialIndex();
  void initButtons();
  void updateTutorialGameObj();
  void nextTutorialGameObj();
  /// Chooses the step, in every frame.
  virtual void tutorialIndexCustomUpdate() {}

  void started() override;
  void frame() override;
  static void describe(Description& d);
};

/// Points at the buttons of the bottom bar.
class BottomMenuTutorialScript : public TutorialBaseScript {
public:
  void tutorialIndexCustomUpdate() override;
  static void describe(Description& d) { TutorialBaseScript::describe(d); }
};
