/*
 * Keeps one copy of each text in a set whose elements never move, so views of them stay valid.
 */
#include "model/Name.h"

#include <unordered_set>

std::string_view Name::kept(const std::string& text) {
  static std::unordered_set<std::string> all;
  return *all.insert(text).first;
}
