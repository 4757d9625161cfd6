#pragma once

#include "core/look/Look.h"
#include "model/CharaBase.h"

/// A creature standing in the habitat of its element, as rows and the status screen show it.
class Portrait : public Component {
public:
  /// The creature's picture is created below `holderName`, whose origin is where it stands.
  static Ref<Portrait> build(look::Parent parent, look::Area area, const std::string& holderName);

  /// Returns the picture, which is smaller than `scale` where it would reach over the frame.
  Ref<GameObject> show(const CharaBase& chara, float scale);
  /// The same with the element's sign and an HP bar.
  void showWithHealth(const CharaBase& chara, float scale);
  void clear();

  Ref<GameObject> holder;
  /// Of the HP bar, from the middle of the picture; at first along its lower edge.
  look::Area barArea;

private:
  Ref<GameObject> back_, front_;
};
