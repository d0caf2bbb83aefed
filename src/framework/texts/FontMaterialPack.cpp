/*
 * Turns one authored look into label settings and picks a look out of a pack by place or by part
 * of its name.
 */
#include "framework/texts/FontMaterialPack.h"

#include "engine/core/Type.h"
#include "engine/ui/Label.h"

namespace framework {

ENGINE_TYPE(FontMaterial) {
  ENGINE_FIELDS(name, outlineWidth, outlineColor, shadowOffset, shadowSoftness, shadowColor);
}

ENGINE_TYPE(FontMaterialPack) {
  ENGINE_FIELDS(materials);
}

void FontMaterial::ApplyTo(engine::Label& label) const {
  // Lengths grow with the text: an outlineWidth of 0.1 on a label of size 40 gives 4, so a changed
  // size needs ApplyTo again.
  label.outlineWidth = outlineWidth * label.size;
  label.outlineColor = outlineColor;
  label.shadowOffset = shadowOffset * label.size;
  label.shadowSoftness = shadowSoftness * label.size;
  label.shadowColor = shadowColor;
}

const FontMaterial* FontMaterialPack::GetMaterial(int index) const {
  if (materials.empty()) return nullptr;
  bool exists = index >= 0 && static_cast<size_t>(index) < materials.size();
  return &materials[exists ? static_cast<size_t>(index) : 0];
}

int FontMaterialPack::GetMaterialIndex(std::string_view name) const {
  for (size_t i = 0; i < materials.size(); ++i) {
    // An empty name matches the first look.
    if (materials[i].name.find(name) != std::string::npos) return static_cast<int>(i);
  }
  return 0;
}

}  // namespace framework
