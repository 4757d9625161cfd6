#pragma once

#include "core/FieldEvent.h"
#include "core/OrvithMonoBehaviour.h"

/// Ties a screen to the event that opened it. The event also goes on when the screen is simply destroyed, so a screen
/// needs no closing code for events.
class FieldEventCreatePrafabParamScript : public OrvithMonoBehaviour {
public:
  /// The screen's root; unset: this object.
  Ref<GameObject> prefabParent;
  Ref<FieldControl> fieldControl;
  Ref<FieldNpcScript> fieldNpcScript;
  std::shared_ptr<FieldEvent> fieldEvent;

  void destoryPrefabAndEventEnd();
  void destoryPrefab();

  void destroyed() override;
  static void describe(Description& d);

private:
  void endEvent();
};
