#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"

class CharaListBase;

/// Edits the filter of the creature lists. Elements change at once; name and race only with OK.
class CharaFilterPopupScript : public OrvithMonoBehaviour {
public:
  static inline std::string filterName, filterRace;

  Ref<InputField> tavilonNameInputField;
  Ref<Dropdown> raceDropDown;
  Ref<GameObject> popup;
  /// One for each element, in their order.
  std::vector<Ref<Image>> buttons;

  void updateButtons();
  void pushEleFilterButton(int eleIndex);
  void pushAllOnButton();
  void pushAllOffButton();
  void pushOKButton();
  void pushCloseButton();

  void created() override;
  void started() override;

private:
  Ref<CharaListBase> list_;
};
