#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/ui/Button.h"

/// Lets the player choose the field's controls: the template "FieldEvent/SousaModePopup".
class SousaModePopupScript : public OrvithMonoBehaviour {
public:
  Ref<Button> jujiLeftButton, jujiRightButton, stickLeftButton, stickRightButton, slideButton;

  /// Stores one of `SettingButtonsScript::MOVE_SETTING_TYPE_*`, rebuilds the controls and closes the popup.
  void selectMode(int mode);

  void started() override;
};
