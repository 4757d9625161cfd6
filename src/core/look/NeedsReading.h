#pragma once

#include "engine/Engine.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/TouchTarget.h"

namespace look {

/// On a window in which one decides something: keeps the second click of a double click from deciding what the first
/// has only opened.
class NeedsReading : public TouchTarget {
public:
  /// Would a click at that point of the canvas be such a second one?
  bool isUnread(Vec2 point) const;
  // A finger may come down on a new window before `activated`.
  void created() override { activated(); }
  void activated() override { opener_ = Pointers::lastTap(); }
  bool catches(const Finger& finger) override { return isUnread(finger.point); }

private:
  Pointers::Tap opener_;
};

}  // namespace look
