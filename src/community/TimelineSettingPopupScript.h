#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/ui/InputField.h"

/// The popup "Timeline/TimelineSettingPopup", where the player changes the name.
class TimelineSettingPopupScript : public OrvithMonoBehaviour {
public:
  Ref<InputField> playerNameInput;

  void pushHozonButton();
  void pushCancelButton();

  void started() override;
};
