/*
 * Hands its patterns and colours to the text on the same object as marks, and finds the link under
 * a finger by asking that text where the matches stand.
 */
#include "engine/ui/Links.h"

namespace engine {

void Links::created() { refresh(); }

void Links::add(const std::string& pattern, Color color, std::function<void(const std::string&)> clicked) {
  links_.push_back({pattern, color, std::move(clicked)});
  refresh();
}

void Links::clear() {
  links_.clear();
  refresh();
}

void Links::refresh() {
  const auto text = get<Text>();
  if (!text) return;
  text->marks.clear();
  for (const Link& link : links_) text->marks.push_back({link.pattern, link.color});
}

std::pair<const Links::Link*, std::string> Links::at(Vec2 point) const {
  const auto text = get<Text>();
  if (!text) return {};
  const Vec2 local = toLocal(point);
  // refresh() writes one mark per link in the same order, so the number of a mark is also the
  // link's place in links_. The areas are widened by 6 units to be easier to hit.
  for (const auto& [mark, match] : text->marked())
    for (const Rect& place : match.places)
      if (place.inset(-6).contains(local)) return {&links_.at(mark), match.text};
  return {};
}

bool Links::contains(Vec2 point) const { return at(point).first != nullptr; }

void Links::clicked(const Finger& finger) {
  const auto [link, match] = at(finger.point);
  if (!link) return;
  const auto call = link->clicked;  // may change the links
  call(match);
}

}  // namespace engine
