/*
 * Wraps one key of a save group as a typed value with a default. Loading picks the store's
 * function by type, and saving also writes the group out, so no separate flush is needed.
 */
#pragma once

#include "save/SaveManager.h"

/// A value that lives in a keyed save group: read at every call, written at once.
template <class T>
struct SavedValue {
  const char* key;
  T otherwise;
  int group;

  T load() const {
    // Any type not named here falls to the `float` branch.
    if constexpr (std::is_same_v<T, bool>)
      return SaveManager::secureLoadBool(key, otherwise, group);
    else if constexpr (std::is_same_v<T, int>)
      return SaveManager::secureLoadInt(key, otherwise, group);
    else if constexpr (std::is_same_v<T, int64_t>)
      return SaveManager::secureLoadLong(key, otherwise, group);
    else
      return SaveManager::secureLoadFloat(key, otherwise, group);
  }
  void save(T value) const {
    SaveManager::secureSave(key, value, group);
    SaveManager::saveExec(group);
  }
};

// Text has its own version whose default is a `const char*`, so that such values can be
// `constexpr`.
template <>
struct SavedValue<std::string> {
  const char* key;
  const char* otherwise;
  int group;

  std::string load() const { return SaveManager::secureLoadString(key, otherwise, group); }
  void save(const std::string& value) const {
    SaveManager::secureSave(key, value, group);
    SaveManager::saveExec(group);
  }
};
