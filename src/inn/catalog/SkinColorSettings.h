#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Math.h"
#include "engine/core/SceneObject.h"

namespace inn {

struct SkinColor {
  std::string Name;
  engine::Color ColorA{0, 0, 0, 0};
  bool UseSecondaryColor = false;
  engine::Color ColorB{0, 0, 0, 0};
};

struct SkinParticle {
  std::string Name;
  engine::Ref<engine::SceneObject> Particles;
};

// Colours and particle effects of a skin, which its scene objects look up by name.
class SkinColorSettings : public engine::DataAsset {
 public:
  const std::vector<SkinColor>& Colors() const { return _colors; }
  const std::vector<SkinParticle>& Particles() const { return _particles; }
  // An empty entry for an unknown name.
  SkinColor GetColor(std::string_view name) const;
  SkinParticle GetParticle(std::string_view name) const;

 private:
  ENGINE_DESCRIBED(SkinColorSettings);
  std::vector<SkinColor> _colors;
  std::vector<SkinParticle> _particles;
};

}  // namespace inn
