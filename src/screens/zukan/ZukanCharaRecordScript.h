#pragma once

#include "screens/zukan/ZukanListScript.h"

/// One slot of the dex.
class ZukanCharaRecordScript : public OrvithMonoBehaviour {
public:
  /// Empty while the creature is unknown.
  std::shared_ptr<CharaBase> chara;
  Ref<ZukanListScript> zls;

  /// A creature that was only met is shown in grey. `place` counts the page's slots from 0.
  void show(const std::string& number, bool isCollected, int place);
  void pushSyousaiButton();
};
