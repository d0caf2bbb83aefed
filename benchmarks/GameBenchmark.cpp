/*
 * Plays the inn scene without a window loop of its own and measures it in two ways: the cost of a
 * whole frame, and the cost of collecting the picture alone. Both start from a Game, whose
 * constructor loads the scene, unlocks it and plays until the inn is busy. After that each call of
 * Frame moves clock, input, world and caretaker on by a sixtieth of a second.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "Caretaker.h"
#include "engine/app/Input.h"
#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/graphics/DrawList.h"
#include "engine/platform/TempFolder.h"
#include "engine/ui/Pointer.h"
#include "engine/world/SceneRenderer.h"
#include "inn/HotelController.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/ZoneData.h"
#include "screens/tutorial/TutorialManager.h"
#include "sim/guests/NormalGuestHolder.h"

// The game's own scene at 1080 x 2400, with all rooms, furniture and guests, as the player sees it.
namespace {

class Game {
 public:
  Game() {
    engine::Screen::SetSize(1080, 2400);
    screens::TutorialManager::SkipAll();
    _run.scenes.Load("Inn");
    while (!inn::HotelController::IsInstanceAvailable()) Frame();
    auto* hotel = inn::HotelController::Instance();
    for (const auto& zone : hotel->Zones()->Zones()) {
      // Setting each skin in turn leaves the last one of the item as the current skin.
      zone->SetUnlocked();
      for (auto* item : zone->Furniture()) {
        for (const auto& skin : item->Skins()) item->SetCurrentSkin(skin);
      }
    }
    Frame();
    _caretaker.emplace(1);
    _caretaker->wantedQueue = 8;
    // 60 * 300 frames are five minutes of play, so the measuring begins with guests already about.
    for (int i = 0; i < 60 * 300; ++i) Frame();
  }
  void Frame() {
    Step();
    _run.EndFrame();
    engine::Input::EndFrame();
  }
  void Step() {
    _platform.Advance(1.0 / 60);
    engine::Input::BeginFrame();
    engine::Pointer::Update();
    _run.Step(1.0 / 60);
    // Empty while the constructor loads and unlocks, so the caretaker first works once the hotel
    // exists.
    if (_caretaker) _caretaker->Work();
  }

 private:
  // The platform's initializer reads the folder's path, so the folder must be declared first. It
  // is also destroyed last, after the run and the platform.
  engine::TempFolder _folder;
  engine::Platform _platform{{.dataFolder = _folder.path}};
  engine::GameRun _run;
  std::optional<Caretaker> _caretaker;
};

void GameStep(benchmark::State& state) {
  Game game;
  Allocations allocations(state);
  for (auto _ : state) game.Frame();
  int guests = 0;
  for (auto* g : engine::FindAll<sim::NormalGuestHolder>()) guests += g->Owner()->IsActive();
  state.counters["guests"] = guests;
  state.counters["components"] = engine::GameRun::Current().world.ComponentCount();
}
BENCHMARK(GameStep)->Unit(benchmark::kMicrosecond)->Iterations(6000);

void GameCollect(benchmark::State& state) {
  Game game;
  engine::SceneRenderer renderer;
  engine::DrawList list;
  renderer.Collect(list);
  Allocations allocations(state);
  for (auto _ : state) {
    // The game's own frame is left out of the time: it only gives the renderer a changed scene to
    // collect.
    state.PauseTiming();
    game.Frame();
    state.ResumeTiming();
    list.Clear();
    renderer.Collect(list);
  }
  state.counters["calls"] = static_cast<double>(list.Batches().size());
  state.counters["quads"] = static_cast<double>(list.Indices().size() / 6);
}
BENCHMARK(GameCollect)->Unit(benchmark::kMicrosecond)->Iterations(3000);

}  // namespace
