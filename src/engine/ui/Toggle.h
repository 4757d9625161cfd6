#pragma once

#include "engine/ui/Button.h"

namespace engine {

/// Of the toggles below it at most one is on, and a tap on that one leaves it on.
class ToggleGroup : public Component {
public:
  /// A tap may leave all of them off.
  bool allowsNone = false;
  static void describe(Description& d) { d.field("allowsNone", &ToggleGroup::allowsNone); }
};

/// A button that is on or off.
class Toggle : public Button {
public:
  bool isOn() const { return isOn_; }
  /// Notifies the listeners of a change.
  void setOn(bool on);
  Signal<bool> onChanged;
  /// What is shown while it is on.
  Ref<GameObject> mark;

  void click() override;
  void activated() override;
  static void describe(Description& d);

private:
  Ref<ToggleGroup> group() const;
  bool isOn_ = false;
};

}  // namespace engine
