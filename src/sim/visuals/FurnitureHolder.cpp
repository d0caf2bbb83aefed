#include "sim/visuals/FurnitureHolder.h"

#include "sim/visuals/Visuals.h"

namespace sim {

ENGINE_TYPE(FurnitureSource) {
  type.Base<engine::Component>();
  type.Field("_furnitureData", &FurnitureSource::_furnitureData);
}
ENGINE_TYPE(FurnitureHolder) {
  type.Base<engine::Component>();
  type.Field("SkinLoaded", &FurnitureHolder::SkinLoaded);
  type.Field("_useFurnitureSource", &FurnitureHolder::_useFurnitureSource);
  type.Field("_furnitureData", &FurnitureHolder::_furnitureData);
  type.Field("_furnitureSource", &FurnitureHolder::_furnitureSource);
  type.Field("_parent", &FurnitureHolder::_parent);
  type.Field("_currentFurniture", &FurnitureHolder::_currentFurniture);
  type.Field("_useSubSkin", &FurnitureHolder::_useSubSkin);
  type.Field("_subSkinIndex", &FurnitureHolder::_subSkinIndex);
}

inn::FurnitureData* FurnitureHolder::Furniture() const {
  if (!_useFurnitureSource) return _furnitureData;
  return _furnitureSource ? _furnitureSource->FurnitureData() : nullptr;
}

void FurnitureHolder::OnStart() {
  Release();
  if (auto* furniture = Furniture()) {
    furniture->SkinChanged.Add(this, &FurnitureHolder::OnSkinChanged);
  }
}

const inn::DrawableData* FurnitureHolder::Look(const inn::FurnitureSkinData* skin) const {
  if (!skin) return nullptr;
  if (!_useSubSkin) return &skin->DrawableData();
  size_t index = static_cast<size_t>(_subSkinIndex);
  return index < skin->SubSkins().size() ? &skin->SubSkins()[index] : nullptr;
}

void FurnitureHolder::OnSkinChanged(inn::FurnitureSkinData* skin) {
  const inn::DrawableData* look = Look(skin);
  if (!look || look->InGameVisuals().empty()) {
    Release();
    return;
  }
  engine::SceneObject* made =
      InstantiateVisuals(look->InGameVisuals(), _parent ? _parent.Get() : Owner());
  if (!made) return;
  Release();
  _currentFurniture = made;
  SkinLoaded.Invoke(made);
}

void FurnitureHolder::Release() {
  ReleaseVisuals(_currentFurniture);
  _currentFurniture = nullptr;
}

}  // namespace sim
