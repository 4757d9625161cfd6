#pragma once

#include "versus/live/FieldPhotonTaisenChipScript.h"

/// A spectator tile, "FieldPhoton/KansenChip": who stands on it watches the battle of its pair of versus tiles.
class FieldPhotonKansenChipScript : public Component {
public:
  Ref<FieldPhotonTaisenChipScript> fptcs1, fptcs2;
  /// The local player stands here, ready to watch. Other devices don't learn of it.
  bool kansenMyFoot = false;

  void updateTileSprite();

  void created() override { tileSpriteRenderer = object().getBelow<SpriteRenderer>(); }
  void frame() override { updateTileSprite(); }
  static void describe(Description& d);

private:
  Ref<SpriteRenderer> tileSpriteRenderer;
};
