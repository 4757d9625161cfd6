/*
 * Holds which charas and items each gacha can give and draws from them. Ranges of class numbers
 * are looked up in the catalogue and become entries, which are sorted by falling rarity and then
 * by name and kept for the whole run. `rareLot` first rolls a rarity through a table of bands,
 * then picks evenly among the pool's entries of that rarity. It relies on the sort order to find
 * them.
 */
#include "gacha/GachaPools.h"

#include <algorithm>
#include <filesystem>

#include "catalogue/Catalogue.h"
#include "engine/Log.h"
#include "engine/Numbers.h"

namespace gacha {
namespace {

/// Class numbers, both ends included.
struct Numbers {
  // A lone number is a range of one: {44} means 44 to 44.
  int first, last = first;
};

constexpr Numbers normalCharas[] = {{1, 63},    {69, 71},   {74, 126},  {143, 146}, {149, 151}, {153, 173},
                                    {182, 272}, {274, 289}, {291, 301}, {303, 329}, {331, 336}, {338, 352},
                                    {357, 395}, {397, 399}, {401, 409}, {411, 456}, {458, 469}};
/// They replace the two highest rarities of the normal pool.
constexpr Numbers gods[] = {{44},  {48, 50}, {90},  {106, 107}, {121},      {125}, {171}, {186}, {246},
                            {259}, {271},    {309}, {313, 317}, {375, 376}, {400}, {404}, {447}, {467}};
constexpr Numbers newFaces[] = {{458, 469}};
// With the one from the normal pool this makes ten entries for each new face. As the rarity is
// rolled first, the copies raise a class's share within its rarity, not the chance of that rarity.
constexpr int newFaceExtraEntries = 9;
constexpr Numbers items[] = {
    {101, 107},     {1001, 1027},   {1029, 1076},   {1079, 1083},   {1085, 1103},   {1107, 1108}, {1110, 1111},
    {1114},         {1119, 1123},   {1126, 1135},   {1147, 1148},   {1150, 1164},   {1166},       {1171},
    {1174, 1180},   {1184, 1188},   {1190},         {1194},         {1199, 1200},   {1204},       {1206, 1209},
    {1213, 1216},   {1219},         {1247, 1250},   {1261},         {10201, 10203}, {10205},      {10209, 10226},
    {10228, 10232}, {10238, 10253}, {10257, 10264}, {10266, 10271}, {10280}};

/// The highest roll of each rarity below 7.
constexpr int ordinaryBands[] = {3600, 6000, 7800, 9000, 9600, 9900};
// Each roll is at least 1 and so passes the four zeros, which makes 5 the lowest rarity. 7000
// still gives 5, 7001 gives 6 and 9501 gives 7.
constexpr int tenthBands[] = {0, 0, 0, 0, 7000, 9500};

template <class Row>
void append(Pool& pool, std::string_view family, std::span<const Numbers> classes) {
  for (const auto& [first, last] : classes)
    for (int number = first; number <= last; number++) {
      // Numbers are padded to five digits: family "Chara" and 44 give "Chara00044".
      const std::string className = fmt::format("{}{:05}", family, number);
      const Row* row = catalogue::findRow<Row>(className);
      // A number without a catalogue row stops the pool from being built, rather than quietly
      // changing the odds.
      if (!row) throw std::logic_error(className + " is not in the catalogue");
      pool.push_back({className, std::string(row->name), int(row->data.rare)});
    }
}

/// Dictionary order: katakana sort with their hiragana, and capitals with their small letters.
std::u32string sortKey(const std::string& name) {
  std::u32string key = std::filesystem::path(name).u32string();
  for (char32_t& letter : key) {
    // Both kana blocks have the same order, so one fixed shift turns ガ into が. Signs outside the
    // range, such as the long vowel mark ー, stay as they are.
    if (letter >= U'ァ' && letter <= U'ヶ') letter -= U'ァ' - U'ぁ';
    if (letter >= U'A' && letter <= U'Z') letter += U'a' - U'A';
  }
  return key;
}

Pool sorted(Pool pool) {
  // The negated rarity puts 7 before 6 while names still rise. `rareLot` and the showcase depend
  // on this order.
  std::ranges::stable_sort(pool, {}, [](const Entry& entry) { return std::pair(-entry.rare, sortKey(entry.name)); });
  return pool;
}

Pool normalPool() {
  Pool pool;
  append<CharaRow>(pool, "Chara", normalCharas);
  return pool;
}

Pool kamikourinPool() {
  Pool pool = normalPool();
  // Has to come before the gods are added, or it would remove those of rarity 6 and up again.
  std::erase_if(pool, [](const Entry& entry) { return entry.rare >= 6; });
  append<CharaRow>(pool, "Chara", gods);
  return pool;
}

Pool newFacePool() {
  Pool pool = normalPool();
  for (int i = 0; i < newFaceExtraEntries; i++) append<CharaRow>(pool, "Chara", newFaces);
  return pool;
}

Pool itemPool() {
  Pool pool;
  append<ItemRow>(pool, "Item", items);
  return pool;
}

}  // namespace

const Pool& getLotGachaCharas(CharaGachaType kind) {
  // The first call builds all three pools, whichever kind it asks for. They never change
  // afterwards, so references and pointers to their entries stay valid.
  static const Pool gachaCharas = sorted(normalPool());
  static const Pool kamikorinGachaCharas = sorted(kamikourinPool());
  static const Pool newFacePickupGachaCharas = sorted(newFacePool());
  switch (kind) {
    case CharaGachaType::Nomal:
      return gachaCharas;
    case CharaGachaType::Kamikourin:
      return kamikorinGachaCharas;
    case CharaGachaType::NewFacePickup:
      return newFacePickupGachaCharas;
  }
  // Only a value outside the enum gets here; it is logged and served from the normal pool.
  engine::log::error("キャラガチャタイプがありえない");
  return gachaCharas;
}

const Pool& getLotGachaItems() {
  static const Pool gachaItems = sorted(itemPool());
  return gachaItems;
}

int rarityOf(int roll, Lot lot) {
  const auto& bands = lot == Lot::Tenth ? tenthBands : ordinaryBands;
  // The rarity is one more than the number of bands the roll exceeds. An ordinary 3600 exceeds
  // none and gives 1, 3601 gives 2, and 9901 exceeds all six and gives 7.
  return 1 + int(std::ranges::count_if(bands, [roll](int highest) { return roll > highest; }));
}

const Entry& rareLot(const Pool& pool, Lot lot) {
  const int rare = rarityOf(engine::random::range(1, 10'000), lot);
  // The pool falls in rarity, so the search needs `std::greater`; with the default order it would
  // miss entries.
  const auto entries = std::ranges::equal_range(pool, rare, std::greater(), &Entry::rare);
  if (entries.empty()) throw std::runtime_error(fmt::format("the pool has no entry of rarity {}", rare));
  // The upper end is excluded, so the index stays inside the range. The result refers into the
  // pool and isn't a copy.
  const Entry& entry = entries[engine::random::range(0, int(entries.size()))];
  engine::log::info("{}をひいた！", entry.name);
  return entry;
}

}  // namespace gacha
