#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/Signal.h"
#include "engine/ui/TouchTarget.h"

namespace engine {

/// Runs its listeners, in their order, when it is clicked.
class Button : public TouchTarget {
public:
  enum class State { Normal, Pressed, Disabled };

  void listen(std::function<void()> listener) { listen(*this, std::move(listener)); }
  /// Ends with the owner, as one that uses `this` must.
  void listen(Owner owner, std::function<void()> listener) {
    listeners_.push_back({std::move(owner), std::move(listener)});
  }
  template <class C, class B>
    requires std::derived_from<C, B>
  void listen(C* owner, void (B::*call)()) {
    listen(*owner, [owner, call] { (owner->*call)(); });
  }
  /// Replaces all listeners.
  template <class... A>
  void setListener(A&&... listener) {
    clearListeners();
    listen(std::forward<A>(listener)...);
  }
  void clearListeners() { listeners_.clear(); }
  /// Names an operation of a component, as maps and animations do.
  void calls(const Ref<Component>& component, const std::string& operation, const Argument& argument = {});

  /// Finger down and up (wherever it lifts); finger entering and leaving. Not fired while the button is disabled.
  Signal<> onDown, onUp, onEnter, onExit;

  bool interactable = true;
  bool isInteractable() const override { return interactable; }
  /// The back key clicks it while it can be reached; of several, the one that was made last on the uppermost canvas.
  bool takesBackKey = false;
  State state() const;
  /// Runs the listeners, if it is interactable.
  virtual void click();
  /// The finger that is on it will not click it.
  void skipClick() { skips_ = true; }
  /// Called before and after the listeners of any button, for the default tap sound.
  static inline std::function<void(Button&)> onAnyClick, afterAnyClick;

  void entered(const Finger&) override;
  void exited(const Finger&) override;
  void pressed(const Finger&) override;
  void released(const Finger&) override;
  void clicked(const Finger&) override {
    if (!skips_) click();
  }
  void deactivated() override;

  static void describe(Description& d);

private:
  struct Listener {
    Owner owner;
    std::function<void()> call;
  };
  std::vector<Listener> listeners_;
  int held_ = 0, over_ = 0;                    // fingers
  bool toldDown_ = false, toldEnter_ = false;  // so that each is followed by its end
  bool skips_ = false;
};

/// Reports a finger that stays on its object's button; the click doesn't come then.
class LongPress : public Component {
public:
  float seconds = 0.5f;
  /// Again and again after so many seconds; 0: once.
  float interval = 0;
  Signal<> onHeld;

  void created() override;
  void frame() override;
  static void describe(Description& d);

private:
  float held_ = -1;  // not held
  float next_ = 0;
};

}  // namespace engine
