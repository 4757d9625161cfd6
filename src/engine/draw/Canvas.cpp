/*
 * Converts between pixels of the window and units of the interface, and resizes canvas objects to
 * match. The window's size is stored by setWindow(), and areas and factors are worked out from it
 * whenever they are asked for.
 */
#include "engine/draw/Canvas.h"

#include "engine/World.h"

namespace engine {

static const Register<Canvas> registered;

std::vector<Ref<Canvas>> Canvas::inOrder() {
  auto all = World::all<Canvas>();
  std::erase_if(all, [](const auto& c) { return !c->visible || !c->isRunning(); });
  std::stable_sort(all.begin(), all.end(), [](const auto& a, const auto& b) { return a->order < b->order; });
  return all;
}

void Canvas::created() {
  changes_++;
  object().setSize(canvas::size());
}

void Canvas::frame() {
  if (object().size() != canvas::size()) object().setSize(canvas::size());
}

namespace canvas {
namespace {
Vec2 window{540, 960};
float step = 1;
}  // namespace

Rect screenArea() {
  // A window of 1600 by 1600 gives a breadth of 900, with bars of 350 on both sides.
  const float breadth = std::min(window.x, window.y * width / minHeight);
  return Rect::around(window / 2, {breadth, window.y});
}

Vec2 size() {
  const Rect area = screenArea();
  return {width, std::max(minHeight, width * area.height() / area.width())};
}

Vec2 fromScreen(Vec2 point) { return (point - window / 2) * (width / screenArea().width()); }
Vec2 toScreen(Vec2 point) { return point * (screenArea().width() / width) + window / 2; }
Vec2 screenPoint(int x, int y) { return {float(x) * step, window.y - float(y) * step}; }

Vec2 windowSize() { return window; }

void setWindow(int w, int h, float pixelsPerStep) {
  // At least one pixel, as the sizes are divisors.
  window = {float(std::max(w, 1)), float(std::max(h, 1))};
  step = pixelsPerStep;
}

}  // namespace canvas
}  // namespace engine
