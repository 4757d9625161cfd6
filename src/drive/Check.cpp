/*
 * Measures the widgets that are on screen now and describes each layout fault in a sentence.
 * interfaceFaults goes through the texts first and then through the buttons that a touch would
 * really hit. Sizes are compared in an object's own units, while overlaps and the canvas border
 * are judged on areas in world coordinates. What a clipping parent cuts off is not reported for
 * its position.
 */
#include "drive/Check.h"

#include "engine/Engine.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Region.h"

namespace {

// Two opposite corners are transformed and then sorted, so a mirrored object still gets its left
// below its right.
Rect areaOf(const GameObject& object, const Rect& local) {
  const Vec3 a = object.world().point(Vec2{local.left, local.bottom}),
             b = object.world().point(Vec2{local.right, local.top});
  return {std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x), std::max(a.y, b.y)};
}
Rect areaOf(const GameObject& object) { return areaOf(object, Rect::around({}, object.size())); }

// The topmost object is left out. Climbing stops once the path has 60 characters, so a deep
// object's path may begin midway.
std::string pathOf(const GameObject& object) {
  std::string path = object.name();
  for (const GameObject* o = object.parent(); o && o->parent() && path.size() < 60; o = o->parent())
    path = o->name() + "/" + path;
  return path;
}

/// False for what lies in a list and is cut off by it.
bool isWhole(const GameObject& object, const Rect& area) {
  for (const GameObject* o = object.parent(); o; o = o->parent())
    if (o->get<ClipsDrawing>()) {
      const Rect port = areaOf(*o);
      if (area.left < port.left || area.right > port.right || area.bottom < port.bottom || area.top > port.top)
        return false;
    }
  return true;
}

void checkText(const Text& text, std::vector<std::string>& faults) {
  const GameObject& object = text.object();
  if (text.text.empty() || !object.getUpwards<Canvas>() || object.getUpwards<InputField>()) return;
  const TextLayout& layout = text.layout();
  const Vec2 box = object.size();
  const auto complain = [&](const std::string& what) {
    faults.push_back(fmt::format("{} \"{}\" {}", pathOf(object), layout.plain().substr(0, 60), what));
  };
  // A side of 0 or less sets no limit. Width may exceed the place by 2, height by 0.4 of the font
  // size: at size 30, a place 100 high allows 112.
  if (box.x > 0 && layout.width() > box.x + 2)
    complain(fmt::format("is {:.0f} wide in a place of {:.0f}", layout.width(), box.x));
  if (box.y > 0 && layout.height() > box.y + text.size * 0.4f)
    complain(fmt::format("is {:.0f} high in a place of {:.0f}", layout.height(), box.y));
  // This return follows the size checks, so these labels are still measured and only skip the
  // canvas test.
  if (const auto labels = World::find("PhotonBoad"); labels && object.isBelow(*labels)) return;  // they follow figures
  const Rect area = areaOf(object, layout.area());
  // The canvas has its origin in the middle: a width of 640 reaches from -320 to 320.
  const Vec2 half = canvas::size() / 2;
  if ((area.left < -half.x || area.right > half.x || area.bottom < -half.y || area.top > half.y) &&
      isWhole(object, area))
    complain("leaves the canvas");
}

/// The buttons that a finger can reach.
std::vector<Ref<Button>> reachable() {
  auto all = World::all<Button>();
  std::erase_if(all, [](const Ref<Button>& button) {
    const GameObject& object = button->object();
    // Asks what a touch at the button's position would hit. The button counts if that is itself or
    // something below it; otherwise it is covered or inactive there.
    const auto target = Pointers::targetAt(object.worldPosition().xy());
    return !target || !(target.get() == button.get() || target->object().isBelow(object));
  });
  return all;
}

void checkButtons(std::vector<std::string>& faults) {
  constexpr float thumb = 70, tolerance = 6;
  const auto all = reachable();
  for (size_t i = 0; i < all.size(); i++) {
    const GameObject& a = all[i]->object();
    const Rect area = areaOf(a).inset(tolerance);
    // The margin counts on both sides: a button 50 high with a margin of 10 reaches 70 and passes.
    if (std::min(a.size().x, a.size().y) + 2 * all[i]->margin < thumb)
      faults.push_back(fmt::format("{} is only {:.0f} by {:.0f}", pathOf(a), a.size().x, a.size().y));
    // Starting after i looks at each pair once.
    for (size_t k = i + 1; k < all.size(); k++) {
      const GameObject& b = all[k]->object();
      // A button inside another one overlaps it by nature, so such pairs are skipped.
      if (a.isBelow(b) || b.isBelow(a) || !area.overlaps(areaOf(b).inset(tolerance))) continue;
      if (isWhole(a, area) && isWhole(b, areaOf(b)))
        faults.push_back(fmt::format("{} overlaps {}", pathOf(a), pathOf(b)));
    }
  }
}

}  // namespace

std::vector<std::string> interfaceFaults() {
  std::vector<std::string> faults;
  for (const auto& text : World::all<Text>()) checkText(*text, faults);
  checkButtons(faults);
  return faults;
}
