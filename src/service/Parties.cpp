/*
 * Checks, estimates and builds parties, which are kept as parallel comma-separated lists: entry n
 * of each member list belongs to member n. take checks what a client sends, leastStrength computes
 * a lower bound from names and levels, and fromSeed writes the same columns from a seed file.
 */
#include "service/Parties.h"

#include <algorithm>
#include <set>

#include "engine/Numbers.h"
#include "engine/Strings.h"

namespace service {

using engine::text::join;
using engine::text::split;

Database::Row parties::take(const Call& call) {
  constexpr size_t mostMembers = 6, longestText = 1000;
  constexpr int64_t highestLevel = 100;
  const Database::Row party = call.take({"chara_class_names", "chara_lvs", "chara_hoseis", "chara_rep_skills",
                                         "chara_mochimonos", "item_class_names", "item_hoseis"});
  // Comes before any splitting, so the work below is bounded by 1,000 bytes a field.
  for (const auto& [field, value] : party)
    if (std::get<std::string>(value).size() > longestText) throw BadRequest(field + " is too long");

  const auto names = split(call.text("chara_class_names"), ',');
  if (names.empty() || names.size() > mostMembers || std::ranges::count(names, "") > 0)
    throw BadRequest("a party has one to six members");
  // The two item lists are left out, because a member can hold several items or none.
  for (const std::string field : {"chara_lvs", "chara_hoseis", "chara_rep_skills", "chara_mochimonos"})
    if (split(call.text(field), ',').size() != names.size()) throw BadRequest(field + " does not fit the members");
  for (const std::string& text : split(call.text("chara_lvs"), ',')) {
    const auto level = engine::numbers::readLong(text);
    if (!level || *level < 1 || *level > highestLevel) throw BadRequest("no player has a creature of that level");
  }
  return party;
}

int64_t parties::leastStrength(const std::string& names, const std::string& levels) {
  constexpr int64_t gainedByLevel = 10;
  constexpr int64_t takenByEquipment = 150;  // some of it is heavy
  static const std::set<std::string> weaklings{"Chara00297", "Chara00351", "Chara00396", "Chara00455", "Chara90001"};
  const auto creatures = split(names, ','), all = split(levels, ',');
  int64_t strength = 0;
  // Level 100 adds 10 * 99 - 150 = 840 and level 1 adds -150, so the two together give 690.
  // Weaklings add nothing and take nothing. Only the sum is raised to 0, not each member, and a
  // level that can't be read counts as 1.
  for (size_t i = 0; i < std::min(creatures.size(), all.size()); i++)
    if (!weaklings.contains(creatures[i]))
      strength += gainedByLevel * (engine::numbers::readLong(all[i]).value_or(1) - 1) - takenByEquipment;
  return std::max<int64_t>(strength, 0);
}

Database::Row parties::fromSeed(const json& members, int64_t level) {
  using Texts = std::vector<std::string>;
  Texts names, held, items;
  for (const json& member : members) {
    // "Chara00007/Item01008/Item01009" gives the name Chara00007, the held text
    // "Item01008/Item01009" and two entries in the item list. A member without equipment still
    // adds an empty held text, which keeps the lists parallel.
    Texts parts = split(member.get<std::string>(), '/');
    names.push_back(parts.front());
    parts.erase(parts.begin());
    held.push_back(join(parts, "/"));
    items.insert(items.end(), parts.begin(), parts.end());
  }
  const auto forEach = [](const Texts& list, const std::string& value) { return join(Texts(list.size(), value), ","); };
  return {{"chara_class_names", join(names, ",")}, {"chara_lvs", forEach(names, std::to_string(level))},
          {"chara_hoseis", forEach(names, "0")},   {"chara_rep_skills", forEach(names, "///")},
          {"chara_mochimonos", join(held, ",")},   {"item_class_names", join(items, ",")},
          {"item_hoseis", forEach(items, "0")}};
}

}  // namespace service
