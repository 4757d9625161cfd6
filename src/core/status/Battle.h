#pragma once

#include <string>

#include "engine/Engine.h"

class CharaBase;
class FieldPhotonTaisenChipScript;
class BattlePhotonKansenCPUScript;

/// The battle that runs, and its limits.
namespace CommonStatus {

enum BattleMode {
  BATTLE_MODE_TAISEN,
  BATTLE_MODE_YASEI,
  BATTLE_MODE_FIELD_EVENT,
  BATTLE_MODE_ONLINE_TAISEN,
  BATTLE_MODE_TESTING,
  BATTLE_MODE_CRISTAL
};

inline Ref<GameObject> battleBox;
inline bool battleFlg = false;
inline int battleMode = BATTLE_MODE_TAISEN;
inline bool battleYaseiNigerarenai = false;
inline int luckFinishSkillBounus = 100;
/// Of a test battle.
inline int testingHitBairitsu = 100;
inline bool testingDamageRandom = false;

// Against another player, or watching two.
inline bool onlineFlg = false, kansenFlg = false;
inline int kansenCtrl = 0, kansenCtrlIndex = 0;
inline bool kansenCtrlable = false;
inline Ref<FieldPhotonTaisenChipScript> myFptcs, enemyFptcs;
inline Ref<BattlePhotonKansenCPUScript> myBpkcs;

// Rolls from 1 to 100 that both devices of a versus battle share; defined in the model layer.
int getSkillCustomRandomPar(const CharaBase& me);
int getItemCustomRandomPar(const CharaBase& me);
int getPassiveSkillCustomRandomPar(const CharaBase& me);
int getHiPassiveSkillCustomRandomPar(const CharaBase& me);

inline int getBoukenMemberCostMax() { return 100; }
inline int getTaisenMemberCostMax() { return 50; }
int getItemCostMax(CharaBase& me);
int getDropParBounus();
inline bool isOnlineTaisen() { return battleMode == BATTLE_MODE_ONLINE_TAISEN; }
inline bool UsableEnogu() { return isOnlineTaisen() || battleMode == BATTLE_MODE_TESTING; }

std::string getLastBattleErrorLog();
/// An empty text keeps the previous log.
void saveLastBattleErrorLog(const std::string& error);

}  // namespace CommonStatus
