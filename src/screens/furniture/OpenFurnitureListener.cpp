/*
 * Answers requests to open the furniture shop by pushing its pop-up and replaying the clicks that
 * lead to the wanted item and skin. The messenger publishes an empty request, which ends at the
 * plain grid. The grid's container and the skin panel take turns: one is shown when the other is
 * hidden. The button enabler stands apart and only reads the current zone.
 */
#include "screens/furniture/OpenFurnitureListener.h"

#include "engine/core/SceneObject.h"
#include "inn/HotelController.h"
#include "inn/catalog/FurnitureData.h"
#include "screens/PopUps.h"
#include "screens/catalogs/CatalogTabController.h"
#include "screens/catalogs/ProductsCatalogView.h"
#include "screens/furniture/FurnitureSkinCatalogView.h"

namespace screens {

ENGINE_TYPE(OpenFurnitureListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_tabsController, _furnitureSkinCatalog, _furnitureCatalogContainer,
                _furnitureCatalog);
}

ENGINE_TYPE(OpenFurnitureMessenger) {
  type.Base<engine::Component>();
  ENGINE_METHODS(MessageOpenFurnitureCatalog);
}

ENGINE_TYPE(HotelFurnitureButtonEnabler) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_targetButton);
  ENGINE_METHODS(CheckButtonAvailability);
}

void OpenFurnitureListener::OnStart() {
  if (auto* shop = _tabsController->GetInParents<framework::NavigationItem>()) {
    PopUps::MoveBeside(shop->Owner(), *this);
  }
  toolkit::EventBus::Instance().SubscribeListener(this, &OpenFurnitureListener::OnOpenRequested);
}

void OpenFurnitureListener::OnOpenRequested(toolkit::IEventPublisher*,
                                            const inn::OpenFurnitureRequested& request) {
  PopUps::Push("StoreCatalog");
  // Hidden first, so a panel left open by an earlier visit doesn't cover the grid when no item is
  // asked for.
  _furnitureSkinCatalog->Owner()->SetActive(false);
  ProductCatalogViewItem* item = nullptr;
  if (request.Furniture) {
    _tabsController->SelectTab(_tabsController->GetTabByProduct(request.Furniture));
    // Searched after the tab is selected, so the lookup meets the grid as that tab leaves it. An
    // item that isn't found falls back to the plain grid.
    item = _furnitureCatalog->GetItemByProduct(request.Furniture);
  }
  if (item) {
    item->OnItemClicked();
    _furnitureSkinCatalog->Owner()->SetActive(true);
    // Comes after the item's click, which loads the skins through the bound
    // OnFurnitureDataSelected. The result counts only if a skin was asked for.
    auto* skin = _furnitureSkinCatalog->Catalog()->GetItemByProduct(request.Skin);
    if (request.Skin && skin) skin->OnItemClicked();
  }
  if (_furnitureCatalogContainer) _furnitureCatalogContainer->SetActive(!item);
}

void OpenFurnitureMessenger::MessageOpenFurnitureCatalog() {
  toolkit::EventBus::Instance().PublishEvent(this, inn::OpenFurnitureRequested{});
}

void HotelFurnitureButtonEnabler::CheckButtonAvailability() {
  inn::ZoneData* zone = inn::HotelController::Instance()->CurrentZone();
  // The zone is tested first because the other conditions read through it. A single failed one
  // hides the button.
  _targetButton->SetActive(zone && zone->UnlockData().IsUnlocked() &&
                           zone->ShowDefaultFurnitureCatalog() && zone->FurnitureCatalog());
}

}  // namespace screens
