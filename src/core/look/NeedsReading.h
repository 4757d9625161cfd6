#pragma once

#include "engine/Engine.h"
#include "engine/ui/Pointers.h"

namespace look {

/// On the buttons of a question: keeps the second click of a double click from answering what the first has opened.
class NeedsReading : public Component {
public:
  /// Would a click at that point of the canvas be such a second one?
  bool isUnread(Vec2 point) const;
  void created() override;

private:
  Pointers::Tap opener_;
};

}  // namespace look
