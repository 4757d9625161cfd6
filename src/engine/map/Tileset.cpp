#include "engine/map/Tileset.h"

#include "engine/map/MapFile.h"

namespace engine {
namespace {

std::string pictureOf(const json& tileset) {
  const std::string image = tileset.value("image", "");
  const auto art = image.rfind("art/");
  const auto begin = art == std::string::npos ? image.rfind('/') + 1 : art + 4;
  return image.substr(begin, image.rfind('.') - begin);
}

void readTile(const json& tile, Vec2 size, TileKind& kind) {
  if (const auto group = tile.find("objectgroup"); group != tile.end()) {
    std::vector<Convex> shapes;
    for (const json& object : group->at("objects"))
      for (const Convex& part : MapShape::read(object, size, 1).convexParts()) shapes.push_back(part);
    if (!shapes.empty()) kind.shapes = shapes, kind.isWhole = false;
  }
  kind.behaviours = MapProperties(tile).parts;
  if (const auto animation = tile.find("animation"); animation != tile.end()) {
    kind.looks.clear();
    for (const json& look : *animation)
      kind.looks.push_back({look.at("tileid"), std::max(look.at("duration").get<float>() / 1000, 0.001f)});
  }
}

}  // namespace

std::vector<std::shared_ptr<const TileKind>> readTileset(const json& tileset) {
  const Vec2 size{tileset.at("tilewidth"), tileset.at("tileheight")};
  const auto count = tileset.at("tilecount").get<size_t>();
  if (size.x <= 0 || size.y <= 0 || count > 100000) throw std::runtime_error("a tileset of impossible size");
  TileKind plain;
  plain.picture = pictureOf(tileset);
  plain.shapes = {Convex::box({0, 0}, {1, 1})};
  std::vector<TileKind> kinds(count, plain);
  for (size_t i = 0; i < count; i++) kinds[i].looks = {{int(i), 0}};
  for (const json& tile : tileset.value("tiles", json::array())) readTile(tile, size, kinds.at(tile.at("id")));
  std::vector<std::shared_ptr<const TileKind>> result;
  for (TileKind& kind : kinds) result.push_back(std::make_shared<const TileKind>(std::move(kind)));
  return result;
}

}  // namespace engine
