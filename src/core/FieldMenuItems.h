#pragma once

#include <memory>

class ItemBase;

/// The items on the two action buttons, in side-scrolling stages and on the field.
struct FieldMenuItems {
  static inline std::shared_ptr<ItemBase> selectItemRed, selectItemYellow, selectItemRedField, selectItemYellowField;
};
