/*
 * Runs one step of a story event, from the player's trigger to the moment he can move again.
 * `exec` stops the player, puts up a set of lines and runs the effect; taps on the window then
 * lead through the lines to `end`. `end` either hands over to the next step, with the player still
 * stopped, or releases him. A battle or a screen delays the end until it calls back. Flags decide
 * whether a replacement runs instead.
 */
#include "events/FieldEventBase.h"

#include "battle/BattleStart.h"
#include "core/CommonFunc.h"
#include "core/FieldEventCreatePrafabParamScript.h"
#include "core/behaviours/TextWriteScript.h"
#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/Numbers.h"
#include "engine/physics/Body.h"
#include "events/FieldMessageScript.h"
#include "field/FieldControl.h"
#include "field/FieldNpcScript.h"
#include "field/FieldPlayerFootAtariScript.h"
#include "menu/AudioScript.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "save/SaveDataBase.h"

// Running

void FieldEventBase::exec(FieldNpcScript& fns) { exec(Npcs{fns}); }

void FieldEventBase::exec(Npcs fnsList) {
  fieldNpcScripts = std::move(fnsList);
  exec();
}

void FieldEventBase::exec() {
  // Holds the event until the function returns, even if a callback drops the last other reference
  // to it.
  const auto alive = self();
  beforeExec();
  menuNoClick::create();
  if (replaceEvent) {
    // Loaded anew at each start, so a flag that was switched on since the last talk already
    // counts.
    loadEventFlg();
    if (isFlg) return handOver(*replaceEvent);
  }
  for (const auto& npc : fieldNpcScripts) {
    // A character may have been destroyed since the list was made.
    if (!npc) continue;
    npc->eventing = true;
    npc->walkEnd();
  }
  messageIndex = 0;
  isRunning_ = true;
  isWaiting_ = false;
  fieldControl->stop = true;
  fieldControl->relese();
  messageExec();
  // An effect that fails must not keep the player stopped, nor pass for done.
  const auto effect = [this] { SaveDataBase::SaveTogether([this] { originalExec(); }); };
  if (!guarded("event " + flgCode, "effect", effect)) return release();
  // Three cases don't end here: the effect has already released the player, it waits for a call to
  // `end`, or the open window will end the step with its last tap.
  if (isRunning_ && !isWaiting_ && !fieldMessage) end();
}

void FieldEventBase::end() {
  const auto alive = self();
  // With a next step, this one's `destory` and `eventEndAction` have no effect; they count only on
  // the last step of a chain.
  if (nextFieldEvent) return handOver(*nextFieldEvent);
  // Control goes back first, so that an `eventEndAction` which starts another event isn't undone
  // by this release.
  release();
  if (destory) npcDestory();
  if (eventEndAction) eventEndAction();
}

// Leaves `stop` and the characters' `eventing` as they are, so the player can't slip away between
// two steps.
void FieldEventBase::handOver(FieldEventBase& next) {
  isRunning_ = false;
  closeWindow();
  next.fieldControl = fieldControl;
  next.exec(fieldNpcScripts);
}

// Clears `isRunning_`, by which `exec` and the tick in `battle` see that the step is over.
void FieldEventBase::release() {
  isRunning_ = false;
  fieldControl->stop = false;
  CommonStatus::eventEndAct = nullptr;
  for (const auto& npc : fieldNpcScripts)
    if (npc) npc->eventing = false;
  closeWindow();
  menuNoClick::destroy();
}

void FieldEventBase::npcDestory() {
  for (const auto& npc : fieldNpcScripts)
    if (npc) npc->object().destroy();
}

// The message window

void FieldEventBase::messageExec() {
  const int sets = int(fieldRandomMessages.size());
  if (sets > 0) {
    int index = 0;
    // With a single set the draw would never find a different index. With three sets and 1 shown
    // last, it repeats until it gets 0 or 2.
    if (sets > 1) {
      do index = random::range(0, sets);
      while (index == beforeRandomMessageIndex_);
      beforeRandomMessageIndex_ = index;
    }
    messages = fieldRandomMessages[size_t(index)].messages;
  }
  // Without sets, lines that were put into `messages` directly are shown.
  if (!messages.empty()) createFieldMessagePrefab();
}

void FieldEventBase::createFieldMessagePrefab() {
  fieldMessage = CommonFunc::createPrefab(World::find("Boad"), "FieldEvent/FieldMessage");
  // Without a window the step goes on like one without lines.
  if (!fieldMessage) return;
  fms = fieldMessage->get<FieldMessageScript>();
  // The window keeps an event alive that has no character.
  fms->MessageFrameButton->listen([event = self()] { event->nextMessage(); });
  tws_ = fms->MessageFrame->add<TextWriteScript>();
  tws_->messageText = fms->MessageText;
  tws_->okuriYajirushiBox = fms->OkuriYajirushiBox;
  tws_->keepsLayout = true;
  updateMessage();
}

void FieldEventBase::updateMessage() {
  // A copy, so that an `act` which changes `messages` can't pull the line away. A line without
  // text leaves the previous text standing.
  const FieldMessage line = messages.at(size_t(messageIndex));
  fms->MessageCharaImgFrame->setActive(bool(line.sprite));
  fms->MessageCharaImg->sprite = line.sprite;
  fms->MessageCharaName->text = line.speaker();
  if (line.text) tws_->init({*line.text});
  if (line.act) line.act();
  subject_ = line.subjectAct ? line.subjectAct() : nullptr;
  // The weak pointer keeps a signal that never fires from holding the event.
  if (subject_)
    subject_->once(fieldControl, [weak = std::weak_ptr(self())] {
      if (const auto event = weak.lock()) event->subject_ = nullptr;
    });
}

// A tap first completes a text that is still being written. After that it does nothing while the
// line's subject is pending, and otherwise shows the next line or, on the last one, ends the step.
void FieldEventBase::nextMessage() {
  if (!fieldMessage) return;
  if (!tws_->clickFrameCheck()) return tws_->textAllDisplay();
  if (subject_) return;
  if (messageIndex >= int(messages.size()) - 1) return end();
  messageIndex++;
  updateMessage();
}

void FieldEventBase::closeWindow() {
  // The field is emptied before the window goes, so a second call does nothing.
  if (const auto window = std::exchange(fieldMessage, nullptr)) window->destroy();
}

// Flags

void FieldEventBase::setFlgCodeAndSaveGroup(const std::string& code, int group) {
  flgCode = code;
  saveGroup = group;
}

void FieldEventBase::setFlgCodeAndSaveGroup(const std::string& code, int group, bool isOnByDefault) {
  setFlgCodeAndSaveGroup(code, group);
  defaultFlg = isOnByDefault;
}

void FieldEventBase::loadEventFlg() { CommonStatus::loadEventCodeFlg(*this); }

void FieldEventBase::loadEventFlg(const std::string& code, int group) {
  setFlgCodeAndSaveGroup(code, group);
  loadEventFlg();
}

void FieldEventBase::eventFlgOn(const std::string& code, int group) {
  setFlgCodeAndSaveGroup(code, group);
  CommonStatus::saveEventFlg(*this, true);
}

void FieldEventBase::eventFlgOff(const std::string& code, int group) {
  setFlgCodeAndSaveGroup(code, group);
  CommonStatus::saveEventFlg(*this, false);
}

void FieldEventBase::eventFlgOnAndDestroy(const std::string& code, int group) {
  eventFlgOn(code, group);
  destory = true;
}

void FieldEventBase::setDestoryFlgCode(const std::string& code, int group) {
  destoryFlgCode = code;
  loadEventFlg(code, group);
  if (isFlg) destory = true;
}

// `exec` checks the event's current code and group, so a later flag call with another code also
// changes which flag brings the replacement.
void FieldEventBase::setReplaceEvent(const std::string& code, int group, std::shared_ptr<FieldEventBase> feb) {
  setFlgCodeAndSaveGroup(code, group);
  replaceEvent = std::move(feb);
}

bool FieldEventBase::isEventFlgCheck(const std::string& code, int group) {
  // A separate flag object, so the check leaves the code and group of any event alone.
  EventFlag flag{.flgCode = code, .saveGroup = group, .saveInfo = {}};
  CommonStatus::loadEventCodeFlg(flag);
  return flag.isFlg;
}

bool FieldEventBase::itemExistsCheck(const std::string& itemClassName) {
  const auto item = CommonStatus::itemBox ? CommonStatus::itemBox->fiindItemForClassName(itemClassName) : nullptr;
  return item && item->num > 0;
}

bool FieldEventBase::charaExistsCheck(const std::string& charaClassName) {
  return CommonStatus::charaBox && std::ranges::any_of(CommonStatus::charaBox->charas, [&](const auto& chara) {
           return chara->className == charaClassName;
         });
}

// Battles and screens

int64_t FieldEventBase::getBattleEnemyLv(int64_t baseLv) { return baseLv + 10 * CommonStatus::getEventResetCnt(); }

static void (*tuneOf(BattleBGMType type))() {
  switch (type) {
    case BattleBGMType::Taisen2:
      return AudioScript::startBGM_Taisen2;
    case BattleBGMType::Yasei:
      return AudioScript::startBGM_Taisen;
    case BattleBGMType::Taisen3:
      return AudioScript::startBGM_Taisen3;
    case BattleBGMType::Taisen4:
      return AudioScript::startBGM_Taisen4;
    case BattleBGMType::NoChange:
      break;
  }
  return nullptr;
}

void FieldEventBase::battle() {
  // `release` instead of `end`, so neither the next step nor `eventEndAction` runs without a win.
  if (CommonStatus::battleFlg) return release();
  if (boukenEnemys.empty()) {
    log::error("敵データが設定されていません");
    return release();
  }
  waitForEnd();
  // Holds the event during the battle; `release` drops it again.
  CommonStatus::eventEndAct = [event = self()] { event->end(); };
  battle::start(
      {.mode = CommonStatus::BATTLE_MODE_FIELD_EVENT, .enemies = boukenEnemys, .music = tuneOf(battleBGMType)});
  for (const auto& npc : fieldNpcScripts)
    if (const auto body = npc ? npc->get<Body>() : nullptr)
      body->type = battleAfterStatic ? BodyType::Static : BodyType::Dynamic;

  // A battle that comes back without a win has dropped `eventEndAct`, and nothing else would free the player.
  eachTick(fieldControl, [event = self()] {
    if (event->isRunning_ && !CommonStatus::battleFlg && !CommonStatus::eventEndAct) event->release();
    // The tick stops once the step has ended, handed over or been released.
    return event->isRunning_;
  });
}

Ref<GameObject> FieldEventBase::createToBoad(const std::string& prefabPath) {
  const auto screen = CommonFunc::createPrefab(World::find("Boad"), prefabPath);
  if (!screen) return {};
  // A template with its own derived script, such as the error log, gets the event there; others
  // get a plain one. If the template is missing, the step doesn't wait.
  auto link = screen->getBelow<FieldEventCreatePrafabParamScript>();
  if (!link) link = screen->add<FieldEventCreatePrafabParamScript>();
  link->fieldControl = fieldControl;
  link->fieldEvent = self();
  waitForEnd();
  return screen;
}
