#pragma once

#include "model/ItemBase.h"

struct ItemCount {
  Name itemClassName;
  int num = 1;
};

/// A recipe's product and materials. Rows are in the order of the crafting screen.
struct RecipeRow {
  Name className;
  ItemCount item;
  std::initializer_list<ItemCount> needMaterials;
  bool listInvisible = false;
};
