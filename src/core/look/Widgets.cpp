/*
 * Assembles the compound widgets from plates, texts and icons, and adds the component that gives
 * each its behaviour. Both kinds of list share the viewport, clipping and scroll bar that
 * `scrolled` sets up. A toggle, slider or dropdown gets its parts first and its value last, so
 * that the value appears on the finished widget. The names of children matter here too: `fillRow`
 * finds the parts that `row` made by name, and `search` rearranges the inside of an `input`.
 */
#include "core/look/Widgets.h"

#include "core/look/Gauges.h"

#include <cmath>

#include "engine/Time.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Region.h"

namespace look {
namespace {

/// The scroll bar of a list, and a shade on each edge that has more content.
class ScrollMark : public Drawable {
public:
  void draw(Painter& painter) override {
    const auto view = object().getUpwards<ScrollView>();
    // Content that fits its view has no range, so it gets neither bar nor shades.
    if (!view || view->range() <= 0) return;
    // Full while the list moves, then fades to 0.35 in a little under half a second and stays
    // there.
    shown_ = view->isMoving() ? 1 : std::max(shown_ - Time::realDelta() * 1.5f, 0.35f);
    const PixelGrid grid(painter, object());
    const Vec2 size = object().size();
    constexpr float deep = 36;
    const auto ground = object().getUpwards<Plate>();
    const bool isOnPaper = ground && isLight(ground->skin);
    const Color clear = palette::ink.withAlpha(0), dark = palette::ink.withAlpha(isOnPaper ? 0.15f : 0.5f);
    const Vec2 half = view->viewport->size() / 2;
    // A shade appears only when more than one unit is hidden on its side, so tiny remainders of a
    // movement don't show.
    if (view->offset() > 1) painter.gradient({-half.x, half.y - deep, half.x, half.y}, dark, clear);
    if (view->offset() < view->range() - 1) painter.gradient({-half.x, -half.y, half.x, -half.y + deep}, clear, dark);
    // The bar is to its track what the view is to the whole content, but at least 60 long. A view
    // of 600 with a range of 600 gives 600 * 600 / 1200 = 300.
    const float all = size.y + view->range(), length = std::max(size.y * size.y / all, 60.0f);
    // Position 1 is the top of the list. In the same example the bar's upper end goes from 300 at
    // position 1 to 0 at position 0, where its lower end meets the bottom.
    const float top = size.y / 2 - (size.y - length) * (1 - view->position());
    const Rect bar = grid.snap({half.x + 14 - 2 * pixel, top - length, half.x + 14, top});
    painter.fill(bar, (isOnPaper ? palette::slate : palette::cloud).withAlpha(shown_));
  }

private:
  float shown_ = 0;
};

struct Scrolled {
  Ref<ScrollView> view;
  Ref<GameObject> content;
};

Scrolled scrolled(Parent parent, const std::string& name, Area area, const std::string& contentName) {
  // An area without a width means that the list fills its parent.
  const auto root = area.width > 0 ? group(parent, name, area) : anchored(parent, name, 0, 0, 0, 0);
  const auto view = root->add<ScrollView>();
  const auto port = anchored(root, "Viewport", 0, 0, 0, 0);
  port->add<ClipsDrawing>();
  port->add<ClipsTouches>();
  // The width comes from the viewport, which `anchored` has already arranged. The height starts at
  // 0 and is left to the list's own layout.
  const auto content = group(port, contentName, {0, 0, port->size().x, 0});
  view->viewport = port;
  view->content = content;
  // A child of the root rather than of the viewport, because the bar lies to the right of the view
  // and would be clipped there.
  anchored(root, "ScrollMark", 0, 0, 0, 0)->add<ScrollMark>();
  return {view, content};
}

}  // namespace

// Buttons

Ref<Button> button(Parent parent, const std::string& name, Area area, const std::string& words, Skin skin,
                   const std::string& icon) {
  const auto plate = look::plate(parent, name, area, skin);
  const auto button = plate->object().add<Button>();
  const float sign = icon.empty() ? 0 : 16 * pixel, gap = icon.empty() ? 0 : 14;
  const float room = area.width - 40 - sign - gap;
  // Shifted right by half of what the icon and the gap take, so that icon and words are centred
  // together.
  const auto label =
      text(plate, "Text", {(sign + gap) / 2, pixel, room, area.height - 20}, words, Type::Heading, Align::Center);
  // Size and wrapping must be set before the label is measured for the icon below.
  label->size = area.height >= 96 ? 36 : 30;
  label->wraps = false;
  if (!icon.empty()) {
    // Words too long for the room will be shrunk to it, so they count as no wider. With an icon of
    // 54, a gap of 14 and words of 200, the icon's centre is at -107: it reaches from -134 to -80,
    // and the words from -66 to 134.
    const float written = std::min(label->preferredWidth(), room);
    look::icon(plate, "Icon", {-(written + gap) / 2, pixel}, icon);
  }
  return button;
}

Ref<Button> iconButton(Parent parent, const std::string& name, Vec2 at, const std::string& icon, Skin skin) {
  const auto plate = look::plate(parent, name, {at.x, at.y, 100, 100}, skin);
  plate->isRound = true;
  look::icon(plate, "Icon", {0, pixel}, icon);
  return plate->object().add<Button>();
}

Pager pager(Parent parent, Vec2 at, float width) {
  // The buttons are 100 wide, so their outer edges lie exactly at the ends of `width`; the text
  // keeps 10 units from each.
  const float side = width / 2 - 50;
  Pager pager;
  pager.left = iconButton(parent, "LeftButton", {at.x - side, at.y}, "arrow-left");
  pager.right = iconButton(parent, "RightButton", {at.x + side, at.y}, "arrow-right");
  pager.text = text(parent, "PageText", {at.x, at.y, width - 220, 80}, "1 / 1", Type::Number, Align::Center);
  return pager;
}

// Ignores an index without a tab. The marks are set anew on each call, but listeners hear only of
// a change, and by then both the marks and `chosen_` are up to date. Each child must be a tab with
// a plate.
void Tabs::choose(int index) {
  const auto all = object().children();
  if (index < 0 || index >= int(all.size())) return;
  for (size_t i = 0; i < all.size(); i++) all[i]->get<Plate>()->isChosen = int(i) == index;
  if (std::exchange(chosen_, index) != index) onChosen.fire(index);
}

Ref<Tabs> tabs(Parent parent, const std::string& name, Area area, const std::vector<std::string>& labels) {
  const auto tabs = group(parent, name, area)->add<Tabs>();
  const float width = area.width / float(labels.size());
  for (size_t i = 0; i < labels.size(); i++) {
    const float x = (float(i) + 0.5f) * width - area.width / 2;
    const auto tab = button(tabs, labels[i], {x, 0, width - 6, area.height}, labels[i], Skin::Quiet);
    tab->listen([tabs, i] { tabs->choose(int(i)); });
  }
  // Happens before the caller can listen, so the caller's listeners don't hear of this first
  // choice.
  tabs->choose(0);
  return tabs;
}

// Lists

Ref<GameObject> list(Parent parent, const std::string& name, Area area, float spacing) {
  // The result is the content, to which rows are added; it has the plain name, and the scrolling
  // object around it has "Scroll" appended.
  const auto content = scrolled(parent, name + "Scroll", area, name).content;
  const auto stack = content->add<Stack>();
  stack->spacing = spacing;
  stack->stretches = true;
  return content;
}

Ref<ScrollList> longList(Parent parent, const std::string& name, Area area, ScrollList::Make make,
                         ScrollList::Fill fill) {
  // Unlike in `list`, the given name belongs to the scrolling object, and the cells come from the
  // two callbacks.
  const auto view = scrolled(parent, name, area, "Content").view;
  const auto list = view->object().add<ScrollList>();
  list->setCells(std::move(make), std::move(fill));
  return list;
}

// Takes its width from the parent, which must have its size by now. `left` and `right` close in as
// parts are placed, and the title gets what remains. At 600 x 130 with picture and value they go
// from -276 and 272 to -156 and 102, so the title is 258 wide around -27.
Ref<Button> row(Parent parent, const std::string& name, const RowContent& content, float height) {
  const float width = parent.object->size().x, half = width / 2;
  const auto plate = look::plate(parent, name, {0, 0, width, height}, Skin::Card);
  const auto button = plate->object().add<Button>();
  float left = -half + 24, right = half - 28;
  if (!content.picture.empty()) {
    const float side = std::min(height - 30, 100.0f);
    picture(plate, "Image", {left + side / 2, 0, side, side}, content.picture);
    left += side + 20;
  }
  if (!content.value.empty()) {
    text(plate, "Value", {right - 80, 0, 160, 60}, content.value, Type::Number, Align::Right)->size = 34;
    right -= 170;
  }
  const bool hasLine = !content.line.empty();
  const float middle = (left + right) / 2, room = right - left;
  text(plate, "Title", {middle, hasLine ? 30.0f : 0.0f, room, 46}, content.title, Type::Heading)->size = 34;
  if (hasLine) text(plate, "Line", {middle, -26, room, 62}, content.line, Type::Small);
  if (!content.badge.empty()) {
    const auto badge = look::plate(plate, "Badge", {half - 70, height / 2 - 10, 110, 44}, Skin::Badge);
    text(badge, "Text", {0, 0, 96, 40}, content.badge, Type::Small, Align::Center)->color = palette::white;
  }
  return button;
}

// Parts that the row was built without are skipped, so a template needs sample content for each
// part that its rows may show. Places aren't worked out again: a title above a line stays raised
// when the line becomes empty.
void fillRow(GameObject& row, const RowContent& content) {
  const auto write = [&](const char* part, const std::string& words) {
    if (const auto child = row.child(part)) child->get<Text>()->text = words;
  };
  write("Title", content.title), write("Line", content.line), write("Value", content.value);
  write("Badge/Text", content.badge);
  // An empty badge would still show its plate, so the whole object is hidden.
  if (const auto badge = row.child("Badge")) badge->setActive(!content.badge.empty());
  if (const auto image = row.child("Image")) image->get<Image>()->sprite = sprites::get(content.picture);
}

Ref<Text> emptyHint(Parent parent, const std::string& words) {
  // The parent must have its size already; 20 units stay free on each side, up to a width of 720.
  const float width = std::min(parent.object->size().x - 40, 720.0f);
  const auto ground = plate(parent, "EmptyHint", {0, 0, width, 200}, Skin::Card);
  ground->color.a = 0.85f;
  return text(ground, "Text", {0, 0, width - 60, 160}, words, Type::Body, Align::Center);
}

// Choices and fields

namespace {

Ref<Toggle> choice(Parent parent, const std::string& name, Area area, const std::string& words, bool isOn,
                   bool isRadio) {
  const auto plate = look::plate(parent, name, area, Skin::Card);
  const auto toggle = plate->object().add<Toggle>();
  const float left = -area.width / 2 + 24, box = 18 * pixel;
  const auto field = look::plate(plate, "Box", {left + box / 2, 0, box, box}, Skin::Field);
  toggle->mark = icon(field, "Mark", {}, isRadio ? "star" : "check")->object();
  // Reaches from 20 units right of the box to 20 before the plate's edge. With the 24 left of the
  // box this makes the 64 that is subtracted from the width.
  text(plate, "Text", {(left + box + 20 + area.width / 2 - 20) / 2, 0, area.width - box - 64, area.height - 16}, words);
  toggle->setOn(isOn);
  return toggle;
}

}  // namespace

Ref<Toggle> check(Parent parent, const std::string& name, Area area, const std::string& words, bool isOn) {
  return choice(parent, name, area, words, isOn, false);
}

// Differs from `check` in the mark alone; that one choice excludes another is the matter of the
// `ToggleGroup` in `radioGroup`.
Ref<Toggle> radio(Parent parent, const std::string& name, Area area, const std::string& words, bool isOn) {
  return choice(parent, name, area, words, isOn, true);
}

Ref<GameObject> radioGroup(Parent parent, const std::string& name, Area area, float spacing) {
  const auto group = column(parent, name, area, spacing);
  group->add<ToggleGroup>();
  return group;
}

Ref<Slider> slider(Parent parent, const std::string& name, Area area, const std::string& words, float from, float to,
                   float value) {
  const auto root = group(parent, name, area);
  const float half = area.width / 2;
  text(root, "Text", {-half + area.width * 0.15f, 0, area.width * 0.3f, area.height}, words);
  const auto number = text(root, "Value", {half - 60, 0, 120, area.height}, "", Type::Number, Align::Right);
  // The track lies between words and number. At a width of 800 the words reach from -400 to -160,
  // the track from -144 to 260 and the number from 280 to 400.
  const float left = -half + area.width * 0.32f, right = half - 140;
  const auto track = group(root, "Track", {(left + right) / 2, 0, right - left, area.height});
  const auto slider = track->add<Slider>();
  slider->from = from, slider->to = to, slider->isWhole = true;
  groove(slider, {0, 0, right - left, 30});
  slider->knob = plate(track, "Knob", {0, 0, 64, 84}, Skin::Normal)->object();
  const auto show = [number](float v) { number->text = std::to_string(int(std::lround(v))); };
  slider->onChanged.listen(number, show);
  slider->setValue(value);
  // Fills in the number even if `setValue` reports no change, and reads the value back to show
  // what the slider really holds.
  show(slider->value());
  return slider;
}

Ref<Dropdown> dropdown(Parent parent, const std::string& name, Area area, const std::vector<std::string>& options,
                       int value) {
  const auto field = plate(parent, name, area, Skin::Field);
  const auto dropdown = field->object().add<Dropdown>();
  dropdown->caption = text(field, "Text", {-30, 0, area.width - 110, area.height - 10}, "");
  icon(field, "Arrow", {area.width / 2 - 46, 0}, "arrow-down");

  // The list is built once, with a single item as its pattern, and is hidden below until it is
  // needed.
  const auto frame = plate(field, "Template", {0, 0, area.width, 800}, Skin::Window);
  const auto view = frame->object().add<ScrollView>();
  const auto port = anchored(frame, "Viewport", 16, 16, 16, 16);
  port->add<ClipsDrawing>();
  port->add<ClipsTouches>();
  const auto content = group(port, "Content", {0, 0, area.width - 32, 0});
  const auto stack = content->add<Stack>();
  stack->stretches = true;
  view->viewport = port, view->content = content;
  const auto item = plate(content, "Item", {0, 0, area.width - 32, 96}, Skin::Quiet);
  item->object().add<Toggle>()->mark = icon(item, "Mark", {area.width / 2 - 60, pixel}, "check")->object();
  text(item, "Text", {-30, pixel, area.width - 140, 80}, "");
  frame->object().setActive(false);

  dropdown->list = frame->object();
  // The value is an index into the options, so they must be there first.
  dropdown->setOptions(options);
  dropdown->setValue(value);
  return dropdown;
}

Ref<InputField> input(Parent parent, const std::string& name, Area area, const std::string& hint, int limit,
                      InputField::Kind kind) {
  const auto field = plate(parent, name, area, Skin::Field);
  const auto input = field->object().add<InputField>();
  // The clipping area is 24 units narrower than the field on each side, so long text is cut off
  // before it reaches the frame.
  const auto inside = group(field, "Inside", {0, 0, area.width - 48, area.height - 24});
  inside->add<ClipsDrawing>();
  const bool isLong = kind == InputField::Kind::Lines;
  // Hint and text get the same box and settings, so the hint stands exactly where the typing will
  // appear. Without `Shrinks` the letters keep their size however much is typed.
  const auto words = [&](const char* part, const std::string& written) {
    const auto text = look::text(inside, part, {0, 0, area.width - 48, area.height - 24}, written);
    text->get<Shrinks>()->remove();
    text->rise = isLong ? Rise::Top : Rise::Middle;
    text->wraps = isLong;
    return text;
  };
  const auto shown = words("Hint", hint);
  shown->color = palette::slate;
  shown->shadow = {};
  input->hint = shown->object();
  input->label = words("Text", "");
  input->label->object().add<Caret>()->color = palette::gold;
  input->kind = kind;
  input->limit = limit;
  return input;
}

Ref<InputField> search(Parent parent, const std::string& name, Area area, const std::string& hint) {
  const auto field = input(parent, name, area, hint);
  const auto inside = field->object().child("Inside");
  // Makes room for the icon on the left: the inside now starts 96 units from the left edge instead
  // of 24, while its right margin stays 24.
  inside->setPosition({36, 0});
  inside->setSize({area.width - 120, area.height - 24});
  // Hint and text have fixed sizes of their own and don't follow the inside when it becomes
  // narrower.
  for (const auto& text : inside->children()) text->setSize(inside->size());
  icon(field, "Icon", {-area.width / 2 + 50, 0}, "search");
  return field;
}

}  // namespace look
