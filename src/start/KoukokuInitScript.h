#pragma once

#include "core/OrvithMonoBehaviour.h"

/// The second scene: prepares the adverts and waits for the server's time.
class KoukokuInitScript : public OrvithMonoBehaviour {
public:
  int sceneChangeTime = 10, sceneChangeTimeCnt = 0;

  void started() override;
  void frame() override;
};
