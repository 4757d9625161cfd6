/*
 * A click opens a copy of the list's template on a canvas made for it, fills it with a row for
 * each option and places it next to the field. A row's click hands its index to setValue, which
 * refreshes the caption and fires onChanged if the index is new, and then closes the list. The
 * ground behind the list closes it without a choice, as does deactivation.
 */
#include "engine/ui/Dropdown.h"

#include <algorithm>

#include "engine/draw/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"

namespace engine {

void Dropdown::setOptions(std::vector<std::string> options) {
  options_ = std::move(options);
  // With three options left, a choice of 4 becomes 2. The inner max keeps the upper bound at 0 for
  // an empty list, since clamp needs its bounds in order. onChanged isn't fired here.
  value_ = std::clamp(value_, 0, std::max(int(options_.size()) - 1, 0));
  show();
}

void Dropdown::setValue(int value) {
  value = std::clamp(value, 0, std::max(int(options_.size()) - 1, 0));
  const bool isNew = std::exchange(value_, value) != value;
  show();
  if (isNew) onChanged.fire(value);
}

void Dropdown::show() {
  // Without options the index 0 is already out of range, so the caption goes blank.
  if (caption) caption->text = size_t(value_) < options_.size() ? options_[size_t(value_)] : "";
}

void Dropdown::click() {
  if (!interactable) return;
  Button::click();
  isOpen() ? close() : open();
}

void Dropdown::open() {
  if (isOpen() || !list) return;
  // A canvas of its own lies above everything else and covers it.
  opened_ = GameObject::make("DropdownList", object());
  const auto canvas = opened_->add<Canvas>();
  canvas->order = 1000;
  opened_->setSize(canvas::size());
  opened_->setWorldPosition({});
  const auto ground = opened_->add<Button>();
  ground->takesBackKey = true;
  ground->listen(this, &Dropdown::close);

  const auto copy = list->copy(opened_);
  copy->setActive(true);
  fill(*copy);
  // The content must have its full height before placeList measures it.
  Layout::arrangeBelow(*copy);
  placeList(*copy);
}

void Dropdown::fill(GameObject& list) {
  const auto item = list.child("Viewport/Content/Item");
  // The pattern stays in the content but is inactive, so that layouts leave no room for it. Its
  // copies have to be activated one by one.
  item->setActive(false);
  for (size_t i = 0; i < options_.size(); i++) {
    const auto row = item->copy(item->parent());
    row->setName(options_[i]);
    row->setActive(true);
    if (const auto text = row->getBelow<Text>()) text->text = options_[i];
    const auto button = row->get<Button>();
    if (const auto toggle = row->get<Toggle>()) toggle->setOn(int(i) == value_);
    button->setListener(this, [this, i] {
      setValue(int(i));
      close();
    });
  }
}

/// Below the field, or above it where there is more room; as high as the options need.
void Dropdown::placeList(GameObject& list) const {
  const auto view = list.get<ScrollView>();
  const Vec2 all = canvas::size(), own = object().size(), at = object().worldPosition().xy();
  constexpr float gap = 10;
  // Positions count from the middle of the canvas, and one gap goes to the field, one to the edge.
  // On a canvas 1000 high, a field 100 high at y 200 has 630 below and 230 above.
  const float below = at.y - own.y / 2 + all.y / 2 - 2 * gap, above = all.y / 2 - at.y - own.y / 2 - 2 * gap;
  const float frame = list.size().y - view->viewport->size().y;
  // The template's own height is the most that the list takes; longer content scrolls.
  const float wanted = std::min(view->content->size().y + frame, list.size().y);
  const bool isBelow = below >= wanted || below >= above;
  const float height = std::min(wanted, isBelow ? below : above);
  list.setSize({list.size().x, height});
  // The list is placed by its middle: 300 high below that field, it comes to 200 - (50 + 10 + 150)
  // = -10.
  list.setWorldPosition({at.x, at.y + (own.y / 2 + gap + height / 2) * (isBelow ? -1.0f : 1.0f)});
  Layout::arrangeBelow(list);
  const float item = list.child("Viewport/Content/Item")->size().y;
  view->setOffset(item * float(value_));
}

void Dropdown::close() {
  if (opened_) opened_->destroy();
  opened_ = {};
}

void Dropdown::deactivated() {
  Button::deactivated();
  close();
}

void Dropdown::describe(Description& d) {
  Button::describe(d);
  d.field("options", &Dropdown::options_);
  d.field("value", &Dropdown::value_);
  d.field("caption", &Dropdown::caption);
  d.field("list", &Dropdown::list);
}

}  // namespace engine
