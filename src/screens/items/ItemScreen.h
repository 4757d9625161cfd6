#pragma once

#include "core/look/Look.h"
#include "model/ItemBase.h"

/// What the item list and the crafting screen share.
namespace itemScreen {

/// A card with "ItemImage", "ItemText", "Stars" and "SetsumeiText"; it leaves room for a button at the right.
void asRecord(GameObject& root, float height);
Ref<Button> addRecordButton(GameObject& root, const std::string& name, const std::string& words, look::Skin skin);
/// Without a button the texts take its room too.
void fillRecord(GameObject& row, const ItemBase& item, const std::string& title, const std::string& description,
                bool hasButton);

/// "鉄くず x3"
std::string nameAndCount(const ItemBase& item);
/// What a recipe says of its product.
std::string productText(const ItemBase& item);

}  // namespace itemScreen
