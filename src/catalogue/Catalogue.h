#pragma once

#include <cstddef>
#include <span>
#include <string_view>
#include <vector>

#include "catalogue/Rules.h"
#include "model/CharaBase.h"

// HOW AN ENTRY IS WRITTEN
//
// A row is constant data: the class name, the name, then the record's fields by their own names, in the order in which
// `SkillData`, `ItemData`, `CharaData` and `PassiveSkillData` declare them. What is left out has the default. A file of
// rows ends by listing them:
//
//   constexpr SkillRow rows[] = {
//       {"Skill00003", "ひざげり", {.power = 50, .skillPar = 80, .ppMax = 15, .phy = PHY_BUTSURI,
//                                   .effectType = EFFECT_TYPE_MAHI, .effectPar = 30}},
//   };
//   const Rows<SkillRow> listed(rows);
//
// Not written, since it follows: `pp` (full), `zukanNo`, `saveGroup` (from the number, but for the few that break the
// rule). Items of which there are many alike have a form in items/Forms.h: `rom`, `music`, `material`. `iphoneName` is
// the name on iPhones. Files of rows switch clang-format off: an entry a line, its rules on lines of their own.
//
// RULES describe an entry's special behaviour in its row: a trigger, a condition and an effect.
//
//   {"PassiveSkill00112", "熊の爪", "…", {power(ele(ELE_BEAST) && physical, add(20))}},
//   {"PassiveSkill00062", "頑丈", "…", {hidamage(atLeastHalfHp, percent(70)).shield()}},
//
// - Several rules of one trigger act one after the other on the running value.
// - Join up to three conditions by &&, negate one by !. A lambda covers what Rules.h has no word for:
//     power([](const Act& a) { return a.me.isAllPar100(); }, add(5))
//     hidamage(always, [](Act& a, int64_t damage) { return std::min(damage, a.me.hp - 1); })
//   A lambda without the value, `[](Act& a) { ... }`, leaves it as it is. `a.silent = true` keeps the message back.
// - `.shield()` gives way to what breaks shields, `.silent()` shows no message, `.once()` and `.upTo(n)` count per
//   battle, `.ungated()` acts even where abilities can't.
// - Gate, shield test, condition, change, message: that order is built in. Moves have none but condition and change.
// - Conditions read the move's own values, never the running one. `me` is always the holder.
// - What many entries need and Rules.h lacks is added there.
//
//   trigger         in an ability           in an item                      in a move
//   power           skillPowerCustom        skillPowerCustomApply           skillPowerCustom
//   hiPower         hiPowerCustomBefore
//   attack          attackValueCustom       attackValueCustomApply          getAttackValue
//   defence         targetDefValueCustom    targetDefValueCustomApply       getDefValue
//   hit             hitParCustomAfter       skillParCustomApply             customHitValue
//   hiHit           hiHitParCustom
//   damage                                  damageCustomApply
//   eleDamage                               hiEleDamageValueCustomApply     hiDamageValueCustomApply
//   lastDamage      lastDamageCustom        addKoteiDamageCustomApply       lastDamageCustomApply
//   hidamage        hidamageCustom          hiLastDamageValueCustomApply
//   tasuki                                  hiTasukiCustom
//   kyusyoDamage    kyusyoDamageCustom      kyusyoDamageCustom
//   hiKyusyo                                hiKyusyoCustomApply
//   hiMirror        hiDamageMirror
//   attackEle                               attackEleCustom
//   hiAttackEle                             hiAttackEleCustom
//   itemCost        itemMaxCostCustom
//   beforeHit       hitBeforeCustom         initItemForSkillExecCustom      execBeforeCustom
//   hiBeforeHit     hiHitBeforeCustom
//   onHit                                   execCustomHitOnly               execCustomHitOnly
//   afterHit        hitAfterCustom          execCustomHitAfterOnly          execCustomHitAfter
//   hiAfterHit      hiHitAfterCustom
//   afterExec       skillExecAfterCustom                                    execAfterCustom
//   damageAfter                             damageAfterCustomApply
//   paint                                   paintCustomApply
//   portion                                 portionCustom
//   recover                                                                 recoverBeforeCustom
//   startMe         battleStartApply        battleStartApply
//   startTeam, startFoes, startFirstFoe: battleStartApply of an ability, once for each creature meant, which is `me`
//
//   With a condition only:
//   refused by an ability: hiPaint, hiEffect, hiFluct, hiIchigeki, hiWeather, hiKyusyu, itemView
//   claimed by an ability: sensei, myIrekaeBlock, targetIrekaeBlock
//   claimed by an item: guard (hiEffectTaseiJudgeCustomApply), recoverLimit, udewaLimit
//
// Titles, recipes, products and encounter tables have rows alone; their headers stand in the family's folder.
//
// CLASSES are for the few that need more: several operations that belong together, a state of their own, a text that
// changes. They bear the entry's name, derive from its record, override the record's operations, and stand in the
// family's files behaviours*.cpp. The row stays with the other rows and fills the object.
//
//   struct Skill00769 : SkillBase {
//     void execAfterCustom(CharaBase& me, CharaBase&) override { me.kiaiFlg = true; }
//   };
//   const Behaviours<Skill00769> listed;
//
// An ability's class asks the gate itself (`passiveCheck(me, target)`, then `shieldBreakCheck` where it defends) and
// shows its message itself (`viewPassiveSuccessMessage(me)`); an item's shows `viewItemEffectSuccessMessage(me)`.
//
// Chances come from `chance(n)` or the four `CommonStatus::get...RandomPar`, never from elsewhere: only those agree on
// both devices of a versus battle. Percentages go through `percentOf`. Diagnostic lines are left out.

/// Lists the rows of a file.
template <class Row>
struct Rows {
  explicit Rows(std::span<const Row> rows);
};

namespace catalogue {

/// The record that a row describes; where it is none of these, the row is read as it is.
template <class Row>
struct RecordOf {
  using Held = const Row*;
};
template <>
struct RecordOf<SkillRow> {
  using Record = SkillBase;
  using Held = std::shared_ptr<SkillBase>;
};
template <>
struct RecordOf<PassiveSkillRow> {
  using Record = PassiveSkillBase;
  using Held = std::unique_ptr<PassiveSkillBase>;
};
template <>
struct RecordOf<ItemRow> {
  using Record = ItemBase;
  using Held = std::shared_ptr<ItemBase>;
};
template <>
struct RecordOf<CharaRow> {
  using Record = CharaBase;
  using Held = std::shared_ptr<CharaBase>;
};

/// Sorted.
template <class Row>
std::vector<Name> classNames();
/// Null when no entry has that name.
template <class Row>
const Row* findRow(std::string_view className);
/// In the order in which their file lists them.
template <class Row>
std::vector<const Row*> allRows();

template <class Row>
void addBehaviour(std::string_view className, typename RecordOf<Row>::Held (*make)());

template <class T>
constexpr std::string_view plainName() {
  std::string_view name = __PRETTY_FUNCTION__;
  name = name.substr(name.find("T = ") + 4);
  name = name.substr(0, name.find_first_of(";]"));
  return name.substr(name.rfind(':') + 1);
}

template <class T>
struct Behaviour {
  Behaviour() {
    if constexpr (std::is_base_of_v<SkillBase, T>)
      add<SkillRow>();
    else if constexpr (std::is_base_of_v<PassiveSkillBase, T>)
      add<PassiveSkillRow>();
    else if constexpr (std::is_base_of_v<ItemBase, T>)
      add<ItemRow>();
    else
      add<CharaRow>();
  }
  template <class Row>
  void add() {
    using Held = typename RecordOf<Row>::Held;
    addBehaviour<Row>(plainName<T>(), []() -> Held {
      if constexpr (std::is_same_v<Held, std::unique_ptr<PassiveSkillBase>>)
        return std::make_unique<T>();
      else
        return std::make_shared<T>();
    });
  }
};

}  // namespace catalogue

/// Registers the classes of a file under their own names.
template <class... T>
struct Behaviours : catalogue::Behaviour<T>... {};
