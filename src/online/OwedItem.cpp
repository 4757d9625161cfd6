/*
 * Keeps an owed item in the save as one line of four fields, such as "abc,Item00002,3,50" for 3
 * items at 50 stones. A line with another number of fields, an unreadable number or an unknown
 * class loads as nothing.
 */
#include "online/OwedItem.h"

#include "engine/Numbers.h"
#include "engine/Strings.h"

std::optional<OwedItem> OwedItem::load(const Note& note) {
  const auto fields = engine::text::split(note.load(), ',');
  if (fields.size() != 4) return {};
  const auto num = engine::numbers::readLong(fields[2]);
  const auto price = engine::numbers::readInt(fields[3]);
  if (!num || !price || !ItemBase::create(fields[1], 1)) return {};
  return OwedItem{fields[0], fields[1], *num, *price};
}

// No field may contain a comma, or load would count too many fields.
void OwedItem::save(const Note& note) const { note.save(fmt::format("{},{},{},{}", receipt, className, num, price)); }
