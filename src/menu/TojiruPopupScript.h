#pragma once

#include <functional>
#include <string>

#include "core/OrvithMonoBehaviour.h"

/// A message popup with one button. Its buttons ignore two-finger taps.
class TojiruPopupScript : public OrvithMonoBehaviour {
public:
  using Action = std::function<void()>;

  // Empty when the scene has no object "Boad".
  static Ref<GameObject> create(const std::string& message, Action tojiruAction = {});
  static Ref<GameObject> create(const std::string& message, const std::string& tojiruButtonName, Action tojiruAction);
  /// Without the button: only a change of the scene ends it.
  static void createHideTojiru(const std::string& message);
  /// Its button reloads the player's data.
  static Ref<GameObject> createDBError(const std::string& message);
  static void createRetry(const std::string& message);
  /// Its button opens the store; it stays.
  static void createUpdatePopup(const std::string& message);

  static void dbErrorRecov();

  void push();
  void pushForDBError();
  void pushRetry();
  void pushUpdate();

  static void describe(Description& d);
};

/// The template "Popup/NAME" on the screen's board, with its message.
Ref<GameObject> createPopup(const std::string& name, const std::string& message);
