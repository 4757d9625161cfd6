#pragma once

#include "engine/Engine.h"
#include "engine/draw/Renderer.h"
#include "versus/duel/BattlePhotonCPUScript.h"
#include "versus/live/PartyTexts.h"

/// One of a pair of versus tiles, "FieldPhoton/TaisenChip". An avatar that steps on it claims it with its party.
/// The tile's owner in the room confirms the claim. When both are confirmed, the two devices agree on the match: it
/// opens on both or on neither.
class FieldPhotonTaisenChipScript : public Component, public RoomScript, public PartyTexts {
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
  /// The claimant's match has started.
  bool machingFlg = false;
  /// The local player's claim is fresh and may start a battle. Others' steps, which arrive late, don't change it.
  bool sentouKanouFlg = false;
  /// The battle was cut off; the player is told when the field is back.
  bool tellsOfDisconnection = false;

  bool isClaimed() const { return isId(playerId); }
  /// The claimant's battle controller, if it has come.
  Ref<BattlePhotonCPUScript> getBpcs() const { return BattlePhotonCPUScript::find(playerId); }
  /// The claim is confirmed, and the claimant's own avatar and controller back it.
  bool isReady() const;
  /// That player's avatar stands here.
  bool isHeldBy(const std::string& id) const;
  void release();
  /// Opens the pair's battle on this device, with this tile's party on the near side. Both tiles are ready.
  void openBattle(bool isWatched);
  /// The local player's match on this tile is over.
  void taisenEnd(const std::string& opponentId);
  void updateTileSprite();

  void writeState(ValueList& list) override;
  void readState(ValueList& list) override;
  void created() override;
  void frame() override;
  static void describe(Description& d);

private:
  static bool isId(const std::string& id) { return !id.empty() && id != "empty" && id != "end"; }
  /// The claimant owns the tile in the room.
  bool isClaimants() const;
  void confirmOverdueClaim();
  void prepareMatch();
  bool canStart() const;
  void answer(const Ref<BattlePhotonCPUScript>& opponent);
  void taisenStart();
  void chipEnd();

  Ref<SpriteRenderer> tileSpriteRenderer;
  /// Sends between two confirmations.
  int updateIdTime = 0, updateIdTimeCnt = 0;
  int emptySendCnt = 0;
  int unconfirmedFrames_ = 0;
  /// The local player's controller while he is ready here, and the one whose key it has answered.
  Ref<BattlePhotonCPUScript> own_, opponent_;
  bool isHeld_ = false;
  int awaitedFrames_ = 0;
};
