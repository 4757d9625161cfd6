#include "versus/live/RoomTile.h"

#include "engine/physics/Collider.h"
#include "versus/live/FieldPhotonPlayerScript.h"

static constexpr int firstId = 1000;  // lower ids are given by hand

void roomTile::build(GameObject& root, const std::string& picture) {
  root.layer = FieldPhotonPlayerScript::sensorLayer;
  root.add<SpriteRenderer>()->sprite = sprites::get("Tiles/Lounge/" + picture);
  const auto box = root.add<BoxCollider>();
  box->trigger = true;
  // With the avatar's foot it fills the cell: nobody stands on two tiles.
  box->size = {0.68f, 0.68f};
}

void roomTile::addNetworkObject(GameObject& root) { root.add<NetworkObject>()->sceneId = firstId; }

void roomTile::share(GameObject& tile) {
  constexpr int span = 1024;
  const Vec3 place = tile.worldPosition();
  const int column = int(std::floor(place.x)) & (span - 1), row = int(std::floor(place.y)) & (span - 1);
  tile.get<NetworkObject>()->sceneId = firstId + row * span + column;
}
