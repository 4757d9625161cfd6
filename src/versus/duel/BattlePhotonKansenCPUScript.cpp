/*
 * Opens a battle on a spectator's device when the pair he watches starts one. create() ties a
 * controller to the tile, frame() checks both seats until they are ready, and kansenEnd() frees
 * the tile and destroys the controller.
 */
#include "versus/duel/BattlePhotonKansenCPUScript.h"

#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "engine/net/RoomClient.h"
#include "field/FieldPause.h"

static const DefineTemplate controller("FieldPhoton/BattlePhotonKansenCPU", [](GameObject& root) {
  root.add<NetworkObject>();
  root.add<BattlePhotonKansenCPUScript>();
});

void BattlePhotonKansenCPUScript::create(const std::string& playerId, FieldPhotonKansenChipScript& tile) {
  // Between two seats, the next may be entered before the last is left.
  if (myBpkcs) myBpkcs->kansenEnd();
  const auto made = RoomClient::game().create("FieldPhoton/BattlePhotonKansenCPU",
                                              {CommonStatus::playerX, CommonStatus::playerY, CommonStatus::playerZ});
  if (!made) return;
  made->setName("BattlePhotonKansenCPU_" + playerId);
  myBpkcs = made->get<BattlePhotonKansenCPUScript>();
  myBpkcs->fpkcs = tile;
  tile.kansenMyFoot = true;
  // Stays empty when no battle is running yet, so the coming one can be watched from its start.
  if (const auto near = tile.fptcs1->getBpcs(); near && near->battleStarted) myBpkcs->missed_ = near;
}

void BattlePhotonKansenCPUScript::frame() {
  if (!fpkcs || !fpkcs->kansenMyFoot || kansenFlg || !fieldRuns()) return;
  const FieldPhotonTaisenChipScript &near = *fpkcs->fptcs1, &far = *fpkcs->fptcs2;
  // As long as the near seat has the controller of the missed battle, nothing opens; a new
  // controller there stands for the next match.
  if (!near.machingFlg || !near.isReady() || !far.isReady() || near.getBpcs() == missed_) return;
  battleStart();
}

void BattlePhotonKansenCPUScript::battleStart() {
  kansenFlg = true;
  fpkcs->fptcs1->openBattle(true);
}

void BattlePhotonKansenCPUScript::kansenEnd() {
  kansenFlg = false;
  if (fpkcs) fpkcs->kansenMyFoot = false;
  myBpkcs = {};
  object().destroy();
}
