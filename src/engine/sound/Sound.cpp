#include "engine/sound/Sound.h"

#include <SDL.h>

#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/sound/Output.h"

namespace engine::sound {
namespace {

SDL_AudioDeviceID device = 0;
Mixer* current = nullptr;  // lives until `close`; the device's thread uses it

void fill(void* mixer, Uint8* out, int bytes) {
  static_cast<Mixer*>(mixer)->mix(reinterpret_cast<float*>(out), bytes / int(2 * sizeof(float)));
}

SDL_AudioDeviceID openDevice(Mixer* mixer) {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return 0;
  SDL_AudioSpec wanted{};
  wanted.freq = rate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;
  wanted.callback = fill;
  wanted.userdata = mixer;
  const SDL_AudioDeviceID opened = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (!opened) SDL_QuitSubSystem(SDL_INIT_AUDIO);
  return opened;
}

}  // namespace

Mixer* mixer() { return current; }

double now() { return current ? current->now() : Time::realNow(); }

void open(const Options& options) {
  close();
  if (options.clock == Options::Clock::Engine) return;
  auto mixer = std::make_unique<Mixer>(options.gain);
  device = openDevice(mixer.get());
  if (!device) return log::info("no sound: {}", SDL_GetError());
  current = mixer.release();
  [[maybe_unused]] static const int once = std::atexit(close);
  SDL_PauseAudioDevice(device, 0);
}

void close() {
  Music::stop();
  Effects::stopAll();
  if (device) {
    SDL_CloseAudioDevice(std::exchange(device, 0));
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  delete std::exchange(current, nullptr);
}

}  // namespace engine::sound
