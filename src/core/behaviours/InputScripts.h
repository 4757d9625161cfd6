#pragma once

#include <string>

#include "core/OrvithMonoBehaviour.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"

/// An invisible full-screen input blocker, and the timer that removes it.
class WaitTimeScript : public OrvithMonoBehaviour {
public:
  static inline int destoryTime = 0, destoryTimeCnt = -1;  // -1: not armed

  static void noClick();
  /// Only arms the timer; frames at 60 a second.
  static void noClick(int time);
  static void yesClick();

  void started() override;
  void frame() override;
  static void describe(Description&) {}
};

/// Opens the keyboard for the input field on its object or a parent. The back key cancels the edit.
class InputFieldKeyboardButton : public Button {
public:
  Ref<InputField> inputField();
  void CreateKeyboard();
  void DestroyKeyboard();

  void created() override;
  void late() override;
  void pressed(const Finger& finger) override { CreateKeyboard(), Button::pressed(finger); }
  void click() override { CreateKeyboard(), Button::click(); }
  static void describe(Description& d) { Button::describe(d); }

private:
  Ref<InputField> inputField_;
  bool isOpen_ = false;
  std::string originalText_;
  bool wasCanceled_ = false;
};

/// Scrolls a dropdown's list to the chosen option when it opens.
class DropdownScrollTemplate : public Component {
public:
  Ref<ScrollView> sr;
  void created() override { sr = get<ScrollView>(); }
  void started() override;
  static void describe(Description&) {}
};
