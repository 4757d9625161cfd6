/*
 * Draws the light effects of the gacha scenes and gives each rarity its colour. Stars, rays and
 * sparkles are not stored: every draw works out their places again from the elapsed time and from
 * scatter, which returns the same number for the same index. A halo glows for as long as its
 * object exists, while a burst destroys its own object at the end. The functions at the bottom put
 * such a component, or a plain picture, on a new object under the given parent.
 */
#include "gacha/Lights.h"

namespace gacha {
namespace {

constexpr float fullTurn = radians(360);

Vec2 along(float angle, float length) { return {std::cos(angle) * length, std::sin(angle) * length}; }

/// From 0 to 1, without using up the game's rolls.
float scatter(int index) {
  // The digits behind the point of a large sine look random but depend on the index alone, so a
  // star keeps its path from frame to frame.
  const float value = std::sin(float(index) * 12.9898f) * 43758.5453f;
  return value - std::floor(value);
}

/// `phase` counts whole rounds.
Color rainbow(float phase) {
  using namespace palette;
  static constexpr Color colors[] = {peach, butter, lime, sky, orchid};
  // A phase of 1.5 gives place 2.5, halfway between lime and sky; after orchid it returns to
  // peach.
  const float place = (phase - std::floor(phase)) * 5;
  return Color::mix(colors[int(place) % 5], colors[(int(place) + 1) % 5], place - std::floor(place));
}

/// For one of several things that stand in a circle; they differ only in the rainbow.
Color colorAround(int rare, float part) {
  // Half a round per second; part shifts the start, so that the whole rainbow lies around the
  // circle.
  return rare >= 7 ? rainbow(part + float(Time::now()) / 2) : rarityColor(rare);
}

class Burst : public Drawable {
public:
  int rare = 1;

  void frame() override {
    time_ += Time::delta();
    if (time_ > seconds) object().destroy();
  }
  void draw(Painter& painter) override {
    // The flash fades out within 0.3 seconds, long before the stars do.
    painter.fill(painter.seen(), palette::white.withAlpha(0.7f * (1 - progress(time_, 0, 0.3f))));
    const float left = 1 - progress(time_, 0, seconds);
    constexpr int stars = 40;
    for (int i = 0; i < stars; i++) {
      const float part = float(i) / stars, reach = 300 + 500 * scatter(i);
      // The stars start fast and slow down: at half time they have covered 1 - 0.125 = 0.875 of
      // their reach. The second term lets them fall.
      const Vec2 at = along(part * fullTurn, reach * (1 - left * left * left)) - Vec2{0, 160 * time_ * time_};
      // Full size for the first half of the time, then shrinking to nothing.
      const float side = (30 + 50 * scatter(i + stars)) * std::min(left * 2, 1.0f);
      painter.sprite(star_, Rect::around(at, {side, side}), {i % 3 ? colorAround(rare, part) : palette::white});
    }
  }

private:
  static constexpr float seconds = 1.1f;
  float time_ = 0;
  Sprite star_ = sprites::get("Gacha/sparkle");
};

/// The focus lines of a comic: they flicker towards the middle, and calm down after a moment.
class FocusLines : public Drawable {
public:
  void frame() override { time_ += Time::delta(); }
  void draw(Painter& painter) override {
    constexpr int lines = 56;
    // A new pattern twelve times a second, until the cap at 1.5 seconds freezes the last one. The
    // factor moves each pattern on to fresh indices.
    const int pattern = int(std::min(time_, 1.5f) * 12) * lines;
    const Color color = palette::white.withAlpha(0.6f - 0.5f * progress(time_, 0.3f, 1.5f));
    for (int i = 0; i < lines; i++) {
      // The random part is less than one slot, so the lines stay spread over the whole circle.
      const float angle = (float(i) + scatter(pattern + i)) / lines * fullTurn;
      const float width = 0.004f + 0.012f * scatter(pattern + i + 7);
      const Vec2 tip = along(angle, 340 + 220 * scatter(pattern + i + 19));
      // The tip takes two of the four corners, which makes a triangle.
      painter.shape({tip, along(angle - width, 1500), along(angle + width, 1500), tip}, color);
    }
  }

private:
  float time_ = 0;
};

const DefineTemplate focusLines("Common/Syutyusen/Syutyusen", [](GameObject& root) { root.add<FocusLines>(); });

}  // namespace

// The steps at 2 and 4 are also those of the stage's first two knocks and of playResultSound;
// change them together. From 7 on the result depends on the time, so it must be fetched again for
// each frame to keep moving.
Color rarityColor(int rare) {
  if (rare <= 2) return palette::sky;
  if (rare <= 4) return palette::lime;
  if (rare == 5) return Color::mix(palette::gold, palette::butter, 0.4f);
  return rare == 6 ? Color::mix(palette::orchid, palette::blossom, 0.2f) : rainbow(float(Time::now()) / 2);
}

void Halo::draw(Painter& painter) {
  if (strength <= 0) return;
  constexpr int rays = 12, steps = 8;
  for (int i = 0; i < rays; i++) {
    const float part = float(i) / rays, angle = part * fullTurn + time_ * 0.35f, half = i % 2 ? 0.07f : 0.12f;
    for (int step = 0; step < steps; step++) {
      // Each ray is cut into eight pieces to fade outwards, from 0.75 of the strength at the
      // middle to about 0.09 at the tip.
      const float inner = radius * float(step) / steps, outer = inner + radius / steps;
      painter.shape({along(angle - half, inner), along(angle - half, outer), along(angle + half, outer),
                     along(angle + half, inner)},
                    colorAround(rare, part).withAlpha(strength * 0.75f * float(steps - step) / steps));
    }
  }
  for (int ring = 0; ring < 6; ring++) {
    // Smaller and whiter discs lie on top of each other, from 0.95 down to 0.35 of the radius, and
    // breathe by 3 percent.
    const float side = radius * (0.95f - 0.12f * float(ring)) * (1 + 0.03f * std::sin(time_ * 4));
    const Color color = Color::mix(rarityColor(rare), palette::white, float(ring) / 6);
    painter.sprite(disc_, Rect::around({}, {side, side}), {color.withAlpha(strength * 0.2f)});
  }
  for (int i = 0; i < 22; i++) {
    // Runs from 0 to 1 again and again, with a different start for each sparkle.
    const float age = std::fmod(time_ * (gathers ? 0.9f : 0.3f) + scatter(i), 1.0f);
    // Gathering sparkles speed up from 0.9 of the radius to 0.2; the others drift the opposite way
    // at an even pace.
    const float distance = radius * (0.2f + 0.7f * (gathers ? 1 - age * age : age));
    // The size is 0 at both ends of the age, which hides the jump back to the start.
    const float side = (20 + 26 * scatter(i + 40)) * std::sin(age * fullTurn / 2);
    painter.sprite(sparkle_, Rect::around(along(scatter(i + 80) * fullTurn, distance), {side, side}),
                   {palette::white.withAlpha(std::min(strength * 2, 1.0f))});
  }
}

Ref<Halo> halo(look::Parent parent, Vec2 at, float radius, int rare) {
  const auto light = look::group(parent, "Halo", {at.x, at.y})->add<Halo>();
  light->radius = radius;
  light->rare = rare;
  return light;
}

void burst(look::Parent parent, int rare) { look::group(parent, "Burst", {})->add<Burst>()->rare = rare; }

Ref<Image> prop(look::Parent parent, const std::string& name, Vec2 at, const std::string& picture, float pixel) {
  const Sprite sprite = sprites::get("Gacha/" + picture);
  // At the default of 5, a picture of 40 by 30 pixels measures 200 by 150 units.
  const Vec2 size = sprite.pixels() * pixel;
  const auto image = look::group(parent, name, {at.x, at.y, size.x, size.y})->add<Image>();
  image->sprite = sprite;
  return image;
}

}  // namespace gacha
