/*
 * Flies the ship by a loop that runs once a frame: look gathers what is dangerous and which tiles
 * drop something, decide picks one of nine ways from that, and steer turns the way into keys or
 * finger moves. Decisions fall on ticks of the ship's clock that divide by `reaction`; in between,
 * keys stay down, while the finger has to be moved on. way_ links the steps: it is the way now
 * held, so steer must see the old one before decide overwrites it.
 */
#include "drive/play/ShooterPilot.h"

#include <ostream>

#include "drive/Command.h"
#include "drive/InputEvents.h"
#include "engine/map/TileLayer.h"
#include "engine/physics/Collider.h"
#include "minigame/ShootWallTileScript.h"
#include "minigame/TaviShotCommon.h"
#include "minigame/TaviShotEnemyScript.h"
#include "minigame/TaviShotPlayerScript.h"
#include "minigame/stages/Parts.h"

using inputEvents::FingerAct;

namespace {

/// Units a frame with a key held; the finger moves as fast.
constexpr float speed = 0.165f, fingerStep = 7.3f;
/// It decides ten times a second, and looks half a second ahead.
constexpr int reaction = 6, foresight = 30;

Vec2 inAirspace(Vec2 place) {
  using shooter::airspace;
  return {std::clamp(place.x, airspace.left, airspace.right), std::clamp(place.y, airspace.bottom, airspace.top)};
}

Vec2 placeOf(const Component& part) { return part.object().worldPosition().xy(); }

const DefineCommand flyCommand("fly", [](Script& script, Words& words) {
  const std::string hands = words.text("keys or touch");
  if (hands != "keys" && hands != "touch") throw DriveError("fly with keys or touch, not " + hands);
  ShooterPilot pilot(script.driver(), hands == "keys");
  const std::string until = words.more() ? words.text("NAME") : "ClearPopup";
  pilot.fly(until, words.count("N", 0));
  // fly returns only from a pass of its loop that has just found the ship, so there is one to
  // report on.
  const auto ship = TaviShotPlayerScript::find();
  script.out << fmt::format("{} s, hp {}, power {}, bombs used {}, score {}\n", (ship->maxTime - ship->time) / 60,
                            ship->currentHp, ship->power, pilot.bombsUsed(), ship->score);
});

}  // namespace

void ShooterPilot::fly(const std::string& until, int moreFrames) {
  bool hasCome = false;
  int lastTime = -1;
  for (int still = 0;;) {
    const auto ship = TaviShotPlayerScript::find();
    if (!ship || ship->time == 0) {
      letGo();
      throw DriveError(ship ? "the time ran out before " + until : "there is no ship in scene " + Scenes::active());
    }
    hasCome = hasCome || World::find(until);
    // Once seen, the object may go away again; the extra frames are counted down regardless.
    if (hasCome && moreFrames-- <= 0) return letGo();
    // The clock stops at the end of a stage.
    still = ship->time == lastTime ? still + 1 : 0;
    lastTime = ship->time;
    if (still > GameDriver::patience) {
      letGo();
      throw DriveError("the stage ended before " + until);
    }
    look();
    if (ship->time % reaction == 0) decide(placeOf(*ship));
    if (!usesKeys_) steer(way_);
    driver_.frames(1);
  }
}

void ShooterPilot::look() {
  threats_.clear();
  crates_.clear();
  std::map<unsigned long, Vec2> places;
  // Movement since the last call, so look has to run once a frame for this to be units a frame.
  // What is seen for the first time counts as standing still.
  const auto velocityOf = [&](const GameObject& object) {
    const Vec2 now = places[object.id()] = object.worldPosition().xy();
    const auto before = lastPlaces_.find(object.id());
    return before == lastPlaces_.end() ? Vec2() : now - before->second;
  };
  for (const auto& carrier : World::all<TaviShotDamageScript>()) {
    if (carrier->teamType != TaviShotCommon::TEAM_TYPE_ENEMY || !carrier->isRunning()) continue;
    const Box box = carrier->get<Collider>()->bounds();
    threats_.push_back({placeOf(*carrier), (box.high - box.low) / 2, velocityOf(carrier->object())});
  }
  for (const auto& mark : World::findAll("Warning"))
    threats_.push_back({mark->worldPosition().xy(), mark->get<Renderer>()->area().size() / 2, velocityOf(*mark)});
  for (const auto& tiles : World::all<TileLayer>()) {
    if (!tiles->isRunning()) continue;
    const Vec2 velocity = velocityOf(tiles->object());
    for (int y = 0; y < tiles->height(); y++)
      for (int x = 0; x < tiles->width(); x++) {
        const auto tile = tiles->behaviour<ShootWallTileScript>(tiles->at({x, y}));
        if (!tile) continue;
        threats_.push_back({tiles->middle({x, y}).xy(), {0.5f, 0.5f}, velocity});
        if (tile->dropItem != ShootWallTileScript::DROP_ITEM_NONE) crates_.push_back(threats_.back().middle);
      }
  }
  lastPlaces_ = std::move(places);
}

Vec2 ShooterPilot::goal(Vec2 ship) const {
  constexpr float lane = 23;
  Vec2 best{shooter::middleX, lane};
  float bestCost = 1000;
  // The cost is the sideways distance plus the given extra; the cheapest wins, and the first of
  // equals. An item other than a coin, 8 aside at height 25, costs 8 to fetch but 18 to wait for
  // in the lane, so the ship goes up to it.
  const auto offer = [&](Vec2 target, float y, float cost) {
    cost += std::abs(target.x - ship.x);
    if (target.y < 20 || target.y > 46 || cost >= bestCost) return;
    best = {target.x, y};
    bestCost = cost;
  };
  for (const auto& item : World::all<TaviShotItemScript>()) {
    const Vec2 place = placeOf(*item);
    const bool isCoin = item->itemType == TaviShotItemScript::ITEM_TYPE_SCORE;
    if (item->isRunning() && place.y < 30) offer(place, place.y, isCoin ? 30 : 0);
    if (item->isRunning() && !isCoin) offer(place, lane, 10);
  }
  for (const Vec2 crate : crates_)
    if (crate.y > ship.y + 2) offer(crate, lane, 10);
  for (const auto& enemy : World::all<TaviShotEnemyScript>())
    if (enemy->isRunning() && placeOf(*enemy).y > ship.y + 3) offer(placeOf(*enemy), lane, 20);
  return best;
}

// Adds up near misses at every second frame ahead, the sooner the heavier: closer than 0.35 to a
// threat's box at frame 10 adds 100, closer than 0.7 adds 6. Threats are taken to keep their
// velocity.
float ShooterPilot::danger(Vec2 ship, Vec2 way, int frames) const {
  float sum = 0;
  for (int frame = 2; frame <= foresight; frame += 2) {
    const Vec2 place = inAirspace(ship + way * (speed * float(std::min(frame, frames))));
    for (const Threat& threat : threats_) {
      const Vec2 apart = threat.middle + threat.velocity * float(frame) - place;
      const float gap = std::max(std::abs(apart.x) - threat.half.x, std::abs(apart.y) - threat.half.y);
      if (gap < 0.7f) sum += (gap < 0.35f ? 1000 : 60) / float(frame);
    }
  }
  return sum;
}

void ShooterPilot::decide(Vec2 ship) {
  const Vec2 target = goal(ship);
  Vec2 best;
  float least = std::numeric_limits<float>::max();
  for (const float x : {0.f, -1.f, 1.f})
    for (const float y : {0.f, -1.f, 1.f}) {
      const Vec2 way{x, y};
      // The better of two plans counts, stopping after 6 frames or going on for 18, because the
      // next decision can still choose between them.
      const float risk = std::min(danger(ship, way, reaction), danger(ship, way, 3 * reaction));
      const float cost = risk + (ship + way * (speed * reaction) - target).length();
      // Equal costs keep the earlier way, and standing still is tried first.
      if (cost >= least) continue;
      least = cost;
      best = way;
    }
  const auto boss = World::find("Boss");
  const bool isBossNear = boss && boss->worldPosition().y - ship.y < 17;
  // Over 200 even the best way is bad: a single close hit at frame 4 adds 250. A bomb already in
  // the scene holds back the next.
  if ((least > 200 || isBossNear) && !World::find("Bomb") && TaviShotPlayerScript::find()->bomb > 0) bomb();
  if (usesKeys_) steer(best);
  way_ = best;
}

void ShooterPilot::steer(Vec2 way) {
  if (usesKeys_) {
    const auto hold = [](const char* key, bool was, bool is) {
      if (was != is) inputEvents::key(key, is);
    };
    hold("left", way_.x < 0, way.x < 0);
    hold("right", way_.x > 0, way.x > 0);
    hold("down", way_.y < 0, way.y < 0);
    hold("up", way_.y > 0, way.y > 0);
    return;
  }
  // Like a thumb, it lifts and comes down again before it reaches a button or the edge.
  if (isTouching_ && finger_.length() > 400) return letGo();
  // The finger comes down at the origin and then goes 7.3 a frame along each axis of the way.
  // Straight up that makes 401.5 after 55 moves, and the next call lifts it.
  finger_ = isTouching_ ? finger_ + way * fingerStep : Vec2();
  inputEvents::finger(std::exchange(isTouching_, true) ? FingerAct::Move : FingerAct::Down, finger_);
}

void ShooterPilot::bomb() {
  bombsUsed_++;
  if (usesKeys_) return driver_.key("space", 1);
  letGo();
  driver_.frames(1);
  driver_.press("BombButton");
}

void ShooterPilot::letGo() {
  // steer compares with way_, so the keys are let go before way_ is cleared. A second call sends
  // nothing more.
  if (usesKeys_) steer({});
  if (std::exchange(isTouching_, false)) inputEvents::finger(FingerAct::Up, finger_);
  way_ = {};
}
