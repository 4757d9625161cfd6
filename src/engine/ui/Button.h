#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/TouchTarget.h"

namespace engine {

/// Runs its listeners when it is clicked.
class Button : public TouchTarget {
public:
  enum class State { Normal, Pressed, Disabled };

  void listen(std::function<void()> listener) { listeners_.push_back(std::move(listener)); }
  /// In place of all that were there.
  void setListener(std::function<void()> listener) { listeners_ = {std::move(listener)}; }
  void clearListeners() { listeners_.clear(); }
  /// Names an operation of a component, as maps and animations do.
  void calls(const Ref<Component>& component, const std::string& operation, const Argument& argument = {});

  bool interactable = true;
  bool isInteractable() const override { return interactable; }
  State state() const;
  /// Runs the listeners, if it is interactable.
  void click();
  /// Before the listeners of any button, for its sound.
  static inline std::function<void(Button&)> onAnyClick;

  void entered(const Finger&) override { isOver_ = true; }
  void exited(const Finger&) override { isOver_ = false; }
  void pressed(const Finger&) override { isHeld_ = true; }
  void released(const Finger&) override { isHeld_ = false; }
  void clicked(const Finger&) override { click(); }
  void deactivated() override { isHeld_ = isOver_ = false; }

  static void describe(Description& d) { d.field("interactable", &Button::interactable); }

private:
  std::vector<std::function<void()>> listeners_;
  bool isHeld_ = false, isOver_ = false;
};

}  // namespace engine
