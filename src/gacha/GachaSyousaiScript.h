#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "gacha/Draw.h"

/// The popup that lists every entry of a gacha's pool.
class GachaSyousaiScript : public OrvithMonoBehaviour {
public:
  static void open(gacha::Kind kind);

  void closeButtonPush();
};
