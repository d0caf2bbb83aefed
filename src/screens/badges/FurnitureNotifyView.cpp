/*
 * Invokes one of two events, depending on whether the furniture item has a skin worth showing.
 * Setting an item or enabling the view starts a new watch on the skins, and what the watch reports
 * repeats the check.
 */
#include "screens/badges/FurnitureNotifyView.h"

#include "inn/catalog/FurnitureData.h"
#include "screens/badges/BadgeRules.h"

namespace screens {

ENGINE_TYPE(FurnitureNotifyView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(NotificationOn, NotificationOff);
}

void FurnitureNotifyView::DisplayProperty(inn::ICatalogable* product) {
  // A product that isn't furniture becomes null here; Follow then drops the old watch and checks
  // nothing.
  SetFurnitureData(dynamic_cast<inn::FurnitureData*>(product));
}

void FurnitureNotifyView::SetFurnitureData(inn::FurnitureData* furniture) {
  _currentFurniture = furniture;
  Follow();
}

void FurnitureNotifyView::Follow() {
  _watch.reset();
  if (!_currentFurniture) return;
  _watch = std::make_unique<ProductWatch>([this] { CheckNotification(); });
  const auto& skins = _currentFurniture->Skins();
  _watch->Follow({skins.begin(), skins.end()});
  CheckNotification();
}

void FurnitureNotifyView::CheckNotification() {
  if (!_currentFurniture) return;
  (BadgeRules::HasSkinToShow(_currentFurniture) ? NotificationOn : NotificationOff).Invoke();
}

}  // namespace screens
