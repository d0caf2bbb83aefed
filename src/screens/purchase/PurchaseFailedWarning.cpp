/*
 * Listens for PurchaseFailed from any publisher, presents the pop-up or takes the open one, and
 * lets the MissingAmountView on it show the shortage. When failures share a pop-up, the latest
 * one's numbers replace the earlier ones.
 */
#include "screens/purchase/PurchaseFailedWarning.h"

#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "inn/economy/EconomyManager.h"
#include "screens/PopUps.h"
#include "services/CCPA.h"
#include "toolkit/core/Extensions.h"

namespace screens {

using inn::CurrencyType;
using inn::EconomyManager;

ENGINE_TYPE(PurchaseFailedWarning) {
  type.Base<engine::Component>();
}

ENGINE_TYPE(MissingAmountView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_icon, _txtAmount, _freeGems);
}

void PurchaseFailedWarning::OnStart() {
  toolkit::EventBus::Instance().SubscribeListener(this, &PurchaseFailedWarning::OnPurchaseFailed);
}

void PurchaseFailedWarning::OnPurchaseFailed(toolkit::IEventPublisher*,
                                             const inn::PurchaseFailed& failure) {
  // Several failures of a moment share the pop-up.
  if (!_popup || _popup->IsClosing()) _popup = PopUps::Present("WarningNotEnoughMoney");
  // Without a pop-up, or without this view on it, the amount is skipped.
  auto* amount = _popup ? _popup->Get<MissingAmountView>() : nullptr;
  if (amount) amount->Show(failure);
}

void MissingAmountView::Show(const inn::PurchaseFailed& failure) {
  CurrencyType currency = failure.CurrencyType;
  // Staff costs are shown as hard currency, so the balance, the icon and the free gems below all
  // follow that.
  if (currency == CurrencyType::StaffCost) currency = CurrencyType::HardCurrency;
  // A price of 500 with a balance of 320 shows 180.
  double missing = failure.Amount - EconomyManager::Instance()->Balance(currency);
  _txtAmount->SetText(toolkit::Extensions::DisplayNumber(missing));
  _icon->sprite = EconomyManager::Instance()->GetCurrencyIcon(currency);
  // Offered only when hard currency is short and the player doesn't count as a minor.
  _freeGems->SetActive(currency == CurrencyType::HardCurrency && !services::CCPA::isMinor());
}

}  // namespace screens
