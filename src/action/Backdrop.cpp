#include <map>
#include <optional>

#include "engine/Engine.h"
#include "engine/draw/Renderer.h"

namespace {

/// The sky of a side-view scene, with rows of distant things that pass more slowly than the ground.
class SideViewBackdrop : public Renderer {
public:
  /// "meadow", "dusk", "night", "snow" or "cave"; "none" where the map has a vista of its own.
  std::string view = "meadow";
  /// The height at which the nearest row stands while the camera is level with it.
  float horizon = 6;

  SideViewBackdrop() { order = -2000; }

  Rect area() const override { return Rect::around({}, {100000, 100000}); }

  void draw(Painter& painter) override {
    if (view == "none") return;
    const Look& look = looks().at(view);
    const Rect seen = painter.seen();
    painter.gradient(seen, Color::rgb(look.zenith), Color::rgb(look.haze));
    drawRow(painter, "clouds", 0.12f, 9.5f, {});
    drawRow(painter, "far", 0.25f, 1.5f, Color::rgb(look.far));
    drawRow(painter, "near", 0.45f, 0, Color::rgb(look.near));
  }

  static void describe(Description& d) {
    d.field("view", &SideViewBackdrop::view);
    d.field("horizon", &SideViewBackdrop::horizon);
  }

private:
  struct Look {
    unsigned zenith, haze;
    unsigned far, near;  // the colours of the rows' lowest pixels, which go on below them
  };

  static const std::map<std::string, Look>& looks() {
    static const std::map<std::string, Look> all = {{"meadow", {0x2f86b8, 0xffffff, 0x8e9cc4, 0x2f7a56}},
                                                    {"dusk", {0x4c2a6b, 0xffe08a, 0x8446a0, 0x4c2a6b}},
                                                    {"night", {0x1b1a2e, 0x5e6a9a, 0x3f4470, 0x2a2b4a}},
                                                    {"snow", {0x5e6a9a, 0xffffff, 0xc3cfe6, 0x8e9cc4}},
                                                    {"cave", {0x1b1a2e, 0x3f4470, 0x2a2b4a, 0x1b1a2e}}};
    return all;
  }

  /// `pace` is 1 for what moves with the ground and 0 for what stays with the camera.
  void drawRow(Painter& painter, const std::string& row, float pace, float rise, std::optional<Color> below) const {
    const Sprite sprite = sprites::get("Action/Backdrop/" + view + "-" + row);
    const Rect seen = painter.seen();
    const Vec2 size = sprite.size(), camera{(seen.left + seen.right) / 2, (seen.bottom + seen.top) / 2};
    const float bottom = horizon + rise - 1.8f + (camera.y - horizon) * (1 - pace) * 0.6f;
    const float origin = camera.x * (1 - pace);
    if (below && bottom > seen.bottom) painter.fill({seen.left, seen.bottom, seen.right, bottom + 0.1f}, *below);
    for (float left = origin + std::floor((seen.left - origin) / size.x) * size.x; left < seen.right; left += size.x)
      painter.sprite(sprite, {left, bottom, left + size.x, bottom + size.y});
  }
};

const Register<SideViewBackdrop> registered;

}  // namespace
