/*
 * Measures three parts of the toolkit under load: an event sent to many listeners, value tweens,
 * and particles that fly along a curve. Each benchmark makes its own GameRun, sets up its objects
 * and starts the allocation count only then, so the set-up is not counted. The sums and totals
 * gathered in the callbacks are handed to DoNotOptimize, which keeps that work from being dropped.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/core/GameRun.h"
#include "engine/ui/Picture.h"
#include "toolkit/core/EventBus.h"
#include "toolkit/tweens/CurvedAnimation.h"
#include "toolkit/tweens/TweenManager.h"

namespace toolkit {
namespace {

struct Ticked : IEvent {
  int amount = 1;
};
struct Counter : engine::Tracked {
  void OnTicked(IEventPublisher*, const Ticked& message) { total += message.amount; }
  int total = 0;
};

void PublishToListeners(benchmark::State& state) {
  engine::GameRun run;
  // Made in full size at once, as the bus is given the address of each counter and a growing
  // vector would move them.
  std::vector<Counter> counters(static_cast<size_t>(state.range(0)));
  for (Counter& counter : counters) {
    EventBus::Instance().SubscribeListener(&counter, &Counter::OnTicked);
  }
  Allocations allocations(state);
  for (auto _ : state) EventBus::Instance().PublishEvent(nullptr, Ticked());
  benchmark::DoNotOptimize(counters.front().total);
}
BENCHMARK(PublishToListeners)->Arg(100);

void ValueTweenFrame(benchmark::State& state) {
  engine::GameRun run;
  auto* target = new engine::SceneObject("Target");
  float sum = 0;
  for (int i = 0; i < state.range(0); ++i) {
    TweenManager::Create({target, std::to_string(i), 0, 1, 1e6f}, Easings::All::EaseInOutQuad,
                         [&sum](Tween& tween) { sum += tween.DeltaValue(); });
  }
  // The first step runs before the count, so that what it allocates once is left out.
  run.Step(0.016);
  Allocations allocations(state);
  for (auto _ : state) run.Step(0.016);
  benchmark::DoNotOptimize(sum);
}
BENCHMARK(ValueTweenFrame)->Arg(10000)->Unit(benchmark::kMicrosecond);

// Each begins anew when it has arrived.
void FlyingParticlesFrame(benchmark::State& state) {
  engine::GameRun run;
  auto* canvas = new engine::SceneObject("Canvas");
  canvas->Add<engine::RectTransform>();
  int arrivals = 0;
  auto pay = [&arrivals] { ++arrivals; };
  auto fly = [pay](CurvedAnimation* particle) {
    particle->endCall = pay;
    particle->Play({0, 0}, {500, 900});
  };
  for (int i = 0; i < state.range(0); ++i) {
    auto* object = new engine::SceneObject("Coin", canvas);
    object->Add<engine::Picture>();
    auto* particle = object->Add<CurvedAnimation>();
    // The end of a flight calls fly again, so the number of particles in the air stays the same.
    particle->AnimationEnd.Add(nullptr, fly);
    fly(particle);
  }
  // Two seconds of play before the count begins.
  for (int i = 0; i < 100; ++i) run.Step(0.02);
  Allocations allocations(state);
  for (auto _ : state) run.Step(0.02);
  benchmark::DoNotOptimize(arrivals);
}
BENCHMARK(FlyingParticlesFrame)->Arg(1000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace toolkit
