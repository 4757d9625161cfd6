#include "catalogue/Catalogue.h"

namespace {

/// The focus outlives this move, which clears the one before.
struct Skill00769 : SkillBase {
  void execAfterCustom(CharaBase& me, CharaBase&) override { me.kiaiFlg = true; }
};

const Behaviours<Skill00769> listed;

}  // namespace
