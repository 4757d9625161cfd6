/*
 * Sizes and places objects by rules: by distances from the parent's edges, in a row or column, in
 * a grid, or by the size of their text. Positions are those of an object's middle, counted from
 * the middle of its parent with y upwards. Inner layouts go first, because an outer one may take
 * its own size from theirs. Sizes and positions that already fit are not set again.
 */
#include "engine/ui/Layout.h"

#include <cmath>

#include "engine/draw/Text.h"

namespace engine {
namespace {

/// Each layout inside is done first, since it may change the sizes that count here.
std::vector<GameObject*> arranged(const GameObject& object) {
  std::vector<GameObject*> all;
  for (const auto& child : object.rawChildren()) {
    // Hidden and dying children take neither room nor spacing.
    if (child->isDying() || !child->isActive()) continue;
    for (const auto& part : child->components())
      if (auto* layout = dynamic_cast<Layout*>(part.get()); layout && layout->isEnabled()) layout->arrange();
    all.push_back(child.get());
  }
  return all;
}

void place(GameObject& object, Vec2 at) {
  const Vec3 now = object.position();
  if (now.x != at.x || now.y != at.y) object.setPosition({at, now.z});
}

void resize(GameObject& object, Vec2 size) {
  if (object.size() != size) object.setSize(size);
}

/// A new height, under the same top.
void setHeight(GameObject& object, float height) {
  const float grown = height - object.size().y;
  if (std::abs(grown) < 1e-3f) return;
  object.setSize({object.size().x, height});
  // The position is that of the middle, so an object that grows by 20 moves down by 10, times its
  // scale.
  object.setPosition(object.position() - Vec3{0, grown / 2 * object.scale().y, 0});
}

// The share of the free room that lies before the content, picked by `side` or `along`.
constexpr float parts[] = {0, 0.5f, 1};

}  // namespace

void Layout::arrangeBelow(GameObject& object) {
  // Inactive children are arranged here as well, unlike in arranged().
  for (const auto& child : object.rawChildren())
    if (!child->isDying()) arrangeBelow(*child);
  for (const auto& layout : object.getAll<Layout>())
    if (layout->isEnabled()) layout->arrange();
}

void Anchor::arrange() {
  GameObject& own = object();
  const GameObject* parent = own.parent();
  if (!parent) return;
  const Vec2 half = parent->size() / 2;
  Vec2 at = own.position().xy(), size = own.size();
  // For one axis. In a parent 200 wide, distances of 10 and 30 give a size of 160 at -10. With
  // only the low distance of 10, a size of 40 is kept and goes to -70. With both loose nothing
  // changes.
  const auto along = [](float low, float high, float half, float& at, float& size) {
    if (low != loose && high != loose) {
      size = std::max(half * 2 - low - high, 0.0f);
      at = (low - high) / 2;
    } else if (low != loose) {
      at = low - half + size / 2;
    } else if (high != loose) {
      at = half - high - size / 2;
    }
  };
  along(left, right, half.x, at.x, size.x);
  along(bottom, top, half.y, at.y, size.y);
  resize(own, size);
  place(own, at);
}

void Stack::arrange() {
  GameObject& own = object();
  const auto all = arranged(own);
  const auto pick = [this](Vec2 v) { return isAcross ? v.x : v.y; };
  // Three children of 50 with spacing 10 and padding 5 come to 10 + 20 + 150 = 180. The max keeps
  // the unsigned count from wrapping when there are no children.
  float length = 2 * pick(padding) + spacing * float(std::max<size_t>(all.size(), 1) - 1);
  const float breadth = isAcross ? own.size().y - 2 * padding.y : own.size().x - 2 * padding.x;
  for (GameObject* child : all) {
    const Vec2 size = child->size();
    // Before the child is measured, as a new breadth could otherwise go unnoticed in what follows.
    if (stretches) resize(*child, isAcross ? Vec2{size.x, breadth} : Vec2{breadth, size.y});
    length += pick(child->size()) * std::abs(pick(child->scale().xy()));
  }
  if (fits && !isAcross) setHeight(own, length);
  if (fits && isAcross) resize(own, {length, own.size().y});

  // Read again after fitting, which leaves no room over. It is negative where the children need
  // more than there is; centred, they then stick out equally at both ends.
  const float room = pick(own.size()) - length;
  // Runs from the starting edge to the far one. In a stack of 300, the 180 from above leave 120;
  // centred, it starts at 5 - 150 + 60 = -85, and the children's middles come to -60, 0 and 60.
  float at = pick(padding) - pick(own.size()) / 2 + room * parts[int(along)];
  for (GameObject* child : all) {
    const Vec2 size = child->size() * Vec2{std::abs(child->scale().x), std::abs(child->scale().y)};
    const float free = breadth - (isAcross ? size.y : size.x);
    const float across = free * (parts[int(side)] - 0.5f), middle = at + pick(size) / 2;
    // As y points up, a column runs towards negative y, and in a row the first `side` is the top.
    place(*child, isAcross ? Vec2{middle, -across} : Vec2{across, -middle});
    at += pick(size) + spacing;
  }
}

void Grid::arrange() {
  GameObject& own = object();
  const auto all = arranged(own);
  const float width = own.size().x;
  // A width of 320 holds three cells of 100 with spacing 10, as 330 / 110 is 3. The small addition
  // keeps rounding from losing a column that just fits. There is at least one, however narrow the
  // grid.
  const int inRow = columns > 0 ? columns : std::max(int((width + spacing.x + 0.01f) / (cell.x + spacing.x)), 1);
  // Rounded up: seven children in rows of three need three rows.
  const int rows = (int(all.size()) + inRow - 1) / inRow;
  if (fits) setHeight(own, std::max(float(rows) * (cell.y + spacing.y) - spacing.y, 0.0f));
  // Must come after fitting, which may have changed the height.
  const float top = own.size().y / 2;
  for (int i = 0; i < int(all.size()); i++) {
    GameObject& child = *all[size_t(i)];
    const int row = i / inRow, count = std::min(int(all.size()) - row * inRow, inRow);
    const float length = float(count) * (cell.x + spacing.x) - spacing.x;
    const float full = float(inRow) * (cell.x + spacing.x) - spacing.x;
    // Only a row that isn't full is shifted. A single cell of 100 in a row of 320 has 220 free;
    // centred, it starts at -160 + 110 = -50.
    const float left = -full / 2 + (full - length) * parts[int(side)];
    resize(child, cell);
    place(child, {left + float(i % inRow) * (cell.x + spacing.x) + cell.x / 2,
                  top - float(row) * (cell.y + spacing.y) - cell.y / 2});
  }
}

void FitsText::arrange() {
  const auto text = get<Text>();
  if (!text) return;
  // Text that wraps keeps the width it was given, and only its height follows.
  if (!text->wraps) resize(object(), {text->layout().width(), object().size().y});
  setHeight(object(), std::max(text->preferredHeight(), minHeight));
}

void Anchor::describe(Description& d) {
  d.field("left", &Anchor::left);
  d.field("right", &Anchor::right);
  d.field("top", &Anchor::top);
  d.field("bottom", &Anchor::bottom);
}

void Stack::describe(Description& d) {
  d.field("isAcross", &Stack::isAcross);
  d.field("spacing", &Stack::spacing);
  d.field("padding", &Stack::padding);
  d.field("side", &Stack::side);
  d.field("along", &Stack::along);
  d.field("fits", &Stack::fits);
  d.field("stretches", &Stack::stretches);
}

void Grid::describe(Description& d) {
  d.field("cell", &Grid::cell);
  d.field("spacing", &Grid::spacing);
  d.field("columns", &Grid::columns);
  d.field("side", &Grid::side);
  d.field("fits", &Grid::fits);
}

}  // namespace engine
