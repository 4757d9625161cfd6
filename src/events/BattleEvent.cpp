/*
 * Turns the trainer entries of a JSON file into chains of field events. The table is read on first
 * use, and `BattleEventInit` links the steps: the challenge leads to the fight, and a win leads to
 * the closing words. If the entry names a flag, the closing step switches it on, and from then on
 * the challenge hands over to a fourth event with other lines.
 */
#include "events/BattleEvent.h"

#include <map>

#include "engine/Json.h"
#include "engine/Resources.h"
#include "events/FieldEvents.h"
#include "model/CharaBase.h"

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(FieldMessageData, chipPath, chipIndex, message)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(TavilonData, charaClassName, charaLv, charaHosei)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(BattleData, battleBGMType, tavilonDataList)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(BattleEventData, eventFlgGroup, battleFlgKey, battleMessageDataList,
                                                battleData, battleAfterMessageDataList, battleEndedMessageDataList)

namespace {

const DefineEvent<BattleEvent> challengeStep("BattleEvent");
const DefineEvent<BattleEvent_Battle> battleStep("BattleEvent_Battle");
const DefineEvent<BattleEvent_AfterBattle> afterStep("BattleEvent_AfterBattle");
const DefineEvent<BattleEvent_Ended> endedStep("BattleEvent_Ended");

// Read at the first call and kept for the whole run, so the pointers from `find` stay valid. A
// failed read isn't tried again.
const std::map<std::string, BattleEventData>& allTrainers() {
  static const auto all = [] {
    std::map<std::string, BattleEventData> read;
    guarded(std::string("trainers.json"), "read",
            [&] { json::parse(resources::read(resources::file("maps", "trainers").value())).get_to(read); });
    return read;
  }();
  return all;
}

// All lines become one set, so they are shown in order as a single talk. An empty list adds no
// set, and the step then opens no window.
void addLines(FieldEventBase& event, const std::vector<FieldMessageData>& lines) {
  std::vector<FieldMessage> set;
  for (const auto& [chipPath, chipIndex, message] : lines) {
    const bool hasPortrait = chipIndex != FieldMessageData::None;
    set.emplace_back(hasPortrait ? FieldMessageData::getChipPath(chipPath) : "", chipIndex, message);
  }
  if (!set.empty()) event.addMessages(std::move(set));
}

}  // namespace

// The numbers are positions in this table, counted from 1: 3 gives "CharaChip/ギコチップ". Inserting a
// name in the middle would change the speaker of every later number, so new ones belong at the
// end. 100 lies outside the table and has its own folder.
std::string FieldMessageData::getChipPath(int chipPath) {
  // From 1 on.
  constexpr const char* names[] = {
      "タビー",   "しぃ",           "ギコ",         "アヒャ",   "ストップマン", "モララー", "MORAL",
      "おにぎり", "しょぼーん",     "てぃむぽっぽ", "ぽ",       "ようかんマン", "三の王",   "オワタ",
      "クックル", "サングラスギコ", "シャキーン",   "ドクオ",   "ニュッ",       "ハァハァ", "ハゲ",
      "ブーン",   "マターリ",       "一般ネコ",     "流石兄弟", "八頭身",       "１さん"};
  if (chipPath == 100) return "EnemyChip/タナシンチップ";
  if (chipPath < 1 || chipPath > int(std::size(names))) return "";
  return fmt::format("CharaChip/{}チップ", names[chipPath - 1]);
}

const BattleEventData* trainers::find(const std::string& id) {
  const auto found = allTrainers().find(id);
  return found == allTrainers().end() ? nullptr : &found->second;
}

std::vector<std::string> trainers::ids() {
  std::vector<std::string> ids;
  for (const auto& [id, data] : allTrainers()) ids.push_back(id);
  return ids;
}

void trainers::BattleEventInit(FieldEventBase& challenge, const BattleEventData& data) {
  const auto fight = std::make_shared<BattleEvent_Battle>();
  const auto afterBattle = std::make_shared<BattleEvent_AfterBattle>();
  addLines(challenge, data.battleMessageDataList);
  challenge.nextFieldEvent = fight;

  fight->battleBGMType = data.battleData.battleBGMType;
  // A class that can't be created is left out. If none remains, `battle` releases the player and
  // the closing words don't follow.
  for (const auto& [className, lv, hosei] : data.battleData.tavilonDataList)
    if (auto foe = CharaBase::create(className, FieldEventBase::getBattleEnemyLv(lv), hosei))
      fight->boukenEnemys.push_back(std::move(foe));
  fight->nextFieldEvent = afterBattle;

  addLines(*afterBattle, data.battleAfterMessageDataList);
  // Without a flag `afterBattle` keeps an empty code, so its `originalExec` records nothing, and
  // the challenge gets no replacement.
  if (data.eventFlgGroup == FieldEventBase::NONE || data.battleFlgKey.empty()) return;
  afterBattle->setFlgCodeAndSaveGroup(data.battleFlgKey, data.eventFlgGroup);
  const auto ended = std::make_shared<BattleEvent_Ended>();
  addLines(*ended, data.battleEndedMessageDataList);
  challenge.setReplaceEvent(data.battleFlgKey, data.eventFlgGroup, ended);
}

void BattleEvent_AfterBattle::originalExec() {
  if (!flgCode.empty()) eventFlgOn(flgCode, saveGroup);
}
