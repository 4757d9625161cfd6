#pragma once

#include <string>
#include <vector>

#include "engine/device/Clock.h"
#include "service/Database.h"

namespace service {

/// What a topic's tables hold on the first day, read from assets/seeds/NAME.json. Each file is loaded once in the life
/// of a database, so what the operator deletes stays deleted. Registered from a static object beside the tables:
///
///   const Seed seed("mottos", [](Database& db, const json& file, engine::DateTime now) {
///     for (const json& motto : file)
///       db.run("INSERT INTO motto VALUES(?, ?, ?)", seeds::player(motto.at("by")).id, seeds::text(motto.at("text")),
///              now.text());
///   });
struct Seed {
  using Load = void (*)(Database& db, const json& file, engine::DateTime now);
  Seed(std::string name, Load load);
  /// A file that can't be loaded is logged, leaves nothing behind and is tried again at the next start.
  static void loadMissing(Database& db, engine::DateTime now);
};

namespace seeds {

/// One of the game's characters in assets/seeds/players.json. They are registered players whose ids no device can sign
/// for.
struct Player {
  std::string key;  // by which the other files name him
  std::string id, publicId, name;
};

const std::vector<Player>& players();
/// Raises an error for an unknown key.
Player player(const std::string& key);
/// Takes a full or a public id.
bool isSeeded(const std::string& id);

/// The content of assets/seeds/NAME.json, which may have comments.
json read(const std::string& name);
/// A text, or a list of its lines.
std::string text(const json& value);
/// From 0 to below 1, always the same for the same words: for what differs from day to day without being stored.
double roll(const std::string& words);

}  // namespace seeds
}  // namespace service
