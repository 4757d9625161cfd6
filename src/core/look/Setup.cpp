#include "core/look/Setup.h"

#include "core/look/Plate.h"
#include "engine/draw/Markup.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Toggle.h"

using namespace engine;

namespace look {

std::function<void(const std::string&)> playEffect = [](const std::string& effect) {
  sound::Effects::play(effect, 0.5f);
};

namespace {

const char* soundOf(const Button& button) {
  const auto plate = button.get<Plate>();
  if (!plate || plate->isSilent) return nullptr;
  if (button.takesBackKey) return "エラー音1";
  if (plate->skin == Skin::Primary || plate->skin == Skin::Danger) return "決定音1";
  return button.get<Toggle>() ? "軽い選択音１" : "軽い選択音２";
}

}  // namespace

void setup() {
  // Plays the default tap sound only when the button's listeners played none.
  static long before = 0;
  static const char* effect = nullptr;  // the listeners may change what the next tap does
  Button::onAnyClick = [](Button& button) {
    before = sound::Effects::played();
    effect = soundOf(button);
  };
  Button::afterAnyClick = [](Button&) {
    if (effect && sound::Effects::played() == before) playEffect(effect);
  };
  // The standard colours are unreadable on dark windows.
  markup::nameColor("red", Color::rgb(0xff6a55));
  markup::nameColor("blue", Color::rgb(0x5fb4f5));
  markup::nameColor("green", Color::rgb(0x7fd06a));
  markup::nameColor("grey", palette::mist);
  markup::nameColor("yellow", palette::butter);
}

}  // namespace look
