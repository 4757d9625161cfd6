/*
 * Gives seven abilities code of their own by overriding the hooks of PassiveSkillBase. Most hooks
 * ask passiveCheck first and leave the fight as it was when it says no. The abilities that change
 * shape set the holder's picture and raise its buffs through henkei, and those that act a limited
 * number of times count in customCnt. The structs are named once more in the type list of `listed`
 * at the end, which has to be kept in step with them.
 */
#include "catalogue/Catalogue.h"

using namespace rules;

namespace {

// Transformations

void henkei(CharaBase& me, int64_t points) { changeBuffs(me, FIVE, points, INT64_MAX); }

// Five hits that pass the check each move the picture one step on, from ぽろろ2 to ぽろろ6, and raise
// the buffs by 10 each time. From the sixth on nothing changes. The damage goes through untouched.
struct PassiveSkill00127 : PassiveSkillBase {
  void initPassiveStatusCustom(CharaBase& me) override { me.imagePathName = "ぽろろ"; }
  int64_t hidamageCustom(int64_t damage, CharaBase& me, CharaBase& target, SkillBase&) override {
    constexpr Name shapes[] = {"ぽろろ2", "ぽろろ3", "ぽろろ4", "ぽろろ5", "ぽろろ6"};
    // The count is tested first: it keeps shapes[customCnt] inside the array, and once the last
    // shape is reached passiveCheck isn't asked any more.
    if (customCnt < int(std::size(shapes)) && passiveCheck(me, target)) {
      me.imagePathName = shapes[customCnt++];
      henkei(me, 10);
    }
    return damage;
  }
};

/// The second hit makes it grow.
struct PassiveSkill00188 : PassiveSkillBase {
  void initPassiveStatusCustom(CharaBase& me) override { me.imagePathName = "ホモォ"; }
  int64_t hidamageCustom(int64_t damage, CharaBase& me, CharaBase& target, SkillBase&) override {
    // The counter goes up after the comparison, and only when the check passes. The first passing
    // hit compares 0, the second compares 1 and triggers, and later ones compare 2 and more, so
    // the change happens once.
    if (passiveCheck(me, target) && customCnt++ == 1) {
      me.imagePathName = "クイーンホモォ";
      henkei(me, 60);
      viewPassiveSuccessMessage(me);
    }
    return damage;
  }
};

// There is no counter here: each item use calls henkei with 20 again, while the picture stays the
// same after the first.
struct PassiveSkill00232 : PassiveSkillBase {
  void initPassiveStatusCustom(CharaBase& me) override { me.imagePathName = "ウマギコ"; }
  void itemUseCustom(CharaBase& me, ItemBase&) override {
    me.imagePathName = "ウマギコ2";
    henkei(me, 20);
  }
};

/// Survives a knock-out twice by splitting. A move of power 100 or more always knocks it out.
struct PassiveSkill00248 : PassiveSkillBase {
  void battleStartApply(CharaBase& me, const CharaList&, const CharaList&) override { me.imagePathName = "プラナリア"; }
  void hiHitAfterCustom(CharaBase& me, CharaBase& target, SkillBase& skill) override {
    if (!passiveCheck(me, target)) return;
    // Stands before the test of the remaining HP and of the count, so a strong move knocks the
    // holder out even if it had HP left or a split to spare.
    if (skill.power >= 100) {
      me.hp = 0;
      return;
    }
    // A hit that leaves some HP doesn't use up a split.
    if (me.hp > 0 || customCnt >= 2) return;
    const bool first = customCnt++ == 0;
    // With 200 maximum HP it comes back with 100 the first time and with 50 the second time.
    me.hp = percentOf(me.maxHp, first ? 50 : 25);
    me.imagePathName = first ? Name("プラナリア2") : Name("プラナリア3");
    viewPassiveSuccessMessage(me);
  }
};

/// Looks like the first of the others until the battle is over.
struct PassiveSkill00182 : PassiveSkillBase {
  void battleStartApply(CharaBase& me, const CharaList& member, const CharaList&) override {
    // Compares addresses, since the holder is itself in the list and must not copy its own looks.
    const auto other = std::find_if(member.begin(), member.end(), [&](const auto& one) { return one.get() != &me; });
    // A holder that fights alone keeps its name and picture.
    if (other == member.end()) return;
    // One step puts the other's name in place and keeps the holder's own one in baseName.
    me.baseName = std::exchange(me.name, (*other)->name);
    me.disguiseEle = (*other)->getImageEle();
    // The holder's own picture has to be kept before the next line overwrites it. Empty paths are
    // skipped on both sides, so neither field is replaced by an empty one.
    if (!me.imagePathName.empty()) me.imagePathBaseName = me.imagePathName;
    if (!(*other)->imagePathName.empty()) me.imagePathName = (*other)->imagePathName;
  }
};

// The rest

/// Poisons an attacker who drains HP from it, replacing any other ailment.
struct PassiveSkill00093 : PassiveSkillBase {
  // Returns true with the damage as it was when the check fails; otherwise it sets the damage to 0
  // and returns false. Both results leave through the return value and the `damage` reference
  // together.
  bool hiKyusyuCustom(CharaBase& me, CharaBase& target, SkillBase&, int64_t& damage) override {
    if (!passiveCheck(me, target)) return true;
    damage = 0;
    target.ail = AIL_DOKU;
    return false;
  }
};

/// Frostbite and petrification change its texts; the rule of its row acts as well.
struct PassiveSkill00086 : PassiveSkillBase {
  Name name() const override {
    // Without an owner the ability counts as having no ailment and shows its plain name. The text
    // is worked out at each call, so it follows the ailment as it comes and goes.
    switch (owner ? owner->ail : AIL_NONE) {
      case AIL_TOUSYOU:
        return "かちこちボディ";
      case AIL_SEKIKA:
        return "かたかたボディ";
      default:
        return nameVal;
    }
  }
  Name setsumei() const override {
    switch (owner ? owner->ail : AIL_NONE) {
      case AIL_TOUSYOU:
        return Name("凍傷で凍った…。" + std::string(setsumeiVal));
      case AIL_SEKIKA:
        return Name("石化で固くなった…。" + std::string(setsumeiVal));
      default:
        return setsumeiVal;
    }
  }
};

// A new struct of this file has to be added here as well.
const Behaviours<PassiveSkill00086, PassiveSkill00093, PassiveSkill00127, PassiveSkill00182, PassiveSkill00188,
                 PassiveSkill00232, PassiveSkill00248>
    listed;

}  // namespace
