#pragma once

#include "core/OrvithMonoBehaviour.h"

/// Shows circles and stars at touches, if that setting is on.
class TouchEffectScript : public OrvithMonoBehaviour {
public:
  static constexpr int CREATE_EFFECT_TYPE_TOUCH = 0, CREATE_EFFECT_TYPE_TOUCHING = 1, CREATE_EFFECT_TYPE_RELEASE = 2;

  /// So many frames of a held finger pass between two stars.
  int createEffectBufTime = 6, createEffectBufTimeCnt = 0;

  void createEffect(int type);
  static void loadSetting();
  /// A canvas above everything, with the script on it.
  static void addTo(GameObject& root);

  void created() override { loadSetting(); }
  void started() override;
  void frame() override;
  static void describe(Description& d);
};
