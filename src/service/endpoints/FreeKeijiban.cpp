/*
 * Runs the message boards on three tables: threads, their numbered posts, and favourites. A
 * request names a thread by board and sure_id, which threadOf turns into the row id that the other
 * tables use. Every post goes through addPost, which raises the thread's count and takes the new
 * post's number from it. Replying takes two requests: createReply stores the post, and finishReply
 * then moves the thread up unless the writer chose sage. Lists are read through posts, and the
 * stages functions at the end let other code open, extend and delete a stage's comments.
 */
#include "core/Version.h"
#include "engine/Strings.h"
#include "service/Endpoint.h"
#include "service/Players.h"
#include "service/Seeds.h"
#include "service/Stages.h"

// The boards: threads, their posts, and each player's favourite threads. A stage's comments are the thread of board 6
// whose id is the stage's. Only public ids are stored with posts.

namespace service {
namespace {

// The highest number a post can get; addPost refuses the next one.
constexpr int64_t mostPosts = 1001;
constexpr int longestId = 64, longestText = 4000;

// "lifted" orders the threads of a board by their last reply without sage.
const Tables tables("freeKeijiban", R"sql(
  CREATE TABLE IF NOT EXISTS thread(
    id INTEGER PRIMARY KEY AUTOINCREMENT, keijiban_kind INTEGER NOT NULL, sure_id TEXT NOT NULL, title TEXT NOT NULL,
    kakikomi_num INTEGER NOT NULL DEFAULT 0, lifted INTEGER NOT NULL DEFAULT 0, fav_num INTEGER NOT NULL DEFAULT 0,
    update_dt TEXT NOT NULL DEFAULT '', UNIQUE(keijiban_kind, sure_id)) STRICT;
  CREATE INDEX IF NOT EXISTS thread_lifted ON thread(keijiban_kind, lifted);
  CREATE INDEX IF NOT EXISTS thread_new ON thread(keijiban_kind, id);
  CREATE INDEX IF NOT EXISTS thread_long ON thread(keijiban_kind, kakikomi_num, lifted);
  CREATE INDEX IF NOT EXISTS thread_liked ON thread(keijiban_kind, fav_num, lifted);
  CREATE TABLE IF NOT EXISTS thread_post(
    thread INTEGER NOT NULL, resu_no INTEGER NOT NULL, kani_player_id TEXT NOT NULL, player_name TEXT NOT NULL,
    platform TEXT NOT NULL, app_ver TEXT NOT NULL, naiyou TEXT NOT NULL, create_dt TEXT NOT NULL,
    admin_flg INTEGER NOT NULL DEFAULT 0, PRIMARY KEY(thread, resu_no)) STRICT;
  CREATE TABLE IF NOT EXISTS thread_fav(
    player_id TEXT NOT NULL, thread INTEGER NOT NULL, create_dt TEXT NOT NULL, PRIMARY KEY(player_id, thread)) STRICT;
)sql");

// Posts hold only the first seven characters of a player's id, so both full ids are cut to that
// length.
const Transfer transferPosts(
    "UPDATE thread_post SET kani_player_id = substr(?2, 1, 7) WHERE kani_player_id = substr(?1, 1, 7)");
// When both players like the same thread, the old player's row can't move and stays as it is.
// fav_num therefore still equals the number of rows.
const Transfer transferFavourites("UPDATE OR IGNORE thread_fav SET player_id = ?2 WHERE player_id = ?1");

// Writing

struct Post {
  std::string publicId, name, platform, appVersion, text;
  engine::DateTime time;
};

// A new thread has no posts and a "lifted" of 0. Until addPost has written post 1, selectThreads
// doesn't list it. The insert fails if the board already has this sure_id, so look for the thread
// first.
int64_t addThread(Database& db, int64_t kind, const std::string& sureId, const std::string& title) {
  db.run("INSERT INTO thread(keijiban_kind, sure_id, title) VALUES(?, ?, ?)", kind, sureId, title);
  // Must directly follow the insert, as another insert on the connection would change the result.
  return *db.value<int64_t>("SELECT last_insert_rowid()");
}

// Puts the thread above all others of its board: if the highest "lifted" there is 41, this one
// gets 42. Boards are counted separately, since lists never mix them.
void lift(Database& db, int64_t thread) {
  db.run(R"sql(
      UPDATE thread SET lifted = 1 + (SELECT max(lifted) FROM thread AS t WHERE t.keijiban_kind = thread.keijiban_kind)
      WHERE id = ?)sql",
         thread);
}

/// The service numbers the posts itself, since two players can send the same number. False when the thread is full.
bool addPost(Database& db, int64_t thread, const Post& post) {
  // Tested before the count is raised, because posts passes the stored id on without another look.
  if (!engine::text::isUtf8(post.publicId)) throw BadRequest("the player's id is no text");
  // One statement both tests and raises the count. At 1000 it becomes 1001 and the post is taken;
  // at 1001 no row matches, so nothing is counted or stored.
  if (!db.run("UPDATE thread SET kakikomi_num = kakikomi_num + 1, update_dt = ? WHERE id = ? AND kakikomi_num < ?",
              post.time.text(), thread, mostPosts))
    return false;
  // Reads number and time back from the row just updated, so it must come second. A count raised
  // from 4 to 5 makes this post 5.
  db.run("INSERT INTO thread_post SELECT id, kakikomi_num, ?, ?, ?, ?, ?, update_dt, 0 FROM thread WHERE id = ?",
         post.publicId, post.name, post.platform, post.appVersion, post.text, thread);
  return true;
}

std::optional<int64_t> threadOf(Call& call) {
  return call.db.value<int64_t>("SELECT id FROM thread WHERE keijiban_kind = ? AND sure_id = ?",
                                call.number("keijiban_kind"), call.text("sure_id"));
}

// Empty text doesn't fit either, so a post without text is refused.
bool fits(const std::string& text, int longest) {
  return !text.empty() && engine::text::isUtf8(text) && engine::text::length(text) <= longest;
}

Post postOf(const Call& call) {
  return {players::publicId(call.player), call.text("player_name"), call.text("platform"),
          call.text("app_ver"),           call.text("naiyou"),      call.now};
}

bool isAboutStage(const Call& call) { return call.number("keijiban_kind") == stages::commentBoard; }

Answer createThread(Call& call) {
  // A stage's thread can't be made by hand. It starts in createFirstComment, which checks that the
  // stage exists, or in openComments.
  if (isAboutStage(call)) return "error";
  const std::string sureId = call.text("sure_id"), title = call.text("title");
  const bool isValid = fits(sureId, longestId) && !title.empty() && fits(call.text("naiyou"), longestText);
  if (!isValid || threadOf(call)) return "error";
  const int64_t thread = addThread(call.db, call.number("keijiban_kind"), sureId, title);
  // This becomes post 1, the head post that selectThreads joins to the thread.
  addPost(call.db, thread, postOf(call));
  lift(call.db, thread);
  return "success";
}

/// The game writes a stage's head post after publishing it, and only the author may. Should that request be lost, the
/// first comment of someone else comes second, after a head post that the service writes.
Answer createFirstComment(Call& call) {
  const std::string stageId = call.text("sure_id");
  const json stage = call.db.rows("SELECT player_id, stage_name FROM stage WHERE stage_id = ? AND toukou_flg", stageId);
  // Both tests come before a thread is made, so a refused comment leaves no empty thread behind.
  if (stage.empty() || !fits(call.text("naiyou"), longestText)) return "error";
  // addThread leaves the thread empty and openComments leaves it with one post, so the addPost
  // below writes number 1 or number 2.
  const int64_t thread = stage[0]["player_id"] == call.player
                             ? addThread(call.db, stages::commentBoard, stageId, stage[0]["stage_name"])
                             : stages::openComments(call.db, stageId, call.now);
  addPost(call.db, thread, postOf(call));
  return "success";
}

/// The first post makes the thread.
Answer createReply(Call& call) {
  const auto thread = threadOf(call);
  if (!thread) return isAboutStage(call) ? createFirstComment(call) : createThread(call);
  // A full thread and unfit text get the same answer. The thread isn't lifted here, as that waits
  // for finishReply.
  return fits(call.text("naiyou"), longestText) && addPost(call.db, *thread, postOf(call)) ? "success" : "error";
}

/// The count is right already; what is left is to lift the thread for someone who has written in it.
Answer finishReply(Call& call) {
  const auto thread = threadOf(call);
  if (!thread || call.text("sage") == "on") return "success";
  // Any post by the player in this thread will do, not just the latest. Without one the answer is
  // still "success", but the order stays as it is.
  if (!call.db.value<int64_t>("SELECT 1 FROM thread_post WHERE thread = ? AND kani_player_id = ? LIMIT 1", *thread,
                              players::publicId(call.player)))
    return "success";
  lift(call.db, *thread);
  // Stages have an order of their own, and on this board the sure_id is the stage's id.
  if (isAboutStage(call)) stages::lift(call.db, call.text("sure_id"));
  return "success";
}

// Reading

/// The rows of a query over threads and posts as the game's records. SQLite writes the JSON, which for a thousand
/// posts is several times quicker; all texts were checked to be UTF-8 when they were stored.
template <class... A>
Answer posts(Database& db, const std::string& query, const A&... values) {
  // An aggregate without GROUP BY gives one row even when nothing matches, here "[]", so there is
  // always a value to read. The query is pasted in as text: build it from fixed strings, and pass
  // whatever the client sent as values.
  return *db.value<std::string>(R"sql(
      SELECT json_group_array(json_object(
        'device_id', '', 'platform', platform, 'app_ver', app_ver, 'kani_player_id', kani_player_id,
        'player_name', player_name, 'sure_id', sure_id, 'resu_no', resu_no, 'kakikomi_num', kakikomi_num, 'title', title,
        'naiyou', naiyou, 'keijiban_kind', keijiban_kind, 'admin_flg', admin_flg, 'create_dt', create_dt,
        'update_dt', update_dt, 'fav_num', fav_num))
      FROM ()sql" + query + ")",
                                values...);
}

/// By "sort_type"; an unknown one is the first.
const char* threadOrder(int64_t sortType) {
  constexpr const char* orders[] = {"lifted DESC", "id DESC", "kakikomi_num DESC, lifted DESC",
                                    "fav_num DESC, lifted DESC"};
  // The result is pasted into SQL, so the client can only choose from this list. 2 sorts by number
  // of posts; 4 and -1 both fall back to "lifted DESC".
  return orders[sortType >= 0 && sortType < std::ssize(orders) ? sortType : 0];
}

/// A page of head posts, and one more when there is a next page. The search looks at the titles.
Answer selectThreads(Call& call, bool onlyFavourites) {
  // The inner query cuts the page out of the threads first, so that only those need their head
  // post looked up. A join promises no order, hence the second ORDER BY. A page has 100 threads
  // and the 101st only tells that more follow: with 250 matches, skip 200 gives 50 rows and so no
  // next page. An empty search text matches every title.
  const std::string query = fmt::format(R"sql(
      SELECT * FROM (
        SELECT * FROM thread
        WHERE keijiban_kind = ?1 AND (?2 = '' OR instr(lower(title), lower(?2)) > 0)
          AND (NOT ?3 OR id IN (SELECT thread FROM thread_fav WHERE player_id = ?4))
        ORDER BY {0} LIMIT 101 OFFSET ?5)
      JOIN thread_post ON thread = id AND resu_no = 1 ORDER BY {0} LIMIT 101)sql",
                                        threadOrder(call.number("sort_type")));
  return posts(call.db, query, call.number("keijiban_kind"), call.text("search_text"), int64_t(onlyFavourites),
               call.player, call.count("skip"));
}

Answer selectPosts(Call& call) {
  // Posts come in order of their numbers, so a limit of 1 gives the head post alone.
  return posts(call.db, R"sql(
      SELECT * FROM thread JOIN thread_post ON thread = id
      WHERE keijiban_kind = ? AND sure_id = ? ORDER BY resu_no LIMIT ?)sql",
               call.number("keijiban_kind"), call.text("sure_id"), call.count("limit"));
}

// Favourites

Answer selectFavourite(Call& call) {
  // One row if the caller likes this thread, otherwise an empty list.
  return call.db.rows(R"sql(
      SELECT substr(player_id, 1, 7) AS kani_player_id, sure_id, create_dt FROM thread JOIN thread_fav ON thread = id
      WHERE keijiban_kind = ? AND sure_id = ? AND player_id = ?)sql",
                      call.number("keijiban_kind"), call.text("sure_id"), call.player);
}

void setFavourite(Database& db, int64_t thread, const std::string& player, bool isOn, engine::DateTime now) {
  // Counts the rows that really changed. Liking twice gives 1 and then 0, and removing a like that
  // isn't there gives 0, so fav_num stays equal to the number of rows.
  const int64_t change = isOn ? db.run("INSERT OR IGNORE INTO thread_fav VALUES(?, ?, ?)", player, thread, now.text())
                              : -db.run("DELETE FROM thread_fav WHERE player_id = ? AND thread = ?", player, thread);
  db.run("UPDATE thread SET fav_num = fav_num + ? WHERE id = ?", change, thread);
}

Answer updateFavourite(Call& call) {
  const auto thread = threadOf(call);
  const std::string mode = call.text("mode");
  // Other modes must stop here, because setFavourite takes everything that isn't "insert" as a
  // removal.
  if (!thread || (mode != "insert" && mode != "delete")) return "error";
  setFavourite(call.db, *thread, call.player, mode == "insert", call.now);
  return "success";
}

// The first day

/// The file lists the threads as the boards show them, so the last one is the oldest.
void loadThreads(Database& db, const json& file, engine::DateTime now) {
  constexpr int64_t hour = 3600, longestPause = 1200;
  // Goes from the last entry to the first, so older threads get lower ids. In a file of three, the
  // third entry is added first, as "seed-3".
  for (int64_t age = std::ssize(file); age > 0; age--) {
    const json& entry = file[size_t(age - 1)];
    const std::string sureId = fmt::format("seed-{}", age);
    const int64_t thread = addThread(db, entry.at("board"), sureId, entry.at("title"));
    // Starts early enough for all posts to lie in the past. A thread of age 2 with 5 posts starts
    // 2 * 3 * 3600 + 5 * 1200 = 27600 seconds ago. While roll stays below 1, no pause exceeds 1200
    // seconds, so its last post is at least 21600 seconds old.
    engine::DateTime time = now.plusSeconds(-age * 3 * hour - std::ssize(entry.at("posts")) * longestPause);
    for (const json& post : entry.at("posts")) {
      const seeds::Player& author = seeds::player(post.at(0));
      const std::string text = seeds::text(post.at(1));
      time = time.plusSeconds(1 + int64_t(seeds::roll(text) * longestPause));
      addPost(db, thread, {author.publicId, author.name, "", appVersion, text, time});
    }
    // Each thread is lifted above those added before it, so the file's first entry ends up on top
    // of its board.
    lift(db, thread);
    for (const json& fan : entry.value("fans", json::array()))
      setFavourite(db, thread, seeds::player(fan).id, true, now);
  }
}

const Seed seed("threads", loadThreads);

const Endpoints endpoints{
    {"FreeKeijiban/SelectSureListWithBan_v4.php", "sureList", [](Call& call) { return selectThreads(call, false); }},
    {"FreeKeijiban/SelectSureListWithFav_v4.php", "sureFavList", [](Call& call) { return selectThreads(call, true); }},
    {"FreeKeijiban/SureCreate_v3.php", "sureCreate", createThread},
    {"FreeKeijiban/SelectSureView_v3.php", "sureView", selectPosts},
    {"FreeKeijiban/ResuCreateBeforeSelect_v3.php", "sureView", selectPosts},
    {"FreeKeijiban/ResuCreate_v2.php", "resuCreate", createReply},
    {"FreeKeijiban/UpdateKakikomiNumTo1noResu_v3.php", "resuCount", finishReply},
    {"FreeKeijiban/SelectSureIdFav_v3.php", "sureFavRead", selectFavourite},
    {"FreeKeijiban/UpdateFav_v2.php", "sureFavUpdate", updateFavourite},
};

std::optional<int64_t> commentsOn(Database& db, const std::string& stageId) {
  return db.value<int64_t>("SELECT id FROM thread WHERE keijiban_kind = ? AND sure_id = ?", stages::commentBoard,
                           stageId);
}

}  // namespace

int64_t stages::openComments(Database& db, const std::string& stageId, engine::DateTime now) {
  // The stage must exist: at(0) throws on an empty list, before a thread is made.
  const json stage = db.rows("SELECT player_id, player_name, stage_name FROM stage WHERE stage_id = ?", stageId).at(0);
  const int64_t thread = addThread(db, commentBoard, stageId, stage["stage_name"]);
  addPost(db, thread,
          {players::publicId(stage["player_id"]), stage["player_name"], "", appVersion,
           "【自動メッセージ】\n＞＞1がステージを投稿しました", now});
  return thread;
}

void stages::addComment(Database& db, const std::string& stageId, const Author& writer, const std::string& text,
                        engine::DateTime now) {
  // The thread must exist already, for instance through openComments; value() throws if it
  // doesn't.
  addPost(db, commentsOn(db, stageId).value(), {players::publicId(writer.id), writer.name, "", appVersion, text, now});
}

void stages::deleteComments(Database& db, const std::string& stageId) {
  const auto thread = commentsOn(db, stageId);
  if (!thread) return;
  // The tables declare no foreign keys, so posts and favourites have to be deleted here or they
  // would outlive their thread.
  db.run("DELETE FROM thread_post WHERE thread = ?", *thread);
  db.run("DELETE FROM thread_fav WHERE thread = ?", *thread);
  db.run("DELETE FROM thread WHERE id = ?", *thread);
}

}  // namespace service
