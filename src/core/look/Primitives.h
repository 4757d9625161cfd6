#pragma once

#include "core/look/Plate.h"
#include "engine/Engine.h"
#include "engine/draw/Text.h"
#include "engine/ui/Layout.h"

/// The basic widgets. Each call creates one, under the name by which scripts find it; any result can be a parent.
namespace look {

/// A widget's centre, relative to its parent's centre with y up, and its size. In canvas units, in steps of 10.
struct Area {
  float x = 0, y = 0, width = 0, height = 0;
};

/// A widget's parent: an object, or any component of it.
class Parent {
public:
  Parent(GameObject& object) : object(&object) {}
  Parent(const Ref<GameObject>& object) : object(object) {}
  template <class C>
    requires std::derived_from<C, Component>
  Parent(const Ref<C>& part) : object(&part->object()) {}
  template <class C>
    requires std::derived_from<C, Component>
  Parent(C& part) : object(&part.object()) {}

  Ref<GameObject> object;
};

/// A bare object, to group others.
Ref<GameObject> group(Parent parent, const std::string& name, Area area);
/// Keeps its edges at these distances from its parent's on any screen. `Anchor::loose` leaves an edge free.
Ref<GameObject> anchored(Parent parent, const std::string& name, float left, float top, float right, float bottom);
/// Divides the parent into horizontal strips from the top down, 20 units apart. The strip of height 0 takes the
/// remaining space.
///
///   const auto [head, middle, foot] = look::strips(screen.body, {100, 0, 110});
template <size_t N>
std::array<Ref<GameObject>, N> strips(Parent parent, const float (&heights)[N]);
/// A group whose children stand one below the other, or side by side; only their sizes count.
Ref<GameObject> column(Parent parent, const std::string& name, Area area, float spacing = 20);
Ref<GameObject> line(Parent parent, const std::string& name, Area area, float spacing = 20);

/// The text styles.
enum class Type {
  Title,    // of a screen
  Heading,  // of a window or row
  Body,     // what is read
  Small,    // secondary text
  Number,   // what is counted
  Art,      // text art and board posts
};
/// The colour and outline depend on the parent's skin.
TextStyle style(Type type, Parent parent);

/// A text that shrinks to fit its area.
Ref<Text> text(Parent parent, const std::string& name, Area area, const std::string& words, Type type = Type::Body,
               Align align = Align::Left);
/// A wrapping text, top-aligned; the object's height fits the text.
Ref<Text> paragraph(Parent parent, const std::string& name, Area area, const std::string& words,
                    Type type = Type::Body);

/// Any picture, scaled to fit its area: "Item/武器/鉄の剣", "AA/タビー".
Ref<Image> picture(Parent parent, const std::string& name, Area area, const std::string& picture);
/// An icon of assets/art/Icon.txt, such as "heart"; 54 units wide. Scales of 1.5 and 2 also keep its pixels even.
Ref<Image> icon(Parent parent, const std::string& name, Vec2 at, const std::string& icon, float scale = 1);

/// A framed background for other widgets.
Ref<Plate> plate(Parent parent, const std::string& name, Area area, Skin skin = Skin::Card);
/// Makes the object itself a plate, such as the root of a row template.
Ref<Plate> asPlate(Parent object, Vec2 size, Skin skin = Skin::Card);
/// A speech balloon, positioned by its tip.
Ref<Text> balloon(Parent parent, const std::string& name, Vec2 tip, const std::string& words);
/// A window, with its title in the upper edge of the frame.
Ref<Plate> window(Parent parent, const std::string& name, Area area, const std::string& title = "");

Ref<GameObject> strip(Parent parent, std::span<const float> heights, size_t index);

template <size_t N>
std::array<Ref<GameObject>, N> strips(Parent parent, const float (&heights)[N]) {
  std::array<Ref<GameObject>, N> all;
  for (size_t i = 0; i < N; i++) all[i] = strip(parent, heights, i);
  return all;
}

/// Shrinks a text until it fits its object. A non-wrapping text wraps only when it would become unreadable.
class Shrinks : public Component {
public:
  void late() override;

private:
  bool keepsLines_ = false;
  std::string text_;
  Vec2 box_;
  float wanted_ = 0, given_ = 0;
};

}  // namespace look
