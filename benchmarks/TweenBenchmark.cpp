#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/core/GameRun.h"
#include "engine/motion/Tween.h"

namespace engine {
namespace {

// One iteration is one frame at 60 frames a second.
void TenThousandTweens(benchmark::State& state) {
  GameRun run;
  for (int i = 0; i < 10000; ++i) {
    Tween::LocalMove(new SceneObject("walker"), {5, 1, 0}, 0.5f).SetLoops(-1, LoopType::Yoyo);
  }
  run.Step(1 / 60.0);
  Allocations allocations(state);
  for (auto _ : state) {
    run.Step(1 / 60.0);
    run.EndFrame();
  }
}
BENCHMARK(TenThousandTweens)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
