/*
 * A request event that carries a guest makes the listener present the pop-up named by _modalName
 * and hand the guest to the warning component found on it. The warning shows that guest and waits
 * for its purchase view to report success, then closes the pop-up and unlocks the guest.
 */
#include "screens/purchase/PurchaseGuestConfirmationWarning.h"

#include "engine/core/SceneObject.h"
#include "inn/catalog/CharacterData.h"
#include "screens/PopUps.h"
#include "screens/catalogs/ProductCatalogViewItem.h"
#include "screens/purchase/PurchasableView.h"

namespace screens {

ENGINE_TYPE(PurchaseGuestConfirmationListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_modalName);
}

ENGINE_TYPE(PurchaseGuestConfirmationWarning) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_guestView, _purchasable);
}

void PurchaseGuestConfirmationListener::OnStart() {
  toolkit::EventBus::Instance().SubscribeListener(
      this, &PurchaseGuestConfirmationListener::OnConfirmationRequested);
}

void PurchaseGuestConfirmationListener::OnConfirmationRequested(
    toolkit::IEventPublisher*, const inn::ConfirmGuestPurchaseRequested& request) {
  if (!request.Guest) return;
  auto* popup = PopUps::Present(_modalName);
  auto* warning = popup ? popup->Get<PurchaseGuestConfirmationWarning>() : nullptr;
  if (warning) warning->Initialize(request.Guest);
}

void PurchaseGuestConfirmationWarning::Initialize(inn::CharacterData* guest) {
  using Warning = PurchaseGuestConfirmationWarning;
  _guest = guest;
  _guestView->SetGameProduct(guest);
  // Initialize may run again on the same component; removing the handler first keeps one purchase
  // from calling it twice.
  _purchasable->Succeeded.Remove(this, &Warning::OnPurchaseSucceeded);
  _purchasable->Succeeded.Add(this, &Warning::OnPurchaseSucceeded);
}

void PurchaseGuestConfirmationWarning::OnPurchaseSucceeded() {
  PopUps::Close(Owner());
  if (_guest) _guest->SetUnlocked();
}

}  // namespace screens
