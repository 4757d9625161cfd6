#pragma once

#include <gtest/gtest.h>

#include "action/ActionFieldPlayerScript.h"
#include "action/menu/FieldMenuPopupScript.h"
#include "core/status/Field.h"
#include "drive/GameDriver.h"
#include "drive/SetScene.h"
#include "engine/map/MapFile.h"
#include "model/ItemBase.h"

/// The whole game on a small side-view map that is given as text:
///
///   enter({"......",
///          ".@.a..",
///          "######"},
///         "a object Field/Thorns");
///   driver.key("right", 30);
///
/// The letters of legends/side.legend hold, and "@" is the player. The lower left corner of the text is at (0, 0).
/// Keys: "left", "right", "z" (jump) and "x" (attack); `driver.keyDown` holds one while others are pressed.
class ActionTest : public testing::Test {
protected:
  using Rows = std::vector<std::string>;
  static constexpr const char* scene = "FieldActionTest";

  ~ActionTest() override {
    CommonStatus::fieldStop = false;
    FieldMenuItems::selectItemRed = FieldMenuItems::selectItemYellow = nullptr;
    FieldMenuItems::selectItemRedField = FieldMenuItems::selectItemYellowField = nullptr;
  }

  /// Runs until the player stands, facing right. `lines` define further letters; other lower-case ones are air.
  void enter(const Rows& rows, const std::string& lines = "") {
    rows_ = rows;
    std::string text = "legend side\n" + lines + "\n";
    std::string grid = "\ngrid\n";
    for (const std::string& row : rows) grid += row + "\n";
    for (char letter = 'a'; letter <= 'z'; letter++)
      if (grid.find(letter, 6) != std::string::npos && text.find(std::string("\n") + letter + " ") == std::string::npos)
        text += std::string(1, letter) + " air\n";
    map_.reset();
    map_.emplace(scene, text + grid);
    enterField(driver, scene, at('@'));
    player().directRight = true;
    CommonStatus::playerDirect = direction::right;
    driver.frames(player().attackBufTime);
  }

  /// The middle of the first cell with that letter.
  Vec2 at(char letter) const {
    for (size_t y = 0; y < rows_.size(); y++)
      if (const size_t x = rows_[y].find(letter); x != std::string::npos)
        return {float(x) + 0.5f, float(rows_.size() - y) - 0.5f};
    throw std::runtime_error(std::string("the map has no ") + letter);
  }
  static Ref<GameObject> place(const std::string& path, Vec2 position) {
    return Templates::create(path, World::find("CellBox"), position);
  }
  Ref<GameObject> place(const std::string& path, char letter) const { return place(path, at(letter)); }

  /// Puts an item on the button of its kind.
  static void equip(const std::string& className) {
    const auto item = ItemBase::create(className, 1);
    FieldMenuPopupScript::slot(FieldMenuPopupScript::SousaTypeYokoAction, item->actionItemType) = item;
    player().updateButtonImage();
  }

  static ActionFieldPlayerScript& player() { return *ActionFieldPlayerScript::find(); }
  static Vec2 position() { return player().object().worldPosition().xy(); }

  GameDriver driver;

private:
  Rows rows_;
  std::optional<SuppliedMap> map_;
};
