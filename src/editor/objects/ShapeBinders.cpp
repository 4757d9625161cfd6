/*
 * Applies a cell's numeric options to objects that are already built: size, angle, color, depth or
 * camera zoom. The colored bars run their plain binder first and then paint from a later option.
 * Where markCell is called here, it comes after the cell has been scaled, moved or laid out.
 */
#include <array>

#include "editor/objects/BinderParts.h"
#include "field/FieldCameraScript.h"

namespace binders {
namespace {

/// By the four options from `first` on.
void paint(Set set, int first, GameObject& cell) {
  // Channels run from 0 to 255, alpha last: 51 becomes 0.2.
  const Color color{real(set, first) / 255, real(set, first + 1) / 255, real(set, first + 2) / 255,
                    real(set, first + 3) / 255};
  cell.getBelow<SpriteRenderer>()->color = color;
}

void layOutThickBar(Set set, GameObject& cell) {
  const auto body = cell.child("Body");
  // Thickness counts in fiftieths: an option of 2 gives 0.04, what the 厚棒 template starts with.
  const Vec2 size{real(set, 0), real(set, 1) * 0.02f};
  body->get<SpriteRenderer>()->size = size;
  // Bars built as Touch::Passable skip solid(), so there may be no collider to resize.
  if (const auto box = body->get<BoxCollider>()) box->size = size;
  body->setAngle(real(set, 2));
  moveBy(*body, halfCells(set, 3));
}

}  // namespace

void thickBar(Set set, GameObject& cell, Stage stage) {
  layOutThickBar(set, cell);
  markCell(cell, cell.worldPosition(), stage);
}

void coloredBar(Set set, GameObject& cell, Stage stage) {
  bar(set, cell, stage);
  paint(set, 4, cell);
}

void coloredThickBar(Set set, GameObject& cell, Stage stage) {
  thickBar(set, cell, stage);
  paint(set, 5, cell);
}

void simpleBlock(Set set, GameObject& cell, Stage stage) {
  scaleTo(cell, real(set, 0));
  paint(set, 1, cell);
  markCell(cell, cell.worldPosition(), stage);
}

void simpleGround(Set set, GameObject& cell, Stage stage) {
  layOutGround(set, cell, stage);
  paint(set, 2, cell);
}

void cameraZone(Set set, GameObject& cell, Stage) {
  const auto zone = cell.getBelow<FieldCameraCtrlScript>();
  zone->zoomIn = set.value(2) == 0;
  zone->object().setScale({real(set, 0), real(set, 1), 1});
  // Options 3 to 8 alternate between a value and its speed: z first, then x, then y.
  zone->zoomValue = {real(set, 5), real(set, 7), real(set, 3)};
  zone->zoomSpd = Vec3{real(set, 6), real(set, 8), real(set, 4)} * 0.01f;
}

void decoration(Set set, GameObject& cell, Stage stage) {
  constexpr std::array tints = {0xe74040, 0xff9900, 0x896447, 0xd9db3c, 0x64a55b,
                                0x35eeee, 0x4a5fee, 0xab56e1, 0xea1ca0, 0x2d2d2d};
  const bool isInFront = set.value(2) == 1;
  const auto picture = cell.getBelow<SpriteRenderer>();
  moveBy(picture->object(), {0, 0, isInFront ? -real(set, 0) : real(set, 0)});
  if (isInFront) picture->order = -picture->order;
  // 0 keeps the picture's own colors; 1 to 10 pick from the table, so 3 gives 0x896447.
  if (const int tint = set.value(4); tint > 0) tintBrightly(*picture, Color::rgb(tints.at(tint - 1)));
  picture->color.a = real(set, 3) / 255;
  // The option is added to full size: 0 keeps it, 0.5 gives 1.5.
  const float scale = 1 + real(set, 1);
  cell.setScale({scale, scale, 1});  // not along z, which would multiply the depth
  markCell(cell, cell.worldPosition(), stage);
}

}  // namespace binders
