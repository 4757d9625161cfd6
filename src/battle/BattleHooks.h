#pragma once

#include <functional>

#include "core/SceneChanger.h"

/// Button presses of a versus battle, as sent to the opponent and to spectators.
enum BattleCtrl {
  CTRL_NONE,
  CTRL_PUSH_TATAKAU,
  CTRL_PUSH_TATAKAU_MODORU,
  CTRL_PUSH_WAZA,
  CTRL_PUSH_IREKAE,
  CTRL_PUSH_IREKAE_MODORU,
  CTRL_PUSH_IREKAE_CHARA,
  CTRL_PUSH_IREKAE_CHARA_DEATH,
  CTRL_PUSH_GIVE_UP,
  CTRL_PUSH_GIVE_UP_YES,
  CTRL_PUSH_GIVE_UP_NO,
  CTRL_PUSH_ITEM,
};

/// What battles need from higher layers, which fill these hooks at start-up.
struct BattleHooks {
  // The field beneath a battle.
  /// Stops the player and closes the encounter mask; then `battle::openOverField` follows.
  std::function<void()> coverField = [] {};
  /// Hands control back to the player.
  std::function<void()> battleReturn = [] {};
  /// Restarts the field's music.
  std::function<void()> updateBGM = [] {};
  /// Saves the party of a side story.
  std::function<void()> SaveAnotherStoryMember = [] {};
  /// Ends the crystal tower run.
  std::function<void()> EndTower = [] { SceneChanger::goSceneNoPositionSave("Bouken"); };

  /// Lets the opened status screen page through the battle party.
  std::function<void(engine::GameObject& yousuBox)> browseMembers;

  // Online versus battles, for which versus/duel/VersusBattle.h starts each turn. Called only while `onlineFlg` is set.
  /// A button was pressed. A chosen move or creature does nothing more until the other player has chosen too.
  std::function<void(BattleCtrl ctrl, int index)> setCtrl = [](BattleCtrl, int) {};
  /// Every frame, before the sides play their actions.
  std::function<void()> onlineStep = [] {};
  /// Both players choose again, unless the battle is over.
  std::function<void(bool isOver)> turnEnded = [](bool) {};
  std::function<void(bool gaveUp)> battleEnded = [](bool) {};
};
inline BattleHooks battleHooks;

namespace battle {
/// Tells the other devices of a press, if the battle is online.
void report(BattleCtrl ctrl, int index = 0);
}  // namespace battle

/// How the last battle in the arena ended.
inline bool togijoWin = false;
