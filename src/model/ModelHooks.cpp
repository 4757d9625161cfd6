/*
 * Provides the battle rolls and the screen messages, using a hook where one is set and a fallback
 * where not.
 */
#include "model/ModelHooks.h"

#include "engine/Engine.h"
#include "engine/Numbers.h"
#include "model/CharaBase.h"

namespace battle {

int roll(Roll kind, const CharaBase& me) {
  // The hook may also return no value, and then the roll is drawn locally.
  if (modelHooks.roll)
    if (const auto shared = modelHooks.roll(kind, me.mikataFlg)) return *shared;
  return drawRoll(kind);
}

int drawRoll(Roll kind) {
  const auto [least, most] = rollRange(kind);
  // The upper bound of `range` is excluded, so 80 to 100 is drawn with `range(80, 101)`.
  return random::range(least, most + 1);
}

std::pair<int, int> rollRange(Roll kind) {
  switch (kind) {
    case Roll::skillEleRandomPar:
      return {0, 11};
    case Roll::skillDamageRandomPar:
      return {80, 100};
    default:
      return {1, 100};
  }
}

SkillBase& noSkill() {
  // One object shared by all callers, so a change made to it would stay.
  static const auto none = std::make_shared<SkillBase>();
  return *none;
}

}  // namespace battle

namespace screen {

void message(const std::string& text, std::function<void()> closed, const std::string& button) {
  if (modelHooks.message)
    modelHooks.message(text, button, std::move(closed));
  else if (closed)
    closed();
}

void question(const std::string& text, std::function<void()> yes) {
  // Without the hook `yes` is dropped, unlike `closed` in `message`, which runs.
  if (modelHooks.question) modelHooks.question(text, std::move(yes));
}

void saved(const std::function<void(std::function<void()>)>& hook, std::function<void()> then) {
  if (hook)
    hook(std::move(then));
  else
    then();
}

}  // namespace screen
