#pragma once

#include <memory>

class CharaBase;

/// One side of a battle as far as a move can change it; the scene's side scripts are these.
class BattleSide {
public:
  virtual ~BattleSide() = default;
  std::shared_ptr<CharaBase> chara;
  virtual void initChara() {}
  virtual void initHp() {}
  virtual void initExp() {}
};
