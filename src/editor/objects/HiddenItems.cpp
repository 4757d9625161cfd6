/*
 * When play begins, freezes the items that lie in a hiding block's cell and releases each once its
 * block's collider is gone or switched off. A first pass over the cells records the blocks'
 * colliders by position, and a second looks up each item there, so the order of the cells doesn't
 * matter.
 */
#include "editor/objects/HiddenItems.h"

#include <map>

#include "editor/objects/CellItem.h"
#include "engine/physics/Collider.h"

namespace {

/// Its description says that no block hides it.
constexpr const char* fallingCoin = "C2";

void setReachable(GameObject& item, bool isReachable) {
  for (const auto& collider : item.getAll<Collider>()) collider->setEnabled(isReachable);
  if (const auto body = item.get<Body>()) body->freezeY = !isReachable;
}

void hideBehind(const Ref<Collider>& cover, GameObject& item) {
  setReachable(item, false);
  eachTick(item, [cover, &item] {
    // A block without a collider counts as gone, so its item is released on the first tick.
    const bool isCovered = cover && cover->isEnabled();
    if (!isCovered) setReachable(item, true);
    return isCovered;
  });
}

}  // namespace

void hideItemsInBlocks(const std::vector<std::shared_ptr<CustomCell>>& cells) {
  const auto placeOf = [](const CustomCell& cell) { return std::pair{cell.Position.x, cell.Position.y}; };
  std::map<std::pair<float, float>, Ref<Collider>> covers;
  for (const auto& cell : cells)
    if (cell->CellObj && cell->cellItem->layer == CellItem::Layer::HiddenItemBlock)
      covers[placeOf(*cell)] = cell->CellObj->get<Collider>();

  for (const auto& cell : cells) {
    const CellItem& row = *cell->cellItem;
    if (!cell->CellObj || row.layer != CellItem::Layer::Item || row.dataID == fallingCoin) continue;
    if (const auto cover = covers.find(placeOf(*cell)); cover != covers.end())
      hideBehind(cover->second, *cell->CellObj);
  }
}
