/*
 * Supplies the colours and stretchable frames of the widgets. `tones` or `tinted` chooses the
 * colours and `shape` the drawing; `frame` then writes the drawing's name and six of the colours
 * into a sprite name, from which `draw`, registered as a picture source, paints the picture. That
 * name is the only link between the two, so both must keep the same order of colours. The `top`
 * and `bottom` tones are not in it and don't affect the sprite.
 */
#include "core/look/Skin.h"

#include <algorithm>
#include <cmath>

#include "core/art/PixelBook.h"
#include "core/look/Elements.h"
#include "engine/Picture.h"

namespace look {
namespace {

using engine::Color;
using engine::Pixel;

Color mix(Color a, Color b, float t) { return Color::mix(a, b, t); }

constexpr std::string_view folder = "Look/";

// Drops the alpha and clamps each part, so the result always fits six digits: (1, 0.5, 0) gives
// ff8000.
unsigned hex(Color c) {
  const auto part = [](float v) { return unsigned(std::lround(std::clamp(v, 0.0f, 1.0f) * 255)); };
  return part(c.r) << 16 | part(c.g) << 8 | part(c.b);
}

/// "Look/button/" and the colours of the letters L, E, D, S, G and I.
std::optional<engine::Sheet> draw(const std::string& name) {
  // An empty result means that the name is not one of these frames.
  if (!name.starts_with(folder)) return {};
  const size_t slash = name.find('/', folder.size());
  if (slash == name.npos) return {};
  const art::Drawing& drawing = art::book("Look").drawing(name.substr(folder.size(), slash - folder.size()));
  // The position of a letter is the position of its colour in the name: D is the third, so its
  // digits start 12 after the slash.
  constexpr std::string_view letters = "LEDSGI";
  engine::Sheet sheet;
  sheet.picture = engine::Picture(drawing.width, drawing.height);
  // Leaves a middle of one or two pixels to stretch: a side of 17 gives a border of 8, a side of
  // 16 gives 7.
  sheet.border = (std::min(drawing.width, drawing.height) - 1) / 2;
  for (int y = 0; y < drawing.height; y++)
    for (int x = 0; x < drawing.width; x++) {
      const size_t tone = letters.find(drawing.at(x, y));
      // Other letters stay unpainted, among them F, which marks the inner area that `groundOf`
      // measures.
      if (tone == letters.npos) continue;
      const unsigned rgb = unsigned(std::stoul(name.substr(slash + 1 + tone * 6, 6), nullptr, 16));
      sheet.picture.at(x, y) = {uint8_t(rgb >> 16), uint8_t(rgb >> 8), uint8_t(rgb), 255};
    }
  return sheet;
}

// The variable exists for its initialiser, which registers `draw` during static initialisation.
const bool isSource = [] { return engine::pictures::addSource(draw), true; }();

/// The inner area of a frame drawing.
Frame groundOf(const std::string& shape) {
  const art::Drawing& drawing = art::book("Look").drawing(shape);
  int left = drawing.width, right = -1, top = drawing.height, bottom = -1;
  for (int y = 0; y < drawing.height; y++)
    for (int x = 0; x < drawing.width; x++)
      if (drawing.at(x, y) == 'F')
        left = std::min(left, x), right = std::max(right, x), top = std::min(top, y), bottom = y;
  // Turns the outermost F pixels into distances from the edges; rows count from the top. In a
  // drawing 9 high with F in rows 2 to 5, `top` is 2 and `bottom` is 9 - 1 - 5 = 3.
  return {{}, float(left), float(drawing.height - 1 - bottom), float(drawing.width - 1 - right), float(top)};
}

/// A button from its main colour.
Tones button(Color c) {
  using namespace palette;
  return {ink, mix(c, white, 0.45f), mix(c, ink, 0.28f), mix(c, ink, 0.55f), c,
          c,   mix(c, white, 0.1f),  mix(c, ink, 0.12f)};
}

}  // namespace

// The inner area depends on the drawing alone, so it is measured once per shape and kept. Tones
// that differ only in `top` and `bottom` share a sprite, as Sign and Frame do.
Frame frame(const std::string& shape, const Tones& t) {
  static std::map<std::string, Frame> grounds;
  const auto [ground, isNew] = grounds.try_emplace(shape);
  if (isNew) ground->second = groundOf(shape);
  Frame result = ground->second;
  result.sprite =
      engine::sprites::get(fmt::format("{}{}/{:06x}{:06x}{:06x}{:06x}{:06x}{:06x}", folder, shape, hex(t.line),
                                       hex(t.edge), hex(t.shade), hex(t.side), hex(t.gap), hex(t.inner)));
  return result;
}

// Each skin needs a row here, since `at` throws for a missing one. The reference stays valid, as
// the table is static and never changes.
const Tones& tones(Skin skin) {
  using namespace palette;
  constexpr Color clear{0, 0, 0, 0};
  static const std::map<Skin, Tones> all = {
      // line, edge, shade, side, gap, inner, top, bottom
      {Skin::Window, {ink, cloud, mist, dusk, ink, slate, mix(dusk, night, 0.45f), mix(night, ink, 0.35f)}},
      {Skin::Card, {ink, slate, dusk, ink, dusk, dusk, mix(dusk, slate, 0.15f), mix(dusk, night, 0.45f)}},
      {Skin::Parchment, {Color::rgb(0x3d2a33), white, sand, clay, clay, sand, paper, Color::rgb(0xe9d2a4)}},
      {Skin::Board, {ink, white, cloud, ink, cloud, white, Color::rgb(0xf6f5ef), Color::rgb(0xeceae0)}},
      {Skin::Balloon, {ink, white, white, ink, white, white, white, white}},
      {Skin::Field, {ink, slate, dusk, ink, mix(ink, Color::rgb(0), 0.3f), ink, ink, mix(night, ink, 0.5f)}},
      {Skin::Primary, button(sea)},
      {Skin::Normal, button(mix(slate, dusk, 0.35f))},
      {Skin::Quiet, button(mix(dusk, night, 0.25f))},
      {Skin::Danger, button(mix(coral, blood, 0.35f))},
      {Skin::Chosen, button(mix(gold, amber, 0.3f))},
      {Skin::Sign, {ink, cloud, mist, dusk, ink, slate, night, ink}},
      {Skin::Frame, {ink, cloud, mist, dusk, ink, slate, clear, clear}},
      {Skin::Badge, {ink, butter, amber, ink, amber, amber, gold, amber}},
      {Skin::Plain, {ink, ink, ink, ink, ink, ink, ink, ink}},
  };
  return all.at(skin);
}

Tones tinted(Color color) {
  using namespace palette;
  constexpr int light = 8;  // its own colour is too pale for white letters
  // An exact element colour comes first, whatever its alpha. The loop relies on `elementTint`
  // returning a default colour after the last element.
  for (int element = 1; elementTint(element) != Color(); element++)
    if (elementTint(element) == color.withAlpha(1))
      return button(element == light ? mix(gold, moss, 0.25f) : elementColor(element));
  const float high = std::max({color.r, color.g, color.b}), low = std::min({color.r, color.g, color.b});
  const float range = high - low, strength = range / std::max(high, 0.01f);
  // Greys have no useful hue, and this return also keeps a `range` of 0 from the divisions below.
  if (strength < 0.15f) return button(mix(ink, mist, 0.2f + 0.5f * std::min(high, 1.0f)));
  float hue = high == color.r   ? (color.g - color.b) / range
              : high == color.g ? (color.b - color.r) / range + 2
                                : (color.r - color.g) / range + 4;
  // Degrees on the colour wheel: (1, 0.5, 0) gives 0.5, thus 30, which is amber in the table.
  // Negative values belong to the reds just below 360, which is why coral stands at both ends.
  hue = 60 * (hue < 0 ? hue + 6 : hue);
  struct {
    float upTo;
    Color tone;
  } const tones[] = {{18, coral},   {45, amber},   {70, gold},  {165, mix(leaf, moss, 0.35f)}, {195, {}}, {240, sea},
                     {290, violet}, {340, orchid}, {361, coral}};
  // The last limit of 361 lies above any hue, so the search always finds a row.
  const Color tone =
      std::find_if(std::begin(tones), std::end(tones), [&](const auto& t) { return hue < t.upTo; })->tone;
  if (tone == Color()) return look::tones(Skin::Chosen);  // scripts use cyan to mark the selection
  // Pale colours stay nearer to slate, and full strength is reached from about 0.56. Colours
  // darker than 0.75 are mixed with ink: a `high` of 0.35 adds 40%.
  return button(mix(mix(slate, tone, std::min(strength * 1.8f, 1.0f)), ink, std::max(0.75f - high, 0.0f)));
}

const char* shape(Skin skin, bool isPressed) {
  switch (skin) {
    case Skin::Window:
    case Skin::Parchment:
      return "window";
    case Skin::Card:
      return "card";
    case Skin::Field:
      return "field";
    case Skin::Badge:
      return "pill";
    default:
      // Only this drawing has a pressed form; the shapes above ignore `isPressed`.
      return isPressed ? "button-down" : "button";
  }
}

bool isLight(Skin skin) { return skin == Skin::Parchment || skin == Skin::Board || skin == Skin::Balloon; }

}  // namespace look
