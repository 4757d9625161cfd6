/*
 * Builds the screen layer over the field and decides who gets the keys. Stick and buttons lie on
 * one canvas, while messages, popup and place names go to a second one, "StrongBoad". The parts
 * find each other by object name: isBusy() holds while a "Message" or "Popup" exists, so
 * destroying the window is what gives the keys back. tick() offers a key press to the open message
 * first, and only a free field lets it talk, shoot or open the popup. RoomMessage counts the
 * letters shown in frame() and moves through its list in next().
 */
#include "testroom/RoomHud.h"

#include "core/look/Palette.h"
#include "engine/draw/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/ScreenPass.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"
#include "engine/ui/Joystick.h"
#include "testroom/RoomPlayer.h"
#include "testroom/RoomTalker.h"

using sound::Effects;

static const Register<RoomHud> registered;

namespace {

/// A plate with cut corners and a bright line round it.
class Plate : public Drawable {
public:
  Color top = palette::dusk.withAlpha(0.94f), bottom = palette::night.withAlpha(0.96f), line = palette::cloud;
  void draw(Painter& painter) override {
    const Rect all = Rect::around({}, object().size());
    constexpr float pixel = 5;
    // One layer is three bands. The strips above and below are one pixel shorter at either end,
    // which cuts the corners: at 420 by 110 the middle reaches from -210 to 210, the top strip
    // only from -205 to 205.
    const auto layer = [&](float inset, Color above, Color below) {
      const Rect r = all.inset(inset);
      painter.gradient({r.left + pixel, r.top - pixel, r.right - pixel, r.top}, above, above);
      painter.gradient({r.left, r.bottom + pixel, r.right, r.top - pixel}, above, below);
      painter.gradient({r.left + pixel, r.bottom, r.right - pixel, r.bottom + pixel}, below, below);
    };
    // The order counts, as each layer covers the one before and leaves a rim of 5 units: dark
    // outside, then the line, then the filling.
    layer(0, palette::ink.withAlpha(0.9f), palette::ink.withAlpha(0.9f));
    layer(pixel, line, line);
    layer(2 * pixel, top, bottom);
  }
};

/// A round area for thumbs.
class Disc : public Drawable {
public:
  Color color = palette::ink.withAlpha(0.35f), line = palette::white.withAlpha(0.55f);
  void draw(Painter& painter) override {
    // With an inner radius of 0 the pieces shrink to triangles and fill the whole disc; the second
    // ring is a rim 5 wide just inside the edge.
    ring(painter, 0, object().size().x / 2, color);
    ring(painter, object().size().x / 2 - 5, object().size().x / 2, line);
  }

private:
  // Forty flat pieces of 9 degrees each, close enough to a circle at these sizes. Only the width
  // of the object is read, so the area should be square.
  static void ring(Painter& painter, float inner, float outer, Color color) {
    constexpr int sides = 40;
    for (int i = 0; i < sides; i++) {
      const auto at = [&](int step, float radius) {
        const float angle = radians(360.0f * float(step) / sides);
        return Vec2{std::cos(angle), std::sin(angle)} * radius;
      };
      painter.shape({at(i, inner), at(i, outer), at(i + 1, outer), at(i + 1, inner)}, color);
    }
  }
};

Ref<GameObject> area(const std::string& name, const Ref<GameObject>& parent, Vec2 at, Vec2 size) {
  const auto made = GameObject::make(name, parent);
  made->setPosition(at);
  made->setSize(size);
  return made;
}

// The child is called "Text" here, and say() reaches the name plate by the path
// "Window/Name/Text"; rename one and the other must follow.
Ref<Text> label(const Ref<GameObject>& parent, const std::string& words, float size, Vec2 at, Vec2 box) {
  const auto text = area("Text", parent, at, box)->add<Text>();
  text->text = words;
  text->size = size;
  text->color = palette::white;
  return text;
}

// The icon takes 56% of the button, so 170 gives about 95. The Disc draws itself from the size
// that area() sets.
void roundButton(const std::string& name, const Ref<GameObject>& parent, Vec2 at, float size, const char* icon,
                 std::function<void()> pressed) {
  const auto button = area(name, parent, at, {size, size});
  button->add<Disc>();
  button->add<Button>()->listen(std::move(pressed));
  const auto image = area("Icon", button, {}, {size * 0.56f, size * 0.56f})->add<Image>();
  image->sprite = sprites::get(icon);
  image->keepsAspect = true;
}

void wideButton(const std::string& name, const Ref<GameObject>& parent, Vec2 at, const std::string& words,
                std::function<void()> pressed) {
  const auto button = area(name, parent, at, {420, 110});
  button->add<Plate>()->top = palette::slate;
  button->add<Button>()->listen(std::move(pressed));
  const auto text = label(button, words, 42, {}, {400, 100});
  text->align = Align::Center;
  text->rise = Rise::Middle;
}

void togglePass(const std::string& effect, const std::string& name) {
  Effects::play("選択音1");
  for (const auto& pass : World::find("MapCamera")->getAll<ScreenPass>()) {
    if (pass->effect != effect) continue;
    pass->setEnabled(!pass->isEnabled());
    // Read after the switch, so the sign tells the new state.
    RoomHud::showPlace(name + (pass->isEnabled() ? "：オン" : "：オフ"));
  }
}

void openPopup() {
  Effects::play("決定音1");
  Templates::create("TestRoom/Popup", World::find("StrongBoad"));
}

const DefineTemplate popup("TestRoom/Popup", [](GameObject& root) {
  root.setSize(canvas::size());
  root.add<Image>()->color = palette::ink.withAlpha(0.6f);
  root.add<TouchTarget>();  // nothing below can be touched
  const auto window = area("Window", root, {}, {640, 560});
  window->add<Plate>();
  label(window, "ひとやすみ", 52, {0, 190}, {560, 80})->align = Align::Center;
  label(window, "風の音だけが きこえる。", 36, {0, 100}, {560, 60})->align = Align::Center;
  // The button's function outlives this one, so it keeps its own Ref to the root and closes the
  // popup as a whole, cover included.
  const Ref<GameObject> popup = root;
  wideButton("CloseButton", window, {0, -30}, "もどる", [popup] {
    Effects::play("選択音2");
    popup->destroy();
  });
  wideButton("AgainButton", window, {0, -170}, "はじめから", [] {
    Effects::play("決定音2");
    // Loading the scene that is already active begins the room anew.
    Scenes::load(Scenes::active());
  });
});

const DefineTemplate message("TestRoom/Message", [](GameObject& root) {
  root.setSize(canvas::size());
  const auto message = root.add<RoomMessage>();
  // The button is the root, as large as the canvas, so a touch anywhere goes on.
  root.add<Button>()->listen([message] { message->next(); });
  // Counted from the middle of the canvas: the window's centre lies 200 above the lower edge, and
  // with half its height, 165, a gap of 35 remains.
  const auto window = area("Window", root, {0, -canvas::size().y / 2 + 200}, {860, 330});
  window->add<Plate>();
  // 165 is half the window's height, so the name plate sits across its upper edge.
  const auto name = area("Name", window, {-250, 165}, {300, 76});
  name->add<Plate>()->top = palette::slate;
  const auto who = label(name, "", 36, {}, {280, 60});
  who->align = Align::Center;
  who->rise = Rise::Middle;
  const auto text = area("Message", window, {0, -15}, {780, 230})->add<Text>();
  text->size = 42;
  text->lineSpacing = 1.25f;
  text->color = palette::white;
  const auto more = area("More", window, {380, -125}, {44, 44})->add<Image>();
  more->sprite = sprites::get("Icon/arrow-down");
});

}  // namespace

void RoomHud::build(GameObject& root) {
  const auto canvas = GameObject::make("Canvas", root);
  canvas->add<Canvas>();
  const auto board = GameObject::make("Boad", canvas);
  board->add<RoomHud>();
  // Two points without a size, which tick() moves to the lower and upper edge. Offsets below Low
  // therefore go up with positive y, those below High go down with negative y.
  const auto low = GameObject::make("Low", board), high = GameObject::make("High", board);
  const auto stick = area("Stick", low, {-275, 250}, {300, 300});
  stick->add<Disc>();
  const auto knob = area("Knob", stick, {}, {130, 130});
  knob->add<Disc>()->color = palette::white.withAlpha(0.4f);
  stick->add<Joystick>()->knob = knob;
  // Hand and player are looked up at the press, not here, so the room may build them later; they
  // must exist once a button can be pressed.
  roundButton("TalkButton", low, {320, 330}, 170, "Icon/speech", [] { World::any<RoomReach>()->use(); });
  roundButton("ShotButton", low, {165, 190}, 170, "Icon/star", [] { World::any<RoomPlayer>()->shoot(); });
  roundButton("MenuButton", high, {380, -80}, 110, "Icon/menu", openPopup);
  roundButton("TelevisionButton", high, {250, -80}, 110, "Tiles/Town/terminal",
              [] { togglePass("OldTelevision", "昔のテレビ"); });
  roundButton("MonochromeButton", high, {120, -80}, 110, "Icon/moon-stone", [] { togglePass("Monochrome", "白黒"); });

  const auto strong = GameObject::make("StrongBoad", root);
  strong->add<Canvas>()->order = 10;
}

// The edges are set anew on each tick, so the controls follow a canvas that changes its size.
void RoomHud::tick() {
  const float half = canvas::size().y / 2;
  object().child("Low")->setPosition({0, -half});
  object().child("High")->setPosition({0, half});
  const bool talks = Input::isPressed("space") || Input::isPressed("return") || Input::isPressed("z");
  // This stands before isBusy(), which an open message makes true. The return keeps the press that
  // closes the last message from starting the next talk.
  if (const auto message = World::any<RoomMessage>(); message && talks) return message->next();
  if (isBusy()) return;
  if (talks) World::any<RoomReach>()->use();
  if (Input::isPressed("x")) World::any<RoomPlayer>()->shoot();
  if (Input::isPressed("escape")) openPopup();
}

bool RoomHud::isBusy() { return World::find("Message") || World::find("Popup"); }

// The texts must be in place before the window's started() runs, for begin() reads them there. The
// list needs at least one entry, since at() throws on an empty one.
void RoomHud::say(const std::string& who, const std::vector<std::string>& messages) {
  const auto window = Templates::create("TestRoom/Message", World::find("StrongBoad"));
  window->child("Window/Name/Text")->get<Text>()->text = who;
  window->get<RoomMessage>()->messages = messages;
}

void RoomHud::showPlace(const std::string& name) {
  // A new name replaces the old sign at once, so two never lie on each other.
  if (const auto old = World::find("PlaceName")) old->destroy();
  const auto sign = area("PlaceName", World::find("StrongBoad"), {0, canvas::size().y / 2 - 240}, {880, 90});
  const auto text = sign->add<Text>();
  text->text = name;
  text->font = Font::Bold;
  text->size = 54;
  text->align = Align::Center;
  text->rise = Rise::Middle;
  text->outline = 5;
  text->outlineColor = palette::ink;
  const Color clear = palette::white.withAlpha(0), full = palette::white;
  // Fades in for 0.4 seconds, stays until 2.4 and is clear at 2.9, so the removal at 3 seconds is
  // not seen.
  sign->add<Animator>()->add("show", Clip(3).tint("", {{0, clear}, {0.4f, full}, {2.4f, full}, {2.9f, clear}}));
  after(sign, 3, [sign] { sign->destroy(); });
}

// The message window

Ref<Text> RoomMessage::text() const { return object().child("Window/Message")->get<Text>(); }

// Starts the message at now_ from its first letter, for started() as well as for next().
void RoomMessage::begin() {
  shown_ = 0;
  text()->text = messages.at(now_);
  text()->shownUnits = 0;
}

void RoomMessage::frame() {
  constexpr float perSecond = 32;
  // The count is a fraction, for at 60 frames a second only about half a unit is added per frame;
  // whole units are shown.
  const int length = text()->layout().units(), before = int(shown_);
  shown_ = std::min(shown_ + perSecond * Time::delta(), float(length));
  text()->shownUnits = int(shown_);
  // Ticks when the count enters a new group of three: from 2 to 3 it sounds, from 3 to 5 it does
  // not.
  if (int(shown_) / 3 != before / 3) Effects::play("軽い選択音１", 0.4f);
  const bool isWhole = int(shown_) >= length;
  // The arrow blinks, a third of a second on and a third off, once the whole text stands there.
  object().child("Window/More")->setActive(isWhole && int(Time::now() * 3) % 2);
}

// The first press during typing only completes the text, which frame() then shows; the next one
// turns to the following message or closes the window.
void RoomMessage::next() {
  const int length = text()->layout().units();
  if (int(shown_) < length) {
    shown_ = float(length);
    return;
  }
  Effects::play("選択音1", 0.6f);
  if (++now_ < messages.size())
    begin();
  else
    object().destroy();
}
