#pragma once

#include <functional>

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"

/// "Keihin/KeihinKoukanPopup": the prizes that one of the tower's four sellers gives for battle points.
class KeihinKoukanPopupScript : public OrvithMonoBehaviour {
public:
  struct KeihinItem {
    int shopType;
    const char* itemClassName;
    int Bp;
    /// The most that a player may own.
    int MaxSyojiNum = 999;
  };

  // The opener sets these two.
  int KeihinShopType = 0;
  std::function<void()> closeedAct;

  Ref<Text> myBPText;
  Ref<GameObject> keihinList;

  void bpTextRefresh();
  void close();

  void started() override;
};
