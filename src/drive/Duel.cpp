/*
 * Plays battles from a JSON description without a screen and reports each action as a JSON object.
 * A Duel borrows the game's shared state, builds both parties and starts the battle; act then
 * drives the BattleTurn step by step for one side. Popups and damage reach the result through
 * model hooks, the rest is read from the creatures and the weather. As that state is global, one
 * duel has to end before another begins.
 */
#include "drive/Duel.h"

#include <fstream>
#include <ostream>
#include <stdexcept>

#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "core/status/Weather.h"
#include "engine/Numbers.h"
#include "model/BattleFunc.h"
#include "model/BattleTurn.h"
#include "model/CharaBox.h"
#include "model/ModelHooks.h"

using nlohmann::json;
using nlohmann::ordered_json;

namespace {

/// Saves the shared state that a duel changes and restores it afterwards.
struct Borrowed {
  // The initialisers copy the values at the moment of construction, so this has to be created
  // before anything is changed.
  ModelHooks hooks = modelHooks;
  std::shared_ptr<CharaBox> charaBox = CommonStatus::charaBox;
  int battleMode = CommonStatus::battleMode, weather = CommonStatus::weather;
  int turns = CommonStatus::weatherNokoriTurn;
  bool onlineFlg = CommonStatus::onlineFlg;
  // The item box is taken away as well as saved: a duel runs with none until the destructor puts
  // it back.
  std::shared_ptr<ItemBox> itemBox = std::exchange(CommonStatus::itemBox, nullptr);
  TogijoCnt counters = togijoCnt;
  // This also runs when the constructor of Duel throws, for instance at an unknown creature,
  // because its state_ is complete by then.
  ~Borrowed() {
    modelHooks = hooks;
    CommonStatus::charaBox = charaBox;
    CommonStatus::itemBox = itemBox;
    togijoCnt = counters;
    CommonStatus::battleMode = battleMode;
    CommonStatus::onlineFlg = onlineFlg;
    CommonStatus::weather = weather;
    CommonStatus::weatherNokoriTurn = turns;
  }
};

// Leaves the value as it is when the key is missing or null; a value of the wrong type throws.
template <class T>
void take(const json& from, const char* name, T& value) {
  if (const auto found = from.find(name); found != from.end() && !found->is_null()) value = found->get<T>();
}

// Passes a created object through and turns a null one into an error that names it.
template <class T>
T known(T made, const std::string& name) {
  if (!made) throw std::runtime_error("the catalogue has no " + name);
  return made;
}

// Ties a key of "par" to its member. Reading a description and showing a creature use the same
// table, so both agree on the names.
struct ParOf {
  const char* name;
  int64_t CharaBase::* par;
};
constexpr ParOf pars[] = {{"str", &CharaBase::strPar}, {"def", &CharaBase::defPar}, {"spd", &CharaBase::spdPar},
                          {"mgc", &CharaBase::mgcPar}, {"mdf", &CharaBase::mdfPar}, {"hit", &CharaBase::hitPar},
                          {"ave", &CharaBase::avePar}};

// Only "chara" is required; the level defaults to 1 and "hosei" to 0.
std::shared_ptr<CharaBase> creature(const json& text) {
  const auto name = text.at("chara").get<std::string>();
  const auto chara =
      known(CharaBase::create(name, text.value("lv", int64_t(1)), text.value("hosei", int64_t(0))), name);
  for (const json& held : text.value("items", json::array())) {
    const auto itemName = held.at("item").get<std::string>();
    const auto item = known(ItemBase::create(itemName, 1), itemName);
    take(held, "hosei", item->hosei);
    item->enh();
    item->owner = chara;
    chara->items.push_back(item);
  }
  size_t place = 0;
  for (const json& taught : text.value("repSkills", json::array())) {
    // An entry that isn't a string still takes up a place: [null, "X"] leaves the first place
    // alone and teaches X in the second.
    if (place >= chara->repSkills.size()) throw std::runtime_error("a creature has five places for taught moves");
    if (taught.is_string()) {
      chara->repSkills[place] = known(SkillBase::create(taught.get<std::string>()), taught.get<std::string>());
      chara->repSkills[place]->isRepSkill = true;
    }
    place++;
  }
  // enh follows once the items and taught moves are in place, and the described hp is set after it
  // so that enh can't replace it.
  chara->enh();
  take(text, "hp", chara->hp);
  return chara;
}

/// Values that the start of a battle resets but a description may set.
void setBattleValues(CharaBase& chara, const json& text) {
  take(text, "ail", chara.ail);
  take(text, "ele", chara.ele);
  // Only the values named in "par" change; the others keep what the start of the battle gave them.
  if (const auto given = text.find("par"); given != text.end() && !given->is_null())
    for (const ParOf& one : pars) take(*given, one.name, chara.*one.par);
}

ordered_json shown(const CharaBase& chara) {
  ordered_json par;
  for (const ParOf& one : pars) par[one.name] = chara.*one.par;
  return {{"chara", std::string(chara.className)},
          {"hp", chara.hp},
          {"maxHp", chara.maxHp},
          {"ail", chara.ail},
          {"ele", chara.ele},
          {"par", par},
          {"str", chara.getStr()},
          {"def", chara.getDef()},
          {"spd", chara.getSpd()},
          {"mgc", chara.getMgc()},
          {"mdf", chara.getMdf()}};
}

}  // namespace

struct Duel::State {
  // Being the first member, it saves the shared state before the others are made and restores it
  // after they are gone.
  Borrowed borrowed;
  std::map<Roll, int> rolls;
  BattleSide me, target;
  // Built from the two sides, so it has to be declared after them.
  BattleTurn turn{me, target};
  bool isOver = false;
  /// Moves that were named though their user doesn't know them.
  std::map<std::pair<CharaBase*, std::string>, std::shared_ptr<SkillBase>> strangeMoves;
  ordered_json popups;
  std::optional<int64_t> damage;

  // The hooks capture `this`, so the State must stay at its address; Duel holds it by pointer.
  // Clearing the hooks first drops those that were set before the duel, which Borrowed has kept.
  void listen() {
    modelHooks = {};
    modelHooks.popup = [this](CharaBase&, Name path, std::string_view text, Name) {
      popups.push_back({std::string(path), std::string(text)});
      // If an action shows several damages, the last one stays.
      if (path == "Battle/Damage") damage = engine::numbers::readLong(text);
    };
    modelHooks.roll = [this](Roll kind, bool) {
      // A fixed roll isn't used up: each roll of that kind gives the same number for the whole
      // duel. For other kinds the empty result fixes nothing.
      const auto fixed = rolls.find(kind);
      return fixed == rolls.end() ? std::optional<int>() : fixed->second;
    };
  }

  std::shared_ptr<SkillBase> moveOf(CharaBase& user, const std::string& name) {
    for (const auto& move : user.getBattleSkills())
      if (move->className == name) return move;
    // The created move is kept by user and name, so a later action gets the same object with the
    // pp it has left rather than a fresh one.
    auto& strange = strangeMoves[{&user, name}];
    if (!strange) strange = known(SkillBase::create(name), name);
    return strange;
  }

  std::optional<BattleStep> next() {
    const auto step = turn.next();
    isOver |= step == BattleStep::Won || step == BattleStep::Lost;
    return step;
  }

  /// One side's action with all that follows it, but for the next opponent, who comes in before the next one. True when
  /// nothing kept the side from acting.
  bool play(BattleSide& side, std::shared_ptr<SkillBase> move) {
    bool acts = false;
    side.skill = std::move(move);
    side.mikoudou = true;
    turn.start();
    // Stops when the steps run out or at Leaves; steps that remain after it are taken by the loop
    // at the start of the next act.
    for (auto step = next(); step && *step != BattleStep::Leaves; step = next()) acts |= *step == BattleStep::Begins;
    return acts;
  }

  std::shared_ptr<SkillBase> itemMove(CharaBase& user, const std::string& name) {
    const auto item = known(ItemBase::create(name, 1), name);
    if (!item->skill) throw std::runtime_error(name + " has no move to use in battle");
    if (item->syouhiType == SYOUHI_TYPE_KAIHUKU) {
      // Null means that the item isn't used, such as one with hpMaxUseCheck on a creature with 50
      // of 50 hp. Either check alone is enough to refuse.
      if ((item->hpMaxUseCheck && user.hp >= user.maxHp) || (item->ailNoneUseCheck && user.ail == AIL_NONE))
        return nullptr;
      item->useInBattleOption(user);
    }
    item->skill->itemName = item->name;
    item->skill->itemFlg = true;
    return item->skill;
  }

  // An index outside the party throws, while a switch that the rules don't allow returns false.
  bool switchTo(BattleSide& side, BattleSide& other, int index) {
    const CharaList& members = side.chara->getMyBattleMember();
    if (index < 0 || index >= int(members.size()))
      throw std::runtime_error("there is no member " + std::to_string(index));
    const auto& next = members[size_t(index)];
    if (next == side.chara || next->hp < 1) return false;
    // checkIrekae is asked only while the present creature stands; a fallen one is replaced
    // without it.
    if (side.chara->hp > 0 && !BattleFunc::checkIrekae(*side.chara, *other.chara, *next)) return false;
    turn.bringIn(side, next);
    return true;
  }
};

std::shared_ptr<CharaBox> duelParties(const json& description) {
  // Seeding comes before the creatures are made, so chance in their making would repeat with the
  // same seed as well.
  if (const auto seed = description.find("seed"); seed != description.end() && !seed->is_null())
    engine::random::seed(seed->get<uint64_t>());
  auto box = std::make_shared<CharaBox>(CharaBox::Empty());
  // memberIndex is the place in the party, counted from 0. Refusing an empty side lets the
  // constructor take front() of both.
  const auto gather = [&](const char* side, CharaList& members) {
    for (const json& one : description.at(side)) {
      members.push_back(creature(one));
      members.back()->memberIndex = int(members.size()) - 1;
    }
    if (members.empty()) throw std::runtime_error(std::string("nobody stands on the side ") + side);
  };
  gather("me", *box->battleMember);
  gather("target", *box->battleEnemys);
  return box;
}

// Needs the description from which the parties in CommonStatus::charaBox were built, as creatures
// and entries are matched by index.
void setBattleState(const json& description) {
  const CharaBox& box = *CommonStatus::charaBox;
  for (size_t i = 0; i < box.battleMember->size(); i++) setBattleValues(*(*box.battleMember)[i], description["me"][i]);
  for (size_t i = 0; i < box.battleEnemys->size(); i++)
    setBattleValues(*(*box.battleEnemys)[i], description["target"][i]);
  if (const auto sky = description.find("weather"); sky != description.end() && !sky->is_null())
    CommonStatus::setWeather(sky->value("kind", 0), sky->value("turns", 0));
}

// Defined here because deleting the State needs its full definition.
Duel::~Duel() = default;

Duel::Duel(const json& description) : state_(std::make_unique<State>()) {
  const json rolls = description.value("rolls", json::object());
  for (const auto& [name, value] : rolls.items()) {
    const auto found = std::find(std::begin(rollNames), std::end(rollNames), name);
    if (found == std::end(rollNames)) throw std::runtime_error("there is no roll " + name);
    // The place of a name in rollNames is used as the Roll, so that array has to keep the order of
    // the enumeration.
    state_->rolls[Roll(found - std::begin(rollNames))] = value.get<int>();
  }
  // The hooks are in place before battleInit, so rolls and popups during the start go through them
  // too.
  state_->listen();
  CommonStatus::battleMode = description.value("mode", int(CommonStatus::BATTLE_MODE_TAISEN));
  CommonStatus::onlineFlg = CommonStatus::isOnlineTaisen();
  CommonStatus::charaBox = duelParties(description);
  state_->me.chara = CommonStatus::charaBox->battleMember->front();
  state_->target.chara = CommonStatus::charaBox->battleEnemys->front();
  BattleFunc::battleInit();
  setBattleState(description);
}

ordered_json Duel::act(const json& action) {
  State& state = *state_;
  state.popups = ordered_json::array();
  state.damage.reset();
  // Finishes what the last action or the start left over. Popups and damage are cleared before
  // this, so those of the leftover steps count towards this action.
  while (state.next()) {
  }
  const auto sideName = action.at("side").get<std::string>();
  if (sideName != "me" && sideName != "target") throw std::runtime_error("there is no side " + sideName);
  BattleSide &side = sideName == "me" ? state.me : state.target, &other = sideName == "me" ? state.target : state.me;
  // The turn of a versus battle leaves that to the other player.
  if (state.target.chara->hp < 1 && (sideName == "target" || CommonStatus::onlineFlg)) state.turn.sendNextEnemy();

  ordered_json result;
  result["side"] = sideName;
  std::shared_ptr<SkillBase> move;
  // Nobody acts before the player has replaced his fallen creature.
  const bool canAct = !state.isOver && state.me.chara->hp > 0 && side.chara->hp > 0;
  bool acted = false;
  // A switch doesn't ask canAct, since it is the way to replace a fallen creature. If several keys
  // are given, "switch" goes before "item" and "item" before "skill".
  if (action.contains("switch")) {
    result["switch"] = action["switch"];
    acted = state.switchTo(side, other, action["switch"].get<int>());
  } else if (action.contains("item")) {
    result["item"] = action["item"];
    move = state.itemMove(*side.chara, action["item"].get<std::string>());
    acted = canAct && move && state.play(side, move);
  } else {
    result["skill"] = action.at("skill");
    move = state.moveOf(*side.chara, action["skill"].get<std::string>());
    acted = canAct && state.play(side, move);
  }

  result["acted"] = acted;
  // acted is asked first because a move object is used again and could still carry the flag of an
  // earlier action.
  result["hit"] = acted && move && move->meityuFlg;
  result["damage"] = state.damage ? ordered_json(*state.damage) : ordered_json();
  result["pp"] = move ? ordered_json(move->pp) : ordered_json();
  result["popups"] = state.popups;
  result["weather"] = {{"kind", CommonStatus::getWeather()}, {"turns", CommonStatus::getWeatherNokoriTurn()}};
  result["me"] = shown(*state.me.chara);
  result["target"] = shown(*state.target.chara);
  return result;
}

void playDuel(const std::string& file, std::ostream& out) {
  std::ifstream in(file);
  if (!in) throw std::runtime_error("the file " + file + " can't be read");
  const json text = json::parse(in);
  // A single description is wrapped in an array, so both forms run through one loop. Each duel is
  // destroyed at the end of its round, which restores the shared state before the next. std::endl
  // flushes, so the results before an error are already written.
  for (const json& description : text.is_array() ? text : json::array({text})) {
    Duel duel(description);
    for (const json& action : description.value("actions", json::array())) out << duel.act(action).dump() << std::endl;
  }
}
