/*
 * Fills the pop-up that confirms the purchase of a zone. Initialize tells three cases apart,
 * locked, promoted and normal, and for each sets the one visible purchase button and the package
 * for a player who can't pay. The button calls back through a Ref to this component, and a success
 * closes the pop-up and unlocks the zone. Initialize has to come first, because the button's
 * condition and the success handler use _zone without a check.
 */
#include "screens/zones/PurchaseZoneConfirmationView.h"

#include "engine/core/SceneObject.h"
#include "inn/catalog/IapProduct.h"
#include "screens/PopUps.h"
#include "screens/catalogs/DrawableView.h"
#include "screens/popups/ModalPopUpWithEvents.h"
#include "screens/purchase/ButtonPurchase.h"
#include "screens/shop/IapProductView.h"
#include "toolkit/tweens/TweenUtilities.h"

namespace screens {

ENGINE_TYPE(PurchaseZoneConfirmationView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_starterPack, _rechargerPack, _drawableView, _iapProduct, _currentPromoBanner,
                _normalButtonPurchase, _discountButtonPurchase, _packContainer, _modal, _tween);
}

void PurchaseZoneConfirmationView::Initialize(inn::ZoneData* zone, inn::CurrencyType currency,
                                              bool canPay) {
  _zone = zone;
  _currencyType = currency;
  if (_drawableView) _drawableView->DisplayProperty(zone);
  _modal->CloseStarted.Add(WhileEnabled(this), &PurchaseZoneConfirmationView::Hide);

  constexpr double kNone = ButtonPurchase::kNoOriginalAmount;
  // Locked is tested before the promotion, so a zone bought early costs its PurchaseData price
  // even while it is promoted, and the chosen currency plays no part.
  if (zone->UnlockData().Status() == inn::UnlockData::AvailableStatus::Locked) {
    SetPrice(false, zone->PurchaseData(), kNone);
    OfferPackage(canPay, _starterPack);
  } else if (zone->IsPromoted()) {
    if (_iapProduct) _iapProduct->SetProduct(zone->IapPromo());
    // Both amounts are picked by the same currency, so the original amount can be compared with
    // the discounted one.
    SetPrice(true, Choose(zone->DiscountPurchaseData()),
             Choose(zone->NormalPurchaseData()).Price());
    OfferPackage(canPay, zone->IapPromo());
  } else {
    SetPrice(false, Choose(zone->NormalPurchaseData()), kNone);
    OfferPackage(canPay, nullptr);
  }
}

const inn::PurchaseData& PurchaseZoneConfirmationView::Choose(
    const inn::PurchaseDataDual& prices) const {
  return _currencyType == inn::CurrencyType::SoftCurrency ? prices.Price1() : prices.Price2();
}

void PurchaseZoneConfirmationView::SetPrice(bool isDiscount, const inn::PurchaseData& price,
                                            double originalAmount) {
  _discountButtonPurchase->Owner()->SetActive(isDiscount);
  _normalButtonPurchase->Owner()->SetActive(!isDiscount);
  ButtonPurchase* button = isDiscount ? _discountButtonPurchase : _normalButtonPurchase;
  engine::Ref self = this;
  button->SetCondition([self] { return self && !self->_zone->UnlockData().IsUnlocked(); });
  button->SetButton(
      price, ButtonPurchase::PurchaseMode::Confirm,
      [self](inn::CurrencyType) {
        if (self) self->OnPurchaseSucceeded();
      },
      {}, originalAmount);
}

void PurchaseZoneConfirmationView::OfferPackage(bool canPay, inn::IapProduct* wanted) {
  // A missing or unavailable package falls back to the recharger pack. A normal zone passes
  // nullptr, for example, so a player who can't pay is offered _rechargerPack, and nothing at all
  // if that is unset too.
  inn::IapProduct* package = wanted && wanted->IsAvailable() ? wanted : _rechargerPack.Get();
  bool isOffered = !canPay && package;
  _packContainer->SetActive(isOffered);
  if (!isOffered) return;
  Show();
  if (_currentPromoBanner) _currentPromoBanner->SetProduct(package);
}

void PurchaseZoneConfirmationView::OnPurchaseSucceeded() {
  PopUps::Close(Owner());
  _zone->SetUnlocked();
}

void PurchaseZoneConfirmationView::Show() {
  // The flag pairs the two tweens: a second Show plays nothing, and Hide on closing does nothing
  // if no package was offered.
  if (_isShowing) return;
  _isShowing = true;
  if (_tween) _tween->TweenAll();
}

void PurchaseZoneConfirmationView::Hide() {
  if (!_isShowing) return;
  _isShowing = false;
  if (_tween) _tween->TweenAllReverse();
}

}  // namespace screens
