/*
 * Fills the service with stages and makes them look used. For each entry addSeed saves the record
 * under a character's name, marks it as a seed and, unless the entry is unpublished, publishes it,
 * opens its thread, and adds visits and then comments. The scores and ratings of the visits go
 * through stages::addScore and stages::rate, as those of players do.
 */
#include "service/Seeds.h"
#include "service/Stages.h"

// The stages that a new service holds. assets/seeds/stages.json explains its entries.

namespace service {
namespace {

constexpr int64_t hour = 3600;

stages::Author character(const std::string& key) {
  const seeds::Player& player = seeds::player(key);
  return {player.id, player.name};
}

/// The other characters in an order that is this stage's own.
std::vector<seeds::Player> visitors(const std::string& stageId, const std::string& authorId) {
  std::vector<seeds::Player> all = seeds::players();
  std::erase_if(all, [&](const seeds::Player& player) { return player.id == authorId; });
  std::ranges::sort(all, {}, [&](const seeds::Player& player) { return seeds::roll(stageId + player.key); });
  return all;
}

/// A popular stage passes the default thresholds of the list "人気のステージ".
void addVisits(Database& db, const json& entry, const json& record, engine::DateTime published) {
  const std::string stageId = record.at("stage_id");
  const bool isPopular = entry.value("popular", false);
  const auto between = [&](const std::string& what, int64_t least, int64_t most) {
    // Both ends are included: for 5 to 14, a roll of 0.5 gives 5 + int(0.5 * 10) = 10.
    return least + int64_t(seeds::roll(stageId + what) * double(most - least + 1));
  };
  // These are upper bounds, as the loop ends earlier when there are fewer visitors.
  const int64_t likes = isPopular ? between("likes", 20, 22) : between("likes", 5, 14);
  const int64_t fans = isPopular ? between("fans", 6, 12) : between("fans", 1, 4);
  const int64_t clears = isPopular ? between("clears", 9, 14) : between("clears", 4, 8);
  const int64_t ticks = entry.at("ticks"), coins = entry.value("coins", 0), life = record.at("life_num");

  int64_t place = 0;
  for (const seeds::Player& player : visitors(stageId, seeds::player(entry.at("by")).id)) {
    const engine::DateTime time = published.plusSeconds(between(player.key + "time", 1, 4 * hour));
    // This needs no recount of its own: fans stays below likes, at most 4 against 5 or 12 against
    // 20, so rate follows for the same visitor.
    if (place < fans) db.run("INSERT INTO stage_fav VALUES(?, ?, ?)", player.id, stageId, time.text());
    if (place < clears) {
      // Places 2, 5, 8 and so on may miss some coins, which leaves their clear incomplete.
      const int64_t taken = place % 3 == 2 ? between(player.key + "coins", coins / 2, coins) : coins;
      const stages::Run run{.ticks = between(player.key + "ticks", ticks * 11 / 10, ticks * 2),
                            .hp = between(player.key + "hp", 1, life),
                            .coins = taken,
                            .hasAllCoins = taken == coins};
      stages::addScore(db, stageId, {player.id, player.name}, run, time);
    }
    // Only the visitor at place == likes can dislike the stage, and only when the roll adds 1.
    if (place < likes + between("dislikes", 0, 1)) stages::rate(db, stageId, player.id, place < likes, time);
    place++;
  }
}

/// The first entry is the newest.
const Seed seed("stages", [](Database& db, const json& file, engine::DateTime now) {
  // The oldest is saved first. With three entries, file[2] is dated 21 hours back and file[0] 7
  // hours.
  for (int64_t age = std::ssize(file); age > 0; age--) {
    const json& entry = file[size_t(age - 1)];
    stages::addSeed(db, entry, seeds::read("stages/" + entry.at("record").get<std::string>()),
                    now.plusSeconds(-age * 7 * hour));
  }
});

}  // namespace

void stages::addSeed(Database& db, const json& entry, const json& record, engine::DateTime now) {
  std::map<std::string, std::string> fields;
  // A dump would put quotes around a string, so strings are copied as they are.
  for (const auto& [key, value] : record.items())
    fields[key] = value.is_string() ? value.get<std::string>() : value.dump();
  const std::string stageId = record.at("stage_id");
  if (!save(db, character(entry.at("by")), fields, now)) throw std::runtime_error("the id " + stageId + " is taken");
  db.run("UPDATE stage SET is_seed = 1 WHERE stage_id = ?", stageId);
  if (!entry.value("published", true)) return;

  publish(db, stageId, now);
  openComments(db, stageId, now);
  addVisits(db, entry, record, now);
  for (const json& comment : entry.value("comments", json::array())) {
    const std::string text = seeds::text(comment.at(1));
    // The time moves on with each comment, so they keep their order; a roll of 0.5 adds 1 + 900
    // seconds.
    now = now.plusSeconds(1 + int64_t(seeds::roll(text) * hour / 2));
    addComment(db, stageId, character(comment.at(0)), text, now);
  }
}

}  // namespace service
