#pragma once

#include <memory>

class ItemBase;

/// What lies on the two action buttons, in side-scrolling stages and on the field. The popup that changes it adds its
/// own part to this.
struct FieldMenuItems {
  static inline std::shared_ptr<ItemBase> selectItemRed, selectItemYellow, selectItemRedField, selectItemYellowField;
};
