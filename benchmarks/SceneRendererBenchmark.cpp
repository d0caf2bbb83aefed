/*
 * Measures only how the scene renderer turns a standing scene into a draw list. The scene is built
 * once from sprite groups in the world and a canvas of labels and pictures, and no frame of the
 * game is stepped in between. The same list is cleared and filled again in each iteration.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/app/Input.h"
#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/world/Camera.h"
#include "engine/world/SceneRenderer.h"
#include "engine/world/SortingGroup.h"
#include "engine/world/SpriteRenderer.h"

namespace engine {
namespace {

constexpr int kHamsters = 250, kParts = 8, kInterface = 300;

// A full inn: 2,000 sprites in groups and 300 interface elements, a third of them texts, collected
// for drawing. One iteration is one frame.
void FullInn(benchmark::State& state) {
  Platform platform({.dataFolder = std::filesystem::temp_directory_path() / "burrowell-benchmark"});
  Screen::SetSize(540, 960);
  GameRun run;
  auto* camera = (new SceneObject("camera"))->Add<Camera>();
  camera->SetOrthographic(true);
  camera->Owner()->SetPosition({0, 0, -10});
  Sprite* sprites[3];
  for (Sprite*& sprite : sprites) {
    // Each sprite has a texture of its own, so going from one sprite to the next also changes the
    // texture.
    sprite = Sprite::Make(WholeTexture(std::make_shared<Texture>(Image(64, 64))));
  }
  for (int i = 0; i < kHamsters; ++i) {
    auto* hamster = new SceneObject("hamster");
    // Five hamsters share each of the 50 orders.
    hamster->Add<SortingGroup>()->SetSortingOrder(i % 50);
    // Spreads them over x from -2 to 2 and y from -4 to 4: hamster 13 stands at 1, 0.
    hamster->SetPosition({static_cast<float>(i % 5) - 2, static_cast<float>(i % 9) - 4, 0});
    for (int part = 0; part < kParts; ++part) {
      auto* renderer = (new SceneObject("part", hamster))->Add<SpriteRenderer>();
      renderer->SetPicture(sprites[part % 3]);
      renderer->SetSortingOrder(part);
    }
  }
  auto* canvas = (new SceneObject("canvas"))->Add<Canvas>();
  for (int i = 0; i < kInterface; ++i) {
    auto* element = new SceneObject("element", canvas->Owner());
    // Gives 100 labels and 200 pictures. The pictures use only sprites 1 and 2, since 0 falls to
    // the labels.
    if (i % 3 == 0) {
      element->Add<Label>()->SetText("x" + std::to_string(i));
    } else {
      element->Add<Picture>()->sprite = sprites[i % 3];
    }
  }
  SceneRenderer renderer;
  DrawList list;
  for (auto _ : state) {
    list.Clear();
    renderer.Collect(list);
  }
  state.counters["calls"] = static_cast<double>(list.Batches().size());
  // A quad is two triangles, so six indices.
  state.counters["quads"] = static_cast<double>(list.Indices().size() / 6);
}
BENCHMARK(FullInn)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
