/*
 * Runs small tile maps through the physics step and checks which contacts are reported and where
 * moving boxes end up. The fixture builds one map with five tile numbers, layer() turns text rows
 * into a filled layer with a collider, and walker() makes a dynamic box to push against it.
 * Contact tests compare the string Toucher::step() returns for one frame, so each expectation
 * covers just the lines of that frame. Movement tests call World::step() themselves and compare
 * positions.
 */
#include "engine/map/TileMap.h"

#include <gtest/gtest.h>

#include "Toucher.h"
#include "engine/map/TileCollider.h"

namespace {

// Only speed is described, so the JSON of a tile kind can set it. The counter steps is plain state
// of the instance and shows when two contacts share one.
class SlowTile : public TileBehaviour {
public:
  float speed = 1;
  int steps = 0;
  static void describe(Description& d) { d.field("speed", &SlowTile::speed); }
};

/// A map at the origin whose layers are drawn as text, the lowest row last: "#" wall, "_" a thin ledge at the bottom,
/// "i" and "j" two kinds of slow floor.
class TileMapTest : public testing::Test {
protected:
  void SetUp() override {
    World::reset();
    Time::setFps(30);
    Time::setScale(1);
    Components::add(typeOf<SlowTile>());
    map = GameObject::make("map")->add<TileMap>();
    // Without fields the kind has a shape and no behaviour. An empty JSON object is not null, so
    // it still adds a SlowTile, with speed at its initial 1.
    const auto kind = [](Convex shape, json fields = nullptr) {
      auto made = std::make_shared<TileKind>();
      made->shapes = {shape};
      if (!fields.is_null()) made->behaviours = {{"", "SlowTile", fields}};
      return made;
    };
    const Convex whole = Convex::box({0, 0}, {1, 1});
    // The index here is the tile number: 0 empty, 1 wall, 2 ledge, 3 slow at speed 0.5, 4 slow at
    // speed 1. The order must match the characters " #_ij" that layer() searches.
    map->kinds = {nullptr, kind(whole), kind(Convex::box({0, 0}, {1, 0.2f})), kind(whole, {{"speed", 0.5}}),
                  kind(whole, json::object())};
  }

  Ref<TileLayer> layer(const std::string& name, Kind kind, std::vector<std::string> rows, Cell low = {}) {
    const auto made = GameObject::make(name, map->object())->add<TileLayer>();
    std::vector<uint32_t> tiles;
    // Goes from the last row to the first, so tiles are listed from the lowest row up. A character
    // outside the five would give npos, which turns into a huge tile number.
    for (auto row = rows.rbegin(); row != rows.rend(); ++row)
      for (const char c : *row) tiles.push_back(uint32_t(std::string(" #_ij").find(c)));
    made->fill(low, int(rows[0].size()), int(rows.size()), tiles);
    const auto collider = made->object().add<TileCollider>();
    collider->trigger = kind == Kind::Trigger;
    collider->eachTile = kind == Kind::Solid;
    return made;
  }
  static Ref<GameObject> walker(Vec2 at, Vec2 size = {0.8f, 0.8f}) {
    auto made = box("w", at, Kind::Solid, BodyType::Dynamic);
    made->get<BoxCollider>()->size = size;
    return made;
  }

  Ref<TileMap> map;
};

TEST_F(TileMapTest, SolidLayersCountTileByTile) {
  auto walls = layer("walls", Kind::Solid, {"###", "#  ", "#  "}, {10, 20});
  auto w = walker({11.38f, 21});
  // The box is 0.8 wide, so its left edge is at 10.98, 0.02 inside column 10. It spans y 20.6 to
  // 21.4 and so touches the cells of rows 20 and 21.
  EXPECT_EQ(Toucher::step(), "w+walls 1@10,20 w+walls 1@10,21");
  w->setPosition({11.38f, 21.62f, 0});
  // Now y runs from 21.22 to 22.02: row 20 is left behind, and the top reaches both wall cells of
  // row 22 above the box.
  EXPECT_EQ(Toucher::step(), "w-walls 1@10,20 w+walls 1@10,22 w+walls 1@11,22 w=walls 1@10,21");
  walls->remove({10, 21});
  walls->set({11, 22}, 2);
  // Cell 11,22 turns from wall to ledge while still touched. That counts as leaving tile 1 and
  // entering tile 2.
  EXPECT_EQ(Toucher::step(), "w-walls 1@10,21 w-walls 1@11,22 w+walls 2@11,22 w=walls 1@10,22");
  auto beam = box("beam", {10.5f, 20.5f}, Kind::Trigger);
  w->destroy();
  // A trigger gets one contact for the layer even where eachTile is set. The destroyed walker adds
  // no leaving lines.
  EXPECT_EQ(Toucher::step(), "~beam+walls 1@10,20");
  EXPECT_EQ(Toucher::step(), "~beam=walls 1@10,20");
}

TEST_F(TileMapTest, TriggerLayersCountOnceWithTheTileUnderTheMiddle) {
  auto floor = layer("floor", Kind::Trigger, {"iij i"});
  auto foot = box("foot", {0.5f, 0.9f}, Kind::Trigger);
  EXPECT_EQ(Toucher::step(), "~foot+floor 3@0,0");
  // The middle of the box decides, not its edges. At 1.2 the cell changes but the kind stays 3, so
  // the contact goes on; at 2.1 the kind becomes 4, so one ends and another begins. At 3.1 the box
  // still overlaps cell 2, yet its middle is over the empty cell 3.
  const std::pair<float, const char*> steps[] = {{1.2f, "~foot=floor 3@1,0"},
                                                 {2.1f, "~foot-floor 3@1,0 ~foot+floor 4@2,0"},
                                                 {2.2f, "~foot=floor 4@2,0"},
                                                 {3.1f, "~foot-floor 4@2,0"},
                                                 {3.9f, ""},
                                                 {4.1f, "~foot+floor 3@4,0"}};
  for (const auto& [x, contacts] : steps) {
    foot->setPosition({x, 0.9f, 0});
    EXPECT_EQ(Toucher::step(), contacts) << x;
  }
  const auto body = foot->add<Body>();
  body->gravityScale = 0;
  body->simulated = false;
  // This frame's lines are dropped, as Toucher::step() clears them first; the check is that
  // nothing follows while the body isn't simulated.
  World::step();
  EXPECT_EQ(Toucher::step(), "");
  body->simulated = true;
  EXPECT_EQ(Toucher::step(), "~foot+floor 3@4,0");
  floor->remove({4, 0});
  EXPECT_EQ(Toucher::step(), "~foot-floor 3@4,0");
}

TEST_F(TileMapTest, BehavioursBelongToTheKindOfTile) {
  layer("floor", Kind::Trigger, {"iij"});
  auto foot = box("foot", {0.5f, 0.5f}, Kind::Trigger);
  std::string seen;
  foot->get<Toucher>()->onEnter = [&](const Contact& c) {
    const auto slow = c.behaviour<SlowTile>();
    seen += fmt::format("{} {} ", slow->speed, slow->steps++);
    EXPECT_EQ(&slow->map(), &map->object());
    EXPECT_FALSE(c.behaviour<Toucher>());
  };
  for (const float x : {0.5f, 2.5f, 1.5f, 5.0f, 0.5f}) foot->setPosition({x, 0.5f, 0}), World::step();
  // Each pair is speed and earlier entries. The count for kind 3 goes 0, 1, 2 across different
  // cells and after leaving the floor at x = 5, so one instance serves the whole kind.
  EXPECT_EQ(seen, "0.5 0 1 0 0.5 1 0.5 2 ");
}

TEST_F(TileMapTest, WalkersSlideAlongWallsWithoutCatching) {
  // An L of 40 by 40 cells, its arms two thick: several merged shapes meet along each.
  std::vector<std::string> rows(40, "##" + std::string(38, ' '));
  rows[38] = rows[39] = std::string(40, '#');
  rows[38][20] = ' ';
  rows[38][21] = '_';
  auto walls = layer("walls", Kind::Solid, rows);
  walls->set({20, 1}, 1);
  for (const float push : {0.02f, 0.1f, 0.2f}) {
    // The wall ends at x = 2 and half the box is 0.4, so it rests at 2.4. It goes down 340 * 0.1 =
    // 34 to y = 4, above the floor.
    auto w = walker({2.41f, 38});
    for (int i = 0; i < 340; i++) {
      const float y = w->position().y - 0.1f;
      w->setPosition({w->position().x - push, y, 0});
      World::step();
      ASSERT_NEAR(w->position().x, 2.4f, 0.05f);
      ASSERT_NEAR(w->position().y, y, 1e-3f);
    }
    // The same along the floor, from x = 3 to 3 + 160 * 0.1 = 19, which is before the altered
    // cells at 20 and 21.
    w->setPosition({3, 2.4f, 0});
    for (int i = 0; i < 160; i++) {
      const float x = w->position().x + 0.1f;
      w->setPosition({x, w->position().y - push, 0});
      World::step();
      ASSERT_NEAR(w->position().y, 2.4f, 0.05f);
      ASSERT_NEAR(w->position().x, x, 1e-3f);
    }
    w->destroy();
    World::step();
  }
}

TEST_F(TileMapTest, SlidesRunAlongWallsAndEndBeforeThem) {
  std::vector<std::string> rows(3, std::string(100, ' '));
  rows[2] = std::string(100, '#');
  rows[1][90] = '#';
  layer("walls", Kind::Solid, rows);
  // Resting height is 1 + 0.4 = 1.4, so the box starts 0.02 inside the floor, exactly on it, or
  // 0.02 above.
  for (const float height : {1.38f, 1.4f, 1.42f}) {
    auto w = walker({1, height});
    int ticks = 0;
    float before = 0;
    do {
      before = w->position().x;
      w->get<Body>()->velocity = {20, 0};
      World::step();
      // A free tick covers 20 / 30 = 0.667 units; the loop ends once a tick brings no more than a
      // tenth of that. The wall's face at x = 90 stops the middle at 89.6.
      ticks++;
    } while (w->position().x - before > 0.0667f && ticks < 1000);
    EXPECT_NEAR(w->position().x, 89.6f, 0.05f) << height;
    EXPECT_LT(ticks, 88.6 / (20 / 30.0) * 1.02 + 3) << height;
    w->destroy();
    World::step();
  }
}

TEST_F(TileMapTest, WhatLandsInsideAWallComesOut) {
  std::vector<std::string> rows(40, std::string(40, '#'));
  rows[20] = "##" + std::string(36, ' ') + "##";  // a tunnel in solid rock, at y = 19
  layer("rock", Kind::Solid, rows);
  for (const Vec2 at : {Vec2{10, 18.9f}, {10, 21}, {16.1f, 16.1f}, {8, 8}, {1, 39}, {32, 32}}) {
    auto w = walker(at);
    for (int i = 0; i < 10; i++) World::step();
    // The tunnel is 1 high and the box 0.8, so the middle can lie between 19.4 and 19.6.
    EXPECT_NEAR(w->position().y, 19.5f, 0.12f) << at.x << " " << at.y;
    w->destroy();
    World::step();
  }
}

TEST_F(TileMapTest, MirroredTilesKeepTheirShapes) {
  auto walls = layer("walls", Kind::Solid, {"___"});
  walls->set({1, 0}, 2 | tile::mirrorY);
  walls->set({2, 0}, 2 | tile::swapXY);  // stands at the right edge
  // The probe is 0.05 wide and the ledge 0.2 thick, so each point is clearly inside or outside. In
  // cell 1 the ledge has moved to the top, so 0.9 touches and 0.1 doesn't.
  const std::pair<Vec2, bool> cases[] = {{{0.5f, 0.1f}, true}, {{0.5f, 0.9f}, false}, {{1.5f, 0.1f}, false},
                                         {{1.5f, 0.9f}, true}, {{2.1f, 0.5f}, false}, {{2.9f, 0.5f}, true}};
  for (const auto& [at, touches] : cases) {
    auto probe = box("p", at, Kind::Trigger);
    probe->get<BoxCollider>()->size = {0.05f, 0.05f};
    EXPECT_EQ(!Toucher::step().empty(), touches) << at.x << " " << at.y;
    probe->destroy();
    World::step();
  }
}

}  // namespace
