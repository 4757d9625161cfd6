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

/// Whom one meets in an area. All entries are equally likely, and their order stands in stored tower runs.
struct EncountRow {
  Name className, fieldName;
  std::initializer_list<EncountGroup> charas;
  int encountLimit = 0;
};

/// A table in use.
class FieldEncountBase {
public:
  /// Nothing, and a log line, where no table has that name.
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
  /// The creature of an index that was drawn before, and of a new one where that is none of the table's.
  std::shared_ptr<CharaBase> createEnemy(int index) const;
  std::shared_ptr<CharaBase> createEnemy() const { return createEnemy(drawIndex()); }
};
