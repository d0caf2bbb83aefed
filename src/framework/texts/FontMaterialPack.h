#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Math.h"

namespace engine {
class Label;
}

namespace framework {

// One way to draw letters. Lengths are parts of the text's size.
struct FontMaterial {
  std::string name;
  float outlineWidth = 0;
  engine::Color outlineColor{0, 0, 0, 1};
  engine::Vec2 shadowOffset;
  float shadowSoftness = 0;
  engine::Color shadowColor{0, 0, 0, 0};

  void ApplyTo(engine::Label& label) const;
};

// The looks that a font comes in: plain, outlined, shadowed.
class FontMaterialPack : public engine::DataAsset {
 public:
  std::vector<FontMaterial> materials;

  // The first one for an index that there is not; none in an empty pack.
  const FontMaterial* GetMaterial(int index) const;
  // The first whose name contains the text, else 0.
  int GetMaterialIndex(std::string_view name) const;
};

}  // namespace framework
