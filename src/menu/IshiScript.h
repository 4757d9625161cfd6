#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "core/look/Screens.h"

/// The stone counter, on the object "Ishi".
class IshiScript : public OrvithMonoBehaviour {
public:
  /// At the right end of the screen's header.
  static void build(const look::Screen& screen);
  /// Updates the scene's counter, if it has one.
  static void refresh();

  void updateIshiNum();
  void started() override;
};
