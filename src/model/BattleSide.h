#pragma once

#include <memory>

class CharaBase;

/// The interface through which a move changes a side of the battle; the scene's side scripts implement it.
class BattleSide {
public:
  virtual ~BattleSide() = default;
  std::shared_ptr<CharaBase> chara;
  virtual void initChara() {}
  virtual void initHp() {}
  virtual void initExp() {}
};
