/*
 * Measures what a player waits for when a screen opens for the first time. The inn is loaded and
 * unlocked, and its popups are closed. Then each screen is made, pushed, stepped by one frame and
 * collected, first those already under the navigation and then those from the popup templates.
 * Between two screens everything is closed and the game runs on for 40 frames.
 */
#include <benchmark/benchmark.h>

#include <ctime>

#include "engine/app/Input.h"
#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/graphics/DrawList.h"
#include "engine/platform/TempFolder.h"
#include "engine/world/SceneRenderer.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "inn/catalog/Capabilities.h"
#include "screens/tutorial/TutorialManager.h"

namespace {

using framework::NavigationItem;

// Milliseconds that this thread has worked: others may keep the machine busy.
double Worked() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  // Seconds and nanoseconds both become milliseconds: 1 s and 500,000,000 ns give 1500.
  return 1e3 * static_cast<double>(time.tv_sec) + 1e-6 * static_cast<double>(time.tv_nsec);
}

// Opens every screen for the first time, with everything unlocked, up to the list of what its first
// picture draws. Names the one that took longest.
void OpenScreens(benchmark::State& state) {
  engine::TempFolder folder;
  engine::Platform platform({.dataFolder = folder.path});
  engine::Screen::SetSize(1080, 2400);
  engine::GameRun run;
  engine::SceneRenderer renderer;
  engine::DrawList list;
  // Leaves the frame open, so that a picture can be collected before EndFrame.
  auto step = [&] {
    platform.Advance(1.0 / 60);
    engine::Input::BeginFrame();
    run.Step(1.0 / 60);
  };
  auto play = [&](int frames) {
    for (int i = 0; i < frames; ++i) {
      step();
      run.EndFrame();
      engine::Input::EndFrame();
    }
  };
  screens::TutorialManager::SkipAll();
  for (auto load = run.scenes.Load("Inn"); !load->IsDone();) play(1);
  play(60);
  for (auto* asset : engine::Assets::LoadAll<engine::DataAsset>("inn/")) {
    // Not every data asset can be unlocked, so the cast picks out those that can.
    if (auto* item = dynamic_cast<inn::IUnlockable*>(asset)) item->SetUnlocked();
  }
  play(60);
  auto* navigation = framework::Tovra::PopUp();
  navigation->CloseAll();
  play(60);

  // Collected once beforehand, so that its first-time cost is not charged to the first screen.
  renderer.Collect(list);  // what lies behind the screens

  double slowest = 0;
  auto open = [&](auto&& make) {
    // The clock starts before the screen is made, so loading and instantiating count. It stops
    // before the frame ends and the screen closes.
    double start = Worked();
    NavigationItem* screen = make();
    navigation->PushNavigationItem(screen);
    step();
    list.Clear();
    renderer.Collect(list);
    double took = Worked() - start;
    if (took > slowest) {
      slowest = took;
      state.SetLabel(screen->ScreenName());
    }
    run.EndFrame();
    engine::Input::EndFrame();
    navigation->CloseAll();
    play(40);
  };
  for (auto _ : state) {
    for (auto* kept : navigation->Owner()->GetAllInChildren<NavigationItem>(true)) {
      open([kept] { return kept; });
    }
    for (const std::string& path : run.assets->TemplatePaths()) {
      if (!path.starts_with("Popups/")) continue;
      open([&] {
        auto* source = engine::Assets::Load<engine::SceneObject>(path);
        auto* screen = engine::Instantiate(source, navigation->Owner())->Get<NavigationItem>();
        // Set before the screen is pushed, so that it is already in force when the screen is
        // closed.
        screen->memoryType = framework::MemoryPopupType::Disposable;
        return screen;
      });
    }
  }
  state.counters["slowest_ms"] = slowest;
}
// One iteration only, since a second would find the screens' assets already loaded.
BENCHMARK(OpenScreens)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
