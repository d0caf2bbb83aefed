#pragma once

#include "engine/core/Component.h"
#include "inn/messages/ViewMessages.h"

namespace screens {

class CatalogTabController;
class FurnitureSkinCatalogView;
class ProductsCatalogView;

// Opens the furniture shop, at an item or a skin if one was asked for. The shop is a pop-up in this
// object until the start.
class OpenFurnitureListener : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(OpenFurnitureListener);
  void OnOpenRequested(toolkit::IEventPublisher*, const inn::OpenFurnitureRequested& request);

  engine::Ref<CatalogTabController> _tabsController;
  engine::Ref<FurnitureSkinCatalogView> _furnitureSkinCatalog;
  engine::Ref<engine::SceneObject> _furnitureCatalogContainer;
  engine::Ref<ProductsCatalogView> _furnitureCatalog;
};

// For the button of the home screen.
class OpenFurnitureMessenger : public engine::Component, public toolkit::IEventPublisher {
 public:
  void MessageOpenFurnitureCatalog();
};

// Shows that button only where there is furniture to buy. Bind the inn's `CurrentZoneChanged`.
class HotelFurnitureButtonEnabler : public engine::Component {
 public:
  void CheckButtonAvailability();

 private:
  ENGINE_DESCRIBED(HotelFurnitureButtonEnabler);
  engine::Ref<engine::SceneObject> _targetButton;
};

}  // namespace screens
