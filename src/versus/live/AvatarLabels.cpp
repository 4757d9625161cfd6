/*
 * Makes and lays out the texts that float over the figures on the map: plates with a name and a
 * title, and speech bubbles. board() supplies the canvas they share, and placeOver() turns a
 * figure's position into a point on it. arrangePlate() and fillBubble() fit the parts to their
 * texts, after which a bubble looks after its own time and position.
 */
#include "versus/live/AvatarLabels.h"

#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "engine/Strings.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"

namespace {

Ref<GameObject> currentBoard;

const DefineTemplate labelBoard("FieldPhoton/PhotonBoad", [](GameObject& root) {
  // Below the chat, the controls and every popup.
  root.add<Canvas>()->order = -2;
});

/// The words come from other players, so tags are not read.
Ref<Text> addLabel(const Ref<GameObject>& parent, const std::string& name, float size) {
  const auto label = GameObject::make(name, parent)->add<Text>();
  static_cast<TextStyle&>(*label) = look::style(look::Type::Small, parent);
  label->size = size;
  label->align = Align::Center;
  label->rise = Rise::Middle;
  label->shadow = {};
  label->tags = false;
  return label;
}

const DefineTemplate namePlate("FieldPhoton/PhotonPlayerName", [](GameObject& root) {
  addLabel(root, "PhotonPlayerNameText", 28)->font = Font::Bold;
  addLabel(root, "PhotonPlayerSyougouText", 24)->color = palette::butter;
});

/// Takes a bubble out of sight when it has been read, and keeps it on the screen until then.
class Bubble : public Component {
public:
  void late() override {
    constexpr double seconds = 10;
    GameObject& view = *object().child("View");
    const bool isShown = Time::realNow() < born_ + seconds;
    for (const auto& part : object().children()) part->setActive(isShown);
    // The root stays over the figure and only the view moves. If `free` is 300 and the root is at
    // 340, the view gets the local x -40 and ends up at 300, while the tip keeps pointing at the
    // speaker.
    const float free = canvas::width / 2 - view.size().x / 2 - 10, x = object().position().x;
    view.setPosition({std::clamp(x, -free, free) - x, view.position().y});
  }

private:
  double born_ = Time::realNow();
};

const DefineTemplate bubble("FieldPhoton/Hukidashi", [](GameObject& root) {
  root.add<Bubble>();
  addLabel(look::plate(root, "View", {}, look::Skin::Balloon)->object(), "Text", 28);
  look::picture(root, "Tip", {0, 4.5f * look::pixel, 11 * look::pixel, 7 * look::pixel}, "Icon/balloon-tip");
});

}  // namespace

Ref<GameObject> avatarLabels::board() {
  // A board that is being destroyed still counts as present, so it is tested for separately and
  // replaced.
  if (!currentBoard || currentBoard->isDying()) currentBoard = CommonFunc::FindOrCreatePhotonBoad();
  return currentBoard;
}

std::optional<Vec2> avatarLabels::placeOver(const GameObject& figure) {
  constexpr float head = 0.9f, margin = 60;
  const auto camera = World::find("MapCamera");
  if (!camera) return {};
  const Vec3 seen = camera->get<Camera>()->toScreen(figure.worldPosition() + Vec3{0, head, 0});
  const Vec2 place = canvas::fromScreen(seen.xy()), half = canvas::size() * 0.5f;
  // A point behind the camera has no place. The margin keeps labels a little past the edge, 60 at
  // the sides and 120 above and below, so they don't vanish while partly visible.
  const bool isInView = seen.z > 0 && std::abs(place.x) < half.x + margin && std::abs(place.y) < half.y + 2 * margin;
  return isInView ? std::optional(place) : std::nullopt;
}

void avatarLabels::arrangePlate(GameObject& plate, bool isMine) {
  const auto name = plate.child("PhotonPlayerNameText")->get<Text>();
  const auto title = plate.child("PhotonPlayerSyougouText")->get<Text>();
  name->color = isMine ? palette::butter : palette::paper;
  // A blank title takes no height, so the name moves down to the bottom. With a title of 30 and a
  // name of 34, their centres are at 15 and 47 and the plate is 64 high.
  const float titleHeight = text::trimmed(title->text).empty() ? 0 : title->preferredHeight();
  const float nameHeight = name->preferredHeight();
  title->object().setPosition({0, titleHeight / 2});
  name->object().setPosition({0, titleHeight + nameHeight / 2});
  // The name in a side story begins with an empty line.
  const float emptyLine = name->text.starts_with('\n') ? name->size : 0;
  plate.setSize({0, titleHeight + nameHeight - emptyLine});
}

void avatarLabels::fillBubble(GameObject& bubble, const std::string& words) {
  constexpr float widest = 480;
  const Vec2 padding{50, 24};
  GameObject& view = *bubble.child("View");
  const auto label = view.child("Text")->get<Text>();
  label->text = words;
  // The width comes first, because the height depends on how the words wrap in it. A text 100 wide
  // gets 102, and one 700 wide gets 480 and more lines.
  label->object().setSize({std::min(label->preferredWidth() + 2, widest), 0});
  label->object().setSize({label->object().size().x, label->preferredHeight()});
  view.setSize(label->object().size() + padding);
  // The lower edge is 7 pixels above the root. The tip covers 1 to 8, so it overlaps the bubble by
  // one pixel and leaves no gap.
  view.setPosition({0, view.size().y / 2 + 7 * look::pixel});
}
