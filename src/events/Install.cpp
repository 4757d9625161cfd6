/*
 * Fills the hooks through which the field, the core and the battle reach the events, and gives the
 * map checker its tests for names. The data of a character or a chest goes through one of two
 * builders, which choose an event class, fill it and hand it back. installEvents() has to run
 * before the hooks are used.
 */
#include "events/Install.h"

#include "battle/BattleHooks.h"
#include "catalogue/Catalogue.h"
#include "core/CoreHooks.h"
#include "core/status/Story.h"
#include "engine/map/MapChecker.h"
#include "events/BattleEvent.h"
#include "events/FieldEvents.h"
#include "events/UtilityEvents.h"
#include "events/sidestory/AnotherStory.h"
#include "events/tower/CrisFloorMainScript.h"
#include "field/FieldHooks.h"
#include "field/FieldNpcScript.h"
#include "field/FieldTakarabakoScript.h"

namespace {

// Sheets and frames are matched to the messages by index and may be shorter. With three messages,
// one sheet and one frame, the second and third line get an empty sheet, which means narration,
// and frame 0.
std::vector<FieldMessage> simpleLines(const FieldNpcScript& npc) {
  const auto& sheets = npc.simpleMessageChipPaths;
  const auto& frames = npc.simpleMessageChipIndexs;
  std::vector<FieldMessage> lines;
  for (size_t i = 0; i < npc.simpleMessages.size(); i++) {
    lines.emplace_back(i < sheets.size() ? sheets[i] : "", i < frames.size() ? frames[i] : 0, npc.simpleMessages[i]);
    // Several characters wear the same sheet.
    if (!npc.chipFilePath.empty() && i < sheets.size() && sheets[i] == npc.chipFilePath)
      lines.back().name = npc.object().name();
  }
  return lines;
}

// Up to three sources build on one event: the named class, then the simple lines, then the
// trainer's battle. A plain event is made only where no earlier source gave one. The result is
// null for a character with none of them.
std::shared_ptr<FieldEvent> npcEvent(const FieldNpcScript& npc) {
  std::shared_ptr<FieldEventBase> event;
  if (!npc.eventClassName.empty())
    event = FieldEvents::create(npc.eventClassName, {npc.eventClassCreateArg0, npc.eventClassCreateArgList});
  if (!npc.simpleMessages.empty()) {
    if (!event) event = std::make_shared<FieldEventSimpleMessage>();
    event->addMessages(simpleLines(npc));
  }
  if (npc.battleEventData.empty()) return event;
  const BattleEventData* trainer = trainers::find(npc.battleEventData);
  if (!trainer) log::error("there is no trainer {}", npc.battleEventData);
  // An unknown trainer or one without creatures adds no battle; what was built before is still
  // returned.
  if (trainer && !trainer->battleData.tavilonDataList.empty()) {
    if (!event) event = std::make_shared<BattleEvent>();
    trainers::BattleEventInit(*event, *trainer);
  }
  return event;
}

// Works out once, while the event is being built, whether the chest has been emptied, and sets its
// looks by that.
std::shared_ptr<FieldEvent> chestEvent(FieldTakarabakoScript& chest) {
  const auto event = std::make_shared<FieldEventTakarabako>();
  const std::string& flag = chest.takaraFlgName;
  constexpr int group = FieldEventBase::EVENT_DATA_901_1000;
  event->setFlgCodeAndSaveGroup(flag, group);
  event->takaraItemClassName = chest.itemClassName;
  event->takaraItemNum = chest.itemNum;
  event->takaraItemHosei = chest.itemHosei;
  // The message is made from the item's class and number, so those must be set first. An unknown
  // item class throws here.
  event->addMessages({{"", 0, event->getTakaraMessage()}});
  event->eventEndAction = [chest = Ref(chest)] { chest->endAction(); };

  // An item that exists once is judged by whether it is there already, whatever the flag says. For
  // other chests the flag decides, and a chest without a flag counts as full.
  const bool isTaken = chest.isOnlyOne ? FieldEventBase::itemExistsCheck(chest.itemClassName)
                                       : !flag.empty() && FieldEventBase::isEventFlgCheck(flag, group);
  if (isTaken) chest.showOpen();
  // A chest for a single item is shown open but keeps its event, even with endDeleteFlg.
  event->destory = isTaken && chest.endDeleteFlg && !chest.isOnlyOne;
  return event;
}

}  // namespace

void installEvents() {
  fieldHooks.event = [](const std::string& className) { return FieldEvents::create(className); };
  fieldHooks.npcEvent = npcEvent;
  fieldHooks.chestEvent = chestEvent;
  coreHooks.towerFloor = CrisFloorMainScript::GetFloorNum;
  coreHooks.towerWon = CrisFloorMainScript::WinUpdate;
  battleHooks.EndTower = EndTower;
  battleHooks.SaveAnotherStoryMember = [] {
    // The cast gives null when no story is running or the story is of another class, and then
    // nothing is saved.
    if (const auto story = std::dynamic_pointer_cast<AnotherStory>(CommonStatus::story))
      story->SaveAnotherStoryMember();
  };
  maps::checkNames("itemClassName", [](const std::string& name) { return catalogue::findRow<ItemRow>(name); });
  maps::checkNames("eventClassName", FieldEvents::exists);
  maps::checkNames("battleEventData", [](const std::string& id) { return trainers::find(id) != nullptr; });
}
