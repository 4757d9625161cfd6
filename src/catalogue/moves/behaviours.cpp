/*
 * Gives individual moves behaviour by overriding hooks of SkillBase that run at different points
 * of a use: before it, on a hit, on an evasion, while stat changes are worked out, and afterwards.
 * Some moves keep state in their own object, such as a copied record or a one-time power bonus,
 * while others change flags and counters on the characters. Moves that act alike share a base
 * struct. The list at the end names the concrete moves.
 */
#include <utility>

#include "catalogue/Catalogue.h"
#include "core/CommonFunc.h"
#include "core/status/Weather.h"
#include "model/ModelHooks.h"

namespace {

// Around a use

/// Set after `exec` has cleared the flag, so the charge lasts until the next move.
struct Skill00769 : SkillBase {
  void execAfterCustom(CharaBase& me, CharaBase&) override { me.kiaiFlg = true; }
};

/// Protects, unless it was also the previous move.
struct Skill00770 : SkillBase {
  void execAfterCustom(CharaBase& me, CharaBase&) override {
    // A second use in a row leaves the flag untouched.
    if (me.beforeSkillClassName != className) me.mamoriFlg = true;
  }
};

// Resets the user's whole move set, this move included. A copying move such as Skill00728 loses
// its copy here, since its initSkillCustom restores the original. PP is filled last, so the
// maximum is read from the reset move.
struct Skill00731 : SkillBase {
  void recoverBeforeCustom(CharaBase& me, CharaBase&) override {
    for (const auto& move : me.skills) {
      move->initSkill();
      move->initSkillCustom();
      move->pp = move->getEnhedPPMax();
    }
  }
};

/// After evading, the user strikes first and harder.
struct Skill01044 : SkillBase {
  void execCustomKaihi(CharaBase&, CharaBase&) override {
    ichijiSensei = true;
    ichijiPlusPower = 40;
  }
  // The bonus is spent by the first calculation: a power of 80 becomes 120, and the next call
  // gives 80 again. An extra call, say for a preview, would use it up.
  int64_t skillPowerCustom(int64_t skillPower, CharaBase&, CharaBase&) override {
    return skillPower + std::exchange(ichijiPlusPower, 0);
  }
};

struct HitAndSwitch : SkillBase {
  void execHpMotionAfterCustom(BattleSide& side, CharaBase& me, CharaBase& target) override {
    tonbogaeri(side, me, target);
  }
};
// Empty structs give each move its own type to list while sharing the behaviour.
struct Skill00886 : HitAndSwitch {};
struct Skill00895 : HitAndSwitch {};
struct Skill01069 : HitAndSwitch {};

/// The last of five moves of one event battle. Shows the red room once the player's whole side has fallen.
struct Skill10042 : SkillBase {
  void execAfterCustom(CharaBase& me, CharaBase& target) override {
    // Picks the player's side whichever side used the move; one living member is enough to stop.
    for (const auto& chara : (me.mikataFlg ? me : target).getMyBattleMember())
      if (chara->hp > 0) return;
    battle::sound("compute2");
    CommonFunc::createPrefab(World::find("Boad"), "Battle/Effect/Akaiheya");
    if (const auto chat = World::find("FieldChatBoad")) chat->setActive(false);
  }
};

// For whole sides

/// Passes a tenth of the user's strength and magic to the first living ally.
struct Skill00908 : SkillBase {
  void execCustomHitOnly(CharaBase& me, CharaBase&) override {
    // Both amounts are fixed before anything changes, so the ally gains exactly what the user
    // loses. With no other living ally, nothing is moved.
    const int64_t strength = rules::percentOf(me.getStr(), 10), magic = rules::percentOf(me.getMgc(), 10);
    for (const auto& ally : me.getMyBattleMember())
      if (ally->hp >= 1 && ally.get() != &me) {
        ally->str += strength;
        ally->mgc += magic;
        me.str -= strength;
        me.mgc -= magic;
        ally->parHead();
        me.parHead();
        return;
      }
  }
};

// Overwrites any ailment already present, and does not skip fallen members.
void infest(const CharaList& side) {
  for (const auto& chara : side) chara->ail = AIL_KISEI;
}
bool isInfested(const CharaList& side) {
  return std::any_of(side.begin(), side.end(), [](const auto& chara) { return chara->ail == AIL_KISEI; });
}
// Needs a carrier on both sides; then every member of both sides is infested. With carriers on one
// side only, nothing happens.
struct Skill01019 : SkillBase {
  void execCustomHitOnly(CharaBase& me, CharaBase& target) override {
    const CharaList &mine = me.getMyBattleMember(), &theirs = target.getMyBattleMember();
    if (!isInfested(mine) || !isInfested(theirs)) return;
    infest(mine);
    infest(theirs);
  }
};
struct Skill10060 : SkillBase {
  void execCustomHitOnly(CharaBase&, CharaBase& target) override { infest(target.getMyBattleMember()); }
};

// Copies

/// Copies the move last used against its holder, without its special behaviour, until the battle ends.
struct Skill00728 : SkillBase {
  // Must run before the first copy, or the saved values would be those of the copied move.
  void made() override {
    beforeCopyName = name;
    beforeCopySetsumei = setsumei;
    beforeCopySensei = sensei;
    beforeCopyKoukou = koukou;
  }
  void initSkillCustom() override {
    copyed = false;
    // Fields not named here take their defaults, which wipes the copied power and stat changes.
    // The two flags below are restored separately because become does not touch them.
    become({.skillPar = 1000, .setsumei = beforeCopySetsumei}, beforeCopyName);
    sensei = beforeCopySensei;
    koukou = beforeCopyKoukou;
  }
  void execBeforeCustom(CharaBase& me, CharaBase&) override {
    // Once a move is copied, later uses keep it until a reset. If nothing has hit the holder yet,
    // the move stays as it is.
    if (copyed || !me.beforeHiUseSkill) return;
    copyed = true;
    become(*me.beforeHiUseSkill, me.beforeHiUseSkill->name);
  }

private:
  void become(const SkillData& other, Name itsName) {
    name = itsName;
    // Two loops are needed because a braced list of member pointers must have a single type. A
    // field missing from both lists is not copied.
    for (const auto field : {&SkillData::skillPar, &SkillData::ele, &SkillData::phy, &SkillData::fluctPar,
                             &SkillData::effectPar, &SkillData::effectType})
      this->*field = other.*field;
    for (const auto field : {&SkillData::power, &SkillData::fluctMyStr, &SkillData::fluctMyDef, &SkillData::fluctMySpd,
                             &SkillData::fluctMyMgc, &SkillData::fluctMyMdf, &SkillData::fluctMyHit,
                             &SkillData::fluctMyAve, &SkillData::fluctTargetStr, &SkillData::fluctTargetDef,
                             &SkillData::fluctTargetSpd, &SkillData::fluctTargetMgc, &SkillData::fluctTargetMdf,
                             &SkillData::fluctTargetHit, &SkillData::fluctTargetAve})
      this->*field = other.*field;
    setsumei = other.setsumei;
  }
};
struct Skill00729 : Skill00728 {};
struct Skill00730 : Skill00728 {};
struct Skill00751 : Skill00728 {};

// Changes that differ from use to use

struct Skill00380 : SkillBase {
  void customFluct(CharaBase&, CharaBase&) override {
    const int weather = CommonStatus::getWeather();
    const bool strong = weather == CommonStatus::WEATHER_TOPPU || weather == CommonStatus::WEATHER_HUBUKI ||
                        weather == CommonStatus::WEATHER_JIHUBUKI;
    // Set on every use, so 100 from a storm does not linger once the weather changes.
    fluctMySpd = strong ? 100 : 30;
  }
};

/// Counts towards its user's transformation. Between uses the record holds its base values.
struct Hensin : SkillBase {
  // Omitted stats are 0, so an empty value means no change at all.
  struct Changes {
    int64_t str = 0, def = 0, spd = 0, mgc = 0, mdf = 0, targetStr = 0;
  };
  virtual Changes changes(CharaBase& me) = 0;

  void made() override { own_ = {fluctMyStr, fluctMyDef, fluctMySpd, fluctMyMgc, fluctMyMdf, fluctTargetStr}; }
  void customFluct(CharaBase& me, CharaBase&) override {
    // Counted before changes is called, so the comparison includes the current use.
    me.hensin1Cnt++;
    put(changes(me));
  }
  void fluctApplyEndExec(CharaBase&, CharaBase&) override { put(own_); }

protected:
  /// Only the use that completes the transformation is strong.
  static Changes either(CharaBase& me, const Changes& strong, const Changes& weak) {
    // With a maximum of 3 and a count starting at 0, Skill00463 gives 25, 25, then 150. Equality
    // means a fourth use would be weak again.
    return me.hensin1Cnt == me.hensin1CntMax ? strong : weak;
  }

private:
  // Writes all six fields, zeros included, so no base value leaks into a use.
  void put(const Changes& c) {
    fluctMyStr = c.str;
    fluctMyDef = c.def;
    fluctMySpd = c.spd;
    fluctMyMgc = c.mgc;
    fluctMyMdf = c.mdf;
    fluctTargetStr = c.targetStr;
  }
  Changes own_;
};
struct Skill00463 : Hensin {
  Changes changes(CharaBase& me) override { return either(me, {.str = 150}, {.str = 25}); }
};
struct Skill00550 : Hensin {
  Changes changes(CharaBase& me) override {
    // The second counter takes precedence. With maximums of 2 and 4, both from 0, strength rises
    // by 10, 20, 10, then 80.
    if (++me.hensin2Cnt == me.hensin2CntMax) return {.str = 80, .def = 50, .spd = 80, .mgc = 50, .mdf = 50};
    return either(me, {.str = 20, .spd = 20}, {.str = 10, .spd = 10});
  }
};
struct Skill00718 : Hensin {
  Changes changes(CharaBase& me) override { return either(me, {.def = -40, .mgc = 80}, {.def = -10, .mgc = 20}); }
};
struct Skill00761 : Hensin {
  Changes changes(CharaBase& me) override { return either(me, {.str = 50, .spd = 100}, {}); }
};
struct Skill10031 : Hensin {
  Changes changes(CharaBase& me) override { return either(me, {.str = 80, .mgc = 80}, {.str = 25, .mgc = 25}); }
};
struct Skill10047 : Hensin {
  Changes changes(CharaBase& me) override { return either(me, {.str = 100, .targetStr = -25}, {}); }
};

// Hensin and HitAndSwitch are left out as shared bases; Hensin is abstract and could not be
// created.
const Behaviours<Skill00380, Skill00463, Skill00550, Skill00718, Skill00728, Skill00729, Skill00730, Skill00731,
                 Skill00751, Skill00761, Skill00769, Skill00770, Skill00886, Skill00895, Skill00908, Skill01019,
                 Skill01044, Skill01069, Skill10031, Skill10042, Skill10047, Skill10060>
    listed;

}  // namespace
