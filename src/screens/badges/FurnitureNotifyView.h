#pragma once

#include <memory>

#include "engine/core/BoundEvent.h"
#include "screens/badges/ProductWatch.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace inn {
class FurnitureData;
}

namespace screens {

// The badge on a furniture item's card: some skin of it can be bought, or is new.
class FurnitureNotifyView final : public ItemPropertyDisplayer {
 public:
  engine::BoundEvent<> NotificationOn, NotificationOff;

  void DisplayProperty(inn::ICatalogable* product) override;
  void SetFurnitureData(inn::FurnitureData* furniture);
  void CheckNotification();

  void OnEnable() override { Follow(); }
  void OnDisable() override { _watch.reset(); }

 private:
  ENGINE_DESCRIBED(FurnitureNotifyView);
  void Follow();

  engine::Ref<inn::FurnitureData> _currentFurniture;
  std::unique_ptr<ProductWatch> _watch;
};

}  // namespace screens
