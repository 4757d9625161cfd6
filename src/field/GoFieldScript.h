#pragma once

#include <string>

#include "core/OrvithMonoBehaviour.h"

/// A door: a trigger that takes the player elsewhere behind a transition. One to a scene that doesn't exist is a wall.
class GoFieldScript : public OrvithMonoBehaviour {
public:
  std::string nextSceneName;
  float nextX = 0, nextY = 0;
  int direct = 0;
  bool noSave = false;                   // stays in this field
  bool noSaveFieldName = false;          // no place is saved or passed on
  bool nextPositionIsSavePoint = false;  // leads to the place that was saved last
  int audioSE = 0;                       // 1: with a sound

  bool isOpen() const;
  void goNextScene();

  void started() override;
  static void describe(Description& d);
};

/// For buttons on a field that lead to a screen.
class GoSceneButtonScript : public OrvithMonoBehaviour {
public:
  std::string sceneName;

  void push();
  static void describe(Description& d);
};
