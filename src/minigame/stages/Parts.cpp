/*
 * Puts together the pictures, colliders, damage, guns and flight paths of the shooter's objects.
 * Most helpers add components to the object they are given; addPicture and addGun make children of
 * it instead, which move along with it. Some return what they made, so that a caller can adjust
 * it. FollowsPath counts frames: created() places the object at frame 0, and tick() moves it on
 * until the path is used up.
 */
#include "minigame/stages/Parts.h"

#include "core/behaviours/ScaleScripts.h"
#include "engine/draw/SpriteAnimation.h"
#include "engine/physics/Collider.h"
#include "minigame/TaviShotBaseScript.h"
#include "minigame/TaviShotCommon.h"

namespace shooter {
namespace {

class HalfTintSprite : public SpriteRenderer {
public:
  HalfTintSprite() { color = {resting, resting, resting, 1}; }

  void draw(Painter& painter) override {
    // A boss under fire flashes all the time; at the full gain its colours would wash out.
    const float gain = (color.r > resting ? 0.8f : 1) / resting;
    // At a resting tint of 0.5 the gain is 2, which gives the plain picture; a tint of 1 is raised
    // to 1.6 rather than 2.
    painter.tint({gain, gain, gain, 1});
    SpriteRenderer::draw(painter);
  }

private:
  static constexpr float resting = TaviShotBaseScript::restingTint;
};

}  // namespace

Ref<SpriteRenderer> addPicture(GameObject& parent, const std::string& name, const std::string& picture, int order,
                               Vec2 at) {
  const auto object = GameObject::make(name, parent);
  object->setPosition(at);
  auto frames = sprites::all("Shooter/" + picture);
  const auto renderer = object->add<HalfTintSprite>();
  renderer->sprite = frames.at(0);
  renderer->order = order;
  // A single frame gets no SpriteAnimation, so a caller that asks for one, as addExplosion does,
  // needs a picture of several.
  if (frames.size() > 1) object->add<SpriteAnimation>()->frames = std::move(frames);
  return renderer;
}

void addTrigger(GameObject& object, float radius) {
  const auto circle = object.add<CircleCollider>();
  circle->radius = radius;
  circle->trigger = true;
}

void addTrigger(GameObject& object, Vec2 size) {
  const auto box = object.add<BoxCollider>();
  box->size = size;
  box->trigger = true;
}

Ref<TaviShotDamageScript> addEnemyDamage(GameObject& object, int damage) {
  const auto carrier = object.add<TaviShotDamageScript>();
  carrier->teamType = TaviShotCommon::TEAM_TYPE_ENEMY;
  carrier->damage = damage;
  return carrier;
}

void spin(GameObject& object, float speed) {
  const auto turning = object.add<RotateScript>();
  turning->rotateSpdZ = speed;
  turning->loopFlg = true;
}

std::vector<Ref<TaviShotBeamBox>> addGun(GameObject& parent, const Gun& gun, int team) {
  std::vector<Ref<TaviShotBeamBox>> emitters;
  for (int way = 0; way < gun.ways; way++) {
    const auto object = GameObject::make("Gun", parent);
    object->setPosition(gun.at);
    object->setAngle(gun.angle);
    const auto box = emitters.emplace_back(object->add<TaviShotBeamBox>());
    box->beamResourcePath = gun.beam;
    box->teamType = team;
    box->damage = gun.damage;
    // The spread is part of the speed, not of the angle, so that it also holds for a beam that turns to aim.
    const float turn = radians((float(way) - float(gun.ways - 1) / 2) * gun.spread);
    // Three ways with a spread of 20 turn by -20, 0 and 20 degrees, two ways by -10 and 10.
    box->spdX = gun.speed * std::sin(turn);
    box->spdY = gun.speed * std::cos(turn);
    box->beamTimeSpan = gun.every - 1;
    box->beamTimeCnt = box->beamTimeSpan;  // loaded, to fire as the window opens
    box->beamStartTime = gun.from;
    box->beamEndTime = gun.window;
    box->loop = gun.pause > 0;
    box->loopBufTime = gun.pause;
  }
  return emitters;
}

Vec2 FollowsPath::placeAt(int frame) const {
  // Finds the segment that ends at or after the frame, or else the last one. The path needs at
  // least two waypoints, and their frames must rise, as the length of the segment is a divisor.
  size_t next = 1;
  while (next + 1 < path.size() && path[next].frame < frame) next++;
  const auto point = [&](size_t i) { return Vec2{middleX + path[i].x, path[i].y}; };
  // Per frame. A place that is named twice in a row is a stop.
  const auto velocity = [&](size_t i) {
    // The first and the last waypoint are their own neighbour on one side. They take the velocity
    // of their one segment, and the checks below must not mistake them for a stop.
    const size_t before = i == 0 ? 0 : i - 1, after = std::min(i + 1, path.size() - 1);
    if ((before != i && point(before) == point(i)) || (after != i && point(after) == point(i))) return Vec2();
    return (point(after) - point(before)) / float(path[after].frame - path[before].frame);
  };
  // A cubic Hermite spline.
  const float length = float(path[next].frame - path[next - 1].frame);
  const float t = float(frame - path[next - 1].frame) / length, rest = 1 - t;
  // The velocities are per frame, so the segment's length scales them. Half way, both places weigh
  // 0.5 and the velocities an eighth of the length; at either end only the place there counts.
  return point(next - 1) * ((1 + 2 * t) * rest * rest) + velocity(next - 1) * (length * t * rest * rest) +
         point(next) * (t * t * (3 - 2 * t)) - velocity(next) * (length * t * t * rest);
}

void FollowsPath::tick() {
  if (++frame_ > path.back().frame) return object().destroy();
  object().setPosition(placeAt(frame_));
}

}  // namespace shooter
