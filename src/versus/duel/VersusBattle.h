#pragma once

#include "engine/Signal.h"
#include "engine/draw/Text.h"
#include "versus/duel/BattlePhotonCPUScript.h"

class BattleBaseScript;
class CharaBase;

/// Runs the turns of a live battle. Every device, the spectators' too, computes the whole battle from the two players'
/// `ChoiceLog`s. They agree as long as no rule depends on which side is the near one.
class VersusBattle : public Component {
public:
  /// Fills the hooks of the battle and of the rules.
  static void install();
  /// Takes over the turns of the battle that starts next. `CommonStatus` has the tiles.
  static void begin(BattlePhotonCPUScript& near, BattlePhotonCPUScript& far);
  static Ref<VersusBattle> current();

  /// Frames for one choice.
  static inline int timeLimitCntMax = 3000;
  /// Before anything is reset for the end of the battle.
  static inline Signal<> onTurnEnded;

  /// The local player has to choose, and can.
  bool awaitsPlayer() const;
  void pushKansenEnd();

  void destroyed() override;

private:
  using Choice = ChoiceLog::Choice;
  struct Player {
    std::string id;
    Ref<BattlePhotonCPUScript> controller;
    std::shared_ptr<const ChoiceLog> history;
    Ref<BattleBaseScript> side;
    size_t played = 0;  // choices of the history
    Rolls rolls{};      // of this turn
    bool mustReplace = false;

    const Choice* next() const { return played < history->choices.size() ? &history->choices[played] : nullptr; }
  };

  /// Null for a spectator, and when the connection is lost.
  BattlePhotonCPUScript* own() const;
  void open();
  void step();
  /// False when there was none to play.
  bool playChoices();
  void checkPlayers();

  Choice take(Player& player);
  void bringIn(Player& player, int memberIndex);
  void replace(Player& player);
  void startTurn();
  void endTurn(bool isOver);
  void end(bool gaveUp);
  void leave();

  // VersusBattleScreen.cpp
  static void makeRoomForChat();
  /// The overlay that keeps the player from choosing; null when there is none.
  const char* waitingFor() const;
  bool hasChosen() const;
  void showWaiting();
  void countTime();
  [[noreturn]] void cutOff(const char* reason);
  void replayPresses();

  Player near_, far_;
  bool isTurnPlaying_ = false;
  int turnCnt_ = 0;
  int battleStartTimeCnt = 0, timeLimitCnt = timeLimitCntMax;
  int waitedFrames_ = 0;
  Ref<Text> battleTimeLimitText;
  bool isShowWinLoseChatMessage = true;
  bool isCutOff_ = false, hasLeft_ = false;
};
