#pragma once

#include "core/OrvithMonoBehaviour.h"

/// Explains one piece of equipment: "FieldMenu/FieldMenuHelpPopup".
class FieldMenuHelpPopupScript : public OrvithMonoBehaviour {
public:
  /// Each is named after the item class that it explains.
  std::vector<Ref<GameObject>> Frames;

  void openFrame(const std::string& itemClassName);
  void pushCloseButton();
};
