// The save with 5,000 variables, every one of them stored.
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "framework/save/SaveController.h"
#include "framework/save/SaveManager.h"

namespace framework {
namespace {

// Gives each benchmark a save of its own in a temporary folder, with all variables declared in a
// collection file and set once.
class Save : public benchmark::Fixture {
 public:
  void SetUp(const benchmark::State&) override {
    std::filesystem::create_directories(_folder / "data/SaveManager");
    std::ofstream file(_folder / "data/SaveManager/CollectionsNew.json");
    file << R"({"$type": "SaveController", "collections": [{"name": "Many", "variables": [)";
    for (uint64_t i = 0; i < 5000; ++i) {
      // The factor is odd, so its products differ for each i even when they overflow 64 bits, and
      // no two ids are the same.
      Guid id{0x1234567800004000, i * 0x9E3779B97F4A7C15ull + 1};
      ids.push_back(id);
      file << (i ? "," : "") << R"({"name": "V)" << i << R"(", "type": "Double", "id": ")"
           << id.ToText() << "\"}";
    }
    file << "]}]}";
    // Flushes the collection file, which has to be complete before the run is made.
    file.close();
    engine::Assets::SetRoot(_folder.string());
    // Live, so that the timer's thread takes part.
    platform.emplace(engine::Platform::Options{.dataFolder = _folder.string(), .live = true});
    run.emplace();
    double value = 0.5;
    // Grows from about 0.5 to about 2e21, so the values are all different and mostly have many
    // digits.
    for (const Guid& id : ids) SaveManager::SetPersistentVariable(id, value *= 1.01);
  }
  void TearDown(const benchmark::State&) override {
    // The run ends before its platform, and the folder goes when neither can use it any more.
    run.reset();
    platform.reset();
    std::filesystem::remove_all(_folder);
    // The library may set up the same fixture several times, and SetUp only appends.
    ids.clear();
  }

 protected:
  std::vector<Guid> ids;
  std::optional<engine::Platform> platform;
  std::optional<engine::GameRun> run;

 private:
  std::filesystem::path _folder = std::filesystem::temp_directory_path() / "burrowell-save-bench";
};

BENCHMARK_F(Save, WriteValue)(benchmark::State& state) {
  size_t i = 0;
  double value = 0;
  // The value rises with each write, so none repeats the one before it.
  for (auto _ : state) SaveManager::SetPersistentVariable(ids[i++ % 5000], value += 1.25);
}

BENCHMARK_F(Save, ReadValue)(benchmark::State& state) {
  size_t i = 0;
  for (auto _ : state) {
    benchmark::DoNotOptimize(SaveManager::GetPersistentVariable<double>(ids[i++ % 5000]));
  }
}

// What a frame waits for at most: it happens on the timer's thread, and at pause on the main one.
BENCHMARK_F(Save, WriteStore)(benchmark::State& state) {
  size_t i = 0;
  double value = 0;
  for (auto _ : state) {
    // Changes one variable before each store, so there is something new to write.
    SaveManager::SetPersistentVariable(ids[i++ % 5000], value += 1.25);
    SaveManager::Serialize();
  }
}

BENCHMARK_F(Save, Load)(benchmark::State& state) {
  // Stores the values first, so that there is a save to load.
  SaveManager::Serialize();
  for (auto _ : state) SaveManager::Deserialize();
}

}  // namespace
}  // namespace framework
