/*
 * Compares a click with the tap stored at opening: unread means under 0.4 seconds later and under
 * 40 units away.
 */
#include "core/look/NeedsReading.h"

#include "engine/Time.h"

namespace look {

bool NeedsReading::isUnread(Vec2 point) const {
  constexpr double doubleClick = 0.4;
  constexpr float samePlace = 40;
  return Time::realNow() - opener_.time < doubleClick && (point - opener_.point).length() < samePlace;
}

}  // namespace look
