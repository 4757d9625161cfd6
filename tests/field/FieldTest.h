#pragma once

#include <gtest/gtest.h>

#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "drive/GameDriver.h"
#include "drive/SetScene.h"
#include "engine/Replacements.h"
#include "engine/map/TileCollider.h"
#include "field/FieldControl.h"

/// The whole game, with a new player and his party, on a small field that is given as text:
///
///   enter({"#####",
///          "#@.a#",
///          "#####"},
///         [&] { place("Field/PushBlock", 'a')->get<FieldPushScript>()->pushDirect = direction::right; });
///   walk(direction::right, 30);
///
/// "#" is a wall and "@" the player; other letters are free ground that `at` and `place` find, unless `tile` has given
/// them a meaning. The lower left corner of the text is at (0, 0).
class FieldTest : public testing::Test {
protected:
  using Rows = std::vector<std::string>;
  static constexpr const char* scene = "FieldTest";

  FieldTest() { tile('#', "物マップ"); }
  ~FieldTest() override {
    CommonStatus::battleFlg = CommonStatus::fieldStop = false;
    CommonStatus::eventEndAct = nullptr;
  }

  /// Makes a letter a tile of that layer, with a behaviour and its fields. "物マップ" is solid, all others are
  /// triggers.
  void tile(char letter, const std::string& layer, const std::string& behaviour = "",
            const json& fields = json::object(), Box shape = {{0, 0}, {1, 1}}) {
    const auto kind = std::make_shared<TileKind>();
    kind->shapes = {Convex::box(shape.low, shape.high)};
    if (!behaviour.empty()) kind->behaviours = {{behaviour, behaviour, fields}};
    tiles_[letter] = {layer, kind};
  }

  /// Defines a field, whose name must begin with "Field". `objects` runs at each load, before any created handler.
  void define(const std::string& name, const Rows& rows, std::function<void()> objects = {}) {
    replaceScene(name, [this, rows, objects] {
      const World::Building building;
      rows_ = rows;
      buildTiles(*Templates::create("FieldBase")->getBelow<TileMap>());
      if (objects) objects();
    });
  }

  /// Defines the field `scene` and runs until the player can walk in it.
  void enter(const Rows& rows, std::function<void()> objects = {}) {
    define(scene, rows, std::move(objects));
    rows_ = rows;
    enterField(driver, scene, at('@'));
  }
  /// Leaves and enters again, at the place where he entered.
  void reload() { enterSavedField(driver); }

  /// The middle of the first cell with that letter.
  Vec2 at(char letter) const {
    for (size_t y = 0; y < rows_.size(); y++)
      if (const size_t x = rows_[y].find(letter); x != std::string::npos)
        return {float(x) + 0.5f, float(rows_.size() - y) - 0.5f};
    throw std::runtime_error(std::string("the map has no ") + letter);
  }
  static Ref<GameObject> place(const std::string& path, Vec2 position, const std::string& box = "OBJBox") {
    return Templates::create(path, World::find(box), position);
  }
  Ref<GameObject> place(const std::string& path, char letter, const std::string& box = "OBJBox") const {
    return place(path, at(letter), box);
  }

  static FieldControl& player() { return *FieldControl::find(); }
  static Vec2 position() { return player().object().worldPosition().xy(); }
  /// Holds an arrow key. A frame is 0.12 tiles.
  void walk(int direct, int frames) {
    constexpr const char* keys[] = {"up", "right", "down", "left"};
    driver.key(keys[direct], frames);
  }

  GameDriver driver;

private:
  struct Tile {
    std::string layer;
    std::shared_ptr<const TileKind> kind;
  };

  /// A letter's code is its tile number.
  void buildTiles(TileMap& map) const {
    const size_t width = rows_.at(0).size(), height = rows_.size();
    std::map<std::string, std::vector<uint32_t>> layers;
    map.kinds.resize(128);
    for (const auto& [letter, tile] : tiles_) {
      map.kinds.at(size_t(letter)) = tile.kind;
      std::vector<uint32_t>& cells = layers[tile.layer];
      cells.resize(width * height);
      for (size_t i = 0; i < cells.size(); i++)
        if (rows_[height - 1 - i / width].at(i % width) == letter) cells[i] = uint32_t(letter);
    }
    for (const auto& [name, cells] : layers) {
      const auto layer = GameObject::make(name, map.object());
      layer->add<TileLayer>()->fill({}, int(width), int(height), cells);
      const auto collider = layer->add<TileCollider>();
      collider->eachTile = name == "物マップ";
      collider->trigger = !collider->eachTile;
    }
  }

  std::map<char, Tile> tiles_;
  Rows rows_;
};
