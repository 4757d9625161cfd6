#pragma once

#include "engine/Engine.h"
#include "engine/draw/Renderer.h"
#include "versus/live/PartyTexts.h"

/// One of a pair of versus tiles, "FieldPhoton/TaisenChip". An avatar that steps on it claims it with its party.
class FieldPhotonTaisenChipScript : public Component, public PartyTexts {
public:
  // Authored.
  Ref<FieldPhotonTaisenChipScript> enemyChip;
  int64_t override_chara_lv = 100;
  bool isDisableHosei = false;

  /// "empty", the claimant's public id, or "end" after a match.
  std::string playerId = "empty";
  /// The claimant whom the tile's owner has confirmed.
  std::string beforePlayId = "empty";
  std::string playerName = "no name";
  bool machingFlg = false, battleInFlg = false, sentouKanouFlg = false;

  bool isClaimed() const { return !playerId.empty() && playerId != "empty" && playerId != "end"; }
  void updateTileSprite();

  void created() override;
  void frame() override { updateTileSprite(); }
  static void describe(Description& d);

private:
  Ref<SpriteRenderer> tileSpriteRenderer;
};
