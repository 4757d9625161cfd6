#include "service/BackendTable.h"
#include "service/Seeds.h"

// The backend table of old threads, which have one post each. Everyone reads it; only the operator adds to it.

namespace service {
namespace {

void refuse(Call&, const std::string&, json&) { throw BadRequest("SureData is read-only"); }

const BackendTable sureData("SureData", refuse, BackendTable::Readers::Everyone);

const Seed seed("old-threads", [](Database& db, const json& file, engine::DateTime now) {
  for (const json& entry : file) {
    const seeds::Player& author = seeds::player(entry.at("by"));
    const json columns{{"PlayerID", author.publicId},
                       {"PlayerName", author.name},
                       {"AdminFlg", false},
                       {"Title", entry.at("title")},
                       {"Naiyou", seeds::text(entry.at("text"))}};
    constexpr int64_t japan = 9 * 3600;  // the backend's times are UTC
    const auto created = now.plusDays(-entry.at("daysAgo").get<int>()).plusSeconds(-japan - 3600);
    db.run("INSERT INTO backend(name, owner, columns, created, updated) VALUES(?1, ?2, ?3, ?4, ?4)", sureData.name,
           author.id, columns.dump(), created.text());
  }
});

}  // namespace
}  // namespace service
