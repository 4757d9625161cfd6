#pragma once

#include <memory>

#include "core/art/Drawing.h"
#include "core/map/Area.h"
#include "core/map/EdgeShape.h"
#include "core/map/Legend.h"
#include "engine/map/TileMap.h"

namespace textmap {

inline constexpr float secondsPerFrame = 0.25f;

/// One variant of a picture. "water.2", "water.3" and so on are its later frames.
struct Variant {
  std::string name;  // as sprites know it: "Tiles/Meadow/water"
  int index;         // among the drawings of that name
  std::vector<art::Drawing> frames;

  const art::Drawing& frame(size_t number) const { return frames[number % frames.size()]; }
  /// The part that falls on a cell where the picture repeats over the whole area.
  TilePixels tileAt(int x, int y, size_t number) const;
};

struct Variants {
  std::vector<Variant> all;
  const Variant& at(int x, int y) const { return all[hashOf(x, y) % all.size()]; }
};

/// Finds the pictures that a map names in the art files of its legend.
class MapPictures {
public:
  explicit MapPictures(const Legend& legend) : legend_(legend) {}
  /// Every drawing of a name, or of a list of names.
  const Variants& find(const Value& names);
  /// Of a ground, thing or tile: its `picture`, else its name. A `joined` one takes "fence-ew" between two others.
  const Variant& of(const Item& item, const Area& area, int x, int y);

private:
  std::optional<std::string> fullName(const Value& name) const;

  const Legend& legend_;
  std::map<std::string, Variants> known_;
};

/// The kinds of tiles of one scene and the sheet that they are drawn from.
class SceneTiles {
public:
  SceneTiles() : kinds_(1) {}
  /// The number of a tile that only shows these frames; equal pictures share one.
  uint32_t plain(const std::vector<TilePixels>& frames);
  uint32_t add(engine::TileKind kind);
  std::vector<engine::TileKind::Look> looks(const std::vector<TilePixels>& frames);
  /// The sheet can be loaded by the name in the kinds' looks for as long as one of the kinds lives.
  std::vector<std::shared_ptr<const engine::TileKind>> publish(const std::string& scene) &&;

private:
  std::vector<art::Drawing> drawings_;
  std::unordered_map<std::string, int> frames_;
  std::map<std::vector<int>, uint32_t> plain_;
  std::vector<engine::TileKind> kinds_;
};

}  // namespace textmap
