#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"
#include "engine/ui/InputField.h"

/// An input field for a text under a key of the common save group. The text is checked and stored when editing ends.
class SettingInputBoxScript : public OrvithMonoBehaviour {
public:
  static constexpr int CHECK_TYPE_NONE = 0, CHECK_TYPE_INT_ONLY = 1;

  int checkType = CHECK_TYPE_NONE;
  std::string saveKey, defaultValue;
  Ref<InputField> inputField;

  /// A rejected text is not stored; "Setting/CheckError" says why.
  void saveInputFieldText();

  void started() override;
  static void describe(Description& d);

private:
  /// Empty for a text that is accepted.
  std::string rejectionOf(const std::string& input) const;
};

/// Shows such a text as it was when the object started.
class SettingLabelScript : public OrvithMonoBehaviour {
public:
  std::string saveKey, defaultValue;
  Ref<Text> label;

  void started() override;
  static void describe(Description& d);
};
