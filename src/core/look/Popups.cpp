/*
 * Builds the windows that lie over a screen: popups, dialogs, choices, waiting overlays, notices
 * and the speech window. A popup is a dimming ground and a window under one root; closing it means
 * destroying that root, upon which the window leaves a fading copy on the board above. Dialogs and
 * choices are built on popup(). Notices and place names share one overlay canvas and remove
 * themselves through Slides. The speech window is filled by say() and then reveals its words frame
 * by frame until showAll() ends it.
 */
#include "core/look/Popups.h"

#include "core/look/Gauges.h"
#include "core/look/Motion.h"
#include "core/look/NeedsReading.h"
#include "core/look/Widgets.h"
#include "engine/Strings.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Region.h"

namespace look {
namespace {

/// The closing animation of a destroyed window.
class Shadow : public Component {
public:
  // Runs for 0.12 seconds, shrinking from full size to 0.9. It needs a Plate on the same object,
  // as LeavesShadow provides.
  void frame() override {
    left_ -= Time::realDelta() / 0.12f;
    get<Plate>()->color.a = std::max(left_, 0.0f);
    object().setScale({0.9f + 0.1f * left_, 0.9f + 0.1f * left_, 1});
    if (left_ <= 0) object().destroy();
  }

private:
  float left_ = 1;
};

// Leaves the shadow on the board, the parent of the popup's root, because the root itself is going
// away. Nothing is left when only the window is destroyed, or when the board is dying or hidden.
class LeavesShadow : public Component {
public:
  void destroyed() override {
    const GameObject* root = object().parent();
    GameObject* board = root && root->isDying() ? root->parent() : nullptr;
    if (!board || board->isDying() || !board->isActiveInTree()) return;
    const auto shadow = plate(*board, "PopupShadow", {0, 0, object().size().x, object().size().y}, Skin::Window);
    shadow->object().setWorldPosition(object().worldPosition());
    shadow->object().add<Shadow>();
  }
};

/// The window of a dialog, as high as its words and buttons need.
class Dialog : public Layout {
public:
  Ref<Text> words;
  std::vector<Ref<GameObject>> buttons;

  // Lays out up to three shown buttons: one in the centre, two side by side, a third across the
  // full width above them. Hidden and dying buttons take no room.
  void arrange() override {
    constexpr float edge = 60, gap = 20, high = 110;
    std::vector<GameObject*> shown;
    for (const auto& button : buttons)
      if (button && button->isActive() && !button->isDying()) shown.push_back(button.get());
    const float rows = shown.empty() ? 0 : shown.size() > 2 ? 2 : 1;
    const float text = std::clamp(textHeight(), 120.0f, canvas::size().y - 500);
    // Rounded up to a multiple of 20: text of 120 with one row of buttons gives 120 + 120 + 130 =
    // 370, so 380.
    const float below = rows * (high + gap), height = std::ceil((2 * edge + text + below) / 20) * 20;
    object().setSize({object().size().x, height});
    words->object().setSize({object().size().x - 100, text});
    words->object().setPosition({0, height / 2 - edge - text / 2});

    const float bottom = -height / 2 + edge - 10 + high / 2, width = object().size().x - 100;
    // Keeps any vertical offset that something else gave the button: one at -82 whose last place
    // was -85 moves to -62 when its new place is -65. The first call finds 0 in at_, so buttons
    // must be created at y 0.
    const auto put = [&](GameObject& button, float x, float y, float wide) {
      if (button.size().x != wide) resize(button, wide, high);
      button.setPosition({x, y + button.position().y - std::exchange(at_[&button], y)});
    };
    if (shown.size() == 1) put(*shown[0], 0, bottom, 420);
    if (shown.size() < 2) return;
    put(*shown[0], -(width + gap) / 4, bottom, (width - gap) / 2);
    put(*shown[1], (width + gap) / 4, bottom, (width - gap) / 2);
    if (shown.size() > 2) put(*shown[2], 0, bottom + high + gap, width);
  }

private:
  /// Measured at the normal font size, before any shrinking.
  float textHeight() {
    // The cache looks at the words alone, so it relies on the dialog keeping its width.
    if (words->text == measured_ && height_ > 0) return height_;
    measured_ = words->text;
    TextStyle usual = *words;
    usual.size = style(Type::Body, object()).size;
    usual.wraps = true;
    return height_ = TextLayout(measured_, usual, {object().size().x - 100, 0}).height();
  }
  std::string measured_;
  float height_ = 0;

  // The label must shrink with its button, or its words would run over the edges of a narrower
  // one.
  static void resize(GameObject& button, float width, float height) {
    button.setSize({width, height});
    if (const auto label = button.child("Text")) label->setSize({width - 40, height - 20});
  }
  std::map<const GameObject*, float> at_;
};

/// A canvas above all others that survives scene changes.
Ref<GameObject> overlay(const std::string& name, int order) {
  static std::map<std::string, Ref<GameObject>> all;
  auto& known = all[name];
  if (!known) {
    known = GameObject::make(name);
    known->surviveScenes();
    known->add<Canvas>()->order = order;
    known->setSize(canvas::size());
  }
  return known;
}

}  // namespace

Ref<Plate> popup(Parent root, const std::string& name, Area area, const std::string& title) {
  // A root with an Anchor keeps its own placement; another is stretched over its parent, and at
  // once, since the ground is laid out from it next.
  if (!root.object->get<Anchor>()) {
    const auto anchor = root.object->add<Anchor>();
    anchor->left = anchor->right = anchor->top = anchor->bottom = 0;
    anchor->arrange();
  }
  // The ground is made before the window, so that the window stands in front of it.
  const auto ground = anchored(root, "PopupGround", 0, 0, 0, 0);
  ground->add<Tint>();  // before the image, so that it fades too
  ground->add<Image>()->color = palette::ink.withAlpha(0.6f);
  ground->add<TouchTarget>();
  ground->add<Fades>();
  const auto window = look::window(root, name, area, title);
  window->object().add<TouchTarget>();
  window->object().add<Appears>();
  window->object().add<LeavesShadow>();
  return window;
}

// Placed from the window's size at the time of the call, so set the final size first. The caller
// must add the listener that closes.
Ref<Button> closeButton(const Ref<Plate>& window, const std::string& name) {
  const Vec2 half = window->object().size() / 2;
  const auto button = iconButton(window, name, {half.x - 40, half.y - 30}, "cross", Skin::Quiet);
  button->takesBackKey = true;
  return button;
}

// The words start empty and the buttons have no listeners; callers reach them by `prefix` + "Text"
// and by the buttons' names.
Ref<Plate> dialog(Parent root, const std::string& prefix, const std::vector<DialogButton>& buttons) {
  const auto window = popup(root, prefix + "BG", {0, 0, 800, 500});
  // A single button leaves nothing to decide, so a quick second click may press it.
  if (buttons.size() > 1) window->object().add<NeedsReading>();
  const auto dialog = window->object().add<Dialog>();
  dialog->words = text(window, prefix + "Text", {0, 0, 700, 200}, "", Type::Body, Align::Center);
  for (const auto& [name, words, skin, takesBackKey] : buttons) {
    const auto button = look::button(window, name, {0, 0, 320, 110}, words, skin);
    button->takesBackKey = takesBackKey;
    dialog->buttons.push_back(button->object());
  }
  // Arranged here too, so that the window does not first appear at its provisional height of 500.
  dialog->arrange();
  return window;
}

void choose(Parent board, const std::string& title, const std::vector<std::string>& options,
            std::function<void(int)> chosen) {
  const auto root = group(board, "ChoicePopup", {});
  // Each option takes 110 units, a button of 100 and a gap of 10: three options make a window of
  // 460. The limit leaves 300 units of the canvas free.
  const float height = std::min(float(options.size()) * 110 + 130, canvas::size().y - 300);
  const auto window = popup(root, "ChoiceWindow", {0, 0, 720, height}, title);
  // Closing this way never calls `chosen`.
  closeButton(window)->listen([root] { root->destroy(); });
  const auto rows = list(anchored(window, "ChoiceArea", 40, 80, 40, 40), "ChoiceList", {}, 10);
  for (size_t i = 0; i < options.size(); i++)
    button(rows, options[i], {0, 0, 640, 100}, options[i])->listen([root, chosen, i] {
      // The popup goes first, so that `chosen` can open another one on the same board. It gets the
      // index from 0, which tells options with equal words apart.
      root->destroy();
      chosen(int(i));
    });
}

Ref<GameObject> busy(Parent board, const std::string& words) {
  const auto root = anchored(board, "BusyOverlay", 0, 0, 0, 0);
  root->add<Tint>();
  root->add<Image>()->color = palette::ink.withAlpha(0.45f);
  root->add<TouchTarget>();
  // The TouchTarget above is there from the start; only the picture waits, so short work shows no
  // flicker.
  root->add<Fades>()->waits = 0.3f;
  const auto band = plate(root, "BusyPlate", {0, 0, 480, 140}, Skin::Window);
  icon(band, "Icon", {-150, 0}, "clock")->object().add<Bobs>();
  text(band, "Text", {50, 0, 300, 80}, words, Type::Heading);
  return root;
}

void notice(const std::string& words, const std::string& icon) {
  const auto canvas = overlay("NoticeCanvas", 900);
  float top = canvas::size().y / 2 - 90;
  // Stacks downwards: the first notice is centred 90 units below the top edge, the next under one
  // at rest 200 below. Place names share the canvas and count too: under one at 220, a notice goes
  // to 330.
  for (const auto& other : canvas->children()) top = std::min(top, other->position().y - 110);
  const auto band = plate(canvas, "Notice", {0, top, 820, 100}, Skin::Window);
  look::icon(band, "Icon", {-350, 0}, icon);
  text(band, "Text", {30, 0, 680, 70}, words);
  const auto slides = band->object().add<Slides>();
  slides->from = {0, 260};
  // Counted from the start of the slide in, which takes 0.28 seconds of it.
  slides->stays = 2.6f;
}

void placeName(const std::string& name) {
  const auto canvas = overlay("NoticeCanvas", 900);
  const float width = 140 + 44 * float(text::length(name));
  // The left edge stays at -430 for any length: five characters give a width of 360 and a centre
  // at -250. The slide starts with the right edge at -490.
  const auto band =
      plate(canvas, "PlaceName", {-450 + width / 2 + 20, canvas::size().y / 2 - 220, width, 90}, Skin::Parchment);
  text(band, "Text", {0, 0, width - 50, 70}, name, Type::Heading, Align::Center);
  const auto slides = band->object().add<Slides>();
  slides->from = {-width - 60, 0};
  slides->stays = 2.4f;
}

// Speech

Ref<MessageWindow> messageWindow(Parent parent, const std::string& name) {
  constexpr float height = 300;
  const auto root = anchored(parent, name, 0, Anchor::loose, 0, 0);
  // The extra 40 units make room for the name plate, which rises 32 above the frame.
  root->setSize({root->size().x, height + 40});
  // Must come before the width is read below, since the anchor sets it.
  root->get<Anchor>()->arrange();
  const float half = root->size().x / 2;
  const auto window = root->add<MessageWindow>();
  const auto frame = plate(root, "Frame", {0, -20, half * 2, height}, Skin::Window);
  const auto face = creatureCard(frame, "FaceCard", {-half + 120, -10, 180, 180});
  window->face = picture(face->child("CharaImage"), "Face", {0, 0, 110, 110}, "");
  const auto sign = plate(frame, "NamePlate", {-half + 200, height / 2 - 6, 320, 76}, Skin::Sign);
  window->speaker = text(sign, "Name", {0, 0, 270, 60}, "", Type::Heading, Align::Center);
  window->speaker->color = palette::butter;
  window->words = text(frame, "Words", {0, -16, 600, 200}, "");
  window->words->rise = Rise::Top;
  window->words->lineSpacing = 1.1f;
  window->nextSign = icon(frame, "NextSign", {half - 54, -height / 2 + 50}, "next")->object();
  window->nextSign->add<Bobs>();
  return window;
}

// Starts a new line of speech, dropping whatever the last one had not yet shown. An empty name
// hides the name plate, an empty picture the face card.
void MessageWindow::say(const std::string& text, const std::string& name, const std::string& picture, int index) {
  shown_ = 0;
  words->text = text;
  words->shownUnits = 0;
  speaker->text = name;
  speaker->object().parent()->setActive(!name.empty());
  face->sprite = picture.empty() ? Sprite() : sprites::get(picture, index);
  object().child("Frame/FaceCard")->setActive(!picture.empty());
  // The card ends 210 units from the left edge, so words beside it start at 230. In a window 900
  // wide they get 630 units around x 95, or 810 around x 5 without a picture.
  const float half = object().size().x / 2, left = -half + (picture.empty() ? 50 : 230), right = half - 40;
  words->object().setPosition({(left + right) / 2, -16});
  words->object().setSize({right - left, 200});
  nextSign->setActive(false);
}

bool MessageWindow::isDone() const { return words->shownUnits < 0; }

// A negative shownUnits marks the end, for isDone() and frame() alike; it may be set early to skip
// the rest of the reveal.
void MessageWindow::showAll() {
  words->shownUnits = -1;
  nextSign->setActive(true);
}

void MessageWindow::frame() {
  if (isDone()) return;
  // Keeps the fraction that shownUnits drops: at 30 characters per second a frame of 1/60 second
  // adds only 0.5.
  shown_ += charactersPerSecond * Time::delta();
  words->shownUnits = int(shown_);
  // Words without units meet this on the first frame, so an empty line still gets its sign.
  if (words->shownUnits >= words->layout().units()) showAll();
}

}  // namespace look
