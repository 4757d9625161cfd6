#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "model/CharaBase.h"

/// One creature class of a table, once for each level.
struct EncountGroup {
  Name charaClassName;
  std::initializer_list<int> levels;
  /// Another picture for these.
  Name imagePathName = {};
};

/// The encounter table of an area. All entries are equally likely; stored tower runs rely on their order.
struct EncountRow {
  Name className, fieldName;
  std::initializer_list<EncountGroup> charas;
  int encountLimit = 0;
};

/// A table in use.
class FieldEncountBase {
public:
  /// Logs an error and returns null when no table has that name.
  static std::shared_ptr<FieldEncountBase> create(std::string_view className);
  explicit FieldEncountBase(const EncountRow& row);

  struct Entry {
    Name charaClassName;
    int lv;
    Name imagePathName;
  };
  std::vector<Entry> encountCharas;
  Name fieldName;
  /// 0 is no limit.
  int encountLimit = 0, encountLimitCnt = 0;

  int drawIndex() const;
  /// The creature at an index drawn earlier; a random one if the index is out of range.
  std::shared_ptr<CharaBase> createEnemy(int index) const;
  std::shared_ptr<CharaBase> createEnemy() const { return createEnemy(drawIndex()); }
};
