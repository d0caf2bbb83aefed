#include <benchmark/benchmark.h>

#include "engine/core/GameRun.h"
#include "engine/world/Camera.h"
#include "engine/world/SceneRenderer.h"
#include "engine/world/SortingGroup.h"
#include "engine/world/SpriteRenderer.h"

namespace engine {
namespace {

// A full inn: groups of eight sprites on three textures. One iteration is one frame.
void TwoThousandSprites(benchmark::State& state) {
  GameRun run;
  auto* camera = (new SceneObject("camera"))->Add<Camera>();
  camera->SetOrthographic(true);
  camera->Owner()->SetPosition({0, 0, -10});
  Sprite* sprites[3];
  for (Sprite*& sprite : sprites) {
    sprite = Sprite::Make(WholeTexture(std::make_shared<Texture>(Image(64, 64))));
  }
  for (int i = 0; i < 250; ++i) {
    auto* hamster = new SceneObject("hamster");
    hamster->Add<SortingGroup>()->SetSortingOrder(i % 50);
    hamster->SetPosition({static_cast<float>(i % 7) - 3, static_cast<float>(i % 9) - 4, 0});
    for (int part = 0; part < 8; ++part) {
      auto* renderer = (new SceneObject("part", hamster))->Add<SpriteRenderer>();
      renderer->SetPicture(sprites[part % 3]);
      renderer->SetSortingOrder(part);
    }
  }
  SceneRenderer renderer;
  DrawList list;
  for (auto _ : state) {
    list.Clear();
    renderer.Collect(list);
  }
  state.counters["batches"] = static_cast<double>(list.Batches().size());
  state.counters["quads"] = static_cast<double>(list.Indices().size() / 6);
}
BENCHMARK(TwoThousandSprites)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
