#pragma once

#include "menu/ListKit.h"
#include "screens/status/YousuCharaImageScript.h"

/// The consumables that can be used on the creature of the status screen.
class YousuItemSelectPopupScript : public OrvithMonoBehaviour {
public:
  Ref<YousuCharaImageScript> ycis;
  std::shared_ptr<CharaBase> chara;
  Ref<lists::RecyclingList> list;

  void updateList();
  void pushItemSelectButton(ItemBase& item);
  void itemUseEndAct();
  void puchCancelButton();

  void started() override;
};
