/*
 * Samples the field once, in the constructor, into nodes that tell what the player meets with the
 * centre of his body there. Each box on the field is widened by half the size of his body or foot,
 * so that he can be treated as a point, and is then stamped onto the nodes it covers as a block, a
 * cost, a ledge, a current or a door. The boxes of solid things are also kept in solids_, from
 * which isClear and roomAhead answer exactly, between the nodes. Nothing is updated later, so a
 * changed field needs a new grid.
 */
#include "drive/play/WalkGrid.h"

#include "engine/map/TileCollider.h"
#include "engine/physics/Physics.h"
#include "field/FieldControl.h"
#include "field/FieldNpcScript.h"
#include "field/GoFieldScript.h"
#include "field/menu/WarpPopupScript.h"
#include "field/objects/FieldEnemyScript.h"
#include "field/objects/ObjectParts.h"
#include "field/tiles/TileScripts.h"

namespace {

// He follows a line only to within half a step, so the way keeps this far from what he should not touch.
constexpr float clearance = 0.12f;
constexpr float wallGap = 0.01f;

// On top of a step, which costs 2.
constexpr int besideWall = 1, inGrass = 1, inCurrent = 4, throughBreakable = 6, besideObject = 12, inHarm = 40;

Box grown(const Box& box, Vec2 by) { return {box.low - by, box.high + by}; }

}  // namespace

WalkGrid::WalkGrid(FieldControl& player) : speed_(std::abs(player.baseSpdX)) {
  const Box body = player.get<Collider>()->bounds(), foot = player.playerFootAtari->get<Collider>()->bounds();
  bodyOffset_ = body.centre() - player.object().worldPosition().xy();
  bodyHalf_ = body.size() / 2;
  footOffset_ = foot.centre() - body.centre();
  footHalf_ = foot.size() / 2;

  Box all;
  all.add(body.centre(), 1);
  for (const auto& layer : World::all<TileLayer>()) {
    const Cell low = layer->low();
    all.add(layer->middle(low).xy(), 0.5f);
    all.add(layer->middle({low.x + layer->width() - 1, low.y + layer->height() - 1}).xy(), 0.5f);
  }
  origin_ = {std::floor(all.low.x), std::floor(all.low.y)};
  // One more point than there are gaps: a span of 10 has 40 gaps and 41 nodes.
  width_ = int((all.high.x - origin_.x) / spacing) + 1;
  height_ = int((all.high.y - origin_.y) / spacing) + 1;
  nodes_.assign(size_t(width_ * height_), {.isBlocked = true});
  // Opens the inside and leaves the rim blocked. The box is drawn in by half a gap, so of 41 nodes
  // in a row it covers 1 to 39.
  change(grown({origin_, pointOf(int(size()) - 1)}, Vec2{spacing, spacing} / -2), [](Node& node) { node = {}; });

  for (const auto& collider : World::all<Collider>()) {
    GameObject& object = collider->object();
    if (object.getUpwards<FieldControl>() || !Physics::collide(object.layer, player.object().layer)) continue;
    if (const auto layer = object.get<TileLayer>())
      addLayer(*layer, !collider->trigger);
    else
      addCollider(*collider);
  }
}

// Nodes

Vec2 WalkGrid::pointOf(int index) const {
  return origin_ + Vec2{float(index % width_), float(index / width_)} * spacing;
}

// The result isn't checked: from a node on the rim it may wrap into another row or leave the grid.
int WalkGrid::neighbour(int index, int direct) const {
  const Vec2 way = direction::vector(direct);
  return index + int(way.x) + int(way.y) * width_;
}

// Visits the nodes inside the box or on its edge, cut off at the rim. With the origin at 0, a box
// from 0.3 to 0.9 holds the nodes 2 and 3, at 0.5 and 0.75; one that fits between two nodes visits
// none.
void WalkGrid::forNodesIn(const Box& box, const std::function<void(int)>& visit) const {
  const Vec2 low = (box.low - origin_) / spacing, high = (box.high - origin_) / spacing;
  const int left = std::max(int(std::ceil(low.x)), 0), right = std::min(int(std::floor(high.x)), width_ - 1);
  const int bottom = std::max(int(std::ceil(low.y)), 0), top = std::min(int(std::floor(high.y)), height_ - 1);
  for (int y = bottom; y <= top; y++)
    for (int x = left; x <= right; x++) visit(y * width_ + x);
}

template <class Change>
void WalkGrid::change(const Box& points, Change apply) {
  forNodesIn(points, [&](int index) { apply(nodes_[size_t(index)]); });
}

int WalkGrid::standingNode(Vec2 point) const {
  int best = none;
  forNodesIn(grown({point, point}, {0.5f, 0.5f}), [&](int index) {
    if ((*this)[index].isBlocked || (*this)[index].ledge != none) return;
    if (best == none || (pointOf(index) - point).length() < (pointOf(best) - point).length()) best = index;
  });
  return best;
}

Box WalkGrid::touchedByBody(const Box& box, float margin) const { return grown(box, bodyHalf_ + Vec2{margin, margin}); }

// A node stands for the middle of the body, so the box is moved against the foot's offset: for a
// foot 0.3 below the middle it goes up by 0.3.
Box WalkGrid::touchedByFoot(const Box& box, float margin) const {
  return grown({box.low - footOffset_, box.high - footOffset_}, footHalf_ + Vec2{margin, margin});
}

// Tests the rectangle around both ends, so a slanting line is refused for anything in its corners
// too. Merely touching a solid is allowed. Cliffs, wandering people and tiles he can break are not
// in solids_ and don't count here.
bool WalkGrid::isClear(Vec2 from, Vec2 to) const {
  Box line;
  line.add(from);
  line.add(to);
  const Box swept = grown(line, bodyHalf_);
  return std::ranges::none_of(solids_, [&](const Box& solid) {
    return swept.low.x < solid.high.x && swept.high.x > solid.low.x && swept.low.y < solid.high.y &&
           swept.high.y > solid.low.y;
  });
}

std::pair<float, float> WalkGrid::roomAhead(Vec2 from, int direct, float doubt) const {
  const bool isAcross = direction::isHorizontal(direct);
  const Vec2 way = direction::vector(direct);
  constexpr float endless = std::numeric_limits<float>::max();
  float sure = endless, possible = endless;
  for (const Box& solid : solids_) {
    // `ahead` is the gap between his front and the solid; `aside` is negative by as much as they
    // overlap sideways. With half sizes of 0.4 and 0.5, a solid 2 ahead and 0.8 aside gives 1.1
    // and -0.1: at a doubt of 0.2 it may stop him, but not surely.
    const Vec2 apart = solid.centre() - from, reach = solid.size() / 2 + bodyHalf_;
    const float ahead = apart.x * way.x + apart.y * way.y - (isAcross ? reach.x : reach.y);
    const float aside = isAcross ? std::abs(apart.y) - reach.y : std::abs(apart.x) - reach.x;
    // A slight overlap still counts as ahead, with no room left; what lies further back is passed
    // over.
    if (ahead < -2 * clearance || aside > doubt) continue;
    possible = std::min(possible, std::max(ahead, 0.0f));
    if (aside < -doubt) sure = std::min(sure, std::max(ahead, 0.0f));
  }
  return {possible, sure};
}

int WalkGrid::nodeAt(Vec2 point) const {
  const Vec2 place = (point - origin_) / spacing;
  return int(std::round(place.x)) + int(std::round(place.y)) * width_;
}

// What is on the field

void WalkGrid::addLayer(const TileLayer& layer, bool isSolid) {
  for (int y = 0; y < layer.height(); y++)
    for (int x = 0; x < layer.width(); x++) {
      const Cell cell{layer.low().x + x, layer.low().y + y};
      if (layer.at(cell) == 0) continue;
      const auto behaviours = layer.map().behaviours(layer.at(cell));
      const Vec2 corner = layer.middle(cell).xy() - Vec2{0.5f, 0.5f};
      for (const Convex& shape : layer.shapes(layer.stored(cell))) {
        // The shape's bounds are taken, so a slanted tile counts as its whole rectangle.
        const Box box{corner + shape.bounds().low, corner + shape.bounds().high};
        if (isSolid)
          addSolidTile(box, behaviours.get());
        else if (behaviours)
          addGroundTile(box, *behaviours);
      }
    }
}

void WalkGrid::addSolidTile(const Box& box, const GameObject* behaviours) {
  if (!behaviours) return addSolid(box, besideWall);
  if (const auto ledge = behaviours->get<CharaJumpMoveTileScript>()) {
    // A ledge is not blocked, since he can jump it, but it joins solids_ so that no straight walk
    // leads across.
    change(touchedByBody(box, wallGap), [&](Node& node) { node.ledge = int8_t(ledge->moveDirect); });
    addCost(touchedByBody(box, clearance), besideObject);
    solids_.push_back(box);
    return;
  }
  // Passable at a price if it needs no item or he owns it; otherwise it goes on to be a wall.
  if (const auto rock = behaviours->get<BreakableTileScript>())
    if (rock->breakItemClassName.empty() || objectParts::ownsItem(rock->breakItemClassName))
      return addCost(touchedByBody(box, clearance), throughBreakable);
  addSolid(box, behaviours->get<GoSceneTileScript>() ? besideObject : besideWall);
}

void WalkGrid::addGroundTile(const Box& box, const GameObject& behaviours) {
  const Box under = touchedByFoot(box, 0), near = touchedByFoot(box, clearance);
  if (const auto status = behaviours.get<StatusTileScript>(); status && status->cliff)
    change(near, [](Node& node) { node.isBlocked = true; });
  if (behaviours.get<IceTileScript>()) {
    change(under, [](Node& node) { node.isIce = true; });
    addCost(near, besideWall);
  }
  if (const auto current = behaviours.get<CharaMoveTileScript>()) {
    // At a speed of 4, a current above about 2.13 is strong. A weaker one costs something but
    // leaves no direction on the node.
    const bool isStrong = current->moveSpd * 1.5f > speed_ * 0.8f;
    addCost(near, isStrong ? inHarm : inCurrent);
    if (isStrong) change(under, [&](Node& node) { node.current = int8_t(current->moveDirect); });
  }
  if (behaviours.get<DamageTileScript>()) addCost(touchedByBody(box, clearance), inHarm);
  if (behaviours.get<FieldEncountTileScript>()) addCost(under, inGrass);
  if (const auto door = behaviours.get<GoFieldTileScript>()) addDoor(box, {{}, door->nextSceneName, {}, box.centre()});
}

void WalkGrid::addCollider(const Collider& collider) {
  GameObject& object = collider.object();
  const Box box = collider.bounds();
  if (!collider.trigger) {
    // Who wanders will make way.
    const auto npc = object.get<FieldNpcScript>();
    if (npc && npc->walkUpdateTime != 0) return addCost(touchedByBody(box, 2 * clearance), inHarm);
    return addSolid(box, besideObject);
  }
  // With noSave the scene stays empty, which marks a door within the field; then `arrival` is what
  // counts.
  if (const auto door = object.get<GoFieldScript>())
    addDoor(box, {object, door->noSave ? "" : door->nextSceneName, {door->nextX, door->nextY}, box.centre()});
  if (object.get<FieldEnemyScript>()) addCost(touchedByBody(box, 2 * clearance), inHarm);
  if (object.get<FieldWarpGateScript>()) addCost(touchedByFoot(box, clearance), inHarm);
  if (const auto guard = object.get<FieldNpcEventAyeScript>(); guard && guard->fieldNpcScript)
    addCost(touchedByBody(box, clearance), besideObject);
}

void WalkGrid::addSolid(const Box& box, int nearCost) {
  change(touchedByBody(box, wallGap), [](Node& node) { node.isBlocked = true; });
  addCost(touchedByBody(box, clearance), nearCost);
  solids_.push_back(box);
}

void WalkGrid::addDoor(const Box& box, Door door) {
  const auto index = int16_t(doors_.size());
  doors_.push_back(std::move(door));
  // Within the clearance he might touch the door, deeper in he surely does. For a door 1 wide and
  // a foot 0.5 wide, these zones end 0.87 and 0.63 from its middle. The outer zone must not take
  // over nodes well inside another door.
  change(touchedByFoot(box, clearance), [&](Node& node) {
    if (!node.isInDoor) node.door = index;
  });
  change(touchedByFoot(box, -clearance), [&](Node& node) {
    node.door = index;
    node.isInDoor = true;
  });
}

void WalkGrid::addCost(const Box& points, int cost) {
  // The highest cost wins instead of a sum, so neighbouring tiles that cover the same node don't
  // make it dearer, and their order doesn't matter.
  change(points, [cost](Node& node) { node.cost = std::max(node.cost, uint8_t(cost)); });
}
