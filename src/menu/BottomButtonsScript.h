#pragma once

#include <string>

#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"

/// The bottom bar of every menu scene. It stays still while the screens slide; each scene has its own, which continues
/// from the previous one's state.
class BottomButtonsScript : public OrvithMonoBehaviour {
public:
  static constexpr int CHANGE_TIME_BASE = 16, CHANGE_TIME_BASE_FI = 16;

  /// Puts it on a screen that keeps room for it. The button that leads to `sceneName` is highlighted.
  static Ref<BottomButtonsScript> build(const look::Screen& screen, const std::string& sceneName);

  void push(const std::string& sceneName);
  /// While a scene is built: the one whose bar led to it, if one did.
  static const std::string& opener() { return prevSceneName; }

  void started() override;
  void frame() override;
  static void describe(Description& d) { d.operation("push", &BottomButtonsScript::push); }

private:
  void startSlideOut();
  void startSlideIn();
  /// Moves the board sideways by a part of its width; the mask covers the view as far.
  void slide(float part, const Ref<GameObject>& mask);
  Ref<GameObject> createMask(const char* name);

  bool fadeIning = false, sceneChangeing = false;
  int fadeInTime = CHANGE_TIME_BASE_FI, fadeInTimeCnt = 0, changeTime = CHANGE_TIME_BASE, changeTimeCnt = 0;
  static inline std::string prevSceneName, nextSceneName;
  Ref<GameObject> maskObj, maskObjFI;
};
