/*
 * Paints a distant picture only where the ground's tiles let it show. draw() moves the visible
 * area into the world, has GroundGaps cut it into rectangles around the tiles that aren't opaque,
 * and calls cover() for each one, clipped to it. cover() works in places relative to this object
 * and hands its results to two callbacks, so it needs no painter itself.
 */
#include "field/FieldVistaScript.h"

#include "core/look/Palette.h"
#include "engine/Engine.h"
#include "engine/map/TileLayer.h"

namespace {

const Register<FieldVistaScript> registered;

/// Where the copies begin that cover a stretch of one axis.
std::vector<float> starts(float start, float length, float from, float to, bool repeats) {
  // Steps back or forward by whole lengths to the last copy that begins at or before `from`. With
  // start 3, length 10 and a stretch from -12 to 15 that is -17, followed by -7, 3 and 13. The
  // length must be above 0, or the loop wouldn't advance.
  if (!repeats) return {start};
  std::vector<float> all;
  for (float at = start + std::floor((from - start) / length) * length; at < to; at += length) all.push_back(at);
  return all;
}

/// On the ground's tile layer: where one can see through it. Without a graphics card, pixels that are painted and
/// then covered would double the time of a frame.
class GroundGaps : public Component {
public:
  /// Rectangles of whole cells, in the world, that hold every gap within `seen`.
  std::vector<Rect> within(const Rect& seen) {
    const TileLayer& layer = *get<TileLayer>();
    const Cell low = layer.cellAt({seen.left, seen.bottom}), high = layer.cellAt({seen.right, seen.top});
    std::vector<Rect> gaps;
    for (int y = low.y; y <= high.y; y++)
      for (int x = low.x; x <= high.x; x++) {
        // Neighbouring gaps in a row become one rectangle: cells 3 to 5 give one that is three
        // units wide. The inner loop moves x on to the last cell of the run.
        if (isOpaque(layer, {x, y})) continue;
        const Vec2 first = layer.middle({x, y}).xy();
        while (x < high.x && !isOpaque(layer, {x + 1, y})) x++;
        gaps.push_back({first.x - 0.5f, first.y - 0.5f, layer.middle({x, y}).x + 0.5f, first.y + 0.5f});
      }
    return gaps;
  }

private:
  bool isOpaque(const TileLayer& layer, Cell cell) {
    // Each tile number is examined once. A new entry starts as false, so a number without a kind
    // counts as a gap; otherwise one look that isn't opaque is enough to make it one.
    const auto [known, isNew] = opaque_.try_emplace(layer.at(cell));
    if (const TileKind* kind = isNew ? layer.map().kind(known->first) : nullptr)
      known->second = std::ranges::all_of(kind->looks, [&](const TileKind::Look& look) { return isOpaque(look); });
    return known->second;
  }

  bool isOpaque(const TileKind::Look& look) {
    // Whatever can't be examined counts as a gap: painting too much costs time, but painting too
    // little would leave a hole. A failed load is remembered too. The cast makes a negative frame
    // fail the range check.
    if (look.picture.empty()) return false;
    if (!sheets_.contains(look.picture)) sheets_[look.picture] = pictures::load(look.picture);
    const auto& sheet = sheets_[look.picture];
    if (!sheet || size_t(look.frame) >= sheet->frames.size()) return false;
    const Sheet::Frame& frame = sheet->frames[size_t(look.frame)];
    for (int y = frame.y; y < frame.y + frame.height; y++)
      for (int x = frame.x; x < frame.x + frame.width; x++)
        if (sheet->picture.at(x, y).a < 255) return false;
    return true;
  }

  std::map<int, bool> opaque_;  // by tile number
  std::map<std::string, std::optional<Sheet>> sheets_;
};

std::vector<Rect> gapsWithin(const Rect& seen) {
  const auto ground = World::find("地面");
  if (!ground || !ground->get<TileLayer>()) return {seen};
  // The component stays on the ground, so its caches last from one frame to the next.
  const auto gaps = ground->get<GroundGaps>();
  return (gaps ? gaps : ground->add<GroundGaps>())->within(seen);
}

}  // namespace

void FieldVistaScript::cover(const Rect& seen, Vec2 camera, const std::function<void(const Rect&, Color)>& fill,
                             const std::function<void(const Rect&)>& copy) const {
  if (!picture) return;
  const Vec2 size = picture.size();
  // With a pace of 0.1 and the camera at 10, the picture's middle lies at 9, one unit behind the
  // camera's, before shift and wind.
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

// May grow past the picture's width, since starts() takes off whole widths when the picture
// repeats.
void FieldVistaScript::frame() { blown_ += wind * Time::delta(); }

void FieldVistaScript::draw(Painter& painter) {
  const Rect seen = painter.seen();
  const Vec2 place = object().worldPosition().xy();
  const auto fill = [&](const Rect& area, Color color) { painter.fill(area, color); };
  const auto copy = [&](const Rect& area) { painter.sprite(picture, area); };
  for (const Rect& inWorld : gapsWithin(seen + place)) {
    const Rect gap = inWorld + place * -1.0f;
    const Painter::At unclippedAfterwards(painter, object().world());
    painter.clip(gap);
    // The camera is the middle of the whole view, not of the gap; otherwise each gap would show
    // the picture in a different place.
    cover(gap, seen.middle(), fill, copy);
  }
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
