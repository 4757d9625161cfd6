#pragma once

#include <string>
#include <string_view>
#include <vector>

/// On which fields a creature turns up; the dex shows it. The crystal tower's floors don't count.
struct EncountIndex {
  struct Entry {
    std::string chara;
    /// Captions in the order of their first table, each once.
    std::vector<std::string> fields;
  };
  /// Only the creatures that have a field.
  std::vector<Entry> entries;

  /// Computed from the tables at the first call.
  static const EncountIndex& get();
  /// Empty where none is known.
  static const std::vector<std::string>& GetEncountFieldNames(std::string_view charaClassName);
};
