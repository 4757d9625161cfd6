/*
 * Turns a party of creatures into texts and back. partyString writes parallel comma lists, one
 * entry for each creature, with slashes inside an entry; createUnmineMember reads them by the same
 * index, so order and empty entries carry meaning. Items travel in lists of their own: they are
 * built first as a pool, and creatures pick from it by class name. createEnemysForDBData takes one
 * party of a reply through that path and then weakens it if it far exceeds its stated strength.
 */
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "engine/net/Records.h"
#include "model/CharaBox.h"

// Parties as texts.

using namespace engine;

namespace {

using Texts = std::vector<std::string>;

// Throws rather than returning a default; in rebuild this leads to a placeholder, under readValues
// to a log entry.
int64_t number(const std::string& digits) {
  const auto value = numbers::readLong(text::trimmed(digits));
  if (!value) throw std::invalid_argument("not a number: " + digits);
  return *value;
}

/// Of a battle that sets one level for all; low enough that no sum overflows.
constexpr int64_t highestLevel = 1'000'000;

std::vector<std::shared_ptr<ItemBase>> itemPool(const PartyString& party, bool isDisableHosei) {
  const Texts names = text::split(party.item_class_names, ','), levels = text::split(party.item_hoseis, ',');
  std::vector<std::shared_ptr<ItemBase>> pool;
  // Bad entries drop out singly: names "A,B,C" with levels "3,x" leave only A with 3, as B has no
  // number and C no partner.
  for (size_t k = 0; k < names.size() && k < levels.size(); k++) {
    const auto hosei = numbers::readLong(text::trimmed(levels[k]));
    if (names[k].empty() || !hosei) continue;
    const auto item = ItemBase::create(names[k], 1);
    if (!item) continue;
    item->hosei = *hosei;
    item->isDisableHosei = isDisableHosei;
    item->enh();
    pool.push_back(item);
  }
  return pool;
}

void setPps(CharaBase& chara, const std::string& entry) {
  const Texts uses = text::split(entry, '/');
  const auto moves = chara.getAllSkills();
  // Expects the order of getAllSkills, in which partyString wrote them. With "10/5" for three
  // moves, the first two are set before at() throws.
  for (size_t k = 0; k < moves.size(); k++) moves[k]->pp = numbers::toInt(double(number(uses.at(k))));
}

int64_t strengthOf(const CharaList& party) {
  int64_t sum = 0;
  for (const auto& chara : party) sum += chara->getStrength();
  return sum;
}

/// Opponents are chosen by the strength that their owner has stated, and the service can't compute it. A party that is
/// much stronger is lowered until it fits; it may be a little stronger after an update.
void lowerTo(int64_t stated, const CharaList& party) {
  const auto lower = [](int64_t& value, int64_t least) {
    // Four fifths without multiplying the whole value, which could overflow: 7 gives 1 * 4 + 2 * 4
    // / 5 = 5. `least` stops the fall.
    const int64_t before = std::exchange(value, std::max(least, value / 5 * 4 + value % 5 * 4 / 5));
    return value < before;
  };
  // A stated 1000 allows 1250. The flag ends the loop when a pass lowers nothing, since a party at
  // its least values may still be too strong.
  for (bool isLower = true; isLower && strengthOf(party) > stated + stated / 4;) {
    isLower = false;
    for (const auto& chara : party) {
      // A single | so that both calls run; || would skip the bonus whenever the level fell.
      isLower |= lower(chara->lv, 1) | lower(chara->hosei, 0);
      for (const auto& item : chara->items) {
        isLower |= lower(item->hosei, 0);
        item->enh();
      }
      chara->enh();
    }
  }
}

/// What can't be read is logged; the creature keeps the values it has by then.
void readValues(const CharaBase& chara, const std::function<void()>& read) {
  try {
    read();
  } catch (const std::exception& error) {
    log::error("values of {} in a party: {}", std::string_view(chara.className), error.what());
  }
}

}  // namespace

PartyString CharaBox::partyString(const CharaList& member) {
  PartyString party;
  // `first` decides the separator, not an empty text: if the first creature holds nothing, its
  // empty entry must still be followed by a comma, or the second's items would move to the first.
  const auto add = [](std::string& text, const std::string& value, bool first, char separator) {
    if (!first) text += separator;
    text += value;
  };
  bool first = true, firstItem = true;
  for (const auto& chara : member) {
    if (!chara) continue;
    add(party.chara_class_names, chara->className, first, ',');
    add(party.chara_lvs, std::to_string(chara->lv), first, ',');
    add(party.chara_hoseis, std::to_string(chara->hosei), first, ',');
    add(party.chara_hps, std::to_string(chara->hp), first, ',');
    Texts moves, uses, held;
    // Untaught places are written empty, so there are always three slashes; rebuild asks for four
    // entries.
    for (size_t place = 0; place < 4; place++)
      moves.push_back(chara->repSkills[place] ? std::string(chara->repSkills[place]->className) : "");
    for (const auto& move : chara->getAllSkills()) uses.push_back(std::to_string(move->pp));
    for (const auto& item : chara->items) {
      held.push_back(item->className);
      add(party.item_class_names, item->className, firstItem, ',');
      add(party.item_hoseis, std::to_string(item->hosei), firstItem, ',');
      firstItem = false;
    }
    add(party.chara_rep_skills, text::join(moves, "/"), first, ',');
    add(party.chara_pps, text::join(uses, "/"), first, ',');
    add(party.chara_mochimonos, text::join(held, "/"), first, ',');
    first = false;
  }
  return party;
}

CharaList CharaBox::createUnmineMember(const PartyString& party, const CreateMemberParam* param, bool isDisableHosei) {
  const Texts names = text::split(party.chara_class_names, ','), levels = text::split(party.chara_lvs, ','),
              bonuses = text::split(party.chara_hoseis, ','), held = text::split(party.chara_mochimonos, ','),
              taught = text::split(party.chara_rep_skills, ',');
  // HP and PP are taken from `param` alone; chara_hps and chara_pps of `party` aren't read.
  Texts hps, pps;
  if (param && !param->chara_hps.empty()) hps = text::split(param->chara_hps, ',');
  if (param && !param->chara_pps.empty()) pps = text::split(param->chara_pps, ',');
  const auto pool = itemPool(party, isDisableHosei);

  const auto rebuild = [&](size_t i) {
    // With one level for all, chara_lvs isn't consulted and may be short. Otherwise the level is
    // held between 1 and LV_MAX.
    const int64_t level = param && param->overide_level != -1
                              ? std::clamp<int64_t>(param->overide_level, -highestLevel, highestLevel)
                              : std::clamp<int64_t>(number(levels.at(i)), 1, CharaBase::LV_MAX);
    auto chara = CharaBase::create(names[i], level, number(bonuses.at(i)));
    if (!chara) throw std::invalid_argument("no creature " + names[i]);
    chara->isDisableHosei = isDisableHosei;
    for (const auto& name : text::split(held.at(i), '/')) {
      // An item missing from the pool is left out, while an unknown move below throws and costs
      // the whole creature.
      const auto item = std::find_if(pool.begin(), pool.end(), [&](const auto& one) { return one->className == name; });
      if (item != pool.end()) chara->items.push_back(*item);
    }
    const Texts moves = text::split(taught.at(i), '/');
    for (size_t place = 0; place < 4; place++) {
      const std::string& name = moves.at(place);
      if (name.empty()) continue;
      auto move = SkillBase::create(name);
      if (!move) throw std::invalid_argument("no move " + name);
      move->isRepSkill = true;
      chara->repSkills[place] = std::move(move);
    }
    chara->enh();
    return chara;
  };
  const auto placeholder = [&] {
    auto chara = CharaBase::create("Chara00001");
    chara->isDisableHosei = isDisableHosei;
    return chara;
  };

  CharaList result;
  for (size_t i = 0; i < names.size(); i++) {
    try {
      const auto chara = rebuild(i);
      result.push_back(chara);
      // Runs after the push, and readValues catches the errors itself; otherwise a bad number
      // would add a placeholder beside the creature and shift the later indexes.
      if (!hps.empty()) readValues(*chara, [&] { chara->hp = number(hps.at(i)); });
      if (!pps.empty()) readValues(*chara, [&] { setPps(*chara, pps.at(i)); });
    } catch (const std::exception& error) {
      log::error("a creature of a party: {}", error.what());
      result.push_back(placeholder());
    }
  }
  return result;
}

CharaList CharaBox::createEnemysForDBData(const std::string& res, std::string& enemyPlayerName) {
  const auto rows = records::parseList(res);
  if (rows.empty()) throw records::BrokenReply("the reply holds no party");
  const auto& row = rows[size_t(random::range(0, int(rows.size())))];
  if (!row.is_object()) throw records::BrokenReply("a party of the reply is none");
  const auto field = [&](const char* key) {
    std::string value;
    if (const auto found = row.find(key); found != row.end()) records::detail::read(key, *found, value);
    return value;
  };
  enemyPlayerName = text::oneLine(field("player_name"));
  CharaList party = createUnmineMember({.chara_class_names = field("chara_class_names"),
                                        .chara_lvs = field("chara_lvs"),
                                        .chara_hoseis = field("chara_hoseis"),
                                        .chara_rep_skills = field("chara_rep_skills"),
                                        .chara_mochimonos = field("chara_mochimonos"),
                                        .item_class_names = field("item_class_names"),
                                        .item_hoseis = field("item_hoseis"),
                                        .chara_hps = "",
                                        .chara_pps = ""});
  // Without a readable strength the party stays as it is. The clamp keeps `stated + stated / 4` in
  // range, and a negative strength counts as 0.
  if (const auto stated = numbers::readLong(field("strength")))
    lowerTo(std::clamp<int64_t>(*stated, 0, INT32_MAX), party);
  return party;
}
