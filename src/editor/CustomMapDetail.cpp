/*
 * Searches and extends the list of placed objects, keeping the total cost in step with it.
 */
#include "editor/CustomMapDetail.h"

#include "editor/objects/CellItem.h"

const CustomCell* CustomMapDetail::findCell(std::string_view dataID) const {
  for (const auto& cell : CustomCellList)
    if (cell->cellItem->dataID == dataID) return cell.get();
  return nullptr;
}

std::shared_ptr<CustomCell> CustomMapDetail::addCell(const std::shared_ptr<CellItem>& row,
                                                     const std::shared_ptr<CellItemSyousai>& syousai, Vec2 position) {
  const auto cell = std::make_shared<CustomCell>();
  cell->Position = position;
  cell->cellItem = row;
  if (syousai) cell->ClonedSyousai = syousai->Clone();
  CustomCellList.push_back(cell);
  // Priced from the clone, so the cost follows this object's own options; the pointer is null when
  // it has none.
  totalCost += row->Cost(cell->ClonedSyousai.get());
  return cell;
}
