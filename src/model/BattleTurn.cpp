/*
 * Runs a turn as a generator that stops at each step, so a caller can show it before the rules go
 * on. The caller sets mikoudou and skill on the sides, calls start() and drains next(); play()
 * picks the order and hands over to act(), fall() and replaceEnemy(), whose steps join the same
 * stream. What changes before a co_yield is visible at that step; what follows waits until the
 * next step is asked for.
 */
#include "model/BattleTurn.h"

#include "core/status/Battle.h"
#include "core/status/Weather.h"
#include "engine/Numbers.h"
#include "model/BattleFunc.h"
#include "model/CharaBase.h"

namespace {

bool isDown(const BattleSide& side) { return side.chara->hp < 1; }

bool anyStands(const BattleSide& side) { return std::ranges::any_of(side.chara->getMyBattleMember(), isStanding); }

/// Those without a test never keep a creature from acting.
bool isTested(int ail) { return ail != AIL_NONE && ail != AIL_HUIN; }
bool holds(int ail) { return ail == AIL_MAHI || ail == AIL_SEKIKA || ail == AIL_HAIJIN || ail == AIL_TOJIKOME; }

/// The opponent's choice, when nobody plays him.
std::shared_ptr<SkillBase> anyMove(const CharaBase& chara) {
  // lastResort() is null only if a menu move has PP, so the list below keeps at least one entry to
  // draw from.
  if (const auto only = BattleFunc::lastResort(chara)) return only;
  auto moves = BattleFunc::menuMoves(chara);
  std::erase_if(moves, [](const auto& move) { return move->pp < 1; });
  return moves[size_t(random::range(0, int(moves.size())))];
}

}  // namespace

// Who stands on the stage

void BattleTurn::enter(BattleSide& side, const std::shared_ptr<CharaBase>& next) {
  // Has to happen before side.chara is replaced, because the box is read from the creature that
  // leaves.
  next->taisenGraphicBox = side.chara->taisenGraphicBox;
  side.chara = next;
  side.initChara();
}

void BattleTurn::bringIn(BattleSide& side, const std::shared_ptr<CharaBase>& next) {
  // Read before enter(), after which it would test the newcomer. Replacing the player's fallen
  // creature costs no weather turn here, because play() counts it before Choice.
  const bool isAction = !isDown(side);
  enter(side, next);
  if (isAction) CommonStatus::weatherTurnCheck();
}

bool BattleTurn::sendNextEnemy() {
  const CharaList& all = enemy_.chara->getMyBattleMember();
  const auto next = std::ranges::find_if(all, isStanding);
  if (next == all.end()) return false;
  enemy_.skill = nullptr;
  enter(enemy_, *next);
  return true;
}

// The turn

void BattleTurn::start() { steps_.emplace(play()); }
std::optional<BattleStep> BattleTurn::next() { return steps_ ? steps_->next() : std::nullopt; }

BattleSide* BattleTurn::first() {
  if (!mikata_.mikoudou) return enemy_.mikoudou ? &enemy_ : nullptr;
  if (!enemy_.mikoudou) return &mikata_;
  // Chosen before the order is settled, because the move's priority counts in it.
  if (!enemy_.skill) enemy_.skill = anyMove(*enemy_.chara);
  return BattleFunc::checkSenkou(*mikata_.chara, *enemy_.chara, mikata_.skill.get(), enemy_.skill.get()) ? &mikata_
                                                                                                         : &enemy_;
}

BattleTurn::Steps BattleTurn::play() {
  // Between two players each chooses who replaces his fallen creature.
  const bool isOnline = CommonStatus::onlineFlg;
  for (BattleSide* acting = first(); acting;) {
    BattleSide &user = *acting, &target = other(user);
    user_ = &user;
    if (&user == &enemy_ && isDown(enemy_) && !isOnline) {
      co_yield replaceEnemy();
      // Still down means that nobody was left and Won is already out, so no Choice may follow.
      if (isDown(enemy_)) co_return;
    }
    if (&user == &enemy_ && !user.skill) user.skill = anyMove(*user.chara);

    togijoCnt.battleTurnCnt++;
    if (user.skill) {
      co_yield act(user, target);
      if (isDown(target)) co_yield fall(target);
    }
    user.mikoudou = false;
    CommonStatus::weatherTurnCheck();

    // An opponent's creature that fell by its own move stays until it is hit or would act.
    if (&user == &mikata_ && isDown(enemy_) && !isOnline) {
      co_yield replaceEnemy();
      if (isDown(enemy_)) co_return;
      // Drops the opponent's pending action, so this newcomer doesn't act in the turn it comes in.
      // One brought in at the top of the loop does.
      break;
    }
    acting = target.mikoudou && !isDown(target) ? &target : nullptr;
  }

  mikata_.mikoudou = enemy_.mikoudou = false;
  if (!anyStands(mikata_)) {
    co_yield BattleStep::Lost;
  } else if (isOnline && !anyStands(enemy_)) {
    co_yield BattleStep::Won;
  } else {
    for (const BattleSide* side : {&mikata_, &enemy_})
      if (isDown(*side) && (isOnline || side == &mikata_)) CommonStatus::weatherTurnCheck();
    co_yield BattleStep::Choice;
  }
}

BattleTurn::Steps BattleTurn::replaceEnemy() {
  co_yield BattleStep::Leaves;
  if (!sendNextEnemy()) co_yield BattleStep::Won;
}

BattleTurn::Steps BattleTurn::act(BattleSide& user, BattleSide& target) {
  CharaBase& actor = *user.chara;
  if (!user.skill->itemFlg) {
    if (actor.handou) {
      co_yield BattleStep::Held;
      // Cleared after the step, so the flag still tells the caller why the creature was held. Its
      // ailment isn't tested in this case.
      actor.handou = false;
      co_return;
    }
    if (isTested(actor.ail) && !actor.ailCheck()) {
      // ailCheck() returns false for both outcomes. A held creature loses its action, while a hurt
      // one goes on to its move: with 80 maximum HP, AIL_DOKU takes 8 first.
      co_yield holds(actor.ail) ? BattleStep::Held : BattleStep::Hurt;
      if (holds(actor.ail)) co_return;
      if (isDown(user)) {
        co_yield fall(user);
        co_return;
      }
    }
  }
  co_yield BattleStep::Begins;

  // The move may switch its user out.
  const auto move = user.skill;
  // Copies keep the move and both creatures alive if a switch replaces them. effect() below reads
  // the sides anew, so it gets whoever stands there by then.
  const auto me = user.chara, foe = target.chara;
  if (move->skillType == SKILL_TYPE_RECOVER) {
    move->recover(*me, *foe);
    co_yield BattleStep::Recovers;
  } else {
    const bool hits = move->exec(*me, *foe);
    if (hits) move->execHpMotionAfterCustom(user, *me, *foe);
    co_yield hits ? BattleStep::Hits : BattleStep::HasNoDamage;
    if (move->effect(*user.chara, *target.chara)) {
      co_yield BattleStep::TargetAiled;
      if (move->effectForMe(*user.chara, *target.chara)) co_yield BattleStep::UserAiled;
      co_return;
    }
  }
  co_yield BattleStep::Settled;
  // An opponent who acts second thinks again.
  if (&user == &mikata_ && !CommonStatus::onlineFlg) enemy_.skill = nullptr;
}

BattleTurn::Steps BattleTurn::fall(BattleSide& side) {
  fallen_ = &side;
  if (&side == &mikata_) togijoCnt.mikataDeathCnt++;
  co_yield BattleStep::Falls;
  if (&side == &mikata_ || CommonStatus::onlineFlg) co_return;
  // For the player's active creature, whoever landed the last hit.
  co_yield BattleStep::Exp;
  if (mikata_.chara->addExp(enemy_.chara->getEnemyExp())) co_yield BattleStep::LevelUp;
  if (CommonStatus::battleMode != CommonStatus::BATTLE_MODE_YASEI) co_return;
  drop_ = enemy_.chara->dropItemCheck();
  if (drop_) co_yield BattleStep::Drop;
}
