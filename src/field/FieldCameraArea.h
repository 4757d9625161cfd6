#pragma once

#include <string>

#include "engine/Engine.h"
#include "engine/draw/Rect.h"

/// One island of a map, as large as its object's box collider. The camera shows only the island that the player is on.
class FieldCameraArea : public Component {
public:
  /// The smallest one there; empty where there is none.
  static Ref<FieldCameraArea> at(Vec2 place);

  /// The battle ground, where it is not that of the field.
  std::string scenery;
  /// The field's weather is not drawn here.
  bool indoors = false;
  Rect bounds() const;

  /// The collider only carries the size; nothing is to touch it.
  void created() override;
  static void describe(Description& d);
};
