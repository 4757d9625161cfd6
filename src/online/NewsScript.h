#pragma once

#include "engine/Engine.h"
#include "engine/draw/Text.h"

/// The panel "FieldEvent/News" with the service's news.
class NewsScript : public Component {
public:
  Ref<Text> newsText;

  void getNewsInfo();
  void started() override { getNewsInfo(); }
};

/// The button that opens it.
class WhatNewButtonScript : public Component {
public:
  void push();
  static void describe(Description& d) { d.operation("push", &WhatNewButtonScript::push); }
};
