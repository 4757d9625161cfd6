#pragma once

#include <gtest/gtest.h>

#include "core/status/Possessions.h"
#include "drive/Check.h"
#include "drive/GameDriver.h"
#include "engine/App.h"
#include "engine/Strings.h"
#include "engine/draw/Text.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"

/// A new player who has just come through the start-up.
class MenuTest : public testing::Test {
protected:
  explicit MenuTest(const GameDriver::Options& options = {}) : driver(options) {
    driver.untilScene("AudioInit");
    driver.press("YesNoPopupYesButton");
    driver.untilScene("MainMenu");
  }

  void open(const std::string& scene) {
    Scenes::load(scene);
    driver.frames(4);
  }
  static std::shared_ptr<ItemBase> give(std::string_view className, int64_t num) {
    CommonStatus::itemBox->addItem(*ItemBase::create(className, num));
    return CommonStatus::itemBox->fiindItemForClassName(className);
  }
  static int64_t owned(std::string_view className) {
    const auto item = CommonStatus::itemBox->fiindItemForClassName(className);
    return item ? item->num : 0;
  }
  /// The texts of all active objects of that name, from the top down, joined by "|".
  static std::string texts(const std::string& name) {
    auto objects = World::findAll(name);
    std::ranges::stable_sort(objects, std::greater(), [](const auto& object) { return object->worldPosition().y; });
    std::vector<std::string> all;
    for (const auto& object : objects) all.push_back(object->template get<Text>()->text);
    return text::join(all, "|");
  }
  /// Expects the message, and closes its popup.
  void acknowledge(const std::string& message) {
    EXPECT_EQ(texts("TojiruPopupText"), message);
    driver.press("TojiruPopupButton");
  }
  /// Cut texts and overlapping buttons, one a line.
  std::string faults() {
    driver.frames(1);
    return text::join(interfaceFaults(), "\n");
  }

  GameDriver driver;
};
