/*
 * Turns layer names into numbers and bit masks, all through the one list that `Settings` gives.
 * Masks authored as text reach `ParseMask` by way of the description of `LayerMask`.
 */
#include "engine/core/Layers.h"

#include <sstream>

#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"

namespace engine {

namespace {

struct LoadedLayers {
  const LayerSettings* settings = Assets::Load<LayerSettings>("Layers");
  LayerSettings fallback;
};

constexpr int kMost = 32;  // the bits of a mask

}  // namespace

ENGINE_TYPE(LayerSettings) {
  ENGINE_FIELDS(layers, sortingLayers, apart);
}

ENGINE_TYPE(LayerMask) {
  ENGINE_FIELDS(bits);
  type.FromText([](void* record, std::string_view text) {
    return Layers::ParseMask(text, *static_cast<LayerMask*>(record));
  });
}

const LayerSettings& Layers::Settings() {
  const auto& loaded = State<LoadedLayers>();
  // Without the asset, the lists are those a new `LayerSettings` starts with.
  return loaded.settings ? *loaded.settings : loaded.fallback;
}

int Layers::Find(std::string_view name) {
  const auto& names = Settings().layers;
  // A missing name gives the list's size, which fails the test below. So does a name past the
  // 32nd, as a mask has no bit for it.
  int index = static_cast<int>(std::find(names.begin(), names.end(), name) - names.begin());
  return index < std::min(static_cast<int>(names.size()), kMost) ? index : -1;
}

const std::string& Layers::Name(int layer) {
  static const std::string unnamed;
  const auto& names = Settings().layers;
  // A negative number becomes a huge one here, so one comparison guards both ends.
  size_t index = static_cast<size_t>(layer);
  return index < names.size() ? names[index] : unnamed;
}

bool Layers::ParseMask(std::string_view names, LayerMask& mask) {
  std::istringstream words{std::string(names)};
  // "-Photo" starts from all bits: with Photo as layer 3 it ends as 0xFFFFFFF7. Words apply from
  // left to right, and an unknown one leaves the mask half built.
  mask.bits = names.starts_with('-') ? ~0u : 0;
  for (std::string word; words >> word;) {
    if (word == "Everything") {
      mask.bits = ~0u;
    } else if (word != "Nothing") {
      bool without = word[0] == '-';
      int layer = Find(std::string_view(word).substr(without));
      if (layer < 0) return false;
      uint32_t bit = 1u << layer;
      mask.bits = without ? mask.bits & ~bit : mask.bits | bit;
    }
  }
  return true;
}

}  // namespace engine
