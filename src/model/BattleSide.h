#pragma once

#include <memory>

class CharaBase;
class SkillBase;

/// One side of a battle for the rules; the scene's side scripts derive from it to show each change.
class BattleSide {
public:
  virtual ~BattleSide() = default;
  std::shared_ptr<CharaBase> chara;
  /// Still has to act in this turn.
  bool mikoudou = false;
  /// What it does then. Without one, the opponent chooses by himself, and the player has already used an item.
  std::shared_ptr<SkillBase> skill;

  virtual void initChara() {}
  virtual void initHp() {}
  virtual void initExp() {}
};
