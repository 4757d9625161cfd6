#pragma once

#include <optional>

#include "engine/Generator.h"
#include "model/BattleSide.h"

class ItemBase;

/// What happens in a turn. The side that acts is the user, the other one its target.
enum class BattleStep {
  Held,         // recoil or an ailment keeps the user from acting
  Hurt,         // an ailment has cost the user HP; then it acts
  Begins,       // it is about to do what it has chosen
  Hits,         // its move has done damage
  HasNoDamage,  // its move has done something else, or missed
  Recovers,
  TargetAiled,
  UserAiled,
  Settled,  // the move has left no ailment

  Falls,  // `fallen`
  Exp,    // the player's creature is about to get it
  LevelUp,
  Drop,
  Leaves,  // the opponent's fallen creature makes way for the next

  // The end of the turn
  Choice,  // whose creature has fallen sends in another one
  Won,
  Lost,
};

/// The turn of every battle: who acts, in which order, what an action does and what follows it. It knows nothing of
/// time. Whoever shows a battle asks for one step after the other, and takes as long over each as he likes:
///
///   mikata.mikoudou = true, mikata.skill = move;
///   turn.start();
///   while (const auto step = turn.next()) show(*step);
class BattleTurn {
public:
  BattleTurn(BattleSide& mikata, BattleSide& enemy) : mikata_(mikata), enemy_(enemy) {}
  BattleTurn(const BattleTurn&) = delete;
  BattleTurn& operator=(const BattleTurn&) = delete;

  /// Before the turn: another creature comes in. That is the side's action, unless it replaces a fallen one.
  void bringIn(BattleSide& side, const std::shared_ptr<CharaBase>& next);
  /// The sides with `mikoudou` will act.
  void start();
  /// Plays on to the next step. Empty after the end of the turn.
  std::optional<BattleStep> next();

  /// Of the last step.
  BattleSide& user() const { return *user_; }
  BattleSide& fallen() const { return *fallen_; }
  const ItemBase& drop() const { return *drop_; }

  /// Replaces a fallen creature of the opponent's; false when he has none left.
  bool sendNextEnemy();

private:
  using Steps = engine::Generator<BattleStep>;
  Steps play();
  Steps act(BattleSide& user, BattleSide& target);
  Steps fall(BattleSide& side);
  Steps replaceEnemy();
  BattleSide* first();
  BattleSide& other(const BattleSide& side) const { return &side == &mikata_ ? enemy_ : mikata_; }
  void enter(BattleSide& side, const std::shared_ptr<CharaBase>& next);

  BattleSide &mikata_, &enemy_;
  BattleSide *user_ = &mikata_, *fallen_ = &mikata_;
  std::shared_ptr<ItemBase> drop_;
  std::optional<Steps> steps_;
};
