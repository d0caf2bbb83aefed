/*
 * Presents the named pop-up and hands the product to its card. A pop-up without such a card is
 * still returned, and null is returned if Present gives none.
 */
#include "screens/PopUps.h"

#include "screens/catalogs/ProductCatalogViewItem.h"

namespace screens::PopUps {

framework::ModalWithClosePopup* PresentProduct(const std::string& name,
                                               inn::ICatalogable* product) {
  framework::ModalWithClosePopup* popup = Present(name);
  auto* card = popup ? popup->Get<ProductCatalogViewItem>() : nullptr;
  if (card) card->SetGameProduct(product);
  return popup;
}

}  // namespace screens::PopUps
