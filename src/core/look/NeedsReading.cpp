#include "core/look/NeedsReading.h"

#include "engine/Time.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"

namespace look {

bool NeedsReading::isUnread(Vec2 point) const {
  constexpr double doubleClick = 0.4;
  constexpr float samePlace = 40;
  return Time::realNow() - opener_.time < doubleClick && (point - opener_.point).length() < samePlace;
}

void NeedsReading::created() {
  opener_ = Pointers::lastTap();
  const auto button = get<Button>();
  button->onDown.listen(this, [this, button] {
    if (isUnread(canvas::fromScreen(Input::pointer()))) button->skipClick();
  });
}

}  // namespace look
