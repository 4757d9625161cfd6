/*
 * Fills a database with its first content from JSON files. Static Seed objects register a loader
 * by name, and loadMissing() later registers the seeded players and runs each loader whose name
 * isn't marked as loaded yet. The players come first, since the loaded rows may refer to their
 * ids. Each step has its own transaction, so one bad file doesn't stop the others.
 */
#include "service/Seeds.h"

#include <random>

#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "service/Endpoint.h"
#include "service/Players.h"

namespace service {
namespace {

constexpr size_t idLength = 16, longestKey = 6;
/// A device's id is the digest of its key, so no signature gives this one.
constexpr const char* noDevice = "seed";

const Tables tables("seeds", "CREATE TABLE IF NOT EXISTS loaded_seeds(name TEXT PRIMARY KEY) STRICT;");

// Static objects of several files register here in no fixed order, so the map is made at the first
// call instead of being a global that may not exist yet.
std::map<std::string, Seed::Load>& loaders() {
  static std::map<std::string, Seed::Load> all;
  return all;
}

/// The game makes ids of letters and digits only; a hyphen in the public part keeps these apart from them.
std::vector<seeds::Player> readPlayers() {
  std::vector<seeds::Player> all;
  for (const json& entry : seeds::read("players")) {
    const std::string key = entry.at("key");
    // A longer key than the id would make the subtraction below wrap around. A key of 4 letters
    // gets 12 hyphens.
    if (key.size() > longestKey) throw std::runtime_error("the key " + key + " is too long");
    const std::string id = key + std::string(idLength - key.size(), '-');
    all.push_back({key, id, players::publicId(id), entry.at("name")});
  }
  return all;
}

void registerPlayers(Database& db) {
  // Runs at each start, so a player added to the file later is registered too, and those already
  // there stay as they are.
  for (const seeds::Player& player : seeds::players())
    db.run("INSERT OR IGNORE INTO players VALUES(?, ?, ?)", player.id, player.publicId, noDevice);
}

template <class Work>
void tryLoading(Database& db, const std::string& name, Work work) {
  try {
    db.transaction(work);
  } catch (const std::exception& error) {
    engine::log::error("the seeds \"{}\" are not loaded: {}", name, error.what());
  }
}

}  // namespace

Seed::Seed(std::string name, Load load) {
  if (!loaders().emplace(name, load).second) throw std::logic_error("two loaders for the seeds " + name);
}

void Seed::loadMissing(Database& db, engine::DateTime now) {
  tryLoading(db, "players", [&] { registerPlayers(db); });
  for (const auto& [name, load] : loaders())
    tryLoading(db, name, [&] {
      // The mark and the rows share one transaction: if the load throws, the mark goes too, and
      // the next start tries again. No new row means that the seeds were loaded before.
      if (db.run("INSERT OR IGNORE INTO loaded_seeds VALUES(?)", name) == 1) load(db, seeds::read(name), now);
    });
}

const std::vector<seeds::Player>& seeds::players() {
  static const std::vector<Player> all = readPlayers();
  return all;
}

seeds::Player seeds::player(const std::string& key) {
  const auto found = std::ranges::find(players(), key, &Player::key);
  if (found == players().end()) throw std::runtime_error("no seeded player has the key " + key);
  return *found;
}

bool seeds::isSeeded(const std::string& id) {
  return std::ranges::any_of(players(), [&](const Player& player) { return player.id == id || player.publicId == id; });
}

json seeds::read(const std::string& name) {
  const auto file = engine::resources::file("seeds", name);
  if (!file) throw std::runtime_error("assets/seeds/" + name + ".json is missing");
  return json::parse(engine::resources::read(*file), nullptr, true, true);
}

std::string seeds::text(const json& value) {
  return value.is_array() ? engine::text::join(value.get<std::vector<std::string>>(), "\n") : value.get<std::string>();
}

double seeds::roll(const std::string& words) {
  const std::vector<uint8_t> bytes(words.begin(), words.end());
  // The standard fixes what seed_seq generates, so the result is the same on each platform.
  // Dividing by 2 to the 32nd keeps it below 1: 2147483648 gives 0.5.
  std::seed_seq mixer(bytes.begin(), bytes.end());
  uint32_t bits[1];
  mixer.generate(std::begin(bits), std::end(bits));
  return bits[0] / 4294967296.0;
}

}  // namespace service
