#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"

/// Shows the password of a new backup, the only time it can be seen.
class PasswordShowPopupScript : public OrvithMonoBehaviour {
public:
  Ref<Text> passwordText;

  static void Create(const std::string& password);
  void SetPasswordText(const std::string& text) { passwordText->text = text; }
  void PushClipBoadCopyButton();
  void PushTojiruButton();
};
