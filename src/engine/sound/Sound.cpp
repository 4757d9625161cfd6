#include "engine/sound/Sound.h"

#include <SDL.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <future>
#include <thread>

#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/sound/Output.h"

namespace engine::sound {
namespace {

std::optional<float> gain;  // while sounds are to be heard
SDL_AudioDeviceID device = 0;
std::future<void> closing;  // of the last device
Mixer* current = nullptr;   // from the first device until `close`; the device's thread uses it
std::unique_ptr<RenderQueue> rendering;

void fill(void*, Uint8* out, int bytes) { current->mix(reinterpret_cast<float*>(out), bytes / int(2 * sizeof(float))); }

void startMixer() {
  current = new Mixer(*gain, now());
  rendering = std::make_unique<RenderQueue>();
  renderEffects();
  startMusic();
}

/// Leaves none where it can't be opened, or fewer than `leastDevices` are known.
void openDevice(int leastDevices = 0) {
  if (closing.valid() || SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return;
  SDL_AudioSpec wanted{};
  wanted.freq = rate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 2048;
  wanted.callback = fill;
  // PipeWire's driver would hold up the game until there is a device.
  if (std::string_view(SDL_GetCurrentAudioDriver()) == "pipewire") leastDevices = 1;
  if (SDL_GetNumAudioDevices(0) >= leastDevices) device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (!device) return SDL_QuitSubSystem(SDL_INIT_AUDIO);
  // While a sound server restarts, another driver could take its hardware away.
  SDL_SetHint(SDL_HINT_AUDIODRIVER, SDL_GetCurrentAudioDriver());
  if (!current) startMixer();
  SDL_PauseAudioDevice(device, 0);
}

/// In the background: most drivers wait until the server asks for sound again, which may be never.
void closeDevice(std::chrono::milliseconds patience = {}) {
  if (device) {
    SDL_PauseAudioDevice(device, 1);  // the mixer may go before the device
    std::packaged_task<void()> task([old = std::exchange(device, 0)] { SDL_CloseAudioDevice(old); });
    closing = task.get_future();
    std::thread(std::move(task)).detach();
  }
  if (!closing.valid() || closing.wait_for(patience) != std::future_status::ready) return;
  closing = {};
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

/// PipeWire's own driver doesn't tell: its device asks for no more sound. With others, the server may only be pausing.
bool isDeviceLost() {
  constexpr double patience = 3;  // seconds
  return SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED ||
         (std::string_view(SDL_GetCurrentAudioDriver()) == "pipewire" && current->sinceMix() > patience);
}

/// Looks for a driver that was named or has worked, a sound server and a sound card. SDL takes up to 25 ms to find
/// none.
bool mayFindDevice() {
  const char* folder = std::getenv("XDG_RUNTIME_DIR");
  const std::string servers = folder ? folder : "";
  std::error_code none;
  return SDL_GetHint(SDL_HINT_AUDIODRIVER) || access((servers + "/pulse/native").c_str(), W_OK) == 0 ||
         access((servers + "/pipewire-0").c_str(), W_OK) == 0 ||
         std::ranges::any_of(std::filesystem::directory_iterator("/dev/snd", none), [](const auto& entry) {
           return entry.path().filename().string().starts_with("pcm") && access(entry.path().c_str(), W_OK) == 0;
         });
}

/// The game stands still meanwhile, and some drivers take 30 s to fail: so it spends a hundredth of the time on tries.
void tryDevice() {
  using namespace std::chrono_literals;
  using Clock = std::chrono::steady_clock;
  static Clock::time_point next;
  const auto begin = Clock::now();
  if (begin < next) return;
  if (mayFindDevice()) openDevice(1);
  const auto end = Clock::now();
  next = end + std::max<Clock::duration>(1s, 100 * (end - begin));
}

/// Opens a device when there was none, or when this one is lost, as when the sound server restarts. Sounds that began
/// on a lost one go on unheard.
void keepDevice() {
  if (!gain || (device && !isDeviceLost())) return;
  closeDevice();
  tryDevice();
  if (device || !current) return;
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
  [[maybe_unused]] static const int once = std::atexit(close);
  gain = options.gain;
  openDevice();
  if (!device) log::info("no sound yet: {}", SDL_GetError());
}

void close() {
  Music::stop();
  Effects::stopAll();
  closeDevice(std::chrono::milliseconds(500));
  gain.reset();
  rendering.reset();
  delete std::exchange(current, nullptr);
}

}  // namespace engine::sound
