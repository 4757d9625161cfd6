/*
 * Draws the editor's helpers into the stage: a grid between the cells and frames around them.
 * Cells are centred on whole coordinates, so their edges lie at halves. Both renderers take their
 * line width from the view's scale, which keeps it steady on the screen while zooming. One frame
 * class serves as pulsing cursor and as filled range marker, told apart by `isCursor`.
 */
#include "editor/edit/EditMarkers.h"

#include "core/look/Palette.h"

namespace {

constexpr int markerOrder = 30000, gridOrder = -2500;
constexpr const char* rangeTemplate = "CustomMap/Cell/System/範囲選択";

/// One pixel of a window 540 wide, in cells, so that lines keep their width at any zoom.
float hairline(const Painter& painter) {
  // A view 1080 pixels wide gives lines of 2 pixels, and narrow views at least 1. The division
  // turns pixels into cells.
  return std::max(std::round(painter.view().pixels.x / 540), 1.0f) / painter.view().pixelsPerUnit({});
}

/// Two arms from each corner of `area`, grown by `reach` to both sides.
void drawCorners(Painter& painter, const Rect& area, Vec2 arms, float reach, Color color) {
  for (const Vec2 side : {Vec2{-1, -1}, {1, -1}, {-1, 1}, {1, 1}}) {
    const Vec2 corner = area.middle() + area.size() * side / 2;
    // An arm starts as a rectangle without thickness, running inwards from the corner; growing it
    // by `reach` gives it body. An arm of 0.28 with a reach of 0.05 is drawn 0.38 long and 0.1
    // thick.
    for (const Vec2 arm : {Vec2{arms.x, 0}, {0, arms.y}})
      painter.fill(Rect::around(corner - arm * side / 2, arm).inset(-reach), color);
  }
}

class CellGrid : public Renderer {
public:
  Rect area() const override { return Rect::around({}, {4000, 4000}); }

  void draw(Painter& painter) override {
    constexpr int major = 10;
    const Rect seen = painter.view().seenAt(0);
    const float width = hairline(painter);
    // From far away the single cells would only flicker.
    const int step = width > 0.09f ? major : 1;
    const auto lines = [&](float from, float to, auto rectAt) {
      // Starts at a multiple of `step` at or below the visible edge: from -3.2 with steps of 10 it
      // is -10. The extra cell at the end makes up for the shift by half a cell.
      for (int cell = int(std::floor(from / float(step))) * step; float(cell) <= to + 1; cell += step) {
        // Grey shows on light and on dark backgrounds.
        const Color color = palette::slate.withAlpha(cell % major == 0 ? 0.5f : 0.2f);
        painter.fill(rectAt(float(cell) - 0.5f), color);
      }
    };
    painter.material("Untextured", {});
    lines(seen.left, seen.right, [&](float x) { return Rect{x, seen.bottom, x + width, seen.top}; });
    lines(seen.bottom, seen.top, [&](float y) { return Rect{seen.left, y, seen.right, y + width}; });
    painter.material("", {});
  }
};

const DefineTemplate range(rangeTemplate, [](GameObject& root) { root.add<CellFrame>()->order = markerOrder; });

}  // namespace

void CellFrame::cover(Vec2 corner, Vec2 opposite) {
  object().setPosition((corner + opposite) / 2);
  // The added 1 takes in both end cells: (2, 3) to (5, 3) gives a middle of (3.5, 3) and a size of
  // 4 by 1.
  object().setSize({std::abs(corner.x - opposite.x) + 1, std::abs(corner.y - opposite.y) + 1});
}

void CellFrame::draw(Painter& painter) {
  const float line = hairline(painter);
  Rect frame = Rect::around({}, object().size());
  // Arms of half the size meet in the middle of each side, so a range gets a closed outline.
  Vec2 arms = frame.size() / 2;
  if (isCursor) {
    frame = frame.inset(-line * (std::fmod(Time::realNow(), 0.8) < 0.4 ? 1 : 3));
    arms = {0.28f, 0.28f};
  } else {
    painter.fill(frame, color.withAlpha(0.35f));
  }
  const float reach = line * (isCursor ? 1.5f : 1);
  // From the widest to the narrowest, so that each layer leaves a rim of the one before.
  drawCorners(painter, frame, arms, reach + 2 * line, palette::ink);
  drawCorners(painter, frame, arms, reach + line, palette::white);
  drawCorners(painter, frame, arms, reach, color);
}

Ref<CellFrame> createCursor(const Ref<GameObject>& parent) {
  const auto cursor = GameObject::make("Cursor", parent)->add<CellFrame>();
  cursor->order = markerOrder + 1;
  cursor->color = palette::coral;
  cursor->isCursor = true;
  return cursor;
}

Ref<CellFrame> createRangeMarker(const Ref<GameObject>& parent, Color color) {
  const auto marker = Templates::create(rangeTemplate, parent)->get<CellFrame>();
  marker->color = color;
  return marker;
}

void createGrid(const Ref<GameObject>& parent) { GameObject::make("Grid", parent)->add<CellGrid>()->order = gridOrder; }
