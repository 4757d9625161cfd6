#pragma once

#include "core/look/Plate.h"
#include "engine/Engine.h"
#include "engine/draw/Text.h"
#include "engine/ui/Layout.h"

/// The look of the game: every screen is put together from these parts. Each call makes one, with the name by which
/// scripts find it, and returns what one goes on with; anything it returns can be the ground of further parts.
namespace look {

/// Where a part stands: the middle of its place, counted from the middle of what it is on, y up; and its size. All in
/// canvas units, in steps of 10.
struct Area {
  float x = 0, y = 0, width = 0, height = 0;
};

/// What a part is put on: an object, or any component of it.
class Parent {
public:
  Parent(GameObject& object) : object(&object) {}
  Parent(const Ref<GameObject>& object) : object(object) {}
  template <class C>
  requires std::derived_from<C, Component> Parent(const Ref<C>& part) : object(&part->object()) {}
  template <class C>
  requires std::derived_from<C, Component> Parent(C& part) : object(&part.object()) {}

  Ref<GameObject> object;
};

/// A bare object, to group others.
Ref<GameObject> group(Parent parent, const std::string& name, Area area);
/// Keeps its edges at a distance from those of what it is on, also on higher screens. `Anchor::loose` lets one go.
Ref<GameObject> anchored(Parent parent, const std::string& name, float left, float top, float right, float bottom);
/// Divides what they are on into strips from the top down, 20 units apart. They have these heights; the one that is 0
/// takes the rest, which is more on higher screens.
///
///   const auto [head, middle, foot] = look::strips(screen.body, {100, 0, 110});
template <size_t N>
std::array<Ref<GameObject>, N> strips(Parent parent, const float (&heights)[N]);
/// A group whose children stand one below the other, or side by side; only their sizes count.
Ref<GameObject> column(Parent parent, const std::string& name, Area area, float spacing = 20);
Ref<GameObject> line(Parent parent, const std::string& name, Area area, float spacing = 20);

/// The one scale of type.
enum class Type {
  Title,    // of a screen
  Heading,  // of a window or row
  Body,     // what is read
  Small,    // what is said besides
  Number,   // what is counted
  Art,      // text art and what is written on boards
};
/// Its colour and outline follow from what it stands on.
TextStyle style(Type type, Parent parent);

/// Words in their place, a little smaller where they would not fit.
Ref<Text> text(Parent parent, const std::string& name, Area area, const std::string& words, Type type = Type::Body,
               Align align = Align::Left);
/// Text of any length from the top of its place down; the object becomes as high as it is.
Ref<Text> paragraph(Parent parent, const std::string& name, Area area, const std::string& words,
                    Type type = Type::Body);

/// Any picture, as large as fits into its place: "Item/武器/鉄の剣", "AA/タビー".
Ref<Image> picture(Parent parent, const std::string& name, Area area, const std::string& picture);
/// A sign of assets/art/Icon.txt, such as "heart"; 54 units wide; a scale of 1.5 or 2 is as even.
Ref<Image> icon(Parent parent, const std::string& name, Vec2 at, const std::string& icon, float scale = 1);

/// The ground of other parts.
Ref<Plate> plate(Parent parent, const std::string& name, Area area, Skin skin = Skin::Card);
/// Makes an object itself such a ground, as the root of a template that is a row.
Ref<Plate> asPlate(Parent object, Vec2 size, Skin skin = Skin::Card);
/// Says something about what its tip points at: the place is that of the tip.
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

/// Makes a text smaller while it doesn't fit its object. One that doesn't wrap keeps its lines as long as it can be
/// read.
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
