/*
 * Plays a running battle to its end by pressing the buttons on the screen. Frames pass until the
 * battle asks for something; then one turn is spent on a drink, a switch or an attack, considered
 * in that order, or a reserve is sent in where the list for it is open. All choices rest on rough
 * damage estimates for both sides, corrected by a memory of moves that had no effect. A win is
 * printed as one line, while a defeat or a battle that doesn't end throws.
 */
#include "drive/play/Fight.h"

#include <ostream>

#include "battle/BattleEnemyScript.h"
#include "battle/BattleIrekae.h"
#include "battle/BattleItem.h"
#include "battle/BattleMenu.h"
#include "battle/BattleMikataScript.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "drive/play/Pressing.h"
#include "engine/Strings.h"
#include "model/Affinity.h"
#include "model/BattleFunc.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"

namespace {

using Creature = std::shared_ptr<CharaBase>;
using Move = std::shared_ptr<SkillBase>;

constexpr int mostTurns = 300;

// The element of a carried weapon replaces that of the move; the first weapon that has one
// decides.
int elementOf(const SkillBase& move, const CharaBase& user) {
  for (const auto& item : user.items)
    if (item->mochimonoType == MOCHIMONOTYPE_BUKI && item->ele != ELE_NOTHING) return item->ele;
  return move.ele;
}

/// An estimate from what the screens show. The real rules can't be asked, since they roll and change the creatures.
float damageOfHit(const SkillBase& move, const CharaBase& user, const CharaBase& target) {
  if (move.skillType != SKILL_TYPE_DAMAGE || move.pp < 1) return 0;
  const bool isPhysical = move.phy == PHY_BUTSURI;
  const float attack = float(isPhysical ? user.getStr() : user.getMgc());
  const float defence = std::max(float(isPhysical ? target.getDef() : target.getMdf()), 1.0f);
  // At level 50 the first factor is 20 + 10 = 30. With power 60, attack 80 and defence 60 that
  // makes 48, a move of the user's own element raises it to 60, and an affinity of 200 to 120.
  float damage = float(user.lv * 2 / 5 + 10) * float(move.power) * attack / defence / 50;
  if (move.ele == user.ele) damage *= 1.25f;
  return damage * float(affinity::ofElements(elementOf(move, user), target.ele)) / 100;
}

// Ignores misses and the HP left, unlike bestDamage: this is the worst that can happen, for
// deciding whether to heal.
float hardestHit(const CharaBase& user, const CharaBase& target) {
  float hardest = 0;
  for (const auto& move : user.getBattleSkills()) hardest = std::max(hardest, damageOfHit(*move, user, target));
  return hardest;
}

/// Misses count, and damage beyond the target's HP doesn't.
float expectedDamage(const SkillBase& move, const CharaBase& user, const CharaBase& target) {
  // An estimate of 120 against 40 HP left, with a skillPar of 90, is worth 36.
  return std::min(damageOfHit(move, user, target), float(target.hp)) * float(std::min(move.skillPar, 100)) / 100;
}

float bestDamage(const CharaBase& user, const CharaBase& target) {
  float best = 0;
  for (const auto& move : user.getBattleSkills()) best = std::max(best, expectedDamage(*move, user, target));
  return best;
}

/// How many times the creature could beat the foe before it falls itself.
float advantage(const CharaBase& mine, const CharaBase& foe) {
  // With 100 HP against blows of 25 he lasts 4 turns; dealing 30 a turn to a foe with 60 HP, he
  // could beat it 2 times. The lower bounds of 1 prevent a division by zero.
  const float turnsToFall = float(mine.hp) / std::max(bestDamage(foe, mine), 1.0f);
  return turnsToFall * bestDamage(mine, foe) / float(std::max<int64_t>(foe.hp, 1));
}

std::string describe(const CharaList& creatures) {
  std::vector<std::string> all;
  for (const Creature& one : creatures)
    if (one) all.push_back(fmt::format("{} Lv.{} {}/{}", std::string_view(one->name), one->lv, one->hp, one->maxHp));
  return text::join(all, ", ");
}

bool anyStands(const CharaList& creatures) { return std::ranges::any_of(creatures, isStanding); }

class Fighter {
public:
  explicit Fighter(GameDriver& driver) : driver_(driver) {}

  void play(std::ostream& out) {
    driver_.untilObject("BattleBox", 120);
    driver_.frames(1);
    // The lists are copied, but they hold shared pointers, so the HP read from them later is
    // current.
    party_ = *CommonStatus::charaBox->battleMember;
    const CharaList foes = *CommonStatus::charaBox->battleEnemys;
    const std::string opponents = describe(foes);
    bool isWon = false;
    std::string survivors;
    for (int waited = 0; CommonStatus::battleFlg; waited++) {
      // The end of the battle may restore either side.
      isWon = anyStands(party_) && !anyStands(foes);
      // Kept from the first frame in which one side is down, and not overwritten afterwards.
      if (survivors.empty() && (isWon || !anyStands(party_))) survivors = describe(isWon ? party_ : foes);
      // `waited` starts again with every action, so it limits only the time in which the battle
      // asks for nothing.
      if (turns_ > mostTurns || waited > GameDriver::patience)
        throw DriveError(fmt::format("the battle against {} does not end after {} turns", opponents, turns_));
      if (act()) waited = 0;
      driver_.frames(1);
    }
    if (!isWon)
      throw DriveError(fmt::format("the battle is lost after {} turns; the foes: {}", turns_,
                                   survivors.empty() ? opponents : survivors));
    out << fmt::format("won in {} turns against {}; the party: {}", turns_, opponents, survivors) << std::endl;
  }

private:
  static CharaBase& mine() { return *BattleSides::mikata()->chara; }
  static CharaBase& foe() { return *BattleSides::enemy()->chara; }

  /// False while the battle asks for nothing.
  bool act() {
    if (World::find("IrekaeList")) {
      sendIn(bestReserve());
      return true;
    }
    const auto attackButton = World::find("TatakauButton");
    if (!attackButton || !isTouchable(*attackButton)) return false;
    turns_++;
    // Comes before the choice, so that a failure just seen already counts in it.
    learnFromLastMove();
    if (const auto item = worthwhileDrink()) {
      drink(*item);
    } else if (const Creature reserve = bestReserve(); isWorthSwitching(reserve)) {
      pressNewest(driver_, "IrekaeButton");
      sendIn(reserve);
    } else {
      attack();
    }
    return true;
  }

  // Moves

  /// Abilities and equipment can make a move useless; one that did nothing is tried less.
  void learnFromLastMove() {
    // Only the same foe with no less HP than before is a failure; after a change of foe nothing
    // can be told. A miss counts too.
    if (last_.move && last_.foe.get() == &foe() && foe().hp >= last_.foeHp) failures_[{last_.move, last_.foe}]++;
    // Cleared, so that a turn spent on a drink or a switch isn't blamed on an older move.
    last_ = {};
  }

  float worth(const Move& move) {
    // Below every move that can still be used, even one that does no damage.
    if (move->pp < 1) return -1;
    float value = expectedDamage(*move, mine(), foe());
    if (move->handou) value /= 2;
    // The division is in whole numbers: one failure changes nothing, two halve the value, and four
    // leave a third.
    value /= float(1 + failures_[{move, BattleSides::enemy()->chara}] / 2);
    // Among moves that would end the fight alike, the one with the most uses left.
    return value + float(move->pp) / 1000;
  }

  void attack() {
    const auto moves = BattleFunc::menuMoves(mine());
    const auto best = std::ranges::max_element(moves, {}, [this](const Move& move) { return worth(move); });
    pressNewest(driver_, "TatakauButton");
    // Without any PP the button attacks at once.
    if (best == moves.end() || (*best)->pp < 1) return;
    // Noted before the button is pressed, while the foe's HP is still untouched.
    last_ = {*best, BattleSides::enemy()->chara, foe().hp};
    // The buttons count from 0 in the order of menuMoves, so the third move is "Waza2".
    pressNewest(driver_, fmt::format("Waza{}", best - moves.begin()));
  }

  // The party

  Creature bestReserve() const {
    // Stays empty when everyone but the active creature has fallen; callers have to allow for
    // that.
    Creature best;
    for (const Creature& one : party_)
      if (one->hp > 0 && one.get() != &mine() && (!best || advantage(*one, foe()) > advantage(*best, foe())))
        best = one;
    return best;
  }

  /// A switch gives the foe a free blow, so it is only for a creature that can hardly hurt it.
  static bool isWorthSwitching(const Creature& reserve) {
    constexpr float muchMore = 4;
    // Against an estimate of 10 for the active creature, 45 is enough and 40 is not. The reserve
    // must also be likely to win and be allowed to come in.
    return reserve && bestDamage(*reserve, foe()) > muchMore * bestDamage(mine(), foe()) &&
           advantage(*reserve, foe()) > 1 && BattleFunc::checkIrekae(mine(), foe(), *reserve);
  }

  void sendIn(const Creature& creature) {
    for (const auto& button : World::all<IrekaeCharaButtonScript>())
      if (button->chara == creature) return pressObject(driver_, button->object());
    throw DriveError("nobody can be sent into the battle");
  }

  // Items

  static int64_t healedBy(const ItemBase& item) {
    const SkillBase& effect = *item.skill;
    // `power` is either a percentage of the maximum or a plain amount. At 120 of 180 HP, 50
    // percent would be 90, but only the missing 60 count.
    const int64_t amount = effect.kaihukuIsMaxHpWariai ? mine().maxHp * effect.power / 100 : effect.power;
    return std::min(amount, mine().maxHp - mine().hp);
  }

  /// The smallest that gains turns, when the next blow could be the last and no reserve would win.
  std::shared_ptr<ItemBase> worthwhileDrink() const {
    // A battle from a file may come without a bag.
    if (!CommonStatus::itemBox || !World::find("ItemButton")->get<Button>()->interactable) return nullptr;
    CharaBase& me = mine();
    const float blow = hardestHit(foe(), me);
    // No drink is needed when he moves first and his best move should take at least nine tenths of
    // the foe's HP.
    const bool winsFirst = bestDamage(me, foe()) >= 0.9f * float(foe().hp) && me.getSpd() > foe().getSpd();
    const Creature reserve = bestReserve();
    // With a hardest blow of 40, drinking is considered only at 60 HP or less.
    if (float(me.hp) > 1.5f * blow || winsFirst || (reserve && advantage(*reserve, foe()) > 2)) return nullptr;
    std::shared_ptr<ItemBase> best;
    for (const auto& item : CommonStatus::itemBox->items) {
      const bool heals = item->battleUseOK && item->syouhiType == SYOUHI_TYPE_KAIHUKU && item->skill;
      // A drink costs a turn, in which the foe strikes again. For a blow of 40 it must therefore
      // restore more than 52, or nothing is gained.
      if (!heals || item->num < 1 || item->ailNoneUseCheck || float(healedBy(*item)) <= 1.3f * blow) continue;
      if (!best || healedBy(*item) < healedBy(*best)) best = item;
    }
    return best;
  }

  // Goes through three screens: the bag, the item's row and the choice of who gets it, which is
  // the creature now fighting. Each has to appear before its button can be pressed.
  void drink(const ItemBase& item) {
    pressNewest(driver_, "ItemButton");
    driver_.untilObject("UseButton", 10);
    for (const auto& row : World::all<BattleItemRecordScript>())
      if (row->item.get() == &item) pressObject(driver_, row->object().child("UseButton"));
    driver_.untilObject("BattleItemTargetRecord", 10);
    for (const auto& row : World::all<BattleItemTargetRecordScript>())
      if (row->targetChara.get() == &mine()) return pressObject(driver_, row->object().child("SelectButton"));
  }

  struct LastMove {
    Move move;
    Creature foe;
    int64_t foeHp = 0;
  };

  GameDriver& driver_;
  CharaList party_;
  int turns_ = 0;
  LastMove last_;
  // Counted for each pair of move and foe, so a move that fails against one keeps its full worth
  // against the next.
  std::map<std::pair<Move, Creature>, int> failures_;
};

}  // namespace

// Each battle gets a new Fighter, so no failures carry over from an earlier one.
void fight(GameDriver& driver, std::ostream& out) {
  if (!CommonStatus::battleFlg) throw DriveError("no battle is running in scene " + Scenes::active());
  Fighter(driver).play(out);
}
