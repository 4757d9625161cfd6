#pragma once

#include <map>
#include <set>

#include "engine/map/MapFile.h"

namespace engine {

/// Makes the objects of a map: first all of them, then their fields, since these may mean any object.
class MapBuilder {
public:
  explicit MapBuilder(const MapFile& file) : file_(file) {}
  void build();

private:
  void addMapParts();
  void addTileMap();
  void addTiles(const MapTiles& layer);
  void addObjects(const MapObjects& layer);
  void addObject(const MapObject& object, const MapObjects& layer, const Ref<GameObject>& box);
  void giveShape(const MapObject& object, GameObject& made);
  void givePicture(const MapObject& object, GameObject& made);
  void givePictureShapes(const MapObject& object, const TileKind& kind, GameObject& made);
  void giveBody(const MapProperties& properties, GameObject& made);
  /// The component of the template that is meant, or a new one.
  void give(GameObject& object, const MapPart& part);
  Component* known(const Ref<GameObject>& top, const ComponentType& type) const;
  void writeAll();

  const MapFile& file_;
  Ref<GameObject> base_;
  Ref<TileMap> tileMap_;
  int tileLayers_ = 0;
  std::map<int, Ref<GameObject>> objects_;  // by the editor's id
  std::set<const Component*> given_;
  std::vector<std::pair<Ref<Component>, const MapPart*>> parts_;
};

}  // namespace engine
