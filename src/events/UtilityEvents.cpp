/*
 * Holds the ready-made events: chests, items on the ground, simple talk and the reward for species
 * beaten. Each prepares its lines beforehand and hands the item over later, in originalExec() or
 * in the action of a line. What has been taken is remembered by a flag, by the item itself or by
 * both.
 */
#include "events/UtilityEvents.h"

#include "core/status/Possessions.h"
#include "engine/Numbers.h"
#include "events/FieldEvents.h"
#include "field/FieldControl.h"
#include "field/objects/FieldHeartsScript.h"
#include "menu/AudioScript.h"
#include "model/ItemBox.h"
#include "online/ZukanFunc.h"

static const DefineEvent<FieldEventTakarabako> chest("FieldEventTakarabako");
static const DefineEvent<CollectEvent> collectible("CollectEvent");
static const DefineEvent<FieldEventDummy> dummy("FieldEventDummy");
static const DefineEvent<FieldEventSimpleMessage> simpleMessage("FieldEventSimpleMessage");
static const DefineEvent<FieldEventZukanHosyuOnly> dexReward("FieldEventZukanHosyuOnly");

std::shared_ptr<ItemBase> newItem(const std::string& itemClassName, int64_t num) {
  auto item = ItemBase::create(itemClassName, num);
  // The callers use the result without a test for null, so an unknown class has to stop here.
  if (!item) throw std::runtime_error("an event can't give the item " + itemClassName);
  return item;
}

// Chests

std::string FieldEventTakarabako::getTakaraMessage() const {
  // This item is made just to read its name and is then dropped.
  const std::string name = newItem(takaraItemClassName, takaraItemNum)->name;
  return takaraItemNum < 2 ? name + "　を手に入れた！" : fmt::format("{}　を{}個　手に入れた！", name, takaraItemNum);
}

void FieldEventTakarabako::originalExec() {
  const auto item = newItem(takaraItemClassName, takaraItemNum);
  item->hosei = takaraItemHosei;
  CommonStatus::itemBox->addItem(*item);
  if (item->isHeartClass && fieldControl->fhs) fieldControl->fhs->zenkaihukuHp();
  // A chest without a flag stores nothing here; `destory` marks just this event object.
  if (!flgCode.empty()) eventFlgOn(flgCode, saveGroup);
  destory = true;
}

// Collectibles

CollectEvent::CollectEvent(const std::string& itemClassName) : itemClassName_(itemClassName) {
  // An item that is there already removes the event at once. Otherwise removal hangs on a flag,
  // for which the item's class name serves as the name; originalExec() sets the flag under the
  // same name and group.
  if (itemExistsCheck(itemClassName))
    destory = true;
  else
    setDestoryFlgCode(itemClassName, EVENT_DATA_701_800);
  addMessages({{"", 0, newItem(itemClassName, 1)->name + "を拾った！"}});
}

void CollectEvent::originalExec() {
  // Asked again, since the item may have come from elsewhere after the event was built. In that
  // case just the sound plays.
  if (!itemExistsCheck(itemClassName_)) {
    CommonStatus::itemBox->addItem(*newItem(itemClassName_, 1));
    eventFlgOnAndDestroy(itemClassName_, EVENT_DATA_701_800);
  }
  AudioScript::startSE_gachaResult2();
}

// The reward for the dex

void FieldEventZukanHosyuOnly::beforeExec() { fieldRandomMessages = {{lines()}}; }

// beforeExec() builds these lines anew, so the count and the possession of the reward are those of
// the moment. Each early return ends the talk at that point.
std::vector<FieldMessage> FieldEventZukanHosyuOnly::lines() const {
  std::vector<FieldMessage> lines;
  const auto say = [&](const std::string& text) { lines.emplace_back("CharaChip/またんきチップ", 7, text); };
  // Fewer than two arguments or an unreadable number leave this empty, and the talk is cut down to
  // the greeting.
  const auto required = argList_.size() < 2 ? std::nullopt : numbers::readLong(argList_[0]);
  if (!required) {
    log::error("FieldEventZukanHosyuOnly needs a number and an item class");
    say("ぼくは討伐マニアさ！");
    return lines;
  }
  const std::string& reward = argList_[1];
  say(fmt::format("ぼくは討伐マニアさ！\n討伐したタビロンの種類が{}以上ならイイモノをあげるよ", *required));
  if (itemExistsCheck(reward)) {
    say("既にイイモノは持ってるようだね");
    return lines;
  }
  const int64_t beaten = ZukanFunc::getNum("CollectedCharas");
  say(fmt::format("きみの討伐数は…\n…………{}!!", beaten));
  // Reaching the number is enough: with 50 required, 49 is refused and 50 is rewarded.
  if (beaten < *required) {
    say("足りないみたいだね…\n討伐しまくった後また話しかけて！");
    return lines;
  }
  say("おー！すごい！！\n頑張ったご褒美にこれをあげる！");
  // Unlike newItem() this doesn't throw; for an unknown class the talk ends with the praise.
  const auto item = ItemBase::create(reward, 1);
  if (!item) return lines;
  // The item is handed over when this line is put up, not when the lines are built. The action
  // shares ownership of it until then and checks once more that it isn't there yet.
  lines.emplace_back("", 0, item->name + " をもらった！", [item] {
    AudioScript::startSE_RapaFanfare1();
    if (!itemExistsCheck(item->className)) CommonStatus::itemBox->addItem(*item);
  });
  say("この調子でどんどん討伐していこう！");
  return lines;
}
