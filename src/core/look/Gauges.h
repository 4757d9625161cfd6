#pragma once

#include "core/look/Primitives.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"

namespace look {

enum class Gauge { Hp, Pp, Exp };

/// A bar that follows the value of its slider, from 0 to 1, with a trail behind what was lost. The child "Bar" is the
/// image that scripts colour; white lets the bar choose, by how much is left.
Ref<Slider> bar(Parent parent, const std::string& name, Area area, Gauge kind, float value = 1);

/// The bar alone, for any slider above it in the tree.
Ref<Image> groove(Parent parent, Area area, Gauge kind = Gauge::Exp);

/// A bar with its name and numbers: "HP 32 / 45".
class Meter : public Component {
public:
  Gauge kind = Gauge::Hp;
  Ref<Slider> bar;
  Ref<Text> numbers;
  void show(int64_t value, int64_t max);
  static void describe(Description& d);
};
Ref<Meter> meter(Parent parent, const std::string& name, Area area, Gauge kind, int64_t value, int64_t max);

/// An icon and a number on a dark band. `name` names the text object.
Ref<Text> counter(Parent parent, const std::string& name, Area area, const std::string& icon,
                  const std::string& number);

/// An element's name with its icon; takes `ELE_NONE` and so on.
Ref<GameObject> element(Parent parent, const std::string& name, Vec2 at, int element);
Ref<GameObject> ailment(Parent parent, const std::string& name, Vec2 at, int ailment);
const char* ailmentName(int ailment);

/// One star for each rarity level, up to 10.
Ref<GameObject> stars(Parent parent, const std::string& name, Vec2 at, int count);

/// A square item slot with its count in the corner; 120 units wide.
Ref<Button> slot(Parent parent, const std::string& name, Vec2 at, const std::string& picture = "",
                 const std::string& number = "");

/// Every creature's picture is a template of its path, such as "AA/タビー"; it stands in a square of this side, so that
/// a scale of 0.35 fits the rows of lists.
inline constexpr float creatureSide = 460;

/// A card with the backdrop of a creature's element. Put the creature's picture under the child "CharaImage".
Ref<GameObject> creatureCard(Parent parent, const std::string& name, Area area, const std::string& picture = "",
                             int element = 0);

}  // namespace look
