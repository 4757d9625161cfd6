/*
 * Reads a map's source and its legends and builds the areas with their cells and placements. The
 * constructor first reads all statements: letters, areas and grids are sorted into sources,
 * definitions go to the legend. Then build fills one area after another, turning letters into
 * items when a grid first uses them, and arrange gives the areas their place in the scene. Because
 * building waits for the reading to end, a definition may stand below its use. Cells, letters and
 * placements point to shared items and statements, which must therefore stay where they are in
 * memory.
 */
#include "core/map/Layout.h"

#include "engine/Log.h"
#include "engine/map/MapFile.h"

namespace textmap {
namespace {

constexpr int columnsBetweenAreas = 12;

bool isObject(const Item& item) { return item.kind == "object" || item.kind == "child"; }

CellRect footOf(const Item& item) {
  const Value* foot = item.find("foot");
  if (!foot) return {};
  const auto size = foot->numbers(2);
  if (size[0] < 1 || size[1] < 1) throw MapError(foot->at, "a foot is at least [1 1]");
  return {0, 0, int(size[0]), int(size[1])};
}

bool isLarge(const Item& item) { return footOf(item).width * footOf(item).height > 1; }

/// Tells which cells of a grid belong to one object or thing.
class Claims {
public:
  Claims(const Area& area, const std::vector<GridRow>& rows) : area_(area), rows_(rows), taken_(area.cells.size()) {}

  /// From the lower left cell: the foot of a large thing, the rectangle of a `span`, or the cell alone.
  std::optional<CellRect> claim(int x, int y, const std::vector<const Item*>& items) {
    // The cell belongs to something placed earlier, so nothing new starts here.
    if (taken_[area_.index(x, y)]) return {};
    const std::string& letter = rows_[size_t(y)].letters[size_t(x)];
    CellRect rect;
    // A span grows to the right while the letter repeats, then upwards by whole rows of that
    // width. Three equal letters in two rows grow from 1 by 1 to 3 by 1 and then to 3 by 2.
    for (const Item* item : items) {
      if (isLarge(*item)) rect = footOf(*item);
      if (!item->flag("span")) continue;
      while (isFree(x + rect.width, y, 1, letter)) rect.width++;
      while (isFree(x, y - rect.height, rect.width, letter)) rect.height++;
    }
    rect.x = x;
    rect.y = y + 1 - rect.height;
    // Marks the cells with the same letter, so that they don't start the thing again. Cells of the
    // foot with another letter stay free and may hold something of their own.
    for (int row = rect.y; row <= y; row++)
      for (int column = x; column < x + rect.width; column++)
        if (isFree(column, row, 1, letter)) taken_[area_.index(column, row)] = true;
    return rect;
  }

private:
  bool isFree(int x, int y, int width, const std::string& letter) const {
    // Rows of an overlay can be shorter than the area, so the length of the row at hand counts.
    if (y < 0 || size_t(x + width) > rows_[size_t(y)].letters.size()) return false;
    for (int column = x; column < x + width; column++)
      if (rows_[size_t(y)].letters[size_t(column)] != letter || taken_[area_.index(column, y)]) return false;
    return true;
  }

  const Area& area_;
  const std::vector<GridRow>& rows_;
  std::vector<bool> taken_;
};

Position positionOf(const GridRow& row, int column) { return {row.at.file, row.at.line, column + 1}; }

// The first grid sets the size and its rows must fit it exactly; overlays and heights may be
// smaller but not larger. The error points to the first letter too many, or to the place where one
// is missing.
void checkSize(const Area& area, const Statement& grid, bool exact) {
  if (int(grid.rows.size()) > area.height)
    throw MapError(grid.at, fmt::format("the grid has {} rows, not {}", grid.rows.size(), area.height));
  for (const GridRow& row : grid.rows)
    if (const int width = int(row.letters.size()); width > area.width || (exact && width < area.width))
      throw MapError(positionOf(row, std::min(width, area.width)),
                     fmt::format("the row has {} letters, not {}", width, area.width));
}

const Value& argumentOf(const Item& item, size_t index, const char* what) {
  if (index >= item.arguments.size()) throw MapError(item.at, fmt::format("{} needs {}", item.kind, what));
  return item.arguments[index];
}

void open(GridCell& cell, const Item& item) {
  // Items can add steps or a passage to a cell, but not take them away. Steps are a passage too.
  cell.steps |= item.flag("steps");
  cell.passage |= item.flag("steps") || item.flag("passage");
}

}  // namespace

Layout::Layout(const std::string& scene) : scene(scene), legend(scene), settings{"scene", {}} {
  read(scene + ".map", {});
  // Done after reading, since expand may need definitions from further down. What is left without
  // a place may only be settings of the scene.
  for (const Statement* statement : unplaced_)
    for (const Item& item : legend.expand(statement->items)) {
      if (item.kind != "scene") throw MapError(item.at, "this needs a place: give it a letter, or use at");
      for (const Value& argument : item.arguments) settings.set(argument);
    }
  if (sources_.empty()) throw std::runtime_error(scene + ".map has no grid");
  for (AreaSource& source : sources_) build(source);
  // The common letters can be used by any area, so they are judged after the last one is built.
  reportUnused(letters_);
  arrange();
}

// Statements

void Layout::read(const std::string& file, const Position& usedAt) {
  // The name is noted before the file is read, so legends that name each other don't go round in
  // circles.
  if (!used_.insert(file).second) return;
  const auto text = engine::mapText(file);
  if (!text) throw MapError(usedAt, file + " is missing");
  // The statements are kept for good, as letters and sources hold pointers to them. The map itself
  // is read without a position, which marks its letters as its own.
  for (const Statement& statement : files_.emplace_back(parseStatements(file, *text)))
    readStatement(statement, !usedAt.file);
}

void Layout::readStatement(const Statement& statement, bool isOwn) {
  const Item& head = statement.items[0];
  if (!statement.letter.empty()) {
    // Letters before the first area or grid are common to the map; later ones belong to the area
    // begun last.
    Letters& letters = sources_.empty() ? letters_ : sources_.back().letters;
    // A letter from a legend can be replaced, but one of the map itself can't, not even by a
    // legend named after it.
    if (const auto known = letters.find(statement.letter); known != letters.end() && known->second.isOwn)
      throw MapError(statement.at, fmt::format("the letter {} is defined in line {} already", statement.letter,
                                               known->second.statement->at.line));
    letters.insert_or_assign(statement.letter, Letter{&statement, isOwn});
  } else if (head.kind == "legend") {
    for (const Value& name : head.arguments) read("legends/" + name.text + ".legend", name.at);
  } else if (head.kind == "origin") {
    left_ = int(argumentOf(head, 0, "x and y").number());
    bottom_ = int(argumentOf(head, 1, "x and y").number());
  } else if (head.kind == "area") {
    argumentOf(head, 0, "a name");
    sources_.push_back({head});
  } else if (head.kind == "grid" || head.kind == "heights" || head.kind == "at") {
    // A map that begins with a grid and no `area` gets an area called main.
    if (sources_.empty()) sources_.push_back({Item{"area", head.at, {Value{.text = "main", .at = head.at}}}});
    sources_.back().statements.push_back(&statement);
  } else if (!legend.define(statement)) {
    unplaced_.push_back(&statement);
  }
}

void Layout::reportUnused(const Letters& letters) {
  // A letter gets its items when a grid first uses it, so one without items was not used. Legends
  // may hold letters that a map doesn't need.
  for (const auto& [name, letter] : letters)
    if (letter.isOwn && letter.items.empty())
      problems.push_back(fmt::format("{}: the letter {} is in no grid", letter.statement->at.text(), name));
}

// Areas

void Layout::build(AreaSource& source) {
  Area& area = areas.emplace_back(Area{source.head.arguments[0].text, source.head.at});
  // The size comes from the first grid, and the other statements write into its cells.
  if (source.statements.empty() || source.statements[0]->items[0].kind != "grid" || source.statements[0]->rows.empty())
    throw MapError(area.at, "an area begins with a grid");
  area.height = int(source.statements[0]->rows.size());
  area.width = int(source.statements[0]->rows[0].letters.size());
  // In the written order, so that a later overlay or `at` adds to what is there and replaces
  // grounds and walls.
  for (const Statement* statement : source.statements) {
    const std::string& kind = statement->items[0].kind;
    if (kind == "grid") readGrid(area, *statement, source.letters);
    if (kind == "heights") readHeights(area, *statement);
    if (kind == "at") readAt(area, *statement);
  }
  // The item called whole-area, if the legend has one, is placed once over the full rectangle with
  // the arguments of the area.
  if (legend.has("whole-area"))
    place(area, {0, 0, area.width, area.height}, resolve({{"whole-area", area.at, source.head.arguments}}));
  // These passes look at finished cells, so they follow the last statement and the whole-area
  // item.
  area.closeWallsAroundDoors();
  area.addCliffFaces();
  area.spreadGrounds();
  reportUnused(source.letters);
}

void Layout::readGrid(Area& area, const Statement& grid, Letters& local) {
  const bool isOverlay = !area.cells.empty();
  checkSize(area, grid, !isOverlay);
  area.cells.resize(size_t(area.width * area.height));
  Claims claims(area, grid.rows);
  // From the bottom row up and from left to right, because a claim starts in its lower left cell.
  // From the top down, the upper row of a tall span would be met first and claimed by itself.
  for (int y = int(grid.rows.size()) - 1; y >= 0; y--) {
    const GridRow& row = grid.rows[size_t(y)];
    for (int x = 0; x < int(row.letters.size()); x++) {
      // In an overlay, a dot or a blank leaves the cell as it is; in the first grid they are
      // letters like others.
      if (isOverlay && (row.letters[size_t(x)] == "." || row.letters[size_t(x)] == " ")) continue;
      const auto& items = letterAt(row, x, local).items;
      fillCell(area, x, y, items);
      // Each cell gets its ground, wall and covers above, but an object over several cells is
      // placed once.
      if (const auto rect = claims.claim(x, y, items)) place(area, *rect, items);
    }
  }
}

void Layout::readHeights(Area& area, const Statement& heights) {
  checkSize(area, heights, false);
  area.cliff = &legend.definition(argumentOf(heights.items[0], 0, "the name of a wall"), "wall");
  for (int y = 0; y < int(heights.rows.size()); y++) {
    const GridRow& row = heights.rows[size_t(y)];
    for (int x = 0; x < int(row.letters.size()); x++) {
      const char digit = row.letters[size_t(x)][0];
      if (digit != '.' && (digit < '0' || digit > '9')) throw MapError(positionOf(row, x), "expected a digit or .");
      // A dot and 0 both mean level 0. Cells that the rows don't reach keep their level.
      area.cell(x, y).level = digit == '.' ? 0 : digit - '0';
    }
  }
}

/// `at COLUMN ROW item + item`
void Layout::readAt(Area& area, const Statement& statement) {
  // The words after `at` are parsed as its arguments. The third becomes the kind of the first item
  // and the rest its arguments, so that resolve sees an ordinary list of items. Columns and rows
  // are written from 1: `at 3 5` means cell (2, 4).
  std::vector<Item> written = statement.items;
  const Value name = argumentOf(written[0], 2, "a column, a row and what stands there");
  auto& arguments = written[0].arguments;
  const int x = int(arguments[0].number()) - 1, y = int(arguments[1].number()) - 1;
  if (!area.contains(x, y)) throw MapError(arguments[0].at, "this lies outside the grid");
  written[0] = {name.text, name.at, {arguments.begin() + 3, arguments.end()}};
  const auto items = resolve(written);
  CellRect rect;
  for (const Item* item : items)
    if (isLarge(*item)) rect = footOf(*item);
  fillCell(area, x, y, items);
  // The written cell is the lower left one of the foot: with y = 4 and a height of 2, rows 3 and 4
  // are taken.
  place(area, {x, y + 1 - rect.height, rect.width, rect.height}, items);
}

Layout::Letter& Layout::letterAt(const GridRow& row, int column, Letters& local) {
  const std::string& name = row.letters[size_t(column)];
  // A letter of the area hides a common one of the same name.
  Letters& letters = local.contains(name) ? local : letters_;
  const auto found = letters.find(name);
  if (found == letters.end()) throw MapError(positionOf(row, column), "no legend has the letter '" + name + "'");
  if (found->second.items.empty()) found->second.items = resolve(found->second.statement->items);
  return found->second;
}

std::vector<const Item*> Layout::resolve(const std::vector<Item>& written) {
  std::vector<const Item*> items;
  for (Item& item : legend.expand(written)) {
    if (item.kind == "edge") throw MapError(item.at, "an edge belongs to a ground or a wall");
    // The ground that an item brings along goes in before the item itself, so a ground written
    // later in the list still replaces it in fillCell.
    if (const Value* ground = item.find("ground")) items.push_back(shared(legend.definition(*ground, "ground")));
    // Each written object keeps an item of its own, even if another is written just like it; the
    // rest are merged by kind and arguments.
    items.push_back(isObject(item) ? &items_.emplace_back(std::move(item)) : shared(std::move(item)));
  }
  return items;
}

/// Equal items are one, so that two letters of the same ground have no edge between them.
const Item* Layout::shared(Item item) {
  // The signature leaves out the position, so a merged item reports the place where it was first
  // written.
  const Item*& known = shared_[Value{.text = item.kind, .items = item.arguments}.signature()];
  if (!known) known = &items_.emplace_back(std::move(item));
  return known;
}

void Layout::fillCell(Area& area, int x, int y, const std::vector<const Item*>& items) {
  GridCell& cell = area.cell(x, y);
  for (const Item* item : items) {
    // The last ground and the last wall or forest win, while covers add up.
    if (item->kind == "ground") cell.ground = item;
    if (item->kind == "wall" || item->kind == "forest") cell.wall = item;
    if (item->kind == "tile" || (item->kind == "thing" && !isLarge(*item))) cell.covers.push_back(item);
    // Small things are placed here for each cell, with group 0; large ones wait for place, which
    // handles their whole foot.
    if (item->kind == "thing" && !isLarge(*item)) area.placements.push_back({item, {x, y}, 0});
    open(cell, *item);
  }
}

void Layout::place(Area& area, const CellRect& cells, const std::vector<const Item*>& items) {
  // Items placed together share a group number.
  groups_++;
  for (const Item* item : items) {
    const bool isLargeThing = isLarge(*item);
    if (isLargeThing || isObject(*item) || item->kind == "arrival" || item->kind == "pin" || item->kind == "scene")
      area.placements.push_back({item, cells, groups_});
    if (!isLargeThing) continue;
    // A foot can stick out at the top or the right of the area, so the cells are cut off there.
    // Left and bottom need no check, as the rectangle begins at a cell within the grid.
    for (int y = std::max(cells.y, 0); y < cells.y + cells.height; y++)
      for (int x = cells.x; x < std::min(cells.x + cells.width, area.width); x++) {
        area.cell(x, y).covers.push_back(item);
        open(area.cell(x, y), *item);
      }
  }
}

/// Side by side from the origin, or so that the pinned cell holds its point.
void Layout::arrange() {
  int next = 0;
  bool isPinned = false;
  for (Area& area : areas) {
    area.left = next;
    // With areas 20 and 30 wide, the second one starts at column 20 + 12 = 32.
    next += area.width + columnsBetweenAreas;
    for (const Placement& placement : area.placements) {
      if (placement.item->kind != "pin") continue;
      if (std::exchange(isPinned, true)) throw MapError(placement.item->at, "a map has one pin at most");
      const engine::Vec2 middle = area.middle(placement.cells);
      // A pin overrides the origin and moves the whole map. If the middle of its cell is at x =
      // 34.5 and x=10 is asked for, left_ becomes 10 - 34 = -24; an area at 32 then moves to 8,
      // and the cell's middle to 10.5.
      left_ = int(std::floor(placement.item->number("x", 0)) - std::floor(middle.x));
      bottom_ = int(std::floor(placement.item->number("y", 0)) - std::floor(middle.y));
    }
  }
  // Needs a second loop: the pin may be in the last area, and the earlier ones have to move with
  // it.
  for (Area& area : areas) {
    area.left += left_;
    area.bottom = bottom_;
  }
}

}  // namespace textmap
