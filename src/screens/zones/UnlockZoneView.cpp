/*
 * Runs the price sign of one zone. At the start it leaves an unlocked zone alone, shows a single
 * early price for a locked one, and otherwise shows the promotion or the normal prices. A locked
 * zone moves on to those when its available status changes. While a promotion is shown on an
 * active sign, a routine polls for its end and then swaps the containers. Each price button leads
 * through SetPrice to Ask, which hands the zone, the currency and the ability to pay to the
 * confirmation pop-up.
 */
#include "screens/zones/UnlockZoneView.h"

#include "engine/core/SceneObject.h"
#include "inn/catalog/IapProduct.h"
#include "screens/PopUps.h"
#include "screens/catalogs/ReputationAvailableView.h"
#include "screens/catalogs/UnlockableView.h"
#include "screens/purchase/ButtonPurchase.h"
#include "screens/shop/IapProductView.h"
#include "screens/zones/PurchaseZoneConfirmationView.h"

namespace screens {

ENGINE_TYPE(UnlockZoneView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_zoneTarget, _availableView, _unlockableView, _promoContainer, _normalContainer,
                _earlyPurchaseButton, _discountPurchaseButton1, _discountPurchaseButton2,
                _normalPurchaseButton1, _normalPurchaseButton2, _promoTimer);
}

using Status = inn::UnlockData::AvailableStatus;

constexpr float kPromotionCheckSeconds = 0.5f;

void UnlockZoneView::OnStart() {
  inn::UnlockData& unlock = _zoneTarget->UnlockData();
  if (unlock.IsUnlocked()) return;
  if (_availableView) _availableView->DisplayProperty(_zoneTarget);
  if (_unlockableView) _unlockableView->DisplayProperty(_zoneTarget);
  if (unlock.Status() != Status::Locked) {
    ShowPrices(unlock);
    return;
  }
  SetPrice(_earlyPurchaseButton, _zoneTarget->PurchaseData(), ButtonPurchase::kNoOriginalAmount);
  // ShowPrices doesn't look at the status again, so whatever change comes first ends the early
  // offer.
  unlock.AvailableStatusChanged.Add(this, &UnlockZoneView::ShowPrices);
}

// The promotion may have begun or ended while the player was elsewhere.
void UnlockZoneView::OnEnable() {
  // The flag stays false until ShowPrices has run, so enabling the sign while the zone is still
  // locked leaves the early price in place.
  if (_isForSale) ShowPrices(_zoneTarget->UnlockData());
}

void UnlockZoneView::ShowPrices(inn::UnlockData& unlock) {
  _isForSale = true;
  if (unlock.IsUnlocked()) return;
  if (_zoneTarget->IsPromoted()) {
    ShowPromotion();
  } else {
    ShowNormalPrices();
  }
}

void UnlockZoneView::ShowPromotion() {
  _promoContainer->SetActive(true);
  _normalContainer->SetActive(false);
  const inn::PurchaseDataDual& discount = _zoneTarget->DiscountPurchaseData();
  const inn::PurchaseDataDual& normal = _zoneTarget->NormalPurchaseData();
  SetPrice(_discountPurchaseButton1, discount.Price1(), normal.Price1().Price());
  SetPrice(_discountPurchaseButton2, discount.Price2(), normal.Price2().Price());
  if (_promoTimer) _promoTimer->SetProduct(_zoneTarget->IapPromo());
  // ShowPrices can run again at each enabling, so an earlier watch is ended first or two would run
  // side by side. An inactive sign starts none; OnEnable comes back here and does it then.
  StopAllRoutines();
  if (IsActiveAndEnabled()) StartRoutine(WatchPromotion());
}

// Normal prices can appear up to about half a second after the promotion ends, since it is checked
// only that often.
engine::Routine UnlockZoneView::WatchPromotion() {
  while (_zoneTarget->IsPromoted()) co_await engine::Seconds(kPromotionCheckSeconds);
  ShowNormalPrices();
}

void UnlockZoneView::ShowNormalPrices() {
  _promoContainer->SetActive(false);
  _normalContainer->SetActive(true);
  const inn::PurchaseDataDual& normal = _zoneTarget->NormalPurchaseData();
  SetPrice(_normalPurchaseButton1, normal.Price1(), ButtonPurchase::kNoOriginalAmount);
  SetPrice(_normalPurchaseButton2, normal.Price2(), ButtonPurchase::kNoOriginalAmount);
  if (_promoTimer) _promoTimer->SetProduct(_zoneTarget->IapPromo());
}

void UnlockZoneView::SetPrice(ButtonPurchase* button, const inn::PurchaseData& price,
                              double originalAmount) {
  // Makes two callbacks that differ only in canPay, while the currency is given by the button when
  // it calls. The Ref is checked because the call may come after the sign is gone.
  auto answer = [self = engine::Ref(this)](bool canPay) {
    return [self, canPay](inn::CurrencyType currency) {
      if (self) self->Ask(currency, canPay);
    };
  };
  button->SetButton(price, ButtonPurchase::PurchaseMode::Verify, answer(true), answer(false),
                    originalAmount);
}

void UnlockZoneView::Ask(inn::CurrencyType currency, bool canPay) {
  // While the pop-up of an earlier tap is still there, taps on any of the prices are ignored, so
  // confirmations don't pile up.
  if (_modal) return;
  _modal = PopUps::Push("WarningPurchaseZone");
  auto* confirmation = _modal ? _modal->Get<PurchaseZoneConfirmationView>() : nullptr;
  if (confirmation) confirmation->Initialize(_zoneTarget, currency, canPay);
}

}  // namespace screens
