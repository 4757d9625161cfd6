/*
 * Draws a figure on the map with its shadow, from a sheet that has three frames for each
 * direction. The direction picks the group of three, and walk() picks the frame in it by the
 * distance covered, while stand() goes back to the middle one.
 */
#include "testroom/Figure.h"

static const Register<Figure> registered;

Vec2 wayOf(Direct direct) {
  // Indexed by the value of Direct: up, right, down, left.
  constexpr Vec2 ways[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
  return ways[int(direct)];
}

Direct directOf(Vec2 way, Direct before) {
  if (way == Vec2()) return before;
  const Direct across = way.x > 0 ? Direct::Right : Direct::Left, along = way.y > 0 ? Direct::Up : Direct::Down;
  const float x = std::abs(way.x), y = std::abs(way.y);
  // Near a diagonal the old direction stays if it is one of the two, so the figure doesn't flicker
  // between them. For (0.7, 0.6), Up stays Up, but Down becomes Right.
  if (std::abs(x - y) < 0.3f) return before == across || before == along ? before : across;
  return x > y ? across : along;
}

void Figure::build(GameObject& root) {
  const auto shadow = GameObject::make("Shadow", root)->add<SpriteRenderer>();
  shadow->sprite = sprites::get("CharaChip/影");
  shadow->object().setPosition({0, -0.2f});
  const auto picture = GameObject::make(image, root)->add<SpriteRenderer>();
  picture->stands = true;
  picture->object().setPosition({0, 0.4f});
  root.add<Figure>();
}

SpriteRenderer& Figure::picture() const { return *object().child(image)->get<SpriteRenderer>(); }

void Figure::activated() {
  frames_ = sprites::all(chip);
  stand();
}

void Figure::show(int frame) {
  if (!frames_.empty()) picture().sprite = frames_[size_t(frame) % frames_.size()];
}

void Figure::walk(float distance) {
  constexpr float stride = 0.55f;
  constexpr int steps[] = {0, 1, 2, 1};
  const int before = int(way_ / stride);
  // Wraps after four strides, at 2.2. The phase before is taken first, so going from phase 3 back
  // to 0 still counts as a change.
  way_ = std::fmod(way_ + distance, 4 * stride);
  const int now = int(way_ / stride) % 4;
  isStepping_ = now != before && now % 2 == 0;
  show(int(direct) * 3 + steps[now]);
}

void Figure::stand() {
  way_ = 0;
  isStepping_ = false;
  show(int(direct) * 3 + 1);
}

void Figure::pose(Pose pose) { show(pose); }

void Figure::lookAt(const GameObject& other) {
  direct = directOf((other.worldPosition() - object().worldPosition()).xy(), direct);
  stand();
}

void Figure::flash() {
  eachFrame(this, [this, left = 24]() mutable {
    // Counts 23 to 20, 15 to 12 and 7 to 4 are bright, so it flashes three times; the last four
    // set the normal colour again.
    const bool bright = left / 4 % 2;
    picture().color = bright ? Color{3, 3, 3, 1} : Color{};
    return --left >= 0;
  });
}

void Figure::describe(Description& d) {
  d.field("chip", &Figure::chip);
  d.field("direct", &Figure::direct);
}
