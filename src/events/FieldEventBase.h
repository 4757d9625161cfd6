#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/FieldEvent.h"
#include "events/BattleBGMType.h"
#include "events/FieldMessage.h"

class CharaBase;
class FieldMessageScript;
class TextWriteScript;

/// One step of the story on a field: a talk and an effect. It is built when its scene starts, together with the steps
/// that follow it, and runs each time the player triggers it. Story events are written with the verbs of story/Verbs.h.
class FieldEventBase : public FieldEvent {
public:
  using BattleBGMType = ::BattleBGMType;
  using Npcs = std::vector<Ref<FieldNpcScript>>;
  enum EventFlgGroup {
    NONE = -1,
    EVENT_DATA_000_100 = 600001,
    EVENT_DATA_101_200,
    EVENT_DATA_201_300,
    EVENT_DATA_301_400,
    EVENT_DATA_401_500,
    EVENT_DATA_501_600,
    EVENT_DATA_601_700,
    EVENT_DATA_701_800,   // collectibles
    EVENT_DATA_801_900,   // switches and traps
    EVENT_DATA_901_1000,  // chests
    EVENT_DATA_1001_1100,
    EVENT_DATA_1101_1200,
  };

  /// Each run shows one of these sets, never the same one twice in a row.
  std::vector<FieldRandamMessage> fieldRandomMessages;
  /// The lines of the running talk.
  std::vector<FieldMessage> messages;
  int messageIndex = 0;
  std::shared_ptr<FieldEventBase> nextFieldEvent;
  /// Runs instead of this event while its flag is on.
  std::shared_ptr<FieldEventBase> replaceEvent;
  /// Runs when this step ends the chain.
  std::function<void()> eventEndAction;
  Npcs fieldNpcScripts;
  Ref<GameObject> fieldMessage;
  Ref<FieldMessageScript> fms;
  std::string destoryFlgCode;
  /// Free for an event's own script.
  bool customFlg = false;

  std::vector<std::shared_ptr<CharaBase>> boukenEnemys;
  BattleBGMType battleBGMType = BattleBGMType::Taisen2;
  bool battleAfterStatic = false;

  // Running

  void exec(FieldNpcScript& fns) override;
  void exec(Npcs fnsList);
  void exec() override;
  /// First at every start; rebuilds lines that depend on the present state.
  virtual void beforeExec() {}
  /// The effect. It runs when the first line is put up, not after the last one, and what it changes is saved together:
  /// gains first, then the flag, then a price, so that a kill in between costs the player nothing. A step without lines
  /// then ends by itself, unless it has called `battle`, `createToBoad` or `waitForEnd`.
  virtual void originalExec() {}
  void end() override;
  /// The step's own script will call `end`.
  void waitForEnd() { isWaiting_ = true; }
  /// For an `end` that takes time: the window stays, but a tap on it doesn't end the step again.
  void ignoreTaps() { subject_ = std::make_shared<Signal<>>(); }
  void npcDestory();

  // Lines

  /// Adds a set.
  void addMessages(std::vector<FieldMessage> lines) { fieldRandomMessages.push_back({std::move(lines)}); }
  /// A tap on the window.
  void nextMessage();

  // Flags. A call with a code and a group also makes them this event's `flgCode` and `saveGroup`.

  void setFlgCodeAndSaveGroup(const std::string& code, int group);
  void setFlgCodeAndSaveGroup(const std::string& code, int group, bool isOnByDefault);
  void loadEventFlg() override;
  void loadEventFlg(const std::string& code, int group);
  void eventFlgOn(const std::string& code, int group);
  void eventFlgOff(const std::string& code, int group);
  void eventFlgOnAndDestroy(const std::string& code, int group);
  /// For constructors: the character is gone when the flag is on.
  void setDestoryFlgCode(const std::string& code, int group);
  void setReplaceEvent(const std::string& code, int group, std::shared_ptr<FieldEventBase> feb);

  static bool isEventFlgCheck(const std::string& code, int group);
  /// With a count above 0.
  static bool itemExistsCheck(const std::string& itemClassName);
  static bool charaExistsCheck(const std::string& charaClassName);

  // Battles and screens

  /// Ten levels more for each reset of the story.
  static int64_t getBattleEnemyLv(int64_t baseLv);
  /// Fights `boukenEnemys`; the next step follows only a win. Without foes or during another battle the event ends.
  void battle();
  /// Opens a template under "Boad"; this step ends when it closes.
  Ref<GameObject> createToBoad(const std::string& prefabPath);

private:
  std::shared_ptr<FieldEventBase> self() { return std::static_pointer_cast<FieldEventBase>(shared_from_this()); }
  void messageExec();
  void createFieldMessagePrefab();
  void updateMessage();
  void closeWindow();
  void handOver(FieldEventBase& next);
  /// Gives control back without the next step.
  void release();

  Ref<TextWriteScript> tws_;
  FieldMessage::Subject subject_;
  int beforeRandomMessageIndex_ = -1;
  bool isRunning_ = false, isWaiting_ = false;
};
