/*
 * Plays the inn with a fixed set-up and reports guests and coins a minute; the time it takes is
 * secondary. Rooms, beds and managers are set directly through the catalog data, then the
 * caretaker starts to work. After a warm-up the counters are read, and the difference at the end
 * is divided by the minutes played.
 */
#include <benchmark/benchmark.h>

#include <algorithm>

#include "Caretaker.h"
#include "engine/app/Input.h"
#include "engine/app/Platform.h"
#include "engine/app/Report.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/TempFolder.h"
#include "inn/HotelController.h"
#include "inn/catalog/CharacterData.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/EconomyManager.h"
#include "sim/staff/WorkersController.h"

// What each further room brings with one or two beds, played for 20 minutes: guests and coins a
// minute.
namespace {

constexpr double kFrame = 1.0 / 30;
constexpr int kWarmUp = 3 * 60, kMinutes = 20;

void Pace(benchmark::State& state) {
  engine::TempFolder folder;
  engine::Platform platform({.dataFolder = folder.path});
  engine::GameRun run;
  engine::Instantiate(engine::Assets::Load<engine::SceneObject>("inn/Inn"));
  std::optional<Caretaker> caretaker;
  auto play = [&](int seconds) {
    for (int i = 0; i < seconds * 30; ++i) {
      platform.Advance(kFrame);
      engine::Input::BeginFrame();
      run.Step(kFrame);
      run.EndFrame();
      engine::Input::EndFrame();
      if (caretaker) caretaker->Work();
    }
  };
  // Gives the inn a second to start before its managers are asked for. The caretaker does not
  // exist yet.
  play(1);
  auto* economy = inn::EconomyManager::Instance();
  for (int i = 1; i <= state.range(0); ++i) {
    auto* room =
        engine::Assets::Load<inn::FurnitureData>("inn/rooms/Furniture/Room" + std::to_string(i));
    // With two beds the second skin ends up as the current one, but the reputation of both is
    // added.
    for (int skin = 0; skin < state.range(1); ++skin) {
      inn::FurnitureSkinData* bed = room->Skins()[static_cast<size_t>(skin)];
      room->SetCurrentSkin(bed);
      economy->AddCurrency(bed->ReputationData().ReputationIncrease(),
                           inn::CurrencyType::Reputation);
    }
  }
  // Level 0 leaves the managers as they are, level 1 only unlocks them, and level 3 upgrades each
  // of them twice.
  if (state.range(3) != 0) {
    auto* workers = engine::FindFirst<sim::WorkersController>();
    for (const char* manager : {"Promoter", "Receptionist", "Housekeeper"}) {
      workers->UnlockManager(manager);
      auto* data = engine::Assets::Load<inn::CharacterData>(std::string("inn/Managers/") + manager);
      for (int level = 1; level < state.range(3); ++level) data->UpgradeData().Upgrade();
    }
  }
  caretaker.emplace(1);
  caretaker->wantedQueue = 8;
  // The argument is in milliseconds, as benchmark arguments are whole numbers: 770 becomes 0.77.
  caretaker->secondsBetweenTouches = static_cast<double>(state.range(2)) / 1000;
  // The figure must have been registered by the time this is called, since the search result is
  // used without a test.
  auto served = [] {
    const auto& figures = engine::State<engine::Report>().figures;
    return std::ranges::find(figures, "guestsServed", [](const auto& f) { return f.first; })
        ->second();
  };
  play(kWarmUp);
  double guests = served();
  double coins = economy->SoftCurrency();
  for (auto _ : state) play(kMinutes * 60);
  state.counters["guests"] = (served() - guests) / kMinutes;
  // This is the change of the balance, so coins spent on the way are taken off.
  state.counters["coins"] = (economy->SoftCurrency() - coins) / kMinutes;
}
// 6 * 2 * 2 * 3 = 72 combinations. Each must run exactly one iteration, because the counters
// divide by the minutes of one play.
BENCHMARK(Pace)
    ->ArgNames({"rooms", "beds", "msBetweenTouches", "managersLevel"})
    ->ArgsProduct({{1, 2, 3, 4, 5, 6}, {1, 2}, {0, 770}, {0, 1, 3}})
    ->Unit(benchmark::kMillisecond)
    ->Iterations(1);

}  // namespace
