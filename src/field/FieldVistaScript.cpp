#include "field/FieldVistaScript.h"

#include "core/look/Palette.h"
#include "engine/Engine.h"

namespace {

const Register<FieldVistaScript> registered;

/// Where the copies begin that cover a stretch of one axis.
std::vector<float> starts(float start, float length, float from, float to, bool repeats) {
  if (!repeats) return {start};
  std::vector<float> all;
  for (float at = start + std::floor((from - start) / length) * length; at < to; at += length) all.push_back(at);
  return all;
}

}  // namespace

void FieldVistaScript::cover(const Rect& seen, Vec2 camera, const std::function<void(const Rect&, Color)>& fill,
                             const std::function<void(const Rect&)>& copy) const {
  if (!picture) return;
  const Vec2 size = picture.size();
  const Rect one = Rect::around(camera - camera * pace + shift + Vec2{blown_, 0}, size);
  const auto band = [&](float bottom, float top, const std::string& letter) {
    if (letter.empty() || top <= bottom) return;
    const auto entry = std::ranges::find(palette::entries, letter[0], &palette::Entry::letter);
    if (entry != std::end(palette::entries)) fill({seen.left, bottom, seen.right, top}, Color::rgb(entry->rgb));
  };
  // The overlap hides a seam between a fill and the picture.
  band(std::max(one.top - 0.1f, seen.bottom), seen.top, above);
  band(seen.bottom, std::min(one.bottom + 0.1f, seen.top), below);
  for (const float y : starts(one.bottom, size.y, seen.bottom, seen.top, repeat == Repeat::Both))
    for (const float x : starts(one.left, size.x, seen.left, seen.right, repeat != Repeat::None))
      copy({x, y, x + size.x, y + size.y});
}

void FieldVistaScript::frame() { blown_ += wind * Time::delta(); }

void FieldVistaScript::draw(Painter& painter) {
  const Rect seen = painter.seen();
  cover(
      seen, seen.middle(), [&](const Rect& area, Color color) { painter.fill(area, color); },
      [&](const Rect& area) { painter.sprite(picture, area); });
}

void FieldVistaScript::describe(Description& d) {
  d.field("picture", &FieldVistaScript::picture);
  d.field("pace", &FieldVistaScript::pace);
  d.field("shift", &FieldVistaScript::shift);
  d.field("wind", &FieldVistaScript::wind);
  d.field("repeat", &FieldVistaScript::repeat);
  d.field("above", &FieldVistaScript::above);
  d.field("below", &FieldVistaScript::below);
  d.field("order", &FieldVistaScript::order);
}
