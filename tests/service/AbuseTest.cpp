// What a hostile or broken client and a damaged disk can do to the service.
#include <gtest/gtest.h>
#include <httplib.h>

#include "Home.h"
#include "Program.h"
#include "drive/LoggedErrors.h"
#include "engine/Resources.h"
#include "engine/net/RoomClient.h"
#include "online/BackendRecord.h"
#include "online/RequestSignature.h"
#include "service/Players.h"

namespace {

using namespace std::chrono_literals;

const std::string player = "AbCdEfGhIjKlMnOp";
const std::string base = "/tavilon/release/service/";
constexpr const char* formType = "application/x-www-form-urlencoded";

// A bare TCP client for bytes that an HTTP library would never send: unfinished headers, missing
// bodies, silence. It owns its socket and can't be copied, so the tests build connections in place
// in a std::list.
class RawConnection {
public:
  /// From 127.0.0.`from`.
  RawConnection(int port, const std::string& bytes, uint8_t from = 1) {
    const sockaddr_in own{AF_INET, 0, {htonl(INADDR_LOOPBACK - 1 + from)}, {}};
    EXPECT_EQ(bind(socket_, reinterpret_cast<const sockaddr*>(&own), sizeof own), 0);
    const sockaddr_in address{AF_INET, htons(uint16_t(port)), {htonl(INADDR_LOOPBACK)}, {}};
    EXPECT_EQ(connect(socket_, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    write(bytes);
  }
  ~RawConnection() { close(socket_); }
  RawConnection(const RawConnection&) = delete;

  bool write(std::string_view bytes) const {
    while (!bytes.empty()) {
      // MSG_NOSIGNAL turns a connection closed by the service into a false result; without it
      // SIGPIPE would end the test process. send() may take only part of the bytes, hence the
      // loop.
      const ssize_t count = send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
      if (count <= 0) return false;
      bytes.remove_prefix(size_t(count));
    }
    return true;
  }
  /// Everything until the service closes the connection.
  std::string reply() const {
    std::string all;
    char buffer[4096];
    // recv() gives 0 on an orderly close and a negative count on an error. Both end the loop, so
    // bytes that came before a reset are still returned. It blocks for as long as the service
    // keeps the connection open.
    for (ssize_t count; (count = recv(socket_, buffer, sizeof buffer, 0)) > 0;) all.append(buffer, size_t(count));
    return all;
  }

private:
  // Opened by the initializer, before the constructor body binds it.
  int socket_ = socket(AF_INET, SOCK_STREAM, 0);
};

// Promises 100 bytes of body and sends 2, so the service is left waiting for 98 more.
const std::string halfARequest =
    "POST " + base + "User/SelectUserData.php HTTP/1.1\r\nHost: x\r\nContent-Length: 100\r\n\r\nab";

// Stops the old service before making the new one. Assigning alone would construct the second
// while the first still had the same data open.
void restart(Home& home) {
  home.service.reset();
  Settings::set("service.address", "");
  home.service = service::Service::embed();
}

// One signed request is sent three times: accepted, refused after a newer save, and refused again
// after a restart. Used signatures therefore have to be kept on disk and not just in memory.
TEST(Abuse, ARecordedRequestCannotBeSentAgain) {
  Home home;
  const std::string path = base + "User/InsertUserData_v2.php";
  const std::string body = "player_name=old&sure_ryoku=0&ishi_num=100&player_id=" + player +
                           "&app_code=" + Settings::accessCode("userUpload");
  const auto statusOf = [&](const std::string& signature) {
    return httplib::Client(home.service->url()).Post(path, {{"Authorization", signature}}, body, formType)->status;
  };
  // The signature covers path and body, so only the time varies. A positive argument lies in the
  // past, a negative one in the future: 3600 is an hour old, -100'000'000 is about three years
  // ahead.
  const auto signedAt = [&](int64_t secondsAgo) {
    return RequestSignature::make(Identity::device(), RequestSignature::now() - secondsAgo, path, body);
  };
  const std::string recorded = signedAt(0);
  EXPECT_EQ(statusOf(recorded), 200);
  EXPECT_EQ(home.save(player, "new", "5"), "success");
  EXPECT_EQ(statusOf(recorded), 403);
  restart(home);
  EXPECT_EQ(statusOf(recorded), 403);
  EXPECT_EQ(statusOf(signedAt(3600)), RequestSignature::refusedStatus);
  EXPECT_EQ(statusOf(signedAt(-100'000'000)), RequestSignature::refusedStatus);
  service::Database db(DataFolder::path() / "service.db");
  // The signature from three years ahead must leave no trace. Had it been stored, the newest time
  // in the table would lie 100'000'000 seconds ahead and not under 100.
  EXPECT_LT(*db.value<int64_t>("SELECT max(time) FROM used_signatures"), RequestSignature::now() + 100);
  // The recorded request carries the name "old", so a replay that got through would show here.
  EXPECT_EQ(home.nameOf(player), "new");
}

TEST(Abuse, ADeviceWithAWrongClockIsStillServed) {
  Home home;
  // Plays a service whose clock runs 365 days ahead. It refuses signatures that are 60 seconds or
  // more off its own time and puts that time into the refusal. The save can only succeed if the
  // client reads it and signs again with it.
  httplib::Server nextYear;
  nextYear.Post(".*", [](const httplib::Request& request, httplib::Response& response) {
    const int64_t now = RequestSignature::now() + 365 * 86400;
    const auto signature =
        RequestSignature::read(request.get_header_value("Authorization"), request.path, request.body);
    const bool isRecent = signature && std::abs(signature->time - now) < 60;
    response.status = isRecent ? 200 : RequestSignature::refusedStatus;
    response.body = isRecent ? "success" : std::to_string(now);
  });
  // The port is bound before the thread starts, so the address is known and set before the first
  // request.
  Settings::set("service.address", fmt::format("http://127.0.0.1:{}", nextYear.bind_to_any_port("127.0.0.1")));
  std::jthread serving([&] { nextYear.listen_after_bind(); });
  EXPECT_EQ(home.save(player, "しぃ"), "success");
  // Makes listen_after_bind() return. The jthread joins when it is destroyed and would otherwise
  // wait forever.
  nextYear.stop();
  // And back again.
  Settings::set("service.address", home.service->url());
  EXPECT_EQ(home.save(player, "しぃ"), "success");
}

TEST(Abuse, OnlyPlainRequestsAreServed) {
  Home home;
  // Ends without the blank line that closes the headers, so that each use can add more of them.
  const std::string bundle = "GET /bundle/tavilon/ver380/bgm_20210116 HTTP/1.1\r\nHost: x\r\n";
  const auto reply = [&](const std::string& request) { return RawConnection(home.service->port(), request).reply(); };
  const std::string whole = reply(bundle + "\r\n");
  ASSERT_TRUE(whole.starts_with("HTTP/1.1 200"));
  // Three ranges that each span the entire file could make the reply three times as long. The same
  // size as without the header means that it changes nothing.
  EXPECT_EQ(reply(bundle + "Range: bytes=0-,0-,0-\r\n\r\n").size(), whole.size());
  // Refused before the body, which never comes.
  for (const std::string head :
       {"PUT / HTTP/1.1\r\nHost: x\r\n", "POST / HTTP/1.1\r\nHost: x\r\nContent-Encoding: gzip\r\n"})
    EXPECT_TRUE(reply(head + "Content-Length: 1000\r\n\r\n").starts_with("HTTP/1.1 400")) << head;

  // The headers are never closed by a blank line. Each one is 4005 bytes, so 25'000 of them would
  // be about 100 MB. The loop ends early only when the service closes the connection and a write
  // fails. Some writes may still succeed after that, as the system buffers them, so the limit is a
  // loose one.
  const RawConnection endlessHeaders(home.service->port(), bundle);
  const std::string header = "X: " + std::string(4000, 'x') + "\r\n";
  int accepted = 0;
  while (accepted < 25'000 && endlessHeaders.write(header)) accepted++;
  EXPECT_LT(accepted, 25'000);
}

TEST(Abuse, SlowConnectionsHoldUpNeitherPlayersNorTheEnd) {
  Home home;
  service::Service::Options options;
  options.data = home.folder.root / "patient.db";
  options.codes = Settings::accessCodes();
  options.deadline = 24h;  // waiting for one would time the test out
  home.service = std::make_unique<service::Service>(options);
  Settings::set("service.address", home.service->url());
  std::list<RawConnection> slow;
  for (int i = 0; i < 50; i++) slow.emplace_back(home.service->port(), halfARequest);
  EXPECT_EQ(home.save(player, "しぃ"), "success");
  // Has to return although 50 requests are still unfinished.
  home.service.reset();

  // Uses the same database file, which the first service has released by now.
  options.deadline = 50ms;
  const service::Service impatient(options);
  const RawConnection trickling(impatient.port(), "GET / HTTP/1.1\r\nHost: x\r\nX: ");
  int bytes = 0;
  // A byte every 5 ms keeps the connection from ever being idle for the 50 ms of the deadline. The
  // write can only fail if the time for the headers as a whole is limited. Without that the loop
  // would run for at least 25 seconds.
  for (; bytes < 5000 && trickling.write("x"); bytes++) std::this_thread::sleep_for(5ms);
  EXPECT_LT(bytes, 5000);
}

TEST(Abuse, ABodyThatKeepsComingMayTakeLonger) {
  Home home;
  service::Service::Options options;
  options.data = home.folder.root / "other.db";
  options.codes = Settings::accessCodes();
  options.deadline = 1s;
  const service::Service service(options);
  // Cuts off the "ab", which leaves the head alone with its promise of 100 bytes.
  const std::string head = halfARequest.substr(0, halfARequest.size() - 2);
  const RawConnection slow(service.port(), head), silent(service.port(), head);
  // Twenty pieces of 5 bytes make up the promised 100. At 100 ms each they take about 2 seconds,
  // twice the deadline, so the deadline must not cover the body as a whole.
  for (int bytes = 0; bytes < 100; bytes += 5) {
    std::this_thread::sleep_for(100ms);
    EXPECT_TRUE(slow.write("xxxxx"));
  }
  // The request is unsigned, so a refusal is the right answer. That it comes at all shows that the
  // body was read to its end. The silent connection sends no body and is closed without a word.
  EXPECT_TRUE(slow.reply().starts_with("HTTP/1.1 403"));
  EXPECT_EQ(silent.reply(), "");
}

TEST(Abuse, IdleConnectionsMakeRoom) {
  Home home;
  const Program program(home.folder.root);  // each side of a connection needs a file
  DataFolder::use(home.folder.root / "Orvith" / "Tavilon");
  Settings::set("service.address", program.url);
  const int port = std::stoi(program.url.substr(program.url.rfind(':') + 1));
  // The first round says nothing at all, the second stops in the middle of a body.
  for (const std::string& start : {std::string(), halfARequest}) {
    std::list<RawConnection> idle;
    for (int i = 0; i < 520; i++) idle.emplace_back(port, start, uint8_t(2 + i % 4));
    EXPECT_EQ(home.save(player, "しぃ"), "success");
  }
  EXPECT_EQ(program.end(SIGTERM), 0);
}

TEST(Abuse, UnfinishedBodiesKeepOutNobodyElse) {
  Home home;
  const std::string head = "POST " + base + "User/InsertUserData_v2.php HTTP/1.1\r\nHost: x\r\nContent-Length: ";
  // 2 MiB. The header promises one byte more, so each body stays unfinished by its last byte.
  // Forty of them come to 80 MiB, all from 127.0.0.2. Whether the service takes them in full is
  // left open, so the result of write() is ignored.
  const std::string most(2 << 20, 'x');
  std::list<RawConnection> unfinished;
  for (int i = 0; i < 40; i++)
    unfinished.emplace_back(home.service->port(), head + std::to_string(most.size() + 1) + "\r\n\r\n", 2).write(most);
  // A large save of 300'000 characters, so that it needs room for a body of its own.
  EXPECT_EQ(home.save(player, "しぃ", "0", std::string(300'000, 'x')), "success");
}

TEST(Abuse, WhatACallMayCostIsLimited) {
  Home home;
  // Cuts a failure down to its last word: "failed: the service answered with status 400" becomes
  // "400".
  const auto post = [&](const std::string& endpoint, const std::string& code, const Form& form) {
    const std::string reply = home.post(endpoint, code, player, form);
    return reply.starts_with("failed") ? reply.substr(reply.rfind(' ') + 1) : reply;
  };
  const auto record = [&](const std::string& columns) {
    return Form{{"table", "UserData"}, {"id", "0"}, {"columns", R"({"PlayerID":"p",)" + columns + "}"}};
  };
  // Builds an array of 40'001 elements and an object of 201 columns, to which record() adds
  // PlayerID.
  std::string objects = "0", columns = R"("a":0)";
  for (int i = 0; i < 40'000; i++) objects += ",{}";
  for (int i = 0; i < 200; i++) columns += fmt::format(R"(,"{}":0)", i);
  const std::string long_(20'000, 'x');
  Form many;
  for (int i = 0; i < 60; i++) many.emplace_back(std::to_string(i), "");

  // From here each request goes over one limit: length of a value, size of the body, number of
  // fields, length of a field's name, elements, nesting and columns.
  EXPECT_EQ(post("Mute/CreateMuteData.php", "muteUpload", {{"mute_player_ids", long_}}), "400");
  EXPECT_EQ(post("Mute/CreateMuteData.php", "muteUpload", {{"mute_player_ids", std::string(100'000, 'x')}}), "413");
  EXPECT_EQ(post("Mute/CreateMuteData.php", "muteUpload", many), "400");
  EXPECT_EQ(post("Mute/CreateMuteData.php", "muteUpload", {{long_, ""}}), "400");
  EXPECT_EQ(post("Backend/Save", "backend", record(R"("a":[)" + objects + "]")), "400");
  // Brackets nested 100'000 deep could exhaust the stack of a recursive parser. This body is
  // larger than the one refused with 413 above, yet the answer is 400, so the size allowed depends
  // on the endpoint.
  EXPECT_EQ(post("Backend/Save", "backend", record(R"("a":)" + std::string(100'000, '[') + std::string(100'000, ']'))),
            "400");
  EXPECT_EQ(post("Backend/Save", "backend", record(columns)), "400");
}

TEST(Abuse, RecordsDontGrowWithoutEnd) {
  Home home;
  const auto save = [&](const std::string& id, const std::string& column) {
    const std::string columns = R"({"PlayerID":"p",")" + column + R"(":")" + std::string(200'000, 'x') + R"("})";
    return home.post("Backend/Save", "backend", player, {{"table", "UserData"}, {"id", id}, {"columns", columns}});
  };
  // Id "0" asks for a new record and the reply is its id. Saving under that id again updates the
  // record and returns the same id.
  const std::string id = save("0", "a");
  EXPECT_EQ(save(id, "a"), id);
  EXPECT_EQ(save(id, "b"), id);
  // Columns add up over several saves. Two of 200'000 characters fit, and the third would bring
  // the record to 600'000.
  EXPECT_TRUE(save(id, "c").starts_with("failed"));
  // Starts at 1 for the record made above. New records must be refused before there are 100 of
  // them.
  int made = 1;
  while (made < 100 && !save("0", "a").starts_with("failed")) made++;
  EXPECT_LT(made, 100);
  // A full store still takes updates of records that exist.
  EXPECT_EQ(save(id, "a"), id);
}

TEST(Abuse, RecordsOfFormerPlayersMakeRoom) {
  Home home;
  service::Database db(DataFolder::path() / "service.db");
  const auto save = [&](const std::string& table, int number) {
    // Number 7 becomes "07player", so the first two characters of an owner tell which round saved
    // the record.
    const std::string columns =
        fmt::format(R"({{"PlayerID":"{:02}player","Password":"abcdefgh{:08}"}})", number, number);
    return home.post("Backend/Save", "backend", player, {{"table", table}, {"id", "0"}, {"columns", columns}});
  };
  // Players who have only a backup left, and players who have moved away. The move of the first isn't finished.
  db.run("INSERT INTO transfers VALUES('30player', 'new', 0, '')");
  for (int i = 0; i < 30; i++) EXPECT_FALSE(save("BackupData", i).starts_with("failed")) << i;
  for (int i = 30; i < 60; i++) {
    EXPECT_FALSE(save("UserData", i).starts_with("failed")) << i;
    EXPECT_FALSE(save("BackupData", i).starts_with("failed")) << i;
    service::players::markMoved(db, fmt::format("{:02}player", i));
  }
  // Lists the owners by their two digits in the order of the record ids, oldest first.
  const auto owners = [&](const char* table) {
    return *db.value<std::string>(
        "SELECT group_concat(substr(owner, 1, 2), ' ') FROM (SELECT owner FROM backend WHERE name = ? ORDER BY id)",
        table);
  };
  // Ten records stay in each table. Player 30 is kept because the transfer is still open. Backups
  // of players who moved go before those of players with only a backup, so 31 to 58 are gone while
  // the older 22 to 29 remain. 59 was marked as moved after the last save, so nothing has pushed
  // it out yet.
  EXPECT_EQ(owners("BackupData"), "22 23 24 25 26 27 28 29 30 59");
  EXPECT_EQ(owners("UserData"), "30 51 52 53 54 55 56 57 58 59");
}

TEST(Abuse, RoomsDontWaitForRequests) {
  Home home;
  service::Database db(DataFolder::path() / "service.db");
  // The transaction stays open while the client connects and enters, so a room that needed to
  // write to the database would be held up until the wait runs out.
  db.transaction([&] {
    RoomClient client;
    client.properties = {{"userId", "A"}, {"userName", "A"}};
    // Steps the world until the client reaches the state, giving up after 2000 steps of at least 1
    // ms.
    const auto until = [&](RoomClient::State state) {
      for (int i = 0; i < 2000 && client.state() != state; i++) {
        World::step();
        std::this_thread::sleep_for(1ms);
      }
      return client.state() == state;
    };
    client.connect("400");
    ASSERT_TRUE(until(RoomClient::State::Lobby));
    client.enter("Field00003", rooms::Entry::Either);
    EXPECT_TRUE(until(RoomClient::State::InRoom));
  });
}

TEST(Abuse, TheRestoreLogIsSignedAndBounded) {
  Home home;
  const std::string path = "Common/RestoreLog/Insert_RestoreLog.php";
  home.save(player, "しぃ");
  // An entry may come from a game that has no player id yet.
  EXPECT_EQ(home.post(path, "restoreLog", "", {{"title", "before the id"}}), "success");
  service::Database db(DataFolder::path() / "service.db");
  // Pushes the ids far ahead, as in a log with many entries. The next entry must still be
  // accepted, and its value of 10'000 characters is cut to 1000.
  db.run("INSERT INTO restore_log(id) VALUES(50000)");
  EXPECT_EQ(home.post(path, "restoreLog", player, {{"value_1", std::string(10'000, 'x')}}), "success");
  EXPECT_EQ(db.rows("SELECT length(value_1) AS n FROM restore_log WHERE value_1 <> ''").dump(), R"([{"n":1000}])");

  // The access code is right, but this client adds no signature.
  const httplib::Params form{{"app_code", Settings::accessCode("restoreLog")}};
  EXPECT_EQ(httplib::Client(home.service->url()).Post(base + path, form)->status, RequestSignature::refusedStatus);
  // The player was saved by the first device, so a signature from another one must not write in
  // that name.
  Identity::use(home.folder.root / "other");
  EXPECT_TRUE(home.post(path, "restoreLog", player).starts_with("failed"));
}

/// Whichever page is lost, the player gets in and keeps his stones: the newest count, or that of the last start.
TEST(Abuse, ADamagedPageLosesAtMostTheLastSession) {
  // Declared before the home, so it outlives every service whose messages it counts.
  const ExpectedError expected("it is kept as service.db.broken");
  Home home;
  // The count as JSON text, or "none" if the reply isn't exactly one row. It is only compared or
  // searched, so quotes around it do no harm.
  const auto stones = [&] {
    const auto rows = nlohmann::json::parse(home.post("User/SelectUserData.php", "userRead", player), nullptr, false);
    return rows.is_array() && rows.size() == 1 ? rows[0]["ishi_num"].dump() : "none";
  };
  home.save(player, "しぃ", "400");
  // The restart is what puts 400 into service.db.good. The 500 saved afterwards is only in
  // service.db, which lets the loop tell which file an answer came from.
  restart(home);
  home.save(player, "しぃ", "500");
  const std::string newest = stones();
  home.service.reset();
  const std::string sound = *DataFolder::read("service.db"), good = *DataFolder::read("service.db.good");

  // SQLite's default page size, so each round destroys one whole page.
  constexpr size_t page = 4096;
  int fromTheCopy = 0;
  for (size_t at = 0; at < sound.size(); at += page) {
    // The service is stopped before its files are replaced, and both are written anew so that no
    // round inherits the repairs of the one before.
    home.service.reset();
    DataFolder::write("service.db", std::string(sound).replace(at, page, page, 'x'));
    DataFolder::write("service.db.good", good);
    restart(home);
    const std::string found = stones();
    if (found == newest) continue;
    fromTheCopy++;
    EXPECT_NE(found.find("400"), std::string::npos) << "page " << at / page << ": " << found;
  }
  // More than ten pages must be noticed as damaged, or the loop would prove little. Of those,
  // fewer than half may fall back to the copy; for the others the newest count has to be recovered
  // from the damaged file.
  EXPECT_GT(expected.count(), 10);
  EXPECT_LT(fromTheCopy, expected.count() / 2);
}

}  // namespace
