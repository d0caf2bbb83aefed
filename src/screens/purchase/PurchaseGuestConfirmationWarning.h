/*
 * Declares two components, a listener for purchase requests and the warning on the pop-up it
 * opens; the guest passes from one to the other through Initialize.
 */
#pragma once

#include <string>

#include "engine/core/Component.h"
#include "inn/messages/EconomyMessages.h"

namespace screens {

class ProductCatalogViewItem;
class PurchasableView;

// Opens the pop-up that sells a guest type.
class PurchaseGuestConfirmationListener : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(PurchaseGuestConfirmationListener);
  void OnConfirmationRequested(toolkit::IEventPublisher*,
                               const inn::ConfirmGuestPurchaseRequested& request);
  // The pop-up of this name must carry a PurchaseGuestConfirmationWarning, or the guest is not
  // passed on.
  std::string _modalName = "WarningBuyGuestConfirmation";
};

// On that pop-up.
class PurchaseGuestConfirmationWarning : public engine::Component {
 public:
  void Initialize(inn::CharacterData* guest);

 private:
  ENGINE_DESCRIBED(PurchaseGuestConfirmationWarning);
  void OnPurchaseSucceeded();

  engine::Ref<ProductCatalogViewItem> _guestView;
  engine::Ref<PurchasableView> _purchasable;
  // Empty until Initialize sets it, so OnPurchaseSucceeded tests it before unlocking.
  engine::Ref<inn::CharacterData> _guest;
};

}  // namespace screens
