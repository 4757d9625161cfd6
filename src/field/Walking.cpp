#include "field/Walking.h"

#include "engine/map/TileLayer.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "field/tiles/TileScripts.h"

namespace {

// The physics reports solids nearer than 0.02 and pushes apart those nearer than 0.015.
constexpr float restingGap = 0.0175f;
// Less than the resting gap, so that the next piece of the wall that he walks along is no obstacle.
constexpr float blockingGap = 0.005f;
// How far he goes sideways to get round a corner, and in which steps that is tried.
constexpr float slipReach = 0.45f, slipProbe = 0.025f;
// The player's body.
constexpr Vec2 passer{0.56f, 0.55f};

/// The walker's outline among the obstacles near him. Offsets count from where he stands.
class Surroundings {
public:
  explicit Surroundings(const Collider& body, float reach) : body_(body.bounds()) {
    Box area;
    area.add(body_.low, reach);
    area.add(body_.high, reach);
    obstacles_ = Physics::obstacles(area, body.object());
  }

  /// The part of `step` that he can go from `from`.
  Vec2 sweep(Vec2 from, Vec2 step) const {
    float part = 1;
    for (const Convex& obstacle : obstacles_) {
      if (!blocks(obstacle, from, from + step)) continue;
      float free = 0, blocked = 1;
      for (int i = 0; i < 10; i++) {
        const float middle = (free + blocked) / 2;
        (gapAt(obstacle, from + step * middle) >= restingGap ? free : blocked) = middle;
      }
      part = std::min(part, free);
    }
    return step * part;
  }

  /// A step to the side of a blocked straight one, toward the nearest opening; zero where there is none.
  Vec2 slip(Vec2 step) const {
    const float speed = step.length();
    const Vec2 side = Vec2{step.y, step.x} / speed;
    for (float distance = slipProbe; distance <= slipReach; distance += slipProbe)
      for (const Vec2 way : {side, side * -1.0f}) {
        const Vec2 beside = way * distance;
        if (isFree({}, beside) && isFree(beside, beside + step))
          return sweep({}, way * std::min(distance + restingGap, speed));
      }
    return {};
  }

  /// In how many parts the obstacles divide the way round him at that place.
  int openingsAround(Vec2 place) const {
    constexpr int probes = 32;
    const Vec2 reach = (body_.size() + passer) / 2, middle = body_.centre() + place;
    const auto isOpen = [&](int probe) {
      const float turn = 2 * std::numbers::pi_v<float> * float(probe) / probes;
      const Vec2 way{std::cos(turn), std::sin(turn)};
      const Vec2 at = middle + way / std::max(std::abs(way.x) / reach.x, std::abs(way.y) / reach.y);
      const Convex there = Convex::box(at - passer / 2, at + passer / 2);
      return std::ranges::none_of(obstacles_, [&](const Convex& obstacle) { return gap(there, obstacle) < 0; });
    };
    int openings = 0;
    for (int i = 0; i < probes; i++) openings += isOpen(i) && !isOpen(i + 1);
    return openings;
  }

private:
  float gapAt(const Convex& obstacle, Vec2 offset) const {
    return gap(Convex::box(body_.low + offset, body_.high + offset), obstacle);
  }
  /// What he is in already doesn't hold him while he goes no deeper.
  bool blocks(const Convex& obstacle, Vec2 from, Vec2 to) const {
    return gapAt(obstacle, to) < std::min(blockingGap, gapAt(obstacle, from) - 0.001f);
  }
  bool isFree(Vec2 from, Vec2 to) const {
    return std::ranges::none_of(obstacles_, [&](const Convex& obstacle) { return blocks(obstacle, from, to); });
  }

  Box body_;
  std::vector<Convex> obstacles_;
};

}  // namespace

Vec2 allowedStep(GameObject& walker, Vec2 step) {
  const auto body = walker.get<Collider>();
  if (!body || body->trigger || step == Vec2()) return step;
  const Surroundings around(*body, slipReach + step.length());
  Vec2 allowed = around.sweep({}, {step.x, 0});
  allowed += around.sweep(allowed, {0, step.y});
  const bool isStraight = step.x == 0 || step.y == 0;
  return isStraight && allowed.length() < 0.001f ? around.slip(step) : allowed;
}

bool leavesWay(GameObject& walker, Vec2 step) {
  const auto body = walker.get<Collider>();
  return !body || Surroundings(*body, passer.length() + step.length()).openingsAround(step) < 2;
}

bool isPit(Vec2 place) {
  const auto map = World::find("Map");
  const auto tiles = map ? map->get<TileMap>() : nullptr;
  const auto layer = tiles ? tiles->layer("ギミックマップ") : nullptr;
  if (!layer) return false;
  const auto status = layer->behaviour<StatusTileScript>(layer->at(layer->cellAt(place)));
  return status && status->cliff;
}
