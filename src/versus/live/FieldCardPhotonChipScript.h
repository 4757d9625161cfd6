#pragma once

#include <string>

#include "engine/Engine.h"
#include "engine/net/NetworkObject.h"

/// The card tile, "FieldPhoton/CardChip". Its owner shares one player id with the room.
class FieldCardPhotonChipScript : public Component, public RoomScript {
public:
  std::string playerId;

  void writeState(ValueList& list) override { list.write(playerId); }
  void readState(ValueList& list) override { list.read(playerId); }
  void created() override;
};
