#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"

namespace engine {

// The names of the project's layers, authored in the data asset "Layers".
class LayerSettings : public DataAsset {
 public:
  // What `SceneObject::Layer` counts; at most 32.
  std::vector<std::string> layers{"Default"};
  // From the back to the front.
  std::vector<std::string> sortingLayers{"Default", "Highlight", "OverUI"};
  // Pairs of layers whose colliders pass through each other: "Drops Guests".
  std::vector<std::string> apart;
};

// A set of object layers. Authored as names: "Default Drops", "-Photo" (all but that one),
// "Everything" or "Nothing".
struct LayerMask {
  uint32_t bits = ~0u;

  bool Has(int layer) const { return bits >> (layer & 31) & 1; }
  bool operator==(const LayerMask&) const = default;
};

struct Layers {
  static const LayerSettings& Settings();
  // -1 for an unknown name.
  static int Find(std::string_view name);
  // Empty for an unnamed layer.
  static const std::string& Name(int layer);
  // False when a name is unknown.
  static bool ParseMask(std::string_view names, LayerMask& mask);
};

}  // namespace engine
