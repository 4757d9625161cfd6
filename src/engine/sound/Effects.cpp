/*
 * Plays named effects through the mixer, with at most one remembered voice for each plain name.
 * Clips are made from the recipes once and then shared, and `renderEffects` asks for their
 * rendering ahead of the first use. Playing a name again stops its earlier voice, and stopping or
 * changing the volume finds the voice by the same plain name.
 */
#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/sound/Output.h"
#include "engine/sound/Sound.h"

namespace engine::sound {
namespace {

using Clips = std::map<std::string, FutureClip, std::less<>>;
const Clips& clips() {
  // Allocated and not freed, so that the map still exists while other statics are destroyed.
  static const Clips& all = *[] {
    auto* const made = new Clips;
    for (const auto& name : recipeNames()) (*made)[name] = futureClip(*recipe(name));
    return made;
  }();
  return all;
}
// The voice of each effect that has played.
std::map<std::string, int>& voices() {
  static auto& all = *new std::map<std::string, int>;
  return all;
}

long calls = 0;

}  // namespace

void renderEffects() {
  for (const auto& [name, clip] : clips()) renderSoon(clip);
}

bool Effects::exists(const std::string& name) {
  static auto& missing = *new std::set<std::string>;
  if (recipe(resources::plain(name))) return true;
  if (missing.insert(name).second) log::warning("there is no effect {}", name);
  return false;
}

long Effects::played() { return calls; }

void Effects::play(const std::string& name, float volume) {
  if (!exists(name)) return;
  // Counted before the mixer is checked, so plays count without a sound device too.
  calls++;
  const std::string plain = resources::plain(name);
  if (!mixer()) return;
  stop(plain);
  voices()[plain] = mixer()->play(clips().at(plain).get(), volume, 0);
}

void Effects::stop(const std::string& name) {
  const auto voice = voices().find(resources::plain(name));
  if (voice == voices().end()) return;
  if (mixer()) mixer()->stop(voice->second);
  voices().erase(voice);
}

// Each `stop` erases its entry, which ends the loop; the name is copied because the key dies with
// it.
void Effects::stopAll() {
  while (!voices().empty()) stop(std::string(voices().begin()->first));
}

void Effects::setVolume(const std::string& name, float volume) {
  const auto voice = voices().find(resources::plain(name));
  if (voice != voices().end() && mixer()) mixer()->setVolume(voice->second, volume);
}

}  // namespace engine::sound
