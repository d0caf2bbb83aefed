#pragma once

#include "engine/core/Component.h"
#include "framework/popups/ModalWithClosePopup.h"
#include "inn/catalog/ZoneData.h"

namespace screens {

class ButtonPurchase;
class IapProductView;
class ReputationAvailableView;
class UnlockableView;

// The sign in a locked zone that tells what it costs. A tap on a price asks for the purchase.
class UnlockZoneView final : public engine::Component {
 public:
  void OnStart() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(UnlockZoneView);
  void ShowPrices(inn::UnlockData& unlock);
  void ShowPromotion();
  void ShowNormalPrices();
  engine::Routine WatchPromotion();
  void SetPrice(ButtonPurchase* button, const inn::PurchaseData& price, double originalAmount);
  void Ask(inn::CurrencyType currency, bool canPay);

  engine::Ref<inn::ZoneData> _zoneTarget;
  engine::Ref<ReputationAvailableView> _availableView;
  engine::Ref<UnlockableView> _unlockableView;
  engine::Ref<engine::SceneObject> _promoContainer, _normalContainer;
  engine::Ref<ButtonPurchase> _earlyPurchaseButton;  // while the reputation is too low
  engine::Ref<ButtonPurchase> _discountPurchaseButton1, _discountPurchaseButton2;
  engine::Ref<ButtonPurchase> _normalPurchaseButton1, _normalPurchaseButton2;
  engine::Ref<IapProductView> _promoTimer;
  engine::Ref<framework::ModalWithClosePopup> _modal;
  bool _isForSale = false;
};

}  // namespace screens
