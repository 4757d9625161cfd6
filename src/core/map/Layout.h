#pragma once

#include <deque>
#include <set>

#include "core/map/Area.h"
#include "core/map/Legend.h"

namespace textmap {

/// A text map with its letters resolved: what is in each cell, and what stands where. Nothing is drawn yet, so it is
/// cheap enough to read a neighbouring scene for its doors.
class Layout {
public:
  /// Throws a MapError.
  explicit Layout(const std::string& scene);
  Layout(const Layout&) = delete;

  std::string scene;
  Legend legend;
  std::vector<Area> areas;
  Item settings;  // all `scene` items in one
  /// Faults that leave the map playable.
  std::vector<std::string> problems;

private:
  struct Letter {
    const Statement* statement;
    bool isOwn;  // not from a legend file
    std::vector<const Item*> items{};
  };
  using Letters = std::map<std::string, Letter>;
  struct AreaSource {
    Item head;
    Letters letters{};
    std::vector<const Statement*> statements{};
  };

  void read(const std::string& file, const Position& usedAt);
  void readStatement(const Statement& statement, bool isOwn);
  void build(AreaSource& source);
  void readGrid(Area& area, const Statement& grid, Letters& local);
  void readHeights(Area& area, const Statement& heights);
  void readAt(Area& area, const Statement& statement);
  Letter& letterAt(const GridRow& row, int column, Letters& local);
  std::vector<const Item*> resolve(const std::vector<Item>& written);
  const Item* shared(Item item);
  void fillCell(Area& area, int x, int y, const std::vector<const Item*>& items);
  void place(Area& area, const CellRect& cells, const std::vector<const Item*>& items);
  void arrange();
  void reportUnused(const Letters& letters);

  std::deque<std::vector<Statement>> files_;
  std::set<std::string> used_;
  Letters letters_;
  std::vector<AreaSource> sources_;
  std::vector<const Statement*> unplaced_;
  std::deque<Item> items_;
  std::map<std::string, const Item*> shared_;
  int left_ = 0, bottom_ = 0, groups_ = 0;
};

}  // namespace textmap
