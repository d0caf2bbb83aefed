/*
 * Swaps a scene object when a furniture item's skin changes and hands the new one to listeners.
 */
#pragma once

#include "engine/core/BoundEvent.h"
#include "sim/visuals/FurnitureSource.h"

namespace sim {

// Shows a furniture item in its current skin.
class FurnitureHolder : public engine::Component {
 public:
  // With each new look.
  engine::BoundEvent<engine::SceneObject*> SkinLoaded;

  void OnStart() override;

  inn::FurnitureData* Furniture() const;
  // Null before the first look and after a skin that has no visuals.
  engine::SceneObject* CurrentFurniture() const { return _currentFurniture; }
  bool HasFurniture() const { return _currentFurniture; }

 private:
  ENGINE_DESCRIBED(FurnitureHolder);
  void OnSkinChanged(inn::FurnitureSkinData* skin);
  const inn::DrawableData* Look(const inn::FurnitureSkinData* skin) const;
  void Release();

  // True reads the item from _furnitureSource, false from _furnitureData; the other field is
  // ignored.
  bool _useFurnitureSource = false;
  engine::Ref<inn::FurnitureData> _furnitureData;
  engine::Ref<FurnitureSource> _furnitureSource;
  // Parent of the look; if unset, the component's own object.
  engine::Ref<engine::SceneObject> _parent;
  engine::Ref<engine::SceneObject> _currentFurniture;
  bool _useSubSkin = false;
  int _subSkinIndex = 0;
};

}  // namespace sim
