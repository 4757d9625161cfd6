/*
 * Parses a reply into posts one row at a time, so that one broken row doesn't cost the others.
 */
#include "community/boards/FreeKeijibanData.h"

#include "community/boards/Boards.h"
#include "engine/device/Clock.h"
#include "engine/net/Records.h"

FreeKeijibanData::List FreeKeijibanData::readList(const std::string& reply) {
  List posts;
  for (const auto& row : records::parseList(reply)) {
    // Added before the parsing, so a row that throws leaves its empty entry and later posts keep
    // their index.
    auto& entry = posts.emplace_back();
    try {
      auto post = records::one<FreeKeijibanData>(row);
      const auto created = DateTime::parse(post.create_dt);
      if (!created) throw records::BrokenReply("create_dt is no date");
      // Rewrites the date in the uniform format of `DateTime`.
      post.create_dt = created->text();
      entry = std::move(post);
    } catch (const records::BrokenReply& error) {
      boards::logSkippedRecord(error);
    }
  }
  return posts;
}
