#include "core/behaviours/AppUtil.h"

#include "core/status/Version.h"
#include "engine/ui/Input.h"

static bool isEditor() { return CommonStatus::getPlatform() == CommonStatus::PLATFORM_EDITOR; }

TouchInfo AppUtil::GetTouch() {
  const auto& touches = Input::touches();
  if (touches.empty()) return TouchInfo::None;
  switch (touches[0].phase) {
    case TouchPhase::Began:
      return TouchInfo::Began;
    case TouchPhase::Moved:
      return TouchInfo::Moved;
    case TouchPhase::Stationary:
      return isEditor() ? TouchInfo::Moved : TouchInfo::Stationary;
    case TouchPhase::Ended:
      return TouchInfo::Ended;
    case TouchPhase::Cancelled:
      return isEditor() ? TouchInfo::Ended : TouchInfo::Canceled;
  }
  return TouchInfo::None;
}

Vec3 AppUtil::GetTouchPosition() {
  const auto& touches = Input::touches();
  if (touches.empty()) return {};
  if (isEditor()) return touches[0].position;
  return TouchPosition = touches[0].position;
}
