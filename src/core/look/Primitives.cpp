/*
 * Builds the basic interface objects on top of `group`, which makes a named object with a place
 * and a size; the other builders add components and return the part that callers go on
 * configuring. A text takes its style from the nearest plate above it at the moment of creation,
 * so it must be created under its final ground. `Shrinks` later corrects the text size whenever
 * the words, the size or the box have changed.
 */
#include "core/look/Primitives.h"

#include "core/look/Motion.h"
#include "engine/Strings.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Layout.h"

namespace look {

Ref<GameObject> group(Parent parent, const std::string& name, Area area) {
  auto object = GameObject::make(name, parent.object);
  object->setPosition({area.x, area.y});
  object->setSize({area.width, area.height});
  return object;
}

// Arranging at once gives the object its real size before the caller builds children from it, as
// `scrolled` does with its viewport.
Ref<GameObject> anchored(Parent parent, const std::string& name, float left, float top, float right, float bottom) {
  const auto object = group(parent, name, {});
  const auto anchor = object->add<Anchor>();
  anchor->left = left, anchor->top = top, anchor->right = right, anchor->bottom = bottom;
  anchor->arrange();
  return object;
}

// Strips before the flexible one hang from the top, those after it stand on the bottom, and the
// flexible one is held by both edges. With {100, 0, 110}, strip 0 has top 0, strip 1 has top 120
// and bottom 130, and strip 2 has bottom 0. Without a 0 in the list `rest` is past the end, and
// all strips hang from the top.
Ref<GameObject> strip(Parent parent, std::span<const float> heights, size_t index) {
  constexpr float gap = 20;
  const size_t rest = size_t(std::find(heights.begin(), heights.end(), 0) - heights.begin());
  float above = 0, below = 0;
  for (size_t i = 0; i < index; i++) above += heights[i] + gap;
  for (size_t i = index + 1; i < heights.size(); i++) below += heights[i] + gap;
  const auto object = anchored(parent, fmt::format("Strip{}", index + 1), 0, index <= rest ? above : Anchor::loose, 0,
                               index >= rest ? below : Anchor::loose);
  if (index == rest) return object;
  // With one vertical edge loose the anchor can't supply the height, so it is set here and the
  // object arranged again.
  object->setSize({object->size().x, heights[index]});
  object->get<Anchor>()->arrange();
  return object;
}

Ref<GameObject> column(Parent parent, const std::string& name, Area area, float spacing) {
  const auto object = group(parent, name, area);
  object->add<Stack>()->spacing = spacing;
  return object;
}

Ref<GameObject> line(Parent parent, const std::string& name, Area area, float spacing) {
  const auto object = group(parent, name, area);
  const auto stack = object->add<Stack>();
  stack->isAcross = true;
  stack->fits = false;
  stack->along = Stack::Side::Middle;
  stack->spacing = spacing;
  return object;
}

// Words

TextStyle style(Type type, Parent parent) {
  using namespace palette;
  TextStyle style;
  const auto ground = parent.object->getUpwards<Plate>();
  const bool isDark = ground && isLight(ground->skin);
  struct {
    Font font;
    float size, outline;
    Color color;
  } const scale[] = {{Font::Bold, 52, 4, paper},    {Font::Bold, 40, 3, paper}, {Font::Reading, 34, 0, paper},
                     {Font::Reading, 28, 0, cloud}, {Font::Bold, 40, 3, white}, {Font::Art, 32, 0, paper}};
  // The rows stand in the order of `Type`, whose value is the index, so a new type needs its row
  // at the same position.
  const auto& [font, size, outline, color] = scale[int(type)];
  style.font = font;
  style.size = size;
  style.color = isDark ? Color::rgb(0x3d2a33) : color;
  style.outlineColor = ink;
  if (isDark) return style;
  // Without a plate the text stands directly on the scenery and needs an outline of at least 3:
  // Body has 0 on a plate and 3 without one.
  style.outline = ground ? outline : std::max(outline, 3.0f);
  style.shadow = {0, -pixel};
  style.shadowColor = ink.withAlpha(0.75f);
  return style;
}

Ref<Text> text(Parent parent, const std::string& name, Area area, const std::string& words, Type type, Align align) {
  const auto object = group(parent, name, area);
  const auto text = object->add<Text>();
  static_cast<TextStyle&>(*text) = style(type, parent);
  text->text = words;
  text->align = align;
  text->rise = Rise::Middle;
  object->add<Shrinks>();
  return text;
}

Ref<Text> paragraph(Parent parent, const std::string& name, Area area, const std::string& words, Type type) {
  const auto text = look::text(parent, name, area, words, type);
  text->rise = Rise::Top;
  // `Shrinks` fits the text to the box and `FitsText` the box to the text, so the two must not
  // work on the same object.
  text->get<Shrinks>()->remove();
  text->object().add<FitsText>()->arrange();
  return text;
}

// `given_` is the size that the last run left. A different size must come from outside and becomes
// the new wish; `wraps` is read again at that moment too. If words and box are also unchanged
// there is nothing to do, which avoids a new layout in each frame.
void Shrinks::late() {
  const auto text = get<Text>();
  const Vec2 box = object().size();
  if (!text || box.x <= 0 || box.y <= 0) return;
  if (text->size != given_)
    wanted_ = text->size, keepsLines_ = !text->wraps;  // the size was set from outside
  else if (text->text == text_ && box == box_)
    return;
  text_ = text->text, box_ = box;
  // Goes down in steps of 1 and stops at the first size that fits, or fails at the given share of
  // the wanted size. The height may exceed the box by 35% of the text size, 14 units at size 40.
  const auto shrink = [&](float least) {
    for (text->size = wanted_;; text->size -= 1) {
      const TextLayout& layout = text->layout();
      if (layout.height() <= box.y + text->size * 0.35f && layout.width() <= box.x + 1) return true;
      if (text->size <= wanted_ * least) return false;
    }
  };
  text->wraps = !keepsLines_;
  // A heading of 40 that keeps its lines is tried down to 24; if that fails it may wrap and starts
  // again from 40, down to 20.
  if (!shrink(keepsLines_ ? 0.6f : 0.5f) && keepsLines_) text->wraps = true, shrink(0.5f);
  given_ = text->size;
}

// Pictures and grounds

Ref<Image> picture(Parent parent, const std::string& name, Area area, const std::string& picture) {
  const auto image = group(parent, name, area)->add<PixelImage>();
  if (!picture.empty()) image->sprite = sprites::get(picture);
  image->keepsAspect = true;
  return image;
}

Ref<Image> icon(Parent parent, const std::string& name, Vec2 at, const std::string& icon, float scale) {
  const float side = 16 * pixel * scale;
  return picture(parent, name, {at.x, at.y, side, side}, icon.empty() ? "" : "Icon/" + icon);
}

Ref<Plate> plate(Parent parent, const std::string& name, Area area, Skin skin) {
  return asPlate(group(parent, name, area), {area.width, area.height}, skin);
}

Ref<Plate> asPlate(Parent object, Vec2 size, Skin skin) {
  object.object->setSize(size);
  const auto plate = object.object->add<Plate>();
  plate->skin = skin;
  return plate;
}

Ref<Text> balloon(Parent parent, const std::string& name, Vec2 tip, const std::string& words) {
  const auto root = group(parent, name, {tip.x, tip.y, 0, 0});
  root->add<Bobs>();
  const auto plate = look::plate(root, "Ground", {0, 0, 0, 0}, Skin::Balloon);
  const auto text = look::text(plate, "Text", {}, words, Type::Small, Align::Center);
  text->wraps = false;
  const float width = text->preferredWidth() + 50, height = text->preferredHeight() + 24;
  // It stays on the canvas, while the tip stays where it points.
  const float room = canvas::width / 2 - width / 2 - 10, x = root->worldPosition().x;
  // A tip 50 units to the right of `room` moves the plate 50 to the left, while the root stays at
  // the tip. The clamp needs `room` not to be negative, so the words must be at least 70 units
  // narrower than the canvas.
  plate->object().setPosition({std::clamp(x, -room, room) - x, height / 2 + 7 * pixel});
  plate->object().setSize({width, height});
  // Until now the text had an empty box, which `Shrinks` leaves alone.
  text->object().setSize({width, height});
  picture(root, "Tip", {0, 4.5f * pixel, 11 * pixel, 7 * pixel}, "Icon/balloon-tip");
  return text;
}

Ref<Plate> window(Parent parent, const std::string& name, Area area, const std::string& title) {
  const auto window = plate(parent, name, area, Skin::Window);
  if (title.empty()) return window;
  const float width = std::min(area.width - 80, 80 + 44 * float(text::length(title)));
  // The sign's centre is 6 below the window's upper edge, so 32 of its 76 units rise above the
  // edge.
  const auto sign = plate(window, "TitlePlate", {0, area.height / 2 - 6, width, 76}, Skin::Sign);
  text(sign, "TitleText", {0, 0, width - 40, 60}, title, Type::Heading, Align::Center)->color = palette::butter;
  return window;
}

}  // namespace look
