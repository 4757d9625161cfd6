#pragma once

#include <functional>
#include <string>

#include "core/OrvithMonoBehaviour.h"

/// A yes/no popup. Only the first overload closes itself; the others are closed by their actions.
class YesNoPopupScript : public OrvithMonoBehaviour {
public:
  using Action = std::function<void()>;

  static Ref<GameObject> create(const std::string& message, Action yesAct);
  static Ref<GameObject> create(const std::string& message, Action yesAct, Action noAct);
  /// An empty label keeps the button's own.
  static Ref<GameObject> create(const std::string& message, const std::string& yesButtonText,
                                const std::string& noButtonText, Action yesAct, Action noAct);
  /// With a third button, for what one should read first.
  static Ref<GameObject> create(const std::string& message, Action yesAct, Action noAct, Action hirakuAct,
                                const std::string& hirakuButtonText);

  void close() { object().destroy(); }

  static void describe(Description& d) { d.operation("close", &YesNoPopupScript::close); }
};
