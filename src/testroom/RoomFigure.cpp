/*
 * Draws a room's figure and its shadow, with the three frames of a direction side by side in the
 * sheet. The field direct and the distance walked together give the frame; turning by lookAt()
 * also ends the walk. The frames are loaded on activation, from the sheet that chip names.
 */
#include "testroom/RoomFigure.h"

static const Register<RoomFigure> registered;

Vec2 RoomFigure::wayOf(int direct) {
  constexpr Vec2 ways[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
  // There is no range check: direct must be from 0 to 3.
  return ways[int(direct)];
}

CommonStatus::Direct RoomFigure::directOf(Vec2 way, CommonStatus::Direct before) {
  // No movement has no direction, so the figure keeps facing the way it did.
  if (way == Vec2()) return before;
  const CommonStatus::Direct across = way.x > 0 ? CommonStatus::DIRECT_RIGHT : CommonStatus::DIRECT_LEFT,
                             along = way.y > 0 ? CommonStatus::DIRECT_UP : CommonStatus::DIRECT_DOWN;
  const float x = std::abs(way.x), y = std::abs(way.y);
  if (std::abs(x - y) < 0.3f) return before == across || before == along ? before : across;
  return x > y ? across : along;
}

void RoomFigure::build(GameObject& root) {
  const auto shadow = GameObject::make("Shadow", root)->add<SpriteRenderer>();
  shadow->sprite = sprites::get("CharaChip/影");
  shadow->object().setPosition({0, -0.2f});
  const auto picture = GameObject::make(image, root)->add<SpriteRenderer>();
  picture->stands = true;
  picture->object().setPosition({0, 0.4f});
  root.add<RoomFigure>();
}

SpriteRenderer& RoomFigure::picture() const { return *object().child(image)->get<SpriteRenderer>(); }

void RoomFigure::activated() {
  frames_ = sprites::all(chip);
  stand();
}

void RoomFigure::show(int frame) {
  // The remainder keeps a number beyond a short sheet valid, and the test for an empty one avoids
  // dividing by zero.
  if (!frames_.empty()) picture().sprite = frames_[size_t(frame) % frames_.size()];
}

void RoomFigure::walk(float distance) {
  constexpr float stride = 0.55f;
  constexpr int steps[] = {0, 1, 2, 1};
  const int before = int(way_ / stride);
  way_ = std::fmod(way_ + distance, 4 * stride);
  const int now = int(way_ / stride) % 4;
  // True only for the call that enters phase 0 or 2, where an outer frame is shown. From 1.0, a
  // distance of 0.15 leads from phase 1 to 2, which is a step.
  isStepping_ = now != before && now % 2 == 0;
  show(int(direct) * 3 + steps[now]);
}

void RoomFigure::stand() {
  way_ = 0;
  isStepping_ = false;
  show(int(direct) * 3 + 1);
}

void RoomFigure::pose(Pose pose) { show(pose); }

void RoomFigure::lookAt(const GameObject& other) {
  direct = directOf((other.worldPosition() - object().worldPosition()).xy(), direct);
  stand();
}

void RoomFigure::flash() {
  eachFrame(this, [this, left = 24]() mutable {
    // Changes every four calls. It starts and ends with the normal colour, so no brightness is
    // left over.
    const bool bright = left / 4 % 2;
    picture().color = bright ? Color{3, 3, 3, 1} : Color{};
    return --left >= 0;
  });
}

void RoomFigure::describe(Description& d) {
  d.field("chip", &RoomFigure::chip);
  d.field("direct", &RoomFigure::direct);
}
