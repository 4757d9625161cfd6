#pragma once

#include "engine/Engine.h"
#include "engine/draw/Renderer.h"

/// The small picture that the editor lays over an object. Its root has the sprite renderer.
inline constexpr const char* cellInfoPrefab = "CustomMap/CellInfo";
/// Creates `cellInfoPrefab` under the object.
Ref<SpriteRenderer> addCellInfo(GameObject& cell, const Sprite& icon);

/// Shows on which cell an object was put, where its picture doesn't.
inline constexpr const char* cellMarkPrefab = "CustomMap/CellMark";

/// On a template whose object gets an info marker in the editor.
class FieldCustomCellInfoScript : public Component {
public:
  Sprite iconSprite;
  /// The icon is shown only on an item block that holds this object.
  bool itemBlockOnly = false;
};

/// On a part of an object that only the editor shows.
class FieldCustomCellOptionScript : public Component {
public:
  bool isEditOnly = true;
  /// Without any, the whole part goes.
  std::vector<Ref<Component>> deleteComponents;

  /// Called when play begins.
  void removeIfEditOnly();
};
