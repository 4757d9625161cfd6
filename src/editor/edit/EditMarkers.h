#pragma once

#include "engine/Engine.h"
#include "engine/draw/Renderer.h"

// What the editor draws into the stage.

/// A frame around whole cells: the cursor, or a range.
class CellFrame : public Renderer {
public:
  Color color;
  /// Only the corners, which pulse, and no fill.
  bool isCursor = false;

  /// The corners are cells, in either order.
  void cover(Vec2 corner, Vec2 opposite);
  Rect area() const override { return Rect::around({}, object().size() + Vec2{1, 1}); }
  void draw(Painter& painter) override;
};

Ref<CellFrame> createCursor(const Ref<GameObject>& parent);
/// From the template "CustomMap/Cell/System/範囲選択".
Ref<CellFrame> createRangeMarker(const Ref<GameObject>& parent, Color color);
/// The lines between the cells, behind the objects.
void createGrid(const Ref<GameObject>& parent);
