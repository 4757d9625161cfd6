#pragma once

#include <optional>

#include "core/SavedValue.h"
#include "model/ItemBox.h"

/// An item that the player pays with a request. It is in the save from before the payment until he has it, so that the
/// next start can finish the trade.
struct OwedItem {
  std::string receipt, className;
  int64_t num = 0;
  int price = 0;

  using Note = SavedValue<std::string>;
  static std::optional<OwedItem> load(const Note& note);
  void save(const Note& note) const;
  /// The note must be a value of SG_ITEM.
  void handOver(ItemBox& box, const Note& note) const { box.exchange({{className, num}}, {note.key, ""}); }
  std::string name() const { return std::string(ItemBase::create(className, 1)->name); }
};
