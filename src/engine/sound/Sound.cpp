#include "engine/sound/Sound.h"

#include <SDL.h>

#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/sound/Output.h"

namespace engine::sound {
namespace {

SDL_AudioDeviceID device = 0;
Mixer* current = nullptr;  // lives until `close`; the device's thread uses it
std::unique_ptr<RenderQueue> rendering;

void fill(void* mixer, Uint8* out, int bytes) {
  static_cast<Mixer*>(mixer)->mix(reinterpret_cast<float*>(out), bytes / int(2 * sizeof(float)));
}

/// 0 where it can't be opened, or fewer than `leastDevices` are known.
SDL_AudioDeviceID openDevice(Mixer* mixer, int leastDevices = 0) {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return 0;
  SDL_AudioSpec wanted{};
  wanted.freq = rate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;
  wanted.callback = fill;
  wanted.userdata = mixer;
  const bool isThere = SDL_GetNumAudioDevices(0) >= leastDevices;
  const SDL_AudioDeviceID opened = isThere ? SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0) : 0;
  if (!opened) return SDL_QuitSubSystem(SDL_INIT_AUDIO), 0;
  // While a sound server restarts, another driver could take its hardware away.
  SDL_SetHint(SDL_HINT_AUDIODRIVER, SDL_GetCurrentAudioDriver());
  SDL_PauseAudioDevice(opened, 0);
  return opened;
}

void closeDevice() {
  if (!device) return;
  SDL_CloseAudioDevice(std::exchange(device, 0));
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

/// Some drivers, such as PipeWire's, don't tell: their device asks for no more sound.
bool isDeviceLost() {
  constexpr double patience = 3;  // seconds
  return SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED || current->sinceMix() > patience;
}

/// Opens another device when this one is lost, as when the sound server restarts. Until then the sounds go on unheard.
void keepDevice() {
  if (!current || !isDeviceLost()) return;
  closeDevice();
  // PipeWire's driver would hold up the game until there is a device.
  if (Time::frame() % Time::fps() == 0) device = openDevice(current, 1);
  if (device) return;
  std::vector<float> unheard(2 * size_t(rate / Time::fps()));
  current->mix(unheard.data(), int(unheard.size() / 2));
}

[[maybe_unused]] const bool isKept = (World::at(Phase::Input, keepDevice), true);

}  // namespace

Mixer* mixer() { return current; }

void renderSoon(const FutureClip& clip) {
  if (rendering) rendering->add(clip);
}

double now() { return current ? current->now() : Time::realNow(); }

void open(const Options& options) {
  close();
  if (options.clock == Options::Clock::Engine) return;
  auto mixer = std::make_unique<Mixer>(options.gain);
  device = openDevice(mixer.get());
  if (!device) return log::info("no sound: {}", SDL_GetError());
  current = mixer.release();
  [[maybe_unused]] static const int once = std::atexit(close);
  rendering = std::make_unique<RenderQueue>();
  renderEffects();
}

void close() {
  Music::stop();
  Effects::stopAll();
  closeDevice();
  rendering.reset();
  delete std::exchange(current, nullptr);
}

}  // namespace engine::sound
