#pragma once

#include "engine/Engine.h"
#include "engine/ui/Button.h"

class ItemBase;

/// The buttons that side view and the top-down field share.
struct ActionButtons {
  Ref<Button> jump, attack, change;

  /// Makes `root` the object "FieldButtons" on the lower edge of its board, with the three buttons on its right.
  static ActionButtons build(GameObject& root);
  /// Shows an item's picture on the jump or attack button, if there is one.
  static void show(const Ref<Button>& button, const ItemBase& item);
};
