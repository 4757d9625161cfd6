#pragma once

#include <string>
#include <vector>

/// What one kind of field enemy may leave behind.
struct FieldDropBase {
  struct Entry {
    std::string path;  // of the pick-up's template
    int weight;
  };
  std::string className, name;
  int dropPar;  // percent
  std::vector<Entry> entries;

  /// The path of a pick-up; empty when nothing drops.
  std::string draw() const;

  static const std::vector<FieldDropBase>& all();
  static const FieldDropBase* find(const std::string& className);
};
