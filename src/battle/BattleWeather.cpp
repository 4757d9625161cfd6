/*
 * Paints a tint and moving particles for each kind of weather, driven by one table. At program
 * start every row of the table becomes a template; an object made from it points back to its row,
 * takes its parent's size at each frame and advances its own clock. Drawing derives every particle
 * anew from its index and that clock, so two effects of equal age and size look the same.
 */
#include <cmath>

#include "core/look/Look.h"
#include "core/look/Motion.h"

// Weather particles over a battle or a field. Their positions are a function of time, so they need no state and don't
// use the game's random generator.

namespace {

// The table fills these fields by position, so a new field belongs at the end, or every row must
// change.
struct Flake {
  int count;
  Vec2 speed;       // heights of the view in a second
  Vec2 size;        // units
  float slant = 0;  // units to the side from one end to the other
  float swing = 0;  // units to both sides
  Color near, far;
  bool isSoft = false;  // fades upwards and downwards
};

struct Sky {
  Color top, bottom;  // over the whole view
  Flake flake;
};

/// A hash from 0 to 1, different for each particle and purpose.
float spread(int i, float purpose) {
  // Only the fraction after the large factor is kept. Subtracting the floor also brings negative
  // values into range: -0.3 becomes 0.7.
  const float value = std::sin(float(i) * 12.9898f + purpose * 78.233f) * 43758.547f;
  return value - std::floor(value);
}

class WeatherEffect : public Drawable {
public:
  const Sky* sky = nullptr;

  void frame() override {
    time_ += Time::delta();
    if (const GameObject* box = object().parent()) object().setSize(box->size());
  }

  void draw(Painter& painter) override {
    if (!sky) return;
    const Rect all = Rect::around({}, object().size());
    painter.material("Untextured", {});
    painter.gradient(all, sky->top, sky->bottom);
    drawFlakes(painter, all, sky->flake);
    painter.material("", {});
  }
  static void describe(Description&) {}

private:
  void drawFlakes(Painter& painter, const Rect& all, const Flake& flake) const {
    for (int i = 0; i < flake.count; i++) {
      // One number from 0.45 to 1 sets speed, size, slant and colour together, so that near
      // particles are larger and faster than far ones. The swing is left out of it.
      const float depth = 0.45f + 0.55f * spread(i, 1);
      // Places are fractions of the view, so `speed.x` acts on its width and `speed.y` on its
      // height.
      Vec2 part{spread(i, 2) + time_ * flake.speed.x * depth, spread(i, 3) + time_ * flake.speed.y * depth};
      // Wraps around at the edges: a start at 0.3 with speed -2.2 and depth 0.5 is at -0.8 after a
      // second, which becomes 0.2. What falls out below comes in again at the top.
      part = {part.x - std::floor(part.x), part.y - std::floor(part.y)};
      // The index shifts the phase, so the particles don't sway in step; a full sway takes about
      // 3.1 seconds.
      const float swing = flake.swing * std::sin(time_ * 2 + float(i));
      const Vec2 at{all.left + part.x * all.width() + swing, all.bottom + part.y * all.height()};
      const Color color = Color::mix(flake.far, flake.near, depth);
      const Vec2 half = flake.size * depth / 2;
      if (flake.isSoft) {
        // Two gradients meet at the middle in full colour and fade to nothing at the outer edges.
        // The slant isn't used here.
        const Rect band{at.x - half.x, at.y - half.y, at.x + half.x, at.y + half.y};
        painter.gradient({band.left, at.y, band.right, band.top}, color.withAlpha(0), color);
        painter.gradient({band.left, band.bottom, band.right, at.y}, color, color.withAlpha(0));
        continue;
      }
      // Half the slant goes to each end, the lower to the left and the upper to the right. Rain
      // leans by 10 over a height of 84 and drifts left as it falls, so its streaks lie roughly
      // along their path.
      const float slant = flake.slant * depth / 2;
      painter.shape({{at.x - half.x - slant, at.y - half.y},
                     {at.x + half.x - slant, at.y - half.y},
                     {at.x + half.x + slant, at.y + half.y},
                     {at.x - half.x + slant, at.y + half.y}},
                    color);
    }
  }

  float time_ = 0;
};

using namespace palette;

// Each row holds the template's name, the tint at the top and bottom, then the flake. Rain reads:
// 110 particles, speed (-0.25, -2.2), 6 wide and 84 high, slant 10, no swing, near and far colour.
// Among the colours, `sky` is the palette's, not the member.
const struct {
  const char* name;
  Sky sky;
} skies[] = {
    {"WeatherRain",
     {deep.withAlpha(0.3f),
      deep.withAlpha(0.08f),
      {110, {-0.25f, -2.2f}, {6, 84}, 10, 0, ice.withAlpha(0.8f), sky.withAlpha(0.4f)}}},
    {"WeatherSunny",
     {gold.withAlpha(0.26f),
      butter.withAlpha(0.05f),
      {9, {0.02f, 0}, {60, 1500}, 620, 0, butter.withAlpha(0.13f), butter.withAlpha(0.05f)}}},
    {"WeatherSnow",
     {slate.withAlpha(0.16f),
      cloud.withAlpha(0.08f),
      {60, {0.02f, -0.16f}, {14, 14}, 0, 26, white.withAlpha(0.95f), cloud.withAlpha(0.6f)}}},
    {"WeatherHubuki",
     {slate.withAlpha(0.24f),
      cloud.withAlpha(0.1f),
      {110, {1.1f, -0.7f}, {16, 10}, 6, 10, white.withAlpha(0.95f), cloud.withAlpha(0.5f)}}},
    {"WeatherJihubuki",
     {cloud.withAlpha(0.2f),
      white.withAlpha(0.26f),
      {120, {1.7f, 0.12f}, {44, 8}, 0, 14, white.withAlpha(0.85f), cloud.withAlpha(0.4f)}}},
    {"WeatherSunaarashi",
     {amber.withAlpha(0.24f),
      sand.withAlpha(0.16f),
      {120, {1.5f, -0.1f}, {46, 7}, 0, 12, sand.withAlpha(0.9f), clay.withAlpha(0.5f)}}},
    {"WeatherWind",
     {moss.withAlpha(0.16f),
      leaf.withAlpha(0.05f),
      {34, {1.3f, -0.05f}, {190, 4}, 0, 18, white.withAlpha(0.55f), lime.withAlpha(0.25f)}}},
    {"WeatherArare",
     {dusk.withAlpha(0.2f),
      slate.withAlpha(0.05f),
      {70, {-0.1f, -1.5f}, {13, 16}, 0, 0, white.withAlpha(0.95f), ice.withAlpha(0.6f)}}},
    {"WeatherNoumu",
     {cloud.withAlpha(0.26f),
      cloud.withAlpha(0.16f),
      {7, {0, 0.03f}, {4000, 300}, 0, 0, white.withAlpha(0.3f), cloud.withAlpha(0.2f), true}}},
};

// The constant exists only so that its initializer registers the templates. It must stand below
// `skies`, because initialization within a file runs from top to bottom. The lambdas may keep
// references to the rows, which last as long as the program.
const bool areTemplates = [] {
  for (const auto& one : skies)
    Templates::define(std::string("Battle/Weather/") + one.name, [&one](GameObject& root) {
      root.add<WeatherEffect>()->sky = &one.sky;
      root.add<look::Fades>()->seconds = 0.8f;
    });
  return true;
}();

}  // namespace
