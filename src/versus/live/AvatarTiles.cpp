// What an avatar does on versus and spectator tiles. It runs for every avatar on every device.
#include "core/status/Field.h"
#include "engine/physics/Contact.h"
#include "model/CharaBox.h"
#include "versus/duel/BattlePhotonKansenCPUScript.h"
#include "versus/live/FieldPhotonManager.h"
#include "versus/live/FieldPhotonTaisenChipScript.h"

void FieldPhotonPlayerScript::contactEnter(const Contact& contact) {
  const auto taisen = contact.get<FieldPhotonTaisenChipScript>();
  const auto kansen = contact.get<FieldPhotonKansenChipScript>();
  if (!taisen && !kansen) return;
  tiles_.push_back(contact.object());
  updateMemberButton();
  taisen ? enterTaisenChip(*taisen) : enterKansenChip(*kansen);
}

/// On a slow line, someone who only crosses a tile can hold it at the moment when another steps on. And he may have
/// opened the menu in the frame in which he came.
void FieldPhotonPlayerScript::contactStay(const Contact& contact) {
  if (awaitedTile_.get() == &contact.object()) enterTaisenChip(*contact.get<FieldPhotonTaisenChipScript>());
}

void FieldPhotonPlayerScript::contactExit(const Contact& contact) {
  if (!std::erase(tiles_, Ref(contact.object()))) return;
  updateMemberButton();
  if (const auto taisen = contact.get<FieldPhotonTaisenChipScript>()) leaveTaisenChip(*taisen);
  if (const auto kansen = contact.get<FieldPhotonKansenChipScript>()) leaveKansenChip(*kansen);
}

/// An avatar that is destroyed hears of no exits. A running match frees its tiles itself, when it ends.
void FieldPhotonPlayerScript::leaveAllChips() {
  for (const auto& tile : std::exchange(tiles_, {})) {
    if (!tile) continue;
    const auto taisen = tile->get<FieldPhotonTaisenChipScript>();
    if (taisen && !taisen->machingFlg) leaveTaisenChip(*taisen);
    if (const auto kansen = tile->get<FieldPhotonKansenChipScript>()) leaveKansenChip(*kansen);
  }
  updateMemberButton();
}

/// The party must not change while it stands on a tile.
void FieldPhotonPlayerScript::updateMemberButton() {
  if (!isMine) return;
  if (!boukenMemberButton) boukenMemberButton = World::find("MemberButton");
  if (boukenMemberButton) boukenMemberButton->setActive(tiles_.empty());
}

void FieldPhotonPlayerScript::enterTaisenChip(FieldPhotonTaisenChipScript& tile) {
  const bool isTaken = tile.isClaimed() && tile.playerId != playerId;
  // Behind a menu his party may still change, and no match can begin.
  const bool waits = isTaken || (isMine && CommonStatus::fieldStop);
  awaitedTile_ = waits ? Ref(tile.object()) : Ref<GameObject>();
  if (waits) return;
  sendMyPhotonTaisenData(tile);
  if (isMine && !BattlePhotonCPUScript::find(playerId)) BattlePhotonCPUScript::create(playerId, playerName);
}

void FieldPhotonPlayerScript::sendMyPhotonTaisenData(FieldPhotonTaisenChipScript& fptcs) {
  if (isMine) setParty(CharaBox::partyString(*boukenMember));
  fptcs.playerId = playerId;
  fptcs.playerName = playerName;
  fptcs.setParty(party());
  if (isMine) fptcs.sentouKanouFlg = true;
  FieldPhotonManager::sendablePlayerInfo = true;
}

void FieldPhotonPlayerScript::leaveTaisenChip(FieldPhotonTaisenChipScript& tile) {
  if (tile.playerId == playerId || tile.playerId == "end" || tile.playerId.empty()) tile.release();
  if (!isMine) return;
  // Also where the tile's owner has given it to someone else.
  tile.sentouKanouFlg = false;
  if (const auto controller = BattlePhotonCPUScript::find(playerId)) controller->close();
}

void FieldPhotonPlayerScript::enterKansenChip(FieldPhotonKansenChipScript& tile) {
  if (isMine) BattlePhotonKansenCPUScript::create(playerId, tile);
}

void FieldPhotonPlayerScript::leaveKansenChip(FieldPhotonKansenChipScript& tile) {
  if (!isMine) return;
  tile.kansenMyFoot = false;
  const auto spectator = BattlePhotonKansenCPUScript::myBpkcs;
  if (spectator && spectator->fpkcs.get() == &tile) spectator->kansenEnd();
}
