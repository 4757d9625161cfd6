#include "engine/sound/Score.h"

#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/sound/Draft.h"

namespace engine::sound {

std::shared_ptr<const Score> readScore(const std::string& name, const std::string& text) {
  Draft draft;
  draft.read(name, text);
  auto score = build(draft);
  if (score->length > 0) return score;
  log::warning("{}: nothing to play", name);
  return {};
}

std::shared_ptr<const Score> score(const std::string& name) {
  static std::map<std::string, std::shared_ptr<const Score>, std::less<>> known;
  const std::string plain = resources::plain(name);
  if (const auto found = known.find(plain); found != known.end()) return found->second;
  const auto file = resources::file("music", plain);
  if (!file) log::warning("there is no music {}", plain);
  return known[plain] = file ? readScore(file->filename().string(), resources::read(*file)) : nullptr;
}

}  // namespace engine::sound
