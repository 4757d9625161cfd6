#include "catalogue/Catalogue.h"

namespace {

/// Frost and stone show in its texts; the rule of its row acts as well.
struct PassiveSkill00086 : PassiveSkillBase {
  Name name() const override {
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

const Behaviours<PassiveSkill00086> listed;

}  // namespace
