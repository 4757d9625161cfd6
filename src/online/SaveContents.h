#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "online/UserDataTable.h"

class CharaBase;
class ItemBase;

/// A server copy or a backup whose lists have been checked, so that a restore can't stop halfway.
struct SaveContents {
  struct Creature {
    std::string className;
    int64_t lv = 1, hosei = 0;
    /// Up to four slots; an empty text is an empty slot.
    std::vector<std::string> repSkills;
  };
  struct Item {
    std::string className;
    int64_t num = 0, hosei = 0;
  };
  UserDataTable source;
  std::vector<Creature> charas;
  std::vector<Item> items;

  /// Nothing, and a warning in the log, for an unknown class, a bad number or lists of unequal length.
  static std::optional<SaveContents> read(const UserDataTable& copy);

  struct Owned {
    std::vector<std::shared_ptr<CharaBase>> charas;
    std::vector<std::shared_ptr<ItemBase>> items;
  };
  /// Replaces the saved thread power, creatures, items, dex, gates and titles, and adds the event flags. Safe to
  /// repeat. The boxes in memory are left to the caller.
  Owned write() const;
};
