/*
 * Times a service over HTTP while its database holds 10,000 players. During static initialisation
 * the Rows and Request objects only record SQL statements and register benchmarks. The first
 * benchmark that asks for the crowd starts the service in a temporary folder, seeds the players
 * and runs the recorded statements. After that, requests are signed and posted one at a time, or
 * by 64 threads that read the weighted list without a lock, so nothing may add to the list while
 * they run.
 */
#include "ServiceLoad.h"

#include <benchmark/benchmark.h>
#include <httplib.h>

#include <atomic>
#include <thread>

#include "engine/device/DataFolder.h"
#include "engine/device/Settings.h"
#include "online/RequestSignature.h"
#include "service/Service.h"

namespace load {
namespace {

using engine::Identity;

constexpr int connections = 64;

// A local static, so that it exists for a Rows object of another file whatever the order of static
// initialisation.
std::vector<const char*>& allRows() {
  static std::vector<const char*> all;
  return all;
}

/// Each as often as its weight says.
std::vector<Request::Options>& mix() {
  static std::vector<Request::Options> all;
  return all;
}

// Escapes only the four characters that would break a form body; "a=b&c" becomes "a%3Db%26c".
std::string escaped(const std::string& text) {
  std::string result;
  for (const char c : text) result += std::strchr("%&+=", c) ? fmt::format("%{:02X}", c) : std::string(1, c);
  return result;
}

class Crowd {
public:
  /// Filled at its first use.
  static Crowd& get() {
    static Crowd crowd;
    return crowd;
  }

  /// The reply; empty after a failure, and for one that holds nothing.
  std::string send(const Request::Options& request, int player) const {
    // Player 7 becomes P000007abcdefghi, the form in which the crowd table stores the ids. The
    // access code must be among the settings, as the result of find() is used unchecked.
    std::string body = fmt::format("app_code={}&player_id=P{:06}abcdefghi&player_name=ベンチ",
                                   options_.codes.find(request.accessCode)->second, player);
    for (const auto& [name, value] : request.form) body += "&" + name + "=" + escaped(value);
    const std::string path = options_.path + request.path;
    // The signature covers path and body, so exactly these two strings must be posted.
    const httplib::Headers headers{
        {"Authorization", RequestSignature::make(*device_, RequestSignature::now(), path, body)},
        {"Accept-Encoding", "identity"}};
    // A new client for each request, so the time includes connecting.
    httplib::Client client(service_->url());
    client.set_read_timeout(30);
    const auto reply = client.Post(path, headers, body, "application/x-www-form-urlencoded");
    return reply && reply->status == 200 && reply->body != "[]" && reply->body != "error" ? reply->body : "";
  }

private:
  Crowd() {
    std::filesystem::remove_all(folder_);
    engine::DataFolder::use(folder_);
    options_.data = engine::DataFolder::path() / "service.db";
    options_.codes = engine::Settings::accessCodes();
    device_.emplace(folder_ / "device");
    // The script below inserts into players without creating it, so the service starts first.
    service_.emplace(options_);
    service::Database db(options_.data);
    db.transaction([&] {
      db.script(R"sql(
        CREATE TEMP TABLE numbers AS
          WITH RECURSIVE n(i) AS (SELECT 0 UNION ALL SELECT i + 1 FROM n WHERE i < 99999) SELECT i FROM n;
        CREATE TEMP TABLE crowd(i INTEGER PRIMARY KEY, player_id TEXT, kani_player_id TEXT, player_name TEXT);
        INSERT INTO crowd
          SELECT i, printf('P%06dabcdefghi', i), printf('P%06d', i), 'プレイヤー' || i FROM numbers WHERE i < 10000;
      )sql");
      // Players 0 to 63 share the device that signs the requests; player 64 gets 'device64'.
      db.run("INSERT INTO players SELECT player_id, kani_player_id, iif(i < ?, ?, 'device' || i) FROM crowd",
             int64_t(connections), device_->id());
      for (const char* sql : allRows()) db.script(sql);
    });
    // Moves the bulk insert out of the write-ahead log; this has to wait until the transaction has
    // ended.
    db.script("PRAGMA wal_checkpoint(TRUNCATE)");
  }
  ~Crowd() {
    // Stops the service before its database is deleted.
    service_.reset();
    std::filesystem::remove_all(folder_);
  }

  const std::filesystem::path folder_ =
      std::filesystem::temp_directory_path() / fmt::format("tavilon-bench-crowd-{}", getpid());
  service::Service::Options options_;
  std::optional<Identity> device_;
  std::optional<service::Service> service_;
};

void alone(benchmark::State& state, const Request::Options& request) {  // limit: 20 ms
  const Crowd& crowd = Crowd::get();
  std::string reply;
  for (auto _ : state) {
    reply = crowd.send(request, 0);
    if (reply.empty()) return state.SkipWithError("no rows, or a failure");
  }
  // Parsed without exceptions: a reply that is no JSON array just gets no row count.
  const auto rows = nlohmann::json::parse(reply, nullptr, false);
  if (rows.is_array()) state.counters["rows"] = double(rows.size());
}

void mixed(benchmark::State& state) {
  constexpr size_t requestsEach = 50;
  const Crowd& crowd = Crowd::get();
  std::atomic<const Request::Options*> failed = nullptr;
  for (auto _ : state) {
    // Destroying the threads joins them, so an iteration lasts until all 3,200 requests are
    // answered.
    std::vector<std::jthread> clients;
    for (int player = 0; player < connections; player++)
      clients.emplace_back([&, player] {
        for (size_t i = 0; i < requestsEach; i++) {
          // Players start at different places: with 20 entries, player 1 starts at 50 % 20 = 10.
          const Request::Options& request = mix()[(size_t(player) * requestsEach + i) % mix().size()];
          if (crowd.send(request, player).empty()) failed = &request;
        }
      });
  }
  if (failed) return state.SkipWithError((failed.load()->name + " failed or had no rows").c_str());
  state.counters["requests"] = {double(connections * requestsEach), benchmark::Counter::kIsIterationInvariantRate};
}
BENCHMARK(mixed)->Name("Crowded/Mixed")->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

Rows::Rows(const char* sql) { allRows().push_back(sql); }

Request::Request(Options options) {
  // A weight of 3 puts three copies into the list; 0 would leave the request timed alone only.
  mix().insert(mix().end(), size_t(options.weight), options);
  benchmark::RegisterBenchmark(("Crowded/" + options.name).c_str(), alone, options)
      ->Unit(benchmark::kMillisecond)
      ->UseRealTime();
}

}  // namespace load
