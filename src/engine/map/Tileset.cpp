/*
 * Builds the kinds of a tileset, starting from a closed cell with the frame of the tile's number.
 * A first pass over the listed tiles reads behaviours, shapes and named pictures, a second the
 * animations. They are apart because an animation step takes the picture of another tile, which
 * may come later in the list.
 */
#include "engine/map/Tileset.h"

#include "engine/Numbers.h"
#include "engine/map/MapFile.h"

namespace engine {
namespace {

std::string pictureOf(const json& tileset) {
  const std::string image = tileset.value("image", "");
  const auto art = image.rfind("art/");
  // "../art/Tiles/Meadow.png" gives "Tiles/Meadow". Without a dot the unsigned length wraps to a
  // huge one, and substr takes the rest.
  return art == std::string::npos ? "" : image.substr(art + 4, image.rfind('.') - art - 4);
}

/// "name#index", or a name for its first frame.
TileKind::Look lookNamed(const std::string& text) {
  const auto hash = text.rfind('#');
  if (hash == std::string::npos) return {text, 0};
  const auto frame = numbers::readInt(std::string_view(text).substr(hash + 1));
  if (!frame) throw std::runtime_error("no picture can be called " + text);
  return {text.substr(0, hash), *frame};
}

void readTile(const json& tile, const MapProperties& properties, Vec2 size, TileKind& kind) {
  kind.behaviours = properties.parts;
  const auto group = tile.find("objectgroup");
  if (group == tile.end()) return;
  // Read with the tile as unit and height 1, so shapes lie within 0 to 1. In a 16-pixel tile, a
  // rectangle at y 8 and 8 high has its middle at 0.25, the lower half.
  std::vector<Convex> shapes;
  for (const json& object : group->at("objects"))
    for (const Convex& part : MapShape::read(object, size, 1).convexParts()) shapes.push_back(part);
  // A group with nothing but points or lines gives no parts, and the tile stays closed as a whole.
  if (!shapes.empty()) kind.shapes = shapes, kind.isWhole = false;
}

}  // namespace

std::vector<std::shared_ptr<const TileKind>> readTileset(const json& tileset) {
  const Vec2 size{tileset.at("tilewidth"), tileset.at("tileheight")};
  const auto count = tileset.at("tilecount").get<size_t>();
  // Checked before `count` decides how much is allocated.
  if (size.x <= 0 || size.y <= 0 || count > 100000) throw std::runtime_error("a tileset of impossible size");
  TileKind plain;
  plain.shapes = {Convex::box({0, 0}, {1, 1})};
  std::vector<TileKind> kinds(count, plain);
  const std::string picture = pictureOf(tileset);
  std::vector<TileKind::Look> stills;
  for (size_t i = 0; i < count; i++) stills.push_back({picture, int(i)});

  const json tiles = tileset.value("tiles", json::array());
  for (const json& tile : tiles) {
    const size_t number = tile.at("id");
    const MapProperties properties(tile);
    readTile(tile, properties, size, kinds.at(number));
    if (const std::string named = properties.text("picture"); !named.empty()) stills.at(number) = lookNamed(named);
  }
  for (size_t i = 0; i < count; i++) kinds[i].looks = {stills[i]};
  for (const json& tile : tiles) {
    const auto animation = tile.find("animation");
    if (animation == tile.end()) continue;
    auto& looks = kinds.at(tile.at("id")).looks;
    looks.clear();
    for (const json& step : *animation) {
      looks.push_back(stills.at(step.at("tileid")));
      // Milliseconds become seconds, 100 to 0.1. The minimum keeps the length of an animation
      // above zero, without which frameAt would stay at its first look.
      looks.back().seconds = std::max(step.at("duration").get<float>() / 1000, 0.001f);
    }
  }
  std::vector<std::shared_ptr<const TileKind>> result;
  // Index 0 is a real tile here, while TileMap::kind has nothing for 0, so these can't become a
  // map's `kinds` without a shift.
  for (TileKind& kind : kinds) result.push_back(std::make_shared<const TileKind>(std::move(kind)));
  return result;
}

}  // namespace engine
