#pragma once

#include <gtest/gtest.h>

#include "Unhooked.h"
#include "core/CommonFunc.h"
#include "core/CoreHooks.h"
#include "core/status/Field.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Input.h"

/// An empty world at 30 frames a second, where authored frame counts are halved and speeds doubled.
class BehaviourTest : public testing::Test {
protected:
  const Unhooked<CoreHooks> core_{coreHooks};

  BehaviourTest() {
    World::reset();
    Time::setScale(1);
    CommonFunc::setFPS(30);
    CommonStatus::fieldStop = false;
  }
  ~BehaviourTest() override {
    World::reset();
    Time::setScale(1);
    CommonFunc::setFPS(30);
  }

  static void takeFingers() {
    Input::listen();
    canvas::setWindow(900, 1600);
  }
  static void steps(int count) {
    for (int i = 0; i < count; i++) World::step();
  }
  /// As maps and templates do it: the fields have their values before the script is created.
  template <class T, class Author>
  static Ref<T> author(const Ref<GameObject>& object, Author fill) {
    object->setActive(false);
    const auto script = object->add<T>();
    fill(*script);
    object->setActive(true);
    return script;
  }
  /// What a value is after each frame.
  template <class F>
  static auto each(int frames, F value) {
    std::vector<decltype(value())> all;
    for (int i = 0; i < frames; i++) steps(1), all.push_back(value());
    return all;
  }
};
