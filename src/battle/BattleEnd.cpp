/*
 * Ends a battle and chooses where the player goes next. battleEnd() takes the battle flag, saves
 * the party, notes who still stands and has CharaBox set up the members' status for online or
 * offline play. The battle mode then leads to a result scene, the field, the tower's end or the
 * exit for a beaten party.
 */
#include "battle/BattleBaseScript.h"
#include "battle/BattleErrors.h"
#include "battle/BattleHooks.h"
#include "battle/BattleMikataScript.h"
#include "battle/FieldBattle.h"
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/Log.h"
#include "menu/AudioScript.h"
#include "model/CharaBox.h"

// The end of a battle: where each battle mode goes next.

namespace {

/// A battle that ends by an error is not won.
bool isWon(const CharaBox& box) { return std::none_of(box.battleEnemys->begin(), box.battleEnemys->end(), isStanding); }

}  // namespace

void BattleBaseScript::battleEnd() {
  // The give-up popup takes the same flag, so only the first of the two ends the battle and a
  // second call returns here.
  if (!std::exchange(CommonStatus::battleFlg, false)) return;
  battleStop = true;
  CommonFunc::cleanMemory();
  AudioScript::stopBGM(0);
  battle::saveMembers();

  CharaBox& box = *CommonStatus::charaBox;
  // Both results are taken before the status calls below, so the branches judge the battle as it
  // ended. An empty enemy list counts as won.
  const bool stands = box.getSeizonBattleMember() > 0, won = isWon(box);
  const auto backToField = [this] {
    // backedFlg lets the first call through; a later one finds it true and does nothing.
    if (!std::exchange(mikata().backedFlg, true)) battle::backFieldScene();
  };
  const int mode = CommonStatus::battleMode;
  if (mode == CommonStatus::BATTLE_MODE_ONLINE_TAISEN) {
    log::info("オンラインバトル終了");
    const bool watches = CommonStatus::kansenFlg;
    battleHooks.battleEnded(false);
    box.initStatusOnlineMember();
    // A spectator's own party did not fight, so it is never treated as wiped out.
    if (!stands && !watches) box.zenmetsuByBattle();
    return backToField();
  }
  box.initStatusBoukenMember();
  switch (mode) {
    case CommonStatus::BATTLE_MODE_TAISEN:
      // The win counts only when this runs on the enemy's side and no enemy stands.
      togijoWin = !isMikata() && won;
      return SceneChanger::goScene("TogijoResult");
    case CommonStatus::BATTLE_MODE_TESTING:
      return SceneChanger::goScene("TogijoTesting");
    case CommonStatus::BATTLE_MODE_YASEI:
      return stands ? backToField() : battle::leaveBeaten("みんな　力つきてしまった…");
    case CommonStatus::BATTLE_MODE_FIELD_EVENT:
      // The event continues only after a win.
      if (!stands || !won) CommonStatus::eventEndAct = nullptr;
      // Standing members decide alone: if both sides fall together, won is true but stands is
      // false, so the party leaves beaten and the event is dropped.
      return stands ? backToField() : battle::leaveBeaten("みんな　力つきてしまった…");
    case CommonStatus::BATTLE_MODE_CRISTAL:
      if (!stands) return battleHooks.EndTower();
      // A battle stopped with enemies still standing returns to the field without counting as a
      // tower win.
      if (won) CommonStatus::_CristalStatus.Win();
      return backToField();
  }
}
