/*
 * Times the filling of a draw list by itself, with no scene behind it.
 */
#include <benchmark/benchmark.h>

#include "engine/graphics/Shapes.h"

namespace engine {
namespace {

/// What a full inn submits each frame: 2,000 sprites and 300 interface elements.
void FullInnDrawList(benchmark::State& state) {
  std::vector<SpriteFrame> frames;
  for (int i = 0; i < 6; ++i) {
    frames.push_back(WholeTexture(std::make_shared<Texture>(64, 64, TextureFormat::Rgba8)));
    // A border of 16 on each side of a 64 pixel texture leaves a middle of 32 for the sliced
    // drawing below.
    frames.back().border = {16, 16, 16, 16};
  }
  DrawList list;
  for (auto _ : state) {
    list.Clear();
    list.BeginView({});
    // Neighbours never share a texture, as the six frames take turns.
    for (size_t i = 0; i < 2000; ++i) DrawSprite(list, frames[i % 6], {});
    list.BeginView({});
    for (size_t i = 0; i < 300; ++i) {
      DrawSpriteIn(list, frames[i % 6], {0, 0, 200, 80}, {}, {}, SpriteFit::Sliced);
    }
    benchmark::DoNotOptimize(list.Indices().data());
  }
  state.counters["batches"] = double(list.Batches().size());
}
BENCHMARK(FullInnDrawList)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
