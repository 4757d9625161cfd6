/*
 * Gives tests of single catalogue objects the way to place them without a stage: settings() clones
 * an object's options and selects entries, spawn() builds the prefab and binds those options to
 * it, and put() and write() join the two for a lettered cell of the map.
 */
#pragma once

#include "action/gimmicks/GimmickTest.h"
#include "editor/objects/CellItem.h"
#include "editor/objects/CellMarkers.h"

/// Catalogue objects with their options, on a small side-view map.
class ObjectTest : public GimmickTest {
protected:
  /// Option labels with the entries to select, as the drop-downs show them.
  using Choices = std::vector<std::pair<std::string, std::string>>;

  ObjectTest() { InitCellItemList(true); }
  ~ObjectTest() override { InitCellItemList(true); }

  // Gives null for an object without options. A label that the object doesn't have throws, so a
  // misspelt one can't pass unnoticed.
  static std::shared_ptr<CellItemSyousai> settings(const std::string& id, const Choices& choices = {}) {
    const auto& original = findCellItem(id)->Syousai;
    if (!original) return nullptr;
    const auto set = original->Clone();
    for (const auto& [label, entry] : choices) {
      const auto option = std::ranges::find(set->numOptions, label, [](const auto& one) { return one->Label; });
      if (option == set->numOptions.end()) throw std::runtime_error(id + " has no option " + label);
      const auto entries = (*option)->labels();
      (*option)->SelectIndex = int(std::ranges::find(entries, entry) - entries.begin());
    }
    return set;
  }

  /// As the stage scene spawns it.
  static Ref<GameObject> spawn(const std::string& id, const CellItemSyousai* set, Vec2 position, bool isEdit = false) {
    const auto object = place(findCellItem(id)->getPrefabPath(), position);
    if (set) set->bind(*object, {isEdit, player().object()});
    // Follows the binding, so the parts that are for editing only are still there when the options
    // are applied.
    if (!isEdit)
      for (const auto& part : object->getAllBelow<FieldCustomCellOptionScript>()) part->removeIfEditOnly();
    return object;
  }
  Ref<GameObject> put(const std::string& id, const Choices& choices = {}, char letter = 'c',
                      bool isEdit = false) const {
    return spawn(id, settings(id, choices).get(), at(letter), isEdit);
  }
  Ref<GameObject> write(const std::string& id, const std::string& text, char letter = 'c') const {
    const auto set = settings(id);
    // The text is kept in the options, so the object must have some.
    set->TextInput = text;
    return spawn(id, set.get(), at(letter));
  }
};
