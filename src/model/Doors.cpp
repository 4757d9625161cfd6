/*
 * Lets battle and screen code call out through modelDoors, whose functions may be unset. roll
 * takes a door's number if it gives one and otherwise draws its own; message and saved then go
 * straight on to the caller's next step.
 */
#include "model/Doors.h"

#include "core/CommonStatus.h"
#include "engine/Numbers.h"
#include "model/CharaBase.h"

namespace battle {

int roll(Roll kind, const CharaBase& me) {
  // The side, mikataFlg, goes along with the kind. An empty answer falls through to the local
  // draw.
  if (modelDoors.roll)
    if (const auto shared = modelDoors.roll(kind, me.mikataFlg)) return *shared;
  switch (kind) {
    case Roll::skillEleRandomPar:
      return random::range(0, 12);
    case Roll::skillDamageRandomPar:
      return random::range(80, 101);
    default:
      return random::range(1, 101);
  }
}

SkillBase& noSkill() {
  // Made on the first call and shared by all callers until the program ends, so state written to
  // it would reach them all.
  static const auto none = std::make_shared<SkillBase>();
  return *none;
}

}  // namespace battle

namespace screen {

void message(const std::string& text, std::function<void()> closed, const std::string& button) {
  if (modelDoors.message)
    modelDoors.message(text, button, std::move(closed));
  else if (closed)
    closed();
}

void question(const std::string& text, std::function<void()> yes) {
  // Without a door nobody can agree, so `yes` doesn't run.
  if (modelDoors.question) modelDoors.question(text, std::move(yes));
}

void saved(const std::function<void(std::function<void()>)>& door, std::function<void()> then) {
  if (door)
    door(std::move(then));
  else
    then();
}

}  // namespace screen

int CommonStatus::getSkillCustomRandomPar(const CharaBase& me) { return battle::roll(Roll::skillCustomRandomPar, me); }
int CommonStatus::getItemCustomRandomPar(const CharaBase& me) { return battle::roll(Roll::itemCustomRandomPar, me); }
int CommonStatus::getPassiveSkillCustomRandomPar(const CharaBase& me) {
  return battle::roll(Roll::passiveSkillCustomRandomPar, me);
}
int CommonStatus::getHiPassiveSkillCustomRandomPar(const CharaBase& me) {
  return battle::roll(Roll::hiPassiveSkillCustomRandomPar, me);
}

int CommonStatus::getItemCostMax(CharaBase& me) { return me.passiveSkill->itemMaxCostCustom(me, 50); }
int CommonStatus::getDropParBounus() { return int(numbers::percentOf(100, float(luckFinishSkillBounus))); }
