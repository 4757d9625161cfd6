/*
 * Runs the game on a practice map and gives tests the tools to put the player, cells and attacks
 * in exact places. A test calls enter() first, because the lookups dereference what they find in
 * the loaded world. After that it moves him, jumps or punches, and each of these helpers advances
 * the frames it needs through the shared driver.
 */
#pragma once

#include <gtest/gtest.h>

#include "action/ActionFieldPlayerScript.h"
#include "action/ActionStage.h"
#include "action/Probes.h"
#include "action/blocks/FieldObjStatusScript.h"
#include "core/FieldMenuItems.h"
#include "core/status/Field.h"
#include "drive/GameDriver.h"
#include "drive/SetScene.h"
#include "field/objects/ObjectParts.h"

/// The whole game on one of the practice maps.
class BlockTest : public testing::Test {
protected:
  ~BlockTest() override {
    // These are static and outlive a test, so a stopped field or an equipped item would carry over
    // into the next one.
    CommonStatus::fieldStop = false;
    FieldMenuItems::selectItemRed = FieldMenuItems::selectItemYellow = nullptr;
  }

  void enter(const std::string& family) {
    enterField(driver, "FieldPractice" + family, {2.5f, 8.5f});
    ActionStage::resetCounters();
    driver.frames(10);
  }

  static ActionFieldPlayerScript& player() { return *World::any<ActionFieldPlayerScript>(); }
  static Vec2 position() { return player().object().worldPosition().xy(); }
  static Vec2 placeOf(const std::string& name) { return World::find(name)->worldPosition().xy(); }
  static FieldObjStatusScript& block(const std::string& name) {
    return *World::find(name)->get<FieldObjStatusScript>();
  }
  static Ref<GameObject> place(const std::string& cell, Vec2 at) {
    return Templates::create("CustomMap/Cell/" + cell, World::find("CellBox"), at);
  }

  void moveTo(Vec2 at, int frames = 5) {
    player().object().setWorldPosition(at);
    // The old velocity would otherwise go on acting at the new place. With frames = 0 nothing
    // runs, and the caller can watch the first frame himself.
    player().rig->velocity = {};
    driver.frames(frames);
  }
  void jump() {
    driver.hold("JumpButton", 4);
    driver.frames(30);
  }
  /// From the ground, two cells below the block.
  void jumpUnder(const std::string& name) {
    moveTo(placeOf(name) - Vec2{0, 2});
    jump();
  }
  /// An attack of that strength against every kind of block.
  static Ref<GameObject> attack(Vec2 at, int level, const std::string& name = "Attack") {
    // The same level goes into all five strengths. The name matters as well, since some blocks
    // react to a particular attacker. The object stays in the world until the caller destroys it.
    const auto made = GameObject::make(name);
    made->setPosition(at);
    objectParts::triggerBox(*made, {0.5f, 0.5f});
    const auto punch = made->add<ActionFieldBlockPunchScript>();
    punch->switchPanchLv = punch->breakPanchLv = punch->itemPanchLv = punch->meltLv = punch->parallelLv = level;
    return made;
  }
  /// An attack that lasts one frame, and one frame more.
  void punch(Vec2 at, int level = 100, const std::string& name = "Attack") {
    const auto made = attack(at, level, name);
    driver.frames(1);
    made->destroy();
    driver.frames(1);
  }

  GameDriver driver;
};
