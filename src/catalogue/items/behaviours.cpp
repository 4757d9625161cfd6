#include "catalogue/Catalogue.h"

namespace {

/// Inverts the element affinity of the hits on its holder.
struct Item01162 : ItemBase {
  float hiBairitsuCustomApply(float bairitsu, SkillBase&, CharaBase& me, CharaBase&) override {
    if (bairitsu == 0 || bairitsu == 100) return bairitsu;
    viewItemEffectSuccessMessage(me);
    return 100 / bairitsu * 100;
  }
};

/// A holder at full HP survives one hit.
struct Item01186 : ItemBase {
  int64_t hiTasukiCustom(int64_t damage, SkillBase&, CharaBase& me, CharaBase&) override {
    if (me.hp != me.maxHp || damage < me.hp || battleUsableCnt >= 1) return damage;
    battleUsableCnt += battleUsableCntUpVal;
    viewItemEffectSuccessMessage(me);
    return me.hp - 1;
  }
};

/// Cancels the damage of the first hit of a battle. The ability that doubles items' uses doesn't apply.
struct Item01194 : ItemBase {
  bool soubiOnlyCustom(CharaBase& chara) override { return chara.ele == ELE_PLANT; }
  int64_t hiTasukiCustom(int64_t damage, SkillBase&, CharaBase&, CharaBase&) override {
    return std::exchange(portionUsedFlg, true) ? damage : 0;
  }
};

const Behaviours<Item01162, Item01186, Item01194> listed;

}  // namespace
