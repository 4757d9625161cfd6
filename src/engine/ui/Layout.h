#pragma once

#include "engine/GameObject.h"

namespace engine {

/// Places and sizes objects, late in every frame and whenever it is asked to. Children that are inactive or being
/// destroyed count as gone.
class Layout : public Component {
public:
  virtual void arrange() = 0;
  void late() override { arrange(); }

  /// All layouts at and below an object, from the inside out.
  static void arrangeBelow(GameObject& object);
};

/// Keeps its object's edges at a distance from those of the parent, so that it fits canvases of any height. An edge
/// that is loose follows from the size; without any the object stays where it is.
class Anchor : public Layout {
public:
  static constexpr float loose = 1e9f;
  float left = loose, right = loose, top = loose, bottom = loose;

  void arrange() override;
  static void describe(Description& d);
};

/// One child behind the other, from the top down or from left to right.
class Stack : public Layout {
public:
  enum class Side { Start, Middle, End };

  bool isAcross = false;
  float spacing = 0;
  /// Kept free around the children.
  Vec2 padding;
  /// Where the children stand across the stack; and along it, where there is room left.
  Side side = Side::Middle, along = Side::Start;
  /// The object becomes as long as its children need, its beginning staying where it is.
  bool fits = true;
  /// The children become as wide as the stack.
  bool stretches = false;

  void arrange() override;
  static void describe(Description& d);
};

/// Children in rows of equal cells, from the top left on.
class Grid : public Layout {
public:
  Vec2 cell{100, 100}, spacing;
  /// 0: as many as there is room for.
  int columns = 0;
  /// Where rows that are not full stand.
  Stack::Side side = Stack::Side::Start;
  /// The object becomes as high as its children need, its top staying where it is.
  bool fits = true;

  void arrange() override;
  static void describe(Description& d);
};

/// Gives its object the size that its text needs: the height of the lines, and without wrapping also the width. Its top
/// stays where it is.
class FitsText : public Layout {
public:
  float minHeight = 0;
  void arrange() override;
  static void describe(Description& d) { d.field("minHeight", &FitsText::minHeight); }
};

}  // namespace engine
