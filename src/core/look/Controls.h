#pragma once

#include "core/look/Primitives.h"
#include "engine/ui/Button.h"
#include "engine/ui/Joystick.h"

// On-screen controls for fields and stages; translucent, so that the scene stays visible.

namespace look {

/// 300 units wide.
Ref<Joystick> stick(Parent parent, const std::string& name, Vec2 at);

/// Keys in a cross, 360 units wide; a finger can slide from one to the next.
struct CrossKeys {
  Ref<Button> up, right, down, left;  // "UpButton" and so on
};
CrossKeys crossKeys(Parent parent, Vec2 at);

/// A round button with an icon.
Ref<Button> padButton(Parent parent, const std::string& name, Vec2 at, const std::string& icon, float width = 160);

/// A disc of whole pixels that lights up under a finger.
class Disc : public Image {
public:
  void draw(Painter& painter) override;
  static void describe(Description& d) { Image::describe(d); }

private:
  long width_ = 0;  // of the sprite, in pixels
};

}  // namespace look
