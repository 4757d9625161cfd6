/*
 * Finds the text of a track by its name and turns it into a `Score`, which is kept for later
 * calls. Provided texts come before files of the same name. `score` passes what `trackText` finds
 * to `readScore`, which parses it and builds the notes.
 */
#include "engine/sound/Score.h"

#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/sound/Sound.h"
#include "engine/sound/TrackSource.h"

namespace engine::sound {

std::shared_ptr<const Score> readScore(const std::string& name, const std::string& text) {
  TrackSource track;
  track.read(name, text);
  auto score = build(track);
  // A score without length mustn't reach the `Sequencer`: its jump back to the loop would never
  // move time on.
  if (score->length > 0) return score;
  log::warning("{}: nothing to play", name);
  return {};
}

namespace {

using Texts = std::map<std::string, std::string, std::less<>>;
Texts& provided() {
  // Never deleted, so it can still be used while other static objects are destroyed.
  static Texts& all = *new Texts;
  return all;
}

std::map<std::string, std::shared_ptr<const Score>, std::less<>>& known() {
  static auto& all = *new std::map<std::string, std::shared_ptr<const Score>, std::less<>>;
  return all;
}

}  // namespace

std::optional<std::string> trackText(const std::string& name) {
  const std::string plain = resources::plain(name);
  if (const auto found = provided().find(plain); found != provided().end()) return found->second;
  const auto file = resources::file("music", plain);
  return file ? std::optional(resources::read(*file)) : std::nullopt;
}

void Music::provide(const std::string& name, const std::string& text) {
  provided()[resources::plain(name)] = text;
  known().clear();  // tracks can be based on each other
}

std::shared_ptr<const Score> score(const std::string& name) {
  const std::string plain = resources::plain(name);
  if (const auto found = known().find(plain); found != known().end()) return found->second;
  const auto text = trackText(plain);
  if (!text) log::warning("there is no music {}", plain);
  // A null result is kept too, so a missing track is logged once and not looked for again until
  // `provide` clears the map.
  return known()[plain] = text ? readScore(plain + ".txt", *text) : nullptr;
}

}  // namespace engine::sound
