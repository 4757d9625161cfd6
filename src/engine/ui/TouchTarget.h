#pragma once

#include "engine/GameObject.h"

namespace engine {

/// Receives the touches that begin within its object's size and blocks them from everything beneath. On its own it
/// serves as the backdrop of a popup. Points are in canvas units.
class TouchTarget : public Component {
public:
  struct Finger {
    int id = 0;
    Vec2 point;
    Vec2 moved;  // since the frame before
    Vec2 start;
  };

  /// A finger came down here, or slid onto it; and left it by sliding off or lifting.
  virtual void entered(const Finger&) {}
  virtual void exited(const Finger&) {}
  /// Came down here; lifted, wherever it was then; came down and lifted here.
  virtual void pressed(const Finger&) {}
  virtual void released(const Finger&) {}
  virtual void clicked(const Finger&) {}

  /// True for what is dragged, such as a list. It then takes over the fingers of the targets on it and below it in the
  /// tree once they have moved a little along `dragged`'s way; those are released without a click.
  virtual bool wantsDrag(Vec2) const { return false; }
  /// Called when a finger comes down on it or a descendant; true starts a drag at once, as on a list that is still
  /// moving.
  virtual bool catches(const Finger&) { return false; }
  virtual void dragged(const Finger&) {}
  virtual void dragEnded(const Finger&) {}
  /// The mouse wheel over it or a descendant, in notches to the right and up. True if it was handled.
  virtual bool wheeled(Vec2) { return false; }

  /// False while it takes fingers but does nothing with them, as a button that is switched off.
  virtual bool isInteractable() const { return true; }
  /// False: fingers go through it.
  virtual bool isSolid() const { return true; }

  /// Takes fingers that far outside of its size too.
  float margin = 0;

  /// The point in the object's own units.
  Vec2 toLocal(Vec2 point) const;
  virtual bool contains(Vec2 point) const;

  static void describe(Description& d) { d.field("margin", &TouchTarget::margin); }
};

/// Outside this object's size nothing below it in the tree can be touched.
class ClipsTouches : public TouchTarget {
public:
  bool isSolid() const override { return false; }
};

}  // namespace engine
