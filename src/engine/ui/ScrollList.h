#pragma once

#include <functional>
#include <vector>

#include "engine/Signal.h"
#include "engine/ui/ScrollView.h"

namespace engine {

/// A list of any length in its object's scroll view. Only visible cells exist; they are recycled.
class ScrollList : public Component {
public:
  using Make = std::function<Ref<GameObject>(const Ref<GameObject>& parent)>;
  using Fill = std::function<void(GameObject& cell, int index)>;

  /// How a cell is made, and what it shows. All have the size of the first.
  void setCells(Make make, Fill fill);
  /// The same with copies of an object, which is switched off.
  void setCells(const Ref<GameObject>& example, Fill fill);
  float spacing = 10;

  /// Fills all cells in sight again; the place in the list stays.
  void show(int count);
  void refresh() { show(count_); }
  int count() const { return count_; }

  /// A tap on a cell that is a button, which also selects it and brings it into the middle.
  Signal<int> onPressed;
  int selected() const { return selected_; }
  /// -1: none.
  void select(int index);
  /// The cell's place comes into the middle.
  void scrollTo(int index, float seconds = 0.4f);
  /// Empty when it is out of sight.
  Ref<GameObject> cell(int index) const;

  void late() override { fillInSight(); }

private:
  struct Cell {
    Ref<GameObject> object;
    int index = -1;
  };
  float step() const;
  void fillInSight();
  void place(GameObject& cell, int index) const;
  void makeCell();

  Make make_;
  Fill fill_;
  std::vector<Cell> cells_;
  Vec2 cellSize_;
  int count_ = 0, selected_ = -1;
};

}  // namespace engine
