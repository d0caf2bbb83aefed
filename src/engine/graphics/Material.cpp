/*
 * Gives wipe materials their fixed set of properties and fills texture slots, where Find makes a
 * wrong name or type a no-op.
 */
#include "engine/graphics/Material.h"

namespace engine {

Material Material::Wipe() {
  // The type of each first value decides which setter works on it later.
  return Material({{"_Threshold", 0.0f},
                   {"_Cutoff", 0.0f},
                   {"_TranTex", TextureSlot{}},
                   {"_PatternTex", TextureSlot{}},
                   {"_FadeBorder", 0.0f},
                   {"_Negative", 0.0f},
                   {"_Color", Color{}},
                   {"_UseColor", 0.0f}});
}

void Material::SetTexture(std::string_view name, std::shared_ptr<Texture> value) {
  // A bare texture counts as a whole, so an area left by an earlier atlas picture is reset.
  if (auto* slot = Find<TextureSlot>(name)) *slot = {std::move(value), {0, 0, 1, 1}, slot->scale};
}

void Material::SetTexture(std::string_view name, const SpriteFrame& picture) {
  if (auto* slot = Find<TextureSlot>(name)) *slot = {picture.texture, picture.uv, slot->scale};
}

void Material::SetTextureScale(std::string_view name, Vec2 scale) {
  if (auto* slot = Find<TextureSlot>(name)) slot->scale = scale;
}

}  // namespace engine
