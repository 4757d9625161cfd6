#include "testroom/RoomHud.h"

#include "core/look/Look.h"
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

/// A round area for thumbs.
class Disc : public Drawable {
public:
  Color color = palette::ink.withAlpha(0.35f), line = palette::white.withAlpha(0.55f);
  void draw(Painter& painter) override {
    ring(painter, 0, object().size().x / 2, color);
    ring(painter, object().size().x / 2 - 5, object().size().x / 2, line);
  }

private:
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

void roundButton(const std::string& name, const Ref<GameObject>& parent, Vec2 at, float size, const char* icon,
                 std::function<void()> pressed) {
  const auto button = area(name, parent, at, {size, size});
  button->add<Disc>();
  button->add<Button>()->listen(std::move(pressed));
  const auto image = area("Icon", button, {}, {size * 0.56f, size * 0.56f})->add<Image>();
  image->sprite = sprites::get(icon);
  image->keepsAspect = true;
}

void togglePass(const std::string& effect, const std::string& name) {
  Effects::play("選択音1");
  for (const auto& pass : World::find("MapCamera")->getAll<ScreenPass>()) {
    if (pass->effect != effect) continue;
    pass->setEnabled(!pass->isEnabled());
    look::placeName(name + (pass->isEnabled() ? "：オン" : "：オフ"));
  }
}

void openPopup() {
  Effects::play("決定音1");
  Templates::create("TestRoom/Popup", World::find("StrongBoad"));
}

const DefineTemplate popup("TestRoom/Popup", [](GameObject& root) {
  const auto window = look::popup(root, "Window", {0, 0, 640, 500}, "ひとやすみ");
  look::closeButton(window)->listen([popup = Ref<GameObject>(root)] { popup->destroy(); });
  look::text(window, "Words", {0, 90, 560, 60}, "風の音だけが きこえる。", look::Type::Body, Align::Center);
  look::button(window, "AgainButton", {0, -90, 420, 110}, "はじめから")->listen([] { Scenes::load(Scenes::active()); });
});

const DefineTemplate message("TestRoom/Message", [](GameObject& root) {
  root.setSize(canvas::size());
  const auto message = root.add<RoomMessage>();
  message->window = look::messageWindow(root);
  root.add<Button>()->listen([message] { message->next(); });
});

}  // namespace

void RoomHud::build(GameObject& root) {
  const auto canvas = GameObject::make("Canvas", root);
  canvas->add<Canvas>();
  const auto board = GameObject::make("Boad", canvas);
  board->add<RoomHud>();
  const auto low = GameObject::make("Low", board), high = GameObject::make("High", board);
  const auto stick = area("Stick", low, {-275, 250}, {300, 300});
  stick->add<Disc>();
  const auto knob = area("Knob", stick, {}, {130, 130});
  knob->add<Disc>()->color = palette::white.withAlpha(0.4f);
  stick->add<Joystick>()->knob = knob;
  roundButton("TalkButton", low, {320, 330}, 170, "Icon/speech", [] { World::any<RoomReach>()->use(); });
  roundButton("ShotButton", low, {165, 190}, 170, "Icon/star", [] { World::any<RoomPlayer>()->shoot(); });
  roundButton("MenuButton", high, {380, -80}, 110, "Icon/menu", openPopup);
  roundButton("TelevisionButton", high, {250, -80}, 110, "Tiles/Town/terminal",
              [] { togglePass("OldTelevision", "昔のテレビ"); });
  roundButton("MonochromeButton", high, {120, -80}, 110, "Icon/moon-stone", [] { togglePass("Monochrome", "白黒"); });

  const auto strong = GameObject::make("StrongBoad", root);
  strong->add<Canvas>()->order = 10;
}

void RoomHud::tick() {
  const float half = canvas::size().y / 2;
  object().child("Low")->setPosition({0, -half});
  object().child("High")->setPosition({0, half});
  const bool talks = Input::isPressed("space") || Input::isPressed("return") || Input::isPressed("z");
  if (const auto message = World::any<RoomMessage>(); message && talks) return message->next();
  if (isBusy()) return;
  if (talks) World::any<RoomReach>()->use();
  if (Input::isPressed("x")) World::any<RoomPlayer>()->shoot();
  if (Input::isPressed("escape")) openPopup();
}

bool RoomHud::isBusy() { return World::find("Message") || World::find("Popup"); }

void RoomHud::say(const std::vector<std::string>& messages, const std::string& who, const std::string& chip) {
  const auto message = Templates::create("TestRoom/Message", World::find("StrongBoad"))->get<RoomMessage>();
  message->messages = messages;
  message->who = who;
  message->chip = chip;
}

void RoomMessage::started() { window->say(messages.at(now_), who, chip, 7); }

void RoomMessage::next() {
  if (!window->isDone()) return window->showAll();
  if (++now_ < messages.size()) return started();
  object().destroy();
}
