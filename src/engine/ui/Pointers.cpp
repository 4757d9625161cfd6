/*
 * Turns raw touches into events for the interface's targets. Once a frame handOut() goes through
 * the touches and keeps one entry per finger in `holds`: begin() finds the topmost target and
 * presses it, move() either passes the finger to something that wants the drag or follows what
 * lies under it, and release() ends the press, with a click if the finger is still over its
 * target. Wheel and escape key come after the touches. A finger's events go through tell(), which
 * skips dying targets.
 */
#include "engine/ui/Pointers.h"

#include <map>
#include <ranges>

#include "engine/Guard.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"

namespace engine {
namespace {

constexpr float dragDistance = 14;

// Once isDragged is set, `target` is whatever receives the drag and `over` is empty.
struct Hold {
  TouchTarget::Finger finger;
  Ref<TouchTarget> target, over;  // where it came down; where it is now
  bool isDragged = false, mayDrag = true;
};
std::map<int, Hold> holds;
Pointers::Tap lastTapped;

/// The last in drawing order wins.
TouchTarget* topmost(const GameObject& object, Vec2 point) {
  if (!object.isActive() || object.isDying()) return nullptr;
  const auto own = object.get<ClipsTouches>();
  // A clip that excludes the point hides the whole branch, even children that reach beyond it.
  if (own && !own->contains(point)) return nullptr;
  const auto& children = object.rawChildren();
  for (size_t i = children.size(); i-- > 0;) {
    if (children[i]->get<Canvas>()) continue;  // has its own order
    if (auto* found = topmost(*children[i], point)) return found;
  }
  // The object's own targets come after its children, which lie on top of it.
  for (const auto& target : object.getAll<TouchTarget>())
    if (target->isEnabled() && target->isSolid() && target->contains(point)) return target.get();
  return nullptr;
}

template <class F>
void tell(const Ref<TouchTarget>& target, const char* what, F call) {
  if (target && !target->object().isDying()) guarded(*target, what, [&] { call(*target); });
}

// Both targets are copied and hold.over is emptied first, so that the calls can't change whom the
// rest is sent to. The release goes to the target even if the finger has left it; a click needs
// both to be the same.
void release(Hold& hold, bool isClick) {
  const auto over = std::exchange(hold.over, {}), target = hold.target;
  tell(over, "exited", [&](TouchTarget& t) { t.exited(hold.finger); });
  tell(target, "released", [&](TouchTarget& t) { t.released(hold.finger); });
  if (isClick && over == target) tell(target, "clicked", [&](TouchTarget& t) { t.clicked(hold.finger); });
}

/// The first that agrees, from the target upwards in the tree.
template <class F>
Ref<TouchTarget> upwards(const Ref<TouchTarget>& target, F agrees) {
  if (!target) return {};
  for (const GameObject* object = &target->object(); object; object = object->parent())
    for (const auto& one : object->getAll<TouchTarget>())
      if (one->isEnabled() && agrees(*one)) return one;
  return {};
}

void begin(const Touch& touch, Vec2 point) {
  Hold& hold = holds[touch.id] = {};
  hold.finger = {touch.id, point, {}, point};
  hold.target = Pointers::targetAt(point);
  // Something in motion, such as a gliding ScrollView, may claim the finger at once. That counts
  // as a drag: nothing is entered or pressed, and lifting sends dragEnded instead of a click.
  if (const auto caught = upwards(hold.target, [&](TouchTarget& t) { return t.catches(hold.finger); })) {
    hold.target = caught;
    hold.isDragged = true;
    return;
  }
  hold.over = hold.target;
  tell(hold.target, "entered", [&](TouchTarget& t) { t.entered(hold.finger); });
  tell(hold.target, "pressed", [&](TouchTarget& t) { t.pressed(hold.finger); });
}

void move(Hold& hold) {
  const Vec2 way = hold.finger.point - hold.finger.start;
  // Measured from where the finger came down: 10 across and 10 up make 14.1, which is enough. If
  // nothing wants that direction, the finger stays an ordinary press until it lifts.
  if (!hold.isDragged && hold.mayDrag && way.length() >= dragDistance) {
    hold.mayDrag = false;  // the first direction decides
    if (const auto dragged = upwards(hold.target, [&](TouchTarget& t) { return t.wantsDrag(way); })) {
      // The pressed target must be let go, without a click, before hold.target changes hands.
      release(hold, false);
      hold.target = dragged;
      hold.isDragged = true;
    }
  }
  if (hold.isDragged) {
    tell(hold.target, "dragged", [&](TouchTarget& t) { t.dragged(hold.finger); });
    return;
  }
  // Sliding off a target and back still clicks it, since release() only compares where the finger
  // is at the end.
  const auto over = Pointers::targetAt(hold.finger.point);
  if (over == hold.over) return;
  tell(hold.over, "exited", [&](TouchTarget& t) { t.exited(hold.finger); });
  hold.over = over;
  tell(hold.over, "entered", [&](TouchTarget& t) { t.entered(hold.finger); });
}

// Clicks a single button, the one on the canvas with the highest order. Among equals the last in
// the list wins: the reversed view puts it first, and max_element keeps the first of equals.
void goBack() {
  auto buttons = World::all<Button>();
  std::erase_if(buttons, [](const auto& b) {
    return !b->takesBackKey || !b->isEnabled() || !b->interactable || !Pointers::isReachable(*b);
  });
  if (buttons.empty()) return;
  const auto order = [](const Ref<Button>& button) { return button->object().getUpwards<Canvas>()->order; };
  (*std::ranges::max_element(buttons | std::views::reverse, {}, order))->click();
}

}  // namespace

Vec2 TouchTarget::toLocal(Vec2 point) const { return object().world().inverse().point(point).xy(); }

bool TouchTarget::contains(Vec2 point) const {
  const Vec2 at = toLocal(point), half = object().size() / 2;
  return std::abs(at.x) <= half.x + margin && std::abs(at.y) <= half.y + margin;
}

Ref<TouchTarget> Pointers::targetAt(Vec2 point) {
  const auto canvases = Canvas::inOrder();
  for (size_t i = canvases.size(); i-- > 0;)
    if (auto* found = topmost(canvases[i]->object(), point)) return found;
  return {};
}

bool Pointers::isReachable(const TouchTarget& target) {
  // Large ones are often covered in the middle.
  const Vec2 half = target.object().size() * 0.49f;
  // Tries the centre and four points just inside the corners: an object of 200 by 100 is probed 98
  // and 49 units from its middle. One hit is enough.
  return std::ranges::any_of(std::initializer_list<Vec2>{{0, 0}, {-1, -1}, {1, -1}, {-1, 1}, {1, 1}}, [&](Vec2 part) {
    return targetAt(target.object().world().point(half * part).xy()).get() == &target;
  });
}

Pointers::Tap Pointers::lastTap() { return lastTapped; }

bool Pointers::isTaken(int touchId) {
  const auto found = holds.find(touchId);
  return found != holds.end() && found->second.target;
}

void Pointers::handOut() {
  // A finished hold stays until Input no longer knows its touch, so isTaken() still holds for the
  // rest of the frame in which the finger lifts.
  std::erase_if(holds, [](const auto& hold) { return !Input::touch(hold.first); });
  const auto touches = Input::touches();
  for (const Touch& touch : touches) {
    const Vec2 point = canvas::fromScreen(touch.position);
    if (touch.phase == TouchPhase::Began) {
      begin(touch, point);
      continue;
    }
    const auto found = holds.find(touch.id);
    if (found == holds.end()) continue;
    Hold& hold = found->second;
    hold.finger.moved = point - hold.finger.point;
    hold.finger.point = point;
    // A touch that ends moves first, so that the click is judged by the place where it lifted.
    if (touch.phase != TouchPhase::Cancelled) move(hold);
    if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled) continue;
    lastTapped = {point, Time::realNow()};
    if (hold.isDragged)
      tell(hold.target, "dragEnded", [&](TouchTarget& t) { t.dragEnded(hold.finger); });
    else
      release(hold, touch.phase == TouchPhase::Ended);
  }
  // The first target that returns true uses up the wheel; those further up aren't asked.
  if (const Vec2 notches = Input::wheel(); notches != Vec2())
    upwards(targetAt(canvas::fromScreen(Input::pointer())), [&](TouchTarget& t) { return t.wheeled(notches); });
  if (Input::isPressed("escape")) goBack();
}

}  // namespace engine
