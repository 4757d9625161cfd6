/*
 * Holds a value that a finger sets by its place along the object's width, and lays out fill and
 * knob to match it in late().
 */
#include "engine/ui/Slider.h"

#include <algorithm>
#include <cmath>

namespace engine {

void Slider::setValue(float value) {
  if (isWhole) value = std::round(value);
  value = std::clamp(value, std::min(from, to), std::max(from, to));
  // NaN isn't equal to itself and is dropped here; an unchanged value notifies nobody.
  if (!(value == value) || value == value_) return;
  value_ = value;
  onChanged.fire(value);
}

float Slider::part() const { return to == from ? 0 : std::clamp((value_ - from) / (to - from), 0.0f, 1.0f); }

void Slider::follow(const Finger& finger) {
  const float width = object().size().x;
  if (!interactable || width <= 0) return;
  // Local x is 0 in the middle: at a width of 200, x 50 gives 0.75 of the way.
  setValue(from + (to - from) * std::clamp(toLocal(finger.point).x / width + 0.5f, 0.0f, 1.0f));
}

void Slider::clicked(const Finger& finger) {
  follow(finger);
  onReleased.fire(value_);
}

void Slider::arrange() {
  const Vec2 size = object().size();
  if (fill) {
    fill->setSize({size.x * part(), fill->size().y});
    // Keeps the left edge in place: for width 200 and part 0.25 the fill is 50 wide and centred at
    // -75.
    fill->setPosition({-size.x / 2 * (1 - part()), fill->position().y});
  }
  if (knob) knob->setPosition({size.x * (part() - 0.5f), knob->position().y});
}

void Slider::describe(Description& d) {
  TouchTarget::describe(d);
  d.field("from", &Slider::from);
  d.field("to", &Slider::to);
  d.field("isWhole", &Slider::isWhole);
  d.field("interactable", &Slider::interactable);
  d.field("value", &Slider::value_);
  d.field("fill", &Slider::fill);
  d.field("knob", &Slider::knob);
}

}  // namespace engine
