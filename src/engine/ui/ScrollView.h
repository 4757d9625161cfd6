#pragma once

#include "engine/Signal.h"
#include "engine/ui/TouchTarget.h"

namespace engine {

/// Scrolls a larger content by drag or wheel, with inertia and elastic ends. The content is a child of a clipping
/// object; it starts at the top, or at the left when horizontal.
class ScrollView : public TouchTarget {
public:
  bool isSideways = false;
  Ref<GameObject> viewport, content;

  /// 1 is the top, 0 the bottom; sideways 0 is the left, 1 the right.
  float position() const;
  void setPosition(float position);
  /// Units from the beginning.
  float offset() const { return offset_; }
  void setOffset(float offset);
  /// Glides there.
  void scrollTo(float offset, float seconds = 0.4f);
  /// As little as is needed to show all of an object in the content.
  void reveal(const GameObject& object, float seconds = 0.25f);
  /// How far it can be moved.
  float range() const;
  bool isMoving() const { return speed_ != 0 || left_ > 0 || isHeld_; }
  Signal<> onMoved;

  bool wantsDrag(Vec2 way) const override;
  bool catches(const Finger&) override;
  void pressed(const Finger&) override { stop(); }
  void dragged(const Finger& finger) override;
  void dragEnded(const Finger&) override;
  bool wheeled(Vec2 notches) override;
  void late() override;
  void deactivated() override { stop(), isHeld_ = false; }
  static void describe(Description& d);

private:
  float along(Vec2 v) const { return isSideways ? -v.x : v.y; }
  void stop() { speed_ = 0, left_ = 0; }
  void glide(float seconds);
  void place();

  float offset_ = 0, speed_ = 0;  // units a second
  float from_ = 0, to_ = 0, time_ = 0, left_ = 0;
  float pulled_ = 0;  // where the finger has drawn it, beyond the ends too
  bool isHeld_ = false;
};

}  // namespace engine
