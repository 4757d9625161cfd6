/*
 * Plans a walk over the nodes of a WalkGrid, by least cost. The constructor turns the destination
 * into goal nodes, wanted doors and aims; run then takes the cheapest open node, and step reaches
 * its neighbours or the far end of a jump, a slide or a door. When a goal comes up, pathTo follows
 * the links back and cuts the way at the first stretch that the game takes over. Without a goal,
 * the reachable node nearest to an aim is reported. Inside the search points are middles of the
 * collider, so bodyOffset is added on the way in and taken off the nearest place on the way out.
 */
#include "drive/play/PathFinder.h"

#include <queue>

#include "drive/play/WalkGrid.h"
#include "engine/physics/Collider.h"
#include "field/FieldControl.h"
#include "field/FieldPushScript.h"

namespace {

constexpr int none = WalkGrid::none;
// Turns cost extra so that ways come out straight. Eight steps over nodes without a cost of their
// own come to 8 * 2 + 2 * 3 = 22 with one corner, as the first step counts as a turn too, but to
// 40 as a staircase.
constexpr int stepCost = 2, turnCost = 3, handOverCost = 20;

/// Dijkstra's search; doors within the field rule out an estimate by distance.
class Search {
public:
  Search(FieldControl& player, const Destination& destination)
      : grid_(player), destination_(destination), visits_(grid_.size()) {
    // Places come before doors: addPlace notes the doors that places lie in, and isWanted asks for
    // them below.
    for (const Vec2 place : destination.places) addPlace(place + grid_.bodyOffset());
    for (const auto& object : destination.objects) addObject(*object);
    for (const WalkGrid::Door& door : grid_.doors())
      if (isWanted(door)) aims_.push_back(door.middle);
    here_ = player.object().worldPosition().xy() + grid_.bodyOffset();
  }

  PathSearch run() {
    Vec2 nearest = here_;
    if (const int start = grid_.standingNode(here_); start != none && grid_.isClear(here_, grid_.pointOf(start)))
      reach(start, {.cost = 0, .place = here_});
    else
      leaveTightSpot();
    while (!open_.empty()) {
      // The queue may hold a node several times, since reach adds a new entry for a cheaper way
      // and leaves the old one. The outdated entry has the higher cost and is skipped.
      const auto [cost, node] = open_.top();
      open_.pop();
      if (cost > visit(node).cost) continue;
      // Tested when the node is taken out, not when it is first reached: until then a cheaper way
      // to it could still turn up.
      if (goals_.contains(node)) return {pathTo(node), {}};
      if (distanceToAim(grid_.pointOf(node)) < distanceToAim(nearest)) nearest = grid_.pointOf(node);
      for (int direct = 0; direct < 4; direct++) step(node, direct);
    }
    return {std::nullopt, nearest - grid_.bodyOffset()};
  }

private:
  struct Visit {
    int cost = std::numeric_limits<int>::max();
    // A start has no `from`, which is where pathTo stops. It has a `direct` only if leaveTightSpot
    // made it.
    int from = none, direct = none;
    /// The game moved him here.
    bool isHandedOver = false;
    /// Where he really stands, if that isn't the node's own point: a slide ends at a wall, wherever that is.
    std::optional<Vec2> place{};
  };
  struct Goal {
    Path::End end = Path::End::Arrives;
    int direct = 0;
    Ref<GameObject> object{};
  };

  Visit& visit(int node) { return visits_[size_t(node)]; }

  // The destination

  void addPlace(Vec2 point) {
    aims_.push_back(point);
    const int node = grid_.standingNode(point);
    // A place inside a door can't be stood on, so the door itself becomes wanted and the way ends
    // by entering it.
    if (node != none && grid_[node].door != none)
      doorsAtPlaces_.push_back(&grid_.doors()[size_t(grid_[node].door)]);
    else if (node != none)
      goals_[node] = {};
    Box around;
    around.add(point, destination_.tolerance);
    grid_.forNodesIn(around, [&](int near) {
      if (grid_[near].door == none) goals_[near] = {};
    });
  }

  void addObject(GameObject& object) {
    // Doors are left to the constructor's loop, where isWanted recognises them by their object.
    if (std::ranges::count(grid_.doors(), Ref(object), &WalkGrid::Door::object) > 0) return;
    const auto own = object.getAll<Collider>();
    for (const auto& collider : own.empty() ? object.getAllBelow<Collider>() : own) {
      const Box box = collider->bounds();
      aims_.push_back(box.centre());
      // A block that can be pushed is approached from one side, so that he faces the way it moves.
      // A frozen one counts like any other object.
      if (const auto block = object.get<FieldPushScript>(); block && !block->freeze)
        addSide(object, box, block->pushDirect);
      else if (collider->trigger)
        grid_.forNodesIn(grid_.touchedByFoot(box, -0.15f), [&](int node) { goals_[node] = {}; });
      else
        for (int direct = 0; direct < 4; direct++) addSide(object, box, direct);
    }
  }

  /// The nodes from which he walks squarely into the box, and into nothing else first.
  void addSide(GameObject& object, const Box& box, int direct) {
    // With way (0, 1), a depth of 0.75 and a box 1 wide, the starts reach 0.2 to either side of
    // the middle and lie 0.85 to 1.15 before it. The lower limit of 0.15 keeps narrow boxes
    // approachable.
    constexpr float nearest = 0.1f, farthest = 0.4f, offCentre = 0.3f;
    const Vec2 way = direction::vector(direct), side{std::abs(way.y), std::abs(way.x)};
    const Vec2 half = grid_.touchedByBody(box, 0).size() / 2, middle = box.centre();
    const float depth = std::abs(dot(half, way)), width = std::max(dot(box.size(), side) / 2 - offCentre, 0.15f);
    Box starts;
    starts.add(middle - way * (depth + nearest) - side * width);
    starts.add(middle - way * (depth + farthest) + side * width);
    grid_.forNodesIn(starts, [&](int node) {
      const Vec2 from = grid_.pointOf(node);
      const float gap = dot(middle - from, way) - depth;
      // The test ends just short of contact, so that the box itself isn't found in the way but
      // anything before it is.
      if (grid_.isClear(from, from + way * (gap - 0.005f))) goals_[node] = {Path::End::Faces, direct, object};
    });
  }

  bool isWanted(const WalkGrid::Door& door) const {
    if (std::ranges::count(doorsAtPlaces_, &door) > 0) return true;
    // Doors within the field have an empty scene, so without the first test they would all match a
    // destination that names none.
    if (!destination_.scene.empty() && door.scene == destination_.scene) return true;
    return door.object && std::ranges::count(destination_.objects, door.object) > 0;
  }

  float distanceToAim(Vec2 point) const {
    float least = std::numeric_limits<float>::max();
    for (const Vec2 aim : aims_) least = std::min(least, (aim - point).length());
    return least;
  }

  // Steps

  /// Between a wall and someone who has walked up to him there may be no node. He then goes straight to the side until
  /// he is beside one.
  void leaveTightSpot() {
    constexpr float touch = 0.02f, farthest = 2;
    for (int direct = 0; direct < 4; direct++) {
      const Vec2 way = direction::vector(direct), aside = Vec2{way.y, way.x} * (WalkGrid::spacing / 2);
      const float room = std::min(grid_.roomAhead(here_, direct, -touch).first, farthest);
      // He moves along a lane through his real position and looks half a spacing to both sides for
      // a free node. Three spacings cost 3 * 2 = 6. The nodes become starts of their own, and
      // `direct` tells pathTo how he got there.
      for (float gone = WalkGrid::spacing; gone <= room; gone += WalkGrid::spacing)
        for (const Vec2 beside : {aside, aside * -1})
          if (const int node = grid_.nodeAt(here_ + way * gone + beside); isFree(node))
            reach(node, {.cost = int(gone / WalkGrid::spacing) * stepCost, .direct = direct});
    }
  }

  bool isFree(int node) const { return !grid_[node].isBlocked && grid_[node].ledge == none; }

  void reach(int node, Visit way) {
    if (way.cost >= visit(node).cost) return;
    visit(node) = way;
    open_.emplace(way.cost, node);
  }

  void step(int from, int direct) {
    const int current = grid_[from].current;
    // A current carries him along, so other directions are out unless the next node downstream
    // isn't free.
    if (current != none && direct != current && isFree(grid_.neighbour(from, current))) return;
    int node = grid_.neighbour(from, direct);
    const bool slides = grid_[from].isIce || grid_[node].isIce;
    // On ice a blocked neighbour doesn't rule out the step, because slideFrom measures from where
    // he really stands.
    if (grid_[node].isBlocked && !slides) return;
    const Visit& before = visit(from);
    Visit way{before.cost + stepCost + grid_[node].cost + (before.direct == direct ? 0 : turnCost), from, direct};

    if (grid_[node].ledge != none) {
      node = landing(node, direct);
      way.isHandedOver = true;
    } else if (slides) {
      // After a slide his place is known more closely than after steering, hence the smaller
      // doubt.
      const Vec2 start = before.place.value_or(grid_.pointOf(from));
      way.place = slideFrom(start, direct, before.place ? 0.01f : 0.06f);
      // A slide that hardly moves him would lead nowhere new.
      if (!way.place || (*way.place - start).length() < WalkGrid::spacing / 2) return;
      node = grid_.standingNode(*way.place);
      way.isHandedOver = true;
    }
    if (node == none) return;
    // Moving on within the same door, and not further in, is an ordinary step. Anything else goes
    // to enterDoor, which adds the cost of handing over itself.
    if (grid_[node].door != none &&
        (grid_[from].door != grid_[node].door || grid_[node].isInDoor > grid_[from].isInDoor))
      return enterDoor(node, way);
    if (way.isHandedOver) way.cost += handOverCost;
    reach(node, way);
  }

  /// The end of a slide: a wall, the end of the ice or a door. Nothing when that can't be foretold: he may stand up to
  /// `doubt` beside the place.
  std::optional<Vec2> slideFrom(Vec2 from, int direct, float doubt) const {
    constexpr float restingGap = 0.04f;
    const Vec2 way = direction::vector(direct);
    const auto [possible, sure] = grid_.roomAhead(from, direct, doubt);
    for (float gone = WalkGrid::spacing; gone < possible; gone += WalkGrid::spacing) {
      const Vec2 place = from + way * gone;
      const WalkGrid::Node& node = grid_[grid_.nodeAt(place)];
      if (!node.isIce || node.isInDoor) return place;
    }
    // The end counts as known if the two distances differ by less than one spacing. He comes to
    // rest a little before the wall: with 2 possible, at 1.96.
    return sure - possible < WalkGrid::spacing ? std::optional(from + way * (possible - restingGap)) : std::nullopt;
  }

  int landing(int node, int direct) const {
    constexpr int longest = 4;
    // A ledge is crossed in its own direction alone; any other leaves him on a ledge node, which
    // isn't free, so there is no landing. The same goes for one more than four nodes deep.
    for (int i = 0; i < longest && !grid_[node].isBlocked && grid_[node].ledge == direct; i++)
      node = grid_.neighbour(node, direct);
    return isFree(node) ? node : none;
  }

  /// He goes straight in or keeps away; nobody brushes along a door.
  void enterDoor(int node, Visit way) {
    while (isFree(node) && grid_[node].door != none && !grid_[node].isInDoor) node = grid_.neighbour(node, way.direct);
    // The loop has followed his direction up to the inner part. If it met an obstacle or came out
    // beside the door, this is no way in.
    if (!isFree(node) || !grid_[node].isInDoor) return;
    const WalkGrid::Door& door = grid_.doors()[size_t(grid_[node].door)];
    way.isHandedOver = true;
    way.cost += handOverCost;
    // A wanted door ends the way. One within the field continues it at its arrival, and one to
    // another scene is a dead end.
    if (isWanted(door)) {
      goals_[node] = {Path::End::Enters};
      reach(node, way);
    } else if (const int arrival = grid_.standingNode(door.arrival + grid_.bodyOffset());
               door.scene.empty() && arrival != none) {
      reach(arrival, way);
    }
  }

  Path pathTo(int last) {
    std::vector<int> nodes;
    for (int node = last; node != none; node = visit(node).from) nodes.push_back(node);
    std::ranges::reverse(nodes);
    const Goal& goal = goals_[last];
    Path path{{grid_.pointOf(nodes[0])}, goal.end, goal.direct, goal.object, grid_[nodes[0]].isIce, int(nodes.size())};
    if (const int direct = visit(nodes[0]).direct; direct != none) {
      const Vec2 first = path.corners[0];
      // From a tight spot he first goes straight along the lane, then sideways to the node.
      path.corners = {here_, direction::isHorizontal(direct) ? Vec2{first.x, here_.y} : Vec2{here_.x, first.y}, first};
    }
    for (size_t i = 1; i < nodes.size(); i++) {
      const Visit& way = visit(nodes[i]);
      if (way.isHandedOver) {
        // The corners stop before the stretch that the game takes over, though `length` counts the
        // whole way. Entering a wanted door as the last move keeps its own end.
        if (nodes[i] != last || goal.end != Path::End::Enters) path.end = Path::End::GoesOn;
        path.direct = way.direct;
        break;
      }
      // Going on in the same direction replaces the last corner: right, right, down gives the
      // start, the end of the second step and the end of the third.
      if (way.direct == visit(nodes[i - 1]).direct) path.corners.pop_back();
      path.corners.push_back(grid_.pointOf(nodes[i]));
    }
    return path;
  }

  // Must stay the first member: the constructor sizes visits_ by it, and doorsAtPlaces_ points at
  // its doors.
  const WalkGrid grid_;
  const Destination& destination_;
  Vec2 here_;
  std::vector<Vec2> aims_;
  std::vector<const WalkGrid::Door*> doorsAtPlaces_;
  std::unordered_map<int, Goal> goals_;
  std::vector<Visit> visits_;
  std::priority_queue<std::pair<int, int>, std::vector<std::pair<int, int>>, std::greater<>> open_;
};

}  // namespace

PathSearch findPath(FieldControl& player, const Destination& destination) { return Search(player, destination).run(); }

// Builds a whole grid for each call and needs a player on the field. An empty name would find the
// doors within the field.
bool hasDoorTo(const std::string& scene) {
  return std::ranges::count(WalkGrid(*FieldControl::find()).doors(), scene, &WalkGrid::Door::scene) > 0;
}
