#pragma once

#include "engine/net/NetworkObject.h"
#include "versus/live/FieldPhotonKansenChipScript.h"

/// A spectator's controller, "FieldPhoton/BattlePhotonKansenCPU": it waits on his tile for the next match of the
/// tile's pair, and opens that battle on his device.
class BattlePhotonKansenCPUScript : public Component, public RoomScript {
public:
  /// The local player's, while he stands on a spectator tile.
  static inline Ref<BattlePhotonKansenCPUScript> myBpkcs;
  static void create(const std::string& playerId, FieldPhotonKansenChipScript& tile);

  /// Only on the owner's device.
  Ref<FieldPhotonKansenChipScript> fpkcs;
  bool kansenFlg = false;

  /// To watch again, he has to step on the tile again.
  void kansenEnd();

  void writeState(ValueList& list) override { list.write(kansenFlg); }
  void readState(ValueList& list) override { list.read(kansenFlg); }
  void frame() override;

private:
  void battleStart();

  /// The battle that was running when he came; it can't be joined.
  Ref<BattlePhotonCPUScript> missed_;
};
