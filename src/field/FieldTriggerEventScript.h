#pragma once

#include <string>

#include "core/OrvithMonoBehaviour.h"

/// An invisible area that grants a title or shows the name of a place when the player walks in.
class FieldTriggerEventScript : public OrvithMonoBehaviour {
public:
  enum class EventType { None, Syougou, MapName };
  EventType eventType = EventType::None;
  /// The name of the place.
  std::string FreeValue;
  std::string syougouClassName;
  static inline std::string lastMapNameEventValue;

  void created() override { lastMapNameEventValue.clear(); }
  void contactEnter(const Contact& contact) override;
  static void describe(Description& d);
};
