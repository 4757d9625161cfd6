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
  enum TaisenActStatus { TAISEN_ACT_STATUS_WAIT, TAISEN_ACT_STATUS_DONE };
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
  int taisenActStatus = TAISEN_ACT_STATUS_WAIT, taisenAct = TAISEN_ACT_NONE, taisenSkillIndex = 0,
      taisenMemberIndex = 0;
  Rolls rolls{};
  bool battleStarted = false;

  /// A choice enters it when it is sent or received, so no device plays what the others can't learn of.
  const std::shared_ptr<ChoiceLog> history = std::make_shared<ChoiceLog>();

  /// Takes a press of the own player into the state. After a choice, presses count again when it has been played.
  void setCtrl(BattleCtrl code, int index);
  void randomParSet();
  /// The player has chosen who replaces his fallen creature.
  bool hasReplacement() const { return deathIrekae && ctrl == CTRL_PUSH_IREKAE_CHARA_DEATH; }
  /// Nothing keeps the player from the match any more, but he may still walk away.
  bool isReady() const { return taisenActStatus == TAISEN_ACT_STATUS_DONE || isBound(); }
  /// The player can't leave the match any more, though it may not have opened yet.
  bool isBound() const { return menuActived || battleStarted; }
  /// Destroys the own controller after its next send, so that a give-up arrives.
  void close();

  void writeState(ValueList& list) override;
  void readState(ValueList& list) override;
  void frame() override;

private:
  void record();

  bool isClosing_ = false, hasSentLast_ = false;
};
