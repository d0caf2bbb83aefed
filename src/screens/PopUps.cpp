#include "screens/PopUps.h"

#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "screens/catalogs/ProductCatalogViewItem.h"

namespace screens::PopUps {

using framework::ModalWithClosePopup;
using framework::PopupNavigationController;
using framework::Tovra;

ModalWithClosePopup* Push(const std::string& name) {
  auto* navigation = Tovra::PopUp();
  if (!navigation) return nullptr;
  if (auto* open = navigation->GetPopupIfIsOnTop(name)) {
    return dynamic_cast<ModalWithClosePopup*>(open);
  }
  auto* popup = navigation->GetPopup<ModalWithClosePopup>(name);
  if (!popup) return nullptr;
  popup->SetonClose({navigation, &PopupNavigationController::PopNavigationItem});
  navigation->PushNavigationItem(popup);
  return popup;
}

ModalWithClosePopup* Present(const std::string& name) {
  auto* navigation = Tovra::PopUp();
  auto* popup = navigation ? navigation->GetPopup<ModalWithClosePopup>(name) : nullptr;
  if (!popup) return nullptr;
  popup->SetonClose({navigation, &PopupNavigationController::PopPresentedNavigationItem});
  navigation->PresentNavigationItem(popup);
  return popup;
}

ModalWithClosePopup* PresentProduct(const std::string& name, inn::ICatalogable* product) {
  ModalWithClosePopup* popup = Present(name);
  auto* card = popup ? popup->Get<ProductCatalogViewItem>() : nullptr;
  if (card) card->SetGameProduct(product);
  return popup;
}

void ClosePresented() {
  if (auto* navigation = Tovra::PopUp()) navigation->PopPresentedNavigationItem();
}

void MoveBeside(engine::SceneObject* screen, const engine::Component& view) {
  if (screen) screen->SetParent(view.Owner()->Parent());
}

}  // namespace screens::PopUps
