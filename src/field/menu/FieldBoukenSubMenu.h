#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/ui/Button.h"

/// The menu button of a field, "FieldCommon/BoukenSubMenu". The field stands still while its popup is open.
class FieldBoukenSubMenu : public OrvithMonoBehaviour {
public:
  Ref<Button> memberButton;

  void pushBoukenMemberButton();
  /// Whether the player has a timeline profile; if not, he is asked to make one.
  static bool settingCheck();
  static void pushSettingButton();

  void created() override;
};
