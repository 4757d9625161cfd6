#include "screens/Install.h"

#include "battle/BattleHooks.h"
#include "core/CommonStatus.h"
#include "model/CharaBox.h"
#include "screens/status/YousuCharaImageScript.h"

void installScreens() {
  battleHooks.browseMembers = [](GameObject& yousuBox) {
    yousuBox.getBelow<YousuCharaImageScript>()->sortCharas = *CommonStatus::charaBox->battleMember;
  };
}
