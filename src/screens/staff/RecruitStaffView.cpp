/*
 * Sells a draw of staff and plays it on a roulette. The purchase reserves somebody with the
 * WorkersController, keeps them in _selectedStaff and starts the spin, so the result stands before
 * the drum turns. The end of the spin hires them, or OnDisable does if the screen closes first;
 * whichever comes first clears _selectedStaff, so the other finds nobody to hire.
 */
#include "screens/staff/RecruitStaffView.h"

#include <cmath>

#include "engine/core/SceneObject.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "framework/texts/Localization.h"
#include "inn/HotelController.h"
#include "inn/economy/GameSound.h"
#include "screens/catalogs/ProductCatalogViewItem.h"
#include "screens/purchase/ButtonPurchase.h"
#include "screens/purchase/PurchaseReport.h"
#include "screens/staff/UIRoulette.h"
#include "sim/staff/WorkersController.h"
#include "toolkit/tweens/TweenUtilities.h"

namespace screens {

ENGINE_TYPE(RecruitStaffView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_purchaseButton, _emptyStaff, _roulette, _screenGroup, _disccountIndicator,
                _defaultLabel, _everybodyLabel, _chances, _effectLabel, _txtEffect, _sparks);
}

namespace {

sim::WorkersController* Workers() {
  return inn::HotelController::Instance()->WorkersController();
}

// A share that is whole in decimals stays so: 0.29 are 29 %.
int WholePercent(float share) {
  // The small addition lifts a product that lands just under a whole number before floor cuts it:
  // 28.99999 gives 29, and 29.5 still gives 29.
  return static_cast<int>(std::floor(share * 100 + 0.001f));
}

}  // namespace

// The group keeps everything from being touched, and the button also looks so.
void RecruitStaffView::SetLocked(bool locked) {
  _screenGroup->interactable = !locked;
  _purchaseButton->Button()->SetInteractable(!locked);
}

void RecruitStaffView::OnEnable() {
  // A spin broken off by leaving may have left the screen locked.
  SetLocked(false);
  // Each opening starts from the plain cost; the price for a further recruit holds only until the
  // screen is left.
  SetPrice(Workers()->StaffCost());
  _disccountIndicator->SetActive(false);
  ShowNobody();
}

// Leaving while the drum turns doesn't lose the one who was paid for.
void RecruitStaffView::OnDisable() {
  // The controller may already be gone when the view is disabled, and Workers() needs it.
  if (inn::HotelController::IsInstanceAvailable() && _selectedStaff) {
    Workers()->HireReservedStaff();
  }
  _selectedStaff = nullptr;
}

void RecruitStaffView::SetPrice(double price) {
  engine::Ref self = this;
  _purchaseButton->SetButton(inn::CurrencyType::HardCurrency, price,
                             ButtonPurchase::PurchaseMode::Confirm,
                             [self](inn::CurrencyType) {
                               if (self) self->OnPurchaseSucceeded();
                             },
                             {});
  // With nobody left to draw the button goes away, which is why a hire must come before the call
  // to SetPrice that follows it.
  _purchaseButton->Owner()->SetActive(Workers()->HasAvailableLockedStaff());
}

void RecruitStaffView::ShowNobody() {
  for (const auto& slot : _roulette->Items()) {
    slot->Get<ProductCatalogViewItem>()->SetGameProduct(_emptyStaff);
  }
  bool isSomebodyLeft = Workers()->HasAvailableLockedStaff();
  _chances->SetActive(isSomebodyLeft);
  _txtEffect->SetText(isSomebodyLeft ? _defaultLabel
                                     : framework::Localization::Get(_everybodyLabel));
}

void RecruitStaffView::OnPurchaseSucceeded() {
  _selectedStaff = Workers()->ReserveStaff();
  _roulette->Spin([self = engine::Ref(this)](engine::SceneObject* slot) {
    if (self) self->OnSpinCompleted(slot);
  });
  inn::PlaySfx("Roulette_SFX");
  // Takes the person won in the last spin out of the slot before the drum shows them again.
  ShowNobody();
  SetLocked(true);
  _disccountIndicator->SetActive(false);
}

void RecruitStaffView::OnSpinCompleted(engine::SceneObject* slot) {
  SetLocked(false);
  // Emptied before the hire, so that a later OnDisable doesn't hire again. If it is already empty,
  // OnDisable has done the hiring and only the unlocking was left to do.
  engine::Ref<inn::CharacterData> staff = std::exchange(_selectedStaff, nullptr);
  if (!staff) return;
  Workers()->HireReservedStaff();
  inn::PlaySfx("Level_Up_JGL");
  ReportPurchase("StaffHired", staff);
  SetPrice(Workers()->ConsecutiveStaffCost());
  _disccountIndicator->SetActive(Workers()->HasAvailableLockedStaff());
  if (_sparks) _sparks->TweenAll();
  // Only now does the slot where the drum stopped get its face; until here all slots showed
  // _emptyStaff.
  slot->Get<ProductCatalogViewItem>()->SetGameProduct(staff);
  slot->Get<toolkit::TweenUtilities>()->TweenAll();
  float tip = staff->UpgradeData().GetCurrentLevelData().SkillData().Percentage();
  _txtEffect->SetText(framework::Localization::Get(_effectLabel) + " " +
                      engine::ToText(WholePercent(tip)) + "%");
}

}  // namespace screens
