#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/sound/Output.h"
#include "engine/sound/Sound.h"

namespace engine::sound {
namespace {

using Clips = std::map<std::string, std::shared_ptr<const Clip>, std::less<>>;
Clips& clips() {
  static Clips& all = *new Clips;
  return all;
}
// The voice of each effect that has played.
std::map<std::string, int>& voices() {
  static auto& all = *new std::map<std::string, int>;
  return all;
}

const Recipe& tick() {
  static const Recipe recipe = [] {
    Layer layer;
    layer.pitches = {{1000, 800}};
    layer.length = 0.03f;
    Recipe tick;
    tick.layers = {layer};
    tick.volume = 0.3f;
    return tick;
  }();
  return recipe;
}

/// The tick for a missing one, which is logged once.
const Recipe& find(const std::string& name) {
  static auto& missing = *new std::set<std::string>;
  if (const Recipe* found = recipe(name)) return *found;
  if (missing.insert(name).second) log::warning("there is no effect {}", name);
  return tick();
}

}  // namespace

namespace {
long calls = 0;
}

long Effects::played() { return calls; }

void Effects::play(const std::string& name, float volume) {
  calls++;
  const std::string plain = resources::plain(name);
  const Recipe& found = find(plain);
  if (!mixer()) return;
  stop(plain);
  auto& clip = clips()[plain];
  if (!clip) clip = renderEffect(found);
  voices()[plain] = mixer()->play(clip, volume, 0);
}

void Effects::stop(const std::string& name) {
  const auto voice = voices().find(resources::plain(name));
  if (voice == voices().end()) return;
  if (mixer()) mixer()->stop(voice->second);
  voices().erase(voice);
}

void Effects::stopAll() {
  while (!voices().empty()) stop(std::string(voices().begin()->first));
}

void Effects::setVolume(const std::string& name, float volume) {
  const auto voice = voices().find(resources::plain(name));
  if (voice != voices().end() && mixer()) mixer()->setVolume(voice->second, volume);
}

}  // namespace engine::sound
