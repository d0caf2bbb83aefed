#pragma once

#include "engine/core/Component.h"
#include "inn/records/UnlockData.h"

namespace inn {
class FurnitureData;
class FurnitureSkinData;
}  // namespace inn

namespace screens {

class DrawableView;
class NameableView;
class UnlockableView;

// A furniture item in its current skin, outside of any grid.
class FurnitureItemView : public engine::Component {
 public:
  void Initialize(inn::FurnitureData* furniture);

 private:
  ENGINE_DESCRIBED(FurnitureItemView);
  void OnSkinChanged(inn::FurnitureSkinData* skin);
  void OnUnlockStateChanged(inn::UnlockData& unlock);

  engine::Ref<DrawableView> _drawable;
  engine::Ref<UnlockableView> _unlockableView;
  engine::Ref<NameableView> _nameableView;
  engine::Ref<inn::FurnitureData> _furniture;
  engine::Listening _ofFurniture;
};

}  // namespace screens
