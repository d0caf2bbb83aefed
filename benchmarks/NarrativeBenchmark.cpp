// Choosing who appears in a narrative scene of 5,000 activities.
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "narrative/scenes/NActivityDatabase.h"
#include "narrative/scenes/SceneRuntime.h"

namespace narrative {
namespace {

constexpr int kActivities = 5000;

// Writes the database, one scene and its activities as JSON. The two long files are flushed when
// their streams close at the end of the function, so they may be loaded only after it has
// returned.
void WriteScene(const std::filesystem::path& data) {
  std::filesystem::create_directories(data / "ActivityDatabase");
  std::filesystem::create_directories(data / "TimeConfig");
  std::ofstream(data / "TimeConfig/TimeConfig.json") << R"({"$type": "TimeConfiguration"})";
  std::ofstream(data / "ActivityDatabase/ActivityDatabase.json")
      << R"({"$type": "NActivityDatabase", "scenes": ["Crowd"]})";
  std::ofstream activities(data / "All.json"), scene(data / "Crowd.json");
  activities << R"({"$each": {"$type": "NCharacterActivityData"}, "$assets": {)";
  scene << R"({"$type": "NSceneData", "id": 7, "activities": [)";
  for (int i = 0; i < kActivities; ++i) {
    const char* comma = i ? ", " : "";
    // Odd activities are always shown. In each ten, the one ending in 1 requires the one two
    // further on and the one ending in 5 excludes it, as A11 requires A13 and A15 excludes A17.
    // The last such link is from A4995 to A4997, so none points past the end.
    activities
        << comma << "\"A" << i << R"(": {"localId": )" << i
        << R"(, "exclusions": {"timeInterval": [{"executionRange": {"start": 0, "end": 23}}],)"
        << R"( "alwaysShow": )" << (i % 2 ? "true" : "false") << R"(, "showProbability": 70,)"
        << R"( "dateModifier": [{"lapseFlags": "Hour", "internalHour": {"mode": "Range", "lapse": [0, 23]}}],)"
        << R"( "requiredActivities": [)"
        << (i % 10 == 1 ? "\"A" + std::to_string(i + 2) + "\"" : "")
        << R"(], "excludedActivities": [)"
        << (i % 10 == 5 ? "\"A" + std::to_string(i + 2) + "\"" : "") << "]}}";
    scene << comma << "\"All/A" << i << "\"";
  }
  activities << "}}";
  scene << "]}";
}

void ChooseActivities(benchmark::State& state) {
  std::filesystem::path folder =
      std::filesystem::temp_directory_path() / "burrowell-narrative-bench";
  // The files must be complete before the root is switched and the database is asked for the
  // scene.
  WriteScene(folder / "data");
  std::string rootBefore = engine::Assets::Root();
  engine::Assets::SetRoot(folder.string());
  {
    // The inner block ends platform and run before the old root returns and the folder is deleted.
    engine::Platform platform({.dataFolder = folder.string()});
    engine::GameRun run;
    NSceneData* scene = NActivityDatabase::GetSceneById(7);
    NSceneController::RuntimeData::Initialize();
    size_t chosen = 0;
    for (auto _ : state) {
      // The filter is built anew in each iteration, so its construction is part of the time.
      chosen = NActivitiesFilter(*scene, {}, true).AutomaticFilter(false).size();
    }
    state.counters["chosen"] = static_cast<double>(chosen);
  }
  engine::Assets::SetRoot(rootBefore);
  std::filesystem::remove_all(folder);
}
BENCHMARK(ChooseActivities)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace narrative
