#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "gacha/Draw.h"

/// The button that lists every entry of a gacha's pool.
class GachaSyousaiButtonScript : public OrvithMonoBehaviour {
public:
  gacha::Kind kind;

  void push();

private:
  void openGachaSyousaiPopup() const;
};
