#pragma once

#include "editor/objects/Binders.h"
#include "engine/draw/Renderer.h"
#include "engine/physics/Collider.h"

class FieldTrapMoveGroundScript;

/// What several binders do. A missing child or component throws, which ends the binder.
namespace binders {

/// The value of an option, for a field that is a float.
inline float real(const CellItemSyousai& set, int position) { return float(set.value(position)); }
/// The shift of the two options "位置調整X" and "位置調整Y", from the position of the first.
Vec2 halfCells(const CellItemSyousai& set, int position);

void moveBy(GameObject& object, Vec3 offset);
void scaleTo(GameObject& object, float scale);
/// Gives every picture and box below the object that width; their heights stay.
void setWidth(GameObject& object, float width);
/// Sizes the first picture and box by the options "縦幅" and "横幅", and lines an even size up with the grid.
void layOutGround(const CellItemSyousai& set, GameObject& cell, const BindContext& stage);
/// In the editor, marks the cell on which an object was put, `place` in the world. Call it last: the mark takes none of
/// the object's size or colour.
void markCell(GameObject& cell, Vec3 place, const BindContext& stage);
/// Moves the object and leaves a mark behind.
void shiftOffCell(GameObject& cell, Vec2 shift, const BindContext& stage);

/// A tint for which mid grey leaves the picture as it is.
void tintBrightly(SpriteRenderer& picture, Color color);
/// One of the twelve colours of pipes and launchers, on a surface from 0 (metal) to 4 (nearly clear).
void paintMetal(SpriteRenderer& picture, int color, int surface);
/// One of the four shuttle courses and two loops.
void setCourse(FieldTrapMoveGroundScript& mover, int course);
/// A box that begins half a cell behind its object and reaches forward, with the picture that shows it.
void layOutSearchBox(BoxCollider& box, GameObject& picture, int width, int height);

}  // namespace binders
