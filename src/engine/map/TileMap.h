#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/GameObject.h"
#include "engine/Json.h"
#include "engine/physics/Convex.h"

namespace engine {

class TileLayer;

/// A component with its authored fields.
struct MapPart {
  std::string name;  // that the author gave it
  std::string type;
  json fields;
};

/// A stored tile is its number and, in the upper bits, how it is mirrored.
namespace tile {
constexpr uint32_t mirrorX = 1u << 31, mirrorY = 1u << 30, swapXY = 1u << 29, number = (1u << 28) - 1;
}

/// What all tiles of one number have in common.
struct TileKind {
  std::vector<Convex> shapes;  // in its cell, from (0, 0) at the lower left to (1, 1)
  bool isWhole = true;         // without shapes of its own: the whole cell is closed

  /// The shapes of a stored tile of this kind.
  std::vector<Convex> shapesOf(uint32_t tile) const;
  std::vector<MapPart> behaviours;

  /// One after the other, each for its time; a single one stands still.
  struct Look {
    std::string picture;
    int frame;
    float seconds = 0;
  };
  std::vector<Look> looks;
};

/// The parent of the tile layers of a map. Below it stands one object for each kind of tile that has behaviours, so
/// their state belongs to the kind.
class TileMap : public Component {
public:
  std::vector<std::shared_ptr<const TileKind>> kinds;  // by tile number; some may be missing

  const TileKind* kind(int tile) const;
  /// The object with the behaviours of a tile, made when first asked for; none for a tile without any.
  Ref<GameObject> behaviours(int tile);
  Ref<TileLayer> layer(std::string_view name) const;

private:
  std::vector<Ref<GameObject>> holders_;
};

/// A part of a tile's meaning.
class TileBehaviour : public Component {
public:
  /// Cell (x, y) covers the square from (x, y) to (x + 1, y + 1) of this object's space.
  GameObject& map() const;
};

}  // namespace engine
