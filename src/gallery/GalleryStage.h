#pragma once

#include <functional>

#include "core/look/Primitives.h"
#include "engine/draw/Renderer.h"

namespace gallery {

/// Plays a behaviour again and again.
class Stage : public Component {
public:
  std::function<void(look::Parent)> play;
  float seconds = 3;

  void started() override { begin(); }
  void frame() override;

private:
  void begin();
  float left_ = 0;
};

/// The name of a behaviour, and how it is shown.
struct Demo {
  const char* name;
  float seconds;
  void (*play)(look::Parent stage);
};
/// Cards side by side that fill the page.
void showDemos(look::Parent page, std::span<const Demo> demos);

// What stands on the stages, which are 400 units wide.

inline constexpr const char* figure = "CharaChip/タビーチップ";
Ref<SpriteRenderer> sprite(look::Parent stage, Vec2 at, const std::string& picture, float height = 90);
Ref<SpriteRenderer> walker(look::Parent stage, Vec2 at);

}  // namespace gallery
