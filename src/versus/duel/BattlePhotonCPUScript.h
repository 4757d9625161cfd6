#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "battle/BattleHooks.h"
#include "engine/Engine.h"
#include "engine/net/NetworkObject.h"
#include "model/ModelHooks.h"

/// One value for each `Roll`.
using Rolls = std::array<int, std::size(rollNames)>;

/// What a player has decided in a battle, in order. A controller shows only its latest state and goes when its player's
/// battle ends, so a device that lags behind plays from this.
struct ChoiceLog {
  enum class Kind { Move, Switch, Replacement };
  struct Choice {
    Kind kind;
    int turn, skillIndex, memberIndex;
    Rolls rolls;
  };
  std::vector<Choice> choices;
  bool gaveUp = false;
};

/// A player's battle controller, "FieldPhoton/BattlePhotonCPU": it sends his presses, choices and rolls to the room,
/// from the moment he claims a versus tile until the match ends.
class BattlePhotonCPUScript : public Component, public RoomScript {
public:
  enum TaisenAct { TAISEN_ACT_NONE, TAISEN_ACT_SKILL, TAISEN_ACT_IREKAE, TAISEN_ACT_ITEM, TAISEN_ACT_KOUSAN };

  /// The local player's. Empty outside a room.
  static Ref<BattlePhotonCPUScript> create(const std::string& playerId, const std::string& playerName);
  /// A copy is found once its first state has come.
  static Ref<BattlePhotonCPUScript> find(const std::string& playerId);
  static std::string getBpcsName(const std::string& playerId) { return "BattlePhotonCPU_" + playerId; }

  // The state that is sent.
  std::string playerId, playerName;
  int ctrl = CTRL_NONE, ctrlIndex = 0;
  int turnCnt = 0;
  bool selected = false, menuActived = false, deathIrekae = false, giveup = false;
  int taisenActStatus = 0, taisenAct = TAISEN_ACT_NONE, taisenSkillIndex = 0, taisenMemberIndex = 0;
  Rolls rolls{};
  bool battleStarted = false;
  /// Drawn anew whenever the player becomes ready for a match; empty while he isn't.
  std::string readyKey;
  /// The opponent's `readyKey`, once this player can't leave the match any more. It may not have opened yet.
  std::string boundTo;
  /// Older games don't. They open the match as soon as both claims are confirmed.
  bool tellsKeys = true;

  /// A choice enters it when it is sent or received, so no device plays what the others can't learn of.
  const std::shared_ptr<ChoiceLog> history = std::make_shared<ChoiceLog>();

  /// Takes a press of the own player into the state. After a choice, presses count again when it has been played.
  void setCtrl(BattleCtrl code, int index);
  void randomParSet();
  /// The player has chosen who replaces his fallen creature.
  bool hasReplacement() const { return deathIrekae && ctrl == CTRL_PUSH_IREKAE_CHARA_DEATH; }
  /// Destroys the own controller after its next send, so that a give-up arrives.
  void close();

  void writeState(ValueList& list) override;
  void readState(ValueList& list) override;
  void frame() override;

private:
  void record();

  bool isClosing_ = false, hasSentLast_ = false;
};
