/*
 * Keeps one instantiated visual in step with the skin of a furniture item. OnStart subscribes to
 * the item that Furniture() finds; OnSkinChanged then asks Look for the drawable, replaces
 * _currentFurniture and announces the new object through SkinLoaded.
 */
#include "sim/visuals/FurnitureHolder.h"

#include "sim/visuals/Visuals.h"

namespace sim {

ENGINE_TYPE(FurnitureSource) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_furnitureData);
}
ENGINE_TYPE(FurnitureHolder) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(SkinLoaded, _useFurnitureSource, _furnitureData, _furnitureSource, _parent,
                _currentFurniture, _useSubSkin, _subSkinIndex);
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
  // A negative index becomes a huge size_t, so the one range test below turns it into null as
  // well.
  size_t index = static_cast<size_t>(_subSkinIndex);
  return index < skin->SubSkins().size() ? &skin->SubSkins()[index] : nullptr;
}

void FurnitureHolder::OnSkinChanged(inn::FurnitureSkinData* skin) {
  const inn::DrawableData* look = Look(skin);
  if (!look || look->InGameVisuals().empty()) {
    Release();
    return;
  }
  // Made before the old one is released: if this yields nothing, the old look stays, whereas a
  // skin without visuals clears it.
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
