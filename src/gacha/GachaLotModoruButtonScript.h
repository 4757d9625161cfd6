#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "core/look/Primitives.h"

/// The way back from a result scene. It uploads both server copies first.
class GachaLotModoruButtonScript : public OrvithMonoBehaviour {
public:
  static Ref<GameObject> build(look::Parent parent, look::Area area);

  void pushModoruButton();

private:
  static void saveAndGo();
};
