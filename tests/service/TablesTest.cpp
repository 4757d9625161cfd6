/*
 * Checks that Tables::make takes the steps of a topic in order and only once, and that a call with
 * a failing step changes nothing.
 */
#include "service/Tables.h"

#include <gtest/gtest.h>

#include "engine/Folder.h"

namespace {

using service::Tables;

TEST(Tables, TakeEachStepOnceAndNoneWhenOneFails) {
  const Folder folder;
  service::Database db(folder.root / "notes.db");
  const auto notes = [&] { return db.rows("SELECT * FROM note").dump(); };
  Tables::Topics topics{{"notes", {"CREATE TABLE note(text TEXT)"}}};
  Tables::make(db, topics);
  db.run("INSERT INTO note VALUES('a')");

  Tables::Topics next = topics;
  next["notes"].push_back("ALTER TABLE note ADD COLUMN likes INTEGER NOT NULL DEFAULT 1");
  next["notes"].push_back("UPDATE note SET likes = likes + 1");
  Tables::Topics broken = next;
  // The two good steps before it must be undone too, or the dump would show likes.
  broken["notes"].push_back("UPDATE missing SET likes = 0");
  EXPECT_THROW(Tables::make(db, broken), std::runtime_error);
  EXPECT_EQ(notes(), R"([{"text":"a"}])");

  // The default 1 plus one update makes 2; repeated steps would fail or give 3.
  for (int start = 0; start < 2; start++) Tables::make(db, next);
  EXPECT_EQ(notes(), R"([{"likes":2,"text":"a"}])");
}

}  // namespace
