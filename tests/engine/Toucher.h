#pragma once

#include <string>
#include <vector>

#include "engine/Engine.h"
#include "engine/physics/Contact.h"

/// Writes down the contacts of its object: "a+b" a is entered by b, "a=b" b stays, "a-b" b leaves; "~" before a trigger
/// contact, the tile and its cell behind.
class Toucher : public Component {
public:
  inline static std::vector<std::string> lines;
  std::function<void(const Contact&)> onEnter;

  void note(const char* what, const Contact& c) {
    std::string line = (c.trigger ? "~" : "") + object().name() + what + c.object().name();
    if (c.layer) line += fmt::format(" {}@{},{}", c.tile, c.cell.x, c.cell.y);
    lines.push_back(line);
  }
  void contactEnter(const Contact& c) override {
    note("+", c);
    if (onEnter) onEnter(c);
  }
  void contactStay(const Contact& c) override { note("=", c); }
  void contactExit(const Contact& c) override { note("-", c); }

  /// What one frame brings.
  static std::string step() {
    lines.clear();
    World::step();
    std::string all;
    for (const auto& line : lines) all += (all.empty() ? "" : " ") + line;
    return all;
  }
};

enum class Kind { Solid, Trigger };

/// A unit box that writes down its contacts.
inline Ref<GameObject> box(const std::string& name, Vec2 at, Kind kind, std::optional<BodyType> body = {},
                           const Ref<GameObject>& parent = {}) {
  auto object = GameObject::make(name, parent);
  object->setWorldPosition(at);
  if (body) {
    const auto added = object->add<Body>();
    added->type = *body;
    added->gravityScale = 0;
    added->freezeRotation = true;
  }
  object->add<BoxCollider>()->trigger = kind == Kind::Trigger;
  object->add<Toucher>();
  return object;
}
