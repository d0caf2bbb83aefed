/*
 * Drives one run of the game: `Step` advances the clocks, then runs starts, fixed steps, frame
 * hooks, routines and animation, and `EndFrame` carries out destruction and scene changes. The run
 * is current before its assets are made and until they are gone.
 */
#include "engine/core/GameRun.h"

#include <algorithm>

#include "engine/core/AssetStore.h"

namespace engine {

GameRun* GameRun::s_current = nullptr;
size_t GameRun::s_stateCount = 0;

namespace {
// A longer frame slows the game down instead of jumping.
constexpr double kLongestFrame = 0.25;
double s_sinceStartup = 0;
}  // namespace

double Time::SinceStartup() {
  return s_sinceStartup;
}

GameRun::GameRun(uint64_t seed) : random(seed) {
  s_current = this;
  assets = std::make_unique<AssetStore>();
}

GameRun::~GameRun() {
  _ending = true;
  scenes.Clear();
  world.FinishDestroys();
  assets->Clear();
  // States made last lean on earlier ones. Ending one may still touch another.
  while (!_order.empty()) {
    // Taken off the list before it dies: a state that its destructor creates is appended and ended
    // in a later round.
    size_t index = _order.back();
    _order.pop_back();
    std::shared_ptr<void> state = std::move(_states[index]);
    state.reset();
  }
  assets.reset();
  s_current = nullptr;
}

void GameRun::Step(double realSeconds) {
  // Takes the unclamped time: a frame of 2 s adds 2 here but 0.25 to `unscaledNow`.
  s_sinceStartup += realSeconds;
  double step = std::clamp(realSeconds, 0.0, kLongestFrame);
  ++time.frame;
  time.unscaledDelta = static_cast<float>(step);
  time.delta = static_cast<float>(step * time.scale);
  time.unscaledNow += step;
  time.now += step * time.scale;

  world.RunStarts();
  // Catches up in whole steps: with a delta of 0.02, from 1.00 to 1.05 it runs twice and leaves
  // 0.01 over.
  while (time.fixedNow + time.fixedDelta <= time.now) {
    time.fixedNow += time.fixedDelta;
    time.inFixedStep = true;
    world.RunHook(kFixedStepHook);
    afterFixedStep.Invoke();
    routines.RunFixedStep();
    time.inFixedStep = false;
  }
  beforeFrame.Invoke();
  world.RunHook(kFrameHook);
  routines.RunFrame(time.now, s_sinceStartup);
  animating.Invoke();
  world.RunHook(kLateFrameHook);
}

void GameRun::EndFrame() {
  routines.RunEndOfFrame();
  world.RunDelayedDestroys(time.now);
  world.FinishDestroys();
  scenes.Update();
  frameEnded.Invoke();
}

}  // namespace engine
