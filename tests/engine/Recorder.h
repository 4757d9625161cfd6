/*
 * Gives tests a component whose lifecycle handlers append the object's name and the handler's to
 * one list, which taken() returns and empties.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/Engine.h"

/// Writes down which of its handlers ran, in order.
class Recorder : public Component {
public:
  // Shared by all recorders, so the order holds across objects, and it outlives them: "destroyed"
  // can still be read afterwards. Lines not taken remain for the next reader.
  static inline std::vector<std::string> lines;
  std::string label;
  int number = 0;
  Ref<GameObject> other;

  static void describe(Description& d) {
    d.field("label", &Recorder::label);
    d.field("number", &Recorder::number);
    d.field("other", &Recorder::other);
    d.operation("note", &Recorder::note);
    d.operation("count", &Recorder::count);
  }
  void note(const std::string& text) { lines.push_back(object().name() + " " + text); }
  void count(int by) { number += by; }

  void created() override { note("created"); }
  void activated() override { note("activated"); }
  void started() override { note("started"); }
  void tick() override { note("tick"); }
  void frame() override { note("frame"); }
  void late() override { note("late"); }
  void deactivated() override { note("deactivated"); }
  void destroyed() override { note("destroyed"); }
};

/// Takes what was written since the last call.
inline std::vector<std::string> taken() { return std::exchange(Recorder::lines, {}); }

using Lines = std::vector<std::string>;
