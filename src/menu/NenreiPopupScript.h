#pragma once

#include <functional>

#include "engine/Engine.h"

/// Asks for the player's age: the template "Popup/NenreiPopup". No screen opens it, and the answer has no effect.
class NenreiPopupScript : public Component {
public:
  static Ref<GameObject> create(const std::function<void()>& nextAct);

  void push(int /*nenrei*/) {}
  void close() { object().destroy(); }
};
