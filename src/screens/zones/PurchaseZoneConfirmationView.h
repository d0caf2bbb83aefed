#pragma once

#include "engine/core/Component.h"
#include "inn/catalog/ZoneData.h"

namespace toolkit {
class TweenUtilities;
}

namespace screens {

class ButtonPurchase;
class DrawableView;
class IapProductView;
class ModalPopUpWithEvents;

// On the pop-up that sells a zone. Whoever can't pay is offered a package of the shop.
class PurchaseZoneConfirmationView final : public engine::Component {
 public:
  // `currency` is that of the price which the player chose.
  void Initialize(inn::ZoneData* zone, inn::CurrencyType currency, bool canPay);
  // The offer.
  void Show();
  void Hide();

 private:
  ENGINE_DESCRIBED(PurchaseZoneConfirmationView);
  const inn::PurchaseData& Choose(const inn::PurchaseDataDual& prices) const;
  void SetPrice(bool isDiscount, const inn::PurchaseData& price, double originalAmount);
  void OfferPackage(bool canPay, inn::IapProduct* wanted);
  void OnPurchaseSucceeded();

  engine::Ref<inn::IapProduct> _starterPack, _rechargerPack;
  engine::Ref<DrawableView> _drawableView;
  engine::Ref<IapProductView> _iapProduct;
  engine::Ref<IapProductView> _currentPromoBanner;
  engine::Ref<ButtonPurchase> _normalButtonPurchase, _discountButtonPurchase;
  engine::Ref<engine::SceneObject> _packContainer;
  engine::Ref<ModalPopUpWithEvents> _modal;
  engine::Ref<toolkit::TweenUtilities> _tween;
  bool _isShowing = false;
  engine::Ref<inn::ZoneData> _zone;
  inn::CurrencyType _currencyType = inn::CurrencyType::SoftCurrency;
};

}  // namespace screens
