#pragma once

#include <functional>

#include "core/SceneChanger.h"

class BattleBaseScript;
class BattleWazaButtonScript;
class IrekaeCharaButtonScript;

/// The presses of a versus battle, as the other player's device and spectators hear of them.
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

/// What battles ask of the floors above them, which fill this at the start.
struct BattleHooks {
  // The field beneath a battle.
  /// Hands control back to the player.
  std::function<void()> battleReturn = [] {};
  /// The field's own music again.
  std::function<void()> updateBGM = [] {};
  /// Keeps the party of a side story.
  std::function<void()> SaveAnotherStoryMember = [] {};
  /// The climb through the crystal tower is over.
  std::function<void()> EndTower = [] { SceneChanger::goSceneNoPositionSave("Bouken"); };

  /// Lets the status screen that was opened leaf through the party of the battle.
  std::function<void(engine::GameObject& yousuBox)> browseMembers;

  // Versus battles over a room; nothing where nobody has filled them.
  std::function<void(BattleCtrl ctrl, int index)> setCtrl;
  /// Each side in each frame; false ends its frame.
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
