#pragma once

#include "engine/physics/Contact.h"

/// Hands the beginning and end of its object's contacts to a script further up, since only a collider's own object
/// hears of them.
class ContactRelay : public engine::Component {
public:
  engine::Ref<engine::Component> target;

  void contactEnter(const engine::Contact& contact) override {
    if (target) target->contactEnter(contact);
  }
  void contactExit(const engine::Contact& contact) override {
    if (target) target->contactExit(contact);
  }
  static void describe(engine::Description& d) { d.field("target", &ContactRelay::target); }
};
