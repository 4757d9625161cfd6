/*
 * Builds the round on-screen controls and generates their artwork at the size it is shown.
 * Disc::draw() works out how many picture pixels the control spans and requests a sprite under
 * that width; the picture source registered here paints it. The joystick, the cross keys and the
 * pad buttons are all assembled from such discs, with icons laid on top.
 */
#include "core/look/Controls.h"

#include "engine/Picture.h"

namespace look {
namespace {

/// "Disc/90": a ring with a thin shadow and a dark ground, so many pixels wide.
std::optional<Sheet> disc(const std::string& name) {
  constexpr std::string_view folder = "Disc/";
  if (!name.starts_with(folder)) return {};
  // Widths are held between 3 and 400, and a name without a number after the folder makes stoi
  // throw.
  const int width = std::clamp(std::stoi(name.substr(folder.size())), 3, 400);
  Sheet sheet;
  sheet.picture = Picture(width, width);
  // Pixels count from 0, so a width of 90 has its middle at 44.5 and a radius of 45.
  const float middle = float(width - 1) / 2, radius = float(width) / 2;
  for (int y = 0; y < width; y++)
    for (int x = 0; x < width; x++) {
      // The depth below the rim decides the band: under 0.4 stays empty, up to 1.5 is line, up to
      // 3.5 ring, up to 4.5 line again, and the rest is ground.
      const float in = radius - Vec2{float(x) - middle, float(y) - middle}.length();
      if (in < 0.4f) continue;
      const bool isLine = in < 1.5f || (in >= 3.5f && in < 4.5f), isRing = in < 3.5f && !isLine;
      sheet.picture.at(x, y) = isLine   ? Pixel{27, 26, 46, 150}
                               : isRing ? Pixel{244, 241, 228, 190}
                                        : Pixel{42, 43, 74, 120};
    }
  return sheet;
}

// The constant exists for its initializer, which registers the source at program start.
const bool isSource = [] { return pictures::addSource(disc), true; }();

Ref<Disc> disc(Parent parent, const std::string& name, Vec2 at, float width) {
  return group(parent, name, {at.x, at.y, width, width})->add<Disc>();
}

}  // namespace

void Disc::draw(Painter& painter) {
  const auto button = get<Button>();
  const bool isDown = button && button->state() == Button::State::Pressed;
  const PixelGrid grid(painter, object());
  const float unit = grid.whole(pixel);
  // As many pixels as make the size that can be touched.
  if (const long width = std::lround(object().size().x / unit); std::exchange(width_, width) != width)
    sprite = sprites::get(fmt::format("Disc/{}", width));
  // Only the shift of the lower left corner is taken from the snapped area. Using its size as well
  // could stretch the sprite, so that its pixels were no longer equally large.
  const Rect area = Rect::around({}, sprite.pixels() * unit), snapped = grid.snap(area);
  // Factors above 1 brighten the disc, and they multiply a colour set on it, such as the knob's.
  const Color lit = isDown ? Color{1.6f, 1.5f, 1.1f, 1} : Color();
  painter.sprite(sprite, area + Vec2{snapped.left - area.left, snapped.bottom - area.bottom}, {color * lit});
}

Ref<Joystick> stick(Parent parent, const std::string& name, Vec2 at) {
  const auto stick = disc(parent, name, at, 300)->object().add<Joystick>();
  const std::pair<const char*, Vec2> arrows[] = {
      {"arrow-up", {0, 1}}, {"arrow-right", {1, 0}}, {"arrow-down", {0, -1}}, {"arrow-left", {-1, 0}}};
  for (const auto& [arrow, way] : arrows) icon(stick, "Arrow", way * 102, arrow)->color.a = 0.7f;
  const auto knob = disc(stick, "Knob", {}, 130);
  knob->color = {3.6f, 3.7f, 2.7f, 1.9f};
  stick->knob = knob->object();
  return stick;
}

CrossKeys crossKeys(Parent parent, Vec2 at) {
  const auto key = [&](const char* name, Vec2 way, const char* icon) {
    // Keys 130 wide at a distance of 120 reach from 55 to 185 along their axis and 65 to either
    // side, so neighbouring boxes meet without a gap.
    return padButton(parent, name, at + way * 120, icon, 130);
  };
  // The order has to match the members of CrossKeys, which are filled by position.
  return {key("UpButton", {0, 1}, "arrow-up"), key("RightButton", {1, 0}, "arrow-right"),
          key("DownButton", {0, -1}, "arrow-down"), key("LeftButton", {-1, 0}, "arrow-left")};
}

Ref<Button> padButton(Parent parent, const std::string& name, Vec2 at, const std::string& icon, float width) {
  const auto button = disc(parent, name, at, width)->object().add<Button>();
  // The qualifier is needed because the parameter hides the function of the same name.
  look::icon(button, "Icon", {}, icon, width >= 120 ? 1.5f : 1);
  return button;
}

}  // namespace look
