/*
 * Passes a product to the card's displayers and a click to the card's listener. `SetGameProduct`
 * replaces both together, so a call without a listener drops the old one. Inject dependencies
 * before setting the product, because the displayers get it at once and may look them up.
 */
#include "screens/catalogs/ProductCatalogViewItem.h"

#include <algorithm>

#include "inn/economy/EconomyManager.h"
#include "screens/catalogs/ProductsCatalogView.h"

namespace screens {

ENGINE_TYPE(ItemPropertyDisplayer) {
  type.Base<engine::Component>();
}

ENGINE_TYPE(ProductCatalogViewItem) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(Clicked, _propertyDisplayers, _outline, _useUnlockState);
  ENGINE_METHODS(OnItemClicked);
}

void ProductCatalogViewItem::SetGameProduct(inn::ICatalogable* product, Listener clicked) {
  _currentProduct = product;
  _itemClicked = std::move(clicked);
  for (ItemPropertyDisplayer* displayer : _propertyDisplayers) {
    if (displayer) displayer->DisplayProperty(product);
  }
}

void ProductCatalogViewItem::SetCatalog(ProductsCatalogView* catalog) {
  _catalog = catalog;
}

void ProductCatalogViewItem::SetOutlineOn(bool on) {
  if (_outline) _outline->SetActive(on);
}

void ProductCatalogViewItem::OnItemClicked() {
  auto* unlockable = ProductAs<inn::IUnlockable>();
  // Applies just to cards with `_useUnlockState`: a product that needs reputation 5 is refused at
  // 4 and accepted at 5.
  if (unlockable && _useUnlockState &&
      unlockable->UnlockData().ReputationNeeded() > inn::EconomyManager::Instance()->Reputation()) {
    return;
  }
  // The click may give this card another product.
  Listener clicked = _itemClicked;
  if (clicked) clicked(*this);
  Clicked.Invoke();
}

void ProductCatalogViewItem::InjectDependency(engine::Tracked* dependency) {
  // Kept once, however often a reused card is given the same scroll view.
  if (std::ranges::find(_dependencies, dependency, &engine::Ref<engine::Tracked>::Get) ==
      _dependencies.end()) {
    _dependencies.push_back(dependency);
  }
}

}  // namespace screens
