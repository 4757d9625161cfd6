#include "catalogue/Catalogue.h"

namespace {

/// Turns strong hits into weak ones and weak into strong.
struct Item01162 : ItemBase {
  float hiBairitsuCustomApply(float bairitsu, SkillBase&, CharaBase& me, CharaBase&) override {
    if (bairitsu == 0 || bairitsu == 100) return bairitsu;
    viewItemEffectSuccessMessage(me);
    return 100 / bairitsu * 100;
  }
};

const Behaviours<Item01162> listed;

}  // namespace
