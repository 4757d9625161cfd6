/*
 * Shows a long list with about as many objects as fit into the scroll view. setCells() stores how
 * cells are made and filled, show() sets the length of the content, and fillInSight(), repeated in
 * late(), gives cells that left the view to indexes that came into it. setCells() has to come
 * before show(), which makes a first cell to learn the size that all places are computed from.
 */
#include "engine/ui/ScrollList.h"

#include <algorithm>
#include <cmath>

#include "engine/Guard.h"
#include "engine/ui/Button.h"

namespace engine {

void ScrollList::setCells(Make make, Fill fill) {
  for (const Cell& cell : cells_)
    if (cell.object) cell.object->destroy();
  cells_.clear();
  make_ = std::move(make);
  fill_ = std::move(fill);
}

void ScrollList::setCells(const Ref<GameObject>& example, Fill fill) {
  example->setActive(false);
  setCells(
      [example](const Ref<GameObject>& parent) {
        const auto cell = example->copy(parent);
        cell->setActive(true);
        return cell;
      },
      std::move(fill));
}

float ScrollList::step() const { return (get<ScrollView>()->isSideways ? cellSize_.x : cellSize_.y) + spacing; }

void ScrollList::makeCell() {
  const size_t slot = cells_.size();
  cells_.push_back({make_(get<ScrollView>()->content), -1});
  cellSize_ = cells_[slot].object->size();
  // The listener keeps the slot, since references into cells_ break when it grows, and looks up
  // the index at the tap, since a recycled cell may show another one by then.
  if (const auto button = cells_[slot].object->get<Button>())
    button->listen(this, [this, slot] {
      const int index = cells_.at(slot).index;
      select(index);
      scrollTo(index);
      onPressed.fire(index);
    });
}

void ScrollList::show(int count) {
  count_ = std::max(count, 0);
  // Without an index a cell counts as free, so fillInSight() fills it again.
  for (Cell& cell : cells_) cell.index = -1;
  if (cells_.empty() && count_ > 0) makeCell();
  const auto view = get<ScrollView>();
  // Ten cells of 100 with spacing 10 take 10 * 110 - 10 = 1090. An empty list would come out
  // negative and is raised to 0.
  const float length = std::max(float(count_) * step() - spacing, 0.0f);
  const Vec2 size = view->content->size();
  view->content->setSize(view->isSideways ? Vec2{length, size.y} : Vec2{size.x, length});
  // Clamps the offset to the new length. Left out during a movement, which setOffset() would stop.
  if (!view->isMoving()) view->setOffset(view->offset());
  fillInSight();
}

void ScrollList::place(GameObject& cell, int index) const {
  const auto view = get<ScrollView>();
  const Vec2 half = view->content->size() / 2;
  // The middle of the cell, from the beginning of the content: index 2 with step 110 and spacing
  // 10 gives 220 + 55 - 5 = 270.
  const float at = float(index) * step() + step() / 2 - spacing / 2;
  cell.setPosition(view->isSideways ? Vec3{at - half.x, 0} : Vec3{0, half.y - at});
}

void ScrollList::fillInSight() {
  if (cells_.empty()) return;
  const auto view = get<ScrollView>();
  const float room = view->isSideways ? view->viewport->size().x : view->viewport->size().y;
  // Offset 250, room 400 and step 110 give first 2 and end 6, so four cells. The offset is
  // negative while the list is pulled beyond its beginning.
  const int first = std::max(int(std::floor(view->offset() / step())), 0);
  const int end = std::min(int(std::ceil((view->offset() + room) / step())), count_);
  while (int(cells_.size()) < end - first) makeCell();

  const auto inSight = [&](int index) { return index >= first && index < end; };
  for (int index = first; index < end; index++) {
    const auto has = [index](const Cell& cell) { return cell.index == index; };
    if (std::any_of(cells_.begin(), cells_.end(), has)) continue;
    // There are at least end - first cells and none has this index yet, so one must be free.
    const auto free =
        std::find_if(cells_.begin(), cells_.end(), [&](const Cell& cell) { return !inSight(cell.index); });
    free->index = index;
    free->object->setActive(true);
    place(*free->object, index);
    guarded(*this, "fill", [&] { fill_(*free->object, index); });
  }
  for (Cell& cell : cells_)
    if (!inSight(cell.index)) cell.index = -1, cell.object->setActive(false);
}

void ScrollList::select(int index) {
  const int before = std::exchange(selected_, index);
  for (const int changed : {before, index})
    if (const auto shown = cell(changed)) guarded(*this, "fill", [&] { fill_(*shown, changed); });
}

void ScrollList::scrollTo(int index, float seconds) {
  const auto view = get<ScrollView>();
  const float room = view->isSideways ? view->viewport->size().x : view->viewport->size().y;
  view->scrollTo(float(index) * step() + (step() - spacing) / 2 - room / 2, seconds);
}

Ref<GameObject> ScrollList::cell(int index) const {
  // Free cells carry -1; without the second check select(-1) would fill one of them.
  for (const Cell& cell : cells_)
    if (cell.index == index && index >= 0) return cell.object;
  return {};
}

}  // namespace engine
