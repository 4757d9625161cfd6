#pragma once

#include <functional>

#include "core/SceneChanger.h"

class BattleBaseScript;
class BattleWazaButtonScript;
class IrekaeCharaButtonScript;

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

  // Online versus battles; empty until that layer fills them.
  std::function<void(BattleCtrl ctrl, int index)> setCtrl;
  /// Called for each side every frame; false skips the rest of its frame.
  std::function<bool(BattleBaseScript& side)> onlineStep;
  /// A chosen move or creature waits for the other player and is executed then.
  std::function<void(BattleWazaButtonScript&)> wazaChosen;
  std::function<void(IrekaeCharaButtonScript&)> irekaeChosen;
  std::function<void(BattleBaseScript& side, bool mikataFell)> turnEnded;
  std::function<void()> battleEnded;
};
inline BattleHooks battleHooks;

/// How the last battle in the arena ended.
inline bool togijoWin = false;
