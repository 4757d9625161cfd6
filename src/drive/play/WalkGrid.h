#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/Engine.h"
#include "engine/physics/Convex.h"

class FieldControl;
namespace engine {
class Collider;
class TileLayer;
struct Cell;
}  // namespace engine

/// The field as it is now, sampled every quarter tile: what would happen to the player with the middle of his collider
/// at each point.
class WalkGrid {
public:
  static constexpr float spacing = 0.25f;
  static constexpr int none = -1;

  struct Node {
    bool isBlocked = false, isIce = false;
    /// Well inside `door`; otherwise he might or might not touch it.
    bool isInDoor = false;
    int8_t ledge = none;    // the direction in which it is jumped
    int8_t current = none;  // the direction of one that is too strong to walk against
    uint8_t cost = 0;       // on top of the step
    int16_t door = none;
  };
  struct Door {
    Ref<GameObject> object;  // none for a tile
    std::string scene;       // empty within the field
    Vec2 arrival;            // of the player, within the field
    Vec2 middle;
  };

  explicit WalkGrid(FieldControl& player);

  size_t size() const { return nodes_.size(); }
  const Node& operator[](int index) const { return nodes_[size_t(index)]; }
  const std::vector<Door>& doors() const { return doors_; }
  Vec2 pointOf(int index) const;
  /// The outermost nodes are blocked, so every free one has four neighbours.
  int neighbour(int index, int direct) const;
  /// The nearest node on which he can stand, within half a tile; else `none`.
  int standingNode(Vec2 point) const;
  void forNodesIn(const Box& box, const std::function<void(int)>& visit) const;

  /// From the player's place to the middle of his collider.
  Vec2 bodyOffset() const { return bodyOffset_; }
  /// The points at which his collider, or his foot, comes nearer to the box than `margin`.
  Box touchedByBody(const Box& box, float margin) const;
  Box touchedByFoot(const Box& box, float margin) const;
  /// Can he go straight from one point to the other?
  bool isClear(Vec2 from, Vec2 to) const;
  /// How far he can go that way before something solid may stop him, and before it surely does, if he is up to `doubt`
  /// beside that line.
  std::pair<float, float> roomAhead(Vec2 from, int direct, float doubt) const;
  /// The node at a point; the point must lie on the grid.
  int nodeAt(Vec2 point) const;

private:
  void addLayer(const TileLayer& layer, bool isSolid);
  void addSolidTile(const Box& box, const GameObject* behaviours);
  void addGroundTile(const Box& box, const GameObject& behaviours);
  void addCollider(const Collider& collider);
  void addSolid(const Box& box, int nearCost);
  void addDoor(const Box& box, Door door);
  void addCost(const Box& points, int cost);
  template <class Change>
  void change(const Box& points, Change apply);

  Vec2 bodyOffset_, bodyHalf_, footOffset_, footHalf_;
  float speed_;
  Vec2 origin_;
  int width_ = 0, height_ = 0;
  std::vector<Node> nodes_;
  std::vector<Door> doors_;
  std::vector<Box> solids_;
};
