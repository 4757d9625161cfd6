#pragma once

#include <memory>
#include <vector>

#include "catalogue/recipes/Recipes.h"

/// A recipe with items of its own, which nobody owns: they only carry a class and a count.
struct RecipeBase {
  explicit RecipeBase(const RecipeRow& row)
      : className(row.className),
        listInvisible(row.listInvisible),
        item(ItemBase::create(row.item.itemClassName, row.item.num)) {
    for (const ItemCount& material : row.needMaterials)
      needMaterials.push_back(ItemBase::create(material.itemClassName, material.num));
  }

  Name className;
  bool listInvisible = false;
  std::shared_ptr<ItemBase> item;
  std::vector<std::shared_ptr<ItemBase>> needMaterials;
};
