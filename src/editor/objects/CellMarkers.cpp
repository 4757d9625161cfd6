/*
 * Defines the editor's two marker pictures, puts an icon marker on an object and strips parts
 * meant for the editor alone.
 */
#include "editor/objects/CellMarkers.h"

namespace {

const DefineTemplate cellInfo(cellInfoPrefab, [](GameObject& root) {
  const auto renderer = root.add<SpriteRenderer>();
  renderer->size = {0.6f, 0.6f};
  renderer->order = 600;
});

const DefineTemplate cellMark(cellMarkPrefab, [](GameObject& root) {
  root.setName("マーク");
  const auto renderer = root.add<SpriteRenderer>();
  renderer->sprite = sprites::get("CustomMap/Parts/mark");
  renderer->order = 599;
});

}  // namespace

Ref<SpriteRenderer> addCellInfo(GameObject& cell, const Sprite& icon) {
  const auto renderer = Templates::create(cellInfoPrefab, cell)->get<SpriteRenderer>();
  renderer->sprite = icon;
  // The longer side keeps the template's 0.6: an icon of 2 by 1 becomes 0.6 by 0.3.
  if (icon) renderer->size = icon.size() * (renderer->size.x / std::max(icon.size().x, icon.size().y));
  return renderer;
}

void FieldCustomCellOptionScript::removeIfEditOnly() {
  if (!isEditOnly) return;
  // The loop below then has nothing to visit.
  if (deleteComponents.empty()) object().destroy();
  for (const auto& component : deleteComponents)
    if (component) component->remove();
}
