#pragma once

#include "core/status/Battle.h"
#include "core/status/Weather.h"
#include "engine/Numbers.h"
#include "model/CharaBase.h"

/// The vocabulary of the rules in rows.
namespace rules {

using enum CommonStatus::Weather;

/// Stats that moves and abilities raise and lower; combine them with |.
enum Buff { STR = 1, DEF = 2, SPD = 4, MGC = 8, MDF = 16, HIT = 32, AVE = 64, FIVE = 31 };

inline int64_t percentOf(int64_t value, int64_t percent) {
  return engine::numbers::percentOf(float(value), float(percent));
}
/// The effective value in battle.
int64_t valueOf(const CharaBase& chara, Buff which);
void changeBuffs(CharaBase& chara, int64_t buffs, int64_t points, int64_t most);

namespace detail {
int64_t inflict(Act& act, int64_t value, int64_t ail, int64_t);
int64_t heal(Act& act, int64_t value, int64_t percent, int64_t);
int64_t strikeBack(Act& act, int64_t value, int64_t percent, int64_t);
int64_t drain(Act& act, int64_t value, int64_t, int64_t);
}  // namespace detail

// When

struct On {
  Hook hook;
  bool quiet = false, always = false;
  constexpr Rule operator()(Test when, Change change) const { return {hook, when, change, false, quiet, always}; }
};
inline constexpr On power{Hook::Power}, hiPower{Hook::HiPower}, attack{Hook::Attack}, defence{Hook::Defence};
inline constexpr On hit{Hook::Hit}, hiHit{Hook::HiHit};
inline constexpr On damage{Hook::Damage}, eleDamage{Hook::EleDamage}, lastDamage{Hook::LastDamage},
    hidamage{Hook::HiDamage}, tasuki{Hook::Tasuki}, kyusyoDamage{Hook::KyusyoDamage}, hiMirror{Hook::HiMirror};
inline constexpr On hiKyusyo{Hook::HiKyusyo}, attackEle{Hook::AttackEle}, hiAttackEle{Hook::HiAttackEle},
    itemCost{Hook::Cost, true, true};
inline constexpr On beforeHit{Hook::BeforeHit}, hiBeforeHit{Hook::HiBeforeHit}, onHit{Hook::OnHit},
    afterHit{Hook::AfterHit}, hiAfterHit{Hook::HiAfterHit}, afterExec{Hook::AfterExec}, recover{Hook::Recover},
    damageAfter{Hook::DamageAfter}, paint{Hook::Paint}, portion{Hook::Portion}, itemUse{Hook::ItemUse};
/// At the start of a battle `me` is in turn each creature meant, `target` the holder.
inline constexpr On startMe{Hook::StartMe, true, true}, startTeam{Hook::StartTeam, true, true},
    startFoes{Hook::StartFoes, true, true}, startFirstFoe{Hook::StartFirstFoe, true, true};

/// A rule's answer to a yes-or-no hook.
struct Answer {
  Hook hook;
  bool answer;
  bool quiet = false, always = false;
  constexpr Rule operator()(Test when) const {
    const Change change([](Act&, int64_t, int64_t answer, int64_t) { return answer; }, answer);
    return {hook, when, change, false, quiet, always};
  }
};
inline constexpr Answer hiPaint{Hook::HiPaint, false}, hiEffect{Hook::HiEffect, false}, hiFluct{Hook::HiFluct, false},
    hiIchigeki{Hook::HiIchigeki, false}, hiWeather{Hook::HiWeather, false}, hiKyusyu{Hook::HiKyusyu, false},
    itemView{Hook::ItemView, false, true, true};
inline constexpr Answer sensei{Hook::Sensei, true, true}, myIrekaeBlock{Hook::MyIrekaeBlock, true, true, true},
    targetIrekaeBlock{Hook::TargetIrekaeBlock, true, true, true}, guard{Hook::HiEffect, true},
    recoverLimit{Hook::RecoverLimit, true, true}, udewaLimit{Hook::UdewaLimit, true, true};

// If

template <class... A>
constexpr int64_t bits(A... numbers) {
  return ((int64_t(1) << int(numbers)) | ...);
}

inline constexpr Test always{[](const Act&) { return true; }};

// Tests on the running move's own values, before weapons and items modify them.
template <class... A>
constexpr Test ele(A... elements) {
  return {[](const Act& a, int64_t bits, Name) { return bool(bits >> a.skill.ele & 1); }, bits(elements...)};
}
inline constexpr Test physical{[](const Act& a) { return a.skill.phy == PHY_BUTSURI; }};
inline constexpr Test special{[](const Act& a) { return a.skill.phy == PHY_TOKUSYU; }};
inline constexpr Test explosive{[](const Act& a) { return a.skill.isBakuhatsu; }};
inline constexpr Test itemMove{[](const Act& a) { return a.skill.isItemSkill; }};
constexpr Test powerFrom(int64_t least) {
  return {[](const Act& a, int64_t least, Name) { return a.skill.power >= least; }, least};
}
constexpr Test move(Name className) {
  return {[](const Act& a, int64_t, Name className) { return a.skill.className == className; }, 0, className};
}
/// The ailment that the move inflicts.
template <class... A>
constexpr Test effectType(A... types) {
  return {[](const Act& a, int64_t bits, Name) { return bool(bits >> a.skill.effectType & 1); }, bits(types...)};
}

// The holder
inline constexpr Test fullHp{[](const Act& a) { return a.me.hp == a.me.maxHp; }};
/// At least, or at most, that percentage of its HP.
constexpr Test hpFrom(int percent) {
  return {[](const Act& a, int64_t percent, Name) { return a.me.hp >= percentOf(a.me.maxHp, percent); }, percent};
}
constexpr Test hpUpTo(int percent) {
  return {[](const Act& a, int64_t percent, Name) { return a.me.hp <= percentOf(a.me.maxHp, percent); }, percent};
}
constexpr Test hpBelow(int percent) {
  return {[](const Act& a, int64_t percent, Name) { return a.me.hp < percentOf(a.me.maxHp, percent); }, percent};
}
inline constexpr Test atLeastHalfHp = hpFrom(50), atMostHalfHp = hpUpTo(50);
inline constexpr Test ailing{[](const Act& a) { return a.me.ail != AIL_NONE; }};
inline constexpr Test debuffed{[](const Act& a) { return a.me.isDebuffed(); }};
inline constexpr Test faster{[](const Act& a) { return a.me.getSpd() > a.target.getSpd(); }};
inline constexpr Test slower{[](const Act& a) { return a.me.getSpd() < a.target.getSpd(); }};
inline constexpr Test fallen{[](const Act& a) { return a.me.hp <= 0; }};
inline constexpr Test food{[](const Act& a) { return a.me.isTabemono; }};
constexpr Test race(Name race) {
  return {[](const Act& a, int64_t, Name race) { return a.me.race == race; }, 0, race};
}
template <class... A>
constexpr Test meEle(A... elements) {
  return {[](const Act& a, int64_t bits, Name) { return bool(bits >> a.me.ele & 1); }, bits(elements...)};
}

// The other creature
inline constexpr Test targetAiling{[](const Act& a) { return a.target.ail != AIL_NONE; }};
inline constexpr Test targetFallen{[](const Act& a) { return a.target.hp <= 0; }};
inline constexpr Test targetFood{[](const Act& a) { return a.target.isTabemono; }};
constexpr Test targetRace(Name race) {
  return {[](const Act& a, int64_t, Name race) { return a.target.race == race; }, 0, race};
}
template <class... A>
constexpr Test targetEle(A... elements) {
  return {[](const Act& a, int64_t bits, Name) { return bool(bits >> a.target.ele & 1); }, bits(elements...)};
}

// The battle
template <class... A>
constexpr Test weather(A... weathers) {
  return {[](const Act&, int64_t bits, Name) { return bool(bits >> CommonStatus::getWeather() & 1); },
          bits(weathers...)};
}
inline constexpr Test windy{[](const Act&) { return CommonStatus::isKazegaTsuyoi(); }};
/// Draws the roll of the holder's ability.
constexpr Test chance(int percent) {
  return {[](const Act& a, int64_t percent, Name) {
            return CommonStatus::getHiPassiveSkillCustomRandomPar(a.me) <= percent;
          },
          percent};
}

// Effects on the value that the hook passes through

constexpr Change add(int64_t points) {
  return {[](Act&, int64_t value, int64_t points, int64_t) { return value + points; }, points};
}
/// Never below 0.
constexpr Change less(int64_t points) {
  return {[](Act&, int64_t value, int64_t points, int64_t) { return std::max<int64_t>(value - points, 0); }, points};
}
constexpr Change percent(int percent) {
  return {[](Act&, int64_t value, int64_t percent, int64_t) { return percentOf(value, percent); }, percent};
}
constexpr Change set(int64_t value) {
  return {[](Act&, int64_t, int64_t value, int64_t) { return value; }, value};
}
/// The hit heals.
inline constexpr Change absorbed{[](Act&, int64_t value) { return -value; }};
/// The mean of two of the user's effective stats.
constexpr Change halfOf(Buff a, Buff b) {
  return {[](Act& act, int64_t, int64_t a, int64_t b) {
            return percentOf(valueOf(act.me, Buff(a)) + valueOf(act.me, Buff(b)), 50);
          },
          a, b};
}

// Side effects that leave the value unchanged

/// Up to 500.
constexpr Change raise(int buffs, int64_t points) {
  return {[](Act& act, int64_t value, int64_t buffs, int64_t points) {
            changeBuffs(act.me, buffs, points, 500);
            return value;
          },
          buffs, points};
}
/// Does not clamp the result.
constexpr Change buff(int buffs, int64_t points) {
  return {[](Act& act, int64_t value, int64_t buffs, int64_t points) {
            changeBuffs(act.me, buffs, points, INT64_MAX);
            return value;
          },
          buffs, points};
}
constexpr Change buffTarget(int buffs, int64_t points) {
  return {[](Act& act, int64_t value, int64_t buffs, int64_t points) {
            changeBuffs(act.target, buffs, points, INT64_MAX);
            return value;
          },
          buffs, points};
}
/// Inflicts an ailment on the other creature; does nothing, silently, if it already has one.
constexpr Change inflict(int ail) { return {detail::inflict, ail}; }
/// Heals that percentage of the holder's maximum HP; the message appears only when the healing overflowed.
constexpr Change heal(int percent) { return {detail::heal, percent}; }
/// Heals that percentage of the maximum HP and raises stats, without clamping.
constexpr Change refresh(int percent, int buffs, int64_t points) {
  return {[](Act& act, int64_t value, int64_t percentAndBuffs, int64_t points) {
            act.me.hp += percentOf(act.me.maxHp, percentAndBuffs >> 8);
            changeBuffs(act.me, percentAndBuffs & 255, points, INT64_MAX);
            return value;
          },
          percent << 8 | buffs, points};
}
/// That percentage of the damage comes back to the attacker, who keeps 1 HP.
constexpr Change strikeBack(int percent) { return {detail::strikeBack, percent}; }
/// The user recovers half the damage, if the target's ability allows it.
inline constexpr Change drain{detail::drain};
/// Changes the target's element.
constexpr Change paintTarget(int ele) {
  return {[](Act& act, int64_t value, int64_t ele, int64_t) {
            act.target.ele = int(ele);
            return value;
          },
          ele};
}
/// Lasts that many actions.
constexpr Change setWeather(int weather, int turns) {
  return {[](Act&, int64_t value, int64_t weather, int64_t turns) {
            CommonStatus::setWeather(int(weather), int(turns));
            return value;
          },
          weather, turns};
}

// For moves

/// The target's ability allows its element to be changed.
inline constexpr Test paintable{
    [](const Act& a) { return a.target.passiveSkill->hiPaintCustom(a.target, a.me, a.skill); }};
constexpr Change times(int64_t factor) {
  return {[](Act&, int64_t value, int64_t factor, int64_t) { return value * factor; }, factor};
}

// For abilities

/// The holder's effective stat is higher than the other creature's.
constexpr Test above(Buff which) {
  return {[](const Act& a, int64_t which, Name) { return valueOf(a.me, Buff(which)) > valueOf(a.target, Buff(which)); },
          which};
}
constexpr Test holds(Name itemClassName) {
  return {[](const Act& a, int64_t, Name itemClassName) {
            return std::any_of(a.me.items.begin(), a.me.items.end(),
                               [&](const auto& item) { return item->className == itemClassName; });
          },
          0, itemClassName};
}
/// Like `buff`, then clamps all of the holder's stats.
constexpr Change buffWithin(int buffs, int64_t points) {
  return {[](Act& act, int64_t value, int64_t buffs, int64_t points) {
            changeBuffs(act.me, buffs, points, INT64_MAX);
            act.me.parHead();
            return value;
          },
          buffs, points};
}

// For items

/// Nothing that the other creature holds seals bracelets.
inline constexpr Test unsealed{[](const Act& a) { return ItemBase::udewaCheck(a.me, a.target, a.skill); }};
constexpr Test hasAbility(Name className) {
  return {[](const Act& a, int64_t, Name className) { return a.me.passiveSkill->className == className; }, 0,
          className};
}
/// The battle is a versus or test battle.
inline constexpr Test versus{[](const Act&) { return CommonStatus::UsableEnogu(); }};
/// One of the holder's side holds that item.
constexpr Test sideHolds(Name itemClassName) {
  return {[](const Act& a, int64_t, Name itemClassName) {
            for (const auto& chara : a.me.getMyBattleMember())
              for (const auto& item : chara->items)
                if (item->className == itemClassName) return true;
            return false;
          },
          0, itemClassName};
}
/// Gives the holder that ailment, replacing any other.
constexpr Change suffer(int ail) {
  return {[](Act& act, int64_t value, int64_t ail, int64_t) {
            act.me.ail = int(ail);
            return value;
          },
          ail};
}
/// Changes the holder's element.
constexpr Change become(int ele) {
  return {[](Act& act, int64_t value, int64_t ele, int64_t) {
            act.me.ele = int(ele);
            return value;
          },
          ele};
}

}  // namespace rules
