/*
 * Times whole frames of a scene with 10,000 objects, each moved along x once a frame and turned
 * round by a routine every 0.1 seconds.
 */
#include <benchmark/benchmark.h>

#include "engine/core/GameRun.h"

namespace engine {
namespace {

class Walker : public Component {
 public:
  void OnStart() override { StartRoutine(Turn()); }
  void OnFrame() override {
    Owner()->SetLocalPosition(Owner()->LocalPosition() + Vec3{_speed * Time::Delta(), 0, 0});
  }

 private:
  Routine Turn() {
    while (true) {
      co_await Seconds(0.1);
      _speed = -_speed;
    }
  }
  float _speed = 1;
};

// One iteration is one frame at 60 frames a second.
void TenThousandWalkers(benchmark::State& state) {
  GameRun run;
  for (int i = 0; i < 10000; ++i) (new SceneObject("walker"))->Add<Walker>();
  // Runs one frame before the timing, so that the cost of the first one stays out of the result.
  run.Step(1 / 60.0);
  run.EndFrame();
  for (auto _ : state) {
    run.Step(1 / 60.0);
    run.EndFrame();
  }
}
BENCHMARK(TenThousandWalkers)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
