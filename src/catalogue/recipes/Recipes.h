#pragma once

#include "model/ItemBase.h"

struct ItemCount {
  Name itemClassName;
  int num = 1;
};

/// What crafting makes, and of what; in the order in which the crafting screen lists them.
struct RecipeRow {
  Name className;
  ItemCount item;
  std::initializer_list<ItemCount> needMaterials;
  bool listInvisible = false;
};
