/*
 * Builds the displays for values and creatures: bars, meters, counters, signs, star rows, slots
 * and cards. A bar is a slider holding the value with an image below it that looks the slider up
 * and eases towards it, so callers just set the value. Signs, counters and slots are composed from
 * plates, icons and texts. Two drawables paint themselves in whole pixels, and a template source
 * registered at program start supplies creature pictures by path.
 */
#include "core/look/Gauges.h"
#include "core/look/Elements.h"

#include <cmath>

#include "engine/Strings.h"
#include "engine/Time.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Region.h"

namespace look {
namespace {

// Keeps two amounts of its own: shown_ follows the slider's value, and trail_ lags behind to mark
// what was just lost.
class BarImage : public Image {
public:
  Gauge kind = Gauge::Hp;

  void late() override {
    const auto slider = object().getUpwards<Slider>();
    if (!slider) return;
    // The amounts start at -1, so a new bar takes its value at once instead of growing from empty.
    // A slider that can be moved by hand also jumps, as easing would lag behind the finger.
    const float now = slider->part(), seconds = Time::realDelta();
    // When the experience bar drops, the creature has levelled up.
    if (shown_ < 0 || slider->interactable || (kind == Gauge::Exp && now < shown_)) shown_ = trail_ = now;
    // The exponential keeps the speed independent of the frame rate. At 60 frames a second each
    // step closes about 21 percent of the gap.
    shown_ += (now - shown_) * (1 - std::exp(-14 * seconds));
    // Easing alone would only creep closer; landing exactly on the value lets the comparison below
    // detect a settled bar.
    if (std::abs(now - shown_) < 0.002f) shown_ = now;
    // The trail starts shrinking after the bar has settled.
    rest_ = shown_ == now ? rest_ - seconds : 0.3f;
    // After a drop from 1 to 0.5 the trail waits 0.3 seconds once the bar has settled, then
    // shrinks by 0.8 a second and catches up in about 0.63 seconds. A rising bar pulls it along at
    // once.
    if (trail_ < shown_)
      trail_ = shown_;
    else if (rest_ <= 0)
      trail_ = std::max(trail_ - seconds * 0.8f, shown_);
  }

  void draw(Painter& painter) override {
    using namespace palette;
    const PixelGrid grid(painter, object());
    const float unit = grid.whole(pixel);
    const Rect area = grid.snap(Rect::around({}, object().size()));
    // This rectangle and the next each fall one unit short on opposite sides, which leaves the
    // four corner pixels open.
    painter.fill({area.left + unit, area.bottom, area.right - unit, area.top}, ink.withAlpha(color.a));
    painter.fill({area.left, area.bottom + unit, area.right, area.top - unit}, ink.withAlpha(color.a));
    const Rect inside = area.inset(unit);
    painter.fill(inside, night.withAlpha(color.a));
    // The trail goes first, so the current amount covers all of it but the part just lost.
    part(painter, grid, inside, unit, trail_, Color::mix(peach, white, 0.35f));
    part(painter, grid, inside, unit, shown_, fillColor());
  }

  static void describe(Description& d) {
    Image::describe(d);
    d.field("kind", &BarImage::kind);
  }

private:
  Color fillColor() const {
    using namespace palette;
    // A colour set on the image replaces the automatic one; pure white means that none was chosen.
    if (color.r != 1 || color.g != 1 || color.b != 1) return color;
    if (kind == Gauge::Exp) return sky;
    if (kind == Gauge::Pp) return violet;
    // Judged by the eased amount, so a falling bar changes colour as it passes one half and one
    // quarter.
    return shown_ >= 0.5f ? leaf : shown_ >= 0.25f ? gold : coral;
  }
  void part(Painter& painter, const PixelGrid& grid, const Rect& inside, float unit, float amount, Color tone) const {
    if (amount <= 0) return;
    Rect bar = inside;
    // However small, an amount above zero stays visible as at least one unit.
    bar.right = std::max(bar.left + unit, grid.snap({0, 0, bar.left + bar.width() * amount, 0}).right);
    const Color light = Color::mix(tone, palette::white, 0.45f), dark = Color::mix(tone, palette::ink, 0.35f);
    painter.fill(bar, tone.withAlpha(color.a));
    painter.fill({bar.left, bar.top - unit, bar.right, bar.top}, light.withAlpha(color.a));
    painter.fill({bar.left, bar.bottom, bar.right, bar.bottom + unit}, dark.withAlpha(color.a));
  }

  float shown_ = -1, trail_ = -1, rest_ = 0;
};

/// The backdrop of a creature's element, cropped around the horizon, with a shadow on the ground.
class Habitat : public Drawable {
public:
  int element = 0;

  void draw(Painter& painter) override {
    static constexpr const char* views[] = {"meadow", "volcano", "sea",   "forest", "sky",   "snow", "tower",
                                            "desert", "meadow",  "night", "ruins",  "space", "cave"};
    constexpr float horizon = 178;  // rows of the picture above the ground
    // The remainder keeps the index inside the table, so element 13 shows the same view as 0.
    const Sprite view = sprites::get(std::string("Scenery/") + views[size_t(element) % std::size(views)]);
    const PixelGrid grid(painter, object());
    const Vec2 size = object().size();
    // One picture pixel becomes at least large enough for the view to span the object's width.
    const float unit = grid.covering(std::max(pixel, size.x / view.pixels().x));
    const Vec2 own = view.pixels() * unit;
    const float top = -size.y * 0.12f + horizon * unit;
    const Rect area{-own.x / 2, top - own.y, own.x / 2, top}, snapped = grid.snap(area);
    // Only the corner's shift is used, so the picture keeps its whole-pixel scale. It can extend
    // beyond the object, so the parent has to clip it.
    painter.sprite(view, area + Vec2{snapped.left - area.left, snapped.top - area.top});
    painter.fill(Rect::around({}, size), palette::night.withAlpha(0.18f));
    // The creature's shadow.
    const float width = std::min(size.x * 0.5f, size.y * 0.62f), foot = -size.y * 0.37f;
    // Three strips, each two units high and two units apart, touch without overlapping, so the
    // translucent colour doesn't double. The wider middle one rounds the shape.
    for (const float row : {-1.0f, 0.0f, 1.0f}) {
      const float half = width * (row == 0 ? 0.5f : 0.42f), y = foot + row * 2 * unit;
      painter.fill(grid.snap({-half, y - unit, half, y + unit}), palette::ink.withAlpha(0.3f));
    }
  }
  static void describe(Description& d) { d.field("element", &Habitat::element); }
};

Ref<GameObject> sign(Parent parent, const std::string& name, Vec2 at, const std::string& icon, const std::string& words,
                     Color color) {
  // Grows with the text: two characters give 140, with the icon centred at -40 and 76 units left
  // for the words.
  const float width = 80 + 30 * float(text::length(words));
  const auto plate = look::plate(parent, name, {at.x, at.y, width, 60}, Skin::Badge);
  plate->color = color;
  look::icon(plate, "Icon", {-width / 2 + 30, 0}, icon);
  text(plate, "Text", {24, 0, width - 64, 50}, words, Type::Small, Align::Center)->color = palette::white;
  return plate->object();
}

}  // namespace

Ref<Slider> bar(Parent parent, const std::string& name, Area area, Gauge kind, float value) {
  const auto slider = group(parent, name, area)->add<Slider>();
  // Besides blocking input, this makes BarImage ease to new values instead of jumping.
  slider->interactable = false;
  slider->setValue(value);
  groove(slider, {0, 0, area.width, area.height}, kind);
  return slider;
}

// Needs a slider among the objects above it to show an amount; without one the amounts stay at -1
// and an empty groove is drawn.
Ref<Image> groove(Parent parent, Area area, Gauge kind) {
  const auto image = group(parent, "Bar", area)->add<BarImage>();
  image->kind = kind;
  return image;
}

void Meter::show(int64_t value, int64_t max) {
  // A maximum of zero or less gives an empty bar instead of a division by zero.
  bar->setValue(max > 0 ? float(double(value) / double(max)) : 0);
  numbers->text = fmt::format("{} / {}", value, max);
}

void Meter::describe(Description& d) {
  d.field("kind", &Meter::kind);
  d.field("bar", &Meter::bar);
  d.field("numbers", &Meter::numbers);
}

Ref<Meter> meter(Parent parent, const std::string& name, Area area, Gauge kind, int64_t value, int64_t max) {
  // Indexed by the gauge kind, so the order has to follow the values of Gauge.
  static const char* const names[] = {"HP", "PP", "EXP"};
  const auto meter = group(parent, name, area)->add<Meter>();
  const float half = area.width / 2;
  text(meter, "Name", {-half + 35, 14, 70, 40}, names[int(kind)], Type::Small)->color = palette::gold;
  meter->kind = kind;
  meter->numbers = text(meter, "Text", {40, 14, area.width - 80, 40}, "", Type::Small, Align::Right);
  meter->bar = bar(meter, "Gauge", {0, -16, area.width, 24}, kind);
  // Comes last because show() writes to both the bar and the numbers.
  meter->show(value, max);
  return meter;
}

Ref<Text> counter(Parent parent, const std::string& name, Area area, const std::string& icon,
                  const std::string& number) {
  const auto band = plate(parent, name + "Plate", area, Skin::Field);
  look::icon(band, "Icon", {-area.width / 2 + 36, 0}, icon);
  // The text carries the plain name and the plate the suffixed one, so a search for the name finds
  // the figures.
  const auto figures = text(band, name, {26, 0, area.width - 92, area.height - 10}, number, Type::Number, Align::Right);
  figures->wraps = false;
  return figures;
}

const char* ailmentName(int ailment) {
  static const char* const names[] = {"",     "まひ", "どく", "寄生", "石化",     "呪い",
                                      "封印", "火傷", "凍傷", "廃人", "閉じ込め", "混乱"};
  // Number 0 and unknown numbers both give an empty name.
  return ailment >= 0 && ailment < 12 ? names[ailment] : "";
}

Ref<GameObject> element(Parent parent, const std::string& name, Vec2 at, int element) {
  return sign(parent, name, at, fmt::format("element{}", element), elementName(element), elementColor(element));
}

Ref<GameObject> ailment(Parent parent, const std::string& name, Vec2 at, int ailment) {
  return sign(parent, name, at, fmt::format("ailment{}", ailment), ailmentName(ailment), palette::violet);
}

Ref<GameObject> stars(Parent parent, const std::string& name, Vec2 at, int count) {
  // A count of zero still reserves the width of one star, so the row never has zero width.
  const auto row = line(parent, name, {at.x, at.y, 32 * float(std::max(count, 1)), 40}, 2);
  for (int i = 0; i < std::min(count, 10); i++) picture(row, "Star", {0, 0, 30, 30}, "Icon/star-small");
  return row;
}

Ref<Button> slot(Parent parent, const std::string& name, Vec2 at, const std::string& picture,
                 const std::string& number) {
  const auto plate = look::plate(parent, name, {at.x, at.y, 120, 120}, Skin::Field);
  const auto image = look::picture(plate, "Image", {0, 0, 80, 80}, picture);
  // The image object exists even without a picture, so a later one can be set and switched on
  // without rebuilding the slot.
  image->object().setActive(!picture.empty());
  text(plate, "Number", {-6, -38, 96, 40}, number, Type::Small, Align::Right)->outline = 4;
  return plate->object().add<Button>();
}

namespace {

Templates::Builder creature(const std::string& path) {
  // An empty builder means that the path doesn't belong to this source.
  if (!path.starts_with("AA/")) return {};
  // The path is captured by value because the builder is run after this call has returned.
  return [path](GameObject& root) {
    root.setSize({creatureSide, creatureSide});
    const auto image = root.add<Image>();
    image->sprite = sprites::get(path);
    image->keepsAspect = true;
  };
}

const bool areTemplates = [] { return Templates::addSource(creature), true; }();

}  // namespace

Ref<GameObject> creatureCard(Parent parent, const std::string& name, Area area, const std::string& picture,
                             int element) {
  const auto card = group(parent, name, area);
  const float edge = 2 * pixel;
  // The backdrop is clipped two pixels inside the card, so that it can't show past the frame's
  // edge.
  const auto ground = anchored(card, "Ground", edge, edge, edge, edge);
  ground->add<ClipsDrawing>();
  // Sized to the whole card rather than the clipped ground, so the horizon and the shadow follow
  // the card's proportions.
  group(ground, "Habitat", {0, 0, area.width, area.height})->add<Habitat>()->element = element;
  // A card of 200 by 300 gives the creature 172 by 252, placed 6 below the middle.
  const auto place = group(card, "CharaImage", {0, -area.height * 0.02f, area.width * 0.86f, area.height * 0.84f});
  if (!picture.empty())
    look::picture(place, "Image", {0, 0, place->size().x, place->size().y}, picture)->color = creatureTone(element);
  // Added last so that the frame lies over the backdrop and the creature.
  plate(card, "Frame", {0, 0, area.width, area.height}, Skin::Frame);
  return card;
}

}  // namespace look
