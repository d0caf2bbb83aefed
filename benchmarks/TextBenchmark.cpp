#include <benchmark/benchmark.h>

#include "engine/platform/AssetPaths.h"
#include "engine/text/Font.h"
#include "engine/text/FontLibrary.h"
#include "engine/text/TextLayout.h"

namespace engine {
namespace {

/// A counter of ten characters that shows another number every frame.
void CounterLabel(benchmark::State& state) {
  FontLibrary fonts(AuthoredAssetsDir() / "fonts/fonts.json", BuiltAssetsDir() / "fonts");
  TextStyle style{.font = &fonts.ForLanguage("")};
  TextLayout layout;
  int64_t number = 0;
  for (auto _ : state) {
    layout.SetText(std::to_string(1000000000 + ++number * 7919 % 1000000000), style);
    layout.Arrange({300, 40});
    layout.Refresh();
  }
}
BENCHMARK(CounterLabel);

}  // namespace
}  // namespace engine
