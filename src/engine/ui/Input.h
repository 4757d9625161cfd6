#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/Math.h"

namespace engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

/// One finger in this frame, or the mouse while its left button is down, which is touch 0.
struct Touch {
  int id = 0;
  TouchPhase phase = TouchPhase::Began;
  Vec2 position;  // pixels of the window from its bottom left
  Vec2 moved;     // since the frame before
};

/// This frame's touches and keys. Updated before the frame's scripts run.
class Input {
public:
  /// A touch has one phase a frame: a quick tap begins in one frame and ends in the next.
  static const std::vector<Touch>& touches();
  static std::optional<Touch> touch(int id);
  /// Where the pointer is, or was last.
  static Vec2 pointer();

  /// Keys by their plain names: "left", "space", "return", "escape", "a". "back" is the phone's key too.
  static bool isDown(std::string_view key);
  static bool isPressed(std::string_view key);
  static bool isReleased(std::string_view key);
  /// While a text field has the focus, keys are not reported to scripts.
  static void setTyping(bool typing);

  /// Notches of the mouse wheel in this frame, to the right and up.
  static Vec2 wheel();

  /// Takes the window's events from now on. Only the first call counts.
  static void listen();
};

}  // namespace engine
