#pragma once

#include "engine/Signal.h"
#include "engine/ui/TouchTarget.h"

namespace engine {

/// A value between two ends, dragged or tapped; switched off it serves as a bar.
class Slider : public TouchTarget {
public:
  float from = 0, to = 1;
  bool isWhole = false;  // whole numbers only
  bool interactable = true;

  float value() const { return value_; }
  /// Kept between the ends. Notifies the listeners of a change.
  void setValue(float value);
  /// From 0 to 1.
  float part() const;
  Signal<float> onChanged;
  /// When the finger lets go.
  Signal<float> onReleased;

  /// The fill extends to the value; the knob sits at it.
  Ref<GameObject> fill, knob;

  bool isInteractable() const override { return interactable; }
  bool isSolid() const override { return interactable; }
  bool wantsDrag(Vec2 way) const override { return interactable && std::abs(way.x) > std::abs(way.y); }
  void dragged(const Finger& finger) override { follow(finger); }
  void dragEnded(const Finger&) override { onReleased.fire(value_); }
  void clicked(const Finger& finger) override;
  void late() override { arrange(); }
  static void describe(Description& d);

private:
  void follow(const Finger& finger);
  void arrange();
  float value_ = 0;
};

}  // namespace engine
