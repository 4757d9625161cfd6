#pragma once

#include <deque>

#include "core/map/MapPictures.h"

namespace textmap {

/// Paints all that lies flat into one tile a cell: grounds with their edges, cliffs, walls, forests and flat things.
/// However much is in a cell, drawing it costs one tile.
class AreaPainter {
public:
  AreaPainter(const Area& area, const Legend& legend, MapPictures& pictures);

  struct Frames {
    std::vector<TilePixels> ground, overhead;  // the second is empty for most cells
  };
  Frames paint(int x, int y);

private:
  struct Ground {
    const Item* item;
    const Variants* pictures;
    EdgeShape* edge;
  };
  struct Stamp {
    const Variant* picture;
    int left, top;    // pixels of the area
    int overheadEnd;  // rows of pixels above this one may hide a figure
    bool isTree;
  };

  const Item* wallLike(const Item* wall);
  void rankGrounds();
  void addForest();
  void addFlatThings();
  void addShadow(const CellRect& foot);
  void addStamp(const Stamp& stamp);
  EdgeShape& edgeOf(const Item& item, std::string_view key);
  template <class Test>
  Neighbourhood around(int x, int y, Test test) const;
  TilePixels texture(const Variant& picture, int x, int y);
  TilePixels faceTexture(const Item& wall, int x, int y);
  bool isWallTop(const Item& wall, int x, int y) const;
  bool isForest(int x, int y) const;

  TilePixels paintGrounds(int x, int y);
  void paintCliffs(TilePixels& tile, int x, int y);
  void paintWalls(TilePixels& tile, int x, int y);
  void paintStamps(TilePixels& tile, TilePixels& overhead, int x, int y);

  const Area& area_;
  const Legend& legend_;
  MapPictures& pictures_;
  std::vector<Ground> grounds_;  // the lowest rank first
  std::vector<uint8_t> ranks_;   // by cell: its place in `grounds_`
  std::vector<uint64_t> under_;  // by cell: one bit for each ground that is painted in it
  std::vector<const Item*> walls_, cellWalls_;
  std::vector<std::vector<Stamp>> stamps_;  // by cell
  std::deque<Variant> shadows_;
  std::map<const Item*, EdgeShape> edges_;
  size_t frame_ = 0, frameCount_ = 1;  // of the cell at hand
};

/// Where the lower middle of a thing's picture is, in pixels from the top left of the area.
Step pixelFootOf(const Placement& thing);

}  // namespace textmap
