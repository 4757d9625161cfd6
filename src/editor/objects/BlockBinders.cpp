/*
 * Applies the options of blocks, pads, switches and some pickups to objects just spawned. The
 * binders read options by position, so the order in an option set and the numbers here have to
 * change together. Some results depend on `isEdit`: the editor gets icons and marks that a play
 * does without. Several binders multiply or shift what the template brought along, so they must
 * run once per object.
 */
#include <array>

#include "action/blocks/FieldObjStatusScript.h"
#include "action/gimmicks/Footholds.h"
#include "editor/objects/BinderParts.h"
#include "editor/objects/CellMarkers.h"

namespace binders {
namespace {

Color getDungeonColor(int colorIndex) {
  constexpr std::array colors = {0x7f7f7f, 0xae4040, 0x558d65, 0x9799b6, 0xafb04b, 0xa985a0,
                                 0x896798, 0x6f6f6f, 0xb2b2b2, 0xae9011, 0x98927c, 0xcec9b4};
  return Color::rgb(colors.at(colorIndex));
}

void tintDungeon(GameObject& cell, int color) {
  tintBrightly(*cell.getBelow<SpriteRenderer>(), getDungeonColor(color));
}

FieldObjStatusScript& status(GameObject& cell) { return *cell.getBelow<FieldObjStatusScript>(); }

Sprite contentIcon(const std::string& path) {
  // An icon made for the purpose comes first; otherwise the content's first picture stands in.
  const auto content = Templates::example(path);
  if (const auto info = content->get<FieldCustomCellInfoScript>(); info && info->iconSprite) return info->iconSprite;
  return content->getBelow<SpriteRenderer>()->sprite;
}

}  // namespace

void dungeonBlock(Set set, GameObject& cell, Stage) { tintDungeon(cell, set.value(0)); }

void pillar(Set set, GameObject& cell, Stage stage) {
  const float length = real(set, 0), angle = real(set, 1);
  const bool isSlanted = std::abs(angle) == 45;
  const Vec3 place = cell.worldPosition();
  const auto picture = cell.getBelow<SpriteRenderer>();
  picture->size = cell.getBelow<BoxCollider>()->size = {1, length};
  // Lifts the picture so that an upright pillar grows from its cell: length 5 at angle 0 gives 4 *
  // 0.5 = 2. The lift shrinks with the angle to 0 at 90, where the pillar stays centred. At 45 the
  // extra 0.25 brings the factor back to 0.5.
  moveBy(picture->object(), {0, (length - 1) * (0.5f * (90 - std::abs(angle)) / 90 + (isSlanted ? 0.25f : 0))});
  if (isSlanted) moveBy(cell, {0, 0.2f});
  cell.setAngle(angle);
  tintDungeon(cell, set.value(2));
  markCell(cell, place, stage);
}

void dungeonGround(Set set, GameObject& cell, Stage stage) {
  layOutGround(set, cell, stage);
  tintDungeon(cell, set.value(2));
}

void ground(Set set, GameObject& cell, Stage stage) { layOutGround(set, cell, stage); }

void scaledBlock(Set set, GameObject& cell, Stage) { scaleTo(cell, real(set, 0)); }

void crescentBlock(Set set, GameObject& cell, Stage) {
  const auto crescent = cell.getBelow<ActionFieldCrescentBlockScript>();
  crescent->HideTime = set.value(0);
  crescent->AlphaSpd = real(set, 1) * 0.01f;
  scaleTo(cell, real(set, 2));
}

// Stretches the four times of the template by one factor, which keeps their proportions; a factor
// of 1 leaves them alone.
void vanishingBlock(Set set, GameObject& cell, Stage) {
  const auto cycle = cell.get<ActionFieldKieruAshibaScript>();
  for (int* time : {&cycle->hiddenTime, &cycle->displayTime, &cycle->kieruTime, &cycle->deruTime})
    *time *= set.value(0);
}

void star(Set set, GameObject& cell, Stage stage) {
  constexpr std::array colors = {0xf4f4f4, 0xffa3a3, 0xa3a3ff, 0xffffa3, 0xa3ffa3,
                                 0xffa3f5, 0xb45dc3, 0xa7a7a7, 0x4f4f4f, 0x000000};
  vanishingBlock(set, cell, stage);
  // This option counts from 1, so value 1 picks the first colour. Option 0 was used by
  // `vanishingBlock` above.
  cell.get<SpriteRenderer>()->color = Color::rgb(colors.at(set.value(1) - 1));
}

void conveyor(Set set, GameObject& cell, Stage) { status(cell)._MoveBlock.moveVelocity = real(set, 0) * 20; }

void forceBlock(Set set, GameObject& cell, Stage) { status(cell)._MoveTrigger.moveVelocity = real(set, 0) * 20; }

void pipePart(Set set, GameObject& cell, Stage stage) {
  const bool isOpen = set.value(0) == 0;
  cell.child("RotateParent/詰め物")->setActive(!isOpen);
  if (!isOpen && stage.isEdit) addCellInfo(cell, sprites::get("CustomMap/Image/削除"));
  // Painted before the shift, because the mark that `shiftOffCell` may add would otherwise take
  // the pipe's colour.
  for (const auto& picture : cell.getAllBelow<SpriteRenderer>()) paintMetal(*picture, set.value(1), set.value(2));
  shiftOffCell(cell, halfCells(set, 3), stage);
}

void itemBlock(Set set, GameObject& cell, Stage stage) {
  ItemBlock& block = status(cell)._ItemBlock;
  block.itemPrefab = block.itemPrefabs.at(set.value(0));
  block.panchableCntMax = set.value(1);
  const bool isHidden = set.value(2) == 2;
  if (stage.isEdit) addCellInfo(cell, contentIcon(block.itemPrefab));
  // A hidden block stays half visible in the editor, so that the player can find it again; in a
  // play it is hidden for good reason from the start.
  if (isHidden && stage.isEdit) block.blockSpriteRenderer->color = {0.5f, 0.5f, 0.5f, 0.5f};
  if (isHidden && !stage.isEdit) block.hide(cell);
}

void turnBlock(Set set, GameObject& cell, Stage) { status(cell)._KururinBlock.kururinTime = set.value(0) * 20; }

void springPad(Set set, GameObject& cell, Stage) {
  SpringBlock& spring = status(*cell.child("Top"))._SpringBlock;
  const int strength = set.value(0);
  spring.boundForce = float(strength) * 100;
  // From strength 10 on, the flight grows with it: 10 gives 2 and 12 gives 4. Weaker springs keep
  // the template's `flyTime`.
  if (strength >= 10) spring.flyTime = strength - 8;
}

void moonSwitch(Set set, GameObject& cell, Stage) { status(cell)._PressSwitchBlock.switchOnTime = set.value(0); }

void keyHole(Set set, GameObject& cell, Stage stage) {
  const int size = set.value(0);
  const Vec3 place = cell.worldPosition();
  scaleTo(cell, float(size));
  // An even size has no middle cell, so it moves half a cell right and up to meet the grid. Size 3
  // stays centred but is still marked, as it covers more than its cell.
  if (size % 2 == 0) moveBy(cell, {0.5f, 0.5f});
  if (size > 1) markCell(cell, place, stage);
}

// Replaces an entry that the template must already have; `at` throws on an empty list.
void invincibility(Set set, GameObject& cell, Stage) { status(cell).FreeValues.at(0) = std::to_string(set.value(0)); }

void confiscation(Set set, GameObject& cell, Stage) {
  // The label itself is stored and, except for the three cases below, also names the picture.
  // Rewording an option therefore changes both.
  const std::string label = set.numOptions.at(0)->label();
  status(cell).FreeValues.push_back(label);
  if (label == "すべて没収") return;  // the pickup's own picture says that
  const char* button = label == "赤枠をすべて没収"   ? "赤色ボタン"
                       : label == "黄枠をすべて没収" ? "黄色ボタン"
                                                     : nullptr;
  const auto icon = addCellInfo(cell, sprites::get("Item/その他/" + (button ? button : label)));
  if (button) icon->color.a = 0.6f;
  icon->size = {1, 1};
  scaleTo(icon->object(), 0.75f);
  // One above the pickup's own picture, which would otherwise be able to cover the icon.
  icon->order = cell.get<SpriteRenderer>()->order + 1;
}

}  // namespace binders
