#pragma once

#include "community/timeline/TimelineData.h"
#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"

/// "Timeline/TimelineSettingPopup": the player's name, profile text and icon. They are saved on the device once the
/// service has taken them.
class TimelineSettingPopupScript : public OrvithMonoBehaviour {
public:
  Ref<InputField> playerNameInput, profileInput;
  Ref<Image> iconImage;
  Ref<Text> IconNameText;
  std::string iconId, iconPath, iconName;
  int iconSpriteIndex = 0;
  /// Runs after a save, before the popup closes.
  std::function<void()> afterAction;

  /// Shows the icon that is chosen but not saved yet.
  void kariIconUpdatePopup();
  void pushIconHenkouButton();
  void pushHozonButton();
  void pushCancelButton();

  void started() override;

private:
  void RequestMyData();
  void updatePopup();
  void hozon(const std::string& name, const std::string& profile);
  void hozonSuccess(const std::string& name, const std::string& profile);
};

/// "Timeline/TimelineIconPopup": the icons to choose from.
class TimelineIconPopupScript : public OrvithMonoBehaviour {
public:
  Ref<TimelineSettingPopupScript> tlsps;
  Ref<GameObject> list;

  void updateList();
  void pushIconHenkouButton(const IconData& icon);
  void pushCancelButton();

  void started() override;

private:
  void addRow(const IconData& icon);
};
