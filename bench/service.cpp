// The service inside the game: its start and its answers.
#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Identity.h"
#include "engine/device/Settings.h"
#include "engine/net/Http.h"
#include "online/RequestSigner.h"
#include "service/Service.h"

namespace {

// Times how long the embedded service takes to start, and how long one request takes from the post
// to its callback. Both benchmarks call useFolder before embed, so that data and identity lie
// under this one root, which they share.
const std::filesystem::path root = std::filesystem::temp_directory_path() / "tavilon-bench";

void useFolder() {
  DataFolder::use(root / "data");
  Identity::use(root / "device");
  Settings::set("service.address", "");
}

void Start(benchmark::State& state) {  // limit: 30 ms, also the first time
  const bool first = state.range(0) == 0;
  for (auto _ : state) {
    state.PauseTiming();
    // Argument 0 starts from nothing in each round. Argument 1 keeps what earlier rounds left
    // under root.
    if (first) std::filesystem::remove_all(root);
    useFolder();
    state.ResumeTiming();
    auto service = service::Service::embed();
    state.PauseTiming();
    // Released while the clock is paused: at the end of the scope its shutdown would be timed.
    service.reset();
    state.ResumeTiming();
  }
}
BENCHMARK(Start)->ArgName("again")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

void Request(benchmark::State& state) {  // limit: 1 ms from the post to the callback
  useFolder();
  const auto service = service::Service::embed();
  signRequests();
  Http::setPatience(5);
  const std::string address =
      Settings::text("service.address") + Settings::text("service.path") + "User/InsertUserDataNoIshi.php";
  const Form form{{"player_id", "AbCdEfGhIjKlMnOp"},
                  {"app_code", Settings::accessCode("userUpload")},
                  {"sure_ryoku", "1"},
                  {"event_flg", std::string(20000, 'x')}};
  int answers = 0;
  for (auto _ : state) {
    Http::post(Owner::process(), address, form, 100, [&](const std::string&) { answers++; }, {});
    World::step();
  }
  // Each post must have had its answer by now, so 99 answers to 100 posts fail the run.
  if (answers != state.iterations()) state.SkipWithError("requests failed");
  Http::setPatience(0);
}
BENCHMARK(Request)->Unit(benchmark::kMicrosecond)->UseRealTime();

}  // namespace
