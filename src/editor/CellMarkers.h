#pragma once

#include "engine/Engine.h"
#include "engine/draw/Sprite.h"

/// On a stage object's root: the small icon that tells it from its look-alikes in the editor.
class FieldCustomCellInfoScript : public Component {
public:
  Sprite iconSprite;
  /// The icon shows only on an item block that holds this object.
  bool itemBlockOnly = false;
};

/// On a part of a stage object that only the editor shows.
class FieldCustomCellOptionScript : public Component {
public:
  bool isEditOnly = true;
  /// What a play removes; when empty, the whole part.
  std::vector<Ref<Component>> deleteComponents;
};
