/*
 * Holds one ability: values and rules from its catalogue row, state for the battle, and virtual
 * operations that take the owner as `me`. A derived class changes behaviour by overriding an
 * operation. The way to the row's rules is the private `ruled`, which starts `run` only for a hook
 * that has some. The flags `sakiyomi` and `zokuseiMukou` don't count alone: their getters also ask
 * the gate passiveCheck, so callers need the getters. `initPassiveStatusForSkillExec` has to come
 * before a move is executed, or the success message would stay marked as shown.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "model/Codes.h"
#include "model/Rule.h"

class ItemBase;

using CharaList = std::vector<std::shared_ptr<CharaBase>>;

// PassiveSkillBase inherits these fields, so an ability has its own copy and can change it without
// touching the row.
struct PassiveSkillData {
  int encountPlusPar = 0;
  bool myIrekaeIgnore = false;
  bool nigeashi = false;
  bool sakiyomi = false;
  bool huin = false;
  bool zokuseiMukou = false;
};

// A row copied by value still shares its rules: copying a std::initializer_list doesn't copy the
// elements.
struct PassiveSkillRow {
  Name className, name, setsumei;
  std::initializer_list<Rule> rules = {};
  PassiveSkillData data = {};
};

/// The one ability of a creature, which owns it. In every operation `me` is that creature.
class PassiveSkillBase : public PassiveSkillData {
public:
  /// Logs an error and returns null when no ability has that name.
  static std::unique_ptr<PassiveSkillBase> create(std::string_view className);

  PassiveSkillBase() = default;
  // A copy made through this base would lose the derived class and its overrides.
  PassiveSkillBase(const PassiveSkillBase&) = delete;
  PassiveSkillBase& operator=(const PassiveSkillBase&) = delete;
  // `create` hands out a pointer to the base; without a virtual destructor, deleting a derived
  // ability through it would be undefined.
  virtual ~PassiveSkillBase() = default;
  void fill(const PassiveSkillRow& row);

  Name className, nameVal, setsumeiVal;
  // A plain pointer that doesn't keep the creature alive; null until it is set.
  CharaBase* owner = nullptr;

  // In this battle.
  int64_t plusSkillPower = 0;
  int plusSkillPar = 0;
  int64_t plusHidamage = 0;
  int customCnt = 0;
  std::vector<Name> customStrList;
  std::vector<int> customIntList;
  bool viewedPassiveSuccessMessage = false;

  /// May change with the state of the owner.
  virtual Name name() const { return nameVal; }
  virtual Name setsumei() const { return setsumeiVal; }

  virtual bool myIrekaeBlock(CharaBase& me, CharaBase& target);
  virtual bool targetIrekaeBlock(CharaBase& me, CharaBase& target);
  virtual bool getSensei(CharaBase& me, CharaBase& target);
  virtual void initPassiveStatusCustom(CharaBase& /*me*/) {}
  virtual void battleStartApply(CharaBase& me, const CharaList& member, const CharaList& enemyMember);
  virtual void hitBeforeCustom(CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual void hiHitBeforeCustom(CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual void hitAfterCustom(CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual void hiHitAfterCustom(CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual int64_t attackValueCustom(int64_t attackValue, CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual int64_t targetDefValueCustom(int64_t defValue, CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual int64_t skillPowerCustom(int64_t power, CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual int64_t hiPowerCustomBefore(int64_t skillPower, CharaBase& me, CharaBase& target, SkillBase& skill);
  // `ruled` works in whole numbers: a float handed to it is cut, 79.5 to 79, even where no rule
  // changes it.
  virtual float hitParCustomAfter(float par, CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual float hiHitParCustom(float par, CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual void skillExecAfterCustom(CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual int64_t kyusyoDamageCustom(int64_t damage, CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual int64_t hidamageCustom(int64_t damage, CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual int64_t lastDamageCustom(int64_t damage, CharaBase& me, CharaBase& target, SkillBase& skill);

  // False refuses what the opponent's move or items would do to the owner.
  virtual bool hiPaintCustom(CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual bool hiEffectCustom(CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual bool hiIchigekiCustom(CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual bool hiFluctCustom(CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual bool hiWeather(CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual bool itemEffectView();
  virtual void itemUseCustom(CharaBase& me, ItemBase& item);
  // `damage` comes by reference, so an override can change the caller's amount besides giving its
  // answer.
  virtual bool hiKyusyuCustom(CharaBase& me, CharaBase& target, SkillBase& skill, int64_t& damage);
  virtual int64_t hiDamageMirror(int64_t damage, CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual int itemMaxCostCustom(CharaBase& me, int maxCost);

  /// The gate: may the ability of `me` act against `target`?
  static bool passiveCheck(const CharaBase& me, const CharaBase& target);
  /// False when an item or the move of the attacker `target` breaks through; shows the item.
  static bool shieldBreakCheck(CharaBase& me, CharaBase& target, SkillBase& skill);
  /// Once in each execution of a move.
  void viewPassiveSuccessMessage(CharaBase& chara);
  bool getSakiyomi(const CharaBase& me, const CharaBase& target) const { return sakiyomi && passiveCheck(me, target); }
  bool getHuin(const CharaBase& me) const;
  bool getZokuseiMukou(const CharaBase& me, const CharaBase& target) const {
    return zokuseiMukou && passiveCheck(me, target);
  }

  void initPassiveStatus(CharaBase& me);
  // Clears only the message flag; what is kept for the battle, such as customCnt, stays.
  void initPassiveStatusForSkillExec() { viewedPassiveSuccessMessage = false; }

private:
  // Without a move `skill` is null. Act holds the move by reference, so `run` must not dereference
  // a null one to build it.
  int64_t ruled(Hook hook, int64_t value, CharaBase& me, CharaBase& target, SkillBase* skill = nullptr) {
    return rules_.has(hook) ? run(hook, value, me, target, skill) : value;
  }
  int64_t run(Hook hook, int64_t value, CharaBase& me, CharaBase& target, SkillBase* skill);

  // Refers to the row's rules without owning them, so the row has to outlive the ability.
  Rules rules_;
};
