/*
 * Holds the steps that binders share for sizing, shifting, tinting and marking a spawned object.
 * Options come in as list positions, and one outside its table throws from `at`.
 */
#include "editor/objects/BinderParts.h"

#include <array>

#include "action/gimmicks/GimmickParts.h"
#include "editor/objects/CellMarkers.h"
#include "field/Direction.h"

namespace binders {

Vec2 halfCells(const CellItemSyousai& set, int position) {
  // Option value 1 shifts by half a cell forward, 2 by half a cell back: the values 1 and 2 give
  // (0.5, -0.5).
  constexpr std::array shifts = {0.0f, 0.5f, -0.5f};
  return {shifts.at(set.value(position)), shifts.at(set.value(position + 1))};
}

void moveBy(GameObject& object, Vec3 offset) { object.setPosition(object.position() + offset); }

void scaleTo(GameObject& object, float scale) { object.setScale({scale, scale, scale}); }

void setWidth(GameObject& object, float width) {
  for (const auto& part : object.descendants()) {
    if (const auto picture = part->get<SpriteRenderer>()) picture->size.x = width;
    for (const auto& box : part->getAll<BoxCollider>()) box->size.x = width;
  }
}

void layOutGround(const CellItemSyousai& set, GameObject& cell, const BindContext& stage) {
  const int height = set.value(0), width = set.value(1);
  const Vec2 size{float(width), float(height)};
  cell.getBelow<SpriteRenderer>()->size = size;
  if (const auto box = cell.getBelow<BoxCollider>()) box->size = size;
  // Taken before the shift, so that the mark stays on the cell where the object was put. A width
  // of 4 moves the object half a cell right and an even height half a cell down; odd sizes stay
  // centred.
  const Vec3 place = cell.worldPosition();
  moveBy(cell, {width % 2 ? 0 : 0.5f, height % 2 ? 0 : -0.5f});
  markCell(cell, place, stage);
}

void markCell(GameObject& cell, Vec3 place, const BindContext& stage) {
  if (!stage.isEdit) return;
  const auto mark = Templates::create(cellMarkPrefab, cell, place);
  // Undoes the object's own rotation, as the next line does its scale: under an object scaled to
  // 2, the mark gets 0.5 and appears at size 1.
  mark->setWorldRotation({});
  scaleTo(*mark, 1 / cell.scale().y);
}

void shiftOffCell(GameObject& cell, Vec2 shift, const BindContext& stage) {
  if (shift == Vec2()) return;
  const Vec3 place = cell.worldPosition();
  moveBy(cell, shift);
  markCell(cell, place, stage);
}

void tintBrightly(SpriteRenderer& picture, Color color) {
  picture.color = color;
  picture.material = gimmickParts::metalMaterial;
}

// Surface 0 changes the material as well. The others double the colour and differ in opacity, 149
// / 255 or about 0.58 for surface 3. The first alpha just keeps the positions in step with
// `surface`.
void paintMetal(SpriteRenderer& picture, int color, int surface) {
  constexpr std::array colors = {0x7b829a, 0x6e2222, 0x438028, 0x333d80, 0x747226, 0x7e356d,
                                 0x3b1b62, 0x181818, 0x7e92da, 0x247810, 0x724500, 0x000000};
  constexpr std::array alphas = {255.0f, 255.0f, 210.0f, 149.0f, 83.0f};
  const Color paint = Color::rgb(colors.at(color));
  if (surface == 0) return tintBrightly(picture, paint);
  picture.color = paint * Color{2, 2, 2, alphas.at(surface) / 255};
}

void setCourse(FieldTrapMoveGroundScript& mover, int course) {
  using namespace direction;
  static const std::vector<std::vector<int>> courses = {
      {up, down}, {right, left}, {down, up}, {left, right}, {right, down, left, up}, {left, down, right, up}};
  mover.moveDirect = courses.at(course);
  // A new course starts with its first direction.
  mover.moveDirectIndex = 0;
}

void layOutSearchBox(BoxCollider& box, GameObject& picture, int width, int height) {
  // Width 30 and height 10 give a box of 3 by 2. Its centre is then at 2 / 2 - 0.5 = 0.5, so it
  // reaches from -0.5 to 1.5.
  box.size = {float(width) * 0.1f, float(height) * 0.2f};
  box.offset = {0, box.size.y / 2 - 0.5f};
  picture.setPosition(box.offset);
  picture.setScale({box.size.x, box.size.y, 1});
}

}  // namespace binders
