// What saving costs.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include "engine/device/DataFolder.h"
#include "save/SaveDataBase.h"
#include "save/SaveManager.h"

namespace {

/// A folder with something in every store.
class Folder {
public:
  Folder() {
    engine::DataFolder::use(path_);
    SaveManager::forgetStores();
    for (const auto& group : save::groups())
      for (int i = 0; i < 50; i++)
        SaveManager::store(group.number).SetString("key" + std::to_string(i), std::string(100, 'x'));
  }
  ~Folder() {
    SaveManager::forgetStores();
    engine::DataFolder::use({});
    std::filesystem::remove_all(path_);
  }

private:
  std::filesystem::path path_ =
      std::filesystem::temp_directory_path() / ("tavilon-bench-save-" + std::to_string(getpid()));
};

void WriteTest(benchmark::State& state) {  // limit: all stores under 100 ms
  const Folder folder;
  int value = 0;
  for (auto _ : state) {
    value++;
    for (const auto& group : save::groups()) SaveManager::store(group.number).SetInt("changed", value);
    if (!SaveManager::checkSaveData()) return state.SkipWithError("a store can't be written");
  }
}
BENCHMARK(WriteTest)->Unit(benchmark::kMillisecond)->UseRealTime();

void OneValue(benchmark::State& state) {  // limit: 10 ms, a third of a frame; most of it is the disk
  const Folder folder;
  int value = 0;
  for (auto _ : state) {
    SaveManager::secureSave("BGM_Volume", value++, SG_SETTING);
    SaveManager::saveExec(SG_SETTING);
  }
}
BENCHMARK(OneValue)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
