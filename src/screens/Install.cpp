/*
 * Assigns screen functions to the model and battle hooks.
 */
#include "screens/Install.h"

#include "battle/BattleHooks.h"
#include "core/status/Possessions.h"
#include "model/CharaBox.h"
#include "model/ModelHooks.h"
#include "screens/items/ItemListScript.h"
#include "screens/status/YousuCharaImageScript.h"

void installScreens() {
  modelHooks.refreshItemList = ItemListScript::refresh;
  battleHooks.browseMembers = [](GameObject& yousuBox) {
    // The party is looked up when the hook runs, so charaBox must be set by then.
    yousuBox.getBelow<YousuCharaImageScript>()->sortCharas = *CommonStatus::charaBox->battleMember;
  };
}
