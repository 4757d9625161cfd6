/*
 * Collects the game's constant rows by family, finds them by class name and makes filled records
 * from them. Rows and special classes register themselves during static initialization, which only
 * queues them; the first lookup joins both into an index. Creating a record looks up the entry,
 * constructs its special class or else the plain record, and then fills it from the row. The
 * explicit instantiations near the end let other files use the templates whose bodies stand here.
 */
#include "catalogue/Catalogue.h"

#include <algorithm>
#include <charconv>
#include <unordered_map>

#include "catalogue/encounters/Encounters.h"
#include "catalogue/recipes/Recipes.h"
#include "catalogue/shop/Shop.h"
#include "catalogue/titles/Titles.h"
#include "engine/Log.h"

namespace {

template <class Row>
using Make = typename catalogue::RecordOf<Row>::Held (*)();

/// All registered rows of a family, and their index, built at the first lookup.
template <class Row>
struct Family {
  struct Entry {
    const Row* row;
    Make<Row> make;
  };
  // `listed` holds rows that wait for the index, `all` those already in it. Entries and keys point
  // into the rows themselves, so these must be static data.
  std::vector<std::span<const Row>> listed, all;
  std::vector<std::pair<std::string_view, Make<Row>>> behaviours;
  std::unordered_map<std::string_view, Entry> index;

  // A local static is constructed at its first use, so files can register in whatever order they
  // are initialized.
  static Family& get() {
    static Family family;
    return family;
  }
  static const Entry* find(std::string_view className) {
    Family& family = get();
    // Rows registered after a build trigger another one at the next lookup. A behaviour alone
    // doesn't: it waits until new rows arrive.
    if (!family.listed.empty()) family.build();
    const auto found = family.index.find(className);
    return found == family.index.end() ? nullptr : &found->second;
  }
  void build() {
    size_t count = index.size();
    for (const auto& rows : listed) count += rows.size();
    index.reserve(count);
    all.insert(all.end(), listed.begin(), listed.end());
    for (const auto& rows : std::exchange(listed, {}))
      for (const Row& row : rows)
        if (!index.try_emplace(row.className, Entry{&row, nullptr}).second)
          throw std::logic_error(fmt::format("{} stands twice in the catalogue: give the new one a free number",
                                             std::string_view(row.className)));
    // Handled after all rows, so a class may register before its row. Of two behaviours with the
    // same name, the later one wins.
    for (const auto& [name, make] : std::exchange(behaviours, {})) {
      if (const auto found = index.find(name); found != index.end())
        found->second.make = make;
      else
        log::error("{} has a behaviour and no row", name);
    }
  }
};

/// A new record, not yet filled.
template <class Row, class Record = typename catalogue::RecordOf<Row>::Record>
std::pair<typename catalogue::RecordOf<Row>::Held, const Row*> make(std::string_view className, const char* what) {
  // An unknown name is logged and gives a null record and a null row, so callers must test the
  // record before they use the row.
  const auto* entry = Family<Row>::find(className);
  if (!entry) {
    log::error("there is no {} {}", what, className);
    return {};
  }
  if (entry->make) return {entry->make(), entry->row};
  if constexpr (std::is_same_v<Record, PassiveSkillBase>)
    return {std::make_unique<Record>(), entry->row};
  else
    return {std::make_shared<Record>(), entry->row};
}

}  // namespace

template <class Row>
Rows<Row>::Rows(std::span<const Row> rows) {
  Family<Row>::get().listed.push_back(rows);
}

namespace catalogue {

template <class Row>
void addBehaviour(std::string_view className, typename RecordOf<Row>::Held (*make)()) {
  // Keeps a view of the name, not a copy; `plainName` cuts it from a string that lasts as long as
  // the program.
  Family<Row>::get().behaviours.emplace_back(className, make);
}
template <class Row>
const Row* findRow(std::string_view className) {
  const auto* entry = Family<Row>::find(className);
  return entry ? entry->row : nullptr;
}
template <class Row>
std::vector<Name> classNames() {
  // Called only to have the index built; the result is ignored.
  Family<Row>::find("");
  std::vector<Name> result;
  for (const auto& [name, entry] : Family<Row>::get().index) result.push_back(entry.row->className);
  // The hash map has no fixed order, so sorting keeps the list the same from run to run.
  std::sort(result.begin(), result.end());
  return result;
}

template <class Row>
std::vector<const Row*> allRows() {
  Family<Row>::find("");
  std::vector<const Row*> result;
  // Rows of one file stay in order, but the order of the files follows their static
  // initialization, which the language leaves open.
  for (const auto& rows : Family<Row>::get().all)
    for (const Row& row : rows) result.push_back(&row);
  return result;
}

}  // namespace catalogue

// A new family needs a line below, or its uses elsewhere don't link. Families with a record take
// FAMILY, which adds `addBehaviour`; the plain ones have rows only.
#define PLAIN_FAMILY(Row)                                        \
  template struct Rows<Row>;                                     \
  template const Row* catalogue::findRow<Row>(std::string_view); \
  template std::vector<Name> catalogue::classNames<Row>();       \
  template std::vector<const Row*> catalogue::allRows<Row>();
#define FAMILY(Row) \
  PLAIN_FAMILY(Row) \
  template void catalogue::addBehaviour<Row>(std::string_view, typename RecordOf<Row>::Held(*)());
FAMILY(SkillRow)
FAMILY(PassiveSkillRow)
FAMILY(ItemRow)
FAMILY(CharaRow)
PLAIN_FAMILY(SyougouRow)
PLAIN_FAMILY(RecipeRow)
PLAIN_FAMILY(ShopItemRow)
PLAIN_FAMILY(ShopRow)
PLAIN_FAMILY(EncountRow)
#undef FAMILY
#undef PLAIN_FAMILY

std::shared_ptr<SkillBase> SkillBase::create(std::string_view className) {
  auto [move, row] = make<SkillRow>(className, "move");
  // The row is applied after construction, so a special class can't read its data in its
  // constructor. For an unknown name the result is null.
  if (move) move->fill(*row);
  return move;
}

std::unique_ptr<PassiveSkillBase> PassiveSkillBase::create(std::string_view className) {
  auto [ability, row] = make<PassiveSkillRow>(className, "ability");
  if (ability) ability->fill(*row);
  // `ability` names a member of a pair, not a local variable, so it isn't moved by itself on
  // return, and a unique_ptr can't be copied.
  return std::move(ability);
}

std::shared_ptr<ItemBase> ItemBase::create(std::string_view className, int64_t num) {
  auto [item, row] = make<ItemRow>(className, "item");
  if (item) item->fill(*row, num);
  return item;
}

std::shared_ptr<CharaBase> CharaBase::create(std::string_view className, int64_t lv, int64_t hosei) {
  auto [chara, row] = make<CharaRow>(className, "creature");
  if (chara) chara->fill(*row, lv, hosei);
  return chara;
}
