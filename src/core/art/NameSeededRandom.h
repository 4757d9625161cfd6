#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace art {

/// A random generator seeded by a name.
class NameSeededRandom {
public:
  explicit NameSeededRandom(std::string_view name) {
    for (const char c : name) state = (state ^ uint8_t(c)) * 0x100000001b3u;
  }
  /// From 0 up to, but not including, `end`.
  size_t below(size_t end) {
    state += 0x9e3779b97f4a7c15u;
    uint64_t mixed = (state ^ (state >> 30)) * 0xbf58476d1ce4e5b9u;
    mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111ebu;
    return size_t((mixed ^ (mixed >> 31)) % end);
  }
  bool percent(size_t chance) { return below(100) < chance; }
  template <class T>
  const T& of(const std::vector<T>& list) {
    return list.at(below(list.size()));
  }

private:
  uint64_t state = 0xcbf29ce484222325u;
};

}  // namespace art
