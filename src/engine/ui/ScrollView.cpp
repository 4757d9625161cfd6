/*
 * Moves a content along one axis behind its viewport. Drags, wheel, scrollTo() and glide() all
 * work on offset_, the distance from the beginning, and place() turns it into the content's
 * position and fires onMoved. late() does this every frame, but glides only while no finger holds
 * the content. speed_ carries the inertia and left_ the remaining time of a timed scroll, which
 * goes first; stop() ends both.
 */
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/Time.h"
#include "engine/draw/Canvas.h"

namespace engine {
namespace {

constexpr float slowest = 30;  // units a second, below which scrolling stops
constexpr float wheelStep = 130;

/// Rubber-banding beyond the ends.
float softened(float offset, float range) {
  // Gives way less and less and stays below 220: a pull of 396 units shows as 110.
  const auto soft = [](float beyond) { return 220 * beyond / (beyond + 220 * 1.8f); };
  if (offset < 0) return -soft(-offset);
  return offset > range ? range + soft(offset - range) : offset;
}

}  // namespace

float ScrollView::range() const {
  if (!content || !viewport) return 0;
  const Vec2 room = content->size() - viewport->size();
  return std::max(isSideways ? room.x : room.y, 0.0f);
}

float ScrollView::position() const {
  const float all = range(), part = all > 0 ? std::clamp(offset_ / all, 0.0f, 1.0f) : 0;
  return isSideways ? part : 1 - part;
}

void ScrollView::setPosition(float position) {
  position = std::clamp(position, 0.0f, 1.0f);
  setOffset(range() * (isSideways ? position : 1 - position));
}

void ScrollView::setOffset(float offset) {
  stop();
  offset_ = std::clamp(offset, 0.0f, range());
  place();
}

void ScrollView::scrollTo(float offset, float seconds) {
  if (seconds <= 0) return setOffset(offset);
  stop();
  from_ = offset_, to_ = std::clamp(offset, 0.0f, range());
  // Above 0 here, so glide() can divide by time_.
  time_ = left_ = seconds;
}

void ScrollView::reveal(const GameObject& object, float seconds) {
  if (!content) return;
  const Vec2 at = content->world().inverse().point(object.worldPosition()).xy();
  const Vec2 half = object.size() / 2, all = content->size() / 2, view = viewport->size();
  // Distances of the object's two edges from the beginning. In a content 1000 high, an object 100
  // high at y 200 spans 250 to 350; at offset 0 with room 300 that scrolls to 50.
  const float first = isSideways ? all.x + at.x - half.x : all.y - at.y - half.y;
  const float last = isSideways ? all.x + at.x + half.x : all.y - at.y + half.y;
  const float room = isSideways ? view.x : view.y;
  if (first < offset_)
    scrollTo(first, seconds);
  else if (last > offset_ + room)
    scrollTo(last - room, seconds);
}

bool ScrollView::wantsDrag(Vec2 way) const {
  // The 0.8 favours the view's own axis in slanted drags: 10 across and 9 up still scroll
  // vertically.
  return range() > 0 && std::abs(isSideways ? way.x : way.y) > std::abs(isSideways ? way.y : way.x) * 0.8f;
}

bool ScrollView::catches(const Finger&) {
  const bool glides = std::abs(speed_) > 200;
  // Stops slow and timed movements too, but then returns false, so that the finger can press what
  // is under it.
  stop();
  return glides;
}

void ScrollView::dragged(const Finger& finger) {
  const float moved = along(toLocal(finger.point) - toLocal(finger.point - finger.moved));
  // pulled_ adds up the finger's way unsoftened, so that drawing back from beyond an end retraces
  // the same path.
  if (!isHeld_) isHeld_ = true, pulled_ = offset_;
  pulled_ += moved;
  offset_ = softened(pulled_, range());
  // Averages the last frames, so that a finger that rests before it lifts doesn't fling.
  speed_ = speed_ * 0.45f + moved / Time::realDelta() * 0.55f;
}

// speed_ is kept, and glide() carries on with it.
void ScrollView::dragEnded(const Finger&) { isHeld_ = false; }

bool ScrollView::wheeled(Vec2 notches) {
  if (range() <= 0) return false;
  if (isHeld_) return true;  // the finger decides
  const float way = notches.y != 0 ? -notches.y : notches.x;
  // Notches add up: during a timed scroll the next 130 units count from its goal, not from the
  // place reached so far.
  scrollTo((left_ > 0 ? to_ : offset_) + way * wheelStep, 0.15f);
  return true;
}

void ScrollView::glide(float seconds) {
  const float all = range();
  if (left_ > 0) {
    left_ = std::max(left_ - seconds, 0.0f);
    const float t = 1 - left_ / time_;
    // Quick at first, then slower: after half the time 1 - 0.5 * 0.5 * 0.5 = 0.875 of the way is
    // done.
    offset_ = from_ + (to_ - from_) * (1 - (1 - t) * (1 - t) * (1 - t));
    return;
  }
  offset_ += speed_ * seconds;
  const float beyond = offset_ < 0 ? offset_ : offset_ > all ? offset_ - all : 0;
  if (beyond == 0) {
    // Exponential, so that the slowing over a second doesn't depend on the frame rate.
    speed_ *= std::exp(-2.6f * seconds);
    if (std::abs(speed_) < slowest) speed_ = 0;
    return;
  }
  // Drawn back from beyond the end.
  speed_ *= std::exp(-18 * seconds);
  offset_ -= beyond * (1 - std::exp(-13 * seconds));
  if (std::abs(beyond) < 1) offset_ = std::clamp(offset_, 0.0f, all), speed_ = 0;
}

void ScrollView::late() {
  if (!isHeld_) glide(Time::realDelta());
  place();
}

void ScrollView::place() {
  if (!content || !viewport) return;
  // Whole pixels, so that what is inside moves as one.
  const float pixel = canvas::width / canvas::screenArea().width();
  // offset_ itself keeps its fraction; otherwise slow movements would be lost in the rounding.
  const float shown = std::round(offset_ / pixel) * pixel;
  const Vec2 room = (content->size() - viewport->size()) / 2;
  const Vec3 now = content->position();
  // Positions refer to centres: at offset 0 a content of 1000 in a viewport of 400 sits at -300,
  // so that both tops are at 200.
  const Vec3 at = isSideways ? Vec3{room.x - shown, now.y, now.z} : Vec3{now.x, shown - room.y, now.z};
  if (at == now) return;
  content->setPosition(at);
  onMoved.fire();
}

void ScrollView::describe(Description& d) {
  TouchTarget::describe(d);
  d.field("isSideways", &ScrollView::isSideways);
  d.field("viewport", &ScrollView::viewport);
  d.field("content", &ScrollView::content);
}

}  // namespace engine
