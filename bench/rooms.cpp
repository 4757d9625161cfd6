// A full room in which everybody walks.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <list>
#include <thread>

#include "drive/RoomPeer.h"
#include "drive/SetScene.h"
#include "versus/live/FieldPhotonPlayerScript.h"

namespace {

using SteadyClock = std::chrono::steady_clock;
using namespace std::chrono_literals;

constexpr const char* field = "Field10001b";
constexpr Vec2 middle{11.5f, 12.5f};

double cpuSeconds(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

/// Walkers round the middle of the field, all in view there.
class Crowd {
public:
  explicit Crowd(int count) {
    const auto& chips = FieldPhotonPlayerScript::charaChips;
    for (int i = 0; i < count; i++) {
      const std::string id = fmt::format("walk{:03}", i);
      peers_.emplace_back(std::string(field) + "AnotherStory00000", id, middle)
          .show({id, fmt::format("名無し{}", i), "かけだしの旅人", chip::path(chips[size_t(i) % chips.size()])});
      for (RoomPeer& peer : peers_) peer.receive();
    }
  }

  /// One send of each, spread evenly over a twentieth of a second as independent devices would be.
  void walk() {
    turn_++;
    for (int i = 0; RoomPeer & peer : peers_) {
      due_ = std::max(due_ + 50000us / std::ssize(peers_), SteadyClock::now() - 50ms);
      std::this_thread::sleep_until(due_);
      const float angle = float(turn_) * 0.06f + float(i) * 2.4f, radius = 0.3f + 0.007f * float(i++);
      peer.moveTo(middle + Vec2{5 * std::cos(angle), 8 * std::sin(angle)} * radius);
      received += peer.receive();
    }
  }

  int64_t received = 0;

private:
  std::list<RoomPeer> peers_;
  SteadyClock::time_point due_ = SteadyClock::now();
  int turn_ = 0;
};

void FullRoomService(benchmark::State& state) {  // limit: under half a core
  GameDriver driver;
  Crowd crowd(100);
  for (int i = 0; i < 20; i++) crowd.walk();
  crowd.received = 0;
  // The crowd is in this thread, and the game stands still.
  const auto serviceTime = [] { return cpuSeconds(CLOCK_PROCESS_CPUTIME_ID) - cpuSeconds(CLOCK_THREAD_CPUTIME_ID); };
  const double before = serviceTime();
  for (auto _ : state) crowd.walk();
  state.counters["cores"] = benchmark::Counter(serviceTime() - before, benchmark::Counter::kIsRate);
  state.counters["delivered"] = double(crowd.received) / double(state.iterations() * 100 * 99);
}
BENCHMARK(FullRoomService)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(100);

void FullRoomClient(benchmark::State& state) {  // limit: under 16 ms a frame at 540 by 960
  GameDriver driver;
  enterField(driver, field, middle);
  if (!App::open({.title = "bench", .hidden = true})) return state.SkipWithError("no window");
  Crowd crowd(99);
  {
    const std::jthread walking([&](const std::stop_token& stop) {
      while (!stop.stop_requested()) crowd.walk();
    });
    // Frames come at their real rate, so that each has its share of the messages.
    const auto frame = [] {
      const auto start = SteadyClock::now();
      App::step();
      glFinish();
      const std::chrono::duration<double> taken = SteadyClock::now() - start;
      std::this_thread::sleep_until(start + 1000000us / Time::fps());
      return taken.count();
    };
    for (int i = 0; i < 60; i++) frame();
    for (auto _ : state) state.SetIterationTime(frame());
  }
  state.counters["avatars"] = double(World::all<FieldPhotonPlayerScript>().size());
  App::open({.title = "bench", .hidden = true, .pictures = false});
}
BENCHMARK(FullRoomClient)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(300);

}  // namespace
