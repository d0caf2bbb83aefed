/*
 * Holds named outline and shadow styles and copies one onto a label. Callers turn a name into an
 * index, fetch the style by it and apply it.
 */
#include "framework/FontMaterialPack.h"

#include "engine/core/Type.h"
#include "engine/ui/Label.h"

namespace framework {

ENGINE_TYPE(FontMaterial) {
  type.Field("name", &FontMaterial::name);
  type.Field("outlineWidth", &FontMaterial::outlineWidth);
  type.Field("outlineColor", &FontMaterial::outlineColor);
  type.Field("shadowOffset", &FontMaterial::shadowOffset);
  type.Field("shadowSoftness", &FontMaterial::shadowSoftness);
  type.Field("shadowColor", &FontMaterial::shadowColor);
}

ENGINE_TYPE(FontMaterialPack) {
  type.Field("materials", &FontMaterialPack::materials);
}

void FontMaterial::ApplyTo(engine::Label& label) const {
  // Widths, offsets and softness are fractions of the letter size: 0.1 on a label of size 40 gives
  // 4. A label resized afterwards needs the style applied again.
  label.outlineWidth = outlineWidth * label.size;
  label.outlineColor = outlineColor;
  label.shadowOffset = shadowOffset * label.size;
  label.shadowSoftness = shadowSoftness * label.size;
  label.shadowColor = shadowColor;
}

const FontMaterial* FontMaterialPack::GetMaterial(int index) const {
  if (materials.empty()) return nullptr;
  // A bad index falls back to the first style, so null comes only from an empty pack.
  bool exists = index >= 0 && static_cast<size_t>(index) < materials.size();
  return &materials[exists ? static_cast<size_t>(index) : 0];
}

int FontMaterialPack::GetMaterialIndex(std::string_view name) const {
  for (size_t i = 0; i < materials.size(); ++i) {
    // Part of a name is enough and the first hit wins: "Red" finds "DarkRed" if that stands
    // earlier.
    if (materials[i].name.find(name) != std::string::npos) return static_cast<int>(i);
  }
  // An unknown name gives the same answer as a hit on the first style.
  return 0;
}

}  // namespace framework
