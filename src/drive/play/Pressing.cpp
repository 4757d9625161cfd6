/*
 * Brings one particular object under a tap before pressing it: as long as something else would
 * take the tap, pressObject nudges the surrounding list and lets a frame pass, then names the
 * object to the driver by its place among its namesakes.
 */
#include "drive/play/Pressing.h"

#include "engine/ui/Pointers.h"
#include "engine/ui/ScrollView.h"

namespace {

constexpr int patience = 120;

/// Drags the list a little, if the object is outside its view.
void scrollToward(GameDriver& driver, const GameObject& object) {
  constexpr float stroke = 150;
  const auto list = object.getUpwards<ScrollView>();
  if (!list || list->isMoving()) return;
  const Vec2 middle = list->object().worldPosition().xy();
  const float above = object.worldPosition().y - middle.y;
  // Starts half a stroke inside the edge: in a list 600 high, beyond 225 from its middle.
  if (std::abs(above) > list->object().size().y / 2 - stroke / 2)
    driver.drag(middle, middle - Vec2{0, std::copysign(stroke, above)}, 12);
}

}  // namespace

bool isTouchable(const GameObject& object) {
  const auto hit = Pointers::targetAt(object.worldPosition().xy());
  return hit && (&hit->object() == &object || hit->object().isBelow(object));
}

void pressObject(GameDriver& driver, const Ref<GameObject>& object) {
  // Copied first, since the object may vanish while the loop waits.
  const std::string name = object->name();
  for (int left = patience; left > 0 && object && !isTouchable(*object); left--) {
    scrollToward(driver, *object);
    driver.frames(1);
  }
  const auto all = World::findAll(name);
  driver.press(name, int(std::ranges::find(all, object) - all.begin()) + 1);
}

void pressNewest(GameDriver& driver, const std::string& name) {
  driver.untilObject(name, patience);
  pressObject(driver, World::findAll(name).back());
}
