/*
 * Answers on which fields a creature can be met, from an index computed out of the encounter
 * tables. build collects the captions for each creature class and then goes through the creatures
 * by number, so that the entries follow their order. get keeps the one index, and
 * GetEncountFieldNames searches it from front to back.
 */
#include "catalogue/encounters/EncountIndex.h"

#include <map>

#include "catalogue/Catalogue.h"
#include "catalogue/encounters/Encounters.h"

namespace {

/// The rows numbered from `first` on, up to the first gap.
template <class Row>
std::vector<const Row*> numberedRows(const char* prefix, int first, int last) {
  std::vector<const Row*> rows;
  for (int number = first; number <= last; number++) {
    const Row* row = catalogue::findRow<Row>(fmt::format("{}{:05}", prefix, number));
    // Numbers have to be used without a gap, since the first missing one ends the search.
    if (!row) break;
    rows.push_back(row);
  }
  return rows;
}

EncountIndex build() {
  std::map<std::string_view, std::vector<std::string>> fieldsOf;
  for (const EncountRow* table : numberedRows<EncountRow>("FieldEncount", 1, 999)) {
    if (table->fieldName.find("クリスタルタワー") != std::string_view::npos) continue;
    for (const EncountGroup& group : table->charas) {
      // Creates an empty list when the creature is met for the first time.
      auto& fields = fieldsOf[group.charaClassName];
      if (std::find(fields.begin(), fields.end(), table->fieldName) == fields.end()) fields.push_back(table->fieldName);
    }
  }
  EncountIndex index;
  // The second range is looked up on its own, so a gap in the first one doesn't hide it.
  for (const auto& [first, last] : {std::pair(1, 999), std::pair(10001, 10099)})
    for (const CharaRow* chara : numberedRows<CharaRow>("Chara", first, last))
      if (const auto found = fieldsOf.find(chara->className); found != fieldsOf.end())
        index.entries.push_back({chara->className, found->second});
  return index;
}

}  // namespace

const EncountIndex& EncountIndex::get() {
  // Computed once; callers may keep references to it and to its lists.
  static const EncountIndex index = build();
  return index;
}

const std::vector<std::string>& EncountIndex::GetEncountFieldNames(std::string_view charaClassName) {
  // Gives the reference something lasting to point to when no creature matches.
  static const std::vector<std::string> none;
  for (const Entry& entry : get().entries)
    if (entry.chara == charaClassName) return entry.fields;
  return none;
}
