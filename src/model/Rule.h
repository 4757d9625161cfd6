#pragma once

#include <cstdint>
#include <initializer_list>
#include <type_traits>

#include "model/Name.h"

class CharaBase;
class SkillBase;

/// The points at which abilities, items and moves can act. `catalogue/Catalogue.h` maps them to each record's
/// operations.
enum class Hook : uint8_t {
  // Hooks that modify a number.
  Power,
  HiPower,
  Attack,
  Defence,
  Hit,
  HiHit,
  Damage,
  EleDamage,
  LastDamage,
  HiDamage,
  Tasuki,
  KyusyoDamage,
  HiKyusyo,
  HiMirror,
  AttackEle,
  HiAttackEle,
  Cost,
  // Hooks that allow or refuse.
  HiPaint,
  HiEffect,
  HiFluct,
  HiIchigeki,
  HiWeather,
  HiKyusyu,
  ItemView,
  Sensei,
  MyIrekaeBlock,
  TargetIrekaeBlock,
  RecoverLimit,
  UdewaLimit,
  // Something happens.
  StartMe,
  StartTeam,
  StartFoes,
  StartFirstFoe,
  BeforeHit,
  HiBeforeHit,
  OnHit,
  AfterHit,
  HiAfterHit,
  AfterExec,
  Recover,
  DamageAfter,
  Paint,
  Portion,
  ItemUse,
};

/// What a rule can look at and change.
struct Act {
  CharaBase& me;        // holds the ability or the item, or uses the move
  CharaBase& target;    // the other creature
  SkillBase& skill;     // the move that is running
  bool silent = false;  // suppresses the message this time; a change may set it
};

template <class F, class... A>
concept Lambda = std::is_empty_v<F> && std::is_default_constructible_v<F> && std::is_invocable_v<F, A...>;

/// A condition: one of the named ones, or a lambda `[](const Act& a) { return ...; }`. Join up to three by &&.
class Test {
public:
  using Holds = bool (*)(const Act&, int64_t number, Name text);
  constexpr Test(Holds holds, int64_t number = 0, Name text = {}) : one_{{holds, number, text, false}}, count_(1) {}
  template <Lambda<const Act&> F>
  constexpr Test(F) : Test([](const Act& act, int64_t, Name) -> bool { return F{}(act); }) {}

  constexpr Test operator!() const {
    if (count_ > 1) throw "only a single condition can be turned round";
    Test result = *this;
    result.one_[0].inverted = !result.one_[0].inverted;
    return result;
  }
  /// More than three don't compile.
  friend constexpr Test operator&&(const Test& a, const Test& b) {
    Test result = a;
    for (int i = 0; i < b.count_; i++) result.one_[result.count_++] = b.one_[i];
    return result;
  }

  bool operator()(const Act& act) const {
    for (int i = 0; i < count_; i++)
      if (one_[i].holds(act, one_[i].number, one_[i].text) == one_[i].inverted) return false;
    return true;
  }

private:
  struct One {
    Holds holds = nullptr;
    int64_t number = 0;
    Name text;
    bool inverted = false;
  };
  One one_[3];
  int count_;
};

/// What a rule does: one of the named changes, or a lambda `[](Act& a, int64_t value) { return ...; }`, or
/// `[](Act& a) { ...; }` which leaves the value as it is.
class Change {
public:
  using Apply = int64_t (*)(Act&, int64_t value, int64_t a, int64_t b);
  constexpr Change(Apply apply, int64_t a = 0, int64_t b = 0) : apply_(apply), a_(a), b_(b) {}
  template <Lambda<Act&, int64_t> F>
  constexpr Change(F) : Change([](Act& act, int64_t value, int64_t, int64_t) -> int64_t { return F{}(act, value); }) {}
  template <Lambda<Act&> F>
  constexpr Change(F)
      : Change([](Act& act, int64_t value, int64_t, int64_t) -> int64_t {
          F{}(act);
          return value;
        }) {}
  int64_t operator()(Act& act, int64_t value) const { return apply_(act, value, a_, b_); }

private:
  Apply apply_;
  int64_t a_, b_;
};

/// One line of behaviour inside a row. In an ability the order is always: gate, shield test, condition, change,
/// message.
struct Rule {
  Hook hook;
  Test when;
  Change change;
  bool shielded = false;  // gives way to attackers and moves that break shields
  bool quiet = false;     // acts without its message
  bool always = false;    // acts even where the ability can't
  uint8_t times = 0;      // at most so often in a battle; 0: without limit

  constexpr Rule shield() const { return with(&Rule::shielded); }
  constexpr Rule silent() const { return with(&Rule::quiet); }
  constexpr Rule ungated() const { return with(&Rule::always); }
  constexpr Rule once() const { return upTo(1); }
  constexpr Rule upTo(uint8_t count) const {
    Rule result = *this;
    result.times = count;
    return result;
  }

private:
  constexpr Rule with(bool Rule::* flag) const {
    Rule result = *this;
    result.*flag = true;
    return result;
  }
};

/// The rules of one row.
class Rules {
public:
  Rules() = default;
  Rules(std::initializer_list<Rule> rules) : rules_(rules) {
    for (const Rule& rule : rules) hooks_ |= bit(rule.hook);
  }
  bool has(Hook hook) const { return hooks_ & bit(hook); }
  auto begin() const { return rules_.begin(); }
  auto end() const { return rules_.end(); }

private:
  static constexpr uint64_t bit(Hook hook) { return uint64_t(1) << int(hook); }
  std::initializer_list<Rule> rules_;
  uint64_t hooks_ = 0;
};
