/*
 * Turns a description of a battle into the shared state that the battle reads, then opens it by
 * one of two ways: a change to the battle scene, or a cover over the field. All state but the
 * battle flag is written before either way is taken. `CommonStatus::charaBox` must exist by then.
 */
#include "battle/BattleStart.h"

#include "battle/BattleHooks.h"
#include "battle/BattleMarks.h"
#include "battle/BattleStage.h"
#include "core/SceneChanger.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "engine/Numbers.h"
#include "menu/AudioScript.h"

void battle::start(const Start& start) {
  CommonStatus::battleMode = start.mode;
  CommonStatus::battleYaseiNigerarenai = !start.canFlee;
  CommonStatus::onlineFlg = CommonStatus::isOnlineTaisen();
  CommonStatus::kansenFlg = start.isWatched;
  BattleEnemyPlayerNameScript::enemyPlayerName = start.opponent;
  BattleEnemyPlayerNameScript::enemyMemberName = start.party;

  CharaBox& box = *CommonStatus::charaBox;
  const CharaBox::List members = start.members ? start.members : box.boukenMember;
  box.boukenEnemys = std::make_shared<CharaList>(start.enemies);
  if (CommonStatus::onlineFlg) box.onlineMember = members;
  // An empty string still counts as given: it opens the scene and leaves the backdrop to the
  // stage's own choice. The scenery has to be stored before the scene changes, since the stage
  // reads it when it starts.
  if (start.scenery) {
    box.applyBattleDataForTesting(members, box.boukenEnemys);
    BattleStageScript::scenery = *start.scenery;
    SceneChanger::goScene("Battle");
  } else {
    battleHooks.coverField();
  }
  CommonStatus::battleFlg = true;
  if (start.music) start.music();
}

// Returns the function without calling it, ready for `Start::music`. A tune added to the table
// joins the draw by itself.
void (*battle::anyMatchTune())() {
  constexpr void (*tunes[])() = {AudioScript::startBGM_Taisen, AudioScript::startBGM_Taisen2,
                                 AudioScript::startBGM_Taisen3};
  return tunes[random::range(0, int(std::size(tunes)))];
}
