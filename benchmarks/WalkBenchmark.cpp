/*
 * Measures frames in which hamsters walk between the areas of their floors. Each floor is a row of
 * three connected areas, and a hamster that stands still is sent to one of them at random. The
 * time is also reported per hamster, which makes the runs with 10, 100 and 1,000 comparable.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "Allocations.h"
#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "sim/navigation/HamsterNavigationController.h"
#include "sim/visuals/HamsterController.h"

namespace sim {
namespace {

using engine::SceneObject;

// One frame of a house in which everybody walks about, ten to a floor. The cost of each hamster
// must not grow with their number.
void Walkers(benchmark::State& state) {
  engine::Platform platform(
      {.dataFolder = std::filesystem::temp_directory_path() / "burrowell-benchmark"});
  engine::GameRun run;
  const int count = static_cast<int>(state.range(0));
  std::vector<Area*> areas;
  std::vector<HamsterNavigationController*> hamsters;
  auto* look = engine::Assets::Load<SceneObject>("Hamsters/baker");
  for (int i = 0; i < count; ++i) {
    if (i % 10 == 0) {
      for (int side = 0; side < 3; ++side) {
        auto* area = (new SceneObject)->Add<Area>();
        area->Owner()->SetPosition({side * 10.0f, static_cast<float>(i), 0});
        area->SetSize({10, 0.4f});
        // Links each area with its left neighbour in both directions, so the hamsters can walk
        // back as well.
        if (side > 0) {
          area->Connect(areas.back());
          areas.back()->Connect(area);
        }
        areas.push_back(area);
      }
    }
    SceneObject* hamster = Instantiate(look);
    auto* navigator = hamster->Add<HamsterNavigationController>();
    navigator->Initialize(hamster->Get<HamsterController>());
    // The third from the end is the leftmost area of the newest floor, the one this hamster
    // belongs to.
    Area* start = areas[areas.size() - 3];
    hamster->SetPosition(start->Owner()->Position());
    navigator->SetCurrentArea(start);
    hamsters.push_back(navigator);
  }
  auto frame = [&] {
    for (size_t i = 0; i < hamsters.size(); ++i) {
      if (hamsters[i]->IsMoving()) continue;
      // Three areas to a floor: hamster 27 is on floor 2, whose first area is 27 / 10 * 3 = 6.
      Area* goal = areas[i / 10 * 3 + static_cast<size_t>(engine::Random::Range(0, 3))];
      hamsters[i]->MoveToPoint(goal, true, goal->GetDispersedPosition());
    }
    platform.Advance(0.02);
    run.Step(0.02);
    run.EndFrame();
  };
  // One second of walking before the measuring.
  for (int i = 0; i < 50; ++i) frame();
  Allocations allocations(state);
  for (auto _ : state) frame();
  state.SetItemsProcessed(state.iterations() * count);
}
BENCHMARK(Walkers)->Arg(10)->Arg(100)->Arg(1000);

}  // namespace
}  // namespace sim
