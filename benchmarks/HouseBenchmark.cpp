/*
 * Measures dragging a new table over the building grid, one cell further in each frame. A layout
 * of the wanted size is saved first, then the inn is created and runs for ten frames, and then the
 * drawer is put into editing with the table as its preview. The timed part holds both the move of
 * the preview and the whole frame after it.
 */
#include <benchmark/benchmark.h>

#include "engine/app/Input.h"
#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/TempFolder.h"
#include "engine/world/Camera.h"
#include "house_activities/grid/GridBuildBridge.h"
#include "toolkit/records/SimpleSave.h"

namespace house_activities {
namespace {

// A frame in which an item is dragged through a house full of others, with the inn around it.
void DragThroughAFullHouse(benchmark::State& state) {
  engine::TempFolder folder;
  engine::Platform platform({.dataFolder = folder.path});
  GridSaveData layout;
  const char* kPieces[] = {"CottageSofa", "SquareWindow", "CottageWheel", "CottageLamp"};
  for (int i = 0; i < state.range(0); ++i) {
    GridShapeInfo item;
    item.ID = kPieces[i % 4];
    // Item 13, for instance, is a SquareWindow (13 % 4 = 1) at column 1, row 14.
    item.OriginCell = {i % 12, 1 + i % 16, 0};
    layout.Furniture.push_back(item);
  }
  engine::GameRun run;
  // Must come before the inn is created, so that the layout is already there for whatever reads
  // it.
  toolkit::SimpleSave::SaveFile(layout, GridShapeBuilder::SavePath);
  engine::Instantiate(engine::Assets::Load<engine::SceneObject>("inn/Inn"));
  (new engine::SceneObject("Camera"))->Add<engine::Camera>()->SetOrthographic(true);
  auto frame = [&] {
    platform.Advance(1.0 / 60);
    engine::Input::BeginFrame();
    run.Step(1.0 / 60);
    run.EndFrame();
    engine::Input::EndFrame();
  };
  for (int i = 0; i < 10; ++i) frame();

  GridShapeDrawer* drawer = GridBuildBridge::Instance()->Drawer();
  drawer->SetEditingState(true);
  drawer->SpawnNewItem(engine::Assets::Load<GridSkinData>("inn/house/Furniture/CottageTable"), {});
  state.counters["items"] = static_cast<double>(
      drawer->Builder()->GetLayerItems(GridShapeBuilder::LayerSelection::Front).size() +
      drawer->Builder()->GetLayerItems(GridShapeBuilder::LayerSelection::Back).size());
  int step = 0;
  for (auto _ : state) {
    ++step;
    // The preview goes along 14 columns, then up a row, and begins again after 14 * 18 = 252
    // steps. Step 15 gives column 1, row 1.
    drawer->UpdatePreviewPosition(GridSystem::GetCellCenterWorld({step % 14, step / 14 % 18}) +
                                  engine::Vec3(0.1f, 0));
    frame();
  }
}
// The run with no items shows what the inn costs alone; the difference to 200 is the price of the
// items.
BENCHMARK(DragThroughAFullHouse)->Arg(0)->Arg(200)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace house_activities
